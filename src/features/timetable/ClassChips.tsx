/*
 * Lets one class be picked from a row of chips and, when there are many classes, also from a sheet
 * behind a search button. Both show the same classes and report through the same onChange, so the
 * choice itself stays with the caller.
 */
import { StyleSheet, View } from 'react-native';
import type { ClassSection } from '@/client/endpoints/academic';
import { ChipPick } from '@/ui/Chip';
import { IconButton } from '@/ui/IconButton';
import { optionsOf } from '@/ui/lists';
import { OptionSheet } from '@/ui/OptionSheet';
import { gutter, space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';

/** More than these are looked for rather than scrolled to. */
const FEW = 8;

type ClassChipsProps = {
  classes: readonly ClassSection[];
  selected: string;
  onChange: (id: string) => void;
};

/**
 * With eight classes there are only chips; the ninth brings the search button. The sheet adds the
 * year group as a detail, which the chips are not given separately.
 */
export function ClassChips({ classes, selected, onChange }: ClassChipsProps) {
  const search = useSheet();
  return (
    <View style={styles.bar}>
      {classes.length > FEW && <IconButton icon="search" label="Find a class" onPress={search.open} />}
      <View style={styles.chips}>
        <ChipPick options={optionsOf(classes)} value={selected} onChange={onChange} />
      </View>
      {search.show((_, close) => (
        <OptionSheet
          onClose={close}
          title="Classes"
          options={classes.map(({ id, name, gradeLevel }) => ({
            value: id,
            label: name,
            detail: gradeLevel.name,
          }))}
          value={selected}
          onChange={onChange}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  // Out to the edge of the screen, as chips scroll, and never below the button.
  chips: { flex: 1, marginRight: -gutter, paddingRight: gutter, overflow: 'hidden' },
});
