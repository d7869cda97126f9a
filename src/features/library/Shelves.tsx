/*
 * Edits the ordered list of shelves and saves it as a whole. The edits live in useShelfEdits,
 * which the desk calls, so they survive when the tab's component is taken down; that component
 * draws them, or the saved list where nothing was changed. The first edit puts a changed copy of
 * the saved list into state, later ones replace it, and a save that goes through drops it.
 */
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
import { asEdited, MOST_SHELVES, moved, newShelf, toSave, type EditedShelf } from './shelfList';

type ShelfEdits = ListEdits<EditedShelf, LibraryCategory>;

/** The desk keeps what is changed in the shelves, so that a look at another tab costs nothing of it. */
export function useShelfEdits() {
  // Null means that nothing was changed. A list counts as edited even if it has been brought back
  // to how it was.
  const [edits, setEdits] = useState<ShelfEdits | null>(null);
  const [sent, setSent] = useState<readonly EditedShelf[]>([]);
  useHeldPage(!!edits);
  // The categories are read afresh just before saving, past the query cache, so that toSave gets
  // what the school has now along with the edits.
  const save = useChange(
    async (all: ShelfEdits) => library.saveCategories(toSave(all, (await library.categories()).items)),
    {
      touches: [['library']],
      done: ['Saved', 'Borrowers browse the catalogue in this order.'],
      failed: 'Nothing changed',
      onDone: () => setEdits(null),
      waits: true,
    },
  );
  return {
    isEdited: !!edits,
    /** None where nothing was changed. What was sent stays to be seen until the list has been read again. */
    list: edits?.list ?? (save.busy ? sent : undefined),
    // begun keeps the saved list as it was at the first edit. If a later read brings one more
    // shelf, begun still holds the older list, so toSave gets both the start and the present.
    edit: (list: readonly EditedShelf[], saved: readonly LibraryCategory[]) =>
      setEdits({ list, begun: edits?.begun ?? saved }),
    isSaving: save.busy,
    save: () => {
      if (!edits) return;
      setSent(edits.list);
      // sent is still this render's value here, the list of the save before and empty at the
      // first, since setSent shows only in the next render.
      save.run({ ...edits, sent });
    },
  };
}

type ShelvesProps = { edits: ReturnType<typeof useShelfEdits> };

/** The shelves by which borrowers browse. Saving replaces the whole list, so it is edited only once it has been read. */
export function Shelves({ edits }: ShelvesProps) {
  const shelves = useQuery(shelvesQuery);
  return (
    // What was changed outlasts a line that breaks.
    <Reading of={shelves} strict={!edits.isEdited}>
      {({ items }) => <ShelfList saved={items} edits={edits} />}
    </Reading>
  );
}

function ShelfList({ saved, edits }: ShelvesProps & { saved: readonly LibraryCategory[] }) {
  // The edited list comes first, then the one being saved; with neither, the saved shelves are put
  // into the form for editing.
  const { isEdited, isSaving, list: shelves = asEdited(saved) } = edits;
  const edit = (list: readonly EditedShelf[]) => edits.edit(list, saved);
  // A shelf that was just added has no id, so none is found and it counts 0 titles.
  const titlesOn = (id?: string) => saved.find(shelf => shelf.id === id)?.titleCount ?? 0;

  // Shelves are told apart by key, since a new one has no id. The banner looks at ids as well as
  // at the length: with 3 saved, one removed and one added leaves 3, and the new one without an id
  // still brings it up.
  return (
    <>
      <Text variant="footnote" tone="secondary">
        The categories borrowers browse by, in the order they see them.
      </Text>
      <Fields closed={isSaving} style={styles.fields}>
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
          <Button
            variant="plain"
            icon="plus"
            label="Add a shelf"
            onPress={() => edit([...shelves, newShelf()])}
          />
        )}
      </Fields>
      {(shelves.some(({ id }) => !id) || shelves.length !== saved.length) && (
        <Banner
          title="Removing a shelf does not remove its books"
          detail="They go back to being unclassified until somebody puts them somewhere."
        />
      )}
      <Button label="Save" disabled={!isEdited} busy={isSaving} onPress={edits.save} />
    </>
  );
}

/**
 * gap is an empty view that takes the free width and pushes Remove away from Up and Down.
 */
const styles = StyleSheet.create({
  fields: { gap: space.lg },
  steps: { flexDirection: 'row' },
  gap: { flex: 1 },
});
