import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { finance } from '@/client/endpoints/finance';
import { takenOnce } from '@/client/unanswered';
import { owedOf, type FeePeriod } from './period';

interface StudentPeriods {
  /** In the order of payment. */
  periods: FeePeriod[];
  totals: { unpaid: string; pending: string };
}

export const periodsQuery = (studentId: string) => ({
  queryKey: ['finance', 'periods', studentId],
  queryFn: () => finance.studentPeriods<StudentPeriods>(studentId),
});

/**
 * Payments for whole periods, of which none is sent twice. A lost answer says nothing about the money, so the periods
 * are asked instead; and since paid periods leave the list, the ticks would otherwise stand at the next ones.
 */
export function usePeriodPayment<Payment extends { instalmentIds: string[] }, Answer>(
  studentId: string,
  owed: readonly FeePeriod[],
  send: (payment: Payment) => Promise<Answer>,
) {
  const cache = useQueryClient();
  const [unsure, setUnsure] = useState<readonly string[]>([]);
  const [once] = useState(takenOnce<Payment, Answer | null>);

  /** Null where the school has the payment though its answer was lost. */
  const pay = async (payment: Payment) => {
    // One that was corrected meanwhile is another: the school says itself that its periods are paid.
    const { answer } = await once(JSON.stringify(payment), payment, {
      take: send,
      lookUp: async ({ instalmentIds: ids }) => {
        const { periods } = await cache
          .fetchQuery({ ...periodsQuery(studentId), staleTime: 0, retry: false })
          .catch(failure => {
            setUnsure(ids);
            throw failure;
          });
        return owedOf(periods).some(({ id }) => ids.includes(id)) ? undefined : null;
      },
    });
    return answer;
  };

  return {
    pay,
    /** A payment of which nobody knew has arrived after all. */
    hasArrived: unsure.length > 0 && !owed.some(({ id }) => unsure.includes(id)),
  };
}
