/*
 * Checks the family's start page for a parent with several children, and that a pupil is turned
 * away from it. Names and ids are read from the demo school first, so the tests look for whatever
 * children it holds. One test cuts off a single child's reading to see that missing figures are
 * not shown as good news.
 */
import { expect, test } from './journey';

test('a mother sees who needs her, and goes from child to child on the same page', async ({
  open,
  school,
}) => {
  const { children } = await (await school.as('parent')).get('/portal/children');
  const [, senait, solomon] = children;
  const page = await open({ as: 'parent', at: '/portal' });
  const card = page.getByRole('button', { name: senait.fullName });
  await expect(card).toContainText('Needs attention');
  await expect(card).toContainText('1 overdue');
  await expect(page.getByRole('button', { name: solomon.fullName })).not.toContainText('Needs attention');
  await expect(page.getByText('Not sent in · Grade 1')).toBeVisible();

  await card.click();
  await page.getByLabel(/^Attendance, 8/).click();
  await expect(page.getByText('2 days absent in a row')).toBeVisible();
  // Changing the child must also change the details below, or one child's absences would be read
  // as another's.
  await page.getByRole('button', { name: solomon.fullName }).click();
  await expect(page.getByText('2 days absent in a row')).toBeHidden();
  await expect(page.getByText('Letter from the clinic')).toBeVisible();
});

test('a child whose day could not be read is not told as paid up', async ({ open, school, page }) => {
  const { children } = await (await school.as('parent')).get('/portal/children');
  // Set before the page is opened, so that the very first reading for this child already fails
  // while the others pass.
  await page.route(`**/portal/dashboard?studentId=${children[1].id}`, route => route.abort());
  await open({ as: 'parent', at: '/portal' });
  const card = page.getByRole('button', { name: children[1].fullName });
  // Dashes stand where figures are unknown. A zero here would tell the parent that nothing is
  // owed.
  await expect(card).toContainText(/Attendance—.*week—.*owed—/, { timeout: 15_000 });
  await expect(card).not.toContainText('Needs attention');
});

test('a pupil has no list of children', async ({ open, appUrl }) => {
  const page = await open({ as: 'student', at: '/portal' });
  await expect(page).toHaveURL(`${appUrl}/`);
});
