/*
 * Looks at the family portal as a parent with three children and as a pupil. One test sends in a
 * register as the teacher while the parent's page is open, another cuts off one child's data, and
 * both check what the child's card or day then says.
 */
import { expect, test } from './journey';

test('a mother sees who needs her, and goes from child to child on the same page', async ({
  open,
  school,
}) => {
  const { children } = await (await school.as('parent')).get('/portal/children');
  // Relies on the order in which the school lists the children: the second is the one with
  // something overdue, the third has no register yet.
  const [abeba, senait, solomon] = children;
  const page = await open({ as: 'parent', at: '/portal' });
  const card = page.getByRole('button', { name: senait.fullName });
  await expect(card).toContainText('Needs attention');
  await expect(card).toContainText('1 overdue');
  await expect(page.getByRole('button', { name: solomon.fullName })).not.toContainText('Needs attention');
  await expect(page.getByText('Not sent in · Grade 1')).toBeVisible();

  await card.click();
  await page.getByLabel(/^Attendance, 8/).click();
  await expect(page.getByText('Today: Absent')).toBeVisible();

  // Her eldest's teacher has not sent the register yet.
  await page.getByRole('button', { name: solomon.fullName }).click();
  await expect(page.getByText('Today’s register isn’t in yet.')).toBeVisible();
  const teacher = await school.as('teacher');
  const sectionId = school.records.pupils.find(({ id }) => id === solomon.id)!.sectionId;
  const { session } = await teacher.post('/attendance/registers', {
    sectionId,
    sessionDate: '2026-11-24',
    mode: 'DAILY',
  });
  await teacher.post(`/attendance/registers/${session.id}`, {
    marks: [{ studentId: solomon.id, status: 'LATE' }],
    submit: true,
  });
  await page.getByRole('button', { name: abeba.fullName }).click();
  await expect(page.getByText('Today: Present')).toBeVisible();
  // Two minutes pass, so that what was read about him earlier is old enough to be asked for again
  // when the mother returns to him.
  await page.clock.fastForward('02:00');
  await page.getByRole('button', { name: solomon.fullName }).click();
  await expect(page.getByText('Today: Late')).toBeVisible();
});

test('a child whose day could not be read is not told as paid up', async ({ open, school, page }) => {
  const { children } = await (await school.as('parent')).get('/portal/children');
  // Set before the app opens, so the very first reading for this child fails while those for the
  // others succeed.
  await page.route(`**/portal/dashboard?studentId=${children[1].id}`, route => route.abort());
  await open({ as: 'parent', at: '/portal' });
  const card = page.getByRole('button', { name: children[1].fullName });
  // What could not be read is shown as a dash, not as a zero that would pass for good news.
  await expect(card).toContainText(/Attendance—.*week—.*owed—/);
  await expect(card).not.toContainText('Needs attention');
});

test('a pupil has no list of children', async ({ open, appUrl }) => {
  const page = await open({ as: 'student', at: '/portal' });
  // A pupil who opens the parents' address is sent to the start page.
  await expect(page).toHaveURL(`${appUrl}/`);
});
