import { useState } from 'react';
import { documents } from '@/client/endpoints/documents';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import type { LetterheadSettings, LetterheadTexts } from './documents';

type LetterheadSheetProps = { current: LetterheadSettings; onClose: () => void };

export function LetterheadSheet({ current, onClose }: LetterheadSheetProps) {
  const [headerLine, setHeaderLine] = useState(current.headerLine ?? '');
  const [footerLine, setFooterLine] = useState(current.footerLine ?? '');
  const [registrationNumber, setRegistrationNumber] = useState(current.registrationNumber ?? '');
  const [website, setWebsite] = useState(current.website ?? '');
  const texts: LetterheadTexts = {
    headerLine: headerLine.trim() || null,
    footerLine: footerLine.trim() || null,
    registrationNumber: registrationNumber.trim() || null,
    website: website.trim() || null,
  };
  const save = useChange(() => documents.saveLetterhead(texts, 'Updating the school’s letterhead'), {
    touches: [['documents']],
    done: ['Saved', 'Documents issued from now on will carry it.'],
    failed: 'Not saved',
    onDone: onClose,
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
        value={headerLine}
        onChangeText={setHeaderLine}
      />
      <Field
        label="Footer"
        hint="Optional. Defaults to the school's name."
        maxLength={300}
        value={footerLine}
        onChangeText={setFooterLine}
      />
      <Field
        label="Registration or licence number"
        hint="Optional."
        maxLength={80}
        value={registrationNumber}
        onChangeText={setRegistrationNumber}
      />
      <Field
        label="Website"
        hint="Optional."
        placeholder="www.selam.example"
        keyboardType="url"
        verbatim
        maxLength={200}
        value={website}
        onChangeText={setWebsite}
      />
    </Sheet>
  );
}
