/*
 * Goes through the settings as different people: photograph, password, two-step sign-in, alerts
 * and mailbox. Where the page alone could mislead, the tests ask the school through `school.as` or
 * look into `school.records`. Some hold an answer back or break the line at a chosen moment, to
 * see that recovery codes shown only once are not lost and that switches tell what the school
 * holds. Those routes must be in place before the press that they are meant for.
 */
import { DEMO_PASSWORD } from '../demo-school/data/people';
import { aSecondLater, breakLine, button, chooseFiles, expect, holdBack, test } from './journey';

/** One white pixel. */
const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8/5+hHgAHggJ/PchI7wAAAABJRU5ErkJggg==',
  'base64',
);

test('one’s own photograph is chosen, shown everywhere, and removed', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/settings' });
  // Reads the account anew at each call, so every check sees the present state.
  const me = async () => (await (await school.as('teacher')).get('/auth/me')).user;
  const choose = async (name: string, content: Buffer) => {
    await page.getByRole('button', { name: /Add photo|Change photo/ }).click();
    await chooseFiles(page.getByRole('button', { name: 'Choose from your photos' }), { [name]: content });
  };
  // The same bytes are taken further down as `me.png`, so it is the kind of file that is refused
  // here, not the picture.
  await choose('me.gif', PICTURE);
  await expect(page.getByText('That needs to be a photograph')).toBeVisible();
  // One byte more than 10 × 1024 × 1024 = 10,485,760. The content is no picture at all, but the
  // size is what gets reported.
  await choose('me.png', Buffer.alloc(10 * 1024 * 1024 + 1));
  await expect(page.getByText('That picture is too big.')).toBeVisible();
  expect((await me()).avatarUrl).toBeNull();

  await choose('me.png', PICTURE);
  await expect(page.getByRole('button', { name: 'Remove' })).toBeEnabled();
  // Polled, because the button may be ready a moment before the account names the picture.
  await expect.poll(async () => (await me()).avatarUrl).toContain('/files/');
  // A full load at the same origin: the picture then has to come from the account and not from
  // what the page still remembers.
  await page.goto(new URL('/me', page.url()).href);
  await expect(page.locator('img[src*="/files/"]')).toBeVisible();
  await page.getByRole('button', { name: /^Settings/ }).click();
  await page.getByRole('button', { name: 'Remove' }).click();
  await expect(page.getByRole('button', { name: 'Add photo' })).toBeVisible();
  expect((await me()).avatarUrl).toBeNull();
});

test('a password is changed with the present one, and a refusal keeps what was typed', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: '/settings/security' });
  const current = page.getByLabel('Current password');
  const change = page.getByRole('button', { name: 'Change password' });
  await current.fill('not it');
  // `exact`, because the label "Confirm new password" contains these words, too, and the locator
  // would find two fields.
  await page.getByLabel('New password', { exact: true }).fill('Addis-2026!');
  // Differs by the missing exclamation mark alone, which is enough to keep the button locked.
  await page.getByLabel('Confirm new password').fill('Addis-2026');
  await expect(page.getByText('The two passwords do not match.')).toBeVisible();
  await expect(change).toBeDisabled();
  await page.getByLabel('Confirm new password').fill('Addis-2026!');
  await change.click();
  await expect(page.getByText('The password you sign in with is not right.')).toBeVisible();
  // Only this field is filled in again. That the change now succeeds shows that the refusal left
  // both new entries in place.
  await current.fill(DEMO_PASSWORD);
  await change.click();
  await expect(page.getByText('Password changed')).toBeVisible();
  await expect(current).toHaveValue('');
  expect(school.records.accounts.some(({ password }) => password === 'Addis-2026!')).toBe(true);
});

test('the two-step sign-in is turned on with a code, shows its recovery codes once, and is turned off', async ({
  open,
}) => {
  const page = await open({ as: 'teacher', at: '/settings/security' });
  await page.getByRole('button', { name: 'Set up' }).click();
  const code = page.getByLabel('Code from the app');
  // The demo school refuses 000000 and accepts 123456.
  await code.fill('000000');
  await page.getByRole('button', { name: 'Turn on' }).click();
  await expect(page.getByText('That code was not accepted')).toBeVisible();
  await code.fill('123456');
  // The line dies before the page can ask how it stands now.
  const mendLine = await breakLine(page, '**/auth/mfa/*', route => route.continue());
  // The handler lets the confirmation itself through, and what the page asks afterwards fails. The
  // codes must appear from that one answer, since they cannot be fetched a second time.
  await page.getByRole('button', { name: 'Turn on' }).click();
  await expect(page.getByText('Save your recovery codes')).toBeVisible();
  // Two groups of four hexadecimal digits, such as 12ab-90ef. `allTextContents` does not wait, so
  // the heading has to be visible first.
  const codes = await page.getByText(/^[0-9a-f]{4}-[0-9a-f]{4}$/).allTextContents();
  expect(codes).toHaveLength(10);
  // Reading the clipboard back from within the page needs this permission.
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.getByRole('button', { name: 'Copy' }).click();
  await expect(page.getByText('Copied')).toBeVisible();
  // One code to a line, in the order in which the page shows them.
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(codes.join('\n'));
  await aSecondLater(page);
  await page.getByRole('button', { name: 'I have saved them' }).click();
  await expect(page.getByText('You have 10 recovery codes left.', { exact: false })).toBeVisible();

  await mendLine();
  await page.getByRole('button', { name: 'Turn off' }).click();
  await page.getByLabel('Code from the app').fill('123456');
  // The sheet has a "Turn off" of its own besides the one that opened it; the last is the one that
  // confirms.
  await page.getByRole('button', { name: 'Turn off' }).last().click();
  await expect(page.getByText('Strongly recommended', { exact: false })).toBeVisible();
});

test('nobody leaves the page, or the sheet, before the recovery codes have come that are shown once', async ({
  open,
}) => {
  const page = await open({ as: 'teacher', at: '/settings' });
  // Both holds are set at the start, each for its own call, so neither press can be answered
  // before the attempts to leave.
  const letTurnOn = await holdBack(page, '**/auth/mfa/confirm');
  const letRenew = await holdBack(page, '**/auth/mfa/recovery-codes');
  const code = page.getByLabel('Code from the app');
  const savedThem = button(page, 'I have saved them');
  await button(page, /^Sign-in and security/).click();
  await button(page, 'Set up').click();
  await code.fill('123456');
  await button(page, 'Turn on').click();
  // Goes back from inside the page, because `page.goBack()` expects a navigation, and here none
  // may come about.
  await page.evaluate(() => history.back());
  await aSecondLater(page);
  await letTurnOn();
  // The answer was let through only after the attempt to leave. Had the page gone, nobody would
  // have seen these codes.
  await expect(savedThem).toBeVisible();
  await aSecondLater(page);
  await savedThem.click();

  await button(page, 'New recovery codes').click();
  await code.fill('123456');
  await button(page, 'Make new codes').click();
  // Escape would close the sheet and the step back would leave the page; neither may happen while
  // the new codes are on their way.
  await page.keyboard.press('Escape');
  await page.evaluate(() => history.back());
  await aSecondLater(page);
  await letRenew();
  await expect(savedThem).toBeVisible();
});

test('who runs low on recovery codes makes new ones', async ({ open, school }) => {
  const page = await open({ as: 'it.admin', at: '/settings/security' });
  await expect(page.getByText('Running low on recovery codes.', { exact: false })).toBeVisible();
  await page.getByRole('button', { name: 'New recovery codes' }).click();
  await page.getByLabel('Code from the app').fill('123456');
  await page.getByRole('button', { name: 'Make new codes' }).click();
  await expect(page.getByText('Save your recovery codes')).toBeVisible();
  const { account } = await school.as('it.admin');
  // Index 9 is the tenth and last code, taken from the account after the renewal, so the page
  // shows the new list down to its end.
  await expect(page.getByText(account.recoveryCodes[9])).toBeVisible();
  await aSecondLater(page);
  await page.getByRole('button', { name: 'I have saved them' }).click();
  await expect(page.getByText('You have 10 recovery codes left.', { exact: false })).toBeVisible();
  await expect(page.getByText('Running low', { exact: false })).toBeHidden();
});

test('alerts are chosen for each way they travel, and the fixed ones stay on', async ({ open, school }) => {
  const page = await open({ as: 'parent', at: '/settings/notifications' });
  const absence = page.getByRole('switch', { name: /^Attendance absence/ });
  await expect(page.getByRole('switch', { name: /^Security alert/ })).toBeDisabled();
  await absence.click();
  await expect(absence).not.toBeChecked();
  // The switch bears the same name for each way, so the locator now finds the one for email, which
  // is still on.
  await page.getByText('Email', { exact: true }).click();
  await expect(absence).toBeChecked();
  // The list holds just what was switched, not every alert with its default, so a single entry is
  // expected.
  await expect
    .poll(async () => (await (await school.as('parent')).get('/notifications/preferences')).preferences)
    .toEqual([{ event: 'ATTENDANCE_ABSENCE', channel: 'IN_APP', enabled: false }]);

  // On a slow line neither of two quick changes jumps back.
  const late = page.getByLabel('Attendance late');
  // With the answers held, both switches must keep their new position by themselves, and the
  // answer to one may not reset the other.
  const answer = await holdBack(page, '**/notifications/preferences');
  await absence.click();
  await late.click();
  await expect(late).not.toBeChecked();
  await expect(absence).not.toBeChecked();
  await answer();
  // One entry for the app from before, and two for email, absence and late.
  await expect
    .poll(
      async () => (await (await school.as('parent')).get('/notifications/preferences')).preferences.length,
    )
    .toBe(3);
  await page.unroute('**/notifications/preferences');
  await absence.click();
  await expect(absence).toBeChecked();

  // Here the change never gets through, so the switch has to return to what the school still
  // holds.
  await page.route('**/notifications/preferences', route => route.abort());
  await absence.click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await expect(absence).toBeChecked();
});

test('an alert stays as it was switched, though the line dies before the list is read again', async ({
  open,
}) => {
  const page = await open({ as: 'parent', at: '/settings' });
  const openAlerts = button(page, /^Notification settings/);
  const absence = page.getByRole('switch', { name: /^Attendance absence/ });
  await openAlerts.click();
  await expect(absence).toBeChecked();
  // The function that mends the line is not kept, since it stays dead to the end: the change
  // passes and the reading after it fails.
  await breakLine(page, '**/notifications/preferences', route => route.continue());
  // Begins to listen before the click and is awaited after it; a failure that came at once would
  // otherwise be missed.
  const reading = page.waitForEvent('requestfailed');
  await absence.click();
  await reading;
  await page.goBack();
  // Opened again without a fresh list, the page must show the switch as it was left, not as first
  // read.
  await openAlerts.click();
  await expect(absence).toBeVisible();
  await expect(absence).not.toBeChecked();
});

test('a new mailbox gets its password', async ({ open }) => {
  const page = await open({ as: 'registrar', at: '/settings/email' });
  await expect(page.getByText('Password needed')).toBeVisible();
  await page.getByLabel('The password you sign in here with').fill(DEMO_PASSWORD);
  await page.getByLabel('New mailbox password').fill('Mailbox-2026');
  await page.getByLabel('Confirm the mailbox password').fill('Mailbox-2026');
  await page.getByRole('button', { name: 'Set password' }).click();
  // `exact`, because "Ready" would also be found inside a word such as "already".
  await expect(page.getByText('Ready', { exact: true })).toBeVisible();
  await expect(page.getByText('Change the mailbox password')).toBeVisible();
});

test('a suspended mailbox says so and takes no password', async ({ open }) => {
  const page = await open({ as: 'librarian', at: '/settings/email' });
  await expect(page.getByText('Sign-in to this mailbox is stopped. Ask the school office.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Open webmail' })).toBeVisible();
  // `toBeHidden` also holds for a field that has not been drawn yet, so the notice and the button
  // are awaited first.
  await expect(page.getByLabel('New mailbox password')).toBeHidden();
});
