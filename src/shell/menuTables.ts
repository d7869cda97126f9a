/*
 * Holds the two menus of the app as plain data: sections in the order they are listed, each with
 * the entries that lead to its pages. An entry carries its own conditions, such as a permission
 * with or without a minimum, the roles it is meant for, the roles it is hidden from, or a switch
 * named in `requires`. Nothing is decided here. The names in `requires` match the answers that
 * `useMenu` hands to `navigationFor`, so a new switch has to be added in both places. Three small
 * helpers write the conditions that recur, and are spread into the entries or build them whole.
 */
import type { PermissionKey, Role } from '@/domain';
import type { NavItem, NavKey, NavSection } from '@/shell/menu';

/**
 * Asks for a permission at the level FULL: `full('finance:view')` gives `{ permission:
 * 'finance:view', minimum: 'FULL' }`. The level sets apart entries that share one permission. 'My
 * fees' and 'Finance' both name 'finance:view', but only 'Finance' has the minimum, and it has
 * neither `roles` nor `hiddenFrom` beside it. 'Gradebook' and 'Mark corrections' differ in the
 * same way over 'gradebook:view'. Writing `permission` alone in place of this helper therefore
 * changes the condition, not just the style. Without `as const` the minimum would widen to
 * `string` and lose its literal type.
 */
const full = (permission: PermissionKey) => ({ permission, minimum: 'FULL' }) as const;

/**
 * Hides an entry from pupils and parents, and from no other role: TUTOR and FAMILY are not in the
 * list, so for them an entry depends on its other conditions. It fills the key `hiddenFrom`, and a
 * spread replaces that key instead of adding to it. An entry that must be hidden from more roles
 * therefore writes its whole list, as 'Classes' does with STUDENT, PARENT, DEPARTMENT_HEAD and
 * ALUMNI_COORDINATOR. The entries that spread this share one array, so changing it in place would
 * change them all. `satisfies` checks the names against `Role` and keeps them from widening to
 * `string`.
 */
const staffOnly = { hiddenFrom: ['STUDENT', 'PARENT'] } satisfies { hiddenFrom: Role[] };

/** A pupil's own page, which a parent sees on the child's. */
const ownPage = (label: string, labelKey: NavKey, href: string, permission: PermissionKey): NavItem => ({
  label,
  labelKey,
  href,
  permission,
  roles: ['STUDENT'],
});

/** Every place of the app for those who belong to a school, tutors and tutoring families included. */
export const SCHOOL_NAV: readonly NavSection[] = [
  {
    title: null,
    items: [
      {
        label: 'Dashboard',
        labelKey: 'nav.dashboard',
        href: '/',
        hiddenFrom: ['PARENT', 'DEPARTMENT_HEAD', 'TUTOR', 'FAMILY'],
      },
      { label: 'Tutors', labelKey: 'nav.tutoring', href: '/tutoring', roles: ['PARENT', 'FAMILY'] },
      { label: 'My teaching', labelKey: 'nav.teaching', href: '/tutor', roles: ['TUTOR'] },
      {
        label: 'My children',
        labelKey: 'nav.myChildren',
        href: '/portal',
        permission: 'student:view',
        roles: ['PARENT'],
      },
      { label: 'My department', href: '/department', permission: 'lms:manage', roles: ['DEPARTMENT_HEAD'] },
      {
        label: 'Stream choice',
        labelKey: 'nav.streamChoice',
        href: '/portal/me/stream',
        permission: 'student:view',
        roles: ['PARENT'],
        requires: 'streamChoiceOpen',
      },
    ],
  },
  {
    title: 'Me',
    titleKey: 'nav.sectionMe',
    items: [
      ownPage('My subjects', 'nav.subjects', '/portal/me/courses', 'student:view'),
      ownPage('My homework', 'nav.homework', '/portal/me/work', 'student:view'),
      ownPage('My timetable', 'nav.timetable', '/portal/me/timetable', 'timetable:view'),
      {
        ...ownPage('My stream', 'nav.stream', '/portal/me/stream', 'student:view'),
        requires: 'streamChoiceOpen',
      },
      ownPage('My results', 'nav.results', '/portal/me/results', 'gradebook:view'),
      ownPage('My attendance', 'nav.attendance', '/portal/me/attendance', 'attendance:view'),
      ownPage('My class', 'nav.myClass', '/portal/me/chat', 'student:view'),
      ownPage('My clubs', 'nav.clubs', '/portal/me/clubs', 'student:view'),
      ownPage('My library', 'nav.library', '/portal/me/library', 'library:view'),
      {
        label: 'Exam practice',
        labelKey: 'nav.examPractice',
        href: '/exam-practice',
        roles: ['STUDENT', 'PARENT', 'TEACHER'],
      },
      ownPage('My behaviour', 'nav.behaviour', '/portal/me/behaviour', 'student:view'),
    ],
  },
  {
    title: 'School',
    titleKey: 'nav.sectionSchool',
    items: [
      { label: 'Students', href: '/students', permission: 'student:view', ...staffOnly },
      { label: 'Class placement', href: '/students/placement', ...full('student:update'), ...staffOnly },
      { label: 'Guardians', href: '/students/guardians', ...full('guardian:view'), ...staffOnly },
      {
        label: 'Classes',
        href: '/academic/classes',
        permission: 'academic:view',
        hiddenFrom: ['STUDENT', 'PARENT', 'DEPARTMENT_HEAD', 'ALUMNI_COORDINATOR'],
      },
      {
        label: 'Timetable',
        labelKey: 'nav.schoolTimetable',
        href: '/timetable',
        permission: 'timetable:view',
        ...staffOnly,
      },
      { label: 'The school day', href: '/timetable/setup', ...full('timetable:manage'), ...staffOnly },
      { label: 'Teaching', href: '/timetable/teaching', ...full('timetable:manage'), ...staffOnly },
      { label: 'Admissions', href: '/admissions', permission: 'admission:view', ...staffOnly },
    ],
  },
  {
    title: 'The day',
    titleKey: 'nav.sectionDay',
    items: [
      { label: 'Attendance', href: '/attendance', permission: 'attendance:view', ...staffOnly },
      { label: 'The gate', href: '/attendance/gate', ...full('biometric:view') },
      { label: 'Fingerprint desk', href: '/attendance/desk', ...full('biometric:create') },
      { label: 'Password desk', href: '/password-desk', ...full('credential:update') },
      { label: 'ID cards', href: '/id-cards', permission: 'id_card:view' },
      {
        label: 'My fees',
        labelKey: 'nav.fees',
        href: '/fees',
        permission: 'finance:view',
        roles: ['STUDENT', 'PARENT'],
      },
      {
        label: 'Mark queries',
        href: '/gradebook/appeals',
        permission: 'gradebook:update',
        roles: ['TEACHER'],
      },
      { label: 'Mark corrections', href: '/gradebook/corrections', ...full('gradebook:view'), ...staffOnly },
      { label: 'Online exams', labelKey: 'nav.onlineExams', href: '/online-exams', requires: 'onlineExams' },
      { label: 'Gradebook', href: '/gradebook', permission: 'gradebook:view', ...staffOnly },
      { label: 'Term summaries', href: '/ai/summaries', ...staffOnly, requires: 'aiSummaries' },
      { label: 'Marks scan', href: '/ai/scan', ...staffOnly, requires: 'aiMarksScan' },
      { label: 'Mark weighting', href: '/gradebook/weighting', permission: 'gradebook:update', ...staffOnly },
      { label: 'Assessments', href: '/assessments', permission: 'assessment:view', ...staffOnly },
      { label: 'Grading', href: '/assessments/grading', ...full('assessment:view'), ...staffOnly },
      { label: 'Results', href: '/results', permission: 'gradebook:view', ...staffOnly },
      {
        label: 'Courses',
        href: '/learning',
        permission: 'lms:view',
        hiddenFrom: ['STUDENT', 'PARENT', 'DEPARTMENT_HEAD'],
      },
      { label: 'Subject syllabus', href: '/learning/curriculum', permission: 'lms:view', ...staffOnly },
      { label: 'Behaviour', href: '/wellbeing/behaviour', permission: 'discipline:view', ...staffOnly },
    ],
  },
  {
    title: 'Money',
    items: [
      { label: 'Finance', href: '/finance', ...full('finance:view') },
      { label: 'Paid & unpaid', href: '/finance/students', ...full('finance:view') },
      { label: 'Payments', href: '/finance/payments', ...full('finance:view') },
      { label: 'Fee setup', href: '/finance/fees', ...full('finance:create') },
      { label: 'Extra payments', href: '/finance/charges', ...full('finance:create') },
      { label: 'Invoices', href: '/finance/invoices', ...full('finance:view') },
      { label: 'Bank SMS verification', href: '/finance/payment-automation', ...full('finance:approve') },
      { label: 'Refunds', href: '/finance/refunds', ...full('finance:view') },
      { label: 'Financial reports', href: '/finance/reports', ...full('finance:export') },
    ],
  },
  {
    title: 'Communication',
    titleKey: 'nav.sectionCommunication',
    items: [
      {
        label: 'Announcements',
        labelKey: 'nav.announcements',
        href: '/announcements',
        permission: 'communication:view',
      },
      { label: 'Messages', labelKey: 'nav.messages', href: '/messages', hiddenFrom: ['TUTOR', 'FAMILY'] },
      { label: 'Website', href: '/website', permission: 'cms:view' },
    ],
  },
  {
    title: 'Around the school',
    titleKey: 'nav.sectionAround',
    items: [
      { label: 'Library', href: '/library', permission: 'library:view', ...staffOnly },
      { label: 'Library rules', href: '/library/policy', ...full('library:manage'), ...staffOnly },
      { label: 'Transport', href: '/transport', ...full('transport:view') },
      { label: 'Bus runs', href: '/transport/runs', ...full('transport:view') },
      { label: 'Clinic', href: '/wellbeing/health', ...full('health:view') },
      { label: 'Boarding', href: '/wellbeing/boarding', ...full('hostel:view') },
      {
        label: 'Elections',
        labelKey: 'nav.elections',
        href: '/elections',
        permission: 'election:view',
        hiddenFrom: ['PARENT'],
      },
      { label: 'Clubs', href: '/operations/clubs', permission: 'club:view', ...staffOnly },
      { label: 'Store & assets', href: '/operations/stock', permission: 'inventory:view' },
      { label: 'Alumni', href: '/operations/alumni', ...full('alumni:view') },
    ],
  },
  {
    title: 'People',
    items: [
      { label: 'Accounts', href: '/people', permission: 'user:view' },
      { label: 'Staff', href: '/staff', ...full('staff:view') },
      { label: 'Leave requests', href: '/staff/leave', permission: 'staff:view' },
      { label: 'Payroll', href: '/staff/payroll', ...full('payroll:view') },
      { label: 'Hand over an account', href: '/handover', ...full('staff:manage') },
      { label: 'My leave', href: '/staff/my-leave', hiddenFrom: ['STUDENT', 'PARENT', 'TUTOR', 'FAMILY'] },
      {
        label: 'My payslips',
        href: '/staff/my-payslips',
        hiddenFrom: ['STUDENT', 'PARENT', 'TUTOR', 'FAMILY'],
      },
    ],
  },
  {
    title: 'Setup',
    items: [
      { label: 'School setup', href: '/setup', ...full('school:update'), ...staffOnly },
      { label: 'Official documents', href: '/setup/documents', ...full('document:manage'), ...staffOnly },
      { label: 'Campuses', href: '/academic/campuses', permission: 'branch:view', ...staffOnly },
      {
        label: 'Academic years',
        href: '/academic/years',
        ...full('academic:view'),
        hiddenFrom: ['STUDENT', 'PARENT', 'TRANSPORT_MANAGER', 'HOSTEL_WARDEN'],
      },
      {
        label: 'Curriculum',
        href: '/academic/curriculum',
        ...full('curriculum:view'),
        hiddenFrom: ['STUDENT', 'PARENT', 'DEPARTMENT_HEAD'],
      },
      { label: 'Departments', href: '/academic/departments', ...full('academic:update'), ...staffOnly },
      { label: 'Streams', href: '/academic/streams', ...full('student:update'), ...staffOnly },
      { label: 'Audit trail', href: '/audit', permission: 'audit:view', ...staffOnly },
      {
        label: 'AI settings',
        href: '/ai/settings',
        permission: 'settings:view',
        ...staffOnly,
        requires: 'aiSettings',
      },
    ],
  },
  {
    title: 'You',
    titleKey: 'nav.sectionYou',
    items: [
      { label: 'Notifications', labelKey: 'nav.notifications', href: '/notifications' },
      { label: 'Requests', labelKey: 'nav.requests', href: '/requests', hiddenFrom: ['TUTOR', 'FAMILY'] },
      { label: 'Settings', labelKey: 'nav.settings', href: '/settings' },
    ],
  },
];

/**
 * Builds an entry that asks for 'platform:view' at no minimum level. `platformPage('Schools',
 * '/platform/schools')` gives that label and address with the permission, and no `labelKey`, so
 * the label is the only wording the entry has. The overview, the notifications and the settings
 * below are written out by hand because they ask for no permission; passing them through this
 * helper would tie them to one.
 */
const platformPage = (label: string, href: string): NavItem => ({ label, href, permission: 'platform:view' });

/** The places of the service's own operators. */
export const PLATFORM_NAV: readonly NavSection[] = [
  { title: null, items: [{ label: 'Overview', href: '/platform' }] },
  {
    title: 'Tenants',
    items: [
      platformPage('Schools', '/platform/schools'),
      platformPage('Bank SMS', '/platform/payment-automation'),
      platformPage('AI', '/platform/ai'),
      platformPage('Tutoring', '/platform/tutoring'),
      platformPage('Website', '/platform/website'),
      platformPage('Email & newsletter', '/platform/email'),
      platformPage('Site health', '/platform/site-health'),
    ],
  },
  {
    title: 'You',
    items: [
      { label: 'Notifications', href: '/notifications' },
      { label: 'Settings', href: '/settings' },
    ],
  },
];
