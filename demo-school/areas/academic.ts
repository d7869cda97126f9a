/*
 * Answers read requests about the active year, its classes and the grades, and exports the lookups
 * that lead from an account to its classes or children and from a person to their account. The
 * routes store nothing: they pick rows from `records` and shape them on each request, so counts
 * and links follow the records of that moment. A class gets its year from whichever year is
 * active, and the class list is empty for a query that names another one.
 */
import { resolveGrant } from '@/domain';
import { find, type Area } from '../area';
import { fullName } from '../data/people';
import type { AcademicYear, Account, GradeLevel, Records, Section } from '../data/records';

/** The academic year, its classes and what the grades learn. */
const academic: Area = ({ records, get }) => {
  // Looked up on each call, so a change of status shows at once. Gives undefined when no year is
  // active, which callers have to allow for.
  const activeYear = () => records.years.find(year => year.status === 'ACTIVE');

  get('/academic/years', () => ({ items: records.years.map(describeYear) }));
  get('/academic/years/active', () => {
    const year = activeYear();
    // Having no active year is an ordinary answer here, an empty object and not a refusal.
    return year ? describeYear(year) : {};
  });

  // The classes of this year are the only ones that the school keeps.
  get('/academic/classes', ({ account, query }) => ({
    items:
      query.academicYearId && query.academicYearId !== activeYear()?.id
        ? []
        : classesOf(records, account)
            .map(describeClass)
            // By name as a database does it, "10A" before "9A": the screens sort for themselves.
            .sort((a, b) => (a.name < b.name ? -1 : 1)),
  }));

  get('/academic/classes/:id', ({ params }) => {
    const section = find(records.sections, params.id, 'class');
    const lessons = records.teaching.filter(({ sectionId }) => sectionId === section.id);
    // The id is made from the position among the lessons of this class, so it shifts when an
    // earlier one is taken out. A subject or teacher that is not in the records refuses the whole
    // answer.
    const taught = lessons.map(({ subjectId, staffId }, index) => ({
      id: `${section.id}-${index}`,
      subject: nameOnly(find(records.subjects, subjectId)),
      teacher: { name: fullName(find(records.staff, staffId)) },
    }));
    // Without an active year both are undefined, and JSON leaves them out of `academicYear`.
    const { id, label } = activeYear() ?? {};
    return {
      ...describeClass(section),
      academicYear: { id, label },
      classTeacher: {
        id: accountIdOf(records, section.classTeacherId),
        name: fullName(find(records.staff, section.classTeacherId)),
      },
      teaching: taught.map(lesson => ({ ...lesson, periodsPerWeek: 4 })),
      courses: taught.map(lesson => ({ ...lesson, isPublished: true })),
    };
  });

  get('/academic/classes/:id/roster', { can: 'student:view' }, ({ params }) => ({
    students: pupilsOf(records, find(records.sections, params.id, 'class').id).map(pupil => ({
      id: pupil.id,
      enrollmentId: pupil.enrolmentId,
      firstName: pupil.firstName,
      middleName: pupil.middleName,
      lastName: pupil.lastName,
      fullNameAmharic: pupil.amharicName,
      photoUrl: pupil.photoUrl,
      studentNumber: pupil.studentNumber,
      gender: pupil.gender,
      hasSpecialNeeds: false,
    })),
  }));

  get('/academic/curriculum', () => ({
    name: 'General Education Curriculum',
    isCurrent: true,
    gradeLevels: records.grades.map(describeGrade),
  }));

  get('/academic/grade-levels/:id', ({ params }) => {
    const grade = find(records.grades, params.id, 'year group');
    // Both ends of the range count: a subject from grade 5 to 8 is listed for 5 and for 8, but not
    // for 9.
    return {
      ...describeGrade(grade),
      subjects: records.subjects
        .filter(({ fromGrade, toGrade }) => fromGrade <= grade.sequence && grade.sequence <= toGrade)
        .map(({ id, name, code }) => ({
          id,
          name,
          code,
          category: 'CORE',
          periodsPerWeek: 4,
          isExaminable: true,
          isActive: true,
        })),
    };
  });

  // A const that the handlers above close over, so none of them may run before the area function
  // has got this far. The letter is what remains of the name without its leading digits, "A" for
  // "10A", and the pupils are counted afresh each time.
  const describeClass = (section: Section) => {
    const campus = find(records.campuses, section.campusId);
    return {
      id: section.id,
      name: section.name,
      section: section.name.replace(/^\d+/, ''),
      capacity: section.capacity,
      enrolledCount: pupilsOf(records, section.id).length,
      stream: null,
      roomName: null,
      branchId: campus.id,
      academicYearId: activeYear()?.id,
      isActive: true,
      classTeacherId: accountIdOf(records, section.classTeacherId),
      branch: { id: campus.id, name: campus.name, code: campus.code },
      gradeLevel: describeGrade(find(records.grades, section.gradeId)),
    };
  };
};

export default academic;

/** The classes somebody works with: those they teach, or all of them for the office. */
export function classesOf(records: Records, { roles, permissionOverrides, personId }: Account): Section[] {
  const isTeacher = roles.includes('TEACHER');
  // Narrows the list only for a teacher whose grant is less than FULL. Everybody else gets the
  // array of the records itself, so a caller must copy it before sorting or cutting it.
  if (!isTeacher || resolveGrant(roles, permissionOverrides, 'academic:view') === 'FULL') {
    return records.sections;
  }
  // A set, since somebody who teaches two subjects in a class has two entries for it.
  const taught = new Set(
    records.teaching.filter(({ staffId }) => staffId === personId).map(({ sectionId }) => sectionId),
  );
  // Filtering the sections keeps their order and lists a class once, even for its class teacher
  // who also teaches in it.
  return records.sections.filter(({ id, classTeacherId }) => classTeacherId === personId || taught.has(id));
}

/** The pupils of a class in the order of its register. */
export const pupilsOf = (records: Records, sectionId: string) =>
  records.pupils.filter(pupil => pupil.sectionId === sectionId);

/** The children of a guardian, the youngest first; a pupil stands for themselves. */
export const childrenOf = (records: Records, { personId }: Account) =>
  records.pupils.filter(({ id, guardianIds }) => id === personId || guardianIds.includes(personId ?? ''));

/** The account of a member of staff, a pupil or a guardian; people are named by it where they sign in. */
export const accountIdOf = (records: Records, personId: string) =>
  records.accounts.find(account => account.personId === personId)?.id ?? null;

const nameOnly = ({ id, name }: { id: string; name: string }) => ({ id, name });

/**
 * Takes the digits at the start of the label and stops at the first other character: "2017/18"
 * would give 2017. A label that starts with a letter gives NaN.
 */
const describeYear = (year: AcademicYear) => ({
  ...year,
  ethiopianYear: Number.parseInt(year.label, 10),
});

/**
 * Everything but id and name follows from `sequence`. Grade 8 becomes G8, MIDDLE, taught in
 * ENGLISH, without streams and with a REGIONAL exam; grade 6 is the last one in PRIMARY and in
 * AMHARIC.
 */
const describeGrade = ({ id, name, sequence }: GradeLevel) => ({
  id,
  name,
  code: `G${sequence}`,
  stage: sequence <= 6 ? 'PRIMARY' : sequence <= 8 ? 'MIDDLE' : 'SECONDARY',
  sequence,
  mediumOfInstruction: sequence <= 6 ? 'AMHARIC' : 'ENGLISH',
  hasStreams: sequence >= 11,
  examAuthority: sequence === 12 ? 'NATIONAL' : sequence === 6 || sequence === 8 ? 'REGIONAL' : 'SCHOOL',
});
