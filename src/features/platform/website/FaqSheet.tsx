import { useState } from 'react';
import { siteAdmin, type Language, type MarketingFaq } from '@/client/endpoints/siteAdmin';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { SelectField } from '@/ui/SelectField';
import { SwitchField } from '@/ui/SwitchRow';
import { useSaveOnce } from '@/ui/useSaveOnce';
import { firstText } from '../languages';
import { LangPick } from '../LangPick';
import { LocalizedField } from '../LocalizedField';
import { RemoveButton } from '../RemoveButton';
import { EditorSheet } from './EditorSheet';
import { OrderField } from './OrderField';
import { useEditor } from './useEditor';

export const faqsQuery = { queryKey: ['site-admin', 'faqs'], queryFn: siteAdmin.faqs };

const PAGES: { value: MarketingFaq['category']; label: string }[] = [
  { value: 'PRICING', label: 'Pricing' },
  { value: 'GENERAL', label: 'About' },
];

type FaqSheetProps = { row?: MarketingFaq; onClose: () => void };

export function FaqSheet({ row, onClose }: FaqSheetProps) {
  const [language, setLanguage] = useState<Language>('en');
  const saveOnce = useSaveOnce({
    id: row?.id,
    list: faqsQuery,
    create: siteAdmin.createFaq,
    update: siteAdmin.updateFaq,
    isIt: (added, sent) => firstText(added.question) === firstText(sent.question ?? {}).trim(),
  });
  const editor = useEditor({
    start: {
      category: row?.category ?? 'PRICING',
      question: row?.question ?? {},
      answer: row?.answer ?? {},
      isVisible: row?.isVisible ?? true,
      sortOrder: String(row?.sortOrder ?? 0),
    },
    save: written => saveOnce({ ...written, sortOrder: Number(written.sortOrder) }),
    done: 'Saved',
    onClose,
  });
  const { form, edit } = editor;
  return (
    <EditorSheet
      editor={editor}
      title={row ? 'Edit question' : 'Add a question'}
      footer={<Button label="Save" busy={editor.busy} onPress={editor.save} />}
    >
      <SelectField
        label="Page"
        options={PAGES}
        value={form.category}
        onChange={category => edit({ category })}
      />
      <OrderField
        problem={fieldProblems(editor.failure).sortOrder}
        value={form.sortOrder}
        onChange={sortOrder => edit({ sortOrder })}
      />
      <LangPick value={language} onChange={setLanguage} />
      <LocalizedField
        label="Question"
        maxLength={300}
        language={language}
        texts={form.question}
        onChange={question => edit({ question })}
      />
      <LocalizedField
        label="Answer"
        multiline
        maxLength={2000}
        language={language}
        texts={form.answer}
        onChange={answer => edit({ answer })}
      />
      <SwitchField
        title="Shown on the website"
        value={form.isVisible}
        onChange={isVisible => edit({ isVisible })}
      />
      {row && (
        <RemoveButton
          label="Remove"
          question="Remove this question?"
          yes="Remove"
          remove={() => siteAdmin.deleteFaq(row.id)}
          touches={[['site-admin']]}
          done="Question removed"
          failed="Not removed"
          onDone={onClose}
        />
      )}
    </EditorSheet>
  );
}
