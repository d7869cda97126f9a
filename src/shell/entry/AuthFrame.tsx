/*
 * Lays out a full-screen page with a badge, a title and an optional form and foot, centred in one
 * column with the language choice at the end. It hides the navigator's header, so it adds the
 * safe-area insets itself, and it gives up space at the bottom for the keyboard. `Confirmation`
 * reuses the same frame with a check mark for its end state, and `ToSignIn` is the button that
 * leads away from it.
 */
import { router, Stack } from 'expo-router';
import { useRef, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { ReduceMotion, ZoomIn } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardOverlap } from '@/device/keyboard';
import { Languages } from '@/shell/Languages';
import { Button } from '@/ui/Button';
import { Icon, type IconName } from '@/ui/Icon';
import { ScrollArea } from '@/ui/ScrollArea';
import { Text } from '@/ui/Text';
import { gutter, space, usePalette } from '@/ui/tokens';

/**
 * Built once for the module, since it depends on no props. With ReduceMotion.System it follows the
 * device's reduced-motion setting.
 */
const ARRIVAL = ZoomIn.springify().damping(15).stiffness(180).reduceMotion(ReduceMotion.System);

/**
 * `children` and `foot` get a wrapper only when they are given. An empty wrapper would still count
 * as an item of the column and add a second gap.
 */
interface AuthFrameProps {
  icon?: IconName;
  title: string;
  subtitle?: string;
  children?: ReactNode;
  foot?: ReactNode;
}

/** The page around every form that people fill in before they have an account to sign in with. */
export function AuthFrame({ icon = 'school', title, subtitle, children, foot }: AuthFrameProps) {
  const palette = usePalette();
  const { top, bottom } = useSafeAreaInsets();
  // The keyboard overlap is worked out against this view. `collapsable={false}` keeps it as a real
  // native view, because Android may otherwise flatten a plain layout view away and leave the ref
  // nothing to measure.
  const page = useRef<View>(null);
  // Becomes bottom padding on the outer view, so the scroll area shrinks and its content can be
  // scrolled clear of the keyboard.
  const keyboard = useKeyboardOverlap(page);
  // `flexGrow: 1` together with centring serves both lengths: short content sits in the middle of
  // the screen, and content taller than the screen grows past it and scrolls.
  return (
    <>
      <Stack.Screen options={{ headerShown: false }} />
      <View
        ref={page}
        collapsable={false}
        style={{ flex: 1, backgroundColor: palette.canvas, paddingBottom: keyboard }}
      >
        <ScrollArea
          contentContainerStyle={{
            flexGrow: 1,
            justifyContent: 'center',
            paddingTop: top + space.xxl,
            paddingBottom: bottom + space.xl,
            paddingHorizontal: gutter,
          }}
        >
          <View style={styles.column}>
            <View style={styles.hero}>
              <Animated.View entering={ARRIVAL} style={[styles.badge, { backgroundColor: palette.accent }]}>
                <Icon name={icon} size={32} color={palette.onAccent} />
              </Animated.View>
              <Text variant="title1" accessibilityRole="header" style={styles.centred}>
                {title}
              </Text>
              {subtitle && (
                <Text variant="callout" tone="secondary" style={styles.centred}>
                  {subtitle}
                </Text>
              )}
            </View>
            {children && <View style={styles.form}>{children}</View>}
            {foot && <View style={{ alignItems: 'center' }}>{foot}</View>}
            <Languages />
          </View>
        </ScrollArea>
      </View>
    </>
  );
}

interface ConfirmationProps {
  icon?: IconName;
  title: string;
  body: string;
  children?: ReactNode;
}

/** The end of such a form. */
export const Confirmation = ({ icon = 'check', title, body, children }: ConfirmationProps) => (
  <AuthFrame icon={icon} title={title} subtitle={body}>
    {children}
  </AuthFrame>
);

interface ToSignInProps {
  label: string;
  variant?: 'plain' | 'tinted' | 'filled';
}

/**
 * Replaces the current route instead of pushing, so going back from the sign-in page does not
 * return to this one.
 */
export const ToSignIn = ({ label, variant = 'plain' }: ToSignInProps) => (
  <Button variant={variant} label={label} onPress={() => router.replace('/sign-in')} />
);

/**
 * The column fills narrow screens and stops at 480: within 1000 points of room it stays 480 wide
 * and is centred.
 */
const styles = StyleSheet.create({
  column: { width: '100%', maxWidth: 480, alignSelf: 'center', gap: space.xl },
  hero: { alignItems: 'center', gap: space.sm },
  badge: {
    width: 68,
    height: 68,
    borderRadius: 20,
    borderCurve: 'continuous',
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.sm,
  },
  centred: { textAlign: 'center' },
  form: { gap: space.md },
});
