import type { ImagePickerOptions, ImagePickerResult } from 'expo-image-picker';
import { rewrite } from '@/device/pickedFiles';

/** What the phone says of a photo; it may know neither its name nor its type. */
export interface PickedPhoto {
  uri: string;
  fileName?: string | null;
  mimeType?: string | null;
  /** Only where the picker gives the file itself, as a browser does. */
  file?: File;
}

export interface PickedDocument {
  /** On a phone perhaps in somebody's cloud: it is brought here when it is sent. */
  uri: string;
  name: string;
  mimeType?: string | null;
  /** In bytes. */
  size?: number;
  file?: File;
}

export interface PhotoSettings {
  /** From 0 to 1: how much of the picture the compression keeps. */
  quality: number;
  /** Lets the person crop the photo to a square. */
  square?: boolean;
  /** Keeps every point, for what is printed or read by a machine. */
  whole?: boolean;
  /** The ground of a logo or a seal may show through it; a JPEG would make that black. */
  seeThrough?: boolean;
}

/** Points at the longer side: a page can be read by them, and a face seen, and a weak line carries them. */
const PAGE = 2000;
const FACE = 800;

// Loaded when first used: few people pick a file in the first minute.
const photos = () => import('expo-image-picker');

const settings = ({ square }: PhotoSettings): ImagePickerOptions => ({
  mediaTypes: ['images'],
  // It is compressed once, when it is made smaller.
  quality: 1,
  ...(square && { allowsEditing: true, aspect: [1, 1] }),
});

/** A photo as it is sent, told as what it is by then: a phone's own kinds become JPEGs. */
async function readyToSend<Photo extends PickedPhoto>(photo: Photo, options: PhotoSettings): Promise<Photo> {
  const { quality, square, whole, seeThrough } = options;
  const isClear = (seeThrough ? /png|gif|webp/ : /png/).test(photo.mimeType ?? '');
  const type = isClear ? 'image/png' : 'image/jpeg';
  const longest = whole ? Infinity : square ? FACE : PAGE;
  // What this phone can't read, the school may.
  const written = await rewrite(photo, { longest, quality, type }).catch(() => undefined);
  if (!written) return photo;
  const ending = type === 'image/png' ? '.png' : '.jpg';
  return {
    ...photo,
    ...written,
    mimeType: type,
    fileName: photo.fileName?.replace(/(\.[a-z]\w*)?$/i, ending),
  };
}

/** One after the other: each takes a good part of a small phone's memory. */
async function picked({ assets }: ImagePickerResult, options: PhotoSettings & { limit?: number }) {
  const ready: PickedPhoto[] = [];
  for (const photo of assets?.slice(0, options.limit) ?? []) ready.push(await readyToSend(photo, options));
  return ready;
}

/** Asks for the camera, where that has not been settled yet. */
export async function allowCamera(): Promise<boolean> {
  return (await (await photos()).requestCameraPermissionsAsync()).granted;
}

/** Opens the camera, which `allowCamera` must have allowed. Gives none when the person goes back. */
export async function takePhoto(options: PhotoSettings): Promise<PickedPhoto | undefined> {
  const [photo] = await picked(await (await photos()).launchCameraAsync(settings(options)), options);
  return photo;
}

/** Opens the photo library, for one photo or for several up to `limit`. Gives none when the person goes back. */
export async function choosePhotos(options: PhotoSettings & { limit?: number }): Promise<PickedPhoto[]> {
  const { limit = 1 } = options;
  const result = await (
    await photos()
  ).launchImageLibraryAsync({
    ...settings(options),
    ...(limit > 1 && { allowsMultipleSelection: true, selectionLimit: limit }),
  });
  return picked(result, { ...options, limit });
}

/** Opens the document picker. Gives none when the person goes back. */
export async function chooseDocuments({
  type = '*/*',
  several = false,
}: { type?: string | string[]; several?: boolean } = {}): Promise<PickedDocument[]> {
  const { getDocumentAsync } = await import('expo-document-picker');
  const result = await getDocumentAsync({
    type,
    multiple: several,
    base64: false,
    copyToCacheDirectory: false,
  });
  const documents: PickedDocument[] = [];
  for (const { mimeType, ...document } of result.assets ?? []) {
    documents.push(await smallIfPhoto({ ...document, mimeType: mimeType || undefined }));
  }
  return documents;
}

/** Certificates and bank slips are often photographs, too. */
async function smallIfPhoto(document: PickedDocument): Promise<PickedDocument> {
  if (!/^image\/(jpeg|hei[cf])$/.test(document.mimeType ?? '')) return document;
  const photo = await readyToSend({ ...document, fileName: document.name }, { quality: 0.8 });
  return { ...photo, name: photo.fileName, size: photo.file?.size };
}
