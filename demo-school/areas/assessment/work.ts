/*
 * Lists, creates, changes and locks pieces of assessed work. Work lies in books, one found by
 * class, subject and term, and a book carries the teacher who decides who may touch it. The
 * handlers find the book first, ask `sees` about it, and then change the work inside the book in
 * place; locking goes by permission alone.
 */
import { randomUUID } from 'node:crypto';
import { createAssessmentSchema, updateAssessmentSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { classesOf } from '../../data/classes';
import { marksOf, type Book, type Work } from '../../data/marks';

/** The work that classes are set. */
const assessedWork: Area = school => {
  const { records, get, post, patch } = school;
  const marks = marksOf(school);

  // The scores themselves are held back and only their count goes out. Class, subject and term are
  // stored on the book, so they are added to the work here.
  const describe = ({ sectionId, subjectId, termId }: Book, { scores, ...work }: Work) => ({
    ...work,
    sectionId,
    subjectId,
    termId,
    maxScore: String(work.maxScore),
    subject: { name: find(records.subjects, subjectId).name },
    _count: { scores: scores.size },
  });
  /** Teachers see what they set, the office all of it. */
  const sees = ({ roles, personId }: Account, { teacherId }: Book) =>
    !roles.includes('TEACHER') || teacherId === personId;

  get(
    '/assessment',
    { query: fields('sectionId', 'termId'), can: 'assessment:view' },
    ({ account, query }) => {
      // Two checks follow each other: the class must be one of the caller's, and `sees` then drops
      // the books of colleagues who teach other subjects in it.
      if (!classesOf(records, account).some(({ id }) => id === query.sectionId)) {
        refuse('FORBIDDEN', 'This is not one of your classes.');
      }
      return {
        items: marks
          .booksOf(query.sectionId, query.termId)
          .filter(book => sees(account, book))
          .flatMap(book => book.work.map(work => describe(book, work))),
      };
    },
  );

  post('/assessment', { can: 'assessment:create', body: createAssessmentSchema }, ({ account, body }) => {
    const { sectionId, subjectId, termId, title, description, type, maxScore, weight } = body;
    const book = marks.book(sectionId, subjectId, termId);
    // Stands before the work is built, so a refused teacher leaves no new entry in the book.
    if (!sees(account, book)) refuse('FORBIDDEN', 'Somebody else teaches this subject here.');
    const work: Work = {
      id: randomUUID(),
      title,
      description,
      type,
      status: 'DRAFT',
      maxScore,
      weight,
      conductedOn: body.conductedOn ?? null,
      dueOn: body.dueOn ?? null,
      scores: new Map(),
    };
    book.work.push(work);
    return describe(book, work);
  });

  // `assignedOn` is taken out of the changes because a piece of work has no place for it; what
  // remains is written over the stored fields.
  patch(
    '/assessment/:id',
    { can: 'assessment:create', body: updateAssessmentSchema },
    ({ account, params, body: { assignedOn: _, ...changes } }) => {
      // The path names only the work, so its book is searched for among the opened ones; the book
      // is needed for `sees`.
      const book =
        marks.opened().find(({ work }) => work.some(({ id }) => id === params.id)) ??
        refuse('NOT_FOUND', 'There is no such piece of work.');
      if (!sees(account, book)) refuse('FORBIDDEN', 'Somebody else teaches this subject here.');
      return describe(book, Object.assign(find(book.work, params.id), changes));
    },
  );

  post('/assessment/:id/lock', { can: ['gradebook:approve', 'FULL'] }, ({ params }) => {
    // `flatMap` builds a new list of the same work objects, so setting the status reaches the
    // book.
    const work = marks.opened().flatMap(book => book.work);
    find(work, params.id, 'piece of work').status = 'LOCKED';
  });
};

export default assessedWork;
