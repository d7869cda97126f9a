/*
 * Handles requests for books and reports of lost ones. A request starts as PENDING, is decided by
 * the library or cancelled by the borrower, and after either step serveNext runs for that title so
 * the queue can move on. Routes for borrowers pass through childOf, which ties the call to a pupil
 * of the account. Lost books have their own path: openLoss lets a report through just once it is
 * known to be unsettled, and it ends in a charge or a write-off.
 */
import { randomUUID } from 'node:crypto';
import { libraryChargeSchema, libraryDecisionSchema, libraryRequestSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import { isOut, libraryOf, type Hold, type Loss } from '../../data/library';
import { fullName } from '../../data/people';
import { childOf } from '../../data/pupils';

/** What borrowers ask the library for, and the books that they cannot find. */
const requests: Area = school => {
  const { records, get, post } = school;

  // Gives null when the borrower is not a pupil, which can happen for a lost book, since staff
  // borrow too.
  const borrowerOf = (pupilId: string) => {
    const pupil = records.pupils.find(({ id }) => id === pupilId);
    return pupil
      ? {
          name: fullName(pupil),
          studentNumber: pupil.studentNumber,
          gradeLevel: find(records.grades, pupil.gradeId).name,
        }
      : null;
  };
  const holdOf = (id: string) => find(libraryOf(school).holds, id, 'request');

  // The copyId is left out of the answer. isOnLoan means that no copy is available, so it is also
  // true for a title with no copies at all.
  const describe = ({ titleId, pupilId, copyId: _, ...hold }: Hold) => {
    const { titles, copiesOf } = libraryOf(school);
    const { title, author } = find(titles, titleId);
    return {
      ...hold,
      item: { title, author, isOnLoan: !copiesOf(titleId).some(({ status }) => status === 'AVAILABLE') },
      student: borrowerOf(pupilId),
    };
  };
  const requestsOf = (pupilId: string) => ({
    items: libraryOf(school)
      .holds.filter(hold => hold.pupilId === pupilId)
      .map(describe),
  });

  get('/library/my/:id/requests', { can: 'library:view' }, ({ account, params }) =>
    requestsOf(childOf(records, account, params.id).id),
  );
  post('/library/my/:id/requests/:request/cancel', { can: 'library:view' }, ({ account, params }) => {
    const child = childOf(records, account, params.id);
    const hold = holdOf(params.request);
    // The request id comes from the path and could belong to another pupil, so having a child here
    // is not enough.
    if (hold.pupilId !== child.id) refuse('FORBIDDEN', 'Somebody else has asked for this book.');
    if (!/PENDING|APPROVED/.test(hold.status)) refuse('CONFLICT', 'This request has been settled already.');
    // The order matters: the request is closed first so that it no longer counts as waiting, then
    // release gives up what it held, and then the next in line can be served.
    hold.status = 'CANCELLED';
    libraryOf(school).release(hold);
    libraryOf(school).serveNext(hold.titleId);
    return requestsOf(child.id);
  });
  post(
    '/library/catalogue/:item/request/:id',
    { can: 'library:view', body: libraryRequestSchema },
    ({ account, params, body }) => {
      const child = childOf(records, account, params.id);
      const { holds, titles } = libraryOf(school);
      const { id: titleId } = find(titles, params.item, 'title');
      // Cancelled and other settled requests do not count, so a pupil can ask for the same title
      // again later.
      const isOpen = ({ status }: Hold) => status === 'PENDING' || status === 'APPROVED';
      if (holds.some(hold => hold.pupilId === child.id && hold.titleId === titleId && isOpen(hold))) {
        refuse('CONFLICT', 'You have asked for this book already.');
      }
      // The note comes after the spread body, so that a missing one is stored as null. No copy is
      // tied to the request yet.
      const hold: Hold = {
        id: randomUUID(),
        titleId,
        pupilId: child.id,
        status: 'PENDING',
        ...body,
        note: body.note ?? null,
        decisionNote: null,
        copyId: null,
        readyAt: null,
      };
      holds.push(hold);
      return describe(hold);
    },
  );

  get('/library/requests', { can: ['library:update', 'FULL'] }, () => ({
    items: libraryOf(school)
      .holds.filter(({ status }) => status === 'PENDING')
      .map(describe),
  }));
  post(
    '/library/requests/:id/decide',
    { can: ['library:update', 'FULL'], body: libraryDecisionSchema },
    ({ params, body }) => {
      const hold = holdOf(params.id);
      // A request is decided once; a second decision would overwrite the first and its note.
      if (hold.status !== 'PENDING') refuse('CONFLICT', 'This request has been settled already.');
      hold.status = body.decision;
      hold.decisionNote = body.note ?? null;
      // The decision must be stored before this call, so that an approved request can be
      // considered for a copy.
      libraryOf(school).serveNext(hold.titleId);
      return describe(hold);
    },
  );

  // Follows the report to its loan and from there to the copy and title. The status is worked out
  // by lossStatus, and the cost of the copy is offered as the amount to charge.
  const describeLoss = (loss: Loss) => {
    const books = libraryOf(school);
    const { copyId, borrowerId, dueOn } = find(books.loans, loss.loanId);
    const { accessionNumber, cost } = find(books.copies, copyId);
    const { id, reportedAt, reportedNote, decisionNote } = loss;
    return {
      id,
      status: books.lossStatus(loss),
      item: { title: books.titleOf(copyId).title },
      accessionNumber,
      student: borrowerOf(borrowerId),
      dueOn,
      reportedAt,
      reportedNote,
      decisionNote,
      suggestedAmount: cost,
    };
  };
  // Shared by charge and write-off, so a report that was settled one way cannot be settled the
  // other way afterwards.
  const openLoss = (id: string) => {
    const loss = find(libraryOf(school).losses, id, 'report');
    return libraryOf(school).lossStatus(loss) === 'REPORTED'
      ? loss
      : refuse('CONFLICT', 'This report has been settled already.');
  };
  get('/library/requests/lost', { can: ['library:update', 'FULL'] }, () => ({
    items: libraryOf(school).losses.map(describeLoss),
  }));
  post(
    '/library/requests/lost/:id/charge',
    { can: ['library:update', 'FULL'], body: libraryChargeSchema },
    ({ params, body }) => {
      const loss = openLoss(params.id);
      // Turns the amount into whole hundredths. Rounding is needed because 19.99 * 100 gives
      // 1998.9999999999998 in floating point, which becomes 1999.
      libraryOf(school).charge(loss, Math.round(Number(body.amount) * 100), body);
      return describeLoss(loss);
    },
  );
  post(
    '/library/requests/lost/:id/write-off',
    { body: fields('note'), can: ['library:update', 'FULL'] },
    ({ params, body }) => {
      const loss = openLoss(params.id);
      const books = libraryOf(school);
      loss.isWrittenOff = true;
      loss.decisionNote = body.note;
      const loan = find(books.loans, loss.loanId);
      // The loan may have ended in the meantime, and then it is left alone. One that is still out
      // is closed as LOST, so that it does not stay open after the write-off.
      if (isOut(loan)) books.takeBack(loan, 'LOST');
      return describeLoss(loss);
    },
  );
};

export default requests;
