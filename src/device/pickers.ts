import type { ImagePickerOptions, ImagePickerResult } from 'expo-image-picker';

/** What the phone says of a photo; it may know neither its name nor its type. */
export interface PickedPhoto {
  uri: string;
  fileName?: string | null;
  mimeType?: string | null;
  /** Only where the picker gives the file itself, as a browser does. */
  file?: File;
}

export interface PickedDocument {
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
}

// Loaded when first used: few people pick a file in the first minute.
const photos = () => import('expo-image-picker');

const settings = ({ quality, square }: PhotoSettings): ImagePickerOptions => ({
  mediaTypes: ['images'],
  quality,
  ...(square && { allowsEditing: true, aspect: [1, 1] }),
});

const picked = (result: ImagePickerResult): PickedPhoto[] => result.assets ?? [];

/** Asks for the camera, where that has not been settled yet. */
export async function allowCamera(): Promise<boolean> {
  return (await (await photos()).requestCameraPermissionsAsync()).granted;
}

/** Opens the camera, which `allowCamera` must have allowed. Gives none when the person goes back. */
export async function takePhoto(options: PhotoSettings): Promise<PickedPhoto | undefined> {
  return picked(await (await photos()).launchCameraAsync(settings(options)))[0];
}

/** Opens the photo library, for one photo or for several up to `limit`. Gives none when the person goes back. */
export async function choosePhotos({
  limit = 1,
  ...options
}: PhotoSettings & { limit?: number }): Promise<PickedPhoto[]> {
  const result = await (
    await photos()
  ).launchImageLibraryAsync({
    ...settings(options),
    ...(limit > 1 && { allowsMultipleSelection: true, selectionLimit: limit }),
  });
  return picked(result).slice(0, limit);
}

/** Opens the document picker. Gives none when the person goes back. */
export async function chooseDocuments({
  type = '*/*',
  several = false,
}: { type?: string | string[]; several?: boolean } = {}): Promise<PickedDocument[]> {
  const { getDocumentAsync } = await import('expo-document-picker');
  const result = await getDocumentAsync({ type, multiple: several, base64: false });
  return (result.assets ?? []).map(({ mimeType, ...document }) => ({
    ...document,
    mimeType: mimeType || undefined,
  }));
}
