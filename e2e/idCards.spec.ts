/*
 * Follows ID cards from printing to handing out, along with applications for replacements. The
 * tests work on the registrar's page and use the school's API to look up cards beforehand, to act
 * as a colleague, or to check what was stored. Several of them cut the line or drop an answer,
 * then expect the app to tell what the school really holds. Lists asked for by status are read
 * before the page acts, because cards and applications leave them once they are dealt with.
 */
import type { Page } from '@playwright/test';
import { breakLine, button, chooseFiles, expect, hold, loseAnswer, paperOf, test } from './journey';

// Long ways through the app, on a computer that may be busy.
test.slow();

/**
 * Takes the last match if several buttons carry the name. The row is looked up again at each use,
 * so one locator can serve on different screens.
 */
const rowOf = (page: Page, name: RegExp | string) => page.getByRole('button', { name }).last();

test('the registrar prints the cards of a class on both sides and tells the pupils where they are', async ({
  open,
  page,
  school,
}) => {
  await open({ as: 'registrar', at: '/id-cards' });
  await page.getByLabel('Search by name or number').fill('9A');
  const first = page.getByRole('button', { name: /9A Not printed$/ }).first();
  await first.waitFor();
  await button(page, 'Not printed, 61').click();
  await first.scrollIntoViewIfNeeded();
  // Holding a row starts the selection; plain clicks then add to it.
  await hold(first);
  await button(page, 'Select all 60').click();
  await button(page, '60 selected: choose action').click();

  const paper = await paperOf(page);
  // Collects how many cards each drawing request asks for. The listener has to be in place before
  // the PDF is saved, or the first request would be missed.
  const drawn: number[] = [];
  page.on('request', request => {
    if (request.url().endsWith('/render')) drawn.push(request.postDataJSON().ids.length);
  });
  await button(page, 'Save as PDF').click();
  // Twelve sheet sides for 60 cards on both sides make ten cards a side, six fronts and six backs.
  // The cards are drawn in portions, 40 first and the remaining 20 after.
  await expect(paper.locator('section')).toHaveCount(12);
  expect(drawn).toEqual([40, 20]);
  // Of the nested divs that contain the words, the first is the outermost in the sheet. Its inline
  // style gives the position in millimetres as written, where a computed style would give pixels.
  const leftOf = (sheet: number, words: string) =>
    paper
      .locator('section')
      .nth(sheet)
      .locator('div')
      .filter({ hasText: words })
      .first()
      .evaluate(({ style }) => [style.left, style.top]);
  // Must be read before the cards are marked ready, since they are no longer pending afterwards.
  const { items } = await (await school.as('registrar')).get('/id-cards?status=PENDING&q=9A');
  // The third card opens the second row, on the left. Its back lies at the same height but in the
  // other column, so that it falls behind its front when the sheet is turned over sideways.
  expect(await leftOf(0, items[2].name)).toEqual(['17.4mm', '66mm']);
  expect(await leftOf(1, `${items[2].number}-1`)).toEqual(['107mm', '66mm']);

  await button(page, 'Mark ready (tells them)').click();
  await expect(page.getByText('60 cards marked ready')).toBeVisible();
  await expect(page.getByText('60 told where to collect them.')).toBeVisible();
  await expect(page.getByText('Nothing here')).toBeVisible();
  // The 60 cards join 36 that were ready before.
  await expect(button(page, 'Ready, 96')).toBeVisible();
});

test('a photograph that is added to a pupil’s record is on their card at once', async ({ open }) => {
  const page = await open({ as: 'registrar', at: '/explore' });
  const card = rowOf(page, /SEL-0397/);
  const findCard = async () => {
    await page.getByRole('button', { name: /^ID cards/ }).click();
    await page.getByLabel('Search by name or number').fill('SEL-0397');
    await expect(card).toContainText('Printed');
  };
  await findCard();
  await expect(card).toContainText('No photo');
  await page.goBack();
  await page.getByRole('button', { name: /^Students/ }).click();
  await page.getByLabel('Find a pupil in any class').fill('SEL-0397');
  await card.click();
  await button(page, 'Add photo').click();
  await chooseFiles(page.getByText('Choose from your photos'), { 'photo.png': 'photo' });
  // The button changes its name once the photograph is there; leaving earlier could cut the upload
  // short.
  await expect(button(page, 'Change photo')).toBeVisible();
  // Two steps back lead from the pupil's record past the list of students to the start page, where
  // findCard begins.
  await page.evaluate(() => history.go(-2));
  await findCard();
  await expect(card).not.toContainText('No photo');
});

test('a lost card is replaced: the family is billed, and the new card waits to be printed', async ({
  open,
  page,
  school,
}) => {
  const registrar = await school.as('registrar');
  // Fetched while all applications are still open: the first entry is the lost card decided below,
  // the third the stolen one.
  const { items } = await registrar.get('/id-cards/requests?status=PENDING');
  await open({ as: 'registrar', at: '/id-cards' });
  await page.getByRole('button', { name: /Lost · On the school bus/ }).click();
  await expect(page.getByText('“The driver has looked under every seat.”')).toBeVisible();

  const fee = page.getByLabel('Replacement fee (ETB), optional');
  // Three decimals are too many for an amount and keep Approve disabled. With a comma, 150,50
  // passes and reaches the invoice as 150.50.
  await fee.fill('150.505');
  await expect(button(page, 'Approve')).toBeDisabled();
  await fee.fill('150,50');
  await button(page, 'Approve').click();
  await expect(page.getByText(`A new card for ${items[0].holder.name} is waiting`)).toBeVisible();
  const officer = await school.as('finance.officer');
  const invoices = await officer.get(`/finance/invoices?search=${items[0].holder.number}`);
  expect(JSON.stringify(invoices)).toContain('150.50');

  await page.getByRole('button', { name: /Stolen · Merkato/ }).click();
  await page.getByRole('tab', { name: 'Decline' }).click();
  await expect(button(page, 'Decline')).toBeDisabled();
  await page.getByLabel('Why?').fill('It was found this morning.');
  await button(page, 'Decline').click();
  await expect(page.getByText(`${items[2].holder.name} has been told why.`)).toBeVisible();

  await button(page, 'Show').click();
  await rowOf(page, new RegExp(`^${items[0].holder.name}.*Replaces a lost card`)).click();
  const card = page.frameLocator('iframe[title="Tap the card to turn it over"]');
  // Reads the horizontal scale out of the transform: 1 while the front faces the viewer, and the
  // cosine of 180 degrees, -1, after a half turn. The value is polled because the turn may take
  // time, and compared loosely because it is a rounded fraction.
  const sides = () =>
    card.locator('.card').evaluate(element => new DOMMatrix(getComputedStyle(element).transform).m11);
  expect(await sides()).toBe(1);
  await card.locator('label').click();
  await expect.poll(sides).toBeCloseTo(-1);
  await expect(button(page, 'Record as lost')).toBeHidden();
});

test('whoever has decided about an application hears so, also with another fee or reason than at first', async ({
  open,
  page,
}) => {
  await open({ as: 'registrar', at: '/id-cards' });
  // Sends a decision over a broken line, alters the words, mends the line and sends again. The
  // first words stand: with 150 and then 100, the school answers that it already has the decision
  // as first sent.
  const decideTwice = async (decision: string, field: string, words: readonly [string, string]) => {
    await page.getByLabel(field).fill(words[0]);
    const mendLine = await breakLine(page, '**/id-cards/**');
    await button(page, decision).tap();
    await expect(page.getByText('No answer from the school')).toBeVisible();
    await page.getByLabel(field).fill(words[1]);
    await mendLine();
    await button(page, decision).tap();
    await expect(page.getByText('The school has this already, as it was first sent')).toBeVisible();
  };
  await page.getByRole('button', { name: /Lost · On the school bus/ }).click();
  await decideTwice('Approve', 'Replacement fee (ETB), optional', ['150', '100']);
  await page.getByRole('button', { name: /Stolen · Merkato/ }).click();
  await page.getByRole('tab', { name: 'Decline' }).click();
  await decideTwice('Decline', 'Why?', ['Found.', 'It was found this morning.']);
});

test('cards that were found one after the other are handed out together, though the answer is lost', async ({
  open,
  page,
  school,
}) => {
  const { items } = await (await school.as('registrar')).get('/id-cards?status=READY');
  const [one, other] = items.slice(-2);
  await open({ as: 'registrar', at: '/id-cards' });
  await page.getByLabel('Search by name or number').fill(one.number);
  await hold(rowOf(page, new RegExp(one.number)));
  // A new search replaces the rows on the screen but must not drop the card already selected.
  await page.getByLabel('Search by name or number').fill(other.number);
  await rowOf(page, new RegExp(other.number)).click();
  await button(page, '2 selected: choose action').click();
  // No limit on how often: each answer from this address is lost, so trying again cannot tell the
  // app that the cards were delivered.
  await page.route('**/id-cards/status', loseAnswer);
  await button(page, 'Mark delivered').click();
  await expect(page.getByText('2 cards marked delivered')).toBeVisible();
});

test('cards that a colleague has handed out meanwhile are left alone', async ({ open, page, school }) => {
  const colleague = await school.as('registrar');
  const [one, another, left] = (await colleague.get('/id-cards?status=READY')).items.slice(-3);
  await open({ as: 'registrar', at: '/id-cards' });
  const search = page.getByLabel('Search by name or number');
  await button(page, 'Ready').click();
  await search.fill(one.number);
  await hold(rowOf(page, one.number));
  await search.fill(another.number);
  await rowOf(page, another.number).click();
  await search.fill(left.number);
  await rowOf(page, left.number).click();
  // Ten minutes pass on the page's clock, so what it fetched is old by the time the colleague
  // acts.
  await page.clock.fastForward('10:00');
  await colleague.post('/id-cards/status', { ids: [one.id, another.id], status: 'DELIVERED' });
  // One of them has left every list by now, the other still stands in the search that found it.
  const wholeList = page.waitForResponse(/id-cards\?(?!.*q=\w)/);
  // The wait above is set up before the search is cleared, or a quick response could slip by. Its
  // pattern accepts only a request for cards without a search word, which is the whole list.
  await search.fill('');
  await wholeList;
  await search.fill(another.number);
  await expect(page.getByText('Nothing here')).toBeVisible();
  // All three are still selected, though two have been delivered and are gone from the list.
  await button(page, '3 selected: choose action').click();
  await button(page, 'Mark printed').click();
  // The pattern finds the message whatever its number, so a wrong count shows up as a difference
  // in the text. Only the third card may be marked.
  await expect(page.getByText(/^\d cards? marked printed$/)).toHaveText('1 card marked printed');
  await expect(button(page, /selected: choose action$/)).toHaveCount(0);
  const { items: now } = await colleague.get(`/id-cards?q=${one.number}`);
  // The match also demands a list of exactly one card, which must have stayed delivered.
  expect(now).toMatchObject([{ status: 'DELIVERED' }]);
});
