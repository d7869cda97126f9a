/*
 * Four journeys cover the admissions office and the page where a family follows its application:
 * from review to enrolment, a decision already taken by a colleague, a withdrawal, and an intake
 * from draft to changed places. Ids and tracking codes are worked out from positions in the demo
 * data, so reordering that data changes which application a test meets. The first journey moves
 * between office and family by calling `open` again, and each side has to see what the other has
 * done.
 */
import { trackingCodeOf } from '../demo-school/data/applications';
import { idOf } from '../demo-school/data/ids';
import { aSecondLater, button, expect, fingerOn, hold, loseAnswer, test } from './journey';

// Long ways through the app, on a computer that may be busy.
test.slow();

test('an application is read, sent back, followed by its family, accepted and enrolled', async ({
  open,
  page,
}) => {
  // Ids count from 1 and tracking codes from 0, so this application and the one looked up further
  // down by trackingCodeOf(0) are the same.
  const id = idOf('application', 1);
  await open({ as: 'registrar', at: `/admissions/${id}` });
  await button(page, 'Start reviewing').click();
  await expect(page.getByText('Under review')).toBeVisible();
  // Holding the row, instead of clicking it, marks the document as checked, and the count moves to
  // 1 of 2.
  await hold(page.getByRole('button', { name: /^Birth certificate/ }));
  await expect(page.getByText(/^1 of 2 checked/)).toBeVisible();
  await button(page, 'Reject a document').click();
  await button(page, 'Report card').last().click();
  await page.getByLabel('Reason').fill('The second page is missing.');
  await button(page, 'Reject the document').click();
  await expect(page.getByText('Rejected', { exact: true })).toBeVisible();
  await button(page, 'Ask for more').click();
  await page.getByLabel('What do you need?').fill('Both pages of the report card, please.');
  await button(page, 'Send the request').click();
  await expect(page.getByText('The family has been asked, and can edit again.')).toBeVisible();

  await open({ at: '/apply/selam/track' });
  const code = page.getByLabel('Tracking code');
  await code.fill('sel000000');
  await button(page, 'Look it up').click();
  await expect(page.getByText('No application matches that code. Check it and try again.')).toBeVisible();
  // A code copied with spaces around it and in small letters has to find the application all the
  // same.
  await code.fill(` ${trackingCodeOf(0).toLowerCase()} `);
  await button(page, 'Look it up').click();
  // The document that the office rejected reaches the family as one that is still needed.
  await expect(page.getByText('Still needed: Last report card.')).toBeVisible();
  await expect(page.getByText(/Both pages of the report card, please\./)).toBeVisible();

  await open({ as: 'registrar', at: `/admissions/${id}` });
  await button(page, 'Interview').click();
  await button(page, 'When').click();
  await page.locator('input[type=date]').fill('2026-12-01');
  await button(page, 'Done').click();
  // The family is written to, and only the answer is lost: nobody is to invite them again.
  await page.route('**/interview', loseAnswer);
  await button(page, 'Send the invitation').click();
  // The page has to come to this message though it never gets the answer to its own request.
  await expect(page.getByText('The family has been told when to come in.')).toBeVisible();
  await button(page, 'Accept').click();
  await page.getByLabel('Reason').fill('A place for September.');
  await button(page, 'Offer the place').click();
  await expect(page.getByText('Offer a place — the family has been told.')).toBeVisible();
  await button(page, 'Enrol this student').click();
  await page.getByRole('switch', { name: 'Give this student a login' }).click();
  await button(page, 'Enrol').click();
  await expect(page.getByText(/^Selam-\d{6}$/)).toBeVisible();
  await aSecondLater(page);
  await button(page, 'Done').click();
  // The address ends in 36 hex digits and hyphens, the length of a UUID: enrolling has led on to
  // the page of a student.
  await expect(page).toHaveURL(/\/students\/[0-9a-f-]{36}$/);
  await expect(page.getByText('Login issued, not used yet')).toBeVisible();
});

test('a family is not turned down unread that a colleague has offered a place', async ({ open, school }) => {
  const id = idOf('application', 1);
  const page = await open({ as: 'principal', at: `/admissions/${id}` });
  // The form is opened before the colleague decides, so what this page knows is out of date when
  // it is sent.
  await button(page, 'Reject').click();
  await page.getByLabel('Reason').fill('The class is full this year.');
  const colleague = await school.as('principal');
  const reason = 'A good record all along.';
  await colleague.post(`/admissions/applications/${id}/decide`, { decision: 'ACCEPT', reason }, reason);
  // The first tap is met by the notice of the other decision. The second follows soon after and
  // must not count as an answer to it; only the much later third one turns the decision round.
  const tapAt = await fingerOn(button(page, 'Turn it down'));
  await tapAt(1000);
  await expect(page.getByText(/^This has been decided meanwhile\./)).toBeVisible();
  await tapAt(1700);
  // Showing that nothing happened needs a wait: a request set off by the tap could otherwise still
  // be on its way when the decision is read.
  await aSecondLater(page);
  const decision = async () => (await colleague.get(`/admissions/applications/${id}`)).decision;
  expect(await decision()).toBe('ACCEPT');
  await tapAt(5000);
  // Polling repeats the question, because the tap returns before the school has stored the new
  // decision.
  await expect.poll(decision).toBe('REJECT');
});

test('a family withdraws its application', async ({ open, page }) => {
  // The code in the address does the looking up, so no form has to be filled in first.
  await open({ at: `/apply/selam/track?code=${trackingCodeOf(1)}` });
  await button(page, 'Withdraw this application').click();
  await page.getByLabel('Reason').fill('We are moving to Hawassa.');
  await button(page, 'Withdraw it').click();
  await expect(page.getByText('This application was withdrawn.')).toBeVisible();
  await expect(button(page, 'Withdraw this application')).toHaveCount(0);
});

test('an intake is prepared, opened and closed to fewer places than are offered', async ({ open, page }) => {
  await open({ as: 'registrar', at: '/admissions/cycles' });
  await button(page, 'New intake').click();
  await button(page, 'Academic year').click();
  await button(page, /^2019/).last().click();
  await page.getByLabel('What to call it').fill('Second chance');
  await button(page, 'Closes').click();
  // The button and the date field are both called Closes, so the search is kept inside the dialog.
  const calendar = page.getByRole('dialog', { name: 'Closes' });
  await calendar.getByLabel('Closes').fill('2026-12-20');
  await calendar.getByRole('button', { name: 'Done' }).click();
  // A year, a name and a closing day are not enough while no grade has any places.
  await expect(button(page, 'Create as a draft')).toBeDisabled();
  await page.getByLabel('Grade 5', { exact: true }).fill('12');
  // Places are given now, so it is the word in the fee that keeps the button disabled. With a
  // decimal comma, 300,50 is accepted.
  await page.getByLabel('Application fee (ETB)').fill('300 birr');
  await expect(button(page, 'Create as a draft')).toBeDisabled();
  await page.getByLabel('Application fee (ETB)').fill('300,50');
  await button(page, 'Create as a draft').click();
  await expect(page.getByText(/^Second chance created as a draft/)).toBeVisible();
  await expect(page.getByText('Second chance', { exact: true })).toBeVisible();
  // The list and the question that follows use the same words: first() opens the question, last()
  // confirms it once a reason is given.
  await button(page, 'Open it').first().click();
  await page.getByLabel('Reason').fill('There are places left.');
  await button(page, 'Open it').last().click();
  await expect(page.getByText('Second chance is open for applications.')).toBeVisible();

  await button(page, 'Change places').nth(1).click();
  await expect(page.getByText('2 already offered').first()).toBeVisible();
  // Two places in Grade 7 are already offered, so 1 is refused. With 4 the intake can be saved,
  // and 4 − 2 leaves the 2/4 shown below.
  await page.getByLabel('Grade 7', { exact: true }).fill('1');
  await expect(page.getByText(/cannot have fewer places/)).toBeVisible();
  await expect(button(page, 'Save places')).toBeDisabled();
  await page.getByLabel('Grade 7', { exact: true }).fill('4');
  await button(page, 'Save places').click();
  await expect(page.getByText('Grade 7 · 2/4 left')).toBeVisible();
});
