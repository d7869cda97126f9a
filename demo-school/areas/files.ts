import type { Area } from '../area';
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

  post('/files', ({ form }) => {
    const file = store.receive(form);
    const purpose = form.get('purpose');
    return describe(store.keep(file.name, file, { purpose: purpose && String(purpose) }));
  });

  get('/files/:id', ({ params }) => describe(store.find(params.id)));

  remove('/files/:id', ({ params }) => store.forget(params.id));

  get('/files/:id/content', { open: true }, ({ params }) => {
    const { content, mimeType } = store.find(params.id);
    return new Response(content, { headers: { 'Content-Type': mimeType } });
  });
};

export default files;
