/*
 * Moves everything a member of staff is responsible for to a successor and switches the leaver's
 * account off. A preview and the handover itself both build on workOf, so the counts shown
 * beforehand come from the same rules as the move. The successor is a colleague chosen by id, one
 * found by email, or somebody newly invited. Finished handovers are kept in a list in memory,
 * newest first.
 */
import { randomUUID } from 'node:crypto';
import type { HandoverRecord } from '@/client/endpoints/handover';
import { canAssignRole, ROLE_DEFINITIONS, type Role } from '@/domain';
import { handoverSchema } from '@/schemas';
import { fields, find, matches, refuse, type Area } from '../area';
import type { Account } from '../data/accounts';
import { clubsOf } from '../data/clubs';
import { coursesOf } from '../data/courses';
import { departmentsOf } from '../data/departments';
import { employeesOf } from '../data/employees';
import { idOf } from '../data/ids';
import { invite } from '../data/invitations';
import { daysAfter } from '../data/moments';
import { standingsOf } from '../data/standings';
import { timetablesOf } from '../data/timetable';

/** The work of a colleague who leaves goes to a successor. */
const handovers: Area = school => {
  const { records, now, get, post } = school;
  const standingOf = standingsOf(school);
  // The list starts with one example, dated 41 days back. Building it needs an account with the
  // role TEACHER to exist already.
  const made: HandoverRecord[] = [
    {
      id: idOf('handover', 1),
      from: { name: 'Getachew Worku' },
      to: { name: records.accounts.find(({ roles }) => roles.includes('TEACHER'))!.displayName },
      effectiveOn: daysAfter(now(), -41),
      performedBy: 'Human resources',
      reason: 'Moved to Bahir Dar with his family.',
      summary: { 'Classes led': 1, 'Subjects taught': 3 },
    },
  ];

  // Accounts whose personId belongs to no staff record are left out. The filter builds a new array
  // at each call, which the handover below relies on.
  const staffAccounts = () =>
    records.accounts.filter(({ personId }) => records.staff.some(({ id }) => id === personId));
  // Nobody hands over their own work, and for every role of the other account the caller needs
  // some role that can assign it. One role out of reach is enough to block it.
  const mayHandOver = (caller: Account, { id, roles }: Account) =>
    id !== caller.id && roles.every(role => caller.roles.some(own => canAssignRole(own, role)));

  /** Everything that is in somebody's hands, each with a way to put it into another's. */
  const workOf = (leaver: Account) => {
    // Some things name their holder by the person's id, others by the account's id. Each entry
    // below must compare and write the same kind.
    const { personId } = leaver;
    // The things are picked out before anything moves, so giving them away does not disturb the
    // loop, and count still tells afterwards how many there were.
    const owned = <Thing>(
      label: string,
      things: readonly Thing[],
      give: (thing: Thing, successor: Account) => void,
    ) => ({
      label,
      count: things.length,
      moveTo: (successor: Account) => things.forEach(thing => give(thing, successor)),
    });
    // Classes, subjects, lessons and clubs go by personId; courses, syllabuses and departments go
    // by account id. Kinds with nothing in them are dropped at the end, so neither the preview nor
    // the summary shows a zero.
    return [
      owned(
        'Classes led',
        records.sections.filter(({ classTeacherId }) => classTeacherId === personId),
        (section, successor) => (section.classTeacherId = successor.personId),
      ),
      owned(
        'Subjects taught',
        records.teaching.filter(({ staffId }) => staffId === personId),
        (teaching, successor) => (teaching.staffId = successor.personId!),
      ),
      owned(
        'Lessons on the timetable',
        timetablesOf(school).flatMap(({ lessons }) => lessons.filter(({ staffId }) => staffId === personId)),
        (lesson, successor) => (lesson.staffId = successor.personId!),
      ),
      owned(
        'Courses',
        coursesOf(school).courses.filter(({ teacherId }) => teacherId === leaver.id),
        (course, successor) => (course.teacherId = successor.id),
      ),
      owned(
        'Syllabuses',
        coursesOf(school).syllabuses.filter(({ ownerId }) => ownerId === leaver.id),
        (syllabus, successor) => (syllabus.ownerId = successor.id),
      ),
      owned(
        'Departments',
        departmentsOf(school).filter(({ headId }) => headId === leaver.id),
        (department, successor) => (department.headId = successor.id),
      ),
      owned(
        'Clubs',
        clubsOf(school).clubs.filter(({ staffId }) => staffId === personId),
        (club, successor) => (club.staffId = successor.personId),
      ),
    ].filter(({ count }) => count);
  };

  get('/handovers', { can: ['staff:manage', 'FULL'] }, () => ({ items: made }));
  get(
    '/handovers/accounts',
    { query: fields('search'), can: ['staff:manage', 'FULL'] },
    ({ account, query }) => ({
      items: staffAccounts()
        .filter(({ displayName, email }) => matches(query.search, displayName, email))
        .map(one => ({
          ...{ id: one.id, name: one.displayName, email: one.email, status: standingOf(one).status },
          roleLabels: one.roles.map(role => ROLE_DEFINITIONS[role as Role].label),
          canHandOver: mayHandOver(account, one),
        })),
    }),
  );
  get('/handovers/:id/preview', { can: ['staff:manage', 'FULL'] }, ({ params }) => ({
    items: workOf(find(staffAccounts(), params.id, 'account')).map(({ label, count }) => ({ label, count })),
  }));

  post(
    '/handovers/:id',
    { can: ['staff:manage', 'FULL'], body: handoverSchema },
    ({ account, params, body }) => {
      // The checks on the leaver come before a successor is looked up, so a refused handover
      // invites nobody.
      const leaver = find(staffAccounts(), params.id, 'account');
      if (!mayHandOver(account, leaver)) refuse('FORBIDDEN', 'This account is not below your own.');
      if (standingOf(leaver).status === 'DISABLED')
        refuse('CONFLICT', 'This account is switched off already.');

      const { to } = body;
      const { roles, campusId } = leaver;
      // Taken before any invitation, so somebody invited below is missing from it. The answer at
      // the end uses that to tell whether an account was created.
      const colleagues = staffAccounts();
      // An email that matches a colleague exactly picks that colleague; otherwise the invitation
      // carries the leaver's roles and campus.
      const successor =
        'userId' in to
          ? find(colleagues, to.userId, 'account')
          : (colleagues.find(({ email }) => email === to.email) ??
            invite(school, { ...to, roles, campusId }));
      const work = workOf(leaver);
      for (const { moveTo } of work) moveTo(successor);
      // The successor keeps their own roles and gains the leaver's, each once: TEACHER joined with
      // TEACHER and COUNSELOR gives two roles, not three.
      successor.roles = [...new Set([...successor.roles, ...leaver.roles])];
      // From here on the check above refuses a second handover of the same account.
      standingOf(leaver).status = 'DISABLED';
      const employee = employeesOf(school).find(({ id }) => id === leaver.personId);
      if (employee && body.leaverStatus) employee.status = body.leaverStatus;
      // Put in front to keep the newest first. Without a date in the body, today's is recorded.
      made.unshift({
        id: randomUUID(),
        from: { name: leaver.displayName },
        to: { name: successor.displayName },
        effectiveOn: body.effectiveOn ?? daysAfter(now(), 0),
        performedBy: account.displayName,
        reason: body.reason,
        summary: Object.fromEntries(work.map(({ label, count }) => [label, count])),
      });
      return { created: !colleagues.includes(successor) };
    },
  );
};

export default handovers;
