/*
 * Edits a copy of the tax schedule as text and sends it as a full replacement. Each BandCard
 * reports a changed band upwards, and TaxBandsSheet alone holds the array. On submit, scheduleFrom
 * checks and converts the typed text, and only a schedule that passes reaches hr.replaceTaxBands.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { hr } from '@/client/endpoints/hr';
import { utcDate } from '@/device/clock';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { FieldPair } from '@/ui/FieldPair';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { asTyped, NEW_BAND, scheduleFrom, type TypedBand } from './bands';
import type { TaxBand } from './payroll';

/**
 * Stands in when there is no schedule yet, so the sheet opens with one card: from 0, no ceiling,
 * rate 0.
 */
const FIRST: TypedBand = { fromAmount: '0', upTo: '', ratePercent: '0', deduction: '0' };

/** Replaces the whole schedule, when the law changes. */
export function TaxBandsSheet({ current, onClose }: { current: TaxBand[]; onClose: () => void }) {
  // The initialiser runs on the first render only, so a later change of current does not overwrite
  // what somebody is typing.
  const [bands, setBands] = useState(() => (current.length ? current.map(asTyped) : [FIRST]));
  const [why, setWhy] = useState('');
  // The function is async so that a FormError thrown by scheduleFrom becomes a rejected promise,
  // the same way a failed request arrives.
  const replace = useChange(
    async () => {
      // The reason is split off because replaceTaxBands takes it as a separate argument; what
      // stays in schedule is the bands.
      const { reason, ...schedule } = scheduleFrom(bands, why);
      // The date is read when the change is sent, not when the sheet was opened.
      return hr.replaceTaxBands({ ...schedule, effectiveFrom: utcDate() }, reason);
    },
    {
      writes: (schedule: TaxBand[]) => schedule,
      touches: [['hr']],
      done: ['Tax schedule replaced', 'Runs computed from now on use it.'],
      failed: 'Not replaced',
      onDone: onClose,
    },
  );

  // Both with and filter return new arrays, which React needs to notice the change. Cards are
  // keyed and numbered by position: removing band 2 of 3 turns the old band 3 into "Band 2", its
  // text following through the value props. A card added but left blank does no harm, since
  // scheduleFrom drops it.
  return (
    <Sheet
      onClose={onClose}
      title="Change the income tax schedule"
      subtitle="Replaces the whole schedule. Runs already computed keep their figures."
      footer={
        <Button
          variant="destructive"
          label="Replace the schedule"
          busy={replace.busy}
          onPress={replace.run}
        />
      }
    >
      <Banner
        tone="caution"
        title="The arithmetic behind every payslip"
        detail="Change it when the law changes, not to correct one person’s pay."
      />
      <Text variant="footnote" tone="secondary">
        Bands, lowest first. Leave the ceiling blank on the top band.
      </Text>
      {bands.map((band, index) => (
        <BandCard
          key={index}
          position={index + 1}
          band={band}
          onChange={changed => setBands(bands.with(index, changed))}
          onRemove={
            bands.length > 1 ? () => setBands(bands.filter((_, place) => place !== index)) : undefined
          }
        />
      ))}
      <Button variant="plain" icon="plus" label="Add a band" onPress={() => setBands([...bands, NEW_BAND])} />
      <Field
        label="Why"
        required
        hint="Kept on the record against the change."
        placeholder="Updated for the 2018 E.C. schedule published by the Ministry of Revenue"
        multiline
        value={why}
        onChangeText={setWhy}
      />
    </Sheet>
  );
}

type BandCardProps = {
  position: number;
  band: TypedBand;
  onChange: (band: TypedBand) => void;
  /**
   * Absent when only one band is left, which hides the Remove button and keeps at least one card
   * on the sheet.
   */
  onRemove?: () => void;
};

function BandCard({ position, band, onChange, onRemove }: BandCardProps) {
  // A plain function that returns an element, not a component: a component defined inside BandCard
  // would be a new type on each render, and its input would remount and lose focus while typing.
  // The spread keeps the other three texts when one changes.
  const field = (name: keyof TypedBand, label: string, placeholder?: string) => (
    <Field
      label={label}
      placeholder={placeholder}
      figure={name === 'ratePercent' ? 'decimal' : 'amount'}
      value={band[name]}
      onChangeText={text => onChange({ ...band, [name]: text })}
    />
  );
  return (
    <Card>
      <View style={styles.head}>
        <Text variant="headline">{`Band ${position}`}</Text>
        {onRemove && <Button compact variant="plain" label="Remove" onPress={onRemove} />}
      </View>
      <FieldPair>
        {field('fromAmount', 'From (birr)')}
        {field('upTo', 'Up to', 'and above')}
      </FieldPair>
      <FieldPair>
        {field('ratePercent', 'Rate %')}
        {field('deduction', 'Deduction')}
      </FieldPair>
    </Card>
  );
}

/**
 * The minimum height holds the heading line at 44 even when it has no Remove button.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: 44 },
});
