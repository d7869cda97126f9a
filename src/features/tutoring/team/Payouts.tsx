import { useQuery } from '@tanstack/react-query';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { humanise, plural } from '@/ui/format';
import { LongList } from '@/ui/LongList';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useSave } from '@/ui/useSave';
import { useSheet } from '@/ui/useSheet';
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

const readBoard = () => tutoringTeam.payouts<PayoutBoard>();

/** What tutors are owed. The team sends the money by its own means and records the transfer here. */
export function Payouts() {
  const { date } = useTutoringDates();
  const board = useQuery({ queryKey: ['tutoring-team', 'payouts'], queryFn: readBoard });
  // What is recorded is all that is owed by then, so nobody is to send an older amount.
  const paying = useSheet<PayoutDue>(async ({ tutorId }) =>
    (await readBoard()).due.find(tutor => tutor.tutorId === tutorId),
  );
  const pay = useSave({
    // The page says of a payment whose it is by name only.
    list: ({ tutorId }) => ({
      queryKey: ['tutoring-team', 'payouts', tutorId],
      queryFn: async () => (await tutoringTeam.tutor<TutorApplication>(tutorId)).payouts,
    }),
    body: (payment: { tutorId: string; reference: string }) => payment,
    add: ({ tutorId, reference }) => tutoringTeam.payTutor(tutorId, reference, null),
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
      {paying.show(({ tutorId, name, amount }, close) => (
        <ReasonSheet
          onClose={close}
          title={`Pay ${name} ${birr(amount)} birr`}
          description="The transfer reference"
          confirmLabel="Record payment"
          onConfirm={reference => pay.send({ tutorId, reference })}
        />
      ))}
    </>
  );
}
