/*
 * Pins down who may do what: which role may hand out which, how the grants of several roles and an
 * override are combined, and what the permission templates give to each role. The first half tests
 * the functions with small tables of cases. The second half turns the templates around with two
 * helpers, from a permission to its holders and from a role to its permissions, and compares the
 * whole result. A change to a template therefore fails here until the matching row is changed too.
 */
import { describe, expect, it, test } from 'vitest';
import {
  type PermissionGrant,
  type PermissionKey,
  ROLE_PERMISSION_TEMPLATES,
  Role,
  canAssignRole,
  conflictingRoles,
  grantSatisfies,
  isPlatformRole,
  parsePermission,
  resolveGrant,
} from '.';

describe('roles', () => {
  // Assigning goes by pairs and not by a simple ladder: HR_MANAGER may give REGISTRAR, while
  // REGISTRAR may not give FINANCE_OFFICER. Even the platform's super admin is refused for TUTOR.
  // The last row takes a name that every plain object inherits, which a careless lookup would
  // find.
  it.each([
    ['PLATFORM_SUPER_ADMIN', 'SCHOOL_OWNER', true],
    ['PLATFORM_SUPER_ADMIN', 'TUTOR', false],
    ['PLATFORM_SUPPORT_AGENT', 'PLATFORM_DEVOPS', false],
    ['SCHOOL_OWNER', 'PLATFORM_SUPPORT_AGENT', false],
    ['SCHOOL_OWNER', 'SCHOOL_ADMIN', true],
    ['REGISTRAR', 'FINANCE_OFFICER', false],
    ['HR_MANAGER', 'REGISTRAR', true],
    ['BRANCH_ADMIN', 'IT_ADMIN', true],
    ['TUTOR', 'ALUMNI', true],
    ['SCHOOL_OWNER', 'constructor', false],
  ])('%s gives %s: %s', (assigner, target, expected) => {
    expect(canAssignRole(assigner, target)).toBe(expected);
  });

  // `constructor` exists on Object.prototype, so a check with `in` or a bare index into a table
  // would take it for a known role.
  test('a role that the app does not know reaches nowhere', () => {
    expect(isPlatformRole('constructor')).toBe(false);
  });

  test('only a department head who also teaches is in conflict', () => {
    // The answer comes in a fixed order and without PARENT, although the roles were passed the
    // other way round.
    expect(conflictingRoles(['DEPARTMENT_HEAD', 'PARENT', 'TEACHER'])).toEqual([
      'TEACHER',
      'DEPARTMENT_HEAD',
    ]);
    // No conflict is null, not an empty list.
    expect(conflictingRoles(['TEACHER', 'PARENT'])).toBeNull();
  });
});

describe('grants', () => {
  // With several roles the strongest grant wins, whatever their order: TEACHER alone is LIMITED
  // for attendance:create, and PRINCIPAL beside it makes that FULL. Roles without the permission
  // add nothing, and neither do unknown roles or an empty list.
  it.each<[roles: string[], key: PermissionKey, expected: string]>([
    [['TEACHER'], 'attendance:create', 'LIMITED'],
    [['TEACHER', 'PRINCIPAL'], 'attendance:create', 'FULL'],
    [['PRINCIPAL', 'TEACHER'], 'attendance:create', 'FULL'],
    [['PRINCIPAL'], 'student:delete', 'NONE'],
    [['BRANCH_ADMIN', 'PRINCIPAL'], 'student:delete', 'LIMITED'],
    [['SCHOOL_OWNER'], 'id_card:manage', 'FULL'],
    [['SCHOOL_ADMIN', 'REGISTRAR'], 'id_card:manage', 'NONE'],
    [['SCHOOL_ADMIN'], 'school:manage', 'NONE'],
    [['PLATFORM_SUPER_ADMIN'], 'student:view', 'NONE'],
    [['STUDENT'], 'club:view', 'FULL'],
    [['PARENT'], 'club:view', 'LIMITED'],
    [['TUTOR', 'FAMILY', 'constructor'], 'calendar:view', 'NONE'],
    [[], 'calendar:view', 'NONE'],
  ])('%j on %s: %s', (roles, key, expected) => {
    expect(resolveGrant(roles, {}, key)).toBe(expected);
  });

  test('an override decides alone, in both directions', () => {
    // Without the override a principal has FULL here, as the table above shows, so NONE and
    // LIMITED both take something away.
    expect(resolveGrant(['PRINCIPAL'], { 'attendance:create': 'NONE' }, 'attendance:create')).toBe('NONE');
    expect(resolveGrant(['PRINCIPAL'], { 'attendance:create': 'LIMITED' }, 'attendance:create')).toBe(
      'LIMITED',
    );
    // The other direction: no role at all, and the override alone grants it.
    expect(resolveGrant([], { 'finance:export': 'LIMITED' }, 'finance:export')).toBe('LIMITED');
  });

  // When no minimum is asked for, LIMITED is enough. NONE never satisfies, not even when NONE is
  // the minimum.
  it.each([
    ['FULL', undefined, true],
    ['LIMITED', undefined, true],
    ['NONE', undefined, false],
    ['LIMITED', 'FULL', false],
    ['FULL', 'FULL', true],
    ['NONE', 'NONE', false],
    ['LIMITED', 'NONE', true],
  ] as const)('%s where %s is asked for: %s', (grant, minimum, expected) => {
    expect(grantSatisfies(grant, minimum)).toBe(expected);
  });

  test('a key is cut at its colons', () => {
    // Only the first two parts count; `late` is dropped.
    expect(parsePermission('gradebook:approve:late')).toEqual({ module: 'gradebook', action: 'approve' });
    // `toEqual` passes over properties that are undefined, so this holds whether `action` is left
    // out or undefined.
    expect(parsePermission('gradebook')).toEqual({ module: 'gradebook' });
  });
});

/**
 * The roles with exactly this grant, each resolved alone and without overrides. They come in the
 * order of `Role`, so the rows below have to list them in that order.
 */
const holders = (key: PermissionKey, grant: PermissionGrant) =>
  Object.values(Role).filter(role => resolveGrant([role], {}, key) === grant);

/**
 * The reverse view: the permissions that one role has at exactly this grant, in the order of its
 * template. A role without a template holds nothing.
 */
const held = (role: Role, grant: PermissionGrant) =>
  (Object.keys(ROLE_PERMISSION_TEMPLATES[role] ?? {}) as PermissionKey[]).filter(
    key => resolveGrant([role], {}, key) === grant,
  );

describe('who may do what', () => {
  /** Some may do it for their own classes, children or campus only. */
  type Case = [key: PermissionKey, everywhere: string, forTheirOwn?: string];

  // These rows name every holder, because the owner and the administrator don't both have them in
  // full. The next table leaves those two out.
  it.each<Case>([
    ['platform:manage', 'PLATFORM_SUPER_ADMIN'],
    ['school:manage', 'PLATFORM_SUPER_ADMIN SCHOOL_OWNER', 'PLATFORM_SUPPORT_AGENT'],
    ['school:update', 'PLATFORM_SUPER_ADMIN SCHOOL_OWNER SCHOOL_ADMIN'],
    ['settings:update', 'PLATFORM_SUPER_ADMIN SCHOOL_OWNER', 'SCHOOL_ADMIN BRANCH_ADMIN IT_ADMIN'],
    ['role:update', 'SCHOOL_OWNER'],
    ['user:delete', 'SCHOOL_OWNER IT_ADMIN', 'SCHOOL_ADMIN'],
    ['payroll:view', 'SCHOOL_OWNER HR_MANAGER'],
  ])('%s', (key, everywhere, forTheirOwn = '') => {
    // The whole list is compared, so a role that gains the permission fails the test just as one
    // that loses it.
    expect(holders(key, 'FULL').join(' ')).toBe(everywhere);
    // Nobody with a limited grant joins to an empty text, which is also what a row without a third
    // entry expects.
    expect(holders(key, 'LIMITED').join(' ')).toBe(forTheirOwn);
  });

  // Platform roles appear in none of these rows, which also checks that they have no grant on a
  // school's daily work.
  it.each<Case>([
    ['user:create', 'IT_ADMIN', 'HR_MANAGER'],
    ['credential:update', 'PRINCIPAL REGISTRAR'],
    ['id_card:update', 'REGISTRAR'],
    [
      'staff:view',
      'BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL ACADEMIC_COORDINATOR HR_MANAGER',
      'DEPARTMENT_HEAD',
    ],
    ['staff:update', 'BRANCH_ADMIN HR_MANAGER'],
    ['finance:view', 'BRANCH_ADMIN FINANCE_OFFICER', 'PRINCIPAL INVENTORY_OFFICER STUDENT PARENT'],
    ['finance:approve', 'BRANCH_ADMIN FINANCE_OFFICER'],
    ['admission:approve', 'BRANCH_ADMIN PRINCIPAL REGISTRAR'],
    [
      'student:view',
      'BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL ACADEMIC_COORDINATOR REGISTRAR FINANCE_OFFICER',
      'TEACHER LIBRARIAN NURSE COUNSELOR TRANSPORT_MANAGER HOSTEL_WARDEN STUDENT PARENT',
    ],
    ['student:update', 'BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL REGISTRAR', 'STUDENT'],
    ['student:delete', '', 'BRANCH_ADMIN'],
    ['guardian:view', 'BRANCH_ADMIN PRINCIPAL REGISTRAR', 'TEACHER PARENT'],
    ['guardian:update', 'BRANCH_ADMIN REGISTRAR', 'PARENT'],
    ['academic:update', 'BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL ACADEMIC_COORDINATOR'],
    ['curriculum:update', 'ACADEMIC_COORDINATOR'],
    [
      'timetable:view',
      'BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL ACADEMIC_COORDINATOR REGISTRAR',
      'TEACHER STUDENT PARENT',
    ],
    ['timetable:manage', 'BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL ACADEMIC_COORDINATOR REGISTRAR'],
    ['attendance:view', 'BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL', 'TEACHER STUDENT PARENT'],
    ['attendance:create', 'BRANCH_ADMIN PRINCIPAL', 'TEACHER'],
    ['biometric:manage', 'BRANCH_ADMIN IT_ADMIN'],
    [
      'assessment:view',
      'BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL ACADEMIC_COORDINATOR',
      'TEACHER STUDENT PARENT',
    ],
    ['assessment:create', 'BRANCH_ADMIN', 'TEACHER'],
    ['gradebook:view', 'BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL REGISTRAR', 'TEACHER STUDENT PARENT'],
    ['gradebook:update', 'BRANCH_ADMIN', 'TEACHER'],
    ['gradebook:approve', 'BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL'],
    ['lms:update', '', 'TEACHER'],
    ['health:view', 'PRINCIPAL NURSE', 'TEACHER COUNSELOR PARENT'],
    ['health:update', 'NURSE', 'PARENT'],
    ['discipline:view', 'PRINCIPAL VICE_PRINCIPAL COUNSELOR', 'TEACHER PARENT'],
    ['discipline:create', 'PRINCIPAL VICE_PRINCIPAL COUNSELOR', 'TEACHER'],
    ['library:view', 'PRINCIPAL LIBRARIAN', 'STUDENT PARENT'],
    ['library:update', 'LIBRARIAN'],
    ['transport:update', 'TRANSPORT_MANAGER'],
    ['hostel:update', 'HOSTEL_WARDEN'],
    ['inventory:update', 'INVENTORY_OFFICER'],
    ['alumni:update', 'ALUMNI_COORDINATOR', 'ALUMNI'],
    ['cms:update', 'CMS_EDITOR'],
    ['election:manage', 'PRINCIPAL'],
    ['calendar:create', 'BRANCH_ADMIN PRINCIPAL', 'TEACHER'],
    [
      'communication:create',
      'BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL ACADEMIC_COORDINATOR CMS_EDITOR',
      'DEPARTMENT_HEAD TEACHER ALUMNI_COORDINATOR PARENT',
    ],
    ['document:create', 'PRINCIPAL REGISTRAR', 'FINANCE_OFFICER HR_MANAGER'],
  ])('%s, besides the owner and the administrator', (key, others, forTheirOwn = '') => {
    // `trim` is for rows that name no others, such as student:delete: the space after SCHOOL_ADMIN
    // would otherwise spoil the comparison.
    expect(holders(key, 'FULL').join(' ')).toBe(`SCHOOL_OWNER SCHOOL_ADMIN ${others}`.trim());
    expect(holders(key, 'LIMITED').join(' ')).toBe(forTheirOwn);
  });

  // The second entry lists all that the role has in full, the third what it may do beyond viewing
  // with a limited grant. TUTOR and FAMILY have to come out empty in both.
  it.each<[role: Role, everybodys: string[], mayChange: string[]]>([
    ['STUDENT', ['club:view', 'election:view', 'calendar:view'], ['student:update', 'finance:create']],
    [
      'PARENT',
      ['calendar:view'],
      ['guardian:update', 'finance:create', 'health:update', 'communication:create'],
    ],
    ['ALUMNI', ['calendar:view'], ['alumni:update']],
    ['TUTOR', [], []],
    ['FAMILY', [], []],
  ])('%s sees only what is its own, but for %j, and changes only %j', (role, everybodys, mayChange) => {
    // Every full grant is compared, so a right to change something in full would show up here as
    // well.
    expect(held(role, 'FULL')).toEqual(everybodys);
    // Limited views are filtered out and not checked here; the tables above cover many of them.
    // The order is that of the role's template.
    expect(held(role, 'LIMITED').filter(key => !key.endsWith(':view'))).toEqual(mayChange);
  });

  test('nobody at a school may do more than its owner', () => {
    // Platform roles are left out because they hold permissions that an owner lacks, such as
    // platform:manage.
    const ofSchool = Object.values(Role).filter(role => !isPlatformRole(role));
    // Even a limited grant counts as more unless the owner has the same permission in full. On
    // failure the list shows the permissions but not the role they came from.
    const more = ofSchool.flatMap(role =>
      [...held(role, 'FULL'), ...held(role, 'LIMITED')].filter(
        key => resolveGrant(['SCHOOL_OWNER'], {}, key) !== 'FULL',
      ),
    );
    expect(more).toEqual([]);
  });
});
