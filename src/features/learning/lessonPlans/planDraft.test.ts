import { expect, it } from 'vitest';
import { mondayOf } from './planDraft';

it.each([
  ['2026-03-09', '2026-03-09'],
  ['2026-03-11', '2026-03-09'],
  ['2026-03-15', '2026-03-09'],
  ['2026-03-01', '2026-02-23'],
  ['2027-01-01', '2026-12-28'],
])('%s belongs to the week of %s', (day, monday) => {
  expect(mondayOf(day)).toBe(monday);
});
