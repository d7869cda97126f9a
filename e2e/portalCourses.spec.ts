/*
 * Uses the timetable, the courses and the quizzes of the portal as a pupil, with a clock that the
 * tests move by hand. The longest test follows one try at a quiz from the question before it,
 * through a lost answer, to the result, and counts in the school's record that it was started and
 * handed in once. The others turn on time: how much is left, a try that ended unnoticed, and a
 * phone whose own clock is wrong. Where a test needs a state that the page has not seen, it makes
 * it over the API.
 */
import { idOf } from '../demo-school/data/ids';
import { aSecondLater, button, expect, holdBack, inQuestion, loseAnswer, test } from './journey';

const GEOGRAPHY = idOf('course', '9A GEO');
/**
 * The quiz's id is derived from the id of its course, so the course has to come first.
 */
const QUIZ = idOf('quiz', GEOGRAPHY);

test('a family reads the week of a class, with the lesson that is on', async ({ open }) => {
  const page = await open({ as: 'student', at: '/portal/me/timetable' });
  await expect(page.getByLabel('Now: Biology, 5 minutes left')).toBeVisible();
  await expect(page.getByRole('heading').filter({ hasText: /day$/ }).first()).toHaveText('Tuesday');
  // The break goes by without being a lesson.
  await page.clock.runFor('06:00');
  await expect(page.getByText('Starts in 19 minutes')).toBeVisible();
});

test('a pupil goes from a subject into its quiz and back, and is marked once', async ({ open, school }) => {
  const page = await open({ as: 'student', at: '/portal/me/courses' });
  await button(page, 'Geography, Amanuel Zerihun').click();
  await expect(page.getByText('Chapter 3', { exact: true })).toBeVisible();
  await page.getByRole('tab', { name: 'Quizzes · 2' }).click();
  const begun = () => school.records.changes.filter(({ path }) => path.endsWith(`/quizzes/${QUIZ}/start`));
  await button(page, /^Maps in five minutes/).click();
  await expect(page.getByRole('alertdialog')).toContainText('Maps in five minutes: opening it uses up a try');
  await inQuestion(page, 'Cancel').click();
  await expect(page.getByText('Not tried')).toHaveCount(2);
  // Cancelling must not use up the only try, so nothing may have been started yet.
  expect(begun()).toHaveLength(0);
  await button(page, /^Maps in five minutes/).click();
  await inQuestion(page, 'Start the quiz').click();
  await page.getByRole('radio', { name: 'True' }).click();
  await page.getByRole('checkbox', { name: 'A scale' }).click();
  await page.getByRole('checkbox', { name: 'A key to its signs' }).dblclick();

  // The school marks it, but its answer is lost on the way, and so is the question what became of it.
  await page.route('**/submit', loseAnswer);
  // The pattern stops at the id of the try, so handing in, at an address that goes on with
  // /submit, is not caught by it.
  await page.route('**/attempts/*', route => route.abort());
  const handIn = async () => {
    // Two quick presses must bring up one question; with two on the screen the checks on it would
    // fail.
    await button(page, 'Hand in').dblclick();
    const question = page.getByRole('alertdialog');
    await expect(question).toContainText('1 not answered yet');
    await question.getByRole('button', { name: 'Hand in' }).click();
  };
  await handIn();
  await expect(page.getByRole('alertdialog')).toContainText('Can’t reach the school');
  await button(page, 'OK').click();
  await page.unroute('**/attempts/*');
  // A second thought comes too late, and the pupil is told.
  await page.getByRole('checkbox', { name: 'A scale' }).click();

  // Nobody can take back what the school may be marking.
  const answer = await holdBack(page, '**/attempts/*');
  await handIn();
  // Going back while the answer is held must neither leave the page nor ask about unsaved work.
  await page.getByRole('link', { name: /back$/ }).click();
  await aSecondLater(page);
  await expect(page.getByText('Leave without saving?')).toBeHidden();
  await answer();
  // The mark is for the answers that were sent first; the box changed afterwards has no part in
  // it.
  await expect(page.getByLabel('Handed in, 67%, Passed')).toBeVisible();
  await expect(page.getByText('The school has this already, as it was first sent')).toBeVisible();
  const result = page.url();

  await button(page, 'Back to the course').click();
  await expect(button(page, /^Maps in five minutes/)).toBeHidden();
  await expect(page.getByText('1 of 1 tries')).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Courses' })).toBeVisible();
  // A browser leads back to the result, too.
  await page.goto(result);
  await expect(page.getByLabel('Handed in, 67%, Passed')).toBeVisible();
  const calls = school.records.changes.map(({ path }) => path);
  expect(begun()).toHaveLength(1);
  // The school took the first handing in although its answer was lost. The second must end with
  // that result and not be recorded as another.
  expect(calls.filter(path => path.endsWith('/submit'))).toHaveLength(1);
});

test('a quiz says how much time is left', async ({ open, school }) => {
  const pupil = await school.as('student');
  const { items } = await pupil.get(`/learning/my/${pupil.account.personId}/courses`);
  const physics = items.find(({ subject }: { subject: { name: string } }) => subject.name === 'Physics');
  const { quizzes } = await pupil.get(`/learning/my/${pupil.account.personId}/courses/${physics.id}`);
  const page = await open({ as: 'student', at: `/portal/me/quizzes/${quizzes[0].id}` });
  await expect(page.getByRole('timer')).toHaveText('10 min left');
  // 10 minutes less 8:15 leaves 1:45, which is shown rounded up as 2. Two minutes more go past the
  // end.
  await page.clock.runFor('08:15');
  await expect(page.getByRole('timer')).toHaveText('2 min left!');
  await page.clock.runFor('02:00');
  await expect(page.getByRole('timer')).toContainText('Time is up');
});

test('a try that was running hours ago is not taken for one that still is', async ({ open, school }) => {
  const pupil = await school.as('student');
  const own = `/learning/my/${pupil.account.personId}`;
  const { items } = await pupil.get(`${own}/courses`);
  const physics = items.find(({ subject }: { subject: { name: string } }) => subject.name === 'Physics');
  const { quizzes } = await pupil.get(`${own}/courses/${physics.id}`);
  const { id } = await pupil.post(`${own}/quizzes/${quizzes[0].id}/start`);
  const page = await open({ as: 'student', at: `/portal/me/courses/${physics.id}` });
  await page.getByRole('tab', { name: /^Quizzes/ }).click();
  // The page has just shown the quiz with its try running; this ends the try without the page
  // being told.
  await pupil.post(`${own}/attempts/${id}/submit`, { answers: [] });

  await page.clock.fastForward('03:00:00');
  // Moving the clock does not by itself tell the page that somebody is looking at it again, so the
  // event is sent by hand.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.getByText('1 of 2 tries', { exact: false })).toBeVisible();
  await button(page, /what do you know/).click();
  await expect(inQuestion(page, 'Start the quiz')).toBeVisible();
});

test('a phone whose clock is days behind opens the quiz that is open, and says how much time is left', async ({
  open,
  page,
  now,
}) => {
  // Sets the browser's clock back by days before the app is opened, while the school goes on with
  // its own time.
  await page.clock.setSystemTime('2026-11-21T03:20:00+03:00');
  await page.route('**/api/v1/**', async route => {
    const response = await route.fetch();
    // The right time reaches the app through the Date header. A script from another origin can
    // read that header only if the response exposes it.
    const date = { Date: new Date(now).toUTCString(), 'Access-Control-Expose-Headers': 'Date' };
    await route.fulfill({ response, headers: { ...response.headers(), ...date } });
  });
  await open({ as: 'student', at: '/portal/me/courses' });
  await button(page, /^Physics/).click();
  await page.getByRole('tab', { name: /^Quizzes/ }).click();
  await button(page, /what do you know/).click();
  await inQuestion(page, 'Start the quiz').click();
  await expect(page.getByRole('timer')).toHaveText('10 min left');

  // It is asked once for a try.
  await page.goBack();
  await aSecondLater(page);
  await button(page, /what do you know/).click();
  // The try goes on without the question being put again. Only moments have gone by, and rounding
  // up still gives 10.
  await expect(page.getByRole('timer')).toHaveText('10 min left');
});
