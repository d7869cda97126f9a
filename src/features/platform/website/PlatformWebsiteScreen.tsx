/*
 * Sets five panels behind a segmented control, under a row of figures and a button that opens the
 * public welcome page. The chosen tab is a key of PANELS, and the component found there is drawn
 * without props, so a panel gets nothing from this screen and reads its own data. The figures come
 * from a summary query of their own, which also puts the number of new messages on the Inbox tab.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { siteAdmin } from '@/client/endpoints/siteAdmin';
import { WEB_URL } from '@/client/server';
import { Button } from '@/ui/Button';
import { formatNumber, plural } from '@/ui/numbers';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Stat, StatRow } from '@/ui/Stat';
import { useOpenLink } from '@/ui/useOpenLink';
import { useShownOf } from '../useShownOf';
import { Inbox } from './Inbox';
import { News } from './News';
import { Questions } from './Questions';
import { Schools } from './Schools';
import { Wording } from './Wording';

/**
 * These keys are also the type of the tab state. A panel added here needs an option with the same
 * value in the Segmented below, or nobody can reach it.
 */
const PANELS = { words: Wording, news: News, schools: Schools, faq: Questions, inbox: Inbox };

/** The service's own website, written by its operators. */
export function PlatformWebsiteScreen() {
  const openLink = useOpenLink();
  const [tab, setTab] = useState<keyof typeof PANELS>('words');
  // Without a summary the row of figures is left out and the rest of the screen works as usual.
  // The Inbox tab then has no number, just as with a count of 0; a count of 3 reads "Inbox 3".
  const { data: summary } = useQuery({ queryKey: ['site-admin', 'summary'], queryFn: siteAdmin.summary });
  // The capital matters: JSX takes a lower-case tag for a built-in element. As another tab means
  // another component, React unmounts the old panel and its local state goes with it.
  const Panel = PANELS[tab];
  return (
    <Screen title="Website" shows={useShownOf('site-admin')} gap="lg">
      {summary && (
        <StatRow>
          <Stat icon="mail" hue="blue" label="New messages" value={formatNumber(summary.newMessages)} />
          <Stat
            icon="school"
            hue="green"
            label="Applications"
            value={formatNumber(summary.pendingApplications)}
            detail="waiting"
          />
          <Stat
            icon="news"
            hue="indigo"
            label="Published"
            value={formatNumber(summary.published)}
            detail={plural(summary.drafts, 'draft')}
          />
        </StatRow>
      )}
      <Button
        variant="plain"
        icon="safari"
        label="Open the website"
        onPress={() => openLink(`${WEB_URL}/welcome`, 'Open the website')}
      />
      <Segmented
        options={[
          { value: 'words', label: 'Words' },
          { value: 'news', label: 'News' },
          { value: 'schools', label: 'Schools' },
          { value: 'faq', label: 'FAQ' },
          { value: 'inbox', label: summary?.newMessages ? `Inbox ${summary.newMessages}` : 'Inbox' },
        ]}
        value={tab}
        onChange={setTab}
      />
      <Panel />
    </Screen>
  );
}
