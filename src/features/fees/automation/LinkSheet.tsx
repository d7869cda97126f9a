/*
 * Matches one bank transaction with a receipt that is waiting in the payments queue, and settles
 * that receipt. The queue is sorted so that receipts for the same amount come first, the user
 * picks one, and its id is passed to the link call. A different amount is allowed but brings up a
 * warning. Setting the transaction aside is left to the caller.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { finance } from '@/client/endpoints/finance';
import { paymentAutomation, type BankTransaction } from '@/client/endpoints/paymentAutomation';
import { success } from '@/device/haptics';
import { queueQuery, type QueuedPayment } from '@/features/fees/payments/payment';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { formatBirr } from '@/ui/money';
import { Reading } from '@/ui/Reading';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';

type LinkSheetProps = { transaction: BankTransaction; onClose: () => void; onSetAside: () => void };

/** Finds the family’s receipt for money that the bank has reported. */
export function LinkSheet({ transaction, onClose, onSetAside }: LinkSheetProps) {
  const { id, amount, institution, payerName, referenceTail } = transaction;
  const [paymentId, setPaymentId] = useState('');
  const queue = useQuery(queueQuery);
  // Compares numbers, not texts, because "1500" and "1500.00" are the same sum but different
  // strings.
  const isSame = (payment: QueuedPayment) => Number(payment.amount) === Number(amount);
  const waiting = queue.data?.pending ?? [];
  // Both groups keep the queue's order and no receipt is dropped: for a transaction of 500 and
  // receipts of 300, 500 and 700, the list reads 500, 300, 700.
  const candidates = [...waiting.filter(isSame), ...waiting.filter(payment => !isSame(payment))];
  // Looked up again on each render, so if a refreshed queue no longer holds the chosen receipt,
  // this becomes undefined and the button is disabled although paymentId is still set.
  const chosen = candidates.find(payment => payment.id === paymentId);
  const settle = useChange((receipt: string) => paymentAutomation.link(id, receipt), {
    touches: [['payment-automation'], ['finance'], ['approvals'], ['me', 'worklist']],
    done: ['Receipt settled', 'The family has been told.'],
    failed: 'Not linked',
    // Finds out from the server whether the link has taken effect, asking for the receipt and the
    // unclaimed transactions side by side since neither request needs the other's answer.
    lookUp: async receipt => {
      const [{ status }, { unclaimed }] = await Promise.all([
        finance.payment<{ status: string }>(receipt),
        paymentAutomation.office(),
      ]);
      // Somebody may have approved the receipt by hand, which leaves the bank's money unclaimed.
      const isClaimed = unclaimed.every(transaction => transaction.id !== id);
      // Both must hold: the receipt is completed and this transaction is gone from the unclaimed
      // ones. With an empty unclaimed list every returns true, which is right, as nothing is then
      // left to claim.
      return status === 'COMPLETED' && isClaimed;
    },
    onDone: () => {
      success();
      onClose();
    },
  });
  return (
    <Sheet
      onClose={onClose}
      title={`${formatBirr(amount)} via ${institution}`}
      subtitle={`From ${payerName ?? 'an unnamed payer'} · transaction ending ${referenceTail}`}
      footer={
        <ButtonPair>
          <Button variant="outline" label="Set aside" disabled={settle.busy} onPress={onSetAside} />
          <Button
            label="Settle receipt"
            disabled={!chosen}
            busy={settle.busy}
            onPress={() => settle.run(paymentId)}
          />
        </ButtonPair>
      }
    >
      <Reading of={queue} failed="No receipt is waiting.">
        {() =>
          candidates.length ? (
            <SelectField
              label="Receipt waiting for verification"
              required
              placeholder="Choose…"
              value={paymentId}
              options={candidates.map(payment => ({
                value: payment.id,
                label: `${payment.student.name} · ${formatBirr(payment.amount)}`,
                detail: payment.paymentNumber + (isSame(payment) ? ' · same amount' : ''),
              }))}
              onChange={setPaymentId}
            />
          ) : (
            <Banner
              title="No receipt is waiting."
              detail="When the family sends theirs it can be settled from Payments."
            />
          )
        }
      </Reading>
      {chosen && !isSame(chosen) && (
        <Banner
          tone="caution"
          title="The amounts differ."
          detail={`The receipt is for ${formatBirr(chosen.amount)}; the bank says ${formatBirr(amount)}.`}
        />
      )}
    </Sheet>
  );
}
