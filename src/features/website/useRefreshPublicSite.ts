import { cms } from '@/client/endpoints/cms';
import { useSignedIn } from '@/shell/session';

/**
 * Asks the school's public website to build its pages anew, after a change that visitors see. Wait for it before
 * saying that the change is made; it never fails, for the change itself is stored already.
 */
export function useRefreshPublicSite(): () => Promise<void> {
  const slug = useSignedIn().snapshot.school?.slug;
  return async () => {
    if (slug) await cms.refreshPublicSite(slug);
  };
}
