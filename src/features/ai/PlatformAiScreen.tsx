/*
 * Switches between three views of the platform's AI use, starting with the budget. Only the chosen
 * view is mounted, so leaving a tab discards whatever state its view held.
 */
import { useState } from 'react';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Text } from '@/ui/Text';
import { PlatformOverview } from './PlatformOverview';
import { PlatformSchools } from './PlatformSchools';
import { PlatformUsage } from './PlatformUsage';

/**
 * `as const` keeps the values as literals; the type of the `tab` state is derived from them, so a
 * misspelt tab name does not compile.
 */
const TABS = [
  { value: 'budget', label: 'Budget' },
  { value: 'schools', label: 'Schools' },
  { value: 'usage', label: 'Usage' },
] as const;

/** What the service's operators see of the helpers that all schools share, and what these cost. */
export function PlatformAiScreen() {
  const [tab, setTab] = useState<(typeof TABS)[number]['value']>('budget');
  return (
    <Screen title="AI" gap="xl">
      <Segmented options={TABS} value={tab} onChange={setTab} />
      {tab === 'budget' && <PlatformOverview />}
      {tab === 'schools' && <PlatformSchools />}
      {tab === 'usage' && <PlatformUsage />}
      <Text variant="footnote" tone="secondary">
        Models, token caps and prompt versions are edited on the website.
      </Text>
    </Screen>
  );
}
