/*
 * Follows a session through its life: taken up when the app starts, renewed, refused by the school
 * and ended by signing out. Most tests disturb the line before the app opens, by failing, delaying
 * or never answering the calls for the session, and then move the page's clock to let it try
 * again. The question is then who stands on which page, and what is left in localStorage. Signing
 * out and signing in as a parent are done by two helpers further down.
 */
import type { Page } from '@playwright/test';
import { DEMO_PASSWORD } from '../demo-school/data/people';
import { expect, holdBack, inQuestion, test } from './journey';
import { watchReading } from './settled';

/**
 * Its greeting stands for the sign-in page in these tests.
 */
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
  // Fits the version of any policy from this century, so a new one does not break the test.
  await expect(page.getByText(/Version 20/)).toBeVisible();
  await expect(page).toHaveURL(`${appUrl}/privacy`);
});

test('an outage at the start asks for nothing that the phone still knows once the school answers again', async ({
  open,
  page,
  appUrl,
}) => {
  // In place before the app opens, so that its very first calls fail. What the phone has stored
  // must survive this, as the second visit to the page needs it.
  await page.route('**/api/v1/**', route => route.abort());
  await open({ as: 'teacher', at: '/messages' });
  await expect(page.getByText(SIGN_IN_PAGE)).toBeVisible();
  await page.unroute('**/api/v1/**');
  await page.goto(`${appUrl}/messages`);
  await expect(page.getByRole('heading', { name: 'Messages' })).toBeVisible();
  await expect(page.getByText(SIGN_IN_PAGE)).toBeHidden();
});

test('a phone that finds its line a little after the app has started lets people in all the same', async ({
  open,
  page,
}) => {
  // Each of the two calls fails once and then goes through. The session is renewed at the second
  // attempt, and when the question of who it is fails afterwards, that one must be repeated
  // without renewing again.
  for (const call of ['refresh', 'me'])
    await page.route(`**/auth/${call}`, route => route.abort(), { times: 1 });
  let renewals = 0;
  // An aborted call does not finish, so the failed attempt is not counted and one renewal is what
  // remains.
  page.on('requestfinished', request => (renewals += Number(request.url().endsWith('/auth/refresh'))));
  await open({ as: 'teacher', at: '/messages' });
  await expect(page.getByRole('heading', { name: 'Messages' })).toBeVisible();
  // Another one whose answer was lost would have ended the session.
  expect(renewals).toBe(1);
});

test('who opens the app without a line is let in when there is one, unless somebody else begins to sign in', async ({
  open,
  page,
}) => {
  await page.route('**/api/v1/**', route => route.abort());
  await open({ as: 'teacher' });
  await expect(page.getByText(SIGN_IN_PAGE)).toBeVisible();
  await page.unroute('**/api/v1/**');
  const letIn = () => page.getByRole('tab', { name: 'Today' }).isVisible();
  // Time moves on by five seconds at each look, until an attempt of the page gets through and the
  // home appears.
  await expect.poll(() => page.clock.runFor(5000).then(letIn)).toBe(true);

  await page.route('**/api/v1/**', route => route.abort());
  await page.reload();
  await expect(page.getByText(SIGN_IN_PAGE)).toBeVisible();
  // A single letter is enough to show that somebody wants to sign in. The half minute that follows
  // must not bring the last person in over their head.
  await page.getByLabel('Email, phone or student number').fill('p');
  await page.unroute('**/api/v1/**');
  for (let times = 0; times < 6; times++) await page.clock.runFor(5000);
  await expect(page.getByText(SIGN_IN_PAGE)).toBeVisible();
  const asked = page.waitForRequest('**/auth/login');
  // The helper is declared below, which does no harm: the bodies of tests run after the whole
  // module has been loaded.
  await signInAsParent(page);
  // The last person's school is not theirs.
  expect((await asked).headers()).not.toHaveProperty('x-school-slug');
  await expect(page.getByRole('tab', { name: 'Notices' })).toBeVisible();
});

test('nobody is let in below a page that they have opened from the sign-in page', async ({ open, page }) => {
  await page.route('**/api/v1/**', route => route.abort());
  await open({ as: 'teacher' });
  await expect(page.getByText(SIGN_IN_PAGE)).toBeVisible();
  // A route added later is asked first, so this one already holds the call while the general one
  // still fails the others.
  const letThrough = await holdBack(page, '**/auth/me');
  const asked = page.waitForRequest('**/auth/me');
  await page.unroute('**/api/v1/**');
  await page.clock.runFor(15_000);
  // The answer must be under way before the person leaves the sign-in page; it is then let through
  // while they look at another page.
  await asked;
  await page.getByRole('link', { name: 'Check a document' }).click();
  await letThrough();
  await page.clock.runFor(15_000);
  // That the way back is still there to be pressed shows that nobody was taken off the page. Once
  // they are back, being let in takes no more than two seconds.
  await page.getByRole('link', { name: 'sign-in, back' }).click();
  await page.clock.runFor(2000);
  await expect(page.getByRole('tab', { name: 'Today' })).toBeVisible();
});

test('a session that the school refuses late takes nothing from whoever applies for a place meanwhile', async ({
  open,
  page,
  school,
}) => {
  await page.route('**/auth/refresh', route => route.abort());
  await open({ as: 'parent' });
  await page.getByRole('link', { name: 'Apply for a place' }).click();
  await page.getByLabel('School').fill('selam');
  await page.getByRole('button', { name: 'Start an application' }).click();
  await page.getByLabel('First name').fill('Liya');
  // Ended before the line is mended, so that the first answer to get through is the refusal.
  school.sessions.revokeAll();
  await page.unroute('**/auth/refresh');
  const stored = () => page.evaluate(() => localStorage.getItem('vorl.refreshToken'));
  // Moves time on until the refusal has come and the token is gone. The form below must not have
  // been cleared or left on its account.
  await expect.poll(() => page.clock.runFor(5000).then(stored)).toBeNull();
  await page.getByLabel("Grandfather's name").fill('Tesfaye');
  await expect(page.getByLabel('First name')).toHaveValue('Liya');
});

test('a line that keeps silent at the start holds nobody up, and lets them in when it speaks', async ({
  open,
  page,
}) => {
  const letThrough = await holdBack(page, '**/auth/refresh');
  const asked = page.waitForRequest('**/auth/refresh');
  await open({ as: 'teacher' });
  // The call has to be out before time passes, as the silence is what is tested. After fifteen
  // seconds the sign-in page is there, yet the late answer still counts.
  await asked;
  await page.clock.runFor(15_000);
  await expect(page.getByText(SIGN_IN_PAGE)).toBeVisible();
  await letThrough();
  await expect(page.getByRole('tab', { name: 'Today' })).toBeVisible();
});

test('an expired access token is renewed unseen; a session that the school has ended leads to the sign-in page', async ({
  open,
  page,
  school,
}) => {
  const hasSettled = watchReading(page);
  await open({ as: 'teacher', at: '/notifications' });
  await expect(page.getByRole('heading', { name: 'Notifications' })).toBeVisible();
  // What is still being read would renew the session, and the page be gone before it has stored the new one.
  expect(await hasSettled()).toBe(true);
  // The session itself goes on, so the reload can fetch a new access token with what is stored.
  // After revokeAll that is refused too, and the stored token has to go.
  school.sessions.expireAccessTokens();
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Notifications' })).toBeVisible();
  school.sessions.revokeAll();
  await page.reload();
  await expect(page.getByText(SIGN_IN_PAGE)).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('vorl.refreshToken'))).toBeNull();
});

// The parent shows that a missing profile comes first, even before a page that is open to people
// without a session.
for (const { who, as, at, to } of [
  { who: 'somebody who is not signed in', at: '/no-such-page', to: '/sign-in' },
  { who: 'a parent without a profile', as: 'new.parent', at: '/privacy', to: '/profile-setup' },
  { who: 'a teacher whose profile is complete', as: 'teacher', at: '/profile-setup', to: '/' },
])
  test(`${who} is taken from ${at} to ${to}`, async ({ open, appUrl }) => {
    const page = await open({ as, at });
    await expect(page).toHaveURL(appUrl + to);
  });

test('who is signed in is asked for consent to a new policy, and is not introduced to the app', async ({
  open,
}) => {
  // The intro is false, as if the slides had not been seen. For somebody who is signed in this
  // must not matter: the consent leads straight home.
  const page = await open({
    as: 'teacher',
    stored: { 'vorl.welcome': '{"privacy":"2020-01-01","intro":false}' },
  });
  const home = page.getByRole('tab', { name: 'Today' });
  const agree = page.getByRole('button', { name: 'Agree and continue' });
  await expect(agree).toBeVisible();
  await expect(home).toBeHidden();
  await agree.click();
  await expect(home).toBeVisible();
});

/**
 * The button on the page and the one that confirms have the same name, so the second is looked for
 * in the question.
 */
const signOut = async (page: Page) => {
  await page.getByRole('button', { name: 'Sign out' }).click();
  await inQuestion(page, 'Sign out').click();
};
const signInAsParent = async (page: Page) => {
  await page.getByLabel('Email, phone or student number').fill('parent@selam.example');
  await page.getByLabel('Password', { exact: true }).fill(DEMO_PASSWORD);
  await page.getByRole('button', { name: 'Sign in' }).click();
};

test('the browser keeps nothing that the school has answered the last person', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/me' });
  await signOut(page);
  await signInAsParent(page);
  // A tab of the parent's: an answer kept from the teacher would bring the teacher's tabs instead.
  await expect(page.getByRole('tab', { name: 'Notices' })).toBeVisible();
});

test('signing out ends when the school hangs, and never ends the session of the next person', async ({
  open,
}) => {
  const page = await open({ as: 'teacher', at: '/me' });
  // A handler that does nothing leaves the call without an answer for good.
  await page.route('**/auth/logout', () => {});
  await signOut(page);
  await page.clock.fastForward(8_000);
  // After eight seconds the first attempt has given up and the button can be pressed again; the
  // second attempt must lead out although the school has still not answered.
  await signOut(page);
  await page.clock.fastForward(8_000);
  await expect(page.getByText(SIGN_IN_PAGE)).toBeVisible();

  await signInAsParent(page);
  const notices = page.getByRole('tab', { name: 'Notices' });
  await expect(notices).toBeVisible();
  // Gives what is left of the earlier sign-outs time to act. The reload then shows that the
  // parent's stored session is untouched.
  await page.clock.fastForward(16_000);
  await page.reload();
  await expect(notices).toBeVisible();
});

test('whoever ends the app while it still signs out has signed out, and the next person has not', async ({
  open,
}) => {
  const page = await open({ as: 'teacher', at: '/me' });
  await page.route('**/auth/logout', () => {});
  const telling = page.waitForRequest('**/auth/logout');
  await signOut(page);
  // The copy of the storage below has to be taken while the school is being told and has not
  // answered.
  await telling;
  const stored = await page.evaluate(() => ({ ...localStorage }));
  // Starts the app from that copy, as if it had been closed in the middle of signing out. It must
  // not take the teacher's session up again.
  await open({ stored });
  await expect(page.getByText(SIGN_IN_PAGE)).toBeVisible();

  await signInAsParent(page);
  const notices = page.getByRole('tab', { name: 'Notices' });
  await expect(notices).toBeVisible();
  // What was left of the teacher's sign-out must not be applied to the parent at the next start.
  await page.reload();
  await expect(notices).toBeVisible();
});
