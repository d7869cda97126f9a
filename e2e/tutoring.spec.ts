/*
 * Walks through tutoring lessons in a browser, from a mother's request over payment and marking to
 * messages and moved hours. The steps go through the page, and where the page alone can't prove
 * the outcome, the school is asked directly through a signed-in person. Requests are held back,
 * aborted or robbed of their answer before the press they belong to, since a route set later would
 * miss it. Opening the app as somebody else goes on in the same page, so locators made earlier
 * serve for the second person as well.
 */
import { idOf } from '../demo-school/data/ids';
import { breakLine, button, chooseFiles, expect, holdBack, loseAnswer, test } from './journey';

/** Of the demo family: one in the middle of its first month, one whose tutor has just accepted. */
const [RUNNING, ACCEPTED] = [idOf('tutoring', 1), idOf('tutoring', 2)];

// The sum follows from the choices: 3 lessons a week for four weeks are 12, and 12 × 375 birr are
// 4,500. The mother fills in an address, so the null which the tutor reads further down is
// something withheld, not something left empty.
test('a mother finds a tutor and asks for lessons, and the tutor sees no address yet', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'parent', at: '/tutoring' });
  await page.getByRole('button', { name: 'Subject' }).click();
  await button(page, 'Physics').click();
  await expect(page.getByText('2 tutors')).toBeVisible();
  await page.getByRole('button', { name: /^Kaleb G\./ }).click();
  await button(page, 'Request this tutor').click();
  await button(page, '3').click();
  await button(page, '90 minutes').click();
  await expect(page.getByText('375 birr a lesson')).toBeVisible();
  await expect(page.getByText('About 4,500 birr for four weeks, 12 lessons')).toBeVisible();
  // Lesson 2 alone is changed; the others keep the 17:00 they begin with, as the schedule at the
  // end shows. "5 pm" has to be refused with a hint at the form wanted, and the rest of the form
  // has to survive for the second press.
  await page.getByLabel('Lesson 2').fill('5 pm');
  await page.getByLabel('Where the lessons happen').fill('Bole, the green gate');
  await button(page, 'Send request').click();
  await expect(page.getByText('Enter the time of each lesson like 17:00.')).toBeVisible();
  await page.getByLabel('Lesson 2').fill('16:30');
  // The school takes the request, but its answer never arrives.
  await page.route('**/api/v1/tutoring/bookings', loseAnswer);
  await button(page, 'Send request').click();
  // With the answer lost, the page has to find out by itself that the request was taken. An error
  // here, or a form still waiting, would tempt her to ask twice.
  await expect(page.getByText('Vorl Rured is checking the match. This usually takes a day.')).toBeVisible();
  await expect(page.getByText('Messages open once Vorl approves the request.')).toBeVisible();

  // The new request is taken as the first of the tutor's bookings, so this relies on the list
  // beginning with it.
  const [{ id }] = await (await school.as('tutor')).get('/tutoring/bookings');
  expect(await (await school.as('tutor')).get(`/tutoring/bookings/${id}`)).toMatchObject({
    address: null,
    lessonMinutes: 90,
    schedule: [
      { day: 'MON', time: '17:00' },
      { day: 'THU', time: '16:30' },
      { day: 'FRI', time: '17:00' },
    ],
  });
});

// Begins with the mother and ends with the team, on the same booking: what she sends as a
// transaction number and a photo is what they see and confirm.
test('a payment waits for its receipt, and the team finds the money', async ({ open, school }) => {
  const page = await open({ as: 'parent', at: `/tutoring/bookings/${ACCEPTED}` });
  await page.getByLabel('Transaction number').fill('CKL4X8');
  // The upload is stopped before the file is chosen and goes on when arrive is called. In between,
  // the payment must not be sendable, or it would go out without its receipt.
  const arrive = await holdBack(page, '**/api/v1/files');
  await chooseFiles(button(page, 'Add a receipt photo'), { 'receipt.png': 'receipt' });
  await expect(button(page, 'I have paid')).toBeDisabled();
  await arrive();
  await expect(button(page, 'Photo of the receipt')).toBeVisible();
  await button(page, 'I have paid').click();
  await expect(page.getByText('Being checked')).toBeVisible();

  await open({ as: 'platform.super.admin', at: `/platform/tutoring/bookings/${ACCEPTED}` });
  await expect(page.getByText('telebirr CKL4X8')).toBeVisible();
  await button(page, 'Money arrived').click();
  await expect(page.getByText('Lessons under way')).toBeVisible();
  const booking = await (
    await school.as('platform.super.admin')
  ).get(`/platform/tutoring/bookings/${ACCEPTED}`);
  // Receipts are kept by the id of the package they pay for. One key, equal to the first package's
  // id, shows that the photo was filed under the right month.
  expect(Object.keys(booking.receipts)).toEqual([booking.packages[0].id]);
  expect(booking.lessons).toHaveLength(8);
});

// The number is changed between two presses. The school keeps the first, CKL4X8, so the page must
// say that the correction to CKL4X9 didn't count instead of passing it off as sent.
test('a mother hears that the team looks for the number which she has put right since', async ({ open }) => {
  const page = await open({ as: 'parent', at: `/tutoring/bookings/${ACCEPTED}` });
  await page.getByLabel('Transaction number').fill('CKL4X8');
  // The line is down for the page from here until mendLine is called. The number is corrected
  // before that, so the second press is the first one to carry it.
  const mendLine = await breakLine(page, '**/tutoring/bookings/**');
  await button(page, 'I have paid').tap();
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();
  await page.getByLabel('Transaction number').fill('CKL4X9');
  await mendLine();
  await button(page, 'I have paid').tap();
  await expect(page.getByText('The school has this already, as it was first sent')).toBeVisible();
  await expect(page.getByText('Being checked')).toBeVisible();
});

// The tutor marks a lesson, the mother confirms it and then pays for the next month. The renewals
// counted on the way guard against a second month being ordered, first by a double click and then
// by a page that is behind the school.
test('tutor and mother agree that a lesson was given', async ({ open, school }) => {
  const page = await open({ as: 'tutor' });
  // A locator looks anew at each use, so the same one finds the reminder now and proves it gone
  // after the way back.
  const toMark = page.getByText(/1 lesson to mark done/);
  await toMark.click();
  await button(page, 'Mark done').click();
  await page.getByLabel('Reason').fill('Long division, and the first half of page 12.');
  // The dialog's button bears the same name as the one that opened it; the last of them is the one
  // that sends the note.
  await button(page, 'Mark done').last().click();
  await expect(page.getByText(/Tutor's note: Long division/)).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Your families' })).toBeVisible();
  await expect(toMark).toBeHidden();

  await open({ as: 'parent', at: `/tutoring/bookings/${RUNNING}` });
  const confirm = button(page, 'Yes, it happened');
  // One lesson was waiting for her already and the tutor has just added another. Confirming the
  // last leaves one button, and the second lesson stays DONE in the statuses read at the end.
  await expect(confirm).toHaveCount(2);
  await confirm.last().click();
  await expect(confirm).toHaveCount(1);
  // Filled by the listener below, which has to be in place before the double click. It goes on
  // counting after the reload, so the later check covers both attempts.
  const renewals: string[] = [];
  page.on('request', request => {
    if (request.method() === 'POST' && request.url().endsWith('/renew')) renewals.push(request.url());
  });
  await button(page, 'Pay next month now').dblclick();
  await expect(page.getByText('To pay', { exact: true })).toBeVisible();
  expect(renewals).toHaveLength(1);

  // Where the page doesn't know of the month yet, no second one is asked for.
  await page.route(`**/api/v1/tutoring/bookings/${RUNNING}`, async route => {
    // The school's real answer is fetched and its packages are cut down to the first. The page
    // thus believes that the next month isn't ordered and offers the button again.
    const response = await route.fetch();
    const booking = await response.json();
    await route.fulfill({ response, json: { ...booking, packages: booking.packages.slice(0, 1) } });
  });
  await page.reload();
  await expect(button(page, 'Pay next month now')).toBeVisible();
  // From here the page can read the truth again. The press has to discover the month that exists
  // and show it as to be paid; a blind POST would make the count 2.
  await page.unroute(`**/api/v1/tutoring/bookings/${RUNNING}`);
  await button(page, 'Pay next month now').click();
  await expect(page.getByText('To pay', { exact: true })).toBeVisible();
  expect(renewals).toHaveLength(1);
  const { lessons } = await (await school.as('parent')).get(`/tutoring/bookings/${RUNNING}`);
  expect(lessons.slice(0, 3).map(({ status }: { status: string }) => status)).toEqual([
    'CONFIRMED',
    'DONE',
    'CONFIRMED',
  ]);
});

// Two dangers to a half-written message: a failed refresh that replaces the page, and a sent
// message that empties the field while more is being typed.
test('a reading that fails leaves what is being written, and so does a message on its way', async ({
  open,
}) => {
  const page = await open({ as: 'parent', at: `/tutoring/bookings/${RUNNING}` });
  const message = page.getByLabel('Write a message');
  await message.fill('Can we start at five?');
  await page.route(`**/tutoring/bookings/${RUNNING}`, route => route.abort());
  // A minute passes on the page's clock without a real wait. Within it the page reads the booking
  // again by itself and meets the aborted route.
  await page.clock.runFor(60_000);
  await expect(button(page, 'Try again')).toBeVisible();
  await expect(message).toHaveValue('Can we start at five?');
  await page.unroute(`**/tutoring/bookings/${RUNNING}`);

  const arrive = await holdBack(page, '**/messages');
  await button(page, 'Send').click();
  // The caret goes to the end first, so that the new words follow those being sent. The field then
  // holds "Can we start at five? She has football.", and once the message has arrived just the
  // sent part, with the space after it, may go.
  await message.press('End');
  await message.pressSequentially(' She has football.');
  await arrive();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeHidden();
  await expect(message).toHaveValue('She has football.');
  await expect(page.getByText('Can we start at five?', { exact: true })).toBeVisible();
});

test.describe('for a mother in New York', () => {
  // The browser's own zone. In November it is eight hours behind Ethiopia, enough for an evening
  // there to fall on the next day here.
  test.use({ timezoneId: 'America/New_York' });

  test('each hour of a lesson says whose it is, also while it is being moved', async ({ open }) => {
    const page = await open({ as: 'parent', at: `/tutoring/bookings/${RUNNING}` });
    await expect(page.getByText('Tue 09:00 · Thu 17:00 · time in Ethiopia')).toBeVisible();
    // The same lesson in her own time: Thursday 17:00 in Ethiopia is 14:00 UTC, which is 09:00 in
    // New York.
    await expect(page.getByText('Thu 26 Nov, 09:00')).toBeVisible();
    await expect(page.getByText('Thu 17:00 · time in Ethiopia', { exact: true }).first()).toBeVisible();

    await button(page, 'Move').first().tap();
    await button(page, 'New day and time 09:00').tap();
    await page.locator('input[type=time]').fill('17:00');
    await button(page, 'Done').tap();
    // The hour is entered in her time: Thursday 17:00 in New York is 22:00 UTC and so Friday 01:00
    // in Ethiopia. The day has to change along with the hour.
    await expect(page.getByRole('dialog')).toContainText('Fri 01:00 · time in Ethiopia');
  });
});
