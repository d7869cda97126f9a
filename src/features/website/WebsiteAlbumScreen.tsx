/*
 * Shows one gallery album and lets the school publish it, fill it, edit it and delete it. The
 * screen reads the album and hands it, together with its query, to `Album`, which holds the
 * changes. Adding, publishing, taking out and deleting all send their request through `shown`. Two
 * sheets stand before three of them: one picks a picture from the library, the other asks for a
 * reason before something is removed.
 */
import { useQuery } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import { cms } from '@/client/endpoints/cms';
import { Button } from '@/ui/Button';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { goneFrom } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useReadAtOpening } from '@/ui/useReadAtOpening';
import { useSave } from '@/ui/useSave';
import { useSheet } from '@/ui/useSheet';
import { AlbumAbout } from './AlbumAbout';
import { AlbumPhotographs } from './AlbumPhotographs';
import { albumQuery, albumsQuery, useShownToVisitors, type GalleryAlbum, type GalleryItem } from './albums';
import { MediaPickSheet } from './MediaPickSheet';
import { StatusPill } from './StatusPill';
import { useDeleted } from './useDeleted';

/** One album: what is in it, what it is called, and whether visitors see it. */
export function WebsiteAlbumScreen({ id }: { id: string }) {
  // The same query object is read here and passed on to `Album`, so that its lookups concern the
  // album on screen.
  const query = useReadAtOpening(albumQuery(id));
  const album = useQuery(query);
  return (
    <Screen title={album.data?.title ?? 'Album'} shows={[album]} gap="lg">
      <Reading of={album} failed="Not found">
        {found => <Album album={found} query={query} />}
      </Reading>
    </Screen>
  );
}

/**
 * Rendered with an album that has been read, so nothing in it has to deal with missing data.
 */
function Album({ album, query }: { album: GalleryAlbum; query: ReturnType<typeof albumQuery> }) {
  const { id, title, status, items } = album;
  const isLive = status === 'PUBLISHED';
  // Once the album is deleted, `isDeleted` takes `AlbumAbout` off the screen, so that nothing more
  // is edited in an album that is gone.
  const { isDeleted, leave } = useDeleted();
  const picking = useSheet();
  /** A photograph to take out, or the whole album. */
  const removing = useSheet<GalleryItem | 'album'>();

  const shown = useShownToVisitors();
  // Run with the id of a library picture, which the album knows as `fileId`. An added photograph
  // is therefore recognised by `fileId`, while taking one out goes by the item's own `id`.
  const add = useSave({
    list: query,
    body: (fileId: string) => ({ fileId }),
    // The endpoint takes a list; a picked picture is sent as a list of one.
    add: item => shown(cms.addAlbumItems(id, [item])),
    isIt: (added, sent) => added.fileId === sent.fileId,
    about: sent => sent.fileId,
    done: 'Photograph added',
    failed: 'Not added',
  });
  // Asks for a definite status instead of a switch to the other one: a live album is sent DRAFT,
  // and repeating the request asks for the same again.
  const turn = useChange(
    (status: 'DRAFT' | 'PUBLISHED') =>
      shown(cms.setAlbumStatus<Pick<GalleryAlbum, 'status'>>(id, { status })),
    {
      // Answers with the album if it already has the wanted status, otherwise with false. The
      // album will do as an answer because `done` reads nothing but the status.
      lookUp: async status => {
        // Calls the reading directly instead of asking the cache, which may still hold the former
        // status.
        const now = await query.queryFn();
        return now.status === status && now;
      },
      // Goes by the status in the answer and not by the one asked for, so the message tells what
      // holds now.
      done: answer =>
        answer.status === 'PUBLISHED'
          ? ['Published', 'It is on the school website now.']
          : ['Taken down', 'It is no longer on the website.'],
      failed: 'Nothing changed',
    },
  );
  const takeOut = useChange(
    ({ itemId, reason }: { itemId: string; reason: string }) =>
      shown(cms.removeAlbumItem(id, itemId, reason)),
    {
      // Names the photograph alone; the wording of the reason has no part in what the change is
      // about.
      about: ({ itemId }) => itemId,
      lookUp: ({ itemId }) => goneFrom(query)(itemId),
      done: 'Removed from the album',
    },
  );
  const remove = useChange((reason: string) => shown(cms.removeAlbum(id, reason)), {
    // Looks in the list of albums, not in the album's own query, which is no place to find an
    // album that has been deleted.
    lookUp: () => goneFrom(albumsQuery)(id),
    done: 'Album deleted',
    leave,
  });

  // The subject tells the two removals apart: the word 'album' opens the sheet for the whole
  // album, a gallery item the one for that photograph, whose `id` goes out with the reason.
  return (
    <>
      <View style={styles.status}>
        <StatusPill status={status} />
        <Text variant="footnote" tone="secondary" style={styles.count}>
          {plural(items.length, 'photograph')}
        </Text>
        <Button
          compact
          variant={isLive ? 'outline' : 'filled'}
          label={isLive ? 'Take it down' : 'Publish'}
          busy={turn.busy}
          onPress={() => turn.run(isLive ? 'DRAFT' : 'PUBLISHED')}
        />
      </View>
      <Button
        variant="tinted"
        icon="plus"
        label="Add photographs"
        busy={add.busy}
        onPress={() => picking.open()}
      />
      <AlbumPhotographs albumId={id} items={items} onRemove={removing.open} />
      {!isDeleted && (
        <AlbumAbout album={album} queryKey={query.queryKey} onDelete={() => removing.open('album')} />
      )}

      {picking.show((_, close) => (
        <MediaPickSheet
          title="Add a photograph"
          onClose={close}
          onPick={picture => {
            // The sheet can go first: `add` belongs to `Album` and not to the sheet, so it carries
            // on and shows as busy on the "Add photographs" button.
            close();
            add.run(picture.id);
          }}
        />
      ))}
      {removing.show((subject, close) =>
        subject === 'album' ? (
          <ReasonSheet
            onClose={close}
            title="Delete this album"
            description={`“${title}” and its ${plural(items.length, 'photograph')} will be removed from the website. The pictures themselves stay in the library.`}
            confirmLabel="Delete the album"
            destructive
            placeholder="Why is this being removed?"
            onConfirm={remove.send}
          />
        ) : (
          <ReasonSheet
            onClose={close}
            title="Remove this photograph"
            description="It is taken out of this album. The picture itself stays in the library and anywhere else it is used."
            confirmLabel="Remove it"
            destructive
            placeholder="Why is this being removed?"
            onConfirm={reason => takeOut.send({ itemId: subject.id, reason })}
          />
        ),
      )}
    </>
  );
}

/**
 * `count` takes up the free width and so pushes the publish button to the far edge; on a narrow
 * screen the row wraps.
 */
const styles = StyleSheet.create({
  status: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm, minHeight: 44 },
  count: { flexGrow: 1 },
});
