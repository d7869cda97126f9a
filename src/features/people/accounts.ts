import { people } from '@/client/endpoints/people';
import type { ReadingState } from '@/ui/Reading';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';
import { roleList } from './roles';

/** Somebody's way into the app. */
export interface PersonAccount {
  id: string;
  firstName: string;
  fullName: string;
  email: string;
  phone?: string | null;
  avatarUrl?: string | null;
  roles: string[];
  branchName?: string | null;
  status: string;
  /** Invited, but without a password so far. */
  awaitingInvitation: boolean;
  lastLoginAt: string | null;
}

/** The accounts with an address in them: a page shows only some of all, and those that its filters let through. */
export const accountsWith = (email: string) => ({
  queryKey: ['people', 'list', 'with', email],
  queryFn: () => people.list<{ items: PersonAccount[] }>({ search: email, page: 1, pageSize: 50 }),
});

/** What the school holds now of an account; nothing once it is removed. */
export const readAccount = async ({ id, email }: PersonAccount) =>
  (await accountsWith(email).queryFn()).items.find(account => account.id === id);

/** A role that the signed-in person may give: all of them are below their own. */
export interface RoleOption {
  role: string;
  label: string;
  summary: string;
  /** The lower, the more senior. */
  rank: number;
  /** Held beside a job, such as the head of a department. */
  isSecondary: boolean;
}

export type RoleOptions = ReadingState<{ items: RoleOption[] }>;

const TONES = new Map<string, Tone>([
  ['ACTIVE', 'positive'],
  ['PENDING', 'caution'],
  ['SUSPENDED', 'critical'],
  ['DISABLED', 'neutral'],
]);
export const ACCOUNT_STATUSES = [...TONES.keys()];

export const standingOf = ({ awaitingInvitation, status }: PersonAccount): { label: string; tone: Tone } =>
  awaitingInvitation
    ? { label: 'Invited', tone: 'caution' }
    : { label: humanise(status), tone: TONES.get(status) ?? 'neutral' };

/** Pupils sign in with a name, to which the school has made up an address. */
export const signInName = ({ email }: PersonAccount) =>
  email.endsWith('.students.invalid') ? `Signs in as ${email.split('@')[0]}` : email;

export const rolesOf = ({ roles }: PersonAccount) => roleList(roles) || 'No role';
