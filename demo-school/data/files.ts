import { randomUUID } from 'node:crypto';
import { find, refuse } from '../area';
import { perSchool } from './perSchool';

interface StoredFile {
  id: string;
  name: string;
  mimeType: string;
  content: Blob;
  /** What it was uploaded for: "website" puts a picture into the library. */
  purpose: string | null;
}

/** What people upload, kept in memory. */
export const filesOf = perSchool(({ address }) => {
  const stored: StoredFile[] = [];
  return {
    /** Where anybody who knows its id can read a file, as behind a signed link. */
    addressOf: ({ id }: StoredFile) => `${address()}/api/v1/files/${id}/content`,
    find: (id: string) => find(stored, id, 'file'),
    keep: (name: string, content: Blob, more: Partial<StoredFile> = {}): StoredFile => {
      const file = { id: randomUUID(), name, mimeType: content.type, content, purpose: null, ...more };
      stored.push(file);
      return file;
    },
    /** The newest first. */
    keptFor: (purpose: string) => stored.filter(file => file.purpose === purpose).reverse(),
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
