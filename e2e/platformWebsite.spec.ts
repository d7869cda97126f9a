/*
 * Edits the public website as an operator: its wording in several languages, its news, the schools
 * it shows and the messages it receives. Most steps are checked twice, on the page and in what the
 * API returns afterwards. Lost answers and aborted requests show that an article is not published
 * twice and that a note is not lost when it cannot be saved.
 */
import { idOf } from '../demo-school/data/ids';
import { button, expect, loseAnswer, test } from './journey';

const as = 'platform.super.admin';
const at = '/platform/website';

test('the website is worded in several languages at once, and an emptied one falls back', async ({
  open,
  school,
}) => {
  const page = await open({ as, at });
  await button(page, /^Name and tagline.*EN AM/).click();
  await page.getByRole('tab', { name: 'አማ' }).click();
  // An emptied language has to disappear from what is stored. The comparison at the end has no am
  // at all, so an empty text kept there would fail it.
  await page.getByLabel('Tagline (AM)').fill('');
  await page.getByRole('tab', { name: 'OM' }).click();
  await page.getByLabel('Tagline (OM)').fill('Mana barumsaa tokko');
  // A name of one letter is refused. The changes in both languages have to stay in the form, since
  // the second save sends them without their being typed again.
  await page.getByLabel('Name (every language)').fill('V');
  await button(page, 'Save').click();
  await expect(page.getByText('Not saved')).toBeVisible();
  await page.getByLabel('Name (every language)').fill('Vorl');
  await button(page, 'Save').click();
  await expect(page.getByText('The website shows it within a minute.')).toBeVisible();
  await expect(button(page, /^Name and tagline.*EN OM/)).toBeVisible();
  expect((await (await school.as(as)).get('/platform/site/content')).brand).toEqual({
    name: 'Vorl',
    tagline: { en: 'One school, one place', om: 'Mana barumsaa tokko' },
  });
});

test('an article gets the address of its title and is published once, though the answer is lost', async ({
  open,
  school,
}) => {
  const page = await open({ as, at });
  await page.getByRole('tab', { name: 'News' }).click();
  await button(page, 'New article').click();
  await page.getByLabel('Title (EN)').fill('Open day in March!');
  // The address comes from the title: lower case, hyphens for spaces, and no exclamation mark.
  await expect(page.getByText('/news/open-day-in-march')).toBeVisible();
  await page.route('**/platform/site/posts', loseAnswer);
  await button(page, 'Publish').click();
  await expect(button(page, /^Open day in March!.*Published/)).toBeVisible();
  await expect(page.getByLabel('Title (EN)')).toBeHidden();
  const posts: { slug: string }[] = await (await school.as(as)).get('/platform/site/posts');
  // The article was created although its answer was lost, so publishing it again blindly would
  // leave two here.
  expect(posts.filter(({ slug }) => slug.startsWith('open-day'))).toHaveLength(1);

  await page.getByRole('tab', { name: 'Schools' }).click();
  await button(page, /^Selam/).click();
  // The space between the thousands is accepted and 12 000 is stored as the number 12000; the
  // city, which was not touched, stays as it was.
  await page.getByLabel('Pupils').fill('12 000');
  await button(page, 'Save').click();
  await expect(page.getByText('Saved')).toBeVisible();
  const [selam] = await (await school.as(as)).get('/platform/site/showcase');
  expect(selam).toMatchObject({ pupils: 12_000, city: 'Addis Ababa' });
});

test('a message counts as read once it is opened, and its note is kept by closing', async ({
  open,
  school,
}) => {
  const page = await open({ as, at });
  await page.getByRole('tab', { name: 'Inbox 2' }).click();
  await button(page, /^Aster Wolde/).click();
  await expect(page.getByRole('tab', { name: 'Inbox 1' })).toBeVisible();
  await page.getByLabel('Your note').fill('Rang her on Tuesday.');
  // Here the request is stopped before it reaches the school, so the note is not stored there and
  // the page has to keep it until the message is opened again.
  await page.route('**/platform/site/messages/*', route => route.abort());
  await button(page, 'Close').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await page.unroute('**/platform/site/messages/*');

  await button(page, /^Aster Wolde/).click();
  await expect(page.getByLabel('Your note')).toHaveValue('Rang her on Tuesday.');
  await button(page, 'Mark answered').click();
  await expect(page.getByText('Marked as answered')).toBeVisible();
  await expect(button(page, /^Aster Wolde.*Answered/)).toBeVisible();
  const messages: { id: string }[] = await (await school.as(as)).get('/platform/site/messages');
  expect(messages.find(({ id }) => id === idOf('website message', 'Aster Wolde'))).toMatchObject({
    status: 'ANSWERED',
    note: 'Rang her on Tuesday.',
  });
  // The aborted request never reached the school, so two are recorded: one from first opening the
  // message and one from marking it answered.
  const read = school.records.changes.filter(({ method }) => method === 'PATCH');
  expect(read).toHaveLength(2);
});
