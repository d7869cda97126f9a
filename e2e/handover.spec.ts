/*
 * Hands the work of departing staff to a successor, either a colleague or a newly invited person.
 * The page makes the change, and the first test counts teaching entries in the school's records
 * before and after to see that they moved. The second test drops the answer to a handover and
 * expects the app to report it as made all the same.
 */
import { accountNamed } from '../demo-school/data/accounts';
import { button, expect, loseAnswer, test } from './journey';

test('the office hands the work of a teacher who leaves to a colleague, and of another to a new person', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'hr.manager', at: '/handover' });
  const { records } = school;
  const [teacher, colleague, second] = ['teacher', 'teacher3', 'teacher5'].map(name =>
    accountNamed(records, name),
  );
  // Counts afresh in the live records at each call, so the same function serves before and after a
  // handover.
  const taughtBy = ({ personId }: typeof teacher) =>
    records.teaching.filter(({ staffId }) => staffId === personId).length;
  // The sum of both loads, taken beforehand: afterwards the teacher must have 0 and the colleague
  // exactly this, so nothing is lost or doubled.
  const load = taughtBy(teacher) + taughtBy(colleague);

  await expect(page.getByText(/ principal@/)).toBeVisible();
  // The principal is listed, but not as a button, so cannot be chosen.
  await expect(page.getByRole('button', { name: / principal@/ })).toHaveCount(0);
  const search = page.getByLabel('Search staff by name or email');
  const choose = async (email: string) => {
    await search.fill(email);
    // A tap on the list before would be lost with it.
    const found = page.getByRole('button', { name: /@/ });
    await expect(found).toHaveCount(1);
    await found.click();
  };
  // The @ keeps teacher3 and teacher5 out of the result, which must shrink to one.
  await choose('teacher@');
  const handOver = button(page, /^Hand over/).last();
  await page.getByRole('tab', { name: 'Someone already here' }).click();
  await button(page, /^Successor/).click();
  await page.getByLabel('Search', { exact: true }).fill(colleague.displayName);
  await page
    .getByRole('button', { name: new RegExp(`^${colleague.displayName}`) })
    .first()
    .click();
  // Four letters between blanks do not pass as a reason.
  await page.getByLabel('Why').fill(' Left ');
  await expect(handOver).toBeDisabled();
  await page.getByLabel('Why').fill('Moves to another town.');
  await handOver.click();
  // Going back from the question must leave the teaching where it was.
  await button(page, 'Back').click();
  expect(taughtBy(teacher)).toBeGreaterThan(0);
  await handOver.click();
  await button(page, 'Hand over').click();
  await expect(page.getByText(/has been told, and sees it/)).toBeVisible();
  await expect(page.getByText('Nobody found')).toBeVisible();
  expect([taughtBy(teacher), taughtBy(colleague)]).toEqual([0, load]);

  await choose('teacher5@');
  await page.getByLabel('First name').fill('Saron');
  await page.getByLabel('Last name').fill('Mulu');
  await page.getByLabel('Email', { exact: true }).fill('saron@selam.example');
  await page.getByLabel('Why').fill('Retires after thirty years.');
  await button(page, 'Hand over to Saron Mulu').click();
  await button(page, 'Hand over').click();
  await expect(page.getByText(/An invitation has gone to saron@selam.example/)).toBeVisible();
  await expect(page.getByText(`${second.displayName} → Saron Mulu`)).toBeVisible();
  expect(taughtBy(accountNamed(records, 'saron'))).toBeGreaterThan(0);
});

test('a handover whose answer was lost is told as made', async ({ open }) => {
  const page = await open({ as: 'hr.manager', at: '/handover' });
  await page.getByRole('button', { name: /librarian@/ }).click();
  await expect(page.getByText('Nothing to move')).toBeVisible();
  await page.getByLabel('First name').fill('Saron');
  await page.getByLabel('Last name').fill('Mulu');
  await page.getByLabel('Email', { exact: true }).fill('saron@selam.example');
  await page.getByLabel('Why').fill('Retires after thirty years.');
  await button(page, 'Hand over to Saron Mulu').click();
  // Only the first matching request loses its answer; later ones go through, so the app can still
  // find out what happened.
  await page.route('**/handovers/*', loseAnswer, { times: 1 });
  await button(page, 'Hand over').click();
  await expect(page.getByText(/’s work is now Saron Mulu’s$/)).toBeVisible();
  await expect(page.getByText(/ → Saron Mulu$/)).toBeVisible();
});
