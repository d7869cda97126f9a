import { randomUUID } from 'node:crypto';
import { find, refuse, type Area } from '../area';

/** What people upload, kept in memory. */
const files: Area = ({ address, get, post }) => {
  const stored: { id: string; name: string; mimeType: string; content: File }[] = [];

  post('/files', ({ form }) => {
    const content = form.get('file');
    if (!(content instanceof File)) return refuse('UPLOAD_FAILED', 'No file arrived.');
    const file = { id: randomUUID(), name: content.name, mimeType: content.type, content };
    stored.push(file);
    return describe(file);
  });

  get('/files/:id', ({ params }) => describe(find(stored, params.id, 'file')));

  get('/files/:id/content', { open: true }, ({ params }) => {
    const file = find(stored, params.id, 'file');
    return new Response(file.content, { headers: { 'Content-Type': file.mimeType } });
  });

  const describe = ({ id, name, mimeType, content }: (typeof stored)[number]) => ({
    id,
    name,
    originalName: name,
    mimeType,
    size: content.size,
    url: `${address()}/api/v1/files/${id}/content`,
  });
};

export default files;
