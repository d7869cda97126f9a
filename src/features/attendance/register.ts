import type { AttendanceSessionStatus, AttendanceStatus } from '@/domain/attendance';
import { clock } from '@/ui/dates';

/** One pupil of a register. */
export interface RosterEntry {
  studentId: string;
  name: string;
  studentNumber: string;
  photoUrl?: string | null;
  /** The mark that the school has recorded. */
  status?: AttendanceStatus | null;
  arrivedAt?: string | null;
  /** What a correction is asked for; there once a mark was recorded. */
  recordId?: string | null;
}

/** The register of one class and day, as the school keeps it. */
export interface ClassRegister {
  session: { id: string; status: AttendanceSessionStatus };
  section: { name: string };
  roster: RosterEntry[];
}

/** The marks on screen, by pupil. */
export type Marks = Readonly<Record<string, AttendanceStatus>>;

export const recordedMarks = (roster: readonly RosterEntry[]): Marks =>
  Object.fromEntries(roster.flatMap(({ studentId, status }) => (status ? [[studentId, status]] : [])));

/** What a save sends: the marked pupils only, in the order of the roster. */
export const marksToSend = (roster: readonly RosterEntry[], marks: Marks) =>
  roster.flatMap(({ studentId, arrivedAt }) => {
    const status = marks[studentId];
    // The time may come with seconds, and goes back without.
    return status ? [{ studentId, status, ...(arrivedAt && { arrivedAt: clock(arrivedAt) }) }] : [];
  });

/** How many pupils carry each mark, and how many none. */
export function tallyOf(roster: readonly RosterEntry[], marks: Marks) {
  const tally: Partial<Record<AttendanceStatus | 'unmarked', number>> = {};
  for (const { studentId } of roster) {
    const mark = marks[studentId] ?? 'unmarked';
    tally[mark] = (tally[mark] ?? 0) + 1;
  }
  return tally;
}

/** A tap on a name makes a pupil present, and a present one absent. */
export const afterTap = (mark: AttendanceStatus | undefined): AttendanceStatus =>
  mark === 'PRESENT' ? 'ABSENT' : 'PRESENT';
