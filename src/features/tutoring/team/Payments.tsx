/*
 * Lists payments to check and refunds to send, and takes the team's three steps on them.
 * Confirming runs straight from its button, while refusing and refunding first open a sheet that
 * asks for words. Each step names the payment by id and carries the booking's id as well, because
 * its lookUp reads the whole booking to see whether the step was taken. The query feeds the rows,
 * and the two sheets sit outside the list, each given the payment it was opened with.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import type { TutoringPackage } from '@/client/endpoints/tutoring';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useOpenLink } from '@/ui/useOpenLink';
import { useSheet } from '@/ui/useSheet';
import { bookingIf, hasBecome, isRefunded } from '../steps';
import { birr, useTutoringDates, useTutoringWords } from '../words';
import { openBooking } from './openBooking';

type PaymentCheck = Pick<
  TutoringPackage,
  'id' | 'status' | 'lessonsCount' | 'periodStart' | 'payMethod' | 'payReference' | 'refundAmount'
> & {
  /**
   * Needed beside the payment's own id: it opens the booking and lets a lookUp read it.
   */
  bookingId: string;
  amount: number;
  family: string;
  familyPhone: string | null;
  subject: string;
  childName: string;
  reference: string;
  receiptUrl: string | null;
};

/** What the family is told, or the reference of a transfer. */
type Told = Pick<PaymentCheck, 'id' | 'bookingId'> & { words: string };

/**
 * What the three steps share. The touched key is the first part of this list's key and of the
 * team's other queries, such as the summary with its waiting counts. The subject of a step is the
 * payment's id, the same value that isBusyWith is asked about, so the busy state belongs to one
 * row and not to the whole list.
 */
const step = { touches: [['tutoring-team']], done: 'Done', about: ({ id }: { id: string }) => id };

/** Payments of families to be found at the bank, and money to be given back. */
export function Payments() {
  const words = useTutoringWords();
  const { date } = useTutoringDates();
  const openLink = useOpenLink();
  const payments = useQuery({
    queryKey: ['tutoring-team', 'payments'],
    queryFn: () => tutoringTeam.payments<PaymentCheck[]>(),
  });
  // Each sheet keeps the payment it was opened for, so the words typed go to that one. Two sheets
  // keep a refusal and a refund apart.
  const refusing = useSheet<PaymentCheck>();
  const refunding = useSheet<PaymentCheck>();
  const verify = useChange(({ id }: PaymentCheck) => tutoringTeam.verify(id), {
    ...step,
    // The id must be passed to hasBecome: without it, the status of the booking itself would be
    // compared, not that of this payment. The answer is the booking if the payment is PAID,
    // otherwise false.
    lookUp: ({ id, bookingId }) => bookingIf(hasBecome('PAID', id), tutoringTeam.booking(bookingId)),
    failed: true,
    // Until the list is read again, it still offers the step.
    waits: true,
  });
  // The text is renamed to reason as it is taken out, since words already names the translations
  // in this component. The sheet builds the input from the payment's two ids and what was typed.
  const refuse = useChange(({ id, words: reason }: Told) => tutoringTeam.rejectPayment(id, reason), {
    ...step,
    lookUp: ({ id, bookingId }) => bookingIf(hasBecome('REJECTED', id), tutoringTeam.booking(bookingId)),
  });
  const refund = useChange(({ id, words: reference }: Told) => tutoringTeam.refunded(id, reference), {
    ...step,
    // A refund is recognised by its refundedAt and not by a status, so this uses isRefunded where
    // the other two steps compare a status.
    lookUp: ({ id, bookingId }) => bookingIf(isRefunded(id), tutoringTeam.booking(bookingId)),
  });

  // Builds one line for each known fact and drops the rest. The pay method and its reference
  // appear together or not at all. The refund is compared with null, not tested for truth, so an
  // amount of 0 still gets its line.
  const detailOf = (payment: PaymentCheck) =>
    [
      payment.reference,
      `${plural(payment.lessonsCount, 'lesson')} from ${date(payment.periodStart)}`,
      payment.payMethod && payment.payReference && `${payment.payMethod} ${payment.payReference}`,
      payment.familyPhone,
      payment.refundAmount !== null && `refund ${birr(payment.refundAmount)}`,
    ]
      .filter(Boolean)
      .join('\n');

  return (
    <>
      <Reading of={payments} empty={{ icon: 'money', title: 'No payments waiting' }}>
        {checks => (
          <LongList items={checks}>
            {payment => {
              // With receiptUrl as a constant of its own, the check for null still holds inside
              // the press handler; TypeScript would not carry it over for payment.receiptUrl.
              const { id, status, receiptUrl, refundAmount } = payment;
              // SUBMITTED is tested first, so a payment that also has a refund amount still gets
              // the two buttons for checking it. Any other status shows the refund button if there
              // is an amount, 0 included. With neither, the padded block is left out and no empty
              // space remains under the row.
              return (
                <View style={{ paddingBottom: space.xxl }}>
                  <Section title={`${birr(payment.amount)} birr · ${payment.family}`}>
                    <Row
                      sentences
                      title={`${words.subject(payment.subject)} · ${payment.childName}`}
                      detail={detailOf(payment)}
                      onPress={() => openBooking(payment.bookingId)}
                    />
                    {receiptUrl && (
                      <Row
                        icon="receipt"
                        hue="amber"
                        title="Open the receipt"
                        onPress={() => openLink(receiptUrl, 'Open the receipt')}
                      />
                    )}
                    {(status === 'SUBMITTED' || refundAmount !== null) && (
                      <View style={{ padding: space.lg }}>
                        {status === 'SUBMITTED' ? (
                          <ButtonPair>
                            <Button
                              compact
                              label="Money arrived"
                              busy={verify.isBusyWith(id)}
                              onPress={() => verify.run(payment)}
                            />
                            <Button
                              compact
                              variant="plain"
                              label="Not found"
                              onPress={() => refusing.open(payment)}
                            />
                          </ButtonPair>
                        ) : (
                          <Button
                            compact
                            variant="tinted"
                            label="Refund sent"
                            onPress={() => refunding.open(payment)}
                          />
                        )}
                      </View>
                    )}
                  </Section>
                </View>
              );
            }}
          </LongList>
        )}
      </Reading>
      {refusing.show(({ id, bookingId, childName }, close) => (
        <ReasonSheet
          onClose={close}
          title="Payment not found"
          about={childName}
          description="What to tell the family"
          confirmLabel="Send back"
          onConfirm={reason => refuse.send({ id, bookingId, words: reason })}
        />
      ))}
      {refunding.show(({ id, bookingId, childName, refundAmount }, close) => (
        <ReasonSheet
          onClose={close}
          title={`Refund ${birr(refundAmount)} birr`}
          about={childName}
          description="The transfer reference"
          confirmLabel="Refund sent"
          onConfirm={reference => refund.send({ id, bookingId, words: reference })}
        />
      ))}
    </>
  );
}
