/*
 * Drives the requests page as registrar, principal, parent and HR manager, and uses the API for
 * what other people do meanwhile or for what the school holds in the end. The tests in the middle
 * disturb the sending of a remark, leave the request and enter it again, to pin down two things:
 * what stands in the box, and whether the Internal switch is on. Most of these start from
 * atTheThread. Whatever disturbs a call is set up before the press that makes the call, and is
 * released or lifted at the moment the test is about.
 */
import {
  aSecondLater,
  breakLine,
  button,
  expect,
  holdBack,
  type Journey,
  loseCall,
  paperOf,
  test,
} from './journey';

// Long ways through the app, on a computer that may be busy.
test.slow();

test('a request is passed up, approved by somebody senior and marked done, each time with a reason', async ({
  open,
  page,
  school,
}) => {
  await open({ as: 'registrar', at: '/requests' });
  await expect(page.getByText('For you (1)')).toBeVisible();
  await page.getByRole('button', { name: /REQ-119/ }).click();

  await button(page, 'Pass it up').click();
  await page.getByLabel('Reason').fill('Both class teachers object.');
  // The first try is cut off on the way, so the sheet has to stay open with its reason; the route
  // is lifted before the second press.
  await page.route('**/escalate', route => route.abort());
  await button(page, 'Pass it up').last().click();
  await expect(page.getByText(/Can’t reach the school/)).toBeVisible();
  await expect(page.getByLabel('Reason')).toHaveValue('Both class teachers object.');
  await page.unroute('**/escalate');
  await button(page, 'Pass it up').last().click();
  await expect(page.getByText('Passed up')).toBeVisible();

  await open({ as: 'principal', at: '/requests' });
  // The pattern wants the count of escalations and "With you" in one row, which shows that the
  // request has reached the principal and not merely left the registrar.
  await page.getByRole('button', { name: /REQ-119.*escalated 1×.*With you/ }).click();
  await button(page, 'Approve').click();
  await page.getByLabel('Reason').fill('From Monday, for both girls.');
  await button(page, 'Approve').last().click();
  await expect(page.getByText('Approved, and waiting for the work to be done.')).toBeVisible();
  await button(page, 'Mark it done').click();
  await page.getByLabel('Reason').fill('She is in the other class.');
  await button(page, 'Mark it done').last().click();
  await expect(page.getByText('Finished', { exact: true })).toBeVisible();

  // The approvals list is the same book.
  const { items } = await (await school.as('principal')).get('/requests/inbox');
  expect(items.map(({ reference }: { reference: string }) => reference)).not.toContain('REQ-119');
});

test('a mother follows her own requests, reads no internal notes, and withdraws one', async ({
  open,
  page,
  school,
}) => {
  const principal = await school.as('principal');
  const { items } = await principal.get('/requests/inbox');
  const { id } = items.find(({ reference }: { reference: string }) => reference === 'REQ-118');
  // One internal remark and one open one go into the same thread, so that the parent's page must
  // tell them apart.
  await principal.post(`/requests/${id}/comments`, { body: 'They were away in May, too.', internal: true });
  await principal.post(`/requests/${id}/comments`, {
    body: 'Who takes the homework along?',
    internal: false,
  });

  await open({ as: 'parent', at: '/requests' });
  await expect(page.getByText('Everything', { exact: true })).toHaveCount(1);
  await page.getByRole('button', { name: /REQ-118/ }).click();
  await expect(page.getByText('Who takes the homework along?')).toBeVisible();
  // A text that has not been loaded counts as hidden, too. The open remark is therefore awaited
  // first, as proof that the thread is there.
  await expect(page.getByText('They were away in May, too.')).toBeHidden();
  await page.getByLabel('Add to the thread').fill('His sister does.');
  await button(page, 'Send').click();
  await expect(page.getByText('The other side has been told.')).toBeVisible();
  await expect(page.getByLabel('Add to the thread')).toHaveValue('');

  await button(page, 'Withdraw').click();
  await page.getByLabel('Reason').fill('The wedding is put off.');
  await button(page, 'Withdraw it').click();
  await expect(page.getByText('It has been taken out of the queue.')).toBeVisible();
  await expect(page.getByText('Cancelled', { exact: true })).toHaveCount(2);
});

/** The principal has opened a request, and may write to those who decide it or to the family. */
async function atTheThread(open: Journey['open']) {
  const page = await open({ as: 'principal', at: '/requests' });
  // Kept as a function because the tests leave the request with goBack and come in again. The
  // locators below look for their element anew at each use, so they still hold after that.
  const enter = () => page.getByRole('button', { name: /REQ-118/ }).click();
  await enter();
  return {
    page,
    enter,
    box: page.getByLabel('Add to the thread'),
    internal: page.getByRole('switch', { name: /^Internal/ }),
  };
}

test('a remark that was not sent goes to those who were chosen last when it stands in its box again', async ({
  open,
}) => {
  const { page, enter, box, internal } = await atTheThread(open);
  await box.fill('They were away in May, too.');
  // The call hangs until fail() is called and is aborted only then, so the failure comes when the
  // principal has already left the request.
  const fail = await holdBack(page, '**/comments', route => route.abort());
  await button(page, 'Send').click();
  await page.goBack();
  await fail();
  await expect(page.getByText('Not sent')).toBeVisible();
  await enter();
  // The remark was sent with the switch off and comes back that way. Turning it on now is the
  // later choice, and that one must be there at the next entry.
  await expect(internal).not.toBeChecked();
  await internal.click();
  await page.goBack();
  await enter();
  await expect(box).toHaveValue('They were away in May, too.');
  await expect(internal).toBeChecked();
  // It stays with whoever writes something else instead.
  await box.fill('');
  // Emptying the box must not reset the switch, or the new words would go to the family unnoticed.
  await box.fill('Only in May.');
  await expect(internal).toBeChecked();
});

test('an internal remark that arrives unheard leaves its box, and the next one is not internal by itself', async ({
  open,
}) => {
  const { page, enter, box, internal } = await atTheThread(open);
  await box.fill('They were away in May, too.');
  await internal.click();
  // The pattern covers all calls below requests/, not just the one that sends. Until mendLine
  // runs, the page cannot learn from the thread either that the remark has arrived.
  const mendLine = await breakLine(page, '**/requests/**');
  await button(page, 'Send').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await page.goBack();
  await mendLine();
  await enter();
  await expect(page.getByText('They were away in May, too.')).toBeVisible();
  await expect(box).toHaveValue('');
  await expect(internal).not.toBeChecked();
});

test('whoever writes on while an internal remark arrives writes internally, too', async ({ open }) => {
  const { page, enter, box, internal } = await atTheThread(open);
  await box.fill('They were away in May, too.');
  await internal.click();
  const answer = await holdBack(page, '**/comments');
  await button(page, 'Send').click();
  await page.goBack();
  await enter();
  await expect(box).toHaveValue('They were away in May, too.');
  await expect(internal).toBeChecked();
  await answer();
  await expect(box).toHaveValue('');
  // The delivered remark is cleared from the box, but the switch stays on while the principal is
  // still in the request. Only leaving and entering again turns it off.
  await expect(internal).toBeChecked();
  await page.goBack();
  await enter();
  await expect(internal).not.toBeChecked();
});

test('a late answer to an internal remark makes no question to the family internal', async ({ open }) => {
  const { page, enter, box, internal } = await atTheThread(open);
  await box.fill('They were away in May, too.');
  await internal.click();
  // Does nothing until the handler below swaps in the resolve of its promise. The handler lets the
  // school take the remark at once and keeps just the answer from the page, until answer() is
  // called.
  let answer = () => {};
  await page.route('**/comments', async route => {
    const response = await route.fetch();
    await new Promise<void>(resolve => (answer = resolve));
    await route.fulfill({ response });
  });
  // Waiting starts before the press, so the response cannot slip by unnoticed; it is awaited only
  // after answer() has let it go.
  const arrived = page.waitForResponse('**/comments');
  // The page's clock is moved by hand: 30 seconds before the press and 40 after it, so the remark
  // is 40 seconds old when the request is entered again.
  await page.clock.runFor('00:30');
  await button(page, 'Send').click();
  await page.goBack();
  await page.clock.runFor('00:40');
  await enter();
  await expect(page.getByText('They were away in May, too.')).toBeVisible();
  await expect(internal).not.toBeChecked();
  await box.fill('Was it the flu?');
  answer();
  await arrived;
  // Gives the page a second of its own time to act on the late answer. Without it the check below
  // could pass before anything had happened.
  await page.clock.runFor(1000);
  await expect(internal).not.toBeChecked();
});

test('a remark that never arrived is not told as sent because a colleague wrote the same words', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'principal', at: '/requests' });
  await page.getByRole('button', { name: /REQ-118/ }).click();
  await page.getByLabel('Add to the thread').fill('Any news?');
  // With loseCall the remark never reaches the school, unlike the broken line further up, where it
  // arrived and just the answer was missing.
  const mendLine = await breakLine(page, '**/requests/**', loseCall);
  await button(page, 'Send').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  const colleague = await school.as('school.admin');
  const { items } = await colleague.get('/requests/inbox');
  const { id } = items.find(({ reference }: { reference: string }) => reference === 'REQ-118');
  // Same words in the same thread, but from another person. A page that looked only for its text
  // among the comments would take this one for its own and drop the remark.
  await colleague.post(`/requests/${id}/comments`, { body: 'Any news?', internal: true });
  await mendLine();
  await aSecondLater(page);
  await button(page, 'Send').click();
  await expect(page.getByText('Sent', { exact: true })).toBeVisible();
  // Two comments are the colleague's and the principal's second try. One would mean that the
  // second press sent nothing.
  expect((await colleague.get(`/requests/${id}`)).comments).toHaveLength(2);
});

test('the letter that an approved request asks for is produced and printed', async ({ open, page }) => {
  await open({ as: 'hr.manager', at: '/requests' });
  await page.getByRole('tab', { name: 'Everything' }).click();
  await page.getByRole('button', { name: /REQ-122/ }).click();
  // The paper is asked for before the press that produces it; its heading is read once the number
  // has been issued.
  const paper = await paperOf(page);
  await button(page, 'Produce the letter').click();
  await expect(page.getByText(/^EMP-2026-\d+ issued$/)).toBeVisible();
  await expect(paper.getByRole('heading')).toHaveText('Letter of Employment');
});
