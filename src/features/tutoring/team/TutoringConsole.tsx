/*
 * Shows one tab of the team's tools at a time and remembers which. The settings are held here,
 * above the tabs, while the other tabs get nothing from this component but, for the overview, a
 * way to switch.
 */
import { useState, type ReactNode } from 'react';
import { ChipPick } from '@/ui/Chip';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { useHeldPage } from '@/ui/useHeldPage';
import { Applications } from './Applications';
import { Disputes } from './Disputes';
import { Matches } from './Matches';
import { Overview } from './Overview';
import { Payments } from './Payments';
import { Payouts } from './Payouts';
import { Settings, useTutoringSettings } from './Settings';

/**
 * The values are internal names and differ from the labels in places: `requests` opens Matches and
 * `lessons` opens Disputes.
 */
const TABS = [
  { value: 'overview', label: 'Overview' },
  { value: 'tutors', label: 'Tutors' },
  { value: 'requests', label: 'Matches' },
  { value: 'payments', label: 'Payments' },
  { value: 'lessons', label: 'Disputes' },
  { value: 'payouts', label: 'Payouts' },
  { value: 'settings', label: 'Settings' },
] as const;
export type ConsoleTab = (typeof TABS)[number]['value'];

/** Where the service's tutoring team works: what waits for it, and the money between families and tutors. */
export function TutoringConsole() {
  const [tab, setTab] = useState<ConsoleTab>('overview');
  const settings = useTutoringSettings(tab === 'settings');
  // Follows the edits and not the tab, so unsaved settings count while another tab is open.
  useHeldPage(settings.isEdited);
  // The `Record` type makes a tab without an entry here a compile error. Functions are used so
  // that only the chosen tab's element is made.
  const draw: Record<ConsoleTab, () => ReactNode> = {
    overview: () => <Overview onOpen={setTab} />,
    tutors: () => <Applications />,
    requests: () => <Matches />,
    payments: () => <Payments />,
    lessons: () => <Disputes />,
    payouts: () => <Payouts />,
    settings: () => <Settings settings={settings} />,
  };
  return (
    <Screen title="Tutoring" part={tab} gap="xl">
      <Text tone="secondary">Tutors, the families who hire them, the money in between.</Text>
      <ChipPick accent options={TABS} value={tab} onChange={setTab} />
      {draw[tab]()}
    </Screen>
  );
}
