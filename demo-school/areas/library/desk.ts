/*
 * Runs the lending desk: figures, loans, returns, renewals and the lending rules. The handlers
 * find the loan or copy and leave the lending itself to the shared library object, then describe
 * the loan as it stands afterwards. Reading routes are wrapped in forStaff, because the right to
 * view the library is also held by families; the writing routes ask for the right to update or
 * manage instead.
 */
import { issueLoanSchema, libraryPolicySchema, returnLoanSchema, returnLoansSchema } from '@/schemas';
import { change, fields, find, refuse, type Area, type Call } from '../../area';
import { isHeld, isOut, libraryOf, type Loan } from '../../data/library';
import { childrenOf } from '../../data/pupils';

/** What the librarian lends and takes back, and by which rules. */
const desk: Area = school => {
  const { records, get, post, patch } = school;

  /** Pupils and families look at the catalogue, but not at what others have borrowed. */
  const forStaff =
    <Answer>(answer: (call: Call) => Answer) =>
    (call: Call) =>
      childrenOf(records, call.account).length
        ? refuse('FORBIDDEN', 'This is for the people who work here.')
        : answer(call);

  const loanOf = (id: string) => find(libraryOf(school).loans, id, 'loan');
  // The days overdue are worked out by lateness at each call, while the status is read as stored.
  // The student is null when the borrower is a member of staff.
  const describe = (loan: Loan) => {
    const books = libraryOf(school);
    const { id, copyId, borrowerId, status, dueOn, renewalCount } = loan;
    const { accessionNumber } = find(books.copies, copyId);
    const { title, author } = books.titleOf(copyId);
    const pupil = records.pupils.find(each => each.id === borrowerId);
    return {
      id,
      status,
      dueOn,
      overdueDays: books.lateness(loan),
      renewalCount,
      student: pupil ? { firstName: pupil.firstName, lastName: pupil.lastName } : null,
      copy: { accessionNumber, item: { title, author } },
    };
  };

  get(
    '/library',
    { can: 'library:view' },
    forStaff(() => {
      // Lent and overdue are counted separately, so a loan marked OVERDUE can be in both figures.
      const { titles, copies, loans } = libraryOf(school);
      return {
        titles: titles.length,
        copies: copies.filter(isHeld).length,
        onLoan: loans.filter(isOut).length,
        overdue: loans.filter(({ status }) => status === 'OVERDUE').length,
      };
    }),
  );

  // Both filters must hold, so asking for RETURNED loans together with overdueOnly gives an empty
  // list. Query values are text, hence the comparison with 'true'. The earliest due day comes
  // first.
  get(
    '/library/loans',
    { query: fields('status', 'overdueOnly'), can: 'library:view' },
    forStaff(({ query }) => ({
      items: libraryOf(school)
        .loans.filter(
          ({ status }) =>
            (!query.status || status === query.status) &&
            (query.overdueOnly !== 'true' || status === 'OVERDUE'),
        )
        .sort((a, b) => (a.dueOn < b.dueOn ? -1 : a.dueOn > b.dueOn ? 1 : 0))
        .map(describe),
    })),
  );

  post('/library/loans', { can: 'library:update', body: issueLoanSchema }, ({ body }) => {
    const books = libraryOf(school);
    // A copyId decides alone when it is sent; the accession number counts just without one.
    const copy =
      books.copies.find(({ id, accessionNumber }) =>
        body.copyId ? id === body.copyId : accessionNumber === body.accessionNumber,
      ) ?? refuse('NOT_FOUND', `No book has the number ${body.accessionNumber}.`);
    // One of the two borrower ids has to be there, which this line takes for granted. If both are
    // sent, the pupil is the borrower.
    return describe(books.issue(copy, (body.studentId ?? body.staffUserId)!, body.dueOn));
  });

  post('/library/loans/return', { can: 'library:update', body: returnLoansSchema }, ({ body }) => {
    // A loan that is already back does not stop the others. For three loans of which one is back,
    // the answer is 2 succeeded and one failure with the title of its book.
    const failed: { name: string; reason: string }[] = [];
    for (const id of body.loanIds) {
      const loan = loanOf(id);
      if (isOut(loan)) libraryOf(school).takeBack(loan, 'RETURNED', body.condition);
      else failed.push({ name: libraryOf(school).titleOf(loan.copyId).title, reason: 'It is back already.' });
    }
    return { succeeded: body.loanIds.length - failed.length, failed };
  });
  post('/library/loans/:id/return', { can: 'library:update', body: returnLoanSchema }, ({ params, body }) => {
    const loan = loanOf(params.id);
    // Here the request names the outcome, whereas the return of several loans above always uses
    // RETURNED.
    libraryOf(school).takeBack(loan, body.outcome, body.condition);
    return describe(loan);
  });
  post('/library/loans/:id/renew', { can: 'library:update' }, ({ params }) => {
    const loan = loanOf(params.id);
    // This handler sets no limit of its own; whether a loan may be renewed is left to renew.
    libraryOf(school).renew(loan);
    return describe(loan);
  });
  post('/library/loans/refresh-overdue', { can: ['library:update', 'FULL'] }, () => ({
    updated: libraryOf(school).age(),
  }));

  get(
    '/library/policy',
    { can: 'library:view' },
    forStaff(() => libraryOf(school).rules),
  );
  patch('/library/policy', { can: ['library:manage', 'FULL'], body: libraryPolicySchema }, ({ body }) =>
    change(libraryOf(school).rules, body),
  );
};

export default desk;
