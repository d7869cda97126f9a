/*
 * Plays elections through from the voter's side and from the office's. The first test votes in the
 * browser and then tries over the API what the page no longer offers, the second takes an election
 * from its calling to the published result, and the last ones check that a long introduction does
 * not put the ballot out of reach on a small screen. An election moves in one direction here, from
 * candidates to voting to closing to publishing, so the steps can't be swapped.
 */
import { idOf } from '../demo-school/data/ids';
import { aSecondLater, button, expect, holdBack, inQuestion, loseAnswer, test } from './journey';

test('a pupil votes once, and nobody sees a count before the box is closed', async ({ open, school }) => {
  const page = await open({ as: 'student', at: '/elections' });
  await page.getByRole('button', { name: /^Student president/ }).click();
  await expect(button(page, 'Vote for them')).toHaveCount(2);
  await button(page, 'Vote for them').nth(1).click();
  await expect(page.getByText('You have voted', { exact: true })).toBeVisible();
  await expect(button(page, 'Vote for them')).toHaveCount(0);
  await expect(page.getByText(/\d votes?/)).toHaveCount(0);

  const path = `/operations/elections/${idOf('election', 'council')}`;
  const [student, admin] = await Promise.all([school.as('student'), school.as('school.admin')]);
  const { candidates } = await student.get(path);
  // Goes past the page, where the buttons are gone, so the refusal has to come from the school
  // itself.
  await expect(student.post(`${path}/vote`, { candidateId: candidates[0].id })).rejects.toThrow();
  // Even the administrator is refused while the box is open. The same call answers after the
  // status is set to CLOSED.
  await expect(admin.get(`${path}/results`)).rejects.toThrow();
  await admin.post(`${path}/status`, { status: 'CLOSED' });
  expect(await admin.get(`${path}/results`)).toMatchObject({ totalVotes: 58, turnout: 58 });
});

test('the office calls an election, fills the ballot, and sees the count when it closes the box', async ({
  open,
}) => {
  const page = await open({ as: 'school.admin', at: '/elections' });
  // A line that breaks is not taken for a school without a year.
  await page.route('**/academic/years', route => route.abort());
  await button(page, 'Call an election').click();
  await page.getByLabel('What is being decided').fill('Colour of the gate');
  // The name is filled in, so what is lacking is the school year that could not be read.
  await expect(button(page, 'Call it')).toBeDisabled();
  await expect(button(page, 'Try again')).toBeVisible();
  await page.unroute('**/academic/years');
  await button(page, 'Try again').click();
  await button(page, 'Who votes').click();
  await button(page, 'Staff').click();
  // The answer gets lost, but the election has been called.
  await page.route('**/operations/elections', loseAnswer, { times: 1 });
  // Only the first matching request loses its answer, so whatever the page asks there next gets
  // through and can find the election.
  await button(page, 'Call it').click();
  await expect(page.getByText('Add the candidates, then open the voting.')).toBeVisible();

  await page.getByRole('button', { name: /^Colour of the gate/ }).click();
  // There is no candidate yet, so the voting must stay closed.
  await button(page, 'Open the voting').click();
  await expect(page.getByText('Nothing changed')).toBeVisible();
  await button(page, 'Add a candidate').click();
  await page.getByPlaceholder('Search staff').fill('librarian');
  await page.getByRole('button', { name: /Librarian$/ }).click();
  // The ballot may carry another name than the account, and the question about standing down has
  // to use this one.
  await page.getByLabel('Name on the ballot').fill('Green');
  await button(page, 'Add them').click();
  await expect(page.getByText('Green', { exact: true })).toBeVisible();
  await button(page, 'Open the voting').click();
  // The pattern ends at the list's own address, so the vote, which goes to a longer one, is not
  // held.
  const letGo = await holdBack(page, /\/operations\/elections$/);
  await button(page, 'Vote for them').click();
  await expect(page.getByText('You have voted', { exact: true })).toBeVisible();
  // It stands now where the vote was given, under a finger that may come down again.
  await expect(button(page, 'Stand down')).toBeDisabled();
  await letGo();
  await button(page, 'Stand down').click();
  await expect(page.getByRole('alertdialog')).toContainText('Green');
  // Backing out keeps Green on the ballot, and the count below needs that one vote.
  await inQuestion(page, 'Keep them').click();
  await button(page, 'Close the voting').click();
  await expect(page.getByRole('alertdialog')).toContainText('Colour of the gate is open until 1 Dec 2026');
  await inQuestion(page, 'Close it').click();
  await expect(page.getByText('1 vote cast by 1 person')).toBeVisible();
  await expect(page.getByText('Winner')).toBeVisible();
  await aSecondLater(page);
  await button(page, 'Publish the result').click();
  await expect(page.getByText('The school has been told the result.')).toBeVisible();
  await expect(button(page, 'Publish the result')).toBeHidden();
});

test.describe('on a small phone', () => {
  test.use({ viewport: { width: 320, height: 568 } });
  // One text is 3,600 characters that wrap, the other only 130 characters but 26 lines, so
  // shortening by characters alone would not make room for the second.
  for (const [length, description] of [
    ['many words', 'The council speaks for every class. '.repeat(100)],
    ['many short lines', 'Rule\n'.repeat(26)],
  ]) {
    test(`an election that is introduced with ${length} has room for its ballot`, async ({ open, page }) => {
      // Set up before the app opens, so that the first reading already carries the long text. The
      // real answer is fetched and only its description replaced, which leaves the candidates as
      // they are.
      await page.route(`**/operations/elections/${idOf('election', 'council')}`, async route => {
        const response = await route.fetch();
        await route.fulfill({ response, json: { ...(await response.json()), description } });
      });
      await open({ as: 'student', at: '/elections' });
      await page.getByRole('button', { name: /^Student president/ }).click();
      // The last button lies furthest down, so reaching it shows that the whole ballot can be
      // reached.
      await button(page, 'Vote for them').last().click();
      await expect(page.getByText('You have voted', { exact: true })).toBeVisible();
    });
  }
});
