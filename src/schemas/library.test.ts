/*
 * Tables of cases for the library schemas, run by reads: each pairs an input with its parsed
 * result or with its messages. They dwell on what is trimmed, what null means and which defaults
 * appear.
 */
import {
  issueLoanSchema,
  libraryChargeSchema,
  libraryDecisionSchema,
  libraryPolicySchema,
  libraryRequestSchema,
  returnLoansSchema,
  updateCopySchema,
  updateLibraryItemSchema,
} from './library';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

// copies is dropped, and defaults such as language do not appear in the result. null passes for
// subtitle and summary but not for title.
reads('a changed title', updateLibraryItemSchema, [
  [
    { title: ' Fikir ', subtitle: null, summary: null, copies: 3 },
    { title: 'Fikir', subtitle: null, summary: null },
  ],
  [{ title: null }, ['title: Invalid input: expected string, received null']],
  [{ digitalUrl: 'javascript:alert(1)' }, ['digitalUrl: Invalid URL']],
]);
// null survives parsing, so it stays distinct from a place that was not sent.
reads('a moved copy', updateCopySchema, [
  [
    { section: null, shelf: ' 4 ' },
    { section: null, shelf: '4' },
  ],
]);

const COPY = 'copyId: Name the copy by its id or by its accession number';
const BORROWER = 'studentId: A loan belongs to a student or to a member of staff';
// A null borrower counts as none. The last two inputs fail both rules from opposite sides: first
// two names for the copy and no borrower, then a blank accession number and two borrowers.
reads('a loan', issueLoanSchema, [
  [
    { accessionNumber: ' B-12 ', copyId: undefined, studentId: ID, staffUserId: null },
    { accessionNumber: 'B-12', studentId: ID, staffUserId: null },
  ],
  [{ accessionNumber: 'B-12', copyId: ID }, [COPY, BORROWER]],
  [{ accessionNumber: ' ', studentId: ID, staffUserId: ID }, [COPY, BORROWER]],
]);

reads('several books back', returnLoansSchema, [[{ loanIds: [] }, ['loanIds: Choose at least one']]]);

// Taking and returning a book on the same day is allowed.
reads('a wish for a book', libraryRequestSchema, [
  [
    { requestedFrom: '2026-09-15', requestedUntil: '2026-09-15' },
    { requestedFrom: '2026-09-15', requestedUntil: '2026-09-15' },
  ],
  [
    { requestedFrom: '2026-09-15', requestedUntil: '2026-09-14' },
    ['requestedUntil: The day you bring it back cannot be before the day you take it.'],
  ],
]);
// ' no ' is trimmed to two characters, one short of the minimum.
reads('the answer to it', libraryDecisionSchema, [
  [{ decision: 'APPROVED' }, { decision: 'APPROVED' }],
  [{ decision: 'DECLINED', note: ' no ' }, ['note: Say why, in a few words. The borrower is shown it.']],
]);

const AMOUNT = ['amount: Use an amount such as 350 or 350.50'];
// Nine digits before the point pass and ten do not; the amount stays text. The return type is
// needed because map would otherwise infer loose arrays instead of pairs.
reads('a charge', libraryChargeSchema, [
  [{ amount: ' 999999999.50' }, { amount: '999999999.50' }],
  ...['1000000000', '3.505', '.5', '5.', '-5', '1,250'].map((amount): [unknown, unknown] => [
    { amount },
    AMOUNT,
  ]),
]);

const rules = {
  studentLoanDays: 14,
  staffLoanDays: 30,
  studentLoanLimit: 3,
  staffLoanLimit: 10,
  maxRenewals: 0,
  reservationHoldDays: 3,
};
// The zero must not be overwritten by the default of 2, and no fine field may turn up in the
// result when none was sent.
reads('the lending rules, without touching the fines,', libraryPolicySchema, [
  [{ maxRenewals: 0 }, rules],
  [
    { ...rules, finePerDay: '0.50', reservationHoldDays: 0 },
    ['reservationHoldDays: Too small: expected number to be >=1'],
  ],
]);
