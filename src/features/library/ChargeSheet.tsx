/*
 * Puts the cost of a lost book on the family's fees, after somebody has confirmed or changed the
 * amount. The amount starts from the one suggested in the loss report and is converted when the
 * button is pressed. The charge goes out through useChange, whose lookUp reads the report again to
 * tell from its status whether a bill exists.
 */
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { library } from '@/client/endpoints/library';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { amountIn, isAmount } from '@/ui/figure';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { readLoss, type LostReport } from './LostReports';

/** Bills a family for a book that is lost. */
export function ChargeSheet({ loss, onClose }: { loss: LostReport; onClose: () => void }) {
  const { id, item, student, suggestedAmount } = loss;
  // Stays text while it is edited. Without a suggestion it starts empty, and the button is
  // disabled until isAmount accepts what was typed.
  const [amount, setAmount] = useState(suggestedAmount ?? '');
  const [note, setNote] = useState('');
  // Finance is touched along with the library, because the charge changes the family's fees as
  // well as the loss report.
  const charge = useChange((body: Form<'libraryCharge'>) => library.chargeForLoss<unknown>(id, body), {
    touches: [['library'], ['finance']],
    // A report doesn't tell how much was billed: the school itself has to refuse another amount.
    about: body => JSON.stringify(body),
    // Both statuses count, since a bill that has been settled has also been raised. If readLoss
    // finds no report, the empty object leaves the status undefined and the answer is false.
    lookUp: async () => {
      const { status } = (await readLoss(id)) ?? {};
      return status === 'CHARGED' || status === 'SETTLED';
    },
    done: ['Billed', 'It is on the family’s fees now. They pay at the bank and upload the receipt.'],
    failed: 'Not billed',
    onDone: onClose,
  });
  // The amount and the note are handed to run at the press, so the change works with the values of
  // that moment. A blank note is sent as undefined.
  return (
    <Sheet
      onClose={onClose}
      title={`Charge for ${item.title}`}
      subtitle={student?.name}
      footer={
        <Button
          label="Put it on their fees"
          disabled={!isAmount(amount)}
          busy={charge.busy}
          onPress={() => charge.run({ amount: amountIn(amount), note: note.trim() || undefined })}
        />
      }
    >
      <Banner
        title="This raises a bill on the family’s fees"
        detail="They pay the way they pay tuition, and finance reviews it. The copy comes off the shelf and the loan closes."
      />
      <Field
        label="What replacing it costs (ETB)"
        required
        hint={
          suggestedAmount
            ? `The school paid ${suggestedAmount} for this copy. Change it if that is not what it costs today.`
            : 'Nothing was recorded for what this copy cost.'
        }
        figure="amount"
        value={amount}
        onChangeText={setAmount}
      />
      <Field
        label="Anything to say about it"
        hint="Optional."
        placeholder="Third copy lost this term."
        multiline
        value={note}
        onChangeText={setNote}
      />
    </Sheet>
  );
}
