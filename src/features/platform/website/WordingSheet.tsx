import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import {
  siteAdmin,
  type ContentBlock,
  type Language,
  type MarketingContent,
} from '@/client/endpoints/siteAdmin';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { SwitchField } from '@/ui/SwitchRow';
import { LangPick } from '../LangPick';
import { LocalizedField } from '../LocalizedField';
import { EditorSheet } from './EditorSheet';
import { useEditor } from './useEditor';
import { BLOCKS, bodyOf, contentQuery, sharedText, showsCounts, textsOf, type Stored } from './wording';

type WordingSheetProps = { block: ContentBlock; initial: Stored; onClose: () => void };

export function WordingSheet({ block, initial, onClose }: WordingSheetProps) {
  const [language, setLanguage] = useState<Language>('en');
  const cache = useQueryClient();
  const editor = useEditor({
    start: initial,
    save: async form => {
      const body = bodyOf(block, form);
      await siteAdmin.saveContent(block, body);
      // It may be opened again before the website's wording has been read anew.
      cache.setQueryData<MarketingContent>(contentQuery.queryKey, now => now && { ...now, [block]: body });
    },
    done: ['Saved', 'The website shows it within a minute.'],
    onClose,
  });
  const { form, edit } = editor;
  const problems = fieldProblems(editor.failure);
  const { title, fields } = BLOCKS[block];
  return (
    <EditorSheet
      editor={editor}
      title={title}
      footer={<Button label="Save" busy={editor.busy} onPress={editor.save} />}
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
    </EditorSheet>
  );
}
