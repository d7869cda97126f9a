/*
 * Shows the office the buttons that fit an application's status and decision, together with the
 * sheets those buttons open. A decision travels from a button through `decideOn` into the
 * `deciding` sheet, which collects the reason, and on to `decide.send`, which passes through
 * `stillAsRead` before the server is called. Enrolling takes two sheets: `EnrolSheet` hands its
 * result to `password.open`, and closing that second sheet leads to the student's page. The sheets
 * are held here beside the buttons, so they do not depend on the button that opened them still
 * being drawn.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { path, type Form } from '@/client/adapter';
import { admissions } from '@/client/endpoints/admissions';
import { utcDate } from '@/device/clock';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { DateField } from '@/ui/DateField';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { ShownOnce } from '@/ui/ShownOnce';
import { stillAsRead } from '@/ui/stillAsRead';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { CLOSED_STATUSES } from '../status';
import { readApplication, type AdmissionApplication } from './application';
import { AskForMore } from './AskForMore';
import { EnrolSheet, type Enrolled } from './EnrolSheet';
import { InterviewSheet } from './InterviewSheet';

/**
 * Spread into `ReasonSheet` as its props, so the keys inside each entry must be prop names of that
 * sheet. The title is used a second time in the message after a decision, as in "Offer a place —
 * the family has been told."
 */
const DECISIONS = {
  ACCEPT: {
    title: 'Offer a place',
    description: 'The family is told straight away, and one place is taken from this year group.',
    confirmLabel: 'Offer the place',
  },
  WAITLIST: {
    title: 'Put on the waiting list',
    description: 'No place is taken. The family is told they are on the list.',
    confirmLabel: 'Waitlist',
  },
  REJECT: {
    title: 'Turn down this application',
    description: 'The family is told. The reason is kept, and is what the school stands behind if asked.',
    confirmLabel: 'Turn it down',
    destructive: true,
  },
} as const;
type Decision = keyof typeof DECISIONS;

/**
 * What the `deciding` sheet is opened with. `before` stays as it was at the press even if
 * `application` is read anew while the sheet is open, and `lookUp` needs that old copy to compare
 * with.
 */
interface Deciding {
  decision: Decision;
  /** The application as it stood when somebody began to decide. */
  before: AdmissionApplication;
}

/**
 * React Query matches keys by their beginning, so this one entry stands for each query whose key
 * starts with 'admissions'.
 */
const touches = [['admissions']];

type ReviewActionsProps = {
  application: AdmissionApplication;
  reading: UseQueryResult<AdmissionApplication>;
};

/** What the office can do about an application as it stands. */
export function ReviewActions({ application, reading }: ReviewActionsProps) {
  const { id, status, decision: decided } = application;
  const deciding = useSheet<Deciding>();
  const asking = useSheet<AdmissionApplication>();
  const inviting = useSheet<AdmissionApplication>();
  // Opened without a value, unlike the two above: `EnrolSheet` gets the current `application`, not
  // a copy from the moment of the press.
  const enrolling = useSheet();
  // Kept apart from `enrolling`, so that the password outlives the closing of `EnrolSheet` and the
  // change of status that takes the enrol button away.
  const password = useSheet<Enrolled>();
  // Null stands for no expiry date. The state belongs to this component and not to the sheet, so
  // the date is sent only where the decision is ACCEPT; other decisions send undefined.
  const [expiresOn, setExpiresOn] = useState<string | null>(null);

  const start = useChange(() => admissions.startReview(id), {
    touches,
    lookUp: async () => {
      const now = await readApplication(id);
      // Any status but SUBMITTED counts as started: UNDER_REVIEW gives the application back, while
      // SUBMITTED gives false.
      return now.status !== 'SUBMITTED' && now;
    },
    failed: 'Not started',
    waits: true,
  });
  // `before` is taken out here because it serves only the comparison in `lookUp`; the rest, that
  // is the decision, the reason and the expiry date, is what the server gets.
  const decide = useChange(
    async ({ before: _, ...sent }: Deciding & Form<'decideApplication'>) => {
      // The family would be told one thing after the other.
      const words =
        'This has been decided meanwhile. Press again to decide otherwise, or close this to read the decision.';
      // Awaited ahead of the call, so a rejection here keeps the decision from being sent. `of`
      // names the decision and its time, because the same decision taken a second time would
      // differ only in the time.
      await stillAsRead(reading, words, { of: now => [now.decision, now.decidedAt] });
      return admissions.decide(id, sent);
    },
    {
      touches,
      lookUp: async ({ decision, before }) => {
        const now = await readApplication(id);
        // The decision alone proves nothing if it was the same before. With WAITLIST chosen again
        // for a waitlisted application, only a new `decidedAt` shows that this second one has
        // arrived.
        return now.decision === decision && now.decidedAt !== before.decidedAt && now;
      },
      done: (_, { decision }) => `${DECISIONS[decision].title} — the family has been told.`,
      waits: true,
    },
  );

  const decideOn = (decision: Decision) => deciding.open({ decision, before: application });
  // ACCEPTED is not among the closed statuses, so an offer can still be turned into another
  // decision. A draft is left out because the family has not sent it in.
  const isOpen = status !== 'DRAFT' && !CLOSED_STATUSES.includes(status);
  // Rests on the decision and not on the status. With decision ACCEPT and status ACCEPTED both
  // this and `isOpen` hold, and "Accept" steps back to the tinted style so that enrolling is the
  // one filled button.
  const canEnrol = decided === 'ACCEPT' && status !== 'ENROLLED';
  return (
    <View style={{ gap: space.md }}>
      {canEnrol && <Button label="Enrol this student" onPress={() => enrolling.open()} />}
      {status === 'SUBMITTED' && (
        <Button variant="tinted" label="Start reviewing" busy={start.busy} onPress={start.run} />
      )}
      {isOpen && (
        <>
          <ButtonPair>
            <Button
              variant={canEnrol ? 'tinted' : 'filled'}
              label="Accept"
              onPress={() => decideOn('ACCEPT')}
            />
            <Button variant="tinted" label="Waitlist" onPress={() => decideOn('WAITLIST')} />
            <Button variant="destructive" label="Reject" onPress={() => decideOn('REJECT')} />
          </ButtonPair>
          <ButtonPair>
            <Button variant="outline" label="Ask for more" onPress={() => asking.open(application)} />
            <Button variant="outline" label="Interview" onPress={() => inviting.open(application)} />
          </ButtonPair>
        </>
      )}

      {deciding.show(({ decision, before }, close) => (
        <ReasonSheet
          {...DECISIONS[decision]}
          about={before.studentName}
          onClose={close}
          onConfirm={reason =>
            decide.send({
              decision,
              before,
              reason,
              offerExpiresOn: (decision === 'ACCEPT' && expiresOn) || undefined,
            })
          }
        >
          {decision === 'ACCEPT' && (
            <DateField
              label="Offer expires (optional)"
              hint="After this the place can go to another family."
              clearable
              minimum={utcDate()}
              value={expiresOn}
              onChange={setExpiresOn}
            />
          )}
        </ReasonSheet>
      ))}
      {asking.show((before, close) => (
        <AskForMore application={before} onClose={close} />
      ))}
      {inviting.show((before, close) => (
        <InterviewSheet application={before} reading={reading} onClose={close} />
      ))}
      {enrolling.show((_, close) => (
        <EnrolSheet application={application} onClose={close} onPassword={password.open} />
      ))}
      {password.show(({ studentId, studentNumber, loginPassword = '' }, close) => (
        <ShownOnce
          title={`${application.studentName} is enrolled`}
          subtitle="Write this password down now. It is shown once. They change it the first time they sign in."
          secrets={[
            { label: 'Student number', value: studentNumber },
            { label: 'Password', value: loginPassword },
          ]}
          done="Done"
          onClose={() => {
            close();
            // The id comes from the enrolment's own result; `application.studentId` may still be
            // empty in the copy on screen.
            router.push(path('/students', studentId));
          }}
        />
      ))}
    </View>
  );
}
