/*
 * Plays the timetable in a browser as a vice principal or a teacher, against a demo school that
 * the tests can also change behind the page's back. Each test opens its page first or after
 * preparing the draft, and taps its way through the sheets. Where the screen alone proves too
 * little, it asks the school through `school.as` or looks into the records that page and test
 * share. Routes that lose an answer or break the line are laid before the tap they are meant to
 * hit.
 */
import type { School } from '../demo-school/area';
import { timetablesOf } from '../demo-school/data/timetable';
import { breakLine, button, choose, expect, hold, inQuestion, loseAnswer, test } from './journey';

test('the vice principal has a week made, mends it and publishes it; teachers follow it from then on', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'vice.principal', at: '/timetable' });
  await expect(page.getByText('Published · v1')).toBeVisible();
  await button(page, /^v2 · Second semester/).tap();
  await button(page, 'Generate the week').tap();
  await expect(page.getByText(/^Placed \d+ of \d+ lessons$/)).toBeVisible();

  // A lesson is taken out and put back.
  await button(page, 'Find a class').tap();
  await button(page, /^9A/).last().tap();
  await button(page, 'Mon').tap();
  const first = button(page, /^Period 1/);
  await first.tap();
  // Generating may put any subject here, so the test reads which one it was: from "Currently X
  // with Y" the group keeps X. Without a match the destructuring throws, and the test stops here.
  const [, subject] = (await page.getByText(/^Currently /).innerText()).match(/^Currently (.+) with /)!;
  await button(page, 'Remove it').tap();
  await expect(first).toContainText('Free');
  await first.tap();
  await choose(page, 'Subject and teacher', new RegExp(`^${subject}`));
  await choose(page, 'Room', 'Room 9');
  // The place request reaches the school and only the answer is lost. The page must still end at
  // "Lesson placed", with the lesson shown once the sheet is done.
  await page.route('**/slots', loseAnswer);
  await button(page, 'Place it').tap();
  await expect(page.getByText('Lesson placed')).toBeVisible();
  await expect(first).toContainText(subject);
  await button(page, 'Generate the week').tap();
  await expect(page.getByRole('alertdialog')).toContainText('Second semester holds');
  // Declining must leave the draft as it was. Room 9 was chosen by hand above, so seeing it again
  // shows that the week was not made anew.
  await inQuestion(page, 'Keep it').click();
  await expect(first).toContainText('Room 9');

  await button(page, 'Publish').tap();
  await page.getByLabel('Reason').fill('Agreed at the academic committee.');
  // Two buttons are called "Publish" once the sheet is open: the one on the page and, later in the
  // document, the one that confirms. `last()` takes the latter.
  await button(page, 'Publish').last().tap();
  await expect(page.getByText('Tick “Publish with these gaps” first, or fill them.')).toBeVisible();
  await page.getByLabel('Publish with these gaps').click();
  await page.route('**/publish', loseAnswer);
  await button(page, 'Publish').last().tap();
  await expect(page.getByText('The previous version has been archived.')).toBeVisible();
  await expect(page.getByText('Published · v2')).toBeVisible();

  const teacher = await school.as('teacher');
  const { items } = await teacher.get('/timetable?status=PUBLISHED');
  // An array in `toMatchObject` must also agree in length, so this proves that version 2 is the
  // only published timetable and version 1 no longer counts as one.
  expect(items).toMatchObject([{ name: 'Second semester', version: 2 }]);
});

test('a lesson goes to the class whose period was tapped, though another one is the first by then', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'vice.principal', at: '/timetable' });
  await button(page, /^v2 · Second semester/).tap();
  await expect(button(page, /^Period 1.*Free/)).toBeVisible();
  const { sections } = school.records;
  // The copy is pushed to the end of the list, but its name sorts to the front: in "1 New" a space
  // stands where "1A" has a letter, and a space comes first.
  sections.push({ ...sections[0]!, id: 'new', name: '1 New' });
  // By now the sheet reads the classes anew.
  await page.clock.runFor(61_000);
  // The wait is set up before the tap, since an answer that came in between would otherwise be
  // missed. Only after it does the sheet know the new class, which is the moment when a wrong one
  // could be taken.
  const isRead = page.waitForResponse(/\/academic\/classes/);
  await button(page, /^Period 1/).tap();
  await isRead;
  await choose(page, 'Subject and teacher', /^Mathematics/);
  await button(page, 'Place it').tap();
  await expect(page.getByText('Lesson placed')).toBeVisible();
});

test('no other lesson is removed than the one that its sheet names', async ({ open, school }) => {
  // This is the school's own object and not a copy: what is written to its lessons below turns up
  // on the page at its next read.
  const draft = timetablesOf(school as unknown as School).find(({ status }) => status === 'DRAFT')!;
  const vice = await school.as('vice.principal');
  await vice.post(`/timetable/${draft.id}/generate`, { replaceExisting: true });
  // Writes to the lessons directly, without a request from the page, so the page learns of the new
  // room only when it reads again.
  const colleagueMovesAllTo = (room: string) => {
    for (const lesson of draft.lessons) lesson.room = room;
  };
  const page = await open({ as: 'vice.principal', at: '/timetable' });
  await button(page, /^v2 · Second semester/).tap();
  // A filled period has " · " in its text and a free one does not. The `s` flag lets the dot run
  // across line breaks within the button.
  const lesson = button(page, /^Period \d.* · /s).first();
  await expect(lesson).toBeVisible();
  colleagueMovesAllTo('Hall');
  await lesson.tap();
  await expect(page.getByText(/^Currently .* in Hall\.$/)).toBeVisible();

  const { length } = draft.lessons;
  // The sheet still says "Hall" while the lesson is now in the library. Removing must be refused,
  // as the user agreed to something that no longer holds.
  colleagueMovesAllTo('Library');
  await button(page, 'Remove it').tap();
  await expect(page.getByText(/has changed this meanwhile/)).toBeVisible();
  expect(draft.lessons).toHaveLength(length);
});

test('a new week does not take the place of lessons that a colleague has placed since', async ({
  open,
  school,
}) => {
  const draft = timetablesOf(school as unknown as School).find(({ status }) => status === 'DRAFT')!;
  const page = await open({ as: 'vice.principal', at: '/timetable' });
  await button(page, /^v2 · Second semester/).tap();
  // The page must have read the draft before the colleague fills it. Otherwise it would already
  // know of the lessons, and there would be nothing to notice.
  await expect(button(page, 'Generate the week')).toBeVisible();
  await (
    await school.as('vice.principal')
  ).post(`/timetable/${draft.id}/generate`, { replaceExisting: true });
  const [lesson] = draft.lessons;
  await button(page, 'Generate the week').tap();
  await expect(page.getByText(/^Lessons were placed or removed meanwhile/)).toBeVisible();
  // `toContain` compares by identity, so a newly made lesson with the same contents would not
  // pass. The very lesson from before must still be there.
  expect(draft.lessons).toContain(lesson);
});

test('the next lesson is placed after one that got no answer', async ({ open }) => {
  const page = await open({ as: 'vice.principal', at: '/timetable' });
  await button(page, /^v2 · Second semester/).tap();
  const place = async (period: RegExp) => {
    await button(page, period).tap();
    await choose(page, 'Subject and teacher', /^Mathematics/);
    await button(page, 'Place it').tap();
  };
  // The pattern covers both placing a lesson and reading the week of a class, with one path
  // segment for the id. With both cut off, the page cannot find out either whether the lesson was
  // placed, hence "No answer from the school".
  const mendLine = await breakLine(page, /\/timetable\/[^/]+\/(slots|class)/);
  await place(/^Period 1/);
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  await button(page, 'Close').last().tap();
  // The week itself could not be read while the line was broken, so it is fetched again before the
  // next period is tapped.
  await button(page, 'Try again').tap();
  await place(/^Period 2/);
  await expect(page.getByText('Lesson placed')).toBeVisible();
});

test('a teacher sees the own week and every class, and changes nothing', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/timetable' });
  await page.getByText('My week').tap();
  await expect(page.getByText('9A · Room 9')).toBeVisible();
  await button(page, 'Sat').waitFor({ state: 'detached' });
  await button(page, /^v2 · Second semester/).tap();
  // Waiting for a free period shows that the week has been drawn. The counts of zero below would
  // also hold on a page that is still loading.
  await expect(page.getByText('Free').first()).toBeVisible();
  await expect(button(page, /^Period 1/)).toHaveCount(0);
  await expect(button(page, 'Generate the week')).toHaveCount(0);
});

test('a short Friday, a new laboratory and a teacher who is away on Mondays', async ({ open, school }) => {
  const page = await open({ as: 'vice.principal', at: '/timetable/setup' });
  // The "Add" buttons are told apart by position alone, counted from 0: schedules, rooms, then the
  // times when teachers cannot come. A section put in between would shift them.
  const add = (section: number) => button(page, 'Add').nth(section).tap();

  await add(0);
  await page.getByLabel('Name').fill('Short Friday');
  // Monday to Friday start out chosen, so tapping four of them leaves Friday, as "Fri · 4 periods"
  // confirms further down.
  for (const day of ['Mon', 'Tue', 'Wed', 'Thu']) await button(page, day).tap();
  await button(page, 'Add a period').tap();
  await page.getByLabel('Ends').last().fill('9:55');
  await button(page, 'Save the schedule').tap();
  await expect(page.getByText('Times are written as 24-hour HH:MM, like 08:45.')).toBeVisible();
  await page.getByLabel('Ends').last().fill('10:40');
  // Both times are now well formed, but 08:30 falls within the first period. 08:50 is accepted
  // later, so that period ends after 08:30 and no later than 08:50.
  await page.getByLabel('Starts').nth(1).fill('08:30');
  await button(page, 'Save the schedule').tap();
  // In a toast, and beside the times of that period.
  await expect(page.getByText('Period 2 starts before Period 1 has finished')).toHaveCount(2);
  await page.getByLabel('Starts').nth(1).fill('08:50');
  await button(page, 'Save the schedule').tap();
  await expect(page.getByText('Fri · 4 periods')).toBeVisible();

  await add(1);
  await page.getByLabel('Name').fill('Chemistry lab');
  await page.getByLabel('Code').fill('lab-2');
  await choose(page, 'Kind', 'Science lab');
  await button(page, 'Save').tap();
  await expect(page.getByText('LAB-2 · Science lab · 40 seats')).toBeVisible();

  await add(2);
  await choose(page, 'Teacher', /^Hiwot Tadesse/);
  await expect(button(page, 'Record it')).toBeDisabled();
  await choose(page, 'Day', 'Mon');
  // The school records it, but its answer is lost on the way.
  await page.route('**/timetable/constraints', loseAnswer);
  await button(page, 'Record it').tap();
  await expect(page.getByText('Recorded', { exact: true })).toBeVisible();
  await expect(button(page, /^Hiwot Tadesse.*Cannot$/s)).toBeVisible();

  // Who cannot come has no lessons in the next week that is made.
  const vice = await school.as('vice.principal');
  const { items } = await vice.get('/timetable?status=DRAFT');
  await vice.post(`/timetable/${items[0].id}/generate`, { replaceExisting: true });
  const { week } = await vice.get(`/timetable/${items[0].id}/check`);
  const hiwot = week.teachers.find(({ teacherName }: any) => teacherName.startsWith('Hiwot Tadesse'));
  // Days are numbered with Monday as 1. The teacher must still appear in the week, or `hiwot`
  // would be undefined and this line would throw.
  expect(hiwot.days).not.toContain(1);
});

test('a subject goes from one teacher to another, with its class', async ({ open, school }) => {
  const page = await open({ as: 'vice.principal', at: '/timetable/teaching' });
  await choose(page, 'Teacher', /^Hiwot Tadesse/);
  await expect(page.getByText('4 assignments')).toBeVisible();
  await hold(button(page, /^Mathematics · MAT.*9A/));
  await page.getByLabel('Reason').fill('Goes on leave for the second semester.');
  await button(page, 'Remove it').tap();
  await expect(page.getByText('3 assignments')).toBeVisible();

  await button(page, 'Assign a teacher').tap();
  await choose(page, 'Class', /^9A/);
  await choose(page, 'Subject', 'Mathematics');
  await expect(page.getByPlaceholder('5')).toBeVisible();
  await button(page, 'Teacher').last().tap();
  await button(page, /^Selam/)
    .last()
    .tap();
  await button(page, 'Assign').tap();
  await expect(page.getByText('They can now see that class and its students.')).toBeVisible();

  // Asks as the teacher who gave up the class, since the page of the vice principal cannot show
  // what that teacher still gets to see.
  const teaching = await (await school.as('teacher')).get('/gradebook/teaching');
  expect(teaching.items.map(({ sectionName }: any) => sectionName)).not.toContain('9A');
});

test('the week asks no more for a subject that has just been taken from a class', async ({ open }) => {
  const page = await open({ as: 'vice.principal', at: '/explore' });
  await button(page, /^Timetable/).tap();
  await expect(page.getByText('2A · Amharic')).toBeVisible();
  // Going back keeps the app running with whatever it has already read. Opening the address afresh
  // would load everything anew and prove nothing about stale lists.
  await page.goBack();
  await button(page, /^Teaching/).tap();
  await hold(button(page, /^Amharic.*2A/));
  await page.getByLabel('Reason').fill('Is taught together with 2B.');
  await button(page, 'Remove it').tap();
  await expect(page.getByText('133 assignments')).toBeVisible();
  await page.goBack();
  await button(page, /^Timetable/).tap();
  // English comes first because "hidden" is also true of a list that has not arrived yet.
  await expect(page.getByText('2A · English')).toBeVisible();
  await expect(page.getByText('2A · Amharic')).toBeHidden();
});
