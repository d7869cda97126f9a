/*
 * Lists the attempts on a quiz with their state and result, above a footer that counts those
 * waiting for a teacher. Attempts builds the rows, and Outcome decides what stands at the end of
 * each. Without attempts, a single row tells a draft from a quiz that nobody has sat.
 */
import type { Quiz, QuizAttempt } from '@/client/endpoints/learning';
import { formatDateTime } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { fullName } from '@/ui/names';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { dotted } from '@/ui/words';

export function Attempts({ quiz: { status, attempts } }: { quiz: Quiz }) {
  // An attempt without a submittedAt is left out of the count, even if it is flagged for marking.
  const toMark = attempts.filter(({ submittedAt, needsMarking }) => submittedAt && needsMarking).length;
  return (
    <Section
      title="What came back"
      footer={
        toMark
          ? `${toMark} of these has a short answer the marker could not settle.`
          : 'Marked as each pupil handed in.'
      }
    >
      {!attempts.length && (
        <Row
          icon="people"
          hue="slate"
          {...(status === 'DRAFT'
            ? { title: 'Not published', detail: 'Publish the quiz and the class will be able to sit it.' }
            : { title: 'Nobody has sat it yet', detail: 'Attempts appear here as they are handed in.' })}
        />
      )}
      <LongList items={attempts}>
        {attempt => (
          <PersonRow
            name={fullName(attempt.student)}
            photoUrl={null}
            detail={dotted(
              attempt.student.studentNumber,
              `attempt #${attempt.attemptNumber}`,
              attempt.submittedAt ? formatDateTime(attempt.submittedAt) : 'in progress',
            )}
            action={<Outcome attempt={attempt} />}
          />
        )}
      </LongList>
    </Section>
  );
}

function Outcome({ attempt }: { attempt: QuizAttempt }) {
  const { needsMarking, percent, isPassing, score, maxScore } = attempt;
  // This comes before the look at the percentage, so an attempt that awaits marking shows no
  // score, even where a provisional one exists.
  if (needsMarking) return <Pill label="Needs your eye" tone="caution" />;
  if (percent === null) return <Text tone="tertiary">—</Text>;
  // The colour follows isPassing and not the rounded figure: 49.6 reads as 50% and can still be a
  // fail.
  return (
    <Pill
      label={`${Number(score)}/${Number(maxScore)} · ${Math.round(Number(percent))}%`}
      tone={isPassing ? 'positive' : 'critical'}
    />
  );
}
