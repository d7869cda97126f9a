/*
 * Works the library from the desk and from the borrower's side: lending, returning, requests,
 * shelves, lost books and lending rules. Most tests do something on the page and then ask the
 * school, through the API and often in another role, whether it really happened. Many of them
 * disturb the line in a chosen way: a request is cut off, held back, or carried out with its
 * answer lost. The page then has to find out for itself what was done, without doing it twice. The
 * figures in the button texts come from the demo data, so each test counts on finding it
 * unchanged.
 */
import { idOf } from '../demo-school/data/ids';
import { breakLine, button, expect, hold, holdBack, loseAnswer, test } from './journey';
import { watchReading } from './settled';

test('the desk lends a book by its number, the family sees it, and the number brings it back', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'librarian', at: '/library' });
  // Watching begins before the first tap, so that the reading which the tap sets off is seen too.
  const hasSettled = watchReading(page);
  await button(page, 'Issue a book').click();
  // Two taps and two numbers: the phone leads from one to the next.
  await page.keyboard.type('bk-2019-00001\n');
  // The Enter typed after the first number has moved on to the borrower, so no field needs
  // tapping. Both numbers are typed in small letters and still found.
  await page.keyboard.type('sel-0461');
  await expect(page.getByRole('button', { name: /Borrower · SEL-0461/ })).toBeVisible();
  // The loans were read meanwhile, and no book waits for them.
  expect(await hasSettled()).toBe(true);
  await page.route('**/loans?*', route => route.abort());
  await button(page, 'Issue it').click();
  // The first copy is refused even while its loans cannot be read. The refusal leaves the sheet
  // open, and another number can be typed at once.
  await expect(page.getByText(/cannot be lent/)).toBeVisible();
  await page.unroute('**/loans?*');
  await page.getByLabel('Accession number').fill('bk-2019-00003');
  // The answer gets lost, but the book has gone out.
  await page.route('**/library/loans', loseAnswer, { times: 1 });
  await button(page, 'Issue it').click();
  await expect(page.getByText('Due back 8 December 2026.')).toBeVisible();

  const parent = await school.as('parent');
  const child = (await parent.get('/portal/children')).children.at(-1);
  const own = () => parent.get(`/portal/children/${child.id}/library`);
  // Two and not three: the lost answer must not have led to a second loan. Taking the book back
  // brings it to 1 below.
  expect((await own()).summary).toMatchObject({ onLoan: 2, overdue: 0 });

  // The number finds a book whether it is late or not.
  await button(page, /^Overdue/).click();
  await page.getByPlaceholder('Number, title or borrower').fill('00003');
  await page.getByRole('button', { name: /BK-2019-00003/ }).click();
  await button(page, 'Take it back').click();
  await expect(page.getByText('Taken back.')).toBeVisible();
  expect((await own()).summary.onLoan).toBe(1);
});

test('loans are ticked on both lists and taken back together', async ({ open }) => {
  const page = await open({ as: 'librarian', at: '/library' });
  await button(page, 'On loan, 47').click();
  // A long press starts the ticking; from then on a plain tap ticks as well, and the button for
  // issuing makes room.
  await hold(page.getByRole('button', { name: /^The Secret Garden/ }));
  await expect(button(page, 'Issue a book')).toBeHidden();
  await button(page, 'See them').click();
  await page.getByRole('button', { name: /^Black Beauty/ }).click();
  // The tick from the first list has to survive the change to the other one.
  await expect(page.getByText(/^2 books ticked/)).toBeVisible();
  await button(page, 'Take them back').click();
  await expect(page.getByText('2 books back')).toBeVisible();
  await expect(page.getByText('1 book overdue')).toBeVisible();
  await expect(button(page, 'Overdue · 1')).toBeVisible();
});

test('a lost answer about ticked books tells how many are back, and what was ticked meanwhile stays', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'librarian', at: '/library' });
  await button(page, 'On loan, 47').click();
  // The locator is evaluated anew at each use, so `nth` refers to the list as it stands at that
  // moment.
  const books = page.getByRole('button', { name: /BK-2019-/ });
  await hold(books.first());
  await books.nth(1).click();
  const librarian = await school.as('librarian');
  // The request is caught on its way and done by half: one of the two loans is returned through
  // the API, then the request is cut off. The page is left to discover that state by itself.
  const letGo = await holdBack(page, '**/loans/return', async route => {
    const [first] = route.request().postDataJSON().loanIds;
    await librarian.post('/library/loans/return', { loanIds: [first] });
    await route.abort();
  });
  await button(page, 'Take them back').click();
  // Ticked while the request is still held, so this third book was not part of what was sent.
  await books.nth(2).click();
  await letGo();
  await expect(page.getByText('1 book back')).toBeVisible();
  await expect(page.getByText('1 still out.')).toBeVisible();
  // Of the two books sent, one is back and one is reported as still out. The single tick left is
  // the one made meanwhile.
  await expect(page.getByText(/^1 book ticked/)).toBeVisible();
});

test('a pupil asks for a book, the librarian puts it aside, and the pupil thinks again', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'student', at: '/portal/me/library-find' });
  await expect(page.getByText(/ · All out · back about \w+ \d+ \w+$/).first()).toBeVisible();
  // Neither the spaces nor the capitals may keep the book from being found.
  await page.getByPlaceholder('Title, author or ISBN').fill(' WILDE ');
  await page.getByRole('button', { name: /^The Happy Prince/ }).click();
  await button(page, 'Ask for it').click();
  await page.getByLabel('Note for the librarian').fill('For the reading day');
  await button(page, 'Ask the librarian').click();
  await expect(page.getByText('Asked for', { exact: true })).toBeVisible();

  const librarian = await school.as('librarian');
  const { items } = await librarian.get('/library/requests');
  expect(items.at(-1)).toMatchObject({ note: 'For the reading day', requestedUntil: '2026-12-08' });
  // Decided through the API, so the pupil's open page knows nothing of it until it is loaded again
  // below.
  await librarian.post(`/library/requests/${items.at(-1).id}/decide`, { decision: 'APPROVED' });

  // Only the end of the address changes, so the pupil stays in the same portal.
  await page.goto(page.url().replace('library-find', 'library'));
  await page.getByRole('button', { name: /^The Happy Prince.*Ready to collect/ }).click();
  await button(page, 'Cancel request').click();
  await expect(page.getByText(/Cancelled/)).toBeVisible();
  const title = await librarian.get(`/library/catalogue/${idOf('book', 'The Happy Prince')}`);
  // Once the request is cancelled, both copies are free to borrow again.
  expect(title.availableCount).toBe(2);
});

test('a refused request closes its sheet and takes its reason along', async ({ open }) => {
  const page = await open({ as: 'librarian', at: '/library' });
  await button(page, 'Requests · 3').click();
  await button(page, 'Refuse').first().click();
  await page.getByLabel('Why').fill('Ask again after the exams');
  await button(page, 'Refuse it').click();
  await expect(button(page, 'Refuse it')).toBeHidden();
  // The queue goes from 3 to 2 by the refusal, and to 1 when a book is put aside further down.
  await expect(button(page, 'Requests · 2')).toBeVisible();
  await button(page, 'Refuse').first().click();
  // The next request starts with an empty reason; the one before it must not be sent to another
  // borrower.
  await expect(page.getByLabel('Why')).toHaveValue('');
  await button(page, 'Close').last().click();

  // What has been decided cannot be decided again while the queue is read.
  const letRead = await holdBack(page, '**/library/requests');
  await button(page, 'Put one aside').first().click();
  await expect(page.getByText('On the hold shelf')).toBeVisible();
  // The first request is decided but still in the list, since the fresh reading is held back. Its
  // button has to stay shut until that arrives.
  await expect(button(page, 'Put one aside').first()).toBeDisabled();
  await letRead();
  await expect(button(page, 'Requests · 1')).toBeVisible();
});

test('what was changed in the shelves outlasts a broken line, and a lost answer adds no book twice', async ({
  open,
}) => {
  const page = await open({ as: 'librarian', at: '/library' });
  await button(page, 'Shelves').click();
  await button(page, 'Add a shelf').click();
  // A new shelf has no name yet, so its field goes by the number of its titles.
  await page.getByLabel('0 titles').fill('Travel');
  await button(page, 'Catalogue').click();
  // Going to the catalogue and back must not throw away the unsaved shelf.
  await button(page, 'Shelves').click();
  let readings = 0;
  await page.route('**/library/categories', route => {
    // Saving uses the same address with another method. Both are cut off, but only readings are
    // counted.
    if (route.request().method() === 'GET') readings++;
    return route.abort();
  });
  await button(page, 'Save').click();
  // The list is read again three times before that counts as failed.
  await expect.poll(() => readings).toBe(3);
  // After everything has failed the name still stands there, and the save can simply be repeated
  // once the line is back.
  await expect(page.getByLabel('0 titles')).toHaveValue('Travel');
  await page.unroute('**/library/categories');
  await button(page, 'Save').click();
  await expect(page.getByText('Borrowers browse the catalogue in this order.')).toBeVisible();

  await page.route('**/library/catalogue**', loseAnswer);
  await button(page, 'Add a title').click();
  await page.getByLabel('Title', { exact: true }).fill('Kidnapped');
  await page.getByLabel('How many copies').fill('2');
  await button(page, 'Add it').click();
  // No answer from the catalogue gets through here, so the page must settle by other means that
  // the title was added.
  await expect(page.getByText('Added with 2 copies.')).toBeVisible();
});

test('a lost book is charged for, and the bill is among the family’s fees', async ({ open, school }) => {
  const page = await open({ as: 'librarian', at: '/library' });
  await button(page, 'Reported lost · 1').click();
  await button(page, 'Charge for it').click();
  const amount = page.getByLabel('What replacing it costs (ETB)');
  await expect(amount).toHaveValue('390');
  // Three decimals are not an amount of money, so the button stays shut until there are two.
  await amount.fill('400.505');
  await expect(button(page, 'Put it on their fees')).toBeDisabled();
  await amount.fill('400.50');
  // The bill is written, but neither its answer nor a look at the report comes through.
  const mendLine = await breakLine(page, '**/library/requests/lost**');
  await button(page, 'Put it on their fees').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  // The bill already exists with 400.50. Another amount is therefore turned down, while the same
  // amount is taken as the bill that was written and ends as billed.
  await amount.fill('450');
  await button(page, 'Put it on their fees').click();
  await expect(page.getByText('Not billed')).toBeVisible();
  await amount.fill('400.50');
  await button(page, 'Put it on their fees').click();
  await expect(page.getByText('Billed', { exact: true }).last()).toBeVisible();
  await expect(button(page, 'Charge for it')).toBeHidden();

  // The pupil is picked by place in the demo records and has to be the one who reported the book
  // lost.
  const pupil = school.records.pupils[77];
  const { periods } = await (await school.as('finance.officer')).get(`/finance/students/${pupil.id}/periods`);
  expect(periods).toContainEqual(
    expect.objectContaining({ label: 'Lost book: Aksum and the Sea', remaining: '400.50' }),
  );
});

test('a title comes to a shelf of its own, and one copy is lost', async ({ open, school }) => {
  const page = await open({ as: 'librarian', at: '/library' });
  await button(page, 'Shelves').click();
  await button(page, 'Add a shelf').click();
  await button(page, 'Add a shelf').click();
  await page.getByLabel('0 titles').first().fill('Travel');
  // Counted from zero, this is the seventh Up, which lifts the new shelf above Textbooks.
  await button(page, 'Up').nth(6).click();
  await button(page, 'Save').click();
  await expect(page.getByText('Borrowers browse the catalogue in this order.')).toBeVisible();
  const { items } = await (await school.as('librarian')).get('/library/categories');
  // The second new shelf never got a name. Had it been stored, it would stand at the end of this
  // list.
  expect(items.map(({ name }: { name: string }) => name).slice(-2)).toEqual(['Travel', 'Textbooks']);

  await button(page, 'Add a title').click();
  await page.getByLabel('Title', { exact: true }).fill('Kidnapped');
  await button(page, 'Category').click();
  // The shelf saved a moment ago can be chosen for a title at once.
  await button(page, 'Travel').click();
  await page.getByLabel('How many copies').fill('2');
  await button(page, 'Add it').click();
  await expect(page.getByText('Added with 2 copies.')).toBeVisible();

  await button(page, 'Catalogue').click();
  await page.getByPlaceholder('Title, author or ISBN').fill('kidnap');
  // Part of a title in small letters is enough, and both copies are free.
  await page.getByRole('button', { name: /^Kidnapped.*2 of 2/ }).click();
  await page
    .getByRole('button', { name: /^BK-2019-/ })
    .first()
    .click();
  await button(page, 'Status').click();
  await expect(button(page, 'Lost')).toBeVisible();
  // Being on loan is not a status to be picked by hand.
  await expect(button(page, 'On loan')).toBeHidden();
  await button(page, 'Lost').click();
  await button(page, 'Save').click();
  await expect(page.getByLabel('Lost or withdrawn, 1')).toBeVisible();
  // One of the two copies is lost, so the title counts one of each.
  await expect(page.getByLabel('Copies, 1')).toBeVisible();
});

test('the rules are filled in afresh, and a save changes only what was typed', async ({ open, school }) => {
  const page = await open({ as: 'librarian', at: '/library' });
  await button(page, 'Lending rules').click();
  await expect(page.getByLabel('Renewals allowed')).toHaveValue('2');
  await page.goBack();
  const librarian = await school.as('librarian');
  // Changed elsewhere while the form is closed. Opened again, it has to show 5 and not the 2 it
  // showed before.
  await librarian.patch('/library/policy', { ...(await librarian.get('/library/policy')), maxRenewals: 5 });
  await button(page, 'Lending rules').click();
  await expect(page.getByLabel('Renewals allowed')).toHaveValue('5');
  await page.getByLabel('Days a student may keep a book').fill('21');
  // This change happens while the form is open, so the form still holds the old value for staff. A
  // save that sent every field would put that old value back.
  await librarian.patch('/library/policy', {
    ...(await librarian.get('/library/policy')),
    staffLoanDays: 60,
  });
  await button(page, 'Save the rules').click();
  await expect(page.getByText('It applies to loans issued from now on.')).toBeVisible();
  // Each of the three values came by a different way: typed here, changed before the form opened,
  // and changed while it was open.
  expect(await librarian.get('/library/policy')).toMatchObject({
    studentLoanDays: 21,
    maxRenewals: 5,
    staffLoanDays: 60,
  });
  // The form has to take over what it did not know itself, or it would go on showing an outdated
  // rule.
  await expect(page.getByLabel('Days a member of staff may keep a book')).toHaveValue('60');
});
