/*
 * Checks the pure functions of course.ts on small made-up data: the numbering of chapters, where a
 * subject opens, the cap on progress and the order of years. The helpers fill in only what those
 * functions read.
 */
import { expect, test } from 'vitest';
import type { LearningResource } from '@/client/endpoints/learning';
import { chaptersOf, progressOf, upNext, yearsOf, type MyCourse } from './course';

const REST = { title: 'For the whole subject', description: null };
/**
 * The title doubles as the id, so a material is put under a chapter by naming its title.
 */
const unit = (sequence: number, title: string, coveredOn: string | null = null) => ({
  id: title,
  sequence,
  title,
  description: null,
  coveredOn,
});
const material = (id: string, unitId: string | null) => ({ id, unitId }) as LearningResource;

test('chapters are numbered by their place and keep what was put under them', () => {
  const chapters = chaptersOf(
    {
      units: [unit(5, 'Unit 4.'), unit(1, 'Numbers'), unit(3, 'Chapter 2: Cells')],
      resources: [material('a', 'Numbers'), material('b', null), material('c', 'a chapter that is gone')],
    },
    REST,
  );
  // Sequences 1, 3 and 5 become numbers 1, 2 and 3. Material "c" names a unit that is not in the
  // list, yet its unitId is not null, so it lands neither under a chapter nor in the general
  // entry.
  expect(
    chapters.map(({ number, title, materials }) => [number, title, materials.map(({ id }) => id)]),
  ).toEqual([
    [1, 'Numbers', ['a']],
    [2, 'Cells', []],
    [3, 'Unit 4.', []],
    [null, 'For the whole subject', ['b']],
  ]);
});

test('a subject opens at the first chapter to come, and at its beginning once all are covered', () => {
  const resources = [material('a', null)];
  // Each argument is the covered day of one chapter. Without arguments there are no chapters, and
  // the general entry, with the id "none", is what upNext falls back on.
  const open = (...coveredOn: (string | null)[]) =>
    upNext(
      chaptersOf({ units: coveredOn.map((day, index) => unit(index, `${index}`, day)), resources }, REST),
    );
  expect(open('2026-10-01', null, null)?.number).toBe(2);
  expect(open('2026-10-01', '2026-11-01')?.number).toBe(1);
  expect(open()?.id).toBe('none');
});

test('no more chapters are covered than there are', () => {
  expect(progressOf({ units: 6, covered: 9 })).toEqual({ covered: 6, total: 6, percent: 100 });
  expect(progressOf({ units: 0, covered: null }).percent).toBe(0);
});

test('the latest year comes first, also when only the subjects name it', () => {
  const [past, present] = [2018, 2019].map(year => ({
    id: `${year}`,
    label: `${year} E.C.`,
    isCurrent: year === 2019,
  }));
  // The past year comes twice, so it must be found once only. The years are found as 2018, 2019
  // and then reversed.
  const items = [past, present, past].map(academicYear => ({ academicYear, section: null }) as MyCourse);
  const years = [past, present].map(year => ({ ...year!, grade: null, section: null }));
  expect(yearsOf({ items, years }).map(({ id }) => id)).toEqual(['2019', '2018']);
  expect(yearsOf({ items }).map(({ id }) => id)).toEqual(['2019', '2018']);
});
