/*
 * Sets the share of coursework for the whole school or one year group in a given year, and works
 * out the examination share from it. The fields show the stored policy of the chosen group with
 * the typed changes laid over it, so nothing is copied into state when the choice changes. Saving
 * checks the figure, sends both halves and closes the sheet.
 */
import { useState } from 'react';
import type { GradeLevel } from '@/client/endpoints/academic';
import { assessment } from '@/client/endpoints/assessment';
import { FormError } from '@/client/formError';
import { round2 } from '@/domain/calculations';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { FieldPair } from '@/ui/FieldPair';
import { neededFigure } from '@/ui/figure';
import { FormProblem } from '@/ui/FormProblem';
import { optionsOf } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { useEdits } from '@/ui/useEdits';
import type { GradingScale } from './scale';

/** How much of a mark is coursework, for the school, a year group or one subject. */
export interface AssessmentPolicy {
  id: string;
  /**
   * Null for a policy of the whole school, which the select field writes as an empty string.
   */
  gradeLevelId: string | null;
  /**
   * A policy with a subject is passed over in this sheet, even if its year group matches.
   */
  subjectId: string | null;
  /**
   * May come as text, so it goes through Number before it is shown: "40.00" appears as 40.
   */
  continuousPercent: number | string;
  examinationPercent: number | string;
  /** None: the default scale. */
  scaleId: string | null;
}

type PolicySheetProps = {
  academicYearId: string;
  /** What the school has set for the year. */
  policies: readonly AssessmentPolicy[];
  /**
   * Copied before it is sorted by sequence, since sort works in place and this list belongs to the
   * caller.
   */
  gradeLevels: readonly GradeLevel[];
  /**
   * With no scales the field for choosing one is left out.
   */
  scales: readonly GradingScale[];
  onClose: () => void;
};

/** Says how much of a mark is coursework; the examination is the rest. */
export function PolicySheet({ academicYearId, policies, gradeLevels, scales, onClose }: PolicySheetProps) {
  // The empty string is the whole school; any other value is the id of a year group.
  const [gradeLevelId, setGradeLevelId] = useState('');
  // Holds only what was typed. Fields that were not touched follow the stored policy when another
  // year group is picked.
  const { edits, edit } = useEdits<{ coursework: string; scaleId: string }>();
  // Finds the policy of the chosen group in whichever list it is given: the one the sheet opened
  // with, or one that useChange hands over. Null and the empty string count as the same group; the
  // result is undefined when nothing is set.
  const storedIn = (all: readonly AssessmentPolicy[]) =>
    all.find(policy => !policy.subjectId && (policy.gradeLevelId ?? '') === gradeLevelId);
  const stored = storedIn(policies);
  // The edits are spread last so that they win over the stored values. A group without a policy
  // starts at 50.
  const { coursework, scaleId } = {
    coursework: String(Number(stored?.continuousPercent ?? 50)),
    scaleId: stored?.scaleId ?? '',
    ...edits,
  };
  const continuousPercent = neededFigure(coursework);
  // With 37.5 typed this is 62.5. Rounding takes off the tail that subtracting decimals can leave,
  // and NaN passes through, which the field below shows as a dash.
  const examinationPercent = round2(100 - continuousPercent);

  const save = useChange(
    async () => {
      // Written as a negated range because NaN fails both comparisons and is refused with the
      // rest. Asking for "below 0 or above 100" would let it through. Both 0 and 100 are allowed.
      if (!(continuousPercent >= 0 && continuousPercent <= 100)) {
        throw new FormError('Coursework is a percentage between 0 and 100.');
      }
      // Empty choices are sent as undefined, not as an empty string that would pass for an id.
      return assessment.savePolicy({
        academicYearId,
        gradeLevelId: gradeLevelId || undefined,
        continuousPercent,
        examinationPercent,
        scaleId: scaleId || undefined,
      });
    },
    { writes: storedIn, touches: [['assessment', 'policies']], done: 'Split saved', onDone: onClose },
  );

  return (
    <Sheet
      onClose={onClose}
      title="Set the coursework split"
      subtitle="The two halves have to add to 100, so naming one names the other."
      footer={<Button label="Save" busy={save.busy} onPress={save.run} />}
    >
      <FormProblem error={save.error} />
      <SelectField
        label="Applies to"
        hint="Left as the whole school, it is the fallback for every year group without its own."
        options={[
          { value: '', label: 'The whole school' },
          ...optionsOf([...gradeLevels].sort((a, b) => a.sequence - b.sequence)),
        ]}
        value={gradeLevelId}
        onChange={setGradeLevelId}
      />
      <FieldPair>
        <Field
          label="Coursework %"
          figure="decimal"
          value={coursework}
          onChangeText={text => edit({ coursework: text })}
        />
        <Field
          label="Examination %"
          editable={false}
          value={Number.isNaN(examinationPercent) ? '—' : String(examinationPercent)}
        />
      </FieldPair>
      {scales.length > 0 && (
        <SelectField
          label="Grading scale (optional)"
          hint="Left blank, the default scale is used."
          options={[{ value: '', label: 'The default' }, ...optionsOf(scales)]}
          value={scaleId}
          onChange={id => edit({ scaleId: id })}
        />
      )}
    </Sheet>
  );
}
