/*
 * Turns marks into results in steps: assessments become a subject's percentage, percentages find
 * their band on a scale, bands give the grade point average, and that result feeds the promotion
 * check. Ranking stands apart and works on any entries that have a score. The functions keep no
 * state and leave their arguments unchanged. Impossible input to a calculation throws
 * `GradingError`, whereas `validateGradingScale` and `evaluatePromotion` return their findings as
 * sentences, so that a caller can show all of them together.
 */
import {
  ASSESSMENT_BUCKET_OF,
  type AssessmentBucket,
  type AssessmentType,
  type GpaMethod,
  type GradeBand,
} from '../academic';

export type { GradeBand } from '../academic';

export interface GradingScale {
  name: string;
  /**
   * In any order: validation sorts a copy, and `bandForScore` looks at each band.
   */
  bands: readonly GradeBand[];
  /** For people to read; the band alone decides a pass. */
  passMark: number;
  gpaMethod: GpaMethod;
  /**
   * When false, failed subjects leave only the grade point average; they still count in the
   * credits, the average percentage and the numbers of subjects.
   */
  includeFailedInGpa: boolean;
}

/** One marked piece of work. */
export interface ScoredAssessment {
  type: AssessmentType;
  score: number;
  /**
   * Zero or less makes the piece count as 0 %, which avoids a division by zero.
   */
  maxScore: number;
  /** Against the other pieces of its group. */
  weight: number;
}

/** How a subject's mark is made up of work through the year and of examinations. */
export interface AssessmentPolicy {
  /**
   * Together with `examinationPercent` this must make 100, or `subjectPercentage` throws.
   */
  continuousPercent: number;
  examinationPercent: number;
}

export class GradingError extends Error {
  override name = 'GradingError';
}

/** To two decimals. The epsilon lifts values such as 1.005, which are stored just below their half. */
export const round2 = (value: number) => Math.round((value + Number.EPSILON) * 100) / 100;

const total = <Item>(items: readonly Item[], of: (item: Item) => number) =>
  items.reduce((sum, item) => sum + of(item), 0);

/** What is wrong with a grading scale, in words. */
export function validateGradingScale({ bands, passMark }: GradingScale): string[] {
  // Returns at once, because the checks of the two ends below read the first and last band.
  if (!bands.length) return ['A grading scale must define at least one band.'];
  // A copy, since `sort` works in place and would reorder the caller's bands.
  const sorted = [...bands].sort((a, b) => a.minScore - b.minScore);
  const problems: string[] = [];

  for (const { letter, minScore, maxScore, points } of sorted) {
    if (minScore > maxScore) problems.push(`Band "${letter}" has a minimum above its maximum.`);
    if (minScore < 0 || maxScore > 100) problems.push(`Band "${letter}" falls outside 0–100.`);
    if (points < 0) problems.push(`Band "${letter}" has negative grade points.`);
  }
  // `slice(1)` shifts the positions by one, so `index` points at the band before `next` in
  // `sorted`.
  sorted.slice(1).forEach((next, index) => {
    const previous = sorted[index];
    if (next.minScore <= previous.maxScore) {
      // A step of up to 1 is accepted, so whole-number bands such as 80–84 and 85–89 leave no gap.
      // A score of 84.5 belongs to the lower one, as `bandForScore` goes by the starts.
      problems.push(`Bands "${previous.letter}" and "${next.letter}" overlap.`);
    } else if (next.minScore > previous.maxScore + 1) {
      problems.push(`Scores between ${previous.maxScore} and ${next.minScore} fall into no band.`);
    }
  });
  if (sorted[0].minScore > 0) problems.push('The scale does not cover a score of 0.');
  if (sorted[sorted.length - 1].maxScore < 100) problems.push('The scale does not cover a score of 100.');
  if (!bands.some(band => band.isPassing)) problems.push('No band on the scale is a pass.');
  if (passMark < 0 || passMark > 100) problems.push('The pass mark falls outside 0–100.');
  return problems;
}

/** The band with the highest start that the score reaches: 89.995 is an A- where A starts at 90. */
export function bandForScore(score: number, { name, bands }: GradingScale): GradeBand {
  if (!Number.isFinite(score)) throw new GradingError(`Score must be a finite number, received ${score}`);
  if (!bands.length) throw new GradingError(`Grading scale "${name}" defines no bands`);
  // Comes after the finite check, so 105 is graded as 100 but Infinity is refused.
  const clamped = Math.min(100, Math.max(0, score));
  let found: GradeBand | undefined;
  for (const band of bands) {
    // `maxScore` plays no part. The inner test replaces the band found so far only by one with a
    // higher start, so the order of the bands matters only between equal starts.
    if (band.minScore <= clamped && !(found && found.minScore >= band.minScore)) found = band;
  }
  if (!found) throw new GradingError(`Score ${clamped} falls below every band of grading scale "${name}"`);
  return found;
}

export const letterForScore = (score: number, scale: GradingScale) => bandForScore(score, scale).letter;
export const pointsForScore = (score: number, scale: GradingScale) => bandForScore(score, scale).points;
export const isPassingScore = (score: number, scale: GradingScale) => bandForScore(score, scale).isPassing;

/**
 * The tolerance is for fractional shares, whose sum may miss 100 by a rounding error.
 */
export const validateWeighting = ({ continuousPercent, examinationPercent }: AssessmentPolicy) =>
  Math.abs(continuousPercent + examinationPercent - 100) < 0.001;

/**
 * Neither rounded nor capped: 12 of 10 gives 120.
 */
export const assessmentPercentage = ({ score, maxScore }: ScoredAssessment) =>
  maxScore > 0 ? (score / maxScore) * 100 : 0;

/** The percentage of a group of work, each piece counted by its weight; alike when none has any. */
export function bucketPercentage(assessments: readonly ScoredAssessment[]): number {
  if (!assessments.length) return 0;
  // Weights count relative to their sum, so they need not make 100: 1 and 3 mean a quarter and
  // three quarters.
  const weight = total(assessments, assessment => assessment.weight);
  return round2(
    weight > 0
      ? total(assessments, assessment => assessmentPercentage(assessment) * (assessment.weight / weight))
      : total(assessments, assessmentPercentage) / assessments.length,
  );
}

/** A subject's percentage. Until there is work of both kinds, the one that there is stands for the whole. */
export function subjectPercentage(
  assessments: readonly ScoredAssessment[],
  policy: AssessmentPolicy,
): number {
  const { continuousPercent, examinationPercent } = policy;
  if (!validateWeighting(policy)) {
    throw new GradingError(
      `Assessment weights must total 100, received ${continuousPercent} + ${examinationPercent}`,
    );
  }
  const workOf = (bucket: AssessmentBucket) =>
    assessments.filter(({ type }) => ASSESSMENT_BUCKET_OF[type] === bucket);
  const continuous = workOf('CONTINUOUS');
  const examinations = workOf('EXAMINATION');
  // An empty list also ends here and gives 0, because `bucketPercentage` of nothing is 0.
  if (!examinations.length) return bucketPercentage(continuous);
  if (!continuous.length) return bucketPercentage(examinations);
  // Both parts are already rounded to two decimals, and their sum is rounded again: 85 and 70 at
  // 40 and 60 give 34 + 42 = 76.
  return round2(
    (bucketPercentage(continuous) * continuousPercent) / 100 +
      (bucketPercentage(examinations) * examinationPercent) / 100,
  );
}

/** One subject of a term. */
export interface SubjectResult {
  percentage: number;
  creditHours: number;
  isCore: boolean;
}

export interface GpaResult {
  gpa: number;
  /**
   * The plain sum of credit hours, failed subjects included, whichever method computes the
   * average.
   */
  totalCredits: number;
  earnedCredits: number;
  averagePercentage: number;
  subjectsPassed: number;
  subjectsFailed: number;
  coreSubjectsFailed: number;
}

export function calculateGpa(subjects: readonly SubjectResult[], scale: GradingScale): GpaResult {
  // Finds each band once for all the figures below. A single percentage that is not finite makes
  // the whole call throw.
  const graded = subjects.map(subject => ({ ...subject, band: bandForScore(subject.percentage, scale) }));
  const passed = graded.filter(({ band }) => band.isPassing);
  const failed = graded.filter(({ band }) => !band.isPassing);

  // Negative hours weigh nothing, so they cannot take points away or shrink the divisor. Every
  // subject weighs 1 under the other method.
  const weightOf = ({ creditHours }: SubjectResult) =>
    scale.gpaMethod === 'WEIGHTED' ? Math.max(0, creditHours) : 1;
  const counted = scale.includeFailedInGpa ? graded : passed;
  // Zero when nothing is counted, for instance when all subjects failed and failed ones are left
  // out; the average is then 0 and not NaN.
  const weight = total(counted, weightOf);

  return {
    gpa: weight > 0 ? round2(total(counted, subject => subject.band.points * weightOf(subject)) / weight) : 0,
    totalCredits: total(graded, subject => subject.creditHours),
    earnedCredits: total(passed, subject => subject.creditHours),
    averagePercentage: graded.length
      ? round2(total(graded, subject => subject.percentage) / graded.length)
      : 0,
    subjectsPassed: passed.length,
    subjectsFailed: failed.length,
    coreSubjectsFailed: failed.filter(subject => subject.isCore).length,
  };
}

export interface TermGpa {
  gpa: number;
  credits: number;
}

export function cumulativeGpa(terms: readonly TermGpa[]): number {
  // Terms weigh by their credits, so one with 0 credits has no influence; without any credits the
  // result is 0.
  const credits = total(terms, term => term.credits);
  return credits > 0 ? round2(total(terms, term => term.gpa * term.credits) / credits) : 0;
}

/** What promotion looks at for one pupil. */
export interface PromotionStanding {
  gpaResult: GpaResult;
  attendancePercent: number;
  hasOutstandingFees: boolean;
  hasActiveDiscipline: boolean;
}

export interface PromotionCriteria {
  minimumAveragePercent: number;
  maximumFailedSubjects: number;
  maximumFailedCoreSubjects: number;
  minimumAttendancePercent: number;
  requireNoOutstandingFees: boolean;
  requireNoActiveDiscipline: boolean;
}

export interface PromotionEligibility {
  eligible: boolean;
  failedCriteria: string[];
  /** Only a fee or a disciplinary matter stands in the way. */
  conditionalCandidate: boolean;
}

/**
 * Goes through all the criteria instead of stopping at the first, so the pupil gets the full list
 * of reasons. The comparisons are strict: a value equal to its limit passes.
 */
export function evaluatePromotion(
  standing: PromotionStanding,
  criteria: PromotionCriteria,
): PromotionEligibility {
  const { averagePercentage, subjectsFailed, coreSubjectsFailed } = standing.gpaResult;
  // Kept apart from `other` because a single entry here, attendance included, rules out a
  // conditional candidate.
  const academic: string[] = [];
  if (averagePercentage < criteria.minimumAveragePercent) {
    academic.push(`Average ${averagePercentage}% is below the required ${criteria.minimumAveragePercent}%.`);
  }
  if (subjectsFailed > criteria.maximumFailedSubjects) {
    academic.push(`Failed ${subjectsFailed} subjects; the limit is ${criteria.maximumFailedSubjects}.`);
  }
  if (coreSubjectsFailed > criteria.maximumFailedCoreSubjects) {
    academic.push(
      `Failed ${coreSubjectsFailed} core subjects; the limit is ${criteria.maximumFailedCoreSubjects}.`,
    );
  }
  if (standing.attendancePercent < criteria.minimumAttendancePercent) {
    academic.push(
      `Attendance ${standing.attendancePercent}% is below the required ${criteria.minimumAttendancePercent}%.`,
    );
  }

  const other: string[] = [];
  // Counts only when the criteria ask for it; otherwise a pupil who owes fees can still be
  // eligible.
  if (criteria.requireNoOutstandingFees && standing.hasOutstandingFees) {
    other.push('There is an outstanding fee balance.');
  }
  if (criteria.requireNoActiveDiscipline && standing.hasActiveDiscipline) {
    other.push('There is an unresolved disciplinary matter.');
  }
  return {
    eligible: !academic.length && !other.length,
    failedCriteria: [...academic, ...other],
    conditionalCandidate: !academic.length && other.length > 0,
  };
}

export interface RankedEntry<Entry> {
  entry: Entry;
  rank: number;
  isTied: boolean;
}

/** Best first. Equal scores share a rank and the ranks behind them stay free: 1, 2, 2, 4. */
export function rankByScore<Entry>(
  entries: readonly Entry[],
  scoreOf: (entry: Entry) => number,
): RankedEntry<Entry>[] {
  // `map` makes a new array, so sorting leaves the caller's order alone, and `scoreOf` runs once
  // per entry. The sort is stable: tied entries stay in the order they were given.
  const sorted = entries
    .map(entry => ({ entry, score: scoreOf(entry) }))
    .sort((best, next) => next.score - best.score);
  // Lives outside the callback so that a tied entry can reuse the rank of the one before it.
  let rank = 0;
  return sorted.map(({ entry, score }, index) => {
    // Before the first entry and after the last, `?.` yields undefined, which equals no numeric
    // score, so the ends need no case of their own.
    const tiesWithPrevious = sorted[index - 1]?.score === score;
    // The position, not the previous rank plus one: for 90, 85, 85, 70 the last entry has index 3
    // and gets rank 4.
    if (!tiesWithPrevious) rank = index + 1;
    return { entry, rank, isTied: tiesWithPrevious || sorted[index + 1]?.score === score };
  });
}
