/*
 * Lists a class's results and moves them between DRAFT, SUBMITTED, APPROVED and PUBLISHED. A
 * transition takes one subject or the whole class, picks the results that stand at the starting
 * status and changes them in place inside their books. A return sends results back to DRAFT with a
 * note, either for a class or for chosen result ids.
 */
import type { GradeStatus } from '@/domain';
import { resultsQuerySchema, returnResultsSchema, transitionResultsSchema } from '@/schemas';
import { may, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { classesMarkedFor } from '../../data/classes';
import { marksOf } from '../../data/marks';
import { reportCardsOf } from '../../data/reportCards';

/**
 * Each action goes one step forward, so none can be skipped. RETURN is missing here because its
 * starting status depends on the results at hand.
 */
const MOVES = {
  SUBMIT: { from: 'DRAFT', to: 'SUBMITTED' },
  APPROVE: { from: 'SUBMITTED', to: 'APPROVED' },
  PUBLISH: { from: 'APPROVED', to: 'PUBLISHED' },
} as const satisfies Record<string, { from: GradeStatus; to: GradeStatus }>;

/** Results on their way from the teachers to the families. */
const results: Area = school => {
  const { records, get, post } = school;
  const marks = marksOf(school);

  const approvesAll = (account: Account) => may(account, 'gradebook:approve', 'FULL');

  get('/gradebook/results', { can: 'gradebook:view', query: resultsQuerySchema }, ({ account, query }) => {
    if (!classesMarkedFor(records, account).some(({ id }) => id === query.sectionId)) {
      refuse('FORBIDDEN', 'This is not one of your classes.');
    }
    return {
      items: reportCardsOf(school, query.sectionId, query.termId).filter(
        ({ status }) => !query.status || status === query.status,
      ),
    };
  });

  post(
    '/gradebook/results/transition',
    { can: 'gradebook:approve', reason: true, body: transitionResultsSchema },
    ({ account, body: { sectionId, termId, subjectId, action, note }, reason }) => {
      const books = subjectId ? [marks.book(sectionId, subjectId, termId)] : marks.booksOf(sectionId, termId);
      const all = books.flatMap(book => [...book.results.values()]);
      const isWaiting = all.some(({ status }) => status === 'SUBMITTED');
      // A return takes the submitted results if there are any, and the approved ones only when
      // none are waiting. With 3 SUBMITTED and 20 APPROVED, only the 3 go back.
      const { from, to } =
        action === 'RETURN'
          ? { from: isWaiting ? 'SUBMITTED' : 'APPROVED', to: 'DRAFT' as const }
          : MOVES[action];
      // Touching approved results, which includes publishing, or singling out one subject needs
      // full approval rights. Less is enough to approve or return a whole class of submitted
      // results.
      if ((from === 'APPROVED' || subjectId) && !approvesAll(account)) {
        refuse('INSUFFICIENT_PERMISSION', 'The principal decides this.');
      }
      const moving = all.filter(({ status }) => status === from);
      if (!moving.length) refuse('CONFLICT', 'Somebody has moved these results already.');
      // Publishing is all or nothing for the chosen books: 29 APPROVED and 1 SUBMITTED is refused.
      // PUBLISHED ones are let through, so a later publish can add to them.
      if (action === 'PUBLISH' && all.some(({ status }) => !/^(APPROVED|PUBLISHED)$/.test(status))) {
        refuse('CONFLICT', 'Some results of this class are not approved yet.');
      }
      for (const result of moving) {
        // Any move other than a return wipes the old note.
        Object.assign(result, { status: to, returnNote: action === 'RETURN' ? (note ?? reason) : null });
      }
      return {
        subjectResults: moving.length,
        ...(action === 'PUBLISH' && { reportCards: reportCardsOf(school, sectionId, termId).length }),
      };
    },
  );

  post(
    '/gradebook/results/return',
    { can: ['gradebook:approve', 'FULL'], body: returnResultsSchema },
    ({ body: { resultIds, note } }) => {
      // Ids whose result is in DRAFT or PUBLISHED are skipped quietly, so the count can be lower
      // than the number sent; only an empty outcome is a conflict.
      const returned = marks
        .opened()
        .flatMap(book => [...book.results.values()])
        .filter(({ id, status }) => resultIds.includes(id) && /^(SUBMITTED|APPROVED)$/.test(status));
      if (!returned.length) refuse('CONFLICT', 'Somebody has moved these results already.');
      for (const result of returned) Object.assign(result, { status: 'DRAFT', returnNote: note });
      return { returned: returned.length };
    },
  );
};

export default results;
