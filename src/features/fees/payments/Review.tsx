/*
 * Shows one claimed payment next to what the bank has said of it, and sends the decision to
 * approve or reject. Both decisions go through the same change, decide, which names the data it
 * touches, the words for the toast and a way to look up whether the decision took effect.
 * Approving happens straight from the sheet, with the note as its reason. Rejecting first opens a
 * second sheet that asks for a reason, and the first one is hidden meanwhile. Closing is left to
 * the caller through onClose.
 */
import { useState } from 'react';
import { approvals } from '@/client/endpoints/app';
import { finance } from '@/client/endpoints/finance';
import { errorText } from '@/client/errorText';
import { openFoundPage } from '@/device/links';
import { SlipCheck } from '@/features/approvals/SlipCheck';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { formatDate } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { Field } from '@/ui/Field';
import { formatBirr } from '@/ui/money';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import type { QueuedPayment } from './payment';

interface Decision {
  decision: 'APPROVE' | 'REJECT';
  /**
   * For an approval this is the trimmed note or a standard sentence, for a rejection what was
   * typed in the reason sheet.
   */
  reason: string;
}

/** What a payment is after each decision. */
const DECIDED = { APPROVE: 'COMPLETED', REJECT: 'REJECTED' };

/** One payment that a family has claimed, to be compared with the bank and decided on. */
export function Review({ payment, onClose }: { payment: QueuedPayment; onClose: () => void }) {
  const { t } = useI18n();
  const toast = useToast();
  // Kept here and not inside the sheet, so the note outlives the sheet's being hidden while a
  // reason is asked for.
  const [note, setNote] = useState('');
  const rejection = useSheet();
  const { id, paymentNumber, student, amount, method, bankName, reference } = payment;
  const { paidOn, periods, receiptFileId, automation } = payment;

  // The reason fills both of the last two arguments of verifyPayment, so whatever is written there
  // for one decision is sent twice.
  const decide = useChange(
    ({ decision, reason }: Decision) => finance.verifyPayment(id, decision, reason, reason),
    {
      // The inbox of approvals has the same queue, and the office of the bank's messages counts it.
      touches: [['finance'], ['payment-automation'], ['approvals'], ['me', 'worklist']],
      // The words depend on the decision that was sent, not on the payment, which still holds what
      // was read before the decision.
      done: (_, { decision }) =>
        decision === 'APPROVE'
          ? ['Approved', 'The money counts and a receipt was issued. The family has been told.']
          : ['Rejected', 'The family has been told why.'],
      failed: 'Not decided',
      // Tells whether the decision has taken effect by reading the payment again and comparing its
      // status: an approval counts as done at COMPLETED, a rejection at REJECTED. A payment that
      // is still waiting matches neither. DECIDED must therefore use the same status texts as the
      // server.
      lookUp: async ({ decision }) =>
        (await finance.payment<{ status: string }>(id)).status === DECIDED[decision],
      onDone: onClose,
    },
  );
  // The page is given a promise of the address, not the address itself. The one catch covers both
  // a failed request for the file and a failure to open it, so the button can call this without
  // waiting for it.
  const openSlip = (fileId: string) =>
    openFoundPage(approvals.file(fileId).then(({ url }) => url)).catch(error =>
      toast.error('The slip could not be opened', errorText(error, t)),
    );

  // The reason sheet stands beside the main one, not inside it, so it can be shown while the main
  // one is closed. While no reason is being asked for, open is left undefined rather than set to
  // true.
  return (
    <>
      <Sheet
        // It makes way for the reason, and is there again with its note if nobody gives one.
        open={rejection.isOpen ? false : undefined}
        onClose={onClose}
        title={`${student.name} · ${formatBirr(amount)}`}
        subtitle={`${paymentNumber} · ${student.studentNumber}`}
        footer={
          <ButtonPair>
            <Button variant="outline" label="Reject" disabled={decide.busy} onPress={rejection.open} />
            <Button
              label="Approve"
              busy={decide.busy}
              onPress={() =>
                decide.run({
                  decision: 'APPROVE',
                  reason: note.trim() || 'Checked against the bank statement',
                })
              }
            />
          </ButtonPair>
        }
      >
        {automation && <BankSays {...automation} />}
        <FactGrid>
          <Fact label="Method" value={humanise(method)} />
          <Fact label="Bank" value={bankName || '—'} />
          <Fact label="Reference" value={reference || '—'} />
          <Fact label="Paid on" value={formatDate(paidOn)} />
        </FactGrid>
        <Text>{`For ${periods.join(', ') || 'no named period'}.`}</Text>
        <SlipCheck paymentId={id} hasSlip={!!receiptFileId} />
        {receiptFileId ? (
          <Button
            variant="tinted"
            icon="receipt"
            label="Open the slip"
            onPress={() => void openSlip(receiptFileId)}
          />
        ) : (
          !automation && <Banner tone="caution" title="No slip was attached." />
        )}
        <Field
          label="Note (optional)"
          hint="Kept with the decision, e.g. which statement line it matched."
          value={note}
          onChangeText={setNote}
        />
      </Sheet>
      {rejection.show((_, close) => (
        <ReasonSheet
          onClose={close}
          title="Reject this receipt"
          about={`${student.name} · ${formatBirr(amount)}`}
          description="The family is told the reason, so write it for them. Their periods go back to owed."
          placeholder="No transfer with this reference reached the school's account."
          confirmLabel="Reject"
          destructive
          onConfirm={reason => decide.send({ decision: 'REJECT', reason })}
        />
      ))}
    </>
  );
}

/** Whether the bank’s own message has arrived yet, and what did not fit. */
function BankSays({
  status,
  institution,
  referenceTail,
  reasonText,
  bankAmount,
  payerName,
}: NonNullable<QueuedPayment['automation']>) {
  // Any status other than PENDING is treated as something the bank's message did not settle, and
  // takes the caution tone.
  const isWaiting = status === 'PENDING';
  // Falsy as long as no bank amount is known. The payer is added only if there is a name.
  const arrived =
    bankAmount && `The bank says ${formatBirr(bankAmount)} arrived${payerName ? ` from ${payerName}` : ''}.`;
  // An amount from the bank takes the place of the waiting text. So PENDING without an amount
  // explains that the transaction is awaited, PENDING with one says what arrived, and another
  // status without an amount has a title alone.
  return (
    <Banner
      tone={isWaiting ? 'accent' : 'caution'}
      title={
        isWaiting
          ? `Waiting for ${institution}'s SMS`
          : reasonText || 'The bank SMS did not settle this on its own.'
      }
      detail={
        arrived ||
        (isWaiting
          ? `Transaction ending ${referenceTail}. It settles itself if the message agrees; you can still decide now.`
          : undefined)
      }
    />
  );
}
