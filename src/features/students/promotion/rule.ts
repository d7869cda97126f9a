/*
 * Describes the promotion rule in three forms: the policy with numbers or null, the texts in a
 * form, and a sentence. CRITERIA supplies the labels and clauses, and its order is that of both
 * the fields and the sentence. In the optional criteria null means not checked, which differs from
 * 0 throughout.
 */
import type { PromotionPolicy } from '@/domain/promotion';
import { readFigure } from '@/ui/figure';

/**
 * Derived from the policy, so a number added there also has to be handled in readRule before the
 * types agree.
 */
type RuleNumber = Exclude<keyof PromotionPolicy, 'requirePublishedResults'>;

const OPTIONAL = 'Leave it empty if the school does not check this. Empty is not zero.';

/** What a school can ask of those who go up, with how it says it. */
export const CRITERIA: readonly {
  name: RuleNumber;
  label: string;
  hint: string;
  /**
   * Called only for a value that is set, 0 included.
   */
  clause: (value: number) => string;
}[] = [
  {
    name: 'minimumAveragePercent',
    label: 'Average, at least (%)',
    hint: 'Out of a hundred. Every school has this one.',
    clause: value => `an average of at least ${value}%`,
  },
  {
    name: 'minimumSubjectPercent',
    label: 'No single subject below (%)',
    hint: OPTIONAL,
    clause: value => `nothing below ${value}% in any subject`,
  },
  {
    name: 'maximumFailedSubjects',
    label: 'At most this many subjects failed',
    hint: OPTIONAL,
    clause: value => `no more than ${value} subjects failed`,
  },
  {
    name: 'maximumCoreFailedSubjects',
    label: 'At most this many core subjects failed',
    hint: OPTIONAL,
    clause: value => `no more than ${value} core subjects failed`,
  },
  {
    name: 'minimumSubjectsPassed',
    label: 'At least this many subjects passed',
    hint: OPTIONAL,
    clause: value => `at least ${value} subjects passed`,
  },
  {
    name: 'minimumAttendancePercent',
    label: 'Attendance, at least (%)',
    hint: 'Only applied where a register was actually taken.',
    clause: value => `attendance of at least ${value}%`,
  },
];

/** The rule as a sentence. */
export function describeRule(policy: PromotionPolicy): string {
  const clauses = CRITERIA.flatMap(({ name, clause }) => {
    const value = policy[name];
    // Compares with null, not for truthiness, so that a limit of 0 is still named. An average of
    // 50 with 0 core failures allowed gives "an average of at least 50%, no more than 0 core
    // subjects failed".
    return value === null ? [] : clause(value);
  });
  return `This school promotes on ${clauses.join(', ')}.`;
}

/** The rule as it is being typed: the numbers stay texts until it is saved. */
type TypedRule = Record<RuleNumber, string> & { requirePublishedResults: boolean };

/**
 * Null becomes an empty text and 0 becomes "0", so the two stay apart in the form and readRule can
 * tell them apart again.
 */
export const typedRule = ({ requirePublishedResults, ...numbers }: PromotionPolicy): TypedRule => ({
  ...(Object.fromEntries(
    Object.entries(numbers).map(([name, value]) => [name, value === null ? '' : String(value)]),
  ) as Record<RuleNumber, string>),
  requirePublishedResults,
});

/** An empty field asks for nothing. */
const readNumber = (typed: string) => (typed.trim() ? readFigure(typed) : null);

/**
 * The average goes straight to readFigure because it may not be null, so the form has to require
 * it. For the other five, a field that is empty or holds only spaces becomes null.
 */
export const readRule = ({ requirePublishedResults, ...typed }: TypedRule): PromotionPolicy => ({
  minimumAveragePercent: readFigure(typed.minimumAveragePercent),
  minimumSubjectPercent: readNumber(typed.minimumSubjectPercent),
  maximumFailedSubjects: readNumber(typed.maximumFailedSubjects),
  maximumCoreFailedSubjects: readNumber(typed.maximumCoreFailedSubjects),
  minimumSubjectsPassed: readNumber(typed.minimumSubjectsPassed),
  minimumAttendancePercent: readNumber(typed.minimumAttendancePercent),
  requirePublishedResults,
});
