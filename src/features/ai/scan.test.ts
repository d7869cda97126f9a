/*
 * Checks the text that markOf gives for a row, by laying the few fields of each case over one
 * plain row.
 */
import { expect, test } from 'vitest';
import { markOf, type ScanRow } from './scan';

/**
 * Undecided, and read as 18. It has no conflictResolution, so existingScore counts only where a
 * case sets both.
 */
const read = {
  finalStatus: null,
  finalScore: null,
  absentMarked: false,
  parsedScore: 18,
  scoreAsWritten: '18',
};

test.each([
  ['as it was read', {}, '18'],
  ['that is no mark', { parsedScore: null, scoreAsWritten: '200' }, '200'],
  ['without anything', { parsedScore: null, scoreAsWritten: null }, '—'],
  ['read as absent', { absentMarked: true }, 'absent'],
  ['corrected to another mark', { finalStatus: 'SCORED', finalScore: 0 }, '0'],
  ['read as absent, corrected to a mark', { absentMarked: true, finalStatus: 'SCORED', finalScore: 7 }, '7'],
  ['corrected to absent', { finalStatus: 'ABSENT' }, 'absent'],
  [
    'whose pupil keeps an earlier mark',
    { finalStatus: 'SCORED', finalScore: 18, existingScore: 12, conflictResolution: 'KEEP_EXISTING' },
    '12',
  ],
  ['corrected to blank', { finalStatus: 'BLANK' }, '—'],
] satisfies [string, Partial<ScanRow>, string][])('a row %s', (_, row, mark) => {
  // The cast is needed because id, flag and other required fields are absent; markOf reads none of
  // them.
  expect(markOf({ ...read, ...row } as ScanRow)).toBe(mark);
});
