import { useQueryClient } from '@tanstack/react-query';
import { cms } from '@/client/endpoints/cms';
import { patiently } from '@/client/patiently';
import { useChange, type ChangeOptions } from '@/ui/useChange';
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

/** A change that visitors see. It is done when the albums have been read again and the website shows it. */
export function useAlbumChange<Given = void, Answer = unknown>(
  call: (given: Given) => Promise<Answer>,
  options: Omit<ChangeOptions<Given, Answer>, 'touches'>,
) {
  const cache = useQueryClient();
  const refreshPublicSite = useRefreshPublicSite();
  return useChange(async (given: Given) => {
    const readAgain = () => patiently(cache.invalidateQueries({ queryKey: albumsQuery.queryKey }));
    const answer = await call(given).catch(failure => {
      void readAgain();
      throw failure;
    });
    await readAgain();
    await refreshPublicSite();
    return answer;
  }, options);
}
