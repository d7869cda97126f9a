/*
 * Follows a parent through notices and notifications and checks that one notice read takes the
 * unread count from 5 to 4, whether it was opened in the list, failed to load, or was reached from
 * the first page. Where the screen might run ahead of the school, the tests ask the API as the
 * same parent. The counts are fixed numbers, so each test needs the demo school as it was at the
 * start, with nothing read by another test.
 */
import { idOf } from '../demo-school/data/ids';
import { expect, holdBack, test } from './journey';

/**
 * Must be the id of the notice titled "Eye test": the first test opens that notice by its title
 * and then asks the school for it by this id.
 */
const EYE_TEST = idOf('notice', 2);

test('a mother finds the notices she has not read and confirms one', async ({ open, school }) => {
  const page = await open({ as: 'parent', at: '/notices' });
  await expect(page.getByRole('heading', { name: 'Pinned' })).toBeVisible();
  await page.getByRole('tab', { name: '5 unread' }).click();
  await page.getByRole('button', { name: 'Unread. Bethlehem Dawit. Eye test' }).click();

  await expect(page.getByText('School nurse')).toBeVisible();
  await expect(page.getByText('To Parents, Students')).toBeVisible();
  // One request is cut off and the next goes through. The button therefore has to stay usable
  // after the failure, as the second press is on the same one.
  await page.route('**/acknowledge', route => route.abort(), { times: 1 });
  await page.getByRole('button', { name: 'I have read this' }).click();
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();
  await page.getByRole('button', { name: 'I have read this' }).click();
  await expect(page.getByText('You confirmed you have read this. Thank you.')).toBeVisible();
  const { read } = await (await school.as('parent')).get(`/communication/announcements/${EYE_TEST}`);
  // The thanks on the screen could be shown without the school knowing, so the confirmation is
  // read back from there.
  expect(read.acknowledgedAt).toBeTruthy();

  await page.goBack();
  // Going back must not bring up the list as it was: the count has dropped by one, and the notice
  // has left the unread ones.
  await expect(page.getByRole('tab', { name: '4 unread' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Eye test' })).toBeHidden();
});

test('a notice is marked read before it has loaded, and found by its Amharic title', async ({ open }) => {
  const page = await open({ as: 'parent', at: '/notices' });
  const another = page.getByRole('button', { name: 'Bethlehem Dawit' });
  await expect(another.first()).toBeVisible();
  await page.getByRole('textbox', { name: 'Search' }).fill('የወላጆች');
  // Waits until the search has taken the other author's notices away. Without this the next click
  // could find its notice in the full list, and the Amharic word would have proved nothing.
  await expect(another).toHaveCount(0);
  // The notice is kept from loading and then fails for good, so the drop to 4 below cannot come
  // from its having been shown.
  const failNow = await holdBack(page, '**/announcements/*', route => route.abort());
  await page.getByRole('button', { name: 'Unread. Wondimu Wondimu. Parents’ evening' }).click();
  await failNow();
  await page.goBack();
  await expect(page.getByRole('tab', { name: '4 unread' })).toBeVisible();
});

test('a notice that is read from the first page is read in the list, too', async ({ open }) => {
  const page = await open({ as: 'parent', at: '/notices' });
  // The list has to be loaded with its 5 before the notice is opened elsewhere. Otherwise it might
  // be fetched for the first time afterwards and show 4 without ever having been brought up to
  // date.
  await expect(page.getByRole('tab', { name: '5 unread' })).toBeVisible();
  await page.getByRole('tab', { name: 'Today' }).click();
  await page.getByRole('button', { name: 'Parents’ evening' }).click();
  await expect(page.getByRole('heading', { name: 'Parents’ evening' })).toBeVisible();
  await page.goBack();
  await page.getByRole('tab', { name: 'Notices' }).click();
  await expect(page.getByRole('tab', { name: '4 unread' })).toBeVisible();
});

test('notifications lead to their page and are read one by one or all at once', async ({ open, school }) => {
  const page = await open({ as: 'parent', at: '/notifications' });
  // A function, because the school has to be asked anew each time: it says 3 after one is marked
  // read and 0 after all are.
  const unread = async () => (await (await school.as('parent')).get('/notifications/unread-count')).count;

  // The control inside the card does not open the card.
  await page.getByRole('button', { name: 'Mark read', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Mark read', exact: true })).toBeHidden();
  await expect(page).toHaveURL(/notifications$/);
  expect(await unread()).toBe(3);

  await page.getByText('Lessons end at 12:30 today').click();
  // The notification and the notice it leads to have different titles, so this heading shows that
  // the notice itself has opened.
  await expect(page.getByRole('heading', { name: 'No water on the Bole campus' })).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: 'Mark all read' }).click();
  await expect(page.getByRole('button', { name: 'Mark all read' })).toBeHidden();
  expect(await unread()).toBe(0);
  await page.getByRole('tab', { name: 'Unread' }).click();
  await expect(page.getByText('You’re up to date.')).toBeVisible();
});
