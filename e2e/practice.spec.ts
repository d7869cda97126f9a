/*
 * Sits exam papers with a poor connection, a wrong clock or a hasty finger, and checks that
 * answers and time come out right. Several attempts are started through the school's interface
 * first, so that the page opens a paper that is already running. The school holds the attempt,
 * while the page keeps unsent answers and sends them later; offline mode, routes and Playwright's
 * clock steer this. Waits for a request or response are set up before the step that sets it off.
 */
import { button, expect, holdBack, loseAnswer, test } from './journey';

test('a pupil sits a paper over a line that comes and goes, and loses no answer', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'student', at: '/exam-practice' });
  await expect(page.getByText(/grade 12 national exam\.$/)).toBeVisible();
  await button(page, /^English \d/).click();
  await button(page, /^2016 E\.C\. · Round 2 · Booklet A/).click();
  await button(page, 'Start the clock').click();
  // The clock runs while the page loads, so up to ten minutes may be gone: from 2:00:00 down to
  // 1:50:00.
  await expect(page.getByRole('timer')).toHaveText(/^(2:00:00|1:5\d:\d\d)$/);

  await expect(page.getByText('Read this first')).toBeVisible();
  // Two quick taps on an answer don't take it back.
  await page.getByRole('radio', { name: 'A. the grandmother' }).dblclick();
  await expect(page.getByText('1/10 answered')).toBeVisible();

  await page.context().setOffline(true);
  await button(page, 'Next').click();
  await expect(page.getByText(/^Every morning Almaz/)).toBeHidden();
  await button(page, 'Read this first').click();
  await expect(page.getByText(/^Every morning Almaz/)).toBeVisible();
  await page.getByRole('radio', { name: 'B. to mend the bridge' }).click();
  // The second choice replaces the first. A result of 2 correct with 2 answered shows that this
  // last one is what counted.
  await page.getByRole('radio', { name: 'A. to build a road' }).click();
  await expect(page.getByText(/^Not saved\./)).toBeVisible();
  // This label is the place in the paper, question 2 of 10, not the number of answers: a test
  // below finds it at 1 on a paper without answers.
  await button(page, '2/10').click();
  await button(page, 'Hand in').click();
  await expect(page.getByText('8 not answered')).toBeVisible();
  await button(page, 'Hand in').last().click();
  await expect(page.getByRole('dialog').getByText(/^Not saved\./)).toBeVisible();

  await page.context().setOffline(false);
  // The sheet stayed open after the failed try, so the same button works again, and 2 of 10 gives
  // 20%.
  await button(page, 'Hand in').last().click();
  await expect(page.getByText('20%', { exact: true })).toBeVisible();
  await expect(page.getByText('2 correct out of 10')).toBeVisible();

  await page.goBack();
  await expect(button(page, /^2016 E\.C\. .*Best 20%/)).toBeVisible();
  const { attempts } = await (await school.as('student')).get('/practice');
  expect(attempts[0]).toMatchObject({ subject: 'ENGLISH', yearEc: 2016, correct: 2 });
});

test('a paper is handed in when its time is up, and can be carried on until then', async ({
  open,
  school,
}) => {
  const pupil = await school.as('student12');
  const { papers } = await pupil.get('/practice');
  const paper = papers.find(({ subject }: { subject: string }) => subject === 'MATHS');
  const { attemptId } = await pupil.post(`/practice/papers/${paper.id}/start`);
  const page = await open({ as: 'student12', at: `/exam-practice/${attemptId}` });
  await button(page, 'Next').click();
  // The picture comes with the headers of the signed-in pupil.
  await button(page, 'Enlarge the picture').click();
  // An img element can't send headers of its own, so the picture is fetched first and shown from a
  // blob address.
  await expect(page.locator('img[src^="blob:"]').last()).toBeVisible();
  await button(page, 'Close the picture').click();
  await page.getByRole('radio', { name: /24 cm²/ }).click();

  // 120 minutes less 115 leave 5, and the pattern allows for two more lost on the way. The next
  // jump of 5 ends the time, and the paper is handed in without a press.
  await page.clock.fastForward(115 * 60_000);
  await expect(page.getByRole('timer')).toHaveText(/^(5:00|[34]:\d\d)$/);
  await page.clock.fastForward(5 * 60_000);
  await expect(page.getByText(/^1 correct out of/)).toBeVisible();
  await page.getByRole('tab', { name: /^Wrong and not answered/ }).click();
  await expect(page.getByText('Right', { exact: true })).toBeHidden();
});

test('a paper goes on though the clock of the phone is set, forwards or back', async ({ open, school }) => {
  const pupil = await school.as('student12');
  const { papers } = await pupil.get('/practice');
  const { attemptId } = await pupil.post(`/practice/papers/${papers[0].id}/start`);
  const page = await open({ as: 'student12', at: `/exam-practice/${attemptId}` });
  const hasTwoHours = () => expect(page.getByRole('timer')).toHaveText(/^(2:00:00|1:5\d:\d\d)$/);
  await hasTwoHours();
  for (const time of ['15:20', '03:20']) {
    const asked = page.waitForResponse(`**/attempts/${attemptId}`);
    // Moves the time of day without firing timers. Had the page counted by the phone's clock
    // alone, a jump of hours would have used up the time or stretched it; instead it asks the
    // school again.
    await page.clock.setSystemTime(`2026-11-24T${time}:00+03:00`);
    await asked;
    await hasTwoHours();
  }
});

test('a hand-in on its way is taken back with its sheet, and a tap too many begins none', async ({
  open,
  school,
}) => {
  const pupil = await school.as('student');
  const english = async () =>
    (await pupil.get('/practice')).papers.find(({ subject }: { subject: string }) => subject === 'ENGLISH');
  const { attemptId } = await pupil.post(`/practice/papers/${(await english()).id}/start`);
  const page = await open({ as: 'student', at: `/exam-practice/${attemptId}` });
  await button(page, /^1\/\d+$/).click();
  await button(page, /^Question \d+$/)
    .last()
    .click();
  await button(page, 'Hand in').click();
  const sheet = page.getByRole('dialog', { name: 'Hand in' });
  const last = sheet.getByRole('button', { name: 'Hand in' });
  await expect(last).toBeDisabled();

  const recover = await holdBack(page, '**/answers');
  // The click waits until the button is enabled. It is shut at first, so that a second quick tap
  // on the button that opened the sheet doesn't hand the paper in.
  await last.click();
  await sheet.getByRole('button', { name: 'Close' }).first().click();
  await expect(sheet).toBeHidden();
  const answered = page.waitForResponse('**/answers');
  await recover();
  // Without this wait the checks below could pass before the late answer had a chance to hand the
  // paper in.
  await answered;
  await button(page, 'Previous').click();
  await expect(page.getByRole('timer')).toBeVisible();
  expect((await english()).runningAttemptId).toBe(attemptId);
});

test('answers that could not be sent outlive the app', async ({ open, school }) => {
  const pupil = await school.as('student');
  const { papers } = await pupil.get('/practice');
  const { attemptId } = await pupil.post(`/practice/papers/${papers[0].id}/start`);
  const page = await open({ as: 'student', at: `/exam-practice/${attemptId}` });
  await page.getByRole('radio', { name: 'B. Almaz' }).click();
  await page.route('**/answers', route => route.abort());
  // The route stops this choice on its way to the school, so finding it after the reload shows
  // that it was stored outside the running page.
  await page.getByRole('radio', { name: 'A. the grandmother' }).click();
  await page.reload();
  await expect(page.getByRole('radio', { name: 'A. the grandmother' })).toBeChecked();
  await expect(page.getByText(/^Not saved\./)).toBeVisible();

  await page.unroute('**/answers');
  await page.clock.runFor('00:06');
  await expect(page.getByText(/^Not saved\./)).toBeHidden();
  // A single A: the late answer took the place of B, which was given before to the same question.
  expect(Object.values((await pupil.get(`/practice/attempts/${attemptId}`)).answers)).toEqual(['A']);
});

test('a paper whose start is not answered opens all the same, for its clock runs', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'student', at: '/exam-practice?subject=ENGLISH%7Cnull' });
  await button(page, /^2015 E\.C\./).click();
  await page.route('**/start', loseAnswer);
  await button(page, 'Start the clock').click();
  // The school did start the paper, so the page must find the running attempt; a second start
  // would show up in the records.
  await expect(page.getByRole('timer')).toBeVisible();
  const { papers } = await (await school.as('student')).get('/practice');
  expect(papers.slice(0, 3).map(({ tries }: { tries: number }) => tries)).toEqual([1, 0, 1]);
  expect(school.records.changes.filter(({ path }) => path.endsWith('/start'))).toHaveLength(1);
});

test('a mother reads through her child’s paper, but sits none and sees no other', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'parent12', at: '/exam-practice' });
  await button(page, /E\.C\. · .*\d\/\d/)
    .first()
    .click();
  await expect(page.getByText('Answers are from the official key.')).toBeVisible();
  await expect(button(page, 'Sit it again')).toBeHidden();

  const { attempts } = await (await school.as('student11')).get('/practice');
  // The id comes from another pupil's account, so the address is a real one but the reader has no
  // right to it.
  await open({ as: 'parent12', at: `/exam-practice/${attempts[0].id}` });
  await expect(page.getByText('This paper is not available to you.')).toBeVisible();
});

test('anybody can see which papers there are', async ({ open }) => {
  const page = await open();
  await page.getByRole('link', { name: 'Exam practice' }).click();
  await expect(page.getByText(/^Grade 12 national exam · 27 papers/)).toBeVisible();
  await expect(page.getByText('2015–2017 E.C.').first()).toBeVisible();
  await button(page, 'Sign in to practise').click();
  await expect(page.getByRole('link', { name: 'Exam practice' })).toBeVisible();

  await open({ as: 'parent12', at: '/practice' });
  await button(page, 'Sign in to practise').click();
  await expect(page.getByRole('alertdialog')).toContainText('is signed in on this phone');
});
