/*
 * Books the interview and takes the decisions on a tutor, offering only what the present status
 * allows. Approving and reinstating run at once, while sending back, turning down and pausing
 * first open a sheet for the reason. All of them, and the booking too, pass the server's answer
 * through `take`, which puts it in the cache that the page is drawn from. The new status then
 * comes back as the `tutor` prop and changes which controls are shown.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { DateTimeField } from '@/ui/DateTimeField';
import { Field } from '@/ui/Field';
import { FieldFrame } from '@/ui/FieldFrame';
import { Fields } from '@/ui/Fields';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSheet } from '@/ui/useSheet';
import { useTutoringDates } from '../words';
import { applicationKey, type TutorApplication } from './application';

const MODES = [
  { value: 'IN_PERSON', label: 'In person' },
  { value: 'ONLINE', label: 'Online' },
  { value: 'PHONE', label: 'By phone' },
];

/** The decisions of which the tutor is told why. */
const TOLD = {
  RETURN: { title: 'Send back to fix', confirmLabel: 'Send back' },
  REJECT: { title: 'Turn down', confirmLabel: 'Turn down', destructive: true },
  SUSPEND: { title: 'Pause this tutor', confirmLabel: 'Pause', destructive: true },
};

/** Where each decision leads. */
const DECIDED = {
  APPROVE: 'APPROVED',
  REINSTATE: 'APPROVED',
  RETURN: 'DRAFT',
  REJECT: 'REJECTED',
  SUSPEND: 'SUSPENDED',
};

type VettingProps = {
  id: string;
  tutor: TutorApplication;
  /** The page was drawn before, and what the tutor shows now has not been read yet. Nobody is let in on it. */
  mayBeOld: boolean;
};

/** The interview, and whether families may find this tutor. */
export function Vetting({ id, tutor, mayBeOld }: VettingProps) {
  const cache = useQueryClient();
  const { moment } = useTutoringDates();
  // Starts empty even when an interview is booked, so moving one means choosing a time again. The
  // button stays disabled until then.
  const [at, setAt] = useState<string | null>(null);
  const [mode, setMode] = useState('IN_PERSON');
  const [place, setPlace] = useState('');
  // Holds only what is typed now. Notes stored earlier appear as the field's placeholder and are
  // not copied in here.
  const [notes, setNotes] = useState('');
  // Holds which decision is waiting for its reason; the key also picks the sheet's wording from
  // `TOLD`.
  const telling = useSheet<keyof typeof TOLD>();

  // The order matters: wait for the answer, stop running readings, then write. If the answer
  // rejects, the cache stays as it was. Returning the application lets `lookUp` examine what was
  // just stored.
  const take = async (answer: Promise<TutorApplication>) => {
    const application = await answer;
    // A reading that began before the step would bring back what it knew.
    await cache.cancelQueries({ queryKey: applicationKey(id) });
    cache.setQueryData(applicationKey(id), application);
    return application;
  };
  const step = { touches: [['tutoring-team']], done: 'Done; the tutor has been told' };
  // A place of nothing but spaces is sent as null. The start time comes in as an argument because
  // `at` may be null, and the button checks that before it calls.
  const book = useChange(
    (start: string) => take(tutoringTeam.interview(id, { at: start, mode, place: place.trim() || null })),
    { ...step, failed: true },
  );
  // Builds the body for each decision. Approving and reinstating leave `note` at null, while the
  // sheet passes the words typed there. The interview notes go along with whichever decision is
  // taken, or null if they are blank.
  const asked = (decision: keyof typeof DECIDED, note: string | null = null) => ({
    decision,
    note,
    interviewNotes: notes.trim() || null,
  });
  const decide = useChange((sent: ReturnType<typeof asked>) => take(tutoringTeam.decide(id, sent)), {
    ...step,
    // Finds out from a new reading whether the decision has taken hold. For RETURN, a status of
    // DRAFT gives back the application, while SUBMITTED gives false. Either way the page now shows
    // what was read. A new decision needs its resulting status in `DECIDED`, or it could not be
    // recognised here.
    lookUp: async ({ decision }) => {
      const now = await take(tutoringTeam.tutor(id));
      return now.status === DECIDED[decision] && now;
    },
    failed: true,
  });

  const { status, missing, interview, interviewNotes, reviewNote } = tutor;
  // These two statuses open the interview form, the notes and the first decision.
  const isBeingChecked = ['SUBMITTED', 'INTERVIEW'].includes(status);
  // The status has to count as well: `notes` is not cleared after a decision, so without it the
  // text already sent would go on holding the page.
  useHeldPage(isBeingChecked && !!notes.trim());
  // In any other status, such as DRAFT or REJECTED, there is nothing to press, and the section
  // appears only if there is a last note to show.
  const canDecide = isBeingChecked || ['APPROVED', 'SUSPENDED'].includes(status);
  // An interview without a place gives just the time, with no comma after it.
  const booked = interview
    ? `Booked for ${[moment(interview.at), interview.place].filter(Boolean).join(', ')}`
    : 'Not booked yet';
  // `mayBeOld` closes only the two buttons that let a tutor in, Approve and "Show to families
  // again". Sending back, turning down and pausing stay open on older data, as they do not show
  // anyone to families.
  return (
    <>
      {isBeingChecked && (
        <Section plain title="Interview and trial lesson" footer={booked}>
          <Fields closed={book.busy} style={styles.form}>
            <DateTimeField required label="When" defaultTime="10:00" value={at} onChange={setAt} />
            <FieldFrame label="How">
              <Segmented options={MODES} value={mode} onChange={setMode} />
            </FieldFrame>
            <Field
              label={mode === 'ONLINE' ? 'Meeting link' : 'Place'}
              maxLength={200}
              value={place}
              onChangeText={setPlace}
            />
            <Button
              variant="tinted"
              icon="calendar"
              label={interview ? 'Move the interview' : 'Book the interview'}
              disabled={!at}
              busy={book.busy}
              onPress={() => at && book.run(at)}
            />
          </Fields>
        </Section>
      )}
      {(reviewNote || canDecide) && (
        <Section plain title="Decision" footer={reviewNote ? `Last note: ${reviewNote}` : undefined}>
          {isBeingChecked && (
            <Fields closed={decide.busy} style={styles.form}>
              <Field
                multiline
                label="Interview notes, for the team only"
                placeholder={interviewNotes ?? undefined}
                maxLength={3000}
                value={notes}
                onChangeText={setNotes}
              />
              <Button
                icon="check"
                label="Approve"
                disabled={missing.length > 0 || mayBeOld}
                busy={decide.busy}
                onPress={() => decide.run(asked('APPROVE'))}
              />
              <ButtonPair>
                <Button variant="tinted" label="Send back to fix" onPress={() => telling.open('RETURN')} />
                <Button variant="destructive" label="Turn down" onPress={() => telling.open('REJECT')} />
              </ButtonPair>
            </Fields>
          )}
          {status === 'APPROVED' && (
            <Button variant="destructive" label="Pause this tutor" onPress={() => telling.open('SUSPEND')} />
          )}
          {status === 'SUSPENDED' && (
            <Button
              label="Show to families again"
              disabled={mayBeOld}
              busy={decide.busy}
              onPress={() => decide.run(asked('REINSTATE'))}
            />
          )}
        </Section>
      )}
      {telling.show((decision, close) => (
        <ReasonSheet
          {...TOLD[decision]}
          onClose={close}
          description="Sent to the tutor, in these words."
          onConfirm={note => decide.send(asked(decision, note))}
        />
      ))}
    </>
  );
}

const styles = StyleSheet.create({ form: { gap: space.lg } });
