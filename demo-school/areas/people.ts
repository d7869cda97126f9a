import { canAssignRole, conflictingRoles, ROLE_DEFINITIONS, type Role } from '@/domain';
import { createPersonSchema, personQuerySchema, personStatusSchema, setPersonRolesSchema } from '@/schemas';
import { find, matches, may, pageOf, refuse, type Area } from '../area';
import type { Account } from '../data/accounts';
import { invitationFor, invite } from '../data/invitations';
import { closeAccount, standingsOf } from '../data/standings';

/** What the holder of a role does, in a line. */
const SUMMARIES: Partial<Record<Role, string>> = {
  SCHOOL_ADMIN: 'Runs the whole school in the app',
  BRANCH_ADMIN: 'Runs one campus',
  PRINCIPAL: 'Leads a campus and approves its results',
  VICE_PRINCIPAL: 'Stands in for the principal',
  ACADEMIC_COORDINATOR: 'Plans classes, subjects and the timetable',
  REGISTRAR: 'Enrols pupils and keeps their records',
  FINANCE_OFFICER: 'Bills families and records what they pay',
  HR_MANAGER: 'Keeps staff records, leave and pay',
  TEACHER: 'Takes attendance and enters marks',
  LIBRARIAN: 'Lends books and looks after the catalogue',
  NURSE: 'Keeps health records and clinic visits',
  DEPARTMENT_HEAD: 'Leads the teachers of a department',
  COUNSELOR: 'Follows pupils who need support',
  TRANSPORT_MANAGER: 'Plans the buses and who rides them',
  HOSTEL_WARDEN: 'Looks after boarders and their rooms',
  INVENTORY_OFFICER: 'Keeps the store and its stock',
  IT_ADMIN: 'Helps with sign-ins and devices',
  CMS_EDITOR: 'Writes the school’s website',
  ALUMNI_COORDINATOR: 'Stays in touch with former pupils',
  STUDENT: 'Sees their own lessons, marks and work',
  PARENT: 'Follows their children at the school',
  ALUMNI: 'Keeps a former pupil’s account',
};

/** The accounts of the school. */
const people: Area = school => {
  const { records, get, post, put, remove } = school;
  const standingOf = standingsOf(school);

  const listed = () => records.accounts.filter(({ isPlatformUser, personId }) => !isPlatformUser && personId);
  const describe = (account: Account) => {
    const [firstName, ...rest] = account.displayName.split(' ');
    const [name] = account.email.split('@');
    const { status, awaitingInvitation, lastLoginAt } = standingOf(account);
    return {
      id: account.id,
      firstName,
      lastName: rest.join(' '),
      fullName: account.displayName,
      email: account.roles.includes('STUDENT') ? `${name}@selam.students.invalid` : account.email,
      phone: account.phone || undefined,
      avatarUrl: account.avatarUrl,
      roles: account.roles,
      branchName: records.campuses.find(({ id }) => id === account.campusId)?.name,
      ...{ status, awaitingInvitation, lastLoginAt },
    };
  };

  const mayGive = (giver: Account, role: string) => giver.roles.some(own => canAssignRole(own, role));
  /** Nobody gives or takes away what is not below them. */
  const checkRoles = (giver: Account, before: string[], after: string[]) => {
    const changed = [
      ...after.filter(role => !before.includes(role)),
      ...before.filter(role => !after.includes(role)),
    ];
    const beyond = changed.find(role => !mayGive(giver, role));
    if (beyond) refuse('FORBIDDEN', 'You cannot give or take away a role that is not below your own.');
    const conflict = conflictingRoles(after);
    if (conflict) {
      const [one, other] = conflict.map(role => ROLE_DEFINITIONS[role].label);
      refuse('CONFLICT', `Nobody can be ${one} and ${other} at once.`);
    }
  };
  /** Whom somebody may suspend, restore or remove: those whose every role is below their own. */
  const subordinate = (id: string, caller: Account) => {
    const account = find(listed(), id, 'account');
    if (!account.roles.every(role => mayGive(caller, role))) {
      refuse('FORBIDDEN', 'This account is not below your own.');
    }
    return account;
  };

  get('/people', { can: 'user:view', query: personQuerySchema }, ({ query }) =>
    pageOf(
      listed()
        .map(describe)
        .filter(
          person =>
            matches(query.search, person.fullName, person.email, person.phone) &&
            (!query.role || person.roles.includes(query.role)) &&
            (!query.status || person.status === query.status),
        ),
      query,
    ),
  );

  get('/people/roles', { can: 'user:view' }, ({ account }) => {
    if (!may(account, 'user:create', 'FULL') && !may(account, 'user:update', 'FULL')) return { items: [] };
    return {
      items: Object.values(ROLE_DEFINITIONS)
        .filter(({ role }) => mayGive(account, role))
        .map(({ role, label, rank, isSecondary }) => ({
          role,
          label,
          summary: SUMMARIES[role] ?? '',
          rank,
          isSecondary,
        })),
    };
  });

  post('/people', { can: ['user:create', 'FULL'], body: createPersonSchema }, ({ body, account }) => {
    checkRoles(account, [], body.roles);
    const { firstName, middleName, lastName, email, phone, roles, branchId: campusId = null } = body;
    const invited = invite(school, { firstName, middleName, lastName, email, phone, roles, campusId });
    return { person: describe(invited), invitationToken: invitationFor(invited) };
  });

  post('/people/:id/invitation', { can: ['user:create', 'FULL'] }, ({ params }) => {
    const account = find(listed(), params.id, 'account');
    if (!standingOf(account).awaitingInvitation) refuse('CONFLICT', 'They have chosen a password already.');
    return { invitationToken: invitationFor(account) };
  });

  post(
    '/people/:id/status',
    { can: ['user:update', 'FULL'], body: personStatusSchema },
    ({ params, body, account }) => {
      const changed = subordinate(params.id, account);
      standingOf(changed).status = body.status;
      return describe(changed);
    },
  );

  put(
    '/people/:id/roles',
    { can: ['user:update', 'FULL'], body: setPersonRolesSchema },
    ({ params, body, account }) => {
      const changed = find(listed(), params.id, 'account');
      checkRoles(account, changed.roles, body.roles);
      changed.roles = body.roles;
      return describe(changed);
    },
  );

  remove('/people/:id', { can: 'user:delete', reason: true }, ({ params, account }) => {
    closeAccount(school, subordinate(params.id, account));
  });
};

export default people;
