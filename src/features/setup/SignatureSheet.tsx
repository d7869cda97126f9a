/*
 * Records the holder, title and signature image of an office. The image is uploaded on its own
 * first and leaves an id, which `save` sends along with the typed texts. The button goes through
 * `run`, not straight to `save`, so that replacing a signature with an image by one without is
 * confirmed beforehand.
 */
import { useState } from 'react';
import { documents } from '@/client/endpoints/documents';
import { roleLabel } from '@/features/people/roles';
import { Button } from '@/ui/Button';
import { confirm } from '@/ui/confirm';
import { Field } from '@/ui/Field';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { usePictureUpload } from '@/ui/usePictureUpload';
import { humanise } from '@/ui/words';
import { signaturesQuery, type OfficeSignature } from './documents';
import { SignaturePicture } from './SignaturePicture';

/**
 * The code is what gets saved and compared with the signatures on file; only the label is shown.
 */
const OFFICES = [
  'PRINCIPAL',
  'VICE_PRINCIPAL',
  'SCHOOL_OWNER',
  'HR_MANAGER',
  'REGISTRAR',
  'CLASS_TEACHER',
].map(value => ({ value, label: roleLabel(value) }));

/**
 * The id is what gets saved. The url serves the preview alone, so an upload without one still
 * counts as a picture but shows nothing.
 */
type UploadedPicture = { id: string; url?: string | null };

type SignatureSheetProps = { present: readonly OfficeSignature[]; onClose: () => void };

/** Records who signs for an office, and how that looks. */
export function SignatureSheet({ present, onClose }: SignatureSheetProps) {
  const [role, setRole] = useState('PRINCIPAL');
  const [typedName, setName] = useState('');
  const [typedTitle, setTitle] = useState('');
  const [picture, setPicture] = useState<UploadedPicture>();
  // The trimmed name is both checked and sent: “ A ” counts as one character and leaves the button
  // disabled.
  const holderName = typedName.trim();

  // A blank title goes out as undefined, but a lacking picture as an explicit null. The line about
  // issuing documents is added only when there is a picture.
  const save = useChange(
    () =>
      documents.saveSignature(
        { role, holderName, holderTitle: typedTitle.trim() || undefined, fileId: picture?.id ?? null },
        `Recording the signature for ${humanise(role)}`,
      ),
    {
      touches: [signaturesQuery.queryKey],
      done: ['Saved', picture && 'Documents needing this office can now be issued.'],
      failed: 'Not saved',
      onDone: onClose,
    },
  );

  const run = async () => {
    // Only a signature of the chosen office that has an image matters here. For an office not on
    // file, or one recorded without an image, there is no message and so no question.
    const replaced = present.find(signature => signature.role === role && signature.imageUrl);
    const message = replaced && `The image with which ${replaced.holderName} signs is deleted.`;
    // The checks run from left to right, so the question comes up only when no picture was chosen
    // and one would be lost. If the principal has an image on file and only the name is typed, it
    // is asked; on Cancel nothing is saved and the sheet stays open with what was typed.
    if (picture || !message || (await confirm('Save it without an image?', 'Save it', 'Cancel', message)))
      save.run();
  };

  return (
    <Sheet
      onClose={onClose}
      title="Add or replace a signature"
      subtitle="A document says “Principal”; the school says who that is."
      footer={
        <Button
          label="Save this signature"
          disabled={holderName.length < 2}
          busy={save.busy}
          onPress={() => void run()}
        />
      }
    >
      <SelectField label="Office" options={OFFICES} value={role} onChange={setRole} />
      <Field
        required
        label="Who holds it"
        hint="Printed under the line."
        maxLength={200}
        value={typedName}
        onChangeText={setName}
      />
      <Field
        label="Their title as it should print"
        hint="Optional."
        placeholder="Principal"
        maxLength={120}
        value={typedTitle}
        onChangeText={setTitle}
      />
      {picture?.url && <SignaturePicture uri={picture.url} height={80} />}
      <ImageButton
        label={picture ? 'Choose a different image' : 'Choose the signature image'}
        onUploaded={setPicture}
      />
      <Text variant="footnote" tone="secondary">
        A scan or photograph, ideally on white paper. Without an image the office is recorded but documents
        needing it cannot be issued.
      </Text>
    </Sheet>
  );
}

/**
 * The uploaded picture is handed up through `onUploaded`, since the sheet needs its id when
 * saving; the button keeps none of it.
 */
type ImageButtonProps = { label: string; onUploaded: (picture: UploadedPicture) => void };

/** Stands within the sheet, which is not saved while an image is on its way. */
function ImageButton({ label, onUploaded }: ImageButtonProps) {
  // Unlike the pictures of the website, a signature is not for everybody to see.
  const uploadFrom = usePictureUpload(onUploaded, { purpose: 'SIGNATURE', entity: null });
  // What `uploadFrom` returns is spread last, so it takes precedence over a prop of the same name
  // before it.
  return <Button variant="tinted" icon="photo" label={label} {...uploadFrom('library')} />;
}
