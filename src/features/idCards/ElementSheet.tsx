/*
 * Offers the settings of one element on a card, depending on its kind, and passes each change to
 * the caller as a function of the element. It holds no copy of its own: what it displays is the
 * `element` prop, which has to come back changed for the fields to follow. Visibility, position
 * and measures are there for every kind, while wording, lettering and fill depend on it. The
 * preview is pinned, so the card is in view while it is being changed.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { IdCardAudience } from '@/client/endpoints/idCards';
import type { IdCardElement } from '@/schemas';
import { Banner } from '@/ui/Banner';
import { Button, StepButton } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchField, SwitchRow } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { COLOURS, fieldsFor, stepOf, titleOf } from './elements';

/** From the element as it is by then: steps may follow each other faster than the sheet is drawn. */
export type ElementChange = (now: IdCardElement) => Partial<IdCardElement>;

const ALIGNMENTS = [
  { value: 'left', label: 'Left' },
  { value: 'center', label: 'Centre' },
  { value: 'right', label: 'Right' },
] as const;

/**
 * Half a millimetre at a time. `y` grows downwards, which is why the arrow up carries the negative
 * step. These are functions of the current element and not finished positions, so one list serves
 * whichever element is open.
 */
const MOVES: { label: string; move: ElementChange }[] = [
  { label: '←', move: stepOf('x', -0.5) },
  { label: '↑', move: stepOf('y', -0.5) },
  { label: '↓', move: stepOf('y', 0.5) },
  { label: '→', move: stepOf('x', 0.5) },
];

/**
 * For display alone; the element keeps its exact measure. Repeated steps of a fraction leave
 * traces in floating point, as 0.1 + 0.2 gives 0.30000000000000004, which is shown as 0.3. A whole
 * 5 is shown as 5.0, so the figures keep their form while stepping.
 */
const tenths = (measure: number) => measure.toFixed(1);

type ElementSheetProps = {
  element: IdCardElement;
  audience: IdCardAudience;
  preview: ReactNode;
  /**
   * Takes a function and not a finished element. The caller applies it to the element it holds at
   * that moment and merges the result, so whatever the function does not return stays as it was.
   */
  onChange: (change: ElementChange) => void;
  onRemove: () => void;
  onClose: () => void;
};

/** Restyles, moves and removes one thing that is printed on a card. */
export function ElementSheet({ element, audience, preview, onChange, onRemove, onClose }: ElementSheetProps) {
  const { kind, x, y, w, h, size } = element;
  // For values that replace the old one whatever it was, such as a text or a switch. Anything
  // relative must go through `onChange` with `stepOf` instead: worked out from the rendered
  // element, two quick taps could both start from the same position and count as one.
  const set = (changed: Partial<IdCardElement>) => onChange(() => changed);
  // Fields and free texts share alignment, size, weight, capitals and colour. A shape gets a fill
  // instead, and any other kind goes straight from the switch to the position.
  const hasWords = kind === 'field' || kind === 'text';
  return (
    <Sheet
      onClose={onClose}
      title={titleOf(element)}
      pinned={preview}
      footer={<Button variant="destructive" label="Remove from the card" onPress={onRemove} />}
    >
      <SwitchField
        title="Show on the card"
        value={!element.hidden}
        onChange={isShown => set({ hidden: !isShown })}
      />
      {kind === 'field' && (
        <>
          <SelectField
            label="Shows"
            options={fieldsFor(audience)}
            value={element.field}
            onChange={field => set({ field })}
          />
          <Field
            label="Label before it"
            maxLength={40}
            value={element.label ?? ''}
            onChangeText={label => set({ label })}
          />
        </>
      )}
      {kind === 'text' && (
        <Field
          multiline
          label="Words"
          maxLength={300}
          value={element.text ?? ''}
          onChangeText={text => set({ text })}
        />
      )}
      {hasWords && (
        <>
          <Segmented options={ALIGNMENTS} value={element.align} onChange={align => set({ align })} />
          <View style={styles.size}>
            <Text style={styles.grows}>{`Size ${tenths(size)} pt`}</Text>
            <StepButton label="Smaller" onPress={() => onChange(stepOf('size', -0.4))} />
            <StepButton label="Bigger" onPress={() => onChange(stepOf('size', 0.4))} />
          </View>
          <Card padded={false}>
            <SwitchRow
              title="Bold"
              value={element.weight === 'bold'}
              onChange={isBold => set({ weight: isBold ? 'bold' : 'regular' })}
            />
            <SwitchRow
              title="Capitals"
              value={element.uppercase}
              onChange={uppercase => set({ uppercase })}
            />
          </Card>
          <SelectField
            label="Colour"
            placeholder={element.color}
            options={COLOURS}
            value={element.color as 'ink'}
            onChange={color => set({ color })}
          />
        </>
      )}
      {kind === 'shape' && (
        <SelectField
          label="Fill"
          placeholder={element.fill}
          options={COLOURS}
          value={(element.fill ?? 'primary') as 'primary'}
          onChange={fill => set({ fill })}
        />
      )}
      <View style={styles.place}>
        <Text variant="footnote" tone="secondary">
          {`Position ${tenths(x)}, ${tenths(y)} mm · size ${tenths(w)} × ${tenths(h)} mm`}
        </Text>
        <View style={styles.moves}>
          {MOVES.map(({ label, move }) => (
            <StepButton key={label} label={label} style={styles.grows} onPress={() => onChange(move)} />
          ))}
        </View>
        <ButtonPair>
          <StepButton variant="plain" label="Narrower" onPress={() => onChange(stepOf('w', -1))} />
          <StepButton variant="plain" label="Wider" onPress={() => onChange(stepOf('w', 1))} />
        </ButtonPair>
        <ButtonPair>
          <StepButton variant="plain" label="Shorter" onPress={() => onChange(stepOf('h', -0.5))} />
          <StepButton variant="plain" label="Taller" onPress={() => onChange(stepOf('h', 0.5))} />
        </ButtonPair>
      </View>
      <Banner
        icon="info"
        title="Finer placement"
        detail="Dragging things into place is easiest in the designer on the website."
      />
    </Sheet>
  );
}

/**
 * `grows` serves two rows: the size text takes the space that its two buttons leave, and the four
 * arrows share theirs equally.
 */
const styles = StyleSheet.create({
  size: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  grows: { flex: 1 },
  place: { gap: space.sm },
  moves: { flexDirection: 'row', gap: space.sm },
});
