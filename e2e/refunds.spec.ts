/*
 * Drives the refund screen of a finance officer and holds what it says against the school's API. A
 * refund passes from asked for to approved to paid back, and the tests break the line at these
 * steps to see what the page then believes. Students and payments are looked up over the API
 * first, and the reports read at the end have to agree with each other. The tests count on the
 * refunds that the demo school starts with, so the next number is REF-0006.
 */
import { button, expect, loseAnswer, test } from './journey';

test('what another family asked for is not taken for a request that never left', async ({ open, school }) => {
  const officer = await school.as('finance.officer');
  const { items } = await officer.get('/finance/payments?status=COMPLETED');
  // A student may have several payments. The set keeps each number once, in the order first seen,
  // so the two taken from it belong to different students.
  const numbers = new Set<string>(
    items.map(({ student }: { student: { studentNumber: string } }) => student.studentNumber),
  );
  const [first, second] = [...numbers];
  const page = await open({ as: 'finance.officer', at: '/finance/refunds' });
  // Amount and reason are the same at every call, so the student is all that tells two such
  // refunds apart. A full student number selects the student without a further tap.
  const ask = async (studentNumber: string) => {
    await button(page, 'Ask for a refund').tap();
    await page.getByPlaceholder('Find the student').fill(studentNumber);
    await expect(page.getByText('Tap to choose someone else')).toBeVisible();
    await page.getByLabel('Amount (ETB)').fill('100');
    await page.getByLabel('Why').fill('The trip was called off.');
    await button(page, 'Ask').tap();
  };
  // The list has to be there before the line breaks, as readings are cut from then on.
  await expect(page.getByText(/^REF-0005/)).toBeVisible();

  // The line is so bad that the list still stands as it was before the first request.
  let isBroken = true;
  // While isBroken is true, a GET gives true === true and is cut, and a POST gives true === false
  // and passes. Once it is false the two change places: the list can be read again, but a new
  // request does not get out.
  await page.route(
    url => url.pathname.endsWith('/finance/refunds'),
    route => (isBroken === (route.request().method() === 'GET') ? route.abort() : route.fallback()),
  );
  await ask(first);
  await expect(page.getByText('Refund REF-0006 requested')).toBeVisible();
  await expect(page.getByText('Refund REF-0006 requested')).toBeHidden();
  isBroken = false;
  await ask(second);
  // By now the list can show REF-0006 with the same amount and reason, but for the first student.
  // The page must not take it as proof that the second request arrived.
  await expect(page.getByText('Not requested')).toBeVisible();
  await expect(page.getByLabel('Why')).toHaveValue('The trip was called off.');
});

test('a refund takes two people, and its reference stays with it', async ({ open, school }) => {
  const officer = await school.as('finance.officer');
  const [{ paymentNumber, student, amount }] = (await officer.get('/finance/payments?status=COMPLETED'))
    .items;
  const page = await open({ as: 'finance.officer', at: '/finance/refunds' });
  await button(page, 'Ask for a refund').tap();
  await page.getByPlaceholder('Find the student').fill(student.studentNumber);
  await expect(button(page, new RegExp(`^${student.name}`))).toBeVisible();
  const earlier = (await officer.get(`/finance/payments?studentId=${student.id}`)).items.at(-1);
  // What was taken from one payment gives way to what the other came to.
  for (const paid of [earlier, { paymentNumber, amount }]) {
    await button(page, 'Against a payment (optional)').tap();
    await button(page, new RegExp(`^${paid.paymentNumber}`)).tap();
    // Number drops trailing zeros, so an amount of "1500.00" is expected in the field as "1500".
    await expect(page.getByLabel('Amount (ETB)')).toHaveValue(String(Number(paid.amount)));
  }
  // With equal amounts the loop above would pass even if the second choice left the field alone.
  expect(earlier.amount).not.toBe(amount);
  await page.getByLabel('Why').fill('Paid twice for Hidar.');
  await button(page, 'Ask').tap();
  await expect(page.getByText('Refund REF-0006 requested')).toBeVisible();

  await button(page, 'Approve').first().tap();
  await page.getByLabel('Reason').fill('The bank shows both transfers.');
  await button(page, 'Approve').last().tap();
  await expect(page.getByText(/somebody else has to approve it/)).toBeVisible();
  await expect(page.getByLabel('Reason')).toHaveValue('The bank shows both transfers.');
  await page.keyboard.press('Escape');

  const { items } = await officer.get('/finance/refunds?status=REQUESTED');
  const approval = { decision: 'APPROVE', note: 'The bank shows both transfers.' };
  const owner = await school.as('school.owner');
  // The officer asked for this refund and was refused as its approver, so the approval has to come
  // from another account.
  await owner.post(`/finance/refunds/${items[0].id}/decide`, approval, approval.note);

  await button(page, 'Approved').tap();
  await button(page, 'Mark as paid back').first().tap();
  await page.getByLabel('Reference (optional)').fill('FT26329BACK7');
  await page.keyboard.press('Escape');
  await expect(page.getByLabel('Reason')).toBeHidden();
  // Two refunds stand approved here, for the report below still counts one after one is paid. The
  // reference typed for the first must not turn up in the form of the last.
  await button(page, 'Mark as paid back').last().tap();
  await expect(page.getByLabel('Reference (optional)')).toHaveValue('');
  await page.getByLabel('Reason').fill('Handed to the mother at the counter.');
  await button(page, 'How it was paid back').tap();
  await button(page, 'Cash').tap();
  await page.route('**/decide', loseAnswer);
  await button(page, 'Mark paid').tap();
  await expect(page.getByText('Marked as paid back')).toBeVisible();

  const report = await officer.get('/finance/reports/refunds');
  expect(report).toMatchObject({ paid: { count: 2 }, approved: { count: 1 } });
  const [collection, dashboard, outstanding] = await Promise.all(
    ['collection', 'dashboard', 'outstanding'].map(name => officer.get(`/finance/reports/${name}`)),
  );
  const { netCollected, refunded } = collection.totals;
  // Months whose money went back are owed again, and no longer among what was collected.
  expect(netCollected).toBe(dashboard.collected);
  // Two checks in one: what the collection report calls refunded is the paid total of the refund
  // report, and the outstanding report agrees with the dashboard.
  expect([refunded, outstanding.total]).toEqual([report.paid.total, dashboard.outstanding]);
});

test('a reference that is corrected after the line was gone is not told as stored', async ({ open }) => {
  const page = await open({ as: 'finance.officer', at: '/finance/refunds' });
  await button(page, 'Approved').tap();
  await button(page, 'Mark as paid back').first().tap();
  await page.getByLabel('Reference (optional)').fill('FT26329BACK1');
  await page.getByLabel('Reason').fill('To the father’s account.');
  const refunds = '**/finance/refunds**';
  await page.route(refunds, route => route.abort());
  // Playwright asks the route added last first. So the decision meets loseAnswer although the
  // wider pattern matches it too, and the reading of the list is cut.
  await page.route('**/decide', loseAnswer);
  await button(page, 'Mark paid').tap();
  await expect(page.getByText(/Can’t reach the school/)).toBeVisible();
  await page.unroute(refunds);
  // Only the wider route is gone; the one for decisions stays. The page can read the list again
  // and find the refund paid under BACK1, so it must not report BACK7 as stored.
  await page.getByLabel('Reference (optional)').fill('FT26329BACK7');
  await button(page, 'Mark paid').tap();
  await expect(page.getByText('The school has this already, as it was first sent')).toBeVisible();
});
