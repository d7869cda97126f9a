import { siteAdmin } from '@/client/endpoints/siteAdmin';
import { slugify } from '@/features/website/slugify';

/** Shared with the broadcasts, which can begin with an article. */
export const postsQuery = { queryKey: ['site-admin', 'posts'], queryFn: siteAdmin.posts };

/** The address that a title gives an article; a dash where it was cut would be refused. */
export const addressFrom = (text: string) => slugify(text, 120).replace(/-$/, '');
