import { perSchool } from './perSchool';
import type { Account } from './accounts';
import type { Term } from './years';

/** Lets one person change marks of a locked term until a moment. */
export interface TermException {
  id: string;
  termId: string;
  userId: string;
  reason: string;
  grantedById: string;
  usedCount: number;
  revokedAt: string | null;
  expiresAt: string;
}

export const termExceptionsOf = perSchool(({ now }) => {
  const granted: TermException[] = [];
  const isActive = ({ revokedAt, expiresAt }: TermException) =>
    !revokedAt && new Date(expiresAt).getTime() > now().getTime();
  return {
    granted,
    isActive,
    /** What lets somebody write into a term: nothing is needed while it is open. */
    permitting: ({ id }: Account, term: Term) =>
      granted.find(
        exception => exception.userId === id && exception.termId === term.id && isActive(exception),
      ),
  };
});
