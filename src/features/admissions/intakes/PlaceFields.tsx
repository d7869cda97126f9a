import { StyleSheet, View } from 'react-native';
import { Field } from '@/ui/Field';
import { Reading } from '@/ui/Reading';
import { useCurriculum } from '@/ui/schoolYear';
import { space } from '@/ui/tokens';
import type { TypedPlaces } from './intake';

type PlaceFieldsProps = {
  places: TypedPlaces;
  onChange: (places: TypedPlaces) => void;
  /** How many places have been offered, by year group. */
  offered?: Readonly<Record<string, number>>;
};

/** How many places every year group has. */
export function PlaceFields({ places, onChange, offered = {} }: PlaceFieldsProps) {
  const curriculum = useCurriculum();
  return (
    <Reading of={curriculum}>
      {answer => (
        <View style={styles.fields}>
          {(answer?.gradeLevels ?? []).map(({ id, name }) => (
            <View key={id} style={styles.field}>
              <Field
                label={name}
                hint={offered[id] ? `${offered[id]} already offered` : undefined}
                figure="count"
                placeholder="0"
                value={places[id] ?? ''}
                onChangeText={text => onChange({ ...places, [id]: text })}
              />
            </View>
          ))}
        </View>
      )}
    </Reading>
  );
}

const styles = StyleSheet.create({
  // Two beside each other: a school has a dozen year groups.
  fields: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.md, rowGap: space.lg },
  field: { flexGrow: 1, flexBasis: '44%' },
});
