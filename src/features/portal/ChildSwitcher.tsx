/*
 * Draws one chip for each child of the family and hands the id of a pressed one to onSelect. It
 * keeps no choice of its own: the caller passes the selected id in, and the colours move only once
 * that value has changed.
 */
import { View } from 'react-native';
import { Avatar } from '@/ui/Avatar';
import { ChipRow, InChipRow } from '@/ui/Chip';
import { firstName } from '@/ui/names';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import type { Dashboard } from './dashboard';

interface ChildSwitcherProps {
  family: Dashboard['children'];
  /**
   * Null, or an id that is not in the family, leaves every chip unselected.
   */
  selected: string | null;
  onSelect: (studentId: string) => void;
}

export function ChildSwitcher({ family, selected, onSelect }: ChildSwitcherProps) {
  const palette = usePalette();
  return (
    <ChipRow>
      {family.map(({ id, fullName, photoUrl }) => {
        // One comparison decides the place in the row, the state told to a screen reader and both
        // colours, so these cannot disagree. The chip prints the first name alone, while its
        // accessibility label carries the full one.
        const isSelected = id === selected;
        return (
          <InChipRow key={id} chosen={isSelected}>
            <Press
              accessibilityLabel={fullName}
              accessibilityState={{ selected: isSelected }}
              onPress={() => onSelect(id)}
              style={{
                flexDirection: 'row',
                alignItems: 'center',
                gap: space.sm,
                minHeight: 44,
                paddingLeft: 8,
                paddingRight: 16,
                borderRadius: radius.pill,
                backgroundColor: isSelected ? palette.label : palette.surface,
              }}
            >
              {/* Its tint shows what lies under it, which is too dark on the selected chip. */}
              <View style={{ borderRadius: radius.pill, backgroundColor: palette.canvas }}>
                <Avatar name={fullName} uri={photoUrl} size={28} />
              </View>
              <Text
                variant="subhead"
                style={{ fontWeight: '600', color: isSelected ? palette.canvas : palette.label }}
              >
                {firstName(fullName)}
              </Text>
            </Press>
          </InChipRow>
        );
      })}
    </ChipRow>
  );
}
