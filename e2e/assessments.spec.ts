/*
 * Drives the assessments page in a browser and checks the outcome on screen or, where the screen
 * is not enough, over the school's API. Three tests have a teacher set work for 9A, which starts
 * with four pieces: once undisturbed, once with the answer lost and once over a broken line; each
 * must end with five. Another has a principal lock work and then tries to post a score to it as
 * the teacher. The last follows the links out of a mark book and checks which class and year group
 * arrive selected.
 */
import { breakLine, button, expect, inQuestion, loseAnswer, test } from './journey';

test('a teacher sets a class some work under their own weighting', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/assessments' });
  await expect(page.getByText('9A · 4 pieces of work')).toBeVisible();
  await button(page, '12A').click();
  await expect(page.getByText('You have not set how you weigh your marks for Grade 12')).toBeVisible();
  // A count of nought would also hold on a page that is still loading, so the notice above has to
  // be awaited first.
  await expect(button(page, 'Set work')).toHaveCount(0);

  await button(page, '9A').click();
  await button(page, 'Set work').click();
  await page.getByLabel('Title').fill('Sets and numbers');
  await button(page, 'Type').click();
  await button(page, 'Quiz · 15%').click();
  await expect(page.getByText('15% of the result, under your weighting for Grade 9')).toBeVisible();
  // Typed with a decimal comma, this has to come back as 12.5 in the list. The weight left empty
  // has to come back as 1.
  await page.getByLabel('Out of').fill('12,5');
  // Without any weight the work would count for nothing.
  await page.getByLabel('Weight').fill('');
  await button(page, 'Set it').click();
  await expect(page.getByText('It is in the mark book, ready for marks.')).toBeVisible();
  await expect(page.getByText('9A · 5 pieces of work')).toBeVisible();
  await expect(page.getByText(/Out of 12\.5 · weight 1 · 0 marked/)).toBeVisible();
});

test('work whose answer was lost is not set twice', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/assessments' });
  await expect(page.getByText('9A · 4 pieces of work')).toBeVisible();
  // The pattern ends at the path, so it catches the post to /assessment but not reads of the list,
  // which carry a query.
  await page.route('**/assessment', loseAnswer);
  await button(page, 'Set work').click();
  await page.getByLabel('Title').fill('Sets and numbers');
  await button(page, 'Set it').click();
  await expect(page.getByText('It is in the mark book, ready for marks.')).toBeVisible();
  // A second copy would make this six.
  await expect(page.getByText('9A · 5 pieces of work')).toBeVisible();
});

test('work that was set though nobody heard so is put right, not set twice', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/assessments' });
  await expect(page.getByText('9A · 4 pieces of work')).toBeVisible();
  // With the trailing wildcard, reads of the list are caught as well as the post, so the page
  // cannot find out by looking whether the work is there.
  const mendLine = await breakLine(page, '**/assessment**');
  await button(page, 'Set work').click();
  await page.getByLabel('Title').fill('Sets and numbrs');
  await page.getByLabel('Notes (optional)').fill('Chapter 4');
  await button(page, 'Set it').click();
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();
  await mendLine();

  // The form still stands open after the failure. Both fields are changed before it is sent again,
  // so the second attempt differs from what the school may already hold.
  await page.getByLabel('Title').fill('Sets and numbers');
  await page.getByLabel('Notes (optional)').fill('');
  await button(page, 'Set it').click();
  await expect(page.getByText('9A · 5 pieces of work')).toBeVisible();
  const { sections, years } = school.records;
  const { id } = sections.find(({ name }) => name === '9A')!;
  const teacher = await school.as('teacher');
  const { items } = await teacher.get(`/assessment?sectionId=${id}&termId=${years[0].terms[1].id}`);
  // Five pieces alone would not show that the existing one was corrected. The empty description
  // proves that clearing the notes replaced "Chapter 4". The check relies on the new work being
  // last in the list.
  expect(items.at(-1)).toMatchObject({ title: 'Sets and numbers', description: '' });
});

test('what the principal locks takes no more marks, so they are asked where there are none', async ({
  open,
  school,
}) => {
  const { sections, years } = school.records;
  const { id: sectionId } = sections.find(({ name }) => name === '9A')!;
  const teacher = await school.as('teacher');
  const termId = years[0].terms[1].id;
  const { subjectId } = (await teacher.get('/gradebook/teaching')).items.find(
    (taught: any) => taught.sectionId === sectionId,
  );
  // Posted without any scores, so that there is one piece with nothing marked for the principal to
  // be asked about.
  const unmarked = { sectionId, subjectId, termId, title: 'Sets and numbers', type: 'QUIZ', maxScore: 10 };
  const { id } = await teacher.post('/assessment', unmarked);
  const page = await open({ as: 'principal', at: '/assessments' });
  await button(page, '9A').click();
  await expect(page.getByText(/^9A · \d+ pieces of work$/)).toBeVisible();

  const { items } = await (
    await school.as('principal')
  ).get(`/assessment?sectionId=${sectionId}&termId=${termId}`);
  // The Lock buttons are told apart only by position, so the index in the API's list picks the
  // button. This holds while both lists have the same order and no earlier piece has lost its
  // button.
  await button(page, 'Lock')
    .nth(items.findIndex((work: any) => work.id === id))
    .click();
  await expect(page.getByRole('alertdialog')).toContainText('Sets and numbers');
  await inQuestion(page, 'Keep it open').click();

  const place = items.findIndex(({ subject }: any) => subject.name === 'Mathematics');
  // The list fetched above still fits, because the first piece was kept open and no button has
  // gone. Here no question is answered: work that has marks is locked at the first click.
  await button(page, 'Lock').nth(place).click();
  await expect(page.getByText('Its marks are now fixed.', { exact: false })).toBeVisible();
  await expect(page.getByText('locked', { exact: true })).toBeVisible();

  const { students } = await teacher.get(`/academic/classes/${sectionId}/roster`);
  const scores = [{ studentId: students[0].id, score: 5 }];
  // This goes past the page straight to the API, so the refusal has to come from the school itself
  // and not from a hidden field.
  await expect(teacher.post(`/assessment/${items[place].id}/scores`, { scores })).rejects.toThrow(
    'GRADE_LOCKED',
  );
});

test('a mark book leads to the work of its own class, and to the weighting of its year group', async ({
  open,
  school,
}) => {
  const { items } = await (await school.as('teacher')).get('/gradebook/teaching');
  const { sectionId, subjectId } = items.find(({ sectionName }: any) => sectionName === '12A');
  const at = `/gradebook/book?sectionId=${sectionId}&subjectId=${subjectId}`;
  const page = await open({ as: 'teacher', at });
  await button(page, /^Set (some )?work$/).tap();
  await expect(button(page, '12A')).toHaveAttribute('aria-pressed', 'true');
  await button(page, 'Set your weighting').tap();
  await expect(button(page, 'Grade 12')).toHaveAttribute('aria-pressed', 'true');

  // The result is not needed: this call drives the same page, which the next line goes on using.
  await open({ as: 'teacher', at });
  await button(page, 'My weighting').tap();
  await expect(button(page, 'Grade 12')).toHaveAttribute('aria-pressed', 'true');
});
