import type { QueryKey } from '@tanstack/react-query';
import { formatDate } from '@/ui/dates';
import { readFigure } from '@/ui/figure';
import { plural } from '@/ui/numbers';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

export const PAYROLL: QueryKey = ['hr', 'payroll'];

/** An amount in Birr, as decimal text. */
type Amount = string | number;

export interface PayrollTotals {
  staffCount: number;
  grossTotal: Amount;
  taxTotal: Amount;
  pensionEmployeeTotal: Amount;
  pensionEmployerTotal: Amount;
  netTotal: Amount;
}

export interface PayrollRun extends PayrollTotals {
  id: string;
  label: string;
  status: string;
  paidAt?: string | null;
}

export interface PayItem {
  code: string;
  name: string;
  amount: Amount;
}

export interface Payslip {
  /** None while a month is only worked out on trial. */
  id?: string;
  employeeName: string;
  employeeNumber: string;
  jobTitle?: string | null;
  basicSalary: Amount;
  allowances: PayItem[];
  deductions: PayItem[];
  unpaidLeaveDays?: Amount | null;
  grossPay: Amount;
  taxBandRate: Amount;
  incomeTax: Amount;
  pensionEmployee: Amount;
  /** What the school pays on top. */
  pensionEmployer: Amount;
  deductionTotal: Amount;
  netPay: Amount;
  paidAt?: string | null;
}

/** One band of the income tax schedule. */
export interface TaxBand {
  fromAmount: Amount;
  /** Null on the top band. */
  upTo: Amount | null;
  ratePercent: Amount;
  deduction: Amount;
}

const TONES = new Map<string, Tone>([
  ['APPROVED', 'accent'],
  ['PAID', 'positive'],
]);
export const standingOf = ({ status }: PayrollRun) => ({ label: humanise(status), tone: TONES.get(status) });

export const peopleIn = ({ staffCount }: PayrollTotals) => plural(staffCount, 'person');

/** What a payslip is called: its run says more than it does itself until it is paid. */
export function payslipTitle({ paidAt }: Payslip, status = 'APPROVED') {
  if (paidAt) return `Payslip — paid ${formatDate(paidAt)}`;
  return status === 'APPROVED' ? 'Payslip — approved, not yet paid' : `Payslip — ${status.toLowerCase()}`;
}

export const MONTHS = [
  ...['January', 'February', 'March', 'April', 'May', 'June', 'July'],
  ...['August', 'September', 'October', 'November', 'December'],
].map((label, index) => ({ value: String(index + 1), label }));

/** What a month is worked out from, as typed. */
export interface RunForm {
  month: string;
  year: string;
  workingDays: string;
  employeePension: string;
  employerPension: string;
}

/** What is no number goes without a value, for the school to refuse. */
export const runInputs = (form: RunForm) => ({
  periodYear: readFigure(form.year),
  periodMonth: Number(form.month),
  workingDays: readFigure(form.workingDays) || 22,
  employeePensionPercent: readFigure(form.employeePension),
  employerPensionPercent: readFigure(form.employerPension),
});
