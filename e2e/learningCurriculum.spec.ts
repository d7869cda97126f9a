/*
 * Follows a syllabus from the teacher who writes it to the staff who may merely read it. The first
 * test is one long chain in which each step builds on the last: a chapter is added, moved, given a
 * file, relieved of it and removed, with requests lost or refused on the way. The second hands an
 * ownerless syllabus to a teacher and then looks at it as a colleague. Both read the syllabus
 * through the API to confirm what the page claims.
 */
import { aSecondLater, button, chooseFiles, expect, loseAnswer, test } from './journey';

test('a teacher writes the syllabus that the class then reads', async ({ open, school }) => {
  const teacher = await school.as('teacher');
  // The first syllabus in the list has to be the one that the first Mathematics button opens, or
  // the comparisons below would look at another.
  const [{ id }] = (await teacher.get('/learning/curricula')).items;
  const syllabus = () => teacher.get(`/learning/curricula/${id}`);
  const before = await syllabus();

  const page = await open({ as: 'teacher', at: '/learning/curriculum' });
  await button(page, /^Mathematics/)
    .first()
    .click();
  await button(page, 'Add a chapter').click();
  await page.getByLabel('Chapter title').fill('6. Vectors');
  // The chapter is stored although its answer is lost, once. A repeat that stored it again would
  // leave two of them at the end, and the order checked below would not come out.
  await page.route('**/units', loseAnswer, { times: 1 });
  await button(page, 'Add chapter').click();
  await expect(page.getByText('Chapter 6 · Vectors')).toBeVisible();

  await button(page, 'Edit').last().click();
  await expect(button(page, 'Move up')).toBeVisible();
  // The last Edit belongs to the last chapter, which has nowhere further down to go.
  await expect(button(page, 'Move down')).toBeHidden();
  await button(page, 'Move up').click();
  // The number shown follows the place, not the title: what is stored still reads "6. Vectors",
  // yet the page drops that 6 and shows chapter 5.
  await expect(page.getByText('Chapter 5 · Vectors')).toBeVisible();
  const moved = await syllabus();
  expect(moved.units.map(({ title }: { title: string }) => title).slice(-2)).toEqual([
    '6. Vectors',
    'Unit 5: Statistics and probability',
  ]);
  // Changing the order of chapters must not lose material.
  expect(moved.resources).toHaveLength(before.resources.length);

  // `nth` counts from zero, so this is the fifth chapter, where Vectors stands since the move.
  await button(page, 'Add PDF, slides, note or video').nth(4).click();
  await button(page, /^Document/).click();
  // The title is suggested from the file name: the ending goes, and each run of underscores or
  // hyphens becomes one space.
  await chooseFiles(button(page, /^Choose a file/), { 'vectors_and--arrows.pdf': '%PDF-' });
  await expect(page.getByLabel('Title')).toHaveValue('vectors and arrows');
  // The material is refused once; its file need not travel again.
  const uploads: string[] = [];
  // Other methods may use the same address, a browser's preflight for instance, so the count below
  // takes POST alone.
  page.on('request', request => request.url().endsWith('/files') && uploads.push(request.method()));
  await page.route('**/resources', route => route.abort(), { times: 1 });
  await button(page, 'Add it').click();
  await expect(page.getByText('Not saved')).toBeVisible();
  await button(page, 'Add it').click();
  await expect(button(page, /^vectors and arrows/)).toBeVisible();
  expect(uploads.filter(method => method === 'POST')).toHaveLength(1);

  await button(page, /^vectors and arrows/).click();
  await button(page, 'Edit, or move to another chapter').click();
  await button(page, 'Chapter').click();
  await button(page, 'For the whole subject').click();
  await aSecondLater(page);
  await button(page, 'Save').click();
  await expect(page.getByText('Material saved')).toBeVisible();
  const { units, resources } = await syllabus();
  // Without a `unitId` the material belongs to no chapter, and so it is no longer tied to the one
  // removed next.
  expect(resources.at(-1)).toMatchObject({ title: 'vectors and arrows', unitId: null });

  await button(page, 'Edit').nth(4).click();
  await button(page, 'Remove chapter').click();
  await page.getByLabel('Reason').fill('Vectors belong to physics this year.');
  await button(page, 'Remove it').click();
  await expect(page.getByText('Chapter 6 ·')).toBeHidden();
  expect((await syllabus()).units).toHaveLength(units.length - 1);
});

test('the office appoints who writes a syllabus; others only read it', async ({ open, school }) => {
  const office = await school.as('school.admin');
  const { items } = await office.get('/learning/curricula');
  // Somebody can be appointed here only where nobody is yet.
  const { id } = items.find(({ ownerName }: { ownerName: string | null }) => !ownerName);

  const page = await open({ as: 'school.admin', at: `/learning/curriculum/${id}` });
  await button(page, 'Appoint somebody').click();
  await button(page, 'Member of staff').click();
  const { account } = await school.as('teacher');
  await page.getByPlaceholder('Search').fill(account.displayName);
  await button(page, new RegExp(`^${account.displayName}`)).click();
  await button(page, 'Save').click();
  await expect(page.getByText('They can now write this syllabus.')).toBeVisible();
  expect(await office.get(`/learning/curricula/${id}`)).toMatchObject({ ownerUserId: account.id });

  const colleague = await open({ as: 'teacher2', at: `/learning/curriculum/${id}` });
  await expect(colleague.getByText('Prepared by')).toBeVisible();
  for (const name of ['Add a chapter', 'Edit', 'Change who prepares it']) {
    // A count of zero would also hold on a page that is still empty, which is why "Prepared by" is
    // awaited first.
    await expect(button(colleague, name)).toHaveCount(0);
  }
});
