/*
 * Defines a receipt as the server gives it and turns it into labelled texts. Nearly everything in
 * the snapshot may be missing, so describeReceipt settles the gaps in one place and its callers
 * get texts and arrays they can show directly.
 */
import { formatDate } from '@/ui/dates';
import { humanise } from '@/ui/words';

export interface Receipt {
  receiptNumber: string;
  issuedAt: string;
  /** A decimal text. */
  amount: string;
  currency: string;
  /** What was true when it was issued. Older receipts have less of it. */
  snapshot?: {
    schoolName?: string | null;
    /**
     * Either a bare name or an object with name and number.
     */
    student?: string | { name?: string | null; studentNumber?: string | null } | null;
    receivedFrom?: string | null;
    relationship?: string | null;
    method?: string | null;
    bankName?: string | null;
    reference?: string | null;
    paidOn?: string | null;
    paymentNumber?: string | null;
    invoices?:
      { invoiceNumber?: string | null; lines?: { description: string }[] | null; applied: string }[] | null;
  } | null;
}

/** The receipt in words, the same on the screen and on paper. */
export function describeReceipt({ snapshot, currency }: Receipt) {
  // Without a snapshot every one of these is undefined, and the fallbacks below take over.
  const { schoolName, student, receivedFrom, relationship, method, bankName, reference, paidOn, invoices } =
    snapshot ?? {};
  // Spreading null or undefined gives an empty object, so a missing student needs no case of its
  // own.
  const { name, studentNumber } = typeof student === 'string' ? { name: student } : { ...student };
  // With no receivedFrom the pupil's name stands for the payer. "Meron" with the relationship
  // MOTHER becomes "Meron (Mother)".
  return {
    schoolName,
    heading: schoolName || 'Official receipt',
    facts: [
      [
        'Received from',
        `${receivedFrom || name || '—'}${relationship ? ` (${humanise(relationship)})` : ''}`,
      ],
      ['For', `${name || '—'}${studentNumber ? ` · ${studentNumber}` : ''}`],
      ['Paid on', formatDate(paidOn)],
      [
        'Method',
        `${humanise(method)}${bankName ? ` · ${bankName}` : ''}${reference ? ` · ref ${reference}` : ''}`,
      ],
    ] as const,
    invoices: (invoices ?? []).map(({ invoiceNumber, lines, applied }) => ({
      number: invoiceNumber ?? '',
      what: (lines ?? []).map(({ description }) => description).join(', '),
      applied: `${applied} ${currency}`,
    })),
  };
}

export const VALIDITY =
  'This receipt reproduces the record made when the payment was verified. It is valid without a signature.';
