/*
 * Follows a pupil's marks from the first look at a new one to the printed report card. Opening a
 * mark is a change at the school and not just on the screen, so the page is checked first and then
 * the records or a second look. Playwright's clock replaces real waiting, and aborted or lost
 * answers show what the page does when a request fails half way.
 */
import { expect, inQuestion, loseAnswer, paperOf, test } from './journey';

test('new marks open one at a time; the average and the card follow the last', async ({
  open,
  school,
  page,
}) => {
  const parent = await school.as('parent');
  const { id } = (await parent.get('/portal/children')).children[2];
  await open({ as: 'parent', at: `/portal/${id}` });
  const toResults = () => page.getByRole('button', { name: /^Results/ }).click();
  await toResults();
  const subject = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
  await expect(page.getByText(/^3 new results are in/)).toBeVisible();
  // The average would give away marks that are still closed, so it stays out until the last of the
  // three is open.
  await expect(page.getByText('Average', { exact: true })).toBeHidden();

  // Left alone, a mark opens after five seconds.
  await subject('Amharic').click();
  await expect(page.getByRole('timer')).toHaveText('5');
  await page.clock.runFor(2000);
  await expect(page.getByRole('timer')).toHaveText('3');
  // 2 and 4 seconds make 6, which is past the 5 of the countdown, so the mark opens without a
  // second press.
  await page.clock.runFor(4000);
  await expect(subject('Amharic')).toContainText(/\d+%/);
  await expect(page.getByText(/^2 new results are in/)).toBeVisible();

  // A second press doesn't wait, and tells the school once.
  for (const name of ['English', 'Mathematics']) {
    // Set up before the presses, the wait can't miss the request; waiting for it before the next
    // subject keeps the two apart.
    const told = page.waitForRequest('**/results/reveal');
    await subject(name).click();
    await subject(name).click();
    await told;
  }
  await expect(page.getByText('Solomon has finished Term 1.', { exact: false })).toBeVisible();
  await expect(page.getByLabel(/^Average, \d+%/)).toBeVisible();
  await expect(page.getByText('Report card', { exact: true })).toBeVisible();
  await expect(page.getByText('How you can help')).toBeVisible();
  const reveals = school.records.changes.filter(({ path }) => path.endsWith('/reveal'));
  // One for the mark that opened by itself, and one for each of the two that were pressed twice.
  expect(reveals).toHaveLength(3);
  const { items } = await parent.get(`/portal/children/${id}/results`);
  // The last item is the term just opened; no subject in it may still count as new.
  expect(items.at(-1).subjects.some(({ isNew }: { isNew: boolean }) => isNew)).toBe(false);

  // Who comes back finds them open.
  await page.goBack();
  await toResults();
  await expect(page.getByLabel(/^Average, \d+%/)).toBeVisible();
});

test('a pupil asks the teacher about a mark, and sees that it was asked', async ({ open }) => {
  const page = await open({ as: 'student', at: '/portal/me/results' });
  await page.getByRole('button', { name: /^Physics/ }).click();
  await expect(page.getByText(/^2 pieces of work · /)).toBeVisible();
  await page.getByRole('button', { name: 'This looks wrong' }).click();
  const send = page.getByRole('button', { name: 'Send it' });
  await page.getByLabel('What looks wrong').fill('   Quiz 2 is   ');
  // The text is 15 characters long with its blanks but 9 without, and the button stays shut; the
  // full sentence opens it.
  await expect(send).toBeDisabled();
  await page.getByLabel('What looks wrong').fill('Quiz 2 was marked 6, but my paper says 8.');
  await send.click();
  await expect(page.getByText('Sent to the teacher')).toBeVisible();
  await expect(page.getByText('This looks wrong')).toBeHidden();
  await page.getByRole('button', { name: /^Physics/ }).click();
  await expect(page.getByText('You have already asked the teacher about this mark.')).toBeVisible();
});

test('a question whose answer was lost is not asked twice', async ({ open }) => {
  const page = await open({ as: 'student', at: '/portal/me/results' });
  await page.getByRole('button', { name: /^Physics/ }).click();
  await page.getByRole('button', { name: 'This looks wrong' }).click();
  await page.getByLabel('What looks wrong').fill('Quiz 2 was marked 6, but my paper says 8.');
  // The question reaches the school though its answer is lost: the page still reports it as sent,
  // and the mark, opened again, says it was asked, so nobody is led to send it twice.
  await page.route('**/gradebook/appeals', loseAnswer);
  await page.getByRole('button', { name: 'Send it' }).click();
  await expect(page.getByText('Sent to the teacher')).toBeVisible();
  await page.getByRole('button', { name: /^Physics/ }).click();
  await expect(page.getByText('You have already asked the teacher about this mark.')).toBeVisible();
});

test('a whole year is one card', async ({ open }) => {
  const page = await open({ as: 'student', at: '/portal/me/report-card' });
  await page.getByRole('button', { name: '2018 E.C.' }).click();
  // Laid before the tab is pressed, because that press is what asks for the year's card.
  await page.route('**/year-card?*', route => route.abort());
  await page.getByRole('tab', { name: 'Whole year' }).click();
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();
  await page.unroute('**/year-card?*');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByLabel(/^Year average, \d+\.\d%, Year GPA/)).toBeVisible();
  await page.getByRole('button', { name: 'View the annual card' }).click();
  await expect(page.getByRole('img', { name: 'Annual report card · 2018 E.C.' })).toBeVisible();
});

test('a family hears that the picture of a card has not arrived before it is printed', async ({ open }) => {
  const page = await open({ as: 'student', at: '/portal/me/results' });
  await page.getByRole('button', { name: '2018 E.C.' }).click();
  await page.route('**/files/*/content', route => route.abort());
  const paper = await paperOf(page);
  await page.getByRole('button', { name: 'Download PDF' }).first().click();
  await expect(page.getByRole('alertdialog')).toContainText('Not all pictures have arrived');
  await inQuestion(page, 'OK').click();
  await expect(page.getByRole('alertdialog')).toBeHidden();
  // Confirming the warning lets the printing go on: the picture has its place on the paper though
  // its content was aborted.
  await expect(paper.locator('img')).toHaveCount(1);
  // A browser keeps it under this name, beside the cards of brothers and sisters.
  expect(await paper.locator('title').textContent()).toBe('Report card · Term 4 · 2018 E.C. · Solomon');
});
