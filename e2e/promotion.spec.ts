/*
 * Plays the registrar's work of moving a year group up and of placing children who wait. The page
 * works out a list, a person reads it, and the move goes through just for that list; the first
 * test tries this by changing the rule behind the page's back and by cutting the line. There,
 * office reaches the school directly, and the records tell at the end that a single move was made.
 * The steps of that test can't be reordered freely, as the counts build on one another.
 */
import { fullName } from '../demo-school/data/people';
import { aSecondLater, breakLine, button, choose, expect, inQuestion, test } from './journey';

const reason = 'End-of-year promotion, approved by the board.';

// Long ways through the app, on a computer that may be busy.
test.slow();

test('grade 9 goes up: the rule is changed, one pupil is overruled, and the new year finds them in grade 10', async ({
  open,
  page,
  school,
}) => {
  const office = await school.as('school.admin');
  const next = await office.post('/academic/years', { ethiopianYear: 2020, termStructure: 'SEMESTER' });
  await open({ as: 'registrar', at: '/students' });
  await button(page, 'Promote a year group').click();
  const into = button(page, 'Year they move into');
  await expect(into).toHaveText('2020 E.C.');
  // 2020 was added beforehand, so the target can follow the ending year: 2018 gives 2019, and 2019
  // gives 2020 again.
  await choose(page, 'Year that is ending', '2018 E.C.');
  await expect(into).toHaveText('2019 E.C.');
  await choose(page, 'Year that is ending', '2019 E.C.');
  await choose(page, 'Year group', 'Grade 9');
  await button(page, 'See who goes up').click();
  await expect(page.getByText('Staying in this year (7)')).toBeVisible();
  await expect(page.getByText('Cannot be decided yet (4)')).toBeVisible();

  const run = button(page, 'Move them up');
  await expect(run).toBeDisabled();
  await page.getByLabel('Why you are running this').fill(reason);
  await expect(run).toBeEnabled();

  // A comma is as good as a point, and the number stays as it is typed.
  await button(page, 'Change the rule').click();
  const floor = page.getByLabel('No single subject below (%)');
  await floor.fill('');
  // Typed key by key, so that the field meets the unfinished "47," on the way, as it does with a
  // person.
  await floor.pressSequentially('47,5');
  await expect(floor).toHaveValue('47,5');
  await page.getByLabel('Why you are changing it').fill('Decided by the academic board.');
  // Without an average everybody would go up.
  const average = page.getByLabel('Average, at least (%)');
  const present = await average.inputValue();
  await average.fill('');
  await expect(button(page, 'Save the rule')).toBeDisabled();
  await average.fill(present);
  // Nobody goes up by a list that the new rule has not been worked into.
  await page.route('**/promotion/preview', route =>
    route.fulfill({ status: 409, json: { message: 'Busy.' } }),
  );
  // The rule itself is looked at once more before it is saved.
  await page.route('**/promotion/preview', route => route.continue(), { times: 1 });
  // Playwright asks the route laid last first. The look at the rule before saving uses up its
  // single pass, and the request for the list then falls to the 409. The pass uses continue, which
  // goes straight to the school; fallback would run into the 409.
  await button(page, 'Save the rule').click();
  await expect(page.getByText('Busy.')).toBeVisible();
  await expect(run).toBeDisabled();
  await page.unroute('**/promotion/preview');
  await button(page, 'Try again').click();
  await expect(page.getByText(/nothing below 47\.5% in any subject/)).toBeVisible();
  // The new floor brings the count from 7 down to 2; the pupil overruled next makes it 3.
  await expect(page.getByText('Staying in this year (2)')).toBeVisible();

  const held = school.records.pupils.find(({ studentNumber }) => studentNumber === 'SEL-0434')!;
  const row = page.getByRole('button', { name: new RegExp(fullName(held)) });
  await row.scrollIntoViewIfNeeded();
  await row.click();
  await page.getByLabel('Why', { exact: true }).fill('Her parents ask for it.');
  await button(page, 'Record this decision').click();
  await expect(page.getByText('Staying in this year (3)')).toBeVisible();
  await expect(page.getByText('Overruled: Stays')).toBeVisible();
  // A slip beside the sheet does not cost what was decided, also while the choice is looked at again.
  await button(page, 'Back').click();
  await button(page, 'Close').last().click();
  await inQuestion(page, 'Cancel').click();
  await button(page, 'See who goes up').click();
  await expect(page.getByText('Overruled: Stays')).toBeVisible();

  // Nobody goes up by another list than the one that was read.
  const policy = await office.get('/students/promotion/policy');
  const change = (minimumSubjectPercent: number | null) =>
    office.put('/students/promotion/policy', { ...policy, minimumSubjectPercent }, reason);
  await change(null);
  await run.click();
  await expect(page.getByText(/^The list has changed since you read it/)).toBeVisible();
  await change(policy.minimumSubjectPercent);
  await aSecondLater(page);
  // The page now holds the list made without a floor, so putting 47.5 back makes it out of date
  // again. This press brings up the new list and moves nobody.
  await run.click();
  await expect(page.getByText(/nothing below 47\.5% in any subject/)).toBeVisible();

  // The braces match the move itself and a pupil's history, so neither the request to move nor a
  // look at whether it took place gets through.
  const mendLine = await breakLine(page, '**/students/{promote,*/history}');
  await aSecondLater(page);
  await run.click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  // However slow this computer is, nobody has read the outcome when the finger comes down again.
  await page.clock.pauseAt('2026-11-24T09:30:00+03:00');
  await run.click();
  // The 3 retained are the 2 held by the rule and the 1 overruled; with 57 promoted and 4
  // undecided that makes 64 pupils.
  const outcome = page.getByText('57 promoted · 3 retained · 0 graduated');
  await expect(outcome).toBeVisible();
  // The clock stands still, so this press falls in the same instant as the outcome and doesn't
  // count; 600 ms later the outcome is still there. After resume, a press closes it.
  await button(page, 'Done').click();
  await page.clock.runFor(600);
  await expect(outcome).toBeVisible();
  await expect(page.getByText('4 left exactly as they were')).toBeVisible();
  await page.clock.resume();
  await button(page, 'Done').click();
  await expect(outcome).toBeHidden();
  const moves = school.records.changes.filter(({ path }) => path === '/students/promote');
  expect(moves.map(move => move.reason)).toEqual([reason]);

  await office.post(`/academic/years/${next.id}/activate`);
  // Pupils who moved up have no class yet in the new year, so the 57 promoted come back here as
  // unplaced.
  const { groups } = await office.get('/students/unplaced');
  expect(groups).toContainEqual(expect.objectContaining({ gradeLevelName: 'Grade 10', unplaced: 57 }));
});

test('children who wait are spread over the classes that have room', async ({ open, page, school }) => {
  await open({ as: 'registrar', at: '/students/placement' });
  await expect(page.getByText('Grade 9 has 4 waiting and 0 places')).toBeVisible();
  await button(page, 'Place 4').click();
  await expect(page.getByText('Choose at least one class.')).toBeVisible();
  await button(page, 'Close').last().click();

  await button(page, 'Place 27').click();
  await expect(page.getByText('27 of 27 going')).toBeVisible();
  await page.getByRole('button', { name: /^2B/ }).last().click();
  await expect(page.getByText('27 children and 24 places')).toBeVisible();
  // Without 2B there is room for 24, fewer than 27, so the button stays shut until that class is
  // chosen again.
  await expect(button(page, 'Place 27 students')).toBeDisabled();
  await page.getByRole('button', { name: /^2B/ }).last().click();
  await page.getByRole('button', { name: /SEL-0607/ }).click();
  await button(page, 'Place 26 students').click();
  await expect(page.getByText('2A +13 · 2B +13')).toBeVisible();
  await expect(button(page, 'Place 1')).toBeVisible();
  const { total } = await (await school.as('registrar')).get('/students/unplaced');
  // The 4 of grade 9 and the 1 left out of the 27 are still waiting.
  expect(total).toBe(5);
});
