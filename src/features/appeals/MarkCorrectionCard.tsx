/*
 * Describes a proposed correction and draws it as a card: the pupil and the assessment, the old
 * and the new mark, the query behind it if there is one, the teacher's reason and the date. The
 * card decides nothing itself. Its button appears only if the caller passes onDecide and the
 * status is still open to a decision, so the same card serves people who may merely look.
 */
import { View } from 'react-native';
import type { ApprovalStatus } from '@/domain/schoolLife';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDateShort } from '@/ui/dates';
import { nameOf } from '@/ui/names';
import { Pill } from '@/ui/Pill';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';
import { Quote } from './Quote';

/** A proposed change to one mark. */
export interface MarkCorrection {
  id: string;
  status: ApprovalStatus;
  /**
   * The mark to be changed, with the pupil and the assessment it belongs to; the new mark is out
   * of the maximum given here.
   */
  score: {
    student: { firstName: string; lastName: string; studentNumber: string };
    assessment: {
      title: string;
      maxScore: number | string;
      subject: { name: string };
      section: { name: string };
    };
  };
  /** None where there was no mark. */
  fromScore: number | string | null;
  toScore: number | string;
  /** The question that it answers. */
  appeal: { reason: string } | null;
  /**
   * The teacher's own explanation, present with or without a query.
   */
  reason: string;
  requestedAt: string;
}

/** Who has asked for more has still to decide. */
const UNDECIDED: readonly ApprovalStatus[] = ['PENDING', 'INFO_REQUESTED'];

/**
 * INFO_REQUESTED has no tone here, so the pill is given undefined and falls to whatever it does
 * without one.
 */
const TONES: Partial<Record<string, Tone>> = {
  PENDING: 'caution',
  APPROVED: 'positive',
  REJECTED: 'critical',
};

/**
 * Leaving onDecide out makes the card read-only.
 */
type MarkCorrectionCardProps = { correction: MarkCorrection; onDecide?: () => void };

export function MarkCorrectionCard({ correction, onDecide }: MarkCorrectionCardProps) {
  const { status, score, fromScore, toScore, appeal, reason, requestedAt } = correction;
  const { student, assessment } = score;
  // A missing former mark shows as a dash and a 0 as 0: "— → 12 / 20" against "0 → 12 / 20". The
  // teacher's reason is labelled "Teacher:" only below a quoted query, where two people speak and
  // the reader has to tell them apart.
  return (
    <Card gap="md">
      <View style={{ flexDirection: 'row', alignItems: 'flex-start', gap: space.md }}>
        <View style={{ flex: 1, gap: 2 }}>
          <Text variant="headline">{nameOf(student)}</Text>
          <Text variant="footnote" tone="secondary">
            {`${student.studentNumber} · ${assessment.title} · ${assessment.subject.name} · ${assessment.section.name}`}
          </Text>
        </View>
        <Pill label={humanise(status)} tone={TONES[status]} />
      </View>
      <Text variant="title2">{`${fromScore ?? '—'} → ${toScore} / ${assessment.maxScore}`}</Text>
      {appeal && <Quote>{appeal.reason}</Quote>}
      <Text variant="callout">{appeal ? `Teacher: ${reason}` : reason}</Text>
      <Text variant="footnote" tone="tertiary">{`Asked ${formatDateShort(requestedAt)}`}</Text>
      {onDecide && UNDECIDED.includes(status) && (
        <Button variant="tinted" label="Decide" onPress={onDecide} />
      )}
    </Card>
  );
}
