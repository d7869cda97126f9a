/*
 * Lists the families that have signed up for an event and offers to call one when its row is
 * pressed. One query feeds both the subtitle and the list, so the two agree with each other. While
 * there is no data the subtitle is left out.
 */
import { useQuery } from '@tanstack/react-query';
import { cms } from '@/client/endpoints/cms';
import { telephone } from '@/device/safeLink';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { useOpenLink } from '@/ui/useOpenLink';
import { dotted, humanise, inOnePiece } from '@/ui/words';
import type { SiteEvent } from './EventSheet';

/** A family that has signed up on the website. */
interface Registration {
  id: string;
  name: string;
  phone: string;
  email?: string | null;
  /** How many come, with them. */
  partySize: number;
  /**
   * REGISTERED gets the positive pill. Any other value is shown in neutral with its own words, so
   * a further status needs no case here.
   */
  status: string;
}

interface Registrations {
  items: Registration[];
  /**
   * Counts people, not registrations, and is taken from the answer instead of being added up here.
   * With a total of 5 and two items the subtitle reads "5 people across 2 registrations".
   */
  totalPeople: number;
}

type RegistrationsSheetProps = { event: Pick<SiteEvent, 'id' | 'title'>; onClose: () => void };

export function RegistrationsSheet({ event: { id, title }, onClose }: RegistrationsSheetProps) {
  const openLink = useOpenLink();
  // The event's id is part of the key, so that the families of one event are not served from the
  // cache for another.
  const registrations = useQuery({
    queryKey: ['cms', 'event-registrations', id],
    queryFn: () => cms.eventRegistrations<Registrations>(id),
  });
  const { data } = registrations;
  return (
    <Sheet
      onClose={onClose}
      title={`Who is coming to ${title}`}
      subtitle={
        data &&
        `${plural(data.totalPeople, 'person', 'people')} across ${plural(data.items.length, 'registration')}`
      }
    >
      <Reading of={registrations} empty={{ icon: 'people', title: 'Nobody yet' }}>
        {({ items }) => (
          <Section>
            <LongList items={items}>
              {({ name, phone, email, partySize, status }) => (
                <Row
                  icon="person"
                  hue="orange"
                  title={name}
                  detail={dotted(phone, email, inOnePiece(`party of ${partySize}`))}
                  accessory={
                    <Pill tone={status === 'REGISTERED' ? 'positive' : 'neutral'} label={humanise(status)} />
                  }
                  onPress={() => openLink(telephone(phone), `Call ${name}`)}
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
    </Sheet>
  );
}
