/*
 * Follows the school's owner through the editor for ID card designs: starting one, editing it,
 * adding artwork and choosing it for printing. The tests after the first all work on the one
 * design behind DESIGN. Requests are held back, cut off or rewritten on the way to bring about the
 * awkward moments. Where it matters what was kept, the design is read again through the owner's
 * own login, which tells what the school has from what the page shows.
 */
import { idOf } from '../demo-school/data/ids';
import { button, chooseFiles, expect, hold, holdBack, loseAnswer, test } from './journey';

/**
 * The page can hold more than one frame with this title, so the tests pick one with first() or
 * last().
 */
const CARD = 'iframe[title="Tap the card to turn it over"]';
/**
 * The id is worked out from a kind and a name, so the name has to be that of a design in the demo
 * data.
 */
const DESIGN = idOf('card design', 'Quiet student card');

// Long ways through the app, on a computer that may be busy.
test.slow();

test('the owner starts a design from the school’s colours and makes it the one in use', async ({
  open,
  page,
  school,
}) => {
  const owner = await school.as('school.owner');
  await open({ as: 'school.owner', at: '/id-cards/designs' });
  await button(page, 'New design').click();
  await page.getByRole('tab', { name: 'Staff' }).click();
  // Two spaces count as no name at all, and the design comes out as "Classic staff card".
  await page.getByLabel('Name (optional)').fill('  ');
  // The school has the design, though its answer is lost.
  await page.route('**/id-cards/designs', loseAnswer);
  await button(page, 'Create and edit').click();
  await expect(page.getByLabel('Name', { exact: true })).toHaveValue('Classic staff card');
  const { templates } = await owner.get('/id-cards/designs');
  // Three designs were there before, so slice(3) leaves what has been added since. A second
  // request after the lost answer would show up as a second name.
  expect(templates.map(({ name }: { name: string }) => name).slice(3)).toEqual(['Classic staff card']);
  expect(templates[3].design).toMatchObject({
    colors: { primary: '#155a46', accent: '#d99a2b' },
    texts: { title: 'Staff Identification Card', motto: 'Learning in peace' },
  });

  await page.goBack();
  await hold(page.getByRole('button', { name: /^Classic staff card/ }));
  await expect(page.getByText('Cards will print with this design')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Classic staff card.*In use/ })).toBeVisible();
  // The new design takes the place of the old staff card, which goes back to offering "Press and
  // hold".
  await expect(page.getByRole('button', { name: /^Staff card.*Press and hold/ })).toBeVisible();
});

test('a change shows on the card at once, and one made while the design is being saved is not lost', async ({
  open,
  page,
  school,
}) => {
  const owner = await school.as('school.owner');
  // Asks the school anew at each call, so every use below tells what is stored at that moment.
  const stored = async () => (await owner.get(`/id-cards/designs/${DESIGN}`)).design;
  await open({ as: 'school.owner', at: `/id-cards/designs/${DESIGN}` });
  const card = page.frameLocator(CARD).first();
  await expect(button(page, 'Saved')).toBeDisabled();

  await page.getByLabel('Main colour').fill('#16306');
  // #16306 has five digits and is no colour yet, so it does not count as a change. The sixth digit
  // completes it.
  await expect(button(page, 'Saved')).toBeDisabled();
  await page.getByLabel('Main colour').fill('#16306B');
  // The length of the browser's history must be the same after typing. If edits added steps to it,
  // going back would no longer leave the editor at once.
  const stepsBack = () => page.evaluate(() => history.length);
  const before = await stepsBack();
  await page.getByLabel('Motto').fill('Wisdom');
  await expect(card.getByText('WISDOM')).toBeVisible();
  expect(await stepsBack()).toBe(before);

  // The save is held here so that the next words are typed between the request and its answer;
  // calling answer() lets it go on.
  const answer = await holdBack(page, `**/id-cards/designs/${DESIGN}`);
  await button(page, 'Save').click();
  await page.getByLabel('Motto').fill('Wisdom and work');
  await answer();
  await expect(page.getByText('Design saved')).toBeVisible();
  // What was sent is "Wisdom", and the box already says more. The button therefore has to offer
  // saving again, and the answer must not put the older motto back into the box.
  await expect(button(page, 'Save')).toBeEnabled();
  await expect(page.getByLabel('Motto')).toHaveValue('Wisdom and work');
  // The colour was typed with a capital B and is stored in small letters.
  expect(await stored()).toMatchObject({ colors: { primary: '#16306b' }, texts: { motto: 'Wisdom' } });

  // The cards are printed as the page shows them.
  await page.unroute(`**/id-cards/designs/${DESIGN}`);
  // The longer motto has not been saved yet. Choosing the design for printing has to store it as
  // well, which the button and the school both confirm below.
  await button(page, 'Use for printing').click();
  await expect(page.getByText('In use for printing')).toBeVisible();
  await expect(button(page, 'Saved')).toBeDisabled();
  expect((await stored()).texts.motto).toBe('Wisdom and work');

  // Somebody else goes on with it: whoever opens it again begins with that.
  await page.goto('about:blank');
  const design = await stored();
  // The whole design is sent with just the motto replaced. Both spreads are needed to carry the
  // other texts and the rest of the design along.
  await owner.patch(`/id-cards/designs/${DESIGN}`, {
    design: { ...design, texts: { ...design.texts, motto: 'From the website' } },
  });
  await open({ as: 'school.owner', at: `/id-cards/designs/${DESIGN}` });
  await expect(page.getByLabel('Motto')).toHaveValue('From the website');
});

test('a design that a colleague has changed while the line was dead is not put back unread', async ({
  open,
  page,
  school,
}) => {
  await open({ as: 'school.owner', at: `/id-cards/designs/${DESIGN}` });
  await page.getByLabel('Name').fill('Blue cards');
  // Kept in a variable because unroute has to be given the same pattern as route.
  const design = `**/id-cards/designs/${DESIGN}`;
  await page.route(design, route => route.abort());
  await button(page, 'Save').click();
  await expect(page.getByText('Not saved')).toBeVisible();
  const owner = await school.as('school.owner');
  await owner.patch(`/id-cards/designs/${DESIGN}`, { name: 'Green cards' });
  await page.unroute(design);
  // Moves the page's clock on by ten seconds and runs the timers that fall due in that time,
  // before the second attempt.
  await page.clock.runFor(10_000);
  // Both sides have renamed the design by now: "Blue cards" here, "Green cards" at the school.
  // This save has to stop and say so instead of writing over the other name.
  await button(page, 'Save').click();
  await expect(page.getByText(/^Somebody else has changed this design/)).toBeVisible();
});

test('the owner puts a text of their own on the back, and artwork behind the front', async ({
  open,
  page,
  school,
}) => {
  const owner = await school.as('school.owner');
  await open({ as: 'school.owner', at: `/id-cards/designs/${DESIGN}` });
  // The upload is held while the owner turns to the back. The artwork was chosen for the front and
  // must end up there, whichever side is open when it arrives.
  const upload = await holdBack(page, '**/files');
  const picture = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>';
  await chooseFiles(button(page, 'Upload artwork'), { 'art.svg': picture });
  await page.getByRole('tab', { name: 'Back' }).click();

  await button(page, 'Add to the card').click();
  await page.getByLabel('Search').fill('own');
  await button(page, 'Your own text').click();
  await page.getByRole('textbox', { name: 'Words' }).fill('Give it back, please');
  await expect(page.frameLocator(CARD).last().getByText('Give it back, please').first()).toBeVisible();
  await button(page, '→').click();
  await button(page, '↑').hover();
  await page.mouse.down();
  // The arrow repeats its move for as long as the mouse is down. Waiting for the minus sign before
  // letting go makes sure that the text has passed above zero, however many steps that takes.
  await expect(page.getByText('Position 4.5, -')).toBeVisible();
  await page.mouse.up();
  await page.getByRole('switch', { name: 'Bold' }).click();
  await button(page, 'Close').last().click();
  await page.getByRole('button', { name: /^QR code/ }).click();
  await button(page, 'Remove from the card').click();
  await expect(page.getByRole('button', { name: /^QR code/ })).toBeHidden();

  await upload();
  await expect(page.getByText('Artwork added')).toBeVisible();
  // The open side is the back, which has no artwork, so its button still says "Upload". On the
  // front it says "Replace".
  await expect(button(page, 'Upload artwork')).toBeVisible();
  await page.getByRole('tab', { name: 'Front' }).click();
  await expect(button(page, 'Replace artwork')).toBeVisible();
  await button(page, 'Save').click();
  await expect(page.getByText('Design saved')).toBeVisible();

  const { front, back } = (await owner.get(`/id-cards/designs/${DESIGN}`)).design;
  // The ids themselves do not matter, only whether there is one: true for the front, false for the
  // back.
  expect([!!front.backgroundFileId, !!back.backgroundFileId]).toEqual([true, false]);
  // A new element goes to the end of the list, so at(-1) is the text added above.
  expect(back.elements.at(-1)).toMatchObject({ text: 'Give it back, please', x: 4.5, weight: 'bold' });
  expect(back.elements.at(-1).y).toBeLessThan(0);
  expect(back.elements.some(({ kind }: { kind: string }) => kind === 'qr')).toBe(false);
});

test('an upright design of old is shown lying down before it is saved that way', async ({
  open,
  page,
  school,
}) => {
  const owner = await school.as('school.owner');
  const address = `/id-cards/designs/${DESIGN}`;
  await page.route(`**/api/**${address}`, async route => {
    // Only reading is rewritten. A save passes through untouched, so what is read at the end is
    // what the page sent.
    if (route.request().method() !== 'GET') return route.continue();
    const stored = await (await route.fetch()).json();
    // Given a plain string, replace changes the first match only, so one LANDSCAPE in the answer
    // becomes PORTRAIT.
    const upright = JSON.stringify(stored).replace('LANDSCAPE', 'PORTRAIT');
    await route.fulfill({ body: upright, contentType: 'application/json' });
  });
  await open({ as: 'school.owner', at: address });
  await expect(page.getByRole('button', { name: /^Valid until/ })).toBeVisible();
  await button(page, 'Save').click();
  await expect(page.getByText('Design saved')).toBeVisible();
  const { orientation, front } = (await owner.get(address)).design;
  expect(orientation).toBe('LANDSCAPE');
  expect(front.elements.map(({ field }: { field?: string }) => field)).toContain('validUntil');
});
