/*
 * Draws the librarian's desk as one page, where the chosen chip decides what stands below the
 * figures. State that has to outlast a change of tab is held at this level and handed down: the
 * catalogue search, the ticked loans and the unsaved shelf edits. Rights are read at the top and
 * decide which tabs, buttons and queries there are. A refresh invalidates the 'library' key, under
 * which the figures, the request queue and the lost reports are cached together.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { library } from '@/client/endpoints/library';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { ChipPick } from '@/ui/Chip';
import { Fab } from '@/ui/Fab';
import { plural } from '@/ui/numbers';
import { Screen } from '@/ui/Screen';
import { Stat, StatRow } from '@/ui/Stat';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { useTicks } from '@/ui/useTicks';
import { AddTitleSheet } from './AddTitleSheet';
import { Catalogue } from './Catalogue';
import { IssueSheet } from './IssueSheet';
import { readLoan, type DeskLoan, type LoanTab } from './loan';
import { LoanList, TickedLoans } from './LoanList';
import { LoanSheet } from './LoanSheet';
import { lostQuery, LostReports } from './LostReports';
import { queueQuery, RequestQueue } from './RequestQueue';
import { Shelves, useShelfEdits } from './Shelves';

interface Figures {
  titles: number;
  copies: number;
  onLoan: number;
  overdue: number;
}

/**
 * LoanTab brings in 'loans' and 'overdue', the two that LoanList draws; as a type of its own it
 * lets Overview's onShow pass nothing but a loan tab.
 */
type Tab = 'catalogue' | 'requests' | LoanTab | 'lost' | 'shelves';

/** The librarian's desk: what is in the library, who has it, and who wants it. */
export function LibraryScreen() {
  const can = useCan();
  const mayLend = can('library:update');
  // Asked for at 'FULL': it opens the requests, lost and shelves tabs and the button that ages
  // loans. For issuing a book or opening a loan, mayLend is enough.
  const mayRun = can('library:update', 'FULL');
  const cache = useQueryClient();
  const [tab, setTab] = useState<Tab>('catalogue');
  // Catalogue is unmounted when another tab is shown, so its search text would be gone on return
  // if it lived there.
  const [typed, setTyped] = useState('');
  const ticks = useTicks();
  const shelves = useShelfEdits();
  const issuing = useSheet();
  const adding = useSheet();
  const loan = useSheet<DeskLoan>(readLoan);

  const figures = useQuery({
    queryKey: ['library', 'dashboard'],
    queryFn: () => library.dashboard<Figures>(),
  });
  // Asked for here because the chips carry the counts before their tabs are opened. RequestQueue
  // and LostReports use the same query objects, so they find the answer in the shared cache.
  // Without mayRun neither query is enabled, and the two tabs are hidden as well.
  const requests = useQuery({ ...queueQuery, enabled: mayRun });
  const lost = useQuery({ ...lostQuery, enabled: mayRun });

  // A count of 0, or one not yet read, is falsy and leaves the bare label: 3 overdue gives
  // 'Overdue · 3', none gives 'Overdue'.
  const tabs: readonly { value: Tab; label: string; count?: number; isHidden?: boolean }[] = [
    { value: 'catalogue', label: 'Catalogue' },
    { value: 'requests', label: 'Requests', count: requests.data?.items.length, isHidden: !mayRun },
    { value: 'loans', label: 'Out on loan' },
    { value: 'overdue', label: 'Overdue', count: figures.data?.overdue },
    { value: 'lost', label: 'Reported lost', count: lost.data?.items.length, isHidden: !mayRun },
    { value: 'shelves', label: 'Shelves', isHidden: !mayRun },
  ];
  const isTicking = ticks.ids.length > 0;

  return (
    <>
      <Screen
        title="Library"
        shows={[{ refetch: () => cache.invalidateQueries({ queryKey: ['library'] }) }]}
        gap="lg"
        footer={isTicking && <TickedLoans ticks={ticks} />}
      >
        {figures.data && <Overview {...figures.data} onShow={setTab} />}
        <ButtonPair>
          <Button
            compact
            variant="tinted"
            icon="sliders"
            label="Lending rules"
            onPress={() => router.push('/library/policy')}
          />
          {can('library:create') && (
            <Button compact variant="tinted" icon="plus" label="Add a title" onPress={adding.open} />
          )}
        </ButtonPair>
        <ChipPick
          options={tabs
            .filter(({ isHidden }) => !isHidden)
            .map(({ value, label, count }) => ({ value, label: count ? `${label} · ${count}` : label }))}
          value={tab}
          onChange={chosen => {
            setTab(chosen);
            // Kept, the ticks would hold the footer open over a tab whose rows may not show them.
            ticks.clear();
          }}
        />
        {tab === 'catalogue' && <Catalogue typed={typed} onType={setTyped} />}
        {tab === 'requests' && <RequestQueue />}
        {(tab === 'loans' || tab === 'overdue') && (
          <LoanList
            key={tab}
            tab={tab}
            ticks={ticks}
            onOpen={mayLend ? loan.open : undefined}
            mayAge={mayRun}
          />
        )}
        {tab === 'lost' && <LostReports />}
        {tab === 'shelves' && <Shelves edits={shelves} />}
      </Screen>
      {mayLend && !isTicking && <Fab icon="book" label="Issue a book" onPress={issuing.open} />}

      {issuing.show((_, close) => (
        <IssueSheet onClose={close} />
      ))}
      {adding.show((_, close) => (
        <AddTitleSheet onClose={close} />
      ))}
      {loan.show((subject, close) => (
        <LoanSheet loan={subject} onClose={close} />
      ))}
    </>
  );
}

/**
 * Drawn once the figures have been read. Tapping the loans figure or the banner moves the desk to
 * that tab; with nothing overdue there is no banner.
 */
const Overview = ({
  titles,
  copies,
  onLoan,
  overdue,
  onShow,
}: Figures & { onShow: (tab: LoanTab) => void }) => (
  <View style={{ gap: space.md }}>
    <StatRow>
      <Stat icon="books" hue="violet" label="Titles" value={titles} detail={`${copies} copies`} />
      <Stat icon="book" hue="sky" label="On loan" value={onLoan} onPress={() => onShow('loans')} />
    </StatRow>
    {overdue > 0 && (
      <Banner
        tone="caution"
        icon="clock"
        title={`${plural(overdue, 'book')} overdue`}
        action={{ label: 'See them', onPress: () => onShow('overdue') }}
      />
    )}
  </View>
);
