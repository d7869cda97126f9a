/*
 * Follows the school office through opening a year, locking and reopening a term and excepting one
 * teacher, then looks at a lock that fails and at a school with nothing set up. The last two cases
 * replace or abort answers in the browser, and such routes stay in force over later calls of open
 * until they are lifted.
 */
import { answer, button, expect, hold, test } from './journey';

test('the office opens a year, locks a term and lets one teacher correct a mark', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'school.admin', at: '/academic/years' });
  // Takes the place of the imported helper within this test and needs no page.
  const button = (name: string | RegExp) => page.getByRole('button', { name });

  await button('Open a year').click();
  await expect(page.getByLabel('Ethiopian year')).toHaveValue('2019');
  // The form proposes 2019; fill replaces the whole value.
  await page.getByLabel('Ethiopian year').fill('2020');
  await page.getByLabel('Term 2').fill('The long half');
  await button('Open the year').click();
  await expect(page.getByText('2020 E.C. is open')).toBeVisible();
  await expect(page.getByText('The long half')).toBeVisible();

  await button('Lock marks').first().click();
  await expect(page.getByText('Term locked')).toBeVisible();
  await button('Allow a correction').first().click();
  await page.getByRole('button', { name: 'Who' }).click();
  await page.getByRole('button', { name: /^Hiwot Tadesse/ }).click();
  await page
    .getByLabel('What needs correcting, and why')
    .fill('9A, mid-term: entered as 38, the script says 83.');
  await button('Grant exception').click();
  await expect(page.getByText('Exception granted', { exact: true })).toBeVisible();
  // Pressing the unused exception withdraws it.
  await page.getByRole('button', { name: /not used yet/ }).click();
  await expect(page.getByText('Withdrawn', { exact: true })).toBeVisible();
  // Closes what lies above the page, so that Reopen can be reached.
  await page.keyboard.press('Escape');

  await button('Reopen').first().click();
  await page.getByLabel('Reason').fill('Grade 9 mathematics was copied wrongly.');
  await button('Reopen term').click();
  await expect(page.getByText('The reason has been recorded.')).toBeVisible();
  const { items } = await (await school.as('school.admin')).get('/academic/years');
  // An unlocked term proves the reopening only because "Term locked" was seen earlier.
  expect(items[0].terms[0]).toMatchObject({ name: 'First semester', isLocked: false });
});

test('a lock that fails says why, and the year stays on screen', async ({ open }) => {
  const page = await open({ as: 'school.admin', at: '/academic/years' });
  // Set after the page has loaded, so only the locking fails, as it would with no connection.
  await page.route('**/lock', route => route.abort());
  await page.getByRole('button', { name: 'Lock marks' }).first().click();
  await expect(page.getByText('Could not lock the term')).toBeVisible();
  await expect(page.getByRole('heading', { name: '2019 E.C.' })).toBeVisible();
});

test('a new school is told what comes first, not to do what no button does', async ({ open, page }) => {
  // The empty lists have to be in place before the first page is opened.
  for (const list of ['/academic/years', '/finance/invoices?*', '/branches'])
    await answer(page, list, { items: [] });
  for (const at of ['/academic/classes', '/timetable/teaching', '/finance/invoices']) {
    await open({ as: 'school.admin', at });
    await expect(page.getByText(/Open one first, under Academic years\.$/)).toBeVisible();
  }
  await open({ as: 'registrar', at: '/admissions' });
  // A long press selects the application, and the button then counts one selected. The second
  // round opens the same application with a click, so both ways to enrol must give the same
  // message.
  await hold(page.getByRole('button', { name: /APP-0008/ }));
  await button(page, 'Enrol 1').tap();
  await expect(page.getByText('No academic year is current')).toBeVisible();
  await open({ as: 'registrar', at: '/admissions' });
  await page.getByRole('button', { name: /APP-0008/ }).click();
  await button(page, 'Enrol this student').tap();
  await expect(page.getByText('No academic year is current')).toBeVisible();

  // The years are real again while the branches stay empty. The form can therefore be opened, and
  // it is the choice of campus that has nothing to offer.
  await page.unroute('**/api/v1/academic/years');
  await open({ as: 'school.admin', at: '/academic/classes' });
  await button(page, 'Open a class').tap();
  await button(page, 'Campus').tap();
  await expect(page.getByText('Nothing to choose from yet.')).toBeVisible();
});
