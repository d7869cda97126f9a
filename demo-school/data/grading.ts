import { ETHIOPIAN_GRADE_BANDS, type GradeBand } from '@/domain';
import type { GradingScale } from '@/domain/calculations';
import { idOf } from './ids';
import { perSchool } from './perSchool';

export interface Scale extends GradingScale {
  id: string;
  isDefault: boolean;
  maxPoints: number;
  bands: readonly GradeBand[];
}

/** How much of a mark is coursework, for the whole school, a year group or one subject. */
export interface SplitPolicy {
  id: string;
  academicYearId: string;
  gradeLevelId: string | null;
  subjectId: string | null;
  continuousPercent: number;
  examinationPercent: number;
  scaleId: string | null;
}

/** What report cards say about a result, by the average or the GPA from which on it is said. */
export interface Remarks {
  basis: 'AVERAGE' | 'GPA';
  bands: { from: number; text: string }[];
}

/** What turned a mark into a grade when it was worked out. Later changes leave the grade as it is. */
export interface GradingRules {
  scale: GradingScale;
  remarks: Remarks;
}

export const nationalScale = (): Scale => ({
  id: idOf('grading scale', 'national'),
  name: 'National scale',
  isDefault: true,
  passMark: 50,
  gpaMethod: 'UNWEIGHTED',
  includeFailedInGpa: true,
  maxPoints: 4,
  bands: ETHIOPIAN_GRADE_BANDS,
});

const REMARKS: Remarks = {
  basis: 'AVERAGE',
  bands: [
    { from: 85, text: 'Excellent work. Keep it up.' },
    { from: 70, text: 'A good result. A little more practice will make it a very good one.' },
    { from: 50, text: 'Passed. Regular reading at home will help.' },
    { from: 0, text: 'Needs support. Please come and talk to the class teacher.' },
  ],
};

/** How a school grades. A record is never changed but replaced, since results remember theirs. */
export const gradingOf = perSchool(({ records }) => {
  const [{ id: academicYearId }] = records.years;
  const split = (gradeLevelId: string | null, continuousPercent: number): SplitPolicy => ({
    id: idOf('split', gradeLevelId ?? 'school'),
    academicYearId,
    gradeLevelId,
    subjectId: null,
    continuousPercent,
    examinationPercent: 100 - continuousPercent,
    scaleId: null,
  });
  const grading = {
    scales: [nationalScale()],
    policies: [split(null, 50), split(records.grades.at(-1)!.id, 30)],
    remarks: REMARKS,
  };

  /** The most particular rule that speaks of a subject; half and half where there is none. */
  const policyFor = (yearId: string, gradeId: string, subjectId: string) => {
    const rules = grading.policies.filter(
      rule =>
        rule.academicYearId === yearId &&
        (!rule.subjectId || rule.subjectId === subjectId) &&
        (!rule.gradeLevelId || rule.gradeLevelId === gradeId),
    );
    return (
      rules.find(rule => rule.subjectId) ??
      rules.find(rule => rule.gradeLevelId) ??
      rules[0] ??
      split(null, 50)
    );
  };

  return Object.assign(grading, {
    policyFor,
    rulesFor: (yearId: string, gradeId: string, subjectId: string): GradingRules => {
      const { scaleId } = policyFor(yearId, gradeId, subjectId);
      const scale =
        grading.scales.find(({ id }) => id === scaleId) ??
        grading.scales.find(({ isDefault }) => isDefault) ??
        nationalScale();
      return { scale, remarks: grading.remarks };
    },
  });
});

/** The remark for a figure: that of the highest band which it reaches. */
export const remarkFor = ({ basis, bands }: Remarks, average: number, gpa: number) =>
  [...bands].sort((a, b) => b.from - a.from).find(({ from }) => (basis === 'GPA' ? gpa : average) >= from)
    ?.text ?? null;
