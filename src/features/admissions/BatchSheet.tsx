/*
 * Sends one decision, or one enrolment, for many applications at once. Both forms work alike: they
 * filter the chosen applications down to those whose status fits, name the rest in a banner, and
 * send the ids through `useChange`. Should the answer get lost, `lookUp` reads the applications
 * again and works out from their present state what was done. Enrolling has one more step in
 * front, in which `useSureOfFamily` goes through the families before anything is sent.
 */
import { useState } from 'react';
import { admissions, type ApplicationListItem } from '@/client/endpoints/admissions';
import { utcDate } from '@/device/clock';
import { useSureOfFamily } from '@/features/students/useSureOfFamily';
import { JoinedYear, useJoining } from '@/features/years/joining';
import { ROLL } from '@/features/years/roll';
import { Banner } from '@/ui/Banner';
import { forMany, refusals, type BatchOutcome } from '@/ui/batch';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { FormProblem } from '@/ui/FormProblem';
import { useClasses, usePresentYear } from '@/ui/schoolYear';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchRow } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { familyOf, readApplication, type AdmissionApplication } from './review/application';
import { applicationStatus, DECIDABLE_STATUSES } from './status';

export type BatchSheetProps = {
  mode: 'DECIDE' | 'ENROL';
  chosen: readonly ApplicationListItem[];
  onClose: () => void;
};

/** Decides or enrols many applications in one step. */
export function BatchSheet({ mode, ...props }: BatchSheetProps) {
  // Two components rather than one with branches, since each form has its own state and hooks, and
  // hooks must not depend on a condition.
  return mode === 'DECIDE' ? <DecideMany {...props} /> : <EnrolMany {...props} />;
}

type ManyProps = Omit<BatchSheetProps, 'mode'>;

/**
 * `as const` keeps the values as literal types, from which the type of the `decision` state is
 * derived. An option added here is therefore accepted there too.
 */
const DECISIONS = [
  { value: 'ACCEPT', label: 'Offer', placeholder: 'Offered a place for the September intake.' },
  {
    value: 'WAITLIST',
    label: 'Waitlist',
    placeholder: 'Held on the list — no place in this year group yet.',
  },
  { value: 'REJECT', label: 'Refuse', placeholder: 'No place available in this year group this year.' },
] as const;

/**
 * The first key is the beginning of those under which `AdmissionsScreen` keeps its figures and its
 * list. Both forms share these keys.
 */
const touches = [['admissions'], ...ROLL];

const failed = 'Nothing changed';

/** How it went for each of them. */
const outcome = (word: string) => (answer: BatchOutcome) =>
  [`${answer.succeeded} ${word}`, refusals(answer, '')] as const;

/** How it went where the answer was lost. */
async function lookUp(
  asked: readonly ApplicationListItem[],
  isDone: (now: AdmissionApplication, before: ApplicationListItem) => boolean,
): Promise<BatchOutcome | undefined> {
  // Promise.all keeps the order of `asked`, and the next line relies on that when it pairs each
  // fresh application with its earlier state by position. One failed read makes the whole look-up
  // fail.
  const now = await Promise.all(asked.map(({ id }) => readApplication(id)));
  const left = now.filter((application, place) => !isDone(application, asked[place]!));
  // No sign of the change on any of them gives undefined rather than an outcome with zero
  // successes.
  if (left.length === now.length) return undefined;
  // If 3 of 5 are done, this reports 3 succeeded and lists the other two, with their present
  // status as the reason.
  return {
    succeeded: now.length - left.length,
    failed: left.map(({ studentName: name, status }) => ({ name, reason: applicationStatus(status).label })),
  };
}

function DecideMany({ chosen, onClose }: ManyProps) {
  const [decision, setDecision] = useState<(typeof DECISIONS)[number]['value']>('ACCEPT');
  const [typed, setTyped] = useState('');
  // Keeps its value when the decision is switched, so going back to an offer finds the date again.
  // It is sent with ACCEPT alone.
  const [expiresOn, setExpiresOn] = useState<string | null>(null);
  const eligible = chosen.filter(({ status }) => DECIDABLE_STATUSES.includes(status));
  // The trimmed text is what gets sent and what the minimum of three characters is measured on, so
  // spaces do not count.
  const reason = typed.trim();
  // The lookup always finds an entry, because `decision` starts as one of these values and changes
  // only through the control built from them.
  const { label, placeholder } = DECISIONS.find(({ value }) => value === decision)!;
  const decide = useChange(forMany(admissions.decideMany<BatchOutcome>), {
    touches,
    // A matching decision is not proof enough. For somebody waitlisted again, decision and status
    // look the same before and after, so the reason just sent has to be there as well. Where the
    // status has moved, the decision suffices.
    lookUp: sent =>
      lookUp(
        eligible,
        // Who was on the waiting list may be put there again.
        (now, before) =>
          now.decision === sent.decision &&
          (now.status !== before.status || now.decisionReason === sent.reason),
      ),
    done: outcome('decided'),
    failed,
    waits: true,
    leave: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title={`Decide ${chosen.length}`}
      subtitle="One decision and one reason, written to every application chosen."
      footer={
        <Button
          label={eligible.length ? `${label} ${eligible.length}` : 'Nothing to do'}
          disabled={!eligible.length || reason.length < 3}
          busy={decide.busy}
          onPress={() =>
            decide.run({
              ids: eligible.map(({ id }) => id),
              decision,
              reason,
              offerExpiresOn: (decision === 'ACCEPT' && expiresOn) || undefined,
            })
          }
        />
      }
    >
      <LeftAlone chosen={chosen} eligible={eligible} />
      <Segmented options={DECISIONS} value={decision} onChange={setDecision} />
      <Field
        required
        label="Why"
        atLeast={3}
        hint="Written to every application chosen, and kept."
        placeholder={placeholder}
        multiline
        value={typed}
        onChangeText={setTyped}
      />
      {decision === 'ACCEPT' && (
        <DateField
          label="The offer expires on"
          hint="Optional."
          clearable
          minimum={utcDate()}
          value={expiresOn}
          onChange={setExpiresOn}
        />
      )}
    </Sheet>
  );
}

function EnrolMany({ chosen, onClose }: ManyProps) {
  // The class picked last, which may belong to a year that has since been left. Use `section`
  // below for anything shown or sent: it is looked up again on each render and falls back to
  // 'Decide later'.
  const [sectionId, setSectionId] = useState('');
  const [createGuardianAccount, setCreateGuardianAccount] = useState(true);
  const [sendWelcomeMessage, setSendWelcomeMessage] = useState(true);
  const eligible = chosen.filter(({ status }) => status === 'ACCEPTED');

  const { data: present, error } = usePresentYear();
  // `setDay` is split off because the rest is spread into `JoinedYear`. The joining day and the
  // year come from the same hook, and the year decides which classes are offered.
  const { setDay, ...joining } = useJoining(present);
  const { day: enrolledOn, year } = joining;
  const classes = useClasses(year?.id);
  // Year groups are compared by name, and only those of the accepted applications count, so
  // somebody who will be left alone adds no classes to the choice.
  const yearGroups = new Set(eligible.map(({ gradeLevel }) => gradeLevel?.name));
  const sections = (classes.data ?? []).filter(({ gradeLevel }) => yearGroups.has(gradeLevel.name));
  // Another year has other classes.
  const section = sections.find(({ id }) => id === sectionId);

  const enrol = useChange(forMany(admissions.enrolMany<BatchOutcome>), {
    touches,
    // The status alone settles it here, since everybody in `eligible` was ACCEPTED beforehand.
    lookUp: () => lookUp(eligible, ({ status }) => status === 'ENROLLED'),
    done: outcome('on the register'),
    failed,
    waits: true,
    leave: onClose,
  });
  // The callback holds the real request, while the button starts `sure.run` with the families.
  // Without a year nothing is sent, and the button is disabled then too. The class may be
  // undefined, which leaves the placing for later.
  const sure = useSureOfFamily(
    () =>
      year &&
      enrol.run({
        ids: eligible.map(({ id }) => id),
        academicYearId: year.id,
        sectionId: section?.id,
        enrolledOn,
        createGuardianAccount,
        createStudentAccount: false,
        sendWelcomeMessage,
      }),
    failed,
  );
  return (
    <Sheet
      onClose={onClose}
      title={`Enrol ${chosen.length}`}
      subtitle="Each becomes a student, a guardian, an enrolment and a student number."
      footer={
        <Button
          label={eligible.length ? `Enrol ${eligible.length}` : 'Nothing to do'}
          disabled={!eligible.length || !year}
          busy={sure.busy || enrol.busy}
          onPress={() =>
            sure.run(
              eligible.map(({ id, studentName: child, contactPhone: phone }) => ({
                child,
                phone,
                // A function and not a value, so the full application is read when the family is
                // asked for, not for everybody as the button is pressed.
                family: async () => familyOf(await readApplication(id)),
              })),
            )
          }
        />
      }
    >
      <LeftAlone chosen={chosen} eligible={eligible} />
      <FormProblem error={error} />
      <JoinedYear {...joining} />
      <DateField label="Joining on" value={enrolledOn} onChange={day => day && setDay(day)} />
      <SelectField
        label="Class"
        hint="Optional. Leave it and they appear in class placement."
        options={[
          { value: '', label: 'Decide later' },
          ...sections.map(({ id, name, enrolledCount, capacity }) => ({
            value: id,
            label: name,
            detail: `${enrolledCount}/${capacity}`,
          })),
        ]}
        value={section?.id ?? ''}
        onChange={setSectionId}
      />
      <Card padded={false}>
        <SwitchRow
          title="Give each guardian a login"
          detail="They see fees, attendance and results without telephoning."
          value={createGuardianAccount}
          onChange={setCreateGuardianAccount}
        />
        <SwitchRow
          title="Send each family a welcome message"
          value={sendWelcomeMessage}
          onChange={setSendWelcomeMessage}
        />
      </Card>
    </Sheet>
  );
}

/** Names those whose status does not fit the step. */
function LeftAlone({ chosen, eligible }: Record<'chosen' | 'eligible', readonly ApplicationListItem[]>) {
  // Compares the objects themselves, which works because `eligible` is filtered out of the same
  // `chosen` array. Copies would make everybody appear here.
  const others = chosen.filter(application => !eligible.includes(application));
  // The title counts all of them but the detail names four at most: with six left out of ten it
  // says '6 of the 10' and lists the first four.
  if (!others.length) return null;
  return (
    <Banner
      tone="caution"
      title={`${others.length} of the ${chosen.length} will be left alone`}
      detail={others
        .slice(0, 4)
        .map(({ studentName, status }) => `${studentName} (${applicationStatus(status).label.toLowerCase()})`)
        .join(', ')}
    />
  );
}
