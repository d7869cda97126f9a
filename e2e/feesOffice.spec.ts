/*
 * Covers the finance office: setting fees, issuing invoices, reminding, taking money at the
 * counter, waiving, and checking receipts from families. The tests open a page as the officer,
 * disturb chosen calls, and compare what the page says with what the school holds through a second
 * login. That second login also plays the colleague or the parent who changes something while a
 * page is open. Two rules run through it: nothing is written that the officer has not seen in its
 * present state, and a lost answer leads neither to a second bill or payment nor to a false
 * report.
 */
import type { Page, Route } from '@playwright/test';
import {
  aSecondLater,
  breakLine,
  button,
  expect,
  hold,
  holdBack,
  inQuestion,
  loseAnswer,
  test,
} from './journey';
import { watchReading } from './settled';

/**
 * Matches the path's end, so `/finance/payments/receipts` and the queue below it pass by
 * untouched. Recording a payment and listing payments share the address and are both caught.
 */
const isPayment = (url: URL) => url.pathname.endsWith('/finance/payments');

test('a year group gets its fees, and only an amount of money will do', async ({ open, school }) => {
  const page = await open({ as: 'finance.officer', at: '/finance/fees' });
  await button(page, /^Grade 12/).tap();
  const amount = page.getByLabel('Amount of one payment (ETB)');
  // Nothing at all and a fraction of a cent are both refused, the second because it has three
  // decimals.
  for (const wrong of ['0.00', '1250.505']) {
    await amount.fill(wrong);
    await expect(button(page, 'Save')).toBeDisabled();
  }
  await amount.fill(' 15250.75 ');
  // Blanks around the amount are ignored. Grade 12 pays twice a year, so 15,250.75 gives
  // 30,501.50.
  await expect(page.getByText(/2 payments, ETB 30,501.50 over the year/)).toBeVisible();
  await button(page, 'Save').tap();
  await expect(button(page, /^Grade 12.*ETB 15,250.75/)).toBeVisible();
  const { items } = await (await school.as('finance.officer')).get('/finance/fee-setup');
  expect(items.at(-1)).toMatchObject({ paymentPlan: 'SEMESTER', yearTotal: '30501.50' });
});

test('only what was seen in a preview is billed', async ({ open, school }) => {
  const page = await open({ as: 'finance.officer', at: '/finance/invoices' });
  await button(page, 'Generate').tap();
  const previews: Route[] = [];
  await page.route('**/invoices/generate', route => void previews.push(route));
  // The watch starts before the preview is asked for, so that it takes in the whole of the
  // reading.
  const hasSettled = watchReading(page);
  await button(page, 'Preview').tap();
  await expect.poll(() => previews.length).toBe(1);
  // The choice changes while the preview is still held, so the figures that come back belong to a
  // choice that is no longer on the page.
  await button(page, 'Year group').tap();
  await button(page, 'Grade 5').tap();
  await previews[0].continue();
  // Issue is shut before the late answer too, so looking at once would prove nothing. Only when
  // the page has come to rest does a button that is still shut show that the answer was discarded.
  expect(await hasSettled()).toBe(true);
  await expect(button(page, 'Issue')).toBeDisabled();

  await page.unroute('**/invoices/generate');
  await button(page, 'Preview').tap();
  // 36 invoices of 6,900 each.
  await expect(page.getByText('36 invoices, ETB 248,400.00 in total')).toBeVisible();
  const written = page.getByText('Nothing has been written.', { exact: false });
  await expect(written).toBeInViewport();
  const officer = await school.as('finance.officer');
  // Nobody is billed other figures than those that were read.
  const { academicYear, items: fees } = await officer.get('/finance/fee-setup');
  // A colleague raises the fee between the preview and the press. The new total is 36 times 7,000,
  // which is 252,000, and the officer must see it before anything is issued.
  await officer.post('/finance/fee-setup', {
    academicYearId: academicYear.id,
    gradeLevelIds: [fees[4].gradeLevel.id],
    paymentPlan: fees[4].paymentPlan,
    amountPerPeriod: '7000',
  });
  await button(page, 'Issue 36').tap();
  await expect(page.getByText('The figures have changed since the preview.', { exact: false })).toBeVisible();
  await expect(page.getByText('36 invoices, ETB 252,000.00 in total')).toBeVisible();
  await aSecondLater(page);

  let bill: unknown;
  // Previews and issuing use the same address and differ only in `dryRun`. Previews pass; the real
  // call is kept in `bill` and aborted, so the page cannot know whether it arrived.
  await page.route('**/invoices/generate', route => {
    const asked = route.request().postDataJSON();
    if (asked.dryRun) return route.continue();
    bill = asked;
    return route.abort();
  });
  await button(page, 'Issue 36').tap();
  await expect(page.getByText('These invoices may have been issued')).toBeVisible();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await expect(written).toBeHidden();
  // While it is open whether the invoices exist, another preview is barred, since it would lead
  // away from the attempt that still has to be settled.
  await expect(button(page, 'Preview')).toBeDisabled();
  // The phone has looked while the school was still at it.
  await officer.post('/finance/invoices/generate', bill);
  await button(page, 'Issue 36').tap();
  await expect(page.getByText('36 invoices issued')).toBeVisible();
  const { items } = await officer.get('/finance/fee-setup');
  expect(items[4]).toMatchObject({ invoiceCount: 72 });
});

test('drafts are issued together, and a paid invoice cannot be ticked', async ({ open, school }) => {
  const page = await open({ as: 'finance.officer', at: '/finance/invoices?status=DRAFT' });
  // Names are anchored at the start of the row, because the buttons hold more text than the name.
  const [first, second, third] = (
    await (await school.as('finance.officer')).get('/finance/invoices?status=DRAFT')
  ).items.map(({ student }: { student: { name: string } }) => new RegExp(`^${student.name}`));
  await hold(button(page, first));
  await button(page, second).tap();
  await expect(page.getByText('2 ticked · 2 drafted · 0 outstanding')).toBeVisible();
  await button(page, 'Paid').tap();
  // Ticks outlast a change of the filter, but none of the ticked ones is a draft among the paid
  // invoices, so there is nothing to issue from here.
  await expect(page.getByText('2 ticked · 0 drafted · 0 outstanding')).toBeVisible();
  await expect(button(page, 'Issue')).toBeDisabled();
  await expect(page.getByText('50 invoices')).toBeVisible();
  await expect(page.getByText(/^These are the first 50\. Search/)).toBeVisible();
  // While ticking goes on, a paid row is not offered as a button at all. The pattern wants three
  // names and then an invoice number, and finds none.
  await expect(button(page, /^\S+ \S+ \S+.*INV-/)).toHaveCount(0);
  await button(page, 'Drafted').tap();
  await page.route('**/invoices/issue', async route => {
    // Ticks a third draft while the first two are on their way, which is the moment at which
    // clearing all ticks at the end would lose it.
    await button(page, third).tap();
    await loseAnswer(route);
  });
  await button(page, 'Issue 2').tap();
  // The answer was lost, yet the count is right: it covers the two that were sent, not the one
  // ticked since.
  await expect(page.getByText('2 invoices issued')).toBeVisible();
  // What was ticked meanwhile still waits to be issued.
  await expect(page.getByText('1 ticked · 1 drafted · 0 outstanding')).toBeVisible();
  await expect(button(page, first)).toBeHidden();
});

test('what is owed stands beside the name, and the rest of the row below both', async ({ open, page }) => {
  // Set before the page opens, so that the row is laid out for a narrow phone from the start.
  await page.setViewportSize({ width: 360, height: 740 });
  await open({ as: 'finance.officer', at: '/finance/invoices' });
  const invoice = button(page, /INV-/).first();
  const amount = await invoice.getByText(/^ETB/).boundingBox();
  const detail = await invoice.getByText(/^INV-/).boundingBox();
  // The number line must reach beyond the left edge of the amount, which it can only do by running
  // below it. With the amount starting at 250 and a line from 16 that is 260 wide, 276 is greater
  // than 250 and the test passes; a line squeezed in beside the amount would end before 250.
  expect(detail!.x + detail!.width).toBeGreaterThan(amount!.x);
});

test('families are not reminded again by mistake after a lost answer', async ({ open, school }) => {
  const page = await open({ as: 'finance.officer', at: '/finance/invoices?status=OVERDUE' });
  const [invoice] = (await (await school.as('finance.officer')).get('/finance/invoices?status=OVERDUE'))
    .items;
  const row = new RegExp(invoice.invoiceNumber);
  await hold(button(page, row));
  await page.route('**/invoices/remind', loseAnswer, { times: 1 });
  await button(page, 'Remind').tap();
  await expect(page.getByText('No answer from the school')).toBeVisible();

  // Clearing and ticking anew starts a fresh selection, and the page must still remember that this
  // family may have been reminded.
  await button(page, 'Clear').tap();
  await hold(button(page, row));
  await button(page, 'Remind').tap();
  await expect(page.getByRole('alertdialog')).toContainText('may have gone out already');
  await inQuestion(page, 'Not now').click();
  const reminders = school.records.changes.filter(({ path }) => path === '/finance/invoices/remind');
  // The refusal in the question sent nothing, so the first reminder is still the only one.
  expect(reminders).toHaveLength(1);
  await button(page, 'Remind').tap();
  await inQuestion(page, 'Remind').click();
  await expect(page.getByText('1 family reminded')).toBeVisible();
});

test('a draft that new ones have pushed off the list is not taken for issued', async ({ open, school }) => {
  const officer = await school.as('finance.officer');
  const [{ id, student }] = (await officer.get('/finance/invoices?status=DRAFT')).items;
  const page = await open({ as: 'finance.officer', at: '/finance/invoices?status=DRAFT' });
  await hold(button(page, new RegExp(`^${student.name}`)));

  const { academicYear, items: fees } = await officer.get('/finance/fee-setup');
  // Gives the last three year groups a monthly fee, so that the run below has many new invoices to
  // write.
  await officer.post('/finance/fee-setup', {
    academicYearId: academicYear.id,
    gradeLevelIds: fees.slice(-3).map(({ gradeLevel }: { gradeLevel: { id: string } }) => gradeLevel.id),
    paymentPlan: 'MONTHLY',
    amountPerPeriod: '700',
  });
  const { items: years } = await officer.get('/academic/years');
  const { terms } = years.find(({ id: yearId }: { id: string }) => yearId === academicYear.id);
  // With `dryRun` off the invoices are written, and with `issue` off they stay drafts, which is
  // what crowds the ticked one out of the list.
  const bill = { academicYearId: academicYear.id, termId: terms[1].id, dryRun: false, issue: false };
  await officer.post('/finance/invoices/generate', {
    ...bill,
    issueDate: '2026-09-11',
    dueDate: '2026-09-12',
  });
  const { items: listed } = await officer.get('/finance/invoices?status=DRAFT');
  // Makes sure that the ticked draft has really left the list. If it were still there, the rest
  // would pass without testing anything.
  expect(listed).not.toContainEqual(expect.objectContaining({ id }));

  await page.route('**/invoices/issue', route => route.abort());
  await button(page, 'Issue 1').tap();
  // Absence from the list of drafts is no proof of being issued. The call was aborted, so the page
  // has to find out about this invoice and say that nothing happened.
  await expect(page.getByText('Nothing was issued')).toBeVisible();
  expect(await officer.get(`/finance/invoices/${id}`)).toMatchObject({ status: 'DRAFT' });
});

test.describe('money at the counter', () => {
  const openPayment = async (page: Page) => {
    await button(page, 'Record a payment').tap();
    await button(page, /^Quarter 1/).tap();
    // Only a locator is returned, and it is looked up at each press. The amount in its name also
    // checks that just Quarter 1, at 6,900.00, is ticked.
    return button(page, 'Record ETB 6,900.00 received');
  };
  // The type of `school` is taken from the callback that `test` accepts, so it follows the
  // fixtures without being written out here.
  const overdue = async (school: Parameters<Parameters<typeof test>[2]>[0]['school']) => {
    const officer = await school.as('finance.officer');
    const [{ id, student }] = (await officer.get('/finance/invoices?status=OVERDUE')).items;
    // Asks the school at each call, so the tests can count after the presses. The count of 1
    // expected below also relies on this pupil having no payment beforehand.
    const payments = async () => (await officer.get(`/finance/payments?studentId=${student.id}`)).items;
    return { at: `/finance/invoices/${id}`, payments };
  };

  test('counts once, however often the button is pressed, and has a receipt', async ({ open, school }) => {
    const { at, payments } = await overdue(school);
    const page = await open({ as: 'finance.officer', at });
    const record = await openPayment(page);
    const answer = await holdBack(page, isPayment);
    // Both clicks happen in one go inside the page, before it can be drawn again with the button
    // shut. Two taps by Playwright would be too slow for this, as each waits until the button can
    // be used.
    await record.evaluate((element: HTMLElement) => {
      element.click();
      element.click();
    });
    // Nobody turns to the next child before it is known what has become of this money.
    await page.keyboard.press('Escape');
    // Escape must not close the form while the payment is held, so its field is still there.
    await expect(page.getByLabel('Paid by (optional)')).toBeVisible();
    await answer();
    await expect(page.getByText(/^Receipt RCT-\d+ is ready to print\.$/)).toBeVisible();
    await expect(page.getByText('Paid against this invoice')).toBeVisible();
    await expect(button(page, 'Record a payment')).toBeHidden();
    expect(await payments()).toHaveLength(1);
  });

  test('is told as recorded when only the answer was lost', async ({ open, school }) => {
    const { at, payments } = await overdue(school);
    const page = await open({ as: 'finance.officer', at });
    const record = await openPayment(page);
    await page.route(isPayment, loseAnswer);
    await record.tap();
    await expect(page.getByText('Payment recorded')).toBeVisible();
    expect(await payments()).toHaveLength(1);
  });

  test('is not taken for the next period after an outage', async ({ open, school }) => {
    const { at, payments } = await overdue(school);
    const page = await open({ as: 'finance.officer', at });
    const record = await openPayment(page);
    await page.route(isPayment, loseAnswer);
    // With the answer and the periods both out of reach, the page has no way of telling whether
    // the money was recorded and has to say so.
    await page.route('**/periods', route => route.abort());
    await record.tap();
    await expect(page.getByText('No answer from the school')).toBeVisible();
    await page.unroute(isPayment);
    await page.unroute('**/periods');
    await record.tap();
    await expect(page.getByText('Payment recorded')).toBeVisible();
    // The first press had arrived. If the second were taken as a new payment, it would settle
    // another period with money that nobody handed over.
    expect(await payments()).toHaveLength(1);
  });

  test('is told as it was first recorded where the method was put right since', async ({ open, school }) => {
    const { at, payments } = await overdue(school);
    const page = await open({ as: 'finance.officer', at });
    const record = await openPayment(page);
    const mendLine = await breakLine(page, '**/finance/**');
    await record.tap();
    await expect(page.getByText('No answer from the school')).toBeVisible();
    // The correction is made while the line is still dead, so the second press differs from the
    // first in its method.
    await button(page, 'Method').tap();
    await button(page, 'Cheque').tap();
    // The press comes before the page has read by itself what became of the payment.
    const answer = await holdBack(page, '**/periods');
    await mendLine();
    await record.tap();
    await answer();
    await expect(page.getByText('The school has this already, as it was first sent')).toBeVisible();
    // One payment, with the method of the first press: the correction did not reach the record,
    // which is why the page must not simply report success.
    expect(await payments()).toMatchObject([{ method: 'CASH' }]);
  });

  test('is neither told as recorded nor taken for the next month when the family’s slip comes first', async ({
    open,
    school,
  }) => {
    const parent = await school.as('parent');
    const officer = await school.as('finance.officer');
    const { id: studentId, firstName } = (await parent.get('/portal/children')).children[1];
    const { items } = await officer.get(`/finance/invoices?search=${firstName}&status=UNPAID`);
    // The search goes by first name and may bring up other pupils, so the invoice is picked by the
    // pupil's id.
    const { id } = items.find(({ student }: { student: { id: string } }) => student.id === studentId);
    const page = await open({ as: 'finance.officer', at: `/finance/invoices/${id}` });
    await button(page, 'Record a payment').tap();
    await button(page, /^Tahsas/).tap();
    // The parent's claim for the same periods and day is put in just before the officer's call is
    // dropped. The periods are then no longer open, though not through the cash.
    await page.route(isPayment, async route => {
      const { instalmentIds, paidOn } = route.request().postDataJSON();
      const claim = { studentId, instalmentIds, paidOn, method: 'BANK_TRANSFER', reference: 'FT26329SLIP1' };
      await parent.post('/finance/payments/receipts', claim);
      await route.abort();
    });
    await button(page, /^Record ETB/).tap();
    await expect(page.getByText('Not recorded')).toBeVisible();
    await expect(page.getByText('Being checked')).toBeVisible();
    await expect(button(page, 'Tick the periods paid')).toBeDisabled();
    // The slip counts as a payment too, so only cash is looked at: none may have been recorded.
    const cash = (await officer.get(`/finance/payments?studentId=${studentId}`)).items.filter(
      ({ method }: { method: string }) => method === 'CASH',
    );
    expect(cash).toEqual([]);
  });

  test('is shown as recorded as soon as its periods can be read again', async ({ open, school }) => {
    const { at, payments } = await overdue(school);
    const page = await open({ as: 'finance.officer', at });
    const record = await openPayment(page);
    await page.route(isPayment, loseAnswer);
    // Fails once and then works, so the first look at the periods tells the page nothing and the
    // next one does.
    await page.route('**/periods', route => route.abort(), { times: 1 });
    // However slow this computer is, nobody has read it when the finger comes down again.
    await page.clock.pauseAt('2026-11-24T09:30:00+03:00');
    await record.tap();
    const told = page.getByText('Only the answer was lost on its way here.', { exact: false });
    await expect(told).toBeVisible();
    await button(page, 'Done').tap();
    // 600 milliseconds after the press the message still stands, so a tap that came too early to
    // have read it is neither obeyed nor carried out later.
    await page.clock.runFor(600);
    await expect(told).toBeVisible();
    await page.clock.resume();
    await button(page, 'Done').tap();
    await expect(told).toBeHidden();
    expect(await payments()).toHaveLength(1);
  });
});

test('a draft is issued once, and its buttons rest until the page shows it', async ({ open, school }) => {
  const officer = await school.as('finance.officer');
  const [{ id }] = (await officer.get('/finance/invoices?status=DRAFT')).items;
  const page = await open({ as: 'finance.officer', at: `/finance/invoices/${id}` });
  await expect(page.getByText('This is still a draft.')).toBeVisible();
  // Holds the reading of the invoice, so there is a stretch in which the draft has been issued but
  // the page still shows the old state. A button that worked during it could issue the draft
  // again.
  const letRead = await holdBack(page, `**/finance/invoices/${id}`);
  await button(page, 'Issue and tell').tap();
  await expect(page.getByText('The family has been told.')).toBeVisible();
  await expect(button(page, 'Issue and tell')).toBeDisabled();
  await expect(button(page, 'Issue quietly')).toBeDisabled();
  await letRead();
  await expect(button(page, 'Record a payment')).toBeVisible();
  await expect(page.getByText('This is still a draft.')).toBeHidden();
});

test('an invoice is waived with a reason, which it then shows', async ({ open, school }) => {
  const officer = await school.as('finance.officer');
  const [{ id }] = (await officer.get('/finance/invoices?status=OVERDUE')).items;
  const page = await open({ as: 'finance.officer', at: `/finance/invoices/${id}` });
  await button(page, 'Waive the balance').tap();
  await page.getByLabel('Reason').fill('Hardship relief by the board.');
  // The waiver reaches the school but its answer does not come back, and the page has to find out
  // from the invoice that it was done.
  await page.route('**/settle', loseAnswer);
  await button(page, 'Waive it').tap();
  await expect(page.getByText('Invoice waived')).toBeVisible();
  await expect(page.getByText('This invoice was waived.')).toBeVisible();
  await expect(page.getByRole('alert').getByText('Hardship relief by the board.')).toBeVisible();
  await expect(button(page, 'Cancel it')).toBeHidden();
  // The reason is checked in the school's own record as well, not only where the page shows it.
  expect(school.records.changes.at(-1)).toMatchObject({ reason: 'Hardship relief by the board.' });
});

test('what was paid while somebody wrote why is not waived unread', async ({ open, school }) => {
  const officer = await school.as('finance.officer');
  const [{ id, student }] = (await officer.get('/finance/invoices?status=OVERDUE')).items;
  const page = await open({ as: 'finance.officer', at: `/finance/invoices/${id}` });
  await button(page, 'Waive the balance').tap();
  await page.getByLabel('Reason').fill('Hardship relief by the board.');
  const { periods } = await officer.get(`/finance/students/${student.id}/periods`);
  const owed = periods.filter(({ status }: { status: string }) => status === 'UNPAID');
  // Everything still unpaid is settled at the counter while the form with the reason stays open,
  // so the balance that the officer saw has gone.
  await officer.post('/finance/payments', {
    studentId: student.id,
    instalmentIds: owed.map((period: { id: string }) => period.id),
    method: 'CASH',
    paidOn: '2026-11-24',
  });
  await button(page, 'Waive it').tap();
  await expect(page.getByText(/^Somebody else has changed this meanwhile\./)).toBeVisible();
  // The invoice stays paid. Had the waiver been accepted, a family that paid in full would appear
  // as one whose debt was forgiven.
  expect(await officer.get(`/finance/invoices/${id}`)).toMatchObject({ status: 'PAID' });
});

test('a receipt is rejected with a reason, the next one approved, and the inbox has neither', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'finance.officer', at: '/inbox' });
  await expect(button(page, /PAY-2041/)).toBeVisible();
  await page.getByRole('tab', { name: 'Menu' }).tap();
  await button(page, /^Payments/).tap();
  await button(page, /^Chaltu Samuel Wondimu/).tap();
  await expect(page.getByText('Amount ETB 2,450.00 — does not match what was typed.')).toBeVisible();
  await page.getByLabel('Note (optional)').fill('Line 14');
  await button(page, 'Reject').tap();
  // Escape closes only the question about the reason. The note below it must survive, as the next
  // lines check.
  await page.keyboard.press('Escape');
  await expect(page.getByLabel('Reason')).toBeHidden();
  await expect(page.getByLabel('Note (optional)')).toHaveValue('Line 14');
  await button(page, 'Reject').tap();
  await page.getByLabel('Reason').fill('The slip shows half of the amount.');
  // Only the first attempt fails, so the same press can be repeated without typing the reason
  // again.
  await page.route('**/verify', route => route.abort(), { times: 1 });
  await button(page, 'Reject').last().tap();
  await expect(page.getByRole('alert').getByText('Can’t reach the school.', { exact: false })).toBeVisible();
  await button(page, 'Reject').last().tap();
  await expect(page.getByText('The family has been told why.')).toBeVisible();

  await button(page, /^Solomon Alemu Chala/).tap();
  await page.route('**/verify', loseAnswer);
  await button(page, 'Approve').tap();
  await expect(page.getByText('The money counts and a receipt was issued.', { exact: false })).toBeVisible();
  await expect(page.getByText('To verify · 4')).toBeVisible();
  await page.goBack();
  await page.getByRole('tab', { name: 'Inbox' }).tap();
  await expect(button(page, /PAY-2043/)).toBeVisible();
  // Both the rejected and the approved payment have left the inbox, though the answer to the
  // approval was lost.
  await expect(button(page, /PAY-204[12]/)).toBeHidden();
  const [{ reason }] = school.records.changes.slice(-1);
  expect(reason).toBe('Checked against the bank statement');
  const { children } = await (await school.as('parent')).get('/portal/children');
  const { totals } = await (await school.as('parent')).get(`/finance/students/${children[2].id}/periods`);
  // Nothing is pending for this child any more: the approved money counts, and what remains is
  // truly unpaid.
  expect(totals).toEqual({ unpaid: '6462.50', pending: '0.00' });
});
