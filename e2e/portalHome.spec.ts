/*
 * Checks the home page of a parent and of a pupil: what it says of a child's day, how it changes
 * between children, and what it does when the dashboard cannot be read. The outage tests lay their
 * routes on page before open loads it, so that the first request already meets them. Greetings and
 * minutes left hold because the page's time is a morning hour.
 */
import { expect, test } from './journey';

test('a parent sees the lesson that is on, and changes from child to child', async ({ open, school }) => {
  // A bill of her brother’s is overdue.
  const officer = await school.as('finance.officer');
  // The slip is rejected before the page opens, so the first dashboard already counts it as
  // unpaid: this child owes 9,262.50 here, against 6,462.50 in the test below that leaves the slip
  // alone, a difference of 2,800.00.
  const { pending } = await officer.get('/finance/payments/queue/verification');
  const { id } = pending.find(({ student }: any) => student.name.startsWith('Solomon '));
  await officer.post(
    `/finance/payments/${id}/verify`,
    { decision: 'REJECT' },
    'The slip is of another school.',
  );
  const page = await open({ as: 'parent' });
  const title = (name: RegExp) => page.getByRole('heading', { name }).first();
  await expect(page.getByText('Good morning, Birtukan')).toBeVisible();
  await expect(title(/^Abeba /)).toBeVisible();
  await expect(page.getByLabel(/^Now: .+, 5 minutes left$/)).toBeVisible();
  await expect(page.getByText('School bus: Bus 3, Bole – CMC')).toBeVisible();
  await expect(page.getByLabel('Fees, ✓')).toBeVisible();
  await expect(page.getByText('Nothing owed')).toBeVisible();

  await page.getByRole('button', { name: /^Solomon / }).click();
  await expect(title(/^Solomon /)).toBeVisible();
  await expect(page.getByLabel('Fees, ETB 9,262.50')).toBeVisible();
  // The bus belongs to the first child; its going shows that the details changed along with the
  // heading.
  await expect(page.getByText('School bus: Bus 3, Bole – CMC')).toBeHidden();
  await expect(page.getByText('New result · open it', { exact: false })).toBeVisible();
  await page.getByRole('button', { name: /^Senait / }).click();
  await expect(page.getByText('1 piece of homework is past due and not handed in.')).toBeVisible();
  await expect(page.getByText('1 library book is overdue.')).toBeVisible();
});

test('a child has a page of its own, and the short address leads home', async ({ open, school, appUrl }) => {
  const { children } = await (await school.as('parent')).get('/portal/children');
  const page = await open({ as: 'parent', at: `/portal/${children[2].id}` });
  await expect(page.getByRole('heading', { name: children[2].fullName })).toBeVisible();
  await expect(page.getByText(/^Good morning/)).toBeHidden();
  await expect(page.getByRole('button', { name: children[0].fullName })).toBeHidden();

  // Nothing lies under a page that was opened by its address.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText(/^Good morning/)).toBeVisible();

  await page.goto(`${appUrl}/portal/me`);
  await expect(page).toHaveURL(`${appUrl}/`);
});

test('a student is greeted by the day, without a switcher', async ({ open }) => {
  const page = await open({ as: 'student' });
  await expect(page.getByRole('heading', { name: 'Your day' })).toBeVisible();
  await expect(page.getByText(/^Grade 9 9A · 2019 E.C.$/)).toBeVisible();
});

test('an outage is told, and ends with a second try', async ({ open, page }) => {
  await page.route('**/portal/dashboard*', route => route.abort());
  await open({ as: 'parent' });
  await expect(page.getByText(/Can’t reach the school/)).toBeVisible();
  // The route has to go before the press, or the second try would be aborted as well.
  await page.unroute('**/portal/dashboard*');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Lessons today')).toBeVisible();
});

test('one child’s day that cannot be read leaves the way to the others', async ({ open, school, page }) => {
  const { children } = await (await school.as('parent')).get('/portal/children');
  const [first, , last] = children.map(({ fullName }: { fullName: string }) => fullName);
  // The pattern needs studentId in the query, so a plain dashboard request gets through while one
  // for a chosen child fails.
  const ofOneChild = /dashboard\?studentId=/;
  await page.route(ofOneChild, route => route.abort());
  await open({ as: 'parent' });
  await page.getByRole('button', { name: last }).click();
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();
  await expect(page.getByRole('heading', { name: last })).toBeVisible();

  await page.getByRole('button', { name: first }).click();
  // The route is still on, so this day must come from what was loaded before or from the plain
  // address.
  await expect(page.getByText('Lessons today')).toBeVisible();
  await page.unroute(ofOneChild);
  // Choosing the child again is enough to ask anew; the earlier failure is not kept.
  await page.getByRole('button', { name: last }).click();
  await expect(page.getByLabel('Fees, ETB 6,462.50')).toBeVisible();
});

test('an app that was left open shows the new day in the morning', async ({ open, page }) => {
  await open({ as: 'parent' });
  await expect(page.getByText('Lessons today')).toBeVisible();
  // Set up after the first day is on the screen, so that the request of the first load can't
  // satisfy it.
  const asked = page.waitForRequest('**/portal/dashboard*');
  // From 09:30, for example, 23 hours lead to 08:30 on the next day, past midnight.
  await page.clock.fastForward('23:00:00');
  await asked;
});
