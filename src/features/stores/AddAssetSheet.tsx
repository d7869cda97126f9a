/*
 * Collects the details of a new asset and sends them as one request. The fields hold plain text
 * while somebody types, and the conversion to figures and the dropping of blanks happen in one
 * place, when the request body is built. The save hook runs the request, reports the tag the asset
 * was given and closes the sheet when done. If it fails, problems that belong to a figure appear
 * under that figure's field.
 */
import { useState } from 'react';
import { operations } from '@/client/endpoints/operations';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { amountIn, readFigure } from '@/ui/figure';
import { PhotoPick, type PickedPhoto } from '@/ui/PhotoPick';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { assetsQuery, CONDITIONS, type Asset, type Condition } from './asset';
import { OPERATIONS } from './stock';

export function AddAssetSheet({ onClose }: { onClose: () => void }) {
  // The whole picked photo is kept for the preview, but just its id goes into the request.
  const [photo, setPhoto] = useState<PickedPhoto | null>(null);
  const [name, setName] = useState('');
  const [category, setCategory] = useState('');
  const [serialNumber, setSerialNumber] = useState('');
  // Null stands for no date chosen, which is also what clearing the field brings back.
  const [purchasedOn, setPurchasedOn] = useState<string | null>(null);
  // Figures stay as text so that a half-typed number is not rewritten under the cursor. They start
  // at '0', and selectTextOnFocus lets the first key replace that zero.
  const [cost, setCost] = useState('0');
  const [depreciation, setDepreciation] = useState('0');
  const [location, setLocation] = useState('');
  const [condition, setCondition] = useState<Condition>('GOOD');

  // The list is asked for without a search term, so what is typed in the screen's search bar does
  // not narrow it.
  const add = useSave({
    list: assetsQuery(),
    // Optional texts left empty become undefined, which JSON leaves out: a category of '' is not
    // sent at all, while 'ICT' goes as it is. The name is the one text that is trimmed.
    body: () => ({
      name: name.trim(),
      category: category || undefined,
      serialNumber: serialNumber || undefined,
      cost: amountIn(cost),
      depreciationPercent: readFigure(depreciation),
      purchasedOn: purchasedOn ?? undefined,
      location: location || undefined,
      photoFileId: photo?.id,
      condition,
    }),
    add: operations.createAsset<{ assetTag: string }>,
    // Tells whether an asset in the list is the one that was sent. Number() on both sides lets a
    // cost of '1500.00' match one of 1500, and the name is compared in its trimmed form, as it was
    // sent.
    isIt: (asset: Asset, sent) => asset.name === sent.name && Number(asset.cost) === Number(sent.cost),
    touches: [OPERATIONS],
    // The tag comes back in the answer and is not known beforehand, which is why createAsset is
    // given the type of its result above.
    done: ({ assetTag }) => `Added as ${assetTag}`,
    failed: 'Not added',
    onDone: onClose,
  });
  // The keys are the names used in the body, so renaming cost or depreciationPercent there means
  // renaming it at its field too.
  const problems = fieldProblems(add.failure);
  return (
    <Sheet
      onClose={onClose}
      title="Add an asset"
      footer={<Button label="Add it" disabled={!name.trim()} busy={add.busy} onPress={add.run} />}
    >
      <PhotoPick
        value={photo}
        onChange={setPhoto}
        hint="Optional. It is how somebody recognises this in the room."
      />
      <Field
        required
        label="What it is"
        placeholder="Projector, staff room"
        maxLength={160}
        value={name}
        onChangeText={setName}
      />
      <Field
        label="Kind"
        hint="Optional."
        placeholder="ICT"
        maxLength={80}
        value={category}
        onChangeText={setCategory}
      />
      <Field
        label="Serial number"
        hint="Optional."
        autoCorrect={false}
        maxLength={80}
        value={serialNumber}
        onChangeText={setSerialNumber}
      />
      <DateField label="Bought on" hint="Optional." clearable value={purchasedOn} onChange={setPurchasedOn} />
      <Field
        label="Cost"
        problem={problems.cost}
        hint="In birr. This figure never changes."
        figure="amount"
        selectTextOnFocus
        value={cost}
        onChangeText={setCost}
      />
      <Field
        label="Depreciation a year"
        problem={problems.depreciationPercent}
        hint="Percent. Zero where it is not depreciated."
        figure="decimal"
        selectTextOnFocus
        value={depreciation}
        onChangeText={setDepreciation}
      />
      <Field
        label="Where it is"
        hint="Optional."
        maxLength={160}
        value={location}
        onChangeText={setLocation}
      />
      <SelectField label="Condition" options={CONDITIONS} value={condition} onChange={setCondition} />
    </Sheet>
  );
}
