/*
 * Walks an editor through the website pages for news, events, albums, menus, addresses, appearance
 * and messages, and compares the screen with what the school has stored. The browser is driven
 * through open and page, while school.as gives a second way in, which plays a colleague at another
 * desk or reads the result back. Several tests slow, break or lose requests on purpose, so the
 * order of steps matters: a route has to be set before the click whose request it is to catch.
 */
import type { Route } from '@playwright/test';
import { aSecondLater, breakLine, button, expect, loseAnswer, test } from './journey';

// Long ways through the app, on a computer that may be busy.
test.slow();

/**
 * Holds a request back for one second, then hands it to the next matching handler. With fallback,
 * a handler registered earlier for the same address still gets its turn, which continue would
 * skip. The timer runs in the test process, so the clock of the page has no say in it.
 */
const slowly = async (route: Route) => {
  await new Promise(resolve => setTimeout(resolve, 1000));
  await route.fallback();
};

test('news: an Amharic headline asks for an address; the article goes live, a draft is deleted with a reason', async ({
  open,
  page,
  school,
}) => {
  await open({ as: 'cms.editor', at: '/website/news' });
  await button(page, 'Write an article').click();
  await page.getByLabel('Headline').fill('የስፖርት ቀን');
  await page.getByRole('textbox', { name: 'The article' }).fill('ዓርብ።');
  await button(page, 'Save').click();
  // An Amharic headline yields no address, so the first Save has to stop here and ask for one.
  await expect(page.getByText(/^Use lower-case words/).first()).toBeVisible();
  // The capital, the space and the exclamation mark are there to be tidied: the slug read back at
  // the end is sports-day.
  await page.getByLabel('Address').fill('Sports day!');
  await button(page, 'Save').click();
  await expect(page.getByText('Written')).toBeVisible();
  await expect(button(page, /^የስፖርት ቀን/)).toBeVisible();
  await button(page, 'Publish').first().click();
  await expect(page.getByText('Updated')).toBeVisible();

  // One article can be deleted at this point, and it is not the one just published, which is still
  // there at the end. The count also makes sure that the click below can only mean this one.
  await expect(button(page, 'Delete')).toHaveCount(1);
  await button(page, 'Delete').click();
  await page.getByLabel('Reason').fill('Written twice by mistake.');
  await button(page, 'Delete it').click();
  await expect(page.getByText('Article deleted')).toBeVisible();

  const { items } = await (await school.as('cms.editor')).get('/cms/posts');
  // One article was added and one deleted, so three are left only if the school began with three
  // and Save created a single one.
  expect(items).toHaveLength(3);
  expect(items[0]).toMatchObject({ title: 'የስፖርት ቀን', slug: 'sports-day', status: 'PUBLISHED' });
});

test('an article is opened as the school has it now and keeps what the form does not show', async ({
  open,
  page,
  school,
}) => {
  const officer = await school.as('cms.editor');
  const { id } = (await officer.get('/cms/posts')).items[0];
  await open({ as: 'cms.editor', at: '/website/news' });
  await button(page, /^Grade 8 wins/).click();
  // This first opening matters: the page has now read the old text once, so the second opening
  // below shows whether it asks the school again.
  await expect(page.getByRole('textbox', { name: 'The article' })).toHaveValue(/notice board/);
  await button(page, 'Close').last().click();
  await expect(page.getByRole('textbox', { name: 'The article' })).toBeHidden();

  const { blocks } = await officer.get(`/cms/posts/${id}`);
  // The blocks are read whole, changed in one place and sent back whole. The same list is compared
  // after the save, so anything in a block that the form does not show has to survive.
  blocks[0].body = 'Written at another desk meanwhile.';
  await officer.patch(`/cms/posts/${id}`, { blocks, excerpt: 'In short.' });
  await button(page, /^Grade 8 wins/).click();
  await expect(page.getByRole('textbox', { name: 'The article' })).toHaveValue(
    'Written at another desk meanwhile.',
  );
  // The new headline keeps its first words, so the same pattern finds the article before and after
  // the save.
  await page.getByLabel('Headline').fill('Grade 8 wins');
  await expect(page.getByLabel('Summary')).toHaveValue('In short.');
  // An emptied field has to be sent as an empty text. Were it left out as having no value, the
  // school would keep "In short."
  await page.getByLabel('Summary').fill('');
  // The pattern needs something after posts/, so it slows the saving and the reading of one
  // article but not the list.
  await page.route('**/cms/posts/*', slowly);
  await button(page, 'Save').click();
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  expect(await officer.get(`/cms/posts/${id}`)).toMatchObject({
    ...{ title: 'Grade 8 wins', excerpt: '', blocks },
  });
  // The answer to the reading that followed the save is still on its way.
  await button(page, /^Grade 8 wins/).click();
  // The form is opened while the fresh reading is still held back for its second, and must not
  // show the older headline meanwhile.
  await expect(page.getByLabel('Headline')).toHaveValue('Grade 8 wins');
});

test('events: one with an Amharic title is added once, though the answer is lost; its guests are counted', async ({
  open,
  page,
  school,
}) => {
  await open({ as: 'cms.editor', at: '/website/events' });
  // The button speaks of 2 out of 60, the sheet behind it of 6 people in 3 registrations: the two
  // figures are different counts and need not agree.
  await button(page, 'Coming · 2 / 60').click();
  await expect(page.getByText('6 people across 3 registrations')).toBeVisible();
  await button(page, 'Close').last().click();

  await button(page, 'Add an event').click();
  await page.getByLabel('What is it').fill('የወላጆች ቀን');
  // A title alone is not enough: Save can be pressed only after a start has been chosen below.
  await expect(button(page, 'Save')).toBeDisabled();
  await button(page, 'Starts').click();
  await page.locator('input[type=date]').fill('2026-12-19');
  await button(page, 'Done').click();
  await page.getByLabel('People can register').click();
  await page.getByLabel('Places').fill('40');
  // Set just before Save, so that the adding is what it meets. The editor must still be told of
  // success.
  await page.route('**/cms/events', loseAnswer);
  await button(page, 'Save').click();
  await expect(page.getByText('Added as a draft')).toBeVisible();
  await expect(button(page, 'Coming · 0 / 40')).toBeVisible();
  const { items } = await (await school.as('cms.editor')).get('/cms/events');
  // Two events stood there before. An attempt repeated after the lost answer must not make a
  // fourth.
  expect(items).toHaveLength(3);
  // The Amharic title gives no Latin letters for an address, so it becomes event- and a run of
  // letters, digits or underscores. The pattern leaves that part open.
  expect(items[2]).toMatchObject({ slug: expect.stringMatching(/^event-\w+$/), status: 'DRAFT' });
});

test('albums: a caption is kept though the page is left in the middle of it', async ({
  open,
  page,
  school,
}) => {
  const officer = await school.as('cms.editor');
  await open({ as: 'cms.editor', at: '/website/gallery' });
  await button(page, 'New album').click();
  await page.getByLabel('Title').fill('የስፖርት ቀን');
  await button(page, 'Create').click();
  await expect(page.getByText('Nothing in this album')).toBeVisible();
  await button(page, 'Add photographs').click();
  await button(page, 'choir.svg').click();
  await expect(page.getByText('Photograph added')).toBeVisible();
  await button(page, 'Publish').click();
  await expect(page.getByText('It is on the school website now.')).toBeVisible();
  // Nothing is pressed and no other field is entered after the typing; going back is the only
  // thing that can send the caption.
  await page.getByLabel('Caption').fill('The choir sings.');
  await page.goBack();
  await expect(button(page, /^የስፖርት ቀን/)).toBeVisible();

  // A new album is the last in its list, unlike a new article, which is the first in its own.
  const { id } = (await officer.get('/cms/albums')).items.at(-1);
  // The gallery may be on screen before the caption has reached the school, so the school is asked
  // until it has it. The list of one also demands that the photograph was added only once.
  await expect
    .poll(async () => (await officer.get(`/cms/albums/${id}`)).items)
    .toMatchObject([{ caption: 'The choir sings.' }]);

  await button(page, /^የስፖርት ቀን/).click();
  await expect(page.getByLabel('Caption')).toHaveValue('The choir sings.');
  await button(page, 'Delete the album').click();
  await page.getByLabel('Reason').fill('It belongs to another school.');
  // The button on the page and the one that confirms have the same name; the later one confirms.
  await button(page, 'Delete the album').last().click();
  await expect(page.getByText('Album deleted')).toBeVisible();
  await expect(button(page, /^የስፖርት ቀን/)).toBeHidden();
  // A missing album alone would also pass on a blank page. This button shows that the gallery
  // itself is back.
  await expect(button(page, 'New album')).toBeVisible();
});

test('an album whose answer was lost is not renamed into the next one', async ({ open, school }) => {
  const page = await open({ as: 'cms.editor', at: '/website/gallery' });
  const create = async (title: string) => {
    await page.getByLabel('Title').fill(title);
    await button(page, 'Create').click();
  };
  await button(page, 'New album').click();
  // Broken only once the sheet is open, and until mendLine is called. The single star does not
  // reach past a slash, so addresses of one album are not touched.
  const mendLine = await breakLine(page, '**/cms/albums*');
  await create('የስፖርት ቀን');
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await button(page, 'Close').last().click();
  await mendLine();
  // The line works again, but the editor now wants a different album. The first press only brings
  // the news that the earlier one had arrived; it takes a second press to create this one.
  await button(page, 'New album').click();
  await create('ምርቃት');
  await expect(page.getByText('What you sent before has arrived after all.')).toBeVisible();
  await aSecondLater(page);
  await button(page, 'Create').click();
  await expect(page.getByText('Album created')).toBeVisible();
  const { items } = await (await school.as('cms.editor')).get('/cms/albums');
  // Both titles have to be there. Had the second attempt been taken for a repetition of the first,
  // one title would have replaced the other. Order and other albums do not matter.
  expect(items.map(({ title }: { title: string }) => title)).toEqual(
    expect.arrayContaining(['የስፖርት ቀን', 'ምርቃት']),
  );
});

test('an album without a Latin title is created once, though the sheet was closed after a lost answer', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'cms.editor', at: '/website/gallery' });
  await button(page, 'New album').click();
  await page.getByLabel('Title').fill('የስፖርት ቀን');
  const mendLine = await breakLine(page, '**/cms/albums*');
  await button(page, 'Create').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await button(page, 'Close').last().click();
  await mendLine();
  // Moves the page's own clock on by a second and runs the timers that fall due, without a real
  // wait.
  await page.clock.runFor(1000);
  await button(page, 'New album').click();
  // The title is not typed again, so the reopened sheet has to have kept it.
  await button(page, 'Create').click();
  // At least one character must follow the slash, which means the page has moved on from the
  // gallery to the album.
  await expect(page).toHaveURL(/gallery\/./);
  const { items } = await (await school.as('cms.editor')).get('/cms/albums');
  // None would mean that the album got lost, two that the repeated attempt created it again.
  expect(items.filter(({ title }: { title: string }) => title === 'የስፖርት ቀን')).toHaveLength(1);
});

test('a caption that a colleague writes meanwhile stays when the album is left', async ({
  open,
  page,
  school,
}) => {
  const officer = await school.as('cms.editor');
  const { id } = (await officer.get('/cms/albums')).items[0];
  const photograph = (await officer.get(`/cms/albums/${id}`)).items[1];
  await open({ as: 'cms.editor', at: '/website/gallery' });
  await button(page, /^Science fair/).click();
  // The page has to hold the empty caption before the colleague writes; only then could it send
  // something outdated on leaving.
  await expect(page.getByLabel('Caption').nth(1)).toHaveValue('');
  await officer.patch(`/cms/albums/${id}/items/${photograph.id}`, { caption: 'The reading corner.' });
  // Taking the album down also brings in the colleague's caption, though nobody typed it on this
  // page.
  await button(page, 'Take it down').click();
  await expect(page.getByLabel('Caption').nth(1)).toHaveValue('The reading corner.');
  await page.goBack();
  await expect(button(page, 'New album')).toBeVisible();
  // What the page sends as it closes has arrived before this.
  await button(page, /^Science fair/).click();
  await expect(page.getByLabel('Caption').nth(1)).toHaveValue('The reading corner.');
});

test('an album keeps the cover that a colleague has chosen meanwhile, and of two captions the last', async ({
  open,
  page,
  school,
}) => {
  const officer = await school.as('cms.editor');
  const { id } = (await officer.get('/cms/albums')).items[0];
  const { items } = await officer.get(`/cms/albums/${id}`);
  const coverFileId = items.at(-1).fileId;
  await open({ as: 'cms.editor', at: `/website/gallery/${id}` });
  const description = page.getByLabel('Description');
  await description.fill('What grade 8 has built.');
  // Changed after the page has read the album, so the page still knows the old cover. Saving the
  // description must not send that one back.
  await officer.patch(`/cms/albums/${id}`, { coverFileId });
  // Only the first caption is slowed. If the second were sent without waiting for it, the misspelt
  // one would arrive last and win.
  await page.route('**/cms/albums/*/items/*', slowly, { times: 1 });
  for (const caption of ['A bridge of staws.', 'A bridge of straws.']) {
    await page.getByLabel('Caption').first().fill(caption);
    // Moving to another field ends the writing of the caption, so both versions are sent, one
    // right after the other.
    await description.focus();
  }
  await button(page, 'Save').click();
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  await expect
    .poll(() => officer.get(`/cms/albums/${id}`))
    .toMatchObject({ coverFileId, description: 'What grade 8 has built.' });
  await expect
    .poll(async () => (await officer.get(`/cms/albums/${id}`)).items[0].caption)
    .toBe('A bridge of straws.');
});

test('menus: links move, hide and lead to another address, also on a slow line', async ({
  open,
  page,
  school,
}) => {
  await open({ as: 'cms.editor', at: '/website/navigation' });
  // The list is awaited before the line is slowed, so the first reading stays quick.
  await expect(button(page, 'Hide').first()).toBeVisible();
  await page.route('**/cms/menu**', slowly);
  // Home changes places with About us; the next press moves Home, now second, below Admissions.
  // That gives About us, Admissions, Home, News, the order checked at the end.
  await button(page, '↓').first().click();
  await expect(page.getByText(/^\/(home|about-us)$/).first()).toHaveText('/about-us');
  await button(page, '↓').nth(1).click();
  await button(page, 'Hide').first().click();
  await expect(page.getByText('Hidden')).toBeVisible();
  await button(page, 'Edit').first().click();
  await button(page, 'Goes to').click();
  await button(page, 'Another address').click();
  await page.getByLabel('Address').fill('/about');
  // The list comes later than the sheet is gone.
  await page.route('**/cms/menu', slowly);
  // A request to exactly /cms/menu now matches both patterns and, as slowly falls back, waits two
  // seconds; one with more behind that address waits one.
  await button(page, 'Save').click();
  await expect(page.getByText('Link saved')).toBeVisible();
  await button(page, 'Show').click();
  await expect(page.getByText('Hidden')).toBeHidden();

  const { items } = await (await school.as('cms.editor')).get('/cms/menu?location=HEADER');
  // The answer is put in order by sortOrder here, so the test does not lean on the order in which
  // the school lists the links.
  const inOrder = items.sort((a: any, b: any) => a.sortOrder - b.sortOrder);
  expect(inOrder.map(({ label }: any) => label)).toEqual(['About us', 'Admissions', 'Home', 'News']);
  // A link to another address must let go of its page: pageId has to be null and not merely
  // outweighed by externalUrl.
  expect(inOrder[0]).toMatchObject({ isVisible: true, pageId: null, externalUrl: '/about' });
});

test('addresses: a pasted domain is added, checked and made the main one', async ({ open, page, school }) => {
  await open({ as: 'cms.editor', at: '/website/domain' });
  const name = page.getByLabel('Domain name');
  await name.fill('selam');
  await expect(page.getByText(/^Enter a full domain name/)).toBeVisible();
  // Pasted as from a browser: scheme, capitals and path have to go, which leaves
  // learn.selam.edu.et.
  await name.fill('https://Learn.Selam.edu.et/home');
  await button(page, 'Add domain').click();
  await expect(page.getByText('learn.selam.edu.et added')).toBeVisible();
  await expect(name).toHaveValue('');
  // The domain just added is the last one listed. Its first check finds no records, the second one
  // finds it live.
  await button(page, 'Check now').last().click();
  await expect(page.getByText(/^The records are not there yet/)).toBeVisible();
  await aSecondLater(page);
  await button(page, 'Check now').last().click();
  await expect(page.getByText('learn.selam.edu.et is live.')).toBeVisible();
  await button(page, 'Make it the main address').click();
  await page.getByLabel('Reason').fill('The old name is given up.');
  await button(page, 'Make it the main address').last().click();
  await expect(page.getByText(/^Search engines are told that learn/)).toBeVisible();
  // Read straight from the school's records, where the newest change is the last.
  expect(school.records.changes.at(-1)).toMatchObject({ reason: 'The old name is given up.' });
});

test('the appearance begins with what the school has now; an answered message leaves the unread ones', async ({
  open,
  page,
  school,
}) => {
  const officer = await school.as('cms.editor');
  await open({ as: 'cms.editor', at: '/website' });
  await button(page, /^Appearance/).click();
  // Read once while the notice is empty, so that the next opening proves a fresh reading.
  await expect(page.getByLabel('Notice')).toHaveValue('');
  await page.goBack();
  await officer.patch('/cms/settings', { loginNotice: 'Written at another desk.' });
  await button(page, /^Appearance/).click();
  await expect(page.getByLabel('Notice')).toHaveValue('Written at another desk.');
  await button(page, 'Remove').last().click();
  // Two spaces count as nothing written: the heading is stored as null. The notice and the site
  // title, not touched here, must come through the same save unchanged.
  await page.getByLabel('Welcome heading').fill('  ');
  await button(page, 'Save').click();
  await expect(page.getByText('The website has been updated.')).toBeVisible();
  expect(await officer.get('/cms/settings')).toMatchObject({
    heroFileId: null,
    loginHeading: null,
    loginNotice: 'Written at another desk.',
    siteTitle: 'Selam Academy',
  });

  await page.goBack();
  await button(page, /^Messages/).click();
  await button(page, 'Unread').click();
  await button(page, 'Mark replied').click();
  // The filter is still on Unread, so the message has to vanish from the list as soon as it is
  // answered.
  await expect(page.getByText('No messages with that status.')).toBeVisible();
});
