/*
 * Works on one staff record, EMP-016, as the HR manager: changing it, giving and removing a
 * mailbox, and ending the employment. Where a line breaks, breakLine puts the fault in place and
 * returns the function that mends it, so a test can look at the page in between and then send
 * again. What the page claims is compared with what the school holds, by a colleague's session, by
 * the request itself or by the account of the person concerned.
 */
import { aSecondLater, breakLine, button, expect, loseCall, test } from './journey';

test('a colleague’s words are read before they are written over, also where that field is filled in after a lost call', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'hr.manager', at: '/staff' });
  await page.getByLabel('Name or staff number').fill('EMP-016');
  await page.getByRole('button', { name: /EMP-016/ }).click();
  // The form has to be open before the colleague writes, so that it still holds the older
  // department.
  await button(page, 'Change the record').click();
  await page.getByLabel('Job title').fill('Head of stores');
  const colleague = await school.as('hr.manager');
  const { items } = await colleague.get('/hr/staff?search=EMP-016');
  // The colleague changes the department while the form here has a new job title. The two do not
  // touch yet, and the first save fails for the broken line alone.
  await colleague.patch(`/hr/staff/${items[0].id}`, { department: 'Stores and keys' });
  const mendLine = await breakLine(page, '**/hr/staff/*', loseCall);
  await button(page, 'Save').click();
  // What is not sent is no reason to stop.
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  // This field joins the change after the failed save. The page must still compare it with what
  // was read at the opening: the colleague wrote "Stores and keys" since then, so "Stores" may not
  // simply replace it.
  await page.getByLabel('Department').fill('Stores');
  await button(page, 'Save').click();
  await expect(page.getByText('Somebody else has changed this meanwhile.')).toBeVisible();
});

test('the office changes a record, gives a mailbox and takes it away, and ends an employment', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'hr.manager', at: '/staff' });
  await expect(page.getByText('119 persons')).toBeVisible();
  await page.getByLabel('Name or staff number').fill('EMP-016');
  // Exact, because "1 person" is also part of "21 persons". It also waits until the search has
  // narrowed the list down.
  await expect(page.getByText('1 person', { exact: true })).toBeVisible();
  // A locator looks afresh at each use, so this one serves for opening the record again after
  // every change.
  const row = page.getByRole('button', { name: /EMP-016/ });

  await row.click();
  await button(page, 'Change the record').click();
  await page.getByLabel('Job title').fill('Head of stores');
  // Listening starts before the press, or the request could be gone already. Its body is what
  // counts here, not the answer.
  const changed = page.waitForRequest(request => request.method() === 'PATCH');
  await button(page, 'Save').click();
  // What was not touched is not sent: somebody else may have changed the pay meanwhile.
  expect((await changed).postDataJSON()).not.toHaveProperty('basicSalary');
  await expect(page.getByText(/Head of stores · ETB/)).toBeVisible();

  await row.click();
  await button(page, 'School email').click();
  const address = page.getByLabel('Address');
  // An emptied address must stay empty, and without one there is no mailbox to create.
  await address.fill('');
  await expect(address).toHaveValue('');
  await expect(button(page, 'Create mailbox')).toBeDisabled();
  // Typed with a capital; the address that the person sees below is stores@, in small letters.
  await address.fill('Stores');
  await button(page, 'Create mailbox').click();
  await expect(page.getByText('They have not set its password yet.')).toBeVisible();
  await expect(page.getByText(/1\.5 GB/)).toBeVisible();
  await button(page, 'Suspend').click();
  await page.getByLabel('Reason').fill('The password was passed around.');
  // The button that opens the question and the one that confirms it have the same name; the
  // confirming one comes last.
  await button(page, 'Suspend').last().click();
  await expect(page.getByText('Suspended.')).toBeVisible();
  await expect(page.getByText('The password was passed around.').first()).toBeVisible();
  // EMP-016 signs in as inventory.officer. Their own view of the mailbox must show the suspension
  // as well, not just the page of the office.
  const owner = await school.as('inventory.officer');
  expect(await owner.get('/me/mailbox')).toMatchObject({
    mailbox: { address: 'stores@mail.selam.example', status: 'SUSPENDED' },
  });
  await button(page, 'Use it again').click();
  await expect(page.getByText('Mailbox back in use.')).toBeVisible();
  await button(page, 'Delete mailbox').click();
  await page.getByLabel('Reason').fill('It was made by mistake.');
  await button(page, 'Delete').click();
  await expect(button(page, 'Create mailbox')).toBeVisible();
  // Closes the record, so that the row can be pressed again.
  await page.keyboard.press('Escape');

  await row.click();
  await button(page, 'End employment').click();
  await page.getByLabel('Reason').fill('Moves to another town.');
  // The braces cover the record itself and its /end, so neither the sending nor a look at the
  // record gets an answer through.
  const mendLine = await breakLine(page, '**/hr/staff/*{,/end}');
  await button(page, 'End employment').last().click();
  await expect(page.getByText(/^Can’t reach the school/)).toBeVisible();
  // A failed sending must not cost what was typed.
  await expect(page.getByLabel('Reason')).toHaveValue('Moves to another town.');
  await mendLine();
  // The school has it, and would refuse another way to end what has ended.
  await button(page, 'How it ended').click();
  await button(page, 'Retired').click();
  await aSecondLater(page);
  // The way was changed to Retired after the first sending had reached the school. The second
  // sending must not change the outcome: the page says that the first one counts, and shows
  // Resigned.
  await button(page, 'End employment').last().click();
  await expect(page.getByText('The school has this already, as it was first sent')).toBeVisible();
  await expect(page.getByText('Resigned')).toBeVisible();
  await row.click();
  // A record that has ended can no longer be changed, but its mailbox can still be reached.
  await expect(button(page, 'School email')).toBeVisible();
  await expect(button(page, 'Change the record')).toBeHidden();
});
