/*
 * Takes uploads, describes them, sends their content and forgets them, all through one store.
 * Descriptions carry an address instead of the content, which has a route of its own.
 */
import { fields, type Area } from '../area';
import { filesOf } from '../data/files';

const files: Area = school => {
  const { get, post, remove } = school;
  const store = filesOf(school);
  const describe = (file: ReturnType<typeof store.find>) => ({
    id: file.id,
    name: file.name,
    originalName: file.name,
    mimeType: file.mimeType,
    size: file.content.size,
    url: store.addressOf(file),
  });

  post('/files', { body: fields('purpose', 'entity', 'isPublic') }, ({ form, body }) => {
    const file = store.receive(form);
    // An upload that names no purpose is kept with null.
    return describe(store.keep(file.name, file, { purpose: body.purpose ?? null }));
  });

  get('/files/:id', ({ params }) => describe(store.find(params.id)));

  remove('/files/:id', ({ params }) => store.forget(params.id));

  get('/files/:id/content', { open: true }, ({ params }) => {
    const { content, mimeType } = store.find(params.id);
    // The type kept with the file tells the browser how to show it.
    return new Response(content, { headers: { 'Content-Type': mimeType } });
  });
};

export default files;
