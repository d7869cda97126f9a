import { gradebook } from '@/client/endpoints/gradebook';
import { handInGroups, unmarkedWork } from '@/features/gradebook/handIn';
import type { BookKey, MarkGrid } from '@/features/gradebook/markGrid';
import { readinessQuery } from '@/features/gradebook/readiness';
import { confirm } from '@/ui/confirm';
import { plural } from '@/ui/numbers';
import { listed } from '@/ui/words';

/** The results of one subject that can be handed in. */
export interface ToHandIn {
  subjectName: string;
  ready: number;
  /** The work that counts, but has no marks yet. */
  unmarked: string[];
}

export async function countReady(book: BookKey) {
  const { subjects } = await readinessQuery(book).queryFn();
  return subjects.reduce(
    (sum, { pupils, subjectName }) => sum + handInGroups(pupils, subjectName).ready.length,
    0,
  );
}

/** The subjects that somebody teaches in a class, as far as they have results to hand in. */
export async function readyBooks(sectionId: string, termId: string) {
  const { items } = await gradebook.teaching();
  const books = items
    .filter(lesson => lesson.sectionId === sectionId)
    .map(async ({ subjectId, subjectName }) => {
      const book = { sectionId, subjectId, termId };
      const [ready, grid] = await Promise.all([countReady(book), gradebook.grid<MarkGrid>(book)]);
      return { book, subjectName: subjectName ?? 'your subject', ready, unmarked: unmarkedWork(grid) };
    });
  return (await Promise.all(books)).filter(({ ready }) => ready);
}

/** Results are for the whole term: it asks first about the subjects in which work has no marks yet. */
export async function mayHandIn(subjects: readonly ToHandIn[], place: string) {
  const unfinished = subjects.filter(({ unmarked }) => unmarked.length);
  if (!unfinished.length) return true;
  const finished = subjects.flatMap(({ subjectName, unmarked }) => (unmarked.length ? [] : subjectName));
  const ready = unfinished.reduce((sum, subject) => sum + subject.ready, 0);
  return confirm(
    `Hand in ${plural(ready, 'result')} in ${place}?`,
    'Hand in',
    'Not yet',
    [
      'They are for the whole term: what you mark later will not count towards them. No marks yet:',
      ...unfinished.map(({ subjectName, unmarked }) => `${subjectName}: ${listed(unmarked)}`),
      ...(finished.length ? [`Handed in all the same: ${listed(finished)}.`] : []),
    ].join('\n'),
  );
}
