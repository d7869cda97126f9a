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

/** What to call a failed step: nobody knows what became of one without an answer. */
export const titleOf = (failure: unknown, refused: string) =>
  failure instanceof OutcomeUnknown ? 'No answer from the school' : refused;

/** The same for a change that is not looked up again: `failed: unlessUnanswered('Nothing was issued')`. */
export const unlessUnanswered = (refused: string) => (_: unknown, failure: unknown) =>
  isUnanswered(failure) ? 'No answer from the school' : refused;
