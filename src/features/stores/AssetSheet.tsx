/*
 * Shows one asset with its past maintenance and takes the report of a new fault or service. It
 * opens at once on the asset handed over from the list and switches to the freshly read one when
 * the query answers. The same query supplies the maintenance history and is the list the save hook
 * checks against. The form's state becomes a request through the body function, and a successful
 * save closes the sheet.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { operations } from '@/client/endpoints/operations';
import { fieldProblems } from '@/client/fieldProblems';
import { utcDate } from '@/device/clock';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { formatDate } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { Field } from '@/ui/Field';
import { amountIn } from '@/ui/figure';
import { choicesOf } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { formatBirr } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useSave } from '@/ui/useSave';
import { dotted, humanise } from '@/ui/words';
import { assetQuery, type Asset, type Maintenance, type MaintenanceKind } from './asset';
import { OPERATIONS } from './stock';

/**
 * With satisfies the compiler checks each word against MaintenanceKind without widening the array.
 * It catches a misspelt kind, but not one that is left out.
 */
const KINDS = choicesOf(['REPAIR', 'SERVICE', 'INSPECTION', 'UPGRADE'] satisfies MaintenanceKind[]);
/**
 * The constant assertion keeps the values as literals, and the type of the status state below is
 * derived from them. Adding a standing here therefore widens that type by itself.
 */
const STANDINGS = [
  { value: 'REPORTED', label: 'Reported' },
  { value: 'IN_PROGRESS', label: 'Being dealt with' },
  { value: 'COMPLETED', label: 'Done' },
] as const;

/** One asset: what it is worth, what was done to it, and a form for the next fault or service. */
export function AssetSheet({ listed, onClose }: { listed: Asset; onClose: () => void }) {
  // Taken from the listed asset, since the query needs it before there is any data.
  const { id } = listed;
  const { data } = useQuery(assetQuery(id));
  // Everything shown about the asset comes from one source at a time, either the fresh record or
  // the listed one, so cost and present worth are not mixed from two readings.
  const { name, assetTag, cost, currentValue, condition, purchasedOn } = data?.asset ?? listed;
  const [kind, setKind] = useState<MaintenanceKind>('REPAIR');
  // Passed as a function so that the clock is read on the first render and not on each one.
  // Clearing the date field later falls back to the current date, so this is never null.
  const [reportedOn, setReportedOn] = useState(() => utcDate());
  const [description, setDescription] = useState('');
  const [vendor, setVendor] = useState('');
  const [price, setPrice] = useState('0');
  const [status, setStatus] = useState<(typeof STANDINGS)[number]['value']>('REPORTED');

  // Saves against this asset's own query and not the list of assets: what is added is a
  // maintenance entry, and those are the items found there.
  const record = useSave({
    list: assetQuery(id),
    // The description is trimmed, the cost is read from its text, and an empty vendor is left out.
    // The date and the status always have a value.
    body: () => ({
      kind,
      description: description.trim(),
      cost: amountIn(price),
      vendor: vendor || undefined,
      reportedOn,
      status,
    }),
    // The id travels as an argument of its own beside the body, hence the wrapper.
    add: sent => operations.assetMaintenance(id, sent),
    // An entry counts as the one sent when kind and description agree, the description in its
    // trimmed form.
    isIt: (added, sent) => added.kind === sent.kind && added.description === sent.description,
    touches: [OPERATIONS],
    done: 'Recorded',
    failed: 'Not recorded',
    onDone: onClose,
  });
  // Just the cost has a place for its problem on this form.
  const problems = fieldProblems(record.failure);
  // The length is measured after trimming, so ' ab ' counts as two and keeps the button disabled,
  // while 'fan' is enough.
  return (
    <Sheet
      onClose={onClose}
      title={`${name} — ${assetTag}`}
      footer={
        <Button
          label="Record it"
          disabled={description.trim().length < 3}
          busy={record.busy}
          onPress={record.run}
        />
      }
    >
      <FactGrid>
        <Fact label="Cost" value={formatBirr(cost)} />
        <Fact label="Worth now" value={formatBirr(currentValue)} />
        <Fact label="Condition" value={humanise(condition)} />
        <Fact label="Bought" value={formatDate(purchasedOn)} />
      </FactGrid>
      {!!data?.items.length && (
        <Section title="Already reported">
          <LongList items={data.items}>{work => <MaintenanceRow {...work} />}</LongList>
        </Section>
      )}
      <Text variant="headline">Report a fault or a service</Text>
      <SelectField label="Kind" options={KINDS} value={kind} onChange={setKind} />
      <DateField label="Reported on" value={reportedOn} onChange={day => setReportedOn(day ?? utcDate())} />
      <Field
        required
        label="What is wrong"
        atLeast={3}
        multiline
        maxLength={2000}
        value={description}
        onChangeText={setDescription}
      />
      <Field
        label="Who is doing it"
        hint="Optional."
        maxLength={160}
        value={vendor}
        onChangeText={setVendor}
      />
      <Field
        label="Cost"
        hint="In birr. Zero until it is known."
        problem={problems.cost}
        figure="amount"
        selectTextOnFocus
        value={price}
        onChangeText={setPrice}
      />
      <SelectField label="Where it stands" options={STANDINGS} value={status} onChange={setStatus} />
    </Sheet>
  );
}

/**
 * Completed work is green and positive; any other status looks alike in colour and differs by its
 * label. The completion date takes part just when there is one, so open work shows no 'done' text.
 */
const MaintenanceRow = ({ kind, description, reportedOn, completedOn, cost, status }: Maintenance) => (
  <Row
    sentences
    icon="settings"
    hue={status === 'COMPLETED' ? 'green' : 'amber'}
    title={description}
    detail={dotted(
      humanise(kind),
      `reported ${formatDate(reportedOn)}`,
      completedOn && `done ${formatDate(completedOn)}`,
      formatBirr(cost),
    )}
    note={<Pill label={humanise(status)} tone={status === 'COMPLETED' ? 'positive' : 'accent'} />}
  />
);
