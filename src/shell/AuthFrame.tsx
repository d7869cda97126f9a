/*
 * Lays out a centred, scrolling page with a badge, a title, an optional subtitle, the form, a foot
 * and the choice of language. The look picks one set of sizes from LOOKS, which both the texts and
 * the badge use. The keyboard's overlap is measured against the outermost view and returned to it
 * as bottom padding, so the scrolling part shrinks to what is still visible.
 */
import { useEffect, useRef, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardOverlap } from '@/device/keyboard';
import { Animated, useAnimatedStyle, useSharedValue, withSpring } from '@/device/motion';
import { Languages } from '@/shell/Languages';
import { Fields } from '@/ui/Fields';
import { Icon, type IconName } from '@/ui/Icon';
import { ScrollArea } from '@/ui/ScrollArea';
import { Text } from '@/ui/Text';
import { gutter, space, usePalette } from '@/ui/tokens';

/**
 * The literal types matter: title and subtitle are passed on as Text variants, and width caps the
 * column, so a form stops growing at 480 on a wide screen.
 */
const LOOKS = {
  welcome: { badge: 76, corner: 22, icon: 34, title: 'largeTitle', subtitle: 'body', width: 440 },
  form: { badge: 68, corner: 20, icon: 32, title: 'title1', subtitle: 'callout', width: 480 },
} as const;

export interface AuthFrameProps {
  /** The sign-in page greets people larger than the forms around it. */
  look?: keyof typeof LOOKS;
  icon?: IconName;
  title: string;
  subtitle?: string;
  /** What the form says is on its way: until it has an answer nobody changes it. */
  busy?: boolean;
  children?: ReactNode;
  /**
   * Drawn after the form and outside Fields, so busy does not close it.
   */
  foot?: ReactNode;
}

/** The page around every form for people who are not signed in. */
export function AuthFrame({
  look = 'form',
  icon = 'school',
  title,
  subtitle,
  busy = false,
  children,
  foot,
}: AuthFrameProps) {
  const palette = usePalette();
  const { top, bottom } = useSafeAreaInsets();
  // The view behind this ref needs collapsable={false}: Android may otherwise flatten it away and
  // leave nothing to measure.
  const page = useRef<View>(null);
  const keyboard = useKeyboardOverlap(page);
  const sizes = LOOKS[look];
  return (
    <View
      ref={page}
      collapsable={false}
      style={{ flex: 1, backgroundColor: palette.canvas, paddingBottom: keyboard }}
    >
      <ScrollArea
        contentContainerStyle={{
          flexGrow: 1,
          justifyContent: 'center',
          paddingTop: top + space.xl,
          paddingBottom: bottom + space.xl,
          paddingHorizontal: gutter,
        }}
      >
        <View style={[styles.column, { maxWidth: sizes.width }]}>
          <View style={styles.hero}>
            <Badge {...sizes} name={icon} />
            <Text variant={sizes.title} accessibilityRole="header" style={styles.centred}>
              {title}
            </Text>
            {subtitle && (
              <Text variant={sizes.subtitle} tone="secondary" style={styles.centred}>
                {subtitle}
              </Text>
            )}
          </View>
          {children && (
            <Fields closed={busy} dimmed={false} style={styles.form}>
              {children}
            </Fields>
          )}
          {foot}
          <Languages />
        </View>
      </ScrollArea>
    </View>
  );
}

/**
 * Takes a whole entry of LOOKS by spreading, so icon is the glyph's size here, while name says
 * which glyph to draw.
 */
function Badge({ badge, corner, icon, name }: (typeof LOOKS)['form' | 'welcome'] & { name: IconName }) {
  const palette = usePalette();
  const scale = useSharedValue(0);
  // Grows the badge from nothing when the page appears. The shared value stays the same object
  // between renders, so typing in the form does not replay it. Critical damping would be 2 × √180,
  // about 26.8; at 15 the badge overshoots slightly before it settles.
  useEffect(() => scale.set(withSpring(1, { damping: 15, stiffness: 180, mass: 1 })), [scale]);
  const zoom = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  const look = { width: badge, height: badge, borderRadius: corner, backgroundColor: palette.accent };
  return (
    <Animated.View style={[styles.badge, look, zoom]}>
      <Icon name={name} size={icon} color="#FFFFFF" />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  column: { width: '100%', alignSelf: 'center', gap: space.lg },
  hero: { gap: space.sm, marginBottom: space.sm },
  badge: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    borderCurve: 'continuous',
    marginBottom: space.sm,
  },
  centred: { textAlign: 'center' },
  form: { gap: space.md },
});
