/*
 * Drives the operator's email page through writing, saving, sending, scheduling and stopping
 * broadcasts, and through the list of subscribers and the sending limits. Requests are held, cut
 * off or robbed of their answers at chosen moments, to show that a broadcast goes out once and
 * with the text that was on the screen. What the page claims is then compared with what the demo
 * school holds, read over the API by a second session of the same account. That session also plays
 * the colleague who changes things behind the page's back.
 */
import type { Page, Route } from '@playwright/test';
import { idOf } from '../demo-school/data/ids';
import { aSecondLater, breakLine, button, expect, loseAnswer, test } from './journey';

const as = 'platform.super.admin';
const at = '/platform/email';

const write = async (page: Page, subject: string, message: string) => {
  await page.getByLabel('Subject').fill(subject);
  await page.getByLabel('Message').fill(message);
};

test('what goes out is what was on the screen, once, though a save was still running and answers were lost', async ({
  open,
  school,
}) => {
  const page = await open({ as, at });
  await button(page, 'New broadcast').click();
  await button(page, 'Newsletter').click();
  await write(page, 'Sports day', 'It is on Friday.');
  const held: Route[] = [];
  // Only the POST that creates the draft is kept waiting; the GET for the list uses the same
  // address and has to go through.
  await page.route('**/platform/email/broadcasts', route =>
    route.request().method() === 'POST' ? void held.push(route) : route.continue(),
  );
  await button(page, 'Save draft').click();
  // Waits until the save is really under way, so the new text below is certain to be typed while
  // it runs.
  await expect.poll(() => held.length).toBe(1);
  await page.getByLabel('Message').fill('It rains: it is on Monday.');
  await button(page, 'Send…').click();
  await page.route('**/send', loseAnswer);
  await button(page, 'Send to 30').click();
  // The first save is let go only after Send was pressed, and its answer is lost as well, so the
  // page has to find out by itself that the draft exists.
  await loseAnswer(held[0]);

  await expect(page.getByText('Sending has started')).toBeVisible();
  await expect(page.getByLabel('Message')).toBeHidden();
  const operator = await school.as(as);
  const sent = (await operator.get('/platform/email/broadcasts')).filter(
    ({ subject }: { subject: { en: string } }) => subject.en === 'Sports day',
  );
  // An array must match in length too, so a second broadcast left behind by the lost answers would
  // fail here. The text is the one typed after the save had begun.
  expect(sent).toMatchObject([{ body: { en: 'It rains: it is on Monday.' }, status: 'SENDING' }]);

  await button(page, /^Sports day/).click();
  await button(page, 'Stop sending').click();
  await button(page, 'Stop').click();
  await expect(page.getByText('Stopped. Nobody else will be sent it.')).toBeVisible();
  await expect(button(page, 'Stop sending')).toBeHidden();
  await button(page, 'Skipped').click();
  await expect(page.getByText('Skipped', { exact: true }).nth(1)).toBeVisible();
});

test('a broadcast that was created unheard goes out as it was written since, and a second press finds it sent', async ({
  open,
  school,
}) => {
  const page = await open({ as, at });
  await button(page, 'New broadcast').click();
  await button(page, 'Newsletter').click();
  await write(page, 'Sports day', 'It is on Friday.');
  // Breaks the line for the request that creates the draft, and gives back the function that mends
  // it. The page is left not knowing whether its draft was created.
  const mendLine = await breakLine(page, '**/platform/email/broadcasts');
  await button(page, 'Save draft').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  await button(page, 'School leaders').click();
  await page.getByRole('tab', { name: 'አማ' }).click();
  await page.getByLabel('Message').fill('ሰኞ ነው');

  await button(page, 'Send…').click();
  // Changes to the broadcast go through, but reading it back fails. With the answer to the sending
  // lost as well, the first press cannot learn whether the broadcast went out.
  await page.route('**/platform/email/broadcasts/*', route =>
    route.request().method() === 'GET' ? route.abort() : route.continue(),
  );
  await page.route('**/send', loseAnswer);
  // Listened for before the press, since the request could fail before a later listener is in
  // place.
  const isLookedUp = page.waitForEvent('requestfailed', request => request.method() === 'GET');
  await button(page, /^Send to/).click();
  await isLookedUp;
  // Takes away the broken routes so that the second press gets its answers; errors from handlers
  // that are still running are ignored.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await button(page, /^Send to/).click();
  await expect(page.getByText('Sending has started')).toBeVisible();
  const broadcasts = await (await school.as(as)).get('/platform/email/broadcasts');
  // One broadcast is left, and it carries the second audience and the Amharic text, both added
  // after the save that nobody heard back from.
  expect(
    broadcasts.filter(({ subject }: { subject: { en: string } }) => subject.en === 'Sports day'),
  ).toMatchObject([
    {
      status: 'SENDING',
      audience: ['NEWSLETTER', 'SCHOOL_LEADERS'],
      body: { en: 'It is on Friday.', am: 'ሰኞ ነው' },
    },
  ]);
});

test('one’s own broadcast passes for nobody else’s, however the server keeps it', async ({ open }) => {
  const page = await open({ as, at });
  await button(page, 'New broadcast').click();
  await page.getByRole('tab', { name: 'አማ' }).click();
  await page.getByLabel('Subject').fill('የስፖርት ቀን');
  await page.getByRole('tab', { name: 'EN', exact: true }).click();
  // The trailing spaces, and a subject written in Amharic before the English one, give the server
  // room to keep the draft in another form than it was typed. The second save below must still not
  // be taken for a clash with somebody else's change.
  await write(page, 'Sports day ', 'It is on Friday. ');
  await button(page, 'Save draft').click();
  await expect(button(page, 'Saved')).toBeDisabled();
  await page.getByLabel('Message').fill('It is on Monday.');
  await aSecondLater(page);
  await button(page, 'Save draft').click();
  await expect(button(page, 'Saved')).toBeDisabled();
});

test('what is half-written is not lost: not by closing, not by an article, not by unscheduling', async ({
  open,
  school,
}) => {
  const page = await open({ as, at });
  await button(page, /^Training before/).click();
  await page.getByRole('tab', { name: 'አማ' }).click();
  await write(page, 'ስልጠና', 'ሰላም');
  await button(page, 'Close').click();
  // Closing with unsaved text asks first, and Cancel stays in the editor. The Amharic text is
  // still unsaved when the broadcast is unscheduled, and must outlive that too.
  await button(page, 'Cancel').click();
  await button(page, 'Unschedule').click();
  await expect(page.getByText('Back to a draft')).toBeVisible();
  await expect(button(page, 'Unschedule')).toBeHidden();

  await button(page, /^Start from a news article/).click();
  await button(page, 'Tana Primary School joins').click();
  // Starting from an article would replace the text, so that asks as well; after Cancel the
  // subject is still the one typed.
  await button(page, 'Cancel').click();
  await expect(page.getByLabel('Subject')).toHaveValue('ስልጠና');
  await button(page, 'Preview').click();
  await expect(page.frameLocator('iframe').getByText('ሰላም')).toBeVisible();
  // The preview lies over the editor and both have a Close; the later one in the page belongs to
  // the preview.
  await button(page, 'Close').last().click();
  // The list is slow to come anew, and the broadcast is opened from it again.
  await page.route('**/platform/email/broadcasts', () => {});
  // The blocked pattern ends at the list's own address, so a save to the address of a single
  // broadcast still gets through. When the draft is opened again, its text cannot have come from a
  // fresh list.
  await button(page, 'Save draft').click();
  await expect(button(page, 'Saved')).toBeDisabled();
  await button(page, 'Close').click();
  await button(page, /^Training before/).click();
  await page.getByRole('tab', { name: 'አማ' }).click();
  await expect(page.getByLabel('Subject')).toHaveValue('ስልጠና');
  await page.unroute('**/platform/email/broadcasts');
  const id = idOf('broadcast', 'Training before the new year');
  expect(await (await school.as(as)).get(`/platform/email/broadcasts/${id}`)).toMatchObject({
    status: 'DRAFT',
    subject: { en: 'Training before the new year', am: 'ስልጠና' },
  });

  await button(page, 'Send…').click();
  await page.getByRole('tab', { name: 'Later' }).click();
  // A date with slashes keeps Schedule disabled. Written with the year first it is taken, even
  // with a one-digit hour: 2026-12-05 9:00 is shown as 5 Dec 2026, 09:00.
  await page.getByLabel('Send at').fill('05/12/2026 09:00');
  await expect(button(page, 'Schedule')).toBeDisabled();
  await page.getByLabel('Send at').fill('2026-12-05 9:00');
  await button(page, 'Schedule').click();
  await expect(page.getByText('5 Dec 2026, 09:00')).toBeVisible();
});

test('readers are found, added and taken off', async ({ open, school }) => {
  const page = await open({ as, at });
  await page.getByRole('tab', { name: 'Subscribers' }).click();
  await button(page, 'More').click();
  await expect(page.getByText('Page 2 of 2')).toBeVisible();
  await page.getByLabel('Find an address or name').fill('yared');
  await expect(page.getByText('1 in all')).toBeVisible();
  await button(page, /^yared/).click();
  await button(page, 'Mark as subscribed').click();
  await expect(page.getByText('Subscribed again')).toBeVisible();

  await button(page, 'Add').click();
  await page.getByLabel('Addresses').fill('Marta Dereje <marta@mail.example>, eleni@mail.example');
  await button(page, 'Add').last().click();
  // Two addresses give three counts, so they overlap: whoever is asked to confirm is also counted
  // as added or as already there.
  await expect(page.getByText('1 added · 1 already there · 1 asked to confirm')).toBeVisible();
  await page.getByLabel('Find an address or name').fill('marta');
  await button(page, /^marta/).click();
  await button(page, 'Remove from the list').click();
  await button(page, 'Remove').click();
  await expect(page.getByText('Nobody matches')).toBeVisible();

  await page.getByRole('tab', { name: 'Sending' }).click();
  // The limit is typed but not saved, and has to survive the change to another tab and back.
  await page.getByLabel('Broadcast emails a day').fill('300');
  await page.getByRole('tab', { name: 'Broadcasts' }).click();
  const colleague = await school.as(as);
  const settings = '/platform/email/settings';
  // The colleague sends back the settings as they stand with only perMinute changed. The save from
  // the page must then bring its 300 without undoing that 5.
  await colleague.put(settings, { ...(await colleague.get(settings)), perMinute: 5 });
  await page.getByRole('tab', { name: 'Sending' }).click();
  await button(page, 'Save').click();
  await expect(page.getByText('Saved')).toBeVisible();
  expect(await colleague.get(settings)).toMatchObject({ dailyLimit: 300, perMinute: 5 });
});

test('what a colleague has made of a draft meanwhile does not go out unseen', async ({ open, school }) => {
  const path = `/platform/email/broadcasts/${idOf('broadcast', 'Training before the new year')}`;
  const colleague = await school.as(as);
  // Kept from before the colleague's change, to compare with what is sent in the end.
  const { subject, body, audience } = await colleague.get(path);
  const page = await open({ as, at });
  await button(page, /^Training before/).click();
  await expect(page.getByLabel('Subject')).toHaveValue(subject.en);
  await colleague.patch(path, { subject: { en: 'To everybody' }, body, audience: ['NEWSLETTER'] });

  await button(page, 'Send…').click();
  await button(page, /^Send to/).click();
  // The first press sends nothing but the warning to the screen. The second is a decision made
  // knowingly: the operator's subject and audience replace the colleague's 'To everybody', and
  // that is what goes out.
  await expect(page.getByText('Somebody else has changed this meanwhile.')).toBeVisible();
  await aSecondLater(page);
  await button(page, /^Send to/).click();
  await expect(page.getByText('Sending has started')).toBeVisible();
  expect(await colleague.get(path)).toMatchObject({ subject, audience, status: 'SENDING' });
});
