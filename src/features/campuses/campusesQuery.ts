import { branches } from '@/client/endpoints/branches';

/** The campuses, with or without those that are closed. */
export const campusesQuery = (withClosed: boolean) => ({
  queryKey: ['branches', withClosed],
  queryFn: () => branches.list(withClosed),
});
