import type { SITE_CONTENT_STATUSES } from '@/schemas';
import { api, path, sendFile, uploadHeaders, type Form, type FormFile, type Query } from '../adapter';
import { exchange, isSuccess } from '../exchange';
import { WEB_URL } from '../server';

/** A picture of the school's library. Everybody may see it. */
export interface MediaItem {
  id: string;
  url: string;
  /** A small version. */
  thumbnailUrl?: string | null;
  /** The name of the file that was uploaded. */
  originalName: string;
}

export type SiteContentStatus = (typeof SITE_CONTENT_STATUSES)[number];

/** What the school's website says everywhere, and how it looks. What is missing is not set. */
export interface SiteSettings extends Partial<
  Omit<Form<'siteSettings'>, 'siteTitle' | 'primaryColor' | 'colorScheme' | 'showAdmissions'>
> {
  id: string;
  /** The public site answers. */
  isPublished: boolean;
  siteTitle: string;
  primaryColor: string;
  colorScheme: 'LIGHT' | 'DARK';
  showAdmissions: boolean;
}

/** A section of a page. */
export type PageBlock = Form<'block'>;

/** A page of the website, as lists show it. */
export interface SitePageSummary {
  id: string;
  title: string;
  /** Its address below the site's. */
  slug: string;
  status: SiteContentStatus;
  /** The page at the top of the site. */
  isHome: boolean;
  viewCount: number;
  updatedAt: string;
}

export interface PageRevision {
  id: string;
  version: number;
  createdAt: string;
  authorName: string | null;
  note: string | null;
}

export interface SitePage extends SitePageSummary {
  summary: string | null;
  metaTitle: string | null;
  metaDescription: string | null;
  /** The picture that goes with a shared link. */
  heroFileId: string | null;
  /** Search engines are told to leave it out. */
  noIndex: boolean;
  blocks: PageBlock[];
  /** What was published earlier. */
  revisions: PageRevision[];
}

export interface AlbumSummary {
  id: string;
  title: string;
  coverFileId: string | null;
  itemCount: number;
  status: SiteContentStatus;
}

/** A domain of the school's own, at which its website answers, too. */
export interface CustomDomain {
  id: string;
  hostname: string;
  status: string;
  /** The site's main address. */
  isPrimary: boolean;
  /** An operator of the service set it up, not the school. */
  addedByPlatform: boolean;
  /** What the last check found wrong. */
  lastError: string | null;
  lastCheckedAt: string | null;
  records: DnsRecord[];
}

/** What the school has to enter where it bought the domain. */
export interface DnsRecord {
  type: string;
  host: string;
  value: string;
  /** In seconds. */
  ttl: number;
  /** Otherwise it is only there in case the others don't do. */
  required: boolean;
  /** What it is for, in a line. */
  purpose: string;
}

/** What somebody has sent through the form on the website. */
export interface ContactMessage {
  id: string;
  name: string;
  email?: string | null;
  phone?: string | null;
  subject: string;
  message: string;
  topic: string;
  status: string;
  createdAt: string;
}

/** The website may be asleep, and somebody waits for the button. */
const REBUILD_LIMIT_MS = 10_000;

async function refreshPublicSite(school: string): Promise<boolean> {
  try {
    const init = {
      method: 'POST',
      headers: { 'content-type': 'application/json', ...uploadHeaders() },
      body: JSON.stringify({ school }),
    };
    const answer = await exchange(`${WEB_URL}/api/revalidate`, init, REBUILD_LIMIT_MS);
    return isSuccess(answer);
  } catch {
    return false;
  }
}

/** The school's public website. */
export const cms = {
  settings: () => api.get<SiteSettings>('/cms/settings'),

  domains: <T>() => api.get<T>('/cms/domains'),
  addDomain: <T>(hostname: string) => api.post<T>('/cms/domains', { hostname }),
  checkDomain: <T>(id: string) => api.post<T>(path`/cms/domains/${id}/check`),
  makeDomainPrimary: <T>(id: string, reason: string) =>
    api.post<T>(path`/cms/domains/${id}/primary`, {}, { reason }),
  removeDomain: <T>(id: string, reason: string) => api.delete<T>(path`/cms/domains/${id}`, { reason }),

  /** `total` counts all that match, which may be more than are given. */
  media: (filter?: Query) =>
    api.get<{ items: MediaItem[]; total: number }>('/files/library', { query: filter }),
  uploadMedia: <T>(file: FormFile, purpose = 'website') =>
    sendFile<T>('/files', file, 'The upload failed.', { purpose, entity: 'SitePage', isPublic: 'true' }),
  removeMedia: <T>(id: string) => api.delete<T>(path`/files/${id}`),
  /** Asks the school's public website to build its pages anew. */
  refreshPublicSite,

  updateSettings: <T>(body: Form<'siteSettings'>) => api.patch<T>('/cms/settings', body),
  publishSite: <T>(isPublished: boolean, reason: string) =>
    api.post<T>('/cms/publish', { isPublished, reason }, { reason }),

  menu: <T>(location?: string) => api.get<T>('/cms/menu', { query: { location } }),
  addMenuItem: <T>(body: Form<'menuItem'>) => api.post<T>('/cms/menu', body),
  updateMenuItem: <T>(id: string, body: Form<'menuItem'>) => api.patch<T>(path`/cms/menu/${id}`, body),
  reorderMenu: <T>(items: Form<'reorderMenu'>['items']) => api.post<T>('/cms/menu/reorder', { items }),
  removeMenuItem: <T>(id: string, reason: string) => api.delete<T>(path`/cms/menu/${id}`, { reason }),

  pages: (status?: string) => api.get<{ items: SitePageSummary[] }>('/cms/pages', { query: { status } }),
  page: (id: string) => api.get<SitePage>(path`/cms/pages/${id}`),
  createPage: (body: Form<'createSitePage'>) => api.post<SitePage>('/cms/pages', body),
  updatePage: <T>(id: string, body: Form<'updateSitePage'>) => api.patch<T>(path`/cms/pages/${id}`, body),
  setPageStatus: <T>(id: string, body: Form<'publishContent'>) =>
    api.post<T>(path`/cms/pages/${id}/status`, body),
  revision: <T>(id: string, revisionId: string) => api.get<T>(path`/cms/pages/${id}/revisions/${revisionId}`),
  restoreRevision: <T>(id: string, revisionId: string) =>
    api.post<T>(path`/cms/pages/${id}/revisions/${revisionId}/restore`),
  removePage: <T>(id: string, reason: string) => api.delete<T>(path`/cms/pages/${id}`, { reason }),

  posts: <T>(query?: Query) => api.get<T>('/cms/posts', { query }),
  post: <T>(id: string) => api.get<T>(path`/cms/posts/${id}`),
  createPost: <T>(body: Form<'createSitePost'>) => api.post<T>('/cms/posts', body),
  updatePost: <T>(id: string, body: Form<'updateSitePost'>) => api.patch<T>(path`/cms/posts/${id}`, body),
  setPostStatus: <T>(id: string, body: Form<'publishContent'>) =>
    api.post<T>(path`/cms/posts/${id}/status`, body),
  removePost: <T>(id: string, reason: string) => api.delete<T>(path`/cms/posts/${id}`, { reason }),

  events: <T>(query?: Query) => api.get<T>('/cms/events', { query }),
  event: <T>(id: string) => api.get<T>(path`/cms/events/${id}`),
  createEvent: <T>(body: Form<'createSiteEvent'>) => api.post<T>('/cms/events', body),
  updateEvent: <T>(id: string, body: Form<'updateSiteEvent'>) => api.patch<T>(path`/cms/events/${id}`, body),
  setEventStatus: <T>(id: string, body: Form<'publishContent'>) =>
    api.post<T>(path`/cms/events/${id}/status`, body),
  eventRegistrations: <T>(id: string) => api.get<T>(path`/cms/events/${id}/registrations`),
  removeEvent: <T>(id: string, reason: string) => api.delete<T>(path`/cms/events/${id}`, { reason }),

  albums: (status?: string) => api.get<{ items: AlbumSummary[] }>('/cms/albums', { query: { status } }),
  album: <T>(id: string) => api.get<T>(path`/cms/albums/${id}`),
  createAlbum: <T>(body: Form<'createGalleryAlbum'>) => api.post<T>('/cms/albums', body),
  updateAlbum: <T>(id: string, body: Form<'updateGalleryAlbum'>) =>
    api.patch<T>(path`/cms/albums/${id}`, body),
  addAlbumItems: <T>(id: string, items: Form<'addGalleryItems'>['items']) =>
    api.post<T>(path`/cms/albums/${id}/items`, { items }),
  updateAlbumItem: <T>(albumId: string, id: string, body: Form<'updateGalleryItem'>) =>
    api.patch<T>(path`/cms/albums/${albumId}/items/${id}`, body),
  removeAlbumItem: <T>(albumId: string, id: string, reason: string) =>
    api.delete<T>(path`/cms/albums/${albumId}/items/${id}`, { reason }),
  setAlbumStatus: <T>(id: string, body: Form<'publishContent'>) =>
    api.post<T>(path`/cms/albums/${id}/status`, body),
  removeAlbum: <T>(id: string, reason: string) => api.delete<T>(path`/cms/albums/${id}`, { reason }),

  messages: (status?: string) =>
    api.get<{ items: ContactMessage[]; unread: number }>('/cms/messages', { query: { status } }),
  handleMessage: <T>(id: string, body: Form<'handleContactMessage'>) =>
    api.patch<T>(path`/cms/messages/${id}`, body),
};
