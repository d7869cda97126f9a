import { File } from 'expo-file-system';
import { printAsync, printToFileAsync } from 'expo-print';
import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { withPictures } from './paperPictures';

/**
 * Letters that followed the phone's own size would need more paper. The print dialog goes by this, too, though its types
 * don't name it.
 */
const LETTERS = { textZoom: 100 };

/** Sends one HTML page to the phone's print dialog. */
export const printPage = async (html: string): Promise<void> => {
  await printAsync({ html: await withPictures(html), ...LETTERS });
};

/** In points, of which an inch has 72. */
const A4 = { width: 595, height: 842 };

/** Without what an address or another computer's folder cannot hold. 255 bytes fit, and an Ethiopic letter takes three. */
const fileName = (title: string) =>
  `${[...title.replace(/[/\\:*?"<>|%#^`[\]{}\p{Cc}]+/gu, '-')].slice(0, 80).join('')}.pdf`;

/**
 * Makes a PDF, of A4 pages unless the page says otherwise, and offers it to other apps; where the phone cannot share,
 * says where it lies.
 */
export async function sharePdf(html: string, title: string, page = A4): Promise<string | undefined> {
  const { uri } = await printToFileAsync({ html: await withPictures(html), ...page, ...LETTERS });
  const made = new File(uri);
  const named = new File(made.parentDirectory, fileName(title));
  await made.move(named, { overwrite: true });
  if (!(await isAvailableAsync())) return named.uri;
  await shareAsync(named.uri, { mimeType: 'application/pdf', UTI: 'com.adobe.pdf', dialogTitle: title });
}
