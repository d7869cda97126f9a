import {
  allowCamera,
  chooseDocuments,
  choosePhotos,
  takePhoto,
  type PickedDocument,
  type PhotoSettings,
  type PickedPhoto,
} from '@/device/pickers';
import { bring } from '@/device/pickedFiles';
import { api } from './http';

/** A file chosen on the phone, ready to be sent. */
export interface PickedFile {
  /** Where the phone keeps it. */
  uri: string;
  name: string;
  mimeType: string;
  /** Only where the picker gives the file itself, as a browser does. */
  file?: File;
}

export function photoFile({ uri, fileName, mimeType, file }: PickedPhoto): PickedFile {
  const type = mimeType ?? 'image/jpeg';
  return { uri, name: fileName || photoName(type), mimeType: type, ...(file && { file }) };
}

function photoName(type: string) {
  const takenAt = new Date().toISOString().slice(0, 19).replace(/[T:]/g, '-');
  const extension = type.split('/')[1]?.replace('jpeg', 'jpg') || 'jpg';
  return `photo-${takenAt}.${extension}`;
}

export function documentFile({ uri, name, mimeType, file }: PickedDocument): PickedFile {
  const type = mimeType ?? 'application/octet-stream';
  // Clouds also hold files without the ending that the school tells their kind by.
  const [, ending] = (!/\.[a-z]\w*$/i.test(name) && /\/(\w{3,4})$/.exec(type)) || [];
  return { uri, name: ending ? `${name}.${ending}` : name, mimeType: type, ...(file && { file }) };
}

export type FormFields = Record<string, string | number | boolean | null | undefined>;

/** The form that carries a file, with further fields; those that are absent, null or empty are left out. */
export async function formWith(
  { uri, name, mimeType, file }: PickedFile,
  fields: FormFields = {},
): Promise<FormData> {
  const form = new FormData();
  if (file) form.append('file', file, name);
  else {
    // The phone's HTTP layer takes a file by its place and reads it while it sends. A name that comes with the file it
    // writes in codes, "%20" for a space; beside the field's, the name goes out as it reads. Only what would end it
    // early is in codes, as from a browser.
    const written = name.replace(/["\r\n]/g, encodeURIComponent);
    form.append(`file"; filename="${written}`, { uri: await bring(uri), type: mimeType } as unknown as Blob);
  }
  for (const [field, value] of Object.entries(fields)) {
    if (value !== undefined && value !== null && value !== '') form.append(field, String(value));
  }
  return form;
}

export function uploadTo<T = unknown>(
  path: string,
  file: PickedFile,
  fields?: FormFields,
  giveUp?: AbortController,
): Promise<T> {
  return api.upload<T>(path, formWith(file, fields), giveUp);
}

/** A photo from the camera or the library; none when the person goes back, "denied" without a camera to use. */
export async function pickPhoto(
  source: 'camera' | 'library',
  { quality = 0.8, ...others }: Partial<PhotoSettings> = {},
): Promise<PickedFile | undefined | 'denied'> {
  const settings = { quality, ...others };
  if (source === 'camera' && !(await allowCamera())) return 'denied';
  const photo = source === 'camera' ? await takePhoto(settings) : (await choosePhotos(settings))[0];
  return photo && photoFile(photo);
}

/** A document, of the given MIME types if any; none when the person goes back. */
export async function pickDocument(type?: string | string[]): Promise<PickedFile | undefined> {
  const [document] = await chooseDocuments({ type });
  return document && documentFile(document);
}
