import { library, type LibraryHoldRequest } from '@/client/endpoints/library';
import type { Tone } from '@/ui/tone';

/** All titles, as borrowers browse them. */
export const catalogueQuery = { queryKey: ['library', 'catalogue', 'all'], queryFn: () => library.search() };

export const shelvesQuery = { queryKey: ['library', 'categories'], queryFn: library.categories };

/** What a child has asked the library for. */
export const requestsQuery = (studentId: string) => ({
  queryKey: ['library', 'requests', studentId],
  queryFn: () => library.myRequests(studentId),
});

const STATUSES = {
  PENDING: { label: 'library.pending', tone: 'caution' },
  APPROVED: { label: 'library.approved', tone: 'accent' },
  DECLINED: { label: 'library.declined', tone: 'critical' },
  CANCELLED: { label: 'library.cancelled', tone: 'neutral' },
  COLLECTED: { label: 'library.fulfilled', tone: 'positive' },
  EXPIRED: { label: 'library.expired', tone: 'neutral' },
} as const satisfies Record<string, { label: string; tone: Tone }>;

/** Where a request stands, as its borrower reads it. */
export function requestStanding({ status, readyAt }: LibraryHoldRequest) {
  if (status === 'APPROVED' && readyAt) return { label: 'library.ready', tone: 'positive' } as const;
  return (
    STATUSES[status as keyof typeof STATUSES] ?? ({ label: 'library.pending', tone: 'neutral' } as const)
  );
}

/** Also what is ready at the desk can be given up. */
export const canCancel = ({ status }: LibraryHoldRequest) => status === 'PENDING' || status === 'APPROVED';
