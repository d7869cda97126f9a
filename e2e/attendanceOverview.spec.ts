/*
 * Walks through the whole-school attendance page as principal, teacher and vice principal. The
 * first test declares a day without a register and takes it back, holding what the page says
 * against a pupil's session count read over the API. The others narrow the lists to one class,
 * read declared days without the right to declare them, and follow a missing register to where it
 * is taken and back. Counts such as 9/16 rest on the records the school starts with and on a clock
 * that begins on 24 November 2026.
 */
import { button, expect, inQuestion, test } from './journey';

test('a day without a register counts for nobody, until it is an ordinary day again', async ({
  open,
  school,
}) => {
  const principal = await school.as('principal');
  const yearId = school.records.years[0].id;
  /** How many registers the first pupil of the first class stands in. */
  const sessions = async () => {
    // Asked afresh at each call, so that counts before and after a change can be compared. A pupil
    // missing from the standings makes this throw instead of passing for nought.
    const { items } = await principal.get(`/attendance/standings?academicYearId=${yearId}`);
    return items.find(({ studentNumber }: any) => studentNumber === 'SEL-0001').sessions;
  };
  const before = await sessions();
  // No class took a register on this day, though one was expected.
  const missed = '2026-10-22';
  const { items: closures } = await principal.get('/attendance/closures');
  // Removing this closure turns the day into a school day without registers. It adds no session,
  // so the count taken just before still serves.
  await principal.remove(`/attendance/closures/${closures.find(({ date }: any) => date === missed).id}`);

  const page = await open({ as: 'principal', at: '/attendance/overview' });
  await expect(page.getByLabel('Registers taken, 9/16')).toBeVisible();
  await expect(button(page, /^9A.*Take it/)).toBeVisible();

  await button(page, 'Days without a register').click();
  // Two letters are too short for a reason, and the button stays off until there is more.
  await page.getByLabel('Reason').fill('No');
  await expect(button(page, 'Declare it')).toBeDisabled();
  await page.getByLabel('Reason').fill('The power was cut all morning.');
  // A look at another view costs nothing of it.
  await button(page, 'Everyone').click();
  // Waiting until the form has really gone gives the next steps their meaning: only then does the
  // text have to survive a change of view.
  await expect(page.getByLabel('Reason')).toBeHidden();
  await button(page, 'Days without a register').click();
  // The reason is not typed again. Had it been lost, the button would be disabled and this click
  // would time out.
  await button(page, 'Declare it').click();
  await expect(page.getByText('24 November 2026 · Register could not be taken')).toBeVisible();
  await expect(page.getByLabel('Reason')).toHaveValue('');
  // The pupil stood in one register that day. If the count was 40 before, it is 39 now and 40
  // again once the day is ordinary.
  expect(await sessions()).toBe(before - 1);

  await button(page, 'Today').click();
  await expect(page.getByText('Nothing outstanding.')).toBeVisible();
  await button(page, 'Days without a register').click();
  // The latest day comes second: Genna is still ahead.
  await button(page, 'Ordinary day').nth(1).click();
  await expect(page.getByText('The day counts again.')).toBeVisible();
  expect(await sessions()).toBe(before);

  await button(page, 'Today').click();
  // The way there would lead to today's register.
  await button(page, 'Date').click();
  await page.locator('input[type=date]').fill(missed);
  await button(page, 'Done').click();
  // None of the 16 classes has a register for that day, yet no row may offer to take one.
  await expect(page.getByLabel('Registers taken, 0/16')).toBeVisible();
  await expect(page.getByText('36 on the roll').first()).toBeVisible();
  await expect(page.getByText('Take it')).toHaveCount(0);

  // What is declared on the next morning is about that day.
  await page.clock.fastForward('24:00:00');
  await button(page, 'Days without a register').click();
  // A form that kept the day on which the page was opened would still say 24 November here.
  await expect(button(page, 'Which day')).toContainText('25 Nov');

  // The day that was picked stays: the next one would be declared for the present day unseen.
  await button(page, 'Which day').click();
  await page.locator('input[type=date]').fill('2026-12-02');
  await button(page, 'Done').click();
  await page.getByLabel('Reason').fill('The teachers are at a training.');
  await button(page, 'Declare it').click();
  await expect(page.getByText('2 December 2026 · Register could not be taken')).toBeVisible();
  await expect(button(page, 'Which day')).toContainText('2 Dec');
});

test('children who miss too much are found class by class; who may not declare days can read them', async ({
  open,
}) => {
  const page = await open({ as: 'teacher', at: '/attendance/overview' });
  await button(page, 'Needs attention').click();
  await expect(page.getByRole('heading', { name: /^\d+ children need attention$/ })).toBeVisible();
  await button(page, '9A').click();
  // A row has to be there before the absence of 10A says anything, as an empty list would hold
  // none either.
  await expect(page.getByText('3 days in a row').first()).toBeVisible();
  await expect(page.getByText(/· 10A/)).toHaveCount(0);
  // The class stays chosen in the list of everybody.
  await button(page, 'Everyone').click();
  await expect(page.getByText(/· 9A ·/).first()).toBeVisible();
  await expect(page.getByText(/· 10A ·/)).toHaveCount(0);

  await button(page, 'Days without a register').click();
  // Seeing an entry shows that the list has come, so the two missing buttons below are a matter of
  // rights and not of loading.
  await expect(page.getByText('28 September 2026 · Holiday')).toBeVisible();
  await expect(button(page, 'Declare it')).toHaveCount(0);
  await expect(button(page, 'Ordinary day')).toHaveCount(0);
});

test('who takes no registers finds the whole school behind the menu’s attendance', async ({ open }) => {
  // This opens the plain attendance address, not the overview, and expects the same figures there.
  const page = await open({ as: 'vice.principal', at: '/attendance' });
  await expect(page.getByLabel('Registers taken, 9/16')).toBeVisible();
  await expect(page.getByText('36 on the roll').first()).toBeVisible();
  await expect(page.getByText('Take it')).toHaveCount(0);
});

test('a class whose register is missing leads to that register, as does its own page', async ({ open }) => {
  const page = await open({ as: 'principal', at: '/attendance/overview' });
  await button(page, /^9A.*Take it/).tap();
  await expect(page.getByRole('heading', { name: '9A', exact: true })).toBeVisible();
  await button(page, 'Mark everyone present').tap();
  await button(page, 'Submit attendance').first().tap();
  // The page and the question it raises both have a button with these words, so the one inside the
  // question is picked out. A second question then has to be answered with OK.
  await inQuestion(page, 'Submit attendance').click();
  await inQuestion(page, 'OK').click();
  await page.goBack();
  // One more than the 9 at the start: going back must show the register just submitted, not the
  // earlier count.
  await expect(page.getByLabel('Registers taken, 10/16')).toBeVisible();
  await expect(button(page, /^9A.*Take it/)).toHaveCount(0);

  await open({ as: 'principal', at: '/academic/classes' });
  await page.getByRole('button', { name: /^10A/ }).first().tap();
  await button(page, 'Register').tap();
  await expect(page.getByRole('heading', { name: '10A', exact: true }).last()).toBeVisible();
  // The class page is also about 10A, so the heading alone proves little. This button shows that
  // the register itself is open.
  await expect(button(page, 'Mark everyone present')).toBeVisible();
});
