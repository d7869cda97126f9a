/*
 * Joins key and request of the page list for its readers.
 */
import { cms } from '@/client/endpoints/cms';

export const pagesQuery = { queryKey: ['cms', 'pages'], queryFn: () => cms.pages() };
