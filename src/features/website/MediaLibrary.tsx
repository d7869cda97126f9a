/*
 * Shows the school's pictures in a searchable grid, adds new ones from the camera or the phone,
 * and either hands one to the caller or removes it. What is typed reaches the query after a delay,
 * and the answer is cut into rows of thumbnails. With `onPick` a press on a picture chooses it and
 * no Remove button is shown; without it the pictures can't be pressed but can be removed. An
 * upload ends in `onPick` as well, provided the library is still on screen.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { cms, type MediaItem } from '@/client/endpoints/cms';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { runsOf } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { Press } from '@/ui/Press';
import { Reading } from '@/ui/Reading';
import { goneFrom } from '@/ui/schoolLists';
import { SearchBar } from '@/ui/SearchBar';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useDebounced } from '@/ui/useDebounced';
import { useIsShown } from '@/ui/useIsShown';
import { usePictureUpload } from '@/ui/usePictureUpload';
import { MediaThumb } from './MediaThumb';

/**
 * The key of each search here begins with this. React Query matches keys by their beginning, so
 * naming this one can reach the lists of all searches and not just the one on screen.
 */
const LIBRARY = ['cms', 'media'];
/**
 * Also sets how many empty places fill up the last row: 7 pictures make rows of 3, 3 and 1, and
 * the last one gets 2 empty views, so that its picture is no wider than the others.
 */
const IN_A_ROW = 3;

/** The school's pictures for the website: to choose one of them with `onPick`, otherwise to tidy them up. */
export function MediaLibrary({ onPick }: { onPick?: (picture: MediaItem) => void }) {
  const toast = useToast();
  // The field shows `typed` at once, while the query goes by `search`. Just after the field is
  // cleared, `typed` is empty and `search` still holds the old word, so the condition for the
  // search bar asks about both. With both empty, it takes more than 8 pictures to show the bar.
  const [typed, setTyped] = useState('');
  const search = useDebounced(typed);
  const libraryQuery = {
    // A search for "map" must not meet what else is kept about pictures.
    queryKey: [...LIBRARY, { search }],
    // Asks for at most 60. If `total` is larger, say 75, the line under the grid reads "Showing 60
    // of 75", and the rest is reached by a narrower search.
    queryFn: () => cms.media({ search, limit: 60 }),
  };
  const library = useQuery(libraryQuery);
  const isShown = useIsShown();
  const uploadFrom = usePictureUpload<MediaItem>(
    picture => {
      toast.success('Picture added');
      // Who has closed the library meanwhile has chosen already, or goes on writing.
      if (isShown.current) onPick?.(picture);
    },
    { touches: LIBRARY },
  );
  // Run with the whole picture and not just its id, because `lookUp` needs the file name to search
  // by.
  const remove = useChange(({ id }: MediaItem) => cms.removeMedia(id), {
    about: ({ id }) => id,
    // The list may show only its beginning, where another picture can have taken this one's place.
    lookUp: picture => goneFrom(() => cms.media({ search: picture.originalName, limit: 100 }))(picture),
    touches: [LIBRARY],
    done: ['Removed', 'It will be permanently deleted after 30 days.'],
    failed: 'Not removed',
    waits: true,
  });

  return (
    <View style={styles.library}>
      <ButtonPair>
        <Button compact variant="tinted" icon="camera" label="Take a photo" {...uploadFrom('camera')} />
        <Button compact variant="tinted" icon="photo" label="From the phone" {...uploadFrom('library')} />
      </ButtonPair>
      {/* It stays while the words in it give way to others. */}
      {(typed !== '' || search !== '' || (library.data?.items.length ?? 0) > 8) && (
        <SearchBar value={typed} onChangeText={setTyped} placeholder="Search by file name" />
      )}
      <Reading
        of={library}
        strict
        empty={
          typed
            ? { icon: 'image', title: 'Nothing matched', detail: 'Try a different file name.' }
            : {
                icon: 'image',
                title: 'No pictures yet',
                detail: 'Photographs you add here can be used anywhere on the website.',
              }
        }
      >
        {({ items, total }) => (
          <>
            <LongList items={runsOf(items, IN_A_ROW)} keyOf={([first]) => first.id}>
              {row => (
                <View style={styles.row}>
                  {row.map(picture => (
                    <Picture
                      key={picture.id}
                      picture={picture}
                      onPick={onPick && (() => onPick(picture))}
                      onRemove={onPick ? undefined : () => remove.run(picture)}
                      isRemoving={remove.busy}
                    />
                  ))}
                  {Array.from({ length: IN_A_ROW - row.length }, (_, place) => (
                    <View key={place} style={styles.picture} />
                  ))}
                </View>
              )}
            </LongList>
            {total > items.length && (
              <Text variant="footnote" tone="secondary">
                {`Showing ${items.length} of ${total}. Search to narrow it down.`}
              </Text>
            )}
          </>
        )}
      </Reading>
    </View>
  );
}

type PictureProps = {
  picture: MediaItem;
  /**
   * A tile gets either this or `onRemove`, since the library derives both from its own `onPick`.
   */
  onPick?: () => void;
  onRemove?: () => void;
  /**
   * One value for all tiles: while one picture is being removed, the Remove button of each is
   * disabled.
   */
  isRemoving: boolean;
};

function Picture({ picture, onPick, onRemove, isRemoving }: PictureProps) {
  const { originalName } = picture;
  const look = (
    <>
      <MediaThumb of={picture} />
      <Text variant="caption" tone="secondary" numberOfLines={1} style={styles.name}>
        {originalName}
      </Text>
    </>
  );
  // Both cases look the same. The press names the picture for screen readers, as the thumbnail
  // inside is hidden from them.
  return (
    <View style={styles.picture}>
      {onPick ? (
        <Press onPress={onPick} accessibilityLabel={originalName}>
          {look}
        </Press>
      ) : (
        look
      )}
      {onRemove && <Button compact variant="plain" label="Remove" disabled={isRemoving} onPress={onRemove} />}
    </View>
  );
}

const styles = StyleSheet.create({
  library: { gap: space.lg },
  row: { flexDirection: 'row', gap: space.md, paddingBottom: space.md },
  picture: { flex: 1 },
  name: { marginTop: 4, textAlign: 'center' },
});
