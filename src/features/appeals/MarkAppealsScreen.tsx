/*
 * Lists the queries that a teacher has received and opens the sheet for answering them. The filter
 * picks both the request and the wording for an empty list. Pressing the button on a card passes
 * that appeal to the sheet held in answering, and AnswerSheet is drawn beside the screen until it
 * calls close.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { gradebook } from '@/client/endpoints/gradebook';
import { LongList } from '@/ui/LongList';
import { Reading } from '@/ui/Reading';
import { oneOf } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { AnswerSheet } from './AnswerSheet';
import type { MarkAppeal } from './appeal';
import { AppealCard } from './AppealCard';

/**
 * The values do double duty: they are part of the query key and they pick the entry in EMPTY.
 */
const FILTERS = [
  { value: 'OPEN', label: 'Waiting' },
  { value: 'ALL', label: 'Everything' },
] as const;

/**
 * Needs one entry for each value in FILTERS, because an empty list looks its title and detail up
 * by the current filter.
 */
const EMPTY = {
  OPEN: {
    title: 'Nothing waiting',
    detail: 'No pupil in your classes is waiting for an answer about a mark.',
  },
  ALL: {
    title: 'No queries yet',
    detail:
      'A query appears here when a pupil or a parent asks for one of your published marks to be looked at again.',
  },
};

/** What pupils and families ask a teacher about published marks. */
export function MarkAppealsScreen() {
  const [filter, setFilter] = useState<(typeof FILTERS)[number]['value']>('OPEN');
  // The filter belongs in the key, so that waiting queries and all queries are cached apart and a
  // switch between them does not show one list under the other's name.
  const appeals = useQuery({
    queryKey: ['gradebook', 'appeals', filter],
    // ALL is a choice on this screen only: it is never sent as a status, and the request goes
    // without any filter.
    queryFn: () =>
      gradebook.appeals<{ items: MarkAppeal[] }>(filter === 'OPEN' ? { status: 'OPEN' } : undefined),
  });
  // Built from the same query that fills the list, so the sheet works on the filter that is
  // showing.
  const answering = useSheet<MarkAppeal>(oneOf(appeals));
  return (
    <>
      <Screen title="Queries about marks" shows={[appeals]} gap="lg">
        <Text variant="subhead" tone="secondary">
          Pupils and families who have asked for a published mark to be looked at again. If they were right,
          say which mark was wrong and what it should be — the change goes to whoever approves results.
        </Text>
        <Segmented options={FILTERS} value={filter} onChange={setFilter} />
        <Reading of={appeals} empty={{ icon: 'check', ...EMPTY[filter] }}>
          {({ items }) => (
            <LongList items={items}>
              {appeal => (
                <View style={{ paddingBottom: space.md }}>
                  <AppealCard appeal={appeal} onAnswer={() => answering.open(appeal)} />
                </View>
              )}
            </LongList>
          )}
        </Reading>
      </Screen>
      {answering.show((appeal, close) => (
        <AnswerSheet appeal={appeal} onClose={close} />
      ))}
    </>
  );
}
