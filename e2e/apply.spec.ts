/*
 * Browser journeys through the six-step application form that a family fills in on a phone, under
 * lost lines, late answers, changes from a second phone and ended office sessions. A begun
 * application is kept in localStorage as an id and a code. Tests read them there to reach the same
 * application directly at the school, as another phone would. Routes decide when an answer
 * arrives, so the order of setting a route, clicking and removing the route is part of what is
 * tested.
 */
import type { Page, Route } from '@playwright/test';
import { trackingCodeOf } from '../demo-school/data/applications';
import type { DemoSchool } from '../demo-school/school';
import {
  answer,
  aSecondLater,
  breakLine,
  button,
  choose,
  chooseFiles,
  expect,
  holdBack,
  inQuestion,
  test,
} from './journey';
import { watchReading } from './settled';

/**
 * Works inside the dialog because the button and the date field share one label. The day is given
 * as year-month-day, the form in which a date input takes its value.
 */
async function pickDay(page: Page, field: string, day: string) {
  await button(page, field).click();
  const calendar = page.getByRole('dialog', { name: field });
  await calendar.getByLabel(field).fill(day);
  await calendar.getByRole('button', { name: 'Done' }).click();
}

/**
 * Fills enough of the first step for it to be saved. The number is typed in its local form with
 * spaces; the school keeps it as +251912345678.
 */
async function aboutTheChild(page: Page) {
  await page.getByLabel('First name').fill('Liya');
  await page.getByLabel("Grandfather's name").fill('Tesfaye');
  await choose(page, 'Gender', 'Female');
  await pickDay(page, 'Date of birth', '2019-02-11');
  await choose(page, 'Applying for', /^Grade 1\b/);
  await page.getByLabel('Your phone number').fill('0912 34 56 78');
}

/**
 * Only clicks and does not wait for the next step, since some tests save into a failure on
 * purpose. The caller has to check where the page stands afterwards.
 */
const save = (page: Page) => button(page, 'Save and continue').click();
/**
 * The expectation retries until the words appear, so it also serves as the wait for a save to
 * finish.
 */
const step = (page: Page, words: string) => expect(page.getByText(words)).toBeVisible();

/**
 * Both parts are needed to reach an application: the id goes into the path, the code into the
 * query.
 */
interface Begun {
  id: string;
  code: string;
}

/** The application that this phone has begun. */
const begun = async (page: Page): Promise<Begun> =>
  JSON.parse((await page.evaluate(() => localStorage.getItem('vorl.application')))!);

/**
 * Waits for step 2 before reading the storage, so the first save has been answered by then. Read
 * earlier, the entry could still be missing and the result would be null.
 */
async function begin(page: Page) {
  await aboutTheChild(page);
  await save(page);
  await step(page, 'Step 2 of 6 — The family');
  return begun(page);
}

const headers = { 'X-School-Slug': 'selam' };
/**
 * The path goes between the id and the query, as in /apply/{id}/submit?code=…, so a caller can add
 * further parameters at the end with &.
 */
const addressOf = (school: DemoSchool, { id, code }: Begun, path = '') =>
  `${school.url}/api/v1/apply/${id}${path}?code=${code}`;

/** What another phone of the family does with it. */
const fromElsewhere = (school: DemoSchool, application: Begun, path: string, body: object) =>
  fetch(addressOf(school, application, path), { method: 'POST', headers, body: JSON.stringify(body) });

/** The school has what is sent, though the phone hears nothing of it. */
async function loseLine(page: Page, send: () => Promise<void>) {
  // The line is mended only after the page has reported the failure. That way the next save or
  // upload is a new attempt and not the end of this one.
  const mendLine = await breakLine(page, '**/apply/**');
  await send();
  await expect(page.getByText(/Can’t reach the school/)).toBeVisible();
  await mendLine();
}

test('a father applies over two days, on a phone that loses its line, and sends the papers', async ({
  open,
  page,
  school,
}) => {
  test.slow();
  await open({ at: '/sign-in' });
  await page.getByRole('link', { name: 'Apply for a place' }).click();
  // A whole web address with a capital letter is accepted for the school whose short name is
  // selam.
  await page.getByLabel('School').fill('https://Selam.example');
  await button(page, 'Start an application').click();
  await aboutTheChild(page);

  // This request is stopped before it reaches the school, unlike those in loseLine. The form has
  // to keep its content, as the second save follows without any typing.
  await page.route('**/apply', route => route.abort());
  await save(page);
  await expect(page.getByText(/Can’t reach the school/)).toBeVisible();
  await page.unroute('**/apply');
  await save(page);
  await step(page, 'Step 2 of 6 — The family');

  // A number that cannot be one is told at its field, and nothing is lost by going back and forth.
  await page.getByLabel('Occupation (optional)').fill('Driver');
  await page.getByLabel('Another number (optional)').fill('12');
  await save(page);
  await expect(page.getByText(/Enter a valid Ethiopian mobile number/)).toHaveCount(2);
  await button(page, 'Back').click();
  await expect(page.getByLabel('First name')).toHaveValue('Liya');
  await save(page);
  await expect(page.getByLabel('Occupation (optional)')).toHaveValue('Driver');
  // The optional number may be left empty but not wrong, so clearing it is enough to let the step
  // through.
  await page.getByLabel('Another number (optional)').fill('');
  await save(page);
  await step(page, 'Step 3 of 6 — Where they are up to');

  // The next day, where the first reading fails: no empty form that would be saved over the old one.
  await page.route('**/apply/*?code=*', route => route.abort());
  await page.reload();
  await expect(page.getByText(/Your tracking code is SEL\d{6}/)).toBeVisible();
  await expect(page.getByLabel('First name')).toBeHidden();
  await page.unroute('**/apply/*?code=*');
  await button(page, 'Try again').click();
  await step(page, 'Step 3 of 6 — Where they are up to');
  await save(page);
  await step(page, 'Step 4 of 6 — Health');
  const conditions = page.getByLabel('Medical conditions (optional)');
  await conditions.fill('Asthma');
  // The school now holds Asthma while the phone believes the save failed. Emptying the field has
  // to be sent as a change, or the old word would stay; the last check of this test expects it to
  // be empty.
  await loseLine(page, () => save(page));
  await conditions.fill('');
  await page.getByLabel('Allergies (optional)').fill('Peanuts');
  await save(page);
  await step(page, 'Step 5 of 6 — Getting here');

  // He has mixed it up with her brother's: what was taken out stays out.
  await button(page, 'Back').click();
  await page.getByLabel('Allergies (optional)').fill('');
  await save(page);
  await step(page, 'Step 5 of 6 — Getting here');
  await page.getByRole('switch', { name: 'The child will need the school bus' }).click();
  await page.getByLabel('Where should the bus collect them?').fill('Megenagna');
  await save(page);
  await step(page, 'Step 6 of 6 — Documents');

  const upload = async () => {
    await chooseFiles(button(page, 'Upload').first(), { 'birth.pdf': '%PDF' });
  };
  // The school gets the paper twice, because the phone hears nothing of the first upload and sends
  // it again.
  await loseLine(page, upload);
  await upload();
  await expect(page.getByText('Uploaded')).toBeVisible();
  await page.getByRole('switch', { name: /^Everything I have entered is accurate/ }).click();
  await button(page, 'Send the application').click();
  await expect(page.getByText('Application number APP-0016')).toBeVisible();

  const office = await school.as('registrar');
  const { items } = await office.get('/admissions/applications?search=Liya');
  expect(items).toMatchObject([
    { studentName: 'Liya Tesfaye', status: 'SUBMITTED', contactPhone: '+251912345678' },
  ]);
  // toMatchObject also compares the length of arrays, so a second copy of the birth certificate
  // would fail here.
  expect(await office.get(`/admissions/applications/${items[0].id}`)).toMatchObject({
    allergies: '',
    medicalConditions: '',
    documents: [{ documentType: 'BIRTH_CERTIFICATE' }],
  });
});

test('a photographed form fills what is empty; after a withdrawal the phone applies for another child', async ({
  open,
  page,
  school,
}) => {
  await open({ at: '/apply/selam' });
  await page.getByLabel('First name').fill('Lia');
  const choosePhoto = async () => {
    await chooseFiles(button(page, 'Choose photos'), { 'form.png': 'form' });
  };
  // The form of a cousin goes with all that is read from it, however late.
  const cousins: Route[] = [];
  // The request is kept without an answer until the test fulfils it. With times set to 1, the
  // second photograph passes this route by.
  await page.route('**/application-form', route => void cousins.push(route), { times: 1 });
  const hasSettled = watchReading(page);
  await choosePhoto();
  await expect.poll(() => cousins.length).toBe(1);
  await choosePhoto();
  // Long enough for the second photograph to be read, were it sent at once.
  await page.waitForTimeout(500);
  const fields = { lastName: 'Girma', placeOfBirth: 'Adama' };
  // A made-up answer needs this header itself, or the browser would keep a response from another
  // origin away from the page.
  await cousins[0].fulfill({ json: { fields }, headers: { 'Access-Control-Allow-Origin': '*' } });
  expect(await hasSettled()).toBe(true);
  // Tesfaye comes from the second photograph. Girma and Adama were in the cousin's late answer and
  // must leave no trace, and the typed Lia is not overwritten.
  await expect(page.getByLabel("Grandfather's name")).toHaveValue('Tesfaye');
  await expect(page.getByLabel('Place of birth (optional)')).toHaveValue('');
  await expect(page.getByLabel('First name')).toHaveValue('Lia');

  // The second page of the same form writes the same in other ways.
  const secondPage = {
    lastName: 'TESFAYE',
    contactPhone: '+251 912 345 678',
    contactEmail: 'girma@selam.example',
  };
  await answer(page, '/insight/read/application-form', { fields: secondPage });
  await choosePhoto();
  // The email field was empty, so it is filled. Waiting for it shows that the reading has arrived,
  // and only then does the unchanged name below mean anything.
  await expect(page.getByLabel('Your email (optional)')).toHaveValue(secondPage.contactEmail);
  await expect(page.getByLabel("Grandfather's name")).toHaveValue('Tesfaye');

  // A photograph that is read only after the step was saved changes nothing in it.
  await page.route('**/application-form', async route => {
    // The reading is held until step 2 is on the screen, so its answer is sure to come after the
    // save.
    await step(page, 'Step 2 of 6 — The family');
    await route.continue();
  });
  const lateReading = page.waitForResponse('**/application-form');
  await choosePhoto();
  await save(page);
  // The answer has to be complete in the browser before going back, or the check would pass before
  // the late reading had a chance to change anything.
  await (await lateReading).finished();
  await button(page, 'Back').click();
  await expect(page.getByLabel('First name')).toHaveValue('Lia');
  await save(page);
  await step(page, 'Step 2 of 6 — The family');

  // What is typed while a slow line takes the step along is not left behind.
  await page.route('**/steps?code=*', async route => {
    // This is typed after the click and before the request goes on, so the save under way does not
    // carry it. The page has to stay on the step and keep the word for the next save.
    await page.getByLabel('Occupation (optional)').fill('Driver');
    await route.continue();
  });
  await save(page);
  await expect(button(page, 'Save and continue')).toBeEnabled();
  await expect(page.getByLabel('Occupation (optional)')).toHaveValue('Driver');
  await page.unroute('**/steps?code=*');
  await save(page);
  await step(page, 'Step 3 of 6 — Where they are up to');

  // Nor is anybody taken along who goes back before the answer comes.
  await page.route('**/steps?code=*', async route => {
    // Back is pressed on step 3 while its save is still waiting; the answer that follows must not
    // move the page forward again.
    await button(page, 'Back').click();
    await route.continue();
  });
  await aSecondLater(page);
  // The application is read again after the save, and that marks the moment when the page has had
  // its answer. Still being on step 2 proves something only from then on.
  const readAgain = page.waitForResponse('**/apply/*?code=*');
  await save(page);
  await readAgain;
  await step(page, 'Step 2 of 6 — The family');
  await page.unroute('**/steps?code=*');

  const application = await begun(page);
  // Sent and withdrawn behind the phone's back; it learns of both when the page is reloaded.
  await fromElsewhere(school, application, '/submit', { acceptTerms: true });
  await fromElsewhere(school, application, '/withdraw', { reason: 'We are moving to Hawassa.' });
  await page.reload();
  await button(page, 'Already applied? Check on an application').click();
  await button(page, 'Start a new application').click();
  // Pages opened earlier stay in the document below the current one, so last() takes the one on
  // top.
  await button(page, 'Apply for another child').last().click();
  await expect(page.getByText('Places this intake')).toBeVisible();
  await expect(page.getByLabel('First name')).toHaveValue('');
  await aboutTheChild(page);
  await save(page);
  await step(page, 'Step 2 of 6 — The family');

  // The page of the first child is still there below, and leads to the second one, whom the phone knows now.
  await page.goBack();
  await page.goBack();
  await button(page, 'Apply for another child').click();
  await step(page, 'Step 2 of 6 — The family');
});

test('a paper that the school asks for is added to the application that was sent, from any phone', async ({
  open,
  page,
  school,
}) => {
  await open({ at: '/apply/selam' });
  const application = await begin(page);
  const { id, code } = application;
  // The other phone sends the application after the first step alone, which spares this test the
  // rest of the form.
  await fromElsewhere(school, application, '/submit', { acceptTerms: true });
  await page.reload();
  await expect(page.getByText('Your application is in')).toBeVisible();
  await button(page, 'Check on this application').click();
  await expect(page.getByText(/^The school has it/)).toBeVisible();

  const office = await school.as('registrar');
  const message = 'Please add the birth certificate.';
  await office.post(`/admissions/applications/${id}/request-information`, { message });
  // The page shows the state it last read, so it has to look again before it can offer to reopen
  // the application.
  await button(page, 'Look it up').click();
  await button(page, 'Reopen the application').click();
  await expect(button(page, 'Upload').last()).toBeVisible();

  // By then the school may take no further applications, and names nobody the papers that it usually wants.
  await answer(page, '/apply/intake', { cycle: null });
  await open({ at: `/apply/selam/track?code=${code}`, stored: { 'vorl.application': '' } });
  await button(page, 'Reopen the application').click();
  await expect(page.getByText('Transfer letter')).toBeVisible();
  await chooseFiles(button(page, 'Upload').first(), { 'birth.pdf': '%PDF' });
  await expect(page.getByText('Uploaded')).toBeVisible();
  await page.getByRole('switch', { name: /^Everything I have entered is accurate/ }).click();
  await button(page, 'Send the application').click();
  await button(page, 'Check on this application').click();
  // It is not enough that the words exist somewhere: they have to be on the visible part of the
  // screen without scrolling.
  await expect(page.getByText(/^The school has it/).last()).toBeInViewport();
});

test('a phone of the family puts nothing old back, and another one sends what only waits to be sent', async ({
  open,
  page,
  school,
}) => {
  await open({ at: '/apply/selam' });
  const application = await begin(page);
  // The other phone changes step 2 after this one has opened it. This phone then saves the same
  // step with an occupation added, and must not put its older relationship and number back.
  await fromElsewhere(school, application, '/steps', {
    step: 2,
    data: { guardianRelationship: 'MOTHER', contactPhone: '0911223344' },
  });
  await page.getByLabel('Occupation (optional)').fill('Driver');
  await save(page);
  await step(page, 'Step 3 of 6 — Where they are up to');
  expect(await (await fetch(addressOf(school, application), { headers })).json()).toMatchObject({
    guardianRelationship: 'MOTHER',
    contactPhone: '+251911223344',
    guardianOccupation: 'Driver',
  });

  for (const type of ['BIRTH_CERTIFICATE', 'REPORT_CARD']) {
    const form = new FormData();
    // No content type is set by hand, because fetch writes the multipart boundary into that header
    // itself.
    form.append('file', new File(['%PDF'], 'paper.pdf'));
    const address = `${addressOf(school, application, '/documents/upload')}&type=${type}`;
    await fetch(address, { method: 'POST', headers, body: form });
  }
  await open({ at: `/apply/selam/track?code=${application.code}`, stored: { 'vorl.application': '' } });
  await button(page, 'Reopen the application').click();
  // Both papers are in, but step 2 is the last one saved, so the other phone goes on at step 3.
  await step(page, 'Step 3 of 6 — Where they are up to');
});

test('the next step is saved as soon as somebody means it, whatever is read behind it meanwhile', async ({
  open,
  page,
}) => {
  await open({ at: '/apply/selam' });
  await begin(page);
  // Starts as a function that does nothing and is replaced inside the route, once there is a
  // reading to let go.
  let read = async () => {};
  await page.route('**/steps?code=*', async route => {
    // The hold is set from within the save, so it catches the reading that follows the save and
    // not an earlier one.
    read = await holdBack(page, '**/apply/*?code=*');
    await route.continue();
  });
  await save(page);
  await step(page, 'Step 3 of 6 — Where they are up to');
  await aSecondLater(page);
  // Set up before the reading is let go, or its answer could pass unnoticed.
  const isRead = page.waitForResponse('**/apply/*?code=*');
  await read();
  await isRead;
  // The page hears of it, too.
  await page.waitForTimeout(200);
  await save(page);
  await step(page, 'Step 4 of 6 — Health');
});

test('a look at the application of one child costs nothing of what is typed about the next', async ({
  open,
  page,
}) => {
  await open({ at: '/apply/selam' });
  await begin(page);
  const father = page.getByLabel("Father's full name (optional)");
  const city = page.getByLabel('City (optional)');
  // This is typed but not saved, so it exists only in the open form while the other child is
  // looked at.
  await father.fill('Tesfaye Alemu');
  await button(page, 'Already applied? Check on an application').click();
  await page.getByLabel('Tracking code').fill(trackingCodeOf(5));
  await button(page, 'Look it up').click();
  await button(page, 'Reopen the application').click();
  // The reopened application is a page of its own, so two steps back lead past the lookup to the
  // first form.
  await expect(page).toHaveURL(/id=/);
  await page.goBack();
  await page.goBack();
  // Another field is typed into before the check, because the next change to the form must not
  // bring back an older state either.
  await city.fill('Adama');
  await expect(father).toHaveValue('Tesfaye Alemu');
});

test('what the office has taken down is gone from the phone when it has signed out', async ({ open }) => {
  test.slow();
  const page = await open({ as: 'registrar', at: '/apply/selam' });
  await begin(page);

  // A phone that can't reach the school as it starts has nobody signed in, and shows the application to nobody.
  await page.route('**/auth/refresh', route => route.abort());
  await page.reload();
  await expect(page.getByText('Places this intake')).toBeVisible();
  await expect(page.getByLabel('First name')).toHaveValue('');
  await page.unroute('**/auth/refresh');
  // With the session restored the application is back at step 2: it had only been hidden, not
  // removed.
  await page.reload();
  await step(page, 'Step 2 of 6 — The family');

  // The address is built from the current page, as the app's server gets a new port each time it
  // starts.
  await page.goto(new URL('/me', page.url()).href);
  await button(page, 'Sign out').click();
  await inQuestion(page, 'Sign out').click();
  await page.getByRole('link', { name: 'Apply for a place' }).click();
  await page.getByLabel('School').fill('selam');
  await button(page, 'Start an application').click();
  await expect(page.getByText('Places this intake')).toBeVisible();
  // Signing out, unlike the failed start above, ends with an empty form on the same phone.
  await expect(page.getByLabel('First name')).toHaveValue('');
});

// One body gives two tests: the application is only looked up, or also opened for editing. The
// flag decides the extra click and what has to be visible afterwards.
for (const isReopened of [false, true]) {
  test(`what the office has ${isReopened ? 'reopened' : 'looked up'} closes with its session, though the page stays`, async ({
    open,
    page,
  }) => {
    const refuse = (route: Route) =>
      route.fulfill({ status: 401, json: {}, headers: { 'Access-Control-Allow-Origin': '*' } });
    // Held before the page opens, because the office page asks for the summary. The refusal can
    // then arrive at a moment of the test's choosing, with the child's data on the screen.
    const endSession = await holdBack(page, '**/admissions/summary*', refuse);
    await open({ as: 'registrar', at: '/admissions' });
    await button(page, 'Intakes').click();
    await button(page, 'Open the form').click();
    await button(page, 'Already applied? Check on an application').click();
    await page.getByLabel('Tracking code').fill(trackingCodeOf(5));
    await button(page, 'Look it up').click();
    const child = page.getByRole('heading', { name: 'Bekele Kebede Yonas' });
    await expect(child).toBeVisible();
    if (isReopened) await button(page, 'Reopen the application').click();
    // With visible set to false this expects the opposite, so the words appear in the reopened
    // form and not in the lookup.
    await expect(page.getByText('Your tracking code is')).toBeVisible({ visible: isReopened });
    // Renewing is refused before the held 401 is let through. The other way round, the page could
    // renew its session and carry on.
    await page.route('**/auth/refresh', refuse);
    await endSession();
    await expect(child).toBeHidden();
    // The code has to leave the address as well, or the reload below would look the child up
    // again.
    await expect(page).not.toHaveURL(/code=/);
    await page.reload();
    await expect(button(page, isReopened ? 'Choose photos' : 'Look it up')).toBeVisible();
    await expect(child).toBeHidden();
  });
}
