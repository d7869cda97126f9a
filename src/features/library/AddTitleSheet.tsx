/*
 * Collects one new title for the library and sends it together with its number of copies. The
 * fields live in separate pieces of state as typed, and body trims and converts them into what
 * createItem takes. Pressing the button runs the save. Problems found in a failed save return
 * through fieldProblems to the title, ISBN and copies fields. The category choices are read from
 * shelvesQuery, with an empty value standing for a title that isn't classified.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { library, type LibraryItem } from '@/client/endpoints/library';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { optionsOf } from '@/ui/lists';
import { plural } from '@/ui/numbers';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { shelvesQuery } from './borrowing';

/**
 * As const keeps the values literal, so the kind state and the request accept these five and no
 * other text.
 */
const KINDS = [
  { value: 'BOOK', label: 'Book' },
  { value: 'TEXTBOOK', label: 'Textbook' },
  { value: 'REFERENCE', label: 'Reference' },
  { value: 'PERIODICAL', label: 'Periodical' },
  { value: 'EBOOK', label: 'E-book' },
] as const;

export function AddTitleSheet({ onClose }: { onClose: () => void }) {
  const [title, setTitle] = useState('');
  const [author, setAuthor] = useState('');
  const [isbn, setIsbn] = useState('');
  const [categoryId, setCategoryId] = useState('');
  const [kind, setKind] = useState<(typeof KINDS)[number]['value']>('BOOK');
  // Kept as text, since a field may be empty for a moment while somebody types a new number.
  const [copies, setCopies] = useState('1');
  const shelves = useQuery(shelvesQuery);

  const add = useSave({
    // The key has the same shape as the one in Catalogue, so a search there for exactly this title
    // shares the cache entry.
    list: ({ title }) => ({
      queryKey: ['library', 'catalogue', 'search', title],
      queryFn: () => library.search({ search: title }),
    }),
    // Blank optional fields go out as undefined, not as empty text: an author of two spaces trims
    // to nothing and is left out. A count that reads as 0 is sent as 1.
    body: () => ({
      title: title.trim(),
      author: author.trim() || undefined,
      isbn: isbn.trim() || undefined,
      categoryId: categoryId || undefined,
      kind,
      copies: readCount(copies) || 1,
    }),
    add: library.createItem<{ copies: unknown[] }>,
    // The sent author is undefined when left blank while a listed item has null, so the sent one
    // is turned into null before the two are compared.
    isIt: (item: LibraryItem, sent) => item.title === sent.title && item.author === (sent.author ?? null),
    touches: [['library']],
    // Two shapes can arrive: an answer from createItem with an array of copies, or a catalogue
    // item that has a copyCount instead. Looking for copies tells them apart.
    done: added =>
      `Added with ${plural('copies' in added ? added.copies.length : added.copyCount, 'copy', 'copies')}.`,
    failed: 'Not added',
    onDone: onClose,
  });
  const problems = fieldProblems(add.failure);

  return (
    <Sheet
      onClose={onClose}
      title="Add a title"
      footer={<Button label="Add it" disabled={title.trim().length < 2} busy={add.busy} onPress={add.run} />}
    >
      <Field label="Title" required problem={problems.title} value={title} onChangeText={setTitle} />
      <Field label="Author" hint="Optional." value={author} onChangeText={setAuthor} />
      <Field
        label="ISBN"
        hint="Optional."
        problem={problems.isbn}
        keyboardType="number-pad"
        value={isbn}
        onChangeText={setIsbn}
      />
      <SelectField
        label="Category"
        hint="Set the list under Shelves."
        options={[{ value: '', label: 'Not classified yet' }, ...optionsOf(shelves.data?.items)]}
        value={categoryId}
        onChange={setCategoryId}
      />
      <SelectField label="Kind" options={KINDS} value={kind} onChange={setKind} />
      <Field
        label="How many copies"
        problem={problems.copies}
        hint="Each gets its own accession number."
        figure="count"
        value={copies}
        onChangeText={setCopies}
      />
    </Sheet>
  );
}
