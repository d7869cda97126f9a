import { ToldError } from './errorText';
import { accountGuard, ApiError, isAccountChanged } from './http';
import { PATIENCE_MS } from './patiently';

/** No answer came, but the school was asked since, and holds nothing of it: as good as a refusal. */
export class NotDone extends ApiError {
  constructor({ statusCode, errorCode, message, details }: ApiError) {
    super(statusCode, errorCode, message, details);
  }
}

/** Whether the school may have done what it was asked, though the call failed. */
export const isUnanswered = (error: unknown): error is ApiError =>
  error instanceof ApiError &&
  !(error instanceof NotDone) &&
  (error.statusCode === 0 || error.statusCode >= 500);

/** For a call whose refusal holds nobody up. Where it was lost, or came too soon after others, it still does. */
export function passRefusal(failure: unknown): undefined {
  const status = failure instanceof ApiError ? failure.statusCode : 0;
  if (status < 400 || status >= 500 || status === 429 || isAccountChanged(failure)) throw failure;
}

/**
 * For one call of several that a press needs, each of which would hold up the whole: where it drops, it is made once
 * more. Long after the press it isn't, for the person may have given up by then.
 */
export const onceMore = <Answer>(call: () => Promise<Answer>, pressedAt = Date.now()) =>
  call().catch(failure => {
    if (isUnanswered(failure) && Date.now() < pressedAt + PATIENCE_MS) return call();
    throw failure;
  });

/** The app's translator, for what is said of a change. */
type Translate = (key: 'saving.noAnswer' | 'saving.asFirstSent' | 'saving.asFirstSentDetail') => string;

/** The title over any failed change: without an answer nobody knows whether it was refused. */
export const failureTitle = (failure: unknown, refused: string, t: Translate) =>
  isUnanswered(failure) ? t('saving.noAnswer') : (failure instanceof ToldError && failure.title) || refused;

/** Said where somebody has changed what they ask for since, and the school can no longer change what it has. */
export const asFirstSent = (t: Translate) =>
  [t('saving.asFirstSent'), t('saving.asFirstSentDetail')] as const;

export interface Taken<Answer> {
  answer: Answer;
  /** The school holds it in the words of an earlier attempt. */
  isAsFirstSent: boolean;
}

/** What a look-up finds of a step that was not taken. */
export type Nothing = false | null | undefined | '' | 0;

export interface Step<Sent, Answer, Before = void> {
  take: (sent: Sent) => Promise<Answer>;
  /** What the school held before, where only that tells what is new; `first` is what it held before the first attempt. */
  before?: (sent: Sent, first?: Before) => Promise<Before>;
  /** What the school holds of an attempt, in place of its answer; anything falsy where it was not done. */
  lookUp: (sent: Sent, before: Before) => Promise<Answer | Nothing>;
  /** Changes what the school holds of an earlier attempt into what is asked for now; undefined where it can't. */
  correct?: (held: Answer, sent: Sent) => Promise<Answer | undefined>;
  /** For what may well be done again later, such as a dose: what somebody is told before they do, where it has arrived. */
  hasArrived?: () => Error;
}

/** Who sends the same again after so long hardly means the attempt whose answer was lost. */
const SAME_ATTEMPT_MS = 10 * 60_000;
export const isMeantAgain = (lostAt: number) => Date.now() > lostAt + SAME_ATTEMPT_MS;

interface Attempts<Sent, Answer, Before> {
  before: Before;
  /** The latest first. */
  sent: readonly Sent[];
  lostAt: number;
  /** One of them was found, and is still to be corrected. */
  held?: Answer;
}

/** As a server may keep it: without blanks around texts, and with names in an order of its own. */
const asKept = (_: string, part: unknown) => {
  if (typeof part === 'string') return part.trim();
  if (!part || typeof part !== 'object' || Array.isArray(part)) return part;
  return Object.fromEntries(Object.entries(part).sort(([one], [other]) => (one < other ? -1 : 1)));
};
export const isSame = (one: unknown, other: unknown) =>
  JSON.stringify(one, asKept) === JSON.stringify(other, asKept);

/**
 * For steps that must not be taken twice, such as a bill. A lost answer says nothing about one, so the school is asked
 * what it holds. Where that fails, too, or the school may still be at work, the attempt is remembered with what it sent:
 * the next one about the same `subject` looks for it before it does anything.
 */
export function takenOnce<Sent, Answer, Before = void>() {
  const unanswered = new Map<string, Attempts<Sent, Answer, Before>>();

  return async (subject: string, sent: Sent, step: Step<Sent, Answer, Before>): Promise<Taken<Answer>> => {
    const { take, lookUp, correct } = step;
    const stopIfAccountChanged = accountGuard();
    const settled = (answer: Answer, isAsFirstSent = false) => {
      unanswered.delete(subject);
      return { answer, isAsFirstSent };
    };

    const earlier = unanswered.get(subject);
    /** What the school holds of an earlier attempt, corrected where it can be; undefined where there is none. */
    const fromEarlier = async (): Promise<Taken<Answer> | undefined> => {
      if (!earlier) return undefined;
      if (!earlier.held) {
        for (const attempt of correct ? earlier.sent : [sent]) {
          const held = await lookUp(attempt, earlier.before);
          if (!held) continue;
          if (step.hasArrived && isMeantAgain(earlier.lostAt)) {
            unanswered.delete(subject);
            throw step.hasArrived();
          }
          if (!correct) return settled(held, !earlier.sent.some(one => isSame(one, sent)));
          if (isSame(attempt, sent)) return settled(held);
          earlier.held = held;
          break;
        }
      }
      stopIfAccountChanged();
      if (!correct || !earlier.held) return undefined;
      const corrected = await correct(earlier.held, sent);
      return corrected === undefined ? settled(earlier.held, true) : settled(corrected);
    };
    const found = await fromEarlier();
    if (found) return found;

    const before = (await step.before?.(sent, earlier?.before).catch(notBegun)) as Before;
    stopIfAccountChanged();
    try {
      return settled(await take(sent));
    } catch (failure) {
      if (!isUnanswered(failure)) {
        // An earlier attempt may have arrived meanwhile, and be the reason.
        stopIfAccountChanged();
        const arrived = await fromEarlier().catch(() => undefined);
        if (arrived) return arrived;
        throw failure;
      }
      unanswered.set(subject, { before, sent: [sent, ...(earlier?.sent ?? [])], lostAt: Date.now() });
      stopIfAccountChanged();
      const held = await lookUp(sent, before).catch(() => {
        throw failure;
      });
      if (held) return settled(held);
      throw new NotDone(failure);
    }
  };
}

/** For a call by which a step learns what it needs to know: it could not be read, so nothing was sent. */
export const notBegun = (failure: unknown): never => {
  throw isUnanswered(failure) ? new NotDone(failure) : failure;
};

/** The presses that wait for a reading. */
const waiting = new Set<{ since: number }>();
/** A reading is not tried again then, for on a silent line each attempt takes a minute. */
export const isPressHeldUp = () => [...waiting].some(({ since }) => Date.now() > since + PATIENCE_MS);

/** For a reading that a press waits for, and that the query cache would try again; for a plain call, `notBegun` does. */
export function lookFirst<Data>(read: () => Promise<Data>) {
  const press = { since: Date.now() };
  waiting.add(press);
  return read()
    .catch(notBegun)
    .finally(() => waiting.delete(press));
}
