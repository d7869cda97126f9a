/*
 * Pins down the rules for paging, for choosing a term, for describing a login and for reading
 * numbers and invoice states. The cases sit mostly at the edges: a last page that is exactly full,
 * a day between two terms, a login that was never used.
 */
import { describe, expect, it } from 'vitest';
import { asNumber, currentTerm, invoiceStatusLabel, loginStatusLine, nextPage } from '@/ui/lists';

it.each([
  [1, 60, 2],
  [2, 60, 3],
  [3, 60, undefined],
  [2, 50, undefined],
  [1, 0, undefined],
])('after page %s of %s records comes page %s', (page, total, next) => {
  // The items are empty in each case, so the answer has to come from the counts: after page 2, 50
  // records are used up, which leaves some of 60 but none of 50.
  expect(nextPage({ items: [], page, pageSize: 25, total })).toBe(next);
});

// A term still counts on its last day. Between two terms the coming one is expected, before them
// all the first, and after them all the last.
describe('the term an office screen opens on', () => {
  const first = { startsOn: '2025-09-11', endsOn: '2026-01-20' };
  // These dates carry a time and a zone, unlike those of the first term: both forms have to be
  // understood.
  const second = { startsOn: '2026-02-02T00:00:00Z', endsOn: '2026-06-30T00:00:00Z' };
  it.each([
    ['2025-08-01', first],
    ['2026-01-20', first],
    ['2026-01-25', second],
    ['2026-07-15', second],
  ])('on %s', (day, term) => {
    // The later term is put first, so the result can't lean on the order of the list. A time
    // without a zone is read as local, and noon keeps clear of the day's edges.
    expect(currentTerm([second, first], new Date(`${day}T12:00`))).toBe(term);
  });
  it('is the earlier in the list of two that both run, and none without terms', () => {
    // Months count from 0 here, so 10 is November. The copy has equal fields but is another
    // object, and toBe tells the two apart.
    expect(currentTerm([first, { ...first }], new Date(2025, 10, 1))).toBe(first);
    expect(currentTerm(undefined)).toBeUndefined();
  });
});

it('says how a login stands', () => {
  const login = { hasLogin: true, active: true, lastSignedInAt: '2025-03-03' };
  const line = (record: typeof login | null) => loginStatusLine(record, instant => `on ${instant}`);
  expect(line(null)).toBe('No login yet');
  expect(line({ ...login, hasLogin: false })).toBe('No login yet');
  expect(line({ ...login, active: false })).toBe('Login switched off');
  expect(line(login)).toBe('Signed in on 2025-03-03');
  expect(line({ ...login, lastSignedInAt: '' })).toBe('Login issued, not used yet');
});

it('reads the server’s numbers and invoice states', () => {
  expect(['12.50', null, '', 3].map(asNumber)).toEqual([12.5, 0, 0, 3]);
  expect(asNumber('abc')).toBeNaN();
  expect(['ISSUED', 'PENDING_REVIEW'].map(invoiceStatusLabel)).toEqual(['Unpaid', 'Pending review']);
});
