import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { cms } from '@/client/endpoints/cms';
import { Button } from '@/ui/Button';
import { Fab } from '@/ui/Fab';
import { Field } from '@/ui/Field';
import { plural } from '@/ui/format';
import { LongList } from '@/ui/LongList';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSaveOnce } from '@/ui/useSaveOnce';
import { useSheet } from '@/ui/useSheet';
import { albumsQuery } from './albums';
import { MediaThumb } from './MediaThumb';
import { fixedSlug } from './slugify';
import { StatusPill } from './StatusPill';
import { useMediaMap } from './useMediaMap';

const BLANK = { title: '', description: '' };
type NewAlbum = typeof BLANK;

/** The school's photographs, in albums. */
export function WebsiteGalleryScreen() {
  const albums = useQuery(albumsQuery);
  const pictures = useMediaMap();
  const adding = useSheet();
  /** What has been typed of a new album stays until it is created. */
  const [album, setAlbum] = useState(BLANK);
  return (
    <>
      <Screen title="Albums" shows={[albums]} gap="lg">
        <Text variant="footnote" tone="secondary">
          Photographs, grouped. Published albums appear in the gallery on the school’s website.
        </Text>
        <Reading
          of={albums}
          empty={{
            icon: 'image',
            title: 'No albums yet',
            detail: 'An album groups photographs — a sports day, a science fair, the new laboratory.',
          }}
        >
          {({ items }) => (
            <Section>
              <LongList items={items}>
                {({ id, title, coverFileId, itemCount, status }) => (
                  <Row
                    leading={<MediaThumb size={48} of={pictures.get(coverFileId ?? '')} />}
                    title={title}
                    detail={plural(itemCount ?? 0, 'photograph')}
                    accessory={<StatusPill status={status} />}
                    onPress={() => router.push(`/website/gallery/${encodeURIComponent(id)}`)}
                  />
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>
      <Fab icon="plus" label="New album" onPress={() => adding.open()} />
      {adding.show((_, close) => (
        <NewAlbumSheet album={album} onChange={setAlbum} onClose={close} />
      ))}
    </>
  );
}

type NewAlbumSheetProps = { album: NewAlbum; onChange: (album: NewAlbum) => void; onClose: () => void };

function NewAlbumSheet({ album, onChange, onClose }: NewAlbumSheetProps) {
  const title = album.title.trim();
  const description = album.description.trim();
  /** A second attempt gives the album the same address, so that the school does not take it twice. */
  const [openedAt] = useState(Date.now);
  const slug = fixedSlug(album.title, 'album', openedAt, 180);
  const saveOnce = useSaveOnce({
    list: albumsQuery,
    create: cms.createAlbum,
    update: cms.updateAlbum,
    isIt: (added, sent) => added.title === sent.title,
  });
  const create = useChange(() => saveOnce({ title, slug, ...(description && { description }) }), {
    touches: [albumsQuery.queryKey],
    done: ['Album created', 'Add photographs to it, then publish.'],
    failed: 'Not created',
    onDone: () => {
      onClose();
      onChange(BLANK);
    },
    leave: id => router.push(`/website/gallery/${encodeURIComponent(id)}`),
  });
  return (
    <Sheet
      onClose={onClose}
      title="New album"
      footer={<Button label="Create" disabled={!title} busy={create.busy} onPress={create.run} />}
    >
      <Field
        label="Title"
        hint="What the album is of. The address is made from this."
        placeholder="Sports day 2026"
        maxLength={200}
        value={album.title}
        onChangeText={text => onChange({ ...album, title: text })}
      />
      <Field
        multiline
        label="Description"
        hint="Optional — one or two sentences, shown above the pictures."
        maxLength={2000}
        value={album.description}
        onChangeText={text => onChange({ ...album, description: text })}
      />
    </Sheet>
  );
}
