import type { Mark, OpenRun } from './run';

/** A mark that somebody has tapped here, until the school's register speaks for the child. */
export interface Tap {
  event: Mark;
  /** On its way to the school. */
  call?: Promise<unknown>;
  /** The moment at which its call ended, one way or the other; none while it is under way. */
  endedAt?: number;
  /** The school has said that it has it. */
  isRecorded?: boolean;
}

/** The last tap of each child. */
export type Taps = Partial<Record<string, Tap>>;

/** What the school holds of each child. */
export const lastMarks = ({ boardings }: OpenRun) =>
  new Map(boardings.map(({ student, event }) => [student.id, event]));

/**
 * What still counts beside a reading of the register. A reading can only speak for a tap whose call had ended when it was
 * asked for: any other may be older than the tap, however late it comes. And where the school has not answered, the
 * reading must show the mark.
 */
export function tapsBeside(run: OpenRun, taps: Taps): Taps {
  if (run.status !== 'IN_PROGRESS') return {};
  const marks = lastMarks(run);
  return Object.fromEntries(
    Object.entries(taps).filter(([id, tap]) => {
      const isOlder = tap?.endedAt !== undefined && tap.endedAt < run.askedAt;
      return !(isOlder && (tap.isRecorded || marks.get(id) === tap.event));
    }),
  );
}
