/*
 * Checks how typed homework and quizzes become what is sent: defaults for unusable numbers, tidied
 * file endings, and fields left out where the way of handing in has no use for them.
 */
import { expect, it } from 'vitest';
import { homeworkToSend, NEW_HOMEWORK, NEW_QUIZ, quizToSend } from './work';

/**
 * NEW_HOMEWORK has no due date, and homeworkToSend requires one, so it is filled in here.
 */
const typed = { ...NEW_HOMEWORK, title: ' Fractions ', dueAt: '2026-12-01T14:00:00.000Z' };

it.each([
  [
    'as the sheet proposes it',
    {},
    { title: 'Fractions', maxScore: 20, maxFiles: 3, allowedFileTypes: [], maxWords: undefined },
  ],
  [
    'with numbers that are none, and endings as people write them',
    { maxScore: 'ten', maxFiles: '0', maxWords: '0', fileTypes: ' .PDF, docx  jpg,' },
    { maxScore: 20, maxFiles: 3, maxWords: undefined, allowedFileTypes: ['pdf', 'docx', 'jpg'] },
  ],
  [
    'on paper, without what was typed before that was chosen',
    { submissionKind: 'ON_PAPER', maxWords: '300', maxFiles: '2', fileTypes: 'pdf' } as const,
    { maxWords: undefined, maxFiles: undefined, allowedFileTypes: undefined },
  ],
  ['as text', { submissionKind: 'TEXT', maxWords: '300' } as const, { maxWords: 300, maxFiles: undefined }],
])('homework is sent %s', (_, change, sent) => {
  expect(homeworkToSend({ ...typed, ...change })).toEqual(expect.objectContaining(clean(sent)));
  // An undefined in a case means that the field must be missing altogether. The comparison above
  // cannot show this, since `clean` has removed those entries, so the key itself is looked for.
  for (const [field, value] of Object.entries(sent)) {
    if (value === undefined) expect(homeworkToSend({ ...typed, ...change })).not.toHaveProperty(field);
  }
});

/**
 * Defined below its use, which works because the test bodies run after the whole module has been
 * evaluated.
 */
const clean = (record: object) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined));

// A typed 0 gives the same as the untouched form: no time limit, one attempt and a pass mark of
// 50.
it.each([
  [{}, { timeLimitMinutes: null, maxAttempts: 1, passMarkPercent: 50 }],
  [
    { timeLimit: '0', attempts: '0', passMark: '0' },
    { timeLimitMinutes: null, maxAttempts: 1, passMarkPercent: 50 },
  ],
  [
    { timeLimit: '15', attempts: '2', passMark: '60' },
    { timeLimitMinutes: 15, maxAttempts: 2, passMarkPercent: 60 },
  ],
])('a quiz typed as %o', (change, sent) => {
  expect(quizToSend({ ...NEW_QUIZ, ...change })).toMatchObject(sent);
});
