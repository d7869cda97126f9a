/*
 * Follows the team's side of tutoring: checking and pausing tutors, confirming payments, sending
 * payouts and changing the share. The page does the pressing, while people signed in beside it
 * read the school's records or change them behind the page's back. Kaleb is the tutor who is owed
 * money, and Biruk is the one whose application is still to be checked.
 */
import { idOf } from '../demo-school/data/ids';
import { button, expect, loseAnswer, test } from './journey';

const [KALEB, BIRUK] = [idOf('tutor', 1), idOf('tutor', 7)];

test('families find a tutor only after the team has checked everything', async ({ open, school }) => {
  const family = await school.as('parent');
  // Asks the school as a family would, not the page. An answer means that the tutor can be found;
  // a failure of whatever kind counts as not found, so it is called before and after each
  // decision.
  const isOpen = () =>
    family.get(`/tutoring/tutors/${BIRUK}`).then(
      () => true,
      () => false,
    );
  const tutor = await school.as('platform.super.admin');
  const page = await open({ as: 'platform.super.admin', at: '/platform/tutoring' });
  await button(page, /Applications to check/).click();
  await button(page, /Biruk Lema/).click();
  await button(page, 'When').click();
  // The calendar opens last, so it is the last dialog whatever else is open by then.
  const calendar = page.getByRole('dialog').last();
  await calendar.locator('input[type=date]').fill('2026-11-30');
  await button(page, 'Done').click();
  await page.getByRole('tab', { name: 'Online' }).click();
  // Nothing but spaces must count as no link: the interview is booked all the same, and its place
  // is null below rather than two blanks.
  await page.getByLabel('Meeting link').fill('  ');
  await button(page, 'Book the interview').click();
  await expect(button(page, 'Move the interview')).toBeVisible();
  // Only the day was chosen, so the hour is the one the calendar proposes: 07:00 UTC, which is
  // 10:00 in Ethiopia.
  expect((await tutor.get(`/platform/tutoring/tutors/${BIRUK}`)).interview).toMatchObject({
    at: '2026-11-30T07:00:00.000Z',
    mode: 'ONLINE',
    place: null,
  });
  // An interview alone opens nothing. It takes the approval, and a pause closes the tutor again.
  expect(await isOpen()).toBe(false);

  await page.getByLabel('Interview notes, for the team only').fill('Clear, calm, on time.');
  await button(page, 'Approve').click();
  await expect(button(page, 'Pause this tutor')).toBeVisible();
  expect(await isOpen()).toBe(true);

  await button(page, 'Pause this tutor').click();
  await page.getByLabel('Reason').fill('Two families waited for nothing.');
  await button(page, 'Pause').click();
  await expect(button(page, 'Show to families again')).toBeVisible();
  await expect(page.getByText('Last note: Two families waited for nothing.')).toBeVisible();
  expect(await isOpen()).toBe(false);
});

test('a tutor who lacks a paper cannot be approved, also where it went missing since', async ({
  open,
  page,
}) => {
  // Read by the route below at the time of each answer, so a new value here changes what the next
  // reading says without touching the route.
  let missing: string[] = [];
  // The route has to stand before the app is opened, which is why the page comes from the fixture
  // and not from what open returns.
  await page.route(`**/platform/tutoring/tutors/${BIRUK}`, async route => {
    const response = await route.fetch();
    await route.fulfill({ response, json: { ...(await response.json()), missing } });
  });
  const at = '/platform/tutoring';
  await open({ as: 'platform.super.admin', at });
  // Used twice, before and after the paper goes missing. The second look must not rest on what the
  // first one read, or Approve would still be enabled.
  const look = async () => {
    await button(page, 'Tutors').click();
    await button(page, /Biruk Lema/).click();
  };
  await look();
  await expect(button(page, 'Approve')).toBeEnabled();
  await page.goBack();
  missing = ['nationalId'];
  await look();
  await expect(page.getByText('Still missing: nationalId')).toBeVisible();
  await expect(button(page, 'Approve')).toBeDisabled();
});

test('the team finds a payment, pays a tutor once and changes its share', async ({ open, school }) => {
  const page = await open({ as: 'platform.super.admin', at: '/platform/tutoring' });
  await button(page, /Payments to confirm/).click();
  // Two quick clicks must confirm one payment and do nothing else: the refund still waits for its
  // own press afterwards.
  await button(page, 'Money arrived').dblclick();
  await expect(button(page, 'Money arrived')).toBeHidden();
  await expect(button(page, 'Refund sent')).toBeVisible();

  await button(page, 'Payouts').click();
  await button(page, /Kaleb Girma · 212.50 birr/).click();
  // A short number with a gap in it keeps the button disabled; the ten characters without a gap
  // below release it.
  await page.getByLabel('Reason').fill('CKM7 Q2');
  await expect(button(page, 'Record payment')).toBeDisabled();
  await page.getByLabel('Reason').fill('CKM7Q2X9PL');
  // The school records it, but its answer never arrives.
  await page.route('**/platform/tutoring/payouts', loseAnswer);
  await button(page, 'Record payment').click();
  await expect(page.getByText('Recorded; the tutor has been told')).toBeVisible();
  await expect(page.getByText(/1 lesson · CKM7Q2X9PL/)).toBeVisible();

  await button(page, 'Settings').click();
  const share = page.getByLabel("Vorl's share of each lesson, %");
  // Nobody has written that the service keeps nothing.
  const held = await share.inputValue();
  await share.fill('');
  await share.blur();
  await expect(share).toHaveValue(held);
  await share.fill('');
  // The second comma and the percent sign are dropped while typing. After a look at another tab
  // the same entry reads 12.5: it has outlived the change of tabs, and its comma was taken for the
  // decimal point.
  await share.pressSequentially('12,,5%');
  await expect(share).toHaveValue('12,5');
  await button(page, 'Payouts').click();
  await button(page, 'Settings').click();
  await expect(share).toHaveValue('12.5');
  await button(page, 'Save settings').click();
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  await expect(button(page, 'Save settings')).toBeDisabled();
  const team = await school.as('platform.super.admin');
  expect(await team.get('/platform/tutoring/settings')).toMatchObject({
    commissionPct: 12.5,
    autoConfirmHours: 48,
  });
  // One payout was there before and one has been added. A payment sent again after the lost answer
  // would make three.
  expect((await team.get(`/platform/tutoring/tutors/${KALEB}`)).payouts).toHaveLength(2);
});

// The sum on the page grows old while the team is sending the money. Each lesson brings the tutor
// 212.50 birr, so the mother's confirmation lifts what is owed to 425.
test('a lesson that was confirmed while the money was on its way is not recorded as paid', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'platform.super.admin', at: '/platform/tutoring' });
  await button(page, 'Payouts').click();
  await button(page, /Kaleb Girma · 212.50 birr/).click();
  await page.getByLabel('Reason').fill('CKM7Q2X9PL');
  const mother = await school.as('parent');
  const { lessons } = await mother.get(`/tutoring/bookings/${idOf('tutoring', 1)}`);
  // Confirmed past the page, which still shows the old sum and isn't told.
  await mother.post(
    `/tutoring/lessons/${lessons.find(({ status }: { status: string }) => status === 'DONE').id}/confirm`,
  );
  await button(page, 'Record payment').click();
  await expect(page.getByText('Kaleb Girma is owed 425 birr by now.', { exact: false })).toBeVisible();
  const { history } = await (await school.as('platform.super.admin')).get('/platform/tutoring/payouts');
  // The refused press has left no trace: the history holds just the payout from before.
  expect(history).toHaveLength(1);

  // Once the rest has been sent, too, the same press records all of it.
  await button(page, 'Record payment').click();
  await expect(page.getByText(/2 lessons · CKM7Q2X9PL/)).toBeVisible();
});
