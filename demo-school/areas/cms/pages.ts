/*
 * Serves the pages of the website to the office, from listing and writing to publishing, restoring
 * and deleting. The routes share one array of pages and change its objects in place. Publishing
 * puts a copy of the text among the revisions of the page, and restoring lays such a copy back
 * over it. A page counts as a new version when updatedAt moves, so the routes that change an
 * existing page end by touching it.
 */
import { randomUUID } from 'node:crypto';
import { createSitePageSchema, publishContentSchema, updateSitePageSchema } from '@/schemas';
import { change, fields, find, refuse, type Area } from '../../area';
import { websiteOf, type StoredPage } from '../../data/website';

/** The pages of the website. What is published is kept, so that it can be brought back. */
const pages: Area = school => {
  const { now, get, post, patch, remove } = school;
  const { pages } = websiteOf(school);
  const pageWith = (id: string) => find(pages, id, 'page');
  const touch = (page: StoredPage) => {
    // Two changes within a millisecond are two versions.
    const last = Date.parse(page.updatedAt);
    // With the last stamp at 10:00:00.500 and the clock still there, the new one becomes
    // 10:00:00.501. The stamp also moves forward when the clock has gone back.
    page.updatedAt = new Date(Math.max(now().getTime(), last + 1)).toISOString();
  };
  // Revisions go out newest first and without their content. The map makes a new array, so
  // reversing it leaves the stored order alone.
  const describe = (page: StoredPage) => ({
    ...page,
    revisions: page.revisions.map(({ content: _, ...revision }) => revision).reverse(),
  });
  // The page being edited is passed as own, so that it may keep its address.
  const checkAddress = (slug: string, own?: StoredPage) => {
    if (!slug) refuse('VALIDATION_FAILED', 'Use lower-case words separated by hyphens, such as about-us');
    if (pages.some(page => page.slug === slug && page !== own)) {
      refuse('CONFLICT', `Another page has the address /${slug}.`);
    }
  };
  // One pass sets the flag everywhere, which leaves a single home page. The page must be in the
  // list already, or no page would be home.
  const moveHomeTo = (home: StoredPage) => {
    for (const page of pages) page.isHome = page === home;
  };

  get('/cms/pages', { query: fields('status'), can: 'cms:view' }, ({ query }) => ({
    items: pages
      .filter(({ status }) => !query.status || status === query.status)
      .map(({ id, title, slug, status, isHome, viewCount, updatedAt }) => ({
        ...{ id, title, slug, status, isHome, viewCount, updatedAt },
      })),
  }));

  get('/cms/pages/:id', { can: 'cms:view' }, ({ params }) => describe(pageWith(params.id)));

  post('/cms/pages', { can: 'cms:create', body: createSitePageSchema }, ({ body }) => {
    checkAddress(body.slug);
    const page: StoredPage = {
      id: randomUUID(),
      title: body.title,
      slug: body.slug,
      status: 'DRAFT',
      isHome: false,
      viewCount: 0,
      updatedAt: now().toISOString(),
      summary: body.summary ?? null,
      metaTitle: body.metaTitle ?? null,
      metaDescription: body.metaDescription ?? null,
      heroFileId: body.heroFileId ?? null,
      noIndex: body.noIndex,
      blocks: body.blocks,
      revisions: [],
    };
    pages.push(page);
    if (body.isHome) moveHomeTo(page);
    return describe(page);
  });

  patch('/cms/pages/:id', { can: 'cms:update', body: updateSitePageSchema }, ({ params, body }) => {
    const page = pageWith(params.id);
    const { title, slug, summary, blocks, heroFileId, noIndex, metaTitle, metaDescription } = body;
    // Checked before anything is written, so that a refused address leaves the page as it was.
    if (slug !== undefined) checkAddress(slug, page);
    change(page, { title, slug, summary, blocks, heroFileId, noIndex, metaTitle, metaDescription });
    // Only true has an effect: the home page changes by naming another one, not by clearing the
    // flag.
    if (body.isHome) moveHomeTo(page);
    touch(page);
    return describe(page);
  });

  post(
    '/cms/pages/:id/status',
    { can: 'cms:update', body: publishContentSchema },
    ({ params, body, account }) => {
      const page = pageWith(params.id);
      page.status = body.status;
      if (body.status === 'PUBLISHED') {
        // Each publishing adds a revision, so a page with two gets version 3. The clone keeps
        // later edits of the blocks out of it.
        page.revisions.push({
          id: randomUUID(),
          version: page.revisions.length + 1,
          createdAt: now().toISOString(),
          authorName: account.displayName,
          note: body.note || null,
          content: structuredClone({ title: page.title, summary: page.summary, blocks: page.blocks }),
        });
      }
      touch(page);
    },
  );

  post('/cms/pages/:id/revisions/:revisionId/restore', { can: 'cms:update' }, ({ params }) => {
    const page = pageWith(params.id);
    const { content } = find(page.revisions, params.revisionId, 'version');
    // Cloned again, so that editing the restored page cannot alter the revision. Title, summary
    // and blocks come back; address, status and home flag stay.
    Object.assign(page, structuredClone(content));
    touch(page);
  });

  remove('/cms/pages/:id', { can: 'cms:delete', reason: true }, ({ params }) => {
    const page = pageWith(params.id);
    if (page.status === 'PUBLISHED') refuse('CONFLICT', 'Take the page off the site first.');
    if (page.isHome) refuse('CONFLICT', 'The site cannot do without its home page.');
    pages.splice(pages.indexOf(page), 1);
  });
};

export default pages;
