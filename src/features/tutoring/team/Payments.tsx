import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import type { TutoringPackage } from '@/client/endpoints/tutoring';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { plural } from '@/ui/format';
import { LongList } from '@/ui/LongList';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useOpenLink } from '@/ui/useOpenLink';
import { useSheet } from '@/ui/useSheet';
import { birr, useTutoringDates, useTutoringWords } from '../words';
import { openBooking } from './openBooking';

type PaymentCheck = Pick<
  TutoringPackage,
  'id' | 'status' | 'lessonsCount' | 'periodStart' | 'payMethod' | 'payReference' | 'refundAmount'
> & {
  bookingId: string;
  amount: number;
  family: string;
  familyPhone: string | null;
  subject: string;
  childName: string;
  reference: string;
  receiptUrl: string | null;
};

const DONE = { touches: [['tutoring-team']], done: 'Done' };

/** Payments of families to be found at the bank, and money to be given back. */
export function Payments() {
  const words = useTutoringWords();
  const { date } = useTutoringDates();
  const openLink = useOpenLink();
  const payments = useQuery({
    queryKey: ['tutoring-team', 'payments'],
    queryFn: () => tutoringTeam.payments<PaymentCheck[]>(),
  });
  const refusing = useSheet<PaymentCheck>();
  const refunding = useSheet<PaymentCheck>();
  // Until the list is read again, it still offers the step.
  const verify = useChange(tutoringTeam.verify, { ...DONE, failed: true, waits: true });
  const refuse = useChange(
    ({ id, reason }: { id: string; reason: string }) => tutoringTeam.rejectPayment(id, reason),
    DONE,
  );
  const refund = useChange(
    ({ id, reference }: { id: string; reference: string }) => tutoringTeam.refunded(id, reference),
    DONE,
  );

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
              const { id, status, receiptUrl, refundAmount } = payment;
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
                              onPress={() => verify.run(id)}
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
      {refusing.show(({ id }, close) => (
        <ReasonSheet
          onClose={close}
          title="Payment not found"
          description="What to tell the family"
          confirmLabel="Send back"
          onConfirm={reason => refuse.send({ id, reason })}
        />
      ))}
      {refunding.show(({ id, refundAmount }, close) => (
        <ReasonSheet
          onClose={close}
          title={`Refund ${birr(refundAmount)} birr`}
          description="The transfer reference"
          confirmLabel="Refund sent"
          onConfirm={reference => refund.send({ id, reference })}
        />
      ))}
    </>
  );
}
