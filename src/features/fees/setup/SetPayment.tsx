/*
 * Gives one plan and one payment amount to all the year groups it is handed, whatever each of them
 * had before. The typed text passes through typedAmount, and that single result enables Save, goes
 * into the request and feeds the yearly sum shown under the field. The number of payments in that
 * sum comes from the chosen plan.
 */
import { useState } from 'react';
import { finance } from '@/client/endpoints/finance';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { ChipPick } from '@/ui/Chip';
import { Field } from '@/ui/Field';
import { formatBirr } from '@/ui/money';
import { plural } from '@/ui/numbers';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { PAYMENT_PLANS, planOf, typedAmount, type FeeSetupRow, type PaymentPlan } from './plans';

type SetPaymentProps = {
  academicYearId: string;
  /** The year groups that are to pay the same. */
  rows: readonly FeeSetupRow[];
  onClose: () => void;
  onSaved: () => void;
};

export function SetPayment({ academicYearId, rows, onClose, onSaved }: SetPaymentProps) {
  // Set only when there is exactly one row. With several, the form starts at SEMESTER with no
  // amount, so that one group's figures are not offered for the others.
  const [only] = rows.length === 1 ? rows : [];
  const [plan, setPlan] = useState<PaymentPlan>(only?.paymentPlan ?? 'SEMESTER');
  // Going through Number drops trailing zeros, so a stored "5000.00" appears in the field as
  // "5000".
  const [typed, setTyped] = useState(only?.amountPerPeriod ? String(Number(only.amountPerPeriod)) : '');
  // Undefined for text that is no amount and for zero, which keeps Save disabled and the summary
  // card hidden.
  const amount = typedAmount(typed);
  // With MONTHLY this gives "month" and 10, so an amount of 500 is described as 10 payments making
  // 5000 over the year.
  const { period, aYear } = planOf(plan);
  const names = rows.map(({ gradeLevel }) => gradeLevel.name).join(', ');

  const save = useChange(finance.saveFeeSetup<unknown>, {
    writes: (now: FeeSetupRow[]) =>
      now.map(({ paymentPlan, amountPerPeriod }) => [paymentPlan, amountPerPeriod]),
    touches: [['finance']],
    done: (_, sent) => [
      `Fees set for ${plural(rows.length, 'year group')}`,
      `${formatBirr(sent.amountPerPeriod)} a ${period}. Bill families from Invoices when the term opens.`,
    ],
    failed: 'Not saved',
    onDone: onSaved,
  });

  return (
    <Sheet
      onClose={onClose}
      title={`Fees for ${only ? names : plural(rows.length, 'year group')}`}
      subtitle={only ? undefined : names}
      footer={
        <Button
          label="Save"
          disabled={!amount}
          busy={save.busy}
          onPress={() =>
            amount &&
            save.run({
              academicYearId,
              gradeLevelIds: rows.map(({ gradeLevel }) => gradeLevel.id),
              paymentPlan: plan,
              amountPerPeriod: amount,
            })
          }
        />
      }
    >
      <Text variant="headline">How families pay</Text>
      <ChipPick
        options={PAYMENT_PLANS.map(({ value, label, aYear: times }) => ({
          value,
          label: `${label} · ${times}×`,
        }))}
        value={plan}
        onChange={setPlan}
      />
      <Field
        label="Amount of one payment (ETB)"
        required
        hint={`The exact amount a family pays each ${period}.`}
        placeholder="5000"
        figure="amount"
        value={typed}
        onChangeText={setTyped}
      />
      {amount && (
        <Card>
          <Text variant="callout">
            {`Each family pays ${formatBirr(amount)} a ${period} — ${plural(aYear, 'payment')}, ${formatBirr(
              Number(amount) * aYear,
            )} over the year. Every payment is the full amount; there are no part-payments.`}
          </Text>
        </Card>
      )}
      <AlreadyBilled rows={rows.filter(({ invoiceCount }) => invoiceCount > 0)} />
    </Sheet>
  );
}

/**
 * Expects rows already narrowed to those with invoices, and renders nothing for an empty list. The
 * verb follows the number of groups: one "has", two or more "have".
 */
const AlreadyBilled = ({ rows }: { rows: readonly FeeSetupRow[] }) =>
  rows.length > 0 && (
    <Banner
      title={`${rows.map(({ gradeLevel }) => gradeLevel.name).join(', ')} already ${
        rows.length === 1 ? 'has' : 'have'
      } invoices this year`}
      detail="Those keep the amounts they were issued at; the new amount applies to invoices raised from now."
    />
  );
