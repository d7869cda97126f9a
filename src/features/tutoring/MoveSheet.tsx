/*
 * Asks for a new start of one lesson and sends it through the desk. The sheet closes by way of
 * onDone, while a refusal for VALIDATION_FAILED is shown at the field itself, where the time can
 * be put right.
 */
import { useState } from 'react';
import { tutoring, type TutoringLesson } from '@/client/endpoints/tutoring';
import { refusalFor } from '@/client/fieldProblems';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { DateTimeField } from '@/ui/DateTimeField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import type { BookingDesk } from './useBookingDesk';
import { useEthiopianTime } from './words';

type MoveSheetProps = { lesson: TutoringLesson; desk: BookingDesk; onClose: () => void };

/** Gives a lesson another day and time. */
export function MoveSheet({ lesson, desk, onClose }: MoveSheetProps) {
  const t = useWebT('tutoring');
  const ethiopianTime = useEthiopianTime();
  // Begins with the present start, so the button is usable at once. It is null while no time is
  // set, which disables the button and drops the hint in Ethiopian time.
  const [startsAt, setStartsAt] = useState<string | null>(lesson.startsAt);
  // The start is passed as an argument, so a call keeps the time it was pressed with even if the
  // field changes afterwards.
  const move = useChange((start: string) => desk.take(tutoring.reschedule(lesson.id, start)), {
    writes: (now: TutoringLesson) => now.startsAt,
    touches: desk.touches,
    failed: true,
    onDone: onClose,
  });
  // The test in onPress also narrows the type, since run takes a string and the state may be null.
  return (
    <Sheet
      onClose={onClose}
      title={t('booking.moveTitle')}
      footer={
        <Button
          label={t('booking.move')}
          disabled={!startsAt}
          busy={move.busy}
          onPress={() => startsAt && move.run(startsAt)}
        />
      }
    >
      <DateTimeField
        required
        label={t('booking.newTime')}
        hint={startsAt ? ethiopianTime.of(startsAt) : undefined}
        problem={refusalFor(move.failure, 'VALIDATION_FAILED')}
        value={startsAt}
        onChange={setStartsAt}
      />
    </Sheet>
  );
}
