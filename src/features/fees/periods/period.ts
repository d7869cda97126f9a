/** One instalment of a fee, or one extra payment, as the school lists them for a pupil: in the order of payment. */
export interface FeePeriod {
  /** What a payment names the period by. */
  id: string;
  label: string;
  /** Pending while a payment that covers it is being checked. */
  status: 'UNPAID' | 'PENDING' | 'PAID';
  /** An extra payment, such as a trip; it can be paid on its own. */
  charge?: boolean;
  plan: string;
  academicYear: { id: string; label: string };
  term: string | null;
  /** "YYYY-MM-DD" */
  dueDate: string;
  /** Decimal texts of Birr. */
  amount: string;
  remaining: string;
}

/** The ids of what is ticked: the first fees that are owed, and any of the extra payments. */
export type Ticks = ReadonlySet<string>;

export const NO_TICKS: Ticks = new Set();

export const owedOf = (periods: readonly FeePeriod[]) => periods.filter(({ status }) => status === 'UNPAID');
const feesOf = (periods: readonly FeePeriod[]) => owedOf(periods).filter(({ charge }) => !charge);
const chargesOf = (periods: readonly FeePeriod[]) => owedOf(periods).filter(({ charge }) => charge);

/**
 * What is ticked, the fees first. The ticks stand for an amount that somebody holds in their hand: once a period of it
 * is paid or being checked, all of them are gone, and none moves on to the next period.
 */
export function selectedOf(periods: readonly FeePeriod[], ticks: Ticks): FeePeriod[] {
  const charges = chargesOf(periods).filter(({ id }) => ticks.has(id));
  const selected = [...feesOf(periods).slice(0, ticks.size - charges.length), ...charges];
  return selected.length === ticks.size && selected.every(({ id }) => ticks.has(id)) ? selected : [];
}

/**
 * One tap on a period. Fees are paid from the oldest on, without a gap, and the annual fees of a year all together;
 * extra payments are free.
 */
export function toggled(periods: readonly FeePeriod[], ticks: Ticks, tapped: FeePeriod): Ticks {
  const selected = selectedOf(periods, ticks);
  const ticked = new Set(selected.map(({ id }) => id));
  if (tapped.charge) {
    if (!ticked.delete(tapped.id)) ticked.add(tapped.id);
    return ticked;
  }
  const fees = feesOf(periods);
  if (!fees.some(({ id }) => id === tapped.id)) return ticks;
  const goesWith = (fee: FeePeriod) =>
    fee.id === tapped.id ||
    (tapped.plan === 'ANNUAL' && fee.plan === 'ANNUAL' && fee.academicYear.id === tapped.academicYear.id);
  const count = ticked.has(tapped.id) ? fees.findIndex(goesWith) : fees.findLastIndex(goesWith) + 1;
  return new Set([...fees.slice(0, count), ...chargesOf(selected)].map(({ id }) => id));
}
