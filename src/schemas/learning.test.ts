/*
 * Tables of cases for the learning schemas. Each call of reads gets a name, a schema and pairs: an
 * input, then either the parsed result or the list of messages, written as path, colon, message.
 */
import {
  createAssignmentSchema,
  learningResourceSchema,
  quizQuestionSchema,
  submitAssignmentSchema,
  updateCourseUnitSchema,
} from './learning';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

// null counts as a change and is kept. sequence is not part of this schema and is stripped, so the
// second body ends up empty; the message concerns the whole record, hence nothing before its
// colon.
reads('a changed chapter', updateCourseUnitSchema, [
  [
    { description: null, startsOn: null },
    { description: null, startsOn: null },
  ],
  [{ sequence: 3 }, [': Change at least one thing']],
]);

const note = { title: 'Summary', kind: 'TEXT' };
const ONE = ['kind: Give the resource a file, a link or some text — one of the three'];
// An empty body still counts as the one thing given, since the rule asks for a string and not for
// content. None and two fail with the same message.
reads('a resource', learningResourceSchema, [
  [
    { ...note, body: '', url: null },
    { ...note, body: '', url: null, isPublished: false },
  ],
  [note, ONE],
  [{ ...note, fileId: ID, url: 'https://a.example' }, ONE],
]);

const homework = { title: 'Fractions', assignedOn: '2026-09-15', dueAt: '2026-09-18T14:00:00.000Z' };
// 'PDF' passes because it is lowered before the pattern is tried; '.pdf' fails on its dot. The
// first case also pins down every default.
reads('an assignment', createAssignmentSchema, [
  [
    { ...homework, allowedFileTypes: ['PDF'] },
    {
      ...homework,
      attachmentFileIds: [],
      kind: 'HOMEWORK',
      isGroupWork: false,
      maxScore: 100,
      allowsLate: true,
      submissionKind: 'TEXT_OR_FILE',
      allowedFileTypes: ['pdf'],
      maxFiles: 3,
    },
  ],
  [
    { ...homework, maxScore: 0, allowedFileTypes: ['.pdf'] },
    [
      'maxScore: Too small: expected number to be >=0.01',
      'allowedFileTypes.0: Use a file extension such as pdf or jpg',
    ],
  ],
]);

// Two spaces are trimmed to nothing, so that body counts as missing.
reads('a hand-in', submitAssignmentSchema, [
  [{ fileIds: [ID] }, { fileIds: [ID] }],
  [{ body: '  ' }, ['body: Write something, attach a file or give a link before handing it in']],
  [{ linkUrl: 'a.example' }, ['linkUrl: Give the whole address, starting with https://']],
]);

/**
 * One option is made for each flag, with its index as both label and sequence.
 */
const question = (kind: string, ...correct: boolean[]) => ({
  kind,
  prompt: '2 + 2?',
  options: correct.map((isCorrect, sequence) => ({ label: `${sequence}`, isCorrect, sequence })),
});
/**
 * What parsing adds to a question built above.
 */
const filled = { points: 1, sequence: 0, acceptedAnswers: [] };
// The rules do not stop at the first failure: a single wrong option earns two messages.
reads('a question', quizQuestionSchema, [
  [question('MULTIPLE_CHOICE', true, false), { ...question('MULTIPLE_CHOICE', true, false), ...filled }],
  [question('MULTIPLE_ANSWER', true, true), { ...question('MULTIPLE_ANSWER', true, true), ...filled }],
  [
    question('MULTIPLE_CHOICE', false),
    ['options: A choice question needs at least two options', 'options: Mark which option is correct'],
  ],
  [question('TRUE_FALSE', true, true), ['options: This kind of question has exactly one correct option']],
  [
    question('SHORT_ANSWER'),
    ['acceptedAnswers: Give at least one accepted answer, or nobody can get it right'],
  ],
]);
