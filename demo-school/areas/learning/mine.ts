/*
 * Shows a pupil's courses with their published chapters, materials, homework and quizzes, and runs
 * the quizzes from start to marking. Last year's courses aren't stored: they are derived on each
 * request from what the grade below is taught now. Each route first resolves the child for the
 * account and looks for courses or attempts among that child's own. An attempt is created by
 * start, read back as a paper without the solutions, and closed for good by submit.
 */
import { randomUUID } from 'node:crypto';
import { submitAttemptSchema } from '@/schemas';
import { find, refuse, type Area, type Call } from '../../area';
import { yearsOf } from '../../data/classes';
import {
  coursesOf,
  materialsIn,
  type Course,
  type Quiz,
  type QuizAttempt,
  type QuizQuestion,
} from '../../data/courses';
import { idOf } from '../../data/ids';
import { childOf, type Pupil } from '../../data/pupils';
import { activeYear } from '../../data/years';

/** What a pupil learns: this year's subjects with their quizzes, and what is left of last year's. */
const mine: Area = school => {
  const { records, now, get, post } = school;
  const book = () => coursesOf(school);
  const gradeOf = ({ gradeId }: Pupil) => find(records.grades, gradeId);
  const syllabusOf = ({ syllabusId }: Course) => find(book().syllabuses, syllabusId);

  // Without an active year the comparison is with undefined, so every course counts as locked.
  const isLocked = ({ academicYearId }: Course) => academicYearId !== activeYear(records)?.id;

  /** Everybody was a grade lower last year, and what was taught there then is what is taught there now. */
  const lastYears = (child: Pupil): Course[] => {
    const [present, past] = yearsOf(records, child);
    // Grades are matched by their sequence: a pupil in grade 5 gets the courses of grade 4, and
    // one in the lowest grade finds no match and has no last year.
    const grade = records.grades.find(({ sequence }) => sequence === gradeOf(child).sequence - 1);
    // Somebody admitted on the first day of the present year, or later, wasn't here last year.
    if (!past || !grade || child.admittedOn >= present.startsOn) return [];
    // The first section found in the lower grade stands for the pupil's old class; if there is
    // none, no course matches.
    const section = records.sections.find(({ gradeId }) => gradeId === grade.id);
    // The copies get ids of their own, derived from the originals, so that a course can be told
    // from its counterpart of last year. All chapters count as covered on that year's last day.
    // The stored courses stay untouched.
    return book()
      .courses.filter(({ sectionId }) => sectionId === section?.id)
      .map(course => ({
        ...course,
        id: idOf('course of last year', course.id),
        academicYearId: past.id,
        coveredOn: new Map(syllabusOf(course).units.map(({ id }) => [id, past.endsOn])),
      }));
  };
  const coursesFor = (child: Pupil) => [
    ...book().courses.filter(({ sectionId }) => sectionId === child.sectionId),
    ...lastYears(child),
  ];
  /** Pupils see a subject once both its room and its syllabus are published. */
  const isOpen = (course: Course) => course.isPublished && syllabusOf(course).isPublished;

  // Chapters are numbered before the unpublished ones are dropped, so numbers can have gaps: with
  // the second of three hidden, the pupil gets 0 and 2. Filtering first would renumber them.
  const unitsOf = (course: Course) =>
    syllabusOf(course)
      .units.map((unit, sequence) => ({
        ...unit,
        sequence,
        coveredOn: course.coveredOn.get(unit.id) ?? null,
      }))
      .filter(({ isPublished }) => isPublished);
  // Material attached to a chapter is shown only if that chapter is published too; material
  // without a chapter needs only its own flag.
  const resourcesOf = (course: Course) => {
    const units = unitsOf(course);
    return materialsIn(school, syllabusOf(course)).filter(
      ({ isPublished, unitId }) => isPublished && (!unitId || units.some(({ id }) => id === unitId)),
    );
  };
  const isSeen = ({ status }: { status: string }) => /PUBLISHED|CLOSED/.test(status);
  // Locked courses have no quizzes, and since starting one searches this same list, a quiz can't
  // be started through a course of last year. A quiz with a course belongs to that class alone,
  // one without to everybody on the syllabus.
  const quizzesOf = (course: Course) =>
    isLocked(course)
      ? []
      : book().quizzes.filter(
          quiz =>
            isSeen(quiz) &&
            (quiz.courseId ? quiz.courseId === course.id : quiz.syllabusId === course.syllabusId),
        );
  const workOf = ({ id }: Course) => book().assignments.filter(work => work.courseId === id && isSeen(work));

  const describe = (course: Course) => ({
    subject: find(records.subjects, course.subjectId),
    teacherName: find(records.accounts, course.teacherId).displayName,
    isLocked: isLocked(course),
  });

  get('/learning/my/:id/courses', { can: 'student:view' }, ({ account, params }) => {
    const child = childOf(records, account, params.id);
    const courses = coursesFor(child);
    // Only years with at least one course are kept, which is what makes the non-null assertion on
    // the course further down hold.
    const years = records.years.filter(({ id }) =>
      courses.some(({ academicYearId }) => academicYearId === id),
    );
    const yearOf = (id: string) => {
      const { label, status } = find(records.years, id);
      return { id, label, isCurrent: status === 'ACTIVE' };
    };
    // A course that isn't open is still listed, but with no syllabus id and with empty counts.
    // There, covered is null rather than 0, which tells "not known" from "nothing covered yet".
    return {
      items: courses.map(course => ({
        ...describe(course),
        id: course.id,
        academicYear: yearOf(course.academicYearId),
        section: { name: find(records.sections, course.sectionId).name },
        curriculumId: isOpen(course) ? course.syllabusId : null,
        counts: isOpen(course)
          ? {
              units: unitsOf(course).length,
              covered: unitsOf(course).filter(({ coveredOn }) => coveredOn).length,
              resources: resourcesOf(course).length,
              assignments: workOf(course).length,
              quizzes: quizzesOf(course).length,
            }
          : { units: 0, covered: null, resources: 0, assignments: 0, quizzes: 0 },
      })),
      // The first year at the school comes first.
      years: years.toReversed().map(({ id }) => {
        const section = find(
          records.sections,
          courses.find(({ academicYearId }) => academicYearId === id)!.sectionId,
        );
        return {
          ...yearOf(id),
          grade: { name: find(records.grades, section.gradeId).name },
          section: { name: section.name },
        };
      }),
    };
  });

  get('/learning/my/:id/courses/:course', { can: 'student:view' }, async ({ account, params, ask }) => {
    const child = childOf(records, account, params.id);
    const course = find(coursesFor(child).filter(isOpen), params.course, 'course');
    // The homework with the child's own submissions comes from another route of the portal. It
    // answers for the child as a whole, so the items are then narrowed to this course.
    const { items } = (await ask<{
      items: { id: string; title: string; dueAt: string; submission: unknown }[];
    }>(`/portal/children/${child.id}/work`))!;
    return {
      ...describe(course),
      units: unitsOf(course),
      resources: resourcesOf(course),
      assignments: items
        .filter(({ id }) => workOf(course).some(work => work.id === id))
        .map(({ id, title, dueAt, submission }) => ({ id, title, dueAt, mine: submission })),
      quizzes: quizzesOf(course).map(quiz => ({
        id: quiz.id,
        title: quiz.title,
        timeLimitMinutes: quiz.timeLimitMinutes,
        opensAt: quiz.opensAt,
        closesAt: quiz.closesAt,
        maxAttempts: quiz.maxAttempts,
        attempts: attemptsOf(quiz, child).map(attempt => standing(quiz, attempt)),
      })),
    };
  });

  const attemptsOf = ({ attempts }: Quiz, { id }: Pupil) =>
    attempts.filter(({ studentId }) => studentId === id);

  const standing = (quiz: Quiz, { submittedAt, score, needsMarking }: QuizAttempt) => {
    // The percentage is worked out afresh from the points: 7 of 10 gives 70, which passes a mark
    // of 70. With no score yet, or no points to win, it stays null and never counts as passing.
    const total = quiz.questions.reduce((sum, { points }) => sum + points, 0);
    const percent = score === null || !total ? null : (100 * score) / total;
    return {
      status: submittedAt ? 'SUBMITTED' : 'IN_PROGRESS',
      percent,
      needsMarking,
      isPassing: percent !== null && percent >= quiz.passMarkPercent,
    };
  };

  /** The paper as the pupil has it: it doesn't say what is right. */
  const paper = (quiz: Quiz, attempt: QuizAttempt) => ({
    ...standing(quiz, attempt),
    id: attempt.id,
    expiresAt: quiz.timeLimitMinutes
      ? new Date(new Date(attempt.startedAt).getTime() + quiz.timeLimitMinutes * 60_000).toISOString()
      : null,
    quiz: { title: quiz.title, instructions: quiz.instructions },
    questions: quiz.questions.map(({ id, kind, prompt, points, sequence, imageFileId = null, options }) => ({
      id,
      kind,
      prompt,
      points,
      sequence,
      imageFileId,
      options: options.map(({ isCorrect: _, ...option }) => option),
      answer: attempt.answers.find(({ questionId }) => questionId === id) ?? null,
    })),
  });

  post('/learning/my/:id/quizzes/:quiz/start', { can: 'student:view' }, ({ account, params }) => {
    const child = childOf(records, account, params.id);
    const quiz = find(coursesFor(child).filter(isOpen).flatMap(quizzesOf), params.quiz, 'quiz');
    const attempts = attemptsOf(quiz, child);
    // An unfinished attempt is handed back before any other check. A pupil who reloads the page
    // goes on with the same paper, even if the quiz has closed since, and doesn't use up a try.
    const running = attempts.find(({ submittedAt }) => !submittedAt);
    if (running) return paper(quiz, running);

    // Times are compared as text, which gives the right order as long as all are in the same ISO
    // form in UTC. A quiz that closes at exactly this moment is still open.
    const moment = now().toISOString();
    if (quiz.status === 'CLOSED' || (quiz.closesAt && quiz.closesAt < moment)) {
      refuse('CONFLICT', 'This quiz is closed.');
    }
    if (quiz.opensAt && quiz.opensAt > moment) refuse('CONFLICT', 'This quiz is not open yet.');
    // Nothing is running at this point, so these are all submitted ones: with two tries allowed
    // and one used, the new attempt is number 2, and a third is refused.
    if (attempts.length >= quiz.maxAttempts) refuse('CONFLICT', 'You have used all your tries.');
    const attempt: QuizAttempt = {
      id: randomUUID(),
      studentId: child.id,
      attemptNumber: attempts.length + 1,
      startedAt: moment,
      submittedAt: null,
      answers: [],
      score: null,
      needsMarking: false,
    };
    quiz.attempts.push(attempt);
    return paper(quiz, attempt);
  });

  const attemptFor = ({ account, params }: Pick<Call, 'account' | 'params'>) => {
    const child = childOf(records, account, params.id);
    // The quiz is found through the attempt's id among everybody's attempts, but the attempt is
    // then taken only from this child's. The assertion on quiz below relies on find not returning
    // when the list is empty.
    const quiz = book().quizzes.find(({ attempts }) => attempts.some(({ id }) => id === params.attempt));
    const attempt = find(quiz ? attemptsOf(quiz, child) : [], params.attempt, 'attempt');
    return { quiz: quiz!, attempt };
  };

  get('/learning/my/:id/attempts/:attempt', { can: 'student:view' }, call => {
    const { quiz, attempt } = attemptFor(call);
    return paper(quiz, attempt);
  });

  post(
    '/learning/my/:id/attempts/:attempt/submit',
    { can: 'student:view', body: submitAttemptSchema },
    call => {
      const { quiz, attempt } = attemptFor(call);
      // Checked before anything is written, so a second submission can't replace answers that have
      // been marked.
      if (attempt.submittedAt) refuse('CONFLICT', 'You have handed this in already.');
      const answers = call.body.answers.map(({ questionId, selectedOptionIds = [], textAnswer }) => ({
        questionId,
        selectedOptionIds,
        textAnswer: textAnswer ?? undefined,
      }));
      // Goes through the questions, not the answers: a question left out is still marked, and an
      // answer to an unknown question earns nothing.
      const marks = quiz.questions.map(question =>
        pointsFor(
          question,
          answers.find(({ questionId }) => questionId === question.id),
        ),
      );
      // A question waiting for a person counts 0 for now. Marks of 2, null and 1 give a score of 3
      // with needsMarking set.
      Object.assign(attempt, {
        answers,
        submittedAt: now().toISOString(),
        score: marks.reduce<number>((sum, points) => sum + (points ?? 0), 0),
        needsMarking: marks.includes(null),
      });
      return paper(quiz, attempt);
    },
  );
};

/** None where a person has to read the answer. */
function pointsFor(
  { kind, options, acceptedAnswers, points }: QuizQuestion,
  answer?: QuizAttempt['answers'][number],
): number | null {
  if (kind === 'SHORT_ANSWER') {
    const text = answer?.textAnswer?.trim();
    // Nothing written is plainly wrong, so nobody has to read it.
    if (!text) return 0;
    // Capitals and surrounding spaces in the pupil's text don't matter. An answer that matches
    // none of the accepted ones isn't marked wrong but left to a person.
    return acceptedAnswers.some(accepted => accepted.toLowerCase() === text.toLowerCase()) ? points : null;
  }
  // All or nothing: each right option must be chosen and each wrong one left alone. If A and C are
  // right, choosing A alone, or A, B and C, earns 0.
  const isRight = options.every(
    ({ id, isCorrect }) => isCorrect === !!answer?.selectedOptionIds.includes(id),
  );
  return isRight ? points : 0;
}

export default mine;
