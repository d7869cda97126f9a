/*
 * Follows a teacher, and at times the office, through the pages of a course: opening it, chapters,
 * homework, quizzes, groups, lesson plans and material. Most steps are made on the page, and the
 * school is then asked directly whether they have arrived, sometimes as another person, such as a
 * pupil. The tests share the course in `COURSE` but no state, as each gets a fresh demo school.
 * The buttons are found by exact name, or by a pattern where the name goes on with text that may
 * vary.
 */
import { coursesOf } from '../demo-school/data/courses';
import { idOf } from '../demo-school/data/ids';
import { aSecondLater, button, expect, holdBack, inQuestion, loseAnswer, test } from './journey';

/**
 * Has to come out as the same id that the demo data gives this course: it stands in the addresses
 * below, and the last test looks the course up by it.
 */
const COURSE = idOf('course', '9A MAT');

test('a teacher opens a course for a class and shares it', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/learning' });
  await button(page, 'Open a course').click();
  for (const [field, choice] of [
    ['Academic year', '2019 E.C.'],
    ['Class', '12A'],
    ['Subject', 'Mathematics'],
  ]) {
    await button(page, field).click();
    // With several dialogs open, the choice is sought in the last one, which is the list that the
    // field has just opened.
    await page.getByRole('dialog').last().getByRole('button', { name: choice }).click();
  }
  await button(page, 'Open it').click();
  await expect(page.getByText('Space opened')).toBeVisible();
  await expect(page.getByText('Mathematics · 12A')).toBeVisible();
  await button(page, 'Share with the class').first().click();
  await expect(page.getByText('Shared with the class')).toBeVisible();
  const { items } = await (await school.as('teacher')).get('/learning/courses');
  // The first course at the school is the new one and is published, so the first share button on
  // the page belonged to it.
  expect(items[0]).toMatchObject({ section: { name: '12A' }, isPublished: true });
});

test('a teacher covers a chapter, sets homework that reaches the families, and frames a quiz', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: `/learning/${COURSE}` });
  await expect(page.getByText('This class has covered 2 of 5 chapters.', { exact: false })).toBeVisible();
  await button(page, 'Mark covered').first().click();
  // The day comes from the `now` of the journey, 2026-11-24, and not from the computer's own date.
  await expect(page.getByText('Covered 24 November 2026')).toBeVisible();
  await button(page, /^What to remember/).click();
  await expect(page.getByText(/^The number system/)).toBeVisible();
  await button(page, 'Close').last().click();

  await button(page, /^Homework \(/).click();
  await button(page, 'Set homework').click();
  await page.getByLabel('Title').fill('Draw three triangles');
  // A title alone is not enough: the homework still lacks the day on which it is due.
  await expect(button(page, 'Save as a draft')).toBeDisabled();
  await button(page, 'Due').click();
  await page.getByRole('dialog').last().locator('input[type=date]').fill('2026-11-26');
  await button(page, 'Done').click();
  // The school saves the draft but its answer is lost. The count of one below shows that the draft
  // appears all the same, and not twice.
  await page.route('**/assignments', loseAnswer);
  await button(page, 'Save as a draft').click();
  await expect(page.getByText('Set it when the class should see it.')).toBeVisible();
  await expect(page.getByText('Draw three triangles')).toHaveCount(1);
  const family = await school.as('student');
  // Asks anew at each call, and turns the work into text so that the title is found wherever it
  // stands in it.
  const workAtHome = async () => JSON.stringify((await family.get('/portal/dashboard')).focus.work);
  expect(await workAtHome()).not.toContain('Draw three triangles');
  // Holds the page's next reading of the course, so that it still knows the homework as a draft
  // after the class has been told. The address ends with the course, so calls to addresses below
  // it pass.
  const readAgain = await holdBack(page, `**/learning/courses/${COURSE}`);
  await button(page, 'Set it').first().click();
  await expect(page.getByText('The class has been told.')).toBeVisible();
  // On a slow line nobody has it told twice.
  await expect(button(page, 'Set it').first()).toBeDisabled();
  // Also waits until a reading has really been held, which proves that the page asks for the
  // course again.
  await readAgain();
  expect(await workAtHome()).toContain('Draw three triangles');
  // Asks to close the homework and then takes it back: the button must be usable again, and the
  // pupil must still see the work.
  await button(page, 'Close').first().click();
  await inQuestion(page, 'Keep it open').click();
  await expect(button(page, 'Close').first()).toBeEnabled();
  expect(await workAtHome()).toContain('Draw three triangles');
  await button(page, /^Draw three triangles/).click();
  await button(page, 'Close for submissions').click();
  await inQuestion(page, 'Close it').click();
  await expect(page.getByText('Closed for submissions')).toBeVisible();
  await page.goBack();

  await button(page, /^Quizzes \(/).click();
  await button(page, 'Set a quiz').click();
  await page.getByLabel('Title').fill('Ten minutes on triangles');
  await button(page, 'Save and write the questions').click();
  await expect(page).toHaveURL(/\/learning\/quizzes\/[\w-]+$/);
});

test('a teacher forms a group, and a plan goes to the office and comes back', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: `/learning/${COURSE}` });
  await button(page, 'Groups').click();
  await expect(page.getByText(/^Not in any group: /)).toBeVisible();
  await button(page, 'Disband').nth(1).click();
  await expect(page.getByText('Disbanded')).toBeVisible();
  await button(page, 'Form a group').click();
  await page.getByLabel('Name').fill('Group C');
  const pupils = page.getByRole('dialog').getByRole('button', { name: /SEL-/ });
  // Places count from zero, so these are the eleventh and twelfth pupils in the list.
  for (const place of [10, 11]) await pupils.nth(place).click();
  await expect(button(page, 'Form it')).toBeDisabled();
  await button(page, 'Who leads it').click();
  await page.getByRole('dialog').last().getByRole('button').last().click();
  // The last tap chose the leader, and a second one on the same spot within a second would begin
  // no change.
  await aSecondLater(page);
  await button(page, 'Form it').click();
  await expect(page.getByText('Group formed')).toBeVisible();

  await button(page, 'Lesson plans').click();
  await page.getByLabel('Title').fill('Triangles');
  // Leaves the plan unsaved and comes back. The title is not typed again, so the save further down
  // works only if it was kept.
  await button(page, /^Materials/).click();
  await button(page, 'Lesson plans').click();
  await button(page, 'Save the plan').click();
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  // The list has it, above the one that came back.
  await expect(button(page, 'Send for review')).toHaveCount(2);
  await button(page, 'Send for review').first().click();
  await expect(page.getByText('Sent for review')).toBeVisible();
  const plans = async () =>
    (await (await school.as('teacher')).get(`/learning/courses/${COURSE}/plans`)).items;
  // No week was chosen: the journey happens on Tuesday 24 November, and the plan goes to the
  // Monday before it, the 23rd.
  expect((await plans())[0]).toMatchObject({ title: 'Triangles', weekOf: '2026-11-23', status: 'SUBMITTED' });

  // This is the same browser page under another name, so from here on `page` shows what the office
  // sees.
  const office = await open({ as: 'school.admin', at: `/learning/${COURSE}` });
  await button(office, 'Lesson plans').click();
  await button(office, 'Send back').click();
  await office.getByLabel('Reason').fill('Say which triangles the class will draw.');
  await button(office, 'Send it back').click();
  await expect(office.getByText('The teacher has your note.')).toBeVisible();
  expect((await plans())[0].reviewNote).toBe('Say which triangles the class will draw.');
});

test('a plan that came back is put right, not written again, and a new one keeps its words beside it', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: `/learning/${COURSE}` });
  const toWeekOf = async (day: string) => {
    await button(page, 'Week beginning').click();
    const calendar = page.getByRole('dialog', { name: 'Week beginning' });
    await calendar.getByLabel('Week beginning').fill(day);
    await calendar.getByRole('button', { name: 'Done' }).click();
  };
  await button(page, 'Lesson plans').click();
  await page.getByLabel('Title').fill('Triangles');
  // A Wednesday of the week before, whose plan came back from the office. Its own title takes the
  // place of the one just typed for the present week.
  await toWeekOf('2026-11-18');
  await expect(page.getByLabel('Title')).toHaveValue('Practice and a short test');
  const activities = page.getByLabel('Activities (optional)');
  await activities.fill(`${await activities.inputValue()} Who is early draws a sixth.`);
  // What a colleague has written meanwhile is shown, and stays.
  const teacher = await school.as('teacher');
  const [plan] = (await teacher.get(`/learning/courses/${COURSE}/plans`)).items;
  const { title, weekOf, activities: known } = plan;
  // Same title and week as the plan on the page, so this changes that plan. It touches the
  // activities, which the teacher is changing too, and the objectives, which the teacher has left
  // alone.
  const theirs = {
    title,
    weekOf,
    activities: `${known} Bring rulers.`,
    objectives: 'Everybody names three.',
  };
  await teacher.post(`/learning/courses/${COURSE}/plans`, theirs);
  await button(page, 'Send for review').click();
  await expect(page.getByText('Somebody else has changed this plan.', { exact: false })).toBeVisible();
  // A field that only the colleague has changed takes over the colleague's words. Where both have
  // written, the teacher's words stay and the school's are quoted beside them.
  await expect(page.getByLabel('Objectives (optional)')).toHaveValue(theirs.objectives);
  await expect(page.getByText(`The school has: “${theirs.activities}”`)).toBeVisible();
  await aSecondLater(page);
  // The new words go along, though nobody has saved them.
  await button(page, 'Send for review').click();
  await expect(page.getByText('Sent for review')).toBeVisible();
  // Back in the week of the journey, the title typed there at the start is still waiting, though
  // it was never saved.
  await toWeekOf('2026-11-24');
  await expect(page.getByLabel('Title')).toHaveValue('Triangles');

  const { items } = await teacher.get(`/learning/courses/${COURSE}/plans`);
  // The teacher's sentence follows the original activities, and “Bring rulers.” is gone, since the
  // second press sent the teacher's words after the school's had been shown.
  expect(items[0]).toMatchObject({
    title: 'Practice and a short test',
    status: 'SUBMITTED',
    objectives: theirs.objectives,
    activities: 'Ten exercises in pairs, then a test of five questions. Who is early draws a sixth.',
  });
});

test('a file opens in a tab of its own, and an address that could run a script stays shut', async ({
  open,
  school,
}) => {
  // The change to `link` below has to reach the school that is already running, so these must be
  // the very objects that it serves. It is made before the page opens, which would otherwise have
  // read the old address.
  const { syllabuses, courses } = coursesOf({ ...school, now: () => new Date(), address: () => school.url });
  const { syllabusId } = courses.find(({ id }) => id === COURSE)!;
  const link = syllabuses
    .find(({ id }) => id === syllabusId)!
    .resources.find(({ title }) => title === 'The textbook online')!;
  link.url = 'javascript:alert(1)';

  const page = await open({ as: 'teacher', at: `/learning/${COURSE}` });
  // Listens on the whole context, because the request comes from a new tab and `page` would not
  // hear of it.
  const file = page.context().waitForEvent('request', request => request.url().endsWith('/content'));
  await button(page, /^Handout/).click();
  expect((await file).frame().page()).not.toBe(page);
  await button(page, /^The textbook online/).click();
  await expect(page.getByText('This address cannot be opened.')).toBeVisible();
});
