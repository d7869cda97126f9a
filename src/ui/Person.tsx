import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Avatar } from '@/ui/Avatar';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';

export type PersonProps = {
  name: string;
  /** What tells two people of one name apart: a number, a class, a job. */
  detail?: string;
  /** The address of a photo; null draws initials, and without it there is no picture. */
  photoUrl?: string | null;
  pill?: ReactNode;
};

/** Who a row is about. The name has the width to itself and is never cut: two people may differ in its end alone. */
export const Person = ({ name, detail, photoUrl, pill }: PersonProps) => (
  <View style={styles.person}>
    {photoUrl !== undefined && <Avatar name={name} uri={photoUrl} size={36} />}
    <View style={styles.words}>
      <Text variant="subhead">{name}</Text>
      {(detail || pill) && (
        <View style={styles.below}>
          {detail && (
            <Text variant="caption" tone="secondary" style={styles.detail}>
              {detail}
            </Text>
          )}
          {pill && <View style={styles.pill}>{pill}</View>}
        </View>
      )}
    </View>
  </View>
);

const styles = StyleSheet.create({
  person: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.sm },
  words: { flex: 1, gap: 2 },
  below: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.sm, rowGap: 2 },
  // In the browser a word longer than the line, such as an address, would otherwise run over what follows.
  detail: { flexShrink: 1, minWidth: 0 },
  // As wide as most, so that the detail does not jump when one takes the place of another.
  pill: { minWidth: 84, maxWidth: '100%', marginLeft: 'auto', alignItems: 'flex-end' },
});
