import { canAssignRole, ROLE_DEFINITIONS, type Role } from '@/domain';
import { fields, find, matches, refuse, type Area } from '../area';
import { renewPassword, type Account } from '../data/accounts';
import { standingsOf } from '../data/standings';

/** The desk for those who have forgotten their password. */
const passwordResets: Area = school => {
  const { records, get, post } = school;
  const standingOf = standingsOf(school);

  const signsInWith = ({ email, personId }: Account) =>
    records.pupils.find(({ id }) => id === personId)?.studentNumber ?? email;
  /** Those whose every role is below one of the caller's. */
  const resettableBy = (caller: Account) =>
    records.accounts.filter(
      ({ personId, roles }) =>
        personId && roles.every(role => caller.roles.some(own => canAssignRole(own, role))),
    );

  get(
    '/password-resets/people',
    { query: fields('q'), can: ['credential:update', 'FULL'] },
    ({ account, query }) => ({
      items: resettableBy(account)
        .filter(one => matches(query.q, one.displayName, one.email, one.phone, signsInWith(one)))
        .slice(0, 20)
        .map(one => {
          const { status, lockedOut } = standingOf(one);
          return {
            ...{ id: one.id, name: one.displayName, signsInWith: signsInWith(one), status, lockedOut },
            roles: one.roles.map(role => ({ role, label: ROLE_DEFINITIONS[role as Role].label })),
          };
        }),
    }),
  );

  post('/password-resets/people/:id', { can: ['credential:update', 'FULL'] }, ({ account, params }) => {
    const owner = find(resettableBy(account), params.id, 'account that you can reset');
    if (standingOf(owner).status === 'DISABLED') refuse('CONFLICT', 'This account is switched off.');
    standingOf(owner).lockedOut = false;
    return { signsInWith: signsInWith(owner), password: renewPassword(owner) };
  });
};

export default passwordResets;
