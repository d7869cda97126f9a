import { useEffect, useEffectEvent, useState } from 'react';
import { Field, type FieldProps } from '@/ui/Field';

type StoredFigureProps = Pick<FieldProps, 'label' | 'hint' | 'keyboardType' | 'editable'> & {
  value: number;
  minimum: number;
  maximum: number;
  /** What is made of the typed figure before it is looked at. */
  rounded?: boolean;
  onSave: (value: number) => void;
};

/**
 * A figure that is saved as soon as somebody leaves its field, or the page. What cannot be saved gives way to the
 * stored one. Here a comma makes no figure: it could mean thousands.
 */
export function StoredFigure({
  value,
  minimum,
  maximum,
  rounded = false,
  onSave,
  ...field
}: StoredFigureProps) {
  const [typed, setTyped] = useState<string>();
  const leave = () => {
    setTyped(undefined);
    // An emptied field is no figure: it would leave every school a budget of 0.
    if (!typed?.trim()) return;
    const figure = rounded ? Math.round(Number(typed)) : Number(typed);
    if (figure >= minimum && figure <= maximum && figure !== value) onSave(figure);
  };
  const leavePage = useEffectEvent(leave);
  useEffect(() => () => leavePage(), []);
  return <Field {...field} value={typed ?? String(value)} onChangeText={setTyped} onBlur={leave} />;
}
