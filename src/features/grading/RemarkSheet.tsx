/*
 * Edits the remark bands as a working copy and saves them as one set. The policy is turned into
 * text when the sheet opens, each field changes one band in that copy, and saving reads the text
 * back into numbers. Nothing typed leaves the sheet before then.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { gradebook } from '@/client/endpoints/gradebook';
import { FormError } from '@/client/formError';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Field } from '@/ui/Field';
import { readFigure } from '@/ui/figure';
import { changedAt } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import type { RemarkPolicy } from './RemarkBands';

/**
 * Stops only the adding of bands; a policy that already has more is still shown whole.
 */
const MOST = 12;
const BASES = [
  { value: 'AVERAGE', label: 'The average, in per cent' },
  { value: 'GPA', label: 'The GPA' },
] as const;

export function RemarkSheet({ policy, onClose }: { policy: RemarkPolicy; onClose: () => void }) {
  // The policy is read into state once, when the sheet mounts. A later policy prop would not
  // replace what is being typed.
  const [basis, setBasis] = useState(policy.basis);
  // Figures are kept as text so that a half-typed one such as "3." stays as it is in the field.
  const [bands, setBands] = useState(() =>
    policy.bands.map(({ from, text }) => ({ from: String(from), text })),
  );
  // A band is known by its place, which is also its key in the list. That holds because bands are
  // added and removed only at the end; removal from the middle would need keys of their own.
  const change = (place: number, changed: Partial<(typeof bands)[number]>) =>
    setBands(changedAt(bands, place, changed));

  const save = useChange<void>(
    async () => {
      // Bands without a text are dropped before the figures are looked at, so an added band that
      // was left blank holds nothing up, whatever its figure says.
      const written = bands
        .map(({ from, text }) => ({ from: readFigure(from), text: text.trim() }))
        .filter(({ text }) => text);
      // Stops at the first band whose figure can't be read and names it by its text, which the
      // filter above has made sure it has.
      const slip = written.find(({ from }) => Number.isNaN(from));
      if (slip) throw new FormError(`“${slip.text}” needs a number to start from.`);
      // Bands go in the order they stand on the sheet; no sorting is done here.
      return gradebook.setRemarkBands({ basis, bands: written });
    },
    {
      // The whole policy is what this save writes, so there is no part of it to pick out.
      writes: (now: RemarkPolicy) => now,
      touches: [['gradebook', 'remark-bands']],
      done: ['Remarks saved', 'Cards computed from now on print them.'],
      failed: 'Not saved',
      onDone: onClose,
    },
  );

  return (
    <Sheet
      onClose={onClose}
      title="Change the remarks"
      subtitle="One band must start at 0, so every card gets a remark. Bands are sorted by their starting figure when saved."
      footer={<Button label="Save the remarks" busy={save.busy} onPress={save.run} />}
    >
      <SelectField label="Read against" options={BASES} value={basis} onChange={setBasis} />
      {bands.map((band, place) => (
        <View key={place} style={styles.band}>
          <View style={{ width: 76 }}>
            <Field
              label="From"
              keyboardType="decimal-pad"
              value={band.from}
              onChangeText={from => change(place, { from })}
            />
          </View>
          <View style={{ flex: 1 }}>
            <Field
              label="Printed as"
              multiline
              maxLength={200}
              style={{ minHeight: 50 }}
              value={band.text}
              onChangeText={text => change(place, { text })}
            />
          </View>
        </View>
      ))}
      <ButtonPair>
        <Button
          variant="tinted"
          icon="plus"
          label="Add a band"
          disabled={bands.length >= MOST}
          onPress={() => setBands([...bands, { from: '0', text: '' }])}
        />
        <Button
          variant="plain"
          label="Remove the last"
          disabled={bands.length <= 1}
          onPress={() => setBands(bands.slice(0, -1))}
        />
      </ButtonPair>
    </Sheet>
  );
}

const styles = StyleSheet.create({ band: { flexDirection: 'row', gap: space.md } });
