/*
 * Gives teachers one piece of homework with its hand-ins and takes their marks. Both routes start
 * from workOf, which limits homework to the account's courses. A mark is written onto the hand-in
 * itself, so the next read counts it as graded.
 */
import { gradeSubmissionSchema } from '@/schemas';
import { find, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { coursesOf, coursesOfAccount } from '../../data/courses';
import { filesOf } from '../../data/files';
import { pupilsOf, type Pupil } from '../../data/pupils';

/** What came back of the homework, and what the teacher says to it. */
const marking: Area = school => {
  const { records, get, post } = school;
  const files = filesOf(school);
  /** The homework of the courses that somebody has to do with. */
  const workOf = (account: Account) => {
    const courses = new Set(coursesOfAccount(school, account).map(({ id }) => id));
    return coursesOf(school).assignments.filter(({ courseId }) => courses.has(courseId));
  };
  const named = ({ id, firstName, lastName, studentNumber }: Pupil) => ({
    id,
    firstName,
    lastName,
    studentNumber,
  });

  get('/learning/assignments/:id', { can: 'lms:view' }, ({ account, params }) => {
    const { handIns, courseId, ...work } = find(workOf(account), params.id, 'homework');
    const course = find(coursesOf(school).courses, courseId);
    // The register is the class as it stands now, and the list of missing hand-ins is measured
    // against it: with 25 on the register and 22 of them in handedIn, three are named as not
    // submitted.
    const register = pupilsOf(records, course.sectionId);
    const handedIn = new Set(handIns.map(({ studentId }) => studentId));
    return {
      ...work,
      course: {
        subject: { name: find(records.subjects, course.subjectId).name },
        section: { name: find(records.sections, course.sectionId).name },
      },
      stats: {
        submitted: handIns.length,
        expected: register.length,
        graded: handIns.filter(({ score }) => score !== null).length,
        late: handIns.filter(({ isLate }) => isLate).length,
      },
      submissions: handIns.map(({ studentId, fileIds, ...handIn }) => ({
        ...handIn,
        files: fileIds.map(id => {
          const file = files.find(id);
          return { id, name: file.name, url: files.addressOf(file) };
        }),
        student: named(find(records.pupils, studentId)),
      })),
      notSubmitted: register.filter(({ id }) => !handedIn.has(id)).map(named),
    };
  });

  post(
    '/learning/submissions/:id/grade',
    { can: 'lms:update', body: gradeSubmissionSchema },
    ({ account, params, body }) => {
      // The address carries only the hand-in's id, so the homework around it is searched for; it
      // also supplies the highest score.
      const work = workOf(account).find(({ handIns }) => handIns.some(({ id }) => id === params.id));
      if (!work) return refuse('NOT_FOUND', 'There is no such hand-in.');
      // Full marks are allowed: out of 20, a score of 20 passes and 21 is refused.
      if (body.score > work.maxScore) refuse('VALIDATION_FAILED', `This is marked out of ${work.maxScore}.`);
      // Marking again overwrites the earlier score, and leaving out the feedback clears the old
      // one. A score of 0 still counts as graded, because the statistics test for null.
      Object.assign(find(work.handIns, params.id), {
        status: 'GRADED',
        score: body.score,
        feedback: body.feedback ?? null,
      });
    },
  );
};

export default marking;
