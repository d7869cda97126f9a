/*
 * Turns one invoice into the text of a page to print: a heading with the student and the dates, a
 * table of the lines, and the totals beneath. Which totals appear is decided by totalsOf; the
 * amounts are formatted only here, and officePaper wraps the whole.
 */
import { html } from '@/client/html';
import { officePaper, paperTotal } from '@/features/fees/printed';
import { formatDate } from '@/ui/dates';
import { formatBirr, invoiceStatusLabel } from '@/ui/money';
import { humanise } from '@/ui/words';
import { periodOf, totalsOf, type Invoice } from './invoice';

export function printedInvoice(invoice: Invoice): string {
  const { invoiceNumber, status, student, issueDate, dueDate, lines } = invoice;
  // Held in a constant since its length tells which row is the last. Billed, Paid and Outstanding
  // mark index 2; a VAT row makes that index 3.
  const totals = totalsOf(invoice);
  return officePaper(
    html`<h1>Invoice ${invoiceNumber}</h1>
      <p class="grey">
        ${student.name} · ${student.studentNumber}<br />${periodOf(invoice)}<br />Issued
        ${formatDate(issueDate)} · Due ${formatDate(dueDate)} · ${invoiceStatusLabel(status)}
      </p>
      <table>
        <thead>
          <tr>
            <th>Description</th>
            <th>Category</th>
            <th>Amount</th>
          </tr>
        </thead>
        ${lines.map(
          ({ description, category, lineTotal }) =>
            html`<tr>
              <td>${description}</td>
              <td>${humanise(category)}</td>
              <td>${formatBirr(lineTotal)}</td>
            </tr>`,
        )}
      </table>
      ${totals.map(([label, amount], index) =>
        paperTotal(label, formatBirr(amount), index === totals.length - 1),
      )}`,
  );
}
