import type { PickedPhoto } from '@/device/pickers';

export interface Written {
  /** Points at the longer side, at most. */
  longest: number;
  /** From 0 to 1: how much of the picture the compression keeps. */
  quality: number;
  type: 'image/png' | 'image/jpeg';
}

/** Writes a photo anew; without an answer it may stay as it is. */
export async function rewrite(
  { uri }: PickedPhoto,
  { longest, quality, type }: Written,
): Promise<PickedPhoto | undefined> {
  const { ImageManipulator, SaveFormat } = await import('expo-image-manipulator');
  const work = ImageManipulator.manipulate(uri);
  let picture = await work.renderAsync();
  const { width, height } = picture;
  if (Math.max(width, height) > longest) {
    // All its points take up much of a small phone's memory, until they are let go.
    picture.release();
    picture = await work.resize(width > height ? { width: longest } : { height: longest }).renderAsync();
  }
  const format = type === 'image/png' ? SaveFormat.PNG : SaveFormat.JPEG;
  const written = await picture.saveAsync({ format, compress: quality });
  picture.release();
  work.release();
  return { uri: written.uri };
}

/**
 * Brings a document onto the phone, for it may lie in somebody's cloud, and gives its place here. The picker would do
 * that on the thread that draws, and Android asks whether to close an app that doesn't.
 */
export async function bring(uri: string): Promise<string> {
  const { Directory, File, Paths } = await import('expo-file-system');
  const picked = new File(uri);
  if (!uri.startsWith('content:')) {
    // A phone that runs out of room clears what was picked, and its HTTP layer would say that the line is down.
    if (!picked.exists) throw new Error(`${uri} is gone.`);
    return uri;
  }
  const folder = new Directory(Paths.cache, 'DocumentPicker');
  folder.create({ idempotent: true });
  const copy = new File(folder, `${Date.now()}-${Math.random()}`);
  await picked.copy(copy);
  // What another app hands over as a stream has no length, and the phone copies nothing of it.
  if (!copy.size) {
    const whole = await picked.bytes();
    copy.write(whole);
    if (copy.size !== whole.length) {
      // It writes what it has room for, and says nothing of the rest.
      copy.delete();
      throw new Error(`There is no room for ${uri}.`);
    }
  }
  return copy.uri;
}
