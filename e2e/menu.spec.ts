/*
 * Opens the app in a browser and checks how people get about in it: which tabs they are given,
 * what the search at /explore finds, and what stands on their own page at /me. The `open` fixture
 * starts a test with a role and a path, and the page is then worked by role and label, as a person
 * would see it. Where the requests themselves matter, a listener collects them in `asked` before
 * `open` is called, so that calls made while the page loads are counted too.
 */
import { answer, expect, test, typeQuickly } from './journey';

test.describe('the tabs', () => {
  for (const [who, expected] of [
    ['teacher', ['Today', 'Menu', 'Messages', 'Inbox', 'Me']],
    ['student', ['Today', 'Menu', 'Messages', 'Notices', 'Me']],
    ['platform.support.agent', ['Today', 'Menu', 'Me']],
    ['tutor', ['Today', 'Menu', 'Me']],
  ] as [string, string[]][]) {
    test(`are those that ${who} needs`, async ({ open, page }) => {
      const asked: string[] = [];
      page.on('request', request => asked.push(new URL(request.url()).pathname));
      await open({ as: who, at: '/me' });
      // This wait comes first because allInnerTexts reads whatever stands there at that moment and
      // does not try again.
      await expect(page.getByRole('tab', { name: 'Me', exact: true })).toHaveAttribute(
        'aria-selected',
        'true',
      );
      // A tab with something new reads its count first.
      const labels = (await page.getByRole('tab').allInnerTexts()).map(text => text.split('\n').at(-1));
      // The order counts as well as the names. A tab text of "3\nMessages" has been cut to
      // "Messages", and one without a count is left as it is.
      expect(labels).toEqual(expected);
      const countsMessages = () => asked.some(path => path.endsWith('/threads/unread-count'));
      // The count may be asked for after the tabs are drawn, hence the polling. A tutor has no
      // Messages tab, so the expected value there is false: nobody is to ask for a count that has
      // no place to stand.
      await expect.poll(countsMessages).toBe(expected.includes('Messages'));
    });
  }

  test('say how many conversations are new', async ({ open, page }) => {
    // Set before the page opens, so that the first request for the count already meets it.
    await answer(page, '/communication/threads/unread-count', { count: 120 });
    await open({ as: 'teacher', at: '/explore' });
    // The accessible name keeps the full number, while the text on the tab stops at 99+.
    await expect(page.getByRole('tab', { name: 'Messages, 120' })).toContainText('99+');
  });
});

test('a parent finds the children and every other place', async ({ open, school }) => {
  const page = await open({ as: 'parent', at: '/explore' });
  // The children are read from the API, so that their names and ids need not be written down here.
  // The parent needs at least two of them, as the second is the one looked for.
  const { children } = await (await school.as('parent')).get('/portal/children');
  await expect(page.getByRole('button', { name: 'Tutors', exact: true })).toBeVisible();
  // Counting to zero would also succeed on an empty page, so it comes after a button that must be
  // there.
  await expect(page.getByRole('button', { name: 'Dashboard' })).toHaveCount(0);
  await page.getByLabel('Search everything').fill(children[1].firstName.slice(0, 4));
  // Four letters of a first name are enough to narrow the page down: the places that do not match
  // have to go.
  await expect(page.getByRole('button', { name: 'Tutors', exact: true })).toHaveCount(0);
  await page.getByRole('button', { name: children[1].fullName }).click();
  await expect(page).toHaveURL(new RegExp(`/portal/${children[1].id}$`));
});

test('the search asks the school once the typing pauses', async ({ open, page }) => {
  const asked: (string | null)[] = [];
  page.on('request', request => {
    const url = new URL(request.url());
    if (request.method() === 'GET' && url.pathname.endsWith('/me/search'))
      asked.push(url.searchParams.get('q'));
  });
  await open({ as: 'principal', at: '/explore' });
  const field = page.getByLabel('Search everything');

  // Two letters bring the answer that nothing matches without a request: "qx" would otherwise
  // stand in `asked` before "salary".
  await field.fill('qx');
  await expect(page.getByText('Nothing matches that search.')).toBeVisible();
  await field.fill('');
  await typeQuickly(field, 'salary');
  await expect(page.getByRole('heading', { name: 'Pages' })).toBeVisible();
  // Six letters typed in a row make one request. If each stroke asked, "s", "sa" and so on would
  // be in the list.
  expect(asked).toEqual(['salary']);
  // The page is found by a word that its label does not contain.
  await expect(page.getByRole('button', { name: 'My payslips' })).toBeVisible();

  await field.fill('SEL-0042');
  await expect(page.getByRole('heading', { name: 'Students' })).toBeVisible();
  await page.getByRole('button', { name: 'SEL-0042' }).click();
  await expect(page).toHaveURL(/\/students\/[\w-]+$/);
});

test('a notice that was found opens by itself, and a search that failed can be sent again', async ({
  open,
  page,
}) => {
  await open({ as: 'teacher', at: '/explore' });
  // Cut off only after the page has opened, so the failure hits the search alone. The star at the
  // end takes in the query string.
  await page.route('**/api/v1/me/search*', route => route.abort());
  await page.getByLabel('Search everything').fill('parents’ ev');
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();

  // The pattern has to be the same as the one given to route, or the handler stays. The field is
  // not touched again, so Try again must send the words it already holds.
  await page.unroute('**/api/v1/me/search*');
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('button', { name: 'Parents’ evening on the 10th' }).click();
  await expect(page).toHaveURL(/\/announcements\/[\w-]+$/);
});

test.describe('one’s own page', () => {
  // The second value only names the test. The footers may be the beginning of a longer text, since
  // getByText also matches a part.
  for (const [who, title, footer, hasWebmail] of [
    ['teacher', 'in order', 'Read it in webmail or any mail app.', true],
    ['registrar', 'without a password', 'Tap the address to set its password', true],
    ['librarian', 'stopped', 'Sign-in to this mailbox is stopped.', false],
  ] as const) {
    test(`shows a mailbox that is ${title}`, async ({ open }) => {
      const page = await open({ as: who, at: '/me' });
      await expect(page.getByRole('button', { name: `${who}@mail.selam.example` })).toBeVisible();
      await expect(page.getByText(footer)).toBeVisible();
      await expect(page.getByRole('button', { name: 'Open webmail' })).toHaveCount(hasWebmail ? 1 : 0);
    });
  }

  test('changes the language of the whole app', async ({ open }) => {
    const page = await open({ as: 'teacher', at: '/me' });
    await page.getByRole('button', { name: 'አማርኛ' }).click();
    await expect(page.getByRole('tab', { name: 'እኔ' })).toBeVisible();
    await expect(page.getByRole('button', { name: 'አማርኛ', pressed: true })).toBeVisible();
    // Loading the page anew drops what it held in memory, so the language must have been stored
    // somewhere that outlasts it.
    await page.reload();
    await expect(page.getByRole('tab', { name: 'እኔ' })).toBeVisible();
  });

  test('signs out only after a yes', async ({ open }) => {
    const page = await open({ as: 'student', at: '/me' });
    // The dialog and the page both have a button called Sign out, so the answers are looked for
    // inside the dialog. The locator searches anew at each use and therefore serves both times the
    // question is put.
    const question = page.getByRole('alertdialog', { name: 'Sign out' });
    await page.getByRole('button', { name: 'Sign out' }).click();
    await question.getByRole('button', { name: 'Cancel' }).click();
    await expect(page.getByText('student@selam.example')).toBeVisible();
    await page.getByRole('button', { name: 'Sign out' }).click();
    await question.getByRole('button', { name: 'Sign out' }).click();
    await expect(page).toHaveURL(/\/sign-in$/);
    // The storage is read once, without waiting, so the address of the sign-in page has to be
    // reached first.
    expect(await page.evaluate(() => localStorage.getItem('vorl.refreshToken'))).toBeNull();
  });
});
