import { useQueryClient, type QueryKey } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { tutoring, type TutoringBooking, type TutoringLesson } from '@/client/endpoints/tutoring';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { useWebT } from '@/i18n/web';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { MoveSheet } from './MoveSheet';
import { bookingIf, type IsTaken } from './steps';

/** A step that asks for words first: why it is taken, or what the other side is to read. */
export interface ReasonAsk {
  title: string;
  description?: string;
  confirm: string;
  destructive?: boolean;
  run: (words: string) => Promise<TutoringBooking>;
  isTaken: IsTaken;
}

/** What the parts of a booking's page change it with. */
export interface BookingDesk {
  /** Does one step at once. While it is under way, a press on this button or another one does nothing. */
  act: (button: string, run: () => Promise<TutoringBooking>, isTaken: IsTaken) => void;
  isBusyWith: (button: string) => boolean;
  ask: (step: ReasonAsk) => void;
  move: (lesson: TutoringLesson) => void;
  /** For a form of its own: puts the booking that comes back in place of the one on screen. */
  take: (answer: Promise<TutoringBooking>) => Promise<TutoringBooking>;
  touches: readonly QueryKey[];
}

export const bookingQuery = (id: string, team: boolean) => ({
  queryKey: [team ? 'tutoring-team' : 'tutoring', 'booking', id],
  queryFn: () => (team ? tutoringTeam : tutoring).booking(id),
});

type Step = { button: string; words?: string; run: () => Promise<TutoringBooking>; isTaken: IsTaken };

/** The desk of one booking, and the sheets that it opens. */
export function useBookingDesk(id: string, team: boolean): { desk: BookingDesk; sheets: ReactNode } {
  const t = useWebT('tutoring');
  const cache = useQueryClient();
  const asking = useSheet<ReasonAsk>();
  const { queryKey, queryFn } = bookingQuery(id, team);
  const touches = team
    ? [['tutoring-team']]
    : [['tutoring', 'bookings'], ['tutoring', 'tutor-home'], queryKey];

  const take = async (answer: Promise<TutoringBooking>) => {
    const booking = await answer;
    // A reading that began before the change would bring back what it knew.
    await cache.cancelQueries({ queryKey });
    cache.setQueryData(queryKey, booking);
    return booking;
  };
  const moving = useSheet<TutoringLesson>(async lesson =>
    (await take(queryFn())).lessons.find(other => other.id === lesson.id),
  );
  const step = useChange(({ run }: Step) => take(run()), {
    lookUp: ({ isTaken }) => bookingIf(isTaken, take(queryFn())),
    touches,
    about: ({ button }) => button,
    done: t('common.saved'),
    failed: true,
  });

  const desk: BookingDesk = {
    act: (button, run, isTaken) => {
      if (!step.busy) step.run({ button, run, isTaken });
    },
    isBusyWith: step.isBusyWith,
    ask: asking.open,
    move: moving.open,
    take,
    touches,
  };
  return {
    desk,
    sheets: (
      <>
        {asking.show(({ title, description, confirm, destructive, run, isTaken }, close) => (
          <ReasonSheet
            onClose={close}
            title={title}
            description={description}
            confirmLabel={confirm}
            destructive={destructive}
            onConfirm={words => step.send({ button: title, words, run: () => run(words), isTaken })}
          />
        ))}
        {moving.show((lesson, close) => (
          <MoveSheet lesson={lesson} desk={desk} onClose={close} />
        ))}
      </>
    ),
  };
}
