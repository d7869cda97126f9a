/*
 * Tests which places navigationFor offers for given roles, switches and children, and how
 * featureOf marks a path. Most cases go through the hrefs helper, which flattens the sections into
 * one list in menu order. The last two tests read the menu tables directly, to hold them against
 * the English texts and the marks.
 */
import { describe, expect, it } from 'vitest';
import { isPlatformRole, Role } from '@/domain';
import english from '@/i18n/texts/web/en.json';
import { featureOf, navigationFor, type MenuFlags } from '@/shell/menu';
import { PLATFORM_NAV, SCHOOL_NAV } from '@/shell/menuTables';

/**
 * With every switch on, a page absent from a result is absent because of the roles.
 */
const ALL_ON: MenuFlags = {
  aiSummaries: true,
  aiMarksScan: true,
  aiSettings: true,
  onlineExams: true,
  streamChoiceOpen: true,
};

const hrefs = (roles: string[], flags?: MenuFlags, isPlatformUser = false) =>
  navigationFor(roles, isPlatformUser, flags).flatMap(({ items }) => items.map(({ href }) => href));

describe('the menu of an account', () => {
  // With no role held, hiddenFrom can exclude nothing, and an item that asks for roles is refused.
  it('has what anybody may use when no role grants anything', () => {
    const labels = navigationFor([], false, ALL_ON).map(({ title, items }) => [
      title,
      items.map(i => i.label),
    ]);
    expect(labels).toEqual([
      [null, ['Dashboard']],
      ['The day', ['Online exams', 'Term summaries', 'Marks scan']],
      ['Communication', ['Messages']],
      ['People', ['My leave', 'My payslips']],
      ['You', ['Notifications', 'Requests', 'Settings']],
    ]);
  });

  it.each<[who: string, roles: string[], offered: string[], hidden: string[]]>([
    [
      'a teacher',
      ['TEACHER'],
      ['/', '/attendance', '/gradebook', '/gradebook/appeals'],
      ['/finance', '/staff'],
    ],
    [
      'a finance officer',
      ['FINANCE_OFFICER'],
      ['/finance', '/finance/fees'],
      ['/gradebook/appeals', '/portal'],
    ],
    [
      'a student',
      ['STUDENT'],
      ['/portal/me/results', '/fees', '/elections'],
      ['/results', '/staff/my-leave'],
    ],
    ['a tutor', ['TUTOR'], ['/tutor', '/settings'], ['/', '/messages', '/requests', '/tutoring']],
    // The family's pages take the place of those that a colleague without children at the school has.
    [
      'a teacher who is a parent',
      ['TEACHER', 'PARENT'],
      ['/portal', '/fees', '/tutoring', '/gradebook/appeals', '/exam-practice'],
      ['/', '/attendance', '/gradebook', '/results', '/learning', '/ai/summaries', '/staff/my-leave'],
    ],
  ])('suits %s', (_who, roles, offered, hidden) => {
    const menu = hrefs(roles, ALL_ON);
    // arrayContaining allows further places, so a new menu item doesn't break these cases.
    expect(menu).toEqual(expect.arrayContaining(offered));
    // Comparing the filtered list with an empty one makes a failure name the places that should be
    // hidden.
    expect(menu.filter(href => hidden.includes(href))).toEqual([]);
  });

  it.each([
    ['/staff/payroll', 'SCHOOL_OWNER HR_MANAGER'],
    ['/attendance', 'SCHOOL_OWNER SCHOOL_ADMIN BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL TEACHER'],
    [
      '/attendance/gate',
      'SCHOOL_OWNER SCHOOL_ADMIN BRANCH_ADMIN PRINCIPAL VICE_PRINCIPAL REGISTRAR IT_ADMIN',
    ],
    ['/learning/curriculum', 'SCHOOL_OWNER SCHOOL_ADMIN PRINCIPAL VICE_PRINCIPAL DEPARTMENT_HEAD TEACHER'],
    ['/wellbeing/health', 'SCHOOL_OWNER SCHOOL_ADMIN PRINCIPAL NURSE'],
    ['/wellbeing/behaviour', 'SCHOOL_OWNER SCHOOL_ADMIN PRINCIPAL VICE_PRINCIPAL TEACHER COUNSELOR'],
    ['/finance/payments', 'SCHOOL_OWNER SCHOOL_ADMIN BRANCH_ADMIN FINANCE_OFFICER'],
    ['/people', 'SCHOOL_OWNER SCHOOL_ADMIN HR_MANAGER IT_ADMIN'],
    ['/password-desk', 'SCHOOL_OWNER SCHOOL_ADMIN PRINCIPAL REGISTRAR'],
    ['/audit', 'SCHOOL_OWNER SCHOOL_ADMIN BRANCH_ADMIN PRINCIPAL IT_ADMIN'],
    ['/transport', 'SCHOOL_OWNER SCHOOL_ADMIN PRINCIPAL TRANSPORT_MANAGER'],
    ['/elections', 'SCHOOL_OWNER SCHOOL_ADMIN PRINCIPAL VICE_PRINCIPAL TEACHER STUDENT'],
    ['/operations/clubs', 'SCHOOL_OWNER SCHOOL_ADMIN PRINCIPAL TEACHER'],
    ['/setup', 'SCHOOL_OWNER SCHOOL_ADMIN'],
    ['/fees', 'STUDENT PARENT'],
  ])('leads to %s only %s', (href, roles) => {
    // Tries each role alone, with isPlatformRole choosing between the operators' table and the
    // school's. Roles left out of the expected text are thereby shown not to get the page.
    const led = Object.values(Role).filter(role =>
      hrefs([role], ALL_ON, isPlatformRole(role)).includes(href),
    );
    // The join follows the order of Role's values, so the expected text must list its roles in
    // that order: '/fees' gives 'STUDENT PARENT', not the reverse.
    expect(led.join(' ')).toBe(roles);
  });

  it('asks for a full grant where a limited one is not enough', () => {
    // Teachers see the gradebook of their own classes only.
    expect(hrefs(['TEACHER'])).toContain('/gradebook');
    expect(hrefs(['TEACHER'])).not.toContain('/gradebook/corrections');
    expect(hrefs(['PRINCIPAL'])).toContain('/gradebook/corrections');
  });

  it('offers a switched page only when the switch is on for certain', () => {
    // The cast lets values past the type that a loosely typed answer could hold. navigationFor
    // compares with `=== true`, so 'true' and 1 count as off.
    const pageWith = (streamChoiceOpen: unknown) =>
      hrefs(['STUDENT'], { streamChoiceOpen } as MenuFlags).includes('/portal/me/stream');
    expect([true, 'true', 1, null, undefined].map(pageWith)).toEqual([true, false, false, false, false]);
  });

  it('puts the children right after their own page, in the order given', () => {
    const child = (id: string, firstName: string) => ({
      id,
      firstName,
      fullName: `${firstName} Abebe`,
      photoUrl: null,
    });
    // The ids run 2, 1 so that any sorting by id would show.
    const children = [child('2', 'Sara'), child('1', 'Dawit')];
    // The children are spliced in behind the item whose href is '/portal'. Each is labelled with
    // the first name, while person carries the full one.
    const [first] = navigationFor(['PARENT'], false, { children });
    expect(first.items.map(({ label, href, person }) => [label, href, person?.name])).toEqual([
      ['Tutors', '/tutoring', undefined],
      ['My children', '/portal', undefined],
      ['Sara', '/portal/2', 'Sara Abebe'],
      ['Dawit', '/portal/1', 'Dawit Abebe'],
    ]);
    // Without flags the list of children defaults to empty.
    expect(hrefs(['PARENT'])).not.toContain('/portal/2');
  });

  it('is the operators’ own for them, whatever roles they hold at a school', () => {
    // The platform flag swaps the whole table, so TEACHER brings in no school page, and the
    // operator pages that need a grant stay out.
    expect(hrefs(['TEACHER'], ALL_ON, true)).toEqual(['/platform', '/notifications', '/settings']);
    expect(hrefs(['PLATFORM_SUPER_ADMIN'], {}, true)).toContain('/platform/schools');
  });
});

it('says the same in English with and without a translation', () => {
  const texts: Record<string, string> = english.nav;
  // Section titles and item labels are checked alike; entries without a key are skipped in the
  // loop below.
  const keyed = [...SCHOOL_NAV, ...PLATFORM_NAV].flatMap(({ title, titleKey, items }) => [
    { text: title, key: titleKey },
    ...items.map(({ label, labelKey }) => ({ text: label, key: labelKey })),
  ]);
  // Keys carry the 'nav.' prefix but english.nav is already the inner object, so 'nav.settings' is
  // looked up as 'settings'. A key with no text gives undefined and fails.
  for (const { text, key } of keyed) if (key) expect(texts[key.slice('nav.'.length)]).toBe(text);
});

it('marks every place of the menu, a child’s page and any other path', () => {
  const places = [...SCHOOL_NAV, ...PLATFORM_NAV].flatMap(({ items }) => items.map(({ href }) => href));
  const unmarked = { icon: 'grid', hue: 'slate' };
  // JSON.stringify drops an undefined detail, so a place that has the fallback's icon and hue and
  // no detail is caught here. The comparison relies on icon coming before hue in both objects.
  expect(places.filter(href => JSON.stringify(featureOf(href)) === JSON.stringify(unmarked))).toEqual([]);
  expect(featureOf('/portal/me')).toEqual({ icon: 'user', hue: 'violet' });
  // Paths are matched exactly, so a trailing slash or a query misses the entry for '/attendance'.
  // 'constructor' would find an inherited member on a plain object; a Map has no such keys.
  expect([featureOf('/attendance/'), featureOf('/attendance?day=1'), featureOf('constructor')]).toEqual([
    unmarked,
    unmarked,
    unmarked,
  ]);
});
