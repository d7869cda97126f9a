/*
 * Works as the nurse in the clinic, recording visits and keeping a child's health record. The
 * first two tests hold the page to what guardianNotified says at the school, so that it claims a
 * family was told only if that is so. The third lets a colleague write to the record while the
 * form is open. In each, the stored data is read back through a separate login at the end.
 */
import { breakLine, button, expect, loseAnswer, test } from './journey';

test('the clinic says that a family was told only when it was', async ({ open, school }) => {
  const page = await open({ as: 'nurse', at: '/wellbeing/health' });
  // Goes from the open button to the last one, so it can be called again as soon as the visit is
  // recorded. An empty temperature is left blank in the form and stored as null.
  const sendHome = async (pupil: string, temperature: string) => {
    await button(page, 'Record a visit').click();
    await page.getByLabel('Name or student number').fill(pupil);
    await page.getByLabel('Temperature').fill(temperature);
    await page.getByLabel('What they came in with').fill('Fever');
    await page.getByLabel('Outcome').click();
    // The same words can stand elsewhere on the page, for instance in the visits already listed.
    // The last match is the choice that has just been opened.
    await page.getByText('Sent home', { exact: true }).last().click();
    await button(page, 'Record it').click();
  };
  // The temperature is typed with a comma and stored as the number 38.4.
  await sendHome('SEL-0461', '38,4');
  await expect(page.getByText('Recorded, and the family has been told.')).toBeVisible();
  await expect(page.getByText(/^2 children were sent home/)).toBeVisible();
  // This family has no login.
  await sendHome('SEL-0025', '');
  await expect(page.getByText('Recorded, but the family could not be told.')).toBeVisible();
  // The line counts only children whose family has not been told. This visit takes it from 2 to 3,
  // and marking the family as told brings it back to 2, though the visit itself remains.
  await expect(page.getByText(/^3 children were sent home/)).toBeVisible();
  const { items } = await (await school.as('nurse')).get('/wellbeing/health/visits');
  // The newest visit comes first, so the child without a temperature stands before the one with
  // 38.4.
  expect(items.slice(0, 2)).toMatchObject([
    { temperatureC: null, guardianNotified: false },
    { temperatureC: 38.4, guardianNotified: true },
  ]);

  await page.getByRole('button', { name: /Fever.*NOT told/ }).click();
  await button(page, 'Mark the family as told').click();
  await expect(page.getByText('Marked as told.')).toBeVisible();
  await expect(page.getByText(/^2 children were sent home/)).toBeVisible();
});

test('a child who is sent home after a lost answer is told to the family', async ({ open, school }) => {
  const page = await open({ as: 'nurse', at: '/wellbeing/health' });
  await button(page, 'Record a visit').click();
  await page.getByLabel('Name or student number').fill('SEL-0461');
  await page.getByLabel('What they came in with').fill('Fever');
  // The school has the visit, and cannot be asked about it.
  const mendLine = await breakLine(page, '**/health/visits');
  await button(page, 'Record it').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();

  // The visit that already arrived has no such outcome. The form is still open, and sending it
  // again with "Sent home" has to reach the family instead of passing as something recorded
  // before.
  await page.getByLabel('Outcome').click();
  await page.getByText('Sent home', { exact: true }).last().click();
  await button(page, 'Record it').click();
  await expect(page.getByText('Recorded, and the family has been told.')).toBeVisible();
  const { items } = await (await school.as('nurse')).get('/wellbeing/health/visits');
  expect(items[0]).toMatchObject({ outcome: 'SENT_HOME', guardianNotified: true });
});

test('a health record keeps what was typed and what a colleague wrote, and an emptied field clears it', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'nurse', at: '/wellbeing/health' });
  await page.getByRole('button', { name: /^Solomon Chala/ }).click();
  await button(page, 'Open the health record').click();
  await expect(page.getByText('Penicillin: his face swells within minutes.')).toBeVisible();
  await button(page, 'Update the record').click();
  // A single space counts as empty and clears the field, so allergies are null at the end.
  await page.getByLabel('Allergies').fill(' ');
  await page.getByLabel('Weight').fill('50,5');
  // The index starts at 0, so this is pupil number 461. It has to be the child whose record is
  // open on the page, or the two edits would never meet.
  const student = school.records.pupils[460];
  const colleague = await school.as('nurse');
  // This happens after the form was filled from the older record. The save below must leave these
  // two fields alone, or it would put the old values back over them.
  await colleague.patch(`/wellbeing/health/students/${student.id}`, {
    regularMedication: 'Insulin, twice a day',
    consentToTreat: true,
  });
  await button(page, 'Save').click();
  // The weight was typed as 50,5. The height was not touched and has to be there still.
  await expect(page.getByText('161 cm · 50.5 kg')).toBeVisible();
  await expect(page.getByText('Penicillin: his face swells within minutes.')).toBeHidden();

  await button(page, 'Add immunisation').click();
  await page.getByLabel('Vaccine').fill('Yellow fever');
  // The answer is lost, though the school has it.
  await page.route('**/immunisations', loseAnswer);
  await button(page, 'Record it').click();
  await expect(page.getByText('Recorded', { exact: true })).toBeVisible();
  const record = await colleague.get(`/wellbeing/health/students/${student.id}`);
  expect(record).toMatchObject({
    allergies: null,
    regularMedication: 'Insulin, twice a day',
    consentToTreat: true,
  });
  // The whole list is compared, in order. The new vaccine stands first and only once, so a repeat
  // after the lost answer would fail here.
  expect(record.immunisations.map(({ vaccine }: { vaccine: string }) => vaccine)).toEqual([
    'Yellow fever',
    'Tetanus',
    'Measles',
  ]);
});
