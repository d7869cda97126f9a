/*
 * Records a movement of one stock item and shows its latest movements. The query for those
 * movements also brings the current quantity, which replaces the listed one as soon as it arrives.
 * From that balance and the typed count the sheet works out whether more would be taken than there
 * is, and blocks the button if so. The save hook sends the movement, compares it with the recorded
 * ones through isIt and closes the sheet on success.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { operations } from '@/client/endpoints/operations';
import { isUnanswered } from '@/client/unanswered';
import { Button } from '@/ui/Button';
import { formatDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { dotted, humanise } from '@/ui/words';
import {
  countLine,
  MOVEMENTS,
  movementsQuery,
  OPERATIONS,
  type MovementKind,
  type StockItem,
  type StockMovement,
} from './stock';

/**
 * Cuts the list for display without sorting it: these are the first ten in the order the query
 * gives them.
 */
const SHOWN = 10;

/** Records what came into the store or left it: the only way in which a balance changes. */
export function MoveStockSheet({ item, onClose }: { item: StockItem; onClose: () => void }) {
  const { id, name, unit } = item;
  // Opens on stock going out, one piece, so the check against the balance is in force from the
  // start.
  const [kind, setKind] = useState<MovementKind>('OUT');
  const [typed, setTyped] = useState('1');
  const [issuedTo, setIssuedTo] = useState('');
  const [reason, setReason] = useState('');
  const { data } = useQuery(movementsQuery(id));
  // Somebody else may have taken some since the list was read.
  const balance = data?.quantity ?? item.quantity;
  // Read once per render and used for the check, the button and the body alike, so what was tested
  // is what is sent.
  const quantity = readCount(typed);
  // Whether a kind lowers the balance is written in MOVEMENTS, so a new kind needs no change here.
  // The cap on the quantity applies to those that do.
  const takesOut = MOVEMENTS.find(({ value }) => value === kind)?.takesOut;

  const record = useSave({
    list: movementsQuery(id),
    recurs: true,
    // The quantity goes without a sign, and the kind tells its direction. An empty recipient is
    // left out.
    body: () => ({ kind, quantity, reason: reason.trim(), issuedTo: issuedTo || undefined }),
    add: sent => operations.moveStock(id, sent),
    // The sent reason is already trimmed, so spaces typed around it do not spoil the match.
    isIt: (added, sent) =>
      added.kind === sent.kind && added.quantity === sent.quantity && added.reason === sent.reason,
    touches: [OPERATIONS],
    done: 'Recorded',
    failed: 'Not recorded',
    onDone: onClose,
  });
  // After a lost answer the balance may be what this very movement has left: the next press finds that out.
  const isTooMany = !!takesOut && quantity > balance && !isUnanswered(record.failure);
  // With 12 in the store, taking out 15 shows 'There are only 12' and disables the button, while
  // 12 passes and empties the store. The test is written !(quantity >= 1) because NaN fails every
  // comparison: quantity < 1 would let an unreadable number through.
  return (
    <Sheet
      onClose={onClose}
      title={name}
      subtitle={`${countLine(balance, unit)} in the store now. The balance is what the movements add up to, so this is how it changes.`}
      footer={
        <Button
          label="Record the movement"
          disabled={reason.trim().length < 3 || !(quantity >= 1) || isTooMany}
          busy={record.busy}
          onPress={record.run}
        />
      }
    >
      <SelectField label="Direction" options={MOVEMENTS} value={kind} onChange={setKind} />
      <Field
        required
        label="How many"
        hint="Always a positive number."
        problem={isTooMany ? `There are only ${balance}` : undefined}
        figure="count"
        selectTextOnFocus
        value={typed}
        onChangeText={setTyped}
      />
      <Field
        label="Issued to"
        hint="Optional."
        placeholder="Grade 5 classroom"
        maxLength={160}
        value={issuedTo}
        onChangeText={setIssuedTo}
      />
      <Field
        required
        label="Why"
        atLeast={3}
        hint="The movement cannot be edited afterwards."
        multiline
        maxLength={500}
        value={reason}
        onChangeText={setReason}
      />
      {!!data?.items.length && (
        <Section title="Recent movements">
          {data.items.slice(0, SHOWN).map(movement => (
            <MovementRow key={movement.id} {...movement} />
          ))}
        </Section>
      )}
    </Sheet>
  );
}

/**
 * The colour and icon single out IN; all other kinds share the outgoing look. The figure at the
 * end is the balance stored with that movement, not one worked out here.
 */
const MovementRow = ({ kind, quantity, reason, issuedTo, movedOn, balanceAfter }: StockMovement) => (
  <Row
    sentences
    icon={kind === 'IN' ? 'download' : 'share'}
    hue={kind === 'IN' ? 'green' : 'orange'}
    title={`${humanise(kind)} · ${quantity}`}
    detail={dotted(reason, issuedTo && `to ${issuedTo}`, formatDate(movedOn))}
    value={`→ ${balanceAfter}`}
  />
);
