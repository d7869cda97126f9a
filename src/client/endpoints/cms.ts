import { api, path, sendFile, uploadHeaders, type Form, type FormFile, type Query } from '../adapter';
import { exchange, isSuccess } from '../exchange';
import { WEB_URL } from '../server';

async function refreshPublicSite(school: string): Promise<boolean> {
  try {
    const answer = await exchange(`${WEB_URL}/api/revalidate`, {
      method: 'POST',
      headers: { 'content-type': 'application/json', ...uploadHeaders() },
      body: JSON.stringify({ school }),
    });
    return isSuccess(answer);
  } catch {
    return false;
  }
}

/** The school's public website. */
export const cms = {
  settings: <T>() => api.get<T>('/cms/settings'),

  domains: <T>() => api.get<T>('/cms/domains'),
  addDomain: <T>(hostname: string) => api.post<T>('/cms/domains', { hostname }),
  checkDomain: <T>(id: string) => api.post<T>(path`/cms/domains/${id}/check`),
  makeDomainPrimary: <T>(id: string, reason: string) =>
    api.post<T>(path`/cms/domains/${id}/primary`, {}, { reason }),
  removeDomain: <T>(id: string, reason: string) => api.delete<T>(path`/cms/domains/${id}`, { reason }),

  media: <T>(filter?: Query) => api.get<T>('/files/library', { query: filter }),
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

  pages: <T>(status?: string) => api.get<T>('/cms/pages', { query: { status } }),
  page: <T>(id: string) => api.get<T>(path`/cms/pages/${id}`),
  createPage: <T>(body: Form<'createSitePage'>) => api.post<T>('/cms/pages', body),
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

  albums: <T>(status?: string) => api.get<T>('/cms/albums', { query: { status } }),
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

  messages: <T>(status?: string) => api.get<T>('/cms/messages', { query: { status } }),
  handleMessage: <T>(id: string, body: Form<'handleContactMessage'>) =>
    api.patch<T>(path`/cms/messages/${id}`, body),
};
