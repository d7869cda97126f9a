/*
 * Takes pending corrections, payments, requests and leave through the inbox in a browser, mostly
 * over a line that breaks or delays. The faults are routes on the page, laid before the press or
 * the reading that they are to catch. Where a test needs names, ids or counts, it asks the demo
 * school directly, beside the page. A check that something is hidden comes after one that has seen
 * the list, because a page that has drawn nothing would pass it as well.
 */
import type { Page } from '@playwright/test';
import { expect, holdBack, inQuestion, loseAnswer, test } from './journey';
import { watchReading } from './settled';

test('a correction is approved with a note and leaves the list; one’s own is not offered', async ({
  open,
  school,
}) => {
  const principal = await school.as('principal');
  const { items } = await principal.get('/attendance/corrections?status=PENDING');
  const isOwn = (item: { requestedById: string }) => item.requestedById === principal.account.id;
  const nameOf = (item: any) => `${item.record.student.firstName} ${item.record.student.lastName}`;
  // Needs at least two items from other people: a missing name would become an empty pattern,
  // which fits any button.
  const [first, second] = items.filter((item: any) => !isOwn(item)).map(nameOf);

  const page = await open({ as: 'principal', at: '/inbox' });
  await expect(page.getByRole('button', { name: new RegExp(second) })).toBeVisible();
  await expect(page.getByText(nameOf(items.find(isOwn)))).toBeHidden();
  await page.getByRole('button', { name: new RegExp(first) }).click();

  const approve = page.getByRole('button', { name: 'Approve', exact: true });
  // These are 12 characters, but 9 without the blanks at both ends, so the note is too short only
  // if those blanks do not count.
  await page.getByLabel('Your note').fill('  too short ');
  await expect(page.getByText('At least 10 letters.')).toBeVisible();
  await approve.click();
  await expect(page.getByText('Write at least ten characters saying why.')).toBeVisible();
  await page.getByLabel('Your note').fill('The gate saw the pupil come in.');
  // The school records the approval while the page sees a failed call. The name may leave the list
  // only because the page finds out what became of it.
  await page.route('**/corrections/*/review', loseAnswer);
  await approve.click();
  await inQuestion(page, 'Approve').click();
  await expect(page.getByRole('button', { name: new RegExp(second) })).toBeVisible();
  await expect(page.getByRole('button', { name: new RegExp(first) })).toBeHidden();
  // One fewer than before the page was opened: the approval has counted at the school, and no
  // other item went with it.
  expect((await principal.get('/attendance/corrections?status=PENDING')).items).toHaveLength(
    items.length - 1,
  );
});

test('a payment shows its slip and what does not match; somebody else’s decision is told, the note stays', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'finance.officer', at: '/inbox' });
  await page.getByRole('button', { name: /PAY-2042/ }).click();
  await expect(page.getByText('Amount ETB 2,450.00 — does not match what was typed.')).toBeVisible();
  await expect(page.getByText('Transaction FT26327ZX81 — matches.')).toBeVisible();
  await expect(page.getByRole('img', { name: 'Receipt' })).toBeVisible();

  const owner = await school.as('school.owner');
  const { pending } = await owner.get('/finance/payments/queue/verification');
  const { id } = pending.find((payment: any) => payment.paymentNumber === 'PAY-2042');
  // The owner decides while the officer still has the payment open, so the page goes on offering a
  // decision that the school has already closed.
  await fetch(`${school.url}/api/v1/finance/payments/${id}/verify`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${owner.accessToken}`, 'X-Reason': 'No' },
    body: JSON.stringify({ decision: 'REJECT', note: 'The amounts differ.' }),
  });
  await page.getByLabel('Your note').fill('Half of it is missing.');
  await page.getByRole('button', { name: 'Refuse' }).click();
  await inQuestion(page, 'Refuse').click();
  await expect(page.getByText('Someone has already decided this one.')).toBeVisible();
  // The refusal did not count, yet the words typed for it must survive the message.
  await expect(page.getByLabel('Your note')).toHaveValue('Half of it is missing.');
  await page.goBack();
  await expect(page.getByRole('button', { name: /PAY-2041/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /PAY-2042/ })).toBeHidden();
});

test('a payment whose approval gets no answer is told as approved, and only then', async ({ open }) => {
  const page = await open({ as: 'finance.officer', at: '/inbox' });
  await page.getByRole('button', { name: /PAY-2041/ }).click();
  await page.getByLabel('Your note').fill('It is on our account.');
  const approve = async () => {
    await page.getByRole('button', { name: 'Approve', exact: true }).click();
    await inQuestion(page, 'Approve').click();
  };
  // This call never reaches the school, so the payment is still undecided there. With `times: 1`
  // the route serves one call and is gone before the second attempt.
  await page.route('**/payments/*/verify', route => route.abort(), { times: 1 });
  await approve();
  await expect(page.getByText(/Can’t reach the school/)).toBeVisible();
  // To the page this failure looks like the first one, but now the school has recorded the
  // approval. The failed call alone cannot tell the two apart.
  await page.route('**/payments/*/verify', loseAnswer);
  await approve();
  await expect(page.getByRole('button', { name: /PAY-2043/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /PAY-2041/ })).toBeHidden();
});

test('a decision that arrives late leaves the next one alone', async ({ open, page }) => {
  // `open` hands back this same `page`, so what is laid here already holds when the inbox loads.
  const arrive = await holdBack(page, '**/payments/*/verify');
  const hasSettled = watchReading(page);
  await open({ as: 'finance.officer', at: '/inbox' });
  await page.getByRole('button', { name: /PAY-2041/ }).click();
  await page.getByLabel('Your note').fill('It is on our account.');
  await page.getByRole('button', { name: 'Approve', exact: true }).click();
  await inQuestion(page, 'Approve').click();
  await page.goBack();
  await page.getByRole('button', { name: /PAY-2043/ }).click();
  await expect(page.getByText('No receipt was attached.')).toBeVisible();
  await page.getByLabel('Your note').fill('Paid at the desk, the receipt is');
  // The wait begins before the held decision is let go; begun afterwards, it could miss the
  // reading of the queue that follows.
  const queue = page.waitForResponse(/queue\/verification/);
  await arrive();
  await queue;
  // The note is looked at only after the late answer and the new queue have come in. Checked
  // earlier, it would pass before anything could have overwritten it.
  expect(await hasSettled()).toBe(true);
  await expect(page.getByLabel('Your note')).toHaveValue('Paid at the desk, the receipt is');
  await page.goBack();
  await expect(page.getByRole('button', { name: /PAY-2043/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /PAY-2041/ })).toBeHidden();
});

test('a request opened by its address is refused at the second attempt and leads to the inbox', async ({
  open,
  page,
  school,
}) => {
  const principal = await school.as('principal');
  const { items } = await principal.get('/requests/inbox');
  const own = items.find((request: any) => request.isMine);
  // The school also lists a request that is not marked as `isMine`. At the end the inbox may show
  // neither: one has been decided, the other is not this person's.
  const colleagues = items.find((request: any) => !request.isMine);
  await open({ as: 'principal', at: `/inbox/decision?kind=request&id=${own.id}` });
  await expect(page.getByText('First day away')).toBeVisible();

  const refuse = async () => {
    await page.getByRole('button', { name: 'Refuse' }).click();
    await inQuestion(page, 'Refuse').click();
  };
  // Without a limit on its uses this route breaks each attempt until it is taken off.
  await page.route('**/requests/*/decide', route => route.abort());
  await page.getByLabel('Your note').fill('The exams are in that week.');
  await refuse();
  await expect(page.getByText(/Can’t reach the school/)).toBeVisible();
  await page.unroute('**/requests/*/decide');
  await page.route('**/requests/*/decide', loseAnswer);
  // Listens from before the second press, and so catches that attempt and not the one that failed.
  const decided = page.waitForRequest(/\/decide$/);
  await refuse();
  // The note was typed once, before the first attempt. Finding it here shows that it outlived the
  // failure.
  expect((await decided).postDataJSON()).toEqual({
    decision: 'REJECTED',
    note: 'The exams are in that week.',
  });
  // The decision was opened by its address and not from the list, so the page itself has to lead
  // on to the inbox.
  await expect(page).toHaveURL(/\/inbox$/);
  await expect(page.getByRole('button', { name: /Absent → Late/ })).toBeVisible();
  for (const { reference } of [own, colleagues]) await expect(page.getByText(reference)).toBeHidden();
});

/** The app tries a queue three times before it gives up. */
const saidAtLast = (page: Page, text: string) =>
  expect(async () => {
    // Moves the phone's clock on by a second each round, so the pauses between the app's tries
    // pass quickly. The short timeout below keeps a round from waiting long for a text that needs
    // more rounds.
    await page.clock.runFor(1000);
    await expect(page.getByText(text)).toBeVisible({ timeout: 100 });
  }).toPass();

test('payments that cannot be read are not left out without a word', async ({ open, page }) => {
  // The reading hangs at first and fails only when `breakLine` is called. From then on further
  // tries fail at once, as the promise they wait for is already fulfilled, until the route is
  // taken off.
  const breakLine = await holdBack(page, '**/queue/verification', route => route.abort());
  await open({ as: 'school.admin', at: '/inbox' });
  // Nor does the rest wait for them.
  await expect(page.getByRole('button', { name: /Annual leave/ })).toBeVisible();
  await breakLine();
  await saidAtLast(page, 'Can’t reach the school.');
  // The kind that could not be read is still named, so nobody takes the shorter list for the
  // whole.
  await expect(page.getByText('Payment to check', { exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: /Annual leave/ })).toBeVisible();
  await page.unroute('**/queue/verification');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('button', { name: /Payment to check/ })).toHaveCount(6);
  await expect(page.getByText('Can’t reach the school.')).toBeHidden();
});

test('leave is approved without a note; a failed queue says so and can be asked again', async ({
  open,
  page,
}) => {
  await page.route('**/hr/leave?*', route => route.abort());
  // The leave queue is broken here too, but a kind that the app does not know has no use for it,
  // so the answer is not that the school is out of reach.
  await open({ as: 'hr.manager', at: '/inbox/decision?kind=unknown&id=unknown' });
  await saidAtLast(page, 'Someone has already decided this one.');
  // Now the kind is known and its queue cannot be read, so the page may not claim that the item is
  // decided. Once the queue has been read and lacks this id, it may.
  await page.goto(`${new URL(page.url()).origin}/inbox/decision?kind=leave&id=unknown`);
  await saidAtLast(page, 'Can’t reach the school.');
  await page.unroute('**/hr/leave?*');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Someone has already decided this one.')).toBeVisible();
  await page.goto(`${new URL(page.url()).origin}/inbox`);
  const ownPage = page.getByRole('button', { name: /^Leave requests/ });
  // One such button stands for each waiting leave: two at first, one after the approval in the
  // inbox.
  const onOwnPage = page.getByRole('button', { name: 'Approve', exact: true });
  await ownPage.click();
  await expect(onOwnPage).toHaveCount(2);
  await page.goBack();
  await page.getByRole('button', { name: /Annual leave/ }).click();
  await page.route('**/hr/leave/*/decide', loseAnswer);
  const decided = page.waitForRequest(/\/decide$/);
  await page.getByRole('button', { name: 'Approve', exact: true }).click();
  await inQuestion(page, 'Approve').click();
  // Nothing was typed, and the body must be exactly this: a `note` in it, even an empty one, would
  // fail the comparison.
  expect((await decided).postDataJSON()).toEqual({ status: 'APPROVED' });
  await expect(page.getByRole('button', { name: /Sick leave/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /Annual leave/ })).toBeHidden();
  await ownPage.click();
  await expect(onOwnPage).toHaveCount(1);
});
