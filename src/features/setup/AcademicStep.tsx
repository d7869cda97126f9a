/*
 * Collects the curriculum, terms, dates and grading scale of a school year and sends them as step
 * 2 of the setup. The values live in the `form` of the caller: each field writes through `edit`
 * and gets its new value back as a prop, so nothing is kept here.
 */
import { DateField } from '@/ui/DateField';
import { SelectField } from '@/ui/SelectField';
import { useStep, type StepProps } from './onboarding';
import { StepCard } from './StepCard';

/**
 * `as const` keeps each value a literal type instead of a plain string. The values go into the
 * form and the request; only the labels and details are for reading.
 */
const CURRICULA = [
  {
    value: 'ETHIOPIAN_MOE_2025',
    label: '6-2-4 with kindergarten',
    detail: 'Proclamation 1368/2025',
  },
  { value: 'ETHIOPIAN_LEGACY', label: '8-2-2, the older structure' },
  { value: 'CAMBRIDGE', label: 'Cambridge' },
  { value: 'IB', label: 'International Baccalaureate' },
  { value: 'AMERICAN', label: 'American' },
  { value: 'CUSTOM', label: 'Something else' },
] as const;

const TERMS = [
  { value: 'SEMESTER', label: 'Two semesters' },
  { value: 'TRIMESTER', label: 'Three terms' },
  { value: 'QUARTER', label: 'Four quarters' },
] as const;

const SCALES = [
  { value: 'MOE_STANDARD', label: 'The national scale' },
  { value: 'SIMPLE_FIVE_POINT', label: 'A simple five-point scale' },
  { value: 'CUSTOM', label: "We'll write our own" },
] as const;

export function AcademicStep(props: StepProps) {
  const { form, edit, isDone } = props;
  const { curriculum, terms, scale, startsOn, endsOn } = form;
  // These are the fields this step edits, under their form names. The request has its own names:
  // `terms` goes out as `termStructure`, `scale` as `gradingScaleTemplate`.
  const save = useStep(props, { curriculum, terms, scale, startsOn, endsOn });
  // One comparison both disables the button and puts the problem under the last day, so the two
  // must stay alike. A year that ends on the day it starts is refused as well. A date field that
  // reports no day is ignored, and the earlier date stays in the form.
  return (
    <StepCard
      title="Academic year and grading"
      detail="The shape of your year, and how a mark becomes a letter. Both can be changed afterwards."
      isDone={isDone}
      busy={save.busy}
      disabled={endsOn <= startsOn}
      onSubmit={() =>
        save.run({
          step: 2,
          academic: {
            termStructure: terms,
            curriculumFramework: curriculum,
            academicYearStartsOn: startsOn,
            academicYearEndsOn: endsOn,
            gradingScaleTemplate: scale,
          },
        })
      }
    >
      <SelectField
        label="Curriculum"
        options={CURRICULA}
        value={curriculum}
        onChange={value => edit({ curriculum: value })}
      />
      <SelectField label="Terms" options={TERMS} value={terms} onChange={value => edit({ terms: value })} />
      <DateField label="First day" value={startsOn} onChange={day => day && edit({ startsOn: day })} />
      <DateField
        label="Last day"
        minimum={startsOn}
        problem={endsOn <= startsOn ? 'It comes after the first day.' : undefined}
        value={endsOn}
        onChange={day => day && edit({ endsOn: day })}
      />
      <SelectField
        label="Grading scale"
        options={SCALES}
        value={scale}
        onChange={value => edit({ scale: value })}
      />
    </StepCard>
  );
}
