import { resolveGrant, type PermissionOverrides } from '@/domain/grants';
import { grantSatisfies, type PermissionGrant, type PermissionKey } from '@/domain/permissions';
import { humanise } from '@/ui/words';
import { useSignedIn } from './session';

/** Which of the app's experiences an account gets: its tabs, home and menu. */
export type Experience = 'platform' | 'tutor' | 'tutoring-family' | 'student' | 'parent' | 'staff';

export function experienceOf(roles: readonly string[], isPlatformUser: boolean): Experience {
  if (isPlatformUser) return 'platform';
  if (roles.includes('TUTOR')) return 'tutor';
  if (roles.includes('FAMILY')) return 'tutoring-family';
  if (roles.includes('STUDENT')) return 'student';
  if (roles.includes('PARENT')) return 'parent';
  return 'staff';
}

const hasPermission = (
  roles: readonly string[],
  key: PermissionKey,
  least: PermissionGrant = 'LIMITED',
  overrides: PermissionOverrides = {},
): boolean => grantSatisfies(resolveGrant(roles, overrides, key), least);

/** Answers for the signed-in account, whose own overrides count. */
export function useCan() {
  const { roles, permissionOverrides } = useSignedIn().snapshot.user;
  return (key: PermissionKey, least?: PermissionGrant) =>
    hasPermission(roles, key, least, permissionOverrides);
}

/** "VICE_PRINCIPAL" reads "Vice principal". */
export const humaniseRole = (code: string) => humanise(code);
