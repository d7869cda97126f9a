import { useQuery } from '@tanstack/react-query';
import { academic } from '@/client/endpoints/academic';
import { Field } from '@/ui/Field';
import { Reading } from '@/ui/Reading';
import type { TypedPlaces } from './intake';

type PlaceFieldsProps = {
  places: TypedPlaces;
  onChange: (places: TypedPlaces) => void;
  /** How many places have been offered, by year group. */
  offered?: Readonly<Record<string, number>>;
};

/** How many places every year group has. */
export function PlaceFields({ places, onChange, offered = {} }: PlaceFieldsProps) {
  const curriculum = useQuery({ queryKey: ['academic', 'curriculum'], queryFn: academic.curriculum });
  return (
    <Reading of={curriculum}>
      {answer =>
        (answer?.gradeLevels ?? []).map(({ id, name }) => (
          <Field
            key={id}
            label={name}
            hint={offered[id] ? `${offered[id]} already offered` : undefined}
            keyboardType="number-pad"
            placeholder="0"
            value={places[id] ?? ''}
            onChangeText={text => onChange({ ...places, [id]: text })}
          />
        ))
      }
    </Reading>
  );
}
