/*
 * Shows one of four finance reports at a time. All four queries are declared on every render, as
 * hooks have to be, but only the one being shown is enabled, so a report is not fetched before its
 * segment is chosen. Each answer is spread into the component that draws it, whose props are the
 * report itself.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { finance } from '@/client/endpoints/finance';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Collected, Owed, type CollectionReport, type OutstandingReport } from './owed';
import { MoneyIn, Refunds, type RefundReport, type TransactionReport } from './moved';

/**
 * `ReportName` is derived from these values. A new report needs an entry here, a query and a
 * branch below.
 */
const REPORTS = [
  { value: 'collection', label: 'Collected' },
  { value: 'outstanding', label: 'Owed' },
  { value: 'transactions', label: 'Money in' },
  { value: 'refunds', label: 'Refunds' },
] as const;
type ReportName = (typeof REPORTS)[number]['value'];

/** The school’s money, added up in four ways. */
export function FinanceReportsScreen() {
  const [shown, setShown] = useState<ReportName>('collection');
  // The comma in `<Answer,>` keeps a .tsx file from reading it as a tag. The name is both the
  // cache key and the switch, so a query runs only while its own segment is shown.
  const report = <Answer,>(name: ReportName, queryFn: () => Promise<Answer>) => ({
    queryKey: ['finance', 'report', name],
    queryFn,
    enabled: shown === name,
  });
  const collection = useQuery(report('collection', () => finance.collectionReport<CollectionReport>()));
  const outstanding = useQuery(report('outstanding', () => finance.outstandingReport<OutstandingReport>()));
  const transactions = useQuery(report('transactions', () => finance.transactionReport<TransactionReport>()));
  const refunds = useQuery(report('refunds', () => finance.refundReport<RefundReport>()));

  return (
    <Screen title="Finance reports" shows={[collection, outstanding, transactions, refunds]}>
      <Segmented value={shown} onChange={setShown} options={REPORTS} />
      {shown === 'collection' && <Reading of={collection}>{data => <Collected {...data} />}</Reading>}
      {shown === 'outstanding' && <Reading of={outstanding}>{data => <Owed {...data} />}</Reading>}
      {shown === 'transactions' && <Reading of={transactions}>{data => <MoneyIn {...data} />}</Reading>}
      {shown === 'refunds' && <Reading of={refunds}>{data => <Refunds {...data} />}</Reading>}
    </Screen>
  );
}
