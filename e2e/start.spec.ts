import { expect, test } from './journey';

test('somebody who has signed in before is let in at once, on the page they asked for', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/no-such-page' });
  await expect(page.getByText('This page isn’t in the app yet.')).toBeVisible();
  await expect(page.getByText('/no-such-page')).toBeVisible();
  await page.reload();
  await expect(page.getByText('This page isn’t in the app yet.')).toBeVisible();
});
