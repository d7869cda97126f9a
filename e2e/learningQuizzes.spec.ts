/*
 * Takes a quiz from an empty draft through publishing to closing, and checks at which point its
 * questions stop being removable. Each test creates its own quiz through the API, so it knows the
 * id and starts with no questions. The first then works mainly through the page, with helpers that
 * add a question and pick from a list. The second changes the quiz behind an open page, to see
 * what happens when that page acts on outdated knowledge.
 */
import { idOf } from '../demo-school/data/ids';
import { aSecondLater, button, expect, inQuestion, loseAnswer, test } from './journey';

const COURSE = idOf('course', '9A MAT');

test('a teacher writes a paper, takes a question off it and publishes it', async ({ open, school }) => {
  const teacher = await school.as('teacher');
  const { id } = await teacher.post(`/learning/courses/${COURSE}/quizzes`, { title: 'Ten minutes' });
  const page = await open({ as: 'teacher', at: `/learning/quizzes/${id}` });
  await expect(button(page, 'Write a question first')).toBeDisabled();

  // `answer` fills in whatever the kind of question needs, between the prompt and the button that
  // adds it.
  const ask = async (question: string, answer: () => Promise<void>) => {
    await button(page, 'Add a question').click();
    await page.getByLabel('Question', { exact: true }).fill(question);
    await answer();
    await button(page, 'Add it').click();
    // The prompt goes into the pattern unescaped, so it must hold no characters with a meaning in
    // regular expressions, and the number before it must have one digit.
    await expect(page.getByText(new RegExp(`^\\d\\. ${question}`))).toBeVisible();
  };
  const choose = async (field: string, choice: string) => {
    await button(page, field).click();
    // The list opens as a dialog over the question's own, hence the last one.
    await page.getByRole('dialog').last().getByRole('button', { name: choice, exact: true }).click();
    await aSecondLater(page);
  };
  await ask('Which is prime', async () => {
    await page.getByPlaceholder('Option 1').fill('9');
    // One option with text is not yet a question; the hint stays until there are two and one is
    // ticked.
    await expect(page.getByText('Give at least two options and tick a right one.')).toBeVisible();
    await page.getByPlaceholder('Option 2').fill('7');
    await page.getByRole('radio', { name: 'Option 2 is correct' }).click();
  });
  // The right answer is left untouched here, and True is what gets stored, as the check at the end
  // shows.
  await ask('Zero is even', () => choose('Kind', 'True or false'));
  await page.route('**/questions', loseAnswer, { times: 1 });
  await ask('Half of nine', async () => {
    await choose('Kind', 'Short written answer');
    // Each line is one accepted answer. The blank line is dropped and spaces are trimmed, which
    // leaves "4.5" and "4,5".
    await page.getByLabel('Accepted answers').fill('4.5\n\n 4,5 ');
    await page.getByRole('textbox', { name: 'Marks' }).fill('2.5');
  });
  await button(page, 'Remove').first().click();
  await expect(page.getByText('Question removed')).toBeVisible();
  // With the first question gone, the second moves up from 2 to 1.
  await expect(page.getByText('1. Zero is even')).toBeVisible();
  // Its number is that of the questions, and another one stands there already.
  await ask('One is prime', async () => {
    await choose('Kind', 'True or false');
    await choose('The right answer', 'False');
  });

  await button(page, 'Publish it').click();
  await expect(page.getByText('Published — the class can sit it now')).toBeVisible();
  await expect(button(page, 'Add a question')).toBeHidden();
  await expect(button(page, 'Remove')).toHaveCount(0);
  const { questions, status } = await teacher.get(`/learning/quizzes/${id}`);
  expect(status).toBe('PUBLISHED');
  // An array has to match in length as well, so this also proves that the removed question is gone
  // and that the lost answer did not store "Half of nine" twice.
  expect(questions).toMatchObject([
    { prompt: 'Zero is even', options: [{ label: 'True', isCorrect: true }, { isCorrect: false }] },
    { prompt: 'Half of nine', points: 2.5, acceptedAnswers: ['4.5', '4,5'] },
    { prompt: 'One is prime', options: [{ isCorrect: false }, { label: 'False', isCorrect: true }] },
  ]);

  // What the class has sat stays as it was.
  const pupil = await school.as('student');
  // Starting is enough: the attempt counts although nothing has been answered.
  await pupil.post(`/learning/my/${pupil.account.personId}/quizzes/${id}/start`);
  await aSecondLater(page);
  await button(page, 'Close it').click();
  await inQuestion(page, 'Close it').click();
  await expect(page.getByText(/attempt #1/)).toBeVisible();
  await expect(button(page, 'Remove')).toHaveCount(0);
});

test('a question that pupils have answered since the page was read is not removed', async ({
  open,
  school,
}) => {
  const teacher = await school.as('teacher');
  const { id } = await teacher.post(`/learning/courses/${COURSE}/quizzes`, { title: 'Ten minutes' });
  const question = { kind: 'SHORT_ANSWER', prompt: 'Half of nine', acceptedAnswers: ['4.5'] };
  await teacher.post(`/learning/quizzes/${id}/questions`, question);
  const page = await open({ as: 'teacher', at: `/learning/quizzes/${id}` });
  await expect(button(page, 'Remove')).toBeVisible();
  // The page was read while the quiz was a draft. Publishing, sitting and closing now happen
  // without it, so it still offers a Remove that no longer holds.
  await teacher.post(`/learning/quizzes/${id}/status`, { status: 'PUBLISHED' });
  const pupil = await school.as('student');
  await pupil.post(`/learning/my/${pupil.account.personId}/quizzes/${id}/start`);
  await teacher.post(`/learning/quizzes/${id}/status`, { status: 'CLOSED' });

  await button(page, 'Remove').click();
  await expect(page.getByText('The class has sat this quiz since the page was read.')).toBeVisible();
  // The refusal has to leave the question in the school, not just bring up a message.
  expect((await teacher.get(`/learning/quizzes/${id}`)).questions).toHaveLength(1);
});
