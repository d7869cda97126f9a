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

/** Whether somebody typed an amount of Birr as the school takes it: "350" or "350.50". */
export const isAmount = (text: string) => /^\d{1,9}(\.\d{1,2})?$/.test(text.trim());

/** A typed amount as it is sent, with a point before its decimals; blank is 0. The school refuses what is none. */
export const amountIn = (text: string) => text.trim().replace(',', '.') || '0';

/** A typed whole number; blank is 0. Anything else would quietly be stored as something that nobody wrote. */
export function wholeIn(text: string, label: string): number {
  const figure = readFigure(text);
  if (!Number.isInteger(figure)) throw new FormError(`Write “${label}” as a whole number.`);
  return figure;
}
