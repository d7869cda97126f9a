import { useQueryClient } from '@tanstack/react-query';
import type { Form } from '@/client/adapter';
import {
  idCards,
  type IdCard,
  type IdCardApplication,
  type IdCardHolderView,
} from '@/client/endpoints/idCards';
import { makeSure } from '@/client/unanswered';

export const ownCardQuery = { queryKey: ['id-cards', 'me'], queryFn: idCards.mine };

export const childCardQuery = (studentId: string) => ({
  queryKey: ['id-cards', 'child', studentId],
  queryFn: () => idCards.child(studentId),
});

/**
 * Applies for a new card, and takes that back. Where the answer is lost, the school is asked what has become of the
 * application.
 */
export function useApplication(childId?: string) {
  const cache = useQueryClient();
  const settle = (step: () => Promise<unknown>, isDone: (request: IdCardApplication | null) => boolean) =>
    makeSure(step, async () => {
      const view = childId ? childCardQuery(childId) : ownCardQuery;
      const { request } = await cache.fetchQuery({ ...view, staleTime: 0, retry: false });
      return isDone(request) ? request : undefined;
    });
  return {
    apply: (body: Form<'idCardApply'>) =>
      settle(
        () => (childId ? idCards.applyForChild(childId, body) : idCards.apply(body)),
        request => request?.status === 'PENDING',
      ),
    withdraw: (id: string) =>
      settle(
        () => idCards.withdraw(id),
        request => request?.id !== id || request.status === 'WITHDRAWN',
      ),
  };
}

export const holdsCard = (view: IdCardHolderView): view is IdCardHolderView & { card: IdCard } => !!view.card;
