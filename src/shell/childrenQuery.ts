import { portal } from '@/client/endpoints/app';

/** The children of the signed-in account, as the menu and the pages about them read them. */
export const childrenQuery = { queryKey: ['portal', 'children'], queryFn: portal.children };
