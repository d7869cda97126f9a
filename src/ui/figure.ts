import { FormError } from '@/client/formError';

/**
 * A typed figure as a number, with a comma or a point before its decimals: "2,5" is 2.5. Blank is 0, and whatever is
 * no figure gives NaN.
 */
export function readFigure(text: string): number {
  const figure = text.trim().replace(',', '.');
  return /^(-?\d+\.?\d*)?$/.test(figure) ? Number(figure) : NaN;
}

/** What somebody typed into a box for a whole number, whatever they part its thousands with. */
export const digitsOf = (text: string) => text.replace(/\D/g, '');

/** The digits among what was typed, as a whole number: "12 000" is 12000. Without a digit there is none. */
export function readWhole(text: string): number | null {
  const digits = digitsOf(text);
  return digits ? Number(digits) : null;
}

/**
 * A typed amount of Birr as it is sent, with a point before its decimals; blank is 0. It has two decimals at most, so
 * the comma of "1,250" parts thousands and that of "12,50" does not. The school refuses what is no amount.
 */
export const amountIn = (text: string) =>
  text
    .trim()
    .replace(/(?<=\d)[,\s](?=\d{3}(?!\d))/g, '')
    .replace(',', '.') || '0';

/** Whether somebody typed an amount that the school takes: "350", "350.50" or "1,250". */
export const isAmount = (text: string) => !!text.trim() && /^\d{1,9}(\.\d{1,2})?$/.test(amountIn(text));

/** What is wrong with an amount as it is typed; nothing is, while it is blank. */
export const amountProblem = (text: string) =>
  text.trim() && !isAmount(text) ? 'Use an amount such as 350 or 350.50.' : undefined;

/** What is wrong with a count as it is typed; nothing is, while it is blank. */
export const countProblem = (text: string) =>
  /^\d*$/.test(text.trim()) ? undefined : 'Write a whole number, such as 12.';

/** A typed whole number; blank is 0. Anything else would quietly be stored as something that nobody wrote. */
export function wholeIn(text: string, label: string): number {
  const figure = readFigure(text);
  if (!Number.isInteger(figure)) throw new FormError(`Write “${label}” as a whole number.`);
  return figure;
}
