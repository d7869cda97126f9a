/*
 * Holds the blank forms for homework and quizzes and turns what was typed into what is sent.
 * Numbers are kept as text while they are being typed and are read only on sending, where a zero
 * or an unreadable one gives way to a default or to no limit. For homework, HAND_IN_KINDS decides
 * which fields go along.
 */
import type { Form } from '@/client/adapter';
import { utcDate } from '@/device/clock';
import { readCount, readFigure } from '@/ui/figure';

type SubmissionKind = NonNullable<Form<'createAssignment'>['submissionKind']>;

/** How work may be handed in, and what is then to be settled about it. */
export const HAND_IN_KINDS: readonly {
  value: SubmissionKind;
  label: string;
  /**
   * Either present and true or left out altogether, so a kind that takes neither, such as LINK,
   * simply names neither.
   */
  takesFiles?: true;
  takesText?: true;
}[] = [
  { value: 'TEXT_OR_FILE', label: 'Typed or a file — either will do', takesFiles: true, takesText: true },
  { value: 'TEXT', label: 'Typed in the box', takesText: true },
  { value: 'FILE', label: 'A file — a photograph of the page, a document', takesFiles: true },
  { value: 'TEXT_AND_FILE', label: 'Typed, with a file as well', takesFiles: true, takesText: true },
  { value: 'LINK', label: 'A link to their work' },
  { value: 'ON_PAPER', label: 'On paper, handed to me in class' },
];

/**
 * The assertion holds only while each submission kind has an entry in the list above. A kind
 * without one would give undefined, and homeworkToSend would throw on taking it apart.
 */
export const asksFor = (kind: SubmissionKind) => HAND_IN_KINDS.find(({ value }) => value === kind)!;

/** A piece of homework as it is typed. */
export const NEW_HOMEWORK = {
  title: '',
  kind: 'HOMEWORK' as NonNullable<Form<'createAssignment'>['kind']>,
  maxScore: '20',
  dueAt: null as string | null,
  submissionKind: 'TEXT_OR_FILE' as SubmissionKind,
  fileTypes: '',
  maxFiles: '3',
  maxWords: '',
  allowsLate: true,
  isGroupWork: false,
  instructions: '',
};

/** What goes to the school. Fields that the way of handing in hides stay behind. */
export function homeworkToSend(
  typed: typeof NEW_HOMEWORK & { dueAt: string },
  today = utcDate(),
): Form<'createAssignment'> {
  const { kind, dueAt, submissionKind, allowsLate, isGroupWork } = typed;
  const { takesFiles, takesText } = asksFor(submissionKind);
  const maxWords = readCount(typed.maxWords);
  // `||` replaces a zero as well as an unreadable number, so a maximum score of 0 goes out as 20.
  // Spreading a false adds no keys, which is how hidden fields stay out. The file types ' .PDF,
  // docx  jpg,' become pdf, docx and jpg; the filter drops the empty pieces that the outer
  // separators leave.
  return {
    title: typed.title.trim(),
    instructions: typed.instructions.trim() || undefined,
    kind,
    maxScore: readFigure(typed.maxScore) || 20,
    assignedOn: today,
    dueAt,
    allowsLate,
    isGroupWork,
    submissionKind,
    ...(takesFiles && {
      allowedFileTypes: typed.fileTypes
        .split(/[\s,]+/)
        .map(type => type.replace(/^\./, '').toLowerCase())
        .filter(Boolean),
      maxFiles: readCount(typed.maxFiles) || 3,
    }),
    ...(takesText && maxWords > 0 && { maxWords }),
  };
}

/**
 * An empty timeLimit stands for no limit, whereas attempts and passMark start with the same values
 * that quizToSend falls back on.
 */
export const NEW_QUIZ = {
  title: '',
  timeLimit: '',
  attempts: '1',
  passMark: '50',
  closesAt: null as string | null,
  instructions: '',
};

export function quizToSend(typed: typeof NEW_QUIZ): Form<'createQuiz'> {
  const minutes = readCount(typed.timeLimit);
  // No time limit is sent as an explicit null, while a missing closing date is left out entirely.
  return {
    title: typed.title.trim(),
    instructions: typed.instructions.trim() || undefined,
    timeLimitMinutes: minutes > 0 ? minutes : null,
    maxAttempts: readCount(typed.attempts) || 1,
    passMarkPercent: readFigure(typed.passMark) || 50,
    ...(typed.closesAt && { closesAt: typed.closesAt }),
  };
}
