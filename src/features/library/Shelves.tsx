import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { library, type LibraryCategory } from '@/client/endpoints/library';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useHeldPage } from '@/ui/useHeldPage';
import type { ListEdits } from '@/ui/wholeList';
import { shelvesQuery } from './borrowing';
import { asEdited, MOST_SHELVES, moved, toSave, type EditedShelf } from './shelfList';

type ShelfEdits = ListEdits<EditedShelf, LibraryCategory>;

/** The shelves by which borrowers browse. Saving replaces the whole list, so it is edited only once it has been read. */
export function Shelves() {
  const shelves = useQuery(shelvesQuery);
  const [edited, setEdited] = useState<ShelfEdits | null>(null);
  useHeldPage(!!edited);
  return (
    // What was changed outlasts a line that breaks.
    <Reading of={shelves} strict={!edited}>
      {({ items }) => <ShelfList saved={items} edited={edited} setEdited={setEdited} />}
    </Reading>
  );
}

type ShelfListProps = {
  saved: readonly LibraryCategory[];
  /** None while nothing has been changed. */
  edited: ShelfEdits | null;
  setEdited: (edits: ShelfEdits | null) => void;
};

function ShelfList({ saved, edited, setEdited }: ShelfListProps) {
  const [added, setAdded] = useState(0);
  const shelves = edited?.list ?? asEdited(saved);
  const edit = (list: readonly EditedShelf[]) =>
    setEdited({ ...edited, list, begun: edited?.begun ?? saved });
  const save = useChange(
    async (edits: ShelfEdits) => library.saveCategories(toSave(edits, (await library.categories()).items)),
    {
      touches: [['library']],
      done: ['Saved', 'Borrowers browse the catalogue in this order.'],
      failed: 'Nothing changed',
      onDone: () => setEdited(null),
      waits: true,
    },
  );
  const add = () => {
    setAdded(added + 1);
    edit([...shelves, { key: `new ${added}`, name: '' }]);
  };
  const send = () => {
    if (!edited) return;
    setEdited({ ...edited, sent: edited.list });
    save.run(edited);
  };
  const titlesOn = (id?: string) => saved.find(shelf => shelf.id === id)?.titleCount ?? 0;

  return (
    <>
      <Text variant="footnote" tone="secondary">
        The categories borrowers browse by, in the order they see them.
      </Text>
      <Fields closed={save.busy} style={styles.fields}>
        {shelves.map(({ key, id, name }, index) => (
          <Card key={key}>
            <Field
              label={plural(titlesOn(id), 'title')}
              placeholder="Junior fiction"
              maxLength={80}
              value={name}
              onChangeText={text =>
                edit(shelves.map(shelf => (shelf.key === key ? { ...shelf, name: text } : shelf)))
              }
            />
            <View style={styles.steps}>
              <Button
                compact
                variant="plain"
                label="Up"
                disabled={index === 0}
                onPress={() => edit(moved(shelves, index, -1))}
              />
              <Button
                compact
                variant="plain"
                label="Down"
                disabled={index === shelves.length - 1}
                onPress={() => edit(moved(shelves, index, 1))}
              />
              <View style={styles.gap} />
              <Button
                compact
                variant="plain"
                label="Remove"
                onPress={() => edit(shelves.filter(shelf => shelf.key !== key))}
              />
            </View>
          </Card>
        ))}
        {shelves.length < MOST_SHELVES && (
          <Button variant="plain" icon="plus" label="Add a shelf" onPress={add} />
        )}
      </Fields>
      {(shelves.some(({ id }) => !id) || shelves.length !== saved.length) && (
        <Banner
          title="Removing a shelf does not remove its books"
          detail="They go back to being unclassified until somebody puts them somewhere."
        />
      )}
      <Button label="Save" disabled={!edited} busy={save.busy} onPress={send} />
    </>
  );
}

const styles = StyleSheet.create({
  fields: { gap: space.lg },
  steps: { flexDirection: 'row' },
  gap: { flex: 1 },
});
