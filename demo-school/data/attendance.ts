import { randomUUID } from 'node:crypto';
import { ATTENDANCE_ABSENT_STATUSES, schoolClock, type AttendanceStatus } from '@/domain';
import type { School } from '../area';
import { idOf } from './ids';
import { daysAfter } from './moments';
import { perSchool } from './perSchool';
import { pupilsOf, type Pupil } from './pupils';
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

function makeAttendance({ records, now }: School) {
  const today = () => schoolClock(records.school.timezone, now()).date;
  const opensOn = records.years[0].startsOn;
  const registers = new Map<string, Register>();
  const closures = closuresFrom(opensOn);
  /** These were declared before anybody took a register. */
  const neverTaken = new Set(closures.map(({ date }) => date));
  const weekdays = weekdaysFrom(opensOn);

  const startedOn = today();
  /** Who was in which class then. Their earlier marks stand in its registers, wherever they are now. */
  const classLists = new Map(records.sections.map(({ id }) => [id, pupilsOf(records, id)]));
  const firstClassOf = new Map(
    [...classLists].flatMap(([sectionId, pupils]) => pupils.map(({ id }) => [id, sectionId] as const)),
  );

  const closureOn = (date: string) => closures.find(closure => closure.date === date) ?? null;

  /** Whether the class had handed in the register of this day when the school was started. */
  const wasTaken = (sectionId: string, date: string) => {
    if (!classLists.has(sectionId)) return false;
    if (neverTaken.has(date) || !weekdays.includes(date)) return false;
    const { gradeId, name } = records.sections.find(({ id }) => id === sectionId)!;
    const grade = records.grades.find(({ id }) => id === gradeId)!.sequence;
    return date < startedOn || (date === startedOn && grade <= 6 && name !== '3B');
  };

  /** The register of a class, if one was begun. What happened before today is made up when it is first read. */
  const registerOn = (sectionId: string, date: string): Register | undefined => {
    const key = `${sectionId} ${date}`;
    const known = registers.get(key);
    if (known || !wasTaken(sectionId, date)) return known;
    const day = weekdays.filter(other => !neverTaken.has(other)).indexOf(date);
    const marks = new Map<string, Mark>();
    classLists.get(sectionId)!.forEach(({ id }, place) => {
      const status = statusOn(day, place);
      if (status) marks.set(id, { recordId: idOf('mark', `${id} ${date}`), status });
    });
    const register: Register = { id: idOf('register', key), sectionId, date, status: 'SUBMITTED', marks };
    registers.set(key, register);
    return register;
  };

  const open = (sectionId: string, date: string): Register => {
    const known = registerOn(sectionId, date);
    if (known) return known;
    const register: Register = { id: randomUUID(), sectionId, date, status: 'DRAFT', marks: new Map() };
    registers.set(`${sectionId} ${date}`, register);
    return register;
  };

  /** The school days between two dates and not after today, the latest first. */
  const daysOf = ({ id, sectionId }: Pupil, from = opensOn, to = today()): DayAtSchool[] => {
    const last = to < today() ? to : today();
    return weekdays
      .filter(date => from <= date && date <= last)
      .map(date => {
        const classThen = (date < startedOn && firstClassOf.get(id)) || sectionId;
        const register = registerOn(classThen, date);
        const mark = (register?.status === 'SUBMITTED' && register.marks.get(id)) || null;
        return { date, mark, closure: closureOn(date) };
      })
      .reverse();
  };

  return {
    closures,
    closureOn,
    /** Of the registers that were opened or read since the school was started. */
    opened: () => [...registers.values()],
    registerOn,
    open,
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
