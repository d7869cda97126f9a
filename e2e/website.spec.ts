/*
 * Tries the website's editor where work is easily lost: answers that never arrive, a colleague's
 * change, slow uploads and a rebuild that hangs. The page does the writing, while the officer,
 * signed in beside it, reads what the school has really kept or changes it unseen. Routes are set
 * just before the press they concern; those that are collected in an array stay unanswered until
 * the test lets them go.
 */
import type { Page, Route } from '@playwright/test';
import { aSecondLater, button, chooseFiles, expect, loseAnswer, test } from './journey';

// Long ways through the app, on a computer that may be busy.
test.slow();

/**
 * Waits until the chooser has closed. Until then its own labels, such as "Text", could be mistaken
 * for the fields of the new block.
 */
async function addBlock(page: Page, label: string) {
  await button(page, 'Add a block').click();
  await button(page, label).click();
  await expect(page.getByRole('dialog').getByText('Add a block')).toBeHidden();
}

// One page goes through its whole life: created, refused for a gap, published, changed, published
// again and restored. The creation and the first publishing lose their answer, and the editor has
// to go on as if it had come.
test('the communications officer writes a page, publishes it and brings the first version back', async ({
  open,
  page,
  school,
}) => {
  const officer = await school.as('cms.editor');
  await open({ as: 'cms.editor', at: '/website/pages' });
  await button(page, 'New page').click();
  await page.getByLabel('Page title').fill('Sports day 2019');
  // The address grows out of the title: small letters, with hyphens for the spaces.
  await expect(page.getByLabel('Address')).toHaveValue('sports-day-2019');
  await page.route('**/cms/pages', loseAnswer);
  await button(page, 'Create').click();
  await expect(page.getByText('An empty page')).toBeVisible();

  await addBlock(page, 'Text');
  await page.getByLabel('Text').fill('All classes run on Friday.');
  await addBlock(page, 'Call to action');
  // The call to action has no heading yet, so the save is refused. The message must be brought
  // into view, and the text written above must still be there.
  await button(page, 'Save draft').click();
  await expect(page.getByText(/^Something here is missing/)).toBeInViewport();
  await expect(page.getByLabel('Text').first()).toHaveValue('All classes run on Friday.');
  await page.getByLabel('Heading').last().fill('Come and cheer');
  await page.getByLabel('Where it goes').fill('/contact');
  // What has been typed since isn't saved, and publishing has to wait for that.
  await expect(button(page, 'Publish')).toBeDisabled();
  // Lifts the call to action above the text, which is why the types at the end read cta, then
  // text.
  await button(page, '↑').last().click();
  await button(page, 'Save draft').click();
  await expect(page.getByText('Saved as a draft')).toBeVisible();
  await button(page, 'Publish').click();
  await page.route('**/cms/pages/*/status', loseAnswer, { times: 1 });
  await button(page, 'Publish').last().click();
  await expect(page.getByText('Published', { exact: true })).toBeVisible();
  await expect(page.getByText('Version 1')).toBeVisible();

  await page.getByLabel('Text').last().fill('It rains: all classes run on Monday.');
  await button(page, 'Save draft').click();
  await button(page, 'Publish changes').click();
  await page.getByLabel('What changed').fill('Another day');
  await button(page, 'Publish').click();
  await expect(page.getByText(/Another day$/)).toBeVisible();
  // Something unsaved must be at stake, or restoring would have no reason to ask first. "Keep it"
  // leaves it untouched; "Give it up" lets the old version replace it.
  await page.getByLabel('Summary').fill('What is not saved yet');
  // The last button belongs to the oldest version, the one that still speaks of Friday.
  await button(page, 'Restore').last().click();
  await button(page, 'Keep it').click();
  await expect(page.getByLabel('Summary')).toHaveValue('What is not saved yet');
  await button(page, 'Restore').last().click();
  await button(page, 'Give it up').click();
  await expect(page.getByText('Restored as a draft')).toBeVisible();
  await expect(page.getByLabel('Text').last()).toHaveValue('All classes run on Friday.');

  const { items } = await officer.get('/cms/pages');
  const { blocks, status } = await officer.get(`/cms/pages/${items.at(-1).id}`);
  // Restoring changes the draft alone: the page stays published meanwhile.
  expect(status).toBe('PUBLISHED');
  expect(blocks.map(({ type }: { type: string }) => type)).toEqual(['cta', 'text']);
});

// Saving is followed by two slow steps, the website's rebuild and a fresh reading of the page.
// Both are held here to see that the first can't block the editor and the second can't overwrite
// it.
test('nothing can be typed into a page that is being saved, nor does a sleeping website hold it up', async ({
  open,
  page,
  school,
}) => {
  const officer = await school.as('cms.editor');
  const { items } = await officer.get('/cms/pages');
  await open({ as: 'cms.editor', at: `/website/pages/${items[1].id}` });
  const title = page.getByLabel('Title', { exact: true });
  await title.fill('About the school');
  const [rebuilds, readings]: Route[][] = [[], []];
  // The route is kept and neither continued nor answered, so the request hangs as it would with a
  // website that sleeps.
  await page.route('**/api/revalidate', route => void rebuilds.push(route));
  await button(page, 'Save draft').click();
  await expect.poll(() => rebuilds.length).toBe(1);
  // This catches whatever goes to the page's address, a save as much as a reading. It therefore
  // begins only after the rebuild has been asked for.
  await page.route(`**/cms/pages/${items[1].id}`, route => void readings.push(route));
  expect(rebuilds[0].request().postDataJSON()).toEqual({ school: 'selam' });
  await title.focus();
  await page.keyboard.type('!');
  // The exclamation mark must be lost: a field that took it now would show something other than
  // what is being saved.
  await expect(title).toHaveValue('About the school');

  // Eleven seconds on the page's clock are more than it waits for the rebuild, which is never
  // answered in this test.
  await page.clock.runFor(11_000);
  await expect(page.getByText('Saved as a draft')).toBeVisible();
  // Over a bad line the saved page comes late: what has been written since stays.
  await expect.poll(() => readings.length).toBe(1);
  // The reading is still held. After sixteen seconds more the editor must be usable without it.
  await page.clock.runFor(16_000);
  await expect(button(page, 'Publish changes')).toBeEnabled();
  await title.fill('About us all');
  // The late answer carries the saved title. The heading takes it over, while the field keeps the
  // newer one and counts as unsaved.
  await readings[0].continue();
  await expect(page.getByRole('heading', { name: 'About the school' })).toBeVisible();
  await expect(title).toHaveValue('About us all');
  await expect(page.getByText('Unsaved changes')).toBeVisible();
});

// Three setbacks in a row on one page, with the same summary kept through them. It is compared
// with the school's record at the end, where it has replaced the colleague's.
test('what is written stays when the school refuses it, a colleague was faster or a picture comes late', async ({
  open,
  page,
  school,
}) => {
  const officer = await school.as('cms.editor');
  const [, { id }] = (await officer.get('/cms/pages')).items;
  await open({ as: 'cms.editor', at: `/website/pages/${id}` });
  await addBlock(page, 'Cards');
  const summary = page.getByLabel('Summary');
  await summary.fill('Who we are');
  // Sent past the open page, which then holds an older state than the school and must be refused
  // once.
  await officer.patch(`/cms/pages/${id}`, { summary: 'By a colleague' });
  await button(page, 'Save draft').click();
  await expect(page.getByText(/^Somebody else has changed this page\. /)).toBeVisible();
  await aSecondLater(page);
  // The second press gets beyond the colleague's change and meets the next obstacle, the new card
  // without a title.
  await button(page, 'Save draft').click();
  await expect(page.getByText(/^Something here is missing/)).toBeVisible();
  // The toast says what is wrong; the page's own title is not.
  await expect(page.getByText('Title is missing.')).toHaveCount(1);
  // Answers a single request with a conflict, without asking the school; later ones go through
  // again.
  await page.route('**/cms/pages/*/status', route => route.fulfill({ status: 409, json: {} }), { times: 1 });
  await button(page, 'Take off the site').click();
  await expect(page.getByText('Somebody else has changed this page')).toBeVisible();
  await expect(summary).toHaveValue('Who we are');

  const uploads: Route[] = [];
  await page.route('**/files', route => void uploads.push(route));
  await button(page, 'Choose').last().click();
  await chooseFiles(button(page, 'From the phone'), { 'bus.svg': '<svg/>' });
  await expect.poll(() => uploads.length).toBe(1);
  // The chooser is closed while its upload is under way, so the title below is written before the
  // picture arrives.
  await button(page, 'Close').last().click();
  await expect(page.getByRole('dialog')).toBeHidden();
  const title = page.getByLabel('Title', { exact: true }).last();
  await title.fill('Our buses');
  await uploads[0].continue();
  await expect(page.getByText('Picture added')).toBeVisible();
  await button(page, 'Save draft').click();
  await expect(page.getByText('Saved as a draft')).toBeVisible();
  const saved = await officer.get(`/cms/pages/${id}`);
  expect(saved.summary).toBe('Who we are');
  // The picture came too late for the card, which has none, and the title written in the meantime
  // has not been lost.
  expect(saved.blocks.at(-1).items).toEqual([{ title: 'Our buses', body: '' }]);
});

// Covers the chooser from search to upload, then the closing of the whole site.
test('pictures are found by their names and picked as soon as they are uploaded; the site goes down with a reason', async ({
  open,
  page,
  school,
}) => {
  const officer = await school.as('cms.editor');
  const { items } = await officer.get('/cms/pages');
  await open({ as: 'cms.editor', at: `/website/pages/${items[1].id}` });
  await button(page, 'Choose').first().click();
  const search = page.getByLabel('Search by file name');
  await search.fill('map');
  await expect(button(page, 'map-to-the-bole-campus.svg')).toBeVisible();
  await expect(button(page, 'choir.svg')).toBeHidden();
  await search.fill('');
  await expect(button(page, 'choir.svg')).toBeVisible();
  // Emptying the search brings the other pictures back without taking the cursor out of the field.
  await expect(search).toBeFocused();

  const picture = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 3"/>';
  await chooseFiles(button(page, 'From the phone'), { 'new-bus.svg': picture });
  await expect(page.getByText('Picture added')).toBeVisible();
  await button(page, 'Save draft').click();
  await expect(page.getByText('Saved as a draft')).toBeVisible();
  // Relies on the library listing the newest file first. Its id must be the page's picture, though
  // nobody pressed it after the upload.
  const [newest] = (await officer.get('/files/library')).items;
  expect(newest.originalName).toBe('new-bus.svg');
  expect((await officer.get(`/cms/pages/${items[1].id}`)).heroFileId).toBe(newest.id);

  await open({ as: 'cms.editor', at: '/website' });
  await button(page, 'Take the site down').click();
  await page.getByLabel('Reason').fill('The pages are being written anew.');
  await button(page, 'Take it down').click();
  await expect(page.getByText('The site is not live yet')).toBeVisible();
  // The reason has to reach the school with the request; the last change recorded there shows
  // both.
  expect(school.records.changes.at(-1)).toMatchObject({
    path: '/cms/publish',
    reason: 'The pages are being written anew.',
  });
});
