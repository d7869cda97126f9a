import { createContext, memo, use, useCallback, useEffect, useRef, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { gutter, radius, space, usePalette } from '@/ui/tokens';

export type ChipProps = {
  label: string;
  selected?: boolean;
  onPress?: () => void;
  icon?: IconName;
  /** Fills the chosen one with the accent colour, for a choice that the whole page follows. */
  accent?: boolean;
};

export function Chip({ label, selected = false, onPress, icon, accent = false }: ChipProps) {
  const palette = usePalette();
  const [ground, content] = accent ? [palette.accent, palette.onAccent] : [palette.label, palette.canvas];
  const color = selected ? content : palette.label;
  return (
    <InChipRow chosen={selected}>
      <Press
        onPress={onPress}
        scaleTo={0.94}
        accessibilityState={{ selected }}
        style={[styles.chip, { backgroundColor: selected ? ground : palette.surface }]}
      >
        {icon && <Icon name={icon} size={15} color={color} strokeWidth={2.1} />}
        <Text variant="subhead" numberOfLines={1} style={{ color, fontWeight: '500' }}>
          {label}
        </Text>
      </Press>
    </InChipRow>
  );
}

/** Around a chip of another look, so that its row keeps it in sight, too, while it is the chosen one. */
export function InChipRow({ chosen, children }: { chosen: boolean; children: ReactNode }) {
  const show = use(ShowInRow);
  const place = useRef<Place>(null);
  useEffect(() => {
    if (chosen && place.current) show?.(place.current);
  }, [chosen, show]);
  return (
    <View
      // Only a row that scrolls has room for any name.
      style={!show && styles.alone}
      onLayout={({ nativeEvent }) => {
        place.current = nativeEvent.layout;
        if (chosen) show?.(nativeEvent.layout);
      }}
    >
      {children}
    </View>
  );
}

type Place = { x: number; width: number };

/** Scrolls a row until this part of it is in sight. */
const ShowInRow = createContext<((place: Place) => void) | null>(null);

/** Chips that scroll sideways out to the screen's edges. The chosen one is always in sight. */
export function ChipRow({ children }: { children?: ReactNode }) {
  const scroll = useRef<ScrollView>(null);
  const sight = useRef({ left: 0, width: 0 });
  const chosen = useRef<Place>(null);
  const show = useCallback((place: Place) => {
    chosen.current = place;
    const { x, width } = place;
    const { left, width: seen } = sight.current;
    if (!seen || (x >= left && x + width <= left + seen)) return;
    scroll.current?.scrollTo({ x: Math.max(0, x + width / 2 - seen / 2) });
  }, []);
  return (
    <ScrollView
      ref={scroll}
      scrollEventThrottle={100}
      onLayout={({ nativeEvent }) => {
        sight.current.width = nativeEvent.layout.width;
        // The chips may have been laid out before the row.
        if (chosen.current) show(chosen.current);
      }}
      onScroll={({ nativeEvent }) => {
        sight.current.left = nativeEvent.contentOffset.x;
      }}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.row}
      contentContainerStyle={styles.chips}
    >
      <ShowInRow value={show}>{children}</ShowInRow>
    </ScrollView>
  );
}

export type ChipPickProps<Value extends string | number> = {
  options: readonly { value: NoInfer<Value>; label: string; icon?: IconName }[];
  value: Value | undefined;
  onChange: (value: Value) => void;
  accent?: boolean;
};

/** One of many, as chips: a class, a term, a filter. */
export const ChipPick = <Value extends string | number>({
  options,
  value,
  onChange,
  accent,
}: ChipPickProps<Value>) => (
  <ChipRow>
    {options.map(({ value: each, label, icon }) => (
      <ChoiceChip
        key={each}
        label={label}
        icon={icon}
        accent={accent}
        selected={each === value}
        value={each}
        // Each is given back the value that it stands for.
        onChoose={onChange as (value: string | number) => void}
      />
    ))}
  </ChipRow>
);

type ChoiceChipProps = Omit<ChipProps, 'onPress'> & {
  value: string | number;
  onChoose: (value: string | number) => void;
};

/** A big school has a chip for each of 120 classes: of those, a choice draws again only the two that change. */
const ChoiceChip = memo(function ChoiceChip({ value, onChoose, ...chip }: ChoiceChipProps) {
  return <Chip {...chip} onPress={() => onChoose(value)} />;
});

const styles = StyleSheet.create({
  alone: { maxWidth: '100%' },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 36,
    paddingHorizontal: 14,
    borderRadius: radius.pill,
  },
  row: { flexGrow: 0, marginHorizontal: -gutter },
  chips: { gap: space.sm, paddingHorizontal: gutter },
});
