import { useQueryClient } from '@tanstack/react-query';
import { learning, type Chapter, type LearningResource, type Syllabus } from '@/client/endpoints/learning';
import { goneFrom } from '@/ui/schoolLists';
import { useChange } from '@/ui/useChange';
import { useTurns } from '@/ui/useTurns';
import type { Step, withChapterMoved } from './order';

/** With its chapters and materials as the items of a list. */
const listed = (syllabus: Syllabus) => ({ ...syllabus, items: [...syllabus.units, ...syllabus.resources] });

export const syllabusQuery = (id: string) => ({
  queryKey: ['learning', 'curriculum', id],
  queryFn: async () => listed(await learning.curriculum(id)),
});

/** The page of a syllabus, and what shows some of it elsewhere: the lists of the year, and the spaces of the classes. */
export const touchesOf = (id: string) => [
  syllabusQuery(id).queryKey,
  ['learning', 'curricula'],
  ['learning', 'course'],
];

/** The school answers a change with the whole syllabus, which takes its place on screen at once. */
export function useShowSyllabus(id: string) {
  const cache = useQueryClient();
  const { queryKey } = syllabusQuery(id);
  return async (change: Promise<Syllabus>): Promise<unknown> => {
    const answer = await change;
    // What is still being read is older.
    await cache.cancelQueries({ queryKey });
    return cache.setQueryData(queryKey, listed(answer));
  };
}

export interface Removal {
  what: 'chapter' | 'material';
  id: string;
  title: string;
}

interface Move {
  id: string;
  step: Step;
  orderWith: typeof withChapterMoved;
}

/** What a writer changes on the page itself, without a form. */
export function useSyllabusChanges(id: string) {
  const show = useShowSyllabus(id);
  const inTurn = useTurns();
  /** Each answer is the whole syllabus: a late one would bring back what was changed after it. */
  const take = (change: () => Promise<Syllabus>) => inTurn(() => show(change()));
  const touches = touchesOf(id);
  const ofOne = { touches, failed: 'Nothing changed', about: (record: { id: string }) => record.id };
  return {
    publish: useChange((isPublished: boolean) => take(() => learning.updateCurriculum(id, { isPublished })), {
      touches,
      done: (_, isPublished) =>
        isPublished
          ? ['Published', 'Every pupil in the year group can read the visible chapters now.']
          : ['Taken down', 'Pupils can no longer see it. Nothing has been deleted.'],
      failed: 'Nothing changed',
    }),
    flipChapter: useChange(
      (unit: Chapter) => take(() => learning.updateUnit(id, unit.id, { isPublished: !unit.isPublished })),
      ofOne,
    ),
    flipMaterial: useChange(
      (material: LearningResource) =>
        take(() => learning.updateResource(id, material.id, { isPublished: !material.isPublished })),
      ofOne,
    ),
    // The school takes the whole order, so what a colleague has added meanwhile has to be in it.
    move: useChange(
      ({ id: moved, step, orderWith }: Move) =>
        take(async () =>
          learning.reorderCurriculum(id, orderWith(await learning.curriculum(id), moved, step)),
        ),
      ofOne,
    ),
    remove: useChange(
      ({ what, id: removed, reason }: Removal & { reason: string }) =>
        take(() =>
          what === 'chapter'
            ? learning.removeUnit(id, removed, reason)
            : learning.removeResource(id, removed, reason),
        ),
      {
        touches,
        done: (_, { what }) => (what === 'chapter' ? 'Chapter removed' : 'Material removed'),
        about: record => record.id,
        lookUp: goneFrom(syllabusQuery(id)),
      },
    ),
  };
}
