import type { InfiniteData, QueryClient } from '@tanstack/react-query';
import type { AnnouncementCategory, AnnouncementStatus, NotificationPriority } from '@/domain';
import type { Locale, Translate } from '@/i18n/app';
import { hasText } from '@/i18n/catalogues';
import { humanise, listed } from '@/ui/words';

export interface Announcement {
  id: string;
  status: AnnouncementStatus;
  readByMe?: boolean;
  title: string;
  titleAmharic?: string | null;
  body: string;
  priority: NotificationPriority;
  category: AnnouncementCategory;
  from?: { name?: string | null; jobTitle?: string | null; role?: string | null } | null;
  publishedAt?: string | null;
  createdAt: string;
  /** Nobody in particular means the whole school. */
  audienceRoles: string[];
  audienceNames?: { grades?: string[]; sections?: string[] } | null;
  requiresAcknowledgement?: boolean;
}

export type Notices = { items: Announcement[] };

/** The school counts a notice as read once it has been fetched. The list, which may wait in its tab, does so at once. */
export function markRead(cache: QueryClient, id: string) {
  const isNew = (notice: Announcement) => notice.id === id && !notice.readByMe;
  const hasNew = ({ items }: Notices) => items.some(isNew);
  const withRead = ({ items }: Notices) => ({
    items: items.map(notice => (isNew(notice) ? { ...notice, readByMe: true } : notice)),
  });
  cache.setQueriesData<Notices | InfiniteData<Notices>>({ queryKey: ['notices'] }, known => {
    if (!known) return undefined;
    if ('items' in known) return hasNew(known) ? withRead(known) : undefined;
    return known.pages.some(hasNew) ? { ...known, pages: known.pages.map(withRead) } : undefined;
  });
}

export const isUrgent = ({ priority }: Announcement) => priority === 'HIGH' || priority === 'CRITICAL';

export const titleIn = (
  locale: Locale,
  { title, titleAmharic }: Pick<Announcement, 'title' | 'titleAmharic'>,
) => (locale === 'am' && titleAmharic) || title;

export const senderOf = ({ from }: Announcement, t: Translate) => from?.name || t('notices.office');

/** What a role is called here; one without a name of its own is written out as a word. */
const roleName = (role: string, group: 'post' | 'role', t: Translate) => {
  const key = `notices.${group}.${role}`;
  return hasText('app', key) ? t(key) : humanise(role);
};

export const postOf = ({ from }: Announcement, t: Translate) =>
  from?.jobTitle || (from?.role ? roleName(from.role, 'post', t) : null);

export function audienceOf({ audienceRoles, audienceNames }: Announcement, t: Translate): string {
  const roles = listed(audienceRoles.map(role => roleName(role, 'role', t))) || t('notices.everyone');
  const classes = listed([...(audienceNames?.grades ?? []), ...(audienceNames?.sections ?? [])]);
  return `${t('notices.to')} ${roles}${classes && ` · ${classes}`}`;
}

/** Whether somebody who looks for these words means this notice. */
export function isSought({ title, titleAmharic, body, from }: Announcement, search: string): boolean {
  const needle = search.trim().toLowerCase();
  return [title, titleAmharic, body, from?.name].some(text => (text ?? '').toLowerCase().includes(needle));
}
