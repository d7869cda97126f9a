/*
 * Draws a form for whichever block it is given, from the list of fields in BLOCKS. A shared field
 * is a plain box holding one string; any other is a LocalizedField showing the text of the picked
 * language. Edits are kept under the field's name, laid over the initial wording, and bodyOf turns
 * the result into what saveContent sends. The switch for the live counts belongs to the home block
 * alone and is kept beside the fields as showStats.
 */
import { useState } from 'react';
import { siteAdmin, type ContentBlock, type Language } from '@/client/endpoints/siteAdmin';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { useEdits } from '@/ui/useEdits';
import { LangPick } from '../LangPick';
import { LocalizedField } from '../LocalizedField';
import { BLOCKS, bodyOf, sharedText, showsCounts, textsOf, type Stored } from './wording';

type WordingSheetProps = { block: ContentBlock; initial: Stored; onClose: () => void };

export function WordingSheet({ block, initial, onClose }: WordingSheetProps) {
  const [language, setLanguage] = useState<Language>('en');
  // The fields of a block are known only at run time, so edits have the loose Stored type and the
  // values are narrowed by sharedText and textsOf when they are read.
  const { edits, isEdited, edit } = useEdits<Stored>();
  const form = { ...initial, ...edits };
  // The body is made from the whole form, so fields that nobody touched are sent again with their
  // initial wording.
  const save = useChange(() => siteAdmin.saveContent(block, bodyOf(block, form)), {
    // The reply wraps the wording in stored, and this takes it out.
    writes: ({ stored }: { stored: Stored }) => stored,
    touches: [['site-admin']],
    done: ['Saved', 'The website shows it within a minute.'],
    failed: 'Not saved',
    onDone: onClose,
  });
  const problems = fieldProblems(save.failure);
  const { title, fields } = BLOCKS[block];
  // In the loop below, name and isShared are taken out of the field before the rest is spread, so
  // label, hint, maxLength and the like become props and those two do not. A field added to BLOCKS
  // therefore needs no change here, as long as it is either one string or a set of texts.
  return (
    <Sheet
      onClose={onClose}
      holds={isEdited}
      title={title}
      footer={<Button label="Save" busy={save.busy} onPress={save.run} />}
    >
      <LangPick value={language} onChange={setLanguage} />
      {fields.map(({ name, isShared, ...field }) =>
        isShared ? (
          <Field
            key={name}
            {...field}
            problem={problems[name]}
            value={sharedText(form[name])}
            onChangeText={text => edit({ [name]: text })}
          />
        ) : (
          <LocalizedField
            key={name}
            {...field}
            language={language}
            texts={textsOf(form[name])}
            onChange={texts => edit({ [name]: texts })}
          />
        ),
      )}
      {block === 'home' && (
        <SwitchField
          title="Show the live counts"
          detail="Schools, pupils and teachers, counted today."
          value={showsCounts(form)}
          onChange={showStats => edit({ showStats })}
        />
      )}
    </Sheet>
  );
}
