/*
 * Builds a form from the school's description of one kind of request and sends it, or saves it as
 * a draft. Answers are kept as text by field name. When the school refuses, its objections are
 * split: those that belong to a field show at that field until it is edited, and the rest show
 * above the form. A small query for the latest requests of the same kind lets the save recognise
 * one that has already arrived.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { requests, type NewRequest, type RequestKindForm } from '@/client/endpoints/requests';
import { ToldError } from '@/client/errorText';
import { fieldProblems } from '@/client/fieldProblems';
import type { RequestFormField } from '@/domain';
import { useI18n } from '@/i18n/app';
import { childrenQuery } from '@/shell/childrenQuery';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { FormProblem } from '@/ui/FormProblem';
import { HeldForm } from '@/ui/HeldForm';
import { InSight } from '@/ui/InSight';
import { SelectField } from '@/ui/SelectField';
import { space } from '@/ui/tokens';
import { useSave } from '@/ui/useSave';

/**
 * Each of these costs a request of its own in `latestQuery`, so the number stays small.
 */
const LATEST = 3;

/** What the person has last asked for of a kind, read whole: a list doesn't say which child it is about. */
const latestQuery = (label: string) => ({
  queryKey: ['requests', 'latest', label],
  // Two steps: the list gives the ids of the newest requests with this label, then each is read in
  // full.
  queryFn: async () => {
    const { items } = await requests.mine();
    // `filter` makes a new array, so the sort leaves the answer's own list alone.
    const latest = items
      .filter(({ kindLabel }) => kindLabel === label)
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
      .slice(0, LATEST);
    // If one of these reads fails, the whole query fails rather than giving a shorter list.
    return Promise.all(latest.map(({ id }) => requests.detail(id)));
  },
});

type RequestFormProps = {
  form: RequestKindForm;
  /** The pupil it is about, where the page was opened for one. */
  studentId?: string;
  /** The child that the family has chosen. */
  childId: string;
  onChild: (id: string) => void;
};

/** The form of one kind of request, as the school describes it. */
export function RequestForm({ form, studentId, childId, onChild }: RequestFormProps) {
  const { kind, label, lede, subject, fields, producesDocument } = form;
  // Starts empty, so a field that was never touched is missing from what is sent, not sent as an
  // empty text.
  const [payload, setPayload] = useState<Record<string, string>>({});
  /** What was changed since it was last sent: the school's objections to it are answered. */
  const [changed, setChanged] = useState<readonly string[]>([]);
  const { t } = useI18n();
  const isAboutPupil = subject === 'STUDENT';
  // A page opened for one pupil has its answer already; then neither the select nor the list of
  // children is needed.
  const asksWho = isAboutPupil && !studentId;
  const family = useQuery({ ...childrenQuery, enabled: asksWho });
  const children = family.data?.children ?? [];
  // The page's pupil comes first, then the chosen child, then an only child. With two children and
  // no choice this is empty, and both buttons stay disabled. `||` is needed, as "not chosen" is an
  // empty text here.
  const about = studentId || childId || (children.length === 1 ? children[0]!.id : '');

  const raise = useSave({
    list: latestQuery(label),
    // The pupil is left out for a kind that isn't about one, even if a child was chosen earlier
    // under another kind.
    body: (asDraft: boolean): NewRequest => ({
      ...{ kind, payload, asDraft },
      studentId: isAboutPupil ? about : undefined,
    }),
    add: requests.raise,
    // A saved draft matches only a request in DRAFT, a sent one any other status. The pupil is
    // compared only when one was sent.
    isIt: (request, sent) =>
      (request.status === 'DRAFT') === sent.asDraft &&
      (!sent.studentId || request.studentId === sent.studentId),
    // A draft doesn't become a request by being sent again.
    about: ({ studentId: child, asDraft }) => `${child} ${asDraft}`,
    touches: [['requests']],
    done: ({ status, reference }) =>
      status === 'DRAFT'
        ? ['Saved as a draft', 'Nobody has been told yet. It is in your list under “Drafts”.']
        : ['Sent', `${reference} is with the person who decides it. You will be told when they answer.`],
    // Where the form was the first page opened, there is nothing to go back to, and the list of
    // requests takes its place.
    leave: () => (router.canGoBack() ? router.back() : router.replace('/requests')),
  });
  // `raise.busy` doesn't tell which button was pressed. This lets "Send it" show its progress only
  // when it is the one at work, and be disabled while a draft is being saved.
  const [sending, setSending] = useState(false);
  const send = (asDraft: boolean) => {
    // Objections to this new attempt must show even at fields edited since the last one.
    setChanged([]);
    setSending(!asDraft);
    raise.run(asDraft);
  };
  const problems = fieldProblems(raise.error);
  // First in the form's order, whatever the order of the school's answer, so the topmost field at
  // fault is brought into view.
  const firstObjection = fields.find(({ name }) => problems[name])?.name;
  const isReady = !isAboutPupil || !!about;

  return (
    <HeldForm isSent={raise.busy || raise.isDone}>
      <FormProblem error={problemOfAll(raise.error, fields)} />
      <Banner title={lede} />
      <FormProblem
        error={family.isFetching ? null : family.error}
        action={{ label: t('common.retry'), onPress: () => void family.refetch() }}
      />
      <Fields closed={raise.busy} style={{ gap: space.lg }}>
        {asksWho && (
          <SelectField
            required
            label="Which child"
            placeholder="Choose…"
            options={children.map(({ id, fullName }) => ({ value: id, label: fullName }))}
            value={about}
            onChange={onChild}
          />
        )}
        {fields.map(field => (
          <Answer
            key={field.name}
            field={field}
            value={payload[field.name] ?? ''}
            problem={changed.includes(field.name) ? undefined : problems[field.name]}
            refusal={field.name === firstObjection ? raise.error : null}
            onChange={text => {
              setPayload(now => ({ ...now, [field.name]: text }));
              setChanged(now => [...now, field.name]);
            }}
          />
        ))}
      </Fields>
      {producesDocument && (
        <Banner
          icon="doc"
          title="If this is approved the school produces an official letter you can print, with its own header, signature and seal."
        />
      )}
      <Button
        icon="send"
        label="Send it"
        disabled={!isReady || (raise.busy && !sending)}
        busy={raise.busy && sending}
        onPress={() => send(false)}
      />
      <Button
        variant="plain"
        label="Save a draft"
        disabled={!isReady || raise.busy}
        onPress={() => send(true)}
      />
    </HeldForm>
  );
}

/** What the school found wrong that no field can show. */
function problemOfAll(error: Error | null, fields: readonly RequestFormField[]): Error | null {
  const problems = Object.entries(fieldProblems(error, undefined, field => field));
  // Nothing is tied to a field, so the error is shown as it is.
  if (!problems.length) return error;
  // With objections to "reason" and "studentId" in a form whose only field is "reason", just the
  // message for "studentId" is left for the top.
  const homeless = problems.filter(([name]) => !fields.some(field => field.name === name));
  // Null when each objection has its field: showing it above as well would say it twice.
  return homeless.length ? new ToldError(homeless.map(([, message]) => message).join(' ')) : null;
}

type AnswerProps = {
  field: RequestFormField;
  value: string;
  problem?: string;
  /** The school's answer whose first objection this is: it must not stay unseen above the button. */
  refusal: Error | null;
  onChange: (value: string) => void;
};

/**
 * The refusal concerns only the wrapper; the field gets everything else.
 */
const Answer = ({ refusal, ...answer }: AnswerProps) => (
  <InSight when={refusal}>
    <AnswerField {...answer} />
  </InSight>
);

/**
 * Picks the control by the field's type. A type that isn't named here falls through to a plain
 * text field, so a new one from the school can still be answered.
 */
function AnswerField({ field, value, problem, onChange }: Omit<AnswerProps, 'refusal'>) {
  const { label, type, required, help, options = [], maxLength } = field;
  // Optional fields are marked in words; required ones carry the flag.
  const frame = { required, label: required ? label : `${label} (optional)`, hint: help, problem, value };
  if (type === 'select') {
    return <SelectField {...frame} placeholder="Choose…" options={options} onChange={onChange} />;
  }
  if (type === 'date') {
    // A cleared day comes as null, but answers are kept as text, so it is stored as an empty one.
    return <DateField {...frame} clearable={!required} onChange={day => onChange(day ?? '')} />;
  }
  // A number changes only the keyboard; the answer stays text.
  return (
    <Field
      {...frame}
      multiline={type === 'longtext'}
      keyboardType={type === 'number' ? 'numeric' : undefined}
      maxLength={maxLength}
      onChangeText={onChange}
    />
  );
}
