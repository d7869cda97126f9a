/*
 * Covers the ways into the app before its ordinary pages: finishing a profile, resetting a
 * password, accepting an invitation and applying as a new school. The tests go through the forms
 * as a newcomer would and end at the place where that person should land. Several of them break
 * the line or lose an answer at the deciding request, because a repeat must neither fail on what
 * was already done nor leave the person without a word. Invitations come from inviteSelam, which
 * yields an address to open within the app.
 */
import { button, expect, inQuestion, inviteSelam, loseAnswer, test } from './journey';

test('a new parent completes the profile once, and then the app opens', async ({ open, school }) => {
  const page = await open({ as: 'new.parent', at: '/messages' });
  await expect(page.getByText('Finish your profile')).toBeVisible();
  const save = page.getByRole('button', { name: 'Save and continue' });
  await expect(page.getByLabel('Phone number', { exact: true })).toHaveValue(/^\+251/);
  await page.getByLabel('Their full name').fill('Alemu Bekele');
  await page.getByLabel('Their phone number').fill('0911223344');
  // Name and phone are given, but the relationship is still missing, and that alone must keep the
  // profile from being saved.
  await expect(save).toBeDisabled();
  await page.getByLabel('Who they are to you').fill('Husband');
  await save.click();
  await expect(page.getByRole('tab', { name: 'Today' })).toBeVisible();
  // Read through a separate sign-in, so it shows what the school has stored and not what the open
  // page remembers.
  expect((await (await school.as('new.parent')).get('/auth/me')).user.profileSetupRequired).toBe(false);
});

test('a forgotten password: the link is sent for, pasted, and a new password set', async ({
  open,
  appUrl,
}) => {
  const page = await open({ at: '/sign-in' });
  const identifier = page.getByLabel('Email, phone or student number');
  await identifier.fill('teacher@selam.example');
  await page.getByRole('button', { name: 'Forgot password?' }).click();
  await page.getByRole('button', { name: 'Send reset link' }).click();
  // The sentence is conditional, so it does not tell whether such an account exists.
  await expect(
    page.getByText('If teacher@selam.example belongs to an account', { exact: false }),
  ).toBeVisible();
  await page.getByRole('button', { name: 'Back to sign in' }).click();
  // What was typed survives the way to the reset form and back.
  await expect(identifier).toHaveValue('teacher@selam.example');

  await page.goto(`${appUrl}/reset-password`);
  // The whole link is pasted, with another parameter behind the token, so the page has to take out
  // the token alone and drop "&x=1".
  await page.getByLabel('Link from the email').fill('https://selam.example/reset?token=reset-demo-1234&x=1');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('New password').fill('Addis-2026!');
  await page.getByLabel('Confirm password').fill('Addis-2026!');
  await page.getByRole('button', { name: 'Set password' }).click();
  await expect(page.getByText('Password changed')).toBeVisible();
  await page.getByRole('button', { name: 'Sign in' }).click();
  // Setting a password does not sign anybody in. The way on leads to the sign-in page.
  await expect(page).toHaveURL(`${appUrl}/sign-in`);
});

test('whoever is invited chooses a password and signs in with it, and a spent invitation says so', async ({
  open,
  page,
  school,
}) => {
  await open({ at: '/accept-invitation?token=long-gone-token' });
  await expect(page.getByText('This invitation cannot be used')).toBeVisible();
  const link = school.url + (await inviteSelam(school));
  await page.goto(link);
  await expect(page.getByText('Join Selam Academy')).toBeVisible();
  await expect(page.getByLabel('First name')).toHaveValue('Selam');
  await page.getByLabel('Password', { exact: true }).fill('Addis-2026!');
  await page.getByLabel('Confirm password').fill('Addis-2026!');
  // The account is there though its answer is lost, and the invitation is spent.
  await page.route('**/auth/accept-invitation', loseAnswer);
  await page.getByRole('button', { name: 'Create my account' }).click();
  await expect(page.getByText('Your account is ready')).toBeVisible();
  await button(page, 'Sign in').click();
  await page.getByLabel('Email, phone or student number').fill('selam@selam.example');
  // Signing in with the password chosen above proves that the account was made although the page
  // never got the first answer.
  await page.getByLabel('Password', { exact: true }).fill('Addis-2026!');
  await button(page, 'Sign in').click();
  await expect(page.getByRole('heading', { name: 'Selam Girma' })).toBeVisible();
  // The very link that opened the form before must now be turned down.
  await page.goto(link);
  await expect(page.getByText('This invitation has expired or was used already.')).toBeVisible();
});

test('who is invited on the phone of somebody else signs in there, and does not land in their account', async ({
  open,
  school,
}) => {
  // The teacher stays signed in while the invitation is accepted, which is what makes the question
  // below necessary.
  const page = await open({ as: 'teacher', at: await inviteSelam(school) });
  await page.getByLabel('Password', { exact: true }).fill('Addis-2026!');
  await page.getByLabel('Confirm password').fill('Addis-2026!');
  await button(page, 'Create my account').click();
  await expect(page.getByText('Your account is ready')).toBeVisible();
  await button(page, 'Sign in').click();
  // Names whoever is signed in and asks first, so that nobody is signed out without agreeing to
  // it.
  await expect(page.getByRole('alertdialog')).toContainText('Hiwot Tadesse is signed in on this phone');
  await inQuestion(page, 'Sign out').click();
  await expect(page.getByLabel('Email, phone or student number')).toBeVisible();
  await expect(page).toHaveURL(/\/sign-in$/);
});

test('a school applies: its address follows the name until it is typed, and must be free', async ({
  open,
}) => {
  const page = await open({ at: '/register' });
  const address = page.getByLabel('Web address');
  await page.getByLabel('School name').fill('Selam');
  // The address made from this name belongs to the demo school already, so the clash shows without
  // the address being touched.
  await expect(page.getByText('That address is already taken')).toBeVisible();
  await page.getByLabel('School name').fill('Selam & Fikir School');
  // The ampersand falls away and leaves a single hyphen, not two or three.
  await expect(address).toHaveValue('selam-fikir-school');
  await expect(page.getByText('Free', { exact: true })).toBeVisible();
  // Typed text is put into the form of an address as well, giving "selam-fikir". From here on the
  // name no longer changes it, or the next line would make it "selam-and-fikir-school".
  await address.fill('Selam Fikir');
  await page.getByLabel('School name').fill('Selam and Fikir School');
  await expect(address).toHaveValue('selam-fikir');
  const texts = {
    City: 'Adama',
    'Approximate students': '400',
    'Your name': 'Hanna Tesfaye',
    Email: 'Hanna@Fikir.example',
    Phone: '0911223344',
  };
  for (const [label, text] of Object.entries(texts)) await page.getByLabel(label, { exact: true }).fill(text);
  const region = page.getByRole('button', { name: 'Region', exact: true });
  await region.click();
  // One region is chosen beforehand, so picking another has to replace it. The field's description
  // then tells which one holds.
  await expect(page.getByRole('button', { name: 'Addis ababa', pressed: true })).toBeVisible();
  await page.getByRole('button', { name: 'Oromia' }).click();
  await expect(region).toHaveAccessibleDescription('Oromia');
  const submit = page.getByRole('button', { name: 'Submit application' });
  // Everything else is filled in by now, so only the terms are left to hold the application back.
  await expect(submit).toBeDisabled();
  await page.getByRole('switch', { name: /I accept the terms/ }).click();

  // The button stands a page below the place where a failure is told.
  await page.route('**/api/v1/registration', route => route.abort());
  await submit.click();
  // A ratio of 1 asks for the whole message to be in the window, so the page has to bring it into
  // sight after the click further down.
  await expect(page.getByRole('alert')).toBeInViewport({ ratio: 1 });
  await page.unroute('**/api/v1/registration');
  // A school that was heard is not sent away because of its own address.
  await page.route('**/api/v1/registration', loseAnswer);
  await submit.click();
  await expect(page.getByText('Application received')).toBeVisible();
  // The address for the reply is shown with its capitals, just as it was typed.
  await expect(page.getByText('email Hanna@Fikir.example when', { exact: false })).toBeVisible();
});
