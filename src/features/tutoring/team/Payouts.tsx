import { useQuery } from '@tanstack/react-query';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { humanise, plural } from '@/ui/format';
import { LongList } from '@/ui/LongList';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useAddition } from '@/ui/useAddition';
import { useSheet } from '@/ui/useSheet';
import { birr, useTutoringDates } from '../words';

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
  const paying = useSheet<PayoutDue>();
  const pay = useAddition(
    {
      queryKey: ['tutoring-team', 'payouts-made'],
      queryFn: async () => ({ items: (await readBoard()).history }),
    },
    ({ tutorId, reference }: { tutorId: string; reference: string }) =>
      tutoringTeam.payTutor(tutorId, reference, null),
    {
      isIt: (payout, { reference }) => payout.reference === reference,
      touches: [['tutoring-team']],
      done: 'Recorded; the tutor has been told',
    },
  );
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
