/*
 * Edits a report card design in a sheet and saves it as a whole. One form object holds the design;
 * each control passes its own part to `change`, and the preview is drawn from the same object. The
 * two colours are also kept as raw text, so that a half-typed value can stand in its field without
 * entering the design. Picking a theme sets both, the design and the raw text.
 */
import { useState } from 'react';
import { reportCardDesign } from '@/client/endpoints/reportCardDesign';
import {
  REPORT_CARD_FONTS,
  REPORT_CARD_FRAMES,
  REPORT_CARD_HEADERS,
  REPORT_CARD_PAPERS,
  REPORT_CARD_THEME_PRESETS,
  REPORT_CARD_THEMES,
  type ReportCardDesign,
} from '@/schemas/reportCardDesign';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Chip } from '@/ui/Chip';
import { isColour } from '@/ui/ColourField';
import { Field } from '@/ui/Field';
import { FieldFrame } from '@/ui/FieldFrame';
import { FieldPair } from '@/ui/FieldPair';
import { Flow } from '@/ui/Flow';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchRow } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { useForm } from '@/ui/useForm';
import { nameOf, optionsOf } from './labels';
import { Preview } from './Preview';

type DesignSheetProps = { current: ReportCardDesign; schoolId?: string; onClose: () => void };

type Colours = Pick<ReportCardDesign, 'primary' | 'accent'>;
/**
 * Takes the two colours alone, so that no other part of a design or preset slips into the typed
 * text.
 */
const coloursOf = ({ primary, accent }: Colours): Colours => ({ primary, accent });

export function DesignSheet({ current, schoolId, onClose }: DesignSheetProps) {
  const [design, change] = useForm(current);
  /** The colours as typed; the design takes them when they are whole. */
  const [typed, setTyped] = useState(() => coloursOf(current));

  // Sends the complete design, not just the parts that were changed. Without a `schoolId` the call
  // leaves the school unnamed.
  const save = useChange(() => reportCardDesign.save(design, schoolId), {
    writes: (now: ReportCardDesign) => now,
    touches: [['report-card-design']],
    done: ['Saved', 'Every report card the school prints from now on uses this design.'],
    failed: 'Nothing changed',
    onDone: onClose,
  });

  // The field shows and judges the raw text, not the design's colour. While the text is unfinished
  // the design keeps the last whole colour, and the preview goes on with that one.
  const colourField = (colour: keyof Colours, label: string, example: string) => (
    <Field
      label={label}
      verbatim
      maxLength={7}
      problem={isColour(typed[colour]) ? null : `Like ${example}`}
      value={typed[colour]}
      onChangeText={text => {
        // Built from the latest state, so the other colour's text is kept.
        setTyped(now => ({ ...now, [colour]: text }));
        // Typing "#1F5A45" puts "#1f5a45" into the design, while the field keeps the capitals as
        // typed.
        if (isColour(text)) change({ [colour]: text.toLowerCase() });
      }}
    />
  );

  // One select for any of four parts of the design; `part` serves both to read the value and as
  // the key of the change.
  const choice = (part: 'frame' | 'paper' | 'header' | 'font', label: string, choices: readonly string[]) => (
    <SelectField
      label={label}
      options={optionsOf(choices)}
      value={design[part]}
      onChange={value => change({ [part]: value })}
    />
  );

  // `holds` compares the objects, not their contents: a new design object counts as a change even
  // when its values equal those of `current`.
  return (
    <Sheet
      onClose={onClose}
      holds={design !== current}
      title="Report card design"
      subtitle="Pick a theme, then make it the school's own."
      footer={
        <Button
          label="Save design"
          disabled={!isColour(design.primary) || !isColour(design.accent)}
          busy={save.busy}
          onPress={save.run}
        />
      }
    >
      <FieldFrame label="Theme">
        <Flow>
          {REPORT_CARD_THEMES.map(theme => (
            <Chip
              key={theme}
              label={nameOf(theme)}
              selected={theme === design.theme}
              onPress={() => {
                // A theme brings a whole look: parts that the preset names replace what was picked
                // by hand before.
                const look = REPORT_CARD_THEME_PRESETS[theme];
                // The theme comes after the spread, so that the pressed one stands whatever the
                // preset holds.
                change({ ...look, theme });
                // The raw text has to follow, or the colour fields would go on showing the colours
                // from before the theme.
                setTyped(coloursOf(look));
              }}
            />
          ))}
        </Flow>
      </FieldFrame>
      <FieldPair hinted>
        {colourField('primary', 'Main colour', '#1f5a45')}
        {colourField('accent', 'Second colour', '#b8862b')}
      </FieldPair>
      <FieldPair>
        {choice('frame', 'Frame', REPORT_CARD_FRAMES)}
        {choice('paper', 'Paper', REPORT_CARD_PAPERS)}
      </FieldPair>
      <FieldPair>
        {choice('header', 'Heading', REPORT_CARD_HEADERS)}
        {choice('font', 'Type', REPORT_CARD_FONTS)}
      </FieldPair>
      <Card padded={false}>
        <SwitchRow
          title="Coloured table head"
          detail="The subjects table's head in the main colour."
          value={design.tintedTable}
          onChange={tintedTable => change({ tintedTable })}
        />
        <SwitchRow
          title="Striped rows"
          detail="Every other subject faintly shaded."
          value={design.zebraRows}
          onChange={zebraRows => change({ zebraRows })}
        />
      </Card>
      <Field
        label="Motto"
        hint="Under the school's name. Amharic is fine."
        maxLength={120}
        value={design.motto ?? ''}
        onChangeText={text => change({ motto: text || null })}
      />
      <Field
        label="Foot of the card"
        hint="One line at the bottom."
        maxLength={200}
        value={design.footerNote ?? ''}
        onChangeText={text => change({ footerNote: text || null })}
      />
      <Preview design={design} schoolId={schoolId} />
    </Sheet>
  );
}
