/*
 * Shows one query about a mark from the teacher's side: who asks about which result, what they
 * wrote, and then either the answer given or a button to give it. Below that comes a line for each
 * correction that the answer proposed, with its own state of approval. The query and its
 * corrections use the same Status pill, each with its own table of labels and tones. Answering
 * itself is left to the caller through onAnswer.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatRelative } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import type { Tone } from '@/ui/tone';
import type { MarkAppeal } from './appeal';
import { Quote } from './Quote';

/**
 * Partial makes a lookup possibly undefined, so the compiler insists on a fallback for a status
 * that has no entry.
 */
type Looks = Partial<Record<string, [label: string, tone: Tone]>>;

const STATUSES: Looks = {
  OPEN: ['Waiting for you', 'caution'],
  UPHELD: ['You agreed', 'positive'],
  DECLINED: ['You explained', 'neutral'],
  WITHDRAWN: ['Taken back', 'neutral'],
};
/**
 * A correction moves on separately from the query it belongs to: the card can say "You agreed" at
 * the top while the change below is still "Awaiting approval".
 */
const CORRECTIONS: Looks = {
  PENDING: ['Awaiting approval', 'caution'],
  APPROVED: ['Changed', 'positive'],
  REJECTED: ['Not approved', 'neutral'],
  INFO_REQUESTED: ['Question asked', 'caution'],
};

function Status({ of, looks }: { of: string; looks: Looks }) {
  // A status missing from the table is shown as its raw value in a neutral tone, so an unfamiliar
  // one still gives a readable pill instead of failing on the destructuring.
  const [label, tone] = looks[of] ?? [of, 'neutral' as const];
  return <Pill label={label} tone={tone} />;
}

export function AppealCard({ appeal, onAnswer }: { appeal: MarkAppeal; onAnswer: () => void }) {
  const { student, subject, section, result, status, raisedAt, reason, response, corrections } = appeal;
  // The answer and the button exclude each other, because both depend on response. A withdrawn
  // query without an answer shows neither. In the corrections, status is renamed to step to keep
  // it apart from the query's own status, and a missing former mark reads as a dash: "Test: — → 15
  // / 20".
  return (
    <Card gap="md">
      <View style={{ gap: space.xs }}>
        <Text variant="headline">
          {`${student.name} `}
          <Text variant="footnote" tone="tertiary">
            {student.studentNumber}
          </Text>
        </Text>
        <View style={styles.below}>
          <Text variant="footnote" tone="secondary" style={{ flex: 1 }}>
            {`${subject.name} · ${section.name} · ${result.finalPercent}% (${result.letter}) · asked ${formatRelative(raisedAt)}`}
          </Text>
          <Status of={status} looks={STATUSES} />
        </View>
      </View>
      <Quote>{reason}</Quote>
      {response && (
        <View style={{ gap: 2 }}>
          <Text variant="caption" tone="secondary">
            You said
          </Text>
          <Text variant="callout">{response}</Text>
        </View>
      )}
      {!response && status !== 'WITHDRAWN' && (
        <Button variant="tinted" icon="chat" label="Answer it" onPress={onAnswer} />
      )}
      {corrections.map(({ id, assessmentTitle, fromScore, toScore, maxScore, status: step }) => (
        <View key={id} style={styles.correction}>
          <Text variant="footnote" style={{ flexShrink: 1 }}>
            {`${assessmentTitle}: ${fromScore ?? '—'} → `}
            <Text variant="footnote" style={{ fontWeight: '700' }}>
              {toScore}
            </Text>
            {` / ${maxScore}`}
          </Text>
          <Status of={step} looks={CORRECTIONS} />
        </View>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  below: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  correction: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.sm,
  },
});
