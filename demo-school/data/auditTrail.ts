/*
 * Builds the demo's audit trail and a short set of security alerts. The trail joins two sources:
 * one ordinary day, repeated for several days before the start, and the entries of
 * records.changes. Both go through event, which fills in whatever an entry leaves out. The
 * repeated days are made once, while the changes are read anew on each call of the returned
 * function, so the trail grows as records.changes does.
 */
import type { AuditEventDetail, SecurityAlert } from '@/client/endpoints/audit';
import { AUDIT_RETENTION_DAYS, type AuditCategory } from '@/domain';
import type { School } from '../area';
import { accountNamed, type Account } from './accounts';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { perSchool } from './perSchool';

export interface StoredEvent extends AuditEventDetail {
  id: string;
  actorId: string;
}

type Diff = AuditEventDetail['diff'];
/**
 * The last item, more, is spread over the defaults and wins, which is how a failed sign-in gets
 * the outcome FAILURE in place of SUCCESS.
 */
type Kind = [
  who: string,
  category: AuditCategory,
  module: string,
  action: string,
  description: string,
  diff?: Diff,
  more?: Partial<StoredEvent>,
];

/** What happens at the school on an ordinary day. */
const DAY: readonly Kind[] = [
  [
    'registrar',
    'DATA_CHANGE',
    'STUDENT',
    'UPDATE',
    'Changed the record of Solomon Alemu Bekele',
    [
      { field: 'guardianPhone', from: '+251911000412', to: '+251911000498' },
      { field: 'previousSchool', from: null, to: 'Hawassa Tabor School' },
    ],
    { entity: 'Student', entityLabel: 'Solomon Alemu Bekele' },
  ],
  [
    'teacher',
    'ACADEMIC',
    'GRADEBOOK',
    'GRADE_CHANGED',
    'Changed a mark in Mathematics, 9A',
    [{ field: 'score', from: '11', to: '14' }],
    { reason: 'Question 5 was marked with one point too few.', entity: 'Mark', entityLabel: 'Test 2' },
  ],
  [
    'finance.officer',
    'FINANCIAL',
    'FINANCE',
    'PAYMENT_RECORDED',
    'Recorded a payment of ETB 4,500.00',
    [],
    { entity: 'Payment' },
  ],
  [
    'teacher4',
    'AUTHENTICATION',
    'AUTH',
    'LOGIN_FAILED',
    'Could not sign in',
    [],
    {
      outcome: 'FAILURE',
      errorCode: 'INVALID_CREDENTIALS',
    },
  ],
  [
    'librarian',
    'AUTHORIZATION',
    'FINANCE',
    'ACCESS_DENIED',
    'Was refused the list of payments',
    [],
    {
      outcome: 'DENIED',
      errorCode: 'INSUFFICIENT_PERMISSION',
    },
  ],
  [
    'school.admin',
    'PLATFORM',
    'SETTINGS',
    'SETTING_CHANGED',
    'Changed how the school rounds its averages',
    [{ field: 'rounding', from: 'WHOLE', to: 'ONE_DECIMAL' }],
    { impersonatorEmail: 'support@vorl.example', reason: 'The school asked for it by telephone.' },
  ],
];
const DAYS = 6;

/**
 * Looked up without a fallback, so a further method in records.changes needs its verb here.
 */
const VERBS: Record<string, string> = { POST: 'CREATE', PUT: 'UPDATE', PATCH: 'UPDATE', DELETE: 'DELETE' };

/** What people have done: some of it before the school was started, the rest as its areas were told. */
export const auditTrailOf = perSchool((school: School) => {
  const { records, now } = school;
  // Later spreads win: own comes last, so an entry can replace any default, even reference and
  // retainUntil. The reference takes the first eight characters of the id, and retention runs from
  // createdAt for as many days as the category sets.
  const event = (
    actor: Account,
    createdAt: string,
    category: AuditCategory,
    own: Partial<StoredEvent> & Pick<StoredEvent, 'id' | 'module' | 'action' | 'description'>,
  ): StoredEvent => ({
    ...{ actorId: actor.id, actorName: actor.displayName, actorEmail: actor.email, actorRoles: actor.roles },
    ...{ createdAt, category, outcome: 'SUCCESS', errorCode: null, impersonatorEmail: null, reason: null },
    ...{ diff: [], entity: null, entityLabel: null, requestMethod: 'POST', requestPath: null, traceId: null },
    ...{ ipAddress: '196.188.34.12', browser: 'Vorl Rured', os: 'Android 14', deviceType: 'Phone' },
    reference: `AUD-${own.id.slice(0, 8).toUpperCase()}`,
    retainUntil: daysAfter(createdAt, AUDIT_RETENTION_DAYS[category]),
    ...own,
  });
  // Comes out newest first without sorting: day 0 runs from '1d 16:20' down to '1d 11:25', then
  // day 1 starts at '2d 16:20'. The single digit for the minute leaves room for ten kinds at most.
  // Ids count on across the days: day 2, index 3 is number 15.
  const earlier = Array.from({ length: DAYS }, (_, day) =>
    DAY.map(([who, category, module, action, description, diff = [], more], index) =>
      event(accountNamed(records, who), ago(now(), `${day + 1}d ${16 - index}:2${index}`), category, {
        ...{ id: idOf('audit event', day * DAY.length + index), module, action, description, diff },
        ...more,
      }),
    ),
  ).flat();
  // The index is taken before reverse, so an event keeps its id when later changes are appended;
  // numbering afterwards would shift the ids with each new change. Newest first relies on changes
  // being appended in order of time.
  return (): StoredEvent[] => [
    ...records.changes
      .flatMap(({ accountId, at, method, path, reason }, index) => {
        // Looked up at reading, so a change shows the actor's present name and roles; one whose
        // account is not found is left out.
        const actor = records.accounts.find(({ id }) => id === accountId);
        // Keeps the parts made of small letters and hyphens, which drops numbers and ids with
        // digits: '/fee-items/12' gives the module FEE-ITEMS and 'Changed fee items'. At least one
        // such word must be there, since the first names the module.
        const words = path.split('/').filter(word => /^[a-z-]+$/.test(word));
        return actor
          ? event(actor, at, 'DATA_CHANGE', {
              id: idOf('audit change', index),
              module: words[0].toUpperCase(),
              action: VERBS[method],
              description: `Changed ${words.join(', ').replaceAll('-', ' ')}`,
              reason: reason || null,
              ...{ requestMethod: method, requestPath: `/api/v1${path}` },
            })
          : [];
      })
      .reverse(),
    ...earlier,
  ];
});

/** What the school's rules found in it. */
export const makeAlerts = ({ now }: School): SecurityAlert[] =>
  (
    [
      [
        'HIGH',
        'OPEN',
        'Seven failed sign-ins in ten minutes',
        'MULTIPLE_FAILED_LOGINS',
        '95m',
        'Somebody tried the password of a teacher again and again. The account is locked for half an hour.',
      ],
      [
        'MEDIUM',
        'OPEN',
        'Permissions were changed four times in an hour',
        'PERMISSION_CHANGE',
        '1d 11:20',
        'The school administrator gave and took away the same role twice.',
      ],
      [
        'LOW',
        'ACKNOWLEDGED',
        'Office work at two in the morning',
        'UNUSUAL_LOGIN_TIME',
        '1d 02:14',
        'The finance officer signed in and recorded nine payments.',
      ],
      [
        'HIGH',
        'RESOLVED',
        'Thirty marks were changed at once',
        'MASS_GRADE_MODIFICATION',
        '2d 15:40',
        'All marks of one test in 9A went up by two points.',
      ],
    ] as const
  ).map(([severity, status, title, alertType, at, details], index) => ({
    ...{ id: idOf('security alert', index + 1), severity, status, title, alertType, details },
    createdAt: ago(now(), at),
    ipAddress: index % 2 ? null : '196.188.34.12',
    resolution: status === 'RESOLVED' ? 'A misprint in question 5; the head of department agreed.' : null,
  }));
