/*
 * Works out monthly pay and takes each run from draft through approval to payment. The figures for
 * a person are gathered from their salary, the active components, their unpaid leave and the tax
 * bands, and computePayslip turns them into a payslip. A trial run stops there, while a real one
 * is stored with its payslips. Runs, bands and components live in memory for as long as the area
 * does, and a stored run keeps the amounts it was made with.
 */
import { randomUUID } from 'node:crypto';
import { computePayslip, resolveComponent, type Payslip } from '@/domain/calculations';
import {
  approvePayrollSchema,
  markPayrollPaidSchema,
  runPayrollSchema,
  salaryComponentSchema,
  taxBandSchema,
  updateSalaryComponentSchema,
} from '@/schemas';
import { change, find, refuse, type Area } from '../../area';
import { employeesOf, isEmployed, type Employee } from '../../data/employees';
import { idOf } from '../../data/ids';
import { leaveOf, workingDaysBetween } from '../../data/leave';
import { ago } from '../../data/moments';

/**
 * The value is decimal text and means an amount when the basis is FIXED, or a percentage of the
 * basic salary when it is PERCENT_OF_BASIC.
 */
interface Component {
  id: string;
  name: string;
  code: string;
  kind: 'ALLOWANCE' | 'DEDUCTION';
  basis: 'FIXED' | 'PERCENT_OF_BASIC';
  value: string;
  isTaxable: boolean;
  isPensionable: boolean;
  appliesToAll: boolean;
  isActive: boolean;
}

/**
 * Fills in the usual settings first; rest is spread last, so whatever it names wins over them.
 */
const component = (code: string, name: string, rest: Partial<Component>): Component => ({
  id: idOf('salary component', code),
  name,
  code,
  kind: 'ALLOWANCE',
  basis: 'FIXED',
  value: '0',
  isTaxable: true,
  isPensionable: false,
  appliesToAll: true,
  isActive: true,
  ...rest,
});

/** The law's schedule: from, up to, rate and deduction. */
const SCHEDULE = [
  ['0', '600', 0, '0'],
  ['601', '1650', 10, '60'],
  ['1651', '3200', 15, '142.50'],
  ['3201', '5250', 20, '302.50'],
  ['5251', '7800', 25, '565'],
  ['7801', '10900', 30, '955'],
  ['10901', null, 35, '1500'],
] as const;

/**
 * The month counts from 1 to 12, and pension rates are whole percentages, so 7 means 7%.
 */
type Inputs = {
  periodYear: number;
  periodMonth: number;
  workingDays: number;
  employeePensionPercent: number;
  employerPensionPercent: number;
};

interface StoredPayslip extends Payslip {
  id: string;
  staffId: string;
}

/**
 * Payslips are worked out once, when the run is made. A later change of salary, component or band
 * does not reach them. paidAt stays null until the run is paid.
 */
interface Run {
  id: string;
  label: string;
  status: 'DRAFT' | 'APPROVED' | 'PAID' | 'CANCELLED';
  paidAt: string | null;
  payslips: StoredPayslip[];
}

const MONTHS = [
  ...['January', 'February', 'March', 'April', 'May', 'June', 'July'],
  ...['August', 'September', 'October', 'November', 'December'],
];
/**
 * Months count from 1 and the list from 0: 9 and 2024 give 'September 2024'.
 */
const labelOf = ({ periodYear, periodMonth }: Inputs) => `${MONTHS[periodMonth - 1]} ${periodYear}`;

/** What each month's work comes to: from the trial to the day on which it is paid. */
const payroll: Area = school => {
  const { now, get, post, patch } = school;
  const employees = employeesOf(school);
  const leave = leaveOf(school);
  // Can be reassigned because new bands replace the whole table. The sequence is the row's place
  // in the schedule, from 0.
  let bands = SCHEDULE.map(([fromAmount, upTo, ratePercent, deduction], sequence) => ({
    ...{ fromAmount, upTo, ratePercent, deduction, sequence },
  })) as {
    fromAmount: string;
    upTo?: string | null;
    ratePercent: number;
    deduction: string;
    sequence: number;
  }[];
  const components = [
    component('TRANSPORT', 'Transport allowance', { value: '600.00', isTaxable: false }),
    component('HOUSING', 'Housing allowance', { basis: 'PERCENT_OF_BASIC', value: '10' }),
    component('SAVING', 'Staff savings fund', { kind: 'DEDUCTION', value: '100.00' }),
    component('MEALS', 'Meals', { value: '450.00', isActive: false }),
  ];

  // A component counts only if it is active and applies to all, so 'Meals' below the others is
  // left out until somebody switches it on.
  const resolved = (kind: Component['kind'], { basicSalary }: Employee) =>
    components
      .filter(item => item.kind === kind && item.isActive && item.appliesToAll)
      .map(item => resolveComponent(item, basicSalary));

  /** The working days of a month that somebody was away without pay. */
  const unpaidDays = ({ id }: Employee, { periodYear, periodMonth }: Inputs) => {
    // The month is padded to two digits because the dates are compared as text.
    const month = `${periodYear}-${String(periodMonth).padStart(2, '0')}`;
    // Leave that is merely requested, or was cancelled, takes nothing off the pay.
    return leave.requests
      .filter(({ staffId, status }) => staffId === id && ['APPROVED', 'TAKEN'].includes(status))
      .filter(({ typeId }) => !find(leave.types, typeId).isPaid)
      .reduce((days, { startsOn, endsOn }) => {
        // Cuts the leave to the month. For February 2025, leave from 2025-02-24 to 2025-03-05
        // keeps its start and ends on 2025-02-28. Day 0 of the following month is the last day of
        // this one, which spares a table of month lengths. Leave wholly outside the month ends up
        // with its start after its end, and workingDaysBetween has to count nothing for that.
        const from = startsOn > `${month}-01` ? startsOn : `${month}-01`;
        const to =
          endsOn < `${month}-31` ? endsOn : new Date(Date.UTC(periodYear, periodMonth, 0)).toISOString();
        // The computed month end carries a time of day, which is cut off to leave a plain date.
        return days + workingDaysBetween(from, to.slice(0, 10));
      }, 0);
  };

  // Stores nothing, so the trial and the real run can share it. It covers those employed at the
  // moment of the call and uses the bands as they then stand, whatever month is asked for.
  const workOut = (inputs: Inputs) =>
    employees.filter(isEmployed).map(member => {
      const allowances = resolved('ALLOWANCE', member);
      const deductions = resolved('DEDUCTION', member);
      const unpaidLeaveDays = unpaidDays(member, inputs);
      const { fullName, employeeNumber, jobTitle } = member;
      return {
        staffId: member.id,
        ...{ employeeName: fullName, employeeNumber, jobTitle, allowances, deductions, unpaidLeaveDays },
        ...computePayslip({
          basicSalary: member.basicSalary,
          allowances,
          deductions,
          unpaidLeaveDays,
          workingDaysInPeriod: inputs.workingDays,
          employeePensionPercent: inputs.employeePensionPercent,
          employerPensionPercent: inputs.employerPensionPercent,
          taxBands: bands,
        }),
      };
    });

  // Amounts are text and are added up in whole cents, so that fractions do not drift: '0.10' and
  // '0.20' become 10 and 20, then 30, then '0.30'. No payslips at all give '0.00'.
  const totalsOf = (payslips: readonly Payslip[]) => {
    const total = (key: 'grossPay' | 'incomeTax' | 'pensionEmployee' | 'pensionEmployer' | 'netPay') =>
      (payslips.reduce((cents, payslip) => cents + Math.round(Number(payslip[key]) * 100), 0) / 100).toFixed(
        2,
      );
    return {
      staffCount: payslips.length,
      grossTotal: total('grossPay'),
      taxTotal: total('incomeTax'),
      pensionEmployeeTotal: total('pensionEmployee'),
      pensionEmployerTotal: total('pensionEmployer'),
      netTotal: total('netPay'),
    };
  };

  // Without a label of its own a run is named after its month. Payslips get their ids here, so
  // those of a trial have none.
  const draft = (inputs: Inputs, label = labelOf(inputs)): Run => ({
    id: randomUUID(),
    label,
    status: 'DRAFT',
    paidAt: null,
    payslips: workOut(inputs).map(payslip => ({ ...payslip, id: randomUUID() })),
  });
  // Lists show totals in place of the payslips; the route for a single run puts them back.
  const describe = ({ payslips, ...run }: Run) => ({ ...run, ...totalsOf(payslips) });
  // The date of payment belongs to the run and is copied onto each slip at reading time, so paying
  // a run needs no change to its slips.
  const slipsOf = ({ payslips, paidAt }: Run) => payslips.map(payslip => ({ ...payslip, paidAt }));

  /** The two months before this one have been paid; the newest run stands first. */
  const runs = [1, 2].map((before): Run => {
    // Date.UTC carries a negative month into the year before: in January, one month back is
    // December. Day 28 exists in every month, so the date cannot spill into the next.
    const month = new Date(Date.UTC(now().getUTCFullYear(), now().getUTCMonth() - before, 28));
    // Overrides the draft's status and date. The run one month back was paid 23 days ago, the one
    // two months back 53 days ago.
    return {
      ...draft({
        periodYear: month.getUTCFullYear(),
        periodMonth: month.getUTCMonth() + 1,
        ...{ workingDays: 22, employeePensionPercent: 7, employerPensionPercent: 11 },
      }),
      status: 'PAID',
      paidAt: ago(now(), `${before * 30 - 7}d 15:20`),
    };
  });

  get('/hr/payroll/runs', { can: ['payroll:view', 'FULL'] }, () => ({ items: runs.map(describe) }));
  get('/hr/payroll/runs/:id', { can: ['payroll:view', 'FULL'] }, ({ params }) => {
    const run = find(runs, params.id, 'run');
    return { ...describe(run), payslips: slipsOf(run) };
  });
  post('/hr/payroll/runs', { can: 'payroll:manage', body: runPayrollSchema }, ({ body }) => {
    // A trial answers with the full payslips and leaves the list of runs untouched.
    if (body.dryRun) {
      const payslips = workOut(body);
      return { dryRun: true, period: labelOf(body), totals: totalsOf(payslips), payslips };
    }
    const run = draft(body, body.label);
    // Runs are told apart by their label. A cancelled run does not stand in the way of a new one
    // with the same label.
    if (runs.some(({ label, status }) => label === run.label && status !== 'CANCELLED')) {
      refuse('CONFLICT', `${run.label} has been worked out already.`);
    }
    runs.unshift(run);
    return describe(run);
  });

  // The expected status keeps the steps in order: a draft cannot be paid before it is approved,
  // and repeating a step is refused. The stored run is changed in place.
  const move = (id: string, from: Run['status'], to: Partial<Run>) => {
    const run = find(runs, id, 'run');
    if (run.status !== from) refuse('CONFLICT', 'Somebody has done this already.');
    return describe(Object.assign(run, to));
  };
  post(
    '/hr/payroll/runs/:id/approve',
    { can: 'payroll:approve', reason: true, body: approvePayrollSchema },
    ({ params }) => move(params.id, 'DRAFT', { status: 'APPROVED' }),
  );
  post(
    '/hr/payroll/runs/:id/paid',
    { can: 'payroll:manage', reason: true, body: markPayrollPaidSchema },
    ({ params }) => move(params.id, 'APPROVED', { status: 'PAID', paidAt: now().toISOString() }),
  );

  // Staff see their own slips once the run is approved; drafts stay hidden from them.
  get('/hr/payroll/my-payslips', ({ account }) => ({
    items: runs
      .filter(({ status }) => ['APPROVED', 'PAID'].includes(status))
      .flatMap(slipsOf)
      .filter(({ staffId }) => staffId === account.personId),
  }));

  get('/hr/payroll/tax-bands', { can: ['payroll:view', 'FULL'] }, () => ({ bands }));
  // The whole table is replaced, and only runs worked out afterwards use it.
  post('/hr/payroll/tax-bands', { can: 'payroll:manage', reason: true, body: taxBandSchema }, ({ body }) => {
    bands = body.bands;
    return { bands };
  });

  get('/hr/payroll/components', { can: ['payroll:view', 'FULL'] }, () => ({ items: components }));
  post('/hr/payroll/components', { can: 'payroll:manage', body: salaryComponentSchema }, ({ body }) => {
    if (components.some(({ code }) => code === body.code)) refuse('CONFLICT', `${body.code} is taken.`);
    // The new id and isActive come after the body, so they win over anything it holds under those
    // names.
    components.push({ ...body, id: randomUUID(), isActive: true });
    return components.at(-1);
  });
  patch(
    '/hr/payroll/components/:id',
    { can: 'payroll:manage', body: updateSalaryComponentSchema },
    ({ params, body }) => change<Component>(find(components, params.id, 'component'), body),
  );
};

export default payroll;
