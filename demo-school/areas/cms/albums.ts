/*
 * Manages gallery albums and the photographs inside them, working on the album list that websiteOf
 * supplies. Each route that names an album looks it up through albumWith and changes the stored
 * object in place, so later reads see the result. A new album starts as an empty draft; its status
 * then has a route of its own, apart from the other details.
 */
import { randomUUID } from 'node:crypto';
import {
  addGalleryItemsSchema,
  createGalleryAlbumSchema,
  publishContentSchema,
  updateGalleryAlbumSchema,
  updateGalleryItemSchema,
} from '@/schemas';
import { change, fields, find, type Area } from '../../area';
import { websiteOf } from '../../data/website';

/** The albums of the website's gallery. */
const albums: Area = school => {
  const { get, post, patch, remove } = school;
  const { albums } = websiteOf(school);
  const albumWith = (id: string) => find(albums, id, 'album');
  // Changing an album and changing its photographs share this one permission.
  const changes = { can: 'cms:update' } as const;

  // The list gives the number of photographs in place of the photographs; the route for one album
  // returns them in full.
  get('/cms/albums', { query: fields('status'), can: 'cms:view' }, ({ query }) => ({
    items: albums
      .filter(({ status }) => !query.status || status === query.status)
      .map(({ items, ...album }) => ({ ...album, itemCount: items.length })),
  }));
  get('/cms/albums/:id', { can: 'cms:view' }, ({ params }) => albumWith(params.id));

  post('/cms/albums', { can: 'cms:create', body: createGalleryAlbumSchema }, ({ body }) => {
    const { title, slug, description = null, coverFileId = null } = body;
    const album = {
      id: randomUUID(),
      title,
      slug,
      description,
      coverFileId,
      status: 'DRAFT',
      items: [],
    } as const;
    // The stored album gets its own writable items array. The object returned to the caller is a
    // separate one, so photographs added later do not appear in it.
    albums.push({ ...album, items: [] });
    return album;
  });
  patch('/cms/albums/:id', { ...changes, body: updateGalleryAlbumSchema }, ({ params, body }) => {
    // Just these three fields are passed on, so a slug or status in the body has no effect here.
    const { title, description, coverFileId } = body;
    change(albumWith(params.id), { title, description, coverFileId });
  });
  post('/cms/albums/:id/status', { ...changes, body: publishContentSchema }, ({ params, body }) =>
    change(albumWith(params.id), { status: body.status }),
  );
  remove('/cms/albums/:id', { can: 'cms:delete', reason: true }, ({ params }) => {
    // The lookup yields the stored object itself, which indexOf needs: a copy would give -1, and
    // splice would then remove the last album.
    albums.splice(albums.indexOf(albumWith(params.id)), 1);
  });

  post('/cms/albums/:id/items', { ...changes, body: addGalleryItemsSchema }, ({ params, body }) => {
    // Photographs are added at the end in the order sent, each with a fresh id. A missing file or
    // caption is stored as null.
    albumWith(params.id).items.push(
      ...body.items.map(({ fileId = null, caption = null }) => ({ id: randomUUID(), fileId, caption })),
    );
  });
  patch(
    '/cms/albums/:id/items/:itemId',
    { ...changes, body: updateGalleryItemSchema },
    ({ params, body }) => {
      // An empty caption is stored as null, the same as a missing one.
      find(albumWith(params.id).items, params.itemId, 'photograph').caption = body.caption || null;
    },
  );
  remove('/cms/albums/:id/items/:itemId', { ...changes, reason: true }, ({ params }) => {
    const { items } = albumWith(params.id);
    items.splice(items.indexOf(find(items, params.itemId, 'photograph')), 1);
  });
};

export default albums;
