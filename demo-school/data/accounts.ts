import { randomInt, randomUUID } from 'node:crypto';
import type { PermissionOverrides } from '@/domain';
import { idOf } from './ids';
import { DEMO_PASSWORD, phoneOf, type Person } from './people';
import { FAMILIES, type Guardian, type Pupil } from './pupils';
import type { Records } from './records';
import { OFFICE, type StaffMember } from './staff';

export interface Account {
  id: string;
  email: string;
  phone: string;
  password: string;
  roles: string[];
  permissionOverrides: PermissionOverrides;
  displayName: string;
  locale: string | null;
  campusId: string | null;
  avatarUrl: string | null;
  profileSetupRequired: boolean;
  /** The code that the two-step sign-in takes; none where it is off. */
  twoStepCode: string | null;
  /** The password that the school gave out, for as long as nobody has signed in and changed it. */
  issuedPassword?: string;
  /** Each stands in for the two-step code once. */
  recoveryCodes: string[];
  isPlatformUser: boolean;
  /** The pupil, guardian or staff member whose account this is. */
  personId: string | null;
}

const emailOf = (name: string) => `${name.toLowerCase().replaceAll('_', '.')}@selam.example`;

type NewAccount = Pick<Account, 'email' | 'phone' | 'roles' | 'displayName'> & Partial<Account>;

export const addAccount = (accounts: Account[], account: NewAccount) =>
  accounts.push({
    id: idOf('account', account.email),
    password: DEMO_PASSWORD,
    permissionOverrides: {},
    locale: null,
    campusId: null,
    avatarUrl: null,
    profileSetupRequired: false,
    twoStepCode: null,
    recoveryCodes: [],
    isPlatformUser: false,
    personId: null,
    ...account,
  });

/**
 * The pupils that people sign in as, by their place in the school; the others go by their student number. The first
 * is the eldest child of the first family. Grade 11 is choosing its streams.
 */
const PUPILS: Partial<Record<number, string>> = {
  [FAMILIES * 2]: 'student',
  492: 'student10',
  528: 'student11',
  564: 'student12',
};

/** The same for guardians, by their number: each is the mother of a pupil above, but for one who is new here. */
const GUARDIANS: Partial<Record<number, string>> = {
  1: 'parent',
  3: 'new.parent',
  65: 'parent10',
  137: 'parent11',
  209: 'parent12',
};

/** A family that has no login: the office rings them. */
const WITHOUT_LOGIN = 24;

/** Those who belong to no school, or no longer. */
const OUTSIDERS: readonly [role: string, displayName: string, name?: string][] = [
  ['ALUMNI', 'Tigist Haile'],
  ['TUTOR', 'Kaleb Girma'],
  ['FAMILY', 'Senait Dawit'],
  ['PLATFORM_SUPER_ADMIN', 'Ruth Solomon'],
  ['PLATFORM_SUPPORT_AGENT', 'Yonas Tadesse'],
  ['PLATFORM_FINANCE_MANAGER', 'Marta Bekele'],
  ['PLATFORM_DEVOPS', 'Henok Alemu'],
  ['TUTOR', 'Rahel Worku', 'new.tutor'],
];

/** Gives an account a password that its owner replaces at the next sign-in. It is told this once. */
export function renewPassword(account: Account): string {
  account.password = `Selam-${randomInt(100_000, 1_000_000)}`;
  account.issuedPassword = account.password;
  return account.password;
}

/** Gives a person an account, or the one they have a new password. It is told this once. */
export function issueLogin(
  { accounts }: Records,
  person: Person,
  { role, name, email, phone = '' }: { role: string; name: string; email?: string | null; phone?: string },
): string {
  const known = accounts.find(({ personId }) => personId === person.id);
  if (known && email) known.email = email;
  if (!known) {
    addAccount(accounts, {
      id: randomUUID(),
      email: email || emailOf(name),
      phone,
      roles: [role],
      displayName: `${person.firstName} ${person.middleName || person.lastName}`,
      personId: person.id,
    });
  }
  return renewPassword(known ?? accounts.at(-1)!);
}

/** Everybody can sign in. Where a role has one holder, the address is the role's name: librarian, hr.manager. */
export function makeAccounts(staff: StaffMember[], guardians: Guardian[], pupils: Pupil[]): Account[] {
  const accounts: Account[] = [];
  const add = (account: NewAccount) => addAccount(accounts, account);

  staff.forEach((member, index) => {
    const [role, , campus] = OFFICE[index] ?? ['TEACHER', '', 0];
    // The first teacher is the one people sign in as; the others have their number in the address.
    const name = index > OFFICE.length ? `teacher${index - OFFICE.length + 1}` : role;
    add({
      email: emailOf(name),
      phone: member.phone,
      roles: [role],
      displayName: `${member.firstName} ${member.middleName}`,
      campusId: campus === null ? null : member.campusId,
      ...(role === 'IT_ADMIN' && { twoStepCode: '123456', recoveryCodes: ['a1b2-c3d4', 'e5f6-0718'] }),
      personId: member.id,
    });
  });
  guardians.forEach((guardian, index) => {
    if (Math.floor(index / 2) === WITHOUT_LOGIN) return;
    const name = GUARDIANS[index] ?? `guardian${index + 1}`;
    add({
      email: emailOf(name),
      phone: guardian.phone,
      roles: ['PARENT'],
      displayName: `${guardian.firstName} ${guardian.middleName}`,
      profileSetupRequired: name === 'new.parent',
      personId: guardian.id,
    });
  });
  pupils.forEach((pupil, index) => {
    add({
      email: emailOf(PUPILS[index] ?? pupil.studentNumber),
      phone: '',
      roles: ['STUDENT'],
      displayName: `${pupil.firstName} ${pupil.middleName}`,
      personId: pupil.id,
    });
  });
  OUTSIDERS.forEach(([role, displayName, name = role], index) =>
    add({
      email: emailOf(name),
      phone: phoneOf(9000 + index),
      roles: [role],
      displayName,
      isPlatformUser: role.startsWith('PLATFORM_'),
    }),
  );
  // One person, two accounts: a teacher whose own children are at the school.
  const teacher = staff[OFFICE.length + 1];
  const children = guardians[10];
  accounts.find(account => account.personId === children.id)!.phone = teacher.phone;
  return accounts;
}

/** The account with this name before the "@" of its address. */
export function accountNamed({ accounts }: Records, name: string): Account {
  const account = accounts.find(({ email }) => email.startsWith(`${name}@`));
  if (!account) throw new Error(`Nobody at the demo school is called ${name}.`);
  return account;
}

/** The account of a member of staff, a pupil or a guardian; people are named by it where they sign in. */
export const accountIdOf = (records: Records, personId: string) =>
  records.accounts.find(account => account.personId === personId)?.id ?? null;
