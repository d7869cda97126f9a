/*
 * Follows a child onto the roll, by the admission form or from an application, and off it again.
 * Most care goes to what could enrol the wrong child, the same child twice or into the wrong year:
 * lost answers, namesakes, shared telephone numbers and the weeks between two school years. The
 * tests often change the demo school's records directly, and do so before the page reads them.
 * What the app sends or the school keeps is then compared with ids that the test knows.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from '@playwright/test';
import type { School } from '../demo-school/area';
import { applicationsOf } from '../demo-school/data/applications';
import { idOf } from '../demo-school/data/ids';
import { fullName } from '../demo-school/data/people';
import type { DemoSchool } from '../demo-school/school';
import {
  answer,
  aSecondLater,
  breakLine,
  button,
  choose,
  expect,
  hold,
  holdBack,
  inQuestion,
  loseAnswer,
  paperOf,
  test,
} from './journey';

// Long ways through the app, on a computer that may be busy.
test.slow();

test('the registrar admits a child, who stands in the class and in the hands of their mother', async ({
  open,
  page,
  school,
}) => {
  const parent = await school.as('parent');
  // The form is filled with the name and number of a guardian whom the school knows already, so
  // the child should come to that parent and not to a new one.
  const { firstName } = school.records.guardians.find(({ id }) => id === parent.account.personId)!;
  await open({ as: 'registrar', at: '/students' });
  await button(page, 'Admit').click();
  // The label is matched as a part and without regard to capitals, so "Guardian's first name" fits
  // as well. The child's own field comes first.
  await page.getByLabel('First name').first().fill('Liya');
  await page.getByLabel("Grandfather's name").fill('Tesfaye');
  await button(page, 'Date of birth').click();
  const calendar = page.getByRole('dialog', { name: 'Date of birth' });
  await calendar.getByLabel('Date of birth').fill('2019-02-11');
  await calendar.getByRole('button', { name: 'Done' }).click();

  // A class brings its campus with it, and goes when the campus is another.
  await choose(page, 'Year group', 'Grade 1');
  await choose(page, 'Class', /^1B/);
  await expect(button(page, 'Campus')).toHaveText('Piassa campus');
  await choose(page, 'Campus', 'Bole campus');
  await expect(button(page, 'Class')).toHaveText('Place them later');
  await choose(page, 'Class', /^1A/);

  await page.getByLabel("Guardian's first name").fill(firstName);
  // One letter is too short for a name. The refusal must leave the form filled, as only this field
  // is mended before the next press.
  await page.getByLabel('Last name').fill('M');
  // The school keeps the number with its country code, people type it with a zero: +251911223344
  // becomes 0911223344. Both must lead to the same guardian.
  await page.getByLabel('Telephone').fill(parent.account.phone.replace('+251', '0'));
  await page.getByRole('switch', { name: 'Give the student a login now' }).click();
  await button(page, 'Admit').last().click();
  await expect(page.getByText('Not admitted')).toBeVisible();
  await page.getByLabel('Last name').fill('Mulu');
  await button(page, 'Admit').last().click();
  await expect(page.getByText('Liya Tesfaye is on the roll')).toBeVisible();
  await expect(page.getByText(/^Selam-\d{6}$/)).toBeVisible();
  await aSecondLater(page);
  await button(page, 'Done').click();
  await expect(page.getByText('Login issued, not used yet')).toBeVisible();

  // The parent's own view shows that the child was joined to the existing account.
  const { children } = await parent.get('/portal/children');
  expect(children).toContainEqual(
    expect.objectContaining({
      firstName: 'Liya',
      enrollment: expect.objectContaining({ section: { name: '1A' } }),
    }),
  );

  // The fees office knows the newcomer, who has been billed nothing and paid nothing yet.
  const finance = await school.as('finance.officer');
  const { items } = await finance.get('/finance/standing?search=Liya%20Tesfaye');
  expect(items).toContainEqual(expect.objectContaining({ standing: 'NOT_BILLED' }));
});

/** All that the form cannot do without; the year where several are open. */
async function fillAdmission(page: Page, firstName: string, grandfather: string, year?: string) {
  await button(page, 'Admit').click();
  // The field has to be set only where more than one year is open, so callers leave `year` out
  // otherwise.
  if (year) await choose(page, 'Academic year', year);
  await page.getByLabel('First name').first().fill(firstName);
  await page.getByLabel("Grandfather's name").fill(grandfather);
  await button(page, 'Date of birth').click();
  await page.locator('input[type=date]').fill('2019-02-11');
  await button(page, 'Done').click();
  await choose(page, 'Year group', 'Grade 1');
  // With a year given the child is left without a class, and the campus has to be named by hand.
  // Otherwise 1A brings its campus along.
  if (year) await choose(page, 'Campus', 'Bole campus');
  else await choose(page, 'Class', /^1A/);
  await page.getByLabel("Guardian's first name").fill('Sara');
  await page.getByLabel('Last name').fill('Mulu');
  // No guardian of the demo school has this number, so no question about a known family gets in
  // the way. Tests that want the question write another number over it.
  await page.getByLabel('Telephone').fill('0911223344');
}

test.describe('in June', () => {
  // Holds for the tests of this group. The day lies two weeks before the end that `openNextYear`
  // gives to the current year.
  test.use({ now: '2027-06-16T09:20:00+03:00' });

  /** The year that ends in two weeks is current, the next one open. */
  const openNextYear = async (school: DemoSchool) => {
    // Changed in the records themselves, so it must happen before a page is opened. The next year
    // is made through the API, and its id is what the tests look for in the requests.
    school.records.years[0].endsOn = '2027-06-30';
    const office = await school.as('school.admin');
    const next = await office.post('/academic/years', { ethiopianYear: 2020, termStructure: 'SEMESTER' });
    return { office, academicYearId: next.id };
  };

  test('who has a class in the next year moves within that year', async ({ open, page, school }) => {
    const { office, academicYearId } = await openNextYear(school);
    const pupil = school.records.pupils[3];
    // The new classes take grade and campus from the pupil's present class, under the names that
    // the API uses for them.
    const { gradeId: gradeLevelId, campusId: branchId } = school.records.sections.find(
      ({ id }) => id === pupil.sectionId,
    )!;
    // The capacity of 33 marks the classes of the next year: 0/33 in the list tells them from this
    // year's classes of the same name.
    const place = { academicYearId, gradeLevelId, branchId, capacity: 33 };
    const { id } = await office.post('/academic/classes', { ...place, section: 'A' });
    await office.post('/academic/classes', { ...place, section: 'B' });
    pupil.sectionId = id;
    await open({ as: 'registrar', at: `/students/${pupil.id}` });
    await button(page, 'Move class').click();
    await choose(page, 'Move to', /^1B.*0\/33$/s);

    // Who has no class yet waits for one of the year that their record names.
    pupil.sectionId = '';
    // The made-up history names the next year but no class, so the year can be learnt from it
    // alone.
    const waiting = { id: '1', academicYear: '2020 E.C.', ethiopianYear: 2020, gradeLevel: 'Grade 1' };
    await answer(page, `/students/${pupil.id}/history`, { items: [{ ...waiting, status: 'ACTIVE' }] });
    await open({ as: 'registrar', at: `/students/${pupil.id}` });
    await button(page, 'Move class').click();
    // 1A is on offer now, as the pupil no longer sits in it, and it counts 0 again.
    await choose(page, 'Move to', /^1A.*0\/33$/s);
  });

  test('who comes in September joins the year that begins then', async ({ open, page, school }) => {
    const { academicYearId } = await openNextYear(school);
    await open({ as: 'registrar', at: '/students' });
    await fillAdmission(page, 'Liya', 'Tesfaye', '2020 E.C.');
    // Waiting starts before the press and is awaited after it, or a quick request could be gone
    // before anybody listens. The other waits here follow the same order.
    const admitted = page.waitForRequest(request => request.method() === 'POST');
    await button(page, 'Admit').last().click();
    expect((await admitted).postDataJSON()).toMatchObject({ academicYearId });

    await open({ as: 'registrar', at: `/admissions/${idOf('application', 9)}` });
    await button(page, 'Enrol this student').click();
    await expect(button(page, 'Academic year')).toBeVisible();
    // Two years are open, and neither is taken for granted: the button waits for a choice.
    await expect(button(page, 'Enrol')).toBeDisabled();
    await choose(page, 'Academic year', '2020 E.C.');
    const enrolled = page.waitForRequest('**/enrol');
    await button(page, 'Enrol').click();
    expect((await enrolled).postDataJSON()).toMatchObject({ academicYearId });

    await open({ as: 'registrar', at: '/admissions' });
    // Holding the row picks the application, and the button then counts 1.
    await hold(page.getByRole('button', { name: /APP-0008/ }));
    await button(page, 'Enrol 1').click();
    await button(page, 'Joining on').click();
    // 13 September is past 30 June, the end of the current year. The day alone settles the year
    // here: none is chosen, yet the request must carry the next one.
    await page.locator('input[type=date]').fill('2027-09-13');
    await button(page, 'Done').click();
    await expect(page.getByText('2019 E.C. is over by then.')).toBeVisible();
    const allEnrolled = page.waitForRequest('**/applications/enrol');
    await button(page, 'Enrol 1').last().click();
    expect((await allEnrolled).postDataJSON()).toMatchObject({ academicYearId, enrolledOn: '2027-09-13' });
  });
});

test('nobody is given to another family by its telephone number unasked', async ({ open, page, school }) => {
  const neighbour = school.records.guardians[4];
  const question = page.getByRole('alertdialog');
  await open({ as: 'registrar', at: '/students' });
  await fillAdmission(page, 'Liya', 'Tesfaye');
  // Writes over the free number that `fillAdmission` has put in. The name stays Sara Mulu, which
  // is not the neighbour's.
  await page.getByLabel('Telephone').fill(neighbour.phone.replace('+251', '0'));
  await button(page, 'Admit').last().click();
  await expect(question).toContainText(`is the number of ${fullName(neighbour)}`);
  // Going back must keep the form, since only the number is changed before the next press.
  await inQuestion(page, 'Look again').click();
  await page.getByLabel('Telephone').fill('0911223344');
  await button(page, 'Admit').last().click();
  await expect(page.getByText('Liya Tesfaye is on the roll')).toBeVisible();

  // The cast turns off the type check between the two school types. What comes back are the
  // school's own applications, so the loop changes what the pages will read.
  const { applications } = applicationsOf(school as unknown as School);
  for (const { answers } of applications) answers.contactPhone = neighbour.phone;
  await open({ as: 'registrar', at: `/admissions/${idOf('application', 9)}` });
  await button(page, 'Enrol this student').click();
  await button(page, 'Enrol').click();
  await expect(question).toContainText(fullName(neighbour));
  // Nobody was enrolled by this, so the same question can be put once more for several at a time.
  await inQuestion(page, 'Look again').click();

  await open({ as: 'registrar', at: '/admissions' });
  await hold(page.getByRole('button', { name: /APP-0008/ }));
  await button(page, 'Enrol 1').click();
  await button(page, 'Enrol 1').last().click();
  await expect(question).toContainText(fullName(neighbour));
  // Only this answer lets the enrolment go on, with the neighbour as guardian.
  await inQuestion(page, 'Yes, it is').click();
  await expect(page.getByText('1 on the register')).toBeVisible();
});

test('whoever gives up while the telephone number is looked up enrols nobody', async ({ open, page }) => {
  await open({ as: 'registrar', at: `/admissions/${idOf('application', 9)}` });
  await button(page, 'Enrol this student').click();
  // `answer` is here the function that lets the held look-up go, not the helper imported under
  // that name. The look-up comes before the enrolment, so the press below stops in between.
  const answer = await holdBack(page, '**/guardians?*');
  await button(page, 'Enrol').click();
  await expect(button(page, 'Close').last()).toBeDisabled();
  // Runs the page's clock, so no real time is lost. After these 15 seconds Escape leads to a
  // question with a way out, where "Close" was disabled before.
  await page.clock.runFor(15_000);
  await page.keyboard.press('Escape');
  await inQuestion(page, 'Leave').click();
  await expect(button(page, 'Enrol')).toBeHidden();
  // Listens before the look-up is let go. Two seconds without an enrolment end in `false`; a
  // request that did go out would give the request itself and fail the check.
  const hasEnrolled = page.waitForRequest('**/enrol', { timeout: 2000 }).catch(() => false);
  await answer();
  expect(await hasEnrolled).toBe(false);
});

test.describe('in summer', () => {
  // Three weeks after the old year's end on 30 June, and before September.
  test.use({ now: '2027-07-20T09:20:00+03:00' });

  test('newcomers join the year that comes, not the one that has ended', async ({ open, page, school }) => {
    school.records.years[0].endsOn = '2027-06-30';
    await open({ as: 'registrar', at: '/students' });
    await button(page, 'Admit').click();
    // No other year exists yet, so the form can only say that this one is over.
    await expect(page.getByText('2019 E.C. is over', { exact: true })).toBeVisible();

    const office = await school.as('school.admin');
    // The new year is not made the active one, so the form has to find it by its dates.
    const { id: academicYearId } = await office.post('/academic/years', {
      ethiopianYear: 2020,
      termStructure: 'SEMESTER',
      makeActive: false,
    });
    const { gradeId: gradeLevelId, campusId: branchId } = school.records.sections.find(
      ({ name }) => name === '1A',
    )!;
    const place = { academicYearId, gradeLevelId, branchId, section: 'A', capacity: 40 };
    // Gives the new year a 1A of its own, which `fillAdmission` picks and whose id must be in the
    // request.
    const { id: sectionId } = await office.post('/academic/classes', place);
    // The year and the class were made behind the open page.
    await page.reload();
    // No year is passed although there are two: the old one is over, which leaves one to join, and
    // the page names it.
    await fillAdmission(page, 'Liya', 'Tesfaye');
    await expect(page.getByText('Joining 2020 E.C.')).toBeVisible();
    const admitted = page.waitForRequest(request => request.method() === 'POST');
    await button(page, 'Admit').last().click();
    expect((await admitted).postDataJSON()).toMatchObject({ academicYearId, sectionId });

    await open({ as: 'registrar', at: '/admissions' });
    await hold(page.getByRole('button', { name: /APP-0008/ }));
    await button(page, 'Enrol 1').click();
    await expect(page.getByText('Joining 2020 E.C.')).toBeVisible();
    const enrolled = page.waitForRequest('**/applications/enrol');
    await button(page, 'Enrol 1').last().click();
    expect((await enrolled).postDataJSON()).toMatchObject({ academicYearId });
  });
});

test('a child with a common name is on the roll once, though the answer is lost', async ({
  open,
  page,
  school,
}) => {
  const { pupils } = school.records;
  // A hundred others named Liya in the same grade, each with an id of its own. They go in front of
  // the newcomer in the records, so the first Liya found is not the child just admitted.
  const namesakes = Array.from({ length: 100 }, () => ({
    ...pupils[460],
    id: randomUUID(),
    firstName: 'Liya',
    gradeId: school.records.sections.find(({ name }) => name === '1A')!.gradeId,
  }));
  pupils.unshift(...namesakes);
  // Counted after the namesakes are in, so that the one new pupil is the whole difference at the
  // end. A second admission would make it two.
  const before = pupils.length;
  await open({ as: 'registrar', at: '/students' });
  await fillAdmission(page, 'Liya', 'Tesfaye');
  // The pattern ends without a wildcard, so requests with a query, such as a search, still get
  // their answer.
  await page.route('**/api/v1/students', loseAnswer);
  await button(page, 'Admit').last().click();
  await expect(page.getByText('Liya Tesfaye is on the roll')).toBeVisible();
  expect(pupils.length).toBe(before + 1);
});

test('a child whom the school has not heard of is not taken for a namesake, also under a corrected name', async ({
  open,
  page,
  school,
}) => {
  const { firstName, lastName } = school.records.pupils[0];
  await open({ as: 'registrar', at: '/students' });
  // One letter too many. Without the "h" the name is that of a pupil already on the roll.
  await fillAdmission(page, `${firstName}h`, lastName);
  // The braces cover the address both bare and with a query, so neither the admission nor a search
  // for the child gets through.
  const mendLine = await breakLine(page, '**/api/v1/students{,?*}', route => route.abort());
  await button(page, 'Admit').last().click();
  await expect(page.getByText('No answer from the school')).toBeVisible();
  await mendLine();
  // Now searches work and only the admission is cut off. The corrected name finds the older pupil,
  // who must not be taken for the child: nothing was stored, so the app has to say "Not admitted".
  await page.route('**/api/v1/students', route => route.abort());
  await page.getByLabel('First name').first().fill(firstName);
  await button(page, 'Admit').last().click();
  await expect(page.getByText('Not admitted')).toBeVisible();
});

test('a pupil is found by an Amharic name; their papers are printed, and they leave the roll', async ({
  open,
  page,
  school,
}) => {
  const pupil = school.records.pupils[460];
  await open({ as: 'registrar', at: '/students' });
  // The Amharic name alone must lead to one pupil, with no class chosen first.
  await page.getByLabel('Find a pupil in any class').fill(pupil.amharicName);
  await expect(page.getByText('1 found, across every class')).toBeVisible();
  await page.getByRole('button', { name: new RegExp(fullName(pupil)) }).click();
  await expect(page.getByText('Absence request')).toBeVisible();

  const paper = await paperOf(page);
  // The line breaks between the two papers; the next press issues only what is missing, or withdrawn since.
  await page.route('**/api/v1/documents', route =>
    route.request().postDataJSON().kind === 'TRANSFER_LETTER' ? route.abort() : route.fallback(),
  );
  // The academic record is issued and the letter is not. `fallback` hands the other kinds on as if
  // this route were not there.
  await button(page, 'Issue transfer papers').click();
  await expect(page.getByText('Transfer papers not issued')).toBeVisible();
  const registrar = await school.as('registrar');
  const { items: issued } = await registrar.get(`/documents?studentId=${pupil.id}`);
  // The letter never reached the school, so the only paper listed is the record. With it
  // withdrawn, the next press has to issue a new one and not count the old as done.
  await registrar.post(`/documents/${issued[0].id}/revoke`, {}, 'Issued with a wrong name.');
  await aSecondLater(page);
  // Requests without a body give null here, hence the `?.`. The answer shows that the new record
  // is stored.
  const again = page.waitForResponse(
    response => response.request().postDataJSON()?.kind === 'ACADEMIC_RECORD',
  );
  await button(page, 'Issue transfer papers').click();
  await again;
  // The second attempt must be over before the line is mended, or its letter could still get
  // through.
  await expect(button(page, 'Issue transfer papers')).toBeEnabled();
  await page.unroute('**/api/v1/documents');
  await button(page, 'Issue transfer papers').click();
  // The third press adds the letter alone and reports it beside the record from the second press,
  // which is number 0002 because 0001 was withdrawn.
  await expect(page.getByText(/^ACR-2026-0002 and TRF-2026-0001 issued$/)).toBeVisible();
  await expect(page.getByRole('button', { name: /^Letter of Transfer/ })).toBeVisible();
  // A look-up by role passes over hidden elements unless told otherwise.
  await expect(paper.getByRole('heading', { includeHidden: true })).toHaveText('Academic Record');

  await button(page, 'Withdraw a document').click();
  await button(page, /^TRF-2026-0001/).click();
  await page.getByLabel('Reason').fill('The family stays after all.');
  await button(page, 'Withdraw it').click();
  await expect(page.getByText('TRF-2026-0001 withdrawn')).toBeVisible();

  await button(page, 'Withdraw').click();
  await page.getByLabel('Reason').fill('The family has moved to Adama.');
  // The button that opened the form bears the same name; the last one confirms.
  await button(page, 'Withdraw').last().click();
  await expect(page.getByText('The reason has been recorded.')).toBeVisible();
  await expect(button(page, 'Withdraw')).toHaveCount(0);
  const teacher = await school.as('teacher');
  // Read as a teacher, so the pupil is gone from the class list and not just from the registrar's
  // screen.
  const { students } = await teacher.get(`/academic/classes/${pupil.sectionId}/roster`);
  expect(students.map(({ id }: { id: string }) => id)).not.toContain(pupil.id);
});
