/*
 * Plays out conversations in the browser, above all what becomes of a message when the line fails
 * between the sending and its receipt. The page shows what one person sees, while `school.as` goes
 * straight to the API, to write as somebody else or to read what was really stored. Handlers on
 * the page's routes lose a call, lose its answer or hold it back until the test lets it go. The
 * page's clock is run forward by hand, so that what is read again at intervals comes without a
 * real wait. Routes must be in place before Send is pressed, and are taken off again where a later
 * attempt has to get through.
 */
import type { Page } from '@playwright/test';
import { idOf } from '../demo-school/data/ids';
import {
  aSecondLater,
  breakLine,
  button,
  expect,
  holdBack,
  loseAnswer,
  loseCall,
  test,
  type Journey,
} from './journey';

/**
 * With the id known beforehand, tests can open the conversation by its address and write to it
 * through the API without looking for it first.
 */
const ABOUT_THE_TEST = idOf('conversation', 1);
/** Its row in the list. */
const aboutTheTest = (page: Page) => page.getByRole('button', { name: 'Solomon and the mathematics test' });

/**
 * A locator searches anew whenever it is used, so these helpers also work before the element is
 * drawn and after a change of page.
 */
const messageBox = (page: Page) => page.getByRole('textbox', { name: 'Message' });
const sendButton = (page: Page) => page.getByRole('button', { name: 'Send' });

/** What stands in it, the newest last. */
async function said(school: Journey['school']): Promise<string[]> {
  // Asked of the API and not of the page, because a message on the screen does not prove that it
  // was stored, nor that it was stored once.
  const { messages } = await (await school.as('parent')).get(`/communication/threads/${ABOUT_THE_TEST}`);
  return messages.map(({ body }: { body: string }) => body);
}

test('a mother reads what is new and answers', async ({ open, school }) => {
  const page = await open({ as: 'parent', at: '/messages' });
  const row = aboutTheTest(page);
  await expect(row.getByLabel('Unread')).toBeVisible();
  await row.click();

  await expect(page.getByRole('heading', { name: 'Hiwot Tadesse' })).toBeVisible();
  await expect(page.getByText('in room 12').last()).toBeInViewport();
  await expect(sendButton(page)).toBeDisabled();
  // The spaces at both ends are there to be cut off: further down the stored body is compared
  // without them.
  await messageBox(page).fill('  He will be there.  ');
  // It is to be seen though the conversation cannot be read again.
  const mendLine = await breakLine(page, `**/threads/${ABOUT_THE_TEST}**`, route => route.continue());
  await sendButton(page).click();
  await expect(messageBox(page)).toHaveValue('');
  // Reading is still cut off here, so the new words cannot come from a fresh look at the
  // conversation. They have to come from the sending itself.
  await expect(page.getByText('He will be there.', { exact: true }).last()).toBeInViewport();
  await mendLine();

  const { messages } = await (await school.as('teacher')).get(`/communication/threads/${ABOUT_THE_TEST}`);
  expect(messages.at(-1).body).toBe('He will be there.');

  await page.goBack();
  await expect(row).toContainText('He will be there.');
  // The row must lose its mark without a reload, simply because the conversation was opened and
  // left.
  await expect(row.getByLabel('Unread')).toBeHidden();
});

test('what came since a conversation was last open counts as read once it has been seen', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'parent', at: '/messages' });
  const row = aboutTheTest(page);
  await row.click();
  await expect(page.getByText('in room 12').last()).toBeInViewport();
  await page.goBack();
  // The first visit has to be settled before the teacher writes, or the mark seen later could be
  // the old one.
  await expect(row.getByLabel('Unread')).toBeHidden();

  const body = 'The door is in the yard.';
  await (await school.as('teacher')).post(`/communication/threads/${ABOUT_THE_TEST}/messages`, { body });
  // A little over a minute passes and the page is then told that its visibility changed. This is
  // how the list gets to know of the new message without being loaded anew.
  await page.clock.runFor(61_000);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(row.getByLabel('Unread')).toBeVisible();
  await row.click();
  // The message has to be in view before going back, since it is being seen that makes it count as
  // read.
  await expect(page.getByText(body).last()).toBeInViewport();
  await page.goBack();
  await expect(row.getByLabel('Unread')).toBeHidden();
});

test('what is typed stays until the school has it', async ({ open, school, context }) => {
  const page = await open({ as: 'parent', at: `/messages/${ABOUT_THE_TEST}` });
  await messageBox(page).fill('Is the hall open?');

  // Offline, the sending fails outright. The words must stay in the box, together with a notice
  // that says why.
  await context.setOffline(true);
  await sendButton(page).click();
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();
  await expect(messageBox(page)).toHaveValue('Is the hall open?');
  await context.setOffline(false);

  const teacher = await school.as('teacher');
  await teacher.post(`/communication/threads/${ABOUT_THE_TEST}/messages`, {
    body: 'The door is in the yard.',
  });
  // Sixteen seconds are enough for the open conversation to be read again. The new message must
  // come in without touching the draft.
  await page.clock.runFor(16_000);
  await expect(page.getByText('The door is in the yard.')).toBeInViewport();
  await expect(messageBox(page)).toHaveValue('Is the hall open?');

  // The answer takes its time, and the mother writes on.
  const answer = await holdBack(page, '**/messages');
  // holdBack returns the function that lets the request go, so everything up to that call happens
  // while the first message is under way.
  await sendButton(page).click();
  await messageBox(page).fill('Is the hall open? Thank you');
  // There is text in the box, yet a second message may not set out before the first one has its
  // answer.
  await expect(sendButton(page)).toBeDisabled();
  await answer();
  // What was sent is taken off the front of the box: "Is the hall open? Thank you" loses "Is the
  // hall open?" and the space after it, and "Thank you" stays.
  await expect(messageBox(page)).toHaveValue('Thank you');
  await expect(page.getByText('Is the hall open?', { exact: true })).toBeInViewport();
});

test('an answer and a conversation whose receipt was lost are not sent twice', async ({ open, school }) => {
  const { account: father } = await school.as('guardian1');
  // The address brings the recipient and the first message, with %20 for each space. Only the
  // subject is left to fill in.
  const page = await open({ as: 'teacher', at: `/messages/new?to=${father.id}&text=Please%20call%20me.` });
  await page.route('**/communication/threads', loseAnswer);
  await page.getByRole('textbox', { name: 'Subject' }).fill('Friday');
  await sendButton(page).click();
  // Send was pressed once and its receipt was lost, but the page still has to arrive in the
  // conversation that was begun.
  await expect(page.getByRole('heading', { name: 'Alemu Chala' })).toBeVisible();

  await page.route('**/messages', loseAnswer);
  await messageBox(page).fill('After the lessons.');
  await sendButton(page).click();
  await expect(messageBox(page)).toHaveValue('');
  const teacher = await school.as('teacher');
  const { items } = await teacher.get('/communication/threads');
  // The first conversation with this subject goes into `begun` and any further one into `others`,
  // which must be empty if nothing was sent twice.
  const [begun, ...others] = items.filter(({ subject }: { subject: string }) => subject === 'Friday');
  expect(others).toEqual([]);
  const { messages } = await teacher.get(`/communication/threads/${begun.id}`);
  expect(messages.map(({ body }: { body: string }) => body)).toEqual([
    'Please call me.',
    'After the lessons.',
  ]);
});

test('an answer that is changed after its receipt was lost waits until the first one has been seen', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'parent', at: `/messages/${ABOUT_THE_TEST}` });
  const thread = `/communication/threads/${ABOUT_THE_TEST}`;
  await messageBox(page).fill('We come at four.');
  // With reading cut off as well, the page has no means of finding out that the first message was
  // stored. The pattern ends with the id, so it leaves the sending under /messages alone.
  await page.route(`**${thread}`, route => route.abort());
  // The answer is lost once. After that the handler is used up and later messages go through.
  await page.route(`**${thread}/messages`, loseAnswer, { times: 1 });
  await sendButton(page).click();
  await expect(page.getByRole('alert')).toBeVisible();
  await page.unroute(`**${thread}`);

  await messageBox(page).fill('We come at five.');
  // This press does not send the new words. It brings the first message into view and leaves "We
  // come at five." in the box, so the writer can see that four o'clock was already said.
  await sendButton(page).click();
  await expect(page.getByText('We come at four.', { exact: true })).toBeVisible();
  await expect(messageBox(page)).toHaveValue('We come at five.');
  await aSecondLater(page);
  await sendButton(page).click();
  await expect(messageBox(page)).toHaveValue('');
  // Both are stored, in the order they were written and without a repeat of the first.
  expect((await said(school)).slice(-2)).toEqual(['We come at four.', 'We come at five.']);
});

test('a message that was sent and never arrived stands in its box again, and in no other', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'parent', at: '/messages' });
  const row = aboutTheTest(page);
  const words =
    'Is the hall open? He comes from Gondar that morning, and we may be a quarter of an hour late.';
  await row.click();
  await messageBox(page).fill(words);
  // Letting go here means breaking off: the request waits until `fail` is called and is then
  // aborted, so the school never gets it.
  const fail = await holdBack(page, '**/messages', route => route.abort());
  await sendButton(page).click();
  // Nobody is asked whether to leave it behind: it is on its way.
  await page.goBack();
  await expect(row).toBeVisible();
  // The failure comes when the conversation has already been left, so the notice has to show on
  // the list.
  await fail();
  await expect(page.getByText('Not sent', { exact: true })).toBeVisible();
  await page.unroute('**/messages');

  // Another conversation is opened first, to see that the failed words belong to the one they were
  // written in and do not turn up elsewhere.
  await page.getByRole('button', { name: 'Bus 3 is late' }).click();
  await expect(messageBox(page)).toHaveValue('');
  await page.goBack();
  await row.click();
  await expect(messageBox(page)).toHaveValue(words);
  await sendButton(page).click();
  await expect(messageBox(page)).toHaveValue('');
  // Exactly one copy is stored, the one from the second sending.
  expect((await said(school)).filter(body => body === words)).toHaveLength(1);
});

/** Somebody is back in a conversation before what they have written there arrives. */
async function backBeforeItArrives(open: Journey['open']) {
  const page = await open({ as: 'parent', at: '/messages' });
  await aboutTheTest(page).click();
  await messageBox(page).fill('We come at four.');
  // Put in place before Send is pressed, otherwise the request could be through before it is
  // caught. It stays held until the caller runs `arrive`.
  const arrive = await holdBack(page, '**/messages');
  await sendButton(page).click();
  await page.goBack();
  await aboutTheTest(page).click();
  return { page, arrive };
}

test('a message that is sent again while it is on its way arrives once, without a warning', async ({
  open,
  school,
}) => {
  const { page, arrive } = await backBeforeItArrives(open);
  // Nothing is filled in before this press: the box has its words back, as the message has no
  // receipt yet.
  await sendButton(page).click();
  await arrive();
  await expect(messageBox(page)).toHaveValue('');
  await messageBox(page).fill('Thank you!');
  // The second one is through, too.
  await expect(sendButton(page)).toBeEnabled();
  // count looks once and does not wait, so it comes after the button is ready again, when a
  // warning would already be standing there.
  expect(await page.getByRole('alert').count()).toBe(0);
  // The message before the last must not begin with "We come", for that would be a second copy of
  // the same words.
  expect((await said(school)).slice(-2)).toEqual([expect.not.stringMatching(/^We come/), 'We come at four.']);
});

test('what is added to a message that is still on its way stays when that arrives', async ({ open }) => {
  const { page, arrive } = await backBeforeItArrives(open);
  await messageBox(page).fill('We come at four. Or at five.');
  await sendButton(page).click();
  await arrive();
  await expect(page.getByText(/^What you sent before has arrived/)).toBeVisible();
  // Here the whole text stays, not just the addition, unlike on a page that was never left. The
  // notice tells the writer that the first part has already arrived.
  await expect(messageBox(page)).toHaveValue('We come at four. Or at five.');
});

test('a new message that fails after its page was left stands in the next one', async ({ open, school }) => {
  const [teacher, colleague] = [await school.as('teacher'), await school.as('department.head')];
  // A conversation with the same subject is there beforehand, so that the subject alone does not
  // tell which one the teacher tried to begin.
  const older = { subject: 'Friday', body: 'Who is free?', participantIds: [teacher.account.id] };
  const { id } = await colleague.post('/communication/threads', older);
  const page = await open({ as: 'teacher', at: '/messages' });
  const begin = () => button(page, 'New message').first().click();
  await begin();
  await button(page, /^Berhanu Dereje/)
    .first()
    .click();
  await page.getByRole('textbox', { name: 'Subject' }).fill('Friday');
  await messageBox(page).fill('Shall we meet?');
  // Held first and lost only when `fail` is called, by which time the teacher is back on the list.
  const fail = await holdBack(page, '**/communication/threads', loseCall);
  await sendButton(page).click();
  await page.goBack();
  school.setNow(new Date('2026-11-24T09:25:00+03:00'));
  // The older "Friday" gets a new message just before the failure. It must not be taken for the
  // conversation that failed: "Not sent" still has to appear.
  await teacher.post(`/communication/threads/${id}/messages`, { body: 'Nobody?' });
  await fail();
  await expect(page.getByText('Not sent', { exact: true })).toBeVisible();
  await page.unroute('**/communication/threads');

  await begin();
  await expect(messageBox(page)).toHaveValue('Shall we meet?');
  // Neither recipient nor subject is given again, so the form must have brought them back along
  // with the words.
  await sendButton(page).click();
  await expect(page.getByRole('heading', { name: 'Berhanu Dereje' })).toBeVisible();
  const { items } = await teacher.get('/communication/threads');
  // One is the colleague's and one is the teacher's own. A third would mean that the failed
  // attempt had been stored after all.
  expect(items.filter(({ subject }: { subject: string }) => subject === 'Friday')).toHaveLength(2);
  await page.goBack();
  await begin();
  // Once the message is through, its draft is gone and the next form starts empty.
  await expect(messageBox(page)).toHaveValue('');
});

// The same loss is followed along two ways of reading the conversation again: by staying until the
// clock brings it, or by leaving and coming back.
for (const leaves of [false, true]) {
  test(`a message that arrives unheard leaves its box, and the next one is sent at once, ${leaves ? 'also after a look elsewhere' : 'on an open page'}`, async ({
    open,
    school,
  }) => {
    const page = await open({ as: 'parent', at: '/messages' });
    const row = aboutTheTest(page);
    await row.click();
    await messageBox(page).fill('We come at four.');
    // The braces stand for two endings, nothing and /messages, so both the reading and the sending
    // of this conversation are hit.
    const mendLine = await breakLine(page, `**/threads/${ABOUT_THE_TEST}{,/messages}`);
    await sendButton(page).click();
    if (leaves) await page.goBack();
    await expect(page.getByText('Can’t reach the school.')).toBeVisible();
    await mendLine();
    if (leaves) await row.click();
    else await page.clock.runFor(16_000);
    await expect(page.getByText('We come at four.', { exact: true }).last()).toBeInViewport();
    // Send was pressed once. Seeing its own words in the conversation is enough for the page to
    // empty the box.
    await expect(messageBox(page)).toHaveValue('');

    await messageBox(page).fill('Thank you!');
    await sendButton(page).click();
    await expect(messageBox(page)).toHaveValue('');
    // One press was enough for "Thank you!". The first message had been seen before the box was
    // changed, so there was nothing left to wait for.
    expect((await said(school)).slice(-2)).toEqual(['We come at four.', 'Thank you!']);
  });
}

test('what was written meanwhile shows at once', async ({ open, school }) => {
  const teacher = await school.as('teacher');
  const write = (body: string) => teacher.post(`/communication/threads/${ABOUT_THE_TEST}/messages`, { body });
  const page = await open({ as: 'parent', at: '/messages' });
  const row = aboutTheTest(page);
  await row.click();
  // The conversation has to be loaded once before it is left, so that on the second visit there is
  // an older state the page could wrongly keep showing.
  await expect(messageBox(page)).toBeVisible();
  await page.goBack();
  await write('The test is on Monday.');
  await row.click();
  await expect(page.getByText('The test is on Monday.').last()).toBeInViewport();

  // The list waits behind another tab while its badge goes on counting.
  await page.goBack();
  await page.getByRole('tab', { name: 'Today' }).click();
  await page.clock.runFor(61_000);
  // Written after the minute has run and with no further run of the clock, so the return to the
  // tab has to bring it.
  await write('Bring a ruler.');
  // The name is matched by its beginning, because a count may follow it, as in "Messages, 1".
  await page.getByRole('tab', { name: /^Messages/ }).click();
  await expect(row).toContainText('Bring a ruler.');
});

test('a long conversation opens at its end and returns there with a new message', async ({
  open,
  school,
}) => {
  const teacher = await school.as('teacher');
  const write = (body: string) => teacher.post(`/communication/threads/${ABOUT_THE_TEST}/messages`, { body });
  // Each message is awaited before the next is written, so their order follows their numbers and
  // 400 is the newest.
  for (let number = 1; number <= 400; number++) await write(`Exercise ${number} is done.`);

  const page = await open({ as: 'parent', at: `/messages/${ABOUT_THE_TEST}` });
  await expect(page.getByText('Exercise 400 is done.')).toBeInViewport();
  // Number 200 is not merely out of view but absent from the page: a long conversation is not
  // drawn in full when it opens.
  await expect(page.getByText('Exercise 200 is done.')).toHaveCount(0);

  // The wheel turns whatever lies under the mouse, so the mouse is first brought over the
  // messages.
  await page.getByText('Exercise 400 is done.').hover();
  await page.mouse.wheel(0, -1500);
  // The end must really be out of sight before the new message is written, or its coming into view
  // would show no return.
  await expect(page.getByText('Exercise 400 is done.')).not.toBeInViewport();
  await write('That was the last one.');
  await page.clock.runFor(16_000);
  await expect(page.getByText('That was the last one.')).toBeInViewport();
});

test('a closed conversation takes no answer', async ({ open }) => {
  const page = await open({ as: 'parent', at: `/messages/${idOf('conversation', 5)}` });
  await expect(page.getByText('This conversation has been closed.')).toBeVisible();
  // A box that is not drawn yet also counts as hidden, so this is asked after the notice has
  // appeared.
  await expect(messageBox(page)).toBeHidden();
});

test('a prepared message goes only to those who stay chosen', async ({ open, school }) => {
  const { account: father } = await school.as('guardian1');
  // The text holds signs that suffer if the address is decoded twice: "45%20 of" would lose its
  // %20 to a space, and the plus sign would become one too.
  const prepared = new URLSearchParams({ to: father.id, text: 'He has 45%20 of his marks & more + better' });
  const page = await open({ as: 'teacher', at: '/messages' });
  await expect(page.getByRole('heading', { name: 'Messages' })).toBeVisible();
  // The new address is built on the current one, so the list must already be open: /messages
  // becomes /messages/new with the prepared values behind it.
  await page.goto(`${page.url()}/new?${prepared}`);
  await expect(messageBox(page)).toHaveValue('He has 45%20 of his marks & more + better');

  const chip = page.getByRole('button', { name: 'Alemu Chala', exact: true });
  await chip.click();
  await expect(chip).toBeHidden();
  // More than a minute passes and the page is told of a change of visibility. The father is still
  // named in the address, but what is read again must not bring him back among the chosen.
  await page.clock.runFor(70_000);
  await page.evaluate(() => window.dispatchEvent(new Event('visibilitychange')));
  await sendButton(page).click();
  await expect(page.getByText('Choose who to write to.')).toBeVisible();

  // Small letters and a part of the second name are enough to find her, though the button is
  // labelled by her child.
  await page.getByPlaceholder('Search by name').fill('birtukan bek');
  await page.getByRole('button', { name: 'Mother of Solomon' }).click();
  await sendButton(page).click();
  await expect(page.getByText('Give it a subject of at least two letters.')).toBeVisible();
  await page.getByRole('textbox', { name: 'Subject' }).fill('Marks');
  // The form closes with the answer, however long the lists take that are read again.
  await page.route('**/correspondents', () => {});
  // The handler for the correspondents neither answers nor passes the request on, so that reading
  // stays open for good and the form has to close without it.
  await sendButton(page).click();

  // Thirty-six hexadecimal digits and dashes are the shape of a UUID, so /messages/new does not
  // pass for a conversation.
  await expect(page).toHaveURL(/\/messages\/[0-9a-f-]{36}$/);
  await expect(page.getByRole('heading', { name: 'Birtukan Bekele' })).toBeVisible();
  await page.goBack();
  // One step back leads to the list and not to the form, which would invite sending the same
  // message again.
  await expect(page).toHaveURL(/\/messages$/);
  const { items } = await (await school.as('parent')).get('/communication/threads');
  // The newest conversation comes first. That it is unread in the mother's own list shows that it
  // reached her.
  expect(items[0]).toMatchObject({ subject: 'Marks', isUnread: true });
});

test('an old conversation is found below the newest ones', async ({ open, school }) => {
  const teacher = await school.as('teacher');
  const { account: father } = await school.as('guardian1');
  // The list is fetched by the hundred, so 130 newer conversations push the one about the test
  // beyond the first hundred.
  for (let number = 1; number <= 130; number++) {
    await teacher.post('/communication/threads', {
      subject: `Homework ${number}`,
      body: 'Please sign it.',
      participantIds: [father.id],
    });
  }
  const page = await open({ as: 'teacher', at: '/messages' });
  const oldest = aboutTheTest(page);
  const showMore = page.getByRole('button', { name: 'Show more' });
  await page.getByPlaceholder('Search by name').fill('solomon');
  // The search looks through what has been loaded so far, which is why a conversation that does
  // exist is not found yet.
  await expect(page.getByText('No conversation matches.')).toBeVisible();

  // The wait begins before the click, because an answer that came in between would be missed.
  const nextHundred = page.waitForResponse('**/threads?take=100');
  await showMore.click();
  await nextHundred;
  // What lies beyond the hundred is asked for with a cursor. Only that request is broken off, and
  // the same button must work again afterwards.
  await page.route('**/threads?take=100&cursor=*', route => route.abort());
  await showMore.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await page.unroute('**/threads?take=100&cursor=*');
  await showMore.click();
  await oldest.click();
  await expect(messageBox(page)).toBeVisible();
  await page.clock.runFor(16_000);
  await page.goBack();
  await expect(oldest).toBeVisible();
  // After sixteen seconds in the conversation and a step back, the older rows are still there and
  // nothing remains to be loaded: the list has not shrunk to its first part.
  await expect(showMore).toBeHidden();
});

test('whoever has chosen a person sees where to write and to send, and need not wait for the answer', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: '/messages' });
  // A small telephone screen, where the list of people could easily push the message box and its
  // button out of sight.
  await page.setViewportSize({ width: 360, height: 640 });
  await button(page, 'New message').first().click();
  await button(page, /^Berhanu Dereje/)
    .first()
    .click();
  // A ratio of 1 asks for the whole button to be in view, where by default a sliver would do.
  await expect(sendButton(page)).toBeInViewport({ ratio: 1 });

  await page.getByRole('textbox', { name: 'Subject' }).fill('Friday');
  await messageBox(page).fill('Shall we meet?');
  const arrive = await holdBack(page, '**/communication/threads');
  await sendButton(page).click();
  await page.goBack();
  // The request is still held at this point, so the list has to open without waiting for the
  // answer.
  await expect(page.getByRole('heading', { name: 'Messages' })).toBeVisible();
  await arrive();
  // Once the answer is let through, the new conversation joins the list that is already open,
  // without a reload.
  await expect(page.getByRole('button', { name: 'Friday' })).toBeVisible();
  const { items } = await (await school.as('teacher')).get('/communication/threads');
  expect(items[0]).toMatchObject({ subject: 'Friday' });
});
