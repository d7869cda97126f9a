/*
 * Shows one lesson with its notes and with the steps open to whoever is looking. The family and
 * the tutor get theirs from useLessonActions, by status and by the time left until the start; the
 * VORL side gets its two verdicts from verdictOn, and just for a disputed lesson. Steps that
 * change the lesson go through the desk, while joining a call is a change of its own.
 */
import { tutoring, type BookingSide, type TutoringLesson } from '@/client/endpoints/tutoring';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { WEB_URL } from '@/client/server';
import { openFoundPage } from '@/device/links';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { useNow } from '@/ui/now';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { useChange } from '@/ui/useChange';
import { AskButton } from './AskButton';
import { hasBecome } from './steps';
import type { BookingDesk } from './useBookingDesk';
import { lessonTone, useEthiopianTime, useTutoringDates, useTutoringWords } from './words';

/**
 * In milliseconds, 43,200,000, to be compared with the difference of two times.
 */
const HALF_A_DAY = 12 * 60 * 60_000;
/** A month holds up to two dozen lessons that can be moved. */
const LOW = { minHeight: 40 };

type LessonRowProps = { side: BookingSide; lesson: TutoringLesson; desk: BookingDesk };

/** One lesson: how it went, and what is to be done about it. */
export function LessonRow({ side, lesson, desk }: LessonRowProps) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  const { moment } = useTutoringDates();
  const ethiopianTime = useEthiopianTime();
  const { status } = lesson;
  const isFamily = side === 'FAMILY';
  // Called for the VORL side too, though its result is then dropped: hooks must run in the same
  // order at each render, so this one can't stand behind a condition.
  const ownActions = useLessonActions({ side, lesson, desk });
  // verdictOn uses no hooks and may therefore be called conditionally. It gives an empty list
  // unless the lesson is DISPUTED.
  const actions = side === 'VORL' ? verdictOn({ lesson, desk }) : ownActions;
  // One line for each entry that holds something; the falsy ones are filtered out before the join,
  // so no blank lines appear. The time always comes first, and the hint on DONE is for the family
  // alone.
  const detail = [
    ethiopianTime.of(lesson.startsAt),
    lesson.tutorNote && `${t('booking.tutorNote')}: ${lesson.tutorNote}`,
    isFamily && status === 'DONE' && t('booking.autoNote'),
    lesson.autoConfirmed && t('booking.auto'),
    lesson.disputeReason,
    lesson.resolution,
    lesson.cancelReason,
    lesson.credited && t('booking.creditNote'),
  ];
  // The green check is kept for CONFIRMED; a lesson that is merely DONE still has the calendar.
  // The button pair is left out altogether when there is nothing to do.
  return (
    <Row
      sentences
      icon={status === 'CONFIRMED' ? 'check' : 'calendar'}
      hue={status === 'CONFIRMED' ? 'green' : 'slate'}
      title={moment(lesson.startsAt)}
      detail={detail.filter(Boolean).join('\n')}
      note={<Pill label={words.lessonStatus(status)} tone={lessonTone(status)} />}
      below={actions.length > 0 && <ButtonPair>{actions}</ButtonPair>}
    />
  );
}

/** What the family and the tutor can do. */
function useLessonActions({ side, lesson, desk }: LessonRowProps) {
  const t = useWebT('tutoring');
  // The time comes from a hook and not from Date.now(), so that the buttons can change with the
  // clock while the row stays on the screen.
  const now = useNow();
  const { id, status, callOpen } = lesson;
  const { act, isBusyWith, move } = desk;
  const isFamily = side === 'FAMILY';
  // Positive before the start. For a lesson at 18:00 seen at 15:00 it is 10,800,000: move and
  // cancel are offered, and the family is shown the late text, since that is under half a day. At
  // 18:00 sharp it is 0, so both go and the tutor may mark the lesson done.
  const ahead = Date.parse(lesson.startsAt) - now.getTime();
  const isPlanned = status === 'SCHEDULED';
  // openFoundPage is given the promise of an address, because the path is known only once the
  // ticket has been answered. A ticket is asked for at each press and not kept.
  const join = useChange(
    () =>
      openFoundPage(
        tutoring.roomTicket(id).then(({ path }) => WEB_URL + path),
        { outside: true },
      ),
    { failed: true },
  );

  // For a planned lesson, marking done and moving exclude each other through the sign of ahead.
  // Where a step changes the lesson, hasBecome is given the lesson's id, which the steps on the
  // booking as a whole leave out. Confirming also uses that id as its busy key, so the other
  // lessons' confirm buttons don't spin along.
  return [
    callOpen && (
      <Button key="join" icon="video" label={t('booking.join')} busy={join.busy} onPress={join.run} />
    ),
    !isFamily && isPlanned && ahead <= 0 && (
      <AskButton
        key="done"
        variant={callOpen ? 'tinted' : 'filled'}
        label={t('booking.markDone')}
        desk={desk}
        title={t('booking.markDoneTitle')}
        description={t('booking.markDoneHint')}
        run={note => tutoring.markDone(id, note)}
        isTaken={hasBecome('DONE', id)}
      />
    ),
    isFamily && status === 'DONE' && (
      <Button
        key="confirm"
        label={t('booking.confirm')}
        busy={isBusyWith(id)}
        onPress={() => act(id, () => tutoring.confirm(id), hasBecome('CONFIRMED', id))}
      />
    ),
    isFamily && status === 'DONE' && (
      <AskButton
        key="dispute"
        label={t('booking.dispute')}
        desk={desk}
        title={t('booking.disputeTitle')}
        destructive
        run={reason => tutoring.dispute(id, reason)}
        isTaken={hasBecome('DISPUTED', id)}
      />
    ),
    isPlanned && ahead > 0 && (
      <Button key="move" variant="plain" label={t('booking.move')} onPress={() => move(lesson)} style={LOW} />
    ),
    isPlanned && ahead > 0 && (
      <AskButton
        key="cancel"
        label={t('booking.cancelLesson')}
        desk={desk}
        title={t('booking.cancelTitle')}
        description={t(isFamily && ahead < HALF_A_DAY ? 'booking.cancelLate' : 'booking.cancelFree')}
        destructive
        run={reason => tutoring.cancelLesson(id, reason)}
        isTaken={hasBecome('CANCELLED', id)}
        style={LOW}
      />
    ),
  ].filter(Boolean);
}

/** How the tutoring team settles what the two sides tell differently. */
const verdictOn = ({ lesson: { id, status }, desk }: Pick<LessonRowProps, 'lesson' | 'desk'>) =>
  status === 'DISPUTED'
    ? [
        <AskButton
          key="counts"
          variant="filled"
          label="It counts"
          desk={desk}
          title="The lesson counts"
          description="What was decided, sent to both"
          run={note => tutoringTeam.resolve(id, 'CONFIRM', note)}
          isTaken={hasBecome('CONFIRMED', id)}
        />,
        <AskButton
          key="void"
          label="Does not count"
          desk={desk}
          title="The lesson does not count"
          description="What was decided, sent to both"
          confirm="Free lesson next month"
          destructive
          run={note => tutoringTeam.resolve(id, 'VOID', note)}
          isTaken={hasBecome('VOID', id)}
        />,
      ]
    : [];
