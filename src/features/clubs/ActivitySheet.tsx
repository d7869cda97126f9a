/*
 * Gathers what a club did, with photographs, into one activity record. Photographs go up one by
 * one as they are picked, and the form keeps the file id that each upload returns. Recording then
 * sends the text together with those ids, so an upload has to finish before the record can be
 * made. Both steps run separately, each with its own busy state and failure message.
 */
import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { operations, type ClubActivityKind } from '@/client/endpoints/operations';
import { pickPhoto, uploadTo } from '@/client/files';
import { FormError } from '@/client/formError';
import { utcDate } from '@/device/clock';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { Flow } from '@/ui/Flow';
import { choicesOf } from '@/ui/lists';
import { Press } from '@/ui/Press';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { radius } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSave } from '@/ui/useSave';
import { touchedBy, type Club } from './club';

/**
 * The satisfies check rejects a misspelt kind but does not notice one that is absent, so a kind
 * added to ClubActivityKind has to be added here by hand.
 */
const KINDS = choicesOf([
  'MEETING',
  'COMPETITION',
  'TRIP',
  'PERFORMANCE',
  'SERVICE',
  'TRAINING',
] satisfies ClubActivityKind[]);
/**
 * The caption in the sheet spells out the same number and must change with it. At 20 photographs
 * the two picking buttons disappear; removing one brings them back.
 */
const MOST_PHOTOS = 20;

/**
 * The id names the uploaded file and goes into the record; the uri is the picked file's own and
 * serves for the preview.
 */
interface Photo {
  id: string;
  uri: string;
}

/** Records what a club did; its members see it with the photographs. */
export function ActivitySheet({ club, onClose }: { club: Club; onClose: () => void }) {
  const { t } = useI18n();
  const [title, setTitle] = useState('');
  const [kind, setKind] = useState<ClubActivityKind>('MEETING');
  const [heldOn, setHeldOn] = useState(() => utcDate());
  // Starts from the club's usual meeting place, so leaving the field alone records that place.
  // Clearing it sends none.
  const [place, setPlace] = useState(club.meetingPlace ?? '');
  const [outcome, setOutcome] = useState('');
  const [photos, setPhotos] = useState<readonly Photo[]>([]);

  // Ends in one of three ways: a refused camera throws a message for the user, a pick that yields
  // nothing returns null, and a finished upload returns the photo. Null is not a failure, so
  // onDone passes over it.
  const upload = useChange(
    async (source: 'camera' | 'library') => {
      const picked = await pickPhoto(source);
      if (picked === 'denied') throw new FormError(t('photo.cameraDenied'));
      if (!picked) return null;
      const { id } = await uploadTo<{ id: string }>('/files', picked, {
        entity: 'ClubActivity',
        purpose: 'photo',
      });
      return { id, uri: picked.uri };
    },
    {
      failed: 'Photo not added',
      // Appends to the list as it is now, not as it was when the upload began, so a photo removed
      // in the meantime does not come back.
      onDone: photo => photo && setPhotos(now => [...now, photo]),
    },
  );
  const record = useSave({
    list: {
      queryKey: ['operations', 'club', club.id, 'activities'],
      queryFn: async () => (await operations.club<Club>(club.id)).activities,
    },
    // Title is trimmed because the button and the match below rely on the trimmed form. Photo ids
    // keep the order in which the uploads were added.
    body: () => ({
      title: title.trim(),
      kind,
      heldOn,
      place: place || undefined,
      outcome: outcome || undefined,
      photoFileIds: photos.map(({ id }) => id),
    }),
    add: sent => operations.addActivity(club.id, sent),
    // A prefix test lets a stored date with a time match the plain day that was sent.
    isIt: (activity, sent) => activity.title === sent.title && activity.heldOn.startsWith(sent.heldOn),
    touches: touchedBy(club.id),
    done: 'Recorded',
    failed: 'Not recorded',
    onDone: onClose,
  });

  // In holds, the final "|| undefined" turns false into undefined, which leaves the decision to
  // the sheet instead of overruling it. The button also waits for upload.busy, since a record made
  // during an upload would go out without that photo's id.
  return (
    <Sheet
      onClose={onClose}
      title={`What ${club.name} did`}
      // Without photographs it goes by what is written.
      holds={photos.length > 0 || upload.busy || undefined}
      footer={
        <Button
          label="Record it"
          disabled={!title.trim() || upload.busy}
          busy={record.busy}
          onPress={record.run}
        />
      }
    >
      <Field
        label="What it was"
        required
        placeholder="Regional science fair"
        maxLength={200}
        value={title}
        onChangeText={setTitle}
      />
      <SelectField label="Kind" options={KINDS} value={kind} onChange={setKind} />
      <DateField label="When" value={heldOn} onChange={day => setHeldOn(day ?? utcDate())} />
      <Field label="Where" hint="Optional." maxLength={160} value={place} onChangeText={setPlace} />
      <Field
        label="How it went"
        hint="Optional — placings, awards, what came of it. This is what gets quoted later."
        multiline
        maxLength={2000}
        value={outcome}
        onChangeText={setOutcome}
      />
      <Text variant="footnote" tone="secondary">
        Photographs · optional, up to 20. Members of the club see them.
      </Text>
      {photos.length > 0 && (
        <Flow>
          {photos.map(({ id, uri }) => (
            <Press
              key={id}
              accessibilityLabel="Remove photo"
              onPress={() => setPhotos(now => now.filter(photo => photo.id !== id))}
            >
              <Image source={{ uri }} style={styles.photo} />
            </Press>
          ))}
        </Flow>
      )}
      {photos.length < MOST_PHOTOS && (
        <ButtonPair>
          <Button
            compact
            variant="tinted"
            icon="camera"
            label="Take photo"
            busy={upload.busy}
            onPress={() => upload.run('camera')}
          />
          <Button
            compact
            variant="tinted"
            icon="photo"
            label="From library"
            disabled={upload.busy}
            onPress={() => upload.run('library')}
          />
        </ButtonPair>
      )}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  photo: { width: 64, height: 64, borderRadius: radius.md },
});
