/*
 * Decides whether pupils go up, stay or graduate, and says why in sentences a reader can be shown.
 * `readPromotionPolicy` turns loosely typed settings into a `PromotionPolicy`; `evaluateCandidate`
 * holds one pupil's figures against it and returns a verdict; `planPromotion` does so for a group,
 * lays the school's overrides on top and counts the result. The functions keep no state and leave
 * their inputs unchanged. An absent limit and an absent figure both become an infinity that can
 * never fail a comparison, so the checks need no separate null branches.
 */
import type { PromotionOutcome } from './academic';

/** What a school asks of a pupil who is to go up a year. Null sets no limit. */
export interface PromotionPolicy {
  /**
   * The one numeric limit that cannot be switched off with null; a policy without a usable value
   * gets the fallback given to `readPromotionPolicy`.
   */
  minimumAveragePercent: number;
  /** The floor for every single subject. */
  minimumSubjectPercent: number | null;
  /**
   * Inclusive: with 2, a pupil with 2 failed subjects passes and one with 3 does not. Zero is a
   * real limit, unlike null.
   */
  maximumFailedSubjects: number | null;
  maximumCoreFailedSubjects: number | null;
  minimumSubjectsPassed: number | null;
  minimumAttendancePercent: number | null;
  /**
   * When true, unpublished results make the verdict undecidable rather than a failure.
   */
  requirePublishedResults: boolean;
}

/**
 * Asks only for an average of 50 and published results; the null limits are not checked.
 */
export const DEFAULT_PROMOTION_POLICY: Readonly<PromotionPolicy> = {
  minimumAveragePercent: 50,
  minimumSubjectPercent: null,
  maximumFailedSubjects: null,
  maximumCoreFailedSubjects: null,
  minimumSubjectsPassed: null,
  minimumAttendancePercent: null,
  requirePublishedResults: true,
};

/**
 * Who the pupil is, together with the average; these fields are carried unchanged from candidate
 * to verdict.
 */
interface PromotionPupil {
  enrollmentId: string;
  studentId: string;
  studentName: string;
  studentNumber: string;
  sectionName: string;
  /** Null when no result has been computed. */
  averagePercent: number | null;
}

/** One pupil's year. */
export interface PromotionCandidate extends PromotionPupil {
  resultsPublished: boolean;
  /**
   * Null means there is no mark to hold against the floor, so the floor is not applied.
   */
  lowestSubjectPercent: number | null;
  subjectsFailed: number;
  coreSubjectsFailed: number;
  subjectsPassed: number;
  /**
   * At zero, `attendancePercent` is disregarded whatever it holds, since no session took place to
   * be absent from.
   */
  attendanceSessions: number;
  attendancePercent: number | null;
}

export interface PromotionVerdict extends PromotionPupil {
  /**
   * Reads RETAINED for an undecidable pupil too, so look at `undecidable` before treating this as
   * a decision.
   */
  outcome: PromotionOutcome;
  /** There was nothing to decide on; the pupil stays until there is. */
  undecidable: boolean;
  /**
   * After an override the school's reason comes first, followed by the policy's own, each marked
   * as such.
   */
  reasons: string[];
  /** Set where the school decided otherwise than its policy. */
  overriddenTo?: PromotionOutcome;
  overrideReason?: string;
}

/**
 * A decision by the school for one enrollment. Where several name the same enrollment, the last in
 * the list counts.
 */
export interface PromotionOverride {
  enrollmentId: string;
  outcome: PromotionOutcome;
  reason: string;
}

export interface PromotionPlan {
  /**
   * In the order of the candidates, one for each.
   */
  verdicts: PromotionVerdict[];
  promoted: number;
  /**
   * Leaves out undecidable pupils, although their outcome is RETAINED as well.
   */
  retained: number;
  graduated: number;
  undecidable: number;
  /**
   * Overlaps with the other counts: a pupil promoted by an override is in both `promoted` and
   * here.
   */
  overridden: number;
}

/** Percentages are compared as they are and only written with two decimals. */
const shown = (percent: number) => Math.round(percent * 100) / 100;

/** Every criterion that a pupil misses. A limit that is not set, or a figure that is missing, holds nobody back. */
function shortfalls(candidate: PromotionCandidate, average: number, policy: PromotionPolicy): string[] {
  const { subjectsFailed, coreSubjectsFailed, subjectsPassed, attendanceSessions } = candidate;
  // A missing mark becomes Infinity, which is below no floor.
  const lowestMark = candidate.lowestSubjectPercent ?? Infinity;
  // The session count is tested first, so 0 sessions with 0% gives Infinity and passes a floor of
  // 80, whereas 100 sessions with 70% fails it.
  const attendance = (attendanceSessions > 0 ? candidate.attendancePercent : null) ?? Infinity;

  const reasons: string[] = [];
  // Compares the unrounded average: 49.995 fails a minimum of 50 although the message writes it as
  // 50%.
  if (average < policy.minimumAveragePercent) {
    reasons.push(
      `Average ${shown(average)}% is below the ${policy.minimumAveragePercent}% the policy requires.`,
    );
  }
  // An unset floor becomes -Infinity, and no number is less than that. `??` rather than `||` keeps
  // a floor of 0 as a set limit.
  if (lowestMark < (policy.minimumSubjectPercent ?? -Infinity)) {
    reasons.push(
      `Lowest subject mark ${shown(lowestMark)}% is below the ${policy.minimumSubjectPercent}% floor for any single subject.`,
    );
  }
  // An unset maximum becomes Infinity, which no count exceeds.
  if (subjectsFailed > (policy.maximumFailedSubjects ?? Infinity)) {
    reasons.push(
      `Failed ${subjectsFailed} subjects; the policy allows at most ${policy.maximumFailedSubjects}.`,
    );
  }
  if (coreSubjectsFailed > (policy.maximumCoreFailedSubjects ?? Infinity)) {
    reasons.push(
      `Failed ${coreSubjectsFailed} core subjects; the policy allows at most ${policy.maximumCoreFailedSubjects}.`,
    );
  }
  if (subjectsPassed < (policy.minimumSubjectsPassed ?? -Infinity)) {
    reasons.push(
      `Passed ${subjectsPassed} subjects; the policy requires at least ${policy.minimumSubjectsPassed}.`,
    );
  }
  if (attendance < (policy.minimumAttendancePercent ?? -Infinity)) {
    reasons.push(
      `Attendance ${shown(attendance)}% is below the ${policy.minimumAttendancePercent}% the policy requires.`,
    );
  }
  return reasons;
}

/** Decides one pupil's year by the school's policy. */
export function evaluateCandidate(
  candidate: PromotionCandidate,
  policy: PromotionPolicy,
  hasYearAbove: boolean,
): PromotionVerdict {
  const { enrollmentId, studentId, studentName, studentNumber, sectionName, averagePercent } = candidate;
  // Fills in the pupil's identity once, so the branches below differ only in outcome, reasons and
  // flag.
  const verdict = (outcome: PromotionOutcome, reasons: string[], undecidable = false): PromotionVerdict => ({
    enrollmentId,
    studentId,
    studentName,
    studentNumber,
    sectionName,
    averagePercent,
    outcome,
    undecidable,
    reasons,
  });

  // Comes before the published check, so a pupil with neither an average nor published results is
  // told that no result exists. It also narrows the average to a number for the code below.
  if (averagePercent === null) {
    const nothing = 'No result has been computed for this year, so there is nothing to decide on.';
    return verdict('RETAINED', [nothing], true);
  }
  if (policy.requirePublishedResults && !candidate.resultsPublished) {
    const unpublished =
      'The results this would rest on have not been published, and the policy requires published results.';
    return verdict('RETAINED', [unpublished], true);
  }
  const reasons = shortfalls(candidate, averagePercent, policy);
  if (reasons.length) return verdict('RETAINED', reasons);

  const average = shown(averagePercent);
  return hasYearAbove
    ? verdict('PROMOTED', [`Meets the policy: average ${average}%.`])
    : verdict('GRADUATED', [
        `Meets the policy and there is no year above this one, so this is a graduation. Average ${average}%.`,
      ]);
}

/** Decides a whole year group. The school's own decisions go before its policy, with both reasons kept. */
export function planPromotion(
  candidates: readonly PromotionCandidate[],
  policy: PromotionPolicy,
  hasYearAbove: boolean,
  overrides: readonly PromotionOverride[] = [],
): PromotionPlan {
  // A Map keeps the last value set for a key, which settles duplicate overrides. Entries for
  // enrollments outside the group are never looked up.
  const overrideOf = new Map(overrides.map(override => [override.enrollmentId, override]));
  const verdicts = candidates.map((candidate): PromotionVerdict => {
    // The policy is applied even to an overridden pupil, because its reasons are kept beside the
    // school's.
    const verdict = evaluateCandidate(candidate, policy, hasYearAbove);
    const override = overrideOf.get(candidate.enrollmentId);
    if (!override) return verdict;
    // Nobody can be promoted out of the top year, so that override is read as a graduation. It is
    // translated before the comparison below, so a pupil who graduates by policy anyway is not
    // reported as overruled.
    const outcome = override.outcome === 'PROMOTED' && !hasYearAbove ? 'GRADUATED' : override.outcome;
    if (outcome === verdict.outcome) return verdict;
    return {
      ...verdict,
      outcome,
      undecidable: false,
      reasons: [
        `Overruled by the school: ${override.reason}`,
        ...verdict.reasons.map(reason => `The policy said: ${reason}`),
      ],
      overriddenTo: outcome,
      overrideReason: override.reason,
    };
  });

  // Counts the final verdicts, after the overrides have been applied.
  const count = (counted: (verdict: PromotionVerdict) => boolean) => verdicts.filter(counted).length;
  return {
    verdicts,
    promoted: count(({ outcome }) => outcome === 'PROMOTED'),
    retained: count(({ outcome, undecidable }) => outcome === 'RETAINED' && !undecidable),
    graduated: count(({ outcome }) => outcome === 'GRADUATED'),
    undecidable: count(({ undecidable }) => undecidable),
    overridden: count(({ overriddenTo }) => overriddenTo !== undefined),
  };
}

/**
 * Null, empty text and lists are turned away before `Number`, which would read them as 0, 0 and,
 * for [60], as 60. Numeric text such as '55' is accepted; negative, infinite and non-numeric
 * values give null.
 */
const readNumber = (value: unknown) => {
  if (value === null || value === undefined || value === '' || Array.isArray(value)) return null;
  const number = Number(value);
  return Number.isFinite(number) && number >= 0 ? number : null;
};

/**
 * Accepts 0 to 100 inclusive. 100.5 is refused rather than cut to 100.
 */
const readPercent = (value: unknown) => {
  const percent = readNumber(value);
  return percent !== null && percent <= 100 ? percent : null;
};

/**
 * Rounds down, so 2.7 allowed failures become 2. There is no upper bound.
 */
const readCount = (value: unknown) => {
  const count = readNumber(value);
  return count === null ? null : Math.floor(count);
};

/** A school's stored policy, with whatever makes no sense in it left unset. */
export function readPromotionPolicy(
  stored: { readonly [setting: string]: unknown } | null | undefined,
  leastAverage: number,
): PromotionPolicy {
  // With nothing stored, each limit reads as unset, the average falls back to `leastAverage`, and
  // published results are required. Only the boolean false lifts that last rule; a missing value
  // or the text 'false' leaves it on.
  const rule = stored ?? {};
  return {
    minimumAveragePercent: readPercent(rule.minimumAveragePercent) ?? leastAverage,
    minimumSubjectPercent: readPercent(rule.minimumSubjectPercent),
    maximumFailedSubjects: readCount(rule.maximumFailedSubjects),
    maximumCoreFailedSubjects: readCount(rule.maximumCoreFailedSubjects),
    minimumSubjectsPassed: readCount(rule.minimumSubjectsPassed),
    minimumAttendancePercent: readPercent(rule.minimumAttendancePercent),
    requirePublishedResults: rule.requirePublishedResults !== false,
  };
}
