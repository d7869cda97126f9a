/*
 * Checks the home page of the staff: the day's lessons, the work that is waiting, the shortcuts
 * and the pupils to watch. Time in the page stands under the control of the tests, which move it
 * with page.clock and then tell the page that somebody has come back to it. Answers of the school
 * are replaced or cut off by routes, which have to be in place before the page asks. Taking a
 * route away again lets the demo school answer, and that shows whether the page really reads anew.
 */
import type { Page } from '@playwright/test';
import { answer, button, expect, inQuestion, test } from './journey';

const lesson = (page: Page, name: string | RegExp) => page.getByRole('listitem').filter({ hasText: name });

/** What the browser says when somebody returns to the app. */
const comeBack = (page: Page) =>
  page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })));

test.describe('a phone that is far away from the school', () => {
  // 09:20 at the school, three hours ahead of UTC, is 06:20 UTC and so 22:20 of the day before in
  // Los Angeles. The greeting goes by the phone, the lessons by the school.
  test.use({ timezoneId: 'America/Los_Angeles' });

  test('follows the lessons by the school’s clock', async ({ open }) => {
    const page = await open({ as: 'teacher' });
    // Twenty past nine at the school; for the phone it is still yesterday evening.
    await expect(page.getByText('Good evening')).toBeVisible();
    await expect(page.getByLabel('Lessons today, 4')).toBeVisible();
    const running = page.getByRole('listitem', { name: 'Now: Mathematics' });
    // The text of an item comes without gaps between its parts, hence the subject right behind the
    // time.
    await expect(running).toContainText('08:45–09:25Mathematics11A · Room 11');
    await expect(running).toHaveAttribute('aria-current', 'true');
    await expect(lesson(page, '9A')).toContainText('Next');

    // Five minutes from 09:20 lead to 09:25, the very end of the lesson. It has to count as over
    // at that minute, while 9A, which has not begun, stays the next one.
    await page.clock.runFor('05:00');
    await expect(running).toBeHidden();
    await expect(lesson(page, '11A')).toContainText('Done');
    await expect(lesson(page, '9A')).toContainText('Next');

    // The phone sleeps through the next lesson; it is right again the moment somebody looks.
    await page.clock.setSystemTime('2026-11-24T11:20:00+03:00');
    await comeBack(page);
    await expect(running).toContainText('12A');
    // A ratio of 1 asks for the whole row: the page has to bring the running lesson into view, not
    // merely mark it.
    await expect(running).toBeInViewport({ ratio: 1 });
  });
});

test('greets by the time of day, also when the page has been open since the morning', async ({ open }) => {
  const page = await open({ as: 'principal' });
  await expect(page.getByText('Good morning')).toBeVisible();
  // 09:20 and 2:41 make 12:01, just past noon. The timers do run here, and the greeting must
  // change without anybody touching the page.
  await page.clock.runFor('02:41:00');
  await expect(page.getByText('Good afternoon')).toBeVisible();
});

test('what was waiting is gone once it is done', async ({ open }) => {
  const page = await open({ as: 'teacher' });
  await expect(button(page, 'Waiting, 5')).toBeVisible();
  await button(page, /^Attendance of 9A/).tap();
  await button(page, 'Mark everyone present').tap();
  await button(page, 'Submit attendance').first().tap();
  await inQuestion(page, 'Submit attendance').click();
  await inQuestion(page, 'OK').click();
  // The home page was open underneath all the while, so its old number would still stand there
  // unless it read the work again.
  await page.goBack();
  await expect(button(page, 'Waiting, 4')).toBeVisible();
  await expect(button(page, /^Attendance of 9A/)).toBeHidden();
  // The other work must stay, which shows that one entry went and not the whole list.
  await expect(button(page, /^Marks to enter/)).toBeVisible();
});

test('what is decided on its own page no longer waits on the home', async ({ open }) => {
  const page = await open({ as: 'school.owner' });
  // The number at the end of the name is how many requests wait; the same pattern with 1 must fit
  // after one approval.
  await button(page, /^Leave requests.*2$/).tap();
  await button(page, 'Approve').first().tap();
  // The first press opens a question whose confirming button has the same name and comes last.
  await button(page, 'Approve').last().tap();
  await expect(page.getByText('Leave approved')).toBeVisible();
  await page.goBack();
  await expect(button(page, /^Leave requests.*1$/)).toBeVisible();
});

test('shows this morning’s work in an app that was left open yesterday', async ({ open, page }) => {
  await open({ as: 'teacher' });
  await expect(button(page, 'Waiting, 5')).toBeVisible();
  await answer(page, '/me/worklist', { items: [] });
  // A little over a minute passes, so that the return is reason enough to read again; a shorter
  // absence is not, as the next test shows.
  await page.clock.runFor('01:01');
  await comeBack(page);
  await expect(button(page, 'Waiting, 0')).toBeVisible();

  // A route is taken away by the same pattern it was set up with. From here the demo school
  // answers again, with five things waiting.
  await page.unroute('**/api/v1/me/worklist');
  // From about 09:21 this leads to 08:21 of the next day. No comeBack follows: the page has to
  // find out by itself that a new day has begun.
  await page.clock.fastForward('23:00:00');
  await expect(button(page, 'Waiting, 5')).toBeVisible();
});

test('is read again when somebody gets back to it, not for each glance at another app', async ({
  open,
  page,
}) => {
  await open({ as: 'teacher' });
  await expect(button(page, 'Waiting, 5')).toBeVisible();
  let readings = 0;
  // Set up after the first reading, so that it counts later ones alone. fallback() passes the call
  // on, and the page gets its usual answer.
  await page.route('**/me/worklist', route => {
    readings++;
    return route.fallback();
  });
  // Back after no time at all: this glance must not cause a reading.
  await comeBack(page);
  await page.getByRole('tab', { name: 'Messages' }).tap();
  await expect(page.getByText('Solomon and the mathematics test')).toBeVisible();
  await page.clock.runFor('01:01');
  // The messages are in front now. That they are read again proves that the page has noticed the
  // return, so the 0 below means that the hidden home held still.
  const threads = page.waitForResponse('**/communication/threads');
  await comeBack(page);
  await threads;
  expect(readings).toBe(0);

  await page.getByRole('tab', { name: 'Today' }).tap();
  // Reading was put off, not dropped: it happens once when the home is in front again.
  await expect.poll(() => readings).toBe(1);
});

test('shows the four most urgent things and leads to the others', async ({ open, page }) => {
  // Gives entries that differ in their name and urgency; each has a count of 2, and all lead to
  // the same results page.
  const item = (label: string, urgency: number, more = {}) => ({
    key: label,
    label,
    detail: null,
    count: 2,
    href: '/results?class=7',
    tone: 'neutral',
    urgency,
    ...more,
  });
  // Out of order on purpose. First and Second have the same urgency of 9 and must keep the order
  // in which they came; Fifth, with 0, is the one left out.
  const items = [item('Fifth', 0), item('Third', 3), item('First', 9), item('Fourth', 1), item('Second', 9)];
  await answer(page, '/me/worklist', { items });
  await open({ as: 'principal' });
  // Five entries of 2 each make 10: the number adds up the counts, including that of the entry not
  // shown. Waiting for it also matters because allInnerTexts reads at once, without waiting for
  // rows.
  await expect(button(page, 'Waiting, 10')).toBeVisible();
  const rows = page.getByRole('button', { name: /^(First|Second|Third|Fourth|Fifth)/ });
  expect(await rows.allInnerTexts()).toEqual(['First\n2', 'Second\n2', 'Third\n2', 'Fourth\n2']);
  await button(page, 'See all').first().tap();
  await expect(page).toHaveURL(/\/inbox$/);
  await page.goBack();
  await rows.first().tap();
  await expect(page).toHaveURL(/\/results\?class=7$/);
});

test.describe('offers what the person’s rights allow', () => {
  // Each row names a role, the rights taken from it and what the home may then offer. Without
  // gradebook:update the lessons go as well, although the right to the timetable is untouched.
  for (const [who, overrides, expected] of [
    ['teacher', {}, { attendance: true, marks: true, week: true }],
    ['teacher', { 'timetable:view': 'NONE' }, { attendance: true, marks: true, week: false }],
    ['teacher', { 'gradebook:update': 'NONE' }, { attendance: true, marks: false, week: false }],
    ['librarian', {}, { attendance: false, marks: false, week: false }],
  ] as const) {
    test(`${who} ${Object.keys(overrides)}`, async ({ open, page, school }) => {
      // The rights have to be changed before the page opens, since it decides by them what to
      // offer and what to ask for.
      Object.assign((await school.as(who)).account.permissionOverrides, overrides);
      const asked: string[] = [];
      // Listens before the page opens, so that the very first calls are in the list too.
      page.on('request', request => asked.push(new URL(request.url()).pathname));
      await open({ as: who });
      // A count of 0 would also be true of a page that is still empty, so the test first waits for
      // a heading that each of these people gets.
      await expect(page.getByRole('heading', { name: 'Your places' })).toBeVisible();
      await expect(button(page, /^Take attendance/)).toHaveCount(expected.attendance ? 1 : 0);
      await expect(button(page, /^Enter marks/)).toHaveCount(expected.marks ? 1 : 0);
      await expect(page.getByLabel(/^Lessons today/)).toHaveCount(expected.week ? 1 : 0);
      await expect(page.getByRole('heading', { name: 'Teaching today' })).toHaveCount(expected.week ? 1 : 0);
      // Hiding the lessons is not enough: who may not see them must not cause a call for the
      // timetable either.
      await expect.poll(() => asked.some(path => path.endsWith('/timetable'))).toBe(expected.week);
    });
  }
});

test.describe('a day without lessons', () => {
  // A Saturday at the school.
  test.use({ now: '2026-11-28T09:20:00+03:00' });

  test('says so, and why', async ({ open, page }) => {
    await open({ as: 'teacher' });
    await expect(page.getByText('No lessons on your timetable today.')).toBeVisible();
    await expect(page.getByLabel('Lessons today, 0')).toBeVisible();

    // An empty timetable is something else than a free day, and the page must say which of the two
    // it is.
    await answer(page, '/timetable?*', { items: [] });
    await page.reload();
    await expect(page.getByText('No published timetable for you yet.')).toBeVisible();

    await page.route('**/api/v1/{timetable,me/worklist}*', route => route.abort());
    await page.reload();
    // The page's own timers need time to pass before it gives up on the calls, and time passes
    // here when the test says so.
    await page.clock.runFor(10_000);
    await expect(page.getByText('Can’t reach the school.')).toHaveCount(2);
    // What could not be read is shown as a dash; a 0 would claim that nothing is waiting.
    await expect(button(page, 'Waiting, —')).toBeVisible();
    await expect(page.getByLabel('Lessons today, —')).toBeVisible();
  });
});

test('keeps the lessons and the work in view when the school can no longer be reached', async ({
  open,
  page,
}) => {
  await open({ as: 'teacher' });
  // The lessons must have arrived before the line is cut, or there would be nothing to keep.
  await expect(lesson(page, '9A')).toBeVisible();
  await page.route('**/api/v1/**', route => route.abort());
  // Two minutes away make the page read again on return. Both readings fail and say so, but what
  // was read before stays on view below the message.
  await page.clock.runFor('02:00');
  await comeBack(page);
  await expect(page.getByText('Can’t reach the school.')).toHaveCount(2);
  await expect(lesson(page, '9A')).toBeVisible();
  await expect(button(page, /^Attendance of 9A/)).toBeVisible();
  await expect(button(page, 'Waiting, 5')).toBeVisible();
});

test.describe('pupils to watch', () => {
  const NAME = 'Henok Yohannes Yared';
  const subject = (page: Page) => page.getByPlaceholder('Subject', { exact: true });
  const message = (page: Page) => page.getByPlaceholder('Message', { exact: true });

  test('a teacher writes about them and deals with them', async ({ open, school }) => {
    const page = await open({ as: 'teacher' });
    await expect(page.getByRole('heading', { name: 'Students you teach to watch' })).toBeVisible();
    await expect(page.getByText('Mathematics 51% in Term 1 · Absent 6 of 48 days').first()).toBeVisible();
    // Six at a time are shown, though the list can be longer: dealing with one further down leaves
    // six again, as the next moves up.
    await expect(button(page, 'Dealt with')).toHaveCount(6);

    await button(page, 'Ask the counsellor to meet').first().tap();
    await expect(subject(page)).toHaveValue(`Meeting about ${NAME}`);
    // The same reasons that stand on the page with a dot between them become sentences here, each
    // closed by a full stop.
    await expect(message(page)).toHaveValue(
      `Could we meet about ${NAME}? Mathematics 51% in Term 1. Absent 6 of 48 days.`,
    );
    // The name comes from the counsellor's account, so this checks that the message is addressed
    // to that person.
    const counsellor = (await school.as('counselor')).account.displayName;
    await expect(button(page, counsellor)).toBeVisible();
    await page.goBack();

    await button(page, 'Message the parent').first().tap();
    await expect(subject(page)).toHaveValue('About Henok');
    await page.goBack();

    // When the school does not hear of it, the pupil has to stay on the list, and the same button
    // must work once the line is back.
    await page.route('**/handled', route => route.abort());
    await button(page, 'Dealt with').first().tap();
    await expect(page.getByText('Can’t reach the school.')).toBeVisible();
    await expect(button(page, NAME)).toBeVisible();
    await page.unroute('**/handled');
    await button(page, 'Dealt with').first().tap();
    await expect(button(page, NAME)).toBeHidden();
    await expect(button(page, 'Dealt with')).toHaveCount(6);
  });

  test('every sign in the reasons reaches the message', async ({ open, page }) => {
    const pupil = { id: '1', studentId: '2', name: 'Saron', studentNumber: 'SEL-0042', level: 'HIGH' };
    // Signs that change on the way through an address: a bare + can become a blank, & would cut
    // the text off, and %25 would shrink to % if decoded once too often. The empty reason must
    // leave no stray full stop.
    const reasons = [{ text: '3 + 2 days & 100%25 late' }, { text: '' }, { text: 'No books' }];
    await answer(page, '/insight/at-risk', {
      items: [
        { ...pupil, reasons },
        { ...pupil, id: '2', reasons: [] },
      ],
      scope: 'school',
      mayRefresh: false,
      counsellorUserId: '3',
    });
    await open({ as: 'principal' });
    await expect(button(page, 'Saron').first()).toContainText('SEL-0042');
    await expect(button(page, 'Message the parent')).toHaveCount(0);
    await button(page, 'Ask the counsellor to meet').first().tap();
    await expect(message(page)).toHaveValue('Could we meet about Saron? 3 + 2 days & 100%25 late. No books.');
    await page.goBack();
    // The second entry has no reasons at all; its message ends with the question, without a blank
    // behind it.
    await button(page, 'Ask the counsellor to meet').last().tap();
    await expect(message(page)).toHaveValue('Could we meet about Saron?');
  });

  test('the principal has them worked out again', async ({ open, page }) => {
    await answer(page, '/insight/at-risk', { items: [], scope: 'school', mayRefresh: true });
    await open({ as: 'principal' });
    await expect(page.getByText('Nobody on the list.')).toBeVisible();
    // Taken away before the press, so that the list read after the check is that of the demo
    // school. 34 are found, of whom six are shown.
    await page.unroute('**/api/v1/insight/at-risk');
    await button(page, 'Check now').tap();
    await expect(page.getByText('Checked 600 students: 34 to watch')).toBeVisible();
    await expect(button(page, 'Dealt with')).toHaveCount(6);
  });
});
