import { idOf } from './ids';
import type { AcademicYear, Campus, GradeLevel, Records, Section, Subject } from './records';

export const SCHOOL: Records['school'] = {
  id: idOf('school', 1),
  name: 'Selam Academy',
  slug: 'selam',
  timezone: 'Africa/Addis_Ababa',
};

export const CAMPUSES: readonly Campus[] = [
  { id: idOf('campus', 1), name: 'Bole campus', code: 'BOLE', city: 'Addis Ababa' },
  { id: idOf('campus', 2), name: 'Piassa campus', code: 'PIASSA', city: 'Addis Ababa' },
];

export const GRADES: readonly GradeLevel[] = Array.from({ length: 12 }, (_, index) => ({
  id: idOf('grade', index + 1),
  name: `Grade ${index + 1}`,
  sequence: index + 1,
}));

export const SUBJECTS: readonly Subject[] = (
  [
    ['Amharic', 'AMH', 1, 12],
    ['English', 'ENG', 1, 12],
    ['Mathematics', 'MAT', 1, 12],
    ['Afaan Oromoo', 'ORO', 1, 8],
    ['Environmental Science', 'ENV', 1, 6],
    ['Art and Music', 'ART', 1, 6],
    ['Physical Education', 'PE', 1, 12],
    ['General Science', 'SCI', 7, 8],
    ['Social Studies', 'SOC', 7, 8],
    ['Citizenship', 'CIT', 7, 12],
    ['Information Technology', 'ICT', 7, 12],
    ['Physics', 'PHY', 9, 12],
    ['Chemistry', 'CHE', 9, 12],
    ['Biology', 'BIO', 9, 12],
    ['Geography', 'GEO', 9, 12],
    ['History', 'HIS', 9, 12],
    ['Economics', 'ECO', 11, 12],
  ] as const
).map(([name, code, fromGrade, toGrade], index) => ({
  id: idOf('subject', index + 1),
  name,
  code,
  fromGrade,
  toGrade,
}));

/** Every grade has a class on the Bole campus, the first four a second one in Piassa; grade 9 is the full one. */
export function sectionPlan(): (Omit<Section, 'classTeacherId'> & { size: number })[] {
  const classes = GRADES.flatMap(grade =>
    (grade.sequence <= 4 ? ['A', 'B'] : ['A']).map(letter => ({ grade, letter })),
  );
  return classes.map(({ grade, letter }, index) => ({
    id: idOf('section', index + 1),
    name: `${grade.sequence}${letter}`,
    gradeId: grade.id,
    campusId: CAMPUSES[letter === 'A' ? 0 : 1].id,
    capacity: 60,
    size: grade.sequence === 9 ? 60 : 36,
  }));
}

/**
 * The school year that `now` lies in and the one before it. The last term runs on until the next year begins,
 * so that the demo school is open whenever somebody starts it.
 */
export function yearsAround(now: Date): AcademicYear[] {
  const first = now.getUTCMonth() >= 8 ? now.getUTCFullYear() : now.getUTCFullYear() - 1;
  const terms = (start: number, yearNumber: number) =>
    (
      [
        [`${start}-09-01`, `${start}-11-13`],
        [`${start}-11-16`, `${start + 1}-01-29`],
        [`${start + 1}-02-01`, `${start + 1}-04-16`],
        [`${start + 1}-04-19`, `${start + 1}-08-31`],
      ] as const
    ).map(([startsOn, endsOn], index) => ({
      id: idOf('term', yearNumber * 10 + index + 1),
      name: `Term ${index + 1}`,
      sequence: index + 1,
      startsOn,
      endsOn,
      isLocked: endsOn < now.toISOString().slice(0, 10),
    }));
  const year = (start: number, yearNumber: number, status: AcademicYear['status']): AcademicYear => ({
    id: idOf('year', yearNumber),
    // The Ethiopian year that begins in September is eight behind.
    label: `${start - 7} E.C.`,
    status,
    startsOn: `${start}-09-01`,
    endsOn: `${start + 1}-08-31`,
    terms: terms(start, yearNumber),
  });
  return [year(first, 2, 'ACTIVE'), year(first - 1, 1, 'COMPLETED')];
}
