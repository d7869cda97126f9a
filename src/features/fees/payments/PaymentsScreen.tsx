/*
 * Switches between the queue of claims to verify and the list of all payments. Both queries are
 * made here and passed down, and each is enabled only when its tab can be used, so somebody
 * without the right to approve never fetches the queue.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useCan } from '@/shell/access';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { EveryPayment, usePayments } from './EveryPayment';
import { queueQuery } from './payment';
import { VerificationQueue } from './VerificationQueue';

/** The receipts that wait to be checked, and every payment there was. */
export function PaymentsScreen() {
  const mayDecide = useCan()('finance:approve', 'FULL');
  const [chosen, setChosen] = useState<'queue' | 'all'>('queue');
  // Derived rather than stored: without the right the tab is "all", even though chosen starts as
  // "queue".
  const tab = mayDecide ? chosen : 'all';
  const queue = useQuery({ ...queueQuery, enabled: mayDecide });
  const [status, setStatus] = useState('');
  const payments = usePayments(status, tab === 'all');
  // Undefined until the queue is read. Both that and 0 leave the label without a number.
  const waiting = queue.data?.pending.length;

  return (
    <Screen title="Payments" shows={[tab === 'queue' ? queue : payments]}>
      {mayDecide && (
        <Segmented
          value={tab}
          onChange={setChosen}
          options={[
            { value: 'queue', label: waiting ? `To verify · ${waiting}` : 'To verify' },
            { value: 'all', label: 'Every payment' },
          ]}
        />
      )}
      {tab === 'queue' ? (
        <VerificationQueue queue={queue} />
      ) : (
        <EveryPayment payments={payments} status={status} onStatus={setStatus} />
      )}
    </Screen>
  );
}
