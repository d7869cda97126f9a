/*
 * Opens, changes and closes campuses as the school's administrator, and compares what the page
 * says with the records of the demo school. The second test also changes those records by hand
 * between two attempts, because a campus can be closed only when nobody is enrolled there.
 */
import { button, expect, loseAnswer, test } from './journey';

test('a new campus is opened once, also where the answer is lost', async ({ open, school }) => {
  const page = await open({ as: 'school.admin', at: '/academic/campuses' });
  await button(page, 'Open a campus').tap();
  await page.getByLabel('Name').fill('Summit campus');
  await page.getByLabel('Code').fill('summit');
  await page.route('**/branches', loseAnswer);
  await button(page, 'Open the campus').tap();
  await expect(page.getByText('Summit campus opened')).toBeVisible();
  // The code was typed in small letters and stands on the row in capitals.
  await expect(button(page, /^Summit campus/)).toContainText('SUMMIT');
  // Two campuses and the new one make three. If the lost answer led to a second campus, there
  // would be four.
  expect(school.records.campuses).toHaveLength(3);
});

test('a campus keeps how it is run when something else changes, and closes once it is empty', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'school.admin', at: '/academic/campuses' });
  await button(page, /^Bole campus/).tap();
  await expect(page.getByLabel('How it is run')).toContainText('Centralised');
  await page.getByLabel('Seats').fill('950');
  await button(page, 'Save changes').tap();
  await expect(page.getByText('Bole campus updated')).toBeVisible();
  // Only the seats were edited, so the operating model has to come through the save as it was.
  expect(school.records.campuses[0]).toMatchObject({ capacity: 950, operatingModel: 'CENTRALIZED' });

  await button(page, /^Piassa campus/).tap();
  await button(page, 'Close this campus').tap();
  await page.getByLabel('Reason').fill('The lease has ended.');
  await button(page, 'Close the campus').tap();
  await expect(page.getByText(/students are still enrolled at Piassa campus/)).toBeVisible();
  // Giving every section to the first campus leaves Piassa without students. The form is still
  // open with its reason filled in, so the same button can simply be tapped again.
  for (const section of school.records.sections) section.campusId = school.records.campuses[0].id;
  await button(page, 'Close the campus').tap();
  await expect(page.getByText('1 campus', { exact: true })).toBeVisible();
  await page.getByLabel('Show closed campuses').click();
  await expect(page.getByText('Closed', { exact: true })).toBeVisible();
});
