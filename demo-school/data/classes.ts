import { may } from '../area';
import type { Account } from './accounts';
import type { Campus } from './campuses';
import { idOf } from './ids';
import { childrenOf, type Pupil } from './pupils';
import type { Records } from './records';
import type { StaffMember } from './staff';
import { isTaughtIn, SUBJECT_CODES, type GradeLevel, type Subject } from './subjects';
import { activeYear, type AcademicYear } from './years';

export interface Section {
  id: string;
  name: string;
  /** What tells it from the other classes of its grade. */
  letter: string;
  yearId: string;
  gradeId: string;
  campusId: string;
  capacity: number;
  stream: string | null;
  /** The room that the class has to itself. */
  roomName: string | null;
  classTeacherId: string | null;
}

/** Who teaches what to whom, and how often a week. */
export interface Teaching {
  id: string;
  staffId: string;
  sectionId: string;
  subjectId: string;
  periodsPerWeek: number;
}

export const classNameOf = ({ name, sequence }: GradeLevel, letter: string) =>
  sequence < 1 ? `${name} ${letter}` : `${sequence}${letter.length > 1 ? ' ' : ''}${letter}`;

/** Every grade has a class on the first campus, the first four a second one on the other. */
export function makeSections(
  grades: GradeLevel[],
  campuses: Campus[],
  teachers: StaffMember[],
  yearId: string,
): Section[] {
  const classes = grades.flatMap(grade =>
    (grade.sequence <= 4 ? ['A', 'B'] : ['A']).map(letter => ({
      gradeId: grade.id,
      name: classNameOf(grade, letter),
      letter,
      campusId: campuses[letter === 'A' ? 0 : 1].id,
      // The second campus numbers on from 20.
      roomName: `Room ${grade.sequence + (letter === 'A' ? 0 : 20)}`,
    })),
  );
  // The teacher people sign in as has the full class.
  const full = classes.findIndex(({ name }) => name === '9A');
  return classes.map((section, index) => ({
    ...section,
    id: idOf('section', section.name),
    yearId,
    capacity: 60,
    stream: null,
    classTeacherId: teachers[(index - full + classes.length) % classes.length].id,
  }));
}

export function makeTeaching(
  sections: Section[],
  grades: GradeLevel[],
  subjects: Subject[],
  teachers: StaffMember[],
): Teaching[] {
  /**
   * Three teachers a subject: one for the lower grades on each campus, one for the upper grades. The first of all
   * has upper mathematics.
   */
  const teacherOf = ({ code }: Subject, { sequence }: GradeLevel, { letter }: Section) => {
    const place = SUBJECT_CODES.indexOf(code);
    const number = letter === 'B' ? 14 + place * 2 : place * 2 + (sequence >= 7 ? 1 : 0);
    return code === 'MAT' && sequence >= 9 ? teachers[0] : teachers[1 + (number % (teachers.length - 1))];
  };
  return sections.flatMap(section => {
    const grade = grades.find(({ id }) => id === section.gradeId)!;
    return subjects
      .filter(subject => isTaughtIn(subject, grade))
      .map(subject => ({
        id: idOf('teaching', `${section.name}-${subject.code}`),
        sectionId: section.id,
        subjectId: subject.id,
        staffId: teacherOf(subject, grade, section).id,
        periodsPerWeek: subject.periodsPerWeek,
      }));
  });
}

/** The classes of the year that the school is in. */
export const presentClasses = (records: Records) =>
  records.sections.filter(({ yearId }) => yearId === activeYear(records)?.id);

/** The year of a child's class and those before it, the latest first. */
export function yearsOf(records: Records, { sectionId }: Pupil): AcademicYear[] {
  const yearId = records.sections.find(({ id }) => id === sectionId)?.yearId ?? activeYear(records)?.id;
  return records.years.slice(records.years.findIndex(({ id }) => id === yearId));
}

/** The classes somebody works with: those they teach, or all of them for the office. */
export function classesOf(records: Records, account: Account, sections = presentClasses(records)): Section[] {
  const { personId, roles } = account;
  if (!roles.includes('TEACHER') || may(account, 'academic:view', 'FULL')) return sections;
  const taught = new Set(
    records.teaching.filter(({ staffId }) => staffId === personId).map(({ sectionId }) => sectionId),
  );
  return sections.filter(({ id, classTeacherId }) => classTeacherId === personId || taught.has(id));
}

/** The classes whose marks somebody reads as a whole. A family reads the report cards of its own children. */
export const classesMarkedFor = (records: Records, account: Account) =>
  account.roles.includes('TEACHER') || may(account, 'gradebook:view', 'FULL')
    ? classesOf(records, account)
    : [];

/** A family finds its own children, teachers those of their classes, whoever else works here all of them. */
export function pupilsFor(records: Records, account: Account): Pupil[] {
  if (account.roles.some(role => role === 'PARENT' || role === 'STUDENT'))
    return childrenOf(records, account);
  if (may(account, 'student:view', 'FULL') || !account.roles.includes('TEACHER')) return records.pupils;
  const classes = new Set(classesOf(records, account).map(({ id }) => id));
  return records.pupils.filter(({ sectionId }) => classes.has(sectionId));
}
