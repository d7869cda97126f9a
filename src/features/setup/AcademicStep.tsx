import { useState } from 'react';
import { localDate } from '@/device/clock';
import { DateField } from '@/ui/DateField';
import { SelectField } from '@/ui/SelectField';
import { useStep, type StepProps } from './onboarding';
import { StepCard } from './StepCard';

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

type ValueOf<Options extends readonly { value: string }[]> = Options[number]['value'];

function usualYear() {
  const year = Number(localDate().slice(0, 4));
  return { startsOn: `${year}-09-11`, endsOn: `${year + 1}-06-30` };
}

export function AcademicStep({ isDone, onDone }: StepProps) {
  const [usual] = useState(usualYear);
  const [curriculum, setCurriculum] = useState<ValueOf<typeof CURRICULA>>('ETHIOPIAN_MOE_2025');
  const [terms, setTerms] = useState<ValueOf<typeof TERMS>>('SEMESTER');
  const [scale, setScale] = useState<ValueOf<typeof SCALES>>('MOE_STANDARD');
  const [startsOn, setStartsOn] = useState(usual.startsOn);
  const [endsOn, setEndsOn] = useState(usual.endsOn);
  const save = useStep({ isDone, onDone });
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
      <SelectField label="Curriculum" options={CURRICULA} value={curriculum} onChange={setCurriculum} />
      <SelectField label="Terms" options={TERMS} value={terms} onChange={setTerms} />
      <DateField label="First day" value={startsOn} onChange={day => day && setStartsOn(day)} />
      <DateField
        label="Last day"
        minimum={startsOn}
        problem={endsOn <= startsOn ? 'It comes after the first day.' : undefined}
        value={endsOn}
        onChange={day => day && setEndsOn(day)}
      />
      <SelectField label="Grading scale" options={SCALES} value={scale} onChange={setScale} />
    </StepCard>
  );
}
