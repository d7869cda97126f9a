/*
 * Lets an approver go through the submitted results of a class one subject at a time, and either
 * approve the subject or send ticked results back to its teacher. The cards are regrouped by
 * subject on each render, and the subject shown and the ticks in force are derived from them, so
 * state holds only ids. Both actions pass through a sheet that asks for a reason and works on what
 * it was opened with. When either is done, the ticks are cleared.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { gradebook } from '@/client/endpoints/gradebook';
import { resultReview } from '@/client/endpoints/resultReview';
import { rankOf } from '@/features/results/chain';
import {
  isReturned,
  markDetail,
  pupilName,
  statusLabel,
  subjectsToCheck,
  type SubjectResult,
  type SubjectToCheck,
  type TermReportCard,
} from '@/features/results/classResults';
import { countMoved, resultsQuery, useStillTheseResults } from '@/features/results/resultsQuery';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { toggled } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';

type ReviewSubmittedProps = { sectionId: string; termId: string; cards: TermReportCard[] };

/** The results to send back, and to whom. */
type ToReturn = { results: string[]; teacher: string };

const touches = [['gradebook']];

/** Lets an approver check a class subject by subject, and send back the marks of single pupils. */
export function ReviewSubmitted({ sectionId, termId, cards }: ReviewSubmittedProps) {
  const standing = resultsQuery(sectionId, termId);
  const stillTheseResults = useStillTheseResults(sectionId, termId, cards);
  const [chosen, setChosen] = useState<string>();
  // These are raw ids and may include results that can no longer be sent back. Use `ticked` below
  // for anything shown or sent.
  const [ticks, setTicks] = useState<readonly string[]>([]);
  // Each keeps what it was asked for, whatever is read anew while somebody writes the reason.
  const returning = useSheet<ToReturn>();
  // It holds the whole subject as it was when the sheet opened, so the count in the text and the
  // results looked up later belong to the same moment.
  const approving = useSheet<SubjectToCheck>();

  const subjects = subjectsToCheck(cards);
  // A chosen subject stays while it is still in the list. Otherwise the first with something to
  // check is shown: with Physics at 1 to check and Art at 0 but 1 sent back, that is Physics. With
  // an empty list this is undefined, and only a sheet that is still open is drawn.
  const subject =
    subjects.find(({ id }) => id === chosen) ?? subjects.find(({ waiting }) => waiting) ?? subjects[0];
  const results = subject?.results ?? [];
  // Ticks count only for results of this subject that can still be sent back. One that was
  // published after it was ticked drops out here, so the number on the button matches the ids that
  // are sent.
  const ticked = results.flatMap(({ result }) =>
    isTickable(result) && ticks.includes(result.id) ? [result.id] : [],
  );

  const toggle = (resultId: string) => {
    // Whoever ticks is at work on this subject: it stays, though another may soon have more to check.
    setChosen(subject.id);
    setTicks(now => toggled(now, resultId));
  };

  const giveBack = useChange(
    async ({ results: wrong, note }: ToReturn & { note: string }) =>
      (await resultReview.returnResults<{ returned: number }>(wrong, note)).returned,
    {
      touches,
      // Counts how many of the ids that were asked for are now drafts with a note, which is the
      // same kind of number as the call itself returns.
      lookUp: ({ results: wrong }) => countMoved(standing, wrong, isReturned),
      done: (returned, { teacher }) => [
        `Sent ${returned} back to ${teacher}`,
        'They have been told what to fix, and those marks are open again for them.',
      ],
      onDone: () => setTicks([]),
      waits: true,
    },
  );
  const approve = useChange(
    async ({ id: subjectId, reason }: SubjectToCheck & { reason: string }) => {
      // The request below names a class, a term and a subject, but no single results. This check
      // on the cards shown must therefore come first: if it rejects, the transition is never sent.
      await stillTheseResults(subjectId);
      const asked = { sectionId, termId, subjectId, action: 'APPROVE' } as const;
      return (await gradebook.transition<{ subjectResults: number }>(asked, reason)).subjectResults;
    },
    {
      touches,
      about: ({ id }) => id,
      lookUp: ({ results: shown }) => {
        // Only results that were waiting when the sheet opened are looked up. Of 20 shown with 3
        // already approved, 17 are looked up; the 3 would otherwise pass as approved by this
        // action.
        const waiting = shown.filter(({ result }) => result.status === 'SUBMITTED');
        return countMoved(
          standing,
          waiting.map(({ result }) => result.id),
          isApproved,
        );
      },
      done: (approved, { name }) => [`Approved ${approved} ${name} results`, 'They move on to be published.'],
      onDone: () => setTicks([]),
      waits: true,
    },
  );

  return (
    <>
      {subject && (
        <View style={{ gap: space.lg }}>
          <Section title="Check submitted results" footer={whatNext(subject)} plain>
            {subjects.length > 1 && (
              <SelectField
                label="Subject to check"
                value={subject.id}
                options={subjects.map(({ id, name, waiting, returned }) => ({
                  value: id,
                  label: name,
                  detail: waiting ? `${waiting} to check` : `${returned} sent back`,
                }))}
                onChange={id => {
                  setChosen(id);
                  // Since `ticked` filters by subject, old ticks would stay hidden and reappear on
                  // coming back to the earlier subject.
                  setTicks([]);
                }}
              />
            )}
            <Card padded={false}>
              <LongList items={results} keyOf={({ result }) => result.id}>
                {({ card, result }) => (
                  <ResultRow
                    name={pupilName(card)}
                    result={result}
                    isTicked={ticked.includes(result.id)}
                    onToggle={toggle}
                  />
                )}
              </LongList>
            </Card>
          </Section>
          {ticked.length > 0 && (
            <Button
              label={`Send ${ticked.length} back`}
              variant="outline"
              onPress={() => returning.open({ results: ticked, teacher: subject.teacher ?? 'the teacher' })}
            />
          )}
          {subject.waiting > 0 && (
            <Button label={`Approve ${subject.name}`} onPress={() => approving.open(subject)} />
          )}
        </View>
      )}
      {returning.show((asked, close) => (
        <ReasonSheet
          onClose={close}
          title={`Send ${asked.results.length} back to ${asked.teacher}`}
          description="Say what looks wrong. The teacher is told, sees your note in their mark book, and only these students’ marks open again."
          placeholder="The mid-term mark looks transposed — 38 instead of 83?"
          confirmLabel="Send back"
          destructive
          onConfirm={note => giveBack.send({ ...asked, note })}
        />
      ))}
      {approving.show((asked, close) => (
        <ReasonSheet
          onClose={close}
          title={`Approve ${asked.name}`}
          description={`${asked.waiting} results move on to be published. Students you have sent back are not included.`}
          confirmLabel="Approve"
          onConfirm={reason => approve.send({ ...asked, reason })}
        />
      ))}
    </>
  );
}

/**
 * Results to check take precedence: a subject with 3 to check and 2 sent back mentions only the 3.
 * The other wording is reached only with something sent back, because subjectsToCheck drops
 * subjects that have neither.
 */
const whatNext = ({ name, teacher, waiting, returned }: SubjectToCheck) =>
  waiting
    ? `${name}${teacher ? ` by ${teacher}` : ''}: ${waiting} to check. Approve the subject, or tick students whose marks look wrong and send them back.`
    : `${name}: ${returned} sent back, waiting for ${teacher ?? 'the teacher'} to fix and resubmit.`;

/**
 * It compares ranks rather than statuses, so a result that has already gone on to PUBLISHED (3
 * against 2) still counts as approved.
 */
const isApproved = ({ status }: SubjectResult) => rankOf(status) >= rankOf('APPROVED');

/**
 * An approved result can still be sent back. A draft, a published result and one pending
 * correction cannot.
 */
const isTickable = ({ status }: SubjectResult) => status === 'SUBMITTED' || status === 'APPROVED';

type ResultRowProps = {
  name: string;
  result: SubjectResult;
  isTicked: boolean;
  onToggle: (resultId: string) => void;
};

function ResultRow({ name, result, isTicked, onToggle }: ResultRowProps) {
  // A row that cannot be ticked gets undefined for both `selected` and `onPress`, so it is not
  // offered as merely unticked.
  const canTick = isTickable(result);
  return (
    <Row
      icon={isTicked ? 'check' : 'person'}
      hue={isTicked ? 'rose' : 'slate'}
      title={name}
      detail={markDetail(result)}
      note={
        result.status === 'SUBMITTED' ? (
          <Pill label="To check" tone="caution" />
        ) : isReturned(result) ? (
          <Pill label="Sent back" tone="critical" />
        ) : (
          <Pill label={statusLabel(result.status)} />
        )
      }
      selected={canTick ? isTicked : undefined}
      onPress={canTick ? () => onToggle(result.id) : undefined}
    />
  );
}
