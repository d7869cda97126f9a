/*
 * Collects who takes over from a leaver, from which day and why, then sends the handover after a
 * final question. A preview shows what would move, and the successor is either typed in as a new
 * person or picked from the staff. Trimmed copies of the input feed the missing-field check, the
 * button label and the request alike. The button stays disabled while anything is missing; a tap
 * goes through confirm to handOver, and the sheet closes through onDone. Problems from a failed
 * attempt return to the typed fields.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { handover, type HandoverAccount } from '@/client/endpoints/handover';
import { fieldProblems } from '@/client/fieldProblems';
import { localDate } from '@/device/clock';
import { ask } from '@/device/question';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { DateField } from '@/ui/DateField';
import { formatDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { FieldPair } from '@/ui/FieldPair';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { SwitchField } from '@/ui/SwitchRow';
import { useForm } from '@/ui/useForm';
import { useSave } from '@/ui/useSave';
import { accountsQuery, historyQuery } from './accounts';

/**
 * With "as const" the values stay literal types, and the mode state takes its type from them.
 * Another way to choose a successor would also need its own branch wherever isNew is tested.
 */
const MODES = [
  { value: 'NEW', label: 'A new person' },
  { value: 'EXISTING', label: 'Someone already here' },
] as const;

/**
 * The type of the leaver status state comes from these values, so a status added here is accepted
 * by the state and the select field without further changes.
 */
const LEAVER_STATUSES = [
  { value: 'RESIGNED', label: 'Resigned' },
  { value: 'TERMINATED', label: 'Employment ended' },
  { value: 'RETIRED', label: 'Retired' },
  { value: '', label: 'Leave it to HR' },
] as const;

/**
 * Serves as the form's blank start and, through its keys, as the list of parts that the field
 * helper accepts.
 */
const NOBODY = { firstName: '', lastName: '', email: '', phone: '' };

type HandoverSheetProps = { leaving: HandoverAccount; onClose: () => void };

/** Who takes over from somebody who leaves, from when on and why. */
export function HandoverSheet({ leaving, onClose }: HandoverSheetProps) {
  const [mode, setMode] = useState<(typeof MODES)[number]['value']>('NEW');
  const [userId, setUserId] = useState('');
  const [typed, change] = useForm(NOBODY);
  const [typedReason, setReason] = useState('');
  // The function form reads the clock once, when the sheet opens. Clearing the date field later
  // falls back to the current day, so there is always a date to send.
  const [effectiveOn, setEffectiveOn] = useState(() => localDate());
  const [includeConversations, setConversations] = useState(true);
  const [leaverStatus, setLeaverStatus] = useState<(typeof LEAVER_STATUSES)[number]['value']>('RESIGNED');

  // The leaver's id is in the key, so the preview of one colleague is never shown for another.
  const preview = useQuery({
    queryKey: ['handover', 'preview', leaving.id],
    queryFn: () => handover.preview(leaving.id),
  });
  // Everybody, also when the page behind was searched for the one who leaves.
  const staff = useQuery(accountsQuery());
  // The leaver can't succeed themselves, and a switched-off account can't take over. Until the
  // staff have been read this is an empty list, which is why the select field sits inside a
  // Reading of the same query.
  const successors = (staff.data?.items ?? []).filter(
    ({ id, status }) => id !== leaving.id && status !== 'DISABLED',
  );

  const isNew = mode === 'NEW';
  // The fields keep showing what was typed, spaces included, while checks, labels and the request
  // use these trimmed copies. " Saron " counts as "Saron", and a name of spaces counts as missing.
  // A blank phone becomes undefined because it is optional.
  const firstName = typed.firstName.trim();
  const lastName = typed.lastName.trim();
  const email = typed.email.trim();
  const phone = typed.phone.trim() || undefined;
  const reason = typedReason.trim();
  // Used in the button, the question and the closing message. The outer trim matters while one
  // half is blank: "Saron" without a last name gives "Saron", and two blanks give an empty name,
  // for which the button says just "Hand over". For an existing person it is empty until one is
  // chosen.
  const name = isNew
    ? `${firstName} ${lastName}`.trim()
    : (successors.find(({ id }) => id === userId)?.name ?? '');
  // A blank value marks its label as missing. The two modes need different fields, so details
  // typed in one never block the other. The email is tested just for an @, and the reason needs
  // five characters after trimming: "Left" has four and still counts as missing.
  const missing = missingOf({
    ...(isNew
      ? { 'First name': firstName, 'Last name': lastName, Email: email.includes('@') ? email : '' }
      : { Successor: userId }),
    Why: reason.length < 5 ? '' : reason,
  });

  // The history serves as the list in which a handover can be found again when its answer was
  // lost. That is why done has to cope with two shapes: a record from the history, which has "to",
  // and the direct answer, which has "created".
  const handOver = useSave({
    list: historyQuery,
    // Sends either the new person's details or the id of the chosen one, never both, even if both
    // modes were filled in. A falsy status goes out as null.
    body: () => ({
      to: isNew ? { firstName, lastName, email, phone } : { userId },
      reason,
      effectiveOn,
      includeConversations,
      leaverStatus: leaverStatus || null,
    }),
    add: sent => handover.handOver(leaving.id, sent),
    isIt: made => made.from.name === leaving.name,
    about: () => leaving.id,
    // Accounts, class teachers, lessons, clubs: anything that was read may name somebody else now.
    touches: [[]],
    done: answer => {
      // Found among those made, after the answer was lost, it doesn't say whether somebody was invited.
      if ('to' in answer) return `${leaving.name}’s work is now ${answer.to.name}’s`;
      // For the direct answer the successor's name comes from the form. The created flag picks the
      // second line: a new account gets an invitation by email, an existing person is told in the
      // app.
      return [
        `${leaving.name}’s work is now ${name}’s`,
        answer.created
          ? `An invitation has gone to ${email} to set a password and sign in.`
          : `${name} has been told, and sees it the next time they sign in.`,
      ];
    },
    failed: 'Nothing was handed over',
    onDone: onClose,
  });
  // The button leads here and not straight to handOver, because the change cannot be undone. The
  // question repeats the name and the date as they stood at the tap.
  const confirm = async () => {
    const isSure = await ask({
      title: `Hand over to ${name}?`,
      message: `${leaving.name}’s account is switched off and their work moves to ${name} from ${formatDate(effectiveOn)}. It cannot be undone.`,
      yes: 'Hand over',
      no: 'Back',
      destructive: true,
    });
    // Any falsy answer leaves the sheet open with its input kept.
    if (isSure) handOver.run();
  };
  // Looked up by the names of the typed parts, so a problem shows up beside its input when its key
  // matches one of them.
  const problems = fieldProblems(handOver.failure);
  // Gives a text field its value, problem and change handler in one spread. The four details of a
  // new person use it; the reason has its own state.
  const field = (part: keyof typeof NOBODY) => ({
    value: typed[part],
    problem: problems[part],
    // Passes on just the part that changed, and so relies on the form to keep the other three.
    onChangeText: (text: string) => change({ [part]: text }),
  });

  return (
    <Sheet
      onClose={onClose}
      title={`Hand over ${leaving.name}’s account`}
      subtitle={leaving.roleLabels.join(', ')}
      footer={
        <>
          <StillMissing fields={missing} />
          <Button
            label={name ? `Hand over to ${name}` : 'Hand over'}
            disabled={missing.length > 0}
            busy={handOver.busy}
            onPress={confirm}
          />
        </>
      }
    >
      <Section title="What moves to the successor" plain>
        <Reading of={preview} inForm>
          {({ items }) => (
            <Card padded={false}>
              {items.map(({ label, count }) => (
                <Row key={label} title={label} value={String(count)} />
              ))}
              {!items.length && <Row title="Nothing to move" />}
            </Card>
          )}
        </Reading>
      </Section>
      <Banner
        icon="audit"
        title={`Stays with ${leaving.name}`}
        detail="Marks they entered, results they approved, messages they sent and documents they issued — the record of who did what does not change. Their account is switched off."
      />
      <Section title="Who takes over?" plain>
        <Segmented options={MODES} value={mode} onChange={setMode} />
      </Section>
      {isNew ? (
        <>
          <FieldPair>
            <Field required label="First name" {...field('firstName')} />
            <Field required label="Last name" {...field('lastName')} />
          </FieldPair>
          <Field
            required
            label="Email"
            hint="Their invitation goes here."
            keyboardType="email-address"
            verbatim
            {...field('email')}
          />
          <Field label="Phone" hint="Optional." keyboardType="phone-pad" {...field('phone')} />
        </>
      ) : (
        <Reading of={staff} loading={1} inForm>
          {() => (
            <SelectField
              required
              label="Successor"
              hint="For example the deputy stepping up. They keep their own roles and gain these."
              placeholder="Choose a person"
              options={successors.map(({ id, name: label, roleLabels }) => ({
                value: id,
                label,
                detail: roleLabels.join(', '),
              }))}
              value={userId}
              onChange={setUserId}
            />
          )}
        </Reading>
      )}
      <DateField
        label="Takes over from"
        value={effectiveOn}
        onChange={day => setEffectiveOn(day ?? localDate())}
      />
      <SelectField
        label={`${leaving.name.trim().split(/\s+/)[0]}’s staff record`}
        hint="So payroll stops paying them."
        options={LEAVER_STATUSES}
        value={leaverStatus}
        onChange={setLeaverStatus}
      />
      <Field
        required
        label="Why"
        hint="Kept on the record of the handover."
        placeholder="Left on 12 November; Saron takes over grade 9 mathematics."
        multiline
        value={typedReason}
        onChangeText={setReason}
      />
      <SwitchField
        title="Hand over their conversations too"
        detail="The successor joins the conversations with families and colleagues, so they can read what was said and reply."
        value={includeConversations}
        onChange={setConversations}
      />
    </Sheet>
  );
}
