import type { QuestionKind } from '@/client/endpoints/learning';
import { presentMoment } from '@/device/clock';
import { toggled } from '@/ui/lists';

type Decimal = number | string;

/** A quiz in the list of a subject. */
export interface QuizSummary {
  id: string;
  title: string;
  timeLimitMinutes: number | null;
  opensAt: string | null;
  closesAt: string | null;
  maxAttempts: number;
  attempts: { status: string; percent: Decimal | null }[];
}

export interface QuizQuestion {
  id: string;
  kind: QuestionKind;
  prompt: string;
  points: Decimal;
  imageFileId: string | null;
  options: { id: string; label: string; sequence: number }[];
  /** What the school holds already. */
  answer: { selectedOptionIds?: string[] | null; textAnswer?: string | null } | null;
}

/** A pupil's try at a quiz. */
export interface QuizAttempt {
  id: string;
  /** Anything but "IN_PROGRESS" once it is handed in. */
  status: string;
  /** None without a time limit. */
  expiresAt: string | null;
  quiz: { title: string; instructions: string | null };
  questions: QuizQuestion[];
  percent: Decimal | null;
  needsMarking: boolean;
  isPassing: boolean;
}

export const isRunning = ({ status }: { status: string }) => status === 'IN_PROGRESS';

/** How a quiz stands for a pupil now. */
export function standingOf({ opensAt, closesAt, maxAttempts, attempts }: QuizSummary, now: Date) {
  const isEarly = !!opensAt && new Date(opensAt) > now;
  const isOver = !!closesAt && new Date(closesAt) < now;
  const used = attempts.filter(attempt => !isRunning(attempt)).length;
  const percents = attempts.flatMap(({ percent }) => (percent === null ? [] : Number(percent)));
  return {
    isEarly,
    isOver,
    used,
    best: percents.length ? Math.round(Math.max(...percents)) : null,
    // What has been begun can be finished, also as the last try.
    isOpen: !isEarly && !isOver && (attempts.some(isRunning) || used < maxAttempts),
  };
}

export interface Answer {
  selected: string[];
  text: string;
}

export type Answers = Readonly<Record<string, Answer>>;

/** What stands under a question: the pupil's own answer, else the one that came with it. */
export const answerTo = ({ id, answer }: QuizQuestion, own: Answers): Answer =>
  own[id] ?? { selected: answer?.selectedOptionIds ?? [], text: answer?.textAnswer ?? '' };

/** The options chosen once this one has been tapped. */
export function choose(kind: QuestionKind, selected: readonly string[], option: string): string[] {
  if (kind !== 'MULTIPLE_ANSWER') return [option];
  return toggled(selected, option);
}

/** The answers as the school takes them: one for every question. */
export const answersToSend = (questions: readonly QuizQuestion[], own: Answers) =>
  questions.map(question => {
    const { selected, text } = answerTo(question, own);
    return question.kind === 'SHORT_ANSWER'
      ? { questionId: question.id, textAnswer: text.trim() }
      : { questionId: question.id, selectedOptionIds: selected };
  });

export const countUnanswered = (answers: ReturnType<typeof answersToSend>) =>
  answers.filter(answer => ('textAnswer' in answer ? !answer.textAnswer : !answer.selectedOptionIds.length))
    .length;

/** A minute that has begun counts as a whole one. */
export const minutesLeft = (expiresAt: string, now = presentMoment()) =>
  Math.max(0, Math.ceil((new Date(expiresAt).getTime() - now.getTime()) / 60_000));
