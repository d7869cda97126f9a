import { printAsync, printToFileAsync } from 'expo-print';
import { isAvailableAsync, shareAsync } from 'expo-sharing';

/** Sends one HTML page to the phone's print dialog. */
export const printPage = async (html: string): Promise<void> => {
  await printAsync({ html });
};

/** Makes an A4 PDF of the page and offers it to other apps; where the phone cannot share, says where it lies. */
export async function sharePdf(html: string, dialogTitle: string): Promise<string | undefined> {
  const { uri } = await printToFileAsync({ html, width: 595, height: 842 });
  if (!(await isAvailableAsync())) return uri;
  await shareAsync(uri, { mimeType: 'application/pdf', UTI: 'com.adobe.pdf', dialogTitle });
}
