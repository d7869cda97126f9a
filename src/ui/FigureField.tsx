import { useState } from 'react';
import { Field, type FieldProps } from '@/ui/Field';
import { readFigure } from '@/ui/figure';

type FigureFieldProps = FieldProps & { held: number; onFigure: (figure: number) => void };

/**
 * A figure of settings that always hold one. It stays as it is typed, "12," and an empty field included; once it is left,
 * the field shows what it holds: where nothing is typed, what it held before.
 */
export function FigureField({ held, onFigure, ...field }: FigureFieldProps) {
  const [typing, setTyping] = useState<{ text: string; before: number } | null>(null);
  return (
    <Field
      {...field}
      value={typing?.text ?? String(held)}
      onChangeText={text => {
        const before = typing?.before ?? held;
        const figure = text.trim() ? readFigure(text) : before;
        // After a slip, such as a second comma, the figure stands: a share of 0 is one that nobody wrote.
        if (Number.isNaN(figure)) return;
        setTyping({ text, before });
        onFigure(figure);
      }}
      onBlur={() => setTyping(null)}
    />
  );
}
