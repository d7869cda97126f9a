import { Image } from 'expo-image';

/**
 * Where the phone lays picked photos and documents, printed pages, and what pages from the school have loaded; and
 * what earlier versions of the app kept of the school's answers.
 */
const FOLDERS = ['ImagePicker', 'ImageManipulator', 'DocumentPicker', 'Print', 'WebView', 'http-cache'];

/** Removes the pictures and papers that the app has left on the phone. One that can't be removed keeps no other. */
export async function clearKeptFiles(): Promise<void> {
  const { Directory, Paths } = await import('expo-file-system');
  const clearFolder = async (name: string) => {
    const folder = new Directory(Paths.cache, name);
    if (folder.exists) folder.delete();
  };
  await Promise.allSettled([Image.clearMemoryCache(), Image.clearDiskCache(), ...FOLDERS.map(clearFolder)]);
}
