/*
 * Checks how readiness is sorted into groups, how a subject's name is taken off a label, and how
 * work without marks is found.
 */
import { expect, test } from 'vitest';
import { handInGroups, unmarkedWork, withoutSubject, type PupilReadiness } from './handIn';
import type { MarkGrid } from './markGrid';

// The head ends at the first separator. "Mathematics-Quiz: algebra" therefore keeps its colon,
// while "Home-Economics" is cut to "Home", doesn't match the subject and leaves the label whole. A
// line break after the separator, or no text there, also leaves it whole.
test.each([
  ['Mathematics — Quiz 2', 'Mathematics', 'Quiz 2'],
  ['mathematics: Test 1', ' Mathematics ', 'Test 1'],
  ['Mathematics-Quiz: algebra', 'Mathematics', 'Quiz: algebra'],
  ['Physics - Lab report', 'Mathematics', 'Physics - Lab report'],
  ['Home-Economics - Quiz 1', 'Home-Economics', 'Home-Economics - Quiz 1'],
  ['Mathematics —\nQuiz 2', 'Mathematics', 'Mathematics —\nQuiz 2'],
  ['Mathematics —', 'Mathematics', 'Mathematics —'],
  [' — Quiz 2', '', ' — Quiz 2'],
])('the label %j of the subject %j reads %j', (label, subject, shown) => {
  expect(withoutSubject(label, subject)).toBe(shown);
});

test('splits pupils into ready, missing and handed in', () => {
  // The name doubles as the enrollment id; the defaults describe a pupil with no result and
  // nothing missing.
  const pupil = (name: string, rest: Partial<PupilReadiness>): PupilReadiness => ({
    enrollmentId: name,
    name,
    status: null,
    missing: [],
    ...rest,
  });
  // Status is looked at first, so "reopened" counts as handed in despite its missing quiz. For
  // "nothing left" the empty `work` stands before `missing`, which makes the pupil ready. The
  // entry about the uncomputed result never holds anybody back.
  const groups = handInGroups(
    [
      pupil('only uncomputed', { missing: ['Result not computed yet'] }),
      pupil('nothing left', { status: 'DRAFT', work: [], missing: ['Mathematics — Quiz 1'] }),
      pupil('one quiz', { missing: ['Result not computed yet', 'Mathematics — Quiz 1'] }),
      pupil('reopened', { status: 'CORRECTION_PENDING', missing: ['Mathematics — Quiz 1'] }),
      pupil('with the office', { status: 'SUBMITTED' }),
    ],
    'Mathematics',
  );
  expect(groups.ready.map(({ name }) => name)).toEqual(['only uncomputed', 'nothing left']);
  expect(groups.missing.map(({ pupil: { name }, work }) => [name, work])).toEqual([['one quiz', ['Quiz 1']]]);
  expect(groups.handedIn.map(({ name }) => name)).toEqual(['reopened', 'with the office']);
});

test('tells which work counts and has no marks yet, and which kinds were never set', () => {
  // Quiz 1 counts as marked because a score of 0 is a mark. Test 1 has only an absence with a null
  // score, and Quiz 2 has no entry, so both are unmarked. The cast allows a grid with just the
  // fields that are read.
  const unmarked = (...counted: string[]) =>
    unmarkedWork({
      assessments: [
        { id: 'first', type: 'QUIZ', title: 'Quiz 1' },
        { id: 'second', type: 'QUIZ', title: 'Quiz 2' },
        { id: 'test', type: 'TEST', title: 'Test 1' },
      ],
      rows: [{ scores: {} }, { scores: { first: { score: 0 }, test: { score: null, isAbsent: true } } }],
      scheme: counted.length ? { components: counted.map(type => ({ type })) } : null,
    } as unknown as MarkGrid);
  expect(unmarked('QUIZ')).toEqual(['Quiz 2']);
  // Test 1 is named by its title because it was set; no midterm was, so its kind is named instead.
  // Quiz 2 is left out, as quizzes carry no weight here.
  expect(unmarked('TEST', 'MIDTERM_EXAM')).toEqual(['Test 1', 'Midterm']);
  // The teacher has set no weighting.
  expect(unmarked()).toEqual(['Quiz 2', 'Test 1', 'Final exam']);
});
