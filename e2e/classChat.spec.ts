/*
 * Plays the class chat as a pupil in four tests and as a parent in one. In the pupil's tests an
 * answer, a message or a look at the room goes astray, and the page has to show neither too little
 * nor too much. They then read the room through said, which asks the school apart from the page,
 * so that a message doubled, lost or put into the wrong room comes to light.
 */
import type { Page } from '@playwright/test';
import type { DemoSchool } from '../demo-school/school';
import { breakLine, button, expect, hold, holdBack, loseCall, test } from './journey';

// He has a class, a grade with a second class, and the class of last year.
const PUPIL = 'sel-0231';

/**
 * The list of rooms gives the id, and the id gives the messages. If a pupil has several rooms of a
 * kind, the first one listed is read; if there is none, the test fails at roomId.
 */
const said = async (school: DemoSchool, kind: string) => {
  const pupil = await school.as(PUPIL);
  const { items: rooms } = await pupil.get('/communication/class-chat');
  const room = rooms.find((each: { kind: string }) => each.kind === kind);
  return (await pupil.get(`/communication/class-chat/${room.roomId}`)).items;
};

/**
 * Holding a message brings up what can be done with it, such as "Reply" or a reaction. The text
 * must match exactly, or a longer text that contains it would match too.
 */
const holdText = (page: Page, text: string) => hold(page.getByText(text, { exact: true }));

test('a pupil answers and reacts, and what is typed meanwhile stays', async ({ open, school }) => {
  const page = await open({ as: PUPIL, at: '/portal/me/chat' });
  await holdText(page, 'Thank you both!');
  await button(page, 'React 🎉').click();
  await expect(button(page, '🎉 1')).toBeVisible();
  await holdText(page, 'Who comes along after the last lesson?');
  await button(page, 'Reply').click();
  await expect(page.getByText(/^Replying to/)).toBeVisible();

  const box = page.getByLabel('Say something to the class');
  await expect(box).toBeFocused();
  // The spaces around the words are there on purpose: the message is stored and shown without
  // them.
  await box.fill(' I do! ');
  // The answer is lost on the way, and the pupil writes on.
  await page.route('**/class-chat/*', async route => {
    if (route.request().method() !== 'POST') return route.continue();
    // The order is the point. fetch gives the message to the school, the typing falls while the
    // page still waits, and only then does abort tell the page that the call failed.
    await route.fetch();
    await box.pressSequentially('Wait for me.');
    return route.abort();
  });
  await button(page, 'Send').click();
  await expect(page.getByText('I do!', { exact: true })).toBeVisible();
  // Just the later words may be left. The sent ones must be gone from the box, and clearing it
  // must not take the new ones along.
  await expect(box).toHaveValue('Wait for me.');
  await expect(page.getByText(/^Replying to/)).toBeHidden();
  const messages = await said(school, 'CLASS');
  // Matching against an array also compares its length, so a second copy of the message would fail
  // here.
  expect(messages.filter(({ isMine }: { isMine: boolean }) => isMine)).toMatchObject([
    { body: 'I do!', replyTo: { body: 'Who comes along after the last lesson?' } },
  ]);
});

test('a message goes to the room that is open, and last year’s room is only read', async ({
  open,
  school,
}) => {
  const page = await open({ as: PUPIL, at: '/portal/me/chat' });
  await holdText(page, 'Who comes along after the last lesson?');
  // This reply is begun in the class and left unfinished. It must not follow the pupil into the
  // other room, which is why replyTo has to be null further down.
  await button(page, 'Reply').click();
  await page.getByRole('tab', { name: 'My grade' }).click();
  await expect(page.getByText('Nothing said yet')).toBeVisible();
  const box = page.getByLabel('Say something to your grade');
  await box.fill('Hello, 4B!');
  // It is to be seen though the room cannot be read again.
  const mendLine = await breakLine(page, '**/class-chat/*', route => route.continue());
  await button(page, 'Send').click();
  await expect(box).toHaveValue('');
  await expect(page.getByText('Hello, 4B!', { exact: true })).toBeVisible();
  // Until then the school would not know which message is answered.
  await holdText(page, 'Hello, 4B!');
  await expect(button(page, 'Reply')).toBeHidden();
  await mendLine();
  expect(await said(school, 'GRADE')).toMatchObject([{ body: 'Hello, 4B!', replyTo: null }]);

  await page.getByRole('tab', { name: 'My class' }).click();
  await button(page, 'Which year: 4A · 2019 E.C.').click();
  await button(page, /^3A/).click();
  await expect(page.getByText(/is over, so this room is closed/)).toBeVisible();
  // The closed room has no box to write in at all, not merely a disabled button.
  await expect(page.getByRole('textbox')).toBeHidden();
});

test('a message whose answer was lost is not said twice after a look into another room', async ({
  open,
  page,
  school,
}) => {
  // Laid before the page opens, so that even the first reading of the room is kept waiting.
  const read = await holdBack(page, '**/class-chat/*');
  await open({ as: PUPIL, at: '/portal/me/chat' });
  const box = page.getByLabel('Say something to the class');
  await box.fill('Who has the ball?');
  // It would stay in the box, for nobody knows yet what was said before.
  await expect(button(page, 'Send')).toBeDisabled();
  await read();
  await holdText(page, 'Who comes along after the last lesson?');
  await button(page, 'Reply').click();
  // No handler is passed here, unlike in the test before. The message gets to the school, but the
  // page can neither hear of it nor look it up.
  const mendLine = await breakLine(page, '**/class-chat/*');
  await button(page, 'Send').click();
  await expect(page.getByText(/Can’t reach the school/).first()).toBeVisible();
  await mendLine();
  // Going to another room and back makes the page read the class again, and there it finds its own
  // message.
  await page.getByRole('tab', { name: 'My grade' }).click();
  await page.getByRole('tab', { name: 'My class' }).click();
  // It is there to be seen, and no longer waits to be sent.
  await expect(page.getByText('Who has the ball?', { exact: true })).toBeVisible();
  await expect(box).toHaveValue('');
  // Nor does the next one answer what this has answered.
  await expect(page.getByText(/^Replying to/)).toBeHidden();
  const messages = await said(school, 'CLASS');
  // Exactly one: sending it again on the return would have made two.
  expect(messages.filter(({ isMine }: { isMine: boolean }) => isMine)).toHaveLength(1);
});

test('a message that never arrived stands in the box of its room again', async ({ open, school }) => {
  const page = await open({ as: PUPIL, at: '/portal/me' });
  // The chat is entered twice, since the pupil leaves it while the message is still on its way.
  const enter = () =>
    button(page, /^Class chat/)
      .first()
      .click();
  await enter();
  await page.getByRole('tab', { name: 'My grade' }).click();
  await page.getByRole('textbox').fill('Hello, 4B!');
  // Here the call itself is lost, not just its answer, so the school never gets the message. It
  // fails only once fail() is called, after the pupil has left the chat.
  const fail = await holdBack(page, '**/class-chat/*', loseCall);
  await button(page, 'Send').click();
  await page.goBack();
  await fail();
  await expect(page.getByText('Not sent')).toBeVisible();
  await page.unroute('**/class-chat/*');

  await enter();
  // The chat opens on the class again. The unsent words belong to the grade and must not turn up
  // in this box.
  await expect(page.getByLabel('Say something to the class')).toHaveValue('');
  await page.getByRole('tab', { name: 'My grade' }).click();
  await expect(page.getByRole('textbox')).toHaveValue('Hello, 4B!');
  await button(page, 'Send').click();
  await expect(page.getByRole('textbox')).toHaveValue('');
  expect(await said(school, 'GRADE')).toMatchObject([{ body: 'Hello, 4B!' }]);
  expect(await said(school, 'CLASS')).not.toContainEqual(expect.objectContaining({ body: 'Hello, 4B!' }));
});

test('a parent reads the class of the child whose page led there', async ({ open, school }) => {
  const { children } = await (await school.as('parent')).get('/portal/children');
  // The third child is taken, so a page that simply showed the first one would not pass unless
  // that child were in 9A as well.
  const page = await open({ as: 'parent', at: `/portal/${children[2].id}/chat` });
  await expect(page.getByRole('button', { name: /9A · 2019 E\.C\.$/ })).toBeVisible();
});
