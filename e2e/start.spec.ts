import { expect, test } from './journey';

const SIGN_IN_PAGE = 'Welcome to Vorl Rured';

test('somebody who has signed in before is let in at once, on the page they asked for', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/no-such-page' });
  await expect(page.getByText('This page isn’t in the app yet.')).toBeVisible();
  await expect(page.getByText('/no-such-page')).toBeVisible();
  await page.reload();
  await expect(page.getByText('This page isn’t in the app yet.')).toBeVisible();
});

test('without a session every page leads to the sign-in page, but for those that are open to all', async ({
  open,
  appUrl,
}) => {
  const page = await open({ at: '/attendance' });
  await expect(page.getByText(SIGN_IN_PAGE)).toBeVisible();
  await expect(page).toHaveURL(`${appUrl}/sign-in`);
  await page.goto(`${appUrl}/privacy`);
  await expect(page.getByText(/Version 20/)).toBeVisible();
  await expect(page).toHaveURL(`${appUrl}/privacy`);
});

test('an outage at the start asks for nothing that the phone still knows once the school answers again', async ({
  open,
  page,
  appUrl,
}) => {
  await page.route('**/api/v1/**', route => route.abort());
  await open({ as: 'teacher', at: '/messages' });
  await expect(page.getByText(SIGN_IN_PAGE)).toBeVisible();
  await page.unroute('**/api/v1/**');
  await page.goto(`${appUrl}/messages`);
  await expect(page.getByRole('heading', { name: 'Messages' })).toBeVisible();
  await expect(page.getByText(SIGN_IN_PAGE)).toBeHidden();
});

test('an expired access token is renewed unseen; a session that the school has ended leads to the sign-in page', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: '/notifications' });
  await expect(page.getByRole('heading', { name: 'Notifications' })).toBeVisible();
  school.sessions.expireAccessTokens();
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Notifications' })).toBeVisible();
  school.sessions.revokeAll();
  await page.reload();
  await expect(page.getByText(SIGN_IN_PAGE)).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('vorl.refreshToken'))).toBeNull();
});
