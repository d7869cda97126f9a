/** The school keeps reasons of at least a sentence, and refuses longer ones than this. */
export const LONGEST_REASON = 1000;

export const isReason = (typed: string) => typed.trim().length >= 10;

export const reasonProblem = (typed: string) =>
  typed && !isReason(typed) ? 'Explain the reason in at least 10 characters' : undefined;
