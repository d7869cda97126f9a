/*
 * Shows one of three views under a segmented control and fetches data according to the view
 * chosen. The chosen view is the one piece of local state: it switches the queries on, selects the
 * query handed to the screen, and decides which list is drawn. The view of unread messages waits
 * for two answers, its own and the banks, since a message is matched to a bank by its sender.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { automationConsole } from '@/client/endpoints/automationConsole';
import { Reading, together } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Banks } from './Banks';
import { banksQuery } from './banksQuery';
import { Phones } from './Phones';
import type { FleetPhone, UnreadSms } from './template';
import { Unread } from './Unread';

/**
 * `as const` keeps the values as literals, so the state below accepts these three words and no
 * other string.
 */
const VIEWS = [
  { value: 'banks', label: 'Banks' },
  { value: 'unread', label: 'Not read' },
  { value: 'phones', label: 'Phones' },
] as const;

/** Which banks the service can read, what it could not read, and the phones that forward the messages. */
export function PlatformAutomationScreen() {
  const [view, setView] = useState<(typeof VIEWS)[number]['value']>('banks');
  // Stays on for the unread messages too, which need the banks to open a template for a sender.
  const banks = useQuery({ ...banksQuery, enabled: view !== 'phones' });
  const unread = useQuery({
    queryKey: ['platform', 'payment-automation', 'unread'],
    queryFn: () => automationConsole.unrecognized<UnreadSms[]>(),
    enabled: view === 'unread',
  });
  const phones = useQuery({
    queryKey: ['platform', 'payment-automation', 'fleet'],
    queryFn: () => automationConsole.fleet<FleetPhone[]>(),
    enabled: view === 'phones',
  });
  // The view's value doubles as the key of the object in `shows`, so a new view needs an entry
  // there with the same name.
  return (
    <Screen title="Bank SMS" shows={[{ banks, unread, phones }[view]]}>
      <Segmented value={view} onChange={setView} options={VIEWS} />
      {view === 'banks' && <Reading of={banks}>{data => <Banks banks={data} />}</Reading>}
      {view === 'unread' && (
        <Reading of={together(unread, banks)}>
          {([messages, known]) => <Unread messages={messages} banks={known} />}
        </Reading>
      )}
      {view === 'phones' && (
        <Reading
          of={phones}
          empty={{
            icon: 'phone',
            title: 'No phones paired',
            detail: 'Schools pair theirs under Bank SMS verification.',
          }}
        >
          {data => <Phones phones={data} />}
        </Reading>
      )}
    </Screen>
  );
}
