import { tellOfMissingPictures } from './paperNotice';

/** Prints one HTML page by itself, from a frame that nobody sees and in which none of its scripts run. */
export async function printPage(html: string): Promise<void> {
  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-same-origin allow-modals');
  frame.setAttribute('aria-hidden', 'true');
  frame.style.cssText = 'position:fixed;width:0;height:0;border:0;visibility:hidden';
  frame.srcdoc = html;
  await new Promise(loaded => {
    frame.onload = loaded;
    document.body.append(frame);
  });
  const { images } = frame.contentDocument!;
  if ([...images].some(({ naturalWidth }) => !naturalWidth)) await tellOfMissingPictures();
  // The dialog of some browsers still reads the page after `print` has returned.
  setTimeout(() => frame.remove(), 60_000);
  frame.contentWindow!.focus();
  frame.contentWindow!.print();
}

/** A browser saves a page as a PDF from its own print dialog, in the size that the page itself asks for. */
export async function sharePdf(
  html: string,
  _title: string,
  _page?: { width: number; height: number },
): Promise<string | undefined> {
  await printPage(html);
  return undefined;
}
