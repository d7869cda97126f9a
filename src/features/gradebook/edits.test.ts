/*
 * Checks the path of a typed mark: which lines count as changed, how they become scores to send,
 * which ones are refused, and what remains once a save is confirmed. Small builders make the saved
 * rows and typed lines that the cases compare.
 */
import { expect, test } from 'vitest';
import { changedLines, makeEdits, NotAMark, scoresToSend, type Line } from './edits';
import type { MarkRow, Score } from './markGrid';

/**
 * Without a score the pupil has no entry at all; otherwise the given fields are laid over an
 * unmarked score under "quiz", the assessment id that the tests ask for.
 */
const row = (studentId: string, score?: Partial<Score>): MarkRow => ({
  studentId,
  name: `Pupil ${studentId}`,
  studentNumber: '',
  scores: score ? { quiz: { score: null, isAbsent: false, isExempt: false, ...score } } : {},
  result: null,
});

const typed = (value: string): Line => ({ value, absent: false });

// Both sides are compared as texts after trimming what was typed, so "12.5" differs from "12.50",
// and a saved 0 reads as "0" and differs from nothing. An exemption outweighs any difference.
test.each<[string, Partial<Score> | undefined, Line, boolean]>([
  ['another mark', { score: '12' }, typed('13'), true],
  ['the saved mark with blanks around it', { score: '12' }, typed(' 12 '), false],
  ['the saved mark written otherwise', { score: '12.50' }, typed('12.5'), true],
  ['0 over nothing', undefined, typed('0'), true],
  ['nothing over 0', { score: 0 }, typed(''), true],
  ['absent over nothing', undefined, { value: '', absent: true }, true],
  ['present again', { isAbsent: true }, typed(''), true],
  ['a mark of somebody exempted meanwhile', { isExempt: true }, typed('12'), false],
])('%s: whether it is a change', (_, saved, line, isChange) => {
  expect(changedLines(new Map([['a', line]]), [row('a', saved)], 'quiz').size).toBe(isChange ? 1 : 0);
});

test('the mark of a pupil who has left the class holds up nobody else’s', () => {
  const lines = new Map([
    ['a', typed('12')],
    ['gone', typed('13')],
  ]);
  expect([...changedLines(lines, [row('a')], 'quiz').keys()]).toEqual(['a']);
});

// A comma serves as the decimal sign, and 20 passes because only a score above the maximum is too
// high. Nothing typed is sent as null, which keeps it apart from a real 0.
test.each<[Line, number | null]>([
  [typed('7,5'), 7.5],
  [typed(' 20 '), 20],
  [typed('0'), 0],
  [typed('.5'), 0.5],
  [typed(''), null],
  [{ value: '', absent: true }, null],
])('sends %j as %j', (line, score) => {
  expect(scoresToSend(new Map([['a', line]]), [row('a')], { maxScore: '20.00' })).toEqual([
    { studentId: 'a', score, isAbsent: line.absent },
  ]);
});

test.each([
  ['-1', 'marks.notANumber', { name: 'Pupil a', value: '-1' }],
  ['1,5,5', 'marks.notANumber', { name: 'Pupil a', value: '1,5,5' }],
  ['1e1', 'marks.notANumber', { name: 'Pupil a', value: '1e1' }],
  ['25,0', 'marks.tooHigh', { name: 'Pupil a', score: 25, max: '20.00' }],
])('refuses %j', (value, reason, details) => {
  // The lines and the rows are in different orders on purpose. Line "b" is fine, "a" is the first
  // bad one typed, and "c" is bad too but comes later; the error must name "a" although "c" leads
  // the rows.
  const lines = new Map([
    ['b', typed('9')],
    ['a', typed(value)],
    ['c', typed('wrong too')],
  ]);
  // Wrapped in a function because `toThrow` has to make the call itself; each of the two
  // expectations runs it afresh.
  const send = () => scoresToSend(lines, [row('c'), row('a'), row('b')], { maxScore: '20.00' });
  expect(send).toThrow(NotAMark);
  expect(send).toThrow(
    expect.objectContaining({ reason, studentId: 'a', details: expect.objectContaining(details) }),
  );
});

test('forgets what was saved, and keeps what was typed since', () => {
  const edits = makeEdits();
  edits.set('a', typed('1'));
  edits.set('b', typed('2'));
  // Each `set` replaces the map rather than altering it, so this keeps "1" and "2" while editing
  // goes on. On confirming, "a" is unchanged and goes, "b" now says "22" and stays, and "c" was
  // never sent.
  const sent = edits.lines();
  edits.set('b', typed('22'));
  edits.set('c', typed('3'));
  edits.confirm(sent);
  expect([...edits.lines().keys()]).toEqual(['b', 'c']);
});
