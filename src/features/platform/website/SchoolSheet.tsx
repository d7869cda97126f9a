import { useState } from 'react';
import { siteAdmin, type Language, type MarketingShowcase } from '@/client/endpoints/siteAdmin';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { digitsOf, readWhole } from '@/ui/figure';
import { SwitchField } from '@/ui/SwitchRow';
import { useSaveOnce } from '@/ui/useSaveOnce';
import { LangPick } from '../LangPick';
import { LocalizedField } from '../LocalizedField';
import { RemoveButton } from '../RemoveButton';
import { EditorSheet } from './EditorSheet';
import { OrderField } from './OrderField';
import { useEditor } from './useEditor';

export const showcaseQuery = { queryKey: ['site-admin', 'showcase'], queryFn: siteAdmin.showcase };

type SchoolSheetProps = { row?: MarketingShowcase; onClose: () => void };

export function SchoolSheet({ row, onClose }: SchoolSheetProps) {
  const [language, setLanguage] = useState<Language>('en');
  const saveOnce = useSaveOnce({
    id: row?.id,
    list: showcaseQuery,
    create: siteAdmin.createShowcase,
    update: siteAdmin.updateShowcase,
    isIt: (added, sent) => added.schoolName === sent.schoolName,
  });
  const editor = useEditor({
    start: {
      schoolName: row?.schoolName ?? '',
      city: row?.city ?? '',
      quote: row?.quote ?? {},
      quoteBy: row?.quoteBy ?? '',
      pupils: String(row?.pupils || ''),
      sortOrder: String(row?.sortOrder ?? 0),
      isVisible: row?.isVisible ?? true,
    },
    save: ({ schoolName, city, quoteBy, pupils, sortOrder, ...rest }) =>
      saveOnce({
        ...rest,
        schoolName: schoolName.trim(),
        city: city.trim() || undefined,
        quoteBy: quoteBy.trim() || undefined,
        pupils: readWhole(pupils),
        sortOrder: Number(sortOrder),
      }),
    done: 'Saved',
    onClose,
  });
  const { form, edit } = editor;
  const problems = fieldProblems(editor.failure);
  return (
    <EditorSheet
      editor={editor}
      title={row?.schoolName ?? 'Add a school'}
      footer={
        <Button
          label="Save"
          busy={editor.busy}
          disabled={form.schoolName.trim().length < 2}
          onPress={editor.save}
        />
      }
    >
      <Field
        label="School"
        maxLength={160}
        value={form.schoolName}
        onChangeText={schoolName => edit({ schoolName })}
      />
      <Field label="City" maxLength={80} value={form.city} onChangeText={city => edit({ city })} />
      <LangPick value={language} onChange={setLanguage} />
      <LocalizedField
        label="What they said"
        multiline
        maxLength={600}
        language={language}
        texts={form.quote}
        onChange={quote => edit({ quote })}
      />
      <Field
        label="Said by"
        hint="Name and role"
        maxLength={120}
        value={form.quoteBy}
        onChangeText={quoteBy => edit({ quoteBy })}
      />
      <Field
        label="Pupils"
        keyboardType="number-pad"
        problem={problems.pupils}
        value={form.pupils}
        onChangeText={text => edit({ pupils: digitsOf(text) })}
      />
      <OrderField
        problem={problems.sortOrder}
        value={form.sortOrder}
        onChange={sortOrder => edit({ sortOrder })}
      />
      <SwitchField
        title="Shown on the website"
        value={form.isVisible}
        onChange={isVisible => edit({ isVisible })}
      />
      {row && (
        <RemoveButton
          label="Remove"
          question="Take this school off the website?"
          yes="Remove"
          remove={() => siteAdmin.deleteShowcase(row.id)}
          touches={[['site-admin']]}
          done="Taken off the website"
          failed="Not removed"
          onDone={onClose}
        />
      )}
    </EditorSheet>
  );
}
