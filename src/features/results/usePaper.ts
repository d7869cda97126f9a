/*
 * Turns a page's HTML into a print job or a shared PDF, with `run` as the one path for both. It
 * refuses a second job while `running` is set, shows a thrown error as a toast and then clears the
 * mark. The HTML is made inside the action, so an error from `makeHtml` is caught there too.
 */
import { useState } from 'react';
import { printPage, sharePdf } from '@/device/paper';
import { useToast } from '@/ui/toast';

interface PaperWords {
  printFailed: string;
  pdfFailed: string;
  saved: string;
}

/** Printing a page and saving it as a PDF, one at a time. */
export function usePaper(makeHtml: () => string, title: string, words: PaperWords) {
  const toast = useToast();
  const [running, setRunning] = useState<'print' | 'pdf' | null>(null);
  const run = async (what: 'print' | 'pdf', action: () => Promise<void>) => {
    if (running) return;
    setRunning(what);
    try {
      await action();
    } catch (error) {
      const message = error instanceof Error ? error.message : String(error);
      // A print error such as “Printing was cancelled” stays silent; the same words from a PDF are
      // shown.
      const wasCancelled = what === 'print' && /cancel/i.test(message);
      if (!wasCancelled) toast.error(what === 'print' ? words.printFailed : words.pdfFailed, message);
    }
    setRunning(null);
  };
  return {
    running,
    print: () => run('print', () => printPage(makeHtml())),
    save: () =>
      run('pdf', async () => {
        const place = await sharePdf(makeHtml(), title);
        if (place) toast.info(words.saved, place);
      }),
  };
}
