import { practice, type PracticeAttempt } from '@/client/endpoints/practice';
import { forgetAfterSession } from '@/client/forgetting';
import { ApiError, isAccountChanged } from '@/client/http';
import { longerPause } from './time';
import { recall, remember, type Unsent } from './unsent';

/** How long a choice that could not be saved waits at first before it is sent again by itself. */
const PAUSE_MS = 5000;

export type Choices = Readonly<Record<string, string>>;

/** What is on the sheet, and how the school takes it. */
interface Standing {
  /** The chosen option of each answered question. */
  answers: Choices;
  /** The last save of at least one choice failed. */
  isUnsaved: boolean;
  /** The school takes no more answers. */
  isClosed: boolean;
}

/** Without an option the question counts as not answered. */
type Save = (questionId: string, option: string | null) => Promise<unknown>;

/** Any other failure may pass, such as that of a session that could not be renewed. */
const isRefusal = (error: unknown) =>
  error instanceof ApiError && [400, 403, 404, 422].includes(error.statusCode);

/**
 * The answers to a paper on their way to the school. Each question sends one choice at a time and ends with the
 * latest. What could not be saved is kept, and sent again with the next choice, after a pause and before hand-in.
 * `keep` is told what the school lacks whenever that changes.
 */
export function makeAnswerSheet(saved: Choices, save: Save, keep: (unsent: Unsent) => void = () => {}) {
  let standing: Standing = { answers: saved, isUnsaved: false, isClosed: false };
  const watchers = new Set<() => void>();
  /** The latest choices that the school doesn't have yet. */
  const waiting = new Map<string, string | null>();
  const failed = new Set<string>();
  /** Those of them that the school has refused: trying again may not help, and must not hold the hand-in up. */
  const refused = new Set<string>();
  const underWay = new Map<string, Promise<void>>();
  let nextTry: ReturnType<typeof setTimeout> | undefined;
  let pause = PAUSE_MS;
  let isPutAway = false;

  const change = (part: Partial<Standing>) => {
    standing = { ...standing, ...part };
    for (const tell of watchers) tell();
  };

  const sendLatest = async (questionId: string) => {
    while (waiting.has(questionId) && !standing.isClosed && !isPutAway) {
      const option = waiting.get(questionId)!;
      try {
        await save(questionId, option);
      } catch (error) {
        if (isPutAway || isAccountChanged(error)) return;
        if (error instanceof ApiError && error.statusCode === 409) return change({ isClosed: true });
        failed.add(questionId);
        if (isRefusal(error)) refused.add(questionId);
        else refused.delete(questionId);
        change({ isUnsaved: true });
        clearTimeout(nextTry);
        nextTry = setTimeout(tryByItself, pause);
        return;
      }
      pause = PAUSE_MS;
      refused.delete(questionId);
      if (waiting.get(questionId) === option) waiting.delete(questionId);
      keep(Object.fromEntries(waiting));
      if (failed.delete(questionId)) change({ isUnsaved: failed.size > 0 });
    }
  };

  const send = (questionId: string) => {
    const sending =
      underWay.get(questionId) ?? sendLatest(questionId).finally(() => underWay.delete(questionId));
    underWay.set(questionId, sending);
    return sending;
  };

  /** Sends what the school doesn't have. Tells whether it then has all that it takes. */
  const sendRest = async () => {
    await Promise.all([...waiting.keys()].map(send));
    return standing.isClosed || [...waiting.keys()].every(questionId => refused.has(questionId));
  };

  const tryByItself = () => {
    pause = longerPause(pause);
    void sendRest();
  };

  return {
    read: () => standing,
    watch: (tell: () => void) => {
      watchers.add(tell);
      return () => void watchers.delete(tell);
    },
    choose: (questionId: string, option: string | null) => {
      const { [questionId]: _, ...others } = standing.answers;
      waiting.set(questionId, option);
      keep(Object.fromEntries(waiting));
      change({ answers: option === null ? others : { ...others, [questionId]: option } });
      void sendRest();
    },
    sendRest,
    /** Sends a choice though the school may have it: the answer tells that the line works and the paper is open. */
    sendAgain: (questionId: string) => {
      waiting.set(questionId, standing.answers[questionId] ?? null);
      return sendRest();
    },
    isBehind: () => waiting.size > 0,
    /** Nothing more is sent. */
    putAway: () => {
      isPutAway = true;
      clearTimeout(nextTry);
    },
  };
}

export type AnswerSheet = ReturnType<typeof makeAnswerSheet>;

/** The sheets of the papers under way. They outlive their page, so that leaving it loses no answer. */
const sheets = new Map<string, AnswerSheet>();

/** The sheet of an attempt: as the school has it, or as this phone has it while the school still lacks a choice. */
export function sheetOf(
  attemptId: string,
  saved: Choices,
  save: Save = (questionId, option) => practice.answer(attemptId, questionId, option),
): AnswerSheet {
  const known = sheets.get(attemptId);
  if (known?.isBehind()) return known;
  const sheet = makeAnswerSheet(saved, save, unsent => remember(attemptId, unsent));
  sheets.set(attemptId, sheet);
  return sheet;
}

/**
 * Reads a paper. What is on its way to the school meanwhile may be missing in the answer, so choices that this phone
 * still has to send count as they stand here, also those of an earlier run of the app.
 */
export async function readPaper(attemptId: string, read: () => Promise<PracticeAttempt>, save?: Save) {
  const known = sheets.get(attemptId);
  const isBehind = known?.isBehind();
  const attempt = await read();
  if (attempt.finished) return attempt;
  const sheet = isBehind ? known! : sheetOf(attemptId, attempt.answers, save);
  const unsent = known ? {} : await recall(attemptId);
  for (const [questionId, option] of Object.entries(unsent)) sheet.choose(questionId, option);
  return { ...attempt, answers: sheet.read().answers };
}

const putAway = (attemptId: string) => {
  sheets.get(attemptId)?.putAway();
  sheets.delete(attemptId);
};
forgetAfterSession(() => [...sheets.keys()].forEach(putAway));

/** The paper has been handed in. */
export function finish(attemptId: string) {
  putAway(attemptId);
  remember(attemptId, {});
}
