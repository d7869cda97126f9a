/*
 * Defines what the audit trail can say and which events are worth an alert. The lists of words
 * give actions, outcomes and categories their types, and the tables built on them say which
 * actions need a reason, how many days entries are kept and when whom to warn. Apart from one
 * lookup this is plain data: nothing here writes an entry, counts events or deletes old ones.
 * Roles are imported as a type only, so the import leaves nothing behind at run time.
 */
import type { Role } from './roles';
import { type ValueOf, words } from './words';

/** What the audit trail records. */
export const AuditAction = words(
  // Records
  'CREATE',
  'UPDATE',
  'DELETE',
  'RESTORE',
  'READ',
  'EXPORT',
  'IMPORT',
  'BULK_UPDATE',
  'BULK_DELETE',

  // Sign-in and sessions
  'LOGIN_SUCCESS',
  'LOGIN_FAILED',
  'LOGOUT',
  'TOKEN_REFRESH',
  'PASSWORD_CHANGED',
  'PASSWORD_RESET_REQUESTED',
  'PASSWORD_RESET_COMPLETED',
  'MFA_ENABLED',
  'MFA_DISABLED',
  'MFA_CHALLENGE_FAILED',
  'ACCOUNT_LOCKED',
  'ACCOUNT_UNLOCKED',
  'SESSION_EXPIRED',
  'SESSION_REVOKED',

  // Access
  'ROLE_ASSIGNED',
  'ROLE_REVOKED',
  'PERMISSION_GRANTED',
  'PERMISSION_REVOKED',
  'ACCESS_DENIED',
  'CROSS_TENANT_ATTEMPT',

  // Decisions
  'SUBMITTED',
  'APPROVED',
  'REJECTED',
  'PUBLISHED',
  'CANCELLED',

  // Schools and the platform
  'SCHOOL_REGISTERED',
  'SCHOOL_APPROVED',
  'SCHOOL_SUSPENDED',
  'SCHOOL_REACTIVATED',
  'SCHOOL_DELETED',
  'PLATFORM_DATA_ACCESS',
  'IMPERSONATION_STARTED',
  'IMPERSONATION_ENDED',

  // Finance
  'PAYMENT_RECORDED',
  'PAYMENT_VERIFIED',
  'PAYMENT_REJECTED',
  'REFUND_ISSUED',
  'DISCOUNT_APPLIED',
  'INVOICE_GENERATED',
  'INVOICE_VOIDED',

  // Academic
  'GRADE_ENTERED',
  'GRADE_CHANGED',
  'GRADE_APPROVED',
  'GRADE_PUBLISHED',
  'ATTENDANCE_MARKED',
  'ATTENDANCE_CORRECTED',
  'STUDENT_PROMOTED',
  'STUDENT_TRANSFERRED',
  'STUDENT_GRADUATED',

  // AI
  'AI_REPORT_GENERATED',
  'AI_CHAT_QUERY',
  'AI_KNOWLEDGE_UPDATED',

  // System
  'SETTING_CHANGED',
  'BACKUP_CREATED',
  'BACKUP_RESTORED',
  'DEPLOYMENT',
  'MAINTENANCE_MODE_CHANGED',
);
/**
 * A new action needs no reason until it is also put into REASON_REQUIRED_ACTIONS; the type checker
 * doesn't point that out.
 */
export type AuditAction = ValueOf<typeof AuditAction>;

/** Whoever does one of these must say why. */
export const REASON_REQUIRED_ACTIONS: readonly AuditAction[] = [
  'GRADE_CHANGED',
  'ATTENDANCE_CORRECTED',
  'PLATFORM_DATA_ACCESS',
  'IMPERSONATION_STARTED',
  'PERMISSION_GRANTED',
  'PERMISSION_REVOKED',
  'ROLE_ASSIGNED',
  'ROLE_REVOKED',
  'REFUND_ISSUED',
  'INVOICE_VOIDED',
  'DISCOUNT_APPLIED',
  'SCHOOL_SUSPENDED',
  'SCHOOL_DELETED',
  'BULK_DELETE',
  'DELETE',
];

/**
 * Takes any text, which is why the list is widened for `includes`. An unknown action, or one in
 * another case such as `delete`, gives false.
 */
export const requiresReason = (action: string) =>
  (REASON_REQUIRED_ACTIONS as readonly string[]).includes(action);

/** DENIED: refused for want of access. */
export const AuditOutcome = words('SUCCESS', 'FAILURE', 'DENIED');
export type AuditOutcome = ValueOf<typeof AuditOutcome>;

/**
 * AUDIT_RETENTION_DAYS is keyed by these words, so a new category doesn't compile until it has a
 * number of days. The periods run from 365 days for SYSTEM to 2555, seven times as long, for
 * FINANCIAL and others.
 */
export const AuditCategory = words(
  'AUTHENTICATION',
  'AUTHORIZATION',
  'DATA_CHANGE',
  'FINANCIAL',
  'ACADEMIC',
  'SECURITY',
  'PLATFORM',
  'SYSTEM',
  'AI',
);
export type AuditCategory = ValueOf<typeof AuditCategory>;

/** How long the entries of each category are kept. */
export const AUDIT_RETENTION_DAYS: { readonly [C in AuditCategory]: number } = {
  AUTHENTICATION: 730,
  AUTHORIZATION: 2555,
  DATA_CHANGE: 1825,
  FINANCIAL: 2555,
  ACADEMIC: 2555,
  SECURITY: 1095,
  PLATFORM: 2555,
  SYSTEM: 365,
  AI: 730,
};

/**
 * Three of these have no entry in DEFAULT_SECURITY_RULES: UNUSUAL_LOGIN_LOCATION,
 * GRADE_CHANGE_AFTER_DEADLINE and SUSPICIOUS_API_USAGE. CROSS_TENANT_ATTEMPT is also an audit
 * action, but the two lists are independent of each other.
 */
export const SecurityAlertType = words(
  'MULTIPLE_FAILED_LOGINS',
  'UNAUTHORIZED_ACCESS',
  'UNUSUAL_LOGIN_TIME',
  'UNUSUAL_LOGIN_LOCATION',
  'BULK_DATA_CHANGE',
  'PERMISSION_CHANGE',
  'CROSS_TENANT_ATTEMPT',
  'MASS_GRADE_MODIFICATION',
  'GRADE_CHANGE_AFTER_DEADLINE',
  'UNEXPECTED_DATA_DELETION',
  'SUSPICIOUS_API_USAGE',
  'PRIVILEGE_ESCALATION_ATTEMPT',
);
export type SecurityAlertType = ValueOf<typeof SecurityAlertType>;

/**
 * From mildest to gravest. The values are words, so comparing them with `<` would sort them by the
 * alphabet and put CRITICAL first.
 */
export const SecurityAlertSeverity = words('LOW', 'MEDIUM', 'HIGH', 'CRITICAL');
export type SecurityAlertSeverity = ValueOf<typeof SecurityAlertSeverity>;

/**
 * Where the handling of an alert stands. A rule carries a severity but no status.
 */
export const SecurityAlertStatus = words('OPEN', 'INVESTIGATING', 'RESOLVED', 'DISMISSED');
export type SecurityAlertStatus = ValueOf<typeof SecurityAlertStatus>;

/**
 * One condition for an alert, and whom to tell. It is read-only throughout, so the shared defaults
 * can't be changed by a typed caller.
 */
export interface SecurityRule {
  readonly type: SecurityAlertType;
  /**
   * Fixed by the rule; it doesn't rise with the number of events.
   */
  readonly severity: SecurityAlertSeverity;
  /** So many events within so many minutes raise the alert. */
  readonly threshold: number;
  /**
   * Matters only where the threshold is above 1: a single event is enough for the others, however
   * short the window.
   */
  readonly windowMinutes: number;
  /**
   * Typed as roles, so a misspelt one doesn't compile. The default rule for CROSS_TENANT_ATTEMPT
   * names only the platform's super admin and nobody at a school.
   */
  readonly notifyRoles: readonly Role[];
}

/**
 * One rule for each type that has one. Five failed sign-ins within 10 minutes raise a HIGH alert,
 * 50 bulk changes within 5 minutes a MEDIUM one, while one attempt at another tenant's data is
 * CRITICAL at once.
 */
export const DEFAULT_SECURITY_RULES: readonly SecurityRule[] = [
  {
    type: 'MULTIPLE_FAILED_LOGINS',
    severity: 'HIGH',
    threshold: 5,
    windowMinutes: 10,
    notifyRoles: ['SCHOOL_OWNER', 'IT_ADMIN'],
  },
  {
    type: 'UNAUTHORIZED_ACCESS',
    severity: 'HIGH',
    threshold: 1,
    windowMinutes: 1,
    notifyRoles: ['SCHOOL_OWNER', 'IT_ADMIN'],
  },
  {
    type: 'CROSS_TENANT_ATTEMPT',
    severity: 'CRITICAL',
    threshold: 1,
    windowMinutes: 1,
    notifyRoles: ['PLATFORM_SUPER_ADMIN'],
  },
  {
    type: 'PRIVILEGE_ESCALATION_ATTEMPT',
    severity: 'CRITICAL',
    threshold: 1,
    windowMinutes: 1,
    notifyRoles: ['PLATFORM_SUPER_ADMIN', 'SCHOOL_OWNER'],
  },
  { type: 'UNUSUAL_LOGIN_TIME', severity: 'LOW', threshold: 1, windowMinutes: 1, notifyRoles: ['IT_ADMIN'] },
  {
    type: 'BULK_DATA_CHANGE',
    severity: 'MEDIUM',
    threshold: 50,
    windowMinutes: 5,
    notifyRoles: ['SCHOOL_ADMIN', 'IT_ADMIN'],
  },
  {
    type: 'PERMISSION_CHANGE',
    severity: 'MEDIUM',
    threshold: 1,
    windowMinutes: 1,
    notifyRoles: ['SCHOOL_OWNER'],
  },
  {
    type: 'MASS_GRADE_MODIFICATION',
    severity: 'HIGH',
    threshold: 20,
    windowMinutes: 10,
    notifyRoles: ['PRINCIPAL', 'SCHOOL_ADMIN'],
  },
  {
    type: 'UNEXPECTED_DATA_DELETION',
    severity: 'HIGH',
    threshold: 10,
    windowMinutes: 5,
    notifyRoles: ['SCHOOL_OWNER', 'IT_ADMIN'],
  },
];

/** The hours of the day in which a sign-in is unusual. */
export const UNUSUAL_LOGIN_WINDOW = { startHour: 0, endHour: 5 } as const;

/** The longest that support may act as another account. */
export const IMPERSONATION_MAX_MINUTES = 30;
