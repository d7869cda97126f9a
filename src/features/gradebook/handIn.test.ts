import { expect, test } from 'vitest';
import { handInGroups, unmarkedKinds, withoutSubject, type PupilReadiness } from './handIn';
import type { MarkGrid } from './markGrid';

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
  const pupil = (name: string, rest: Partial<PupilReadiness>): PupilReadiness => ({
    enrollmentId: name,
    name,
    status: null,
    missing: [],
    ...rest,
  });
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

test('tells which kinds of work count and have no marks yet', () => {
  const quizMarked = {
    assessments: [
      { id: 'quiz', type: 'QUIZ' },
      { id: 'test', type: 'TEST' },
    ],
    rows: [{ scores: {} }, { scores: { quiz: { score: 0 }, test: { score: null, isAbsent: true } } }],
  };
  const kinds = (...counted: string[]) =>
    unmarkedKinds({
      ...quizMarked,
      scheme: counted.length ? { components: counted.map(type => ({ type })) } : null,
    } as unknown as MarkGrid);
  expect(kinds('QUIZ')).toEqual([]);
  expect(kinds('QUIZ', 'TEST', 'PROJECT')).toEqual(['TEST', 'PROJECT']);
  // The teacher has set no weighting.
  expect(kinds()).toEqual(['FINAL_EXAM']);
});
