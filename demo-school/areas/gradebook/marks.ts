/*
 * Serves the teacher's gradebook: showing a book, saving scores, listing what is still missing,
 * computing results and handing them in. Scores sit on the pieces of work inside a book and
 * results sit beside them by pupil id, so the routes change the books from marksOf directly. The
 * usual order is scores, then compute, then submit, as only computed results in DRAFT can be
 * handed in. Reading is open to those who mark the class, while entering scores is for the
 * subject's own teacher.
 */
import { computeResultsSchema, gradebookQuerySchema, saveScoresSchema, submitResultsSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { classesMarkedFor } from '../../data/classes';
import { marksOf, type Book } from '../../data/marks';
import { fullName } from '../../data/people';
import { pupilsOf } from '../../data/pupils';
import { termExceptionsOf } from '../../data/termExceptions';
import { teachingOf } from '../../data/timetable';
import { termOf } from '../../data/years';

/** Marks, from the teacher's book up to the results that are handed in. */
const gradebook: Area = school => {
  const { records, get, post } = school;
  const marks = marksOf(school);
  const exceptions = termExceptionsOf(school);

  /** Teachers mark what they teach; the office looks after every class. */
  const marksEverything = ({ roles }: Account) => !roles.includes('TEACHER');
  const isOwn = (account: Account, { teacherId }: Book) => teacherId === account.personId;

  // The gate for the class routes: it refuses a class the account does not mark, then gives one
  // book when a subject is named and otherwise all books of the class for the term.
  const booksFor = (
    account: Account,
    { sectionId, termId, subjectId }: { sectionId: string; termId: string; subjectId?: string },
  ) => {
    if (!classesMarkedFor(records, account).some(({ id }) => id === sectionId)) {
      refuse('FORBIDDEN', 'This is not one of your classes.');
    }
    return subjectId ? [marks.book(sectionId, subjectId, termId)] : marks.booksOf(sectionId, termId);
  };

  get('/gradebook/teaching', { can: 'gradebook:view' }, ({ account }) => ({
    everything: marksEverything(account),
    items: teachingOf(school)
      .filter(({ staffId }) => staffId === account.personId)
      .map(({ sectionId, subjectId }) => ({
        sectionId,
        sectionName: find(records.sections, sectionId).name,
        subjectId,
        subjectName: find(records.subjects, subjectId).name,
      })),
  }));

  get('/gradebook', { can: 'gradebook:view', query: gradebookQuerySchema }, ({ account, query }) => {
    const [book] = booksFor(account, query);
    const term = termOf(records, query.termId);
    const isMine = isOwn(account, book);
    const scheme = marks.weightingOf(book);
    const teacherName = fullName(find(records.staff, book.teacherId));
    // A locked term stays writable for somebody with an exception that applies, which matches the
    // term check made when scores are saved. canEdit below speaks only of who teaches the subject,
    // so a screen needs both.
    return {
      term: { locked: term.isLocked, writable: !term.isLocked || !!exceptions.permitting(account, term) },
      ownership: { isMine, teacherName },
      scheme: scheme ? { components: scheme.components } : null,
      assessments: book.work.map(({ scores: _, maxScore, ...work }) => ({
        ...work,
        maxScore: String(maxScore),
        canEdit: isMine,
        teacherName,
      })),
      rows: pupilsOf(records, query.sectionId).map(pupil => {
        const standing = marks.standing(book, pupil.id);
        return {
          studentId: pupil.id,
          name: fullName(pupil),
          studentNumber: pupil.studentNumber,
          scores: Object.fromEntries(
            book.work.flatMap(({ id, scores }) => {
              // A pupil without an entry is left out of the scores, while an entry with a null
              // score stays in. That keeps "nothing entered" apart from, say, "absent". Real
              // scores go out as text, so 17.5 becomes "17.5" and 0 becomes "0".
              const held = scores.get(pupil.id);
              return held ? [[id, { ...held, score: held.score === null ? null : String(held.score) }]] : [];
            }),
          ),
          result: standing && {
            percent: standing.finalPercent,
            redistributed: standing.redistributed,
            components: standing.components.map(({ type, percent }) => ({ type, percent })),
          },
        };
      }),
    };
  });

  post(
    '/assessment/:id/scores',
    { can: 'assessment:update', body: saveScoresSchema },
    ({ account, params, body }) => {
      // The path names only the piece of work, so its book is found by searching those already
      // opened.
      const book =
        marks.opened().find(({ work }) => work.some(({ id }) => id === params.id)) ??
        refuse('NOT_FOUND', 'There is no such piece of work.');
      const work = find(book.work, params.id);
      if (!isOwn(account, book)) refuse('FORBIDDEN', 'Only the teacher of this subject enters its marks.');
      const term = termOf(records, book.termId);
      const exception = exceptions.permitting(account, term);
      // An exception lifts the lock of the term but not that of the work itself: LOCKED work is
      // refused in either case.
      if ((term.isLocked && !exception) || work.status === 'LOCKED') {
        refuse('GRADE_LOCKED', 'These marks are locked.');
      }
      // Checks the whole list before anything is written, so one bad line leaves all marks as they
      // were. With a maximum of 20, a score of 20 passes and 20.5 is refused; null skips the
      // comparison.
      for (const { studentId, score } of body.scores) {
        const pupil = find(pupilsOf(records, book.sectionId), studentId, 'pupil in this class');
        if (score !== null && score > work.maxScore) {
          refuse('VALIDATION_FAILED', `${fullName(pupil)} has more than ${work.maxScore}.`);
        }
      }
      for (const { studentId, score, isAbsent, isExempt } of body.scores) {
        // Replaces the pupil's whole entry, so the flags sent now take the place of the earlier
        // ones.
        work.scores.set(studentId, { score, isAbsent, isExempt });
      }
      // Counts one use for each save, however many pupils are in it: 30 scores sent together add
      // 1.
      if (exception) exception.usedCount += 1;
      // Without finalise the status stays as it was, so marks can be saved in several goes.
      if (body.finalise) work.status = 'GRADED';
      return { saved: body.scores.length };
    },
  );

  get(
    '/gradebook/results/readiness',
    { can: 'gradebook:view', query: fields('sectionId', 'subjectId', 'termId') },
    ({ account, query }) => ({
      subjects: booksFor(account, query as { sectionId: string; termId: string }).map(book => {
        const { name } = find(records.subjects, book.subjectId);
        return {
          subjectId: book.subjectId,
          subjectName: name,
          pupils: pupilsOf(records, book.sectionId).map(pupil => {
            const work = marks.outstanding(book, pupil.id).map(({ title }) => `${name} — ${title}`);
            const status = book.results.get(pupil.id)?.status ?? null;
            // A pupil with no result gets an extra line after the outstanding work, so missing is
            // empty only when the result is computed and nothing is outstanding.
            return {
              enrollmentId: pupil.enrolmentId,
              name: fullName(pupil),
              status,
              missing: status ? work : [...work, 'Result not computed yet'],
            };
          }),
        };
      }),
    }),
  );

  post('/gradebook/compute', { can: 'gradebook:update', body: computeResultsSchema }, ({ account, body }) => {
    const books = booksFor(account, body);
    books.forEach(book => marks.compute(book));
    // Counts pupils and not results: the ids of all books go into one set, so a pupil with results
    // in eight subjects counts once.
    return { termResults: new Set(books.flatMap(({ results }) => [...results.keys()])).size };
  });

  post(
    '/gradebook/results/submit',
    { can: 'gradebook:update', body: submitResultsSchema },
    ({ account, body }) => {
      let subjectResults = 0;
      for (const book of booksFor(account, body)) {
        // A teacher who submits a whole class hands in only their own subjects; the others are
        // passed over without an error.
        if (!marksEverything(account) && !isOwn(account, book)) continue;
        for (const [pupilId, result] of book.results) {
          if (result.status !== 'DRAFT') continue;
          // With completeOnly, pupils who still have outstanding work stay in DRAFT and can be
          // handed in later.
          if (body.completeOnly && marks.outstanding(book, pupilId).length) continue;
          // Clears the note of an earlier return, since the result is on its way again. The object
          // is changed in place, as the book holds it.
          Object.assign(result, { status: 'SUBMITTED', returnNote: null });
          subjectResults += 1;
        }
      }
      return { subjectResults };
    },
  );
};

export default gradebook;
