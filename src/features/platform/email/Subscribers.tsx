/*
 * Lists the newsletter's subscribers with a search and a status filter, and opens the sheets for
 * adding somebody or looking at one of them. The typed text is debounced and, together with the
 * status, tells `usePages` which rows to fetch. A pressed row is carried into the detail sheet by
 * `looking`. The CSV export stands apart from the list: neither the search nor the filter is
 * passed to it.
 */
import { useState } from 'react';
import { emailAdmin, type Subscriber, type SubscriberStatus } from '@/client/endpoints/emailAdmin';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { ChipPick } from '@/ui/Chip';
import { formatRelative } from '@/ui/dates';
import { formatNumber } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { useShare } from '@/ui/ShareButton';
import { useChange } from '@/ui/useChange';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { languageName } from '../languages';
import { AddSheet } from './AddSheet';
import { Pages, usePages } from './Pages';
import { subscribersLike } from './queries';
import { SubscriberSheet } from './SubscriberSheet';
import { SUBSCRIBER_STATUS } from './words';

/**
 * The empty value means no filter. It has to stay falsy, because the text for an empty list tests
 * `q || status` to tell a search without matches from a newsletter without subscribers. The other
 * labels come from `SUBSCRIBER_STATUS`, so chips and pills use the same words.
 */
const FILTERS: { label: string; value: SubscriberStatus | '' }[] = [
  { label: 'Everyone', value: '' },
  ...(['SUBSCRIBED', 'PENDING', 'UNSUBSCRIBED'] as const).map(value => ({
    value,
    label: SUBSCRIBER_STATUS[value].label,
  })),
];

/** Who gets the newsletter, page by page. */
export function Subscribers() {
  const [status, setStatus] = useState<SubscriberStatus | ''>('');
  const [typed, setTyped] = useState('');
  // Follows `typed` with a delay, so that a quickly typed word does not ask the server again for
  // each letter. The search bar itself shows `typed`, without the delay.
  const search = useDebounced(typed, 350);
  // Spaces at the ends do not count: "ab " and "ab" ask for the same thing under the same query
  // key. Spaces alone count as no search.
  const q = search.trim();
  // Status and search are both part of the key, so answers for different filters are never mixed
  // up. The filtering is left to the server, since only one page of rows is at hand here.
  const subscribers = usePages(`${status} ${search}`, ['email-admin', 'subscribers', status, q], page =>
    emailAdmin.subscribers({ status, q, page }),
  );
  const adding = useSheet();
  // Finds the subscriber's present record again. The search by address may bring back several
  // people, so the right one is picked by id; the result is undefined if that person is no longer
  // found.
  const looking = useSheet<Subscriber>(async ({ id, email }) =>
    (await subscribersLike(email)).find(subscriber => subscriber.id === id),
  );
  const share = useShare();
  // No `done` wording is given here, only one for failure: what follows a successful export is the
  // share.
  const passOn = useChange(emailAdmin.exportSubscribers, {
    failed: 'Not exported',
    // The share is started but not waited for, so "Not exported" speaks only of fetching the CSV
    // and not of a share that was called off.
    onDone: ({ filename, csv }) => void share(csv, filename),
  });

  return (
    <>
      <ButtonPair>
        <Button variant="tinted" icon="plus" label="Add" onPress={adding.open} />
        <Button variant="tinted" icon="share" label="Share CSV" busy={passOn.busy} onPress={passOn.run} />
      </ButtonPair>
      <SearchBar value={typed} onChangeText={setTyped} placeholder="Find an address or name" />
      <ChipPick options={FILTERS} value={status} onChange={setStatus} />
      <Reading
        of={subscribers.reading}
        isEmpty={({ rows }) => !rows.length}
        empty={
          q || status
            ? { icon: 'people', title: 'Nobody matches', detail: 'Try another search or status.' }
            : {
                icon: 'people',
                title: 'No subscribers yet',
                detail: 'The sign-up box at the foot of the website adds people here once they confirm.',
              }
        }
      >
        {answer => (
          <>
            <Section footer={`${formatNumber(answer.total)} in all`}>
              {answer.rows.map(subscriber => (
                <Row
                  key={subscriber.id}
                  title={subscriber.email}
                  detail={dotted(
                    subscriber.name,
                    languageName(subscriber.locale),
                    formatRelative(subscriber.createdAt),
                  )}
                  note={<Pill {...SUBSCRIBER_STATUS[subscriber.status]} />}
                  onPress={() => looking.open(subscriber)}
                />
              ))}
            </Section>
            <Pages of={subscribers} />
          </>
        )}
      </Reading>
      {adding.show((_, close) => (
        <AddSheet onClose={close} />
      ))}
      {looking.show((subscriber, close) => (
        <SubscriberSheet subscriber={subscriber} onClose={close} />
      ))}
    </>
  );
}
