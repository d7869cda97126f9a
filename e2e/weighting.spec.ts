/*
 * Changes how the kinds of work count for Grade 12 in the browser and follows the effect on a
 * pupil's result through the API. The result is read before, after saving and after removing the
 * weighting, so the last reading has to equal the first.
 */
import type { Route } from '@playwright/test';
import { button, expect, test } from './journey';

test('a teacher weighs the marks of a year group, and its results follow', async ({ open, school }) => {
  const { records } = school;
  const section = records.sections.find(({ name }) => name === '12A')!;
  const teacher = await school.as('teacher');
  const { items } = await teacher.get('/gradebook/teaching');
  const { subjectId } = items.find(({ sectionId }: any) => sectionId === section.id);
  // The second term of the first year; the terms are counted from zero.
  const book = `/gradebook?sectionId=${section.id}&subjectId=${subjectId}&termId=${records.years[0].terms[1].id}`;
  // A function, so that each call asks the school again.
  const firstResult = async () => (await teacher.get(book)).rows[0].result.percent;
  const before = await firstResult();

  const page = await open({ as: 'teacher', at: '/gradebook/weighting' });
  const save = button(page, 'Save weighting');
  await expect(page.getByText('100% of 100')).toBeVisible();
  await expect(save).toBeDisabled();
  await button(page, 'Remove it').click();
  await expect(page.getByText('Nothing chosen yet')).toBeVisible();

  await button(page, 'Grade 12').click();
  await expect(page.getByText('Nothing chosen yet')).toBeVisible();
  // Without Quizzes, 30 and 50 remain. Assignments at 30 make 110, which blocks saving; at 20 they
  // make 100.
  await button(page, 'Start from 20 / 30 / 50').click();
  await button(page, 'Remove Quizzes').click();
  await button(page, 'Add a kind of work').click();
  await button(page, /^Assignments/).click();
  await page.getByLabel('Assignments weight').fill('30');
  await expect(page.getByText('These come to 110%. Remove 10 to reach 100.')).toBeVisible();
  await expect(save).toBeDisabled();
  await page.getByLabel('Assignments weight').fill('20');

  // What is typed while the school is still being told is saved next.
  const held: Route[] = [];
  // The request is only put aside, neither answered nor sent on, so the save stays under way until
  // continue is called.
  await page.route('**/gradebook/weighting', route => void held.push(route));
  await save.click();
  await expect.poll(() => held.length).toBe(1);
  await page.getByLabel('Why this split (optional)').fill('No quizzes in the last year.');
  await held[0].continue();
  // Lifted before the second save, which would otherwise be held for good.
  await page.unroute('**/gradebook/weighting');
  await expect(page.getByText('Grade 12 weighting saved')).toBeVisible();
  // The answer to the first save knows nothing of this note and must not wipe it.
  await expect(page.getByLabel('Why this split (optional)')).toHaveValue('No quizzes in the last year.');
  await save.click();
  // Save is disabled again once nothing is left to send.
  await expect(save).toBeDisabled();

  const year = records.years[0].id;
  const saved = await teacher.get(`/gradebook/weighting?academicYearId=${year}`);
  expect(saved.items.find(({ gradeLevel }: any) => gradeLevel.name === 'Grade 12')).toMatchObject({
    note: 'No quizzes in the last year.',
    components: [{ type: 'MIDTERM_EXAM' }, { type: 'FINAL_EXAM' }, { type: 'HOMEWORK', weight: '20' }],
  });
  // Only the homework counts so far.
  expect(await firstResult()).not.toBe(before);

  await button(page, 'Remove it').click();
  await expect(page.getByText('Nothing chosen yet')).toBeVisible();
  expect(await firstResult()).toBe(before);
});
