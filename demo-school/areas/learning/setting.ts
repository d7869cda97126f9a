/*
 * Creates homework and quizzes, both as drafts, and changes their details or the status of
 * homework. New entries go to the front of the shared lists that coursesOf holds, and the caller
 * gets back just the new id. Both ways of making a quiz meet in addQuiz, which differs only in
 * whether the quiz belongs to a course.
 */
import { randomUUID } from 'node:crypto';
import type { output } from 'zod';
import {
  assignmentStatusSchema,
  createAssignmentSchema,
  createQuizSchema,
  updateAssignmentSchema,
  updateQuizSchema,
} from '@/schemas';
import { change, find, type Area } from '../../area';
import { coursesOf, type Assignment, type Quiz } from '../../data/courses';

/** What teachers set: homework and the frames of quizzes. */
const setting: Area = school => {
  const { post, patch } = school;
  const book = () => coursesOf(school);

  post(
    '/learning/courses/:id/assignments',
    { can: 'lms:create', body: createAssignmentSchema },
    ({ params, body }) => {
      // Optional fields that were left out are stored as null. The day of assignment is cut to its
      // first ten characters, while dueAt keeps its time.
      const work: Assignment = {
        id: randomUUID(),
        courseId: find(book().courses, params.id, 'course').id,
        title: body.title,
        instructions: body.instructions ?? null,
        kind: body.kind,
        maxScore: body.maxScore,
        assignedOn: body.assignedOn.slice(0, 10),
        dueAt: body.dueAt,
        allowsLate: body.allowsLate,
        isGroupWork: body.isGroupWork,
        submissionKind: body.submissionKind,
        allowedFileTypes: body.allowedFileTypes,
        maxFiles: body.maxFiles,
        maxWords: body.maxWords ?? null,
        status: 'DRAFT',
        handIns: [],
      };
      book().assignments.unshift(work);
      return { id: work.id };
    },
  );

  patch(
    '/learning/assignments/:id',
    { can: 'lms:update', body: updateAssignmentSchema },
    ({ params, body }) => {
      change(find(book().assignments, params.id, 'homework'), body);
    },
  );

  post(
    '/learning/assignments/:id/status',
    { can: 'lms:update', body: assignmentStatusSchema },
    ({ params, body }) => {
      // Unlike a quiz, which needs a question before it is published, homework takes whatever
      // status the schema lets through.
      find(book().assignments, params.id, 'homework').status = body.status;
    },
  );

  // A null courseId marks a quiz that belongs to the syllabus itself. The frame is spread first,
  // so the fields after it win: missing limits and times become null, and the quiz starts without
  // questions or attempts.
  const addQuiz = (frame: output<typeof createQuizSchema>, courseId: string | null, syllabusId: string) => {
    const quiz: Quiz = {
      ...frame,
      id: randomUUID(),
      courseId,
      syllabusId,
      instructions: frame.instructions ?? null,
      timeLimitMinutes: frame.timeLimitMinutes ?? null,
      opensAt: frame.opensAt ?? null,
      closesAt: frame.closesAt ?? null,
      status: 'DRAFT',
      questions: [],
      attempts: [],
    };
    book().quizzes.unshift(quiz);
    return { id: quiz.id };
  };
  const quizRules = { can: 'lms:create', body: createQuizSchema } as const;
  post('/learning/courses/:id/quizzes', quizRules, ({ params, body }) => {
    // A quiz made for a course also carries the syllabus of that course, so it can be traced from
    // both.
    const { id, syllabusId } = find(book().courses, params.id, 'course');
    return addQuiz(body, id, syllabusId);
  });
  post('/learning/curricula/:id/quizzes', quizRules, ({ params, body }) =>
    addQuiz(body, null, find(book().syllabuses, params.id, 'syllabus').id),
  );

  patch('/learning/quizzes/:id', { can: 'lms:update', body: updateQuizSchema }, ({ params, body }) => {
    change(find(book().quizzes, params.id, 'quiz'), body);
  });
};

export default setting;
