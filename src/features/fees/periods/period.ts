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

/** What is ticked: so many of the first fees that are owed, and any of the extra payments. */
export interface Ticks {
  fees: number;
  charges: ReadonlySet<string>;
}

export const NO_TICKS: Ticks = { fees: 0, charges: new Set() };

export const owedOf = (periods: readonly FeePeriod[]) => periods.filter(({ status }) => status === 'UNPAID');
const feesOf = (periods: readonly FeePeriod[]) => owedOf(periods).filter(({ charge }) => !charge);

export function selectedOf(periods: readonly FeePeriod[], { fees, charges }: Ticks): FeePeriod[] {
  return [
    ...feesOf(periods).slice(0, fees),
    ...owedOf(periods).filter(({ id, charge }) => charge && charges.has(id)),
  ];
}

/**
 * One tap on a period. Fees are paid from the oldest on, without a gap, and the annual fees of a year all together;
 * extra payments are free.
 */
export function toggled(periods: readonly FeePeriod[], ticks: Ticks, tapped: FeePeriod): Ticks {
  if (tapped.charge) {
    const charges = new Set(ticks.charges);
    if (!charges.delete(tapped.id)) charges.add(tapped.id);
    return { ...ticks, charges };
  }
  const fees = feesOf(periods);
  const place = fees.findIndex(({ id }) => id === tapped.id);
  if (place < 0) return ticks;
  const goesWith = (fee: FeePeriod) =>
    fee.id === tapped.id ||
    (tapped.plan === 'ANNUAL' && fee.plan === 'ANNUAL' && fee.academicYear.id === tapped.academicYear.id);
  return {
    ...ticks,
    fees: place < ticks.fees ? fees.findIndex(goesWith) : fees.findLastIndex(goesWith) + 1,
  };
}

/** In whole santim: a sum of fractions would not come out even. */
export const sumOf = (periods: readonly FeePeriod[]) =>
  periods.reduce((sum, { remaining }) => sum + Math.round(Number(remaining) * 100), 0) / 100;
