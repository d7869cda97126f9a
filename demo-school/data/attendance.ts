import { randomUUID } from 'node:crypto';
import { ATTENDANCE_ABSENT_STATUSES, schoolClock, type AttendanceStatus } from '@/domain';
import type { School } from '../area';
import { classListsOf } from './classLists';
import { idOf } from './ids';
import { daysAfter } from './moments';
import { perSchool } from './perSchool';
import type { Pupil } from './pupils';
import { SCHOOL_DAYS } from './timetable';

export interface Mark {
  recordId: string;
  status: AttendanceStatus;
  arrivedAt?: string;
}

export interface Register {
  id: string;
  sectionId: string;
  date: string;
  status: 'DRAFT' | 'SUBMITTED';
  /** By pupil; one without a mark was not recorded. */
  marks: Map<string, Mark>;
}

/** A day on which no register is expected. */
export interface Closure {
  id: string;
  date: string;
  kind: 'HOLIDAY' | 'CLOSURE' | 'NO_COLLECTION';
  reason: string;
}

/** One day in the life of a pupil. */
export interface DayAtSchool {
  date: string;
  /** None where the pupil stands in no register. */
  mark: Mark | null;
  /** Such a day counts towards nothing, whatever its register says. */
  closure: Closure | null;
}

export type Attendance = ReturnType<typeof makeAttendance>;

/** The registers of a school and its days without one, for every area that reads or changes them. */
export const attendanceOf = perSchool(makeAttendance);

function makeAttendance(school: School) {
  const { records, now } = school;
  const today = () => schoolClock(records.school.timezone, now()).date;
  const opensOn = records.years[0].startsOn;
  /** By day and class. */
  const registers = new Map<string, Map<string, Register>>();
  const closures = closuresFrom(opensOn);
  /** These were declared before anybody took a register. */
  const neverTaken = new Set(closures.map(({ date }) => date));
  const weekdays = weekdaysFrom(opensOn);

  const startedOn = today();
  const { lists, classOf } = classListsOf(school);

  const closureOn = (date: string) => closures.find(closure => closure.date === date) ?? null;

  /** Whether the class had handed in the register of this day when the school was started. */
  const wasTaken = (sectionId: string, date: string) => {
    if (!lists.has(sectionId)) return false;
    if (neverTaken.has(date) || !weekdays.includes(date)) return false;
    const { gradeId, name } = records.sections.find(({ id }) => id === sectionId)!;
    const grade = records.grades.find(({ id }) => id === gradeId)!.sequence;
    return date < startedOn || (date === startedOn && grade <= 6 && name !== '3B');
  };

  const keep = (register: Register) => {
    const { sectionId, date } = register;
    registers.set(date, (registers.get(date) ?? new Map()).set(sectionId, register));
    return register;
  };

  /** The register of a class, if one was begun. What happened before today is made up when it is first read. */
  const registerOn = (sectionId: string, date: string): Register | undefined => {
    const known = registers.get(date)?.get(sectionId);
    if (known || !wasTaken(sectionId, date)) return known;
    const day = weekdays.filter(other => !neverTaken.has(other)).indexOf(date);
    const marks = new Map<string, Mark>();
    lists.get(sectionId)!.forEach(({ id }, place) => {
      const status = statusOn(day, place);
      if (status) marks.set(id, { recordId: idOf('mark', `${id} ${date}`), status });
    });
    const id = idOf('register', `${sectionId} ${date}`);
    return keep({ id, sectionId, date, status: 'SUBMITTED', marks });
  };

  const open = (sectionId: string, date: string): Register =>
    registerOn(sectionId, date) ??
    keep({ id: randomUUID(), sectionId, date, status: 'DRAFT', marks: new Map() });

  /** The register that a pupil stands in on a day, whatever class they have come to since. */
  const registerWith = (pupilId: string, date: string) => {
    const first = classOf.get(pupilId);
    if (first) registerOn(first, date);
    for (const register of registers.get(date)?.values() ?? []) {
      if (register.status === 'SUBMITTED' && register.marks.has(pupilId)) return register;
    }
    return undefined;
  };

  /** The school days between two dates and not after today, the latest first. */
  const daysOf = ({ id }: Pupil, from = opensOn, to = today()): DayAtSchool[] => {
    const last = to < today() ? to : today();
    return weekdays
      .filter(date => from <= date && date <= last)
      .map(date => ({
        date,
        mark: registerWith(id, date)?.marks.get(id) ?? null,
        closure: closureOn(date),
      }))
      .reverse();
  };

  return {
    closures,
    closureOn,
    /** Of the registers that were opened or read since the school was started. */
    opened: () => [...registers.values()].flatMap(ofDay => [...ofDay.values()]),
    registerOn,
    open,
    /** Who stood in a register when it was handed in; until then, who is in its class. */
    rosterOf: (register: Register) =>
      records.pupils.filter(({ id, sectionId, status }) => {
        const own = registerWith(id, register.date);
        return own ? own === register : sectionId === register.sectionId && status === 'ACTIVE';
      }),
    daysOf,
    isSchoolDay: (date: string) => weekdays.includes(date) && !closureOn(date),
    /** How often a pupil came between two dates. Who is late has come; who is excused has not. */
    standingOf: (pupil: Pupil, from?: string, to?: string) => {
      const marked = daysOf(pupil, from, to).filter(({ mark, closure }) => mark && !closure);
      const absent = marked.filter(isAbsent).length;
      return {
        sessions: marked.length,
        absent,
        attendancePercent: marked.length
          ? Math.round(((marked.length - absent) / marked.length) * 1000) / 10
          : 100,
      };
    },
  };
}

export const isAbsent = ({ mark }: DayAtSchool) => !!mark && ATTENDANCE_ABSENT_STATUSES.includes(mark.status);

/** The days of a school year on which there could be lessons. */
function weekdaysFrom(opensOn: string) {
  return Array.from({ length: 365 }, (_, day) => daysAfter(opensOn, day)).filter(date =>
    SCHOOL_DAYS.includes(new Date(date).getUTCDay() || 7),
  );
}

/** What stood in the calendar before the school was started. */
function closuresFrom(opensOn: string): Closure[] {
  const year = Number(opensOn.slice(0, 4));
  const days: [date: string, kind: Closure['kind'], reason: string][] = [
    [`${year + 1}-01-07`, 'HOLIDAY', 'Genna'],
    [`${year}-10-22`, 'NO_COLLECTION', 'The fingerprint reader was out of service all day.'],
    [`${year}-10-14`, 'CLOSURE', 'Teachers’ training'],
    [`${year}-10-13`, 'CLOSURE', 'Teachers’ training'],
    [`${year}-10-12`, 'CLOSURE', 'The water supply was cut.'],
    [`${year}-09-28`, 'HOLIDAY', 'Meskel'],
    [`${year}-09-11`, 'HOLIDAY', 'Enkutatash, the new year'],
  ];
  return days.map(([date, kind, reason]) => ({ id: idOf('closure', date), date, kind, reason }));
}

/** What the pupil at a place of the class list was on a school day, counted from the first of the year. */
function statusOn(day: number, place: number): AttendanceStatus | null {
  // Those who came to the school a few days ago are in no register yet.
  if (place % 30 === 29) return null;
  // In every class one misses three days of ten, and one a day of every six.
  const isAway =
    place % 36 === 20
      ? day % 10 < 3
      : place % 36 === 33
        ? day % 6 === 5
        : ABSENCES.slice(0, (place + 1) % 8).includes(((day % 48) + 48 - ((place * 5) % 16)) % 48);
  if (isAway) return (day + place) % 5 === 0 ? 'SICK' : (day + place) % 7 === 0 ? 'EXCUSED' : 'ABSENT';
  return (day * 11 + place * 3) % 41 === 0 ? 'LATE' : 'PRESENT';
}

/** When the others were away, in a term of 48 days. */
const ABSENCES = [0, 4, 8, 12, 16, 20, 24];
