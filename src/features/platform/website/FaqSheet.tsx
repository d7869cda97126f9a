/*
 * Adds a question to the website's list or edits one, depending on whether a `row` is given. The
 * form is the row's values, or defaults, with the user's edits laid over them, and saving sends
 * that whole form. The language picked decides which text of the question and answer is being
 * written. Saving and removing both work against `faqsQuery`, and both close the sheet when done.
 */
import { useState } from 'react';
import { siteAdmin, type Language, type MarketingFaq } from '@/client/endpoints/siteAdmin';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { readCount } from '@/ui/figure';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useEdits } from '@/ui/useEdits';
import { useSave } from '@/ui/useSave';
import { firstText } from '../languages';
import { LangPick } from '../LangPick';
import { LocalizedField } from '../LocalizedField';
import { RemoveButton } from '../RemoveButton';
import { OrderField } from './OrderField';

/**
 * Key and reader are kept together so that whoever shows the list and the changes made here mean
 * the same cached query.
 */
export const faqsQuery = { queryKey: ['site-admin', 'faqs'], queryFn: siteAdmin.faqs };

const PAGES: { value: MarketingFaq['category']; label: string }[] = [
  { value: 'PRICING', label: 'Pricing' },
  { value: 'GENERAL', label: 'About' },
];

/**
 * Without a `row` the sheet adds a question, and the remove button is left out.
 */
type FaqSheetProps = { row?: MarketingFaq; onClose: () => void };

export function FaqSheet({ row, onClose }: FaqSheetProps) {
  const [language, setLanguage] = useState<Language>('en');
  // Worked out from the row on each render. `sortOrder` is held as text because it is edited in a
  // field: 0 or a missing row gives "0".
  const start = {
    category: row?.category ?? 'PRICING',
    question: row?.question ?? {},
    answer: row?.answer ?? {},
    isVisible: row?.isVisible ?? true,
    sortOrder: String(row?.sortOrder ?? 0),
  };
  const { edits, isEdited, edit } = useEdits<typeof start>();
  // Edits win field by field, and a field that was not edited keeps following the row.
  const form = { ...start, ...edits };
  const save = useSave({
    list: faqsQuery,
    id: row?.id,
    // Turns the order back from text into a figure; the other fields go as they are, edited or
    // not.
    body: () => ({ ...form, sortOrder: readCount(form.sortOrder) }),
    add: siteAdmin.createFaq,
    update: siteAdmin.updateFaq,
    // Recognises a question that has just been added, when there is no id to go by yet. Only the
    // sent side is trimmed, so " Is it free? " matches a listed "Is it free?".
    isIt: (added, sent) => firstText(added.question) === firstText(sent.question).trim(),
    touches: [['site-admin']],
    done: 'Saved',
    failed: 'Not saved',
    onDone: onClose,
  });
  // `holds` follows `isEdited`, so the sheet is held only once there are edits to lose.
  return (
    <Sheet
      onClose={onClose}
      holds={isEdited}
      title={row ? 'Edit question' : 'Add a question'}
      footer={<Button label="Save" busy={save.busy} onPress={save.run} />}
    >
      <SelectField
        label="Page"
        options={PAGES}
        value={form.category}
        onChange={category => edit({ category })}
      />
      <OrderField
        problem={fieldProblems(save.failure).sortOrder}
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
          id={row.id}
          list={faqsQuery}
          label="Remove"
          question="Remove this question?"
          message={firstText(row.question)}
          yes="Remove"
          remove={siteAdmin.deleteFaq}
          touches={[['site-admin']]}
          done="Question removed"
          failed="Not removed"
          onDone={onClose}
        />
      )}
    </Sheet>
  );
}
