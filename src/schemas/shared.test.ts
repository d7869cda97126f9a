/*
 * Tries the common field schemas at their edges: the last value that passes, the first that fails,
 * and the exact complaints. A bare field has no path, so its messages start with a colon. Several
 * cases expect exactly one message where two rules might both object, which pins down how the
 * rules share the work.
 */
import {
  bulkIdsSchema,
  emailSchema,
  ethiopianDateSchema,
  ethiopianPhoneSchema,
  flexibleDateSchema,
  hexColorSchema,
  moneyStringSchema,
  paginationSchema,
  passwordSchema,
  percentageSchema,
  personNameSchema,
  reasonSchema,
  slugSchema,
} from './shared';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';
const PHONE = [': Enter a valid Ethiopian mobile number, for example 0912 345 678'];
const NAME = [': Use letters, spaces, apostrophes and hyphens only'];
const SLUG = [': Use lowercase letters, numbers and hyphens; it cannot start or end with a hyphen'];
const AMOUNT = [': Enter an amount like 1250.00'];

// A number may start with 251 or with 0, but not with both. Spaces, brackets and hyphens are
// removed first, and dots are not. What passes keeps its last nine digits behind +251.
reads('a phone number', ethiopianPhoneSchema, [
  ['0912 345 678', '+251912345678'],
  ['912345678', '+251912345678'],
  ['251912345678', '+251912345678'],
  [' (091) 234-5678', '+251912345678'],
  ['0712345678', '+251712345678'],
  ['0812345678', PHONE],
  ['+2510912345678', PHONE],
  ['0912.345.678', PHONE],
]);
// A missing value gets the library's message, because the schema's own one speaks only about the
// form of a text.
reads('an e-mail address', emailSchema, [
  [' Abebe@School.Example ', 'abebe@school.example'],
  ['abebe', [': Enter a valid email address']],
  [undefined, [': Invalid input: expected string, received undefined']],
]);
// The Ethiopic word space passes as part of that script. The curly apostrophe and the tab do not,
// since only the straight one and a plain space are listed.
reads('a name', personNameSchema, [
  ["O'Neil-Bekele Jr. ", "O'Neil-Bekele Jr."],
  ['ገብረ፡መድኅን', 'ገብረ፡መድኅን'],
  ['Abebe 2', NAME],
  ['O’Neil', NAME],
  ['Abebe\tBekele', NAME],
  [' A ', [': Must be at least 2 characters']],
]);
// Hyphens may stand together inside a slug but not at its ends.
reads('a slug', slugSchema, [
  ['My--School', 'my--school'],
  ['-school', SLUG],
  ['school-', SLUG],
  ['a'.repeat(64), [': Must be 63 characters or fewer']],
]);
// The final space of 'Abcdefgh1 ' is both its tenth character and its symbol, so trimming would
// break two rules. 'abc' shows that failed rules are reported together.
reads('a password', passwordSchema, [
  ['Abcdefgh1 ', 'Abcdefgh1 '],
  ['abcdefgh12', [': Must include a capital letter', ': Must include a symbol']],
  [
    'abc',
    [
      ': Must be at least 10 characters',
      ': Must include a capital letter',
      ': Must include a number',
      ': Must include a symbol',
    ],
  ],
]);
reads('a colour', hexColorSchema, [
  [' #0E5C63FF', '#0E5C63FF'],
  ['#abcd', [': Enter a colour like #0E5C63']],
]);
// 999999999.99 passes because the limit looks at the whole part only. Thirteen digits break the
// form, and the limit then stays silent, so one message is expected and not two.
reads('an amount', moneyStringSchema, [
  [' 999999999.99', '999999999.99'],
  ['-12.00', '-12.00'],
  ['007', '007'],
  ['1000000000', [': That amount is too large']],
  ['1,250.00', AMOUNT],
  ['12.', AMOUNT],
  ['9999999999999', AMOUNT],
]);
// An empty text is read as 0, not as missing.
reads('a percentage', percentageSchema, [
  ['62.5', 62.5],
  ['', 0],
  ['100.01', [': Cannot exceed 100']],
  [-0.5, [': Cannot be negative']],
]);
// 'too short' has nine characters once its spaces are gone, one below the minimum.
reads('a reason', reasonSchema, [
  ['   too short   ', [': Explain the reason in at least 10 characters']],
  ['a'.repeat(1001), [': Keep the reason under 1,000 characters']],
]);
reads('the paging of a list', paginationSchema, [
  [{}, { page: 1, limit: 20, order: 'desc' }],
  [
    { page: '3', limit: '100', search: ' a ' },
    { page: 3, limit: 100, order: 'desc', search: 'a' },
  ],
  [{ page: '0' }, ['page: Too small: expected number to be >=1']],
]);
// The limit given here, 2, also appears in the message. A bad identifier is reported by its
// position, counted from 0.
reads('a list of identifiers', bulkIdsSchema(2), [
  [[ID], [ID]],
  [[], [': Choose at least one']],
  [[ID, ID, ID], [': Do no more than 2 at a time']],
  [[ID, 'x'], ['1: Must be a valid identifier']],
]);

const DATE = [': Enter a date as YYYY-MM-DD, or DD/MM/YYYY in the Ethiopian calendar'];
// The first of month 1 in 2018 is 11 September 2025. Month 13 has a sixth day in 2015 but not in
// 2016. A date with the year first needs two digits for month and day, so '2024-1-5' fails.
reads('a date of either calendar', flexibleDateSchema, [
  [' 2026-08-25 ', new Date('2026-08-25')],
  ['2026-08-25T23:00+03:00', new Date('2026-08-25T20:00Z')],
  ['1/1/2018', new Date('2025-09-11')],
  ['1.1-2018', new Date('2025-09-11')],
  ['6/13/2015', new Date('2023-09-11')],
  ['6/13/2016', DATE],
  ['2026-02-30', DATE],
  ['2024-1-5', DATE],
  ['25 Aug 2026', DATE],
]);
// Day 31 breaks the field's range and the calendar rule at once, so the rule must run even after a
// field has failed. The year 1899 breaks only the range.
reads('an Ethiopian date', ethiopianDateSchema, [
  [
    { year: 2015, month: 13, day: 6 },
    { year: 2015, month: 13, day: 6 },
  ],
  [{ year: 2016, month: 13, day: 6 }, [': That date does not exist in the Ethiopian calendar']],
  [
    { year: 2016, month: 12, day: 31 },
    ['day: Too big: expected number to be <=30', ': That date does not exist in the Ethiopian calendar'],
  ],
  [{ year: 1899, month: 1, day: 1 }, ['year: Too small: expected number to be >=1900']],
]);
