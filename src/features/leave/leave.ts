import type { LeaveRequest } from '@/client/endpoints/hr';
import { formatDateShort } from '@/ui/dates';
import { plural } from '@/ui/numbers';
import type { Tone } from '@/ui/tone';
import { dotted, humanise, inOnePiece } from '@/ui/words';

export interface LeaveType {
  id: string;
  code: string;
  name: string;
  /** 0 where none are set. */
  daysPerYear: number;
  isPaid: boolean;
}

const TONES = new Map<string, Tone>([
  ['REQUESTED', 'accent'],
  ['APPROVED', 'positive'],
  ['TAKEN', 'positive'],
]);

export const standingOf = ({ status }: LeaveRequest) => ({
  label: humanise(status),
  tone: TONES.get(status),
});

export const isWaiting = ({ status }: LeaveRequest) => status === 'REQUESTED';
export const isUnpaid = ({ type }: LeaveRequest) => type.isPaid === false;

export const nameOf = ({ staffName, staff }: LeaveRequest) => staffName || staff.employeeNumber;
export const kindOf = (request: LeaveRequest) =>
  isUnpaid(request) ? `${request.type.name} (unpaid)` : request.type.name;

/** "1 day", "0.5 days"; the school may send the number as text. */
export const daysOf = (days: number | string) => plural(Number(days), 'day');
export const spanOf = ({ startsOn, endsOn, days }: LeaveRequest) =>
  dotted(
    [startsOn, endsOn].map(day => inOnePiece(formatDateShort(day))).join(' to '),
    inOnePiece(daysOf(days)),
  );

/** Approved days without pay that are still to come off somebody's pay. */
export const unpaidDays = (requests: readonly LeaveRequest[]) =>
  requests
    .filter(request => request.status === 'APPROVED' && isUnpaid(request))
    .reduce((total, { days }) => total + Number(days), 0);

interface Year {
  id: string;
  label: string;
  ethiopianYear: number;
  status: string;
}

/** The year whose days of leave can be given out, and the one whose unused days carry over into it. */
export function leaveYears(years: readonly Year[]) {
  const inOrder = [...years].sort((a, b) => a.ethiopianYear - b.ethiopianYear);
  const active = inOrder.find(({ status }) => status === 'ACTIVE');
  return active && { active, previous: inOrder.findLast(year => year.ethiopianYear < active.ethiopianYear) };
}
