/*
 * Checks that a page with something unsaved on it asks before it lets anyone go. A table describes
 * how each kind of writing is begun, and a loop at the end makes one test of each entry. A
 * separate test covers two unsaved texts at once, one on the page and one in a sheet above it.
 */
import type { Page } from '@playwright/test';
import { button, expect, inQuestion, test } from './journey';

/**
 * The text in what becomes part of a test title, so it has to differ from entry to entry. Each
 * write starts on the page at the given address and must stop before anything is sent.
 */
const PAGES: { what: string; as: string; at: string; write: (page: Page) => Promise<void> }[] = [
  {
    what: 'a lesson plan',
    as: 'teacher',
    at: '/learning',
    write: async page => {
      await page.getByRole('button', { name: /^Mathematics · 9A/ }).click();
      await button(page, 'Lesson plans').click();
      await page.getByLabel('Objectives').fill('They can tell a right triangle.');
    },
  },
  {
    what: 'a notice to a department',
    as: 'department.head',
    at: '/explore',
    write: async page => {
      await button(page, /^My department/)
        .first()
        .click();
      await page.getByRole('tab', { name: 'Notices' }).click();
      await page.getByRole('textbox', { name: 'Message' }).fill('Please bring your mark books on Thursday.');
    },
  },
  {
    what: 'a message',
    as: 'teacher',
    at: '/messages',
    write: async page => {
      await button(page, 'New message').first().click();
      await page.getByRole('textbox').last().fill('Dear parents,');
    },
  },
  {
    what: 'a request',
    as: 'parent',
    at: '/requests',
    write: async page => {
      await button(page, 'Ask').click();
      await button(page, 'What do you need?').click();
      // The name may occur more than once while the choice is open; the last one is taken.
      await button(page, 'Absence request').last().click();
      await page
        .getByLabel('Reason')
        .fill('His brother gets married in Gondar, and the whole family travels there by bus for four days.');
    },
  },
  {
    what: 'a quiz',
    as: 'student',
    at: '/portal/me/courses',
    write: async page => {
      await button(page, 'Geography, Amanuel Zerihun').click();
      await page.getByRole('tab', { name: 'Quizzes · 2' }).click();
      await button(page, /^Maps in five minutes/).click();
      await inQuestion(page, 'Start the quiz').click();
      // Choosing one answer is enough to count as something written.
      await page.getByRole('radio', { name: 'True' }).click();
    },
  },
];

test('whoever has written on a page and in a sheet above it is asked once', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/learning' });
  await button(page, /^Mathematics · 9A/).click();
  await button(page, 'Lesson plans').click();
  await page.getByLabel('Objectives').fill('They can tell a right triangle.');
  await button(page, /^Homework/).click();
  await button(page, 'Set homework').click();
  await page
    .getByLabel('Instructions')
    .fill('Draw five triangles, measure every angle of each and say which are right. '.repeat(2));
  // Called inside the page because page.goBack() would wait for the navigation that the question
  // holds up.
  await page.evaluate(() => history.back());
  // Page and sheet both have something to lose, yet two questions would make this count 2.
  await expect(page.getByText('Leave without saving?')).toHaveCount(1);
  await button(page, 'Leave').click();
  // A single Leave has to lead all the way out, past the sheet and the lesson plans.
  await expect(page).toHaveURL(/\/learning$/);
  await expect(page.getByText('Leave without saving?')).toBeHidden();
});

for (const { what, as, at, write } of PAGES) {
  test(`${what} is not left without a question`, async ({ open }) => {
    const page = await open({ as, at });
    await write(page);
    // Matches a link whose name ends in back, in capitals or not.
    await page.getByRole('link', { name: /back$/i }).click();
    await expect(page.getByText('Leave without saving?')).toBeVisible();
  });
}
