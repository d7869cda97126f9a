/*
 * Follows changes made by an administrator over the API into the audit trail that an owner reads
 * on the page. It goes on to the filters and to closing the alerts, and ends with a principal, who
 * gets events but no tabs. The two sessions run side by side, so the trail can grow while it is
 * being read.
 */
import { button, expect, test } from './journey';

test('an owner finds who changed what, and closes what the rules found odd', async ({
  open,
  page,
  school,
}) => {
  const admin = await school.as('school.admin');
  const [campus] = (await admin.get('/branches')).items;
  await admin.patch(`/branches/${campus.id}`, { capacity: 950 }, 'A new building is open.');

  const asked: Record<string, string>[] = [];
  // Attached before the page is opened, since the first query would otherwise go by unrecorded.
  page.on('request', request => {
    const { pathname, searchParams } = new URL(request.url());
    if (pathname.endsWith('/audit/logs')) asked.push(Object.fromEntries(searchParams));
  });
  await open({ as: 'school.owner', at: '/audit' });
  await expect(page.getByText('37 events')).toBeVisible();
  // The range spans 31 days with both ends counted. Comparing the whole array also proves that the
  // trail was asked for just once.
  expect(asked).toEqual([{ from: '2026-10-25', to: '2026-11-24', page: '1', pageSize: '25' }]);
  await page.getByRole('button', { name: /^Changed branches/ }).click();
  await expect(page.getByText('A new building is open.')).toBeVisible();
  await expect(page.getByText(/recorded no field-level change/)).toBeVisible();
  await page.keyboard.press('Escape');

  // What is done meanwhile pushes the last event of the first page onto the second.
  await admin.patch(`/branches/${campus.id}`, { capacity: 960 }, 'And a bench.');
  // Only the second page fails: "pageSize=25" does not contain "page=2", so requests for the first
  // page still get through.
  await page.route('**/audit/logs?*page=2*', route => route.abort());
  await button(page, 'Show more').click();
  await expect(page.getByText(/^Can’t reach the school/)).toBeVisible();
  await page.unroute('**/audit/logs?*page=2*');
  await button(page, 'Show more').click();
  await expect(button(page, 'Show more')).toBeHidden();
  // With 25 to a page, the newest event moves number 25 to place 26, and it comes down with both
  // pages. It must still be listed once.
  await expect(button(page, /^Changed how the school rounds.* 4 days ago/)).toHaveCount(1);

  await button(page, 'Only rows with a change').click();
  // The switch for rows with a change counts as a filter, so the label already says 1; choosing a
  // person makes it 2.
  await button(page, 'Filters · 1').click();
  await button(page, /^Person/).click();
  await page
    .getByRole('button', { name: /6 events/ })
    .nth(1)
    .click();
  await button(page, 'Done').click();
  await expect(button(page, 'Filters · 2')).toBeVisible();
  await expect(page.getByText('6 events')).toBeVisible();
  await page
    .getByRole('button', { name: /^Changed a mark/ })
    .first()
    .click();
  await expect(page.getByText('Before: 11\nAfter: 14')).toBeVisible();
  await page.keyboard.press('Escape');

  await page.getByRole('tab', { name: 'Worth a second look' }).click();
  await button(page, 'I am looking at this').first().click();
  await expect(page.getByText('Seven failed sign-ins in ten minutes')).toBeHidden();
  await button(page, 'Close it').click();
  const resolved = button(page, 'Resolved').last();
  // The blanks must not help: without them this is two letters, too short for a finding.
  await page.getByLabel('What did you find?').fill(' ok ');
  await expect(resolved).toBeDisabled();
  await page.getByLabel('What did you find?').fill('We tried out the roles together.');
  await resolved.click();
  await expect(page.getByText('Nothing to look at')).toBeVisible();
  const { items } = await (await school.as('school.owner')).get('/audit/alerts?status=RESOLVED');
  expect(items[0]).toMatchObject({ resolution: 'We tried out the roles together.' });
});

test('who may read the trail only in part sees no alerts', async ({ open }) => {
  const page = await open({ as: 'principal', at: '/audit' });
  // Waiting for the events first keeps the check for tabs from passing on a page that is still
  // empty.
  await expect(page.getByText('36 events')).toBeVisible();
  await expect(page.getByRole('tab')).toHaveCount(0);
});
