/*
 * Drives the boarding page in a browser as the hostel warden, through out passes, beds and
 * visitors. Each test opens the page for itself, works through labels and buttons, and waits for
 * the sentence the page answers with. Two of them then ask the school directly whether the record
 * agrees with the screen. Inside a test the steps build on one another, so their order matters.
 * The last test is about a second tap on a list that has just become shorter.
 */
import { aSecondLater, button, expect, expectDrawn, fingerOn, hold, loseAnswer, test } from './journey';

test('a boarder leaves with a pass and comes back; who is late is flagged', async ({ open, school }) => {
  const page = await open({ as: 'hostel.warden', at: '/wellbeing/boarding' });
  await expect(page.getByText('1 boarder past the time they were due back')).toBeVisible();
  await button(page, 'Flag who is late').click();
  await expect(page.getByText('1 flagged as overdue')).toBeVisible();
  // The two sentences count different things: one boarder is newly flagged, and together with the
  // one who was late already that makes two.
  await expect(page.getByText('2 boarders past the time they were due back')).toBeVisible();
  // Asked again, it calls nobody back who is still away.
  await aSecondLater(page);
  await button(page, 'Flag who is late').click();
  await expect(page.getByText('Nobody new is late')).toBeVisible();

  await button(page, 'New out pass').click();
  await page.getByLabel('Name or student number').fill('SEL-0461');
  await page.getByLabel('Why').fill('no');
  // "no" is not enough of a reason and keeps the button shut; the longer reason below opens it.
  await expect(button(page, 'Request it')).toBeDisabled();
  await page.getByLabel('Why').fill('Lunch with his uncle');
  await button(page, 'Request it').click();
  await expect(page.getByText('Somebody senior approves it before the child leaves.')).toBeVisible();
  // A locator is looked up afresh at each use, so this one finds the same pass after every step.
  // The name and the date hold it, and the pattern leaves open what stands between them.
  const pass = page.getByRole('button', { name: /^Solomon Chala .*24 Nov 2026 to/ });
  // A child who has left is not called "nothing changed".
  await page.route('**/leave/*/out', loseAnswer);
  // The order is that of the pass itself: it must be approved before the child can leave, and the
  // child must leave before coming back. The route laid above matches only addresses that end in
  // /out, so just the middle step loses its answer, and it still has to say "Signed out."
  for (const [step, said] of [
    ['Approve', 'Approved.'],
    ['Sign out', 'Signed out.'],
    ['Sign back in', 'Signed back in.'],
  ]) {
    await pass.click();
    await button(page, step).click();
    await expect(page.getByText(said, { exact: true })).toBeVisible();
  }
  const { items } = await (await school.as('hostel.warden')).get('/wellbeing/hostels/leave/requests');
  // The reason typed above is what tells this request from the others in the list. A departure
  // time must be there too, although the answer to that step never reached the page.
  const done = items.find(({ reason }: { reason: string }) => reason === 'Lunch with his uncle');
  expect(done).toMatchObject({ status: 'RETURNED', departedAt: expect.any(String) });
});

test('a group is given the beds there are, and the family reads where its child sleeps', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'hostel.warden', at: '/wellbeing/boarding' });
  await page.getByRole('tab', { name: 'Houses' }).click();
  await button(page, 'Who sleeps here').first().click();
  await hold(page.getByRole('button', { name: /^Solomon Chala/ }));
  await expect(page.getByText('Moved out')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Solomon Chala/ })).toBeHidden();
  await button(page, 'Close').last().click();

  // Taking the last button both here and at "Fill beds" keeps to the same house, the one at the
  // end of the list, which the student's answer names at the end.
  await button(page, 'Add a room').last().click();
  await page.getByLabel('Room number').fill('1');
  await page.getByLabel('Beds', { exact: true }).fill('2');
  await button(page, 'Add it').click();
  await expect(page.getByText('Room added.')).toBeVisible();
  await button(page, 'Fill beds').last().click();
  await page.getByRole('tab', { name: 'A group' }).click();
  await button(page, '9A').click();
  // Choosing 9A brings a whole group; "None" empties the choice, so that only the names ticked
  // from here on count.
  await button(page, 'None').click();
  const tick = async (name: string) => {
    await page.getByPlaceholder('Find one').fill(name);
    await page.getByRole('button', { name: new RegExp(`^${name}`) }).click();
  };
  // She sleeps in another house already: nobody is told that beds were given.
  await tick('Senait Fikadu');
  await button(page, 'Give the bed').click();
  await expect(page.getByText('No bed given')).toBeVisible();
  // The refusal leaves Senait chosen. Two more names make 3, against the 2 beds of the new room.
  for (const name of ['Solomon Alemu', 'Abel Henok']) await tick(name);
  await expect(page.getByText('Room 1 has 2 beds left and 3 are chosen')).toBeVisible();
  // Too few beds do not shut the button. Those who fit are placed, and the message names who was
  // not, with a reason after the dash.
  await button(page, 'Give 3 beds').click();
  await expect(page.getByText(/did not: .+ — /)).toBeVisible();

  const student = await school.as('student');
  const { arrangement } = await student.get(`/wellbeing/hostels/my/${student.account.personId}`);
  expect(arrangement).toMatchObject({ hostel: { name: 'Wenchi House' }, room: { number: '1' } });
});

test('a visitor stands in the book until somebody signs them out', async ({ open }) => {
  const page = await open({ as: 'hostel.warden', at: '/wellbeing/boarding' });
  await page.getByRole('tab', { name: 'Visitors' }).click();
  await button(page, 'Sign a visitor in').click();
  await page.getByLabel('Name or student number').fill('SEL-0461');
  await page.getByLabel('Visitor', { exact: true }).fill('Tigist Alemu');
  await button(page, 'Sign them in').click();
  // Two visitors were inside before, so the new one makes three, and the tap on her row brings it
  // back to two.
  await expect(page.getByText('3 still inside')).toBeVisible();
  await page.getByRole('button', { name: /^Tigist Alemu/ }).click();
  await expect(page.getByText('2 still inside')).toBeVisible();
  // This lifts the filter, so the visitor who has left is listed again. She is found as text but
  // no longer as a button: there is nothing left to sign out.
  await button(page, 'Still inside only').click();
  await expect(page.getByText(/^Tigist Alemu/)).toBeVisible();
  await expect(page.getByRole('button', { name: /^Tigist Alemu/ })).toBeHidden();
});

test('who taps again, having seen nothing happen, signs out no other visitor and moves out no other child', async ({
  open,
}) => {
  const page = await open({ as: 'hostel.warden', at: '/wellbeing/boarding' });
  await page.getByRole('tab', { name: 'Houses' }).click();
  await button(page, 'Who sleeps here').first().click();
  const children = page.getByRole('button', { name: /Room .* since/ });
  await expect(children).toHaveCount(15);
  // All but the list itself is slow.
  await page.route(/\/hostels(\/leave\/requests)?$/, () => {});
  // A press of 1.1 seconds counts as holding. The handler laid above never answers the requests it
  // catches, so whatever waits for them is still waiting when the next press comes.
  await children.first().click({ delay: 1100 });
  await expect(children).toHaveCount(14);
  // The list has closed up, and the first row is now a different child. This press must not move
  // that child out.
  await children.first().click({ delay: 1100 });
  // An expected count passes the moment it is right. Without this wait, 14 would pass before a
  // second removal had time to show.
  await aSecondLater(page);
  await expect(children).toHaveCount(14);
  await button(page, 'Close').last().click();

  await page.getByRole('tab', { name: 'Visitors' }).click();
  // Only rows whose name ends in "Inside" are counted, so a visitor drops out of the count on
  // being signed out.
  const visitors = page.getByRole('button', { name: /Inside$/ });
  await expect(visitors).toHaveCount(2);
  const tapAt = await fingerOn(visitors.first());
  // From here time in the page stands still unless the test moves it. 09:30 at +03:00 is 06:30
  // UTC, and the page must not be past that moment yet, as its clock cannot be paused in the past.
  await page.clock.pauseAt('2026-11-24T09:30:00+03:00');
  await tapAt(1000);
  await expectDrawn(visitors, 1);
  await tapAt(5000);
  await page.clock.resume();
  await aSecondLater(page);
  await expect(visitors).toHaveCount(1);
});
