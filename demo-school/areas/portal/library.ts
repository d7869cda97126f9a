/*
 * Shows what a child has borrowed and what it owes the library. The loans come from the library's
 * books and the fines from the fee books, where they are invoices of the category LIBRARY, so a
 * fine is paid and settled like other fees.
 */
import { find, type Area } from '../../area';

import { birr, feesOf } from '../../data/fees';
import { isOut, libraryOf } from '../../data/library';
import { childOf } from '../../data/pupils';

/** What a child has borrowed, as the desk has written it down. */
const library: Area = school => {
  const { records, get } = school;

  get('/portal/children/:id/library', { can: 'library:view' }, ({ account, params }) => {
    const child = childOf(records, account, params.id);
    const books = libraryOf(school);
    // Chosen by borrower alone, whatever the status of the loan, so the list can be longer than
    // the onLoan count.
    const loans = books.loans.filter(loan => loan.borrowerId === child.id);
    const fees = feesOf(school);
    // Only these invoices enter finesOwed; what the child owes for anything else stays out.
    const bills = fees.invoicesOf(child.id).filter(({ category }) => category === 'LIBRARY');
    return {
      items: loans.map(loan => {
        // A loan names a copy and not a title, so the title is reached through the copy and the
        // accession number is read from the copy itself.
        const { title, author } = books.titleOf(loan.copyId);
        return {
          id: loan.id,
          status: loan.status,
          dueOn: loan.dueOn,
          overdueDays: books.lateness(loan),
          renewalCount: loan.renewalCount,
          copy: {
            accessionNumber: find(books.copies, loan.copyId).accessionNumber,
            item: { title, author },
          },
        };
      }),
      summary: {
        onLoan: loans.filter(isOut).length,
        overdue: loans.filter(({ status }) => status === 'OVERDUE').length,
        finesOwed: birr(fees.sumUp(bills).outstanding),
      },
      gradeLevelId: child.gradeId,
    };
  });
};

export default library;
