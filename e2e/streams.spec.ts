/*
 * Plays the registrar who shares out streams, and the pupils and families who answer. Choices are
 * changed through the API while the registrar's page stays open, so the tests show what happens
 * when the screen is older than the records. Results are read back as the pupil or family would
 * get them.
 */
import { idOf } from '../demo-school/data/ids';
import { aSecondLater, button, expect, inQuestion, test } from './journey';

test('the choices are honoured, and a pupil who gets another stream is told why', async ({
  open,
  school,
}) => {
  const eleven = school.records.sections.find(({ name }) => name === '11A')!;
  // Makes two stream classes out of 11A: place 0 takes "N" and gives 11N, place 1 takes "S" and
  // gives 11S. The letter is what follows the "11", and the rest, the grade among it, is copied.
  const [science, social] = ['NATURAL_SCIENCE', 'SOCIAL_SCIENCE'].map((stream, place) => {
    const name = `11${'NS'[place]}`;
    return { ...eleven, id: idOf('section', name), name, letter: name.slice(2), stream };
  });
  // Added before the page opens, so that its list of classes has them.
  school.records.sections.push(science!, social!);

  const page = await open({ as: 'registrar', at: '/academic/streams' });
  // 20 pupils against a limit of 18 are 2 too many.
  await expect(page.getByLabel('Natural Science, 20, 2 over 18')).toBeVisible();
  await button(page, /^Lema Nahom Elias/).tap();
  await expect(page.getByText('Asked for Social Science, then Natural Science.')).toBeVisible();
  // 11S belongs to Social Science, so the choice made here cannot hold once the other tab is
  // opened.
  await button(page, 'Class').tap();
  await button(page, '11S').tap();
  await page.getByRole('tab', { name: 'Natural Science' }).tap();
  // A class of the stream that was left is no longer chosen.
  await expect(page.getByLabel('Class')).toContainText('Not yet');
  await expect(button(page, 'Assign')).toBeDisabled();
  const note = page.getByLabel('Why not what they asked for');
  await note.fill('Her marks in physics are the best of the year.');
  // A refusal takes no words away.
  const refusal = { assigned: 0, failures: [{ name: 'Lema', reason: 'This class is full.' }] };
  // This one answer is made up and the request never gets to the school, so nobody is assigned by
  // it. The next press goes through, with the note as it was left.
  await page.route('**/streams/assign', route => route.fulfill({ json: refusal }), { times: 1 });
  await button(page, 'Assign').tap();
  await expect(page.getByText('0 assigned, 1 refused')).toBeVisible();
  await expect(note).toHaveValue('Her marks in physics are the best of the year.');
  await aSecondLater(page);
  await button(page, 'Assign').tap();
  await expect(page.getByText('1 assigned', { exact: true })).toBeVisible();

  await expect(
    page.getByText('Bethlehem Yonas Solomon — Natural Science is full and no second choice was given.'),
  ).toBeVisible();
  await button(page, 'Apply all 26').tap();
  await expect(page.getByRole('alertdialog')).toContainText('26 pupils can still change their answers');
  await inQuestion(page, 'Assign').click();
  // The one assigned by hand and the 26 applied together make 27.
  await expect(page.getByText('1 answered and waiting · 8 have not answered · 27 assigned.')).toBeVisible();
  await button(page, 'Close the choice').tap();
  await expect(page.getByText(/^Closed\. It ran until/)).toBeVisible();

  // Read as the pupil: the reason must have come through the refused attempt word for word.
  const { items } = await (await school.as('sel-0530')).get('/portal/stream');
  expect(items[0]).toMatchObject({
    assignedStream: 'NATURAL_SCIENCE',
    decisionNote: 'Her marks in physics are the best of the year.',
  });
  // No class was chosen in the end, so the pupil has another stream but still sits in 11A.
  expect(school.records.pupils.find(({ studentNumber }) => studentNumber === 'SEL-0530')!.sectionId).toBe(
    eleven.id,
  );
});

test('a year group is asked with a deadline and a limit', async ({ open, school }) => {
  const page = await open({ as: 'registrar', at: '/academic/streams' });
  await button(page, 'Grade 12').tap();
  await button(page, 'Ask them to choose').tap();
  // Without a deadline the choice cannot be opened.
  await expect(button(page, 'Open it')).toBeDisabled();
  await button(page, 'Deadline').tap();
  await page.locator('input[type=date]').fill('2026-12-04');
  await button(page, 'Done').tap();
  await page.getByLabel('Social Science').fill('20');
  await button(page, 'Open it').tap();
  await expect(page.getByText('36 pupils can now choose, until 4 December 2026.')).toBeVisible();
  // Nobody has chosen yet, so none of the 20 places just set as the limit is used.
  await expect(page.getByLabel('Social Science, 0, 0 of 20 used')).toBeVisible();
  const family = await school.as('parent12');
  // A family of that year sees the same day that the registrar picked.
  expect((await family.get('/portal/stream')).items[0]).toMatchObject({
    canChoose: true,
    closesOn: '2026-12-04',
  });
});

test('a pupil who has thought again meanwhile is given what they ask for now', async ({ open, school }) => {
  const page = await open({ as: 'registrar', at: '/academic/streams' });
  const row = button(page, /^Lema Nahom Elias/);
  // Waits for the old choice to be on the screen before it is changed. Had the change come first,
  // the list would simply have been right.
  await expect(row).toContainText('Asked for Social Science');
  const pupil = await school.as('sel-0530');
  const [{ id }] = (await pupil.get('/portal/stream')).items;
  await pupil.post(`/portal/stream/${id}`, { firstChoice: 'NATURAL_SCIENCE' });
  // Opening the row has to bring the new choice, though the page was not loaded again.
  await row.tap();
  await expect(page.getByText('Asked for Natural Science.')).toBeVisible();
  await button(page, 'Assign').tap();
  await expect(page.getByText('1 assigned', { exact: true })).toBeVisible();
  const { items } = await pupil.get('/portal/stream');
  expect(items[0]).toMatchObject({ assignedStream: 'NATURAL_SCIENCE' });

  // A suggestion that rests on earlier choices decides about nobody.
  const friend = await school.as('sel-0531');
  const [{ id: choice }] = (await friend.get('/portal/stream')).items;
  // Changed after the suggestions were worked out, so the next press of "Apply all" still rests on
  // the old choice.
  await friend.post(`/portal/stream/${choice}`, { firstChoice: 'SOCIAL_SCIENCE' });
  await button(page, /^Apply all/).tap();
  await inQuestion(page, 'Assign').click();
  await expect(page.getByText(/^Pupils have chosen again/)).toBeVisible();
  // Null shows that the stale suggestion was not carried out for this pupil.
  expect((await friend.get('/portal/stream')).items[0]).toMatchObject({ assignedStream: null });
  // The second press works from the choices as they are now, and the friend gets the stream asked
  // for last.
  await button(page, /^Apply all/).tap();
  await inQuestion(page, 'Assign').click();
  await expect(page.getByText(/^Each pupil has been told/)).toBeVisible();
  expect((await friend.get('/portal/stream')).items[0]).toMatchObject({ assignedStream: 'SOCIAL_SCIENCE' });
});
