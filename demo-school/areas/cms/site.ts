import { publishSiteSchema, siteSettingsSchema } from '@/schemas';
import { change, type Area } from '../../area';
import { websiteOf } from '../../data/website';

/** The site as a whole, and what else stands on it. */
const site: Area = school => {
  const { get, patch, post } = school;
  const { settings, albums, posts, messages } = websiteOf(school);

  get('/cms/settings', { can: 'cms:view' }, () => settings);
  patch('/cms/settings', { can: 'cms:update', body: siteSettingsSchema }, ({ body }) =>
    change(settings, body),
  );
  post('/cms/publish', { can: 'cms:update', body: publishSiteSchema, reason: true }, ({ body }) => {
    settings.isPublished = body.isPublished;
  });

  get('/cms/albums', { can: 'cms:view' }, () => ({ items: albums }));
  get('/cms/posts', { can: 'cms:view' }, () => ({ items: posts }));
  get('/cms/messages', { can: 'cms:view' }, () => ({
    items: messages,
    unread: messages.filter(({ status }) => status === 'NEW').length,
  }));
};

export default site;
