import { ToldError } from '@/client/errorText';
import { notBegun } from '@/client/unanswered';

interface Reading<Data> {
  data: Data | undefined;
  refetch: (options: { throwOnError: true }) => Promise<{ data: Data | undefined }>;
}

/**
 * For a step that decides about many by a list that somebody has read, perhaps hours ago: reads it once more, and fails
 * with these words where it is another one now.
 */
export async function stillAsRead<Data>({ data, refetch }: Reading<Data>, words: string) {
  const { data: now } = await refetch({ throwOnError: true }).catch(notBegun);
  if (JSON.stringify(now) !== JSON.stringify(data)) throw new ToldError(words);
}
