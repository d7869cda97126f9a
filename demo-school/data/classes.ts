import { may } from '../area';
import type { Account } from './accounts';
import type { Campus } from './campuses';
import { idOf } from './ids';
import type { Records } from './records';
import type { StaffMember } from './staff';
import { isTaughtIn, type GradeLevel, type Subject } from './subjects';

export interface Section {
  id: string;
  name: string;
  gradeId: string;
  campusId: string;
  capacity: number;
  classTeacherId: string;
}

/** Who teaches what to whom. */
export interface Teaching {
  staffId: string;
  sectionId: string;
  subjectId: string;
}

/** Every grade has a class on the first campus, the first four a second one on the other. */
export function makeSections(grades: GradeLevel[], campuses: Campus[], teachers: StaffMember[]): Section[] {
  const classes = grades.flatMap(grade =>
    (grade.sequence <= 4 ? ['A', 'B'] : ['A']).map(letter => ({
      gradeId: grade.id,
      name: `${grade.sequence}${letter}`,
      campusId: campuses[letter === 'A' ? 0 : 1].id,
    })),
  );
  // The teacher people sign in as has the full class.
  const full = classes.findIndex(({ name }) => name === '9A');
  return classes.map((section, index) => ({
    ...section,
    id: idOf('section', section.name),
    capacity: 60,
    classTeacherId: teachers[(index - full + classes.length) % classes.length].id,
  }));
}

export function makeTeaching(
  sections: Section[],
  grades: GradeLevel[],
  subjects: Subject[],
  teachers: StaffMember[],
): Teaching[] {
  /** Two teachers a subject, one for the lower and one for the upper grades; the first of all has upper mathematics. */
  const teacherOf = (subject: Subject, { sequence }: GradeLevel) =>
    subject.code === 'MAT' && sequence >= 9
      ? teachers[0]
      : teachers[1 + ((subjects.indexOf(subject) * 2 + (sequence >= 7 ? 1 : 0)) % (teachers.length - 1))];
  return sections.flatMap(section => {
    const grade = grades.find(({ id }) => id === section.gradeId)!;
    return subjects
      .filter(subject => isTaughtIn(subject, grade))
      .map(subject => ({
        sectionId: section.id,
        subjectId: subject.id,
        staffId: teacherOf(subject, grade).id,
      }));
  });
}

/** The classes somebody works with: those they teach, or all of them for the office. */
export function classesOf(records: Records, account: Account): Section[] {
  const { personId, roles } = account;
  if (!roles.includes('TEACHER') || may(account, 'academic:view', 'FULL')) return records.sections;
  const taught = new Set(
    records.teaching.filter(({ staffId }) => staffId === personId).map(({ sectionId }) => sectionId),
  );
  return records.sections.filter(({ id, classTeacherId }) => classTeacherId === personId || taught.has(id));
}
