/*
 * Follows reminders for unpaid fees from the ticking of pupils to what the school recorded. Two
 * helpers share the set-up: one ticks a pupil whose family has a login, the other sends a reminder
 * for that pupil into a dead line and hands back the function that mends it. The tests differ in
 * what happens next: the form is sent again, closed and reopened, or a colleague has reminded the
 * same family in between. In each case the page must tell a reminder that went out from one that
 * did not.
 */
import type { Page } from '@playwright/test';
import type { DemoSchool } from '../demo-school/school';
import { breakLine, button, expect, hold, inQuestion, test } from './journey';

test('families are reminded together; whoever has no login is named, and pays at the counter', async ({
  open,
  school,
}) => {
  const officer = await school.as('finance.officer');
  const { items } = await officer.get('/finance/standing?status=UNPAID');
  type Row = { student: { fullName: string }; familyAccounts: number };
  // A count of 0 accounts means that no message can reach the family. This pupil has to be
  // telephoned, or pays at the counter.
  const unreachable = items.find(({ familyAccounts }: Row) => !familyAccounts);
  const [first] = items;

  const page = await open({ as: 'finance.officer', at: '/finance/students' });
  // A long press begins the ticking; from then on a tap adds a pupil, as it does with the one
  // found by the search.
  await hold(button(page, new RegExp(first.student.fullName)));
  const search = page.getByPlaceholder("A student's name or number");
  await search.fill(unreachable.student.studentNumber);
  await button(page, /no family login — telephone/).tap();
  await button(page, 'Remind 2').tap();
  await page.getByLabel('A line of your own (optional)').fill('We are open on Saturday.');
  await button(page, 'Send').tap();
  await expect(page.getByText('1 family reminded')).toBeVisible();
  // Two were ticked, one with and one without a login, so one is reminded and one is skipped by
  // name.
  await expect(page.getByText(`1 skipped: ${unreachable.student.fullName} — no family login`)).toBeVisible();
  await expect(button(page, 'Remind 2')).toBeHidden();

  await button(page, /no family login — telephone/).tap();
  await expect(page.getByText('No parent has a login')).toBeVisible();
  await button(page, 'Record a payment').tap();
  // The latest of the owed periods is chosen. With it paid, the search finds nobody any more.
  await button(page, new RegExp(`^${unreachable.owedPeriods.at(-1)}`)).tap();
  await button(page, /^Record ETB/).tap();
  await expect(page.getByText('Payment recorded')).toBeVisible();
  await expect(page.getByText('Nobody here')).toBeVisible();
  const { counts } = await officer.get('/finance/standing');
  // Exactly one pupil has left the unpaid, measured against the list read at the start.
  expect(counts.UNPAID).toBe(items.length - 1);
});

/** Ticks a pupil whose fees are owed and whose family can be reached. */
async function tickOne(page: Page, school: DemoSchool): Promise<{ id: string }> {
  const { items } = await (await school.as('finance.officer')).get('/finance/standing?status=UNPAID');
  const { student } = items.find(({ familyAccounts }: { familyAccounts: number }) => familyAccounts);
  await hold(button(page, new RegExp(student.fullName)));
  return student;
}

/** The school sends the reminder, and the line is dead until the function is called that this gives. */
async function remindInVain(page: Page, school: DemoSchool) {
  await tickOne(page, school);
  await button(page, 'Remind 1').tap();
  // The line breaks only once the form is open. The pattern takes in the sending as well as
  // readings of the list with a query, so the page cannot find out by itself whether the reminder
  // went out.
  const mendLine = await breakLine(page, '**/finance/standing{/remind,?*}');
  await button(page, 'Send').tap();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  return mendLine;
}

test('nobody is reminded twice, though the answer was lost', async ({ open, school }) => {
  const page = await open({ as: 'finance.officer', at: '/finance/students' });
  const mendLine = await remindInVain(page, school);
  await mendLine();
  // The text differs from the first attempt on purpose: even with another line in it, the second
  // press must count as the same reminder.
  await page.getByLabel('A line of your own (optional)').fill('We are open on Saturday.');
  await button(page, 'Send').tap();
  await expect(page.getByText('The school has this already, as it was first sent')).toBeVisible();
  const reminders = school.records.changes.filter(({ path }) => path === '/finance/standing/remind');
  // Counted at the school, where a second reminder would leave a second entry.
  expect(reminders).toHaveLength(1);
});

test('whoever closes the form after a lost answer is asked before they remind the same families again', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'finance.officer', at: '/finance/students' });
  const mendLine = await remindInVain(page, school);
  await button(page, 'Close').last().click();
  await expect(button(page, 'Send')).toBeHidden();
  await mendLine();
  // The form was closed after the lost answer, yet the doubt must outlive it: the question comes
  // before the form opens again.
  await button(page, 'Remind 1').tap();
  await expect(page.getByRole('alertdialog')).toContainText('may have gone out already');
  await inQuestion(page, 'Remind').click();
  await button(page, 'Send').tap();
  await expect(page.getByText('1 family reminded')).toBeVisible();
});

test('what a colleague sent since the page was read does not pass for a reminder that never arrived', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'finance.officer', at: '/finance/students' });
  const { id } = await tickOne(page, school);
  // Sent for the same pupil after the page has read its list, so the page does not know of it. A
  // later reading will show a reminder that is not its own.
  await (await school.as('finance.officer')).post('/finance/standing/remind', { studentIds: [id] });
  await button(page, 'Remind 1').tap();
  // The page's own reminder never gets through. Were it to go by the colleague's entry, it would
  // report a success that never took place.
  await page.route('**/finance/standing/remind', route => route.abort());
  await button(page, 'Send').tap();
  await expect(page.getByText('Nothing was sent')).toBeVisible();
});
