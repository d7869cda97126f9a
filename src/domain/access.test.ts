import { describe, expect, it, test } from 'vitest';
import {
  type PermissionKey,
  ROLE_DEFINITIONS,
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

  test('a role that the app does not know reaches nowhere', () => {
    expect(isPlatformRole('constructor')).toBe(false);
  });

  test('only a department head who also teaches is in conflict', () => {
    expect(conflictingRoles(['DEPARTMENT_HEAD', 'PARENT', 'TEACHER'])).toEqual([
      'TEACHER',
      'DEPARTMENT_HEAD',
    ]);
    expect(conflictingRoles(['TEACHER', 'PARENT'])).toBeNull();
  });
});

describe('grants', () => {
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
    expect(resolveGrant(['PRINCIPAL'], { 'attendance:create': 'NONE' }, 'attendance:create')).toBe('NONE');
    expect(resolveGrant(['PRINCIPAL'], { 'attendance:create': 'LIMITED' }, 'attendance:create')).toBe(
      'LIMITED',
    );
    expect(resolveGrant([], { 'finance:export': 'LIMITED' }, 'finance:export')).toBe('LIMITED');
  });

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
    expect(parsePermission('gradebook:approve:late')).toEqual({ module: 'gradebook', action: 'approve' });
    expect(parsePermission('gradebook')).toEqual({ module: 'gradebook' });
  });
});

test('every role but those of the marketplace has its template, with nothing lost or added', () => {
  const sizes = Object.values(Role).map(role => Object.keys(ROLE_PERMISSION_TEMPLATES[role] ?? {}).length);
  expect(sizes).toEqual([
    26, 7, 6, 4, 250, 226, 99, 107, 53, 32, 9, 31, 52, 17, 21, 10, 10, 11, 12, 12, 16, 13, 16, 10, 15, 20, 4,
    0, 0,
  ]);
  expect(Object.keys(ROLE_DEFINITIONS)).toHaveLength(29);
});
