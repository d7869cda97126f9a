import { expect, test } from 'vitest';
import type { ChildWork } from '@/client/endpoints/portal';
import { bucketed, dueLine, fits, stateOf } from './homework';

/**
 * Months count from 0, so this is 24 November, at 17:30: half an hour after the time that due()
 * gives, which makes due(0) already late.
 */
const NOW = new Date(2026, 10, 24, 17, 30);
/** So many days from now, at five in the afternoon. */
const due = (days: number) => new Date(2026, 10, 24 + days, 17).toISOString();

/**
 * The due date doubles as the id, and only the fields these tests need are filled in, hence the
 * cast.
 */
const piece = (dueAt: string, more: Partial<ChildWork> = {}) =>
  ({ id: dueAt, dueAt, handedIn: false, isMissing: false, submission: null, ...more }) as ChildWork;
const handedIn = (more: object = {}) => ({
  handedIn: true,
  submission: { status: 'SUBMITTED', score: null, submittedAt: due(-1), isLate: false, ...more },
});

const t = (key: string, values?: object) =>
  [key.replace('work.', ''), ...Object.values(values ?? {})].join(' ');

// The cases sit on the edges: six days ahead is "thisWeek" and seven is "later", and a score of 0
// is "marked" where null is not. The flag isMissing makes work overdue before its day, and the
// line then counts the 2 days without a sign. Work that is handed in is bucketed by its due date,
// not by when it came in.
test.each<[string, ChildWork, state: string, bucket: string, line: string]>([
  ['half an hour late', piece(due(0)), 'overdue', 'overdue', 'overdueOne'],
  ['late since yesterday', piece(due(-1)), 'overdue', 'overdue', 'overdueOne'],
  ['three days late', piece(due(-3)), 'overdue', 'overdue', 'overdueDays 3'],
  ['missing before its day', piece(due(2), { isMissing: true }), 'overdue', 'overdue', 'overdueDays 2'],
  ['due tomorrow', piece(due(1)), 'todo', 'tomorrow', 'dueTomorrow 17:00'],
  ['due in six days', piece(due(6)), 'todo', 'thisWeek', 'dueOn Mon 30 Nov'],
  ['due in a week', piece(due(7)), 'todo', 'later', 'dueOn Tue 1 Dec'],
  [
    'handed in late',
    piece(due(-2), handedIn({ isLate: true }) as never),
    'handedIn',
    'earlier',
    'handedInOn Mon 23 Nov · late',
  ],
  [
    'marked with nothing',
    piece(due(0), handedIn({ status: 'GRADED', score: 0 }) as never),
    'marked',
    'today',
    'handedInOn Mon 23 Nov',
  ],
  [
    'read, but without a mark',
    piece(due(0), handedIn({ status: 'GRADED' }) as never),
    'handedIn',
    'today',
    'handedInOn Mon 23 Nov',
  ],
])('work that is %s', (_, work, state, bucket, line) => {
  expect(stateOf(work, NOW)).toBe(state);
  expect(bucketed([work], NOW)[0].bucket).toBe(bucket);
  expect(dueLine(work, NOW, t as never, 'en')).toBe(line);
});

test('what is past comes latest first, what is to come soonest first', () => {
  // Mixed on purpose, so that the order in the result can't come from the input; the pieces fall
  // into two buckets, overdue and this week.
  const work = [due(-1), due(5), due(-4), due(3)].map(day => piece(day));
  expect(bucketed(work, NOW).map(({ items }) => items.map(({ dueAt }) => dueAt))).toEqual([
    [due(-1), due(-4)],
    [due(3), due(5)],
  ]);
});

test('what is to do takes in what is overdue', () => {
  expect((['todo', 'overdue', 'handedIn'] as const).map(state => fits(state, 'todo'))).toEqual([
    true,
    true,
    false,
  ]);
});
