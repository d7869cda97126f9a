/*
 * Sets out the frame that lessons are placed in: the bells and rooms of each campus, and a list of
 * teachers' wishes that starts empty. Bells come from one fixed pattern, and classrooms from the
 * rooms that the sections name. wishesAgainst then reads the list of wishes for a single lesson
 * slot.
 */
import type { Form } from '@/client/adapter';
import type { School } from '../area';
import { idOf } from './ids';
import { perSchool } from './perSchool';

export interface BellPeriod {
  id: string;
  kind: 'LESSON' | 'BREAK' | 'LUNCH' | 'ASSEMBLY';
  label: string;
  startsAt: string;
  endsAt: string;
}

export interface BellSchedule {
  id: string;
  campusId: string;
  name: string;
  teachingDays: number[];
  isDefault: boolean;
  periods: BellPeriod[];
}

export interface Room {
  id: string;
  campusId: string;
  code: string;
  name: string;
  /**
   * Taken from the form that creates a room, so both accept the same kinds; NonNullable strips the
   * case where the form leaves it out.
   */
  kind: NonNullable<Form<'createRoom'>['kind']>;
  capacity: number;
  /** None for every day. */
  availableDays: number[];
}

/** When a teacher cannot teach, or would rather not. */
export interface Unavailability {
  id: string;
  yearId: string;
  staffId: string;
  /**
   * Null stands for every day, as a null periodId stands for every period.
   */
  dayOfWeek: number | null;
  periodId: string | null;
  kind: 'UNAVAILABLE' | 'PREFER_NOT';
  reason?: string;
}

/**
 * Each bell schedule gets its own copy, so a change to one campus's teaching days leaves the
 * others alone.
 */
export const SCHOOL_DAYS = [1, 2, 3, 4, 5];

/**
 * The id is built from campus and label, so labels must differ within a day, and the same period
 * has another id on each campus. Lessons last 40 minutes; the breaks join the lessons around them
 * without a gap.
 */
const bells = (campus: string): BellPeriod[] =>
  (
    [
      ['LESSON', 'Period 1', '08:00', '08:40'],
      ['LESSON', 'Period 2', '08:45', '09:25'],
      ['BREAK', 'Break', '09:25', '09:45'],
      ['LESSON', 'Period 3', '09:45', '10:25'],
      ['LESSON', 'Period 4', '10:30', '11:10'],
      ['LESSON', 'Period 5', '11:15', '11:55'],
      ['LUNCH', 'Lunch', '11:55', '13:00'],
      ['LESSON', 'Period 6', '13:00', '13:40'],
      ['LESSON', 'Period 7', '13:45', '14:25'],
    ] as const
  ).map(([kind, label, startsAt, endsAt]) => ({
    id: idOf('period', `${campus}-${label}`),
    kind,
    label,
    startsAt,
    endsAt,
  }));

/** The day on the first campus, to whose bells the whole school's timetable is made. */
export const PERIODS = bells('BOLE');

/**
 * Code, name, kind and seats; only the first campus gets these rooms.
 */
const SPECIAL_ROOMS = [
  ['LAB', 'Science laboratory', 'SCIENCE_LAB', 40],
  ['ICT', 'Computer room', 'ICT_LAB', 36],
  ['HALL', 'Assembly hall', 'HALL', 400],
] as const;

/** What timetables are made from, besides the teaching: bells, rooms, and when teachers cannot come. */
export const schoolDayOf = perSchool(({ records: { campuses, sections } }: School) => ({
  bells: campuses.map(({ id, code }, index): BellSchedule => ({
    id: idOf('bells', code),
    campusId: id,
    name: 'Standard day',
    teachingDays: [...SCHOOL_DAYS],
    isDefault: true,
    periods: index ? bells(code) : PERIODS,
  })),
  rooms: campuses.flatMap(({ id: campusId, code: campus }, index): Room[] => {
    // The campus code is part of the id, so two campuses may both have a room R1.
    const room = (code: string, name: string, kind: Room['kind'], capacity: number) => ({
      id: idOf('room', `${campus}-${code}`),
      campusId,
      code,
      name,
      kind,
      capacity,
      availableDays: [],
    });
    // Sections without a room name add nothing. A section in "Room 12" gives a classroom with the
    // code R12 and the section's capacity as its seats.
    return [
      ...sections
        .filter(section => section.campusId === campusId && section.roomName)
        .map(({ roomName, capacity }) =>
          room(roomName!.replace('Room ', 'R'), roomName!, 'CLASSROOM', capacity),
        ),
      ...(index ? [] : SPECIAL_ROOMS.map(([code, name, kind, seats]) => room(code, name, kind, seats))),
    ];
  }),
  unavailable: [] as Unavailability[],
}));

/** The wishes that speak against a lesson in this period. */
export const wishesAgainst = (
  school: School,
  { yearId, dayOfWeek, periodId }: Record<'yearId' | 'periodId', string> & { dayOfWeek: number },
) =>
  schoolDayOf(school).unavailable.filter(
    wish =>
      wish.yearId === yearId &&
      (wish.dayOfWeek ?? dayOfWeek) === dayOfWeek &&
      (wish.periodId ?? periodId) === periodId,
  );
