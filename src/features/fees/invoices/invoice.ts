/** Amounts are decimal texts of Birr. */
export interface Invoice {
  invoiceNumber: string;
  status: string;
  student: { id: string; name: string; studentNumber: string };
  section: string | null;
  gradeLevel: string | null;
  term: { name: string } | null;
  academicYear: { label: string } | null;
  issueDate: string;
  dueDate: string;
  lines: { id: string; description: string; category: string; lineTotal: string }[];
  total: string;
  /** The tax in it. */
  taxTotal: string;
  paidAmount: string;
  balance: string;
  /** Why it was waived or cancelled. */
  settleReason: string | null;
  payments: {
    allocationId: string;
    paymentNumber: string;
    method: string;
    paidOn: string;
    status: string;
    amount: string;
  }[];
}

export const isOwed = ({ balance }: Pick<Invoice, 'balance'>) => Number(balance) > 0;

/** The term and the year that it is for. */
export const periodOf = ({ term, academicYear }: Pick<Invoice, 'term' | 'academicYear'>) =>
  `${term?.name ?? ''}${academicYear ? ` · ${academicYear.label}` : ''}`;

/** What stands below the lines, the last of them in bold. */
export function totalsOf(invoice: Invoice): readonly (readonly [label: string, amount: string])[] {
  const { total, taxTotal, paidAmount, balance } = invoice;
  return [
    ['Billed', total],
    ...(Number(taxTotal) > 0 ? [['VAT', taxTotal] as const] : []),
    ['Paid', paidAmount],
    isOwed(invoice) ? ['Outstanding', balance] : ['Total', total],
  ];
}
