/*
 * Runs through behaviour records from both ends: staff report incidents, decide on them, record
 * sanctions and write notes, and the outcome is read as the student, as a parent or over the API.
 * Several tests disturb the network at a chosen moment, to see that nothing is written twice and
 * that nothing passes for written when it never arrived. The last two concern who belongs to a
 * group while a class list is late or comes back changed.
 */
import type { BehaviourNote } from '@/client/endpoints/wellbeing';
import { breakLine, button, expect, holdBack, loseAnswer, test } from './journey';

test('an incident is reported, decided with findings and a reason, and its sanction served', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'counselor', at: '/wellbeing/behaviour' });
  await button(page, 'Report an incident').click();
  await page.getByLabel('Name or student number').fill('SEL-0461');
  await page.getByLabel('What happened').fill('Four');
  // Four letters do not make a report, and the button stays off until there is more.
  await expect(button(page, 'File the report')).toBeDisabled();
  await page.getByLabel('What happened').fill('Climbed over the fence at noon.');
  await button(page, 'File the report').click();
  // The number follows from the incidents the school starts with. The steps below find the report
  // by it.
  await expect(page.getByText('Reported as INC-2026-0007')).toBeVisible();

  await page.getByRole('button', { name: /INC-2026-0007/ }).click();
  await expect(page.getByText('Nothing has been done yet')).toBeVisible();
  await button(page, 'Decide').click();
  await page.getByLabel('Reason').fill('He said so himself, and was seen.');
  await page.getByLabel('Findings').fill('Yes.');
  await button(page, 'Record the decision').click();
  // Unlike the report form, this one lets the button be pressed and then says what is lacking.
  // Nothing is recorded until the findings are longer.
  await expect(page.getByText('Write the findings — at least a few words.')).toBeVisible();
  await page.getByLabel('Findings').fill('He went to buy bread.');
  await button(page, 'Record the decision').click();
  await expect(page.getByText('The family has been told.')).toBeVisible();

  await page.getByRole('button', { name: /INC-2026-0007/ }).click();
  await expect(button(page, 'Record a sanction')).toBeVisible();
  // A decision is made once: the same incident now offers a sanction in its place.
  await expect(button(page, 'Decide')).toBeHidden();
  await button(page, 'Record a sanction').click();
  await page.getByLabel('What was decided').click();
  await page.getByText('Verbal warning').click();
  // A verbal warning has no duration, so the field for its end goes away. For the same reason the
  // stored sanction has no beginning, as checked at the end.
  await expect(page.getByLabel('Until')).toBeHidden();
  await page.getByLabel('What it involves').fill('A talk about the road outside.');
  await page.getByLabel('Reason').fill('It was the first time.');
  await button(page, 'Record it').click();
  await expect(page.getByText('The family can see it and confirm they have been told.')).toBeVisible();
  await page.getByRole('button', { name: /INC-2026-0007/ }).click();
  await page.getByRole('button', { name: /^Verbal warning/ }).click();
  await expect(page.getByText('Recorded as served')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Verbal warning/ })).toBeHidden();

  const student = await school.as('student');
  const { incidents, standing } = await student.get(`/portal/children/${student.account.personId}/behaviour`);
  expect(incidents[0]).toMatchObject({ status: 'ACTION_TAKEN', findings: 'He went to buy bread.' });
  expect(incidents[0].actions).toMatchObject([{ kind: 'VERBAL_WARNING', status: 'COMPLETED' }]);
  expect(incidents[0].actions[0]).not.toHaveProperty('startsOn');
  // The warning was recorded as served, so it no longer counts as in effect. The incident itself
  // stays in the count, beside one that was there before.
  expect(standing).toEqual({ incidents: 2, sanctionsInEffect: 0 });
});

test('an end before the new beginning of a sanction is not sent', async ({ open, school }) => {
  const page = await open({ as: 'vice.principal', at: '/wellbeing/behaviour' });
  await page.getByRole('button', { name: /^Bethlehem/ }).click();
  await button(page, 'Record a sanction').click();
  // Opens a date field by its label, sets the day in the native input and confirms it. Days are
  // given as year, month and day, the form such an input takes.
  const pick = async (label: string, day: string) => {
    await page.getByLabel(label).click();
    await page.locator('input[type=date]').fill(day);
    await button(page, 'Done').click();
  };
  await pick('Until', '2026-11-26');
  // The end was picked first, so moving the beginning to 30 November leaves the end, 26 November,
  // before it.
  await pick('From', '2026-11-30');
  await page.getByLabel('What it involves').fill('Helps in the kitchen.');
  await page.getByLabel('Reason').fill('Somebody was hurt.');
  // The request is held and then cut off when failNow is called. That leaves a stretch in which
  // the page cannot know whether the sanction was recorded.
  const failNow = await holdBack(page, '**/actions', route => route.abort());
  await button(page, 'Record it').click();
  // Nobody can leave before it is known whether the school has it, and record it again.
  await expect(button(page, 'Close').last()).toBeDisabled();
  await failNow();
  await expect(page.getByRole('alert')).toBeVisible();
  // Without this the second attempt would be cut off as well.
  await page.unroute('**/actions');
  await button(page, 'Record it').click();
  await expect(page.getByText('Recorded', { exact: true })).toBeVisible();
  const { items } = await (await school.as('vice.principal')).get('/wellbeing/discipline');
  // No kind was chosen in the form, so DETENTION is what it starts with.
  expect(items[0].actions[0]).toMatchObject({ kind: 'DETENTION', startsOn: '2026-11-30' });
  // The impossible end is left out altogether, neither sent as it was nor moved to fit.
  expect(items[0].actions[0]).not.toHaveProperty('endsOn');
});

test('a note reaches the family, and a group keeps its ticks while one child is looked at', async ({
  open,
}) => {
  const page = await open({ as: 'teacher', at: '/wellbeing/behaviour' });
  await expect(page.getByRole('button', { name: /^Bethlehem/ })).toBeVisible();
  await button(page, 'Write a note').click();
  await page.getByRole('tab', { name: 'A group' }).click();
  // Everybody in the group is cleared first, so that the one pupil ticked below is the only one
  // the note is about.
  await button(page, 'None').click();
  await page.getByPlaceholder('Find one').fill('solomon a');
  await page.getByRole('button', { name: /SEL-0461/ }).click();
  await page.getByRole('tab', { name: 'One child' }).click();
  // The tick made before looking at the other tab has to be there still, or the note would not
  // reach this child.
  await page.getByRole('tab', { name: 'A group' }).click();
  await page.getByLabel('What happened').fill('Read his own poem to the whole class.');
  // The answer is lost, and nobody is to be emailed twice.
  await page.route('**/behaviour-notes/batch', loseAnswer);
  await button(page, 'Write it').click();
  await expect(page.getByText('The child and their parents have been emailed.')).toBeVisible();

  await open({ as: 'parent', at: '/portal/me/behaviour' });
  await page.getByRole('button', { name: /Solomon/ }).click();
  await expect(page.getByText('Read his own poem to the whole class.')).toBeVisible();
});

test('what was written about another child does not pass for a note that never arrived', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'vice.principal', at: '/wellbeing/behaviour' });
  const body = 'Read her own poem to the whole class.';
  // Gives the student number of each note with exactly this text. It reads the list afresh at each
  // call, so it can be polled until a note arrives.
  const whoseNotes = async () => {
    const { items } = await (await school.as('vice.principal')).get('/wellbeing/behaviour-notes');
    return items.flatMap((note: BehaviourNote) => (note.body === body ? [note.studentNumber] : []));
  };
  const writeAbout = async (pupil: string) => {
    await button(page, 'Write a note').click();
    await page.getByLabel('Name or student number').fill(pupil);
    await page.getByLabel('What happened').fill(body);
    await button(page, 'Write it').click();
  };
  // Each matching request is aborted, so the first note never reaches the school. The pattern also
  // covers the list with a query, which keeps the page from looking the note up.
  const mendLine = await breakLine(page, '**/behaviour-notes*', route => route.abort());
  await writeAbout('SEL-0461');
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  await button(page, 'Close').last().click();
  // The same words about another child, so that text alone can no longer tell the two notes apart.
  await writeAbout('SEL-0462');
  await expect.poll(whoseNotes).toEqual(['SEL-0462']);
  // A note with this text now exists, but for the other child. The page must not take it for the
  // one that was lost and skip the sending. The newest note comes first in the list below.
  await writeAbout('SEL-0461');
  await expect.poll(whoseNotes).toEqual(['SEL-0461', 'SEL-0462']);
});

test('a note to a class waits until its pupils have come', async ({ open }) => {
  const page = await open({ as: 'vice.principal', at: '/wellbeing/behaviour' });
  await button(page, 'Write a note').click();
  await page.getByRole('tab', { name: 'A group' }).click();
  await page.getByLabel('What happened').fill('The class tidied the library.');
  // The label is either "Write it" or names a number, so the pattern has to allow for both as the
  // group changes.
  const write = page.getByRole('button', { name: /^Write (it|\d+)$/ });
  // Checked first, so that the disabled button further down can only come from the change of
  // class.
  await expect(write).toBeEnabled();
  const answer = await holdBack(page, '**/roster');
  await button(page, '1B').click();
  await expect(write).toBeDisabled();
  await answer();
  await expect(write).toBeEnabled();
});

test('who was left out of a group stays out when the class is read again', async ({ open }) => {
  const page = await open({ as: 'vice.principal', at: '/wellbeing/behaviour' });
  await button(page, 'Write a note').click();
  await page.getByRole('tab', { name: 'A group' }).click();
  const first = page.getByRole('button', { name: /SEL-\d+/ }).first();
  await expect(first).toBeVisible();
  await button(page, '1B').click();
  // Lets more than a minute pass on the page's clock, so that the first class is asked for again
  // when it is chosen once more.
  await page.clock.runFor(61_000);

  const answer = await holdBack(page, '**/roster', async route => {
    const response = await route.fetch();
    const roster = await response.json();
    // Copies a real pupil under an id the page has not seen, so the second reading has one child
    // more than the first.
    const newcomer = { ...roster.students[0], id: 'newcomer' };
    await route.fulfill({ response, json: { ...roster, students: [...roster.students, newcomer] } });
  });
  await button(page, '1A').click();
  // The pupil is left out while the fresh list is still held back, so the choice is made on the
  // earlier one and has to outlive its replacement.
  await first.click();
  const chosen = page.getByText(/^\d+ of \d+ chosen$/);
  const [count] = (await chosen.innerText()).split(' ');
  await answer();
  // With 20 pupils and one left out, the text says 19 of 20. The fresh list has 21, and it must
  // then say 19 of 21: the one left out is not ticked again, and neither is the newcomer.
  await expect(chosen).toHaveText(`${count} of ${Number(count) + 2} chosen`);
});
