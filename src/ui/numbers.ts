import { NOTHING } from '@/ui/words';

/**
 * A number with a comma between the thousands. It is rounded as the number it really is (1.005 lies just
 * below the half and gives 1.00), which the platform's own grouping doesn't do.
 */
export function grouped(value: number, decimals: number, { keepZeros = true } = {}): string {
  const [whole = '', fraction = ''] = value.toFixed(decimals).split('.');
  const shown = keepZeros ? fraction : fraction.replace(/0+$/, '');
  return whole.replace(/\B(?=(\d{3})+$)/g, ',') + (shown && `.${shown}`);
}

export const formatNumber = (value: number | null | undefined) =>
  value === null || value === undefined ? NOTHING : grouped(value, 3, { keepZeros: false });

/** "1 chapter", "1,500 marks" */
export const plural = (count: number, one: string, many = `${one}s`) =>
  `${formatNumber(count)} ${count === 1 ? one : many}`;

export const formatPercent = (fraction: number, decimals = 0) => `${(fraction * 100).toFixed(decimals)}%`;

/** An amount or mark as the server sends it, as a number; a missing one counts as 0. */
export const asNumber = (value: unknown) => (value === null || value === undefined ? 0 : Number(value));

/** What is the same of a telephone number where the school holds "+251911…" and people write "0911…". */
export const phoneDigits = (phone: string) => phone.replace(/\D/g, '').slice(-9);
