/*
 * Shows the photo albums with cover, count and status, and creates new ones. The list comes from
 * `albumsQuery`, the covers from a separate map of pictures, and a row leads to the album's own
 * screen. The draft of a new album is state of the screen, not of the sheet: `NewAlbumSheet`
 * receives it as `album` and reports edits through `onChange`. After a successful creation the
 * sheet closes, the draft is emptied and the app goes on to the new album.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import { cms } from '@/client/endpoints/cms';
import { Button } from '@/ui/Button';
import { Fab } from '@/ui/Fab';
import { Field } from '@/ui/Field';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useForm } from '@/ui/useForm';
import { useSave } from '@/ui/useSave';
import { useSheet } from '@/ui/useSheet';
import { albumsQuery } from './albums';
import { MediaThumb } from './MediaThumb';
import { fixedSlug } from './slugify';
import { StatusPill } from './StatusPill';
import { useMediaMap } from './useMediaMap';

/** The school's photographs, in albums. */
export function WebsiteGalleryScreen() {
  const albums = useQuery(albumsQuery);
  // Looked up row by row with an album's `coverFileId`. The list does not wait for it: `Reading`
  // and `Screen` follow `albums` alone, so titles can stand there before their covers.
  const pictures = useMediaMap();
  // What has been typed of a new album stays until it is created, also while the sheet is closed.
  const [album, change] = useForm(BLANK);
  const adding = useSheet();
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
                    onPress={() => router.push(path('/website/gallery', id))}
                  />
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>
      <Fab icon="plus" label="New album" onPress={() => adding.open()} />
      {adding.show((_, close) => (
        <NewAlbumSheet album={album} onChange={change} onClose={close} />
      ))}
    </>
  );
}

/** The moment makes the address of an album whose title holds no Latin letter: the same one as long as the title stays. */
const BLANK = { title: '', description: '', titledAt: 0 };

type NewAlbumSheetProps = {
  album: typeof BLANK;
  /**
   * Takes just the fields that change. The title field sends `title` and `titledAt` together, as
   * the moment has to belong to the title it was typed with; the description leaves both as they
   * are.
   */
  onChange: (change: Partial<typeof BLANK>) => void;
  onClose: () => void;
};

function NewAlbumSheet({ album, onChange, onClose }: NewAlbumSheetProps) {
  // Trimmed for the request and the button, while the field keeps the raw text; otherwise the
  // space after “Sports” would vanish before “day” could be typed.
  const title = album.title.trim();
  const description = album.description.trim();
  const create = useSave({
    list: albumsQuery,
    // An empty description is left out of the body instead of being sent as an empty text:
    // spreading `''` adds no key. The slug depends on the title and `titledAt` alone, so trying
    // again without touching the title sends the same slug.
    body: () => ({
      title,
      slug: fixedSlug(title, 'album', album.titledAt, 180),
      ...(description && { description }),
    }),
    add: cms.createAlbum<{ id: string }>,
    // The answer of `updateAlbum` is replaced by the id, so that adding and updating both yield `{
    // id }`, which `leave` needs for the way to the album.
    update: (id, sent) => cms.updateAlbum(id, sent).then(() => ({ id })),
    // Recognises a created album by its title. `sent.title` is already trimmed, so spaces typed
    // around it make no difference.
    isIt: (added, sent) => added.title === sent.title,
    touches: [albumsQuery.queryKey],
    done: ['Album created', 'Add photographs to it, then publish.'],
    failed: 'Not created',
    onDone: () => {
      onClose();
      // Without this the next “New album” would open with the words of the one just created, since
      // the draft outlives the sheet.
      onChange(BLANK);
    },
    leave: ({ id }) => router.push(path('/website/gallery', id)),
  });
  // `Create` stays disabled until the trimmed title has a character: three spaces give `''` and do
  // not count.
  return (
    <Sheet
      onClose={onClose}
      title="New album"
      footer={<Button label="Create" disabled={!title} busy={create.busy} onPress={create.run} />}
    >
      <Field
        required
        label="Title"
        hint="What the album is of. The address is made from this."
        placeholder="Sports day 2026"
        maxLength={200}
        value={album.title}
        onChangeText={text => onChange({ title: text, titledAt: Date.now() })}
      />
      <Field
        multiline
        label="Description"
        hint="Optional — one or two sentences, shown above the pictures."
        maxLength={2000}
        value={album.description}
        onChangeText={text => onChange({ description: text })}
      />
    </Sheet>
  );
}
