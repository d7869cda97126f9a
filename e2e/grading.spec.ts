/*
 * Checks the grading page of a school: changing a scale, adopting the national one, adding a scale
 * over a broken line, and setting splits. The forms are filled in the browser, while the outcome
 * is read from the school's records or through its API under another role. Some tests prepare
 * state behind the page's back, by emptying the scales or posting a split as a colleague. When
 * that happens matters, because it decides what the page has already loaded.
 */
import { gradingOf } from '../demo-school/data/grading';
import { breakLine, button, expect, test } from './journey';

test('a changed scale grades what is computed from now on, and leaves what families have', async ({
  open,
  school,
}) => {
  const { records } = school;
  const principal = await school.as('principal');
  // Terms count from 1 here and from 0 in the records. The letters of all pupils and subjects come
  // back as one flat list, repeats and order kept, so two calls can be compared as a whole.
  const lettersOf = async (className: string, term: number) => {
    const section = records.sections.find(({ name }) => name === className)!;
    const termId = records.years[0].terms[term - 1].id;
    const { items } = await principal.get(`/gradebook/results?sectionId=${section.id}&termId=${termId}`);
    return items.flatMap(({ subjects }: any) => subjects.map(({ letter }: any) => letter));
  };
  // Read before the scale changes, and with a B+ in it, so that there is a letter the change could
  // have altered.
  const published = await lettersOf('9A', 1);
  expect(published).toContain('B+');

  const page = await open({ as: 'school.admin', at: '/assessments/grading' });
  // The scale's and the one of the remarks, which may come first.
  await expect(button(page, 'Change')).toHaveCount(2);
  await button(page, 'Change').first().click();
  const save = button(page, 'Save the scale');
  await page.getByLabel('Pass mark').fill('');
  await save.click();
  await expect(page.getByText('Give the pass mark as a number.')).toBeVisible();
  await page.getByLabel('Pass mark').fill('50');
  await page.getByLabel('Why it is changing').fill('The board wants one grade for 75 to 85.');
  // B+ goes; B reaches up to where A- begins.
  await button(page, 'Remove this band').nth(2).click();
  await save.click();
  await expect(page.getByText('Nothing covers the scores between 79.99 and 85.')).toBeVisible();
  // With B+ removed the rows below move up, so index 2 now means B, which ended at 79.99. 8499 is
  // 84,99 without its comma and must be refused as more than 100. The exact match is needed
  // because "To" is also part of "Points at the top".
  await page.getByLabel('To', { exact: true }).nth(2).fill('8499');
  await page.getByLabel('Points at the top').fill('40');
  await save.click();
  // One attempt to save reports both slips, not just the first it meets.
  await expect(page.getByText('This must be 10 or less.')).toBeVisible();
  await expect(page.getByText('To must be 100 or less.')).toBeVisible();
  await page.getByLabel('Points at the top').fill('4');
  // A comma is accepted as the decimal sign: 84,99 is shown as 84.99 below and closes the gap up
  // to 85.
  await page.getByLabel('To', { exact: true }).nth(2).fill('84,99');
  await save.click();
  await expect(page.getByText('National scale saved')).toBeVisible();
  await expect(page.getByText('75–84.99 · 3 points')).toBeVisible();
  expect(records.changes.at(-1)!.reason).toBe('The board wants one grade for 75 to 85.');

  // Class 9A had its letters before the change, so the same list must come back, B+ included.
  // Class 8A must not be asked for earlier in this test, or its letters would be worked out on the
  // old scale.
  expect(await lettersOf('9A', 1)).toEqual(published);
  // The results of 8A are worked out when somebody first asks for them.
  expect(await lettersOf('8A', 2)).not.toContain('B+');
});

test('a school without a scale adopts the national one; splits and remarks refuse a slip', async ({
  open,
  school,
}) => {
  // Emptied before the page opens, so that its first load finds no scale. This works only as long
  // as gradingOf hands back the state the school itself answers from, not a copy.
  const grading = gradingOf({ records: school.records, now: () => new Date(), address: () => school.url });
  grading.scales = [];
  const page = await open({ as: 'school.admin', at: '/assessments/grading' });
  await expect(page.getByText('No grading scale is set')).toBeVisible();
  await button(page, 'Use the national scale').click();
  await expect(page.getByText('10 bands.')).toBeVisible();
  await expect(button(page, 'Use the national scale')).toHaveCount(0);

  await button(page, 'Set a split').click();
  await page.getByLabel('Coursework %').fill('101');
  await button(page, 'Save').click();
  await expect(page.getByText('Coursework is a percentage between 0 and 100.')).toBeVisible();
  // The examination share is never typed: it is 100 less the coursework, so 40 gives 60, and an
  // empty field gives a dash.
  await page.getByLabel('Coursework %').fill('');
  await expect(page.getByLabel('Examination %')).toHaveValue('—');
  await page.getByLabel('Coursework %').fill('40');
  await expect(page.getByLabel('Examination %')).toHaveValue('60');
  await button(page, 'Save').click();
  await expect(page.getByText('40% / 60%')).toBeVisible();

  // The first Change belongs to the scale, the second to the remarks.
  await button(page, 'Change').nth(1).click();
  // The second character is the letter o, so this is no number; 87,5 further down is one and is
  // shown as 87.5.
  await page.getByLabel('From').first().fill('9o');
  await button(page, 'Save the remarks').click();
  await expect(page.getByText(/needs a number to start from/)).toBeVisible();
  await page.getByLabel('From').first().fill('87,5');
  await button(page, 'Save the remarks').click();
  await expect(page.getByText('from 87.5')).toBeVisible();
});

test('a new scale whose answer was lost is put right, not added twice', async ({ open, school }) => {
  const page = await open({ as: 'school.admin', at: '/assessments/grading' });
  const scales = async () => (await (await school.as('principal')).get('/assessment/scales')).items;
  const before = (await scales()).length;
  await button(page, 'Add a scale').click();
  await page.getByLabel('Name').fill('Pass or fail');
  // A pass mark of 6 goes out with the first attempt and 60 with the second, which shows at the
  // end whose values were kept.
  await page.getByLabel('Pass mark').fill('6');
  for (const [place, band] of [
    ['60', '100', 'P', '4'],
    ['0', '59.99', 'F', '0'],
  ].entries()) {
    // The outer index picks the row and the inner one the label: place 0 with field 2 writes P
    // into the Grade of the first band.
    for (const [field, text] of band.entries()) {
      await page.getByLabel(['From', 'To', 'Grade', 'Points'][field], { exact: true }).nth(place).fill(text);
    }
  }
  // Neither the answer comes nor can the school be asked what it holds.
  const mendLine = await breakLine(page, '**/assessment/scales');
  await button(page, 'Save the scale').click();
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();
  await mendLine();

  await page.getByLabel('Pass mark').fill('60');
  await button(page, 'Save the scale').click();
  await expect(page.getByText('Pass or fail saved')).toBeVisible();
  // Two attempts leave one scale more than before, holding the 60 of the second.
  expect(await scales()).toHaveLength(before + 1);
  expect((await scales()).at(-1)).toMatchObject({ name: 'Pass or fail', passMark: 60 });
});

test('a split begins with what the school has, a colleague’s newest one included', async ({
  open,
  school,
}) => {
  const admin = await school.as('school.admin');
  const { id: academicYearId } = school.records.years[0];
  const grade = school.records.grades.at(-1)!;
  const [{ id: scaleId }] = (await admin.get('/assessment/scales')).items;
  // The policies are fetched anew at each call, so the result shows what is stored at that moment;
  // it is undefined if the grade has no split of its own.
  const splitOf = async (gradeLevelId: string | null) =>
    (await admin.get(`/assessment/policies?academicYearId=${academicYearId}`)).items.find(
      (policy: { gradeLevelId: string | null }) => policy.gradeLevelId === gradeLevelId,
    );
  const page = await open({ as: 'school.admin', at: '/assessments/grading' });
  // Waiting for this text makes sure the page has loaded its splits before the colleague adds one.
  // Posted earlier, the 35 might simply arrive with the first load and prove nothing.
  await expect(page.getByText('30% / 70%')).toBeVisible();
  await admin.post('/assessment/policies', {
    ...{ academicYearId, gradeLevelId: grade.id, scaleId },
    ...{ continuousPercent: 35, examinationPercent: 65 },
  });

  await button(page, 'Set a split').click();
  // The form starts at 50 until a grade is chosen; then it takes over the 35 that was posted after
  // the page had loaded.
  await expect(page.getByLabel('Coursework %')).toHaveValue('50');
  await button(page, 'Applies to').click();
  await button(page, grade.name).click();
  await expect(page.getByLabel('Coursework %')).toHaveValue('35');
  await page.getByLabel('Coursework %').fill('40');
  await button(page, 'Save').click();
  await expect(page.getByText('40% / 60%')).toBeVisible();
  // The scale was not touched in the form and must survive the save along with the new 40.
  expect(await splitOf(grade.id)).toMatchObject({ continuousPercent: 40, scaleId });
});
