import type { Area } from '../area';
import { addressOf, filesOf } from '../data/files';

const files: Area = ({ records, address, get, post }) => {
  const store = filesOf(records);
  const describe = ({ id, name, mimeType, content }: ReturnType<typeof store.find>) => ({
    id,
    name,
    originalName: name,
    mimeType,
    size: content.size,
    url: addressOf(address(), id),
  });

  post('/files', ({ form }) => {
    const file = store.receive(form);
    return describe(store.keep(file.name, file));
  });

  get('/files/:id', ({ params }) => describe(store.find(params.id)));

  get('/files/:id/content', { open: true }, ({ params }) => {
    const { content, mimeType } = store.find(params.id);
    return new Response(content, { headers: { 'Content-Type': mimeType } });
  });
};

export default files;
