/*
 * Takes payroll from working out a month to the payslip a teacher reads, and also covers the tax
 * schedule and the allowances that feed into it. The tests share one concern: what gets saved must
 * belong to the figures on the screen. So a changed field voids the result, a late answer for
 * older figures is not accepted, and a month whose answer was lost is not confused with another.
 * The page's day is 24 November 2026, which the expected dates rely on.
 */
import { breakLine, button, expect, hold, holdBack, loseAnswer, test } from './journey';

test('a month is worked out, saved, approved and paid, and its payslip reaches the teacher', async ({
  open,
  page,
}) => {
  await open({ as: 'hr.manager', at: '/staff/payroll' });
  await button(page, 'Run a month').click();
  // Nothing has been worked out yet, so there is nothing to save.
  await expect(button(page, 'Save as a draft')).toBeDisabled();
  // An emptied rate must not count as zero. It is named as missing and blocks the calculation
  // until it is filled in.
  await page.getByLabel('Pension — employee %').fill('');
  await expect(page.getByText('Still missing: Pension — employee %')).toBeVisible();
  await expect(button(page, 'Work it out')).toBeDisabled();
  await page.getByLabel('Pension — employee %').fill('7');
  await button(page, 'Work it out').click();
  await expect(page.getByText('Worked out for November 2026')).toBeVisible();
  // Changing a figure makes the result on the screen out of date, so it disappears and saving is
  // blocked until the month is worked out again.
  await page.getByLabel('Working days').fill('21');
  await expect(page.getByText('Worked out for November 2026')).toBeHidden();
  await expect(button(page, 'Save as a draft')).toBeDisabled();
  await button(page, 'Work it out').click();
  await expect(page.getByText('Worked out for November 2026')).toBeVisible();
  // A month that is saved already is not called "not worked out", which would have somebody save it again.
  await page.route('**/payroll/runs', loseAnswer);
  await button(page, 'Save as a draft').click();
  await expect(page.getByText('Run saved as a draft')).toBeVisible();

  // The run goes from draft to approved to paid, and both steps ask for a reason before their
  // confirming button is pressed.
  await button(page, 'Approve').click();
  await page.getByLabel('Reason').fill('Checked against the register.');
  await button(page, 'Approve the run').click();
  await button(page, 'Mark paid').click();
  await page.getByLabel('Reason').fill('Transfer of this morning.');
  await button(page, 'Mark it paid').click();
  await expect(page.getByText(/paid\s24\sNovember\s2026/)).toBeVisible();

  // The teacher takes over the same page from the HR manager, and finds the payslip once the run
  // is paid.
  await open({ as: 'teacher', at: '/staff/my-payslips' });
  await page.getByRole('button', { name: /Paid 24 November 2026/ }).click();
  await expect(page.getByText('Payslip — paid 24 November 2026')).toBeVisible();
  await expect(page.getByText('Income tax at 35%')).toBeVisible();
});

test('a month is not taken for another one that comes to the same sum', async ({ open, school }) => {
  const page = await open({ as: 'hr.manager', at: '/staff/payroll' });
  // Waits for the earlier runs to arrive while the line still works, so that the page knows what
  // was there before November was sent.
  await expect(page.getByText('October 2026', { exact: true })).toBeVisible();
  await button(page, 'Run a month').click();
  await button(page, 'Work it out').click();
  await expect(page.getByText('Worked out for November 2026')).toBeVisible();
  // Working out and saving go to the same address, so the line may be broken only after the result
  // is there.
  const mendLine = await breakLine(page, '**/payroll/runs');
  await button(page, 'Save as a draft').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  // Only the month changes, so December comes to the same sum as November. A page that looked for
  // its lost run by the sum would find November and report December as saved.
  await button(page, 'Month').click();
  await page.getByText('December', { exact: true }).click();
  await button(page, 'Work it out').click();
  await button(page, 'Save as a draft').click();
  await expect(page.getByText('Run saved as a draft')).toBeVisible();
  const { items } = await (await school.as('hr.manager')).get('/hr/payroll/runs');
  // Both months must be there, newest first: November did reach the school although its answer was
  // lost, and December was saved as a run of its own.
  expect(items.slice(0, 2)).toMatchObject([{ label: 'December 2026' }, { label: 'November 2026' }]);
});

test('a late answer for other figures cannot be saved', async ({ open }) => {
  const page = await open({ as: 'hr.manager', at: '/staff/payroll' });
  await expect(page.getByText('October 2026', { exact: true })).toBeVisible();
  // Holds the answer to the calculation, which uses this address too. The working days are then
  // changed while the first result is still on its way.
  const answer = await holdBack(page, '**/payroll/runs');
  await button(page, 'Run a month').click();
  await button(page, 'Work it out').click();
  await page.getByLabel('Working days').fill('20');
  // Starts listening before the answer is released, or it could be missed. Asking for a POST
  // passes over answers to mere reading.
  const answered = page.waitForResponse(response => response.request().method() === 'POST');
  await answer();
  await answered;
  await button(page, 'Work it out').click();
  await expect(page.getByText('Worked out for November 2026')).toBeVisible();
  // Changed once more without working it out, so neither the late result nor the one just shown
  // may be saved for 21 days.
  await page.getByLabel('Working days').fill('21');
  await expect(button(page, 'Save as a draft')).toBeDisabled();
});

test('the tax schedule is changed only by who has read it, and with its day', async ({
  open,
  page,
  school,
}) => {
  // Held back before the page opens, so that there is a time at which the schedule has not been
  // read.
  const answer = await holdBack(page, '**/tax-bands');
  await open({ as: 'hr.manager', at: '/staff/payroll' });
  await expect(page.getByText('October 2026', { exact: true })).toBeVisible();
  // October is visible by now, so the button is missing because the bands are, and not because the
  // page is still empty. Saving replaces the whole schedule, and bands that had not been read
  // would be dropped from it.
  await expect(button(page, 'Change')).toBeHidden();
  await answer();

  await button(page, 'Change').click();
  await button(page, 'Add a band').click();
  await page.getByLabel('From (birr)').last().fill('20000');
  await page.getByLabel('Why').fill('The law has changed.');
  // The new band has a starting amount but no rate, so this press must end in a message and send
  // nothing.
  await button(page, 'Replace the schedule').click();
  await expect(page.getByText('Every band needs a rate.')).toBeVisible();
  await page.getByLabel('Rate %').last().fill('40');
  // Set up before the press that sends, since a request that has already gone out would be missed.
  const replaced = page.waitForRequest(request => request.method() === 'POST');
  await button(page, 'Replace the schedule').click();
  // No day was entered, so the page itself has to supply the present one.
  expect((await replaced).postDataJSON()).toMatchObject({ effectiveFrom: '2026-11-24' });
  await expect(page.getByText('ETB 20,000.00 and above')).toBeVisible();
  const { bands } = await (await school.as('hr.manager')).get('/hr/payroll/tax-bands');
  // The schedule is sent as a whole: the seven bands that were there and the new one make eight.
  expect(bands).toHaveLength(8);
});

test('an allowance is added, goes onto the next payslips, and is withdrawn by holding it', async ({
  open,
}) => {
  const page = await open({ as: 'hr.manager', at: '/staff/payroll' });
  await button(page, 'Allowances and deductions').click();
  await button(page, 'Add one').click();
  await page.getByLabel('Name').fill('Telephone');
  await page.getByLabel('Code').fill('phone');
  await page.getByLabel('Amount').fill('150');
  await button(page, 'Add it').click();
  // The code was typed in small letters and must come out in capitals.
  const row = page.getByRole('button', { name: /Telephone · PHONE/ });
  await expect(row).toContainText('ETB 150.00 · taxable');
  // Withdrawing takes a long press on the row, not a tap. The row stays in the list afterwards and
  // says that it is withdrawn.
  await hold(row);
  await expect(page.getByText('Telephone withdrawn')).toBeVisible();
  await expect(row).toContainText('Withdrawn');
});
