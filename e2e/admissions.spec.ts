/*
 * Walks through admissions in a browser as the registrar: deciding several applications together,
 * keeping one on the waiting list, and enrolling a child who then gets a class. The tests disturb
 * the page on purpose, through a rival change sent straight to the API or through calls that are
 * cut off, and then check what it tells the user.
 */
import { button, expect, hold, test } from './journey';

// Long ways through the app, on a computer that may be busy.
test.slow();

test('several applications are decided and enrolled at once; one that cannot go through is named', async ({
  open,
  page,
  school,
}) => {
  await open({ as: 'registrar', at: '/admissions' });
  await expect(page.getByText('15 applications')).toBeVisible();
  // A long press begins the ticking; the plain clicks that follow add to it instead of opening an
  // application.
  await hold(page.getByRole('button', { name: /APP-0015/ }));
  await page.getByRole('button', { name: /APP-0013/ }).click();
  await page.getByRole('button', { name: /APP-0008/ }).click();
  await expect(page.getByText('3 ticked · 2 awaiting a decision · 1 accepted')).toBeVisible();

  // Counts the two that await a decision. The accepted one is ticked too, but is left alone.
  await button(page, 'Decide 2').click();
  await expect(page.getByText('1 of the 3 will be left alone')).toBeVisible();
  await page.getByLabel('Why').fill('Offered a place.');
  // Somebody else has been quicker with one of them.
  const principal = await school.as('registrar');
  // The API decides by id, so the application number has to be looked up first.
  const { items } = await principal.get('/admissions/applications?search=APP-0013');
  const ids = items.map(({ id }: { id: string }) => id);
  // The reason travels in the body and, as the third argument, in the X-Reason header. The school
  // lets a body field it doesn't read pass if it repeats what the header says.
  await principal.post(
    '/admissions/applications/decide',
    { ids, decision: 'REJECT', reason: 'Full' },
    'Full',
  );
  // The page still counts two, but APP-0013 has been rejected meanwhile: one goes through and the
  // other is reported with its cause.
  await button(page, 'Offer 2').click();
  await expect(page.getByText('1 decided')).toBeVisible();
  await expect(page.getByText(/^1 did not: .* — It has been decided already\.$/)).toBeVisible();

  await button(page, 'Accepted').click();
  // APP-0015 is among the accepted now because of the offer made above.
  await hold(page.getByRole('button', { name: /APP-0015/ }));
  await page.getByRole('button', { name: /APP-0008/ }).click();
  await button(page, 'Enrol 2').click();
  await button(page, 'Class').click();
  await button(page, /^1A/).last().click();
  // One lost call among those that look up the telephone numbers holds up nobody.
  await page.route('**/guardians?*', route => route.abort(), { times: 1 });
  await button(page, 'Enrol 2').last().click();
  await expect(page.getByText('2 on the register')).toBeVisible();

  const { items: found } = await principal.get('/students?search=Eden%20Bekele%20Dereje');
  // An array in toMatchObject must have the same length, so this also shows that the child was
  // registered once and not twice.
  expect(found).toMatchObject([{ enrollments: [{ section: { name: '1A' } }] }]);
});

// The application already has the state that is asked for, so finding it on the waiting list after
// the failed call proves nothing. The page has to say that nothing changed.
test('who is on the waiting list already is not told as put there again when nothing arrived', async ({
  open,
}) => {
  const page = await open({ as: 'registrar', at: '/admissions' });
  await button(page, 'Waitlisted').click();
  await expect(page.getByText('1 application', { exact: true })).toBeVisible();
  await hold(page.getByRole('button', { name: /APP-/ }));
  await button(page, 'Decide 1').click();
  await page.getByRole('tab', { name: 'Waitlist' }).click();
  await page.getByLabel('Why').fill('Still no place.');
  // Cut off before it reaches the school, so the decision is not made there either.
  await page.route('**/applications/decide', route => route.abort());
  await button(page, 'Waitlist 1').click();
  await expect(page.getByText('Nothing changed')).toBeVisible();
});

test('a child who was enrolled waits for a class at once, and has one once they are placed', async ({
  open,
}) => {
  const page = await open({ as: 'registrar', at: '/explore' });
  // A locator searches again each time it is used, so this one still works after the page has been
  // left and reopened.
  const place = page.getByRole('button', { name: /^Class placement/ });
  await place.click();
  await expect(page.getByLabel(/^Waiting, 31,/)).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: /^Admissions/ }).click();
  await page.getByRole('button', { name: /APP-0008/ }).click();
  await button(page, 'Enrol this student').click();
  await button(page, 'Enrol').click();
  const itsClass = page.getByRole('button', { name: /^Their class/ });
  // Waited for first, because toBeHidden would pass at once on a page that has not been drawn yet.
  await expect(button(page, 'Move class')).toBeVisible();
  await expect(itsClass).toBeHidden();

  // Jumps back in one go to the page that has the class placement button.
  await page.evaluate(() => history.go(-3));
  await place.click();
  // The 31 from before and the child just enrolled.
  await expect(page.getByLabel(/^Waiting, 32,/)).toBeVisible();
  await button(page, 'Place 1').click();
  await button(page, 'Place 1 student').click();
  await expect(page.getByText('1 student placed')).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: /^Admissions/ }).click();
  await page.getByRole('button', { name: /APP-0008/ }).click();
  await button(page, 'Open the student').click();
  await expect(itsClass).toBeVisible();
});
