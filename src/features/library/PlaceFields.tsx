/*
 * Draws a text field for each part of a place and keeps no state of its own: typing hands the
 * whole place back with that one part replaced, so the caller has to store it and pass it in
 * again.
 */
import { Field } from '@/ui/Field';

const FIELDS = [
  {
    name: 'section',
    label: 'Section',
    hint: 'Optional. The part of the room.',
    placeholder: 'Science',
    maxLength: 60,
  },
  {
    name: 'shelf',
    label: 'Shelf',
    hint: 'Optional. The bookcase, as labelled.',
    placeholder: '4',
    maxLength: 40,
  },
  { name: 'row', label: 'Row', hint: 'Optional. The row on it.', placeholder: '2', maxLength: 20 },
] as const;

/**
 * Its keys come from FIELDS, so a new entry there also needs a value from whoever uses the fields.
 */
type TypedPlace = Record<(typeof FIELDS)[number]['name'], string>;

type PlaceFieldsProps = {
  value: TypedPlace;
  onChange: (place: TypedPlace) => void;
  /** Shows in the empty fields what may stand there. */
  withExamples?: boolean;
};

/** Where copies stand: part of the room, bookcase and row. */
export const PlaceFields = ({ value, onChange, withExamples }: PlaceFieldsProps) =>
  FIELDS.map(({ name, placeholder, ...field }) => (
    <Field
      key={name}
      {...field}
      placeholder={withExamples ? placeholder : undefined}
      value={value[name]}
      onChangeText={text => onChange({ ...value, [name]: text })}
    />
  ));
