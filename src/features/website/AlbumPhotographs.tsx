import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { cms, type MediaItem } from '@/client/endpoints/cms';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { LongList } from '@/ui/LongList';
import { StateView } from '@/ui/StateView';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useTurns } from '@/ui/useTurns';
import { albumsQuery, type GalleryItem } from './albums';
import { MediaThumb } from './MediaThumb';
import { useMediaMap } from './useMediaMap';

type AlbumPhotographsProps = {
  albumId: string;
  items: readonly GalleryItem[];
  onRemove: (item: GalleryItem) => void;
};

export function AlbumPhotographs({ albumId, items, onRemove }: AlbumPhotographsProps) {
  const pictures = useMediaMap();
  /** By photograph. A card far out of sight is not drawn; when it comes back, it says what was typed. */
  const [typed, setTyped] = useState<Partial<Record<string, string>>>({});
  const inTurn = useTurns();
  const save = useChange(
    ({ id, caption }: { id: string; caption: string }) =>
      inTurn(() => cms.updateAlbumItem(albumId, id, { caption })),
    {
      touches: [albumsQuery.queryKey],
      waits: true,
      // What was typed last goes out, even while an earlier caption is on its way.
      about: ({ id, caption }) => `${id} ${caption}`,
      failed: 'Caption not saved',
    },
  );
  const leave = ({ id, caption: stored }: GalleryItem, text: string) => {
    const caption = text.trim();
    setTyped(now => ({ ...now, [id]: text }));
    // What was written here before may have arrived without being in the list yet.
    const isStored = caption === (stored ?? '') && caption === (typed[id] ?? text).trim();
    if (!isStored) save.run({ id, caption });
  };

  if (!items.length) {
    return (
      <StateView
        icon="image"
        title="Nothing in this album"
        detail="Add photographs from the library, or upload new ones."
      />
    );
  }
  return (
    <LongList items={items}>
      {item => (
        <AlbumItemCard
          picture={pictures.get(item.fileId ?? '')}
          typed={typed[item.id]}
          caption={item.caption ?? ''}
          onLeave={text => leave(item, text)}
          onRemove={() => onRemove(item)}
        />
      )}
    </LongList>
  );
}

type AlbumItemCardProps = {
  picture?: MediaItem;
  /** What somebody has written here. Until then the field shows the caption that the school has. */
  typed?: string;
  caption: string;
  /** The caption is as it should be: somebody has gone on to something else, or left the page. */
  onLeave: (caption: string) => void;
  onRemove: () => void;
};

function AlbumItemCard({ picture, typed, caption, onLeave, onRemove }: AlbumItemCardProps) {
  const [text, setText] = useState(typed);
  const leave = () => {
    if (text !== undefined) onLeave(text);
  };
  const leavePage = useEffectEvent(leave);
  useEffect(() => () => leavePage(), []);
  return (
    <View style={styles.place}>
      <Card style={styles.card}>
        <MediaThumb size={72} of={picture} />
        <View style={styles.words}>
          <Field
            multiline
            label="Caption"
            placeholder="Describe what is happening, for a visitor who cannot see it"
            maxLength={300}
            style={styles.caption}
            value={text ?? caption}
            onChangeText={setText}
            onBlur={leave}
          />
          <Button compact variant="plain" label="Remove" style={styles.remove} onPress={onRemove} />
        </View>
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { paddingBottom: space.md },
  card: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  words: { flex: 1 },
  caption: { minHeight: 74 },
  remove: { alignSelf: 'flex-end', marginRight: -space.md, marginBottom: -space.sm },
});
