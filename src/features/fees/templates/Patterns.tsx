/*
 * Lets somebody edit a template's patterns by hand and see at once what they read from a message.
 * The draft belongs to the caller: each edit goes up through onChange as a partial change and
 * comes back as a prop. Tried turns draft and message into one string, waits for it to settle, has
 * the server read it, and shows either the trouble or the values found. A successful reading can
 * be handed to onKeep as the expected result of a sample.
 */
import { useQuery } from '@tanstack/react-query';
import type { Form } from '@/client/adapter';
import { automationConsole } from '@/client/endpoints/automationConsole';
import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Field, type FieldProps } from '@/ui/Field';
import { useDebounced } from '@/ui/useDebounced';
import { cleaned, isComplete, type TemplateDraft } from './draftOf';
import type { MarkFieldKey } from './marking';
import { furtherOf } from './reading';
import type { FieldRule, SmsReading, TemplateSample } from './template';

interface TryAnswer {
  matches: boolean;
  problems?: { field: string; message: string }[];
  fields?: SmsReading | null;
}

/**
 * The order here is the order of the inputs on the page, and each key names the rule in fieldRules
 * that its input edits.
 */
const FIELDS: readonly [key: MarkFieldKey, label: string, hint?: string][] = [
  ['reference', 'Transaction id pattern', 'The value is the first ( ) group.'],
  ['amount', 'Amount pattern'],
  ['payerName', 'Payer’s name pattern (optional)'],
  ['accountLast4', 'Account last four pattern (optional)'],
  ['transactionTime', 'Date and time pattern (optional)'],
];

const PatternField = (props: FieldProps) => <Field verbatim {...props} />;

type PatternsProps = {
  draft: TemplateDraft;
  message: string;
  onChange: (change: Partial<TemplateDraft>) => void;
  /** Keeps the message as a sample, to be read like this. */
  onKeep: (expect: TemplateSample['expect']) => void;
};

/** The patterns themselves, for writing or mending them by hand, tried on the message as they change. */
export function Patterns({ draft, message, onChange, onKeep }: PatternsProps) {
  const { matchPattern, fieldRules } = draft;
  // The spread order carries the meaning: an empty regex for a rule that does not exist yet, then
  // what the rule already holds, then the change. Editing the format thus keeps the regex, and the
  // other rules are passed on untouched.
  const editRule = (key: MarkFieldKey, change: Partial<FieldRule>) =>
    onChange({ fieldRules: { ...fieldRules, [key]: { regex: '', ...fieldRules[key], ...change } } });
  // The format field appears only while the time rule has a pattern. Clearing the pattern hides
  // the field but leaves the format in the draft, so it is back when a pattern is typed again.
  const time = fieldRules.transactionTime;
  return (
    <>
      <PatternField
        label="Recognise by"
        hint="(?i) at the start ignores case."
        value={matchPattern}
        onChangeText={typed => onChange({ matchPattern: typed })}
      />
      {FIELDS.map(([key, label, hint]) => (
        <PatternField
          key={key}
          label={label}
          hint={hint}
          value={fieldRules[key]?.regex ?? ''}
          onChangeText={regex => editRule(key, { regex })}
        />
      ))}
      {!!time?.regex && (
        <PatternField
          label="Date format"
          hint="e.g. dd/MM/yyyy HH:mm"
          value={time.format ?? ''}
          onChangeText={format => editRule('transactionTime', { format })}
        />
      )}
      <Tried draft={draft} message={message} onKeep={onKeep} />
    </>
  );
}

/** What the patterns as they stand read from the message as it stands. */
function Tried({ draft, message, onKeep }: Omit<PatternsProps, 'onChange'>) {
  const { t } = useI18n();
  // Samples play no part in the trial, so they are taken out; keeping one then does not alter the
  // request or set off another trial.
  const { samples: _, ...patterns } = cleaned(draft);
  // A string can be compared by value. An object would be new on each render, and the check
  // against the settled copy below could not succeed.
  const request = JSON.stringify({ ...patterns, body: message });
  const settled = useDebounced(request, 450);
  // False from the first changed character until the text has rested for 450 ms, which also hides
  // the earlier result, so no reading appears beside patterns or a message it did not come from.
  // An incomplete draft or a blank message asks nothing.
  const isCurrent = settled === request && isComplete(draft) && !!message.trim();
  const { data, error } = useQuery({
    queryKey: ['sms-template-try', settled],
    // The body is parsed from the same string that forms the key, so an answer is filed under
    // exactly what was asked.
    queryFn: () => automationConsole.tryTemplate<TryAnswer>(JSON.parse(settled) as Form<'templateTry'>),
    enabled: isCurrent,
    retry: false,
    // It holds what somebody has paid.
    gcTime: 0,
  });
  if (!isCurrent) return null;
  if (error) return <Banner tone="critical" title={errorText(error, t)} />;
  if (!data) return null;
  // Problems are reported first, then a failed match, and the values only when neither applies.
  const { matches, problems = [], fields } = data;
  if (problems.length) {
    return <Banner tone="critical" title={problems.map(problem => problem.message).join(' · ')} />;
  }
  if (!matches) return <Banner tone="caution" title="“Recognise by” does not match this message." />;
  if (!fields) return null;
  const { reference, amount, payerName, accountLast4 } = fields;
  // The payer's name and account digits are added only when something was read, so the sample does
  // not expect an empty value for them.
  const expect = {
    reference,
    amount,
    ...(payerName && { payerName }),
    ...(accountLast4 && { accountLast4 }),
  };
  return (
    <Banner
      tone="positive"
      title={`${reference} · ${amount}`}
      detail={furtherOf(fields).join(' · ')}
      action={{ label: 'Keep as a sample', onPress: () => onKeep(expect) }}
    />
  );
}
