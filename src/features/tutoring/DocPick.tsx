/*
 * Lets a tutor choose a photo or a paper, uploads it at once and passes the stored file to the
 * parent through onPicked. The file on show is always the doc that the parent gives back, so
 * nothing new appears until the parent has taken it over. While the upload runs, the page is held.
 */
import { StyleSheet, View } from 'react-native';
import { pickDocument, pickPhoto, uploadTo } from '@/client/files';
import { useWebT } from '@/i18n/web';
import { useSignedIn } from '@/shell/session';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { FieldFrame } from '@/ui/FieldFrame';
import { Pill } from '@/ui/Pill';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useHeldPage } from '@/ui/useHeldPage';
import { useOpenLink } from '@/ui/useOpenLink';
import type { StoredFile } from './profile';

type DocPickProps = {
  /**
   * Also the title under which the stored file is opened.
   */
  label: string;
  hint?: string;
  /**
   * Goes along with the upload as a field beside the file.
   */
  purpose: string;
  /**
   * Without a file a paper shows a dash in a neutral pill, and the button offers to upload instead
   * of to replace.
   */
  doc?: StoredFile | null;
  /**
   * Called after an upload that gave a file, and not when the picker came back without one.
   */
  onPicked: (file: StoredFile) => void;
  /** A picture to be seen, cut to a square, in place of a paper. */
  photo?: boolean;
};

/** A file of the tutor's profile. It is uploaded as soon as it is chosen. */
export function DocPick({ label, hint, purpose, doc, onPicked, photo = false }: DocPickProps) {
  const t = useWebT('tutoring');
  const { displayName } = useSignedIn().snapshot.user;
  const openLink = useOpenLink();
  const upload = useChange(
    async () => {
      // A photo comes from the library and is cut square; a paper may be a PDF or any image.
      const file = photo
        ? await pickPhoto('library', { square: true })
        : await pickDocument(['application/pdf', 'image/*']);
      // 'denied' is a non-empty string and would pass for a file, so it is ruled out by name. Both
      // it and an empty choice end as null, which onDone passes over: the earlier file stays as it
      // was.
      return file && file !== 'denied' ? uploadTo<StoredFile>('/files', file, { purpose }) : null;
    },
    { failed: true, onDone: file => file && onPicked(file) },
  );
  // It is part of the profile only once it has arrived and been saved.
  useHeldPage(upload.busy);
  // The empty object is needed because taking url out of null or undefined would throw. With no
  // url the view button is left out, and a photo without a thumbnail falls back to the full
  // picture's url.
  const { url } = doc ?? {};
  return (
    <FieldFrame label={label} hint={hint}>
      <View style={styles.field}>
        {photo ? (
          <Avatar name={displayName} uri={doc?.thumbnailUrl ?? url} size={72} />
        ) : (
          <View style={styles.name}>
            <Pill
              label={doc?.name ?? '—'}
              icon={doc ? 'check' : undefined}
              tone={doc ? 'positive' : 'neutral'}
            />
          </View>
        )}
        <Button
          compact
          variant="tinted"
          icon="upload"
          label={t(doc ? 'editor.replace' : 'editor.upload')}
          busy={upload.busy}
          onPress={upload.run}
        />
        {url && (
          <Button compact variant="plain" label={t('editor.view')} onPress={() => openLink(url, label)} />
        )}
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  field: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  name: { flexGrow: 1, maxWidth: '100%' },
});
