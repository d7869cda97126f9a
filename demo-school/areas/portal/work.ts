/*
 * Lists the assignments of a child's class and takes in hand-ins for them. Both routes resolve the
 * child through the account and rest on the same helpers, so what describe offers as canSubmit
 * follows the same rule that the submit route enforces. Hand-ins are kept on the assignment
 * itself, and a new one shows up the next time the list is read.
 */
import { randomUUID } from 'node:crypto';
import { submitAssignmentSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import { coursesOf, type Assignment, type HandIn } from '../../data/courses';
import { fullName } from '../../data/people';
import { childOf, type Pupil } from '../../data/pupils';

/** What is set for a child, and what the child hands in. */
const work: Area = school => {
  const { records, now, get, post } = school;

  const courseOf = ({ courseId }: Assignment) => find(coursesOf(school).courses, courseId);
  const groupOf = (assignment: Assignment, { id }: Pupil) =>
    courseOf(assignment).groups.find(({ studentIds }) => studentIds.includes(id));
  /** Who hands it in: of a group, its leader. */
  const handsIn = (assignment: Assignment, child: Pupil) =>
    assignment.isGroupWork ? groupOf(assignment, child)?.leaderId : child.id;
  // Strictly earlier, so a hand-in at the very instant of dueAt is still on time.
  const isPast = ({ dueAt }: Assignment) => dueAt < now().toISOString();

  const describe = (assignment: Assignment, child: Pupil) => {
    // handIns covers the whole class, so it is taken out before the rest is spread into the
    // answer; only the hand-in that counts for this child goes back in as submission.
    const { courseId: _, assignedOn: __, handIns, ...set } = assignment;
    const { name, id } = find(records.subjects, courseOf(assignment).subjectId);
    const group = groupOf(assignment, child);
    // For group work this finds the leader's hand-in, so each member sees the same one. A child in
    // no group has undefined here, which matches no hand-in, and canSubmit is false as well.
    const handedIn = handIns.find(({ studentId }) => studentId === handsIn(assignment, child));
    return {
      ...set,
      subject: { id, name },
      group:
        assignment.isGroupWork && group
          ? {
              name: group.name,
              members: group.studentIds.map(member => ({
                name: fullName(find(records.pupils, member)),
                isLeader: member === group.leaderId,
              })),
            }
          : null,
      canSubmit: handsIn(assignment, child) === child.id,
      handedIn: !!handedIn,
      isMissing: !handedIn && assignment.submissionKind !== 'ON_PAPER' && isPast(assignment),
      submission: handedIn ?? null,
    };
  };

  get(
    '/portal/children/:id/work',
    { query: fields('openOnly'), can: 'student:view' },
    ({ account, params }) => {
      const child = childOf(records, account, params.id);
      return {
        items: coursesOf(school)
          .assignments.filter(
            assignment =>
              /PUBLISHED|CLOSED/.test(assignment.status) &&
              courseOf(assignment).sectionId === child.sectionId,
          )
          .map(assignment => describe(assignment, child)),
      };
    },
  );

  post(
    '/learning/my/:id/assignments/:assignment/submit',
    { can: 'student:view', body: submitAssignmentSchema },
    ({ account, params, body }) => {
      const child = childOf(records, account, params.id);
      const assignment = find(coursesOf(school).assignments, params.assignment, 'homework');
      // The class is checked too, since the assignment is found by id among those of all classes.
      if (courseOf(assignment).sectionId !== child.sectionId || handsIn(assignment, child) !== child.id) {
        refuse('FORBIDDEN', 'This is not yours to hand in.');
      }
      // Due at 08:00 and sent at 09:00, the work is stored with isLate true if allowsLate is set,
      // and refused otherwise.
      const isLate = isPast(assignment);
      if (assignment.status !== 'PUBLISHED' || (isLate && !assignment.allowsLate)) {
        refuse('CONFLICT', 'This one is closed for handing in.');
      }
      // Work that is handed in again replaces the earlier one and keeps its id, until it has been
      // graded; after that, the score and feedback would be lost by resetting them to null.
      const earlier = assignment.handIns.find(({ studentId }) => studentId === child.id);
      if (earlier?.status === 'GRADED') refuse('CONFLICT', 'Your teacher has marked this already.');
      const handIn: HandIn = {
        id: earlier?.id ?? randomUUID(),
        studentId: child.id,
        status: 'SUBMITTED',
        score: null,
        feedback: null,
        submittedAt: now().toISOString(),
        isLate,
        body: body.body ?? null,
        linkUrl: body.linkUrl ?? null,
        fileIds: body.fileIds,
      };
      // The earlier hand-in is dropped by identity. With none, earlier is undefined and the filter
      // keeps everything.
      assignment.handIns = [...assignment.handIns.filter(each => each !== earlier), handIn];
      return handIn;
    },
  );
};

export default work;
