/*
 * Serves the news articles of the website: listing, reading, writing, publishing and deleting
 * them. The routes share one array and change its articles in place. Unlike the pages, articles
 * keep no revisions.
 */
import { randomUUID } from 'node:crypto';
import { createSitePostSchema, publishContentSchema, updateSitePostSchema } from '@/schemas';
import { change, find, refuse, type Area } from '../../area';
import { websiteOf, type StoredPost } from '../../data/website';

/** The news of the website. */
const posts: Area = school => {
  const { now, get, post, patch, remove } = school;
  const { posts } = websiteOf(school);
  const postWith = (id: string) => find(posts, id, 'article');
  // A change without a slug passes undefined, which matches no stored address. The article being
  // edited is passed as own, so that it does not clash with itself.
  const checkAddress = (slug: string | undefined, own?: StoredPost) => {
    if (posts.some(other => other.slug === slug && other !== own)) {
      refuse('CONFLICT', `Another article has the address /news/${slug}.`);
    }
  };

  // The list leaves out the blocks; the route for a single article sends them.
  get('/cms/posts', { can: 'cms:view' }, () => ({ items: posts.map(({ blocks: _, ...listed }) => listed) }));
  get('/cms/posts/:id', { can: 'cms:view' }, ({ params }) => postWith(params.id));

  post('/cms/posts', { can: 'cms:create', body: createSitePostSchema }, ({ body }) => {
    const { title, slug, excerpt = null, category, blocks } = body;
    checkAddress(slug);
    const written: StoredPost = {
      ...{ id: randomUUID(), title, slug, excerpt, category, blocks },
      ...{ status: 'DRAFT', publishedAt: null, viewCount: 0 },
    };
    // New articles go to the front, so the list starts with the latest one written.
    posts.unshift(written);
    return written;
  });
  patch('/cms/posts/:id', { can: 'cms:update', body: updateSitePostSchema }, ({ params, body }) => {
    const { title, slug, excerpt, category, blocks } = body;
    checkAddress(slug, postWith(params.id));
    return change(postWith(params.id), { title, slug, excerpt, category, blocks });
  });
  post('/cms/posts/:id/status', { can: 'cms:update', body: publishContentSchema }, ({ params, body }) => {
    const written = postWith(params.id);
    written.status = body.status;
    // The first publication date stays when an article is taken off and published again.
    if (body.status === 'PUBLISHED') written.publishedAt ??= now().toISOString();
  });
  remove('/cms/posts/:id', { can: 'cms:delete', reason: true }, ({ params }) => {
    const written = postWith(params.id);
    if (written.status === 'PUBLISHED') refuse('CONFLICT', 'Take the article off the site first.');
    posts.splice(posts.indexOf(written), 1);
  });
};

export default posts;
