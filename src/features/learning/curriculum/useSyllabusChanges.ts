import { useQueryClient } from '@tanstack/react-query';
import type { Form } from '@/client/adapter';
import { learning, type Chapter, type LearningResource, type Syllabus } from '@/client/endpoints/learning';
import { useAddOnce } from '@/ui/useAddOnce';
import { useChange, type ChangeOptions } from '@/ui/useChange';

/** With its chapters and materials as the items of a list. */
const listed = (syllabus: Syllabus) => ({ ...syllabus, items: [...syllabus.units, ...syllabus.resources] });

export const syllabusQuery = (id: string) => ({
  queryKey: ['learning', 'curriculum', id],
  queryFn: async () => listed(await learning.curriculum(id)),
});

/** What shows some of the syllabus elsewhere: the lists of the year, and the spaces of the classes. */
const TOUCHES = [
  ['learning', 'curricula'],
  ['learning', 'course'],
];

type SyllabusChangeOptions<Given> = Omit<ChangeOptions<Given, void>, 'touches'> & {
  /** For something new, which must not stand there twice: whether this is it. */
  adds?: (item: Chapter | LearningResource) => boolean;
};

/** A change of a syllabus. The school answers with the whole of it, which takes its place on screen at once. */
export function useSyllabusChange<Given = void>(
  id: string,
  call: (given: Given) => Promise<Syllabus>,
  { adds, ...options }: SyllabusChangeOptions<Given>,
) {
  const cache = useQueryClient();
  const syllabus = syllabusQuery(id);
  const { queryKey } = syllabus;
  const addOnce = useAddOnce<Chapter | LearningResource>(syllabus);
  const changeAndShow = async (given: Given) => {
    try {
      const answer = await (adds ? addOnce(() => call(given), adds) : call(given));
      // What was found after a lost answer is on screen already.
      if (!('units' in answer)) return;
      // What is still being read is older.
      await cache.cancelQueries({ queryKey });
      cache.setQueryData(queryKey, listed(answer));
    } catch (failure) {
      // The answer alone may have been lost.
      void cache.invalidateQueries({ queryKey });
      throw failure;
    }
  };
  return useChange(changeAndShow, { ...options, touches: TOUCHES });
}

export interface Removal {
  what: 'chapter' | 'material';
  id: string;
  title: string;
}

/** What a writer changes on the page itself, without a form. */
export function useSyllabusChanges(id: string) {
  const failed = 'Nothing changed';
  const about = (record: { id: string }) => record.id;
  return {
    publish: useSyllabusChange(id, (isPublished: boolean) => learning.updateCurriculum(id, { isPublished }), {
      done: (_, isPublished) =>
        isPublished
          ? ['Published', 'Every pupil in the year group can read the visible chapters now.']
          : ['Taken down', 'Pupils can no longer see it. Nothing has been deleted.'],
      failed,
    }),
    flipChapter: useSyllabusChange(
      id,
      (unit: Chapter) => learning.updateUnit(id, unit.id, { isPublished: !unit.isPublished }),
      { failed, about },
    ),
    flipMaterial: useSyllabusChange(
      id,
      (material: LearningResource) =>
        learning.updateResource(id, material.id, { isPublished: !material.isPublished }),
      { failed, about },
    ),
    reorder: useSyllabusChange(
      id,
      ({ order }: { id: string; order: Form<'reorderCurriculum'> }) => learning.reorderCurriculum(id, order),
      { failed, about },
    ),
    remove: useSyllabusChange(
      id,
      ({ what, id: removed, reason }: Removal & { reason: string }) =>
        what === 'chapter'
          ? learning.removeUnit(id, removed, reason)
          : learning.removeResource(id, removed, reason),
      { done: (_, { what }) => (what === 'chapter' ? 'Chapter removed' : 'Material removed') },
    ),
  };
}
