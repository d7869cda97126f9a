/*
 * Lays out the terms of a booking as read-only rows: child, place, schedule, start and price, then
 * the note if there is one. A last row about the family, the tutor and the commission is added for
 * the team. The words, dates and times come from the shared tutoring hooks.
 */
import type { TutoringBooking } from '@/client/endpoints/tutoring';
import { useWebT } from '@/i18n/web';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { dotted } from '@/ui/words';
import { birr, useEthiopianTime, useTutoringDates, useTutoringWords } from './words';

/** What was agreed. */
export function BookingDetails({ booking, team }: { booking: TutoringBooking; team: boolean }) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  const { date } = useTutoringDates();
  const ethiopianTime = useEthiopianTime();
  // The commission is tested by type and not by truth, so that 0 still reads as "commission 0%"
  // while a missing one is left out.
  const { side, family, tutor, commissionPct, tutorLessonShare, note } = booking;
  // Stays null for everybody but the tutor. The price row then shows the full lesson price with
  // its minutes, as it also does for a tutor whose share is missing; a share of 0 is still shown
  // as a share.
  const share = side === 'TUTOR' ? tutorLessonShare : null;
  // The address row appears for HOME alone, and a null address there is replaced by the text that
  // says it is hidden.
  return (
    <Section title={t('booking.details')}>
      <Row sentences title={t('booking.child')} detail={`${booking.childName} · ${booking.childGrade}`} />
      <Row title={t('booking.where')} detail={words.mode(booking.mode)} />
      {booking.mode === 'HOME' && (
        <Row sentences title={t('booking.address')} detail={booking.address ?? t('booking.addressHidden')} />
      )}
      <Row
        sentences
        title={t('booking.schedule')}
        detail={ethiopianTime.mark(
          booking.schedule.map(({ day, time }) => `${words.dayShort(day)} ${time}`).join(' · '),
        )}
      />
      <Row title={t('booking.startDate')} detail={date(booking.startDate)} />
      <Row
        title={t('booking.lessonPrice')}
        detail={
          share === null || share === undefined
            ? `${t('common.birr', { amount: birr(booking.lessonPrice) })} · ${booking.lessonMinutes}′`
            : t('booking.yourShare', { amount: birr(share) })
        }
      />
      {note && <Row sentences title={t('common.optional')} detail={note} />}
      {team && (
        <Row
          sentences
          title={`Family: ${family.name}`}
          detail={dotted(
            family.email,
            family.phone,
            family.fromSchool && 'from a Vorl Rured school',
            `tutor ${tutor.name}`,
            typeof commissionPct === 'number' && `commission ${commissionPct}%`,
          )}
        />
      )}
    </Section>
  );
}
