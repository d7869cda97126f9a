/*
 * Defines the vocabulary of permissions and the test of whether a grant suffices. A module and an
 * action join into one key with a colon, and `parsePermission` takes such a key apart again. A
 * grant held under a key is then weighed by `grantSatisfies`.
 */
import { type ValueOf, words } from './words';

/** The areas of the system that permissions are given for. */
export const PermissionModule = {
  PLATFORM: 'platform',
  SCHOOL: 'school',
  BRANCH: 'branch',
  USER: 'user',
  CREDENTIAL: 'credential',
  ROLE: 'role',
  SETTINGS: 'settings',
  AUDIT: 'audit',
  ADMISSION: 'admission',
  STUDENT: 'student',
  GUARDIAN: 'guardian',
  STAFF: 'staff',
  ACADEMIC: 'academic',
  CURRICULUM: 'curriculum',
  TIMETABLE: 'timetable',
  ATTENDANCE: 'attendance',
  BIOMETRIC: 'biometric',
  ASSESSMENT: 'assessment',
  GRADEBOOK: 'gradebook',
  LMS: 'lms',
  FINANCE: 'finance',
  PAYROLL: 'payroll',
  LIBRARY: 'library',
  TRANSPORT: 'transport',
  HOSTEL: 'hostel',
  HEALTH: 'health',
  DISCIPLINE: 'discipline',
  CLUB: 'club',
  ELECTION: 'election',
  INVENTORY: 'inventory',
  FACILITY: 'facility',
  ALUMNI: 'alumni',
  DOCUMENT: 'document',
  ID_CARD: 'id_card',
  CALENDAR: 'calendar',
  COMMUNICATION: 'communication',
  REPORT: 'report',
  AI: 'ai',
  COMPLIANCE: 'compliance',
  CMS: 'cms',
} as const;
export type PermissionModule = ValueOf<typeof PermissionModule>;

export const PermissionAction = {
  VIEW: 'view',
  CREATE: 'create',
  UPDATE: 'update',
  DELETE: 'delete',
  APPROVE: 'approve',
  EXPORT: 'export',
  MANAGE: 'manage',
} as const;
export type PermissionAction = ValueOf<typeof PermissionAction>;

/**
 * The ranking is not read from this order: `grantSatisfies` and `resolveGrant` compare by name, so
 * a new level needs a branch in both.
 */
export const PermissionGrant = words('NONE', 'LIMITED', 'FULL');
export type PermissionGrant = ValueOf<typeof PermissionGrant>;

/** "module:action", for example "attendance:create". */
export type PermissionKey = `${PermissionModule}:${PermissionAction}`;

/**
 * The type parameters keep the literals, so "attendance" and "create" give the type
 * "attendance:create", which fits `PermissionKey`.
 */
export const permission = <M extends string, A extends string>(module: M, action: A): `${M}:${A}` =>
  `${module}:${action}`;

/**
 * A key without a colon gives an object with no `action` at all; text after a second colon is
 * dropped.
 */
export function parsePermission(key: string): { module: string; action?: string } {
  const [module, action] = key.split(':');
  return action === undefined ? { module } : { module, action };
}

/** Whether a grant is enough where `minimum` is asked for. */
export function grantSatisfies(grant: PermissionGrant, minimum: PermissionGrant = 'LIMITED'): boolean {
  // NONE fails whatever the minimum, even a minimum of NONE.
  if (grant === 'NONE') return false;
  // LIMITED passes unless FULL is asked for.
  return minimum !== 'FULL' || grant === 'FULL';
}
