/*
 * Pins down what the finance schemas accept, what they fill in and how they word a refusal. Each
 * call to reads gives a name, a schema and pairs of an input with what should come out: the parsed
 * value, or a list of "path: message" strings when the input is refused. A problem with the value
 * as a whole has an empty path, so its string starts with the colon.
 */
import {
  createFeeChargeSchema,
  createFeeStructureSchema,
  generateInvoicesSchema,
  moneySchema,
  submitReceiptSchema,
  updateFeeChargeSchema,
  updateFeeStructureSchema,
} from './finance';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

const NO_AMOUNT = [': Use an amount such as 1250 or 1250.50'];
reads('an amount', moneySchema, [
  [' 1250.5 ', '1250.5'],
  ['999999999.99', '999999999.99'],
  ...['1250.505', '-5', '1,250', '.5', '5.', '1000000000'].map((typed): [string, string[]] => [
    typed,
    NO_AMOUNT,
  ]),
]);

/**
 * The expected result spells out the defaults, so a changed default in the schema fails here.
 */
const prices = { academicYearId: ID, gradeLevelId: ID, name: 'Grade 5' };
const tuition = { category: 'TUITION', name: 'Tuition', amount: '5000' };
reads('a price list', createFeeStructureSchema, [
  [
    { ...prices, items: [tuition] },
    {
      ...prices,
      taxPercent: 0,
      currency: 'ETB',
      instalmentCount: 1,
      instalmentOffsetDays: [],
      paymentPlan: 'SEMESTER',
      items: [{ ...tuition, frequency: 'TERM', isOptional: false }],
    },
  ],
  [
    { ...prices, instalmentCount: 3, items: [] },
    [
      'instalmentCount: Invalid option: expected one of 1|2|4',
      'items: A price list with no fees on it is not a price list',
    ],
  ],
]);

/**
 * Without a count the rule assumes one instalment, so two dates are refused; a count of 2 or a
 * payment plan lets the same dates through. The first case shows that gradeLevelId is dropped
 * silently and that no defaults are filled in.
 */
const twoDates = { instalmentOffsetDays: [0, 90] };
reads('a changed price list', updateFeeStructureSchema, [
  [{ gradeLevelId: ID }, {}],
  [
    twoDates,
    ['instalmentOffsetDays: Give a date for every instalment, or none and they will be spread evenly.'],
  ],
  [
    { ...twoDates, instalmentCount: 2 },
    { ...twoDates, instalmentCount: 2 },
  ],
  [
    { ...twoDates, paymentPlan: 'MONTHLY' },
    { ...twoDates, paymentPlan: 'MONTHLY' },
  ],
]);

/**
 * Falling due on the day of issue is allowed; one day earlier is not.
 */
const run = { academicYearId: ID, termId: ID, issueDate: '2026-09-15', dueDate: '2026-09-15' };
reads('a run of invoices', generateInvoicesSchema, [
  [run, { ...run, dryRun: false, issue: true }],
  [{ ...run, dueDate: '2026-09-14' }, ['dueDate: An invoice cannot fall due before it is issued']],
]);

/**
 * The reference ' F ' is trimmed to one character before its length is checked, so it falls short
 * of two.
 */
const receipt = {
  studentId: ID,
  instalmentIds: [ID],
  method: 'CASH',
  paidOn: '2026-09-15',
  reference: 'FT26',
  institutionId: ID,
};
reads('a receipt', submitReceiptSchema, [
  [receipt, receipt],
  [
    { ...receipt, instalmentIds: [], reference: ' F ', institutionId: 'bank' },
    [
      'instalmentIds: Choose the period you are paying for',
      'reference: The bank reference is what makes this checkable',
      'institutionId: Invalid UUID',
    ],
  ],
]);

/**
 * A section is named but the audience is STUDENTS, so only the missing student list counts. '0.00'
 * is a well-formed amount and fails on the later check that it is above zero.
 */
const trip = { academicYearId: ID, name: 'Trip to Lalibela', amount: '350', dueDate: '2026-10-01' };
reads('a charge', createFeeChargeSchema, [
  [
    trip,
    {
      ...trip,
      category: 'OTHER',
      audience: 'SCHOOL',
      gradeLevelIds: [],
      sectionIds: [],
      studentIds: [],
      send: false,
    },
  ],
  [
    { ...trip, amount: '0.00', audience: 'STUDENTS', sectionIds: [ID] },
    ['amount: The amount must be more than zero', 'studentIds: Choose at least one student'],
  ],
]);
reads('a changed charge', updateFeeChargeSchema, [
  [{ sectionIds: [] }, { sectionIds: [] }],
  [{ audience: 'SECTIONS' }, ['sectionIds: Choose at least one class']],
]);
