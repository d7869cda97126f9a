/*
 * Covers the desk at which a registrar gives somebody a new password: search, pick the person,
 * confirm who it is, issue, and see the password once. The first test goes all the way, with a
 * failed attempt in between, and then signs in with the result. The second holds the answer back
 * and tries to close the sheet meanwhile, since a password nobody has seen would be lost with it.
 */
import { accountNamed } from '../demo-school/data/accounts';
import { aSecondLater, button, expect, holdBack, test } from './journey';

test('the office gives a pupil who is locked out a new password, seen once', async ({ open, school }) => {
  const page = await open({ as: 'registrar', at: '/password-desk' });
  const pupil = accountNamed(school.records, 'student10');
  const { studentNumber } = school.records.pupils.find(({ id }) => id === pupil.personId)!;

  const searched: string[] = [];
  page.on('request', request => {
    const { pathname, searchParams } = new URL(request.url());
    // Notes each search as the school would receive it. The comparison below allows two entries,
    // so the single letter between blanks must not have been sent.
    if (pathname.endsWith('/password-resets/people')) searched.push(searchParams.get('q')!);
  });
  const search = page.getByLabel('A name, student number, email or phone');
  await search.fill(' s ');
  // Moves the page's clock on, so that a search waiting for a pause in the typing would have gone
  // out by now. Without this its absence would prove nothing.
  await page.clock.runFor(400);
  await expect(page.getByText('Who is at the desk?')).toBeVisible();
  await search.fill('principal');
  await expect(page.getByText('Nobody you can reset')).toBeVisible();
  await search.fill(studentNumber);
  const row = page.getByRole('button', { name: new RegExp(`${studentNumber}.*Locked out`) });
  await row.click();
  expect(searched).toEqual(['principal', studentNumber]);

  const issue = button(page, 'Issue a new password');
  await expect(issue).toBeDisabled();
  await page.getByLabel('I have checked who this is').click();
  // The star stands for one more step in the path, so this cuts off the issuing for a person and
  // leaves the search alone.
  await page.route('**/password-resets/people/*', route => route.abort());
  await issue.click();
  await expect(page.getByText(/^Can’t reach the school/)).toBeVisible();
  await page.unroute('**/password-resets/people/*');
  await issue.click();

  await expect(page.getByText('Write this down now')).toBeVisible();
  const password = await page.getByText(/^Selam-\d+$/).innerText();
  // Signs in from the test and not in the browser, which leaves the registrar's session as it is.
  // A 200 shows that the password is right and also that the pupil is no longer locked out.
  const answer = await fetch(`${school.url}/api/v1/auth/login`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ identifier: studentNumber, password }),
  });
  expect(answer.status).toBe(200);

  await aSecondLater(page);
  await button(page, 'Done').click();
  await row.click();
  // Opening the same person again starts from nothing: identity has to be confirmed anew, and the
  // old password is not shown.
  await expect(issue).toBeDisabled();
  await expect(page.getByText(password)).toHaveCount(0);
});

test('nobody closes the sheet in which a new password is about to appear', async ({ open }) => {
  const page = await open({ as: 'registrar', at: '/password-desk' });
  await page.getByLabel('A name, student number, email or phone').fill('SEL-049');
  const answer = await holdBack(page, '**/password-resets/people/*');

  await page.getByRole('button', { name: /SEL-0491/ }).click();
  await page.getByLabel('I have checked who this is').click();
  await button(page, 'Issue a new password').click();
  await expect(button(page, 'Close').last()).toBeDisabled();
  // Escape is the other way out besides the disabled button. If it closed the sheet, the password
  // released next would have nowhere to appear.
  await page.keyboard.press('Escape');
  await answer();
  await expect(page.getByText('Write this down now')).toBeVisible();
});
