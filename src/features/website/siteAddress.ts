import { path } from '@/client/adapter';
import { WEB_URL } from '@/client/server';

/** Where everybody reads the school's website, or one page of it; nowhere for an account without a school. */
export const siteAddress = (school: string | undefined, page?: string) =>
  school && WEB_URL + path`/site/${school}` + (page === undefined ? '' : path`/${page}`);
