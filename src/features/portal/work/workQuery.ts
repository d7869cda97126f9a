import { portal } from '@/client/endpoints/app';

/** All that is set for a child. */
export const workQuery = (studentId: string) => ({
  queryKey: ['portal', 'work', studentId],
  queryFn: () => portal.work(studentId),
});
