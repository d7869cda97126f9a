/**
 * A typed figure with a point before its decimals, and nothing between its thousands. No figure that a school takes has
 * three decimals, so the comma of "1,250" parts thousands and that of "12,50" does not.
 */
const written = (text: string) =>
  text
    .trim()
    .replace(/^[1-9]\d{0,2}([,\s]\d{3})+(?!\d)/, thousands => thousands.replace(/\D/g, ''))
    .replace(',', '.');

/** A typed figure as a number; blank is 0, and whatever is no figure gives NaN. */
export function readFigure(text: string): number {
  const figure = written(text);
  return /^(\d+\.?\d*|\.\d+)?$/.test(figure) ? Number(figure) : NaN;
}

/** The same where a figure must stand, and blank would be saved as a 0 that nobody wrote: blank gives NaN, too. */
export const neededFigure = (text: string) => (text.trim() ? readFigure(text) : NaN);

/** A typed whole number; blank is 0, and whatever is none gives NaN. */
export const readCount = (text: string) => (/^\d*$/.test(written(text)) ? readFigure(text) : NaN);

/** A typed amount of Birr as it is sent; blank is 0. The school refuses what is no amount. */
export const amountIn = (text: string) => written(text).replace(/\.$/, '') || '0';

/** Whether somebody typed an amount that the school takes: "350", "350.50" or "1,250". */
export const isAmount = (text: string) => !!text.trim() && /^\d{1,9}(\.\d{1,2})?$/.test(amountIn(text));

/** The figures that a `Field` takes: the keys for each, and what to say of a text that is none. Blank always is one. */
export const FIGURES = {
  count: {
    keyboardType: 'number-pad',
    isRead: (text: string) => !Number.isNaN(readCount(text)),
    advice: 'saving.countAdvice',
  },
  decimal: {
    keyboardType: 'decimal-pad',
    isRead: (text: string) => !Number.isNaN(readFigure(text)),
    advice: 'saving.decimalAdvice',
  },
  amount: {
    keyboardType: 'decimal-pad',
    isRead: (text: string) => !text.trim() || isAmount(text),
    advice: 'saving.amountAdvice',
  },
} as const;
