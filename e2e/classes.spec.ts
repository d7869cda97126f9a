/*
 * Works through the staff pages for classes, placement and the curriculum. Three of the four tests
 * first change the demo school's records to get the case they need, such as children without a
 * class or a school without year groups, and then do the rest through the page. The numbers on the
 * page follow from those records: places are the capacity less the children on the roll, and a
 * choice larger than that cannot be placed.
 */
import { button, choose, expect, hold, loseAnswer, test } from './journey';

test('a new class is opened, filled to its last place, and stands in the register', async ({
  open,
  school,
}) => {
  // Forty children of the first grade wait for a class.
  const [first] = school.records.grades;
  const waiting = school.records.pupils.filter(({ gradeId }) => gradeId === first.id).slice(0, 40);
  for (const pupil of waiting) pupil.sectionId = '';

  const page = await open({ as: 'vice.principal', at: '/academic/classes' });
  await button(page, 'Open a class').tap();
  await choose(page, 'Campus', 'Piassa campus');
  await choose(page, 'Year group', 'Grade 1');
  // Typed small and with a space after it, the letter still makes the class "1C", together with
  // the number of the grade.
  await page.getByLabel('Section').fill('c ');
  await page.getByLabel('Capacity').fill('30');
  await choose(page, 'Class teacher', /^Hiwot Tadesse/);
  await button(page, 'Open the class').tap();
  await expect(page.getByText('1C created')).toBeVisible();
  await button(page, /^1C/).tap();
  await expect(page.getByText('Nobody in this class yet')).toBeVisible();

  await button(page, 'Add students').tap();
  await expect(page.getByText('30 places left.')).toBeVisible();
  await expect(page.getByText('40 children and 30 places')).toBeVisible();
  await button(page, 'First 30').tap();
  // Who is chosen stays chosen while somebody else is looked for.
  const tapOn = async ({ studentNumber }: { studentNumber: string }) => {
    await page.getByPlaceholder('A name, or a student number').fill(studentNumber);
    await button(page, new RegExp(studentNumber)).tap();
  };
  // The fortieth child is not among the first thirty, so this tap makes 31 and shuts the button.
  // Tapping the first child, who is already chosen, takes one away and leaves 30.
  await tapOn(waiting[39]);
  await expect(button(page, 'Place 31')).toBeDisabled();
  await expect(page.getByText('1C has 30 places and 31 are chosen.')).toBeVisible();
  await tapOn(waiting[0]);
  await button(page, 'Place 30').tap();
  await expect(page.getByText('30 students placed')).toBeVisible();
  // Thirty placed in thirty places: the class counts as full from here on.
  await expect(page.getByLabel('Roll, 30/30, Full')).toBeVisible();
  await expect(page.getByText('The class list · 30')).toBeVisible();

  // The class is read with a teacher's login, not with the one that opened it.
  const teacher = await school.as('teacher');
  const { items } = await teacher.get('/academic/classes');
  expect(items.map(({ name }: any) => name)).toContain('1C');
});

test('children whose placement got no answer are not asked to be placed again', async ({ open, school }) => {
  const { pupils, sections } = school.records;
  const oneA = sections.find(({ name }) => name === '1A')!;
  const inClass = pupils.filter(({ sectionId }) => sectionId === oneA.id);
  // The capacity is set to the number of children before five of them are taken out, so there are
  // exactly five places for the five who wait. With 50 in the class, 45 would stay and 50 would be
  // the limit.
  oneA.capacity = inClass.length;
  for (const pupil of inClass.slice(0, 5)) pupil.sectionId = '';

  const page = await open({ as: 'vice.principal', at: `/academic/classes/${oneA.id}` });
  await button(page, 'Add students').tap();
  await button(page, 'All').tap();
  // The roster is cut off from inside this handler, once the placement is under way. Earlier
  // readings are not touched, and with times set to 1 only the next one fails.
  await page.route('**/students/classes/*/students', async route => {
    // Nor can the phone see at once what became of it.
    await page.route('**/roster', lookUp => lookUp.abort(), { times: 1 });
    await loseAnswer(route);
  });
  await button(page, 'Place 5').tap();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  // The page has found out by a later look that the five are in. With no place left and nobody to
  // choose, it cannot send them a second time.
  await expect(page.getByText('0 places left.')).toBeVisible();
  await expect(button(page, 'Choose students')).toBeDisabled();
});

test('a full class gets more desks and another teacher', async ({ open, school }) => {
  const page = await open({ as: 'vice.principal', at: '/students/placement' });
  await expect(page.getByText('Grade 9 has 4 waiting and 0 places')).toBeVisible();
  await button(page, 'Classes').tap();
  await hold(button(page, /^9A.*Bole/));
  await button(page, 'Recount the roll').tap();
  await expect(page.getByText('The count was right')).toBeVisible();
  // 201 is more than the form accepts, while 64 goes through.
  await page.getByLabel('Capacity').fill('201');
  await expect(button(page, 'Save changes')).toBeDisabled();
  // Sixty children and 64 desks leave four places, as many as are waiting in the grade. The
  // placement page has to say so after going back.
  await page.getByLabel('Capacity').fill('64');
  await choose(page, 'Class teacher', 'Nobody yet');
  await button(page, 'Save changes').tap();
  await expect(page.getByText('60/64').last()).toBeVisible();
  const nineA = school.records.sections.find(({ name }) => name === '9A');
  // "Nobody yet" is stored as null. The room was not touched and has to keep its name.
  expect(nineA).toMatchObject({ classTeacherId: null, roomName: 'Room 9' });
  await page.goBack();
  await expect(page.getByText('4 waiting · 1 class · 4 places left')).toBeVisible();
});

test('a school adopts its curriculum, adds a subject and retires one', async ({ open, school }) => {
  // splice empties the list in place, so whoever holds the same array sees it empty too. Assigning
  // a new array would not do that.
  school.records.grades.splice(0);
  const page = await open({ as: 'academic.coordinator', at: '/academic/curriculum' });
  await button(page, 'Adopt this').first().tap();
  await expect(page.getByText('15 year groups created.')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Pre primary' })).toBeVisible();

  await button(page, /^Grade 11/).tap();
  await button(page, 'Add a subject').tap();
  await page.getByLabel('Name', { exact: true }).fill('Technical drawing');
  await page.getByLabel('Code').fill('td');
  await choose(page, 'Stream', 'Natural science');
  // The capitals stand in the box itself, before anything has been saved.
  await expect(page.getByLabel('Code')).toHaveValue('TD');
  // Only whole periods are accepted: 2.5 keeps the button shut and 2 opens it.
  await page.getByLabel('Periods a week').fill('2.5');
  await expect(button(page, 'Add the subject')).toBeDisabled();
  await page.getByLabel('Periods a week').fill('2');
  await button(page, 'Add the subject').tap();
  await expect(page.getByText('TD · Elective · Natural science')).toBeVisible();

  await button(page, /^Technical drawing/).tap();
  await button(page, 'Retire it').tap();
  await expect(page.getByText('Technical drawing is no longer taught in Grade 11.')).toBeVisible();
  await expect(button(page, /^Technical drawing/)).toHaveCount(0);
});
