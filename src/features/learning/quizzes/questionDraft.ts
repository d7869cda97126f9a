import type { Form } from '@/client/adapter';
import type { QuestionKind, QuizQuestion } from '@/client/endpoints/learning';
import { readFigure } from '@/ui/figure';

export interface OptionDraft {
  label: string;
  isCorrect: boolean;
}

/** A question as it is typed. What one kind doesn't need stays for when another is chosen. */
export const NEW_QUESTION = {
  kind: 'MULTIPLE_CHOICE' as QuestionKind,
  prompt: '',
  points: '1',
  explanation: '',
  /** One a line. */
  accepted: '',
  isTrue: true,
  options: [
    { label: '', isCorrect: true },
    { label: '', isCorrect: false },
  ] as readonly OptionDraft[],
};
export type QuestionDraft = typeof NEW_QUESTION;

export const hasOptions = (kind: QuestionKind) => kind === 'MULTIPLE_CHOICE' || kind === 'MULTIPLE_ANSWER';

const acceptedIn = ({ accepted }: QuestionDraft) =>
  accepted
    .split(/\r?\n/)
    .map(line => line.trim())
    .filter(Boolean);

const optionsOf = ({ kind, isTrue, options }: QuestionDraft) =>
  (kind === 'TRUE_FALSE'
    ? [
        { label: 'True', isCorrect: isTrue },
        { label: 'False', isCorrect: !isTrue },
      ]
    : options.map(({ label, isCorrect }) => ({ label: label.trim(), isCorrect })).filter(({ label }) => label)
  ).map((option, sequence) => ({ ...option, sequence }));

export function isReady(draft: QuestionDraft): boolean {
  if (!draft.prompt.trim()) return false;
  if (draft.kind === 'SHORT_ANSWER') return acceptedIn(draft).length > 0;
  const options = optionsOf(draft);
  return options.length >= 2 && options.some(({ isCorrect }) => isCorrect);
}

/** What a tap on an option's marker does: where only one can be right, it takes the tick from the others. */
export const ticked = ({ kind, options }: QuestionDraft, place: number): OptionDraft[] =>
  options.map((option, index) => {
    if (kind !== 'MULTIPLE_ANSWER') return { ...option, isCorrect: index === place };
    return index === place ? { ...option, isCorrect: !option.isCorrect } : option;
  });

/** Behind all others, also where one was taken off the paper. */
export const nextPlace = (questions: readonly Pick<QuizQuestion, 'sequence'>[]) =>
  Math.max(questions.length, ...questions.map(({ sequence }) => sequence + 1));

/** Its place on the paper is settled when it is added. */
export const questionToSend = (draft: QuestionDraft): Form<'quizQuestion'> => ({
  kind: draft.kind,
  prompt: draft.prompt.trim(),
  points: readFigure(draft.points) || 1,
  explanation: draft.explanation.trim() || undefined,
  ...(draft.kind === 'SHORT_ANSWER' ? { acceptedAnswers: acceptedIn(draft) } : { options: optionsOf(draft) }),
});
