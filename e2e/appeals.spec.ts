/*
 * Two journeys follow a disputed mark: a teacher answers an appeal and proposes a new mark, and a
 * principal decides on corrections that are waiting. The first ends with a change that is still
 * pending, the second shows what an approval does to the results. Both work on the page and then
 * ask the school itself, so a message on the screen is not enough to pass.
 */
import { button, choose, expect, holdBack, inQuestion, test } from './journey';

const NAME = 'Yordanos Abebe Fikadu';

test('a teacher tells a family that it was right, and which mark was wrong', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/gradebook/appeals' });
  // Counting starts at zero, so this is the second appeal in the list, that of the student named
  // above.
  await button(page, 'Answer it').nth(1).click();
  const send = button(page, 'Send the answer');
  await page.getByLabel('What to tell them').fill('The test was out of 30; I will have it put right.');
  await expect(send).toBeEnabled();
  // Not before the marks are there to be named.
  const arrive = await holdBack(page, '**/gradebook/appeals/*/marks');
  await page.getByRole('tab', { name: 'They were right' }).click();
  // The answer is long enough, as the enabled button showed before; it is the missing marks that
  // hold the sending up.
  await expect(send).toBeDisabled();
  await arrive();
  await expect(send).toBeEnabled();
  // The test is out of 30, so 31 is refused and blocks the sending.
  await page.getByLabel('What Test 1 should be').fill('31');
  await expect(page.getByText('A new mark has to be a number', { exact: false })).toBeVisible();
  await expect(send).toBeDisabled();
  // A slip among marks that are not sent holds nothing up.
  await page.getByRole('tab', { name: 'The mark stands' }).click();
  await expect(send).toBeEnabled();
  await page.getByRole('tab', { name: 'They were right' }).click();
  // An answer alone changes no mark, and there is only one.
  await page.getByLabel('What Test 1 should be').fill('');
  await send.click();
  // Without a new mark the page asks before it sends. Declining leaves the appeal unanswered and
  // the form open, so a mark can still be entered.
  await inQuestion(page, 'Not yet').click();
  // The comma is a decimal sign: 12,5 is shown as 12.5 / 30 and kept as the number 12.5.
  await page.getByLabel('What Test 1 should be').fill('12,5');
  await send.click();
  await expect(page.getByText(`${NAME} has been told`)).toBeVisible();
  await expect(page.getByText('The change goes to whoever approves results.', { exact: true })).toBeVisible();
  await page.getByRole('tab', { name: 'Everything' }).click();
  await expect(page.getByText(/^Test 1: .* → 12\.5 \/ 30$/)).toBeVisible();
  // The teacher's answer has only proposed the change: for the principal it is still waiting.
  const { items } = await (await school.as('principal')).get('/gradebook/corrections?status=PENDING');
  expect(items[0]).toMatchObject({ toScore: 12.5, score: { student: { studentNumber: 'SEL-0454' } } });
});

test('a mark moves when the principal has approved its correction, and the card with it', async ({
  open,
  school,
}) => {
  const { records } = school;
  const principal = await school.as('principal');
  const section = records.sections.find(({ name }) => name === '9A')!;
  const place = `sectionId=${section.id}&termId=${records.years[0].terms[0].id}`;
  // Asks the school anew at each call, so the same function gives the result before and after the
  // decision.
  const mathematics = async () => {
    const { items } = await principal.get(`/gradebook/results?${place}`);
    const card = items.find(({ student }: any) => student.studentNumber === 'SEL-0436');
    return card.subjects.find(({ subject }: any) => subject.name === 'Mathematics');
  };
  const before = await mathematics();

  const page = await open({ as: 'principal', at: '/gradebook/corrections' });
  await button(page, 'Decide').first().click();
  // The first try has no note and is refused; the form stays open for the second.
  await button(page, 'Record the decision').click();
  await expect(page.getByText('Say why, in at least ten characters', { exact: false })).toBeVisible();
  await page.getByLabel('Note').fill('Checked against the script.');
  await button(page, 'Record the decision').click();
  await expect(page.getByText('Decision recorded')).toBeVisible();
  const after = await mathematics();
  expect(after.finalPercent).toBeGreaterThan(before.finalPercent);
  // The corrected card stays published; approval does not send it back to an earlier state.
  expect(after.status).toBe('PUBLISHED');
  // The note becomes the reason of the change. The last entry is the right one as long as nothing
  // else is changed in between.
  expect(records.changes.at(-1)!.reason).toBe('Checked against the script.');

  // The next one starts afresh, and who asks for more decides it later.
  await button(page, 'Decide').first().click();
  await expect(page.getByLabel('Note')).toHaveValue('');
  await choose(page, 'Decision', 'Ask for more before deciding');
  await page.getByLabel('Note').fill('Which of the two keys was it?');
  await button(page, 'Record the decision').click();
  await expect(page.getByText('Nothing waiting')).toBeVisible();
  await page.getByRole('tab', { name: 'All' }).click();
  // Playwright refuses a click that matches several buttons, so leaving out first() also shows
  // that a single correction is left to decide.
  await button(page, 'Decide').click();
  await page.getByLabel('Note').fill('It was the key of group A.');
  await button(page, 'Record the decision').click();
  await expect(button(page, 'Decide')).toHaveCount(0);
});
