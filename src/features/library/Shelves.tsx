import { useQuery } from '@tanstack/react-query';
import { useState, type Dispatch, type SetStateAction } from 'react';
import { StyleSheet, View } from 'react-native';
import { library, type LibraryCategory } from '@/client/endpoints/library';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { plural } from '@/ui/format';
import { Reading } from '@/ui/Reading';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { shelvesQuery } from './borrowing';
import { asEdited, MOST_SHELVES, moved, toSave, type EditedShelf } from './shelfList';

/** The shelves by which borrowers browse. Saving replaces the whole list, so it is edited only once it has been read. */
export function Shelves() {
  const shelves = useQuery(shelvesQuery);
  const [edited, setEdited] = useState<Edited>(null);
  return (
    // What was changed outlasts a line that breaks.
    <Reading of={shelves} strict={!edited}>
      {({ items }) => <ShelfList saved={items} edited={edited} setEdited={setEdited} />}
    </Reading>
  );
}

/** The list as it is to be; none while nothing has been changed. */
type Edited = readonly EditedShelf[] | null;

type ShelfListProps = {
  saved: readonly LibraryCategory[];
  edited: Edited;
  setEdited: Dispatch<SetStateAction<Edited>>;
};

function ShelfList({ saved, edited, setEdited }: ShelfListProps) {
  const [added, setAdded] = useState(0);
  const shelves = edited ?? asEdited(saved);
  const save = useChange((list: readonly EditedShelf[]) => library.saveCategories(toSave(list)), {
    touches: [['library']],
    done: ['Saved', 'Borrowers browse the catalogue in this order.'],
    failed: 'Nothing changed',
    // What was changed while it was on its way is still to be saved.
    onDone: (_, sent) => setEdited(now => (now === sent ? null : now)),
    waits: true,
  });
  const add = () => {
    setAdded(added + 1);
    setEdited([...shelves, { key: `new ${added}`, name: '' }]);
  };
  const titlesOn = (id?: string) => saved.find(shelf => shelf.id === id)?.titleCount ?? 0;

  return (
    <>
      <Text variant="footnote" tone="secondary">
        The categories borrowers browse by, in the order they see them.
      </Text>
      {shelves.map(({ key, id, name }, index) => (
        <Card key={key}>
          <Field
            label={plural(titlesOn(id), 'title')}
            placeholder="Junior fiction"
            maxLength={80}
            value={name}
            onChangeText={text =>
              setEdited(shelves.map(shelf => (shelf.key === key ? { ...shelf, name: text } : shelf)))
            }
          />
          <View style={styles.steps}>
            <Button
              compact
              variant="plain"
              label="Up"
              disabled={index === 0}
              onPress={() => setEdited(moved(shelves, index, -1))}
            />
            <Button
              compact
              variant="plain"
              label="Down"
              disabled={index === shelves.length - 1}
              onPress={() => setEdited(moved(shelves, index, 1))}
            />
            <View style={styles.gap} />
            <Button
              compact
              variant="plain"
              label="Remove"
              onPress={() => setEdited(shelves.filter(shelf => shelf.key !== key))}
            />
          </View>
        </Card>
      ))}
      {shelves.length < MOST_SHELVES && (
        <Button variant="plain" icon="plus" label="Add a shelf" onPress={add} />
      )}
      {(shelves.some(({ id }) => !id) || shelves.length !== saved.length) && (
        <Banner
          title="Removing a shelf does not remove its books"
          detail="They go back to being unclassified until somebody puts them somewhere."
        />
      )}
      <Button label="Save" disabled={!edited} busy={save.busy} onPress={() => edited && save.run(edited)} />
    </>
  );
}

const styles = StyleSheet.create({
  steps: { flexDirection: 'row' },
  gap: { flex: 1 },
});
