import { useQueryClient } from '@tanstack/react-query';
import type { Form } from '@/client/adapter';
import { idCards, type IdCard, type IdCardHolderView } from '@/client/endpoints/idCards';
import { isUnanswered, OutcomeUnknown } from '@/client/unanswered';

export const OWN_CARD = { queryKey: ['id-cards', 'me'], queryFn: idCards.mine };

export const cardOfChild = (studentId: string) => ({
  queryKey: ['id-cards', 'child', studentId],
  queryFn: () => idCards.child(studentId),
});

/** Applies for a new card. Where the answer is lost, the school is asked whether it has the application. */
export function useApplication(childId?: string) {
  const cache = useQueryClient();
  return async (body: Form<'idCardApply'>) => {
    try {
      await (childId ? idCards.applyForChild(childId, body) : idCards.apply(body));
    } catch (failure) {
      if (!isUnanswered(failure)) throw failure;
      const view = childId ? cardOfChild(childId) : OWN_CARD;
      const { request } = await cache.fetchQuery({ ...view, staleTime: 0, retry: false }).catch(() => {
        throw new OutcomeUnknown();
      });
      if (request?.status !== 'PENDING') throw failure;
    }
  };
}

export const holdsCard = (view: IdCardHolderView): view is IdCardHolderView & { card: IdCard } => !!view.card;
