/*
 * Uploads a file with optional form fields through `sendFile`, and deletes one by its id.
 */
import { api, path, sendFile, type FormFields, type FormFile } from '../adapter';

/** Stored files. */
export const files = {
  upload: <T>(file: FormFile, fields: FormFields = {}) =>
    sendFile<T>('/files', file, 'The file could not be uploaded.', fields),
  remove: <T>(id: string) => api.delete<T>(path`/files/${id}`),
};
