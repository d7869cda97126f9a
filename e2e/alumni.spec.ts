/*
 * Three browser journeys drive the alumni page as its coordinator: bringing in a leaving year,
 * recording a pledge and adding a person by hand. They find buttons and fields by their visible
 * words, so a changed label breaks a step. Routes that lose or hold an answer are set before the
 * click that sends the request. The pledge is also read back from the school, and the added person
 * is checked in the request itself.
 */
import { aSecondLater, button, chooseFiles, expect, holdBack, loseAnswer, test } from './journey';

test('a leaving year is brought in once, and nobody becomes somebody to ring by it', async ({ open }) => {
  const page = await open({ as: 'alumni.coordinator', at: '/operations/alumni' });
  // Runs the whole import from its first button to the confirmation, so the second call repeats
  // the same year.
  const bringIn = async () => {
    await button(page, 'Bring in a year').click();
    await page.getByText('Choose a year').click();
    await page.getByText('2018 E.C.').click();
    await aSecondLater(page);
    await button(page, 'Bring them in').click();
  };
  await bringIn();
  await expect(page.getByText('0 already on the register, 2 looked at.')).toBeVisible();
  await bringIn();
  // The same two people are looked at again and now both are found, so neither was added twice.
  // The totals below are read only after this second run.
  await expect(page.getByText('2 already on the register, 2 looked at.')).toBeVisible();
  await expect(page.getByLabel('On the register, 36')).toBeVisible();
  await expect(page.getByLabel('May be contacted, 12')).toBeVisible();

  // The year chosen as 2018 E.C. stands here as 2026, the Gregorian year in which it ends.
  await page.getByRole('button', { name: /^2026 · 2/ }).click();
  await expect(page.getByText('Nobody may be contacted yet')).toBeVisible();
  await page.getByText('Left in 2026').first().click();
  await expect(page.getByText(/^They have not said the school may contact them/)).toBeVisible();
  // This also passes when there is no such button, so the line before it has to wait for the
  // person's details first.
  await expect(button(page, 'Call')).toBeHidden();
});

test('a pledge whose answer was lost stands in the books once', async ({ open, school }) => {
  const page = await open({ as: 'alumni.coordinator', at: '/operations/alumni' });
  await button(page, 'Record a gift').click();
  await page.getByText('Choose someone').click();
  await page.getByPlaceholder('Search').fill('Chaltu Dereje');
  await page.getByText('Chaltu Dereje').last().click();
  // The comma is a decimal sign: 12,50 has to reach the books as 12.50.
  await page.getByLabel('How much').fill('12,50');
  await page.getByRole('switch', { name: 'A pledge' }).click();
  await page.getByRole('switch', { name: 'Show as anonymous' }).click();
  await page.route('**/alumni-donations', loseAnswer);
  await button(page, 'Record it').click();
  await expect(page.getByText('Pledge recorded')).toBeVisible();
  // Counted at the school and not on the page: a second copy from a repeated request would make
  // five.
  const { items } = await (await school.as('alumni.coordinator')).get('/operations/alumni-giving');
  expect(items).toHaveLength(4);
  expect(items[0]).toMatchObject({
    amount: '12.50',
    method: 'PLEDGE',
    isAnonymous: true,
    alumni: { firstName: 'Chaltu' },
  });
});

test('somebody is added by hand, with what they said about being rung and a photograph that comes late', async ({
  open,
}) => {
  const page = await open({ as: 'alumni.coordinator', at: '/operations/alumni' });
  await button(page, 'Add someone').click();
  await expect(page.getByLabel('Left in')).toHaveValue('2025');
  await page.getByLabel('First name').fill('Marta');
  await page.getByLabel('Family name').fill('Desta');
  await page.getByLabel('Phone').fill('+251 911 00 00 00');
  await page.getByRole('switch', { name: /^They have said/ }).click();

  const arrive = await holdBack(page, '**/files');
  const portrait = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>';
  await chooseFiles(button(page, 'Choose'), { 'marta.svg': portrait });
  await expect(page.getByText('The picture is still on its way.')).toBeVisible();
  // The forced click skips Playwright's check that the button is enabled. The form has to stay
  // open, as the next line still types into it.
  await button(page, 'Add them').click({ force: true });
  await page.getByLabel('City').fill('Adama');
  await arrive();
  await expect(page.getByText('The picture is still on its way.')).toBeHidden();
  // The wait begins before the click, or it could miss the request. It takes the first POST to any
  // address, so the picture has to be in by then.
  const sending = page.waitForRequest(request => request.method() === 'POST');
  await button(page, 'Add them').click();
  expect((await sending).postDataJSON()).toMatchObject({ city: 'Adama', photoFileId: expect.any(String) });
  await expect(page.getByText('Added', { exact: true })).toBeVisible();
  await page.getByPlaceholder('Name, employer or university').fill('desta');
  await page.getByRole('button', { name: /Marta Desta/ }).click();
  await expect(button(page, 'Call')).toBeVisible();
  // No email was entered, so ringing is the one way offered.
  await expect(button(page, 'Email')).toBeHidden();
});
