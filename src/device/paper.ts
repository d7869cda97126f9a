import { printAsync, printToFileAsync } from 'expo-print';
import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { withPictures } from './paperPictures';

/** Sends one HTML page to the phone's print dialog. */
export const printPage = async (html: string): Promise<void> => {
  await printAsync({ html: await withPictures(html) });
};

/** In points, of which an inch has 72. */
const A4 = { width: 595, height: 842 };

/**
 * Makes a PDF, of A4 pages unless the page says otherwise, and offers it to other apps; where the phone cannot share,
 * says where it lies.
 */
export async function sharePdf(html: string, dialogTitle: string, page = A4): Promise<string | undefined> {
  const { uri } = await printToFileAsync({ html: await withPictures(html), ...page });
  if (!(await isAvailableAsync())) return uri;
  await shareAsync(uri, { mimeType: 'application/pdf', UTI: 'com.adobe.pdf', dialogTitle });
}
