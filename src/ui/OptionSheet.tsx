/*
 * Shows a sheet with a list of options, where one tap chooses and closes. The search narrows
 * `options` to `listed`, and the list draws these as `OptionRow`s. The choice itself isn't kept
 * here: the tick follows the caller's `value`, and a tap goes from the row to the handler in the
 * list, which reports the choice and then asks to close.
 */
import { useState } from 'react';
import { FlatList, Pressable, StyleSheet, View, useWindowDimensions } from 'react-native';
import { spokenChoice } from '@/device/spoken';
import { startReading } from '@/device/unread';
import { useI18n } from '@/i18n/app';
import { Icon } from '@/ui/Icon';
import { SearchBar } from '@/ui/SearchBar';
import { Sheet } from '@/ui/Sheet';
import { tapped, thisTapIsMeant } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';

/**
 * `value` is also the key of the row, so no two options of a list may share one. The search looks
 * through `detail` as well as `label`.
 */
export type SelectOption<Value extends string = string> = { value: Value; label: string; detail?: string };

/**
 * The least height of a row; a detail or a wrapped label makes it taller. The list also reckons
 * with it how many rows to draw at first: a window 800 high gives 16.
 */
const ROW = 50;

export type OptionSheetProps<Value extends string> = {
  onClose: () => void;
  title: string;
  options: readonly SelectOption<Value>[];
  /**
   * Where no option has this value, no row is ticked.
   */
  value?: Value | '' | null;
  onChange: (value: Value) => void;
};

/** One choice from a list. */
export function OptionSheet<Value extends string>({
  onClose,
  title,
  options,
  value,
  onChange,
}: OptionSheetProps<Value>) {
  const palette = usePalette();
  const { t } = useI18n();
  const { height } = useWindowDimensions();
  const [search, setSearch] = useState('');
  // Measured only while nothing is searched, and held during a search: a list that was 400 high
  // stays 400 when a single match is left.
  const [fullHeight, setFullHeight] = useState<number>();
  // Given as a function and not called here, so `startReading` runs when the sheet is first drawn
  // and not again at each letter of a search.
  const [canHaveBeenRead] = useState(startReading);

  // Spaces alone count as no search. Label and detail are matched as one text, so "room 2" finds
  // the label "Room" with the detail "2nd floor".
  const query = search.trim().toLowerCase();
  const listed = query
    ? options.filter(({ label, detail = '' }) => `${label} ${detail}`.toLowerCase().includes(query))
    : options;

  return (
    <Sheet onClose={onClose} title={title} scroll={false}>
      {options.length > 8 && (
        <SearchBar value={search} onChangeText={setSearch} placeholder={t('common.search')} />
      )}
      <View
        // A search must not let the sheet shrink under the finger that types.
        style={{ flexShrink: 1, height: query ? fullHeight : undefined }}
        onLayout={event => {
          if (!query) setFullHeight(event.nativeEvent.layout.height);
        }}
      >
        <FlatList
          data={listed}
          keyExtractor={option => option.value}
          // Enough to fill the sheet at once, so that it doesn't grow while it rises.
          initialNumToRender={Math.ceil(height / ROW)}
          // Two pages before and after the one in sight, for a fast scroll: each new search draws all of them.
          windowSize={5}
          keyboardShouldPersistTaps="handled"
          style={{
            flexGrow: 0,
            flexShrink: 1,
            backgroundColor: palette.surface,
            borderRadius: radius.lg,
            borderCurve: 'continuous',
          }}
          ListEmptyComponent={
            <Text variant="callout" tone="secondary" style={{ padding: space.lg }}>
              {t(options.length ? 'common.noMatches' : 'picking.nothingYet')}
            </Text>
          }
          renderItem={({ item, index }) => (
            <OptionRow
              option={item}
              first={!index}
              chosen={item.value === value}
              onPress={() => {
                // The list has opened under the finger, and a choice may be saved at once.
                if (canHaveBeenRead()) thisTapIsMeant();
                // Called for the option that is already ticked too, so the caller must expect a
                // value that hasn't changed.
                onChange(item.value);
                onClose();
              }}
            />
          )}
        />
      </View>
    </Sheet>
  );
}

function OptionRow({
  option,
  first,
  chosen,
  onPress,
}: {
  option: SelectOption;
  /**
   * Counted in the list as it is searched: whichever match comes first goes without the line above
   * it.
   */
  first: boolean;
  chosen: boolean;
  onPress: () => void;
}) {
  const palette = usePalette();
  return (
    <Pressable
      role="button"
      {...spokenChoice(chosen)}
      onPress={tapped(onPress)}
      style={({ pressed }) => ({
        flexDirection: 'row',
        alignItems: 'center',
        gap: space.md,
        minHeight: ROW,
        paddingHorizontal: space.lg,
        paddingVertical: 10,
        borderTopWidth: first ? 0 : StyleSheet.hairlineWidth,
        borderTopColor: palette.separator,
        backgroundColor: pressed ? palette.fill : undefined,
      })}
    >
      <View style={{ flex: 1, gap: 2 }}>
        <Text tone={chosen ? 'accent' : 'label'} style={{ fontWeight: chosen ? '600' : '400' }}>
          {option.label}
        </Text>
        {!!option.detail && (
          <Text variant="footnote" tone="secondary">
            {option.detail}
          </Text>
        )}
      </View>
      {chosen && <Icon name="tick" size={19} strokeWidth={2.4} color={palette.accent} />}
    </Pressable>
  );
}
