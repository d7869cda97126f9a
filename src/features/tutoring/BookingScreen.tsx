/*
 * Reads one booking, keeps it fresh while the page is in front, and hands the same reading to
 * every section below. The sections share one desk, through which their steps run, and the sheets
 * which that desk opens are drawn beside the page. The sections with conditions of their own are
 * payments, lessons and the review; the details and the messages are there for any booking that
 * has been read.
 */
import { useQuery } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import type { TutoringBooking } from '@/client/endpoints/tutoring';
import { useWebT } from '@/i18n/web';
import { Avatar } from '@/ui/Avatar';
import { Banner } from '@/ui/Banner';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { BookingActions } from './BookingActions';
import { BookingDetails } from './BookingDetails';
import { LessonRow } from './LessonRow';
import { Messages } from './Messages';
import { PackageRow } from './PackageRow';
import { Review } from './Review';
import { bookingQuery, useBookingDesk } from './useBookingDesk';
import { bookingTone, CLOSED_BOOKING_STATUSES, useTutoringWords } from './words';

/**
 * One booking, for the family, the tutor and the service's tutoring team alike. `team` says whose calls to use; what
 * there is to see and to do follows the side that the school names.
 */
export function BookingScreen({ id, team = false }: { id: string; team?: boolean }) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  // One desk for the whole page. Its sheets are placed outside Reading, so they don't hang on what
  // the reading has to show at that moment.
  const { desk, sheets } = useBookingDesk(id, team);
  // The two options after the spread win over any of the same name in bookingQuery. When the page
  // loses focus the half-minute polling stops, yet what was last read stays on show.
  const reading = useQuery({
    ...bookingQuery(id, team),
    refetchInterval: 30_000,
    // Under another page nobody reads it.
    enabled: useIsFocused(),
  });
  // Used twice, for the title of the page and for the heading in Head, so the two can't drift
  // apart. Until the first reading has arrived the page's title is empty.
  const titleOf = ({ subject, childName }: TutoringBooking) => `${words.subject(subject)} · ${childName}`;

  // The packages are copied before they are reversed, because reverse works in place and would
  // turn round the array held by the reading, flipping the order at each render. The lessons
  // section also appears without lessons once the booking is ACTIVE or ENDED, and then says that
  // there are none; in other statuses an empty list hides it.
  return (
    <>
      <Screen title={reading.data ? titleOf(reading.data) : ''} shows={[reading]}>
        {/* A failed reading is told above the booking: below it somebody may be writing. */}
        <Reading of={reading} tellsFailure loading={<StateView loading />}>
          {booking => (
            <>
              <View style={styles.top}>
                <Head booking={booking} title={titleOf(booking)} />
                <Standing booking={booking} />
                <BookingActions booking={booking} team={team} desk={desk} />
              </View>
              {booking.packages.length > 0 && (
                <Section title={t('booking.payTitle')} footer={booking.payment?.refundPolicy ?? undefined}>
                  {[...booking.packages].reverse().map(month => (
                    <PackageRow key={month.id} booking={booking} month={month} desk={desk} />
                  ))}
                </Section>
              )}
              {(booking.lessons.length > 0 || ['ACTIVE', 'ENDED'].includes(booking.status)) && (
                <Section title={t('booking.lessons')}>
                  <LongList items={booking.lessons}>
                    {lesson => <LessonRow side={booking.side} lesson={lesson} desk={desk} />}
                  </LongList>
                  {!booking.lessons.length && <Row sentences title={t('booking.noLessons')} />}
                </Section>
              )}
              <BookingDetails booking={booking} team={team} />
              <Messages booking={booking} desk={desk} />
              {booking.canReview && <Review booking={booking} desk={desk} />}
            </>
          )}
        </Reading>
      </Screen>
      {sheets}
    </>
  );
}

/**
 * Shows the person across the table: the family for a tutor, the tutor for everybody else. The
 * family gets a null photo, so Avatar has just the name to go by.
 */
function Head({ booking, title }: { booking: TutoringBooking; title: string }) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  const { side, family, tutor, reference, status } = booking;
  const other = side === 'TUTOR' ? { name: family.name, photoUrl: null } : tutor;
  return (
    <View style={styles.head}>
      <Avatar name={other.name} uri={other.photoUrl} size={80} />
      <Text variant="largeTitle" role="heading" style={styles.centred}>
        {title}
      </Text>
      <Text variant="subhead" tone="secondary" style={styles.centred}>
        {`${other.name} · ${t('booking.reference', { ref: reference })}`}
      </Text>
      <Pill label={words.bookingStatus(status)} tone={bookingTone(status)} />
    </View>
  );
}

/** What happens next, or why nothing does. */
function Standing({ booking: { side, status, statusNote } }: { booking: TutoringBooking }) {
  const t = useWebT('tutoring');
  // The side is lowered and the status kept as it is: FAMILY with ACCEPTED looks up
  // "booking.familyACCEPTED". A new text under such a key shows up here without a change to the
  // code.
  const key = `booking.${side.toLowerCase()}${status}`;
  // Closed statuses come first, so they never reach the lookup by key. The note on the status is
  // preferred, and an empty one falls back to the general text just as null does.
  if (CLOSED_BOOKING_STATUSES.includes(status)) return <Banner title={statusNote || t('booking.closed')} />;
  // Not every pair of side and status needs a text. Without this test a missing one would be asked
  // of t all the same.
  if (!t.has(key)) return null;
  return <Banner tone={side === 'FAMILY' && status === 'ACCEPTED' ? 'caution' : 'accent'} title={t(key)} />;
}

const styles = StyleSheet.create({
  top: { gap: space.lg },
  head: { alignItems: 'center', gap: space.sm },
  centred: { textAlign: 'center' },
});
