/*
 * Edits what both sides of a card share, straight in the design: each field hands `edit` a
 * function that yields the changed part, and the new design comes back as a prop. The colours are
 * the exception. Their text is also kept here, so that one can be half typed without reaching the
 * design. There is no saving step in this component.
 */
import { useState } from 'react';
import type { IdCardDesign } from '@/schemas';
import { ColourField, isColour } from '@/ui/ColourField';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { SwitchField } from '@/ui/SwitchRow';
import { within, type EditDesign } from './designCopy';

/**
 * The names are keys of the design's `colors`: they pick the typed text, the held colour and the
 * part to change.
 */
const COLOURS = [
  { name: 'primary', label: 'Main colour' },
  { name: 'accent', label: 'Accent' },
  { name: 'ink', label: 'Text colour' },
  { name: 'paper', label: 'Card colour' },
] as const;

const FONTS = [
  { value: 'sans', label: 'Clean (sans-serif)' },
  { value: 'serif', label: 'Formal (serif)' },
  { value: 'rounded', label: 'Friendly (rounded)' },
] as const;

/**
 * The mode decides which field follows: YEARS brings the number of years, DATE the date picker,
 * and ACADEMIC_YEAR neither.
 */
const VALIDITIES = [
  { value: 'ACADEMIC_YEAR', label: 'The end of the school year' },
  { value: 'YEARS', label: 'A number of years after printing' },
  { value: 'DATE', label: 'One date for every card' },
] as const;

/**
 * Offered in every mode, because it sets how the end is written and not when it is.
 */
const ENDS = [
  { value: 'YEAR', label: 'Year only' },
  { value: 'DATE', label: 'Full date' },
] as const;

/**
 * Turns whatever is typed into a whole number from 1 to 10. "7" gives 7, "12" gives 10 and "3.9"
 * gives 3; "0", an empty field and letters give 1, since both 0 and NaN fall through to the 1
 * after `||`. The design thus never receives NaN from this field.
 */
const yearsFrom = (typed: string) => Math.min(10, Math.max(1, Math.trunc(Number(typed)) || 1));

/** What both sides of the card have in common: colours, lettering, words, and how long it is valid. */
export function DesignLook({ design, edit }: { design: IdCardDesign; edit: EditDesign }) {
  const { colors, font, watermark, texts, validity } = design;
  // Taken from the design when the component mounts and changed by typing alone after that. A
  // colour changed elsewhere while this stays mounted reaches the field as `held`, not as its
  // text.
  const [typed, setTyped] = useState(colors);
  return (
    <>
      <Section plain title="Colours and type" footer="Colours as #RRGGBB, for example #16306B.">
        {COLOURS.map(({ name, label }) => (
          <ColourField
            key={name}
            label={label}
            maxLength={7}
            value={typed[name]}
            held={colors[name]}
            onChangeText={text => {
              // Stored whether or not it is a colour yet; otherwise the field would refuse the
              // first characters of one. Built on the latest state, so the other three texts are
              // kept.
              setTyped(now => ({ ...now, [name]: text }));
              // Unfinished text such as "#16" stops here and the design keeps its last colour.
              // "#16306B" goes through as "#16306b", while the field still shows the capitals that
              // were typed.
              if (isColour(text)) edit(within('colors', { [name]: text.toLowerCase() }));
            }}
          />
        ))}
        <SelectField
          label="Lettering"
          options={FONTS}
          value={font}
          onChange={value => edit(() => ({ font: value }))}
        />
        <SwitchField
          title="Logo watermark"
          detail="A faint logo behind the front"
          value={watermark.show}
          onChange={show => edit(within('watermark', { show }))}
        />
      </Section>

      <Section plain title="Wording">
        <Field
          label="Card title"
          maxLength={80}
          value={texts.title}
          onChangeText={title => edit(within('texts', { title }))}
        />
        <Field
          label="Motto"
          maxLength={200}
          value={texts.motto}
          onChangeText={motto => edit(within('texts', { motto }))}
        />
        <Field
          multiline
          label="“If found” note"
          maxLength={300}
          value={texts.foundNote}
          onChangeText={foundNote => edit(within('texts', { foundNote }))}
        />
      </Section>

      <Section plain title="Valid until">
        <SelectField
          options={VALIDITIES}
          value={validity.mode}
          onChange={mode => edit(within('validity', { mode }))}
        />
        {validity.mode === 'YEARS' && (
          <Field
            // One digit is typed over the other.
            selectTextOnFocus
            label="Years"
            keyboardType="number-pad"
            value={String(validity.years)}
            onChangeText={text => edit(within('validity', { years: yearsFrom(text) }))}
          />
        )}
        {validity.mode === 'DATE' && (
          <DateField
            label="Date"
            problem={validity.date ? null : 'Choose the date cards are valid until'}
            value={validity.date}
            onChange={date => date && edit(within('validity', { date }))}
          />
        )}
        <Segmented
          options={ENDS}
          value={validity.show}
          onChange={show => edit(within('validity', { show }))}
        />
      </Section>
    </>
  );
}
