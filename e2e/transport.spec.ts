/*
 * Plays the transport manager's work in a browser, on bus runs and on routes, mostly over a line
 * that fails. The tests hold back, drop or cut off requests by address and then compare the number
 * of children still to account for with what the school knows. The rule behind most of them is
 * that a mark without confirmation leaves the child counted as in the bus. What the page cannot
 * show is asked of the school through `school.as`, under the manager's account or a pupil's.
 * Routes are laid before the tap they concern and lifted before the next stage.
 */
import { idOf } from '../demo-school/data/ids';
import { aSecondLater, button, expect, holdBack, loseAnswer, test } from './journey';

const BUS_3 = idOf('route', 'R3');

test('a bad line holds up one child’s mark alone, and nobody stays in the bus unseen', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'transport.manager', at: '/transport/runs' });
  const asked = await school.as('transport.manager');
  const { items: riders } = await asked.get(`/transport/routes/${BUS_3}/manifest`);
  // The buttons carry the child's name, as in "Off, " and the full name. Taking the names from the
  // manifest lets the test follow three given children, however the rows move.
  const [first, second, third] = riders.map((rider: any) => rider.student.fullName);
  const mark = (what: string, who: string) => button(page, `${what}, ${who}`);

  await page.getByRole('button', { name: /^Bus 3/ }).click();
  // Nine ride the bus both ways or come with it in the morning; one only goes home with it.
  await expect(page.getByText('10 children still to account for')).toBeVisible();

  const letThrough = await holdBack(page, '**/boardings');
  await mark('Off', first).click();
  await expect(mark('On', first)).toBeDisabled();
  // The newest route is asked first, and `times: 1` makes it step aside after one request. The
  // second child's mark thus passes while the first is still held: 10 becomes 9, and only the
  // release makes it 8.
  await page.route('**/boardings', route => route.continue(), { times: 1 });
  await mark('Off', second).click();
  await expect(page.getByText('9 children still to account for')).toBeVisible();
  await letThrough();
  await expect(page.getByText('8 children still to account for')).toBeVisible();

  // Lifts the hold as well, since `unroute` without a handler drops all routes of that pattern.
  // What follows is a line that is simply dead.
  await page.unroute('**/boardings');
  await page.route('**/boardings', route => route.abort());
  await mark('Off', third).click();
  await expect(page.getByText('The school has not confirmed “Off”. Tap it again.')).toBeVisible();
  await page.unroute('**/boardings');
  // The failed mark did not lower the count, so the same tap is simply made again. Three confirmed
  // marks out of ten leave 7.
  await mark('Off', third).click();
  await expect(page.getByText('7 children still to account for')).toBeVisible();
  await expect(page.getByText(/has not confirmed/)).toBeHidden();

  await button(page, 'End the run').click();
  await expect(page.getByText('7 children not marked off or absent')).toBeVisible();
  await page.getByLabel('Anything that happened').fill('  ');
  // The school ends the run; its answer is lost, and so is the question how things stand.
  await page.route('**/end', loseAnswer);
  // A single `*` does not cross a slash, so this stops the lookup of one trip but not the request
  // to `/end` below it, which has a route of its own.
  await page.route('**/trips/*', route => route.abort());
  // Set up before the tap, so that the failure cannot slip by. The pattern wants the id at the
  // very end of the address, which leaves out the request to `/end`.
  const isLookedUp = page.waitForEvent('requestfailed', request => /trips\/[^/]+$/.test(request.url()));
  await button(page, 'End the run').last().click();
  await isLookedUp;
  await page.unroute('**/end');
  await page.unroute('**/trips/*');
  // The school has already ended the run, so this second request meets a finished one. It must
  // still come out as "Run ended" and not as an error.
  await button(page, 'End the run').last().click();
  await expect(page.getByText('Run ended')).toBeVisible();
  const { items } = await asked.get('/transport/trips?runOn=2026-11-24');
  // The note was filled with two spaces, which must arrive as no note at all.
  expect(items[2]).toMatchObject({ status: 'COMPLETED', incidentNote: null });
});

test('a child who was absent and came running is not forgotten while the line is dead', async ({ open }) => {
  const page = await open({ as: 'transport.manager', at: '/transport/runs' });
  const openRegister = () => page.getByRole('button', { name: /^Bus 3/ }).click();
  await openRegister();
  await button(page, /^Absent, /)
    .first()
    .click();
  await expect(page.getByText('9 children still to account for')).toBeVisible();
  await page.route('**/boardings', route => route.abort());
  await button(page, /^On, /).first().click();
  await expect(page.getByText('The school has not confirmed “On”. Tap it again.')).toBeVisible();
  // The absence had brought the count from 10 to 9. The unconfirmed "On" already brings it back to
  // 10, because a child who may be on board has to be looked for.
  await expect(page.getByText('10 children still to account for')).toBeVisible();

  await button(page, 'Close').last().click();
  // Closing the register must not throw away the unconfirmed mark, so the warning has to be there
  // again when it is opened anew.
  await openRegister();
  await expect(page.getByText('The school has not confirmed “On”. Tap it again.')).toBeVisible();
  await button(page, 'End the run').click();
  await expect(page.getByText('10 children not marked off or absent')).toBeVisible();
});

test('a slip that is put right on a dead line leaves the child in the bus, whoever is marked meanwhile', async ({
  open,
}) => {
  const page = await open({ as: 'transport.manager', at: '/transport/runs' });
  await page.getByRole('button', { name: /^Bus 3/ }).click();
  // Locators are looked up at each use, so `first()` and `nth(1)` refer to the rows as they stand
  // at that moment.
  const [off, on] = [button(page, /^Off, /), button(page, /^On, /)];
  await on.first().click();
  await expect(on.first()).toBeEnabled();

  // The school has the "Off", and the phone hears nothing of it.
  await page.route('**/trips/*', route => route.abort());
  await page.route('**/boardings', loseAnswer);
  await off.first().click();
  await expect(page.getByText('The school has not confirmed “Off”. Tap it again.')).toBeVisible();
  await page.unroute('**/boardings');

  const failNow = await holdBack(page, '**/boardings', route => route.abort());
  await on.first().click();
  await expect(on.first()).toBeDisabled();
  await page.route('**/boardings', route => route.continue(), { times: 1 });
  await off.nth(1).click();
  await expect(page.getByText('9 children still to account for')).toBeVisible();
  // From here the page can read the trip again, and there the first child is off. The "On" that
  // now fails must outweigh that: 9 are left because only the second child is surely off, where
  // trusting the school's list would give 8.
  await page.unroute('**/trips/*');
  await failNow();

  await expect(page.getByText('The school has not confirmed “On”. Tap it again.')).toBeVisible();
  await button(page, 'End the run').click();
  await expect(page.getByText('9 children not marked off or absent')).toBeVisible();
});

test('a run ends after the marks that are on their way, and not where one of them is lost', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'transport.manager', at: '/transport/runs' });
  await page.getByRole('button', { name: /^Bus 3/ }).click();
  // Marks a child off, holds that request, and asks to end the run while it is under way. The
  // button stays disabled until `letGo` settles the mark by `fate`; only then is it decided
  // whether the run may end.
  const markOffAndEnd = async (place: number, fate: 'continue' | 'abort') => {
    const letGo = await holdBack(page, '**/boardings', route => route[fate]());
    await button(page, /^Off, /)
      .nth(place)
      .click();
    await button(page, 'End the run').click();
    await aSecondLater(page);
    await button(page, 'End the run').last().click();
    await expect(button(page, 'End the run').last()).toBeDisabled();
    await letGo();
  };

  // The lost mark stops the ending: all 10 children are still open and the run goes on.
  await markOffAndEnd(0, 'abort');
  await expect(page.getByText('10 children not marked off or absent')).toBeVisible();
  await expect(page.getByText('Still running')).toBeVisible();
  await button(page, 'Close').last().click();
  await page.unroute('**/boardings');
  await markOffAndEnd(0, 'continue');
  await expect(page.getByText('Run ended')).toBeVisible();
  const { items } = await (await school.as('transport.manager')).get('/transport/trips?runOn=2026-11-24');
  // One child counted as off shows that the mark reached the school before the run was closed.
  expect(items[2]).toMatchObject({ status: 'COMPLETED', counts: { alighted: 1 } });
});

test('who rides the bus cannot be read: ending its run still asks to look inside', async ({ open }) => {
  const page = await open({ as: 'transport.manager', at: '/transport/runs' });
  await page.route('**/manifest', route => route.abort());
  await page.getByRole('button', { name: /^Bus 3/ }).click();
  await button(page, 'End the run').click();
  // Without the manifest there is no number of children to warn of. The page must not take that
  // for an empty bus, so it asks for a look in general terms.
  await expect(page.getByText('Check the bus is empty before ending the run.')).toBeVisible();
});

test('a run that was started without an answer is opened, not started twice', async ({ open, school }) => {
  const page = await open({ as: 'transport.manager', at: '/transport/runs' });
  await button(page, 'Start a run').click();
  await page.getByRole('tab', { name: 'Afternoon' }).click();
  await page.getByLabel('Odometer (km)').fill('48 km');
  await expect(button(page, 'Start')).toBeDisabled();
  await page.getByLabel('Odometer (km)').fill('48210');
  // The pattern ends at `trips`, so it catches the start of a run but not the list, whose address
  // goes on with `?runOn=`. The page can therefore find the run that was started.
  await page.route('**/transport/trips', loseAnswer);
  await button(page, 'Start').click();
  await expect(page.getByText('Run started')).toBeVisible();
  await expect(page.getByText('16 children still to account for')).toBeVisible();
  const { items } = await (await school.as('transport.manager')).get('/transport/trips?runOn=2026-11-24');
  // The new run is the fourth. Had the page sent the start a second time after the lost answer,
  // there could be five.
  expect(items).toHaveLength(4);
});

test('a run belongs to the day on which it starts, also where the page was open overnight', async ({
  open,
}) => {
  const page = await open({ as: 'transport.manager', at: '/transport/runs' });
  await expect(page.getByText('3 on · 0 off · 0 absent')).toBeVisible();
  // Moves the clock without firing any timers, like a device that slept through the night. The
  // page has to notice the new day by itself when the run is started.
  await page.clock.setSystemTime('2026-11-25T06:40:00+03:00');
  await button(page, 'Start a run').click();
  await expect(page.getByText('25 November 2026')).toBeVisible();
  await expect(page.getByText('No runs on this day')).toBeVisible();
});

test('a class goes on the bus but for those who ride already, and the family reads of it', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'transport.manager', at: '/transport' });
  await page.route('**/manifest', route => route.abort());
  await page.getByRole('button', { name: /^Bus 1/ }).click();
  await expect(button(page, 'Try again')).toBeVisible();
  // Nobody knows yet who must not be added again.
  await expect(button(page, 'Add children')).toBeDisabled();
  await page.unroute('**/manifest');
  await button(page, 'Try again').click();
  await button(page, 'Add children').click();
  await button(page, '2A').click();
  await expect(page.getByText('19 of 19 chosen')).toBeVisible();
  await button(page, '1A').click();
  await expect(page.getByText('Only 27 seats left')).toBeVisible();
  // The 19 from 2A and 17 from 1A make 36, for 27 seats. The bus ends with 44 riders, so 17 rode
  // before, 27 got on and 9 did not; the message names three of them and then breaks off.
  await button(page, 'Put 36 children on').click();
  await expect(page.getByText(/^\d+ did not: .+ — .+; .+; .+ …$/)).toBeVisible();
  await expect(page.getByText('44 riders · 3-A48213')).toBeVisible();
  await expect(page.getByText('Every seat is taken.').last()).toBeVisible();

  const [child] = school.records.pupils.slice(1);
  // Pupils sign in with their student number in lower case. No stop was picked above, yet the
  // family must read of one.
  const pupil = await school.as(child.studentNumber.toLowerCase());
  expect(await pupil.get(`/transport/my/${child.id}`)).toMatchObject({
    arrangement: { route: { name: 'Bus 1, Megenagna – Gerji' }, stop: { name: 'Megenagna roundabout' } },
  });
});

test('a route keeps its named stops, in order', async ({ open, school }) => {
  const page = await open({ as: 'transport.manager', at: '/transport' });
  await button(page, 'Route').click();
  await page.getByLabel('Name', { exact: true }).fill('Ayat – Summit');
  await page.getByLabel('Code').fill('r4');
  await page.getByLabel('Fare per term (Birr)').fill('12,5');
  await page.getByLabel('1.').fill('Ayat');
  await button(page, 'Another stop').click();
  await page.getByLabel('Pick-up').last().fill('7:00');
  await button(page, 'Another stop').click();
  // The second stop stays without a name. It is left out when the route is saved, wrongly written
  // time and all, and "Summit" moves up to sequence 1.
  await page.getByLabel('3.').fill('Summit');
  await expect(page.getByText(/^Write pick-up times as HH:MM/)).toBeVisible();
  await expect(button(page, 'Add the route')).toBeDisabled();
  // `last()` now means the third stop. Correcting that one alone is enough, as the nameless stop
  // before it does not count.
  await page.getByLabel('Pick-up').last().fill('07:05');
  await button(page, 'Add the route').click();
  await expect(page.getByText('Route added')).toBeVisible();
  const { items } = await (await school.as('transport.manager')).get('/transport/routes');
  // The school gets the tidied values: the code in capitals and "12,5" with a point. 06:45 was
  // never typed, so the first stop starts out with it.
  expect(items.at(-1)).toMatchObject({
    code: 'R4',
    farePerTerm: '12.5',
    stops: [
      { name: 'Ayat', sequence: 0, pickupTime: '06:45' },
      { name: 'Summit', sequence: 1, pickupTime: '07:05' },
    ],
  });
});
