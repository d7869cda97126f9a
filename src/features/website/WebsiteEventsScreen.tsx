/*
 * Lists the school's public events and opens the sheets behind them. One query, `eventsQuery`,
 * feeds the screen, the empty and loading states and the list, and is also handed to `ContentList`
 * as the list that its status changes and deletions concern. The floating button and the list's
 * edit action share one sheet state that ends in `EventSheet`; the button on an event with
 * registration uses a second one that ends in `RegistrationsSheet`. Both sheets are rendered
 * beside `Screen`, not inside it.
 */
import { useQuery } from '@tanstack/react-query';
import { cms } from '@/client/endpoints/cms';
import { Button } from '@/ui/Button';
import { formatDateTime } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { Reading } from '@/ui/Reading';
import { oneOf } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise, inOnePiece } from '@/ui/words';
import { ContentList } from './ContentList';
import { EventSheet, eventsQuery, type SiteEvent } from './EventSheet';
import { RegistrationsSheet } from './RegistrationsSheet';

/** What the school invites the public to. */
export function WebsiteEventsScreen() {
  const events = useQuery(eventsQuery);
  // `undefined` is a regular value here: the floating button opens the sheet with it for a new
  // event, while the list passes the event to be edited. `EventSheet` tells the two cases apart by
  // its `event` prop.
  const editing = useSheet<SiteEvent | undefined>(oneOf(events));
  const counting = useSheet<SiteEvent>();
  // The sign-up button appears for events with `allowsRegistration`. Its label drops the limit
  // when `capacity` is missing or 0: 12 sign-ups for 40 places read “Coming · 12 / 40”, without a
  // capacity “Coming · 12”.
  return (
    <>
      <Screen title="Events" shows={[events]} gap="lg">
        <Text variant="footnote" tone="secondary">
          Open days, parents’ evenings, graduations — the things the public is invited to.
        </Text>
        <Reading
          of={events}
          empty={{
            icon: 'calendar',
            title: 'No events yet',
            detail: 'Add an open day and families can register for it from the website.',
          }}
        >
          {({ items }) => (
            <ContentList
              icon="calendar"
              hue="orange"
              items={items}
              list={eventsQuery}
              detailOf={({ startsAt, location, category }) =>
                dotted(inOnePiece(formatDateTime(startsAt)), location, humanise(category))
              }
              onEdit={editing.open}
              setStatus={cms.setEventStatus}
              remove={cms.removeEvent}
              deletion={{
                description:
                  'It is not on the website. Deleting it takes it off this list; the record and its sign-ups are kept for the audit trail.',
                placeholder: 'Entered twice; the other one is the right date',
                done: 'Event deleted',
              }}
            >
              {event =>
                event.allowsRegistration && (
                  <Button
                    compact
                    variant="tinted"
                    icon="people"
                    label={`Coming · ${event.registeredCount}${event.capacity ? ` / ${event.capacity}` : ''}`}
                    onPress={() => counting.open(event)}
                  />
                )
              }
            </ContentList>
          )}
        </Reading>
      </Screen>
      <Fab icon="plus" label="Add an event" onPress={() => editing.open(undefined)} />
      {editing.show((event, close) => (
        <EventSheet event={event} onClose={close} />
      ))}
      {counting.show((event, close) => (
        <RegistrationsSheet event={event} onClose={close} />
      ))}
    </>
  );
}
