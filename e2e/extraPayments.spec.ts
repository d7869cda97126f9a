/*
 * Drives the finance officer's pages for one-off charges through a browser while the network is
 * held, cut or robbed of its answers, and then asks the demo school what it really holds. Each
 * test opens its own page, puts a route in place before the press it is meant to disturb, and
 * presses as a person would. What the page says is compared with records read through separate
 * logins from `school.as`, so a reassuring message alone does not pass. The recurring rule is that
 * a repeated or corrected press must not bill or remind a family twice.
 */
import type { Route } from '@playwright/test';
import { formatBirr } from '@/ui/money';
import { aSecondLater, breakLine, button, expect, holdBack, inQuestion, loseAnswer, test } from './journey';

/**
 * Compares the path alone, so the list with a query still matches, while
 * `/finance/charges/preview` and a single charge under its id do not. The method is not looked at
 * either: reading the list and creating a charge share this address, and a route on it meets both.
 */
const isList = (url: URL) => url.pathname.endsWith('/finance/charges');

test('only whom a preview has counted is billed, and once, though the answer was lost', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'finance.officer', at: '/finance/charges' });
  await button(page, 'New').tap();
  await page.getByLabel('What it is for').fill('Chess set');
  // Three decimals are no amount of money, so the hint stays and the draft cannot be saved.
  await page.getByLabel('Amount per pupil (Br)').fill('1,250.505');
  await expect(page.getByText('Fill in what it is, the amount', { exact: false })).toBeVisible();
  await expect(button(page, 'Save draft')).toBeDisabled();
  await page.getByLabel('Amount per pupil (Br)').fill('350 50');
  await expect(page.getByText('Use an amount such as 350 or 350.50.')).toBeVisible();
  // A comma with two digits behind it is taken as the decimal sign: 1250,50 becomes 1250.50. The
  // total of 45,018.00 for 36 pupils and the 1250.50 owed at the end both rest on this reading.
  await page.getByLabel('Amount per pupil (Br)').fill('1250,50');
  await page.getByRole('tab', { name: 'Grades' }).tap();
  await expect(button(page, 'Send')).toBeDisabled();

  const previews: Route[] = [];
  // The handler only stores the route and answers nothing, so each preview hangs until the test
  // continues it. That gives the test control over when a count arrives.
  await page.route('**/charges/preview', route => void previews.push(route));
  await button(page, 'Grade 9').last().tap();
  await expect.poll(() => previews.length).toBe(1);
  // The choice moves from Grade 9 to Grade 11 while the first preview is still held, so the answer
  // to that preview will be about a choice that no longer stands.
  await button(page, 'Grade 9').last().tap();
  await button(page, 'Grade 11').last().tap();
  // The wait has to begin before the preview is let go, or a quick response could pass before
  // anybody listens for it.
  const late = page.waitForResponse('**/charges/preview');
  await previews[0].continue();
  await late;
  // The outdated count has arrived by now. The page must go on counting and keep Send shut, or the
  // officer could bill on figures for the wrong grade.
  await expect(page.getByText('Counting…')).toBeVisible();
  await expect(button(page, 'Send')).toBeDisabled();
  await expect.poll(() => previews.length).toBe(2);
  await previews[1].continue();
  // 36 pupils at 1250.50 make 45,018.00, the count for the choice that stands.
  await expect(page.getByText('36 pupils · ETB 45,018.00')).toBeVisible();

  await page.route(isList, loseAnswer);
  await button(page, 'Send').tap();
  await expect(page.getByRole('alertdialog')).toContainText('Bill 36 pupils?');
  await inQuestion(page, 'Send').click();
  await expect(page.getByText('Sent to families')).toBeVisible();
  // The address ends in the id of the new charge, so the page has found the charge although the
  // answer to its own call was lost.
  await expect(page).toHaveURL(/\/finance\/charges\/[\w-]+$/);
  await expect(page.getByText('0/36')).toBeVisible();

  const officer = await school.as('finance.officer');
  const { items } = await officer.get('/finance/charges');
  // Looks the charge up by name, since the test never learns its id. A second sending would show
  // here as two entries.
  expect(items.filter(({ name }: { name: string }) => name === 'Chess set')).toHaveLength(1);
  const parent = await school.as('parent11');
  const { children } = await parent.get('/portal/children');
  const periods = await Promise.all(
    children.map(({ id }: { id: string }) => parent.get(`/finance/students/${id}/periods`)),
  );
  const owed = periods.flatMap(answered => answered.periods).filter(({ label }) => label === 'Chess set');
  // Matching against an array also compares its length, so over all the children of this parent
  // exactly one such bill may exist.
  expect(owed).toMatchObject([{ charge: true, status: 'UNPAID', remaining: '1250.50' }]);
});

test('a second press bills nobody again when the line was gone for longer than one answer', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'finance.officer', at: '/finance/charges' });
  await button(page, 'New').tap();
  await page.getByLabel('What it is for').fill('Chess set');
  await page.getByLabel('Amount per pupil (Br)').fill('100');
  // The list's address stays dead until `mendLine` is called, so reading the list again cannot
  // tell the page what became of its first press. This is why it has to admit that it has no
  // answer.
  const mendLine = await breakLine(page, isList);
  await button(page, 'Send').tap();
  await inQuestion(page, 'Send').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  await button(page, 'Send').tap();
  await inQuestion(page, 'Send').click();
  await expect(page.getByText('Sent to families')).toBeVisible();
  const { items } = await (await school.as('finance.officer')).get('/finance/charges');
  expect(items.filter(({ name }: { name: string }) => name === 'Chess set')).toHaveLength(1);
});

test.describe('a correction after the line was gone', () => {
  // After a draft the correction counts, and the charge goes out at 300. After a sending the first
  // amount stands: the form says 300, but the school keeps 500 and the page has to say so.
  const cases = [
    { first: 'Save draft', told: 'Sent to families', held: { amount: '300.00', status: 'SENT' } },
    {
      first: 'Send',
      told: 'The school has this already, as it was first sent',
      held: { amount: '500.00', status: 'SENT' },
    },
  ];
  for (const { first, told, held } of cases) {
    test(`bills nobody twice after "${first}"`, async ({ open, school }) => {
      const page = await open({ as: 'finance.officer', at: '/finance/charges' });
      await button(page, 'New').tap();
      await page.getByLabel('What it is for').fill('Chess set');
      const amount = page.getByLabel('Amount per pupil (Br)');
      await amount.fill('500');
      const mendLine = await breakLine(page, isList);
      await button(page, first).tap();
      // Sending raises a question first and saving a draft does not, so waiting for one in both
      // cases would hang.
      if (first === 'Send') await inQuestion(page, 'Send').click();
      await expect(page.getByText('No answer from the school')).toBeVisible();
      await mendLine();
      await amount.fill('300');
      await button(page, 'Send').tap();
      await inQuestion(page, 'Send').click();
      await expect(page.getByText(told)).toBeVisible();
      const { items } = await (await school.as('finance.officer')).get('/finance/charges');
      // One expected entry means one charge in all, besides checking its amount and status.
      expect(items.filter(({ name }: { name: string }) => name === 'Chess set')).toMatchObject([held]);
    });
  }
});

test('a draft goes out only as it was read', async ({ open, school }) => {
  const officer = await school.as('finance.officer');
  const { items } = await officer.get('/finance/charges');
  const { id, amount } = items.find(({ status }: { status: string }) => status === 'DRAFT');
  const page = await open({ as: 'finance.officer', at: `/finance/charges/${id}` });
  await expect(button(page, 'Send to families')).toBeVisible();
  let lost = 0;
  // Counts whatever the page asks of this address, readings and changes alike. The first three
  // calls fail; before the fourth goes on, the amount is raised tenfold, so that 250.00 would
  // become 2500. The change is awaited, so it stands at the school before the page's call gets
  // there.
  await page.route(`**/finance/charges/${id}`, async route => {
    if (++lost <= 3) return route.abort();
    if (lost === 4) await officer.patch(`/finance/charges/${id}`, { amount: String(Number(amount) * 10) });
    await route.continue();
  });
  await button(page, 'Send to families').tap();
  await expect(page.getByText('Not sent')).toBeVisible();
  // Nothing is read behind a press that failed, for it would pass for what was read here.
  await button(page, 'Send to families').tap();
  await expect(page.getByText(/^What is asked, or of whom, has changed meanwhile\./)).toBeVisible();
  // The refused press must have left the draft as it was, for the officer had read the old amount.
  expect(await officer.get(`/finance/charges/${id}`)).toMatchObject({ status: 'DRAFT' });
  await aSecondLater(page);
  await button(page, 'Send to families').tap();
  await expect(page.getByText(/^Sent to \d+ families$/)).toBeVisible();
});

test('a draft that was deleted is not in the list any more to which the person returns', async ({ open }) => {
  const page = await open({ as: 'finance.officer', at: '/finance/charges' });
  const draft = button(page, 'Trip to the National Museum');
  await draft.tap();
  let pageAtReading = '';
  // Holds the reading of the list and notes which page is open when it is let through. The last
  // line of the test then checks that this was still the draft's own page, so the person gets back
  // to a list that has already been read anew.
  const letRead = await holdBack(page, isList, route => {
    pageAtReading = page.url();
    return route.continue();
  });
  await button(page, 'Delete draft').tap();
  await inQuestion(page, 'Delete').click();
  await letRead();
  await expect(page).toHaveURL(/\/finance\/charges$/);
  await expect(draft).toBeHidden();
  expect(pageAtReading).toMatch(/\/finance\/charges\/[\w-]+$/);
});

test('whoever reminds again after a lost answer hears that the last reminder may have gone out', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'finance.officer', at: '/finance/charges' });
  const question = page.getByRole('alertdialog');
  // A function and not a value, because the count is taken later, after the presses. It reads the
  // school's own record of changes, not what the page claims.
  const sent = () => school.records.changes.filter(({ path }) => path.endsWith('/remind')).length;
  const remind = () => button(page, /^Remind \d+ not paid$/).tap();
  await button(page, 'Sportswear').tap();
  // Only the first reminder loses its answer; later ones get through, which the last part of the
  // test needs.
  await page.route('**/remind', loseAnswer, { times: 1 });
  await remind();
  // The first question must not carry the warning, or finding it later would prove nothing.
  await expect(question).not.toContainText('may have gone out already');
  await inQuestion(page, 'Remind').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();

  // Also on a page that was opened again.
  await page.goBack();
  await button(page, 'Sportswear').tap();
  await remind();
  await expect(question).toContainText('may have gone out already');
  await inQuestion(page, 'Not now').click();
  // Still one: reading the warning and choosing "Not now" sent nothing.
  expect(sent()).toBe(1);
  await remind();
  await inQuestion(page, 'Remind').click();
  await expect(page.getByText(/^\d+ families reminded$/)).toBeVisible();
  await aSecondLater(page);
  await remind();
  // A reminder that was answered settles the doubt, so the warning goes.
  await expect(question).not.toContainText('may have gone out already');
});

test('a cancelled payment withdraws what is unpaid and keeps what has come in', async ({ open, school }) => {
  const officer = await school.as('finance.officer');
  // Reads the list afresh at each call, so `progress` gives the state before the cancellation and,
  // called again, the state after it.
  const charge = async (wanted: string) =>
    (await officer.get('/finance/charges')).items.find(({ name }: { name: string }) => name === wanted);
  const progress = async () => (await charge('Sportswear')).progress;
  const { paid, unpaid, collected } = await progress();
  const { academicYearId, dueDate } = await charge('Sportswear');
  const trip = {
    academicYearId,
    dueDate,
    name: 'Trip',
    category: 'TRIP',
    amount: '1000',
    audience: 'SCHOOL',
  };
  // The second charge is sent before the page opens and takes over the year of the first, so that
  // both count towards the same total.
  await officer.post('/finance/charges', { ...trip, send: true });
  // Without at least one paid bill the test could not show that money already received is kept.
  expect(paid).toBeGreaterThan(0);
  const page = await open({ as: 'finance.officer', at: '/finance/charges' });
  await button(page, 'Sportswear').tap();
  await expect(button(page, `Not paid · ${unpaid}`)).toBeVisible();
  await button(page, 'Cancel payment').tap();
  // Two letters between blanks are not enough of a reason.
  await page.getByLabel('Why').fill(' no ');
  // The button that confirms has the same name as the one that opened the sheet, hence the last
  // match.
  await expect(button(page, 'Cancel payment').last()).toBeDisabled();
  await page.getByLabel('Why').fill('The supplier has closed.');
  await button(page, 'Cancel payment').last().tap();
  await expect(page.getByText(`${unpaid} unpaid bills withdrawn.`)).toBeVisible();
  await expect(page.getByText(/^The supplier has closed. Unpaid bills were withdrawn/)).toBeVisible();
  await expect(button(page, 'Cancel payment')).toBeHidden();
  // What is expected falls to what was collected, so nothing remains open on the cancelled charge,
  // while the paid count and the money stay as they were.
  expect(await progress()).toMatchObject({ paid, unpaid: 0, collected, expected: collected });

  // What it has brought in is not taken off what the others are still to bring.
  await page.goBack();
  const { expected } = (await charge('Trip')).progress;
  // The total must equal what the trip alone expects. Were the money from the cancelled charge
  // subtracted, the figure would be too low by `collected`.
  await expect(page.getByLabel(`Still to collect, ${formatBirr(expected)}`)).toBeVisible();
});

test('a sheet stays until the school has answered, and leads to what was saved for the year on the page', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'finance.officer', at: '/finance/charges' });
  const saving: Route[] = [];
  // Holds back only what is saved. Readings go on by `fallback`, which leaves them to any other
  // handler and then to the network.
  await page.route(isList, route =>
    route.request().method() === 'POST' ? void saving.push(route) : route.fallback(),
  );
  const other = school.records.years[1];
  await button(page, other.label).tap();
  await button(page, 'New').tap();
  await expect(page.getByText(`For ${other.label}, not the present year`)).toBeVisible();
  await page.getByLabel('What it is for').fill('Chess set');
  await page.getByLabel('Amount per pupil (Br)').fill('100');
  await button(page, 'Save draft').tap();
  await expect.poll(() => saving.length).toBe(1);
  expect(saving[0].request().postDataJSON()).toMatchObject({ academicYearId: other.id });
  // Escape comes while the saving is still held. The sheet may not vanish then, or nobody would
  // learn what became of the draft.
  await page.keyboard.press('Escape');
  await saving[0].continue();
  await expect(page.getByText('Saved as a draft')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Chess set' })).toBeVisible();
});
