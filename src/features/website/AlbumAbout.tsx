/*
 * Edits an album's title, description and cover as a set of changes laid over the album that the
 * page holds. The fields read the merged values and write into the changes. Save sends the changes
 * alone, copies them into the cached album and then settles them.
 */
import { useQueryClient, type QueryKey } from '@tanstack/react-query';
import { cms } from '@/client/endpoints/cms';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useEdits } from '@/ui/useEdits';
import { useHeldPage } from '@/ui/useHeldPage';
import { useShownToVisitors, type GalleryAlbum } from './albums';
import { MediaField } from './MediaField';

type AlbumAboutProps = {
  album: GalleryAlbum;
  /** Where the page keeps it. */
  queryKey: QueryKey;
  /**
   * Called straight from the button; this card neither asks for confirmation nor deletes anything
   * itself.
   */
  onDelete: () => void;
};

/** What an album is called and how the gallery shows it. */
export function AlbumAbout({ album, queryKey, onDelete }: AlbumAboutProps) {
  const cache = useQueryClient();
  const { edits, isEdited, edit, settle } =
    useEdits<Pick<GalleryAlbum, 'title' | 'description' | 'coverFileId'>>();
  // Edits win over the album, so a field that nobody has touched follows a newer album while a
  // touched one keeps what was typed.
  const { title, description, coverFileId } = { ...album, ...edits };
  useHeldPage(isEdited);
  const shown = useShownToVisitors();
  // The optional chaining keeps an unedited title or description undefined instead of turning it
  // into an empty text.
  const save = useChange(
    // Only what was changed: a colleague may have chosen another cover since.
    (changes: typeof edits) =>
      shown(
        cms.updateAlbum(album.id, {
          ...changes,
          title: changes.title?.trim(),
          description: changes.description?.trim(),
        }),
      ),
    {
      done: 'Saved',
      failed: 'Not saved',
      onDone: (_, changes) => {
        // On a bad line the album may not have been read again yet.
        cache.setQueryData<GalleryAlbum>(queryKey, now => now && { ...now, ...changes });
        // Comes after the cache is written, so that the saved values already lie beneath the
        // fields when the edits are settled.
        settle(changes);
      },
    },
  );
  return (
    <Card gap="md">
      <Text variant="headline" role="heading">
        About this album
      </Text>
      <Fields closed={save.busy} style={{ gap: space.md }}>
        <Field
          required
          label="Title"
          maxLength={200}
          value={title}
          onChangeText={text => edit({ title: text })}
        />
        <Field
          multiline
          label="Description"
          hint="Optional."
          maxLength={2000}
          value={description ?? ''}
          onChangeText={text => edit({ description: text })}
        />
        <MediaField
          label="Cover"
          hint="The picture shown for this album in the gallery listing."
          value={coverFileId}
          onChange={id => edit({ coverFileId: id })}
        />
      </Fields>
      <ButtonPair>
        <Button label="Save" disabled={!title.trim()} busy={save.busy} onPress={() => save.run(edits)} />
        <Button variant="outline" label="Delete the album" onPress={onDelete} />
      </ButtonPair>
    </Card>
  );
}
