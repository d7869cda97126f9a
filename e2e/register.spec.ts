import type { Page } from '@playwright/test';
import type { DemoSchool } from '../demo-school/school';
import { aSecondLater, breakLine, button, expect, holdBack, inQuestion, loseAnswer, test } from './journey';

/**
 * Has to be the day on which the page opens, shown there as Tue 24 Nov. With another date atSchool
 * would work on a different register from the page.
 */
const TODAY = '2026-11-24';
/**
 * These three head the list of 9A in this order. Tests that reach a pupil by place rely on it, as
 * where nth(1) stands for SECOND.
 */
const FIRST = 'Yordanos Bekele Yohannes';
const SECOND = 'Henok Dereje Dawit';
const THIRD = 'Chaltu Getachew Kebede';

/**
 * The mark is part of the button's name, so finding a row also proves its mark, and a tap on a row
 * with the wrong mark fails. A tap turns "Not marked", "Absent" and "Sick" into "Present", and
 * "Present" into "Absent".
 */
const row = (page: Page, name: string, mark: string) =>
  page.getByRole('button', { name: `${name}, ${mark}`, exact: true });

/** Submits with the button under the list, or the word in the header bar, and says yes. */
async function submit(page: Page) {
  await button(page, 'Submit attendance').first().tap();
  await inQuestion(page, 'Submit attendance').click();
}

/**
 * Looks inside the dialog only, because some sentences, such as "This attendance was submitted",
 * also stand on the page itself.
 */
const said = (page: Page, words: string | RegExp) => page.getByRole('alertdialog').getByText(words);
const dismiss = (page: Page) => inQuestion(page, 'OK').click();

/** A register is read before it is saved, and once more where the answer to that is lost. */
async function breakAfterNextReading(page: Page) {
  // The order matters, since Playwright asks the newest route first. The second route lets one
  // reading through and is then used up, after which the first one cuts the rest. Added the other
  // way round, they would cut the first reading, too.
  await page.route('**/attendance/registers', route => route.abort());
  await page.route('**/attendance/registers', route => route.continue(), { times: 1 });
}

/** Back from the buttons under the list to its first pupils. */
const toTop = (page: Page) => page.getByText('Tue 24 Nov').scrollIntoViewIfNeeded();

/** The register of a class as the school holds it, and the way to change it from another phone. */
async function atSchool(school: DemoSchool, className = '9A', sessionDate = TODAY) {
  // A POST with class and date also serves to read the register. Status and marks are as they were
  // at this moment and do not follow later changes, so a test calls atSchool again to see the
  // outcome. The save function of an older result still works, for it needs just the session and
  // the pupils' ids.
  const teacher = await school.as('teacher');
  const sectionId = school.records.sections.find(({ name }) => name === className)!.id;
  const { session, roster } = await teacher.post('/attendance/registers', { sectionId, sessionDate });
  return {
    status: session.status as string,
    marks: Object.fromEntries(roster.map((entry: any) => [entry.name, entry.status])),
    roster,
    // Sends only the pupils named in marks. A name that is not on the roster throws before
    // anything is sent. The register stays open unless submitted is true.
    save: (marks: Record<string, string>, submitted = false) =>
      teacher.post(`/attendance/registers/${session.id}`, {
        marks: Object.entries(marks).map(([name, status]) => ({
          studentId: roster.find((entry: any) => entry.name === name).studentId,
          status,
        })),
        submit: submitted,
      }),
  };
}

test('takes and submits the register of sixty pupils', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/attendance' });
  await expect(page.getByText('Tue 24 Nov')).toBeVisible();
  await expect(row(page, FIRST, 'Not marked')).toBeVisible();
  await expect(button(page, 'Submit attendance').first()).toBeDisabled();
  await expect(page.getByText('60 not marked — they will not be recorded')).toBeVisible();
  // toEqual checks the order as well: by grade, 9A comes first, whereas sorting as text would put
  // it after 12A.
  expect(await page.getByRole('button', { name: /^\d+A$/ }).allTextContents()).toEqual([
    '9A',
    '10A',
    '11A',
    '12A',
  ]);

  await button(page, 'Mark everyone present').tap();
  await row(page, FIRST, 'Present').tap();
  await expect(row(page, FIRST, 'Absent')).toBeVisible();
  for (const [place, mark] of [
    [1, 'Late'],
    [2, 'Sick'],
  ] as const) {
    // Places count from 0, so 1 is SECOND and 2 is THIRD; FIRST got its mark by a tap on the row.
    await button(page, 'More statuses').nth(place).tap();
    await button(page, mark).tap();
    // The choices have to be closed before the next round, which looks for buttons by place again.
    await expect(button(page, 'Excused')).toBeHidden();
  }
  await row(page, THIRD, 'Sick').tap();
  await expect(row(page, THIRD, 'Present')).toBeVisible();
  await expect(page.getByText('Everyone is marked')).toBeVisible();

  await submit(page);
  await expect(said(page, 'Attendance submitted. Families have been told.')).toBeVisible();
  await dismiss(page);
  await expect(page.getByText(/^This attendance was submitted/)).toBeVisible();
  await expect(button(page, 'Submit attendance')).toHaveCount(0);

  const { status, marks, roster } = await atSchool(school);
  expect(status).toBe('SUBMITTED');
  expect(marks).toMatchObject({ [FIRST]: 'ABSENT', [SECOND]: 'LATE', [THIRD]: 'PRESENT' });
  // Of 60 pupils FIRST is absent and SECOND late, while THIRD went from Sick back to Present: 60 -
  // 2 = 58.
  expect(Object.values(marks).filter(mark => mark === 'PRESENT')).toHaveLength(58);
  expect(roster[4].arrivedAt).toBe('07:44');
});

test('the second tap on a choice leaves alone the pupil who has moved up under the finger', async ({
  open,
}) => {
  const page = await open({ as: 'teacher', at: '/attendance' });
  await button(page, 'Mark everyone present').tap();
  await button(page, 'More statuses').first().tap();
  // The place is measured once, while the choices are open. After the first tap they close, and
  // the row of SECOND moves to this very spot.
  const { x, y } = (await button(page, 'Late').boundingBox())!;
  // However slow this computer is, the second tap follows at once.
  await page.clock.pauseAt('2026-11-24T09:30:00+03:00');
  // Taps by coordinates, as a finger does. A tap through the locator would look for the "Late"
  // button again instead of hitting whatever lies there now.
  await page.touchscreen.tap(x + 9, y + 9);
  await expect(row(page, FIRST, 'Late')).toBeVisible();
  await page.touchscreen.tap(x + 9, y + 9);
  await page.clock.resume();
  await aSecondLater(page);
  await expect(row(page, SECOND, 'Present')).toBeVisible();

  // The same spot does reach SECOND once time has passed. This shows that the earlier tap was
  // ignored and had not simply missed the row.
  await page.touchscreen.tap(x + 9, y + 9);
  await expect(row(page, SECOND, 'Absent')).toBeVisible();
});

test('keeps every tap when the connection is lost, and what a colleague has marked since', async ({
  open,
  school,
}) => {
  const colleague = await atSchool(school);
  // Saved before the page opens, so that it starts out from "Present" for all three.
  await colleague.save({ [FIRST]: 'PRESENT', [SECOND]: 'PRESENT', [THIRD]: 'PRESENT' });
  const page = await open({ as: 'teacher', at: '/attendance' });
  await row(page, SECOND, 'Present').tap();
  // The school gets this one.
  await page.route('**/attendance/registers/*', loseAnswer, { times: 1 });
  // The save runs in three steps: the reading passes, the marks arrive but their answer is lost,
  // and the second reading is cut. The page cannot know that the school now has SECOND as absent.
  await breakAfterNextReading(page);
  await button(page, 'Save for later').tap();
  await expect(said(page, /^Can’t reach the school/)).toBeVisible();
  await dismiss(page);
  await toTop(page);
  // SECOND goes back to "Present", which is what the page read at the start. Compared with that
  // reading nothing has changed, yet the mark must be sent, as the school holds "Absent" from the
  // save whose answer was lost.
  await row(page, SECOND, 'Absent').tap();
  await row(page, THIRD, 'Present').tap();
  await page.route('**/attendance/registers/*', route => route.abort());
  await submit(page);
  await expect(said(page, /^Can’t reach the school/)).toBeVisible();
  await dismiss(page);
  // Registers can be read again, but marks still cannot be sent until the other route goes, too.
  await page.unroute('**/attendance/registers');

  // Another class in between does not cost the marks that could not be sent.
  await button(page, '10A').tap();
  await expect(row(page, FIRST, 'Present')).toBeHidden();
  // FIRST was not tapped here, so the colleague's mark has to show when 9A is opened again, next
  // to the two unsent marks of this page.
  await colleague.save({ [FIRST]: 'EXCUSED' });
  await button(page, '9A').tap();
  await expect(row(page, FIRST, 'Excused')).toBeVisible();
  await expect(row(page, SECOND, 'Present')).toBeVisible();
  await expect(row(page, THIRD, 'Absent')).toBeVisible();

  await page.unroute('**/attendance/registers/*');
  await submit(page);
  await expect(said(page, /^Attendance submitted/)).toBeVisible();
  expect((await atSchool(school)).marks).toMatchObject({
    [FIRST]: 'EXCUSED',
    [SECOND]: 'PRESENT',
    [THIRD]: 'ABSENT',
  });
});

test('says “saved” only when the school has every tap', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/attendance' });
  await row(page, FIRST, 'Not marked').tap();
  // The save that is held back carries the mark of FIRST alone. SECOND and THIRD are tapped while
  // it is under way, one before and one after a visit to another class.
  const letGo = await holdBack(page, '**/attendance/registers/*');
  await button(page, 'Save for later').tap();
  await toTop(page);
  await row(page, SECOND, 'Not marked').tap();
  await button(page, '10A').tap();
  await expect(row(page, SECOND, 'Present')).toBeHidden();
  await button(page, '9A').tap();
  await expect(row(page, SECOND, 'Present')).toBeVisible();
  await row(page, THIRD, 'Not marked').tap();
  await letGo();
  await expect(said(page, /^Saved/)).toBeVisible();
  // Read as soon as the page says "Saved". If that were said on the answer to the first save, the
  // marks of SECOND and THIRD could still be missing here.
  expect((await atSchool(school)).marks).toMatchObject({
    [FIRST]: 'PRESENT',
    [SECOND]: 'PRESENT',
    [THIRD]: 'PRESENT',
  });
});

test('reads again what the school holds after a lost answer', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/attendance' });
  // With no limit on its use, this route loses the answer to every save in 9A and to the first try
  // in 10A. Reading still works, which is how the page can find out that its marks have arrived.
  await page.route('**/attendance/registers/*', loseAnswer);
  await row(page, FIRST, 'Not marked').tap();
  await button(page, 'Save for later').tap();
  await expect(said(page, /^Saved/)).toBeVisible();
  await dismiss(page);
  await submit(page);
  await expect(said(page, /^Attendance submitted/)).toBeVisible();
  await dismiss(page);
  await expect(page.getByText(/^This attendance was submitted/)).toBeVisible();

  // The line stays dead for a while: what happened is told by the next try.
  await button(page, '10A').tap();
  await expect(button(page, 'Mark everyone present')).toBeVisible();
  await button(page, 'Mark everyone present').tap();
  // Now the reading that would settle the matter is cut as well, so the page can only say that it
  // does not know.
  await breakAfterNextReading(page);
  await submit(page);
  await expect(said(page, /^Can’t reach the school/)).toBeVisible();
  await dismiss(page);
  await page.unrouteAll();
  await aSecondLater(page);
  // The first try has already reached the school. The page has to recognise the submitted register
  // as its own work and report success, not speak of it as submitted by someone else.
  await submit(page);
  await expect(said(page, /^Attendance submitted/)).toBeVisible();
  await dismiss(page);
  await expect(page.getByText(/^This attendance was submitted/)).toBeVisible();
  expect((await atSchool(school, '10A')).status).toBe('SUBMITTED');
});

test('a mark that a colleague has changed since stands, unless it was changed here, too', async ({
  open,
  school,
}) => {
  const colleague = await atSchool(school);
  await colleague.save({ [FIRST]: 'ABSENT', [SECOND]: 'ABSENT' });
  const page = await open({ as: 'teacher', at: '/attendance' });
  await row(page, SECOND, 'Absent').tap();
  // Both pupils were read as "Absent" and both become "Sick" at the school, but only SECOND was
  // tapped here. So FIRST takes the school's "Sick", and SECOND keeps the "Present" of this page.
  await colleague.save({ [FIRST]: 'SICK', [SECOND]: 'SICK' });
  await submit(page);
  await expect(said(page, /^Attendance submitted/)).toBeVisible();
  await dismiss(page);
  await expect(row(page, FIRST, 'Sick')).toBeVisible();
  expect((await atSchool(school)).marks).toMatchObject({ [FIRST]: 'SICK', [SECOND]: 'PRESENT' });
});

test('“everyone present” in the wrong class hides nobody whom a colleague marks absent there', async ({
  open,
  school,
}) => {
  const colleague = await atSchool(school);
  await colleague.save({ [SECOND]: 'LATE' });
  const page = await open({ as: 'teacher', at: '/attendance' });
  // This covers the "Late" of SECOND, which the page knew at that moment. It weighs less than a
  // tap on a single row, though: a mark that a colleague sets afterwards wins over it, as FIRST
  // shows below.
  await button(page, 'Mark everyone present').tap();
  await button(page, '10A').tap();
  await expect(row(page, FIRST, 'Present')).toBeHidden();
  // Saved after the page has left 9A, so it can learn of this mark only by reading the register
  // again on return.
  await colleague.save({ [FIRST]: 'ABSENT' });
  await button(page, '9A').tap();
  await expect(row(page, FIRST, 'Absent')).toBeVisible();
  await expect(row(page, SECOND, 'Present')).toBeVisible();
  await expect(row(page, THIRD, 'Present')).toBeVisible();
});

test('whom a colleague marks absent stays so after “everyone present”, also where the first try fails', async ({
  open,
  school,
}) => {
  const colleague = await atSchool(school);
  const page = await open({ as: 'teacher', at: '/attendance' });
  await button(page, 'Mark everyone present').tap();
  await colleague.save({ [FIRST]: 'ABSENT' });
  // Cuts the reading that comes before the save, once. The page has not yet seen the colleague's
  // mark then, and the second try must still compare before it sends, or FIRST would go out as
  // present.
  await page.route('**/attendance/registers', route => route.abort(), { times: 1 });
  await submit(page);
  await expect(said(page, /^Can’t reach the school/)).toBeVisible();
  await dismiss(page);
  await aSecondLater(page);
  await submit(page);
  await expect(said(page, /^Attendance submitted/)).toBeVisible();
  expect((await atSchool(school)).marks).toMatchObject({ [FIRST]: 'ABSENT', [SECOND]: 'PRESENT' });
});

test('shows the marks of a colleague who submitted first', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/attendance' });
  await row(page, FIRST, 'Not marked').tap();
  // The register is closed by this save. Unlike in an open register, the mark tapped here gives
  // way: FIRST ends as "Sick", not "Present".
  await (await atSchool(school)).save({ [FIRST]: 'SICK' }, true);
  await submit(page);
  await expect(said(page, /^This attendance was submitted/)).toBeVisible();
  await dismiss(page);
  await expect(row(page, FIRST, 'Sick')).toBeVisible();
});

test('opens a class with the marks the school has by now, and those that it lacks', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: '/attendance' });
  await row(page, FIRST, 'Not marked').tap();
  await button(page, 'Save for later').tap();
  await expect(said(page, 'Saved. You can come back to it before you submit.')).toBeVisible();
  await dismiss(page);
  await toTop(page);
  // Tapped after the save, so the school knows nothing of it; the page alone has to keep it
  // through the change of class.
  await row(page, SECOND, 'Not marked').tap();
  await button(page, '10A').tap();
  await expect(row(page, FIRST, 'Present')).toBeHidden();

  await (await atSchool(school)).save({ [FIRST]: 'EXCUSED' });
  await button(page, '9A').tap();
  await expect(row(page, FIRST, 'Excused')).toBeVisible();
  // This one was neither saved nor sent.
  await expect(row(page, SECOND, 'Present')).toBeVisible();
  await button(page, 'Submit attendance').first().tap();
  // FIRST is excused and SECOND present, which leaves 60 - 2 = 58. The question opens with the
  // class, so that a teacher sees which one is about to be submitted.
  await expect(said(page, /^9A\n58 not marked — they will not be recorded\n/)).toBeVisible();
  await inQuestion(page, 'Cancel').click();

  // Left in sight overnight, it would take today's marks for yesterday's.
  await page.clock.fastForward('22:30:00');
  // A jump of 22 and a half hours passes midnight from any time after 01:30. The page has to move
  // to the new day's register without a reload, and the unsent mark of SECOND must not come along.
  await expect(page.getByText('Wed 25 Nov')).toBeVisible();
  await expect(row(page, SECOND, 'Not marked')).toBeVisible();
});

test('sends one thing at a time and takes each answer for its own class', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/attendance' });
  await row(page, FIRST, 'Not marked').tap();
  let letGo = await holdBack(page, '**/attendance/registers/*');
  await button(page, 'Save for later').tap();
  // A save under way shuts both submit buttons but leaves the rows open, so SECOND can still be
  // tapped. The answer to the older save must not wipe out that tap.
  await expect(button(page, 'Submit attendance').first()).toBeDisabled();
  await expect(button(page, 'Submit attendance').last()).toBeDisabled();
  await toTop(page);
  await row(page, SECOND, 'Not marked').tap();
  await letGo();
  await dismiss(page);
  await expect(row(page, SECOND, 'Present')).toBeVisible();

  letGo = await holdBack(page, '**/attendance/registers/*');
  await submit(page);
  // A submission shuts the rows as well, since a mark made now would come too late for what is
  // being sent.
  await expect(row(page, THIRD, 'Not marked')).toBeDisabled();
  await expect(button(page, 'Mark everyone present')).toBeDisabled();
  await expect(button(page, 'Save for later')).toBeDisabled();
  await button(page, '10A').tap();
  await expect(row(page, FIRST, 'Present')).toBeHidden();
  await letGo();
  await expect(said(page, /^Attendance submitted/)).toBeVisible();
  // The answer belongs to 9A but arrives while 10A is in view. The dialog therefore has to name
  // its class, and 10A must stay open for marking.
  await expect(said(page, '9A')).toBeVisible();
  await dismiss(page);
  await expect(button(page, 'Mark everyone present')).toBeVisible();
  await button(page, '9A').tap();
  await expect(page.getByText(/^This attendance was submitted/)).toBeVisible();
  expect((await atSchool(school)).marks[SECOND]).toBe('PRESENT');
});

test('shows whole names on a small phone', async ({ open, school, page }) => {
  const names = ['Gebremariam', 'Gebremichael', 'Gebremedhin'].map(last => `Tewodros Hailemariam ${last}`);
  const { id } = school.records.sections.find(({ name }) => name === '9A')!;
  const pupils = school.records.pupils.filter(({ sectionId }) => sectionId === id);
  // Changes the demo school's own records in place, so it has to happen before the page opens. The
  // names differ only near their end, and if cut short they could not be told apart.
  names.forEach((name, place) => {
    const [firstName, middleName, lastName] = name.split(' ') as [string, string, string];
    Object.assign(pupils[place]!, { firstName, middleName, lastName });
  });
  await page.setViewportSize({ width: 320, height: 640 });
  await open({ as: 'teacher', at: '/attendance' });
  for (const name of names) {
    const text = page.getByText(name, { exact: true });
    await expect(text).toBeVisible();
    // The difference is 0 when the text fits its box. A name cut at the side would make the first
    // value positive, one cut at the bottom the second.
    expect(await text.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0);
    expect(await text.evaluate(({ scrollHeight, clientHeight }) => scrollHeight - clientHeight)).toBe(0);
  }
});

test('draws only the tapped pupil again', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/attendance' });
  await row(page, FIRST, 'Not marked').tap();
  const browser = await page.context().newCDPSession(page);
  await browser.send('Profiler.enable');
  await browser.send('Profiler.startPreciseCoverage', { callCount: true, detailed: false });
  // Taking the coverage sets the counters back to zero. This result is thrown away, so that only
  // what the next tap causes is counted.
  await browser.send('Profiler.takePreciseCoverage');
  await row(page, SECOND, 'Not marked').tap();
  await expect(row(page, SECOND, 'Present')).toBeVisible();
  const { result } = await browser.send('Profiler.takePreciseCoverage');
  // Adds up the calls of functions named PupilRow; ranges[0] spans the whole function. Should the
  // component be renamed, the sum is 0 and the test fails.
  const drawn = result
    .flatMap(script => script.functions)
    .filter(({ functionName }) => functionName === 'PupilRow')
    .reduce((sum, { ranges }) => sum + ranges[0].count, 0);
  expect(drawn).toBe(1);
});

test('says why there is no register to take', async ({ open, school }) => {
  const page = await open({ as: 'teacher', at: '/attendance', stored: {} });
  await expect(row(page, FIRST, 'Not marked')).toBeVisible();
  await page.route('**/attendance/registers', route => route.abort());
  await button(page, '11A').tap();
  await expect(page.getByText(/^Can’t reach the school/)).toBeVisible();
  await page.unroute('**/attendance/registers');
  await button(page, 'Try again').tap();
  await expect(page.getByText('36 not marked — they will not be recorded')).toBeVisible();

  // Emptying the array in place reaches whoever holds it, which a new array would not. The reload
  // then makes the page ask again.
  school.records.years.length = 0;
  await page.reload();
  await expect(page.getByText('You have no classes to take attendance for.')).toBeVisible();
});

test('asks for the correction of a submitted mark', async ({ open, school }) => {
  await (await atSchool(school)).save({ [FIRST]: 'ABSENT' }, true);
  const page = await open({ as: 'teacher', at: '/attendance' });
  // SECOND was submitted without a mark, so there is nothing to correct. FIRST has one, and its
  // row still opens.
  await expect(row(page, SECOND, 'Not marked')).toBeDisabled();
  await row(page, FIRST, 'Absent').tap();
  await expect(page.getByText('Recorded as absent')).toBeVisible();
  await expect(button(page, 'Absent')).toHaveCount(0);
  await button(page, 'Late').tap();
  const why = page.getByRole('textbox', { name: 'Why' });
  const ask = button(page, 'Ask for the correction');
  // Spaces do not count: the field holds eight characters, but only four remain after trimming,
  // too few for the button.
  await why.fill('  late  ');
  await expect(ask).toBeDisabled();
  // Six characters are enough for the button, yet the request comes back as not sent. The form
  // stays open, so the reason can be made longer and sent again.
  await why.fill('a note');
  await ask.tap();
  await expect(page.getByText('Not sent')).toBeVisible();
  await why.fill('Has a note from home');
  await ask.tap();
  await expect(page.getByText('Correction asked for')).toBeVisible();
  await expect(why).toBeHidden();
  const { items } = await (await school.as('principal')).get('/attendance/corrections?status=PENDING');
  expect(items[0]).toMatchObject({ fromStatus: 'ABSENT', toStatus: 'LATE', reason: 'Has a note from home' });
});

test('the next pupil’s correction is asked for after one that got no answer', async ({ open, school }) => {
  await (await atSchool(school)).save({ [FIRST]: 'ABSENT', [SECOND]: 'ABSENT' }, true);
  const page = await open({ as: 'teacher', at: '/attendance' });
  const ask = async (name: string) => {
    await row(page, name, 'Absent').tap();
    await button(page, 'Late').tap();
    await page.getByRole('textbox', { name: 'Why' }).fill('Has a note from home');
    await button(page, 'Ask for the correction').tap();
  };
  const mendLine = await breakLine(page, '**/attendance/corrections*');
  await ask(FIRST);
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  await button(page, 'Close').tap();
  await ask(SECOND);
  await expect(page.getByText('Correction asked for')).toBeVisible();
  const { items } = await (await school.as('principal')).get('/attendance/corrections?status=PENDING');
  // Both requests carry the same reason and differ by pupil. A count of 2 shows that the first did
  // arrive without its answer, and that the second was not mistaken for it.
  expect(items.filter(({ reason }: { reason: string }) => reason === 'Has a note from home')).toHaveLength(2);
});

test('decides corrections, but never one’s own', async ({ open, school }) => {
  const page = await open({ as: 'principal', at: '/attendance/corrections' });
  await expect(page.getByText('3 requests · every decision is recorded with its reason.')).toBeVisible();
  // Of the three requests one is the principal's own. It shows this sentence in place of the
  // buttons, which leaves two that can be approved.
  await expect(page.getByText('Somebody else has to decide this')).toHaveCount(1);
  await expect(button(page, 'Approve')).toHaveCount(2);

  // The first button with the name is in the list and opens the form; the last one is in the form
  // and sends the decision.
  const decide = async (step: 'Approve' | 'Refuse', reason: string) => {
    await button(page, step).first().tap();
    await page.getByRole('textbox', { name: 'Reason' }).fill(reason);
    await button(page, step).last().tap();
  };
  await page.route('**/review', route => route.abort());
  await decide('Approve', 'The driver has confirmed it.');
  await expect(page.getByText(/^Can’t reach the school/)).toBeVisible();
  await page.unroute('**/review');
  // Sent again without filling in the reason, so the form must have kept it through the failure.
  await button(page, 'Approve').last().tap();
  await expect(page.getByText('The mark has been changed and the register’s totals adjusted.')).toBeVisible();
  await expect(page.getByText('2 requests · every decision is recorded with its reason.')).toBeVisible();
  await decide('Refuse', 'Ask the family for a note first.');
  await expect(page.getByText('1 request · every decision is recorded with its reason.')).toBeVisible();

  await page.getByRole('tab', { name: 'All' }).tap();
  await expect(page.getByText(/^5 requests/)).toBeVisible();
  const teacher = await school.as('teacher2');
  const { items } = await teacher.get('/attendance/corrections?status=APPROVED');
  expect(items).toHaveLength(1);
});

test('shows teachers that their requests wait on the office', async ({ open }) => {
  const page = await open({ as: 'teacher', at: '/attendance/corrections' });
  await expect(page.getByText('Waiting on the office')).toHaveCount(1);
  await expect(button(page, 'Approve')).toHaveCount(0);
  await page.getByRole('tab', { name: 'Refused' }).tap();
  await expect(page.getByText('Nothing waiting')).toBeVisible();
});
