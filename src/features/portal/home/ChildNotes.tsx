/*
 * Lists what needs a family's notice about one child, and draws nothing where there is nothing to
 * tell. Late work and overdue books come with the focus handed in, while the bus and the boarding
 * house are asked for here in two queries that do not wait for each other. Each note appears by
 * itself as soon as its data is there.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { transport } from '@/client/endpoints/transport';
import { wellbeing } from '@/client/endpoints/wellbeing';
import { useWebT } from '@/i18n/web';
import { Banner } from '@/ui/Banner';
import { clock as timeOfDay } from '@/ui/dates';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { dotted } from '@/ui/words';
import type { Focus } from '../dashboard';
import { childPage } from '../pages';

interface Bus {
  route: { name: string };
  /**
   * Without a stop the row names the route alone; with one, each time is told only where it is
   * known.
   */
  stop: { name: string; pickupTime?: string | null; dropTime?: string | null } | null;
}

/**
 * The phone is part of the row's detail, which is drawn only when there is a room. Without a room
 * the row gives just the name of the house.
 */
interface Boarding {
  hostel: { name: string; phone?: string | null };
  room: { number: string } | null;
  bedNumber?: string | null;
}

/** What a family should know before anything else: work and books that are late, the bus, the boarding house. */
export function ChildNotes({ focus: { student, work, library } }: { focus: Focus }) {
  const t = useWebT('portal.family');
  const title = useWebT('portal.titles');
  // The student's id is part of the key, so the answers for two children are cached apart. A
  // failed request is not tried again and leaves data undefined, which looks the same as having no
  // bus: the row is left out, with no error shown.
  const bus = useQuery({
    queryKey: ['portal', 'transport', student.id],
    queryFn: () => transport.forStudent<{ arrangement?: Bus | null }>(student.id),
    retry: false,
  }).data?.arrangement;
  const boarding = useQuery({
    queryKey: ['portal', 'boarding', student.id],
    queryFn: () => wellbeing.boardingFor<{ arrangement?: Boarding | null }>(student.id),
    retry: false,
  }).data?.arrangement;
  // The library part may be absent from a dashboard, and then counts as no overdue books.
  const overdueBooks = library?.overdue ?? 0;

  // The section about travel needs the bus or the boarding house, so its title and footer do not
  // stand over an empty list.
  return (
    <>
      {work.missing > 0 && (
        <Banner
          tone="caution"
          title={t('missingWork', { count: work.missing })}
          action={{
            label: title('homework.plain'),
            onPress: () => router.push(childPage(student.id, 'work')),
          }}
        />
      )}
      {overdueBooks > 0 && (
        <Banner
          tone="caution"
          icon="books"
          title={t('libraryOverdue', { count: overdueBooks })}
          action={{
            label: title('library.plain'),
            onPress: () => router.push(childPage(student.id, 'library')),
          }}
        />
      )}
      {(bus || boarding) && (
        <Section title={t('travelTitle')} footer={t('travelBody')}>
          {bus && (
            <Row
              icon="bus"
              hue="amber"
              title={`${t('busRoute')}: ${bus.route.name}`}
              detail={
                bus.stop
                  ? dotted(
                      t('busStop', { stop: bus.stop.name }),
                      bus.stop.pickupTime && t('pickupAt', { time: timeOfDay(bus.stop.pickupTime) }),
                      bus.stop.dropTime && t('dropAt', { time: timeOfDay(bus.stop.dropTime) }),
                    )
                  : undefined
              }
            />
          )}
          {boarding && (
            <Row
              icon="bed"
              hue="violet"
              title={`${t('boarding')}: ${boarding.hostel.name}`}
              detail={
                boarding.room
                  ? dotted(
                      boarding.bedNumber
                        ? t('roomBed', { room: boarding.room.number, bed: boarding.bedNumber })
                        : t('roomOnly', { room: boarding.room.number }),
                      boarding.hostel.phone,
                    )
                  : undefined
              }
            />
          )}
        </Section>
      )}
    </>
  );
}
