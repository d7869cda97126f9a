/*
 * Drives a teacher's page for one assignment in the browser and compares what it shows with what
 * the school's API holds. Pages come from `open`, while calls through `school.as` go past the
 * page, so a test can tell what was stored from what is merely displayed. The tests share one
 * assignment and the path built from its id, which they open, request and intercept. The counts in
 * the button texts come from the demo data: the first test marks three of the 36 that the other
 * two also expect, so the tests cannot share one changed school.
 */
import { idOf } from '../demo-school/data/ids';
import { button, expect, inQuestion, test } from './journey';

const WORK = idOf('assignment', '9A MAT Measure your classroom');
/**
 * The page address and the API path are the same; in the browser's own requests `/api/v1` stands
 * before it.
 */
const read = `/learning/assignments/${WORK}`;

interface HandIn {
  id: string;
  status: string;
  score: number | null;
  feedback: string | null;
  student: { firstName: string; lastName: string };
}
const nameOf = ({ student }: HandIn) => `${student.firstName} ${student.lastName}`;

test('a teacher marks one hand-in after another while the list is still being read', async ({
  open,
  school,
}) => {
  const teacher = await school.as('teacher');
  const handIns = async (): Promise<HandIn[]> => (await teacher.get(read)).submissions;
  // Compared with null, since a mark of zero is a mark too. The sheet is expected to lead through
  // the waiting hand-ins in the order in which the API lists them.
  const [first, second, third] = (await handIns()).filter(({ score }) => score === null);

  const page = await open({ as: 'teacher', at: read });
  const markAll = button(page, 'Mark the 36 waiting');
  await expect(markAll).toBeVisible();
  // The wait begins before the click, because a response that came in between would be missed.
  const isReadAnew = page.waitForResponse(`**/api/v1${read}`);
  await markAll.click();
  await isReadAnew;
  const sheet = page.getByRole('dialog');
  // After a last look before the first mark the page cannot read the list again, and what was marked still stands in it
  // as waiting.
  let looks = 0;
  // The first request sees 0 and goes through. Each later one sees 1 or more, and the handler
  // returns without answering it, so that reading neither succeeds nor fails but hangs.
  await page.route(`**/api/v1${read}`, route => (looks++ ? undefined : route.continue()));

  await expect(sheet.getByText(nameOf(first!))).toBeVisible();
  await expect(button(page, 'Save and next')).toBeDisabled();
  // Half a mark over the limit is enough to keep the button shut, just as the empty field did.
  await sheet.getByLabel('Mark out of 20').fill('20.5');
  await expect(sheet.getByText('This assignment is marked out of 20')).toBeVisible();
  await expect(button(page, 'Save and next')).toBeDisabled();
  // A decimal comma is accepted, and the spaces around the feedback are cut off: the school ends
  // up with 17.5 and "Well drawn.".
  await sheet.getByLabel('Mark out of 20').fill('17,5');
  await sheet.getByLabel('Feedback (optional)').fill(' Well drawn. ');
  await button(page, 'Save and next').click();

  await expect(page.getByText(`On to ${second!.student.firstName}.`)).toBeVisible();
  await expect(sheet.getByText(nameOf(second!))).toBeVisible();
  // A mark left standing here would be saved for the next pupil.
  await expect(sheet.getByLabel('Mark out of 20')).toHaveValue('');
  // What the sheet itself has saved since is nobody else's, however long a class takes.
  await page.clock.fastForward('00:20:00');
  await sheet.getByLabel('Mark out of 20').fill('9');
  await button(page, 'Save and next').click();
  await expect(sheet.getByText(nameOf(third!))).toBeVisible();
  // Zero has to count as a mark and not as an empty field. With it three are done, and 36 − 3
  // gives the 33 below, though the page cannot read the list.
  await sheet.getByLabel('Mark out of 20').fill('0');
  await button(page, 'Save and stop').click();
  await expect(sheet).toBeHidden();
  await expect(button(page, 'Mark the 33 waiting')).toBeVisible();

  const marked = await handIns();
  const markOf = ({ id }: HandIn) => marked.find(each => each.id === id);
  expect(markOf(first!)).toMatchObject({ status: 'GRADED', score: 17.5, feedback: 'Well drawn.' });
  // The feedback written for the first pupil must not travel on to the second.
  expect(markOf(second!)).toMatchObject({ score: 9, feedback: null });
  expect(markOf(third!)).toMatchObject({ score: 0 });
});

test('what could not be saved stays, and a link that could run a script stays shut', async ({
  open,
  page,
}) => {
  // The real answer is fetched and changed only in its links, so the rest of the page works on
  // ordinary data.
  await page.route(`**/api/v1${read}`, async route => {
    const answer = await (await route.fetch()).json();
    for (const handIn of answer.submissions) handIn.linkUrl = 'javascript:alert(1)';
    await route.fulfill({ json: answer });
  });
  await open({ as: 'teacher', at: read });
  await button(page, 'Mark the 36 waiting').click();
  await button(page, 'javascript:alert(1)').click();
  await expect(page.getByText('Something went wrong. Please try again.')).toBeVisible();
  // One page in the context means that the tap opened no further tab.
  expect(page.context().pages()).toHaveLength(1);

  await page.route('**/grade', route => route.abort());
  await page.getByLabel('Mark out of 20').fill('12');
  await button(page, 'Save and next').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await button(page, 'Close').last().click();
  await button(page, 'Cancel').click();
  // Neither the failed save nor cancelling the next question may empty the field.
  await expect(page.getByLabel('Mark out of 20')).toHaveValue('12');
});

test('closed homework takes nothing more and can still be marked', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: read });
  await button(page, 'Close for submissions').click();
  await expect(page.getByRole('alertdialog')).toContainText('Close it to late work?');
  await inQuestion(page, 'Close it').click();
  await expect(page.getByText('Closed for submissions')).toBeVisible();
  await expect(button(page, 'Close for submissions')).toBeHidden();
  await expect(button(page, 'Mark the 36 waiting')).toBeVisible();
  const child = (await (await school.as('student')).get('/portal/children')).children[0].id;
  const family = await school.as('student');
  // Sent straight to the API, so the refusal is shown to be the school's own and not just a button
  // missing from the page.
  await expect(
    family.post(`/learning/my/${child}/assignments/${WORK}/submit`, { body: 'Late' }),
  ).rejects.toThrow('409');
});
