/*
 * Edits one school of the showcase, or adds one when no row is given. The fields work on text, the
 * two numbers included, and body turns that text into what is sent: trimmed words, counts read
 * from their digits and null for an empty number of pupils. Saving and removing both name
 * showcaseQuery, the query behind the list that opens this sheet. A problem reported for pupils or
 * sortOrder is shown at its own field.
 */
import { useState } from 'react';
import { siteAdmin, type Language, type MarketingShowcase } from '@/client/endpoints/siteAdmin';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useEdits } from '@/ui/useEdits';
import { useSave } from '@/ui/useSave';
import { LangPick } from '../LangPick';
import { LocalizedField } from '../LocalizedField';
import { RemoveButton } from '../RemoveButton';
import { OrderField } from './OrderField';

/**
 * Exported so that the list and this sheet use one key. With two keys, what is written to the list
 * here would not reach the rows on the screen.
 */
export const showcaseQuery = { queryKey: ['site-admin', 'showcase'], queryFn: siteAdmin.showcase };

type SchoolSheetProps = { row?: MarketingShowcase; onClose: () => void };

export function SchoolSheet({ row, onClose }: SchoolSheetProps) {
  const [language, setLanguage] = useState<Language>('en');
  // The two numbers fall back differently. With ||, 0 pupils and an unknown number both give an
  // empty box, while 850 gives "850". With ??, an order of 0 stays "0", because 0 is a real place
  // in the order and also where a new school starts.
  const start = {
    schoolName: row?.schoolName ?? '',
    city: row?.city ?? '',
    quote: row?.quote ?? {},
    quoteBy: row?.quoteBy ?? '',
    pupils: String(row?.pupils || ''),
    sortOrder: String(row?.sortOrder ?? 0),
    isVisible: row?.isVisible ?? true,
  };
  const { edits, isEdited, edit } = useEdits<typeof start>();
  // Edited fields win over the stored ones. A quote is replaced as a whole, so an edit of it must
  // bring the texts of the other languages along.
  const form = { ...start, ...edits };
  const save = useSave({
    list: showcaseQuery,
    id: row?.id,
    // Built from the form when it is saved. Pupils are trimmed before the test, so a box with only
    // spaces gives null and does not go to readCount; the order goes there whatever it holds. City
    // and quoteBy become undefined when nothing is left after trimming.
    body: () => ({
      ...form,
      schoolName: form.schoolName.trim(),
      city: form.city.trim() || undefined,
      quoteBy: form.quoteBy.trim() || undefined,
      pupils: form.pupils.trim() ? readCount(form.pupils) : null,
      sortOrder: readCount(form.sortOrder),
    }),
    add: siteAdmin.createShowcase,
    update: siteAdmin.updateShowcase,
    // A new school has no id to be known by, so its name is compared. The sent name is already
    // trimmed: "Hill School " is looked for as "Hill School".
    isIt: (added, sent) => added.schoolName === sent.schoolName,
    touches: [['site-admin']],
    done: 'Saved',
    failed: 'Not saved',
    onDone: onClose,
  });
  const problems = fieldProblems(save.failure);
  // Save needs two characters of name after trimming, so "A " keeps it disabled and "Ab" enables
  // it. The title is the stored name and does not change while another is typed. Removing needs an
  // id, hence only for an existing row.
  return (
    <Sheet
      onClose={onClose}
      holds={isEdited}
      title={row?.schoolName ?? 'Add a school'}
      footer={
        <Button
          label="Save"
          busy={save.busy}
          disabled={form.schoolName.trim().length < 2}
          onPress={save.run}
        />
      }
    >
      <Field
        required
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
        figure="count"
        problem={problems.pupils}
        value={form.pupils}
        onChangeText={pupils => edit({ pupils })}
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
          id={row.id}
          list={showcaseQuery}
          label="Remove"
          question="Take this school off the website?"
          message={row.schoolName}
          yes="Remove"
          remove={siteAdmin.deleteShowcase}
          touches={[['site-admin']]}
          done="Taken off the website"
          failed="Not removed"
          onDone={onClose}
        />
      )}
    </Sheet>
  );
}
