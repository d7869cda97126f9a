import type { Form } from '@/client/adapter';
import { FormError } from '@/client/formError';
import type { ApprovalStatus } from '@/domain/schoolLife';
import { readFigure } from '@/ui/figure';
import { asNumber } from '@/ui/numbers';

type Decimal = number | string;

/** A family's question about one published result. */
export interface MarkAppeal {
  id: string;
  status: 'OPEN' | 'UPHELD' | 'DECLINED' | 'WITHDRAWN';
  student: { name: string; studentNumber: string };
  subject: { name: string };
  section: { name: string };
  result: { finalPercent: Decimal; letter: string };
  raisedAt: string;
  reason: string;
  response: string | null;
  /** The changes that the answer proposed. */
  corrections: {
    id: string;
    assessmentTitle: string;
    fromScore: Decimal | null;
    toScore: Decimal;
    maxScore: Decimal;
    status: ApprovalStatus;
  }[];
}

/** One of the marks behind a result that was asked about. */
export interface AppealMark {
  scoreId: string;
  assessment: { title: string; type: string; maxScore: Decimal };
  /** The reader set this work. */
  yours: boolean;
  /** A change that somebody still has to approve. */
  pending: { toScore: Decimal } | null;
  isAbsent: boolean;
  isExempt: boolean;
  score: Decimal | null;
}

const scoresOf = (corrections: readonly { toScore: Decimal }[] = []) =>
  corrections
    .map(({ toScore }) => asNumber(toScore))
    .sort((a, b) => a - b)
    .join();

/** Whether a question was answered with just this. */
export const hasAnswer = ({ status, response, corrections }: MarkAppeal, sent: Form<'decideGradeAppeal'>) =>
  status === sent.decision &&
  response === sent.response &&
  scoresOf(corrections) === scoresOf(sent.corrections);

/** The marks that were typed, by the mark that each is to replace. Blank proposes nothing. */
export function proposed(marks: readonly AppealMark[], typed: Partial<Record<string, string>>) {
  return marks.flatMap(({ scoreId, score, assessment }) => {
    const text = typed[scoreId]?.trim();
    if (!text) return [];
    const toScore = readFigure(text);
    const isSame = score !== null && toScore === Number(score);
    if (!(toScore >= 0 && toScore <= asNumber(assessment.maxScore)) || isSame) {
      throw new FormError(
        'A new mark has to be a number between 0 and that piece of work’s maximum, and different from what it is now.',
      );
    }
    return { scoreId, toScore };
  });
}
