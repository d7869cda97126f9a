import type { Currency } from '../peopleAndPlaces';
import {
  add,
  fromDecimalString,
  type Money,
  money,
  percentageOf,
  subtract,
  sum,
  toDecimalString,
  toMajorUnits,
  zero,
} from './money';
import { roundHalfAway } from './rounding';

type Decimal = number | string;

/** One band of the income-tax schedule, in major units. */
export interface TaxBand {
  /** Inclusive, as is `upTo`. */
  fromAmount: Decimal;
  /** Null for no upper limit. */
  upTo?: Decimal | null;
  ratePercent: Decimal;
  /** Taken off what the rate gives. */
  deduction: Decimal;
}

export interface PayItem {
  /** Decimal text, as every amount of a payslip. */
  amount: string;
  /** True when not given. */
  isTaxable?: boolean;
  isPensionable?: boolean;
}

export interface PayslipInput {
  currency?: Currency;
  basicSalary: string;
  allowances?: readonly PayItem[];
  deductions?: readonly Pick<PayItem, 'amount'>[];
  unpaidLeaveDays?: number;
  workingDaysInPeriod?: number;
  pensionable?: boolean;
  employeePensionPercent?: Decimal;
  employerPensionPercent?: Decimal;
  taxBands: readonly TaxBand[];
}

export interface Payslip {
  basicSalary: string;
  allowanceTotal: string;
  grossPay: string;
  taxableIncome: string;
  incomeTax: string;
  /** As the band holds them; "0" without a band. */
  taxBandRate: Decimal;
  taxBandDeduction: Decimal;
  pensionEmployee: string;
  pensionEmployer: string;
  otherDeductions: string;
  deductionTotal: string;
  netPay: string;
  unpaidLeaveDeduction: string;
}

/**
 * The band that taxes an amount, in major units. Schedules in whole birr leave gaps: 3200.50 lies between a
 * band up to 3200 and one from 3201, and belongs to the lower of the two.
 */
export function bandFor(amount: number, bands: readonly TaxBand[]): TaxBand | null {
  const sorted = [...bands].sort((a, b) => Number(a.fromAmount) - Number(b.fromAmount));
  const begun = sorted.filter(band => Number(band.fromAmount) <= amount);
  const holding = begun.find(({ upTo }) => upTo === null || amount <= Number(upTo));
  return holding ?? begun.at(-1) ?? sorted[0] ?? null;
}

/** The band's rate less the band's deduction, never below zero. */
export function incomeTaxFor(
  taxable: Money,
  bands: readonly TaxBand[],
): { tax: Money; band: TaxBand | null } {
  const band = bandFor(toMajorUnits(taxable), bands);
  if (!band) return { tax: zero(taxable.currency), band };
  const deduction = Math.round(Number(band.deduction) * 100);
  const tax = percentageOf(taxable, Number(band.ratePercent)).amount - deduction;
  return { tax: money(Math.max(0, tax), taxable.currency), band };
}

/** A percentage that was never filled in, or makes no sense, takes nothing. */
const percentOrNothing = (amount: Money, percent: Decimal) => {
  const value = Number(percent);
  return Number.isFinite(value) && value > 0 ? percentageOf(amount, value) : zero(amount.currency);
};

export function computePayslip({
  currency = 'ETB',
  basicSalary,
  allowances = [],
  deductions = [],
  unpaidLeaveDays = 0,
  workingDaysInPeriod = 0,
  pensionable = true,
  employeePensionPercent = 7,
  employerPensionPercent = 11,
  taxBands,
}: PayslipInput): Payslip {
  const nothing = zero(currency);
  const totalOf = (items: readonly Pick<PayItem, 'amount'>[]) =>
    sum(
      items.map(item => fromDecimalString(item.amount, currency)),
      currency,
    );

  const basic = fromDecimalString(basicSalary, currency);
  const allowanceTotal = totalOf(allowances);
  const beforeLeave = add(basic, allowanceTotal);
  const leave =
    unpaidLeaveDays > 0 && workingDaysInPeriod > 0
      ? Math.min(
          roundHalfAway((beforeLeave.amount * unpaidLeaveDays) / workingDaysInPeriod),
          beforeLeave.amount,
        )
      : 0;
  const unpaidLeave = money(leave, currency);
  const gross = subtract(beforeLeave, unpaidLeave);

  /** The basic salary and some allowances, less their part of the unpaid leave. */
  const earned = (items: readonly PayItem[]) => {
    if (beforeLeave.amount === 0) return nothing;
    const full = add(basic, totalOf(items));
    return money(roundHalfAway((full.amount * gross.amount) / beforeLeave.amount), currency);
  };

  const pensionBase = pensionable ? earned(allowances.filter(item => item.isPensionable === true)) : nothing;
  const pensionEmployee = percentOrNothing(pensionBase, employeePensionPercent);
  const pensionEmployer = percentOrNothing(pensionBase, employerPensionPercent);

  const taxed = subtract(earned(allowances.filter(item => item.isTaxable !== false)), pensionEmployee);
  const taxable = money(Math.max(0, taxed.amount), currency);
  const { tax, band } = incomeTaxFor(taxable, taxBands);

  const otherDeductions = totalOf(deductions);
  const deductionTotal = sum([tax, pensionEmployee, otherDeductions]);

  return {
    basicSalary: toDecimalString(basic),
    allowanceTotal: toDecimalString(allowanceTotal),
    grossPay: toDecimalString(gross),
    taxableIncome: toDecimalString(taxable),
    incomeTax: toDecimalString(tax),
    taxBandRate: band?.ratePercent ?? '0',
    taxBandDeduction: band?.deduction ?? '0',
    pensionEmployee: toDecimalString(pensionEmployee),
    pensionEmployer: toDecimalString(pensionEmployer),
    otherDeductions: toDecimalString(otherDeductions),
    deductionTotal: toDecimalString(deductionTotal),
    netPay: toDecimalString(subtract(gross, deductionTotal)),
    unpaidLeaveDeduction: toDecimalString(unpaidLeave),
  };
}

export interface SalaryComponent {
  code: string;
  name: string;
  /** PERCENT_OF_BASIC, or a fixed amount. */
  basis: string;
  value: string;
  isTaxable?: boolean;
  isPensionable?: boolean;
}

export interface ResolvedComponent {
  code: string;
  name: string;
  amount: string;
  isTaxable: boolean;
  isPensionable: boolean;
}

/** What a component of the salary comes to for one basic salary. */
export function resolveComponent(
  { code, name, basis, value, isTaxable = true, isPensionable = false }: SalaryComponent,
  basicSalary: string,
  currency: Currency = 'ETB',
): ResolvedComponent {
  const basic = fromDecimalString(basicSalary, currency);
  const amount =
    basis === 'PERCENT_OF_BASIC' ? percentOrNothing(basic, value) : fromDecimalString(value, currency);
  return { code, name, amount: toDecimalString(amount), isTaxable, isPensionable };
}
