import { randomUUID } from 'node:crypto';
import { grantSatisfies, resolveGrant, type PermissionKey } from '@/domain';
import { find, type Area } from '../area';
import { fullName } from '../data/people';
import type { Account, Pupil } from '../data/records';
import { accountIdOf, classesOf, pupilsOf } from './academic';

/** What waits for whom: the permission that makes it somebody's work, and the entry as the home shows it. */
const WORK: readonly [
  key: PermissionKey,
  entry: { label: string; detail: string | null; count: number; href: string; tone: string; urgency: number },
][] = [
  [
    'attendance:create',
    {
      label: 'Registers to take',
      detail: 'Today',
      count: 1,
      href: '/attendance',
      tone: 'critical',
      urgency: 9,
    },
  ],
  [
    'finance:approve',
    {
      label: 'Payments to check',
      detail: 'Receipts that families have sent',
      count: 2,
      href: '/inbox',
      tone: 'caution',
      urgency: 7,
    },
  ],
  [
    'gradebook:update',
    {
      label: 'Marks to enter',
      detail: 'Tests that have been written',
      count: 3,
      href: '/gradebook',
      tone: 'caution',
      urgency: 5,
    },
  ],
  [
    'attendance:approve',
    {
      label: 'Attendance corrections',
      detail: 'Changes to registers that were sent',
      count: 3,
      href: '/inbox',
      tone: '',
      urgency: 4,
    },
  ],
  ['staff:update', { label: 'Leave requests', detail: null, count: 2, href: '/inbox', tone: '', urgency: 3 }],
  [
    'gradebook:approve',
    {
      label: 'Results to approve',
      detail: 'Classes that have handed in',
      count: 1,
      href: '/results',
      tone: '',
      urgency: 2,
    },
  ],
];

const REASONS = [
  ['HIGH', ['Absent 6 days this month', 'Mathematics fell from 71 to 48']],
  ['MEDIUM', ['Late 5 times since the term began']],
  ['MEDIUM', ['4 pieces of homework missing', 'English below 50']],
] as const;

/** The page that staff start their day from. */
const home: Area = ({ records, get, post }) => {
  const may = ({ roles, permissionOverrides }: Account, key: PermissionKey) =>
    grantSatisfies(resolveGrant(roles, permissionOverrides, key));
  const handled = new Set<string>();

  get('/me/worklist', ({ account }) => ({
    items: WORK.filter(([key]) => may(account, key)).map(([key, entry]) => ({ key, ...entry })),
  }));

  const flags = new Map<Pupil, string>();
  const flagOf = (pupil: Pupil) => {
    const id = flags.get(pupil) ?? randomUUID();
    flags.set(pupil, id);
    return id;
  };
  /** One pupil in twenty-five of the classes that the person sees. */
  const flaggedFor = (account: Account) =>
    classesOf(records, account)
      .flatMap(section => pupilsOf(records, section.id))
      .filter((_, index) => index % 25 === 7)
      .filter(pupil => !handled.has(flagOf(pupil)));

  get('/insight/at-risk', ({ account }) => {
    const teaches = account.roles.includes('TEACHER');
    const counsellor = records.accounts.find(({ roles }) => roles.includes('COUNSELOR'));
    return {
      scope: teaches ? 'class' : 'school',
      mayRefresh: may(account, 'gradebook:approve'),
      counsellorUserId: account === counsellor ? undefined : counsellor?.id,
      items: (may(account, 'student:view') ? flaggedFor(account) : []).map((pupil, index) => {
        const [level, reasons] = REASONS[index % REASONS.length];
        return {
          id: flagOf(pupil),
          studentId: pupil.id,
          name: fullName(pupil),
          className: find(records.sections, pupil.sectionId).name,
          studentNumber: pupil.studentNumber,
          level,
          reasons: reasons.map(text => ({ text })),
          guardianUserId: accountIdOf(records, pupil.guardianIds[1]),
        };
      }),
    };
  });

  post('/insight/at-risk/refresh', { can: 'gradebook:approve' }, ({ account }) => {
    handled.clear();
    return { scored: records.pupils.length, flagged: flaggedFor(account).length };
  });

  post('/insight/at-risk/:id/handled', { can: 'student:view' }, ({ params }) => {
    handled.add(params.id);
    return {};
  });
};

export default home;
