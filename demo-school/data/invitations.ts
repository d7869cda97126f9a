/*
 * Opens an account for somebody new in steps that build on each other: a taken address is refused,
 * the account is stored, hire is called unless a role rules it out, and the standing is set to
 * PENDING.
 */
import { randomUUID } from 'node:crypto';
import { refuse, type School } from '../area';
import { addAccount, type Account } from './accounts';
import { hire } from './employees';
import { standingsOf } from './standings';

type Invited = Pick<Account, 'email' | 'roles' | 'campusId'> & {
  firstName: string;
  middleName?: string;
  lastName: string;
  phone?: string;
};

const NOT_EMPLOYED = ['STUDENT', 'PARENT', 'ALUMNI'];

/** Gives somebody an account that nobody signs in to before they have chosen a password. */
export function invite(school: School, { email, phone = '', roles, campusId, ...names }: Invited): Account {
  const { accounts } = school.records;
  if (accounts.some(known => known.email === email)) {
    refuse('CONFLICT', 'Somebody already signs in with this address.');
  }
  addAccount(accounts, {
    ...{ email, phone, roles, campusId },
    id: randomUUID(),
    displayName: `${names.firstName} ${names.lastName}`,
    personId: randomUUID(),
    password: randomUUID(),
  });
  // addAccount must put the new account last for this to find it.
  const invited = accounts.at(-1)!;
  // One role from NOT_EMPLOYED is enough to skip this, even beside others.
  if (!roles.some(role => NOT_EMPLOYED.includes(role))) hire(school, invited, names);
  Object.assign(standingsOf(school)(invited), {
    status: 'PENDING',
    awaitingInvitation: true,
    lastLoginAt: null,
  });
  return invited;
}

/** What the link of an invitation ends with. */
export const invitationFor = ({ id }: Account) => `invitation-${id}`;
