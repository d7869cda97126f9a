import { useState } from 'react';
import { cms } from '@/client/endpoints/cms';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useHeldPage } from '@/ui/useHeldPage';
import { useShownToVisitors, type GalleryAlbum } from './albums';
import { MediaField } from './MediaField';

type AlbumAboutProps = { album: GalleryAlbum; onDelete: () => void };

/** What an album is called and how the gallery shows it. */
export function AlbumAbout({ album, onDelete }: AlbumAboutProps) {
  const [title, setTitle] = useState(album.title);
  const [description, setDescription] = useState(album.description ?? '');
  const [coverFileId, setCover] = useState(album.coverFileId);
  const shown = useShownToVisitors();
  const save = useChange(
    () =>
      shown(cms.updateAlbum(album.id, { title: title.trim(), description: description.trim(), coverFileId })),
    { done: 'Saved', failed: 'Not saved' },
  );
  const isStored = title.trim() === album.title && description.trim() === (album.description ?? '');
  useHeldPage(!isStored);
  return (
    <Card gap="md">
      <Text variant="headline" role="heading">
        About this album
      </Text>
      <Fields closed={save.busy} style={{ gap: space.md }}>
        <Field required label="Title" maxLength={200} value={title} onChangeText={setTitle} />
        <Field
          multiline
          label="Description"
          hint="Optional."
          maxLength={2000}
          value={description}
          onChangeText={setDescription}
        />
        <MediaField
          label="Cover"
          hint="The picture shown for this album in the gallery listing."
          value={coverFileId}
          onChange={setCover}
        />
      </Fields>
      <ButtonPair>
        <Button label="Save" disabled={!title.trim()} busy={save.busy} onPress={save.run} />
        <Button variant="outline" label="Delete the album" onPress={onDelete} />
      </ButtonPair>
    </Card>
  );
}
