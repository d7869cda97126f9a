/*
 * Checks how a class's cards are summed up: its stage, the subjects that hold it up, the subjects
 * to check, and the texts for figures and marks. Two builders make complete cards and results, and
 * each case overrides only the fields it is about.
 */
import { expect, test } from 'vitest';
import type { GradeStatus } from '@/domain/academic';
import {
  cardDetail,
  classFigures,
  markDetail,
  stageOf,
  subjectStages,
  subjectsToCheck,
  waitingOn,
  type SubjectResult,
  type TermReportCard,
} from './classResults';

/**
 * The name serves as the subject's id too, so results built with the same name on different cards
 * are grouped as one subject.
 */
const result = (name: string, status: GradeStatus, rest: Partial<SubjectResult> = {}): SubjectResult => ({
  id: `${name} ${status}`,
  subjectId: name,
  subject: { name },
  teacherId: null,
  teacher: null,
  status,
  returnNote: null,
  continuousPercent: null,
  examinationPercent: null,
  finalPercent: 70,
  letter: 'B-',
  ...rest,
});

const card = (status: GradeStatus, rest: Partial<TermReportCard> = {}): TermReportCard => ({
  id: status,
  enrollmentId: 'enrolment',
  studentId: 'pupil',
  status,
  averagePercent: 70,
  gpa: 2.7,
  classRank: null,
  subjectsPassed: 6,
  subjectsFailed: 0,
  subjectsTotal: 7,
  attendanceTotal: 48,
  attendancePercent: 95,
  ...rest,
});

// An empty class, a reopened card and a status outside the chain all stand at rank 0, which is
// DRAFT.
test.each<[GradeStatus[], string]>([
  [[], 'DRAFT'],
  [['PUBLISHED', 'DRAFT'], 'DRAFT'],
  [['PUBLISHED', 'APPROVED', 'SUBMITTED'], 'SUBMITTED'],
  [['APPROVED', 'CORRECTION_PENDING'], 'DRAFT'],
  [['APPROVED', 'HELD' as GradeStatus], 'DRAFT'],
  [['PUBLISHED'], 'PUBLISHED'],
])('a class with the cards %j stands at %s', (statuses, stage) => {
  expect(stageOf(statuses.map(status => card(status))).status).toBe(stage);
});

test('names the subjects that hold the class up', () => {
  const stages = subjectStages([
    card('DRAFT', { subjects: [result('Physics', 'APPROVED'), result('History', 'DRAFT')] }),
    card('DRAFT', { subjects: [result('Physics', 'CORRECTION_PENDING'), result('Art', 'SUBMITTED')] }),
    card('DRAFT', { subjects: undefined }),
  ]);
  // Physics is approved on one card (2) but pending correction on another (0), so it ranks 0 and
  // ties with History, which comes first by name. The card without subjects adds nothing.
  expect(stages.map(({ name, rank }) => [name, rank])).toEqual([
    ['History', 0],
    ['Physics', 0],
    ['Art', 1],
  ]);
  expect(waitingOn(stages, '')).toBe('Waiting on History, Physics');
  // The first two stages both have rank 0, so neither is behind the other.
  expect(waitingOn(stages.slice(0, 2), '')).toBe('Every subject is at the same stage.');
  expect(waitingOn(stages.slice(0, 2), 'No results yet: Art')).toBe('No results yet: Art');
});

test('offers the subjects with something to check, those with the most first', () => {
  const subjects = subjectsToCheck([
    card('DRAFT', {
      student: { firstName: 'Sara', lastName: 'Alemu', studentNumber: '' },
      subjects: [
        result('Art', 'DRAFT', { returnNote: 'Look again.' }),
        result('Physics', 'SUBMITTED'),
        result('History', 'DRAFT'),
      ],
    }),
    card('DRAFT', {
      student: { firstName: 'Abel', lastName: 'Haile', studentNumber: '' },
      subjects: [result('Physics', 'APPROVED', { returnNote: 'Look again.' })],
    }),
  ]);
  // History is left out, since a draft without a note was never sent back. The note on the
  // approved Physics result doesn't count as returned either.
  expect(subjects.map(({ name, waiting, returned }) => [name, waiting, returned])).toEqual([
    ['Physics', 1, 0],
    ['Art', 0, 1],
  ]);
  expect(subjects[0].results.map(({ card: { student } }) => student?.firstName)).toEqual(['Abel', 'Sara']);
});

test('writes figures as they are read, whether they come as numbers or as texts', () => {
  // The average is (70 + 75.005) / 2 = 72.5025, rounded to 72.5, while the highest is not rounded.
  expect(
    classFigures([
      card('DRAFT', { averagePercent: '70.00' }),
      card('DRAFT', { averagePercent: 75.005, subjectsFailed: 1 }),
    ]),
  ).toEqual({ average: '72.5%', highest: '75.005%', passedAll: '1/2' });
  expect(cardDetail(card('DRAFT', { attendanceTotal: 0, averagePercent: '68.5' }))).toBe(
    '68.50% · GPA 2.70 · 6/7 passed · Attendance not marked',
  );
  // A mark of 0 is written out, and only null becomes a dash.
  expect(markDetail(result('Art', 'DRAFT', { continuousPercent: 0, returnNote: 'Look again.' }))).toBe(
    'Coursework 0.0% · Exam — · Final 70.0% B-\nSent back: Look again.',
  );
});
