/*
 * Gathers a pupil, an optional payment, an amount and a reason, and sends them as a request.
 * Choosing the pupil starts the query for their completed payments, and choosing one of these
 * fills in the amount until somebody types another. What was typed is kept apart from what is
 * shown and sent, which is worked out anew on each render.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { finance } from '@/client/endpoints/finance';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { amountIn, isAmount } from '@/ui/figure';
import { formatBirr } from '@/ui/money';
import { Row } from '@/ui/Row';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { StudentPick, type PickedStudent } from '@/ui/StudentPick';
import { useSave } from '@/ui/useSave';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { refundsQuery } from './refund';

interface CompletedPayment {
  id: string;
  paymentNumber: string;
  amount: string;
  paidOn: string;
}

/** Asks for money to go back to a family. Somebody else decides. */
export function RequestRefund({ onClose }: { onClose: () => void }) {
  const [student, setStudent] = useState<PickedStudent | null>(null);
  const [paymentId, setPaymentId] = useState('');
  // Undefined means that nobody has typed, so the amount follows the payment. Any typed text wins
  // over it, even one that was emptied, because `??` gives way only to null and undefined.
  const [typedAmount, setAmount] = useState<string>();
  const [typedReason, setReason] = useState('');
  const reason = typedReason.trim();
  // Does not run before there is a pupil. The id is in the key, so each pupil's payments have
  // their own place in the cache.
  const payments = useQuery({
    queryKey: ['finance', 'payments', 'student', student?.id],
    queryFn: () =>
      finance.payments<{ items: CompletedPayment[] }>({
        studentId: student?.id,
        status: 'COMPLETED',
        limit: 20,
      }),
    enabled: !!student,
  });
  const paid = payments.data?.items ?? [];
  const payment = paid.find(({ id }) => id === paymentId);
  /** All of the payment goes back until somebody types another amount. */
  const shownAmount = typedAmount ?? (payment ? String(Number(payment.amount)) : '');
  // Read from what is shown, so an amount filled in goes through the same checks as a typed one. A
  // payment of '1500.00' is shown as '1500', since `Number` drops the zeros.
  const amount = amountIn(shownAmount);

  const ask = useSave({
    list: refundsQuery(),
    // The id comes from `run`, which is called only with a pupil chosen. Without a payment,
    // `paymentId` is left undefined.
    body: (studentId: string) => ({ studentId, paymentId: paymentId || undefined, amount, reason }),
    add: finance.requestRefund<{ refundNumber: string }>,
    // Tells whether a refund in the list is the one that was sent, by pupil, reason and amount.
    // Amounts are compared as numbers, so '1500' matches '1500.00'. If the refund has no pupil id,
    // the reason and the amount decide alone.
    isIt: (refund, sent) =>
      (refund.student.id ?? sent.studentId) === sent.studentId &&
      refund.reason === sent.reason &&
      Number(refund.amount) === Number(sent.amount),
    about: sent => sent.studentId,
    touches: [['finance']],
    done: ({ refundNumber }) => [
      `Refund ${refundNumber} requested`,
      'Someone with approval rights decides it next.',
    ],
    failed: 'Not requested',
    onDone: onClose,
  });
  // A payment belongs to one pupil, so it is dropped with them; its id would otherwise be sent for
  // the next one. The amount and the reason that were typed stay.
  const choose = (chosen: PickedStudent | null) => {
    setStudent(chosen);
    setPaymentId('');
  };
  // A blank field goes back to following the payment, so choosing one fills it in. With '800'
  // typed, the 800 stays whatever payment is chosen.
  const choosePayment = (id: string) => {
    setPaymentId(id);
    if (!shownAmount.trim()) setAmount(undefined);
  };

  const problems = fieldProblems(ask.failure);
  // The button waits for a pupil, an amount above 0 and a reason of 5 characters without the
  // spaces around it. That 5 is also the `atLeast` of the field, and the two must be changed
  // together.
  return (
    <Sheet
      onClose={onClose}
      title="Ask for a refund"
      subtitle="It is not paid until it is approved, by someone else."
      footer={
        <>
          <StillMissing
            fields={missingOf({ Student: student?.id, 'Amount (ETB)': shownAmount, Why: reason })}
          />
          <Button
            label="Ask"
            disabled={!student || !isAmount(amount) || Number(amount) <= 0 || reason.length < 5}
            busy={ask.busy}
            onPress={() => student && ask.run(student.id)}
          />
        </>
      }
    >
      {student ? (
        <Card padded={false}>
          <Row title={student.name} detail="Tap to choose someone else" onPress={() => choose(null)} />
        </Card>
      ) : (
        <StudentPick required label="Student" placeholder="Find the student" value={null} onChange={choose} />
      )}
      {student && (
        <SelectField
          label="Against a payment (optional)"
          value={paymentId}
          options={[
            { value: '', label: 'Not against one payment' },
            ...paid.map(each => ({
              value: each.id,
              label: `${each.paymentNumber} · ${formatBirr(each.amount)}`,
              detail: formatDate(each.paidOn),
            })),
          ]}
          onChange={choosePayment}
        />
      )}
      <Field
        label="Amount (ETB)"
        required
        figure="amount"
        problem={problems.amount}
        value={shownAmount}
        onChangeText={setAmount}
      />
      <Field
        label="Why"
        required
        atLeast={5}
        problem={problems.reason}
        multiline
        placeholder="Paid twice for Hidar — once in cash, once by transfer."
        value={typedReason}
        onChangeText={setReason}
      />
    </Sheet>
  );
}
