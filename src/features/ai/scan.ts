import type { Tone } from '@/ui/tone';

type RowFlag = 'RED' | 'YELLOW' | 'GREY' | 'GREEN';
export type MarkKind = 'SCORED' | 'ABSENT' | 'BLANK';

/** One row of a mark sheet, as it was read and as the teacher has decided it. */
export interface ScanRow {
  id: string;
  flag: RowFlag;
  /** The teacher has confirmed it. */
  acknowledged: boolean;
  page?: number | null;
  rowNumber: number;
  studentId: string | null;
  studentName: string | null;
  nameAsWritten: string | null;
  scoreAsWritten: string | null;
  parsedScore: number | null;
  absentMarked: boolean;
  finalStatus: MarkKind | null;
  finalScore: number | null;
  /** The mark that the pupil has in the gradebook already. */
  existingScore: number | null;
  conflictResolution: 'REPLACE' | 'KEEP_EXISTING' | null;
  issues: { message: string }[];
}

export interface MarkSheetScan {
  id: string;
  status: string;
  assessment: { className: string; subject: string; title: string; maxScore: number };
  pages: { id: string; pageNumber: number; url?: string | null }[];
  rows: ScanRow[];
  /** The pupils of the class. */
  roster: { studentId: string; name: string; studentNumber: string }[];
}

const STATUS_LABELS: { readonly [status: string]: string | undefined } = {
  UPLOADED: 'Adding photos',
  PROCESSING: 'Reading',
  READY_FOR_VERIFICATION: 'Ready to check',
  VERIFIED_AND_SUBMITTED: 'Saved',
  FAILED: 'Could not read',
  CANCELLED: 'Abandoned',
};
export const scanStatusLabel = (status: string) => STATUS_LABELS[status] ?? status;

/** There is still something to do with such a scan. */
export const isOpenScan = (status: string) =>
  ['UPLOADED', 'PROCESSING', 'READY_FOR_VERIFICATION'].includes(status);

export const FLAGS: Record<RowFlag, { label: string; tone: Tone }> = {
  RED: { label: 'Must fix', tone: 'critical' },
  YELLOW: { label: 'Check', tone: 'caution' },
  GREY: { label: 'Not on the sheet', tone: 'neutral' },
  GREEN: { label: 'Clear', tone: 'positive' },
};

/** The teacher has to look at it before anything is saved. */
export const isToCheck = ({ flag, acknowledged }: ScanRow) =>
  !acknowledged && (flag === 'RED' || flag === 'YELLOW');

/** What stands in a row: as its teacher has decided it, else as it was read. */
export const markKindOf = ({ finalStatus, absentMarked, parsedScore }: ScanRow): MarkKind =>
  finalStatus ?? (absentMarked ? 'ABSENT' : parsedScore === null ? 'BLANK' : 'SCORED');

/** What the pupil will have. Until it is decided, what is no mark stands there as it was written. */
export function markOf(row: ScanRow): string {
  const { finalStatus, finalScore, parsedScore, scoreAsWritten, existingScore, conflictResolution } = row;
  if (conflictResolution === 'KEEP_EXISTING') return String(existingScore ?? '—');
  switch (markKindOf(row)) {
    case 'ABSENT':
      return 'absent';
    case 'SCORED':
      return String(finalScore ?? parsedScore);
    case 'BLANK':
      return (!finalStatus && scoreAsWritten) || '—';
  }
}

export const issuesOf = ({ issues }: ScanRow) => issues.map(({ message }) => message).join(' ');
