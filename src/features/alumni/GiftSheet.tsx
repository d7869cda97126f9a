/*
 * Shows a form that records one gift or pledge against a person on the register. The register is
 * read first, since the giver is chosen from it and a saved gift is recognised with its help. The
 * pledge switch changes the method that is sent, the fields on show and the words after saving.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { operations } from '@/client/endpoints/operations';
import { fieldProblems } from '@/client/fieldProblems';
import { utcDate } from '@/device/clock';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { amountIn, isAmount } from '@/ui/figure';
import { choicesOf } from '@/ui/lists';
import { nameOf } from '@/ui/names';
import { Reading } from '@/ui/Reading';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchRow } from '@/ui/SwitchRow';
import { useSave } from '@/ui/useSave';
import { givingQuery, OPERATIONS, registerQuery, type GiftMethod } from './alumnus';

/**
 * PLEDGE is not among the choices: it is set by the switch. The satisfies check makes a misspelt
 * method a compile error.
 */
const METHODS = choicesOf(['BANK', 'CASH', 'MOBILE_MONEY', 'IN_KIND'] satisfies GiftMethod[]);

/** Records what a former pupil gave or promised. */
export function GiftSheet({ onClose }: { onClose: () => void }) {
  // Everybody, whom somebody looks for on the page behind.
  const register = useQuery(registerQuery());
  const people = register.data?.items ?? [];
  // Empty until a giver is chosen, which keeps the button disabled.
  const [alumniId, setGiver] = useState('');
  const [amount, setAmount] = useState('');
  // Starts at the date utcDate gives when the sheet opens. Clearing the date field below sets it
  // again, so there is always a date to send.
  const [receivedOn, setReceivedOn] = useState(() => utcDate());
  const [purpose, setPurpose] = useState('');
  // Kept while the pledge switch is on, so turning it off again brings back the way chosen before.
  const [way, setWay] = useState<(typeof METHODS)[number]['value']>('BANK');
  const [isPledge, setPledge] = useState(false);
  const [isAnonymous, setAnonymous] = useState(false);

  const record = useSave({
    list: givingQuery,
    // For a pledge the chosen way is passed over: with BANK picked and the switch on, PLEDGE is
    // sent. An empty purpose is sent as undefined.
    body: () => ({
      alumniId,
      amount: amountIn(amount),
      purpose: purpose || undefined,
      method: isPledge ? ('PLEDGE' as const) : way,
      isPledge,
      receivedOn,
      isAnonymous,
    }),
    add: operations.recordDonation,
    // Amounts are compared as numbers, because '500' and '500.00' are the same sum but not the
    // same text. The giver is compared by name: the id that was sent is looked up in people, and
    // that person's full name must equal the name on the gift. A gift that carries no person
    // passes on amount and pledge alone, as long as the giver is in the list.
    isIt: (gift, sent) =>
      Number(gift.amount) === Number(sent.amount) &&
      gift.isPledge === sent.isPledge &&
      people.some(
        ({ id, fullName }) => id === sent.alumniId && (!gift.alumni || fullName === nameOf(gift.alumni)),
      ),
    about: sent => sent.alumniId,
    touches: [OPERATIONS],
    // The wording follows what was sent, not what came back.
    done: (_, sent) => (sent.isPledge ? 'Pledge recorded' : 'Gift recorded'),
    failed: 'Not recorded',
    onDone: onClose,
  });
  const problems = fieldProblems(record.failure);
  // Besides a giver and a well-formed amount, the button needs a sum other than zero, as
  // Number('0') is falsy. The giver cannot be chosen until the register is there. The way the
  // money came in is asked only for a gift, since a pledge has not come in yet.
  return (
    <Sheet
      onClose={onClose}
      title="Record a gift"
      footer={
        <Button
          label="Record it"
          disabled={!alumniId || !isAmount(amount) || !Number(amountIn(amount))}
          busy={record.busy}
          onPress={record.run}
        />
      }
    >
      <Reading of={register} inForm loading={null} />
      <SelectField
        required
        label="Who gave it"
        placeholder="Choose someone"
        options={people.map(({ id, fullName, graduationYear }) => ({
          value: id,
          label: fullName,
          detail: String(graduationYear),
        }))}
        disabled={!register.data}
        value={alumniId}
        onChange={setGiver}
      />
      <Field
        required
        label="How much"
        problem={problems.amount}
        hint="In birr."
        figure="amount"
        value={amount}
        onChangeText={setAmount}
      />
      <DateField label="When" value={receivedOn} onChange={day => setReceivedOn(day ?? utcDate())} />
      <Field
        label="What for"
        hint="Optional."
        placeholder="Library books"
        maxLength={200}
        value={purpose}
        onChangeText={setPurpose}
      />
      {!isPledge && <SelectField label="How it came in" options={METHODS} value={way} onChange={setWay} />}
      <Card padded={false}>
        <SwitchRow
          title="A pledge"
          detail="Promised, not yet received."
          value={isPledge}
          onChange={setPledge}
        />
        <SwitchRow
          title="Show as anonymous"
          detail="The school’s own record still names them."
          value={isAnonymous}
          onChange={setAnonymous}
        />
      </Card>
    </Sheet>
  );
}
