import { Field } from '@/ui/Field';

type OrderFieldProps = { value: string; onChange: (value: string) => void; problem?: string };

/** Where a record stands among the others. */
export const OrderField = ({ value, onChange, problem }: OrderFieldProps) => (
  <Field
    // A digit is typed over the nought.
    selectTextOnFocus
    label="Order"
    hint="Lower first"
    figure="count"
    problem={problem}
    value={value}
    onChangeText={onChange}
  />
);
