import { grantSatisfies, resolveGrant, type PermissionKey } from '@/domain';
import type { Area } from '../area';
import { fullName } from '../data/people';
import type { Account, Pupil } from '../data/records';
import { childrenOf } from './academic';

/** Pages of the app with the words that people look for them under. */
const PAGES = [
  ['Attendance', '/attendance', 'register roll absent late'],
  ['My attendance', '/portal/me/attendance', 'absent late days'],
  ['Gradebook', '/gradebook', 'marks scores tests'],
  ['Mark corrections', '/gradebook/corrections', 'marks wrong mistake'],
  ['My results', '/portal/me/results', 'marks grades report card'],
  ['Results', '/results', 'marks grades report card'],
  ['My fees', '/fees', 'pay bank receipt birr money'],
  ['Payments', '/finance/payments', 'pay bank receipt birr money'],
  ['Finance', '/finance', 'pay fees birr money'],
  ['Invoices', '/finance/invoices', 'pay fees birr money bill'],
  ['Refunds', '/finance/refunds', 'pay back birr money'],
  ['My leave', '/staff/my-leave', 'holiday sick day off'],
  ['My payslips', '/staff/my-payslips', 'salary pay money'],
  ['Settings', '/settings', 'password photo dark appearance'],
] as const;

/** What the app’s menu and its search ask the school. */
const menu: Area = ({ records, get }) => {
  const may = (account: Account, key: PermissionKey, least?: 'FULL') =>
    grantSatisfies(resolveGrant(account.roles, account.permissionOverrides, key), least);
  const isStaff = ({ personId }: Account) => records.staff.some(({ id }) => id === personId);
  const sectionOf = (pupil: Pupil) => records.sections.find(({ id }) => id === pupil.sectionId)!;

  get('/online-exams/status', ({ account }) => ({
    menu: isStaff(account) || !!childrenOf(records, account).length,
  }));

  get('/ai/settings/status', ({ account }) => ({
    summaries: may(account, 'gradebook:update'),
    marksScan: may(account, 'gradebook:update'),
    settings: may(account, 'settings:view', 'FULL'),
  }));

  get('/me/search', async ({ account, query, ask }) => {
    const text = (query.q ?? '').trim().toLowerCase();
    const contains = (...words: string[]) => words.some(word => word.toLowerCase().includes(text));
    const listOf = async (path: string): Promise<{ id: string; title: string; author?: string }[]> =>
      (await ask(path))?.items ?? [];
    const [notices, books] = await Promise.all([
      listOf('/communication/announcements?status=PUBLISHED'),
      listOf('/library/catalogue'),
    ]);
    const pupils = may(account, 'student:view', 'FULL') ? records.pupils : [];

    const groups = [
      {
        kind: 'page',
        label: 'Pages',
        items: PAGES.filter(([title, , words]) => contains(title, words)).map(([title, href]) => ({
          id: href,
          title,
          subtitle: '',
          href,
        })),
      },
      {
        kind: 'notice',
        label: 'Notices',
        items: notices
          .filter(({ title }) => contains(title))
          .map(({ id, title }) => ({ id, title, subtitle: '', href: `/announcements?open=${id}` })),
      },
      {
        kind: 'book',
        label: 'Library',
        items: books
          .filter(({ title, author = '' }) => contains(title, author))
          .map(({ id, title, author = '' }) => ({
            id,
            title,
            subtitle: author,
            href: `/library/catalogue/${id}`,
          })),
      },
      {
        kind: 'student',
        label: 'Students',
        items: pupils
          .filter(pupil => contains(fullName(pupil), pupil.studentNumber))
          .map(pupil => ({
            id: pupil.id,
            title: fullName(pupil),
            subtitle: `${sectionOf(pupil).name} · ${pupil.studentNumber}`,
            href: `/students/${pupil.id}`,
          })),
      },
    ];
    const limit = Number(query.limit) || 5;
    return {
      groups: groups
        .map(group => ({ ...group, items: group.items.slice(0, limit) }))
        .filter(({ items }) => items.length > 0),
    };
  });
};

export default menu;
