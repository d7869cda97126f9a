import { type ValueOf, entryOf, words } from './words';

/** How far a role reaches: the whole service, one school, one branch, or the holder's own affairs. */
export const RoleScope = words('PLATFORM', 'SCHOOL', 'BRANCH', 'SELF');
export type RoleScope = ValueOf<typeof RoleScope>;

const SECONDARY = true;

/** Label, scope, rank (0 is the highest authority), and whether the role is a duty beside a main job. */
const ROLES = {
  PLATFORM_SUPER_ADMIN: ['Platform Super Admin', 'PLATFORM', 0],
  PLATFORM_SUPPORT_AGENT: ['Platform Support Agent', 'PLATFORM', 5],
  PLATFORM_FINANCE_MANAGER: ['Platform Finance Manager', 'PLATFORM', 5],
  PLATFORM_DEVOPS: ['Platform DevOps Engineer', 'PLATFORM', 5],
  SCHOOL_OWNER: ['School Owner', 'SCHOOL', 10],
  SCHOOL_ADMIN: ['School Administrator', 'SCHOOL', 15],
  BRANCH_ADMIN: ['Branch Administrator', 'BRANCH', 20],
  PRINCIPAL: ['Principal', 'BRANCH', 25],
  VICE_PRINCIPAL: ['Vice Principal', 'BRANCH', 27],
  ACADEMIC_COORDINATOR: ['Academic Coordinator', 'BRANCH', 30],
  DEPARTMENT_HEAD: ['Department Head', 'BRANCH', 35, SECONDARY],
  TEACHER: ['Teacher', 'BRANCH', 40],
  REGISTRAR: ['Registrar', 'SCHOOL', 35],
  FINANCE_OFFICER: ['Finance Officer', 'BRANCH', 35],
  HR_MANAGER: ['HR Manager', 'SCHOOL', 30],
  LIBRARIAN: ['Librarian', 'BRANCH', 40],
  NURSE: ['School Nurse', 'BRANCH', 40],
  COUNSELOR: ['Counselor', 'BRANCH', 40, SECONDARY],
  TRANSPORT_MANAGER: ['Transport Manager', 'SCHOOL', 40, SECONDARY],
  HOSTEL_WARDEN: ['Hostel Warden', 'BRANCH', 40, SECONDARY],
  INVENTORY_OFFICER: ['Inventory Officer', 'BRANCH', 40, SECONDARY],
  IT_ADMIN: ['IT Administrator', 'SCHOOL', 30, SECONDARY],
  CMS_EDITOR: ['Communications Editor', 'SCHOOL', 40, SECONDARY],
  ALUMNI_COORDINATOR: ['Alumni Coordinator', 'SCHOOL', 40, SECONDARY],
  STUDENT: ['Student', 'SELF', 80],
  PARENT: ['Parent / Guardian', 'SELF', 80],
  ALUMNI: ['Alumni', 'SELF', 90],
  TUTOR: ['Tutor', 'SELF', 85],
  FAMILY: ['Family', 'SELF', 85],
} satisfies Record<string, [label: string, scope: RoleScope, rank: number, isSecondary?: boolean]>;

export type Role = keyof typeof ROLES;
const ROLE_CODES = Object.keys(ROLES) as Role[];
export const Role = words(...ROLE_CODES);

export interface RoleDefinition {
  readonly role: Role;
  readonly scope: RoleScope;
  readonly label: string;
  /** 0 is the highest authority; larger numbers stand lower. */
  readonly rank: number;
  readonly isStaff: boolean;
  /** Held as an extra duty beside a main job. */
  readonly isSecondary: boolean;
}

export const ROLE_DEFINITIONS = Object.fromEntries(
  ROLE_CODES.map((role): [Role, RoleDefinition] => {
    const [label, scope, rank, isSecondary = false] = ROLES[role] as [string, RoleScope, number, boolean?];
    return [role, { role, scope, label, rank, isStaff: scope !== 'SELF', isSecondary }];
  }),
) as { readonly [R in Role]: RoleDefinition };

const rolesOfScope = (scope: RoleScope): readonly Role[] =>
  ROLE_CODES.filter(role => ROLE_DEFINITIONS[role].scope === scope);

/** The roles of the tutoring marketplace. People take them up themselves; nobody assigns them. */
export const MARKETPLACE_ROLES: readonly Role[] = ['TUTOR', 'FAMILY'];
export const PLATFORM_ROLES = rolesOfScope('PLATFORM');
export const SCHOOL_WIDE_ROLES = rolesOfScope('SCHOOL');

/** Pairs of roles that one account may not hold together. */
export const ROLE_CONFLICTS: readonly (readonly [Role, Role])[] = [['TEACHER', 'DEPARTMENT_HEAD']];

const definitionOf = (role: string) => entryOf<RoleDefinition>(ROLE_DEFINITIONS, role);

export const isMarketplaceRole = (role: string) => (MARKETPLACE_ROLES as readonly string[]).includes(role);
export const isPlatformRole = (role: string) => definitionOf(role)?.scope === 'PLATFORM';
export const isSchoolWideRole = (role: string) => definitionOf(role)?.scope === 'SCHOOL';
export const isBranchScopedRole = (role: string) => definitionOf(role)?.scope === 'BRANCH';
export const isSelfScopedRole = (role: string) => definitionOf(role)?.scope === 'SELF';

/** Whether a holder of `assigner` may give the role `target` to an account. */
export function canAssignRole(assigner: string, target: string): boolean {
  const from = definitionOf(assigner);
  const to = definitionOf(target);
  if (!from || !to) return false;
  if (from.scope !== 'PLATFORM' && to.scope === 'PLATFORM') return false;
  if (isMarketplaceRole(target)) return false;
  return from.rank < to.rank;
}

/** The first pair among an account's roles that may not be held together. */
export const conflictingRoles = (roles: readonly string[]) =>
  ROLE_CONFLICTS.find(pair => pair.every(role => roles.includes(role))) ?? null;
