import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { finance } from '@/client/endpoints/finance';
import { makeSure } from '@/client/unanswered';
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
export function usePeriodPayment(studentId: string, owed: readonly FeePeriod[]) {
  const cache = useQueryClient();
  const [unsure, setUnsure] = useState<readonly string[]>([]);

  /** Null where the school has the payment though its answer was lost. */
  const payFor = <Answer>(ids: readonly string[], send: () => Promise<Answer>): Promise<Answer | null> =>
    makeSure(send, async () => {
      const { periods } = await cache
        .fetchQuery({ ...periodsQuery(studentId), staleTime: 0, retry: false })
        .catch(failure => {
          setUnsure(ids);
          throw failure;
        });
      return owedOf(periods).some(({ id }) => ids.includes(id)) ? undefined : null;
    });

  return {
    payFor,
    /** A payment of which nobody knew has arrived after all. */
    hasArrived: unsure.length > 0 && !owed.some(({ id }) => unsure.includes(id)),
  };
}
