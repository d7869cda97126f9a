/*
 * Edits the four optional texts of the letterhead and saves them together. The texts pass through
 * two forms: strings for the fields, where null becomes empty, and trimmed strings or null for the
 * request. A successful save closes the sheet.
 */
import { documents } from '@/client/endpoints/documents';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { eachOf } from '@/ui/lists';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { useForm } from '@/ui/useForm';
import type { LetterheadSettings, LetterheadTexts } from './documents';

/**
 * The form, the request and `writes` are all built from this list. A name added here also needs a
 * field below.
 */
const TEXTS = ['headerLine', 'footerLine', 'registrationNumber', 'website'] as const;

type LetterheadSheetProps = { current: LetterheadSettings; onClose: () => void };

export function LetterheadSheet({ current, onClose }: LetterheadSheetProps) {
  const [form, change] = useForm(() => eachOf(TEXTS, name => current[name] ?? ''));
  // Clearing a field sends null: “ Since 1998 ” goes out as “Since 1998”, and three spaces as
  // null.
  const texts = eachOf(TEXTS, name => form[name].trim() || null);
  const save = useChange(() => documents.saveLetterhead(texts, 'Updating the school’s letterhead'), {
    // Picks the same four names out of the record it is given, so that the result has the shape of
    // `texts` and nothing else in it.
    writes: (now: LetterheadTexts) => eachOf(TEXTS, name => now[name]),
    touches: [['documents']],
    done: ['Saved', 'Documents issued from now on will carry it.'],
    failed: 'Not saved',
    onDone: onClose,
  });
  // Ties a field to its text in the form; the type of `name` keeps a misspelt one from compiling.
  const text = (name: keyof LetterheadTexts) => ({
    value: form[name],
    onChangeText: (typed: string) => change({ [name]: typed }),
  });
  return (
    <Sheet
      onClose={onClose}
      title="The letterhead"
      footer={<Button label="Save" busy={save.busy} onPress={save.run} />}
    >
      <Field
        label="Line above the rule"
        hint="Optional. A motto, an accreditation, an established date."
        placeholder="Accredited by the Education Bureau · Since 1998"
        maxLength={300}
        {...text('headerLine')}
      />
      <Field
        label="Footer"
        hint="Optional. Defaults to the school's name."
        maxLength={300}
        {...text('footerLine')}
      />
      <Field
        label="Registration or licence number"
        hint="Optional."
        maxLength={80}
        {...text('registrationNumber')}
      />
      <Field
        label="Website"
        hint="Optional."
        placeholder="www.selam.example"
        keyboardType="url"
        verbatim
        maxLength={200}
        {...text('website')}
      />
    </Sheet>
  );
}
