/*
 * Reads the signed-in person's card and passes it to `IdCardBlock`, showing a skeleton during the
 * first load.
 */
import { useQuery } from '@tanstack/react-query';
import { useSignedIn } from '@/shell/session';
import { useReadAgain } from '@/shell/useReadAgain';
import { SkeletonList } from '@/ui/Skeleton';
import { holdsCard, ownCardQuery } from './holderCard';
import { IdCardBlock } from './IdCardBlock';

/** The signed-in person's own card; nothing for those who have none. */
export function MyIdCardSection() {
  const { school } = useSignedIn().snapshot;
  // Without a school the query stays idle; `isLoading` is then false, so no skeleton hangs there.
  const { data, isLoading } = useQuery({ ...ownCardQuery, enabled: !!school });
  useReadAgain(ownCardQuery.queryKey);
  if (isLoading) return <SkeletonList rows={2} />;
  return data && holdsCard(data) ? <IdCardBlock titled data={data} /> : null;
}
