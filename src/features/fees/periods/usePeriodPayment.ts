import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { finance } from '@/client/endpoints/finance';
import { takenOnce } from '@/client/unanswered';
import type { FeePeriod } from './period';

interface StudentPeriods {
  /** In the order of payment. */
  periods: FeePeriod[];
  totals: { unpaid: string; pending: string };
}

export const periodsQuery = (studentId: string) => ({
  queryKey: ['finance', 'periods', studentId],
  queryFn: () => finance.studentPeriods<StudentPeriods>(studentId),
});

interface PeriodPaymentOptions<Payment, Answer> {
  studentId: string;
  /** As they were last read. */
  periods: readonly FeePeriod[] | undefined;
  send: (payment: Payment) => Promise<Answer>;
  /** What a period is once this payment covers it; any other payment may make it something else. */
  becomes: readonly FeePeriod['status'][];
}

/**
 * Payments for whole periods, of which none is sent twice. A lost answer says nothing about the money, so the periods
 * are asked instead.
 */
export function usePeriodPayment<Payment extends { instalmentIds: string[] }, Answer>({
  studentId,
  periods = [],
  send,
  becomes,
}: PeriodPaymentOptions<Payment, Answer>) {
  const cache = useQueryClient();
  const [unsure, setUnsure] = useState<readonly string[]>([]);
  const [once] = useState(takenOnce<Payment, Partial<Answer>>);
  const isCovered = (ids: readonly string[], now: readonly FeePeriod[]) =>
    ids.every(id => now.some(period => period.id === id && becomes.includes(period.status)));

  /** The answer is empty where the school has the payment though its answer was lost. */
  const pay = (payment: Payment) => {
    // What became of an earlier one says nothing of one that asks for more: that may be refused.
    setUnsure(earlier => (payment.instalmentIds.every(id => earlier.includes(id)) ? earlier : []));
    // However it was corrected meanwhile: the periods are paid once.
    return once(payment.instalmentIds.join(), payment, {
      take: send,
      lookUp: async ({ instalmentIds: ids }) => {
        const now = await cache
          .fetchQuery({ ...periodsQuery(studentId), staleTime: 0, retry: false })
          .catch(failure => {
            setUnsure(ids);
            throw failure;
          });
        return isCovered(ids, now.periods) && {};
      },
    });
  };

  return {
    pay,
    /** A payment of which nobody knew has arrived after all. */
    hasArrived: unsure.length > 0 && isCovered(unsure, periods),
  };
}
