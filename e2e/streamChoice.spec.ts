/*
 * Follows a family's choice of stream from the portal form into the school's records and back. The
 * first test cuts the line while sending, then lets the registrar decide otherwise; the second
 * sends three times while somebody goes on typing. Both compare the screen with what the API
 * returns for the same parent.
 */
import { aSecondLater, button, expect, test } from './journey';

test('a family chooses a stream, and loses nothing to a bad line', async ({ open, school }) => {
  const page = await open({ as: 'parent11', at: '/portal/me/stream' });
  const first = page.getByLabel('What you would like most');
  const second = page.getByLabel('And if that one is full');
  const choose = async (field: typeof first, stream: string) => {
    await field.click();
    await button(page, new RegExp(`^${stream}`)).click();
  };
  await expect(button(page, 'Send it')).toBeDisabled();
  // The second choice is set first, so that the same stream as first choice has something to push
  // out.
  await choose(second, 'Social Science');
  await choose(first, 'Social Science');
  // One cannot stand in for itself.
  await expect(second).toContainText('No second choice');
  await page.getByLabel('Anything you want the school to know').fill(' She likes history. ');

  // The request is cut off before it reaches the school. After `unroute` the same button is
  // pressed with nothing filled in again, so what is stored below comes from what the form has
  // kept.
  await page.route('**/portal/stream/*', route => route.abort());
  await button(page, 'Send it').click();
  await expect(page.getByText(/^Can’t reach the school/)).toBeVisible();
  await page.unroute('**/portal/stream/*');
  await button(page, 'Send it').click();
  await expect(button(page, 'Change my answer')).toBeVisible();
  const parent = await school.as('parent11');
  const { items } = await parent.get('/portal/stream');
  expect(items[0]).toMatchObject({
    status: 'SUBMITTED',
    firstChoice: 'SOCIAL_SCIENCE',
    secondChoice: null,
    intendedField: null,
    rationale: 'She likes history.',
  });

  // The school decides otherwise.
  await (
    await school.as('registrar')
  ).post('/academic/streams/assign', {
    decisions: [{ preferenceId: items[0].id, stream: 'NATURAL_SCIENCE', note: 'Her physics is very good.' }],
  });
  // The decision was made through the API, behind the open page, so the page has to read it
  // afresh.
  await page.reload();
  await expect(page.getByText('This is not what you asked for.')).toBeVisible();
  await expect(page.getByText('Her physics is very good.')).toBeVisible();
});

test('a form shows the choice that the school has last taken, and what was typed while it was sent', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'parent11', at: '/portal/me/stream' });
  const first = page.getByLabel('What you would like most');
  const note = page.getByLabel('Anything you want the school to know');
  // Types one mark while a request waits, after its body is fixed. The three requests therefore
  // carry nothing, "!" and "!!", and the field ends with "!!!".
  await page.route('**/portal/stream/*', async route => {
    await note.pressSequentially('!');
    await route.continue();
  });
  // Changed once and back again.
  for (const stream of ['Social Science', 'Natural Science', 'Social Science']) {
    await first.click();
    await button(page, new RegExp(`^${stream}`)).click();
    await aSecondLater(page);
    await button(page, /^(Send it|Change my answer)$/).click();
    await expect(page.getByText('Your school has it.')).toBeVisible();
    // Runs the page's clock on until the notice goes. Otherwise the next round could take the old
    // notice for its own.
    await page.clock.runFor(10_000);
    await expect(page.getByText('Your school has it.')).toBeHidden();
    await expect(first).toContainText(stream);
  }
  await expect(note).toHaveValue('!!!');
  const { items } = await (await school.as('parent11')).get('/portal/stream');
  expect(items[0]).toMatchObject({ firstChoice: 'SOCIAL_SCIENCE', rationale: '!!' });
});
