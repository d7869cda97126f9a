import { ai } from '@/client/endpoints/ai';
import type { MarkSheetScan } from './scan';

/** A scan, with its photos as the items of a list. */
export const scanQuery = (id: string) => ({
  queryKey: ['ai', 'scan', id],
  queryFn: async () => {
    const scan = await ai.scan<MarkSheetScan>(id);
    return { ...scan, items: scan.pages };
  },
});
