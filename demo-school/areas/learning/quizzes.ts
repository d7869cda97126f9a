/*
 * Shows a quiz with its marked attempts, and lets teachers publish it and edit its questions.
 * Reading works out totals and percentages afresh, so nothing derived is stored. The status links
 * the other routes: publishing needs at least one question, and while a quiz is PUBLISHED its
 * questions can be neither added nor removed.
 */
import { randomUUID } from 'node:crypto';
import { assignmentStatusSchema, quizQuestionSchema } from '@/schemas';
import { find, refuse, type Area } from '../../area';
import { coursesOf, type Quiz } from '../../data/courses';

/** The papers of quizzes, and what came back. */
const quizzes: Area = school => {
  const { records, get, post, remove } = school;
  const quizAt = (id: string) => find(coursesOf(school).quizzes, id, 'quiz');
  const total = ({ questions }: Quiz) => questions.reduce((sum, { points }) => sum + points, 0);

  get('/learning/quizzes/:id', { can: 'lms:view' }, ({ params }) => {
    // The rest pattern makes a copy without attempts, so that they can be answered in another
    // shape below.
    const { attempts, ...quiz } = quizAt(params.id);
    const totalPoints = total(quizAt(params.id));
    return {
      ...quiz,
      questions: quiz.questions.toSorted((a, b) => a.sequence - b.sequence),
      totalPoints,
      attempts: attempts.map(({ studentId, answers: _, startedAt: __, ...attempt }) => {
        const { firstName, lastName, studentNumber } = find(records.pupils, studentId);
        // An attempt without a score, or a quiz worth 0 points, has no percentage and does not
        // pass. With 15 of 20 points the result is 75, and a percentage equal to the pass mark
        // passes.
        const percent = attempt.score === null || !totalPoints ? null : (attempt.score / totalPoints) * 100;
        return {
          ...attempt,
          student: { firstName, lastName, studentNumber },
          maxScore: totalPoints,
          percent,
          isPassing: percent !== null && percent >= quiz.passMarkPercent,
        };
      }),
    };
  });

  post(
    '/learning/quizzes/:id/status',
    { can: 'lms:update', body: assignmentStatusSchema },
    ({ params, body }) => {
      const quiz = quizAt(params.id);
      if (body.status === 'PUBLISHED' && !quiz.questions.length) {
        refuse('CONFLICT', 'Write a question before you publish this quiz.');
      }
      quiz.status = body.status;
    },
  );

  /** Nobody changes a paper that pupils are sitting. */
  const closedQuiz = (id: string) => {
    const quiz = quizAt(id);
    if (quiz.status === 'PUBLISHED') refuse('CONFLICT', 'The class can sit this quiz now. Close it first.');
    return quiz;
  };

  post(
    '/learning/quizzes/:id/questions',
    { can: 'lms:update', body: quizQuestionSchema },
    ({ params, body }) => {
      const { questions } = closedQuiz(params.id);
      // Questions are shown in order of sequence, so two at the same place would have no settled
      // order.
      if (questions.some(({ sequence }) => sequence === body.sequence)) {
        refuse('CONFLICT', 'Another question stands at this place.');
      }
      const { imageFileId: _, explanation = null, options, ...question } = body;
      questions.push({
        ...question,
        explanation,
        id: randomUUID(),
        options: options.map(option => ({ ...option, id: randomUUID() })),
      });
    },
  );

  remove('/learning/quizzes/:id/questions/:question', { can: 'lms:update' }, ({ params }) => {
    const { questions } = closedQuiz(params.id);
    // For an unknown question indexOf would give -1 and splice would take the last one away, so
    // this relies on find to stop first.
    questions.splice(questions.indexOf(find(questions, params.question, 'question')), 1);
  });
};

export default quizzes;
