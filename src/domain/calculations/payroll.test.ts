/*
 * Checks payslip arithmetic from decimal text to decimal text, then the band lookup and the salary
 * components it builds on. The payslip cases run the whole chain, so a changed rounding step or
 * order shows up as a cent in a later field. The tax cases call `incomeTaxFor` and `bandFor`
 * directly, to reach amounts between, below and above the bands.
 */
import { describe, expect, it } from 'vitest';
import { money, MoneyError } from './money';
import { bandFor, computePayslip, incomeTaxFor, resolveComponent } from './payroll';

/**
 * Out of order and part text, part number on purpose: `bandFor` has to sort by numeric value and
 * read null as no upper limit.
 */
const taxBands = [
  { fromAmount: '200.01', upTo: null, ratePercent: '30', deduction: '30' },
  { fromAmount: 0, upTo: 50, ratePercent: 0, deduction: 0 },
  { fromAmount: 50.01, upTo: 200, ratePercent: 20, deduction: 10 },
];

describe('a payslip', () => {
  it('takes leave, pension, tax and other deductions off, in this order', () => {
    // In cents: leave is 12500 * 2 / 22 = 1136, which leaves a gross of 11364. The pension base is
    // 10000 * 11364 / 12500 = 9091, and 7% of it is 636. Taxable pay is 12000 * 11364 / 12500 =
    // 10909 less 636, so 10273; 20% is 2055, less 1000 gives 1055.
    const payslip = computePayslip({
      basicSalary: '100.00',
      allowances: [{ amount: '20.00' }, { amount: '5.00', isTaxable: false }],
      deductions: [{ amount: '1.50' }],
      unpaidLeaveDays: 2,
      workingDaysInPeriod: 22,
      taxBands,
    });
    expect(payslip).toEqual({
      basicSalary: '100.00',
      allowanceTotal: '25.00',
      grossPay: '113.64',
      taxableIncome: '102.73',
      incomeTax: '10.55',
      taxBandRate: 20,
      taxBandDeduction: 10,
      pensionEmployee: '6.36',
      pensionEmployer: '10.00',
      otherDeductions: '1.50',
      deductionTotal: '18.41',
      netPay: '95.23',
      unpaidLeaveDeduction: '11.36',
    });
  });

  // More leave than working days: the deduction stops at the full pay, so gross pay ends at zero
  // and not below.
  const month = { unpaidLeaveDays: 30, workingDaysInPeriod: 22 };
  // `pensionable: false` wins over a pensionable allowance. A zero salary must not divide by zero
  // when leave is shared out. Net pay has no floor: 10 less 12 gives -2.00.
  it.each([
    [
      { basicSalary: '300', taxBands },
      {
        pensionEmployee: '21.00',
        pensionEmployer: '33.00',
        taxableIncome: '279.00',
        incomeTax: '53.70',
        taxBandRate: '30',
        netPay: '225.30',
      },
    ],
    [
      {
        basicSalary: '40',
        allowances: [{ amount: '10', isPensionable: true }],
        pensionable: false,
        taxBands,
      },
      { pensionEmployee: '0.00', pensionEmployer: '0.00', taxableIncome: '50.00', incomeTax: '0.00' },
    ],
    [
      { basicSalary: '500', ...month, taxBands },
      { unpaidLeaveDeduction: '500.00', grossPay: '0.00', taxableIncome: '0.00', netPay: '0.00' },
    ],
    [
      { basicSalary: '0', ...month, taxBands: [] },
      { netPay: '0.00', taxBandRate: '0', taxBandDeduction: '0' },
    ],
    [
      { basicSalary: '10', deductions: [{ amount: '12' }], employeePensionPercent: 'none', taxBands: [] },
      { pensionEmployee: '0.00', netPay: '-2.00' },
    ],
  ])('%# %j', (input, expected) => {
    expect(computePayslip(input)).toMatchObject(expected);
  });
});

describe('a tax schedule in whole birr', () => {
  const schedule = [
    { fromAmount: 10, upTo: 60, ratePercent: 0, deduction: 0 },
    { fromAmount: 61, upTo: 165, ratePercent: 10, deduction: 6 },
    { fromAmount: 166, upTo: 900, ratePercent: 15, deduction: 14.25 },
  ];
  // 5 lies below the first band and takes that one; 60.5 lies in a gap and takes the lower; 1000
  // lies past the last and stays in it: 150 - 14.25 = 135.75.
  it.each([
    [5, 0, 0],
    [60, 0, 0],
    [60.5, 0, 0],
    [61, 10, 0.1],
    [165.5, 10, 10.55],
    [166, 15, 10.65],
    [1000, 15, 135.75],
  ])('%d birr fall under %d %% and pay %d', (amount, rate, tax) => {
    // Money counts in hundredths, hence the factor of 100 here and on the expected tax.
    const result = incomeTaxFor(money(amount * 100), schedule);
    expect(result.band?.ratePercent).toBe(rate);
    expect(result.tax).toEqual(money(tax * 100));
  });

  it('gives a shared border to the lower band', () => {
    const touching = [
      { fromAmount: 0, upTo: 50, ratePercent: 0, deduction: 0 },
      { fromAmount: 50, upTo: null, ratePercent: 20, deduction: 0 },
    ];
    // Compares identity: the list is copied for sorting, but the band handed back is the caller's
    // own object.
    expect(bandFor(50, touching)).toBe(touching[0]);
    expect(bandFor(50, [])).toBeNull();
  });
});

// 12.5% of 3.33 is 0.41625, rounded to 0.42. An unreadable percentage counts as nothing.
it.each([
  ['PERCENT_OF_BASIC', '12.5', '800', '100.00'],
  ['PERCENT_OF_BASIC', '12.5', '3.33', '0.42'],
  ['PERCENT_OF_BASIC', 'lots', '800', '0.00'],
  ['FIXED', '750', '800', '750.00'],
])('%s %s of a salary of %s is %s', (basis, value, basicSalary, amount) => {
  const component = { code: 'HOUSE', name: 'Housing', basis, value };
  expect(resolveComponent(component, basicSalary)).toEqual({
    code: 'HOUSE',
    name: 'Housing',
    amount,
    isTaxable: true,
    isPensionable: false,
  });
});

it('does not guess a fixed amount that it cannot read', () => {
  const component = { code: 'HOUSE', name: 'Housing', basis: 'FIXED', value: 'lots' };
  expect(() => resolveComponent(component, '800')).toThrow(MoneyError);
});
