/*
 * Takes a parent through the absence request form in a browser, with refusals, a lost answer and a
 * dead line on the way to a saved draft. The page's messages are checked as they come; at the end
 * the parent's drafts are counted over the school's API, which shows whether a repeated save was
 * stored twice or mistaken for another request.
 */
import { breakLine, button, expect, loseAnswer, test } from './journey';

test('a mother asks for days off for her son, mends what the school objects to, and finds it in her list', async ({
  open,
  page,
  school,
}) => {
  test.slow();
  await open({ as: 'parent', at: '/requests' });
  await button(page, 'Ask').click();
  await button(page, 'What do you need?').click();
  await button(page, 'Absence request').last().click();
  await expect(button(page, 'Send it')).toBeDisabled();
  await button(page, 'Which child').click();
  await page.getByRole('dialog').getByRole('button').nth(2).click();
  // In so small a window a field can lie out of sight; toBeInViewport then asks that the page has
  // moved to it.
  await page.setViewportSize({ width: 320, height: 480 });
  await button(page, 'Send it').click();
  await expect(page.getByText('First day away is needed.')).toBeInViewport();
  await expect(page.getByText('Reason is needed.')).toBeVisible();
  await page.getByLabel('Reason').fill('His brother gets married in Gondar.');
  await expect(page.getByText('Reason is needed.')).toBeHidden();

  // What the school says about no field of the form is not lost.
  await page.route('**/api/v1/requests', route =>
    route.fulfill({
      status: 400,
      json: {
        errorCode: 'VALIDATION_FAILED',
        message: 'Please look at the form again.',
        details: [{ field: 'studentId', message: 'This child has left the school.' }],
      },
    }),
  );
  // The first day is still empty, and the text expected next exists only in the stubbed answer
  // above, so the form has to send what is incomplete and let the school judge it.
  await button(page, 'Send it').click();
  await expect(page.getByText('This child has left the school.')).toBeVisible();
  await page.unroute('**/api/v1/requests');
  // Also when the answer is lost, she has asked once.
  await page.route('**/api/v1/requests', loseAnswer);
  await button(page, 'Save a draft').click();
  await expect(page.getByText('Saved as a draft')).toBeVisible();
  await expect(page).toHaveURL(/\/requests$/);
  const { items } = await (await school.as('parent')).get('/requests/mine?status=DRAFT');
  expect(items).toHaveLength(1);
});

test('a request for her sister is not taken for the one that never arrived', async ({
  open,
  page,
  school,
}) => {
  await open({ as: 'parent', at: '/requests/new' });
  await button(page, 'What do you need?').click();
  await button(page, 'Absence request').last().click();
  await button(page, 'Which child').click();
  await page.getByRole('dialog').getByRole('button').nth(1).click();
  // The trailing ** covers /requests/mine too, so the page can neither send nor look up its drafts
  // until the line is mended.
  const mendLine = await breakLine(page, '**/requests**', route => route.abort());
  await button(page, 'Save a draft').click();
  await expect(page.getByText(/Can’t reach the school/)).toBeVisible();
  await mendLine();
  const parent = await school.as('parent');
  const { children } = await parent.get('/portal/children');
  const [, , sister] = children;
  const kind = 'STUDENT_LEAVE_OF_ABSENCE';
  await parent.post('/requests', { kind, studentId: sister.id, payload: {}, asDraft: true });

  await button(page, 'Save a draft').click();
  await expect(page.getByText('Saved as a draft')).toBeVisible();
  const { items } = await parent.get('/requests/mine?status=DRAFT');
  // One is the sister's, one the page's own. Had the page taken hers for its lost one, there would
  // be 1.
  expect(items).toHaveLength(2);
});
