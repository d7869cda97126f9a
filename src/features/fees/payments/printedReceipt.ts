/*
 * Builds the paper version of a receipt as HTML. The wording comes from describeReceipt, and
 * officePaper puts the result on the school's page.
 */
import { html } from '@/client/html';
import { officePaper, paperTotal } from '@/features/fees/printed';
import { formatDate } from '@/ui/dates';
import { describeReceipt, VALIDITY, type Receipt } from './receipt';

export function printedReceipt(receipt: Receipt): string {
  const { receiptNumber, issuedAt, amount, currency, snapshot } = receipt;
  const { heading, facts, invoices } = describeReceipt(receipt);
  // Paper adds the payment number and the day of issue to the shared facts. Receipts without a
  // snapshot print a dash for the number.
  const lines = [
    ...facts,
    ['Payment', snapshot?.paymentNumber || '—'],
    ['Issued', formatDate(issuedAt)],
  ] as const;
  // The html tag escapes plain values such as names, while nested html pieces go in as markup.
  // Text from a receipt must therefore be passed as a value and never joined into markup by hand.
  return officePaper(
    html`<h1>${heading}</h1>
      <p class="grey">Receipt ${receiptNumber}</p>
      <table class="facts">
        ${lines.map(
          ([label, value]) =>
            html`<tr>
              <td>${label}</td>
              <td>${value}</td>
            </tr>`,
        )}
      </table>
      ${
        invoices.length > 0 &&
        html`<table>
          <thead>
            <tr>
              <th>Invoice</th>
              <th>What it was for</th>
              <th>Applied</th>
            </tr>
          </thead>
          ${invoices.map(
            ({ number, what, applied }) =>
              html`<tr>
                <td>${number}</td>
                <td>${what || '—'}</td>
                <td>${applied}</td>
              </tr>`,
          )}
        </table>`
      }
      ${paperTotal('Total received', `${amount} ${currency}`, true)}
      <p class="small">${VALIDITY}</p>
      <p class="small">Received by ${'_'.repeat(22)}</p>`,
  );
}
