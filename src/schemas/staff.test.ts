/*
 * Checks the staff schemas with pairs of input and expected result. The cases concentrate on rules
 * that compare two fields, on defaults that must or must not appear, and on texts that break more
 * than one rule.
 */
import {
  mailboxLocalPartSchema,
  requestLeaveSchema,
  runPayrollSchema,
  setMailboxPasswordSchema,
  taxBandSchema,
  updateStaffSchema,
} from './staff';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

// The userId is dropped without a complaint, and no default of a new record, such as a salary of
// '0', may slip in.
reads('a changed staff record', updateStaffSchema, [
  [{ userId: ID, jobTitle: ' Head ' }, { jobTitle: 'Head' }],
  [{ basicSalary: '8,000' }, ['basicSalary: Use an amount such as 8000 or 8000.50']],
]);

/**
 * Leave of a single day starts and ends on the same date, so equal dates must pass.
 */
const leave = { typeId: ID, reason: 'A wedding', startsOn: '2026-09-15' };
reads('a request for leave', requestLeaveSchema, [
  [
    { ...leave, endsOn: '2026-09-15' },
    { ...leave, endsOn: '2026-09-15' },
  ],
  [{ ...leave, endsOn: '2026-09-14' }, ['endsOn: Leave cannot end before it starts']],
]);

const month = { periodYear: 2026, periodMonth: 9 };
reads('a payroll run', runPayrollSchema, [
  [
    month,
    {
      ...month,
      employeePensionPercent: 7,
      employerPensionPercent: 11,
      workingDays: 22,
      staffIds: [],
      dryRun: false,
    },
  ],
]);

/**
 * An upper limit of null is kept. A missing start date gets the library's message, and an
 * unreadable one gets the schema's own.
 */
const band = { fromAmount: '0', upTo: null, ratePercent: 0, deduction: '0', sequence: 0 };
reads('a tax schedule', taxBandSchema, [
  [{ bands: [band] }, ['effectiveFrom: Invalid input: expected string, received undefined']],
  [
    { bands: [band], effectiveFrom: '2026-07-08' },
    { bands: [band], effectiveFrom: '2026-07-08' },
  ],
  [
    { bands: [], effectiveFrom: 'July' },
    ['bands: Too small: expected array to have >=1 items', 'effectiveFrom: Use a date such as 2026-09-15'],
  ],
]);

/**
 * 'almaz..' ends in a dot and also has two in a row, so both messages are expected. '_almaz'
 * breaks only the first rule.
 */
const FORM = ': Letters, numbers, dots, hyphens and underscores, starting and ending with a letter or number';
const DOTS = ': No two dots in a row';
reads('the name of a mailbox', mailboxLocalPartSchema, [
  [' Almaz.B ', 'almaz.b'],
  ['a', [': At least two characters']],
  ['a'.repeat(65), [': 64 characters at most']],
  ['_almaz', [FORM]],
  ['almaz..b', [DOTS]],
  ['almaz..', [FORM, DOTS]],
]);

/**
 * The old password has three characters and still passes, because the strength rules are for the
 * new one. A space at the end makes the confirmation differ.
 */
const passwords = { accountPassword: 'old', newPassword: 'Nine lives 9!', confirmPassword: 'Nine lives 9!' };
reads('a mailbox password', setMailboxPasswordSchema, [
  [passwords, passwords],
  [
    { ...passwords, accountPassword: '', confirmPassword: 'Nine lives 9! ' },
    [
      'accountPassword: Enter the password you sign in with',
      'confirmPassword: The two passwords do not match',
    ],
  ],
]);
