/*
 * Gives heads of department their workspace and lets them post and remove notices. Who teaches is
 * not stored with a department: it is worked out from the timetable through the subjects of the
 * department, for the workspace and for the number of people told alike. The notice routes get
 * their department through ledBy, from the account and the id together.
 */
import { randomUUID } from 'node:crypto';
import { departmentNoticeSchema } from '@/schemas';
import { find, type Area } from '../area';
import { accountIdOf, type Account } from '../data/accounts';
import { coursesOf } from '../data/courses';
import { departmentsOf, ledBy, type Department } from '../data/departments';
import { teachingOf } from '../data/timetable';
import { activeYear } from '../data/years';

/** What heads of department lead: who writes each syllabus, who teaches, and what they are told. */
const departments: Area = school => {
  const { records, now, get, post, remove } = school;
  const nameOf = (id: string) => find(records.accounts, id).displayName;
  const taughtIn = ({ subjectIds }: Department) =>
    teachingOf(school).filter(({ subjectId }) => subjectIds.includes(subjectId));
  // The timetable names staff, so each staff id is turned into an account. The set comes first:
  // somebody who teaches three sections appears once. Everybody in the timetable must have an
  // account here.
  const teachersOf = (department: Department): Account[] =>
    [...new Set(taughtIn(department).map(({ staffId }) => staffId))].map(staffId =>
      find(records.accounts, accountIdOf(records, staffId)!),
    );

  const describe = (department: Department) => ({
    id: department.id,
    name: department.name,
    syllabuses: coursesOf(school)
      .syllabuses.filter(({ subjectId }) => department.subjectIds.includes(subjectId))
      .map(syllabus => {
        const { id, name, sequence } = find(records.grades, syllabus.gradeId);
        // Candidates to write a syllabus are all who teach its subject, in whatever grade. A
        // teacher of the subject in grade 5 is therefore offered for grade 9 too.
        const able = teachingOf(school).filter(({ subjectId }) => subjectId === syllabus.subjectId);
        // A syllabus without an owner passes its empty ownerId on as the writer, and no name is
        // looked up.
        return {
          curriculumId: syllabus.id,
          subject: {
            name: find(records.subjects, syllabus.subjectId).name,
            gradeLevel: { id, name, sequence },
          },
          writer: syllabus.ownerId && { id: syllabus.ownerId, name: nameOf(syllabus.ownerId) },
          candidates: [...new Set(able.map(({ staffId }) => accountIdOf(records, staffId)!))].map(
            candidate => ({
              id: candidate,
              name: nameOf(candidate),
            }),
          ),
          chapters: syllabus.units.length,
          materials: syllabus.resources.length,
          updatedAt: syllabus.updatedAt,
          isPublished: syllabus.isPublished,
        };
      }),
    teachers: teachersOf(department).map(({ id, displayName, email, personId }) => ({
      id,
      name: displayName,
      email,
      teaches: taughtIn(department)
        .filter(({ staffId }) => staffId === personId)
        .map(({ sectionId, subjectId }) => {
          // A row of the timetable holds no grade here; it is reached through the section.
          const section = find(records.sections, sectionId);
          return {
            gradeLevelName: find(records.grades, section.gradeId).name,
            subjectName: find(records.subjects, subjectId).name,
            sectionName: section.name,
          };
        }),
    })),
  });

  get('/departments/mine/workspace', ({ account }) => {
    // There may be no active year. The workspace then says null and still lists the departments.
    const year = activeYear(records);
    return {
      academicYear: year ? { label: year.label } : null,
      departments: departmentsOf(school)
        .filter(({ headId }) => headId === account.id)
        .map(describe),
    };
  });

  get('/departments/:id/notices', ({ account, params }) => ({
    items: ledBy(school, account, params.id).notices.map(({ authorId, ...notice }) => ({
      ...notice,
      author: { name: nameOf(authorId) },
    })),
  }));

  post('/departments/:id/notices', { body: departmentNoticeSchema }, ({ account, params, body }) => {
    const department = ledBy(school, account, params.id);
    // The body is spread first, so that the id, author and time set here win over fields of the
    // same name. The newest notice stands first.
    department.notices.unshift({
      ...body,
      id: randomUUID(),
      authorId: account.id,
      createdAt: now().toISOString(),
    });
    // Counts people, not lessons, as the timetable stands at this moment.
    return { told: teachersOf(department).length };
  });

  remove('/departments/:id/notices/:notice', ({ account, params }) => {
    const { notices } = ledBy(school, account, params.id);
    // Looked up among the notices of this department, so the id of another department's notice
    // does not match.
    notices.splice(notices.indexOf(find(notices, params.notice, 'notice')), 1);
  });
};

export default departments;
