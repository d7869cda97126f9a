import { siteAdmin } from '@/client/endpoints/siteAdmin';

/** Shared with the broadcasts, which can begin with an article. */
export const postsQuery = { queryKey: ['site-admin', 'posts'], queryFn: siteAdmin.posts };
