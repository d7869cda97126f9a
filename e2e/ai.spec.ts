/*
 * Takes the AI features through a browser: report summaries, scanned mark sheets, the school's
 * settings and the operators' budget. The demo school runs in the same process, so a test can read
 * or change its records directly, besides calling its API as another person. Several tests delay
 * or drop an answer to see that the page neither shows old data nor loses a change. Waiting for
 * generated text is shortened by moving the page's own clock.
 */
import type { School } from '../demo-school/area';
import { aiSettingsOf } from '../demo-school/data/ai';
import { idOf } from '../demo-school/data/ids';
import {
  aSecondLater,
  button,
  choose,
  chooseFiles,
  expect,
  holdBack,
  inQuestion,
  loseAnswer,
  paperOf,
  test,
} from './journey';

test('a family reads a summary once its class teacher has corrected and approved it', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: '/ai/summaries' });
  await choose(page, 'Term', 'Term 1');
  await button(page, /^Henok Dereje Dawit.*Needs attention/).tap();
  await expect(page.getByText('It names a mark that is not among the facts.')).toBeVisible();

  const family = await school.as('guardian407');
  const { id: studentId } = school.records.pupils.find(({ studentNumber }) => studentNumber === 'SEL-0434')!;
  // Asks the API as the family, so the test sees what they are given and not what the teacher's
  // page shows.
  const read = () =>
    family.get(`/ai/family/summary?studentId=${studentId}&termId=${idOf('term', '2026-09-01')}`);
  expect(await read()).toEqual({ available: false });

  // The spaces at both ends are deliberate: the family's copy is compared without them at the end.
  await page.getByLabel('Overview').fill(' Henok asks good questions. ');
  await page.getByLabel('Strengths (one per line)').fill('Geometry\n  \nHelps others ');
  await page.evaluate(() => history.back());
  // Going back with unsaved text brings up a question. Cancel stays on the page and keeps the
  // words, which the approval then needs.
  await inQuestion(page, 'Cancel').click();
  await button(page, 'Approve').tap();
  await expect(page.getByText('Families see it with the report card.')).toBeVisible();
  await expect(button(page, /^Henok Dereje Dawit.*Approved/)).toBeVisible();
  // No separate save was pressed, so this also shows that the correction was not left behind when
  // the summary was approved.
  expect((await read()).page.sections[0].paragraphs).toEqual(['Henok asks good questions.']);
});

test('a rewritten summary takes the place of the old text, also in the form', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/ai/summaries' });
  await button(page, /^Yordanos Bekele Yohannes/).tap();
  await page.getByLabel('Overview').fill('Old words');
  await button(page, 'Rewrite (3 left)').tap();
  await page.getByLabel('What to change (optional)').fill('She draws well');
  await button(page, 'Rewrite').tap();
  await expect(page.getByText('Usually under a minute.')).toBeVisible();
  // While the new text is being written the form is gone, so nobody can go on editing the old one.
  await expect(page.getByLabel('Overview')).toHaveCount(0);
  // Moves the page's clock on by 5.1 seconds, so that the timers it has set for that span fire
  // without a real wait.
  await page.clock.runFor(5100);
  // The guidance closes the new text, so matching the end is enough and the words before it may
  // vary.
  await expect(page.getByLabel('Overview')).toHaveValue(/She draws well\.$/);
  await expect(button(page, 'Rewrite (2 left)')).toBeVisible();
});

test('an old text never stands in for one that was written since', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/ai/summaries' });
  const overview = page.getByLabel('Overview');
  await button(page, /^Yordanos Bekele Yohannes/).tap();
  await page.route('**/regenerate', loseAnswer);
  await button(page, 'Rewrite (3 left)').tap();
  await page.getByLabel('What to change (optional)').fill('She draws well');
  await button(page, 'Rewrite').tap();
  // The answer is lost, the summary is written all the same: how soon, hangs on how often the page asks for it.
  await expect(async () => {
    // Each try moves the clock on and then looks for half a second. With a longer timeout a failed
    // try would hold up the next one, and without the next one the page's clock would stand still.
    await page.clock.runFor(5100);
    await expect(overview).toHaveValue(/She draws well\.$/, { timeout: 500 });
  }).toPass();

  const [, id] = page.url().match(/summaries\/(.+)$/)!;
  await page.goBack();
  // Makes sure that the summary has been left before it is rewritten behind the page's back.
  await expect(overview).toHaveCount(0);
  const teacher = await school.as('teacher');
  await teacher.post(`/ai/summaries/${id}/regenerate`, { guidance: 'She sings' });
  // The loop needs no body: each round waits for an answer from the school, and it ends once the
  // status is no longer GENERATING.
  while ((await teacher.get(`/ai/summaries/${id}`)).status === 'GENERATING');
  await button(page, /^Yordanos Bekele Yohannes/).tap();
  // The page has shown the text about drawing before; if it used that copy again, this would fail.
  await expect(overview).toHaveValue(/She sings\.$/);
});

test('a photographed mark sheet fills the mark book after its rows were checked', async ({
  open,
  school,
}) => {
  const { id: sectionId, gradeId } = school.records.sections.find(({ name }) => name === '9A')!;
  // The subject is looked up by grade as well as by code, so that it belongs to the grade of 9A.
  const { id: subjectId } = school.records.subjects.find(
    subject => subject.gradeId === gradeId && subject.code === 'MAT',
  )!;
  const termId = idOf('term', '2026-11-16');
  const teacher = await school.as('teacher');
  // Used before the scan to find the quiz and its pupils, and after it to see what was really
  // saved.
  const readBook = () =>
    teacher.get(`/gradebook?sectionId=${sectionId}&subjectId=${subjectId}&termId=${termId}`);
  const { assessments, rows } = await readBook();
  const quiz = assessments.find(({ title }: any) => title === 'Quiz 2').id;
  const [, marked] = rows;
  // Gives the second pupil in the book a mark of 3 beforehand, which the scan then threatens to
  // replace.
  await teacher.post(`/assessment/${quiz}/scores`, { scores: [{ studentId: marked.studentId, score: 3 }] });

  const page = await open({ as: 'teacher', at: '/ai/scan' });
  await choose(page, 'Assessment', /^9A · Mathematics · Quiz 2/);
  const paper = await paperOf(page);
  await button(page, 'Print mark sheet').tap();
  // Attached rather than visible, as a sheet meant for the printer need not show on the screen.
  await expect(paper.getByText('Mark out of 20')).toBeAttached();
  await button(page, 'Scan the printed sheet').tap();

  await expect(button(page, 'Read the marks')).toBeDisabled();
  await chooseFiles(button(page, 'Choose'), { 'sheet.jpg': 'photo' });
  await expect(page.getByText('The photo is small: check the marks well.')).toBeVisible();
  await button(page, 'Read the marks').tap();
  await page.clock.runFor(3100);

  await expect(page.getByText('2 row(s) to check against the paper')).toBeVisible();
  // The row was read for a pupil who has a mark, and is another's.
  await button(page, /Check$/).tap();
  await expect(page.getByText('Replace the existing 3')).toBeVisible();
  // Gives the row to the 21st pupil in the book. The warning about the existing 3 has to go, since
  // it belonged to the pupil chosen before.
  await choose(page, 'Pupil', new RegExp(rows[20].studentNumber));
  await expect(page.getByText('Replace the existing 3')).toHaveCount(0);
  await button(page, 'Confirm').tap();
  await button(page, /Must fix$/).tap();
  await choose(page, 'Pupil', /SEL-0436/);
  await page.getByRole('tab', { name: 'Mark' }).tap();
  const mark = page.getByLabel('Mark (out of 20)');
  // The comma counts as a decimal sign: 20,5 is refused for being above 20, while 12,5 is taken
  // and comes back from the school as 12.5.
  await mark.fill('20,5');
  await expect(page.getByText('Not a mark this assessment allows.')).toBeVisible();
  await mark.fill('12,5');
  await button(page, 'Confirm').tap();
  await expect(page.getByText('Every highlighted row is checked')).toBeVisible();
  // Checking all the rows is not enough; the box below must be ticked as well before anything can
  // be saved.
  await expect(button(page, 'Save to the gradebook')).toBeDisabled();
  await page.getByLabel('I have checked these marks against the paper sheet').click();
  await button(page, 'Save to the gradebook').tap();
  await expect(page.getByText('11 marks saved')).toBeVisible();

  // Keyed by student number, and each row's marks by the id of the assessment, so the three pupils
  // can be looked up directly.
  const scores = new Map((await readBook()).rows.map((row: any) => [row.studentNumber, row.scores[quiz]]));
  expect(scores.get('SEL-0436')).toMatchObject({ score: '12.5' });
  // Still the 3 from the start: moving the row to another pupil left this mark alone.
  expect(scores.get(marked.studentNumber)).toMatchObject({ score: '3' });
  expect(scores.get(rows[20].studentNumber)).toMatchObject({ score: expect.any(String) });
});

test('a photo that is lost on the way is not taken for the one before it', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/ai/scan' });
  await button(page, 'Scan my own sheet').tap();
  await expect(page.getByText('Photos (0)')).toBeVisible();
  const addPhoto = () => chooseFiles(button(page, 'Choose'), { 'sheet.jpg': 'photo' });
  // The page doesn't show the first one yet.
  const showFirst = await holdBack(page, /\/ai\/scans\/[\w-]+$/);
  await addPhoto();
  await expect(page.getByText('Page 1 added')).toBeVisible();
  await page.route('**/pages', route => route.abort());
  await aSecondLater(page);
  await addPhoto();
  // The first photo turns up just after the second upload has failed. A page that merely counted
  // photos could take it for the second, so the failure must be told and the number must be 1.
  await showFirst();
  await expect(page.getByText('Photo not added')).toBeVisible();
  await expect(page.getByText('Photos (1)')).toBeVisible();
});

test('the school tells its families, and two quick changes both stand', async ({ open, school }) => {
  // This is the school's own settings object, not a copy: what is set here reaches the page, and
  // what the page saves can be read from it at the end.
  const settings = aiSettingsOf(school as unknown as School);
  settings.notice = { confirmedAt: null, confirmedBy: null };
  const page = await open({ as: 'school.owner', at: '/ai/settings' });
  await button(page, 'We have sent this notice').tap();
  await expect(page.getByText('Report Summary can now be used.')).toBeVisible();

  const languages: string[] = [];
  await page.route('**/ai/settings', async (route, request) => {
    // Holds each change for 400 ms before it goes to the school, so the next click falls while the
    // one before is still on its way.
    if (request.method() === 'PATCH') await new Promise(later => setTimeout(later, 400));
    // A request without a body gives null here, which could not be taken apart without the empty
    // object.
    const { language } = request.postDataJSON() ?? {};
    if (language) languages.push(language);
    await route.continue();
  });
  await page.getByLabel('Kindergarten').click();
  await page.getByLabel('Grades 1–4').click();
  const days = page.getByLabel('Keep the photos for (days)');
  await days.fill('400');
  // The number is judged when the field loses focus: 400 becomes 90, and 6.5 becomes 7.
  await days.blur();
  await expect(days).toHaveValue('90');
  await days.fill('6.5');
  await days.blur();
  await expect(days).toHaveValue('7');
  // Who has pressed the wrong language goes back to the right one at once.
  for (const language of ['አማርኛ', 'English']) await page.getByRole('tab', { name: language }).click();
  // Polled because the changes are held back. Both languages must arrive, in the order pressed, or
  // the school would be left with the wrong one.
  await expect.poll(() => languages).toEqual(['am', 'en']);
  // Had the second click been built on the settings from before the first, kg would be missing.
  expect(settings.preferences.studentVersionBands).toEqual(['secondary', 'kg', 'lower_primary']);
});

test('a figure is saved though somebody goes from its field right off the page', async ({ open, school }) => {
  const page = await open({ as: 'school.owner', at: '/explore' });
  await page.getByLabel('Search everything').fill('AI settings');
  await button(page, /^AI settings/).click();
  await page.getByLabel('Keep the photos for (days)').fill('30');
  // Leaves without a blur from the test, so the page itself must save the figure on the way out.
  await page.evaluate(() => history.back());
  await expect.poll(() => aiSettingsOf(school as unknown as School).preferences.imageRetentionDays).toBe(30);
});

test('a late answer to the first of two quick changes takes nothing back from the second', async ({
  open,
}) => {
  const page = await open({ as: 'school.owner', at: '/ai/settings' });
  const mean = page.getByLabel('Compare with the class average');
  // Waits until the settings have been read, because the route below leaves every later read
  // without an answer.
  await expect(mean).not.toBeChecked();
  let answers = 0;
  await page.route('**/ai/settings', async (route, request) => {
    // What is read afterwards would put it right.
    if (request.method() !== 'PATCH') return;
    // The school makes the change at once; what comes late is the answer to it.
    const response = await route.fetch();
    // The counter is 0 for the first answer, which is held for 600 ms, and 1 for the second, which
    // goes straight through.
    if (!answers++) await new Promise(later => setTimeout(later, 600));
    await route.fulfill({ response });
  });
  await page.getByLabel('Mention class position').click();
  await mean.click();
  await expect(mean).toBeChecked();
  await expect(page.getByLabel('Mention class position')).not.toBeChecked();
  // Shows that two changes were really sent; answers are counted before the wait, so a held one is
  // included.
  expect(answers).toBe(2);
});

test('the operators set the budget and switch everything off', async ({ open }) => {
  const page = await open({ as: 'platform.super.admin', at: '/platform/ai' });
  await expect(page.getByLabel('Spent, $97, of $120')).toBeVisible();
  const budget = page.getByLabel('Monthly budget (USD)');
  // Neither an amount with a comma nor an empty field is taken for a number: the budget goes back
  // to 120, not to 1, 1500 or 0.
  await budget.fill('1,500');
  await budget.blur();
  await expect(budget).toHaveValue('120');
  await budget.fill('');
  await budget.blur();
  await expect(budget).toHaveValue('120');
  await budget.fill('9.5');
  await budget.blur();
  // A budget below what has been spent is accepted, and the amount spent stays at 97.
  await expect(page.getByLabel('Spent, $97, of $9.50')).toBeVisible();
  await page.getByLabel('AI on for the platform').click();
  // Switching off reaches work that is already waiting too: the four queued jobs are cancelled and
  // their number is told.
  await expect(page.getByText('4 queued job(s) cancelled.')).toBeVisible();
});
