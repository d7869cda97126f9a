/*
 * Checks the rules of ticking by tapping through short lists and reading back what `selectedOf`
 * returns. The first table replays taps from an empty set; the second ticks two months, then hands
 * over a changed list, for which the ticks must count for nothing.
 */
import { expect, test } from 'vitest';
import { NO_TICKS, selectedOf, toggled, type FeePeriod } from './period';

const period = (id: string, more: Partial<FeePeriod> = {}): FeePeriod => ({
  id,
  label: id,
  status: 'UNPAID',
  plan: 'MONTHLY',
  academicYear: { id: 'this', label: '2019 E.C.' },
  term: null,
  dueDate: '2026-10-01',
  amount: '100.00',
  remaining: '100.00',
  ...more,
});
const annual = (id: string, year = 'this') =>
  period(id, { plan: 'ANNUAL', academicYear: { id: year, label: year } });
const months = ['a', 'b', 'c', 'd'].map(id => period(id));
const trip = period('trip', { charge: true });

// Taps and ticks are ids parted by spaces. In 'd a', d ticks all four months; a is then ticked
// itself, so the list is cut before it and none are left.
test.each<[string, FeePeriod[], taps: string, ticked: string]>([
  ['a fee ticks all before it', months, 'c', 'a b c'],
  ['a ticked fee unticks itself and what follows', months, 'c b', 'a'],
  ['the first fee unticks all', months, 'd a', ''],
  [
    'what is being checked takes no place',
    [months[0], period('x', { status: 'PENDING' }), months[1], months[2]],
    'b x',
    'a b',
  ],
  [
    'annual fees of a year go together',
    [months[0], annual('y1'), annual('y2'), annual('z', 'next')],
    'y1',
    'a y1 y2',
  ],
  ['and are unticked together', [months[0], annual('y1'), annual('y2'), annual('z', 'next')], 'z y2', 'a'],
  ['an extra payment is free', [months[0], trip, months[1]], 'trip b trip trip', 'a b trip'],
])('%s', (_, periods, taps, ticked) => {
  const ticks = taps.split(' ').reduce(
    (now, id) =>
      toggled(
        periods,
        now,
        periods.find(each => each.id === id)!,
      ),
    NO_TICKS,
  );
  expect(
    selectedOf(periods, ticks)
      .map(({ id }) => id)
      .join(' '),
  ).toBe(ticked);
});

test.each<[string, after: FeePeriod[]]>([
  ['is paid by somebody else', [period('a', { status: 'PENDING' }), ...months.slice(1)]],
  ['is owed again before them', [period('refused'), ...months]],
])('ticks go and never move on to the next period when one %s', (_, after) => {
  // Ticks a and b. Once a is pending, the first two fees owed are b and c; c has no tick, so
  // nothing is selected.
  const ticks = toggled(months, NO_TICKS, months[1]);
  expect(selectedOf(after, ticks)).toEqual([]);
  // The trip is not in this list, so its single tick is counted as a fee. The first fee owed has
  // another id, and the selection stays empty.
  expect(selectedOf(after, toggled(after, ticks, trip))).toEqual([]);
});
