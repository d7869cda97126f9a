import type { Form } from '@/client/adapter';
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

/** Whether a new mark can be asked for. */
export const isChangeable = ({ yours, pending }: AppealMark) => yours && !pending;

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

/** The new marks as typed, by the mark that each is to replace. */
type NewMarks = Partial<Record<string, string>>;

/** Whether what was typed can't take this mark's place. Blank proposes nothing. */
export function isSlip({ scoreId, score, assessment }: AppealMark, typed: NewMarks) {
  const text = typed[scoreId]?.trim();
  if (!text) return false;
  const toScore = readFigure(text);
  const isSame = score !== null && toScore === Number(score);
  return isSame || !(toScore >= 0 && toScore <= asNumber(assessment.maxScore));
}

export const proposed = (marks: readonly AppealMark[], typed: NewMarks) =>
  marks.flatMap(({ scoreId }) => {
    const text = typed[scoreId]?.trim();
    return text ? { scoreId, toScore: readFigure(text) } : [];
  });
