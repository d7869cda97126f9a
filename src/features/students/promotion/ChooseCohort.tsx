/*
 * Lets the user pick the year that is ending, the year to move into and the year group. The values
 * and the setter come from useCohort, so this component keeps no state and its parent reads the
 * same choice.
 */
import { Banner } from '@/ui/Banner';
import { FormProblem } from '@/ui/FormProblem';
import { optionsOf } from '@/ui/lists';
import { together } from '@/ui/Reading';
import { SelectField } from '@/ui/SelectField';
import type { Cohort } from './useCohort';

/** The first step: who goes up, and where. */
export function ChooseCohort({ cohort }: { cohort: Cohort }) {
  // The two year ids may be defaults that useCohort worked out, not picks. Changing the ending
  // year clears toId, so that the following year is worked out afresh for the new one.
  const { years, curriculum, fromId, toId, gradeId, choose } = cohort;
  const reading = together(years, curriculum);
  // Both year fields share these options, so the same year can be picked twice; PromoteSheet keeps
  // its button disabled while the two ids are equal.
  const yearOptions = optionsOf(years.data?.items);
  return (
    <>
      <FormProblem error={reading.error} action={{ label: 'Try again', onPress: reading.refetch }} />
      {years.data && years.data.items.length < 2 && (
        <Banner
          tone="caution"
          title="There is only one academic year."
          detail="Open next year before promoting into it."
        />
      )}
      <SelectField
        label="Year that is ending"
        options={yearOptions}
        value={fromId}
        onChange={value => choose({ fromId: value, toId: '' })}
      />
      <SelectField
        label="Year they move into"
        options={yearOptions}
        value={toId}
        onChange={value => choose({ toId: value })}
      />
      <SelectField
        label="Year group"
        placeholder="Choose…"
        options={optionsOf(curriculum.data?.gradeLevels)}
        value={gradeId}
        onChange={value => choose({ gradeId: value })}
      />
    </>
  );
}
