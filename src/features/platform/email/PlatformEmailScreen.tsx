/*
 * Puts the e-mail figures above three tabs: broadcasts, subscribers and the sending settings. The
 * summary is polled whichever tab is open, and until it has arrived the tabs can already be used
 * without it. Only the chosen tab is mounted, so what the other two keep in their own state is
 * gone after a switch.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { Banner } from '@/ui/Banner';
import { formatNumber } from '@/ui/numbers';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Stat, StatRow } from '@/ui/Stat';
import { useShownOf } from '../useShownOf';
import { Broadcasts } from './Broadcasts';
import { leftToday, summaryQuery } from './queries';
import { Settings, useSendingSettings } from './Settings';
import { Subscribers } from './Subscribers';

/**
 * The const assertion keeps the values as literals, from which the type of the tab state is
 * derived; a tab added here also needs its own line at the end of the screen.
 */
const TABS = [
  { value: 'broadcasts', label: 'Broadcasts' },
  { value: 'subscribers', label: 'Subscribers' },
  { value: 'sending', label: 'Sending' },
] as const;

const ASK_EVERY_MS = 15_000;

/** What the service's operators write to many people at once, who has subscribed, and how fast it goes out. */
export function PlatformEmailScreen() {
  const [tab, setTab] = useState<(typeof TABS)[number]['value']>('broadcasts');
  // Only the data is taken, so a failed request shows no error here. A status missing from the
  // subscriber counts is shown as 0.
  const { data: summary } = useQuery({ ...summaryQuery, refetchInterval: ASK_EVERY_MS });
  // Called by the screen and not by the tab, so its state outlives a switch to another tab. The
  // flag tells it whether the settings are being shown.
  const settings = useSendingSettings(tab === 'sending');
  return (
    <Screen title="Email & newsletter" shows={useShownOf('email-admin')} gap="lg">
      {summary && (
        <>
          {summary.driver !== 'smtp' && (
            <Banner
              tone="caution"
              title={`Email is set to ${summary.driver}`}
              detail="Nothing actually leaves the server until EMAIL_DRIVER is smtp."
            />
          )}
          <StatRow>
            <Stat
              icon="people"
              hue="green"
              label="Subscribers"
              value={formatNumber(summary.subscribers.SUBSCRIBED ?? 0)}
              detail={`${formatNumber(summary.subscribers.PENDING ?? 0)} to confirm`}
            />
            <Stat
              icon="mail"
              hue="blue"
              label="Sent 24 h"
              value={`${summary.sentLastDay}/${summary.dailyLimit}`}
              detail={`${formatNumber(leftToday(summary))} left`}
            />
            <Stat
              icon="send"
              hue="orange"
              label="Sending"
              value={formatNumber(summary.sending)}
              detail={`${formatNumber(summary.scheduled)} scheduled`}
            />
          </StatRow>
        </>
      )}
      <Segmented options={TABS} value={tab} onChange={setTab} />
      {tab === 'broadcasts' && <Broadcasts />}
      {tab === 'subscribers' && <Subscribers />}
      {tab === 'sending' && <Settings settings={settings} />}
    </Screen>
  );
}
