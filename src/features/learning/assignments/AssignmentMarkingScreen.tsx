/*
 * Loads one assignment with its hand-ins and shows its details, what has come in and who is still
 * missing. The screen owns the query and the marking sheet; the parts below receive the loaded
 * work as a prop. A tap on a hand-in opens the sheet, and a saved mark is written straight into
 * the cached assignment, from where it reaches the list again. The right to mark is read once at
 * the top and decides whether the closing button and the marking actions exist at all.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { View } from 'react-native';
import { learning, type AssignmentToMark, type HandIn } from '@/client/endpoints/learning';
import { SUBMISSION_KIND_LABELS } from '@/domain/courseMaterials';
import { ContentStatusPill } from '@/features/learning/contentStatus';
import { mayCloseHomework } from '@/features/learning/mayClose';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDateTime } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { fullName } from '@/ui/names';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted, inOnePiece } from '@/ui/words';
import { MarkSheet } from './MarkSheet';
import { waitingIn } from './waiting';

/** One piece of homework as its teacher sees it: what came back, and who still owes it. */
export function AssignmentMarkingScreen({ id }: { id: string }) {
  // `useCan` is the hook and returns a function that checks one right, so it has to be called on
  // every render, before any condition.
  const mayMark = useCan()('lms:update');
  const cache = useQueryClient();
  // The query and `showMarked` must use the same key, or a new mark would be written to an entry
  // that nobody reads. `showMarked` replaces one hand-in by its id and leaves `stats` as they are,
  // so the figures at the top change with the next reading. With nothing cached it returns
  // undefined, and the cache stays untouched.
  const queryKey = ['learning', 'assignment', id];
  const assignment = useQuery({ queryKey, queryFn: () => learning.assignment(id) });
  /** A mark stands in the list as soon as the school has it, however long the next reading takes. */
  const showMarked = (marked: HandIn) =>
    cache.setQueryData<AssignmentToMark>(
      queryKey,
      work =>
        work && {
          ...work,
          submissions: work.submissions.map(each => (each.id === marked.id ? marked : each)),
        },
    );
  // Finds the current state of a hand-in from its id by reading the assignment again, instead of
  // relying on the object that the row was drawn with.
  const marking = useSheet<HandIn>(async ({ id: handInId }) => {
    // By default `refetch` resolves even when the request fails, and `data` may then be the older
    // reading. `throwOnError` makes the failure reach the caller instead.
    const { data } = await assignment.refetch({ throwOnError: true });
    // Gives undefined when the hand-in is no longer among the submissions.
    return data?.submissions.find(handIn => handIn.id === handInId);
  });
  // Undefined until the first reading arrives. Until then the title is empty and the marking sheet
  // is not drawn, as it needs the whole assignment.
  const shown = assignment.data;
  return (
    <>
      <Screen title={shown?.title ?? ''} shows={[assignment]} gap="xl">
        <Reading of={assignment} loading={<StateView loading />}>
          {work => (
            <>
              <About id={id} work={work} mayMark={mayMark} />
              <HandIns work={work} onMark={mayMark ? marking.open : undefined} />
              <StillToCome work={work} />
            </>
          )}
        </Reading>
      </Screen>
      {shown &&
        marking.show((first, close) => (
          <MarkSheet first={first} work={shown} onMarked={showMarked} onClose={close} />
        ))}
    </>
  );
}

/**
 * The head of the screen: course, due time, instructions and figures. The closing button appears
 * only for somebody who may mark and while the status is 'PUBLISHED', so it goes away once the
 * reloaded work is closed.
 */
function About({ id, work, mayMark }: { id: string; work: AssignmentToMark; mayMark: boolean }) {
  const { course, dueAt, maxScore, submissionKind, status, instructions, stats } = work;
  const close = useChange(() => learning.setAssignmentStatus(id, 'CLOSED'), {
    touches: [['learning']],
    done: 'Closed for submissions',
    failed: 'Nothing changed',
    waits: true,
    // Asks the school directly and not the cache, which could still hold the status from before
    // the change.
    lookUp: async () => (await learning.assignment(id)).status === 'CLOSED',
  });
  // A kind without a label gives undefined here instead of failing on `toLowerCase`.
  const how = SUBMISSION_KIND_LABELS[submissionKind]?.toLowerCase();
  return (
    <>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: space.md }}>
        <Text variant="subhead" tone="secondary" style={{ flex: 1, minWidth: 0 }}>
          {`${course.subject.name} · ${course.section.name}\n`}
          {dotted(`Due ${formatDateTime(dueAt)}`, `out of ${maxScore}`, how)}
        </Text>
        <ContentStatusPill status={status} />
      </View>
      {mayMark && status === 'PUBLISHED' && (
        <Button
          variant="outline"
          label="Close for submissions"
          busy={close.busy}
          onPress={async () => {
            // The check may have to wait for an answer, so it is awaited; on a no, nothing is sent
            // and the work stays open.
            if (await mayCloseHomework(work)) close.run();
          }}
        />
      )}
      {instructions && (
        <Card>
          <Text>{instructions}</Text>
        </Card>
      )}
      {submissionKind === 'ON_PAPER' && (
        <Banner
          title="This one is handed in on paper."
          detail="Nothing will appear below — record the marks against the register yourself."
        />
      )}
      <StatRow>
        <Stat icon="tray" hue="indigo" label="Handed in" value={`${stats.submitted}/${stats.expected}`} />
        <Stat icon="check" hue="green" label="Marked" value={stats.graded} />
        <Stat icon="clock" hue="orange" label="Late" value={stats.late} />
      </StatRow>
    </>
  );
}

/** `onMark` only for those who may. */
function HandIns({ work, onMark }: { work: AssignmentToMark; onMark?: (handIn: HandIn) => void }) {
  const { submissions, maxScore } = work;
  // Worked out from the submissions on every render, so the count on the button falls as soon as
  // `showMarked` has replaced a marked one.
  const waiting = waitingIn(submissions);
  // Returning here keeps the button and an empty section from being drawn when nothing has come
  // in.
  if (!submissions.length) {
    return (
      <StateView
        icon="edit"
        title="Nothing yet"
        detail="Work appears here the moment a student hands it in."
      />
    );
  }
  // The score is compared with null, so a mark of 0 reads "0 / 20" and not "Not marked". The
  // button opens the first waiting hand-in, which exists because the length is checked just
  // before. Without `onMark` the button is absent and the rows get no press handler, so the list
  // can still be read but not acted on.
  return (
    <>
      {onMark && waiting.length > 0 && (
        <Button
          icon="pencil"
          label={`Mark the ${waiting.length} waiting`}
          onPress={() => onMark(waiting[0]!)}
        />
      )}
      <Section title="What has been handed in">
        <LongList items={submissions}>
          {handIn => (
            <PersonRow
              name={fullName(handIn.student)}
              photoUrl={null}
              detail={
                handIn.submittedAt
                  ? `${handIn.student.studentNumber} · handed in ${inOnePiece(formatDateTime(handIn.submittedAt))}`
                  : handIn.student.studentNumber
              }
              action={
                <View style={{ alignItems: 'flex-end', gap: space.xs }}>
                  {handIn.score === null ? (
                    <Pill label="Not marked" tone="accent" />
                  ) : (
                    <Pill label={`${handIn.score} / ${maxScore}`} tone="positive" />
                  )}
                  {handIn.isLate && <Pill label="Late" tone="caution" />}
                </View>
              }
              onPress={onMark && (() => onMark(handIn))}
            />
          )}
        </LongList>
      </Section>
    </>
  );
}

/**
 * Lists the pupils from whom nothing has come. These rows have no action, since there is no
 * hand-in yet that could be opened.
 */
function StillToCome({ work: { notSubmitted, stats, allowsLate } }: { work: AssignmentToMark }) {
  // With nobody outstanding the whole section goes, heading included.
  if (!notSubmitted.length) return null;
  // The footer sets the number of names against the expected total: 4 names with 28 expected reads
  // "4 of 28 on the register", followed by whether late work is accepted.
  return (
    <Section
      title="Still to hand in"
      footer={`${notSubmitted.length} of ${stats.expected} on the register · ${allowsLate ? 'late work accepted' : 'late work refused'}`}
    >
      <LongList items={notSubmitted}>
        {pupil => <PersonRow name={fullName(pupil)} photoUrl={null} detail={pupil.studentNumber} />}
      </LongList>
    </Section>
  );
}
