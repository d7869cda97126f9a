/*
 * Tests the mark book from entering a mark to handing in a term's results, with special care for
 * marks that are typed but not yet stored. The page is opened and worked by small helpers, while
 * `grid` and `scoresOf` read the same class through the API, so a test can compare what the page
 * shows with what the school holds. Several tests fail, delay or lose a save, since a page that
 * misjudges what was stored would drop a mark or overwrite a newer one. The later ones cover
 * handing in, results sent back, locked terms and the office's view.
 */
import type { Page } from '@playwright/test';
import type { DemoSchool } from '../demo-school/school';
import { expect, holdBack, inQuestion, loseAnswer, test } from './journey';

/** The teacher's mathematics in 9A, the class of sixty, as the school now holds it. */
async function grid(school: DemoSchool, term = 1) {
  const teacher = await school.as('teacher');
  const { items } = await teacher.get('/gradebook/teaching');
  const { sectionId, subjectId } = items.find(({ sectionName }: any) => sectionName === '9A');
  const { terms } = await teacher.get('/academic/years/active');
  // `term` counts from zero, so the default of 1 means the second term, the one in which the mark
  // book opens.
  return teacher.get(`/gradebook?sectionId=${sectionId}&subjectId=${subjectId}&termId=${terms[term].id}`);
}

/**
 * Gives the entries for one piece of work by pupil name. A pupil without an entry comes out as
 * undefined, which is not the same as an entry with a null score for somebody absent. Two pupils
 * of one name would fall together. Each call reads afresh, so a result shows the moment at which
 * it was asked for.
 */
async function scoresOf(school: DemoSchool, title: string) {
  const { assessments, rows } = await grid(school);
  const { id } = assessments.find((work: any) => work.title === title);
  return Object.fromEntries(rows.map((row: any) => [row.name, row.scores[id]]));
}

/**
 * Waiting for the heading makes sure that the book is drawn before a test goes on to tap in it.
 */
const openBook = async (page: Page) => {
  await page.getByRole('button', { name: 'Mathematics 9A' }).click();
  await expect(page.getByText('Assessments · Term 2')).toBeVisible();
};
const openQuiz = async (page: Page) => {
  await openBook(page);
  await page.getByRole('button', { name: 'Quiz 2' }).click();
  await expect(page.getByText('out of 20', { exact: true })).toBeVisible();
};

/**
 * Four pupils in the order of the class list. The order matters, because Enter leads from one to
 * the next.
 */
const [first, second, third, fourth] = [
  'Yordanos Bekele Yohannes',
  'Henok Dereje Dawit',
  'Chaltu Getachew Kebede',
  'Feven Kebede Tolosa',
];
/**
 * Each field is labelled with the pupil's full name, and only an exact match keeps a similar name
 * out.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const save = (page: Page) => page.getByRole('button', { name: 'Save', exact: true });

test('a teacher enters the marks of a quiz', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openQuiz(page);
  await expect(save(page)).toBeDisabled();

  // The keyboard's own key leads down the class.
  await field(page, first).click();
  await page.keyboard.type('17,5');
  await page.keyboard.press('Enter');
  // Lands with the second pupil, since Enter has moved on, and is ten times the most that the quiz
  // allows.
  await page.keyboard.type('200');
  await page.keyboard.press('Enter');
  await page.keyboard.type('0');
  await page.getByRole('switch', { name: fourth }).click();
  // Three marks and one absence make four, the impossible mark included.
  await expect(page.getByText('out of 20 · 4 unsaved')).toBeVisible();

  await save(page).click();
  await expect(page.getByText(`${second}: 200 is more than 20.`)).toBeVisible();
  // One wrong mark holds back the whole save, the correct ones with it.
  expect((await scoresOf(school, 'Quiz 2'))[first]).toBeUndefined();

  await field(page, second).fill('20');
  await save(page).click();
  await expect(page.getByText('Saved. These marks now count toward the term result.')).toBeVisible();
  await expect(page.getByText('unsaved')).toBeHidden();
  // What was typed with a comma is shown with a point once the school has it.
  await expect(field(page, first)).toHaveValue('17.5');
  await expect(field(page, fourth)).toHaveValue('');
  // Zero is a mark and is kept as one; an absence has no score but is recorded.
  expect(await scoresOf(school, 'Quiz 2')).toMatchObject({
    [first]: { score: '17.5' },
    [second]: { score: '20' },
    [third]: { score: '0' },
    [fourth]: { score: null, isAbsent: true },
  });

  await page.goBack();
  // The absent pupil counts as marked, hence four and not three.
  await expect(page.getByRole('button', { name: 'Quiz 2 Quiz · 4 of 60 marked' })).toBeVisible();
});

test('the mark that holds up the others comes into sight from far down the class', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openQuiz(page);
  const boxes = page.getByRole('textbox');
  // The eighth pupil, whichever that is: the name is read from the label so that the field can be
  // found again later.
  const wrong = await boxes.nth(7).getAttribute('aria-label');
  await field(page, wrong!).fill('200');
  // The wheel scrolls what lies under the pointer, so it has to be over the list.
  await page.mouse.move(200, 600);
  // Rows far from view are taken out of the page altogether. The list is scrolled until the field
  // no longer exists, as otherwise bringing it back would prove little.
  await expect(async () => {
    await page.mouse.wheel(0, 1500);
    await expect(field(page, wrong!)).toHaveCount(0, { timeout: 500 });
  }).toPass();
  await save(page).click();
  await expect(page.getByText(`${wrong}: 200 is more than 20.`)).toBeVisible();
  // The page has to draw the row again and scroll it fully into sight, not just name the pupil.
  await expect(field(page, wrong!)).toBeInViewport({ ratio: 1 });
});

test('marks typed while a save runs stay unsaved, and a failed save loses nothing', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openQuiz(page);
  const scores = '**/assessment/*/scores';

  // Cut off before it reaches the school, so nothing is stored and both marks have to remain
  // unsaved.
  await page.route(scores, route => route.abort());
  await field(page, first).fill('11');
  await field(page, second).fill('12');
  await save(page).click();
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();
  await expect(page.getByText('2 unsaved')).toBeVisible();
  await page.unroute(scores);

  // The save with 11 and 12 is under way but held. The two marks typed next are therefore not part
  // of it.
  const letGo = await holdBack(page, scores);
  await save(page).click();
  await field(page, second).fill('13');
  await field(page, third).fill('14');
  await letGo();
  await expect(page.getByText('Saved.')).toBeVisible();
  // The second pupil's 13 differs from the 12 just saved, and the third's 14 was never sent. The
  // first pupil's 11 is done.
  await expect(page.getByText('2 unsaved')).toBeVisible();
  await expect(field(page, second)).toHaveValue('13');
  await expect(field(page, third)).toHaveValue('14');
  // The school has what was sent and not what stands in the fields now.
  const held = await scoresOf(school, 'Quiz 2');
  expect(held).toMatchObject({ [first]: { score: '11' }, [second]: { score: '12' } });
  expect(held[third]).toBeUndefined();
});

/** The school does what it is asked, and its answers are lost on the way. */
const loseAnswers = (page: Page, address: string) => page.route(address, loseAnswer);

test('after a lost answer the marks that were sent stay unsaved, and the school is read again', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openQuiz(page);
  await field(page, first).fill('14.5');
  await save(page).click();
  await expect(page.getByText('Saved.')).toBeVisible();

  // The 3 is stored, but the page does not hear of it and still knows 14.5 as the last saved mark.
  await loseAnswers(page, '**/assessment/*/scores');
  await field(page, first).fill('3');
  await save(page).click();
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();
  await field(page, first).fill('14.5');
  // Going by its last known mark, the page would see no change in 14.5 and leave the school with
  // 3. After a lost answer it has to send the mark again.
  await expect(page.getByText('1 unsaved')).toBeVisible();
  await page.unroute('**/assessment/*/scores');
  await save(page).click();
  await expect(page.getByText('Saved.')).toBeVisible();
  expect(await scoresOf(school, 'Quiz 2')).toMatchObject({ [first]: { score: '14.5' } });

  await loseAnswers(page, '**/assessment/*/scores');
  await field(page, first).fill('4');
  await save(page).click();
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();
  await page.getByRole('link', { name: 'Marks, back' }).click();
  await page.getByRole('button', { name: 'Leave' }).click();
  await page.getByRole('button', { name: 'Quiz 2' }).click();
  // The 4 was stored as well. Opened anew, the quiz shows it from the school, though the page had
  // left it as unsaved.
  await expect(field(page, first)).toHaveValue('4');
});

test('a mark that was typed back to the old one gives way to a newer one from elsewhere', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openQuiz(page);
  await field(page, first).fill('12');
  // Back to the empty field it began with, so there is nothing to save for this pupil.
  await field(page, first).fill('');
  const { assessments, rows } = await grid(school);
  const { id } = assessments.find(({ title }: any) => title === 'Quiz 2');
  const { studentId } = rows.find(({ name }: any) => name === first);
  // A mark from elsewhere, of which the open page does not know yet.
  await (await school.as('teacher')).post(`/assessment/${id}/scores`, { scores: [{ studentId, score: 15 }] });

  await field(page, second).fill('9');
  await save(page).click();
  // Saving the second pupil's mark brings the 15 in. Had the emptied field been treated as a
  // change, it would have wiped that mark out.
  await expect(field(page, first)).toHaveValue('15');
  await expect(page.getByText('unsaved')).toBeHidden();
});

test('a save, and handing in, wait for the save that an earlier page began', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openQuiz(page);
  // Held from here on, across leaving the quiz and coming back to it.
  const letGo = await holdBack(page, '**/assessment/*/scores');
  await field(page, first).fill('11');
  await save(page).click();
  await page.getByRole('link', { name: 'Marks, back' }).click();
  await page.getByRole('button', { name: 'Leave' }).click();
  // The results would go without that mark.
  await expect(page.getByRole('button', { name: 'Hand in 52 results' })).toBeDisabled();

  await page.getByRole('button', { name: 'Quiz 2' }).click();
  await field(page, second).fill('12');
  await save(page).click();
  // The second save is waiting behind the first. Sending both at once would leave their order to
  // chance.
  await expect(save(page)).toBeDisabled();
  await letGo();
  await expect(page.getByText('Saved.')).toBeVisible();
  await expect(page.getByText('unsaved')).toBeHidden();
  await expect(field(page, first)).toHaveValue('11');
  // Both saves arrived, the one begun before leaving and the one begun after.
  expect(await scoresOf(school, 'Quiz 2')).toMatchObject({
    [first]: { score: '11' },
    [second]: { score: '12' },
  });
});

test('the keyboard leaves a pupil whose next one is not drawn yet', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openQuiz(page);
  const lastDrawn = page.getByRole('textbox').last();
  // Ordinary focusing would scroll the field into view, and scrolling would draw the pupils below
  // it.
  await lastDrawn.evaluate(element => element.focus({ preventScroll: true }));
  await page.keyboard.type('7');
  await page.keyboard.press('Enter');
  // With no next field to go to, the focus must not stay behind either: this 8 would turn the mark
  // into 78.
  await page.keyboard.type('8');
  await expect(page.getByText('1 unsaved')).toBeVisible();
  await expect(page.locator('input:focus')).toHaveCount(0);
  // Exactly one field holds the 7, so the 8 went nowhere.
  await expect(page.getByRole('textbox').and(page.locator('[value="7"]'))).toHaveCount(1);
});

test('work in a state that the app does not know yet is listed like any other', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await page.route('**/gradebook?*', async route => {
    const response = await route.fetch();
    const grid = await response.json();
    // Only the first piece of work is changed; everything else is the school's real answer.
    grid.assessments[0].status = 'IN_MODERATION';
    await route.fulfill({ response, json: grid });
  });
  await openBook(page);
  // The label is made out of the unknown state itself instead of being left out or breaking the
  // list.
  await expect(page.getByText('In moderation')).toBeVisible();
});

test('saved marks stay on show when the school cannot be asked again', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openQuiz(page);
  // The save still gets through, but the reading after it fails. The page has to take the mark
  // from what it saved.
  await page.route('**/gradebook?*', route => route.abort());
  await field(page, first).fill('7,5');
  await save(page).click();
  await expect(page.getByText('Saved.')).toBeVisible();
  await expect(field(page, first)).toHaveValue('7.5');
  await expect(page.getByText('unsaved')).toBeHidden();
  expect(await scoresOf(school, 'Quiz 2')).toMatchObject({ [first]: { score: '7.5' } });
});

test('unsaved marks hold back leaving the page', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openQuiz(page);
  await field(page, first).fill('9');
  const back = page.getByRole('link', { name: 'Marks, back' });
  const question = page.getByRole('alertdialog', { name: 'Leave without saving?' });

  // Three ways out are tried in turn: the link, the browser's own way back and closing the tab.
  // Each has to ask first.
  await back.click();
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(field(page, first)).toHaveValue('9');

  // Called inside the page, because `page.goBack` would wait for a navigation that the question is
  // holding up.
  await page.evaluate(() => history.back());
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(field(page, first)).toHaveValue('9');

  const asked = page.waitForEvent('dialog');
  // Not awaited: closing now depends on the browser's dialog, which is answered below. The
  // listener for it has to be there already.
  page.close({ runBeforeUnload: true });
  const dialog = await asked;
  expect(dialog.type()).toBe('beforeunload');
  // Dismissing means staying, so the test can go on with the same page and the mark still unsaved.
  await dialog.dismiss();

  await back.click();
  await question.getByRole('button', { name: 'Leave' }).click();
  await expect(page.getByText('Assessments · Term 2')).toBeVisible();
});

/** The exam of this term is still ahead, so it asks first. */
async function handIn(page: Page) {
  // Finding the button by its number also checks, on a second call, that a failed attempt left all
  // 52 still to be handed in.
  await page.getByRole('button', { name: 'Hand in 52 results' }).click();
  await expect(page.getByRole('alertdialog').getByText(/No marks yet:\s.*Final exam$/)).toBeVisible();
  await inQuestion(page, 'Hand in').click();
}

test('a teacher hands in what is complete', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openBook(page);
  await page.getByRole('button', { name: 'Still missing marks' }).click();
  await expect(page.getByText(fourth).first()).toBeVisible();

  const submit = '**/gradebook/results/submit';
  // The attempt is cut off before the school hears of it, unlike the lost answer in a later test.
  await page.route(submit, route => route.abort());
  await handIn(page);
  await expect(page.getByText('Nothing was handed in')).toBeVisible();
  await page.unroute(submit);

  await handIn(page);
  await expect(page.getByText('Handed in 52 results')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Nothing to hand in yet' })).toBeDisabled();

  // Asked in another role, so the check does not rest on the teacher's own view.
  const principal = await school.as('vice.principal');
  const section = school.records.sections.find(({ name }) => name === '9A')!;
  const { subjects } = await principal.get(
    `/gradebook/results/readiness?sectionId=${section.id}&termId=${school.records.years[0].terms[1].id}`,
  );
  const mathematics = subjects.find(({ subjectName }: any) => subjectName === 'Mathematics');
  // Mathematics has 60 pupils, and the other eight lack marks and stay out.
  expect(mathematics.pupils.filter(({ status }: any) => status === 'SUBMITTED')).toHaveLength(52);
});

test('a result that was sent back stands in the mark book with its name and the reason', async ({
  open,
  school,
}) => {
  const section = school.records.sections.find(({ name }) => name === '9A')!;
  const place = { sectionId: section.id, termId: school.records.years[0].terms[1].id };
  const teacher = await school.as('teacher');
  // The state that the page is to show is prepared through the API: computed, handed in where
  // complete, then sent back for two pupils.
  await teacher.post('/gradebook/compute', place);
  await teacher.post('/gradebook/results/submit', { ...place, completeOnly: true });
  const principal = await school.as('principal');
  const { items } = await principal.get(
    `/gradebook/results?sectionId=${place.sectionId}&termId=${place.termId}`,
  );
  const resultIds = items
    .filter(({ student }: any) =>
      [first, third].some(name => name.startsWith(student.firstName) && name.endsWith(student.lastName)),
    )
    .flatMap(({ subjects }: any) => subjects)
    .filter(({ subject }: any) => subject.name === 'Mathematics')
    .map(({ id }: any) => id);
  await principal.post('/gradebook/results/return', { resultIds, note: 'Is the test 38, or 83?' });

  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openBook(page);
  await expect(page.getByText('Sent back: Is the test 38, or 83?')).toBeVisible();
  // Both pupils share one note and are named together.
  await expect(page.getByText(`${first}, ${third}`)).toBeVisible();
});

test('results that were handed in count as such when the answer is lost', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openBook(page);
  await loseAnswers(page, '**/gradebook/results/submit');
  await handIn(page);
  // The page has to learn from a new reading that the results arrived. It says so without a
  // number, unlike after a normal answer.
  await expect(page.getByText('Your results are handed in')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Nothing to hand in yet' })).toBeDisabled();
});

test('the marks of a locked term can only be read', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/gradebook' });
  await openBook(page);
  await page.getByRole('button', { name: 'Term 1' }).click();
  await expect(page.getByText('This term is locked. Marks can no longer be changed.')).toBeVisible();
  await page.getByRole('button', { name: 'Quiz 1' }).click();
  // The marks stay readable in their fields but take no typing, and there is no Save at all.
  await expect(field(page, first)).not.toBeEditable();
  await expect(page.getByText('This term is locked. Marks can no longer be changed.').last()).toBeVisible();
  await expect(save(page)).toBeHidden();
});

test('the office finds a class, sees how far its subjects are and computes it', async ({ open }) => {
  const page = await open({ as: 'school.admin', at: '/gradebook' });
  await page.getByPlaceholder('Find a class').fill('z');
  await expect(page.getByText('No class matches.')).toBeVisible();
  // Spaces and small letters make no difference to the search.
  await page.getByPlaceholder('Find a class').fill(' 9a ');
  await page.getByRole('button', { name: '9A 60 students' }).click();
  const mathematics = page.getByRole('button', { name: 'Mathematics' });
  // Ready and submitted are separate counts: 52 results are complete, and none of them has been
  // handed in.
  await expect(mathematics).toContainText('52 of 60 ready');
  await expect(mathematics).toContainText('0 submitted');
  await expect(page.getByRole('button', { name: 'Physics' })).toContainText('Submitted');

  await page.getByRole('button', { name: 'Compute results for this class' }).click();
  // All 60 are computed, including the eight that are not ready in mathematics.
  await expect(page.getByText('Computed 60 report cards')).toBeVisible();

  await mathematics.click();
  await expect(page.getByText('Hiwot Tadesse Alemu teaches this subject here')).toBeVisible();
  // The office can look at the subject but not hand in for its teacher. The sentence before it is
  // awaited first, since on a page still loading nothing would be found either.
  await expect(page.getByText('Hand in results')).toBeHidden();
});
