/*
 * Serves the staff's view of a course, which joins one class, one subject and one year. Chapters
 * and materials belong to the syllabus the course points to, while the dates of coverage and the
 * groups sit on the course itself. Nearly every route first narrows the courses to those the
 * account has to do with and then picks by id; opening a new course is the exception and checks
 * against all of them.
 */
import { randomUUID } from 'node:crypto';
import { createCourseSchema, studentGroupSchema, unitCoverageSchema, updateCourseSchema } from '@/schemas';
import { change, fields, find, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { coursesOf, coursesOfAccount, materialsIn, type Course } from '../../data/courses';
import { daysAfter } from '../../data/moments';
import { fullName } from '../../data/people';

/** The room of a subject and a class: its materials, groups and how far it has got. */
const courses: Area = school => {
  const { records, now, get, post, patch, put, remove } = school;
  const book = () => coursesOf(school);

  const seenBy = (account: Account) => coursesOfAccount(school, account);
  // Searches only the account's own courses, so somebody else's id is treated like one that
  // doesn't exist. Routes that change a course must go through here too.
  const courseFor = (account: Account, id: string) => find(seenBy(account), id, 'course');

  /** The quizzes of the class and those of its year group. */
  const quizzesOf = ({ id, syllabusId }: Course) =>
    book().quizzes.filter(quiz => quiz.courseId === id || (!quiz.courseId && quiz.syllabusId === syllabusId));
  // Drafts are included, as nothing here looks at the status.
  const workOf = ({ id }: Course) => book().assignments.filter(({ courseId }) => courseId === id);

  const describe = (course: Course) => {
    const section = find(records.sections, course.sectionId);
    return {
      id: course.id,
      subject: { name: find(records.subjects, course.subjectId).name },
      section: {
        id: section.id,
        name: section.name,
        gradeLevel: { name: find(records.grades, section.gradeId).name },
      },
      academicYear: { label: find(records.years, course.academicYearId).label },
      isPublished: course.isPublished,
    };
  };

  get('/learning/courses', { query: fields('academicYearId'), can: 'lms:view' }, ({ account, query }) => ({
    items: seenBy(account)
      .filter(({ academicYearId }) => !query.academicYearId || academicYearId === query.academicYearId)
      .map(course => ({
        ...describe(course),
        counts: {
          resources: find(book().syllabuses, course.syllabusId).resources.length,
          assignments: workOf(course).length,
          quizzes: quizzesOf(course).length,
        },
      })),
  }));

  post('/learning/courses', { can: 'lms:create', body: createCourseSchema }, ({ body }) => {
    const { sectionId, subjectId, academicYearId } = body;
    // Looks through all courses, not just those the account sees, because the rule of one course
    // for each class, subject and year holds for the whole school.
    const isOpen = book().courses.some(
      each =>
        each.sectionId === sectionId &&
        each.subjectId === subjectId &&
        each.academicYearId === academicYearId,
    );
    if (isOpen) refuse('CONFLICT', 'This class already has a space for this subject.');
    // The body names only the class, but the syllabus is looked up by grade, so the grade has to
    // be found first.
    const { gradeId } = find(records.sections, sectionId, 'class');
    // A new course begins unpublished, with no chapter covered and no groups, whatever the body
    // holds, since these fields follow the spread.
    const course: Course = {
      ...body,
      id: randomUUID(),
      description: body.description ?? null,
      syllabusId: book().syllabusFor(subjectId, gradeId, academicYearId).id,
      isPublished: false,
      coveredOn: new Map(),
      groups: [],
    };
    // Added at the front, so the newest course leads the list.
    book().courses.unshift(course);
    return describe(course);
  });

  get('/learning/courses/:id', { can: 'lms:view' }, ({ account, params }) => {
    const course = courseFor(account, params.id);
    const syllabus = find(book().syllabuses, course.syllabusId);
    // The hand-ins themselves are taken out of each piece of homework and only their number is
    // sent. A quiz without a course of its own is shared by the year group and gets the scope
    // GRADE.
    return {
      ...describe(course),
      description: course.description,
      curriculumId: syllabus.id,
      curriculumOwnerUserId: syllabus.ownerId,
      units: syllabus.units.map(({ id, title, isPublished }) => ({
        id,
        title,
        isPublished,
        coveredOn: course.coveredOn.get(id) ?? null,
      })),
      resources: materialsIn(school, syllabus),
      assignments: workOf(course).map(({ handIns, ...work }) => ({
        ...work,
        submissionCount: handIns.length,
      })),
      quizzes: quizzesOf(course).map(({ id, title, courseId, opensAt, closesAt, status }) => ({
        id,
        title,
        scope: courseId ? 'CLASS' : 'GRADE',
        opensAt,
        closesAt,
        status,
      })),
    };
  });

  patch(
    '/learning/courses/:id',
    { can: 'lms:update', body: updateCourseSchema },
    ({ account, params, body }) => describe(change(courseFor(account, params.id), body)),
  );

  put(
    '/learning/courses/:id/units/:unitId/coverage',
    { can: 'lms:update', body: unitCoverageSchema },
    ({ account, params, body }) => {
      // Coverage is kept on the course, so classes that share a syllabus can be at different
      // chapters. Marking a chapter again moves its date to today; clearing one that was never
      // covered changes nothing.
      const { coveredOn, syllabusId } = courseFor(account, params.id);
      // The lookup makes sure the chapter is part of this course's syllabus before its id goes
      // into the map.
      const { id } = find(find(book().syllabuses, syllabusId).units, params.unitId, 'chapter');
      if (body.covered) coveredOn.set(id, daysAfter(now(), 0));
      else coveredOn.delete(id);
    },
  );

  get('/learning/courses/:id/groups', { can: 'lms:view' }, ({ account, params }) => ({
    items: courseFor(account, params.id).groups.map(({ id, name, leaderId, studentIds }) => ({
      id,
      name,
      leaderStudentId: leaderId,
      members: studentIds.map(studentId => ({
        studentId,
        name: fullName(find(records.pupils, studentId)),
        isLeader: studentId === leaderId,
      })),
    })),
  }));

  post(
    '/learning/courses/:id/groups',
    { can: 'lms:update', body: studentGroupSchema },
    ({ account, params, body }) => {
      const { groups } = courseFor(account, params.id);
      const { id, name, leaderStudentId, studentIds } = body;
      if (!studentIds.includes(leaderStudentId)) refuse('VALIDATION_FAILED', 'The leader is in the group.');
      // A pupil can be in one group of a course at most. The group being edited is left out, or
      // saving it with the same members would clash with itself; a new group has no id, so it is
      // compared with all of them.
      const elsewhere = groups.find(
        group => group.id !== id && group.studentIds.some(each => studentIds.includes(each)),
      );
      if (elsewhere) refuse('CONFLICT', `Somebody is already in ${elsewhere.name}.`);
      const content = { name, leaderId: leaderStudentId, studentIds };
      // With an id the group is changed in place and keeps its id; without one a new group is
      // added.
      if (id) Object.assign(find(groups, id, 'group'), content);
      else groups.push({ id: randomUUID(), ...content });
    },
  );

  remove('/learning/courses/:id/groups/:groupId', { can: 'lms:update' }, ({ account, params }) => {
    const { groups } = courseFor(account, params.id);
    // The find comes first for a reason: indexOf gives -1 for a missing group, and splice would
    // then remove the last one.
    groups.splice(groups.indexOf(find(groups, params.groupId, 'group')), 1);
  });
};

export default courses;
