/*
 * Checks how typed marks are read, refused and compared, on plain objects and without rendering or
 * requests.
 */
import { expect, it } from 'vitest';
import { hasAnswer, isSlip, proposed, type AppealMark, type MarkAppeal } from './appeal';

/**
 * Each mark is out of 20, and only its id and score vary.
 */
const mark = (scoreId: string, score: string | null): AppealMark => ({
  scoreId,
  score,
  assessment: { title: 'Test', type: 'TEST', maxScore: '20' },
  yours: true,
  pending: null,
  isAbsent: false,
  isExempt: false,
});
/**
 * A decimal score, no score and a score of 0 are the cases where "the same as now" could go wrong.
 * The expected columns further down follow this order.
 */
const marks = [mark('a', '12.50'), mark('b', null), mark('c', '0')];

it('proposes what was typed, 0 included, and leaves out what is blank', () => {
  expect(proposed(marks, { a: '13,5', b: '0', c: ' ' })).toEqual([
    { scoreId: 'a', toScore: 13.5 },
    { scoreId: 'b', toScore: 0 },
  ]);
});

// The text 12.5 is a slip only for 12.50, because the comparison is by number. A 0 is new for the
// first two marks but changes nothing for the third.
it.each([
  ['12.5', true, false, false],
  ['20,5', true, true, true],
  ['-1', true, true, true],
  ['ten', true, true, true],
  ['0', false, false, true],
  ['20', false, false, false],
  [' ', false, false, false],
])('knows where %j can’t take the place of 12.50, of no mark and of 0', (text, ...slips) => {
  expect(marks.map(held => isSlip(held, { [held.scoreId]: text }))).toEqual(slips);
});

it.each([
  { response: 'You were right.', toScore: '17.0', isHeld: true },
  { response: 'You were right.', toScore: '18', isHeld: false },
  { response: 'You were right!', toScore: '17', isHeld: false },
])('knows an answer by its words and marks: $response $toScore', ({ response, toScore, isHeld }) => {
  // The cast is enough because hasAnswer reads only these three fields. 17.0 and 17 count as the
  // same mark.
  const held = { status: 'UPHELD', response, corrections: [{ toScore }] } as MarkAppeal;
  const corrections = [{ scoreId: 'a', toScore: 17 }];
  expect(hasAnswer(held, { decision: 'UPHELD', response: 'You were right.', corrections })).toBe(isHeld);
});
