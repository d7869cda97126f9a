/*
 * Puts the app in front of answers that are wrong, missing, late or asked for twice: a Wi-Fi
 * sign-in page instead of the school, a list with a hole in it, scripts that do not load, a double
 * tap, and a reply that comes after signing out. The tests bend chosen addresses with page.route,
 * let the user act, and check what the screen claims. Nothing may be reported as done that the
 * school has not done, and a failed page must recover through "Try again" once the address works.
 */
import type { Page, Route } from '@playwright/test';
import { DEMO_PASSWORD } from '../demo-school/data/people';
import { expect, inQuestion, inviteSelam, test } from './journey';
import { watchReading } from './settled';

/**
 * A plain name has to match as a whole, while a pattern may match a part, such as the "PAY-2041"
 * within a longer label.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' });
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });

/**
 * Made-up answers need this header when the app and the school have different origins. Without it
 * the browser would withhold the answer, and the app would meet a failed request instead of an odd
 * one.
 */
const OPEN_TO_ALL = { 'Access-Control-Allow-Origin': '*' };

/** What a network sends for every address until somebody has signed in to it. */
const signInToWifi = (route: Route, contentType = 'text/html') =>
  route.request().method() === 'OPTIONS'
    ? route.fallback()
    : route.fulfill({ contentType, headers: OPEN_TO_ALL, body: '<h1>Sign in to Wi-Fi</h1>' });

// An answer from route.fulfill has status 200 unless told otherwise, so the status alone looks
// like success. The app has to notice from the rest that it was not the school that spoke, and
// keep what was entered.
test.describe('a network that answers in the place of the school', () => {
  test('has submitted no register', async ({ open }) => {
    const page = await open({ as: 'teacher', at: '/attendance' });
    await button(page, 'Mark everyone present').tap();
    // Set up once the register is on the screen and marked, so that it is the submission that
    // meets the false answer.
    await page.route('**/attendance/registers/*', route => signInToWifi(route));
    await button(page, 'Submit attendance').first().tap();
    await inQuestion(page, 'Submit attendance').click();
    await expect(page.getByText(/^Can’t reach the school/)).toBeVisible();
    await expect(page.getByText(/Families have been told/)).toBeHidden();
  });

  test('takes no marks away, even if it hides that it is a web page', async ({ open }) => {
    const page = await open({ as: 'teacher', at: '/attendance' });
    await button(page, 'Mark everyone present').tap();
    // As plain text the answer no longer gives itself away by its content type, so a check for
    // HTML in the header would let it pass as a saved register.
    await page.route('**/attendance/registers/*', route => signInToWifi(route, 'text/plain'));
    await button(page, 'Save for later').first().tap();
    await expect(page.getByText(/^Can’t reach the school/)).toBeVisible();
    // The marks exist nowhere but on this screen while the save has failed. Taking the answer for
    // the register's new content would wipe them out.
    await expect(page.getByText('Everyone is marked')).toBeVisible();
  });

  test('has changed no password', async ({ open }) => {
    const page = await open({ as: 'teacher', at: '/settings/security' });
    const current = page.getByLabel('Current password');
    await current.fill(DEMO_PASSWORD);
    await page.getByLabel('New password', { exact: true }).fill('Addis-2026!');
    await page.getByLabel('Confirm new password').fill('Addis-2026!');
    await page.route('**/auth/**', route => signInToWifi(route));
    await button(page, 'Change password').tap();
    await expect(page.getByText(/^Can’t reach the school/)).toBeVisible();
    // The form must not be emptied as if the change had gone through, so that it can be sent again
    // without typing.
    await expect(current).toHaveValue(DEMO_PASSWORD);
  });

  test('has approved nothing', async ({ open }) => {
    const page = await open({ as: 'finance.officer', at: '/inbox' });
    await button(page, /PAY-2041/).tap();
    await page.getByLabel('Your note').fill('It is on our account.');
    await page.route('**/payments/*/verify', route => signInToWifi(route));
    await button(page, 'Approve').tap();
    // The first tap brings up a question, and the payment is approved by the button of the same
    // name inside it.
    await inQuestion(page, 'Approve').click();
    await expect(page.getByText(/^Can’t reach the school/)).toBeVisible();
    await expect(page.getByLabel('Your note')).toHaveValue('It is on our account.');
  });
});

test('a page that cannot be drawn says so, leaves the rest of the app standing, and reads anew', async ({
  open,
  page,
}) => {
  // This is sound JSON with status 200 and the shape of a list, so it gets past checks on the
  // answer as a whole. The null entry causes trouble when the page comes to draw it.
  const odd = (route: Route) => route.fulfill({ json: { items: [null] }, headers: OPEN_TO_ALL });
  await page.route('**/me/worklist', odd);
  await open({ as: 'teacher' });
  const failed = page.getByText('Something went wrong. Please try again.');
  await expect(failed).toBeVisible();
  await button(page, 'Try again').tap();
  // The false answer is still in place here, so trying again has to end in the same message and
  // not in a blank page.
  await expect(failed).toBeVisible();
  await tab(page, 'Menu').tap();
  await expect(page.getByRole('heading', { name: 'Everything' })).toBeVisible();
  await tab(page, 'Today').tap();
  // Lifted after the return to the tab, so the way back still meets the failed page and the next
  // "Try again" has to fetch the worklist anew.
  await page.unroute('**/me/worklist');
  await button(page, 'Try again').tap();
  await expect(button(page, 'Waiting, 5')).toBeVisible();
});

test('a page whose file did not arrive is fetched once more', async ({ open, page }) => {
  await open({ as: 'teacher', at: '/me' });
  await expect(tab(page, 'Me')).toBeVisible();
  // Scripts are cut off after the first page is standing. What fails is then the file that the tap
  // on Settings asks for, and not the start of the app.
  await page.route('**/*.js', route => route.abort());
  await button(page, /^Settings/).tap();
  await expect(page.getByText('Something went wrong. Please try again.')).toBeVisible();
  await page.unroute('**/*.js');
  await button(page, 'Try again').tap();
  await expect(page.getByText('Add photo')).toBeVisible();
});

test('what the pages share is fetched once more where it did not arrive at the start', async ({
  open,
  page,
}) => {
  // One request for the shared file fails and later ones go through, so nothing has to be lifted
  // before "Try again" is tapped.
  await page.route('**/__common-*.js', route => route.abort(), { times: 1 });
  await open({ as: 'teacher' });
  await tab(page, 'Me').tap();
  await button(page, 'Try again').tap();
  await expect(button(page, /^Settings/)).toBeVisible();
});

test('a quick second tap sends nothing twice', async ({ open, school }) => {
  const page = await open({ at: await inviteSelam(school) });
  const calls: string[] = [];
  // Must listen before the taps. The void makes the callback return nothing, whatever the push
  // gives back.
  page.on('request', request => void (request.method() === 'POST' && calls.push(request.url())));
  // Both clicks happen inside one evaluate, within the page. Two separate clicks from the test
  // would leave a round trip between them, long enough for the page to redraw and hide the fault
  // being looked for.
  const twice = (name: string) =>
    button(page, name).evaluate(async element => {
      (element as HTMLElement).click();
      // As soon as the browser hands over the next tap, before any timer.
      const { port1, port2 } = new MessageChannel();
      await new Promise(next => {
        port1.onmessage = next;
        port2.postMessage(0);
      });
      (element as HTMLElement).click();
    });
  await page.getByLabel('Password', { exact: true }).fill('Addis-2026!');
  await page.getByLabel('Confirm password').fill('Addis-2026!');
  await twice('Create my account');
  await expect(page.getByText('Your account is ready')).toBeVisible();
  // Counts what was sent and not what came of it, because a second request that the school turned
  // down would leave no trace in the accounts.
  expect(calls.filter(url => url.includes('invitation'))).toHaveLength(1);
  expect(school.records.accounts.at(-1)!.displayName).toBe('Selam Girma');
});

test('what the school says to somebody who has signed out is not told to the next person', async ({
  open,
}) => {
  const page = await open({ as: 'teacher', at: '/' });
  // A request kept here is neither answered nor passed on, so it hangs until the test continues
  // it.
  const held: Route[] = [];
  await page.route('**/attendance/registers/*', route => void held.push(route));
  const hasSettled = watchReading(page);
  await button(page, /^Attendance of 9A/).tap();
  await button(page, 'Mark everyone present').tap();
  await button(page, 'Save for later').first().tap();
  // Makes sure the save has left the page before the teacher signs out. Otherwise there might be
  // no late answer to test.
  await expect.poll(() => held.length).toBe(1);
  await page.goBack();
  await tab(page, 'Me').tap();
  await button(page, 'Sign out').tap();
  await inQuestion(page, 'Sign out').click();
  await expect(page.getByText('Welcome to Vorl Rured')).toBeVisible();
  // The school gets the register only now, so its answer arrives when nobody is signed in any
  // more.
  await held[0].continue();
  // The checks below look for things that must be absent, and would pass at once if made before
  // the answer had been dealt with. Hence the wait for the page to settle.
  expect(await hasSettled()).toBe(true);
  await expect(page.getByText('The account changed.')).toBeHidden();
  await expect(page.getByRole('alertdialog')).toBeHidden();
  await expect(page.getByRole('alert')).toBeHidden();
});

test('the app lists its addresses to nobody', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/_sitemap' });
  await expect(page.getByText('This page isn’t in the app yet.')).toBeVisible();
});
