import type { Assessment, Decimal, MarkRow, Score } from '@/features/gradebook/markGrid';
import { readFigure } from '@/ui/figure';
import { asNumber } from '@/ui/numbers';

/** What a pupil's line says. */
export interface Line {
  value: string;
  absent: boolean;
}

type Lines = ReadonlyMap<string, Line>;

/**
 * What has been typed and is not saved yet, by pupil, in the order in which they were first touched. It stands
 * outside the page's own state, so that a keystroke draws only what reads the line it changes.
 */
export function makeEdits() {
  let lines: Lines = new Map();
  /** The pupils whose lines were sent and are not confirmed: the school may hold either mark. */
  const doubtful = new Set<string>();
  const readers = new Set<() => void>();
  const change = (next: Lines) => {
    lines = next;
    readers.forEach(reader => reader());
  };
  return {
    lines: () => lines,
    subscribe: (reader: () => void) => {
      readers.add(reader);
      return () => void readers.delete(reader);
    },
    set: (studentId: string, line: Line) => change(new Map(lines).set(studentId, line)),
    /** The lines that the school does not hold for certain. */
    unsaved: (rows: readonly MarkRow[], assessmentId: string) =>
      changedLines(lines, rows, assessmentId, doubtful),
    sending: (sent: Lines) => sent.forEach((_, studentId) => doubtful.add(studentId)),
    /** Drops the lines that still are as they were when they were sent; what was typed since stays. */
    confirm: (sent: Lines) => {
      sent.forEach((_, studentId) => doubtful.delete(studentId));
      change(
        new Map(
          [...lines].filter(([studentId, { value, absent }]) => {
            const line = sent.get(studentId);
            return line?.value !== value || line.absent !== absent;
          }),
        ),
      );
    },
  };
}
export type Edits = ReturnType<typeof makeEdits>;

export const savedLine = (score?: Score): Line => ({
  value: String(score?.score ?? ''),
  absent: score?.isAbsent ?? false,
});

/**
 * The lines that differ from what the school holds. Texts are compared: 12.5 over 12.50 is a change. The mark of a
 * pupil who has left the class would be refused, and all others with it.
 */
export function changedLines(
  lines: Lines,
  rows: readonly MarkRow[],
  assessmentId: string,
  doubtful: ReadonlySet<string> = new Set(),
): Lines {
  const rowOf = new Map(rows.map(row => [row.studentId, row]));
  return new Map(
    [...lines].filter(([studentId, { value, absent }]) => {
      const row = rowOf.get(studentId);
      if (!row) return false;
      const score = row.scores[assessmentId];
      const saved = savedLine(score);
      const isChanged = value.trim() !== saved.value || absent !== saved.absent;
      return !score?.isExempt && (isChanged || doubtful.has(studentId));
    }),
  );
}

type Slip = 'marks.notANumber' | 'marks.tooHigh';

/** What is wrong with a line, if anything. */
export function slipIn({ value, absent }: Line, maxScore: Decimal): Slip | undefined {
  const score = absent ? 0 : readFigure(value);
  if (Number.isNaN(score)) return 'marks.notANumber';
  return score > asNumber(maxScore) ? 'marks.tooHigh' : undefined;
}

/** A mark that cannot be sent, and why. */
export class NotAMark extends Error {
  constructor(
    readonly reason: Slip,
    readonly studentId: string,
    readonly details: Record<string, string | number>,
  ) {
    super(reason);
  }
}

/** The changed lines as the school takes them. The first that is no mark stops all. */
export const scoresToSend = (
  changed: Lines,
  rows: readonly MarkRow[],
  { maxScore }: Pick<Assessment, 'maxScore'>,
) =>
  Array.from(changed, ([studentId, line]) => {
    const { value, absent } = line;
    const score = readFigure(value);
    const slip = slipIn(line, maxScore);
    if (slip) {
      const name = rows.find(row => row.studentId === studentId)?.name ?? '';
      throw new NotAMark(slip, studentId, { name, value, score, max: maxScore });
    }
    return { studentId, score: absent || !value.trim() ? null : score, isAbsent: absent };
  });

/** The rows as they stand once these scores are saved. */
export const withScores = (
  rows: readonly MarkRow[],
  assessmentId: string,
  sent: ReturnType<typeof scoresToSend>,
): MarkRow[] => {
  const scoreOf = new Map(sent.map(({ studentId, ...score }) => [studentId, { ...score, isExempt: false }]));
  return rows.map(row => {
    const score = scoreOf.get(row.studentId);
    return score ? { ...row, scores: { ...row.scores, [assessmentId]: score } } : row;
  });
};
