/*
 * Shows a notice in the colours of its tone, announced as an alert, with an optional title, detail
 * and button. The tone picks the ground, the foreground and, unless the caller names one, the
 * icon.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '@/ui/Icon';
import type { Action } from '@/ui/Section';
import { tapped } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { TONES, type Tone } from '@/ui/tone';
import { radius, space, usePalette } from '@/ui/tokens';

/**
 * A neutral banner is ruled out by type, so `ICONS` needs no entry for it. A tone added to `Tone`
 * will not compile until it has an icon there.
 */
type BannerTone = Exclude<Tone, 'neutral'>;

const ICONS: Record<BannerTone, IconName> = {
  accent: 'info',
  positive: 'check',
  caution: 'warning',
  critical: 'warning',
};

/** A title that goes on for longer is a text to be read; a headline of that length would shout. */
const LINES = 160;

export type BannerProps = {
  tone?: BannerTone;
  icon?: IconName;
  title?: string;
  detail?: string;
  action?: Action;
};

/**
 * The default icon reads `tone`, which works because defaults are filled in from left to right:
 * `tone` must stay before `icon`. A title of 160 characters is still a headline; one of 161 is set
 * as a subhead.
 */
export function Banner({ tone = 'accent', icon = ICONS[tone], title, detail, action }: BannerProps) {
  const palette = usePalette();
  // Shared by the icon, the title and the button; the detail keeps the secondary tone.
  const color = palette[TONES[tone].foreground];
  return (
    <View accessibilityRole="alert" style={[styles.banner, { backgroundColor: palette[TONES[tone].ground] }]}>
      <Icon name={icon} size={20} color={color} strokeWidth={2.1} />
      <View style={styles.text}>
        {title && (
          <Text variant={title.length > LINES ? 'subhead' : 'headline'} style={[styles.title, { color }]}>
            {title}
          </Text>
        )}
        {detail && (
          <Text variant="subhead" tone="secondary">
            {detail}
          </Text>
        )}
        {action && (
          <Pressable
            accessibilityRole="button"
            hitSlop={8}
            onPress={tapped(action.onPress)}
            style={({ pressed }) => [styles.action, { opacity: pressed ? 0.5 : 1 }]}
          >
            <Text variant="subhead" style={{ color, fontWeight: '600' }}>
              {action.label}
            </Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    borderCurve: 'continuous',
  },
  text: { flex: 1, gap: 2 },
  title: { fontSize: 16 },
  action: { alignSelf: 'flex-start', marginTop: 4 },
});
