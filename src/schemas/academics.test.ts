/*
 * Runs the academic schemas over pairs of an input and its expected outcome. The outcome is either
 * the parsed value, with its defaults and normalised text, or the full list of complaints, each
 * written as a path and a message. Several inputs sit right at a limit, so a moved bound shows up
 * here.
 */
import {
  createClassSectionSchema,
  createSubjectSchema,
  distributeIntoClassesSchema,
  openStreamWindowSchema,
  placeInClassSchema,
  streamListSchema,
} from './academics';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';
/**
 * The same id repeated, so the 200 accepted ids also show that repeats in the list are let
 * through.
 */
const times = (count: number) => Array<string>(count).fill(ID);

// The code is trimmed and raised to capitals before its pattern is tested: ' math-1' passes as
// 'MATH-1', while the underscore of 'math_1' survives that and fails.
reads('a subject', createSubjectSchema, [
  [
    { code: ' math-1', name: 'Mathematics' },
    { code: 'MATH-1', name: 'Mathematics', category: 'ELECTIVE', periodsPerWeek: 0, isExaminable: true },
  ],
  [
    { code: 'math_1', name: 'Mathematics', periodsPerWeek: 41 },
    ['code: Use capital letters, numbers and hyphens', 'periodsPerWeek: Too big: expected number to be <=40'],
  ],
]);

const section = { branchId: ID, academicYearId: ID, gradeLevelId: ID };
reads('a class section', createClassSectionSchema, [
  [
    { ...section, section: '9 b' },
    { ...section, section: '9 B', capacity: 40 },
  ],
  [{ ...section, section: '9.b' }, ['section: Use capital letters, numbers, spaces and hyphens']],
]);

reads(
  'a placement',
  placeInClassSchema.transform(body => body.enrollmentIds.length),
  [
    [{ enrollmentIds: times(200) }, 200],
    [{ enrollmentIds: times(201) }, ['enrollmentIds: Too big: expected array to have <=200 items']],
  ],
);
reads('a distribution', distributeIntoClassesSchema, [
  [
    { enrollmentIds: [ID], sectionIds: [ID] },
    { enrollmentIds: [ID], sectionIds: [ID], strategy: 'SPREAD', balanceGender: false },
  ],
]);

const science = { code: 'NATURAL_SCIENCE', label: 'Natural science' };
// Stream codes are not raised to capitals as subject codes are, hence the complaint about the
// lower-case one.
reads('the streams', streamListSchema, [
  [{ streams: [science, science] }, { streams: [science, science] }],
  [{ streams: [science] }, ['streams: Too small: expected array to have >=2 items']],
  [
    { streams: [science, { ...science, code: 'natural_science' }] },
    ['streams.1.code: Use capitals, digits and underscores.'],
  ],
]);

const window = { academicYearId: ID, gradeLevelId: ID, opensOn: '2026-05-01', closesOn: '2026-05-20' };
reads('a choice window', openStreamWindowSchema, [
  [
    { ...window, capacities: { SOCIAL: 5000 } },
    { ...window, capacities: { SOCIAL: 5000 } },
  ],
  [
    { ...window, opensOn: ' 2026-05-01', capacities: { SOCIAL: 5001 } },
    [
      'opensOn: Invalid string: must match pattern /^\\d{4}-\\d{2}-\\d{2}$/',
      'capacities.SOCIAL: Too big: expected number to be <=5000',
    ],
  ],
]);
