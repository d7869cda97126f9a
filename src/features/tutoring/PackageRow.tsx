/*
 * Shows one month of a booking as a row and chooses the controls beneath it by who is looking and
 * how the payment stands. A family gets the payment form, the team gets the answer to a submitted
 * payment and the recording of a due refund, and a tutor sees the row alone. The flags worked out
 * at the top decide both the text and the controls. What a press does goes through the booking
 * desk passed down as a prop, together with the month's id.
 */
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import type { TutoringBooking, TutoringPackage } from '@/client/endpoints/tutoring';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { useOpenLink } from '@/ui/useOpenLink';
import { AskButton } from './AskButton';
import { PayForm } from './PayForm';
import { hasBecome, isRefunded } from './steps';
import type { BookingDesk } from './useBookingDesk';
import { birr, CLOSED_BOOKING_STATUSES, packageTone, useTutoringDates, useTutoringWords } from './words';

type PackageRowProps = { booking: TutoringBooking; month: TutoringPackage; desk: BookingDesk };

/** A month of lessons: what it costs, how its payment stands, and what each side does about it. */
export function PackageRow({ booking, month, desk }: PackageRowProps) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  const { date } = useTutoringDates();
  const openLink = useOpenLink();
  const { side } = booking;
  const { status, refundAmount, refundedAt } = month;
  const isTeam = side === 'VORL';
  // Ends up false, undefined or a link, and the row can be pressed just when it is truthy. The
  // own-key check comes first, so a month without an entry gives false and a name inherited from
  // the prototype is not mistaken for a receipt.
  const receipt = isTeam && Object.hasOwn(booking.receipts, month.id) && booking.receipts[month.id];
  // A payment that was sent back opens the form again, while SUBMITTED and PAID keep it shut. A
  // booking in a closed status takes no more money, whatever its months say.
  const isPayable =
    side === 'FAMILY' &&
    ['AWAITING_PAYMENT', 'REJECTED'].includes(status) &&
    !CLOSED_BOOKING_STATUSES.includes(booking.status);
  // The amount is compared with null, so the test is whether a refund was set at all; a date in
  // refundedAt ends it.
  const isRefundDue = refundAmount !== null && !refundedAt;

  // Each entry is either a line of text or something falsy, and the falsy ones are filtered out
  // before the rest are joined with line breaks. A paid month with 2 credit lessons and a
  // verifying date gives a family two lines; with 0 credit lessons it gives one. The commission is
  // tested by its type, so a commission of 0 still gets its line.
  const detail = [
    month.creditLessons && t('booking.credit', { count: month.creditLessons }),
    side === 'FAMILY' && status === 'SUBMITTED' && t('booking.checking'),
    status === 'REJECTED' && month.rejectNote && t('booking.notFound', { note: month.rejectNote }),
    status === 'PAID' && month.verifiedAt && t('booking.paidOn', { date: date(month.verifiedAt) }),
    refundAmount !== null &&
      t(refundedAt ? 'booking.refunded' : 'booking.refundDue', { amount: birr(refundAmount) }),
    isTeam && month.payReference && `${words.method(month.payMethod)} ${month.payReference}`.trim(),
    isTeam &&
      typeof month.commission === 'number' &&
      `Vorl keeps ${birr(month.commission)} · tutor ${birr(month.tutorShare)}`,
  ];
  return (
    <Row
      sentences
      title={t('booking.toPay', {
        amount: birr((side === 'TUTOR' ? month.tutorShare : month.amount) ?? 0),
        count: month.lessonsCount,
        date: date(month.periodStart),
      })}
      detail={detail.filter(Boolean).join('\n')}
      note={<Pill label={words.packageStatus(status)} tone={packageTone(status)} />}
      onPress={receipt ? () => openLink(receipt, 'Open the receipt') : undefined}
      below={
        (isPayable || (isTeam && (status === 'SUBMITTED' || isRefundDue))) && (
          <>
            {isPayable && <PayForm booking={booking} month={month} desk={desk} />}
            {isTeam && status === 'SUBMITTED' && <PaymentCheck month={month} desk={desk} />}
            {isTeam && isRefundDue && (
              <AskButton
                variant="tinted"
                label="Refund sent"
                desk={desk}
                title={`Refund ${birr(refundAmount)} birr`}
                description="Transfer reference"
                run={reference => tutoringTeam.refunded(month.id, reference)}
                isTaken={isRefunded(month.id)}
              />
            )}
          </>
        )
      }
    />
  );
}

/**
 * The team's two answers to a submitted payment. Accepting uses the same month id for the action
 * and for the busy state, so the two must change together; sending back asks for a reason first
 * and passes it to the endpoint.
 */
const PaymentCheck = ({ month: { id }, desk }: Pick<PackageRowProps, 'month' | 'desk'>) => (
  <ButtonPair>
    <Button
      label="Money arrived"
      busy={desk.isBusyWith(id)}
      onPress={() => desk.act(id, () => tutoringTeam.verify(id), hasBecome('PAID', id))}
    />
    <AskButton
      label="Not found"
      desk={desk}
      title="Payment not found"
      confirm="Send back"
      run={reason => tutoringTeam.rejectPayment(id, reason)}
      isTaken={hasBecome('REJECTED', id)}
    />
  </ButtonPair>
);
