/*
 * Keeps the website's menu links, which may point to one of its pages or to an external address.
 * Routes change the stored links in place, and describe adds the page's details when answering.
 */
import { randomUUID } from 'node:crypto';
import { menuItemSchema, reorderMenuSchema } from '@/schemas';
import { fields, find, type Area } from '../../area';
import { websiteOf, type StoredLink } from '../../data/website';

/** The links at the top and the foot of the website. */
const menu: Area = school => {
  const { get, post, patch, remove } = school;
  const { menu, pages } = websiteOf(school);
  const linkWith = (id: string) => find(menu, id, 'link');
  const describe = (link: StoredLink) => {
    // Slug and status are read from the page at each answer, so a link follows later changes to
    // its page. A link without a matching page gets null.
    const page = pages.find(({ id }) => id === link.pageId);
    return { ...link, page: page ? { slug: page.slug, status: page.status } : null };
  };

  get('/cms/menu', { query: fields('location'), can: 'cms:view' }, ({ query }) => ({
    items: menu.filter(({ location }) => !query.location || location === query.location).map(describe),
  }));
  const written = { body: menuItemSchema };
  post('/cms/menu', { can: 'cms:update', ...written }, ({ body }) => {
    const { pageId = null, externalUrl = null, parentId = null } = body;
    // The defaults come after the body, so missing values end up as null.
    const link = { ...body, id: randomUUID(), pageId, externalUrl, parentId };
    menu.push(link);
    return describe(link);
  });
  patch('/cms/menu/:id', { can: 'cms:update', ...written }, ({ params, body }) =>
    describe(Object.assign(linkWith(params.id), body)),
  );
  post('/cms/menu/reorder', { can: 'cms:update', body: reorderMenuSchema }, ({ body }) => {
    // Sets sortOrder alone; the links keep their places in the array.
    for (const { id, sortOrder } of body.items) linkWith(id).sortOrder = sortOrder;
  });
  remove('/cms/menu/:id', { can: 'cms:delete', reason: true }, ({ params }) => {
    menu.splice(menu.indexOf(linkWith(params.id)), 1);
  });
};

export default menu;
