/*
 * Reads a school's list of streams, measures how pupils' choices compare with the places, and
 * plans who gets which stream. Streams are matched by code throughout, and `readStreams` keeps
 * those codes trimmed and unique. Demand and allocation share one reading of capacities, in which
 * anything but a finite number means no limit. Nothing here stores anything or changes its
 * arguments: the plan is a proposal that the caller receives as data.
 */
import { entryOf } from './words';

/** A track that a school offers in the upper years. */
export interface StreamOption {
  code: string;
  label: string;
  description?: string;
  typicalSubjects?: readonly string[];
}

/** What a school offers that has no list of its own. */
export const DEFAULT_STREAMS: readonly StreamOption[] = [
  {
    code: 'NATURAL_SCIENCE',
    label: 'Natural Science',
    description: 'Towards medicine, engineering, agriculture and the sciences.',
    typicalSubjects: ['Physics', 'Chemistry', 'Biology', 'Mathematics'],
  },
  {
    code: 'SOCIAL_SCIENCE',
    label: 'Social Science',
    description: 'Towards law, business, economics, teaching and the humanities.',
    typicalSubjects: ['Geography', 'History', 'Economics', 'Mathematics'],
  },
];

/**
 * Anything but text becomes '', so one emptiness check in `readStreams` covers missing, blank and
 * mistyped values.
 */
const trimmed = (value: unknown) => (typeof value === 'string' ? value.trim() : '');

/** A school's stored list of streams; the default ones unless it holds at least two to choose from. */
export function readStreams(stored: unknown): readonly StreamOption[] {
  if (!Array.isArray(stored)) return DEFAULT_STREAMS;
  const streams = new Map<string, StreamOption>();
  for (const entry of stored as unknown[]) {
    if (typeof entry !== 'object' || !entry) continue;
    const { code, label, description, typicalSubjects } = entry as { [key: string]: unknown };
    const stream: StreamOption = { code: trimmed(code), label: trimmed(label) };
    // The check runs on the trimmed code, so 'TECH ' counts as a repeat of 'TECH'. The first entry
    // with a code wins.
    if (!stream.code || !stream.label || streams.has(stream.code)) continue;
    if (typeof description === 'string') stream.description = description;
    if (Array.isArray(typicalSubjects)) {
      stream.typicalSubjects = typicalSubjects.filter(subject => typeof subject === 'string');
    }
    streams.set(stream.code, stream);
  }
  // A Map keeps the order of insertion, so the streams come out in the order in which the school
  // listed them.
  return streams.size >= 2 ? [...streams.values()] : DEFAULT_STREAMS;
}

/**
 * A code that is not in the list is shown as it is, so a choice of a stream since dropped still
 * reads as something. Null and '' both give 'Not streamed'.
 */
export const streamLabel = (streams: readonly StreamOption[], code?: string | null) =>
  code ? (streams.find(stream => stream.code === code)?.label ?? code) : 'Not streamed';

export interface StreamChoice {
  enrollmentId: string;
  firstChoice?: string | null;
  secondChoice?: string | null;
  /**
   * `summariseDemand` counts this, but `planAllocation` does not look at it: places already given
   * reach the planner through `alreadyTaken`.
   */
  assignedStream?: string | null;
}

/** The most pupils each stream takes. Only a number is a limit. */
export type StreamCapacities = { readonly [code: string]: unknown };

/**
 * Null means no limit, while 0 stays 0 and means no places at all, so callers must compare with
 * null and not test for truth. Text such as '30', NaN and Infinity all give null.
 */
const capacityOf = (capacities: StreamCapacities, code: string) => {
  const capacity = entryOf(capacities, code);
  return typeof capacity === 'number' && Number.isFinite(capacity) ? capacity : null;
};

export interface StreamDemand {
  code: string;
  label: string;
  firstChoice: number;
  secondChoice: number;
  assigned: number;
  /** Null without a limit, as is `remaining`. */
  capacity: number | null;
  /**
   * Falls below zero when more are assigned than there are places: 10 places and 11 assigned give
   * -1.
   */
  remaining: number | null;
  /**
   * Compares first choices, not assignments, with the capacity. Exactly as many first choices as
   * places is not oversubscribed.
   */
  oversubscribed: boolean;
}

export const summariseDemand = (
  streams: readonly StreamOption[],
  choices: readonly StreamChoice[],
  capacities: StreamCapacities = {},
): StreamDemand[] =>
  streams.map(({ code, label }) => {
    // Goes through all the choices anew for each stream and field. A choice whose code is not
    // among `streams` shows up in no row.
    const count = (choice: 'firstChoice' | 'secondChoice' | 'assignedStream') =>
      choices.filter(pupil => pupil[choice] === code).length;
    const firstChoice = count('firstChoice');
    const assigned = count('assignedStream');
    const capacity = capacityOf(capacities, code);
    return {
      code,
      label,
      firstChoice,
      secondChoice: count('secondChoice'),
      assigned,
      capacity,
      remaining: capacity === null ? null : capacity - assigned,
      oversubscribed: capacity !== null && firstChoice > capacity,
    };
  });

export interface StreamAllocation {
  enrollmentId: string;
  stream: string;
  /** Why it is not the first choice. */
  reason?: string;
}

/**
 * Each choice ends up either in `allocations` or in `unplaced`, and the two counts add up to the
 * length of `allocations`.
 */
export interface AllocationPlan {
  allocations: StreamAllocation[];
  firstChoiceCount: number;
  secondChoiceCount: number;
  unplaced: { enrollmentId: string; why: string }[];
}

/**
 * Who gets which stream, first come first served. All first choices go before any second one, so nobody
 * loses a place in the stream they want most to somebody who wants it less.
 */
export function planAllocation(
  choices: readonly StreamChoice[],
  streams: readonly StreamOption[],
  capacities: StreamCapacities = {},
  alreadyTaken: { readonly [code: string]: number } = {},
): AllocationPlan {
  // A working copy of the places gone, one entry for each stream on offer. Its keys also serve as
  // the list of valid codes, which is why streams without any pupils must start at 0 rather than
  // be absent.
  const taken = new Map(streams.map(({ code }) => [code, entryOf(alreadyTaken, code) ?? 0]));
  // Tests and books in one step, so call it only when the pupil really gets the place. It refuses
  // a code that is not on offer just as it refuses a full stream. With 2 places and 1 taken it
  // books and counts 2; the next call finds 2 >= 2 and refuses.
  const takePlace = (code: string) => {
    const count = taken.get(code);
    if (count === undefined || count >= (capacityOf(capacities, code) ?? Infinity)) return false;
    taken.set(code, count + 1);
    return true;
  };

  const firsts: StreamAllocation[] = [];
  const seconds: StreamAllocation[] = [];
  const unplaced: AllocationPlan['unplaced'] = [];
  // Those whose first choice is full. They are held back until the first loop is through, since
  // booking a second choice at once could take a place from a later pupil's first choice.
  const waiting: { enrollmentId: string; first: string; second?: string | null }[] = [];

  // The order of `choices` decides who comes first, so the caller must sort them beforehand.
  for (const { enrollmentId, firstChoice: first, secondChoice: second } of choices) {
    if (!first) unplaced.push({ enrollmentId, why: 'Has not chosen.' });
    else if (!taken.has(first)) {
      // Such a pupil does not join `waiting`, so a valid second choice is not tried either.
      unplaced.push({ enrollmentId, why: 'Chose a stream this school no longer offers.' });
    } else if (takePlace(first)) firsts.push({ enrollmentId, stream: first });
    else waiting.push({ enrollmentId, first, second });
  }

  // A full stream stays full, as nothing gives places back. Somebody who named the same stream
  // twice is therefore refused here again.
  for (const { enrollmentId, first, second } of waiting) {
    const full = `${streamLabel(streams, first)} is full`;
    if (!second) unplaced.push({ enrollmentId, why: `${full} and no second choice was given.` });
    else if (takePlace(second)) {
      seconds.push({ enrollmentId, stream: second, reason: `${full}, so this is your second choice.` });
    } else unplaced.push({ enrollmentId, why: 'Both the streams they chose are full.' });
  }

  return {
    allocations: [...firsts, ...seconds],
    firstChoiceCount: firsts.length,
    secondChoiceCount: seconds.length,
    unplaced,
  };
}
