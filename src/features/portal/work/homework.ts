/*
 * Works out where a piece of school work stands and the words, icon and colour it is shown with.
 * `stateOf` is the base: the grouping and the due line both ask it first and count calendar days
 * only for what it leaves open. Whatever depends on the time takes `now` as an argument, so
 * passing one moment to every call keeps state, group and wording in agreement. Nothing here keeps
 * state or changes the work it is given.
 */
import type { ChildWork } from '@/client/endpoints/portal';
import type { Translate } from '@/i18n/app';
import { dateInLocale, platformLocale } from '@/ui/calendar';
import { shortDate } from '@/ui/dates';
import type { IconName } from '@/ui/Icon';
import type { HueName } from '@/ui/tokens';
import type { Tone } from '@/ui/tone';

type WorkState = 'todo' | 'overdue' | 'handedIn' | 'marked';

/**
 * `satisfies` makes a state without an entry a type error, while `as const` keeps each label a
 * literal key.
 */
export const STATES = {
  todo: { label: 'work.toDo', tone: 'accent', icon: 'clock' },
  overdue: { label: 'work.overdue', tone: 'critical', icon: 'warning' },
  handedIn: { label: 'work.handedIn', tone: 'positive', icon: 'check' },
  marked: { label: 'work.marked', tone: 'positive', icon: 'check' },
} as const satisfies Record<WorkState, { label: string; tone: Tone; icon: IconName }>;

/**
 * The order of the checks is the rule: a mark outranks a hand-in, and a hand-in outranks a date
 * gone by, so work handed in is never overdue. Instants are compared here, not days: work due at
 * 17:00 is overdue at 17:01 the same day.
 */
export function stateOf({ submission, handedIn, isMissing, dueAt }: ChildWork, now: Date): WorkState {
  // A submission that is GRADED but has a null score doesn't count as marked; it falls through to
  // the checks below.
  if (submission?.status === 'GRADED' && submission.score !== null) return 'marked';
  if (handedIn) return 'handedIn';
  return isMissing || new Date(dueAt) < now ? 'overdue' : 'todo';
}

/** What the board shows: "todo" takes in what is overdue. */
export type WorkFilter = 'all' | WorkState;

export const fits = (state: WorkState, filter: WorkFilter) =>
  filter === 'all' || state === filter || (filter === 'todo' && state === 'overdue');

/**
 * Midnight in the phone's own time zone. A day on which the clocks change has 23 or 25 hours, so
 * the difference of two midnights is rounded: 23 / 24 = 0.96 still counts as 1 day.
 */
const midnight = (moment: Date) => new Date(moment.getFullYear(), moment.getMonth(), moment.getDate());

/** How many days from today something is due, by the calendar of this phone. */
const daysUntil = (dueAt: string, now: Date) =>
  Math.round((midnight(new Date(dueAt)).getTime() - midnight(now).getTime()) / 86_400_000);

/**
 * The order here is the order in which the groups appear, since `bucketed` maps over this list.
 */
const BUCKETS = ['overdue', 'today', 'tomorrow', 'thisWeek', 'later', 'earlier'] as const;
type Bucket = (typeof BUCKETS)[number];

function bucketOf(work: ChildWork, now: Date): Bucket {
  if (stateOf(work, now) === 'overdue') return 'overdue';
  const days = daysUntil(work.dueAt, now);
  // Work from a past day that is not handed in has already left as overdue, so only handed-in or
  // marked work gets this far.
  if (days < 0) return 'earlier';
  // "thisWeek" means 2 to 6 days ahead, whatever the weekday; 7 days ahead is already "later".
  return days === 0 ? 'today' : days === 1 ? 'tomorrow' : days < 7 ? 'thisWeek' : 'later';
}

/** The work by when it is due: what is past the latest first, what is to come the soonest first. */
export const bucketed = (work: readonly ChildWork[], now: Date) =>
  BUCKETS.map(bucket => {
    // -1 turns the comparison round for the two groups that lie in the past. `dueAt` is compared
    // as text, which follows time only while all the values share one format and zone. `filter`
    // makes a new array, so sorting leaves the caller's list as it was.
    const order = bucket === 'overdue' || bucket === 'earlier' ? -1 : 1;
    return {
      bucket,
      items: work
        .filter(item => bucketOf(item, now) === bucket)
        .sort((a, b) => order * (a.dueAt < b.dueAt ? -1 : a.dueAt > b.dueAt ? 1 : 0)),
    };
  }).filter(({ items }) => items.length > 0);

/** "17:00" as the language writes it. */
export const timeOf = (instant: string, locale: string) =>
  dateInLocale(new Date(instant), platformLocale(locale), 'time') ?? '';

/** When it is due, how late it is, or when it was handed in. */
export function dueLine(work: ChildWork, now: Date, t: Translate, locale: string): string {
  const { dueAt, submission } = work;
  const state = stateOf(work, now);
  // Handed-in work without a `submittedAt` goes on to the lines about the due date below.
  if (submission?.submittedAt && (state === 'handedIn' || state === 'marked')) {
    const handedIn = t('work.handedInOn', { date: shortDate(submission.submittedAt, locale) });
    return submission.isLate ? `${handedIn} · ${t('work.late')}` : handedIn;
  }
  const days = daysUntil(dueAt, now);
  if (state === 'overdue') {
    // Work that was due at 08:00 today is overdue at 10:00 with `days` at 0; `|| 1` makes that one
    // day, the same as yesterday's. Three days ago gives -3 and so a count of 3.
    const count = Math.abs(days) || 1;
    return count === 1 ? t('work.overdueOne') : t('work.overdueDays', { count });
  }
  const time = timeOf(dueAt, locale);
  if (days === 0) return t('work.dueToday', { time });
  if (days === 1) return t('work.dueTomorrow', { time });
  return t('work.dueOn', { date: shortDate(dueAt, locale) });
}

const KINDS = {
  PROJECT: 'work.kindProject',
  ESSAY: 'work.kindEssay',
  PRACTICAL: 'work.kindPractical',
  PRESENTATION: 'work.kindPresentation',
  OTHER: 'work.kindOther',
} as const;

/** What sort of work it is, as its badge says it. */
export function kindOf({ kind, isGroupWork }: ChildWork, t: Translate) {
  // A kind without an entry, HOMEWORK among them, gives undefined here, and the label then stays
  // without its second part.
  const special = KINDS[kind as keyof typeof KINDS];
  // Group work is asked first and hides the homework or assignment label, but keeps the special
  // kind: a group PROJECT reads as group, then project.
  const [label, icon, hue]: [string, IconName, HueName] = isGroupWork
    ? [t('work.group'), 'people', 'orange']
    : kind === 'HOMEWORK'
      ? [t('work.homework'), 'pencil', 'blue']
      : [t('work.assignment'), 'doc', 'violet'];
  return { label: special ? `${label} · ${t(special)}` : label, icon, hue };
}

const SUBJECT_HUES = [
  'indigo',
  'teal',
  'pink',
  'amber',
  'green',
  'blue',
  'violet',
  'orange',
  'rose',
] as const satisfies readonly HueName[];

/** A subject's own colour, the same on every card. */
export const subjectHue = (subjectId: string): HueName => {
  // `Math.imul` multiplies in 32 bits and `>>> 0` keeps the result unsigned, so the remainder is
  // never a negative index. "ab" gives 97, then 31 * 97 + 98 = 3105, and 3105 % 9 = 0 is indigo.
  // Adding or moving hues in the list recolours subjects, and two subjects may share one.
  let hash = 0;
  for (const character of subjectId) hash = (Math.imul(31, hash) + character.charCodeAt(0)) >>> 0;
  return SUBJECT_HUES[hash % SUBJECT_HUES.length]!;
};
