/*
 * Shows a photograph and lets it be replaced or removed. A chosen picture is checked, shown at
 * once from the device as a preview, and then handed to onUpload; the preview covers photoUrl
 * until an upload fails or a removal succeeds. The owner does the storing through the callbacks
 * and is told by onChanged after each attempt. Both mutations share one problem text and one busy
 * state, so the buttons close for either.
 */
import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { errorText } from '@/client/errorText';
import { pickPhoto, type PickedFile } from '@/client/files';
import { useI18n } from '@/i18n/app';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Spinner } from '@/ui/Spinner';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';

const PHOTO_TYPES = ['image/jpeg', 'image/png', 'image/webp', 'image/heic', 'image/heif'];
/**
 * In bytes: 10 MB, or 10,485,760. A file of exactly this size still passes.
 */
const LARGEST = 10 * 1024 * 1024;

interface PhotoFieldProps {
  name: string;
  photoUrl?: string | null;
  /** Keeps its promise when the school has the picture. */
  onUpload: (photo: PickedFile) => Promise<unknown>;
  onRemove?: () => Promise<unknown>;
  /** After every change, also one of which nobody knows whether it went through. */
  onChanged?: () => unknown;
  size?: number;
  readOnly?: boolean;
}

/** A person's photograph, with what it takes to replace or remove it. */
export function PhotoField({
  name,
  photoUrl,
  onUpload,
  onRemove,
  onChanged,
  size = 96,
  readOnly = false,
}: PhotoFieldProps) {
  const { t } = useI18n();
  // The address of the picked picture on the device, or null to show what the owner gives.
  const [preview, setPreview] = useState<string | null>(null);
  const [problem, setProblem] = useState('');
  const sources = useSheet();

  const upload = useMutation({
    mutationFn: onUpload,
    // The preview stays after a success, so the picture does not flicker back to the old one while
    // the owner reads anew.
    onSuccess: () => setProblem(''),
    // Without its preview the avatar falls back to photoUrl, the picture from before the attempt.
    onError: error => {
      setPreview(null);
      setProblem(errorText(error, t));
    },
    // Not waited for, so the veil lifts when the upload is answered. The preview already shows the
    // right picture by then.
    onSettled: () => void onChanged?.(),
  });
  const removal = useMutation({
    mutationFn: async () => onRemove?.(),
    // A picture uploaded just before may still be covering photoUrl. Its preview has to go, or it
    // would stay on show after the removal.
    onSuccess: () => {
      setPreview(null);
      setProblem('');
    },
    onError: error => setProblem(errorText(error, t)),
    // The owner still gives the old picture until it has read anew.
    onSettled: async () => void (await onChanged?.()),
  });

  // Turns a rejection into a value, so that each outcome is handled in order: nothing picked ends
  // quietly, then come an error, a denied camera, a wrong type and a file that is too big. The
  // size is checked only where the photo carries a file. A picture that is turned down leaves the
  // avatar as it was.
  const take = async (source: 'camera' | 'library') => {
    const photo = await pickPhoto(source, { square: true }).catch((error: Error) => error);
    if (!photo) return;
    if (photo instanceof Error) return setProblem(errorText(photo, t));
    if (photo === 'denied') return setProblem(t('photo.cameraDenied'));
    if (!PHOTO_TYPES.includes(photo.mimeType)) return setProblem(t('photo.notAPhoto'));
    if (photo.file && photo.file.size > LARGEST) return setProblem(t('photo.tooBig'));
    setProblem('');
    setPreview(photo.uri);
    upload.mutate(photo);
  };

  // Decides more than the avatar: with no picture from either source, the label reads as adding
  // and the remove button is left out.
  const shown = preview ?? photoUrl;
  const busy = upload.isPending || removal.isPending;
  const change = t(shown ? 'photo.change' : 'photo.add');
  return (
    <View style={{ alignItems: 'center', gap: space.md }}>
      <View>
        <Avatar name={name} uri={shown} size={size} />
        {busy && (
          <View style={[styles.veil, { borderRadius: size / 2 }]}>
            <Spinner color="#FFFFFF" />
          </View>
        )}
      </View>
      {!readOnly && (
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.sm }}>
          <Button
            variant="tinted"
            icon="camera"
            label={upload.isPending ? t('photo.uploading') : change}
            disabled={busy}
            onPress={sources.open}
          />
          {shown && onRemove && (
            <Button
              variant="plain"
              label={t('photo.remove')}
              disabled={busy}
              onPress={() => removal.mutate()}
            />
          )}
        </View>
      )}
      {!!problem && (
        <Text variant="footnote" tone="critical" role="alert" style={{ textAlign: 'center' }}>
          {problem}
        </Text>
      )}
      {sources.show((_, close) => {
        // Returns the handler for one source. It closes the sheet before the picker opens, and
        // take reports its own problems, so its promise can be let go.
        const takeFrom = (source: 'camera' | 'library') => () => {
          close();
          void take(source);
        };
        return (
          <Sheet onClose={close} title={change}>
            <Section>
              <Row icon="camera" hue="blue" title={t('photo.takePhoto')} onPress={takeFrom('camera')} />
              <Row
                icon="photo"
                hue="violet"
                title={t('photo.chooseFromLibrary')}
                onPress={takeFrom('library')}
              />
            </Section>
          </Sheet>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.35)',
  },
});
