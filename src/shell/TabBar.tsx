/*
 * Draws the tab bar from two sources: the navigator's state, which knows the routes and the one in
 * focus, and the list of tabs, which gives order, labels, icons and badges. A press is first
 * announced to the navigator as an event and changes the tab only if no listener prevents it. Each
 * button animates its own icon: it shrinks under the finger and hops when its tab comes into
 * focus.
 */
import type { BottomTabBarProps } from 'expo-router/js-tabs';
import { useEffect } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { tap } from '@/device/haptics';
import { Animated, useAnimatedStyle, useSharedValue, withSequence, withSpring } from '@/device/motion';
import { Icon, type IconName } from '@/ui/Icon';
import { Text } from '@/ui/Text';
import { LARGEST, useIsDark, usePalette } from '@/ui/tokens';

export interface TabSpec {
  /** The tab's route inside the group. */
  name: string;
  label: string;
  icon: IconName;
  /** Not offered to this person. */
  hidden?: boolean;
  /** How many things wait behind the tab. */
  badge?: number;
}

/** Light, and at rest as soon as nobody sees it move: what comes after it must not wait. */
const spring = (damping: number, stiffness: number) => ({
  damping,
  stiffness,
  mass: 1,
  energyThreshold: 1e-3,
});

type TabBarProps = Pick<BottomTabBarProps, 'state' | 'navigation'> & { tabs: TabSpec[] };

export function TabBar({ state, navigation, tabs }: TabBarProps) {
  const palette = usePalette();
  const isDark = useIsDark();
  // The padding below is at least 8: an inset of 34 gives 34, an inset of 0 gives 8.
  const { bottom } = useSafeAreaInsets();
  // The order is that of `tabs`. A tab that is hidden, or that has no route in the navigator, is
  // left out.
  const shown = tabs.flatMap(tab => {
    const route = state.routes.find(({ name }) => name === tab.name);
    return route && !tab.hidden ? [{ tab, route }] : [];
  });
  return (
    <View
      style={[
        styles.bar,
        {
          borderTopColor: palette.separator,
          backgroundColor: isDark ? 'rgba(18,18,20,0.98)' : 'rgba(255,255,255,0.98)',
        },
      ]}
    >
      <View role="tablist" style={[styles.row, { paddingBottom: Math.max(bottom, 8) }]}>
        {shown.map(({ tab, route }) => {
          // Compared by key, as positions differ once tabs are hidden: with the third to fifth of
          // six left out, the last is third in the bar.
          const focused = state.routes[state.index].key === route.key;
          return (
            <TabButton
              key={tab.name}
              tab={tab}
              focused={focused}
              onPress={() => {
                // The haptic tap marks a change of tab, so a press on the current one goes
                // without.
                if (!focused) tap();
                // Sent for the current tab too, so that its page can react to a second press.
                const press = navigation.emit({
                  type: 'tabPress',
                  target: route.key,
                  canPreventDefault: true,
                });
                if (!focused && !press.defaultPrevented) navigation.navigate(route.name, route.params);
              }}
              onLongPress={() => navigation.emit({ type: 'tabLongPress', target: route.key })}
            />
          );
        })}
      </View>
    </View>
  );
}

interface TabButtonProps {
  tab: TabSpec;
  focused: boolean;
  onPress: () => void;
  onLongPress: () => void;
}

function TabButton({ tab, focused, onPress, onLongPress }: TabButtonProps) {
  const palette = usePalette();
  const color = focused ? palette.accent : palette.tertiaryLabel;
  // Press and hop have a value each, so neither animation cuts the other short.
  const scale = useSharedValue(1);
  const lift = useSharedValue(0);
  useEffect(() => {
    // Losing focus starts no hop. The tab in focus when the bar first appears does hop once.
    if (!focused) return;
    lift.set(withSequence(withSpring(-3, spring(10, 400)), withSpring(0, spring(12, 260))));
  }, [focused, lift]);
  // The shift stands before the scale, so the hop keeps its full height while the icon is pressed;
  // the other way round, -3 at a scale of 0.86 would move it by only 2.58.
  const motion = useAnimatedStyle(() => ({
    transform: [{ translateY: lift.get() }, { scale: scale.get() }],
  }));

  return (
    <Pressable
      role="tab"
      aria-selected={focused}
      aria-label={tab.badge ? `${tab.label}, ${tab.badge}` : tab.label}
      onPress={onPress}
      onLongPress={onLongPress}
      onPressIn={() => scale.set(withSpring(0.86, spring(18, 500)))}
      onPressOut={() => scale.set(withSpring(1, spring(12, 300)))}
      style={styles.button}
    >
      <Animated.View style={[styles.icon, motion]}>
        <Icon name={tab.icon} size={25} color={color} strokeWidth={focused ? 2.3 : 1.8} />
        {!!tab.badge && <Badge count={tab.badge} />}
      </Animated.View>
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        maxFontSizeMultiplier={LARGEST}
        style={[styles.label, { color, fontWeight: focused ? '600' : '500' }]}
      >
        {tab.label}
      </Text>
    </Pressable>
  );
}

/**
 * Mounted only while there is something to count, so the entrance plays when a count first
 * appears; going from 3 to 4 just changes the text. 99 is shown as it is, 100 as '99+', while the
 * button's accessible label keeps the exact number.
 */
function Badge({ count }: { count: number }) {
  const palette = usePalette();
  const size = useSharedValue(0);
  // Grows from nothing. Damping 12 at stiffness 100 is 0.6 of critical, so the badge swells about
  // a tenth past full size before it settles.
  useEffect(() => {
    size.set(withSpring(1, spring(12, 100)));
  }, [size]);
  const entrance = useAnimatedStyle(() => ({ transform: [{ scale: size.get() }] }));
  return (
    <Animated.View
      style={[styles.badge, { backgroundColor: palette.critical, borderColor: palette.canvas }, entrance]}
    >
      <Text maxFontSizeMultiplier={LARGEST} style={styles.count}>
        {count > 99 ? '99+' : count}
      </Text>
    </Animated.View>
  );
}

/**
 * The badge's radius is half its height: a single digit sits in a circle, and longer counts widen
 * it to a pill. Being absolute, it does not push the icon aside.
 */
const styles = StyleSheet.create({
  bar: { borderTopWidth: StyleSheet.hairlineWidth, overflow: 'hidden' },
  row: { flexDirection: 'row', paddingTop: 7 },
  button: { flex: 1, minHeight: 48, alignItems: 'center', justifyContent: 'center', gap: 3 },
  icon: { width: 30, height: 28, alignItems: 'center', justifyContent: 'center' },
  label: { fontSize: 10.5, lineHeight: 13, letterSpacing: 0.1 },
  badge: {
    position: 'absolute',
    top: -3,
    right: -9,
    minWidth: 18,
    height: 18,
    borderRadius: 9,
    borderWidth: 2,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
  count: { color: '#FFFFFF', fontSize: 10, lineHeight: 12, fontWeight: '700', letterSpacing: 0 },
});
