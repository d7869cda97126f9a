/*
 * Lists, shows, creates and changes classes, each of which belongs to a year of its own. Requests
 * and answers name a class teacher by account id while a section stores the id of the person, so
 * the id is translated on the way in and back on the way out. Creating and changing work directly
 * on `records.sections`, and both answer with the same description that the list uses. The number
 * of pupils is counted from the register each time and not kept on the class.
 */
import { randomUUID } from 'node:crypto';
import { createClassSectionSchema, updateClassSectionSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import { accountIdOf } from '../../data/accounts';
import { classesOf, classNameOf, type Section } from '../../data/classes';
import { coursesOfAccount } from '../../data/courses';
import { fullName } from '../../data/people';
import { pupilsOf } from '../../data/pupils';
import { describeGrade } from '../../data/subjects';
import { teachingOf } from '../../data/timetable';

/** The classes and who is in them. */
const classes: Area = school => {
  const { records, get, post, patch } = school;
  // From the account id in a request to the person id that a section stores. An unknown account is
  // refused, so callers have to sort out null and undefined first.
  const staffIdOf = (accountId: string) => find(records.accounts, accountId, 'member of staff').personId;

  // Without a year `classesOf` gets undefined and falls back on its own choice of classes. The
  // campus is filtered afterwards, and the sorting works on the new array from `map`, so the
  // records keep their order.
  get('/academic/classes', { query: fields('academicYearId', 'branchId') }, ({ account, query }) => ({
    items: classesOf(
      records,
      account,
      query.academicYearId
        ? records.sections.filter(({ yearId }) => yearId === query.academicYearId)
        : undefined,
    )
      .filter(({ campusId }) => !query.branchId || campusId === query.branchId)
      .map(describeClass)
      // By name as a database does it, "10A" before "9A": the screens sort for themselves.
      .sort((a, b) => (a.name < b.name ? -1 : 1)),
  }));

  get('/academic/classes/:id', ({ account, params }) => {
    const section = find(records.sections, params.id, 'class');
    // All sections are passed so that classes of any year can be judged. `includes` compares
    // objects, so `classesOf` has to hand back the sections themselves and not copies. An unknown
    // id has been refused as not found before this.
    if (!classesOf(records, account, records.sections).includes(section)) {
      refuse('FORBIDDEN', 'You neither teach this class nor look after it.');
    }
    // Lessons are looked up for the year of the class, which need not be the active one.
    const lessons = teachingOf(school, section.yearId).filter(({ sectionId }) => sectionId === section.id);
    const taught = lessons.map(({ id, subjectId, staffId, periodsPerWeek }) => ({
      id,
      subject: nameOnly(find(records.subjects, subjectId)),
      teacher: { name: fullName(find(records.staff, staffId)) },
      periodsPerWeek,
    }));
    const { id, label } = find(records.years, section.yearId);
    // The array's own `find`, which gives undefined where the imported one would refuse: a class
    // may have no class teacher, and `classTeacher` is then null.
    const teacher = records.staff.find(member => member.id === section.classTeacherId);
    return {
      ...describeClass(section),
      academicYear: { id, label },
      classTeacher: teacher ? { id: accountIdOf(records, teacher.id), name: fullName(teacher) } : null,
      teaching: taught,
      // Those of colleagues are closed to a teacher.
      courses: coursesOfAccount(school, account)
        .filter(({ sectionId }) => sectionId === section.id)
        .map(({ id, subjectId, teacherId, isPublished }) => ({
          id,
          subject: nameOnly(find(records.subjects, subjectId)),
          teacher: teacherId && { name: find(records.accounts, teacherId).displayName },
          isPublished,
        })),
    };
  });

  post('/academic/classes', { can: 'academic:create', body: createClassSectionSchema }, ({ body }) => {
    const grade = find(records.grades, body.gradeLevelId, 'year group');
    const name = classNameOf(grade, body.section);
    const year = find(records.years, body.academicYearId, 'year');
    // A name is taken only within its year, so 9A can exist again in the next one. The name is put
    // together from grade and section first, because that is what gets compared.
    if (records.sections.some(section => section.yearId === year.id && section.name === name)) {
      refuse('CONFLICT', `${year.label} has a class ${name} already.`);
    }
    // The campus and the class teacher are looked up while the object is built. If either is
    // unknown, the refusal comes before the push and no half-made class stays behind.
    const section: Section = {
      id: randomUUID(),
      name,
      letter: body.section,
      yearId: year.id,
      gradeId: grade.id,
      campusId: find(records.campuses, body.branchId, 'campus').id,
      capacity: body.capacity,
      stream: body.stream ?? null,
      roomName: body.roomName ?? null,
      classTeacherId: body.classTeacherId ? staffIdOf(body.classTeacherId) : null,
    };
    records.sections.push(section);
    return describeClass(section);
  });

  patch(
    '/academic/classes/:id',
    { can: 'academic:update', body: updateClassSectionSchema },
    ({ params, body }) => {
      const section = find(records.sections, params.id, 'class');
      // A field that was not sent keeps its value. The default does this for the capacity; the
      // other two are tested for undefined, because null has a meaning of its own for them.
      const { capacity = section.capacity, roomName, classTeacherId } = body;
      section.capacity = capacity;
      if (roomName !== undefined) section.roomName = roomName;
      // Null passes through `&&` and takes the class teacher away, while an account id becomes the
      // id of the person.
      if (classTeacherId !== undefined) section.classTeacherId = classTeacherId && staffIdOf(classTeacherId);
      return describeClass(section);
    },
  );

  post('/academic/classes/:id/recount', { can: 'academic:update' }, ({ params }) => {
    const { length } = pupilsOf(records, find(records.sections, params.id, 'class').id);
    // Both numbers come from the same count. No total is stored that could have drifted from the
    // register.
    return { was: length, now: length };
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
      hasSpecialNeeds: pupil.hasSpecialNeeds,
    })),
  }));

  // Shared by the list, the single class and the answers to creating and changing, so a new field
  // here appears in all four. A campus or grade missing from the records refuses the answer.
  const describeClass = (section: Section) => {
    const campus = find(records.campuses, section.campusId);
    return {
      id: section.id,
      name: section.name,
      section: section.letter,
      capacity: section.capacity,
      enrolledCount: pupilsOf(records, section.id).length,
      stream: section.stream,
      roomName: section.roomName,
      branchId: campus.id,
      academicYearId: section.yearId,
      isActive: true,
      classTeacherId: section.classTeacherId && accountIdOf(records, section.classTeacherId),
      branch: { id: campus.id, name: campus.name, code: campus.code },
      gradeLevel: describeGrade(find(records.grades, section.gradeId)),
    };
  };
};

export default classes;

const nameOnly = ({ id, name }: { id: string; name: string }) => ({ id, name });
