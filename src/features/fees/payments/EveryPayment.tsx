/*
 * Lists payments of one status, or of all of them, with their count and total above. The chosen
 * status lives with the caller, which passes it to usePayments and hands the resulting query back
 * in here. Choosing a chip calls onStatus, the status becomes part of the query key, and the list
 * is read anew under that key. Rows with a receipt lead on to its page.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import { finance } from '@/client/endpoints/finance';
import { ChipPick } from '@/ui/Chip';
import { formatDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { formatBirr, formatBirrCompact } from '@/ui/money';
import { MoneyRow } from '@/ui/MoneyRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { dotted, humanise, onlyTheFirst, sentences } from '@/ui/words';
import { PAYMENT_TONE } from './payment';

interface ListedPayment {
  id: string;
  paymentNumber: string;
  student: { name: string };
  amount: string;
  method: string;
  paidOn: string;
  periods?: string[] | null;
  status: string;
  /** Only once the money counts. */
  receipt?: unknown;
}

interface PaymentList {
  items: ListedPayment[];
  /**
   * Both stand for the whole selection, not for the items beside them: count is compared with the
   * items to tell whether the list was cut short.
   */
  summary: { count: number; total: string };
}

/**
 * The first entry is falsy, so its chip reads "Every status" instead of going through humanise.
 */
const STATUSES = ['', 'COMPLETED', 'AWAITING_VERIFICATION', 'REJECTED', 'REFUNDED'];

/**
 * The status is in the key, so each selection is cached apart from the others. Leaving it out
 * would show one status's payments under another's chip. With enabled false nothing is fetched on
 * its own.
 */
export const usePayments = (status: string, enabled: boolean) =>
  useQuery({
    queryKey: ['finance', 'payments', status],
    // At most 50 are asked for, so with 80 payments the footer has to say that these are the first
    // ones.
    queryFn: () => finance.payments<PaymentList>({ status, limit: 50 }),
    enabled,
  });

type EveryPaymentProps = {
  payments: ReturnType<typeof usePayments>;
  status: string;
  onStatus: (status: string) => void;
};

export const EveryPayment = ({ payments, status, onStatus }: EveryPaymentProps) => (
  <>
    <ChipPick
      options={STATUSES.map(value => ({ value, label: value ? humanise(value) : 'Every status' }))}
      value={status}
      onChange={onStatus}
    />
    {payments.data && (
      <StatRow>
        <Stat icon="list" label="Payments" value={payments.data.summary.count} />
        <Stat icon="money" label="Total" value={formatBirrCompact(payments.data.summary.total)} />
      </StatRow>
    )}
    <Reading
      of={payments}
      empty={{
        icon: 'card',
        title: 'No payments',
        detail: status ? 'None with this status.' : 'Nothing has been paid yet.',
      }}
    >
      {({ items, summary }) => (
        <Section
          footer={sentences(
            onlyTheFirst(items, summary.count, 'The others stand on their invoices.'),
            'A completed payment has a receipt; tap it to see and print it.',
          )}
        >
          <LongList items={items}>{payment => <PaymentRow {...payment} />}</LongList>
        </Section>
      )}
    </Reading>
  </>
);

/**
 * A row can be pressed only if the payment has a receipt, whatever its status says. Missing
 * periods simply drop out of the detail.
 */
function PaymentRow(payment: ListedPayment) {
  const { id, paymentNumber, student, amount, method, paidOn, periods, status, receipt } = payment;
  return (
    <MoneyRow
      icon="money"
      hue={status === 'COMPLETED' ? 'green' : 'amber'}
      title={student.name}
      detail={dotted(paymentNumber, humanise(method), formatDate(paidOn), periods?.join(', '))}
      value={formatBirr(amount)}
      note={<Pill label={humanise(status)} tone={PAYMENT_TONE[status]} />}
      onPress={receipt ? () => router.push(path('/finance/payments', id, 'receipt')) : undefined}
    />
  );
}
