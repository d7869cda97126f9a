/*
 * Adds a grading scale or changes an existing one, with its bands on cards of their own. The scale
 * becomes a form of text fields through formOf, the cards report their changes up into that one
 * form, and bodyOf checks it and turns it into what is sent. Whether a scale was passed in decides
 * the title, the field for the reason and how strict the check is. Problems that come back from a
 * save are shown at the field or band they concern.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { assessment } from '@/client/endpoints/assessment';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field, type FieldProps } from '@/ui/Field';
import { FieldFrame } from '@/ui/FieldFrame';
import { FieldPair } from '@/ui/FieldPair';
import { FormProblem } from '@/ui/FormProblem';
import { IconButton } from '@/ui/IconButton';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchRow } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useForm } from '@/ui/useForm';
import { useRowProblems } from '@/ui/useRowProblems';
import { useSave } from '@/ui/useSave';
import { bodyOf, emptyBand, formOf, isGraded, type BandRow, type GradingScale } from './scale';
import { scalesQuery } from './scalesQuery';

/**
 * Kept as literal types by "as const", so that choosing one gives a value the form accepts as its
 * GPA method.
 */
const METHODS = [
  { value: 'WEIGHTED', label: 'Weighted by credit' },
  { value: 'UNWEIGHTED', label: 'Unweighted' },
] as const;

/**
 * Keyed by the names the bands are sent under, with the words their fields carry on the card:
 * minScore is typed under "From".
 */
const BAND_LABELS = { minScore: 'From', maxScore: 'To', letter: 'Grade' };

type ScaleSheetProps = {
  /** The scale to change; none for a new one. */
  editing?: GradingScale;
  onClose: () => void;
};

export function ScaleSheet({ editing, onClose }: ScaleSheetProps) {
  // Built from the scale once, through a function, so that later renders don't make it again.
  const [form, change] = useForm(() => formOf(editing));
  // The form as it was at the start. The sheet's "holds" compares the two as objects, not by
  // content, so text typed back to what it was can still count as a change.
  const [begun] = useState(form);
  const { bands } = form;
  // The id tells a change from an addition; it is undefined when the sheet was opened for a new
  // scale.
  const save = useSave({
    list: scalesQuery,
    id: editing?.id,
    // Throws a FormError when something is missing. The second argument waives the reason for a
    // new scale.
    body: () => bodyOf(form, !editing),
    add: scale => assessment.saveScale<GradingScale>(scale),
    // With "editing" set, bodyOf has already refused a reason that is blank or too short. The
    // fallback is for an update reached from a sheet opened for a new scale, where no field for a
    // reason is shown.
    update: (id, scale) => {
      // What is put right before anybody has seen it was not asked for a reason.
      const reason = form.reason.trim() || 'Corrected while it was being added.';
      // The reason travels beside the scale, not within it, and the id is put in only here; an
      // addition has neither.
      return assessment.saveScale<GradingScale>({ ...scale, id }, reason);
    },
    // A new scale has no id to compare yet, so it is recognised by its name. The name sent is
    // already trimmed.
    isIt: (scale, sent) => scale.name === sent.name,
    touches: [['assessment']],
    done: ({ name }) => `${name} saved`,
    onDone: onClose,
  });
  const problems = fieldProblems(save.failure);
  // Problems with bands are kept apart from those of single fields, as they have to find their way
  // to the right card.
  const [problemOf, remember] = useRowProblems(save.failure, 'bands', BAND_LABELS);

  // An added band takes the highest key plus one: after keys 0 and 2 comes 3, where the number of
  // bands would give 2 again and confuse two cards. With no bands left, the -1 makes the first key
  // 0. Changing or removing a band finds it by object identity, so the card must pass on the very
  // object from the form.
  return (
    <Sheet
      onClose={onClose}
      title={editing ? `Change ${editing.name}` : 'Add a grading scale'}
      subtitle="The bands are saved as a set. Gaps and overlaps are refused, so a mark of 79.5 always lands somewhere."
      holds={form !== begun}
      footer={
        <Button
          label="Save the scale"
          busy={save.busy}
          onPress={() => {
            // Only bands with a letter are sent, so places in the sent list can differ from those
            // on the sheet: if the second of three has no letter, the third is sent as the second.
            // Noting the same filtered list before the save lets a problem be matched to its card.
            remember(bands.filter(isGraded));
            save.run();
          }}
        />
      }
    >
      <FormProblem error={save.error} />
      {editing && (
        <Field
          required
          label="Why it is changing"
          hint="Every result graded from now on uses the new bands. Kept in the audit trail."
          placeholder="The board raised the pass mark for Grade 12"
          value={form.reason}
          onChangeText={reason => change({ reason })}
        />
      )}
      <Field
        required
        label="Name"
        problem={problems.name}
        value={form.name}
        onChangeText={name => change({ name })}
      />
      <FieldPair hinted>
        <Field
          required
          label="Pass mark"
          problem={problems.passMark}
          figure="decimal"
          value={form.passMark}
          onChangeText={passMark => change({ passMark })}
        />
        <Field
          required
          label="Points at the top"
          hint="4 for a 4.0 GPA."
          problem={problems.maxPoints}
          figure="decimal"
          value={form.maxPoints}
          onChangeText={maxPoints => change({ maxPoints })}
        />
      </FieldPair>
      <SelectField
        label="GPA method"
        options={METHODS}
        value={form.gpaMethod}
        onChange={gpaMethod => change({ gpaMethod })}
      />
      <Card padded={false}>
        <SwitchRow
          title="Count failed subjects in the GPA"
          value={form.includeFailedInGpa}
          onChange={includeFailedInGpa => change({ includeFailedInGpa })}
        />
        <SwitchRow
          title="Make this the school’s default scale"
          detail="Report cards use the default unless a policy names another."
          value={form.isDefault}
          onChange={isDefault => change({ isDefault })}
        />
      </Card>
      <Text variant="footnote" tone="secondary">
        Bands, highest first
      </Text>
      {bands.map(band => (
        <BandCard
          key={band.key}
          band={band}
          problem={problemOf(band)}
          onChange={changed =>
            change({ bands: bands.map(other => (other === band ? { ...band, ...changed } : other)) })
          }
          onRemove={() => change({ bands: bands.filter(other => other !== band) })}
        />
      ))}
      <Button
        variant="tinted"
        icon="plus"
        label="Add a band"
        onPress={() =>
          change({ bands: [...bands, emptyBand(Math.max(-1, ...bands.map(({ key }) => key)) + 1)] })
        }
      />
    </Sheet>
  );
}

type BandCardProps = {
  /**
   * Belongs to the form; the card keeps no copy and shows whatever it is given next.
   */
  band: BandRow;
  /**
   * One text for the whole line of four fields, shown by the frame around them.
   */
  problem?: string;
  /**
   * Gets only the fields that changed; the sheet merges them into the band.
   */
  onChange: (changed: Partial<BandRow>) => void;
  onRemove: () => void;
};

/**
 * Each keystroke goes up to the sheet and comes back as a new band object. The key stays the same
 * through this, so the field keeps its focus.
 */
function BandCard({ band, problem, onChange, onRemove }: BandCardProps) {
  // Shared by the three number fields; the grade takes letters and goes without it.
  const figure = { keyboardType: 'decimal-pad', selectTextOnFocus: true } as const;
  return (
    <Card style={{ gap: 0, paddingBottom: 0 }}>
      <FieldFrame problem={problem}>
        <View style={styles.figures}>
          <Quarter {...figure} label="From" value={band.from} onChangeText={from => onChange({ from })} />
          <Quarter {...figure} label="To" value={band.to} onChangeText={to => onChange({ to })} />
          <Quarter
            label="Grade"
            maxLength={4}
            letters="capital"
            value={band.letter}
            onChangeText={letter => onChange({ letter })}
          />
          <Quarter
            {...figure}
            label="Points"
            value={band.points}
            onChangeText={points => onChange({ points })}
          />
        </View>
      </FieldFrame>
      <View style={styles.end}>
        <View style={{ flex: 1 }}>
          <SwitchRow title="Passing" value={band.isPassing} onChange={isPassing => onChange({ isPassing })} />
        </View>
        <IconButton icon="trash" label="Remove this band" onPress={onRemove} />
      </View>
    </Card>
  );
}

/** One of four fields on a line. So narrow inside, "89.99" is whole on a small phone. */
const Quarter = (field: FieldProps) => (
  <View style={{ flex: 1 }}>
    <Field {...field} style={{ paddingHorizontal: space.xs }} />
  </View>
);

/**
 * The negative left margin moves the line with the switch outwards by space.lg.
 */
const styles = StyleSheet.create({
  figures: { flexDirection: 'row', gap: space.sm },
  end: { flexDirection: 'row', alignItems: 'center', marginLeft: -space.lg, marginBottom: -1 },
});
