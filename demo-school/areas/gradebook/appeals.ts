/*
 * Serves the routes by which a family asks about a result, the subject's teacher answers, and a
 * proposed mark change is settled. The routes share two lists from appealsOf: the appeals, and the
 * corrections that point back to them through appealId. A question moves from raising to
 * withdrawal or an answer, and a correction is reviewed in a separate step by a different account.
 * The two describe helpers turn stored entries, which hold whole books, into flat answers.
 */
import { decideGradeAppealSchema, raiseGradeAppealSchema, reviewGradeCorrectionSchema } from '@/schemas';
import { fields, find, may, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { appealsOf, scoreIdOf, type Appeal, type MarkCorrection } from '../../data/appeals';
import { fullName } from '../../data/people';
import { childrenOf } from '../../data/pupils';
import type { Book } from '../../data/marks';
import { bandForScore } from '@/domain/calculations';

/** Questions about published marks, and the changes that come of them. */
const markAppeals: Area = school => {
  const { records, get, post } = school;
  const { appeals, corrections, raise, answer, decide, pendingFor } = appealsOf(school);

  const nameOf = (of: readonly { id: string; name: string }[], id: string) => ({ name: find(of, id).name });
  /** Teachers see their own subjects, those who approve results all of them. */
  const sees = (account: Account, { teacherId }: Book) =>
    teacherId === account.personId || may(account, 'gradebook:approve', 'FULL');

  // Takes book, pupilId and resultId out of the spread, so that the answer does not carry a book
  // with the marks of other pupils in it. What a reader needs from them goes back in as names and
  // a small result object.
  const describeAppeal = ({ book, pupilId, resultId, ...appeal }: Appeal) => {
    const pupil = find(records.pupils, pupilId);
    // Percent and scale are read from the book at the time of the call, so the letter follows the
    // present result and not the one that was asked about. The pupil must have a result in this
    // book; without one this line throws.
    const { finalPercent, rules } = book.results.get(pupilId)!;
    return {
      ...appeal,
      student: { name: fullName(pupil), studentNumber: pupil.studentNumber },
      subject: nameOf(records.subjects, book.subjectId),
      section: nameOf(records.sections, book.sectionId),
      result: { id: resultId, finalPercent, letter: bandForScore(finalPercent, rules.scale).letter },
      corrections: corrections
        .filter(({ appealId }) => appealId === appeal.id)
        .map(({ id, work, fromScore, toScore, status }) => ({
          id,
          assessmentTitle: work.title,
          fromScore,
          toScore,
          maxScore: work.maxScore,
          status,
        })),
    };
  };

  get('/gradebook/appeals', { query: fields('status'), can: 'gradebook:update' }, ({ account, query }) => ({
    items: appeals
      .filter(({ book }) => sees(account, book))
      .filter(({ status }) => !query.status || status === query.status)
      .map(describeAppeal),
  }));

  post(
    '/gradebook/appeals',
    { can: 'gradebook:view', body: raiseGradeAppealSchema },
    ({ account, body: { subjectResultId, reason } }) => {
      const appeal = raise(subjectResultId, reason);
      // The pupil is known only once raise has turned the result id into a question, so the family
      // check has to come after it. For anybody else the new entry leaves the list before refuse,
      // because refuse does not return.
      if (!childrenOf(records, account).some(({ id }) => id === appeal.pupilId)) {
        appeals.splice(appeals.indexOf(appeal), 1);
        refuse('FORBIDDEN', 'Only the family asks about a result.');
      }
      return { id: appeal.id };
    },
  );

  post('/gradebook/appeals/:id/withdraw', { can: 'gradebook:view' }, ({ account, params }) => {
    const appeal = find(appeals, params.id, 'question');
    if (!childrenOf(records, account).some(({ id }) => id === appeal.pupilId)) {
      refuse('FORBIDDEN', 'Only the family takes its question back.');
    }
    // Any status but OPEN ends here, a second withdrawal included. The family check stands above
    // it, so outsiders do not learn the status.
    if (appeal.status !== 'OPEN') refuse('CONFLICT', 'This was answered already.');
    appeal.status = 'WITHDRAWN';
  });

  get('/gradebook/appeals/:id/marks', { can: 'gradebook:update' }, ({ account, params }) => {
    const { book, pupilId } = find(appeals, params.id, 'question');
    if (!sees(account, book)) refuse('FORBIDDEN', 'This is not one of your subjects.');
    return {
      items: book.work
        .filter(({ status }) => status !== 'DRAFT')
        .map(work => {
          // The defaults serve a pupil who has no entry for this work: no score, not absent, not
          // exempt.
          const { score = null, isAbsent = false, isExempt = false } = work.scores.get(pupilId) ?? {};
          const pending = pendingFor(work, pupilId);
          return {
            scoreId: scoreIdOf(work, pupilId),
            assessment: { title: work.title, type: work.type, maxScore: work.maxScore },
            yours: book.teacherId === account.personId,
            pending: pending ? { toScore: pending.toScore } : null,
            isAbsent,
            isExempt,
            score,
          };
        }),
    };
  });

  post(
    '/gradebook/appeals/:id/decide',
    { can: 'gradebook:update', body: decideGradeAppealSchema },
    ({ account, params, body }) => {
      const appeal = find(appeals, params.id, 'question');
      // Stricter than sees: somebody who approves results may read the question and its marks, but
      // answers only when they teach the subject. teacherId is a person id, so it is compared with
      // personId, while answer gets the account id.
      if (appeal.book.teacherId !== account.personId) {
        refuse('FORBIDDEN', 'Only the teacher of this subject answers.');
      }
      answer(appeal, body.decision, body.response, body.corrections, account.id);
      return describeAppeal(appeal);
    },
  );

  const describeCorrection = ({ book, work, pupilId, appealId, ...correction }: MarkCorrection) => {
    const { firstName, lastName, studentNumber } = find(records.pupils, pupilId);
    // A plain array search instead of the find helper, because a correction without a question is
    // allowed and shows null.
    const appeal = appeals.find(({ id }) => id === appealId);
    return {
      ...correction,
      score: {
        student: { firstName, lastName, studentNumber },
        assessment: {
          title: work.title,
          maxScore: work.maxScore,
          subject: nameOf(records.subjects, book.subjectId),
          section: nameOf(records.sections, book.sectionId),
        },
      },
      appeal: appeal ? { reason: appeal.reason } : null,
    };
  };

  get(
    '/gradebook/corrections',
    { query: fields('status', 'mine'), can: 'gradebook:view' },
    ({ account, query }) => ({
      items: corrections
        .filter(({ book }) => sees(account, book))
        .filter(({ status }) => !query.status || status === query.status)
        .map(describeCorrection),
    }),
  );

  post(
    '/gradebook/corrections/:id/review',
    { can: ['gradebook:approve', 'FULL'], reason: true, body: reviewGradeCorrectionSchema },
    ({ account, params, body }) => {
      const correction = find(corrections, params.id, 'correction');
      // Nobody settles a change they asked for, not even with full approval rights. requestedById
      // holds an account id, unlike teacherId.
      if (correction.requestedById === account.id) refuse('FORBIDDEN', 'Somebody else has to decide this.');
      decide(correction, body.decision);
      return describeCorrection(correction);
    },
  );
};

export default markAppeals;
