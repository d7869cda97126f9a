/** Amounts of money in words. */
import { grouped } from '@/ui/numbers';
import { NOTHING } from '@/ui/words';

export type AmountInput = number | string | null | undefined;

export const formatMoney = (value: number, currency = 'ETB') => `${currency} ${grouped(value, 2)}`;

function amountOf(input: AmountInput): number | undefined {
  if (input === null || input === undefined || (typeof input === 'string' && !input.trim())) return undefined;
  const amount = Number(input);
  return Number.isFinite(amount) ? amount : undefined;
}

/** "ETB 1,234.00" */
export function formatBirr(input: AmountInput, currency = 'ETB'): string {
  const amount = amountOf(input);
  return amount === undefined ? NOTHING : formatMoney(amount, currency);
}

const SHORT_FORMS = [
  [1_000_000_000, 1_000_000_000, 'B'],
  [1_000_000, 1_000_000, 'M'],
  [10_000, 1000, 'K'],
] as const;

/** "ETB 12.5K"; an amount below ten thousand is written out. */
export function formatBirrCompact(input: AmountInput, currency = 'ETB'): string {
  const amount = amountOf(input);
  if (amount === undefined) return NOTHING;
  const form = SHORT_FORMS.find(([from]) => Math.abs(amount) >= from);
  if (!form) return formatMoney(amount, currency);
  const [, divisor, suffix] = form;
  return `${currency} ${grouped(amount / divisor, 1, { keepZeros: false })}${suffix}`;
}

/** An amount as money: "ETB 1,234.50", a negative one with its sign before the currency. */
export function money(amount: number | string, currency = 'ETB'): string {
  const value = typeof amount === 'number' ? amount : Number.parseFloat(amount);
  if (!Number.isFinite(value)) return `${currency} ${amount}`;
  return `${value < 0 ? '−' : ''}${currency} ${grouped(Math.abs(value), 2)}`;
}

/** What amounts come to, added up in whole santim: a sum of fractions would not come out even. */
export const sumOf = (amounts: readonly string[]) =>
  amounts.reduce((santim, amount) => santim + Math.round(Number(amount) * 100), 0) / 100;

export const isZero = (amount: number | string | null | undefined) => Number.parseFloat(String(amount)) === 0;

const INVOICE_STATUS = new Map([
  ['DRAFT', 'Draft'],
  ['ISSUED', 'Unpaid'],
  ['PARTIALLY_PAID', 'Unpaid'],
  ['OVERDUE', 'Overdue'],
  ['PAID', 'Paid'],
  ['WAIVED', 'Waived'],
  ['CANCELLED', 'Cancelled'],
]);

export const invoiceStatusLabel = (status: string) =>
  INVOICE_STATUS.get(status) ?? status.charAt(0) + status.slice(1).toLowerCase().replace(/_/g, ' ');
