/*
 * Records money received at the office for whole periods of one pupil. The pupil's periods are
 * read once and given to two hooks: one keeps the ticks and their total, the other sends the
 * payment and notices when it has already arrived. The request names the ticked periods and how
 * they were paid but carries no amount, so the total on the button is only for the eye. When an
 * earlier send proves to have been taken, a message replaces the form.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { finance } from '@/client/endpoints/finance';
import { asFirstSent } from '@/client/unanswered';
import { utcDate } from '@/device/clock';
import { PeriodList } from '@/features/fees/periods/PeriodList';
import { periodsQuery, usePeriodPayment } from '@/features/fees/periods/usePeriodPayment';
import { usePeriodSelection } from '@/features/fees/periods/usePeriodSelection';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { choicesOf } from '@/ui/lists';
import { formatMoney } from '@/ui/money';
import { useToday } from '@/ui/now';
import { ReadButton } from '@/ui/ReadButton';
import { Reading } from '@/ui/Reading';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { useChange } from '@/ui/useChange';

/** The ways of paying that somebody at the office can record. */
const OFFICE_METHODS = ['CASH', 'BANK_TRANSFER', 'CHEQUE', 'MOBILE_MONEY', 'ADJUSTMENT'] as const;
type OfficeMethod = (typeof OFFICE_METHODS)[number];

type RecordPaymentProps = { studentId: string; studentName: string; onClose: () => void };

/** Money taken at the office for whole periods of one pupil. What it comes to is the school's own sum. */
export function RecordPayment({ studentId, studentName, onClose }: RecordPaymentProps) {
  const { t } = useI18n();
  const toast = useToast();
  const today = useToday(utcDate);
  const [method, setMethod] = useState<OfficeMethod>('CASH');
  // Only the starting value comes from today, and the picked day then stays. Today is also the
  // latest day that the date field accepts.
  const [paidOn, setPaidOn] = useState(today);
  const [reference, setReference] = useState('');
  const [payerName, setPayerName] = useState('');
  const [note, setNote] = useState('');
  const reading = useQuery(periodsQuery(studentId));
  // Until the periods have been read this is given undefined. Nothing can be ticked before then,
  // and the button stays disabled while nothing is selected.
  const { owed, selected, total, isTicked, toggle } = usePeriodSelection(reading.data?.periods);
  const { pay, hasArrived } = usePeriodPayment({
    studentId,
    periods: reading.data?.periods,
    send: finance.recordPayment<{ receipt?: { receiptNumber: string } | null }>,
    // What is being checked is a slip that the family has sent.
    becomes: ['PAID'],
  });

  const record = useChange(pay, {
    touches: [['finance']],
    // When the payment stands as an earlier send had it, the fields on screen may say something
    // else by now. A toast tells that instead, and nothing is returned, so the usual "Payment
    // recorded" isn't claimed for the present entries. Otherwise the second line depends on
    // whether the answer brought a receipt, which may be missing or null.
    done: ({ answer, isAsFirstSent }) => {
      if (isAsFirstSent) return void toast.info(...asFirstSent(t));
      return [
        'Payment recorded',
        answer?.receipt
          ? `Receipt ${answer.receipt.receiptNumber} is ready to print.`
          : 'The family has been told.',
      ];
    },
    failed: 'Not recorded',
    onDone: onClose,
  });
  // The three free texts are trimmed, and one that is blank is sent as undefined and not as an
  // empty text: a reference of two spaces becomes "" and then undefined. The method and the day
  // always have a value, since the date field ignores a cleared day.
  const press = () =>
    record.run({
      studentId,
      instalmentIds: selected.map(({ id }) => id),
      method,
      paidOn,
      reference: reference.trim() || undefined,
      payerName: payerName.trim() || undefined,
      note: note.trim() || undefined,
    });

  // While a press is still being answered the form stays, even if the periods already read as
  // paid, so that an ordinary success ends through the change's own message and close. This return
  // has to stay below all the hooks, because React needs them called in the same order on each
  // render.
  if (hasArrived && !record.busy) {
    return (
      <Sheet
        onClose={onClose}
        title="Record a payment"
        footer={<ReadButton label="Done" onPress={onClose} />}
      >
        <Banner
          tone="positive"
          title="The payment was recorded as it was first sent"
          detail="Only the answer was lost on its way here. The periods are paid."
        />
      </Sheet>
    );
  }
  // When nothing is owed, the list of periods gives way to a banner. The fields below it remain,
  // but with no periods to tick the button can't be used.
  return (
    <Sheet
      onClose={onClose}
      // A brother or sister may be next, and the answer doesn't say whose payment it is about.
      stays={record.busy}
      title="Record a payment"
      subtitle={`For ${studentName}. Tick the periods paid — whole periods, in order. The amount is theirs.`}
      footer={
        <Button
          label={selected.length ? `Record ${formatMoney(total)} received` : 'Tick the periods paid'}
          disabled={!selected.length}
          busy={record.busy}
          onPress={press}
        />
      }
    >
      <Reading of={reading} loading={3} inForm>
        {({ periods }) =>
          owed.length ? (
            <PeriodList periods={periods} isTicked={isTicked} onToggle={toggle} />
          ) : (
            <Banner
              tone="positive"
              title="Nothing is owed"
              detail="Every period is paid or waiting to be checked."
            />
          )
        }
      </Reading>
      <SelectField label="Method" value={method} options={choicesOf(OFFICE_METHODS)} onChange={setMethod} />
      <DateField label="Received on" value={paidOn} maximum={today} onChange={day => day && setPaidOn(day)} />
      <Field
        label="Reference (optional)"
        hint="The bank's transaction number, or the cheque number."
        autoCapitalize="characters"
        value={reference}
        onChangeText={setReference}
      />
      <Field
        label="Paid by (optional)"
        hint="Whose name goes on the receipt."
        autoCapitalize="words"
        value={payerName}
        onChangeText={setPayerName}
      />
      <Field label="Note (optional)" multiline value={note} onChangeText={setNote} />
      <Text variant="footnote" tone="secondary">
        Money taken at the office counts immediately, and an official receipt is issued with it.
      </Text>
    </Sheet>
  );
}
