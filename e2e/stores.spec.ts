/*
 * Works the stock and assets screen as an inventory officer and checks what the screen says. The
 * first two tests then read the records back through the school's API, so that a cheerful notice
 * alone proves nothing. Requests are held, lost or cut off on the way to the page, and such a
 * route has to stand before the step that sends the request. The functions that `holdBack` returns
 * let the held answer go at a moment the test picks.
 */
import { idOf } from '../demo-school/data/ids';
import { button, expect, holdBack, loseAnswer, test } from './journey';

test('chalk leaves the store once, never more than there is, and with a reason', async ({ open, school }) => {
  const page = await open({ as: 'inventory.officer', at: '/operations/stock' });
  await expect(page.getByText('2 items to reorder')).toBeVisible();
  // Blanks around the code and small letters must not matter: the search still has to keep white
  // chalk and drop the coloured.
  await page.getByPlaceholder('Item or code').fill(' chk-w ');
  await expect(page.getByRole('button', { name: /^Chalk, coloured/ })).toBeHidden();
  await page.getByRole('button', { name: /^Chalk, white/ }).click();
  await expect(page.getByText('Got wet in the rain', { exact: false })).toBeVisible();
  const record = button(page, 'Record the movement');
  await page.getByLabel('Why').fill(' ab ');
  await expect(record).toBeDisabled();
  await page.getByLabel('Why').fill('For the exams');
  // The reason is good by now, so the quantity alone holds the button back: 15 is one more than
  // the 14 there are.
  await page.getByLabel('How many').fill('15');
  await expect(page.getByText('There are only 14')).toBeVisible();
  await expect(record).toBeDisabled();
  await page.getByLabel('How many').fill('14');

  // The store writes it down; only the answer is lost, and for a moment nothing can be looked up either.
  const letGo = await holdBack(page, '**/movements', async route => {
    // Set only once the movement is on its way, so that no earlier look at the item uses up the
    // single refusal. The app's first look after the lost answer fails, and the next one gets
    // through.
    await page.route(`**/operations/stock/${idOf('stock', 'CHK-W')}`, look => look.abort(), { times: 1 });
    await loseAnswer(route);
  });
  await record.click();
  // Nobody can leave it there and record it again.
  await page.keyboard.press('Escape');
  // Until here the movement is still pending, so the Escape above fell in the middle of sending.
  await letGo();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await expect(page.getByText(/^0 box in the store now/)).toBeVisible();
  // The form still stands at 14 out, though the store is at 0. This press has to find the movement
  // that was written down, not take another 14.
  await record.click();
  await expect(page.getByText('Recorded', { exact: true })).toBeVisible();
  await expect(page.getByText('0 box', { exact: true })).toBeVisible();
  const keeper = await school.as('inventory.officer');
  const { movements } = await keeper.get(`/operations/stock/${idOf('stock', 'CHK-W')}`);
  // The newest movement stands first: 14 − 14 = 0. A second one from the repeated press would make
  // the list longer.
  expect(movements).toHaveLength(4);
  expect(movements[0]).toMatchObject({ kind: 'OUT', quantity: 14, balanceAfter: 0 });
});

test('what somebody typed is stored as they meant it, or not at all', async ({ open, school }) => {
  const page = await open({ as: 'inventory.officer', at: '/operations/stock' });
  await button(page, 'Add an item').click();
  await page.getByLabel('Item', { exact: true }).fill('Glue');
  await page.getByLabel('Code', { exact: true }).fill('glu');
  // The second character is the letter O, not a zero. It must be refused, not read as 3.
  await page.getByLabel('Opening count').fill('3O');
  await page.getByLabel('Cost each').fill('12,5');
  await expect(page.getByText('Write a whole number, such as 12.')).toBeVisible();
  await expect(button(page, 'Add it')).toBeDisabled();
  // In a count the comma parts the thousands, so this is 3000, while 12,5 in the cost is the
  // decimal 12.5.
  await page.getByLabel('Opening count').fill('3,000');
  await button(page, 'Add it').click();
  await expect(page.getByText('Added', { exact: true })).toBeVisible();

  await page.getByRole('tab', { name: 'Assets' }).click();
  await button(page, 'Add an asset').click();
  await page.getByLabel('What it is').fill('Bench');
  await page.getByLabel('Cost', { exact: true }).fill('1000');
  await page.getByLabel('Depreciation a year').fill('12%');
  await expect(button(page, 'Add it')).toBeDisabled();
  await page.getByLabel('Depreciation a year').fill('12,5');
  await button(page, 'Add it').click();
  await expect(page.getByText('Added as AST-0006')).toBeVisible();

  const keeper = await school.as('inventory.officer');
  const stock = await keeper.get('/operations/stock?search=GLU');
  // An array in `toMatchObject` must also agree in length, so exactly one item was added. Its code
  // was typed as glu and is kept in capitals.
  expect(stock.items).toMatchObject([{ sku: 'GLU', quantity: 3000, unitCost: '12.5', needsReorder: false }]);
  const assets = await keeper.get('/operations/assets?search=bench');
  // No day of purchase was given, and none is made up.
  expect(assets.items).toMatchObject([{ depreciationPercent: 12.5, purchasedOn: null }]);
});

test('a fault is reported against its asset', async ({ open }) => {
  const page = await open({ as: 'inventory.officer', at: '/operations/stock' });
  await page.getByRole('tab', { name: 'Assets' }).click();
  await page.getByRole('button', { name: /^Photocopier/ }).click();
  await page.getByLabel('What is wrong').fill('Eats the paper');
  await button(page, 'Record it').click();
  await expect(page.getByText('Recorded', { exact: true })).toBeVisible();
  // The `s` flag lets the dot run over line breaks within the button's name.
  await page.getByRole('button', { name: /^Photocopier.*Under repair/s }).click();
  await expect(page.getByText('Eats the paper')).toBeVisible();
});

test('what the store is worth is not told before the school has said it', async ({ open, page }) => {
  // Held before the page opens, or the value could be there before the dash is looked for. The
  // dash keeps "not known yet" apart from a store worth nothing.
  const answer = await holdBack(page, '**/api/v1/operations/stock');
  await open({ as: 'inventory.officer', at: '/operations/stock' });
  await expect(page.getByLabel('Stock value, —')).toBeVisible();
  await answer();
  await expect(page.getByLabel('Stock value, ETB 100,465.00')).toBeVisible();
});
