import { useQuery } from '@tanstack/react-query';
import { me, type WorkItem } from '@/client/endpoints/app';
import { useReadAgain } from '@/shell/useReadAgain';

/** The staff member's work list, shared by the home and the approvals inbox. */
export function useWorkList() {
  const queryKey = ['me', 'worklist'];
  useReadAgain(queryKey);
  return useQuery({ queryKey, queryFn: me.worklist });
}

/** The most urgent first; what is equally urgent keeps the school's order. */
export const byUrgency = (items: readonly WorkItem[]) => [...items].sort((a, b) => b.urgency - a.urgency);
