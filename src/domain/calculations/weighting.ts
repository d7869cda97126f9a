import type { AssessmentType } from '../academic';
import { bucketPercentage, round2, type ScoredAssessment } from './grading';

/** How much one kind of work counts towards a subject's mark, in percent. */
export interface SchemeComponent {
  type: AssessmentType;
  weight: number;
}

export interface AssessmentScheme {
  components: readonly SchemeComponent[];
}

export interface ComponentOutcome {
  type: AssessmentType;
  weight: number;
  /** The weight after that of kinds without any marked work was shared out. */
  appliedWeight: number;
  /** Null while nothing is marked. */
  percent: number | null;
  count: number;
  scored: number;
  outOf: number;
}

export interface SchemeOutcome {
  finalPercent: number;
  components: ComponentOutcome[];
  /** Some kinds of work have marks and others have none yet. */
  redistributed: boolean;
  /** Kinds of work that have marks but no place in the scheme. */
  unweighted: AssessmentType[];
}

export class WeightingError extends Error {
  override name = 'WeightingError';
}

/** What is wrong with a scheme, in words. */
export function schemeProblems(components: readonly SchemeComponent[]): string[] {
  if (!components.length) return ['Choose at least one kind of work.'];
  const problems: string[] = [];
  const seen = new Set<string>();
  let sum = 0;
  for (const { type, weight } of components) {
    if (seen.has(type)) problems.push(`${type} appears twice.`);
    if (!Number.isFinite(weight) || weight <= 0) problems.push(`${type} must be worth more than nothing.`);
    if (weight > 100) problems.push(`${type} cannot be worth more than the whole mark.`);
    seen.add(type);
    sum += weight;
  }
  if (Math.abs(sum - 100) > 0.005) {
    problems.push(`These add up to ${round2(sum)}%, and they have to add up to 100%.`);
  }
  return problems;
}

export const validateScheme = (components: readonly SchemeComponent[]) => !schemeProblems(components).length;

/** A subject's mark by its scheme. The weight of work that nobody has marked yet goes to the work that has. */
export function applyScheme(
  assessments: readonly ScoredAssessment[],
  { components }: AssessmentScheme,
): SchemeOutcome {
  const problems = schemeProblems(components);
  if (problems.length) throw new WeightingError(`This weighting cannot be used: ${problems.join(' ')}`);

  const workOf = new Map<AssessmentType, ScoredAssessment[]>();
  for (const assessment of assessments) {
    const work = workOf.get(assessment.type);
    if (work) work.push(assessment);
    else workOf.set(assessment.type, [assessment]);
  }
  const active = components.filter(({ type }) => workOf.has(type));
  const activeWeight = active.reduce((sum, { weight }) => sum + weight, 0);

  let final = 0;
  const outcomes = components.map(({ type, weight }): ComponentOutcome => {
    const work = workOf.get(type);
    if (!work) return { type, weight, appliedWeight: 0, percent: null, count: 0, scored: 0, outOf: 0 };
    const percent = bucketPercentage(work);
    final += percent * (weight / activeWeight);
    return {
      type,
      weight,
      appliedWeight: round2((weight / activeWeight) * 100),
      percent,
      count: work.length,
      scored: round2(work.reduce((sum, { score }) => sum + score, 0)),
      outOf: round2(work.reduce((sum, { maxScore }) => sum + maxScore, 0)),
    };
  });

  return {
    finalPercent: round2(final),
    components: outcomes,
    redistributed: active.length > 0 && active.length < components.length,
    unweighted: [...workOf.keys()].filter(type => !components.some(part => part.type === type)).sort(),
  };
}
