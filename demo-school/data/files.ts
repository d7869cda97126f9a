import { randomUUID } from 'node:crypto';
import { find, refuse } from '../area';
import { perSchool } from './perSchool';

interface StoredFile {
  id: string;
  name: string;
  mimeType: string;
  content: Blob;
}

/** What people upload, kept in memory. */
export const filesOf = perSchool(({ address }) => {
  const stored: StoredFile[] = [];
  return {
    /** Where anybody who knows its id can read a file, as behind a signed link. */
    addressOf: ({ id }: StoredFile) => `${address()}/api/v1/files/${id}/content`,
    find: (id: string) => find(stored, id, 'file'),
    keep: (name: string, content: Blob): StoredFile => {
      const file = { id: randomUUID(), name, mimeType: content.type, content };
      stored.push(file);
      return file;
    },
    forget: (id: string) => {
      stored.splice(stored.indexOf(find(stored, id, 'file')), 1);
    },
    /** The file of an upload. */
    receive: (form: FormData): File => {
      const file = form.get('file');
      return file instanceof File ? file : refuse('UPLOAD_FAILED', 'No file arrived.');
    },
  };
});
