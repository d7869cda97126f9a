/*
 * Collects a new stock item with its opening count, reorder level and unit cost, and sends them as
 * one request. Every field is held as local state and turned into the request body in one step,
 * where counts and money are read from their text. Name and code are the two things that must be
 * filled in, and the footer both names what is missing and holds the button back. A successful
 * save closes the sheet, and a failed one leaves it open with problems shown at the fields they
 * concern.
 */
import { useState } from 'react';
import { operations } from '@/client/endpoints/operations';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { amountIn, readCount } from '@/ui/figure';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { OPERATIONS, stockQuery, UNITS, type Unit } from './stock';

export function AddItemSheet({ onClose }: { onClose: () => void }) {
  const [name, setName] = useState('');
  const [sku, setSku] = useState('');
  const [category, setCategory] = useState('');
  // Typed as Unit and started with a real choice, so there is no state in which the item has no
  // unit and nothing to check for before sending.
  const [unit, setUnit] = useState<Unit>('PIECE');
  // Counts and cost are kept as typed text until the body is built. Left alone, the three '0'
  // values send an item with nothing in stock, a reorder level of zero and no cost.
  const [opening, setOpening] = useState('0');
  const [reorderAt, setReorderAt] = useState('0');
  const [cost, setCost] = useState('0');
  const [storeLocation, setLocation] = useState('');
  const [supplier, setSupplier] = useState('');

  const add = useSave({
    list: stockQuery(),
    // Name and code are trimmed here, so ' EXB-80 ' is sent as 'EXB-80'. Empty optional texts turn
    // into undefined and drop out of the JSON, whereas a zero count is a real value and is sent.
    body: () => ({
      name: name.trim(),
      sku: sku.trim(),
      category: category || undefined,
      unit,
      openingQuantity: readCount(opening),
      reorderLevel: readCount(reorderAt),
      unitCost: amountIn(cost),
      storeLocation: storeLocation || undefined,
      supplier: supplier || undefined,
    }),
    add: operations.createStockItem,
    // The code is what identifies an item, so it alone decides whether one in the list is the one
    // just sent. The comparison is exact, with the sent code already trimmed.
    isIt: (item, sent) => item.sku === sent.sku,
    touches: [OPERATIONS],
    done: 'Added',
    failed: 'Not added',
    onDone: onClose,
  });
  // Looked up by the names in the body (sku, openingQuantity, reorderLevel, unitCost), not by the
  // labels on the screen. A renamed body key would leave its field without a message.
  const problems = fieldProblems(add.failure);
  // The button tests the trimmed texts, the same form that is sent: a name of 'Chalk' with a code
  // of two spaces still keeps it disabled. A further required field has to be added both to
  // missingOf and to this test, or the hint and the button would disagree.
  return (
    <Sheet
      onClose={onClose}
      title="Add an item to the store"
      subtitle="The opening count is written as a movement, so even the first number has a reason behind it."
      footer={
        <>
          <StillMissing fields={missingOf({ Item: name, Code: sku })} />
          <Button label="Add it" disabled={!name.trim() || !sku.trim()} busy={add.busy} onPress={add.run} />
        </>
      }
    >
      <Field
        required
        label="Item"
        placeholder="Exercise books, 80 page"
        maxLength={160}
        value={name}
        onChangeText={setName}
      />
      <Field
        required
        label="Code"
        problem={problems.sku}
        placeholder="EXB-80"
        letters="capital"
        maxLength={40}
        value={sku}
        onChangeText={setSku}
      />
      <Field
        label="Kind"
        hint="Optional."
        placeholder="Stationery"
        maxLength={80}
        value={category}
        onChangeText={setCategory}
      />
      <SelectField label="Counted in" options={UNITS} value={unit} onChange={setUnit} />
      <Field
        label="Opening count"
        problem={problems.openingQuantity}
        figure="count"
        selectTextOnFocus
        value={opening}
        onChangeText={setOpening}
      />
      <Field
        label="Reorder at"
        problem={problems.reorderLevel}
        hint="Below this the item is flagged."
        figure="count"
        selectTextOnFocus
        value={reorderAt}
        onChangeText={setReorderAt}
      />
      <Field
        label="Cost each"
        problem={problems.unitCost}
        hint="In birr."
        figure="amount"
        selectTextOnFocus
        value={cost}
        onChangeText={setCost}
      />
      <Field
        label="Where it is kept"
        hint="Optional."
        maxLength={120}
        value={storeLocation}
        onChangeText={setLocation}
      />
      <Field label="Supplier" hint="Optional." maxLength={160} value={supplier} onChangeText={setSupplier} />
    </Sheet>
  );
}
