import type { School } from '../area';
import { accountNamed, type Account } from './accounts';
import { ago } from './moments';
import { perSchool } from './perSchool';

/** How things stand with somebody's way into the app. */
export interface Standing {
  status: string;
  awaitingInvitation: boolean;
  lastLoginAt: string | null;
  /** Somebody guessed their password too often. */
  lockedOut: boolean;
}

/** How an account stands, to be read and changed. */
export const standingsOf = perSchool(({ records, now }: School) => {
  const standings = new Map<string, Standing>();
  const standingOf = ({ id }: Account): Standing => {
    const own = standings.get(id) ?? {
      status: 'ACTIVE',
      awaitingInvitation: false,
      lastLoginAt: ago(now(), '1d 08:10'),
      lockedOut: false,
    };
    standings.set(id, own);
    return own;
  };
  standingOf(accountNamed(records, 'new.parent')).lastLoginAt = null;
  standingOf(accountNamed(records, 'teacher29')).status = 'SUSPENDED';
  Object.assign(standingOf(accountNamed(records, 'teacher30')), {
    status: 'PENDING',
    awaitingInvitation: true,
    lastLoginAt: null,
  });
  standingOf(accountNamed(records, 'student10')).lockedOut = true;
  return standingOf;
});

/** Nobody signs in with it any more. What was written with it keeps its author's name. */
export function closeAccount(school: School, account: Account) {
  Object.assign(account, { personId: null, email: '', phone: '' });
  standingsOf(school)(account).status = 'DISABLED';
}
