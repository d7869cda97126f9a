/*
 * Lists the adults behind the pupils and lets a manager give one of them a login or take it away.
 * Whether somebody has a login is not kept on the guardian: the accounts are searched by the
 * guardian's id at each reading. The children are gathered likewise from the pupils' own
 * guardianIds.
 */
import { fields, find, matches, PAGE, pageOf, refuse, type Area } from '../area';
import { accountIdOf, issueLogin } from '../data/accounts';
import { fullName } from '../data/people';
import type { Guardian } from '../data/pupils';
import { closeAccount } from '../data/standings';

/** The adults who stand for the pupils. */
const guardians: Area = school => {
  const { records, get, post, remove } = school;
  // The link runs from pupil to guardian, and its order matters: whoever stands first in
  // guardianIds is the primary one.
  const describe = (guardian: Guardian) => ({
    id: guardian.id,
    fullName: fullName(guardian),
    phone: guardian.phone,
    email: guardian.email,
    hasLogin: !!accountIdOf(records, guardian.id),
    children: records.pupils
      .filter(({ guardianIds }) => guardianIds.includes(guardian.id))
      .map(pupil => ({
        id: pupil.id,
        name: fullName(pupil),
        studentNumber: pupil.studentNumber,
        relationship: guardian.relation,
        isPrimary: pupil.guardianIds[0] === guardian.id,
      })),
  });

  // Without hasLogin nobody is filtered out; 'true' keeps those with a login, any other text those
  // without.
  get(
    '/guardians',
    { can: ['guardian:view', 'FULL'], query: fields('search', 'hasLogin', ...PAGE) },
    ({ query }) => {
      const { items, ...page } = pageOf(
        records.guardians.filter(
          guardian =>
            matches(query.search, fullName(guardian), guardian.phone) &&
            (!query.hasLogin || (query.hasLogin === 'true') === !!accountIdOf(records, guardian.id)),
        ),
        query,
      );
      return { ...page, items: items.map(describe) };
    },
  );

  post('/guardians/:id/login', { can: 'guardian:manage' }, ({ params }) => {
    const guardian = find(records.guardians, params.id, 'guardian');
    if (!describe(guardian).children.length) refuse('CONFLICT', 'They stand for no child of this school.');
    // Only the digits of the phone go into the name: '09-11 22' gives 'guardian-091122'.
    const name = `guardian-${guardian.phone.replace(/\D/g, '')}`;
    return {
      name: fullName(guardian),
      password: issueLogin(records, guardian, { ...guardian, role: 'PARENT', name }),
    };
  });

  remove('/guardians/:id/login', { can: 'guardian:manage', reason: true }, ({ params }) => {
    const account =
      records.accounts.find(({ personId }) => personId === params.id) ??
      refuse('NOT_FOUND', 'They have no login.');
    closeAccount(school, account);
  });
};

export default guardians;
