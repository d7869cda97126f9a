import { useQuery } from '@tanstack/react-query';
import { academic } from '@/client/endpoints/app';
import { latestTerm } from '@/ui/terms';

/** The shared entry holds the school's own answer; what a screen needs of it is taken out here. */
const yearAndTerm = (answer: Awaited<ReturnType<typeof academic.activeYear>>) =>
  answer.id === undefined
    ? { year: null, term: null }
    : { year: answer, term: latestTerm(answer.terms) ?? null };

/** The active year with its current term; both null where the school has no active year. */
export const useActiveYear = () =>
  useQuery({
    queryKey: ['academic', 'active-year'],
    queryFn: () => academic.activeYear(),
    select: yearAndTerm,
  });
