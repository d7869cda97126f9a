import type { ReactNode } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View, type DimensionValue } from 'react-native';
import { spokenChoice } from '@/device/spoken';
import { Icon, IconBadge, type IconName } from '@/ui/Icon';
import { tapped } from '@/ui/tapped';
import { Text, useLines } from '@/ui/Text';
import { LARGE, usePalette, type HueName } from '@/ui/tokens';

/** A date or a long name takes that much, in letters of the usual size. */
const ROOM_FOR_WORDS = 100;

/** On a screen that is narrower, an icon or a picture makes way for what counts. */
export const NARROW = 360;

export type RowProps = {
  icon?: IconName;
  iconTint?: string;
  hue?: HueName;
  /** Stands in place of the icon. */
  leading?: ReactNode;
  title: string;
  detail?: string;
  /** Stands below the title, beside the detail, where it takes no room from either. */
  note?: ReactNode;
  value?: string;
  accessory?: ReactNode;
  /** Buttons or a form that belong to the row. They stand below it and are no part of what a tap on it does. */
  below?: ReactNode;
  /** Only for rows that are a choice: whether this is the chosen one. */
  selected?: boolean;
  destructive?: boolean;
  /** The title and the detail are sentences to be read: neither is cut. */
  sentences?: boolean;
  /** What stands at the end stands beside the title alone, so that the detail has the whole width. */
  wide?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
};

export function Row({
  icon,
  iconTint,
  hue,
  leading,
  title,
  detail,
  note,
  value,
  accessory,
  destructive,
  sentences,
  wide,
  ...frame
}: RowProps) {
  const lines = useLines();
  const end = { value, accessory };
  const name = (
    <Text
      tone={destructive ? 'critical' : 'label'}
      numberOfLines={sentences ? undefined : lines(2)}
      style={wide && { flex: 1 }}
    >
      {title}
    </Text>
  );
  return (
    <RowFrame
      {...frame}
      {...(!wide && end)}
      leading={leading || (icon && <RowIcon icon={icon} tint={iconTint} hue={hue} />)}
    >
      <View style={styles.text}>
        {wide ? <Beside {...end}>{name}</Beside> : name}
        {(detail || note) && (
          <View style={styles.details}>
            {!!detail && (
              <Text
                variant="footnote"
                tone="secondary"
                numberOfLines={sentences ? undefined : lines(3)}
                style={styles.detail}
              >
                {detail}
              </Text>
            )}
            {note}
          </View>
        )}
      </View>
    </RowFrame>
  );
}

export type RowFrameProps = Pick<
  RowProps,
  'leading' | 'value' | 'accessory' | 'below' | 'selected' | 'onPress' | 'onLongPress'
> & { children: ReactNode };

/** What all rows have in common, around words of their own. */
export function RowFrame(row: RowFrameProps) {
  const { separator } = usePalette();
  if (!row.below) return <Frame {...row} />;
  return (
    <View>
      <Frame {...row} />
      <View style={[styles.below, { borderBottomColor: separator }]}>{row.below}</View>
    </View>
  );
}

function Frame(row: RowFrameProps) {
  const palette = usePalette();
  const { onPress, onLongPress, selected } = row;
  if (!onPress && !onLongPress) {
    return (
      <View style={styles.row}>
        <FrameContent {...row} />
      </View>
    );
  }
  return (
    <Pressable
      accessibilityRole="button"
      {...spokenChoice(selected)}
      onPress={onPress && tapped(onPress)}
      onLongPress={onLongPress && tapped(onLongPress)}
      // A scroll that starts on a row must not flash it.
      unstable_pressDelay={40}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: palette.fill }]}
    >
      <FrameContent {...row} />
    </Pressable>
  );
}

function FrameContent({ leading, value, accessory, below, selected, onPress, children }: RowFrameProps) {
  const palette = usePalette();
  const { fontScale } = useWindowDimensions();
  return (
    <>
      {leading && <View style={styles.leading}>{leading}</View>}
      <View style={[styles.body, !below && styles.line, { borderBottomColor: palette.separator }]}>
        {fontScale > LARGE ? (
          <Beside value={value} accessory={accessory}>
            {children}
          </Beside>
        ) : (
          <>
            {children}
            <RowEnd value={value} accessory={accessory} maxWidth={accessory ? '60%' : '45%'} />
          </>
        )}
        {selected && <Icon name="tick" size={19} color={palette.accent} strokeWidth={2.4} />}
        {onPress && selected === undefined && (
          <Icon name="chevron" size={17} color={palette.tertiaryLabel} strokeWidth={2.2} />
        )}
      </View>
    </>
  );
}

type End = Pick<RowProps, 'value' | 'accessory'>;

/** Words with what stands at their end, which goes below them where there is no room for both. */
function Beside({ children, ...end }: End & { children: ReactNode }) {
  const { fontScale } = useWindowDimensions();
  return (
    <View style={[styles.wrapping, styles.filling]}>
      <View style={[styles.words, styles.filling, { flexBasis: ROOM_FOR_WORDS * fontScale }]}>
        {children}
      </View>
      <RowEnd {...end} maxWidth="100%" />
    </View>
  );
}

function RowEnd({ value, accessory, maxWidth }: End & { maxWidth: DimensionValue }) {
  if (!value) return accessory;
  const words = (
    <Text
      variant="callout"
      tone="secondary"
      numberOfLines={2}
      style={!accessory && { maxWidth, textAlign: 'right' }}
    >
      {value}
    </Text>
  );
  if (!accessory) return words;
  return (
    <View style={[styles.wrapping, { maxWidth }]}>
      {words}
      {accessory}
    </View>
  );
}

function RowIcon({ icon, tint, hue }: { icon: IconName; tint?: string; hue?: HueName }) {
  if (!tint || hue) return <IconBadge icon={icon} hue={hue} size={30} />;
  return (
    <View style={[styles.tinted, { backgroundColor: tint }]}>
      <Icon name={icon} size={17} color="#FFFFFF" />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 52, paddingLeft: 16 },
  leading: { marginRight: 14 },
  body: {
    flex: 1,
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 11,
    paddingRight: 14,
  },
  line: { borderBottomWidth: StyleSheet.hairlineWidth },
  below: {
    gap: 8,
    marginLeft: 16,
    paddingRight: 16,
    paddingBottom: 14,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  filling: { flexGrow: 1, flexShrink: 1 },
  words: { flexDirection: 'row' },
  text: { flex: 1, gap: 2 },
  details: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8, rowGap: 4 },
  // In the browser a word longer than the line, such as an address, would otherwise run over what follows.
  detail: { flexShrink: 1, minWidth: 0 },
  // What would squeeze the words before it goes below them.
  wrapping: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    columnGap: 8,
    rowGap: 4,
  },
  tinted: {
    width: 30,
    height: 30,
    borderRadius: 8,
    borderCurve: 'continuous',
    alignItems: 'center',
    justifyContent: 'center',
  },
});
