/*
 * Takes the registrar through a pupil's record and the list of guardians: moving class, passwords,
 * letters and logins. What the screen claims is tried from outside, by signing in with the
 * password shown, checking a code on the public page or reading the API. Several steps make the
 * page go stale or cut its line on purpose, so the order in which something is shown, changed at
 * the school and pressed matters.
 */
import { fullName } from '../demo-school/data/people';
import { aSecondLater, button, expect, loseAnswer, paperOf, test } from './journey';

// Long ways through the app, on a computer that may be busy.
test.slow();

test('a pupil changes class, gets a password that works, and a letter that anybody can check', async ({
  open,
  page,
  school,
}) => {
  const pupil = school.records.pupils[3];
  await open({ as: 'registrar', at: `/students/${pupil.id}` });
  await button(page, 'Move class').click();
  await button(page, 'Move to').click();
  // A locator that fits several buttons makes a click fail, so the last one in the page is taken
  // here and wherever a name may occur twice.
  await button(page, /^1B/).last().click();
  await aSecondLater(page);
  await button(page, 'Move them').click();
  await expect(page.getByText('Now in 1B.')).toBeVisible();

  await button(page, 'New password').click();
  await expect(button(page, 'Issue a password')).toBeDisabled();
  await page.getByRole('switch', { name: 'I have checked who this is' }).click();
  await button(page, 'Issue a password').click();
  // Has to be read before "Done", after which the password is nowhere on the page.
  const password = await page.getByText(/^Selam-\d{6}$/).innerText();
  await aSecondLater(page);
  await button(page, 'Done').click();
  await expect(page.getByText(password)).toHaveCount(0);
  // Signs in without the browser, so that the password on the screen is proved to be the one the
  // school accepts.
  const signIn = await fetch(`${school.url}/api/v1/auth/login`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ identifier: pupil.studentNumber, password }),
  });
  expect(signIn.ok).toBe(true);

  await paperOf(page);
  await button(page, 'Issue one').click();
  await button(page, 'Which document').click();
  // Waits until the list is open. A count of 0 for the report card would also hold while nothing
  // is shown yet.
  await expect(button(page, 'Confirmation of Enrolment').last()).toBeVisible();
  await expect(button(page, 'Report Card')).toHaveCount(0);
  await button(page, 'Confirmation of Enrolment').last().click();
  // The school issues the letter but the page never hears of it. The number must appear all the
  // same, and the list read below must hold one letter, not two.
  await page.route('**/api/v1/documents', loseAnswer);
  await button(page, 'Issue it').click();
  await expect(page.getByText('ENR-2026-0002 issued')).toBeVisible();

  const registrar = await school.as('registrar');
  const { items } = await registrar.get(`/documents?studentId=${pupil.id}`);
  expect(items).toHaveLength(1);
  const [{ id, verificationCode }] = items;
  await open({ at: '/sign-in' });
  await page.getByRole('link', { name: 'Check a document' }).click();
  const typed = page.getByLabel('Verification code');
  // Typed as people copy it: small letters, a dash after the fifth character and a blank at the
  // end. The code must still be found.
  await typed.fill(`${verificationCode.slice(0, 5).toLowerCase()}-${verificationCode.slice(5)} `);
  // Without a line nobody says that a genuine paper is none.
  await page.route('**/verify/**', route => route.abort());
  await button(page, 'Check it').click();
  await expect(page.getByText(/Can’t reach the school/)).toBeVisible();
  await expect(page.getByText(/No report card or letter/)).toHaveCount(0);
  await page.unroute('**/verify/**');
  await button(page, 'Try again').click();
  await expect(page.getByText('Selam Academy issued this document')).toBeVisible();
  await expect(page.getByText(fullName(pupil))).toBeVisible();

  // The third argument is the reason, which the public page shows after the reload.
  await registrar.post(`/documents/${id}/revoke`, {}, 'Issued with the wrong year group.');
  await page.reload();
  await expect(page.getByText('Selam Academy has withdrawn this document')).toBeVisible();
  await expect(page.getByText(/Issued with the wrong year group/)).toBeVisible();
});

test('a published report card is confirmed, and an unknown code is not', async ({ open, page, school }) => {
  const parent = await school.as('parent');
  const { children } = await parent.get('/portal/children');
  const path = `/portal/children/${children.at(-1).id}/report-card`;
  // Without a term the answer lists the terms that have a card; the first of them is then asked
  // for by its id.
  const { available } = await parent.get(path);
  const { card } = await parent.get(`${path}?termId=${available[0].termId}`);
  await open({ at: `/verify/${card.verification.code}` });
  await expect(page.getByText('Selam Academy issued this report card')).toBeVisible();
  // The page shows one decimal place, so an average of 81 would read 81.0%.
  await expect(page.getByText(`${Number(card.card.averagePercent).toFixed(1)}%`)).toBeVisible();
  await open({ at: '/verify/abc12345' });
  await expect(page.getByText(/matches the code abc12345\./)).toBeVisible();
});

test('a mother gets a new password, and a father’s login is taken away', async ({ open, page, school }) => {
  // Places 4 and 5 in the records are a couple, the father first.
  const [father, mother] = school.records.guardians.slice(4, 6);
  await open({ as: 'registrar', at: '/students/guardians' });
  await expect(page.getByText('460 guardians')).toBeVisible();
  const search = page.getByLabel('Name or telephone');
  await search.fill(mother.phone);
  await page.getByRole('button', { name: new RegExp(`^${fullName(mother)}`) }).click();
  await button(page, 'Issue a new password').click();
  await expect(page.getByText(`${fullName(mother)} can now sign in`)).toBeVisible();
  await expect(page.getByText(/^Selam-\d{6}$/)).toBeVisible();
  await aSecondLater(page);
  await button(page, 'Done').click();

  await search.fill(father.phone);
  await page.getByRole('button', { name: new RegExp(`^${fullName(father)}`) }).click();
  await button(page, 'Revoke the login').click();
  await page.getByLabel('Reason').fill('The court has decided so.');
  await button(page, 'Revoke the login').last().click();
  await expect(page.getByText('Login revoked')).toBeVisible();

  // One that a colleague has revoked since the list was read is not given back as a new password.
  await search.fill(mother.phone);
  // The list must say "Can sign in" before the login is revoked behind its back. Only then is the
  // press made on a row that is out of date.
  const listed = page.getByRole('button', { name: new RegExp(`^${fullName(mother)}.*Can sign in`, 's') });
  await expect(listed).toBeVisible();
  const registrar = await school.as('registrar');
  await registrar.remove(`/guardians/${mother.id}/login`, undefined, 'She has asked for it.');
  await listed.click();
  await expect(button(page, 'Give them a login')).toBeVisible();
  await button(page, 'Close').last().click();
  await search.fill('');
  await page.getByRole('tab', { name: 'No login' }).click();
  // One couple of the demo school has never had one.
  await expect(page.getByText('4 guardians')).toBeVisible();
  await expect(button(page, new RegExp(`^${fullName(father)}`))).toBeVisible();
});

test('a guardian can be called while the school can’t be reached', async ({ open, page, school }) => {
  const guardian = school.records.guardians[0];
  await open({ as: 'registrar', at: '/students/guardians' });
  const row = page.getByRole('button', { name: new RegExp(`^${fullName(guardian)}`) });
  await expect(row).toBeVisible();
  // Cut only after the row is shown, so the list is there and just the fresh look at the guardian
  // fails.
  await page.route('**/guardians?*', route => route.abort());
  await row.click();
  const called = page.evaluate(
    () => new Promise(resolve => (window.open = address => (resolve(address), null))),
  );
  await button(page, `Call ${guardian.phone}`).click();
  expect(await called).toBe(`tel:${guardian.phone}`);

  // Their login may have changed since the list was read.
  await expect(button(page, 'Try again')).toBeVisible();
  // A trial click checks whether the button could be pressed but does not press it. The error must
  // name `inert`, so that a button which is merely missing does not pass.
  await expect(button(page, 'Issue a new password').click({ trial: true, timeout: 500 })).rejects.toThrow(
    'inert',
  );
  await page.unroute('**/guardians?*');
  await button(page, 'Try again').click();
  // The same button works once the guardian has been read again.
  await button(page, 'Issue a new password').click();
  await expect(page.getByText(`${fullName(guardian)} can now sign in`)).toBeVisible();
});
