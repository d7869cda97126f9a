/*
 * Shows what each tutor is owed and what has been paid so far, and records a transfer together
 * with its reference. One query feeds both lists. Pressing a row under "Owed now" opens a sheet
 * for that tutor, and confirming the sheet sends the tutor, the typed reference and the amount
 * shown to `pay`. Before anything is recorded, `pay` reads the board again and compares the
 * amounts, so a payment is refused when the sum has changed since the sheet showed it.
 */
import { useQuery } from '@tanstack/react-query';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { FormError } from '@/client/formError';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useSave } from '@/ui/useSave';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { birr, useTutoringDates } from '../words';
import type { TutorApplication } from './application';

interface PayoutBoard {
  due: PayoutDue[];
  history: TutorPayout[];
}

interface PayoutDue {
  tutorId: string;
  name: string;
  amount: number;
  lessons: number;
  /**
   * Null is shown as "no method" in the row.
   */
  method: string | null;
  sendTo: string;
}

interface TutorPayout {
  id: string;
  name: string;
  amount: number;
  paidAt: string;
  lessonsCount: number;
  reference: string;
}

/** What tutors are owed. The team sends the money by its own means and records the transfer here. */
export function Payouts() {
  const { date } = useTutoringDates();
  const board = useQuery({
    queryKey: ['tutoring-team', 'payouts'],
    queryFn: () => tutoringTeam.payouts<PayoutBoard>(),
  });
  // Gives undefined while the board has no data, and also when the tutor is not among those owed.
  const dueTo = (tutorId: string, data?: PayoutBoard) => data?.due.find(tutor => tutor.tutorId === tutorId);
  // Refetches the board's own query, so the lists behind the sheet get the new figures too.
  // Without `throwOnError` a failed refetch would still resolve, with the data of an earlier read,
  // and an old amount would pass for the present one.
  const readDue = async (tutorId: string) =>
    dueTo(tutorId, (await board.refetch({ throwOnError: true })).data);
  const paying = useSheet<PayoutDue>(({ tutorId }) => readDue(tutorId));
  const pay = useSave({
    // The page says of a payment whose it is by name only.
    list: ({ tutorId }) => ({
      queryKey: ['tutoring-team', 'payouts', tutorId],
      queryFn: async () => (await tutoringTeam.tutor<TutorApplication>(tutorId)).payouts,
    }),
    recurs: true,
    // `amount` is what the sheet showed. It serves the comparison in `add` and is not passed to
    // `payTutor`.
    body: (payment: { tutorId: string; reference: string; amount: number }) => payment,
    add: async ({ tutorId, reference, amount }) => {
      // The school records all that is owed by then, also for lessons confirmed since the money was sent.
      const due = await readDue(tutorId);
      // With 500 on the sheet and 650 owed by now, this throws and nothing is recorded. A tutor
      // who is no longer on the list has no amount to compare, so the call goes on.
      if (due && due.amount !== amount) {
        throw new FormError(
          `${due.name} is owed ${birr(due.amount)} birr by now. Record it once all of that has been sent.`,
        );
      }
      return tutoringTeam.payTutor(tutorId, reference, null);
    },
    // Only the reference decides whether a payout in the tutor's list is this payment.
    isIt: (payout, { reference }) => payout.reference === reference,
    about: ({ tutorId }) => tutorId,
    touches: [['tutoring-team']],
    done: 'Recorded; the tutor has been told',
  });
  return (
    <>
      <Reading of={board}>
        {({ due, history }) => (
          <>
            <Section
              title="Owed now"
              footer="Only confirmed lessons are owed. Send the money, then record the reference here."
            >
              <LongList items={due} keyOf={({ tutorId }) => tutorId}>
                {tutor => (
                  <Row
                    sentences
                    title={`${tutor.name} · ${birr(tutor.amount)} birr`}
                    detail={`${plural(tutor.lessons, 'lesson')} · ${tutor.method ? humanise(tutor.method) : 'no method'} ${tutor.sendTo}`}
                    onPress={() => paying.open(tutor)}
                  />
                )}
              </LongList>
              {!due.length && <Row title="Nobody is owed anything" />}
            </Section>
            <Section title="Paid">
              <LongList items={history}>
                {({ name, amount, paidAt, lessonsCount, reference }) => (
                  <Row
                    sentences
                    title={`${name} · ${birr(amount)}`}
                    detail={`${date(paidAt)} · ${plural(lessonsCount, 'lesson')} · ${reference}`}
                  />
                )}
              </LongList>
              {!history.length && <Row title="No payouts yet" />}
            </Section>
          </>
        )}
      </Reading>
      {paying.show((tutor, close) => {
        // Prefers the board's present figures to those of the pressed row. After a refusal at 500
        // against 650, the title and the next confirmation therefore carry 650. The row steps in
        // when the tutor has left the list.
        const { tutorId, name, amount } = dueTo(tutor.tutorId, board.data) ?? tutor;
        return (
          <ReasonSheet
            onClose={close}
            title={`Pay ${name} ${birr(amount)} birr`}
            description="The transfer reference"
            confirmLabel="Record payment"
            onConfirm={reference => pay.send({ tutorId, reference, amount })}
          />
        );
      })}
    </>
  );
}
