import { ApiError } from './http';

/** Whether the school may have done what it was asked, though the call failed. */
export const isUnanswered = (error: unknown) =>
  error instanceof ApiError && (error.statusCode === 0 || error.statusCode >= 500);

/** No answer came, and the school could not be asked either how things stand now. */
export class OutcomeUnknown extends ApiError {
  constructor() {
    super(0, 'NETWORK', 'offline');
  }
}

/**
 * Takes a step that must not be taken twice. A lost answer says nothing about it, so the school is asked: `lookUp` gives
 * what takes the place of the answer, or undefined where the step was not taken.
 */
export async function makeSure<Answer>(
  step: () => Promise<Answer>,
  lookUp: () => Promise<Answer | undefined>,
): Promise<Answer> {
  try {
    return await step();
  } catch (failure) {
    if (!isUnanswered(failure)) throw failure;
    const found = await lookUp().catch(outcomeUnknown);
    if (found === undefined) throw failure;
    return found;
  }
}

/** For a look-up that fails. */
export const outcomeUnknown = (): never => {
  throw new OutcomeUnknown();
};

const NO_ANSWER = 'No answer from the school';

/**
 * The title of a failed change, `failed: unlessUnanswered('Nothing was issued')`: without an answer nobody knows whether
 * it was refused.
 */
export const unlessUnanswered = (refused: string) => (_: unknown, failure: unknown) =>
  isUnanswered(failure) ? NO_ANSWER : refused;

/** The same for a change that is looked up by itself, with `useAddOnce` or `makeSure`. */
export const unlessUnknown = (refused: string) => (_: unknown, failure: unknown) =>
  failure instanceof OutcomeUnknown ? NO_ANSWER : refused;
