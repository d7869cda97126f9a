import { Image } from 'expo-image';

/** Where the phone lays picked photos and documents, printed pages, and what pages from the school have loaded. */
const FOLDERS = ['ImagePicker', 'DocumentPicker', 'Print', 'WebView'];

/** Removes the pictures and papers that the app has left on the phone. */
export async function clearKeptFiles(): Promise<void> {
  const pictures = [Image.clearMemoryCache(), Image.clearDiskCache()];
  const { Directory, Paths } = await import('expo-file-system');
  for (const name of FOLDERS) {
    const folder = new Directory(Paths.cache, name);
    if (folder.exists) folder.delete();
  }
  await Promise.all(pictures);
}
