/*
 * Sets out what each role may do, and turns that compact table into a flat map from permission key
 * to grant. The table is nested by role, grant and module so that it stays short to write;
 * `templateOf` unfolds one role's part of it. The exported object starts with a getter for each
 * role in the table. The first read of a role builds its map and puts it in the getter's place, so
 * later reads return the same object.
 */
import {
  PermissionAction,
  type PermissionGrant,
  type PermissionKey,
  type PermissionModule,
  permission,
} from './permissions';
import type { Role } from './roles';

/**
 * A key that is missing gives no grant by itself, and a role missing from the table has no
 * template at all, so readers must expect undefined in both places.
 */
export type PermissionTemplate = { readonly [K in PermissionKey]?: PermissionGrant };

/**
 * Which actions are meant for each module. The grant they carry is not said here but by the place
 * of this object inside `Grants`.
 */
type Actions = { readonly [M in PermissionModule]?: readonly PermissionAction[] };
/**
 * Grouped by grant first, so one role can hold a module at two levels: SCHOOL_ADMIN may view
 * settings under FULL but update them under LIMITED.
 */
type Grants = { readonly [G in PermissionGrant]?: Actions };

/**
 * Taken from `PermissionAction` itself, so an action added there reaches each role that uses
 * `every(...)` for a module, without an edit to the table. Check that this is wanted when adding
 * one.
 */
const EVERY_ACTION = Object.values(PermissionAction);
/**
 * Includes export, not just view. Roles that may look but not export are written as `['view']`
 * instead.
 */
const READING: readonly PermissionAction[] = ['view', 'export'];

/**
 * Meant to be spread into a table entry. A module named again after the spread replaces its whole
 * list of actions instead of adding to it.
 */
const every = (...modules: PermissionModule[]): Actions =>
  Object.fromEntries(modules.map(module => [module, EVERY_ACTION]));

/**
 * Unfolds one role into single permissions. ALUMNI, for example, gives four keys: calendar view as
 * FULL, then alumni view, alumni update and document view as LIMITED.
 */
function templateOf(grants: Grants): PermissionTemplate {
  const keys: { [K in PermissionKey]?: PermissionGrant } = {};
  // Grants are taken in the order they are written in the table. If the same module and action
  // stood under two grants, the one written later would win, so keep each pair under a single
  // grant. The cast is needed because `Object.entries` gives its keys as plain strings.
  for (const [grant, modules] of Object.entries(grants) as [PermissionGrant, Actions][]) {
    for (const [module, actions] of Object.entries(modules) as [PermissionModule, PermissionAction[]][]) {
      // A NONE entry is written like the others, so PRINCIPAL and REGISTRAR get an explicit NONE
      // for deleting a student rather than a missing key.
      for (const action of actions) keys[permission(module, action)] = grant;
    }
  }
  return keys;
}

/** What the owner and the administrator of a school may do everything in. */
const SCHOOL_WORK: readonly PermissionModule[] = [
  'branch',
  'admission',
  'student',
  'guardian',
  'staff',
  'academic',
  'curriculum',
  'timetable',
  'attendance',
  'biometric',
  'assessment',
  'gradebook',
  'lms',
  'finance',
  'library',
  'transport',
  'hostel',
  'health',
  'discipline',
  'club',
  'election',
  'inventory',
  'facility',
  'alumni',
  'document',
  'calendar',
  'communication',
  'report',
  'cms',
];

/**
 * Roles are optional here, and one left out gets no template. `SCHOOL_WORK` feeds both
 * SCHOOL_OWNER and SCHOOL_ADMIN, so a module added to that list opens to both in full; one meant
 * for the owner alone belongs in the owner's own `every(...)`, as payroll does. Giving a role an
 * action that another list leaves out, such as `delete` beside `['view', 'create', 'update']`, has
 * to be done explicitly.
 */
const GRANTS: { readonly [R in Role]?: Grants } = {
  PLATFORM_SUPER_ADMIN: {
    FULL: { ...every('platform', 'school', 'settings'), audit: READING, report: READING, ai: ['manage'] },
  },
  PLATFORM_SUPPORT_AGENT: {
    FULL: { platform: READING, school: READING, audit: READING },
    LIMITED: { school: ['manage'] },
  },
  PLATFORM_FINANCE_MANAGER: {
    FULL: { platform: READING, school: READING, report: READING },
  },
  PLATFORM_DEVOPS: {
    FULL: { platform: READING, audit: READING },
  },
  SCHOOL_OWNER: {
    FULL: {
      ...every('school', 'user', 'role', 'settings', 'payroll', 'id_card', ...SCHOOL_WORK),
      credential: ['update'],
      audit: READING,
      ai: READING,
    },
  },
  SCHOOL_ADMIN: {
    FULL: {
      ...every(...SCHOOL_WORK),
      school: ['view', 'update', 'export'],
      user: ['view', 'create', 'update', 'approve', 'export', 'manage'],
      credential: ['update'],
      settings: ['view'],
      id_card: ['view', 'create', 'update', 'delete', 'approve', 'export'],
      ai: READING,
    },
    LIMITED: { user: ['delete'], settings: ['update'], audit: READING },
  },
  BRANCH_ADMIN: {
    FULL: {
      ...every(
        'admission',
        'guardian',
        'timetable',
        'attendance',
        'biometric',
        'assessment',
        'gradebook',
        'finance',
        'calendar',
        'communication',
        'report',
      ),
      student: ['view', 'create', 'update', 'approve', 'export', 'manage'],
      staff: ['view', 'create', 'update', 'export'],
      academic: ['view', 'create', 'update', 'export'],
      curriculum: READING,
      settings: ['view'],
    },
    LIMITED: { branch: READING, student: ['delete'], settings: ['update'], audit: ['view'] },
  },
  PRINCIPAL: {
    FULL: {
      ...every(
        'admission',
        'timetable',
        'attendance',
        'discipline',
        'election',
        'calendar',
        'communication',
        'report',
      ),
      credential: ['update'],
      student: ['view', 'create', 'update', 'approve', 'export', 'manage'],
      guardian: READING,
      staff: ['view', 'approve', 'export', 'manage'],
      academic: ['view', 'create', 'update', 'approve', 'export'],
      curriculum: READING,
      biometric: READING,
      assessment: ['view', 'approve', 'export', 'manage'],
      gradebook: ['view', 'approve', 'export'],
      lms: READING,
      library: READING,
      transport: READING,
      hostel: READING,
      health: READING,
      club: READING,
      document: ['view', 'create', 'export'],
      id_card: READING,
    },
    LIMITED: { branch: READING, audit: ['view'], finance: ['view'] },
    NONE: { student: ['delete'] },
  },
  VICE_PRINCIPAL: {
    FULL: {
      ...every('timetable', 'discipline'),
      student: ['view', 'create', 'update', 'export'],
      staff: READING,
      academic: ['view', 'create', 'update', 'approve', 'export'],
      curriculum: READING,
      attendance: ['view', 'approve', 'export'],
      biometric: READING,
      assessment: READING,
      gradebook: ['view', 'approve', 'export'],
      lms: READING,
      election: ['view', 'create', 'update', 'approve', 'export'],
      calendar: ['view'],
      communication: ['view', 'create', 'approve', 'export'],
      report: READING,
    },
    LIMITED: { branch: READING },
  },
  ACADEMIC_COORDINATOR: {
    FULL: {
      ...every('curriculum', 'timetable'),
      student: READING,
      staff: READING,
      academic: ['view', 'create', 'update', 'export'],
      assessment: ['view', 'export', 'manage'],
      communication: ['view', 'create', 'approve', 'export'],
      report: ['view'],
    },
    LIMITED: { branch: READING },
  },
  DEPARTMENT_HEAD: {
    FULL: { curriculum: READING },
    LIMITED: {
      staff: READING,
      academic: ['view'],
      lms: ['view', 'manage'],
      communication: ['view', 'create'],
    },
  },
  TEACHER: {
    FULL: { election: ['view'], calendar: ['view'] },
    LIMITED: {
      student: ['view'],
      guardian: ['view'],
      academic: ['view'],
      curriculum: ['view'],
      timetable: ['view'],
      attendance: ['view', 'create', 'update'],
      assessment: ['view', 'create', 'update', 'delete'],
      gradebook: ['view', 'create', 'update'],
      lms: ['view', 'create', 'update', 'delete'],
      health: ['view'],
      discipline: ['view', 'create'],
      club: ['view', 'update'],
      calendar: ['create'],
      communication: ['view', 'create'],
      report: ['view'],
      ai: ['view'],
    },
  },
  REGISTRAR: {
    FULL: {
      ...every('admission', 'guardian', 'timetable', 'document'),
      student: ['view', 'create', 'update', 'approve', 'export', 'manage'],
      credential: ['update'],
      academic: READING,
      curriculum: ['view'],
      biometric: ['view', 'create', 'update'],
      gradebook: ['view'],
      id_card: ['view', 'create', 'update', 'delete', 'approve', 'export'],
      report: ['view'],
    },
    LIMITED: { branch: READING },
    NONE: { student: ['delete'] },
  },
  FINANCE_OFFICER: {
    FULL: { ...every('finance'), student: READING, academic: READING, curriculum: ['view'], report: READING },
    LIMITED: { branch: READING, document: ['create'] },
  },
  HR_MANAGER: {
    FULL: { ...every('staff', 'payroll'), report: READING },
    LIMITED: { branch: READING, user: ['view', 'create'], document: ['create'] },
  },
  LIBRARIAN: {
    FULL: { ...every('library') },
    LIMITED: { student: READING, report: ['view'] },
  },
  NURSE: {
    FULL: { ...every('health') },
    LIMITED: { student: READING, report: ['view'] },
  },
  COUNSELOR: {
    FULL: { ...every('discipline') },
    LIMITED: { student: READING, health: ['view'], report: ['view'] },
  },
  TRANSPORT_MANAGER: {
    FULL: { ...every('transport'), academic: READING },
    LIMITED: { student: READING, report: ['view'] },
  },
  HOSTEL_WARDEN: {
    FULL: { ...every('hostel'), academic: READING },
    LIMITED: { student: READING, report: ['view'] },
  },
  INVENTORY_OFFICER: {
    FULL: { ...every('inventory', 'facility') },
    LIMITED: { finance: ['view'], report: ['view'] },
  },
  IT_ADMIN: {
    FULL: { ...every('user'), settings: ['view'], audit: READING, biometric: ['view', 'manage'] },
    LIMITED: { settings: ['update'] },
  },
  CMS_EDITOR: {
    FULL: { ...every('communication', 'cms'), curriculum: ['view'], calendar: ['view'] },
  },
  ALUMNI_COORDINATOR: {
    FULL: { ...every('alumni') },
    LIMITED: { academic: ['view'], communication: ['create'], report: ['view'] },
  },
  STUDENT: {
    FULL: { club: ['view'], election: ['view'], calendar: ['view'] },
    LIMITED: {
      student: ['view', 'update'],
      timetable: ['view'],
      attendance: ['view'],
      assessment: ['view'],
      gradebook: ['view'],
      finance: ['view', 'create'],
      library: ['view'],
      document: ['view'],
      communication: ['view'],
      ai: ['view'],
    },
  },
  PARENT: {
    FULL: { calendar: ['view'] },
    LIMITED: {
      student: ['view'],
      guardian: ['view', 'update'],
      timetable: ['view'],
      attendance: ['view'],
      assessment: ['view'],
      gradebook: ['view'],
      finance: ['view', 'create'],
      library: ['view'],
      transport: ['view'],
      health: ['view', 'update'],
      discipline: ['view'],
      club: ['view'],
      document: ['view'],
      communication: ['view', 'create'],
      ai: ['view'],
    },
  },
  ALUMNI: {
    FULL: { calendar: ['view'] },
    LIMITED: { alumni: ['view', 'update'], document: ['view'] },
  },
};

/**
 * What every holder of a role may do before the overrides of the account. The marketplace roles have no
 * template: their holders may do nothing inside a school. A template is spelled out when its role is first
 * asked for, since a phone would spend noticeable time on all of them at every start.
 */
export const ROLE_PERMISSION_TEMPLATES: { readonly [R in Role]?: PermissionTemplate } = {};

// Only installs the getters; no template is built here. `role` and `grants` are new for each pass,
// so each getter keeps its own pair.
for (const [role, grants] of Object.entries(GRANTS)) {
  // `enumerable` lets the roles show up when the object's keys are listed. `configurable` is what
  // allows the getter to be replaced later; without it the second `defineProperty` would throw on
  // the first read. Listing the entries or spreading the object reads each role and so builds all
  // the templates at once.
  Object.defineProperty(ROLE_PERMISSION_TEMPLATES, role, {
    enumerable: true,
    configurable: true,
    // Runs on the first read of this role only, since it then replaces itself.
    get() {
      // Built before the property is redefined, so if this throws, the getter stays in place and
      // the next read tries again.
      const value = templateOf(grants);
      // Giving just a value turns the getter into a plain property that stays enumerable and
      // configurable but is not writable, so assigning to the role throws in a module.
      Object.defineProperty(ROLE_PERMISSION_TEMPLATES, role, { value });
      // The first caller gets the very object that later readers will get. It is shared and not
      // frozen, so account overrides must go into a copy; a change made here would reach every
      // holder of the role.
      return value;
    },
  });
}
