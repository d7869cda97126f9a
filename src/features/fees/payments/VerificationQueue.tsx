/*
 * Lists the claims that wait for a decision and opens Review for the one that is tapped. The list
 * itself is drawn from the query its caller passes in, while opening a claim reads the same queue
 * again through the query cache. As both use the key of queueQuery, that second reading also
 * refreshes the list behind the sheet.
 */
import { useQueryClient } from '@tanstack/react-query';
import { Banner } from '@/ui/Banner';
import { formatRelative } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { formatBirr } from '@/ui/money';
import { MoneyRow } from '@/ui/MoneyRow';
import { Pill } from '@/ui/Pill';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { AUTOMATION_BADGE, queueQuery, type QueuedPayment } from './payment';
import { Review } from './Review';

/**
 * A missing reference is shown as a dash instead of being left out, so that whoever checks sees
 * that none was given.
 */
const detailOf = ({ method, bankName, reference, periods, submittedAt }: QueuedPayment) =>
  dotted(
    humanise(method),
    bankName,
    `ref ${reference || '—'}`,
    periods.join(', '),
    `sent ${formatRelative(submittedAt)}`,
  );

export function VerificationQueue({ queue }: { queue: ReadingState<{ pending: QueuedPayment[] }> }) {
  const cache = useQueryClient();
  // The bank may have said something of it since the queue was read.
  const review = useSheet<QueuedPayment>(async ({ id }) => {
    // A staleTime of 0 makes the cache ask the server again even if the queue was read a moment
    // ago.
    const { pending } = await cache.fetchQuery({ ...queueQuery, staleTime: 0 });
    // Undefined if the payment has left the queue in the meantime, for example because a colleague
    // decided on it.
    return pending.find(payment => payment.id === id);
  });
  return (
    <>
      <Reading
        of={queue}
        isEmpty={({ pending }) => !pending.length}
        empty={{
          icon: 'check',
          title: 'Nothing waiting',
          detail: 'Every uploaded receipt has been checked.',
        }}
      >
        {({ pending }) => (
          <>
            <Banner
              tone="caution"
              title="Check each one against the bank before approving."
              detail="Approving counts the money and issues a receipt. A slip is what a parent says they paid — the bank is what arrived."
            />
            <Section title="Uploaded receipts, oldest first">
              <LongList items={pending}>
                {payment => {
                  // A payment without automation looks up the empty key, which has no entry. It
                  // gets no pill, and neither does a status that the table doesn't know.
                  const badge = AUTOMATION_BADGE[payment.automation?.status ?? ''];
                  return (
                    <MoneyRow
                      icon="receipt"
                      hue="amber"
                      title={payment.student.name}
                      detail={detailOf(payment)}
                      value={formatBirr(payment.amount)}
                      note={badge && <Pill {...badge} />}
                      onPress={() => review.open(payment)}
                    />
                  );
                }}
              </LongList>
            </Section>
          </>
        )}
      </Reading>
      {review.show((payment, close) => (
        <Review payment={payment} onClose={close} />
      ))}
    </>
  );
}
