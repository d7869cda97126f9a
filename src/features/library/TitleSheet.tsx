/*
 * Edits the text fields of a catalogue record. One list of fields drives the starting values, the
 * inputs and the values named for the save, so the three can't drift apart. What is typed stays
 * raw in the state; a trimmed version is derived from it on each render and is what gets sent.
 */
import { useState } from 'react';
import { library } from '@/client/endpoints/library';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import type { TitleRecord } from './title';

/**
 * The names must be keys of TitleRecord, since they index the record directly; `as const` keeps
 * them as literals so that the compiler checks this.
 */
const FIELDS = [
  { name: 'title', label: 'Title', hint: undefined },
  { name: 'subtitle', label: 'Subtitle', hint: 'Optional.' },
  { name: 'author', label: 'Author', hint: 'Optional.' },
  { name: 'publisher', label: 'Publisher', hint: 'Optional.' },
  { name: 'isbn', label: 'ISBN', hint: 'Optional.' },
  { name: 'classification', label: 'Shelf classification', hint: 'Dewey, or whatever this library uses.' },
  { name: 'summary', label: 'Summary', hint: 'Optional.' },
] as const;

/** What the catalogue says of a title. */
export function TitleSheet({ title: record, onClose }: { title: TitleRecord; onClose: () => void }) {
  // Runs on the first render only, so a newer record passed in later doesn't overwrite what has
  // been typed. Null becomes '' because the inputs hold text.
  const [typed, setTyped] = useState(() =>
    Object.fromEntries(FIELDS.map(({ name }) => [name, record[name] ?? ''])),
  );
  // " Emma " becomes "Emma" and a field of blanks becomes null, which is how a field is emptied.
  // The default covers undefined only: a blank title is null here, hence the checks before saving.
  const { title = '', ...rest } = Object.fromEntries(
    Object.entries(typed).map(([name, text]) => [name, text.trim() || null]),
  );
  // The title comes in as an argument because it may be null above; the button passes it on once
  // it is known to be text.
  const save = useChange((name: string) => library.updateItem(record.id, { ...rest, title: name }), {
    writes: (now: TitleRecord) => FIELDS.map(({ name }) => now[name]),
    touches: [['library']],
    done: 'Saved',
    failed: 'Not saved',
    onDone: onClose,
  });
  const problems = fieldProblems(save.failure);
  return (
    <Sheet
      onClose={onClose}
      title="Change the title"
      subtitle="The catalogue record. The copies on the shelf are separate."
      footer={
        <Button
          label="Save"
          disabled={!title || title.length < 2}
          busy={save.busy}
          onPress={() => title && save.run(title)}
        />
      }
    >
      {FIELDS.map(({ name, label, hint }) => (
        <Field
          key={name}
          label={label}
          hint={hint}
          required={name === 'title'}
          problem={problems[name]}
          multiline={name === 'summary'}
          value={typed[name]}
          onChangeText={text => setTyped(now => ({ ...now, [name]: text }))}
        />
      ))}
    </Sheet>
  );
}
