/*
 * Lists requests in up to three views and opens one when its row is pressed. The chosen view
 * decides which query feeds the list and picks the chips, footer and empty text from one table,
 * while the chosen chip narrows the list query. The inbox query does not depend on the view,
 * because its counts also label the switch. People with only family roles get neither the switch
 * nor the inbox and stay with their own requests.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { requests, type RequestSummary, type WaitingRequest } from '@/client/endpoints/requests';
import { useWebT } from '@/i18n/web';
import { useSignedIn } from '@/shell/session';
import { ChipPick } from '@/ui/Chip';
import { formatRelative } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { Text } from '@/ui/Text';
import { dotted } from '@/ui/words';
import { requestStatus } from './status';

type View = 'inbox' | 'mine' | 'all';

interface Look {
  /** Status and label; the first one filters nothing. */
  chips: readonly { value: string; label: string }[];
  footer?: string;
  empty: { title: string; detail: string };
}

/**
 * Typed as a full Record, so a new View does not compile until it has its texts here. An empty
 * chips array leaves out the whole filter row, as in the inbox, whose query takes no status.
 */
const LOOKS: Record<View, Look> = {
  inbox: {
    chips: [],
    footer:
      'Everything you could decide is listed, not only what is assigned to you — so nothing stalls because one person is away.',
    empty: { title: 'Nothing waiting', detail: 'Requests you can decide appear here as people raise them.' },
  },
  mine: {
    chips: [
      { value: '', label: 'Everything' },
      { value: 'DRAFT', label: 'Drafts' },
      { value: 'SUBMITTED', label: 'Sent' },
      { value: 'UNDER_REVIEW', label: 'Being looked at' },
      { value: 'APPROVED', label: 'Approved' },
      { value: 'REJECTED', label: 'Refused' },
      { value: 'RESOLVED', label: 'Finished' },
    ],
    empty: {
      title: 'You have not asked for anything',
      detail: 'Tap “Ask” — a transfer, an afternoon off, a complaint.',
    },
  },
  all: {
    chips: [
      { value: '', label: 'Everything' },
      { value: 'SUBMITTED', label: 'Waiting' },
      { value: 'UNDER_REVIEW', label: 'Being looked at' },
      { value: 'APPROVED', label: 'Approved' },
      { value: 'REJECTED', label: 'Refused' },
      { value: 'RESOLVED', label: 'Finished' },
    ],
    footer: 'Only the kinds you are allowed to decide.',
    empty: { title: 'Nothing here', detail: 'Requests of the kinds you can decide will appear here.' },
  },
};

/** What people ask the school for: what one may decide, one's own, and all of them. */
export function RequestsScreen() {
  const title = useWebT('nav')('requests');
  const { roles } = useSignedIn().snapshot.user;
  // The length check matters because every() is true for an empty array: without it, somebody with
  // no roles would count as family. One other role is enough to leave the group, so PARENT with
  // TEACHER gives false.
  const isFamily = roles.length > 0 && roles.every(role => role === 'PARENT' || role === 'STUDENT');
  const [view, setView] = useState<View>(isFamily ? 'mine' : 'inbox');
  // Holds the value of the chosen chip. One state serves both filtered views, though their chips
  // differ.
  const [status, setStatus] = useState('');

  // Fetched for everybody but families, even while another view is open, since the first segment
  // shows the number waiting.
  const inbox = useQuery({ queryKey: ['requests', 'inbox'], queryFn: requests.inbox, enabled: !isFamily });
  // View and status are both in the key, so each combination is cached by itself. In the inbox
  // view the key ends in the status and so differs from the two-part key above; the query is
  // switched off there.
  const list = useQuery({
    queryKey: ['requests', view, status],
    queryFn: () => requests[view === 'all' ? 'list' : 'mine']({ status }),
    enabled: view !== 'inbox',
  });
  const shown: ReadingState<{ items: (RequestSummary | WaitingRequest)[] }> = view === 'inbox' ? inbox : list;

  // The defaults hold while the inbox loads, after it fails and for families, for whom it never
  // runs. The segment then reads "For you" without a number.
  const { mine = 0, others = 0 } = inbox.data ?? {};
  const { chips, footer, empty } = LOOKS[view];
  // Only two views have a heading: with mine at 3 and others at 2 the inbox says "3 with you, 2
  // with a colleague". One's own requests get undefined.
  const titleOf = (items: unknown[]) =>
    view === 'all'
      ? plural(items.length, 'request')
      : view === 'inbox'
        ? `${mine} with you, ${others} with a colleague`
        : undefined;

  return (
    <>
      <Screen title={title} shows={[view === 'inbox' ? inbox : list]} gap="lg">
        <Text variant="callout" tone="secondary">
          {isFamily
            ? 'What you have asked the school for, and what it decided.'
            : 'What people have asked the school for, and what was decided.'}
        </Text>
        {!isFamily && (
          <Segmented
            options={[
              { value: 'inbox', label: mine > 0 ? `For you (${mine})` : 'For you' },
              { value: 'mine', label: 'Yours' },
              { value: 'all', label: 'Everything' },
            ]}
            value={view}
            onChange={next => {
              setView(next);
              // Cleared together with the view, in one render. Otherwise DRAFT, chosen under
              // "Yours", would go on filtering "Everything", which has no chip to show it.
              setStatus('');
            }}
          />
        )}
        {chips.length > 0 && <ChipPick options={chips} value={status} onChange={setStatus} />}
        <Reading of={shown} empty={{ icon: 'tray', ...empty }}>
          {({ items }) => (
            <Section title={titleOf(items)} footer={footer}>
              <LongList items={items}>
                {request => (
                  <Row
                    title={request.title}
                    detail={detailOf(request)}
                    note={<Pill {...requestStatus(request.status)} />}
                    onPress={() => router.push(path('/requests', request.id))}
                  />
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>
      <Fab label="Ask" onPress={() => router.push('/requests/new')} />
    </>
  );
}

/**
 * A request not yet submitted is dated by its creation. The conditional parts come out as false
 * when they do not apply, so a count of 0 adds no escalation text while 2 gives "escalated 2×".
 * Only items that carry isMine say with whom they are.
 */
const detailOf = (request: RequestSummary | WaitingRequest) =>
  dotted(
    request.reference,
    formatRelative(request.submittedAt ?? request.createdAt),
    request.escalationCount > 0 && `escalated ${request.escalationCount}×`,
    'isMine' in request && (request.isMine ? 'With you' : 'With a colleague'),
  );
