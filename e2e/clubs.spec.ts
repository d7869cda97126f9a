/*
 * Drives the club pages in a browser from both sides: staff who decide on applications, start
 * clubs and record activities, and a pupil who applies. Each test opens a page under one account
 * and works it by its visible labels. Three of the four then sign in separately through school.as
 * and read the outcome back over the API, so that what the screen says is compared with what the
 * school keeps. Requests are aborted or held back partway to see how the page behaves meanwhile.
 * Within a test the steps build on each other, because member counts and waiting applications
 * carry over.
 */
import { idOf } from '../demo-school/data/ids';
import { button, chooseFiles, expect, holdBack, test } from './journey';

test('a teacher lets an applicant in, refuses another, and a class goes in as far as there is room', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: '/operations/clubs' });
  await expect(page.getByRole('heading', { name: 'My clubs' })).toBeVisible();
  await page.getByRole('button', { name: /^Debate society/ }).click();
  await expect(page.getByText('My sister says I argue all day anyway.')).toBeVisible();
  // The hold has to stand before the click, or the answer could arrive before the disabled buttons
  // are looked at. The function it returns lets the traffic go on.
  const letGo = await holdBack(page, '**/clubs/*/applications');
  await button(page, 'Let them in').first().click();
  await expect(page.getByText('Let in', { exact: true })).toBeVisible();
  // On a slow line nobody decides again about somebody who is in already, nor by mistake about the next one.
  for (const place of [0, 1]) await expect(button(page, 'Let them in').nth(place)).toBeDisabled();
  await letGo();
  await expect(page.getByText('Members · 22')).toBeVisible();
  await expect(button(page, 'Let them in')).toHaveCount(1);
  await button(page, 'Refuse').click();
  // Two letters and a blank are not reason enough, so the refusal stays disabled until a longer
  // text is written.
  await page.getByLabel('Why').fill('no ');
  await expect(button(page, 'Refuse it')).toBeDisabled();
  await page.getByLabel('Why').fill('Ask again in February.');
  // What was written outlasts a broken line.
  await page.route('**/operations/**', route => route.abort());
  await button(page, 'Refuse it').click();
  await expect(button(page, 'Try again').first()).toBeVisible();
  // The pattern must be the same as the one given to route, or the requests stay aborted and the
  // second refusal fails like the first.
  await page.unroute('**/operations/**');
  await expect(page.getByLabel('Why')).toHaveValue('Ask again in February.');
  await button(page, 'Refuse it').click();
  await expect(page.getByText(/^Nobody is waiting to join/)).toBeVisible();

  await button(page, 'Add a group').click();
  // 22 members and 2 places left make 24, which is the count expected once the group has gone in.
  await expect(page.getByText('2 places left')).toBeVisible();
  // The number on the button depends on the group, so any number will do. How many really go in is
  // decided by the places left, which is why the next message says 2.
  await button(page, /^Add \d+$/).click();
  await expect(page.getByText('2 added to Debate society')).toBeVisible();
  // Those left out are listed with a reason and parted by semicolons, and the closing ellipsis
  // shows that the list is cut short.
  await expect(page.getByText(/did not: .+ — Debate society is full\.; .+ …$/)).toBeVisible();
  await expect(page.getByText('Members · 24')).toBeVisible();
  await expect(button(page, 'Add one')).toBeDisabled();

  // This index has to be the applicant who was refused above, so the order of the demo pupils
  // matters here.
  const refused = school.records.pupils[503];
  const pupil = await school.as(refused.studentNumber.toLowerCase());
  const { applications } = await pupil.get(`/portal/children/${refused.id}/clubs`);
  expect(applications[0]).toMatchObject({ status: 'DECLINED', decisionNote: 'Ask again in February.' });
});

test('a club has as many places as somebody wrote, and its code stays', async ({ open, school }) => {
  const page = await open({ as: 'school.admin', at: '/operations/clubs' });
  await button(page, 'Start a club').click();
  await page.getByLabel('Name').fill('Chess');
  await page.getByLabel('Short code').fill('chess');
  // Words are no number of places, so the club can't be started. The fee keeps its decimal comma
  // on purpose: only the places are corrected afterwards, and "12,5" must come back as "12.5".
  await page.getByLabel('Places').fill('thirty');
  await page.getByLabel('Fee a term').fill('12,5');
  await expect(button(page, 'Start it')).toBeDisabled();
  await page.getByLabel('Places').fill('30');
  await button(page, 'Start it').click();
  await expect(page.getByText('Club started')).toBeVisible();
  await page.getByRole('button', { name: /^Chess/ }).click();
  await button(page, 'Change the club').click();
  await expect(page.getByLabel('Short code')).not.toBeEditable();
  // An emptied field is stored as null, not as 0 and not as the earlier 30.
  await page.getByLabel('Places').fill('');
  await button(page, 'Save changes').click();
  await expect(page.getByText('Club updated')).toBeVisible();
  const { items } = await (await school.as('school.admin')).get('/operations/clubs');
  // Relies on the newest club being last in the list. The code was typed in small letters and is
  // kept in capitals.
  expect(items.at(-1)).toMatchObject({ code: 'CHESS', capacity: null, feePerTerm: '12.5' });
});

test('a pupil applies once every question that needs an answer has one', async ({ open }) => {
  const page = await open({ as: 'student', at: '/portal/me/clubs' });
  await page.route('**/questions', route => route.abort());
  const sent: string[] = [];
  // Keeps the address of each request with "/apply/" in it. The list must still be empty after two
  // tries at sending, one before the questions have loaded and one with a blank answer.
  page.on('request', request => void (request.url().includes('/apply/') && sent.push(request.url())));
  await page.getByRole('button', { name: /^Robotics/ }).click();
  await expect(page.getByText(/^Technology · Run by/)).toBeVisible();
  await button(page, 'Apply').click();
  await expect(button(page, 'Try again')).toBeVisible();
  // The club's questions are not known yet.
  await button(page, 'Send application').click();
  await page.unroute('**/questions');
  await button(page, 'Try again').click();
  // Two blanks count as no answer, so the required question still stops the application.
  await page.getByLabel('What would you like to build? · Required').fill('  ');
  await button(page, 'Send application').click();
  await expect(page.getByText('Please answer every question marked required.')).toBeVisible();
  expect(sent).toEqual([]);
  await page.getByLabel('What would you like to build? · Required').fill('A boat');
  // A single star does not cross a slash, so this holds the address of a club itself and leaves
  // longer addresses below it alone. The message that the application was sent must appear while
  // the hold lasts.
  const letGo = await holdBack(page, '**/portal/children/*/clubs/*');
  await button(page, 'Send application').click();
  await expect(page.getByText('Application sent. The club will let you know.')).toBeVisible();
  await button(page, 'OK').click();
  // On a slow line nobody is led to ask again.
  await expect(button(page, 'Apply')).toBeDisabled();
  await letGo();
  await expect(page.getByText('Waiting').last()).toBeVisible();
  await expect(button(page, 'Apply')).toBeHidden();
});

test('what a club records with a photograph is among its posts', async ({ open, school }) => {
  const page = await open({ as: 'school.admin', at: '/operations/clubs' });
  await page.getByRole('button', { name: /^Choir/ }).click();
  await button(page, 'Record an activity').click();
  await page.getByLabel('What it was').fill('Songs in the yard');
  await chooseFiles(button(page, 'From library'), { 'yard.png': 'yard' });
  // Waits until the photo has been taken in, since recording earlier could send the activity
  // without it.
  await expect(button(page, 'Remove photo')).toBeVisible();
  await button(page, 'Record it').click();
  await expect(page.getByText('Recorded', { exact: true })).toBeVisible();
  const student = await school.as('student');
  const [child] = (await student.get('/portal/children')).children;
  const { upcoming } = await student.get(`/portal/children/${child.id}/clubs/${idOf('club', 'CHOIR')}`);
  // The array must have exactly one entry, so [{}] asks for one photo whatever its fields are. The
  // place was never typed in this test.
  expect(upcoming[0]).toMatchObject({ title: 'Songs in the yard', place: 'The hall', photos: [{}] });
});
