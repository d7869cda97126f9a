/*
 * Draws the text fields of a summary, those for the family and, if asked for, those for the pupil.
 * It keeps no state: the texts come from the parent, and each edit goes back up through
 * `onChange`.
 */
import { Field } from '@/ui/Field';
import { Section } from '@/ui/Section';
import type { SummaryTexts } from './summaryTexts';

const FOR_FAMILY = [
  ['overview', 'Overview'],
  ['strengths', 'Strengths (one per line)'],
  ['improve', 'To work on (one per line)'],
  ['attendance', 'Attendance and conduct'],
  ['home', 'How to help at home (one per line)'],
  ['closing', 'Closing'],
] as const;

/**
 * Names must be keys of `SummaryTexts`; `as const` keeps them as literals so that the compiler can
 * check this.
 */
const FOR_PUPIL = [
  ['didWell', 'What you did well'],
  ['workOn', 'What to work on'],
  ['goals', 'Goals (one per line)'],
  ['message', 'A message for you'],
] as const;

type SummaryFormProps = {
  texts: SummaryTexts;
  isForPupil: boolean;
  onChange: (texts: SummaryTexts) => void;
};

export function SummaryForm({ texts, isForPupil, onChange }: SummaryFormProps) {
  // Every edit makes a new object with one field replaced. `SummaryScreen` detects unsaved work by
  // comparing objects, so changing `texts` in place would go unnoticed there.
  const fields = (list: readonly (readonly [keyof SummaryTexts, string])[]) =>
    list.map(([name, label]) => (
      <Field
        key={name}
        label={label}
        multiline
        value={texts[name]}
        onChangeText={text => onChange({ ...texts, [name]: text })}
      />
    ));
  return (
    <>
      <Section title="For the family" plain>
        {fields(FOR_FAMILY)}
      </Section>
      {isForPupil && (
        <Section title="For the pupil" plain>
          {fields(FOR_PUPIL)}
        </Section>
      )}
    </>
  );
}
