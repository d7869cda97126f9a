import { documents } from '@/client/endpoints/documents';
import { printDocument } from '@/client/printDocument';
import { useChange } from '@/ui/useChange';

/** Opens an issued document, to be printed or saved as a PDF. */
export const usePrinting = () =>
  useChange((documentId: string) => printDocument(documents.renderUrl(documentId)), {
    failed: 'It could not be opened',
  });
