import { useState, type ReactNode } from 'react';
import { Chip, ChipRow } from '@/ui/Chip';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { Applications } from './Applications';
import { Disputes } from './Disputes';
import { Matches } from './Matches';
import { Overview } from './Overview';
import { Payments } from './Payments';
import { Payouts } from './Payouts';
import { Settings } from './Settings';

export type ConsoleTab = keyof typeof TABS;

const TABS = {
  overview: 'Overview',
  tutors: 'Tutors',
  requests: 'Matches',
  payments: 'Payments',
  lessons: 'Disputes',
  payouts: 'Payouts',
  settings: 'Settings',
} as const;

/** Where the service's tutoring team works: what waits for it, and the money between families and tutors. */
export function TutoringConsole() {
  const [tab, setTab] = useState<ConsoleTab>('overview');
  const draw: Record<ConsoleTab, () => ReactNode> = {
    overview: () => <Overview onOpen={setTab} />,
    tutors: () => <Applications />,
    requests: () => <Matches />,
    payments: () => <Payments />,
    lessons: () => <Disputes />,
    payouts: () => <Payouts />,
    settings: () => <Settings />,
  };
  return (
    <Screen title="Tutoring" part={tab} contentStyle={{ gap: space.xl }}>
      <Text tone="secondary">Tutors, the families who hire them, the money in between.</Text>
      <ChipRow>
        {Object.entries(TABS).map(([value, label]) => (
          <Chip
            key={value}
            accent
            label={label}
            selected={value === tab}
            onPress={() => setTab(value as ConsoleTab)}
          />
        ))}
      </ChipRow>
      {draw[tab]()}
    </Screen>
  );
}
