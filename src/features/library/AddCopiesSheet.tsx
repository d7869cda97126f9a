/*
 * Adds a number of copies of one library title in a single request, all with the same condition,
 * place and cost. The fields hold text until the save hook asks for the body, where counts and
 * amounts are parsed and blanks dropped. The hook is also given a way to read the title's present
 * copies, reshaped into the list form it works with. The title's new total comes from the result,
 * not from adding up on the device.
 */
import { useState } from 'react';
import { library } from '@/client/endpoints/library';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { amountIn, readCount } from '@/ui/figure';
import { plural } from '@/ui/numbers';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { CONDITIONS } from './labels';
import { PlaceFields } from './PlaceFields';
import type { LibraryCopy, TitleRecord } from './title';

type AddCopiesSheetProps = { itemId: string; titleName: string; onClose: () => void };

export function AddCopiesSheet({ itemId, titleName, onClose }: AddCopiesSheetProps) {
  // The button tests that the parsed count is above 0, written so that 0 and NaN both leave it
  // disabled.
  const [count, setCount] = useState('1');
  const [condition, setCondition] = useState<LibraryCopy['condition']>('NEW');
  // One object for the three parts, because PlaceFields takes and returns them together.
  const [place, setPlace] = useState({ section: '', shelf: '', row: '' });
  const [cost, setCost] = useState('');

  const add = useSave({
    list: {
      queryKey: ['library', 'item', itemId, 'copies'],
      // The endpoint returns one title record rather than a list, so its copies are unwrapped into
      // items.
      queryFn: async () => {
        const { copies, copyCount } = await library.item<TitleRecord>(itemId);
        // The total is put on every copy so that a row from this list carries the same copyCount
        // field that the add call returns and the done message reads.
        return { items: copies.map(copy => ({ ...copy, copyCount })) };
      },
    },
    // Blank place parts become undefined instead of empty text. Cost is tested before parsing, so
    // leaving it empty means no cost given rather than an amount read from nothing.
    body: () => ({
      count: readCount(count),
      condition,
      section: place.section.trim() || undefined,
      shelf: place.shelf.trim() || undefined,
      row: place.row.trim() || undefined,
      cost: cost.trim() ? amountIn(cost) : undefined,
    }),
    add: sent => library.addCopies<{ copyCount: number }>(itemId, sent),
    isIt: (copy, sent) => copy.condition === sent.condition,
    touches: [['library']],
    // The two numbers differ: sent.count is how many were just added, copyCount is the total.
    // Adding 3 to a title with 5 reads "3 copies added", then "now has 8".
    done: ({ copyCount }, sent) => [
      `${plural(sent.count, 'copy', 'copies')} added`,
      `${titleName} now has ${copyCount}.`,
    ],
    failed: 'Not added',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title={`Add copies of ${titleName}`}
      subtitle="Accession numbers are allocated in sequence by the library."
      footer={
        <Button label="Add them" disabled={!(readCount(count) > 0)} busy={add.busy} onPress={add.run} />
      }
    >
      <Field
        label="How many"
        required
        problem={fieldProblems(add.failure).count}
        figure="count"
        value={count}
        onChangeText={setCount}
      />
      <SelectField label="Condition" options={CONDITIONS} value={condition} onChange={setCondition} />
      <PlaceFields value={place} onChange={setPlace} withExamples />
      <Field
        label="Cost each"
        hint="Optional. In birr. Used when a copy is lost."
        figure="amount"
        value={cost}
        onChangeText={setCost}
      />
    </Sheet>
  );
}
