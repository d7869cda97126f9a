import { keepPreviousData, useQuery, type QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Rows } from '@/client/endpoints/emailAdmin';
import { Button } from '@/ui/Button';
import { Text } from '@/ui/Text';

/**
 * A list that is looked at page by page. Another `question` begins with the first page of its answer, and until a page
 * is there the one before it stays to be seen.
 */
export function usePages<T>(question: string, queryKey: QueryKey, read: (page: number) => Promise<Rows<T>>) {
  const [at, setAt] = useState({ question, page: 1 });
  if (at.question !== question) setAt({ question, page: 1 });
  const page = at.question === question ? at.page : 1;
  const reading = useQuery({
    queryKey: [...queryKey, page],
    queryFn: () => read(page),
    placeholderData: keepPreviousData,
  });
  const { data, isPlaceholderData } = reading;
  const last = data ? Math.max(1, Math.ceil(data.total / data.size)) : 1;
  // The only row of the last page may have been taken away.
  if (data && !isPlaceholderData && page > last) setAt({ question, page: last });
  return { reading, page, last, turnTo: (next: number) => setAt({ question, page: next }) };
}

type PagesProps = { of: Pick<ReturnType<typeof usePages>, 'page' | 'last' | 'turnTo'> };

export function Pages({ of: { page, last, turnTo } }: PagesProps) {
  if (last === 1) return null;
  return (
    <View style={styles.pages}>
      <Button compact variant="plain" label="Back" disabled={page === 1} onPress={() => turnTo(page - 1)} />
      <Text variant="footnote" tone="secondary">{`Page ${page} of ${last}`}</Text>
      <Button compact variant="plain" label="More" disabled={page >= last} onPress={() => turnTo(page + 1)} />
    </View>
  );
}

const styles = StyleSheet.create({
  pages: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
