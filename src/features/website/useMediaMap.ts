import { useQuery } from '@tanstack/react-query';
import { cms, type MediaItem } from '@/client/endpoints/cms';

const NOTHING: ReadonlyMap<string, MediaItem> = new Map();

const byId = ({ items }: { items: MediaItem[] }): ReadonlyMap<string, MediaItem> =>
  new Map(items.map(picture => [picture.id, picture]));

/** The newest pictures of the library by their ids, for records that keep an id alone. */
export const useMediaMap = () =>
  useQuery({ queryKey: ['cms', 'media', 'map'], queryFn: () => cms.media({ limit: 100 }), select: byId })
    .data ?? NOTHING;
