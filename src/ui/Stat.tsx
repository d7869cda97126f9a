import { Children, createContext, isValidElement, use, useState, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { FittingText } from '@/ui/FittingText';
import { Icon, type IconName } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { TONES, type Tone } from '@/ui/tone';
import { HUES, LARGEST, radius, space, type, usePalette, type HueName } from '@/ui/tokens';
import { hasLongWord, NOTHING } from '@/ui/words';

export type StatProps = {
  label: string;
  /** None while nobody knows it yet. */
  value: string | number | undefined;
  detail?: string;
  tone?: Tone;
  icon: IconName;
  hue?: HueName;
  onPress?: () => void;
};

export function Stat({
  label,
  value = NOTHING,
  detail,
  tone = 'neutral',
  icon,
  hue = TONES[tone].hue,
  onPress,
}: StatProps) {
  const palette = usePalette();
  const details = use(Details);
  const isNarrow = use(Narrow);
  return (
    <Press
      onPress={onPress}
      accessibilityRole={onPress ? 'button' : 'summary'}
      accessibilityLabel={[label, value, detail].filter(part => part !== undefined && part !== '').join(', ')}
      style={[
        styles.stat,
        isNarrow && { padding: space.md },
        isNarrow && hasLongWord(label) && { flex: 1.35 },
        isNarrow && isLong(value) && { flex: 1.7 },
        { backgroundColor: palette.surface },
      ]}
    >
      <View style={styles.header}>
        {!isNarrow && <Icon name={icon} size={17} color={HUES[hue][0]} strokeWidth={2.2} />}
        <FittingText variant="footnote" tone="secondary" numberOfLines={3} style={styles.label}>
          {label}
        </FittingText>
      </View>
      {isWords(value) ? (
        <Text variant="headline">{value}</Text>
      ) : (
        <Text variant="number" numberOfLines={1} adjustsFontSizeToFit>
          {value}
        </Text>
      )}
      {(detail || details) && (
        <View style={{ minHeight: details?.height }}>
          {detail && (
            <Text
              variant="footnote"
              numberOfLines={isNarrow ? 3 : 2}
              maxFontSizeMultiplier={isNarrow ? LARGEST : undefined}
              onLayout={({ nativeEvent }) => details?.makeRoom(nativeEvent.layout.height)}
              style={{ color: palette[TONES[tone].foreground] }}
            >
              {detail}
            </Text>
          )}
        </View>
      )}
    </Press>
  );
}

/** Somebody's name in place of a figure would be too long for its size. */
const isWords = (value: string | number) => typeof value === 'string' && /^\D{6,}$/.test(value);

/** An amount among counts would shrink until nobody could read it. */
const isLong = (value: string | number = NOTHING) => String(value).length > 8;

/**
 * Where one of the figures side by side has a detail: all keep as much room for it as the highest takes, so that they
 * line up.
 */
const Details = createContext<{ height: number; makeRoom: (height: number) => void } | undefined>(undefined);

/** Whether so many or such long figures share the width that the icons make way for them. */
const Narrow = createContext(false);

export function StatRow({ children }: { children?: ReactNode }) {
  const stats = Children.toArray(children).filter(isValidElement<StatProps>);
  const hasDetail = stats.some(({ props }) => !!props.detail);
  const [height, setHeight] = useState(type.footnote.lineHeight ?? 0);
  const makeRoom = (taken: number) => setHeight(now => Math.max(now, taken));
  const { width } = useWindowDimensions();
  const isNarrow =
    stats.length > 2 &&
    (width < 400 || stats.some(({ props }) => isLong(props.value) || hasLongWord(props.label)));
  return (
    <View style={[styles.row, isNarrow && { gap: space.sm }]}>
      <Details value={hasDetail ? { height, makeRoom } : undefined}>
        <Narrow value={isNarrow}>{children}</Narrow>
      </Details>
    </View>
  );
}

const styles = StyleSheet.create({
  stat: {
    flex: 1,
    minHeight: 112,
    padding: space.lg,
    gap: 6,
    borderRadius: radius.lg,
    borderCurve: 'continuous',
  },
  // A label of two lines must not push its figure below those beside it.
  header: { flexGrow: 1, flexDirection: 'row', gap: 6 },
  label: { flex: 1, fontWeight: '500' },
  row: { flexDirection: 'row', gap: space.md },
});
