/*
 * Checks the wording of receipts from the barest snapshot to a full one, and that printing escapes
 * what people have typed.
 */
import { expect, test } from 'vitest';
import { printedReceipt } from './printedReceipt';
import { describeReceipt, type Receipt } from './receipt';

/**
 * Everything but the snapshot is fixed, as that is the part that differs between old and new
 * receipts.
 */
const receipt = (snapshot?: Receipt['snapshot']): Receipt => ({
  receiptNumber: 'RCT-7',
  issuedAt: '2026-11-24T06:20:00Z',
  amount: '1500.00',
  currency: 'ETB',
  snapshot,
});

test.each<[string, Receipt['snapshot'], payer: string, student: string]>([
  ['an old receipt has nothing but the amount', undefined, '—', '—'],
  ['a name alone is the pupil’s and the payer’s', { student: 'Liya Dawit' }, 'Liya Dawit', 'Liya Dawit'],
  [
    'a full one names who paid',
    { student: { name: 'Liya Dawit', studentNumber: 'S-1' }, receivedFrom: 'Meron', relationship: 'MOTHER' },
    'Meron (Mother)',
    'Liya Dawit · S-1',
  ],
])('%s', (_, snapshot, payer, student) => {
  // Relies on the order of the facts: the payer comes first, the pupil second.
  const { facts } = describeReceipt(receipt(snapshot));
  expect([facts[0][1], facts[1][1]]).toEqual([payer, student]);
});

test('whatever somebody is called stays text on paper, and amounts are the school’s own', () => {
  // White space between tags is taken out, so the expectations below don't depend on how the
  // template is indented.
  const page = printedReceipt(
    receipt({
      schoolName: '<b>Selam</b> & "Sons"',
      invoices: [{ invoiceNumber: null, lines: null, applied: '1500.00' }],
    }),
  ).replace(/>\s+</g, '><');
  expect(page).toContain('<h1>&lt;b&gt;Selam&lt;/b&gt; &amp; &quot;Sons&quot;</h1>');
  // A null number leaves its cell empty, while null lines become an empty text that the page
  // prints as a dash.
  expect(page).toContain('<tr><td></td><td>—</td><td>1500.00 ETB</td></tr>');
  expect(page).toContain('<span>1500.00 ETB</span>');
});
