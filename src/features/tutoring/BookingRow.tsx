/*
 * Sums up a booking in one list row that names the other side, the status and the most pressing
 * thing to do, and opens the booking when pressed. With team set, the path gets the /platform
 * prefix and so leads to the team's own page.
 */
import { router } from 'expo-router';
import type { BookingSummary } from '@/client/endpoints/tutoring';
import { useWebT } from '@/i18n/web';
import { Avatar } from '@/ui/Avatar';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { dotted } from '@/ui/words';
import { bookingTone, useTutoringDates, useTutoringWords } from './words';

/** A booking in the list of a family or a tutor, with what is to be done next. */
export function BookingRow({ booking, team = false }: { booking: BookingSummary; team?: boolean }) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  const { moment } = useTutoringDates();
  const { id, side, status, subject, childName, family, tutor, nextLesson } = booking;
  // A tutor sees the family, which is given no photo here; every other side, the team included,
  // sees the tutor.
  const other = side === 'TUTOR' ? { name: family.name, photoUrl: null } : tutor;

  // The first match wins: a booking to pay with 2 lessons to confirm shows just the payment. A
  // count of 0 is falsy and falls through to the next line. The next lesson comes last and may be
  // a plain time or an object with startsAt; without one, the row keeps the name alone.
  const due = () => {
    if (booking.toPay) return t('browse.toPay');
    if (booking.toConfirm) return t('browse.toConfirm', { count: booking.toConfirm });
    if (booking.toMark) return t('tutor.toMark', { count: booking.toMark });
    const next = typeof nextLesson === 'string' ? nextLesson : nextLesson?.startsAt;
    return next && t('browse.next', { when: moment(next) });
  };
  return (
    <Row
      sentences
      leading={<Avatar name={other.name} uri={other.photoUrl} size={40} />}
      title={`${words.subject(subject)} · ${childName}`}
      detail={dotted(other.name, due())}
      note={<Pill label={words.bookingStatus(status)} tone={bookingTone(status)} />}
      onPress={() =>
        router.push({ pathname: `${team ? '/platform' : ''}/tutoring/bookings/[id]`, params: { id } })
      }
    />
  );
}
