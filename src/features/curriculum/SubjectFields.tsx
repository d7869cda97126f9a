/*
 * Holds the form for a new subject: its starting values, its fields and the step from typed text
 * to a request body. The fields keep no state; they report partial changes, and the owner merges
 * them and passes the result back in. subjectFrom then gives either a complete body or null, which
 * lets the owner use one value both to enable its button and to send.
 */
import type { Form } from '@/client/adapter';
import type { Subject } from '@/client/endpoints/academic';
import type { fieldProblems } from '@/client/fieldProblems';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { SelectField } from '@/ui/SelectField';
import { SwitchField } from '@/ui/SwitchRow';

const KINDS: { value: Subject['category']; label: string }[] = [
  { value: 'CORE', label: 'Core' },
  { value: 'ELECTIVE', label: 'Elective' },
  { value: 'EXTRACURRICULAR', label: 'Extracurricular' },
];
/**
 * The request knows no value for "every stream", so the form adds a blank choice, which
 * subjectFrom turns into undefined.
 */
type Stream = NonNullable<Form<'createSubject'>['stream']> | '';
const STREAMS: { value: Stream; label: string }[] = [
  { value: '', label: 'Every stream' },
  { value: 'NATURAL_SCIENCE', label: 'Natural science' },
  { value: 'SOCIAL_SCIENCE', label: 'Social science' },
  { value: 'GENERAL', label: 'General' },
];

/**
 * Periods are kept as text because that is what a text field edits, also while it is half typed.
 * Without the casts, category and stream would be inferred as plain strings and no longer fit the
 * request.
 */
export const NEW_SUBJECT = {
  name: '',
  code: '',
  nameAmharic: '',
  category: 'ELECTIVE' as Subject['category'],
  stream: '' as Stream,
  periods: '3',
  isExaminable: true,
};
/**
 * Derived from the starting values, so a field added there becomes part of the form's type at
 * once.
 */
type Typed = typeof NEW_SUBJECT;

const periodsIn = (typed: string) => {
  // The limit includes 40 itself: 40 is kept and 41 becomes null. A NaN would fail the comparison
  // and become null as well.
  const count = readCount(typed);
  return count <= 40 ? count : null;
};

/** The subject that the fields describe; none until they do. */
export function subjectFrom({ periods, stream, nameAmharic, ...typed }: Typed) {
  // Trimmed before the check, so a name or code of nothing but spaces counts as missing.
  const name = typed.name.trim();
  const code = typed.code.trim();
  const periodsPerWeek = periodsIn(periods);
  // Periods are compared with null rather than tested for truth, because a count of 0 is falsy and
  // would otherwise be refused here.
  if (!name || !code || periodsPerWeek === null) return null;
  // The order matters: typed still holds the untrimmed name and code, and the later properties
  // replace them. The text in periods was taken out above, so only the number is sent.
  return {
    ...typed,
    name,
    code,
    nameAmharic: nameAmharic.trim() || undefined,
    stream: stream || undefined,
    periodsPerWeek,
  };
}

type SubjectFieldsProps = {
  typed: Typed;
  onChange: (change: Partial<Typed>) => void;
  /** What the school has found wrong with them. */
  problems: ReturnType<typeof fieldProblems>;
};

/**
 * Problems with the name and the code come from the school's answer, while the periods are checked
 * on every render with the same periodsIn that subjectFrom uses, so the message and a refused form
 * go together.
 */
export const SubjectFields = ({ typed, onChange, problems }: SubjectFieldsProps) => (
  <>
    <Field
      label="Name"
      required
      problem={problems.name}
      placeholder="Information Technology"
      maxLength={120}
      value={typed.name}
      onChangeText={name => onChange({ name })}
    />
    <Field
      label="Code"
      required
      problem={problems.code}
      hint="Capitals, numbers and hyphens."
      placeholder="IT"
      letters="capital"
      maxLength={20}
      value={typed.code}
      onChangeText={code => onChange({ code })}
    />
    <Field
      label="Name in Amharic"
      maxLength={120}
      value={typed.nameAmharic}
      onChangeText={nameAmharic => onChange({ nameAmharic })}
    />
    <SelectField
      label="Kind"
      options={KINDS}
      value={typed.category}
      onChange={category => onChange({ category })}
    />
    <SelectField
      label="Stream"
      options={STREAMS}
      value={typed.stream}
      onChange={stream => onChange({ stream })}
    />
    <Field
      label="Periods a week"
      required
      problem={periodsIn(typed.periods) === null ? 'A whole number up to 40.' : undefined}
      keyboardType="number-pad"
      value={typed.periods}
      onChangeText={periods => onChange({ periods })}
    />
    <SwitchField
      title="Examined"
      detail="Off for a subject taught without a mark on the report card."
      value={typed.isExaminable}
      onChange={isExaminable => onChange({ isExaminable })}
    />
  </>
);
