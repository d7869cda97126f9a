import { useQueryClient } from '@tanstack/react-query';
import type { Form } from '@/client/adapter';
import { learning, type Chapter, type LearningResource, type Syllabus } from '@/client/endpoints/learning';
import { isUnanswered, OutcomeUnknown } from '@/client/unanswered';
import { useChange, type ChangeOptions } from '@/ui/useChange';

export const syllabusKey = (id: string) => ['learning', 'curriculum', id];

/** What shows some of the syllabus elsewhere: the lists of the year, and the spaces of the classes. */
const TOUCHES = [
  ['learning', 'curricula'],
  ['learning', 'course'],
];

type SyllabusChangeOptions<Given> = Omit<ChangeOptions<Given, Syllabus>, 'touches'> & {
  /** For something new: how many such things a syllabus holds. One more of them is there also when the answer is lost. */
  count?: (syllabus: Syllabus) => number;
};

/** A change of a syllabus. The school answers with the whole of it, which takes its place on screen at once. */
export function useSyllabusChange<Given = void>(
  id: string,
  call: (given: Given) => Promise<Syllabus>,
  { count, ...options }: SyllabusChangeOptions<Given>,
) {
  const cache = useQueryClient();
  const queryKey = syllabusKey(id);
  const withAdded = async (failure: unknown, before?: Syllabus) => {
    if (!count || !before || !isUnanswered(failure)) throw failure;
    const now = await learning.curriculum(id).catch(() => {
      throw new OutcomeUnknown();
    });
    if (count(now) <= count(before)) throw failure;
    return now;
  };
  const changeAndShow = async (given: Given) => {
    const before = cache.getQueryData<Syllabus>(queryKey);
    try {
      const syllabus = await call(given).catch(failure => withAdded(failure, before));
      // What is still being read is older.
      await cache.cancelQueries({ queryKey });
      cache.setQueryData(queryKey, syllabus);
      return syllabus;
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
