/*
 * Keeps the page number of a list and draws the buttons that move it. `usePage` stores the number
 * with the question it was chosen for, so a number kept from an earlier question no longer counts;
 * `Pages` works out the last page from the answer itself.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Rows } from '@/client/endpoints/emailAdmin';
import { Button } from '@/ui/Button';
import { Text } from '@/ui/Text';

/**
 * 41 results at 20 a page give 2.05, so 3 pages; an empty list still counts as one.
 */
const pagesOf = ({ total, size }: Rows<unknown>) => Math.max(1, Math.ceil(total / size));

/** The page of a list that is looked at, counted from 1. Another question begins with the first page of its answer. */
export function usePage(question: string) {
  const [at, setAt] = useState({ question, page: 1 });
  // React renders again at once after this, and the fallback below already gives 1 in the present
  // pass.
  if (at.question !== question) setAt({ question, page: 1 });
  return [at.question === question ? at.page : 1, (page: number) => setAt({ question, page })] as const;
}

type PagesProps = { of: Rows<unknown>; page: number; onChange: (page: number) => void };

export function Pages({ of, page, onChange }: PagesProps) {
  const last = pagesOf(of);
  // A list that shrank to one page while page 3 was shown keeps its bar, so that Back can still be
  // pressed.
  if (last === 1 && page === 1) return null;
  return (
    <View style={styles.pages}>
      <Button compact variant="plain" label="Back" disabled={page === 1} onPress={() => onChange(page - 1)} />
      <Text variant="footnote" tone="secondary">{`Page ${page} of ${last}`}</Text>
      <Button
        compact
        variant="plain"
        label="More"
        disabled={page >= last}
        onPress={() => onChange(page + 1)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  pages: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
