/*
 * Covers what people meet before they are let in: consent and introduction, the password, the
 * second step, the choice between accounts and the choice of a server. Tests fill in the form with
 * one helper and let another wait until the school has said who is signed in. What must outlast a
 * reload is read from the browser's localStorage. The last test runs a second demo school beside
 * the usual one, to have a server to switch to.
 */
import type { Page } from '@playwright/test';
import { PRIVACY_POLICY_VERSION } from '@/domain';
import { DEMO_PASSWORD } from '../demo-school/data/people';
import { startDemoSchool } from '../demo-school/school';
import { expect, test } from './journey';

/**
 * The function runs in the browser and sees nothing of this scope, so the key is handed over as an
 * argument. A key that is not there gives null, which is how a test can tell that an entry was
 * removed.
 */
const stored = (page: Page, key: string) => page.evaluate(name => localStorage.getItem(name), key);

/**
 * Fills in without sending, so that a test can choose how to send. A label matches by part of its
 * text unless exact is set, and other controls may have the word in theirs.
 */
async function fillIn(page: Page, identifier: string, password = DEMO_PASSWORD) {
  await page.getByLabel('Email, phone or student number').fill(identifier);
  await page.getByLabel('Password', { exact: true }).fill(password);
}

/** Does something that signs in, and says as whom the school now knows the phone. */
async function signedInBy(page: Page, action: () => Promise<unknown>): Promise<{ roles: string[] }> {
  // The wait begins before the action, as a quick answer would otherwise be missed. Refused calls
  // are passed over by ok().
  const account = page.waitForResponse(answer => answer.url().endsWith('/auth/me') && answer.ok());
  await action();
  const { user } = await (await account).json();
  // An answer from the school does not yet mean that the page has acted on it; the language button
  // has to go too.
  await expect(page.getByRole('button', { name: 'English' })).toBeHidden();
  return user;
}

test('the first start asks for consent, introduces the app and ends at the sign-in page', async ({
  open,
}) => {
  const page = await open({ stored: { 'vorl.welcome': '' } });
  const title = (name: string) => page.getByRole('heading', { name });
  await expect(title('Your privacy comes first')).toBeVisible();
  // The consent cannot be skipped, and refusing it below gives an alert instead of a way on.
  await expect(page.getByRole('button', { name: 'Skip' })).toBeHidden();

  await page.getByRole('button', { name: 'Read the full privacy policy' }).click();
  await expect(page.getByText(`Version ${PRIVACY_POLICY_VERSION}`)).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).last().click();
  await page.getByRole('button', { name: 'Not now' }).click();
  await expect(page.getByRole('alert')).toContainText('cannot be used without agreeing');

  await page.getByRole('button', { name: 'Agree and continue' }).click();
  // A slide beside the screen would count as visible as well; being in the viewport shows that it
  // is the one in front.
  await expect(title('Your whole school in one app')).toBeInViewport();
  // Compared as text, so the order of the keys counts too. The intro stays false until the slides
  // are through, which is why the reload below comes back to them.
  expect(await stored(page, 'vorl.welcome')).toBe(
    JSON.stringify({ privacy: PRIVACY_POLICY_VERSION, intro: false }),
  );

  // Who closes the app here meets the slides again, not the consent.
  await page.reload();
  await expect(title('Your whole school in one app')).toBeInViewport();
  for (const slide of ['For families', 'For teachers and the office', 'For school owners']) {
    await page.getByRole('button', { name: 'Next' }).click();
    await expect(title(slide)).toBeInViewport();
  }
  // The slide before comes to rest just after the press.
  await page.getByRole('button', { name: 'Next' }).evaluate(async (next: HTMLElement) => {
    // Press and events happen in one call inside the page. With two calls from the test, the
    // scrolling could be over before the second one arrives.
    next.click();
    // Gives way just long enough for what the press has queued as microtasks. The events then
    // reach a page that is already on its way to the last slide, and must not take it back to the
    // one before.
    await null;
    for (const part of document.querySelectorAll('div')) part.dispatchEvent(new Event('scrollend'));
  });
  // The fourth press leads to the fifth slide, where the bar stands at 6 and there is nothing left
  // to skip.
  await expect(page.getByRole('progressbar')).toHaveAttribute('aria-valuenow', '6');
  await expect(page.getByRole('button', { name: 'Skip' })).toBeHidden();
  await page.getByRole('button', { name: 'Get started' }).click();
  await expect(title('Welcome to Vorl Rured')).toBeVisible();
  await page.reload();
  await expect(title('Welcome to Vorl Rured')).toBeVisible();
});

test('a new version of the policy asks those who know the app for their consent, and for nothing else', async ({
  open,
}) => {
  // The intro is stored as 1 here, not as true. It has to count as seen, so no slides follow the
  // consent, and it is written back as a proper true.
  const page = await open({ stored: { 'vorl.welcome': '{"privacy":"2020-01-01","intro":1}' } });
  await page.getByRole('button', { name: 'Agree and continue' }).click();
  await expect(page.getByRole('heading', { name: 'Welcome to Vorl Rured' })).toBeVisible();
  expect(JSON.parse((await stored(page, 'vorl.welcome'))!)).toEqual({
    privacy: PRIVACY_POLICY_VERSION,
    intro: true,
  });
});

test('a wrong password keeps what was typed; with the right one a double press signs in once', async ({
  open,
}) => {
  const page = await open({ at: '/sign-in' });
  const button = page.getByRole('button', { name: 'Sign in' });
  await expect(button).toBeDisabled();
  // The blanks around the address are meant: the sign-in further down succeeds without the field
  // being typed again, so they must do no harm.
  await fillIn(page, ' teacher@selam.example ', 'wrong');
  await button.click();
  await expect(page.getByRole('alert')).toHaveText('The name or the password is not right.');
  await expect(page.getByLabel('Email, phone or student number')).toHaveValue(/teacher@selam.example/);

  await page.getByLabel('Password', { exact: true }).fill(DEMO_PASSWORD);
  let calls = 0;
  // Counting starts after the refused attempt, so that the one call expected at the end is that of
  // the double press.
  page.on('request', request => {
    if (request.method() === 'POST' && request.url().endsWith('/auth/login')) calls += 1;
  });
  const { roles } = await signedInBy(page, () =>
    page.evaluate(() => {
      const password = document.querySelector('input[type=password]')!;
      const enter = () => new KeyboardEvent('keydown', { key: 'Enter', bubbles: true });
      // Both presses come in the same turn of the browser, before the page can draw a disabled
      // button. The second has to be stopped by something that takes effect at once.
      password.dispatchEvent(enter());
      password.dispatchEvent(enter());
    }),
  );
  expect(roles).toEqual(['TEACHER']);
  expect(calls).toBe(1);
});

test('the second step takes the code of the app or a recovery code', async ({ open }) => {
  const page = await open({ at: '/sign-in' });
  await fillIn(page, 'it.admin@selam.example');
  await page.getByRole('button', { name: 'Sign in' }).click();
  const code = page.getByLabel('Verification code');
  await expect(code).toBeFocused();
  await code.fill('654321');
  await page.getByRole('button', { name: 'Verify' }).click();
  await expect(page.getByRole('alert')).toHaveText('That code is not right. Try the newest one.');

  // Going back keeps the name and the password, as the next press signs in without filling them
  // in, but the refused code must be gone.
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Sign in' }).click();
  await expect(code).toHaveValue('');
  // A recovery code goes into the same field as a code of the app, and may have blanks around it.
  await code.fill(' a1b2-c3d4 ');
  const { roles } = await signedInBy(page, () => code.press('Enter'));
  expect(roles).toEqual(['IT_ADMIN']);
});

test('details that open two accounts let people choose one', async ({ open, school }) => {
  const page = await open({ at: '/sign-in' });
  // The number is taken from the school's records, where a teacher and a parent share it. Both
  // accounts open with the same password, so the school cannot tell which one is meant.
  const { phone } = school.records.accounts.find(({ email }) => email.startsWith('teacher2@'))!;
  await fillIn(page, phone);
  await page.getByRole('button', { name: 'Sign in' }).click();
  await expect(page.getByRole('heading', { name: 'Choose an account' })).toBeVisible();
  // The number was looked up through the teacher's account; ending up as PARENT shows that the
  // choice decided, not the order of the accounts.
  const { roles } = await signedInBy(page, () => page.getByRole('button', { name: /Parent$/ }).click());
  expect(roles).toEqual(['PARENT']);
});

test('people switch to the server of their school and back', async ({ open, now }) => {
  // Given the same time as the test's own school, so that both live on the same day.
  const other = await startDemoSchool({ now: new Date(now) });
  // The host includes the port, which tells two schools on one machine apart.
  const host = new URL(other.url).host;
  const page = await open({ at: '/sign-in', stored: { 'vorl.server': '' } });
  const address = page.getByLabel('Website address');
  const use = page.getByRole('button', { name: 'Check and use' });

  await page.getByRole('button', { name: 'Change' }).click();
  await address.fill('school');
  // A bare word is not an address and cannot even be tried. The next one is well formed, so it can
  // be pressed, and fails when nobody answers there.
  await expect(use).toBeDisabled();
  await address.fill('http://localhost:9');
  await use.click();
  await expect(page.getByText('did not answer as a Vorl Rured server')).toBeVisible();
  // The path is dropped: the button names the host, and what is stored equals the plain address of
  // the other school.
  await address.fill(`http://${host}/any/page`);
  await use.click();
  await expect(page.getByRole('button', { name: `Server: ${host}` })).toBeVisible();
  expect(await stored(page, 'vorl.server')).toBe(other.url);

  // A refusal in the school's own words shows that the sign-in now gets an answer from the server
  // that was chosen.
  await fillIn(page, 'teacher@selam.example', 'wrong');
  await page.getByRole('button', { name: 'Sign in' }).click();
  await expect(page.getByRole('alert')).toHaveText('The name or the password is not right.');

  await page.getByRole('button', { name: 'Change' }).click();
  // Its scheme is kept for whoever saves the address once more.
  await use.click();
  await expect(address).toBeHidden();
  expect(await stored(page, 'vorl.server')).toBe(other.url);

  await page.getByRole('button', { name: 'Change' }).click();
  await page.getByRole('button', { name: 'Use the original server' }).click();
  await expect(page.getByRole('button', { name: host })).toBeHidden();
  // Going back to the original server removes the entry instead of storing that server's address.
  expect(await stored(page, 'vorl.server')).toBeNull();
  // No fixture looks after this school; the test has started it and stops it.
  await other.stop();
});
