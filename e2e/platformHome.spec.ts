/*
 * Follows an operator from the overview into the list of schools, and through the errors on the
 * site health page. The requests for the list are recorded on the way, to show how often the
 * search asks the server.
 */
import { aSecondLater, button, expect, test, typeQuickly } from './journey';

test('operators start from the schools that wait, and look through all of them', async ({ open, page }) => {
  const asked: string[] = [];
  // Listens before the app is opened, on the page that open will use, so no request for the list
  // is missed.
  page.on('request', request => {
    const { pathname, search } = new URL(request.url());
    if (request.method() === 'GET' && pathname.endsWith('/platform/schools')) asked.push(search);
  });
  await open({ as: 'platform.support.agent' });
  await expect(page.getByText('87% of schools')).toBeVisible();
  await page.getByRole('tab', { name: 'Menu' }).click();
  await button(page, /^Overview/).click();
  await expect(page).toHaveURL(/:\d+\/$/);
  // Going back to the overview from the menu must not leave a second copy of it in the page.
  await expect(page.getByText('87% of schools')).toHaveCount(1);
  await button(page, 'Awaiting, 1').click();
  await expect(page.getByText('1 school', { exact: true })).toBeVisible();
  await expect(page.getByText('Abay Secondary School')).toBeVisible();

  await button(page, 'Any status').click();
  await expect(page.getByText('30 schools')).toBeVisible();
  await button(page, 'Show more').click();
  await expect(button(page, 'Show more')).toBeHidden();

  // Forgets the requests made so far: five letters typed quickly must lead to one request, for the
  // whole word and from page 1.
  asked.length = 0;
  await typeQuickly(page.getByLabel('Name, address or contact email'), 'walia');
  await expect(page.getByText('1 school', { exact: true })).toBeVisible();
  expect(asked).toEqual(['?search=walia&page=1&pageSize=25']);
  await button(page, /Walia International School/).click();
  await expect(page).toHaveURL(/\/platform\/schools\/[\w-]+$/);
});

test('an operator marks an error of the website fixed and opens it again', async ({ open }) => {
  const page = await open({ as: 'platform.super.admin', at: '/platform/site-health' });
  const error = button(page, /The prices could not be read/);
  await expect(page.getByLabel('Errors, 3, to look at')).toBeVisible();
  // The second click of the pair must not undo the first: the count goes from 3 to 2 and the error
  // stays fixed.
  await error.dblclick();
  await expect(page.getByText('Marked fixed')).toBeVisible();
  await expect(error).toContainText('Fixed');
  await expect(page.getByLabel('Errors, 2, to look at')).toBeVisible();
  await aSecondLater(page);
  await error.click();
  await expect(error).toContainText('Browser');

  await page.getByRole('tab', { name: 'Schools' }).click();
  await expect(page.getByText('www.walia.edu.et')).toBeVisible();
  await expect(page.getByText('Sign-up funnel')).toBeHidden();
});
