/*
 * Follows leave from the teacher who asks to the office that decides, mostly with a line that
 * loses or cuts answers. In the first test the two sides take turns on the same requests, so each
 * step needs the one before it. The others cover setting up a kind of leave and telling a missing
 * answer from a missing record.
 */
import { aSecondLater, button, expect, hold, loseAnswer, test } from './journey';

test('a teacher asks for leave and withdraws a request; the office decides the other', async ({
  open,
  page,
  school,
}) => {
  await open({ as: 'teacher', at: '/staff/my-leave' });
  await expect(page.getByText('2 approved days of unpaid leave')).toBeVisible();
  // The same days asked for twice would come off the balance twice.
  await page.route('**/hr/leave', loseAnswer);
  for (const reason of ['A wedding in Hawassa', 'A second thought']) {
    await button(page, 'Ask for leave').click();
    // A request without a reason cannot be sent.
    await expect(button(page, 'Send the request')).toBeDisabled();
    await page.getByLabel('Why').fill(reason);
    await button(page, 'Send the request').click();
    await expect(page.getByLabel('Why')).toBeHidden();
  }
  // Every answer was lost, yet two requests stand here and not four: each was sent on once.
  await expect(page.getByText('2 requests waiting on a decision')).toBeVisible();
  await page.unroute('**/hr/leave');
  // The newest request comes first, so this withdraws "A second thought"; the office later sees
  // only the other.
  await hold(page.getByRole('button', { name: /Annual leave.*Requested/ }).first());
  await expect(page.getByText('Withdrawn.')).toBeVisible();
  await expect(page.getByText('1 request waiting on a decision')).toBeVisible();

  await open({ as: 'hr.manager', at: '/staff/leave' });
  await expect(page.getByText('A wedding in Hawassa')).toBeVisible();
  await expect(page.getByText('A second thought')).toBeHidden();
  await button(page, 'Refuse').first().click();
  await page.getByLabel('A note for them').fill('  The exams are that week. ');
  // Listening starts before the tap, or the request could be gone already. The note is expected
  // without the spaces typed around it.
  const decided = page.waitForRequest(/\/decide$/);
  // The last Refuse is the one in the sheet that the first one opened.
  await button(page, 'Refuse').last().click();
  expect((await decided).postDataJSON()).toEqual({
    status: 'REFUSED',
    decisionNote: 'The exams are that week.',
  });
  await expect(page.getByText('A wedding in Hawassa')).toBeHidden();
  const { items } = await (await school.as('teacher')).get('/hr/leave/mine');
  // Newest first again: the withdrawn request, then the refused one.
  expect(items.slice(0, 2)).toMatchObject([{ status: 'CANCELLED' }, { status: 'REFUSED' }]);
});

test('a new kind of leave is set up for everybody, once', async ({ open }) => {
  const page = await open({ as: 'hr.manager', at: '/staff/leave' });
  await button(page, 'Add a kind of leave').click();
  await page.getByLabel('Name').fill('Study leave');
  await page.getByLabel('Short code').fill('study');
  await page.getByLabel('Days a year').fill('');
  const added = page.waitForRequest(request => request.method() === 'POST');
  await button(page, 'Add it').click();
  // The code is sent in capitals, and an emptied number of days as 0 rather than as no value.
  expect((await added).postDataJSON()).toMatchObject({ code: 'STUDY', daysPerYear: 0, isPaid: true });
  const setUp = button(page, 'Set up 2019 E.C. leave');
  await setUp.click();
  await expect(page.getByText('595 balances set up')).toBeVisible();
  await aSecondLater(page);
  // A second run must find the balances there and add none.
  await setUp.click();
  await expect(page.getByText('Already set up')).toBeVisible();
});

test('no answer is not the same as no staff record', async ({ open, page }) => {
  await page.route('**/hr/staff/me', route => route.abort());
  await open({ as: 'teacher', at: '/staff/my-leave' });
  // The page's clock is moved on by a second in each round until its own repeated attempts are
  // used up. The short timeout keeps a round that comes too early from taking long.
  await expect(async () => {
    await page.clock.runFor(1000);
    await expect(page.getByText(/^Can’t reach the school/)).toBeVisible({ timeout: 100 });
  }).toPass();
  await expect(page.getByText('No staff record')).toBeHidden();
});
