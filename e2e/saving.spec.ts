/*
 * Drives the school's forms in a browser through the awkward moments of saving: an answer that is
 * held back or lost, a colleague who changes the same record meanwhile, a finger that taps twice.
 * The page from `open` plays the person at the form, while callers from `school.as` change records
 * beside it and read what the school holds in the end. `holdBack` and `breakLine` give back a
 * function that lets the answer through or mends the line, so the order of hold, press and release
 * makes the case. Hours and minutes pass on the page's clock, not in the run.
 */
import type { Locator } from '@playwright/test';
import { idOf } from '../demo-school/data/ids';
import {
  aSecondLater,
  breakLine,
  button,
  expect,
  expectDrawn,
  fingerOn,
  holdBack,
  inQuestion,
  type Journey,
  loseCall,
  test,
} from './journey';

/**
 * Path of the records in the calls to the school. The page for one pupil lies a segment shorter,
 * at `/wellbeing/health/<id>`, which is why the first test strips `/students`; with `**` in front
 * the path becomes the glob that catches the page's own calls.
 */
const HEALTH = '/wellbeing/health/students';

test('nothing can be typed that would not be saved any more', async ({ open, school }) => {
  const page = await open({
    as: 'nurse',
    at: `${HEALTH.replace('/students', '')}/${school.records.pupils[460].id}`,
  });
  await button(page, 'Update the record').click();
  const weight = page.getByLabel('Weight');
  await weight.fill('5');
  // Must stand before Save is pressed: otherwise the answer could come, and the form be gone,
  // before anything is typed.
  const answer = await holdBack(page, `**${HEALTH}/*`);
  await button(page, 'Save').click();
  await page.keyboard.type('0');
  // A locked field lets the click run into its half second, and that failure is swallowed, because
  // a refused click is as good as one without effect. Only the value counts: one digit that
  // slipped through would make 50, both would make 500.
  await weight.click({ timeout: 500 }).catch(() => {});
  await page.keyboard.type('0');
  await expect(weight).toHaveValue('5');
  await answer();
  // What the page shows after the save is the 5 that went out, so the form and the school agree.
  await expect(page.getByText('161 cm · 5 kg')).toBeVisible();
});

test('a form that changes a record begins with what the school holds now', async ({ open, school }) => {
  const pupil = school.records.pupils[460];
  const page = await open({ as: 'nurse', at: `/wellbeing/health/${pupil.id}` });
  // Waits until the page has read the old record; only then does the colleague's change make its
  // copy out of date.
  await expect(page.getByText('Penicillin: his face swells within minutes.')).toBeVisible();
  const colleague = await school.as('nurse');
  const before = await colleague.get(`${HEALTH}/${pupil.id}`);
  // The colleague sends the whole record back with one field replaced; `immunisations` is taken
  // out, as it is no part of that change.
  const { immunisations, ...record } = before;
  await colleague.patch(`${HEALTH}/${pupil.id}`, { ...record, allergies: 'Peanuts' });

  await button(page, 'Update the record').click();
  // The page has drawn "Penicillin" and was never reloaded, so "Peanuts" can only come from a
  // fresh reading when the form opens.
  await expect(page.getByLabel('Allergies')).toHaveValue('Peanuts');
  await page.getByLabel('Weight').fill('50');
  await button(page, 'Save').click();
  await expect(page.getByText('161 cm · 50 kg')).toBeVisible();
  // The weight was typed as text and comes back as a number. Had the form begun with the old copy,
  // the save would have put "Penicillin" back.
  expect(await colleague.get(`${HEALTH}/${pupil.id}`)).toMatchObject({ allergies: 'Peanuts', weightKg: 50 });
});

test('an allergy that two people add at once is lost to neither', async ({ open, school }) => {
  const pupil = school.records.pupils[460];
  const page = await open({ as: 'nurse', at: `/wellbeing/health/${pupil.id}` });
  await button(page, 'Update the record').click();
  const allergies = page.getByLabel('Allergies');
  await allergies.fill('Penicillin. Bee stings.');
  const colleague = await school.as('nurse');
  // Read and changed after the form was opened and filled in, so the form rests on an older state
  // than the school holds by the time of Save.
  const { immunisations, ...record } = await colleague.get(`${HEALTH}/${pupil.id}`);
  await colleague.patch(`${HEALTH}/${pupil.id}`, {
    ...record,
    allergies: 'Penicillin. Peanuts.',
    regularMedication: 'Insulin',
    bloodGroup: 'O+',
  });

  // Both sides changed the allergies from the same starting point. The save has to stop and show
  // the colleague's words, since either text alone would lose an allergy.
  await button(page, 'Save').click();
  await expect(page.getByText('A colleague wrote: “Penicillin. Peanuts.”')).toBeVisible();
  await allergies.fill('Penicillin. Peanuts. Bee stings.');
  // She was told of one field: what stands in another is read before it is written over, too.
  await page.getByLabel('Regular medication').fill('Inhaler');
  // Sets this press apart from the one before, so that it counts as an answer to what she was
  // told.
  await aSecondLater(page);
  await button(page, 'Save').click();
  await expect(page.getByText('A colleague wrote: “Insulin”')).toBeVisible();
  // Being told of the allergies gave no leave to overwrite the medication: "Insulin" had to be
  // shown first, and she now joins both here.
  await page.getByLabel('Regular medication').fill('Insulin. Inhaler.');
  await aSecondLater(page);
  await button(page, 'Save').click();
  await expect(allergies).toBeHidden();
  // The blood group was never touched in the form and never asked about, yet the colleague's value
  // must survive: untouched fields are not written back from the old copy.
  expect(await colleague.get(`${HEALTH}/${pupil.id}`)).toMatchObject({
    allergies: 'Penicillin. Peanuts. Bee stings.',
    regularMedication: 'Insulin. Inhaler.',
    bloodGroup: 'O+',
  });
});

test('what arrived unheard in a health record passes for nobody else’s, however the school keeps it', async ({
  open,
  school,
}) => {
  const { id } = school.records.pupils[460];
  const page = await open({ as: 'nurse', at: `/wellbeing/health/${id}` });
  await button(page, 'Update the record').click();
  // A trailing space, a decimal comma and a telephone number with gaps are spellings that the
  // school may keep in another form. Comparing them letter by letter would show the nurse her own
  // entries as those of a colleague.
  await page.getByLabel('Allergies').fill('Peanuts ');
  await page.getByLabel('Weight').fill('50,0');
  await page.getByLabel('Their telephone').fill('0911 000 111');
  // Without a third argument the call still reaches the school and only its answer is lost, so the
  // second Save meets a record that the first has already changed.
  const mendLine = await breakLine(page, `**${HEALTH}/*`);
  await button(page, 'Save').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  await button(page, 'Save').click();
  // `exact`, because `getByText` otherwise accepts any text that contains the word, in capitals or
  // not.
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
});

test('what a colleague has changed while a form stood open is not put back unread', async ({
  open,
  school,
}) => {
  const meanwhile = 'Somebody else has changed this meanwhile.';
  const officer = await school.as('finance.officer');
  const year = await officer.get('/academic/years/active');
  const trip = {
    academicYearId: year.id,
    name: 'Trip to Lalibela',
    category: 'EVENT',
    dueDate: '2026-12-10',
  };
  const whom = { audience: 'SCHOOL', gradeLevelIds: [], sectionIds: [], studentIds: [] };
  // Amounts travel as text and come back with two decimals: "350" is read as "350.00".
  const { id } = await officer.post('/finance/charges', { ...trip, ...whom, amount: '350' });
  const page = await open({ as: 'finance.officer', at: `/finance/charges/${id}` });
  await button(page, 'Change').click();
  // Only the note is changed here, but the form still holds the amount of 350 that it was opened
  // with. The colleague's 35 in the next step is what a blind save would undo.
  await page.getByLabel('Note to families').fill('Bring water.');
  await officer.patch(`/finance/charges/${id}`, { ...trip, ...whom, amount: '35' });
  // Keeps the spot of the button, so later taps land there whatever the page has put in that
  // place. The numbers say when each tap falls: 1700 comes 700 after 1000, as the second tap of
  // one finger does.
  const saveAt = await fingerOn(button(page, 'Save draft'));
  await saveAt(1000);
  await expect(page.getByText(meanwhile)).toBeVisible();
  // Nobody has read that when the second tap of the finger follows.
  await saveAt(1700);
  await aSecondLater(page);
  // The warning was on the page before the second tap came, and still that tap was not taken as
  // consent: the colleague's 35 stands.
  expect(await officer.get(`/finance/charges/${id}`)).toMatchObject({ amount: '35.00' });

  // Who presses again has been told, and an attempt of one's own is nobody else's.
  const mendLine = await breakLine(page, `**/finance/charges/${id}`);
  // This press comes long after the warning and may overwrite. Its answer is lost, so the next
  // one, at 9000, can meet the officer's own 350 at the school and must not blame somebody else
  // for it.
  await saveAt(5000);
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  await aSecondLater(page);
  await saveAt(9000);
  await expect(page.getByText('Saved as a draft')).toBeVisible();
  expect(await officer.get(`/finance/charges/${id}`)).toMatchObject({ amount: '350.00' });
});

test('what failed in the evening does not undo in the morning what a colleague has changed since', async ({
  open,
  school,
}) => {
  const office = await school.as('school.admin');
  const { items } = await office.get('/branches');
  const { id, name } = items[0];
  const page = await open({ as: 'school.admin', at: '/academic/campuses' });
  // The name only opens the button's text, so the pattern is tied to its beginning and leaves the
  // rest free.
  await page.getByRole('button', { name: new RegExp(`^${name}`) }).click();
  await page.getByLabel('City').fill('Adama');
  // `loseCall` drops the change itself, not just its answer, so the city never reaches the school.
  // Whatever differs there later is the work of others.
  const mendLine = await breakLine(page, `**/branches/${id}`, loseCall);
  const save = button(page, 'Save changes');
  await save.click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  // Fourteen hours for the page alone, written as hours, minutes and seconds.
  await page.clock.fastForward('14:00:00');
  await office.patch(`/branches/${id}`, { phone: '+251911000111' });
  await save.click();
  await expect(page.getByText('Somebody else has changed this meanwhile.')).toBeVisible();
  // The save was stopped and the telephone number is still there; the old attempt gave no right to
  // write over it.
  expect((await office.get('/branches')).items[0]).toMatchObject({ phone: '+251911000111' });
});

test('two taps of one finger take one step, not the next one, too', async ({ open, school }) => {
  const teacher = await school.as('teacher');
  const quizzes = `/learning/courses/${idOf('course', '9A MAT')}/quizzes`;
  const { id } = await teacher.post(quizzes, { title: 'Ten minutes' });
  const question = { kind: 'SHORT_ANSWER', prompt: 'Half of nine', acceptedAnswers: ['4.5'] };
  await teacher.post(`/learning/quizzes/${id}/questions`, question);
  const page = await open({ as: 'teacher', at: `/learning/quizzes/${id}` });
  // Once the quiz is published, "Close it" stands where "Publish it" was, so the same spot now
  // holds the next step.
  const tapAt = await fingerOn(button(page, 'Publish it'));
  await tapAt(1000);
  // Waits for the new button to be ready, so that the second tap meets one that could react.
  await expect(button(page, 'Close it')).toBeEnabled();
  await tapAt(1700);
  await aSecondLater(page);
  await expect(page.getByText('Close this quiz?')).toBeHidden();
  expect(await teacher.get(`/learning/quizzes/${id}`)).toMatchObject({ status: 'PUBLISHED' });

  // 2800 lies 1100 after the last tap, where 700 was too soon. The same spot now brings up the
  // question, which shows that the earlier tap did hit the button and was passed over.
  await tapAt(2800);
  await inQuestion(page, 'Close it').click();
  await expect(button(page, 'Close it')).toBeHidden();
  expect(await teacher.get(`/learning/quizzes/${id}`)).toMatchObject({ status: 'CLOSED' });
});

test('an impatient finger does not take a step back that has just come, though the rest is still being read', async ({
  open,
}) => {
  const page = await open({ as: 'teacher', at: '/learning' });
  await page.getByText('Mathematics · 9A').click();
  const tapAt = await fingerOn(button(page, 'Mark covered').first());
  const undo = button(page, 'Undo covered');
  // Two topics are covered at the start; the test waits for them so that the later count of 3
  // means one more.
  await expect(undo).toHaveCount(2);
  // A handler that does nothing leaves the request hanging for good, so the list of courses stays
  // unread. The pattern ends at the path or its query and leaves the calls for a single course to
  // the next line.
  await page.route(/\/learning\/courses(\?|$)/, () => {});
  const showIt = await holdBack(page, /\/learning\/courses\/[^/]+$/);
  // However slow this computer is, the finger comes down again as soon as the page shows what it did.
  await page.clock.pauseAt('2026-11-24T09:30:00+03:00');
  await tapAt(1000);
  await expect(page.getByText('Marked as covered')).toBeVisible();
  await page.clock.runFor(1500);
  // The page's time has moved on by a second and a half before the course arrives, so the third
  // "Undo covered" is brand new although the tap is not.
  await showIt();
  await expectDrawn(undo, 3);
  // By its number this tap comes 8000 after the first, and yet it must do nothing: what counts is
  // how long the button has stood there, not only how long ago the finger came down.
  await tapAt(9000);
  await page.clock.resume();
  await aSecondLater(page);
  await expect(undo).toHaveCount(3);
});

test('the second tap of a finger does not answer the question that the first has brought', async ({
  open,
}) => {
  const page = await open({ as: 'teacher', at: `/learning/${idOf('course', '9A MAT')}` });
  // So high that the "yes" lies over the button.
  await page.setViewportSize({ width: 412, height: 571 });
  await button(page, /^Homework/).tap();
  // Measured before the first tap, because afterwards something else lies in this place. The box
  // is null for a control that is not visible, and the test would fail right here.
  const { x, y, width } = (await button(page, 'Close').first().boundingBox())!;
  // Taps on a point of the screen instead of a control, so each tap hits whatever is uppermost
  // there: first the button, then the "yes" of the question.
  const tap = () => page.touchscreen.tap(x + width / 3, y + 36);
  // However slow this computer is, the second tap follows at once.
  await page.clock.pauseAt('2026-11-24T09:30:00+03:00');
  await tap();
  await expect(inQuestion(page, 'Close it')).toBeVisible();
  await tap();
  await expect(page.getByRole('alertdialog')).toBeVisible();
  await page.clock.resume();
  await aSecondLater(page);
  // The same point once more after a pause, and now it is taken as the answer. That shows the
  // second tap did lie on the "yes".
  await tap();
  await expect(page.getByText('The class has been told.')).toBeVisible();
});

test('the second tap on the answer to a question does not begin what lies below it', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: `/learning/${idOf('course', '9A MAT')}` });
  await page.setViewportSize({ width: 412, height: 1000 });
  await button(page, /^Homework/).tap();
  const middle = async (control: Locator) => {
    const { x, y, width, height } = (await control.boundingBox())!;
    return { x: x + width / 2, y: y + height / 2 };
  };
  // Taken while no question covers the page; this is the spot on which the answer has to come to
  // lie.
  const setIt = await middle(button(page, 'Set it'));
  await button(page, 'Close').first().tap();
  // The question is opened once only to measure it, then dismissed. Being centred, it moves by
  // half of what the height grows: with "Set it" at 700 and the "yes" at 560, a height of 1000 + 2
  // × 140 = 1280 brings the "yes" down to 700.
  const yes = await middle(inQuestion(page, 'Close it'));
  await page.keyboard.press('Escape');
  // The question stands in the middle, whose height decides what lies below.
  await page.setViewportSize({ width: 412, height: Math.round(1000 + 2 * (setIt.y - yes.y)) });

  await aSecondLater(page);
  await button(page, 'Close').first().tap();
  await expect(inQuestion(page, 'Close it')).toBeVisible();
  // `pauseAt` can only go forwards, so the page's time must still be before this moment. From here
  // no time passes for the page between the two taps.
  await page.clock.pauseAt('2026-11-24T09:30:00+03:00');
  const tapOnBoth = () => page.touchscreen.tap(setIt.x - 12, setIt.y);
  await tapOnBoth();
  await expect(page.getByRole('alertdialog')).toBeHidden();
  // The question has gone, so this tap falls on "Set it" below.
  await tapOnBoth();
  await page.clock.resume();
  await expect(page.getByText('The class has been told.')).toBeVisible();
  await aSecondLater(page);
  const teacher = await school.as('teacher');
  const { assignments } = await teacher.get(`/learning/courses/${idOf('course', '9A MAT')}`);
  // The first is closed by the "yes". The last is still a draft, which it would not be had the
  // second tap set it.
  expect(assignments.map(({ status }: { status: string }) => status)).toEqual([
    'CLOSED',
    'PUBLISHED',
    'DRAFT',
  ]);
});

test('the second tap of a finger closes neither the sheet that the first has opened nor a new password', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'registrar', at: `/students/${school.records.pupils[460].id}` });
  const move = await fingerOn(button(page, 'Move class'));
  await move(1000);
  await expect(button(page, 'Move them')).toBeVisible();
  // With the sheet open, this spot lies outside it, where a tap closes the sheet. The one at 3000
  // does just that, so the spot is the right one and only the haste is refused.
  await move(1700);
  await aSecondLater(page);
  await expect(button(page, 'Move them')).toBeVisible();
  await move(3000);
  await expect(button(page, 'Move them')).toBeHidden();

  await button(page, 'New password').tap();
  await page.getByRole('switch', { name: 'I have checked who this is' }).tap();
  const issue = await fingerOn(button(page, 'Issue a password'));
  // However slow this computer is, nobody has read the password when the finger comes down again.
  await page.clock.pauseAt('2026-11-24T09:30:00+03:00');
  await issue(5000);
  const password = page.getByText('Write this down now');
  await expect(password).toBeVisible();
  await issue(5700);
  // With the clock paused, only `runFor` lets the page's time pass. The tap at 5700 found none
  // gone; after these 600 the one at 6300 may close the password.
  await page.clock.runFor(600);
  await expect(password).toBeVisible();
  await issue(6300);
  await page.clock.resume();
  await expect(password).toBeHidden();
});

/** Somebody at the clinic who records visits of one pupil, and how many more of them the school holds by then. */
async function atTheClinic({ open, school }: Pick<Journey, 'open' | 'school'>) {
  const page = await open({ as: 'nurse', at: '/wellbeing/health' });
  // Asks the school itself, since the list on the page may lag behind or be cut off by the very
  // line that a test breaks.
  const visits = async () => (await (await school.as('nurse')).get('/wellbeing/health/visits')).items.length;
  // Taken before anything is recorded, so that the visits already there do not matter: with 40 at
  // first and 41 later, `added` gives 1.
  const before = await visits();
  const complaint = page.getByLabel('What they came in with');
  return {
    page,
    complaint,
    // Opens a new form each time. A test that corrects what stands in an open form fills
    // `complaint` directly.
    fillIn: async (words: string) => {
      await button(page, 'Record a visit').click();
      await page.getByLabel('Name or student number').fill('SEL-0461');
      await complaint.fill(words);
    },
    record: () => button(page, 'Record it').click(),
    added: async () => (await visits()) - before,
  };
}

test('what is corrected after a lost answer is not told as done while the school holds the first words', async ({
  open,
  school,
}) => {
  const { page, complaint, fillIn, record, added } = await atTheClinic({ open, school });
  await fillIn('Gave 250 mg');
  // The star at the end also catches the list when it is asked for with a query, so the page can
  // neither hear the answer nor look it up.
  const mendLine = await breakLine(page, '**/wellbeing/health/visits*');
  await record();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();

  await complaint.fill('Gave 500 mg');
  await record();
  // The school holds 250 mg while the form says 500. A plain "Recorded." would leave the nurse
  // believing in the correction, so she is told that the first words stand.
  await expect(page.getByText('The school has this already, as it was first sent')).toBeVisible();
  expect(await added()).toBe(1);
});

test('what is filled in again in a new form after a lost answer is recorded once', async ({
  open,
  school,
}) => {
  const { page, fillIn, record, added } = await atTheClinic({ open, school });
  await fillIn('Headache');
  const mendLine = await breakLine(page, '**/wellbeing/health/visits*');
  await record();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  // It is in the list by now, but below the form.
  await page.clock.runFor(10_000);
  // Attached is enough, because the open form may cover the entry.
  await expect(page.getByText(/ · Headache$/)).toBeAttached();
  await button(page, 'Close').last().click();
  // Same pupil and same words, but nothing of the old form is left; the page has to remember the
  // unanswered attempt beyond the form it came from.
  await fillIn('Headache');
  await record();
  await expect(page.getByText('The school has this already, as it was first sent')).toBeVisible();
  expect(await added()).toBe(1);

  // Whoever has been told means another one.
  await fillIn('Headache');
  await record();
  await expect(page.getByText('Recorded.')).toBeVisible();
  expect(await added()).toBe(2);
});

test('the noon dose is recorded, though the answer to the morning’s was lost', async ({ open, school }) => {
  const { page, fillIn, record, added } = await atTheClinic({ open, school });
  await fillIn('Two drops');
  const mendLine = await breakLine(page, '**/wellbeing/health/visits*');
  await record();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await button(page, 'Close').last().click();
  await page.clock.fastForward('03:00:00');

  // Filled in while the line is still broken, so the page cannot yet know that the morning's visit
  // arrived. It finds out at the press, tells so, and records only at the next one.
  await fillIn('Two drops');
  await mendLine();
  await record();
  await expect(page.getByText('What you sent before has arrived after all.')).toBeVisible();
  await aSecondLater(page);
  await record();
  await expect(page.getByText('Recorded.')).toBeVisible();
  // After three hours the same words mean a second dose, not a repetition, so both must be held.
  expect(await added()).toBe(2);
});

test('a form that hears nothing for a quarter of an hour is still about one article', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'cms.editor', at: '/website/news' });
  await button(page, 'Write an article').click();
  await page.getByLabel('Headline').fill('Open day');
  await page.getByRole('textbox', { name: 'The article' }).fill('On Friday.');
  const mendLine = await breakLine(page, '**/cms/posts*');
  await button(page, 'Save').click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  // Two parts are minutes and seconds: a quarter of an hour, not fifteen hours.
  await page.clock.fastForward('15:00');
  await page.getByRole('textbox', { name: 'The article' }).fill('On Monday.');
  await button(page, 'Save').click();
  await expect(page.getByText('Written')).toBeVisible();
  const { items } = await (await school.as('cms.editor')).get('/cms/posts');
  // The text was changed between the two saves, so only the form itself ties them together; one
  // article must come out of both.
  expect(items.filter(({ title }: { title: string }) => title === 'Open day')).toHaveLength(1);
});

test('what a new form says in other words after a lost answer waits until somebody has looked', async ({
  open,
  school,
}) => {
  const { page, complaint, fillIn, record, added } = await atTheClinic({ open, school });
  await fillIn('Headache');
  const mendLine = await breakLine(page, '**/wellbeing/health/visits*');
  await record();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await button(page, 'Close').last().click();
  await fillIn('Earache');
  await record();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  await record();
  // By itself as the title: "Not recorded" above it would deny it.
  await expect(page.getByText('What you sent before has arrived after all.', { exact: true })).toBeVisible();
  await expect(complaint).toHaveValue('Earache');
  // Record was pressed three times and just one visit is there, the headache. The earache was not
  // sent while the fate of the first was open, and its words still stand in the form.
  expect(await added()).toBe(1);
  await aSecondLater(page);
  await record();
  await expect(page.getByText('Recorded.')).toBeVisible();
  expect(await added()).toBe(2);
});

test('what a colleague recorded while the page stood open does not pass for what never arrived', async ({
  open,
  school,
}) => {
  const { page, fillIn, record } = await atTheClinic({ open, school });
  // The list has been read before the colleague adds to it, so the page does not know of the new
  // entry.
  await expect(page.getByText('Her inhaler before sports')).toBeVisible();
  const visit = { studentId: school.records.pupils[460].id, complaint: 'Headache' };
  await (await school.as('nurse')).post('/wellbeing/health/visits', visit);
  await page.clock.fastForward('03:00:00');
  await fillIn(visit.complaint);
  // The nurse's own call never arrives, while an entry with the same words does exist. Taking that
  // one for hers would tell her that a lost visit was recorded.
  await page.route('**/wellbeing/health/visits', loseCall);
  await record();
  await expect(page.getByText('Not recorded')).toBeVisible();
});

test('a line that keeps silent holds nobody in a form for minutes before anything is sent', async ({
  open,
  school,
}) => {
  const { page, complaint, fillIn, record } = await atTheClinic({ open, school });
  await expect(page.getByText('Her inhaler before sports')).toBeVisible();
  await page.clock.fastForward('03:00:00');
  await page.route('**/wellbeing/health/visits*', () => {});
  await fillIn('Headache');
  await record();
  // 61 seconds have to cover everything from the press to the notice; one long wait after another
  // would still be running.
  await page.clock.runFor('01:01');
  await expect(page.getByText('Not recorded')).toBeVisible();
  await button(page, 'Close').last().click();
  await expect(complaint).toBeHidden();
});

test('before a change a silent line is asked once, and what a colleague did meanwhile is still told afterwards', async ({
  open,
  school,
}) => {
  const office = await school.as('school.admin');
  const { id, name } = (await office.get('/branches')).items[0];
  const page = await open({ as: 'school.admin', at: '/academic/campuses' });
  await page.getByRole('button', { name: new RegExp(`^${name}`) }).click();
  await page.getByLabel('City').fill('Adama');
  // Holds only what the page asks. The colleague's call further down does not pass through the
  // browser and goes through.
  await page.route('**/branches*', () => {});
  const save = button(page, 'Save changes');
  await save.click();
  await expect(save).toBeDisabled();
  await office.patch(`/branches/${id}`, { city: 'Jimma' });
  // One wait on the silent line fits into 61 seconds; were the question put again, the button
  // would still be locked.
  await page.clock.runFor('01:01');
  await expect(save).toBeEnabled();
  await page.unroute('**/branches*');
  await page.clock.runFor('02:10');
  await save.click();
  // The page could not read the branch before its change, and still it may not write over the
  // colleague's city unannounced once the line is back.
  await expect(page.getByText('Somebody else has changed this meanwhile.')).toBeVisible();
});

test('nobody closes a form that is being saved, unless no answer comes for long', async ({
  open,
  school,
}) => {
  const { page, complaint, fillIn, record, added } = await atTheClinic({ open, school });
  await fillIn('Headache');
  const answer = await holdBack(page, '**/wellbeing/health/visits');
  // The route added last is asked first. It lets readings pass and hands the rest to the hold, so
  // that only the recording is kept waiting and not the list.
  await page.route('**/wellbeing/health/visits', route =>
    route.request().method() === 'GET' ? route.continue() : route.fallback(),
  );
  await record();
  const close = button(page, 'Close').last();
  await expect(close).toBeDisabled();
  await page.keyboard.press('Escape');
  await expect(complaint).toBeVisible();

  // After fifteen seconds without an answer the form can be left, though only through a question,
  // because the visit may still arrive.
  await page.clock.runFor(15_000);
  await expect(close).toBeEnabled();
  await page.keyboard.press('Escape');
  await inQuestion(page, 'Leave').click();
  await expect(complaint).toBeHidden();
  // Filled in again, it waits for what is still under way.
  await fillIn('Headache');
  await record();
  await page.clock.runFor(1000);
  // Released only now, with the second attempt already pressed: that one has to wait for the first
  // and then find it at the school, instead of adding a twin.
  await answer();
  await expect(page.getByText('The school has this already, as it was first sent')).toBeVisible();
  expect(await added()).toBe(1);
});
