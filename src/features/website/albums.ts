import { useQueryClient } from '@tanstack/react-query';
import { cms } from '@/client/endpoints/cms';
import { patiently } from '@/client/patiently';
import { useRefreshPublicSite } from './useRefreshPublicSite';

export const albumsQuery = { queryKey: ['cms', 'albums'], queryFn: () => cms.albums() };

/** A photograph of an album. The picture itself belongs to the library. */
export interface GalleryItem {
  id: string;
  fileId: string | null;
  caption?: string | null;
}

export interface GalleryAlbum {
  id: string;
  title: string;
  description?: string | null;
  coverFileId: string | null;
  status: string;
  items: GalleryItem[];
}

export const albumQuery = (id: string) => ({
  queryKey: [...albumsQuery.queryKey, id],
  queryFn: () => cms.album<GalleryAlbum>(id),
});

/**
 * For a change that visitors see: it is done when the albums have been read again and the website shows it. Where it
 * fails nobody waits for that, but the school may have stored it.
 */
export function useShownToVisitors() {
  const cache = useQueryClient();
  const refreshPublicSite = useRefreshPublicSite();
  const show = async () => {
    await patiently(cache.invalidateQueries({ queryKey: albumsQuery.queryKey }));
    await refreshPublicSite();
  };
  return async <Answer>(change: Promise<Answer>) => {
    const answer = await change.catch(failure => {
      void show();
      throw failure;
    });
    await show();
    return answer;
  };
}
