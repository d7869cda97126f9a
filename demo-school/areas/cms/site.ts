/*
 * Reads and changes the settings of the website and switches the whole site on or off. All three
 * routes share one object, so the next reading of the settings shows the switch as well.
 */
import { publishSiteSchema, siteSettingsSchema } from '@/schemas';
import { change, type Area } from '../../area';
import { websiteOf } from '../../data/website';

/** The site as a whole. */
const site: Area = school => {
  const { get, patch, post } = school;
  const { settings } = websiteOf(school);

  get('/cms/settings', { can: 'cms:view' }, () => settings);
  patch('/cms/settings', { can: 'cms:update', body: siteSettingsSchema }, ({ body }) =>
    change(settings, body),
  );
  post('/cms/publish', { can: 'cms:update', body: publishSiteSchema, reason: true }, ({ body }) => {
    settings.isPublished = body.isPublished;
  });
};

export default site;
