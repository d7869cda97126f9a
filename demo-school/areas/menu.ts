/*
 * Answers one search over pages, notices, books and pupils, in groups of that order. Notices and
 * books are fetched through ask from the routes that serve them, while pages come from the menu
 * for the person's roles and pupils straight from the records. All are then filtered by the same
 * text, cut to the limit and dropped if empty.
 */
import { navigationFor } from '@/shell/menu';
import { fields, find, matches, may, type Area } from '../area';
import { fullName } from '../data/people';
import type { Pupil } from '../data/pupils';

/** What people call a page that goes by another name in the menu. */
const OTHER_WORDS: Readonly<Record<string, string>> = {
  '/attendance': 'register roll absent late',
  '/fees': 'pay bank receipt birr money',
  '/gradebook': 'marks scores tests',
  '/portal/me/results': 'marks grades report card',
  '/settings': 'password photo dark appearance',
  '/staff/my-leave': 'holiday sick day off',
  '/staff/my-payslips': 'salary money',
};

/** What the app’s menu and its search ask the school. */
const menu: Area = ({ records, get }) => {
  // Names the section of a pupil, or the grade if no section is found.
  const placeOf = ({ sectionId, gradeId }: Pupil) =>
    records.sections.find(({ id }) => id === sectionId)?.name ?? find(records.grades, gradeId).name;

  get('/me/search', { query: fields('q', 'limit') }, async ({ account, query, ask }) => {
    const contains = (...texts: (string | undefined)[]) => matches(query.q, ...texts);
    // An answer that is missing or has no items counts as an empty list, so that group just drops
    // out.
    const listOf = async (path: string): Promise<{ id: string; title: string; author?: string }[]> =>
      (await ask(path))?.items ?? [];
    // The two requests do not need each other, so they run side by side.
    const [notices, books] = await Promise.all([
      listOf('/communication/announcements?status=PUBLISHED'),
      listOf('/library/catalogue'),
    ]);
    // Without full rights to view students the list is empty, and the group of students vanishes
    // from the answer.
    const pupils = may(account, 'student:view', 'FULL') ? records.pupils : [];

    const groups = [
      {
        kind: 'page',
        label: 'Pages',
        items: navigationFor(account.roles, account.isPlatformUser)
          .flatMap(({ items }) => items)
          .filter(({ label, href, detail }) => contains(label, detail, OTHER_WORDS[href]))
          .map(({ label, href }) => ({ id: href, title: label, subtitle: '', href })),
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
            subtitle: `${placeOf(pupil)} · ${pupil.studentNumber}`,
            href: `/students/${pupil.id}`,
          })),
      },
    ];
    // A missing limit, text that is no number and 0 all fall back to 5. The limit holds for each
    // group, so four full groups give up to 20 results.
    const limit = Number(query.limit) || 5;
    return {
      groups: groups
        .map(group => ({ ...group, items: group.items.slice(0, limit) }))
        .filter(({ items }) => items.length > 0),
    };
  });
};

export default menu;
