/*
 * Takes a new tutor from an empty profile to one that is being checked. The first half fills the
 * form in the browser and holds requests back to see what happens to a picture and to typing in
 * the meantime; the second half completes the profile through the school and sends it from a fresh
 * page.
 */
import { button, chooseFiles, expect, holdBack, inQuestion, test } from './journey';

test('a newcomer fills in the profile and sends it for checking', async ({ open, school }) => {
  const page = await open({ as: 'new.tutor' });
  await expect(page.getByText('Where we send your money')).toBeVisible();
  await expect(button(page, 'Send for checking')).toBeHidden();
  await button(page, 'Edit profile').click();

  // Nobody leaves a picture behind that is still on its way.
  const take = await holdBack(page, '**/api/v1/files');
  await chooseFiles(button(page, 'Upload').first(), { 'me.png': 'me' });
  await page.getByRole('link', { name: /back$/ }).click();
  // Leaving during the upload raises a question, and "Cancel" stays on the page. Only then is the
  // file let through.
  await inQuestion(page, 'Cancel').click();
  await take();
  await expect(button(page, 'Replace')).toBeVisible();
  await page.getByLabel('Birr an hour').fill('2 50');
  await expect(page.getByText('Write a whole number, such as 12.')).toBeVisible();
  await expect(button(page, 'Save')).toBeDisabled();
  await page.getByLabel('Birr an hour').fill('250');
  await button(page, 'Mathematics').click();
  await page.getByLabel('Name on the account').fill('Rahel Worku');
  await page.getByLabel('Account or phone number').fill('0911 22');

  // What is typed while the profile is on its way is kept, and the next save sends it alone.
  const sent: unknown[] = [];
  const arrive = await holdBack(page, '**/tutoring/tutor/profile', route => {
    // The profile is also read at this address, so only the PUT bodies are collected.
    if (route.request().method() === 'PUT') sent.push(route.request().postDataJSON());
    return route.continue();
  });
  await button(page, 'Save').click();
  await page.getByLabel('Account or phone number').fill('0911 223344');
  await arrive();
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  // The answer to the first save still carries "0911 22" and must not overwrite what was typed
  // since.
  await expect(page.getByLabel('Account or phone number')).toHaveValue('0911 223344');
  await expect(button(page, 'Save')).toBeEnabled();
  await button(page, 'Save').click();
  // A disabled button means that nothing is left to save, so both bodies are in `sent` before they
  // are compared.
  await expect(button(page, 'Save')).toBeDisabled();
  expect(sent).toEqual([
    {
      photoFileId: expect.any(String),
      hourlyRate: 250,
      subjects: ['MATH'],
      payoutMethod: 'TELEBIRR',
      payoutAccountName: 'Rahel Worku',
      payoutAccount: '0911 22',
    },
    { payoutAccount: '0911 223344' },
  ]);

  const tutor = await school.as('new.tutor');
  // The uploaded picture doubles as both identity documents, which spares two more uploads.
  const { photo: picture } = await tutor.get('/tutoring/tutor/profile');
  await tutor.put('/tutoring/tutor/profile', {
    headline: 'Maths without tears',
    bio: 'Small steps.',
    qualification: 'STUDENT',
    gradeBands: ['G5_8'],
    languages: ['am'],
    teachesOnline: true,
    city: 'Adama',
    availability: ['SAT_MORNING'],
    nationalIdFileId: picture.id,
    studentIdFileId: picture.id,
  });
  await open({ as: 'new.tutor', at: '/tutor' });
  await button(page, 'Send for checking').click();
  await expect(page.getByText('Being checked')).toBeVisible();
  await expect(button(page, 'Send for checking')).toBeHidden();
});
