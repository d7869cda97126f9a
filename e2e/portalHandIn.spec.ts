/*
 * Takes a pupil's homework from the page to the school's own records. The helpers walk one path:
 * begin opens a piece of work, choose attaches files, and agree presses twice, once on the page
 * and once in the question. Routes laid between these steps cut, delay or replace answers, so
 * their place in a test decides which request they hit. What the page says is then compared with
 * workOf or school.records, which don't go through the page.
 */
import type { Page } from '@playwright/test';
import type { DemoSchool } from '../demo-school/school';
import { aSecondLater, button, chooseFiles, expect, holdBack, inQuestion, loseAnswer, test } from './journey';

const PAGE = { 'page 1.jpg': 'a photo' };

async function begin(page: Page, title: string) {
  await page.getByRole('button', { name: new RegExp(title) }).click();
  await button(page, 'Hand in').click();
  await expect(page.getByRole('heading', { name: 'Hand in' })).toBeVisible();
}

const choose = (page: Page, files: Record<string, string>) =>
  chooseFiles(button(page, 'Choose a file'), files);

async function agree(page: Page) {
  await button(page, /^Hand in/).click();
  await inQuestion(page, 'Hand in').click();
}

const workOf = async (school: DemoSchool, title: string) => {
  const pupil = await school.as('student');
  const { items } = await pupil.get(`/portal/children/${pupil.account.personId}/work`);
  return items.find((item: { title: string }) => item.title === title);
};

test('a pupil hands in pages of work, and finds them handed in', async ({ open, school }) => {
  const page = await open({ as: 'student', at: '/portal/me/courses' });
  await button(page, /^Geography/).click();
  await page.getByRole('tab', { name: /^Homework/ }).click();
  await button(page, 'See all').click();
  await begin(page, 'Draw a map of the Rift Valley');
  // The refused file must leave nothing behind: the two pictures chosen next make fileIds count 2,
  // not 3.
  await choose(page, { 'map.docx': 'a map' });
  await expect(page.getByText('map.docx is not a kind of file your teacher accepts.')).toBeVisible();
  await choose(page, { ...PAGE, 'page 2.jpg': 'another photo' });
  await expect(page.getByText('page 2.jpg')).toBeVisible();
  await agree(page);
  // The 2 in this label is not the count of files, since the tests that hand in a single page
  // expect it as well; fileIds is what counts them.
  await expect(page.getByRole('button', { name: 'Handed in, 2' })).toBeVisible();
  expect((await workOf(school, 'Draw a map of the Rift Valley')).submission.fileIds).toHaveLength(2);
  await page.goBack();
  await expect(page.getByText('Handed in', { exact: true })).toBeVisible();
});

test('what was handed in counts as that before the list can be read again', async ({ open }) => {
  const page = await open({ as: 'student', at: '/portal/me/work' });
  await begin(page, 'Draw a map of the Rift Valley');
  await choose(page, PAGE);
  await expect(page.getByText('page 1.jpg')).toBeVisible();
  // The list must have been read once for begin to find the work, so it is cut off here and not
  // earlier. The pattern ends in /work and lets the submit through.
  await page.route('**/work', route => route.abort());
  await agree(page);
  await expect(page.getByRole('button', { name: 'Handed in, 2' })).toBeVisible();
});

for (const isLineBack of [true, false]) {
  const when = isLineBack ? 'at once' : 'at the next press';
  test(`a hand-in whose answer was lost is found ${when}, not sent twice, and keeps its files`, async ({
    open,
    school,
  }) => {
    const page = await open({ as: 'student', at: '/portal/me/work' });
    await begin(page, 'Draw a map of the Rift Valley');
    await choose(page, PAGE);
    // This route stays on to the end, so the one submit that the school records came through it:
    // the request arrives, and the page goes without its answer.
    await page.route('**/submit', loseAnswer);
    if (!isLineBack) {
      await page.route('**/work', route => route.abort());
      await agree(page);
      await expect(page.getByRole('alert')).toBeVisible();
      // Nobody knows yet whether the school has it.
      await agree(page);
      await expect(page.getByRole('alert')).toBeVisible();
      // With the list readable again, the third press finds the hand-in: three presses, one
      // recorded submit.
      await page.unroute('**/work');
    }
    await agree(page);
    await expect(page.getByRole('button', { name: 'Handed in, 2' })).toBeVisible();
    expect((await workOf(school, 'Draw a map of the Rift Valley')).submission.fileIds).toHaveLength(1);
    expect(school.records.changes.filter(({ path }) => path.endsWith('/submit'))).toHaveLength(1);
    expect(school.records.changes.some(({ method }) => method === 'DELETE')).toBe(false);
  });
}

test('leaving asks first, waits for what is on its way, and clears away what nobody needs', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'student', at: '/portal/me/work' });
  await begin(page, 'Draw a map of the Rift Valley');
  await choose(page, PAGE);
  await expect(page.getByText('page 1.jpg')).toBeVisible();

  // Nobody leaves while the school may be storing it.
  const refusal = { errorCode: 'CONFLICT', message: 'The teacher has closed it.' };
  // The 409 is made up by the test and not fetched from the school, so handedIn can still be false
  // at the end.
  const answer = await holdBack(page, '**/submit', route => route.fulfill({ status: 409, json: refusal }));
  await agree(page);
  await page.getByRole('link', { name: 'Homework, back' }).click();
  // A check for something hidden passes at once when nothing is there yet, so the question first
  // gets a second in which it could appear.
  await aSecondLater(page);
  await expect(page.getByText('Leave without saving?')).toBeHidden();
  await answer();
  await expect(page.getByText('The teacher has closed it.')).toBeVisible();

  await page.getByRole('link', { name: 'Homework, back' }).click();
  // The wait is set up before the press; a DELETE sent at once could otherwise slip by.
  const removed = page.waitForRequest(request => request.method() === 'DELETE');
  await inQuestion(page, 'Leave').click();
  await removed;
  await expect(page.getByRole('heading', { name: 'Homework' })).toBeVisible();
  expect((await workOf(school, 'Draw a map of the Rift Valley')).handedIn).toBe(false);
});
