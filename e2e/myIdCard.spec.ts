/*
 * Plays the loss of an ID card in the browser, once by a teacher for their own card and once by a
 * parent for a child. Both tests lose the answer to something the school has already carried out,
 * and expect the page to end up showing the true state all the same. The first also acts as the
 * registrar directly against the school's API, so the page has to be reloaded before it can show
 * the decision.
 */
import { button, expect, loseAnswer, paperOf, test } from './journey';

const CARD = 'iframe[title="Tap the card to turn it over"]';

test('a teacher whose card is lost applies for a new one, and hears what the office says', async ({
  open,
  page,
  school,
}) => {
  await open({ as: 'teacher', at: '/me' });
  await expect(page.frameLocator(CARD).getByText('Hiwot Tadesse').first()).toBeVisible();
  const paper = await paperOf(page);
  await button(page, 'Download PDF').click();
  await expect(paper.locator('section')).toHaveCount(2);

  await button(page, 'Apply for a new card').click();
  await page.getByRole('tab', { name: 'Stolen' }).click();
  // The blanks at both ends must be gone by the time the place is stored: the registrar reads back
  // exactly "On the bus" further down.
  await page.getByLabel('Where?').fill(' On the bus ');
  // Whoever looks something up meanwhile finds it all as it was.
  await button(page, 'Close').last().click();
  // Neither the tab nor the place is filled in again after this, so the form must have kept both
  // while it was closed.
  await button(page, 'Apply for a new card').click();
  // The school has the application, though its answer is lost.
  await page.route('**/id-cards/me/requests', loseAnswer);
  await button(page, 'Send application').click();
  await expect(page.getByText('The office will look at it and let you know.')).toBeVisible();
  await expect(page.getByText(/on 24 November 2026 \(stolen\)/)).toBeVisible();
  await expect(button(page, 'Apply for a new card')).toBeHidden();

  const registrar = await school.as('registrar');
  const { items } = await registrar.get('/id-cards/requests?status=PENDING');
  // The last pending application is taken for the one just sent, which holds as long as the school
  // lists the newest at the end.
  expect(items.at(-1)).toMatchObject({ reason: 'STOLEN', place: 'On the bus', requestedBy: { as: 'SELF' } });
  await registrar.post(`/id-cards/requests/${items.at(-1).id}/approve`, { note: 'Bring a photo.' });
  await page.reload();
  await expect(page.getByText('The office says: Bring a photo.')).toBeVisible();
  await expect(page.getByText('Card no. 2')).toBeVisible();
  await expect(page.getByText(/Your old card no longer works/)).toBeVisible();
  await expect(button(page, 'Apply for a new card')).toBeHidden();
});

test('a parent applies for a child, and takes it back once the card is found', async ({
  open,
  page,
  school,
}) => {
  await open({ as: 'parent12', at: '/portal/me/id-card' });
  // The page must open on the first child the school lists, because that child's name is looked
  // for in its texts.
  const { children } = await (await school.as('parent12')).get('/portal/children');
  const name = children[0].firstName;
  await expect(page.getByText(`${name} has the card.`, { exact: false })).toBeVisible();
  await button(page, 'Apply for a new card').click();
  await expect(page.getByText(`what happened to ${name}’s card`, { exact: false })).toBeVisible();
  await button(page, 'Send application').click();
  // Set up after the application has gone out, so that the withdrawal is what loses its answer.
  await page.route('**/withdraw', loseAnswer);
  await button(page, 'Withdraw application').click();
  await expect(page.getByText('Application withdrawn')).toBeVisible();
  await expect(button(page, 'Withdraw application')).toBeHidden();
  await expect(button(page, 'Apply for a new card')).toBeVisible();
});
