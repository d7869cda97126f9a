/*
 * Turns the status of a booking and the side of whoever is looking into a column of buttons, or
 * into nothing when no step is open. Each entry is guarded by status and side, and the entries
 * that don't apply are filtered out at the end. A plain step goes straight to the desk's act,
 * while a step that needs words opens a sheet through AskButton. Either way the step hands over a
 * test of its outcome: hasBecome with the status it leads to, or hasNextMonth for a renewal.
 */
import { View } from 'react-native';
import { tutoring, type TutoringBooking } from '@/client/endpoints/tutoring';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { space } from '@/ui/tokens';
import { AskButton } from './AskButton';
import { hasBecome } from './steps';
import type { BookingDesk } from './useBookingDesk';

type BookingActionsProps = { booking: TutoringBooking; team: boolean; desk: BookingDesk };

/**
 * One matching package is enough, wherever it stands in the list: REJECTED and SUBMITTED, asked
 * for SUBMITTED, give true. A booking without packages gives false.
 */
const hasMonthIn = ({ packages }: TutoringBooking, ...statuses: string[]) =>
  packages.some(({ status }) => statuses.includes(status));

/**
 * A rejected month counts too, so it hides the renew button just as an unpaid one does. The same
 * test serves as the outcome that act is given for a renewal.
 */
const hasNextMonth = (booking: TutoringBooking) =>
  hasMonthIn(booking, 'AWAITING_PAYMENT', 'SUBMITTED', 'REJECTED');

/** What each side can do with a booking as it stands. */
export function BookingActions({ booking, team, desk }: BookingActionsProps) {
  const t = useWebT('tutoring');
  const { id, side, status } = booking;
  const { act, isBusyWith } = desk;
  const isFamily = side === 'FAMILY';
  const renew = async () => {
    // The next month may have been asked for on another phone.
    const now = await tutoring.booking(id);
    // With an AWAITING_PAYMENT month in the fresh reading, that reading is the result and renew is
    // not called.
    return hasNextMonth(now) ? now : tutoring.renew(id);
  };

  // The order here is the order on the screen, and the conditions can overlap: a family whose
  // booking is ACCEPTED with no SUBMITTED month gets both cancel and end. The last entry asks
  // nothing about the side, and team merely picks whose call it makes.
  const actions = [
    team && status === 'REQUESTED' && (
      <Button
        key="approve"
        label="Approve the match"
        busy={isBusyWith('approve')}
        onPress={() => act('approve', () => tutoringTeam.approve(id, null), hasBecome('APPROVED'))}
      />
    ),
    team && status === 'REQUESTED' && (
      <AskButton
        key="reject"
        label="Do not approve"
        desk={desk}
        title="Do not approve"
        destructive
        run={reason => tutoringTeam.reject(id, reason)}
        isTaken={hasBecome('REJECTED')}
      />
    ),
    side === 'TUTOR' && status === 'APPROVED' && (
      <Button
        key="accept"
        label={t('booking.accept')}
        busy={isBusyWith('accept')}
        onPress={() => act('accept', () => tutoring.accept(id), hasBecome('ACCEPTED'))}
      />
    ),
    side === 'TUTOR' && status === 'APPROVED' && (
      <AskButton
        key="decline"
        label={t('booking.decline')}
        desk={desk}
        title={t('booking.declineTitle')}
        destructive
        run={reason => tutoring.decline(id, reason)}
        isTaken={hasBecome('DECLINED')}
      />
    ),
    isFamily && status === 'ACTIVE' && !hasNextMonth(booking) && (
      <Button
        key="renew"
        variant="tinted"
        label={t('booking.renew')}
        busy={isBusyWith('renew')}
        onPress={() => act('renew', renew, hasNextMonth)}
      />
    ),
    isFamily &&
      ['REQUESTED', 'APPROVED', 'ACCEPTED'].includes(status) &&
      !hasMonthIn(booking, 'SUBMITTED') && (
        <AskButton
          key="cancel"
          label={t('booking.cancelRequest')}
          desk={desk}
          title={t('booking.cancelRequestTitle')}
          destructive
          run={reason => tutoring.cancel(id, reason)}
          isTaken={hasBecome('CANCELLED')}
        />
      ),
    ['ACCEPTED', 'ACTIVE'].includes(status) && (
      <AskButton
        key="end"
        variant="destructive"
        label={t('booking.end')}
        desk={desk}
        title={t('booking.endTitle')}
        description={t('booking.endHint')}
        destructive
        run={reason => (team ? tutoringTeam : tutoring).end(id, reason)}
        isTaken={hasBecome('ENDED')}
      />
    ),
  ].filter(Boolean);
  // With no actions this is false, which React draws as nothing, so no empty View takes up a gap
  // in the column around it.
  return actions.length > 0 && <View style={{ gap: space.sm }}>{actions}</View>;
}
