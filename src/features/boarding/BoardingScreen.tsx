/*
 * Lays out the boarding page: a warning for late boarders, two headline figures, and one of three
 * tabs. The houses and passes queries are run here and handed down, so the figures and the tabs
 * read the same results. The late count is worked out once and feeds both the warning and the
 * figure for those away.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { Hostel, HostelLeave } from '@/client/endpoints/wellbeing';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { plural } from '@/ui/numbers';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Stat, StatRow } from '@/ui/Stat';
import { HOSTELS, housesQuery, isOverdue, passesQuery } from './boarding';
import { Houses } from './Houses';
import { OutPasses } from './OutPasses';
import { VisitorsBook } from './VisitorsBook';

const TABS = [
  { value: 'passes', label: 'Out passes' },
  { value: 'houses', label: 'Houses' },
  { value: 'visitors', label: 'Visitors' },
] as const;

/** The boarding houses: who is away, who sleeps where, and who came to see somebody. */
export function BoardingScreen() {
  // Passed to every tab, each of which receives it as `mayWrite`.
  const mayWrite = useCan()('hostel:update');
  const cache = useQueryClient();
  const [tab, setTab] = useState<(typeof TABS)[number]['value']>('passes');
  const houses = useQuery(housesQuery);
  const passes = useQuery(passesQuery);
  // Counts as 0 until the passes have loaded, so the warning does not appear on missing data.
  const overdue = passes.data?.items.filter(isOverdue).length ?? 0;

  // Refreshing invalidates by the `HOSTELS` key prefix instead of refetching the two queries by
  // name, so it reaches whatever else is cached under that prefix.
  return (
    <Screen
      title="Boarding"
      shows={[{ refetch: () => cache.invalidateQueries({ queryKey: HOSTELS }) }]}
      gap="lg"
    >
      {overdue > 0 && (
        <Banner
          tone="critical"
          icon="warning"
          title={`${plural(overdue, 'boarder')} past the time they were due back`}
          detail="Sign them in the moment they arrive."
        />
      )}
      <Figures houses={houses.data?.items} passes={passes.data?.items} overdue={overdue} />
      <Segmented options={TABS} value={tab} onChange={setTab} />
      {tab === 'passes' && (
        <OutPasses passes={passes} houses={houses.data?.items ?? []} mayWrite={mayWrite} />
      )}
      {tab === 'houses' && <Houses houses={houses} mayWrite={mayWrite} />}
      {tab === 'visitors' && <VisitorsBook houses={houses} mayWrite={mayWrite} />}
    </Screen>
  );
}

/**
 * Both lists are optional because the figures are drawn before the queries answer.
 */
type FiguresProps = { houses?: readonly Hostel[]; passes?: readonly HostelLeave[]; overdue: number };

function Figures({ houses, passes, overdue }: FiguresProps) {
  // Adds one field across the houses: 12 and 20 occupied give 32. With no data yet the optional
  // chain yields undefined rather than 0, which keeps "not loaded" distinct from "empty".
  const sum = (of: 'occupied' | 'capacity') => houses?.reduce((all, house) => all + house[of], 0);
  return (
    <StatRow>
      <Stat
        icon="bed"
        hue="violet"
        label="Boarders in"
        value={sum('occupied')}
        detail={houses && `${sum('capacity')} beds in ${plural(houses.length, 'house')}`}
      />
      <Stat
        icon="exit"
        hue="amber"
        label="Away tonight"
        value={passes?.filter(({ status }) => status === 'DEPARTED').length}
        detail={overdue ? `${overdue} overdue` : undefined}
        tone={overdue ? 'critical' : 'neutral'}
      />
    </StatRow>
  );
}
