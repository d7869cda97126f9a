/*
 * Covers how the office invites people, changes their roles and suspends them. An invitation is
 * the delicate part: it creates an account and a staff record at once, and its link is shown on
 * the screen and not mailed. So the tests lose answers, break the line, tap twice and correct a
 * form after a failure, then check that the link is still to be had and that nobody is created
 * twice or mistaken for another. What the school holds in the end is asked through its API.
 */
import type { Page } from '@playwright/test';
import { aSecondLater, breakLine, button, expect, fingerOn, holdBack, loseAnswer, test } from './journey';

/** Opens the form that invites somebody, here as a librarian. */
async function fillInvitation(page: Page, address: string) {
  // Stops short of sending, so that the caller can first disturb the network or fix the spot to
  // tap.
  await button(page, 'Add someone').click();
  await page.getByLabel('First name').fill('Saron');
  await page.getByLabel('Last name').fill('Mulu');
  await page.getByLabel('Email', { exact: true }).fill(address);
  // The button's name runs on from the role into its description, hence a pattern for the
  // beginning and not the whole name.
  await page.getByRole('button', { name: /^Librarian Lends/ }).click();
}

test('the office invites a colleague, changes what somebody may do and suspends an account', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'school.admin', at: '/people' });
  await button(page, 'Add someone').click();
  await page.getByLabel('First name').fill('Saron');
  await page.getByLabel('Last name').fill('Mulu');
  await page.getByLabel('Email', { exact: true }).fill('saron@selam.example');
  // All the text is filled in and only the role is missing, which is enough to block the sending.
  await expect(button(page, 'Send the invitation')).toBeDisabled();
  await page.getByRole('button', { name: /^Librarian Lends/ }).click();
  await button(page, 'Send the invitation').click();
  await expect(page.getByText('Saron Mulu has been invited')).toBeVisible();
  await expect(page.getByText(/accept-invitation\?token=invitation-/)).toBeVisible();
  // "Done" does not react in the first moments after the link appears, as the test of the second
  // tap shows, so some time has to pass.
  await aSecondLater(page);
  await button(page, 'Done').click();
  // The invitation also makes a staff record. HR sees an active librarian, although the account
  // itself is still waiting to be accepted.
  const { items: employed } = await (await school.as('hr.manager')).get('/hr/staff?search=saron mulu');
  expect(employed).toMatchObject([{ jobTitle: 'Librarian', status: 'ACTIVE' }]);

  await page.getByLabel('Name, email or phone').fill('saron');
  await page.getByRole('button', { name: /^Saron Mulu.*Invited/ }).click();
  await button(page, 'Send the invitation again').click();
  // Nothing is mailed here, so the link is to be passed on again.
  await expect(page.getByText(/accept-invitation\?token=invitation-/)).toBeVisible();
  await aSecondLater(page);
  await button(page, 'Done').click();
  await button(page, 'Change what they may do').click();
  // Adds a second role to the first, so both are named in the list afterwards. The reason is asked
  // for before this can be saved.
  await page.getByRole('button', { name: /^Counselor Follows/ }).click();
  await expect(page.getByText('Still missing: Why')).toBeVisible();
  await page.getByLabel('Why').fill('Helps the counsellor on Fridays');
  await button(page, 'Save').click();
  await expect(page.getByText('Saron Mulu updated')).toBeVisible();
  await expect(page.getByRole('button', { name: /Librarian and counselor/ })).toBeVisible();

  await page.getByLabel('Name, email or phone').fill('nurse@');
  await page.getByRole('button', { name: /nurse@/ }).click();
  await button(page, 'Suspend').click();
  await page.getByLabel('Reason').fill('Left the school in the middle of the term.');
  // Confirms in the sheet, whose button comes after the one of the same name that opened it.
  await button(page, 'Suspend').last().click();
  await expect(page.getByText(/is now suspended/)).toBeVisible();
  const { items } = await (await school.as('school.admin')).get('/people?search=nurse@');
  expect(items).toMatchObject([{ status: 'SUSPENDED' }]);
});

test('the link of an invitation is not lost with the answer', async ({ open }) => {
  const page = await open({ as: 'school.admin', at: '/people' });
  // The capital in the address is deliberate input: the link has to come up even if the school
  // writes addresses in small letters.
  await fillInvitation(page, 'Saron@selam.example');
  // Matches the bare address that the invitation is sent to, and not a search, which has a query
  // behind it. The app can therefore still ask the school what became of the invitation.
  await page.route('**/api/v1/people', loseAnswer);
  await button(page, 'Send the invitation').click();
  await expect(page.getByText('Saron Mulu has been invited')).toBeVisible();
  await expect(page.getByText(/accept-invitation\?token=invitation-/)).toBeVisible();
});

test('the second tap on the button that sends an invitation does not take its link away', async ({
  open,
}) => {
  const page = await open({ as: 'school.admin', at: '/people' });
  await fillInvitation(page, 'saron@selam.example');
  // Takes the spot while the button is there. Later taps go to the same place on the screen and
  // hit whatever has come to lie under it.
  const tapAt = await fingerOn(button(page, 'Send the invitation'));
  // However slow this computer is, nobody has read the link when the finger comes down again.
  await page.clock.pauseAt('2026-11-24T09:30:00+03:00');
  await tapAt(1000);
  const link = page.getByText(/accept-invitation\?token=invitation-/);
  await expect(link).toBeVisible();
  // This comes 700 after the first tap and must be ignored, though it lands where the sheet can
  // now be closed. The one at 2300, which is 1300 after the first, does close it.
  await tapAt(1700);
  // The page's clock stands still, so its timers run only when it is moved. These 600 are the step
  // from 1700 to 2300.
  await page.clock.runFor(600);
  await expect(link).toBeVisible();
  await tapAt(2300);
  // Lets time run again, so that whatever closing the sheet waits for can finish before the link
  // is expected to be gone.
  await page.clock.resume();
  await expect(link).toBeHidden();
});

test('an invitation whose address is put right after a lost answer makes no second account', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'school.admin', at: '/people' });
  await fillInvitation(page, 'sarom@selam.example');
  // The stars at the end take in searches and deeper addresses too. The app thus cannot find out
  // whether the invitation arrived, and has to say that there was no answer.
  const mendLine = await breakLine(page, '**/api/v1/people**');
  await button(page, 'Send the invitation').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await page.getByLabel('Email', { exact: true }).fill('saron@selam.example');
  await mendLine();
  await button(page, 'Send the invitation').click();
  // The first attempt had reached the school with the misspelt address. The same name with a new
  // address is therefore recognised as the same person, and the page says which address the
  // invitation went to.
  await expect(page.getByText('Invited already, at the first address')).toBeVisible();
  await expect(page.getByText('sarom@selam.example', { exact: true })).toBeVisible();
  const { items } = await (await school.as('hr.manager')).get('/hr/staff?search=saron mulu');
  expect(items).toHaveLength(1);
});

test('whoever is invited after a lost answer is not taken for the one before', async ({ open }) => {
  const page = await open({ as: 'school.admin', at: '/people' });
  await fillInvitation(page, 'saron@selam.example');
  const mendLine = await breakLine(page, '**/api/v1/people**');
  await button(page, 'Send the invitation').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  // First name and address both change while the last name stays. That must count as a new person,
  // unlike a mere correction of the address, and must not be answered with the invitation for
  // Saron.
  await page.getByLabel('First name').fill('Hanna');
  await page.getByLabel('Email', { exact: true }).fill('hanna@selam.example');
  await button(page, 'Send the invitation').click();
  await expect(page.getByText('Hanna Mulu has been invited')).toBeVisible();
});

test('nobody raises anybody above themselves, and says nothing of levels before it knows them', async ({
  open,
  page,
  school,
}) => {
  // Held back before the page opens, so that the sheet is first seen without knowing which role
  // ranks above which.
  const answer = await holdBack(page, '**/people/roles');
  await open({ as: 'school.admin', at: '/people' });

  await page.getByLabel('Name, email or phone').fill('school.owner');
  await page.getByRole('button', { name: /school\.owner@/ }).click();
  await button(page, 'Change what they may do').click();
  await page.getByLabel('Why').fill('Reads to the first grade');
  // While the roles are unknown, the page must not claim that one is above the user's own level.
  await expect(page.getByText(/above your own level/)).toBeHidden();
  await answer();
  await expect(page.getByText(/also holds School owner/)).toBeVisible();
  // The administrator adds a role to somebody who ranks higher. The owner role is not theirs to
  // give or take.
  await page.getByRole('button', { name: /^Teacher Takes/ }).click();
  await button(page, 'Save').click();
  await expect(page.getByText(/ updated$/)).toBeVisible();
  const { items } = await (await school.as('school.admin')).get('/people?search=school.owner');
  // Saving sends a new set of roles, and the owner role has to survive it next to the added one.
  expect(items).toMatchObject([{ roles: ['SCHOOL_OWNER', 'TEACHER'] }]);
});
