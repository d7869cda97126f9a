import { idCards, type IdCard, type IdCardHolderView } from '@/client/endpoints/idCards';

export const ownCardQuery = { queryKey: ['id-cards', 'me'], queryFn: idCards.mine };

export const childCardQuery = (studentId: string) => ({
  queryKey: ['id-cards', 'child', studentId],
  queryFn: () => idCards.child(studentId),
});

/** The latest wish for a new card, one's own or a child's, as a list of one; empty while there is none. */
export const applicationQuery = (childId?: string) => {
  const { queryKey, queryFn } = childId ? childCardQuery(childId) : ownCardQuery;
  return {
    queryKey: [...queryKey, 'application'],
    queryFn: async () => {
      const { request } = await queryFn();
      return request ? [request] : [];
    },
  };
};

export const holdsCard = (view: IdCardHolderView): view is IdCardHolderView & { card: IdCard } => !!view.card;
