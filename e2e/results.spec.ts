/*
 * Follows the results of a class from the teacher's hand-in through approval to publication, and
 * checks what the page says when a call is lost, refused or overtaken by somebody else. The tests
 * prepare and verify the school's side through the API, often with resultsOf, and make the moves
 * on the page, where giveReason fills in and confirms the sheet. Routes that spoil a call stay in
 * force until they are lifted, so their order relative to the presses matters. The counts in the
 * messages depend on one another: what one step moves is missing from the next.
 */
import type { Page } from '@playwright/test';
import type { DemoSchool } from '../demo-school/school';
import { answer, aSecondLater, button, expect, holdBack, inQuestion, loseAnswer, test } from './journey';

/** What the school holds of a class in the present term. */
async function resultsOf(school: DemoSchool, className: string) {
  // The term is the second of the first year, the one the page calls Term 2. A class name that
  // does not exist throws here at once.
  const { sections, years } = school.records;
  const sectionId = sections.find(({ name }) => name === className)!.id;
  const termId = years[0].terms[1].id;
  const principal = await school.as('principal');
  const { items } = await principal.get(`/gradebook/results?sectionId=${sectionId}&termId=${termId}`);
  const subjects: {
    id: string;
    subjectId: string;
    status: string;
    returnNote: string | null;
    subject: { name: string };
  }[] = items.flatMap((card: { subjects: unknown[] }) => card.subjects);
  // There is one card for each pupil, while subjects is the flat list of all their results; a test
  // that filters it sees the whole class at once.
  return { sectionId, termId, cards: items, subjects };
}

/**
 * Works on any sheet with a title, a single text box and a confirming button. That button may have
 * the same label as the one that opened the sheet, so the last match is pressed. Two tests look
 * for this very reason afterwards; whoever changes the words must change them there, too.
 */
async function giveReason(page: Page, title: string, confirm: string) {
  await expect(page.getByRole('heading', { name: title })).toBeVisible();
  await page.getByRole('textbox').fill('Checked with the mark sheets of the class.');
  await button(page, confirm).last().click();
}

/** The school answers, and won't. */
const refuse = (page: Page, address: string, isRefused: (body: any) => boolean = () => true) =>
  page.route(address, route =>
    isRefused(route.request().postDataJSON())
      ? route.fulfill({
          status: 403,
          json: { errorCode: 'FORBIDDEN', message: 'Not for you.' },
          headers: { 'Access-Control-Allow-Origin': '*' },
        })
      : route.continue(),
  );

test('the principal approves a class and publishes it to the families', async ({ open, school }) => {
  const page = await open({ as: 'principal', at: '/results' });
  await expect(page.getByText('1A · Term 2')).toBeVisible();
  await button(page, 'Approve').click();
  await giveReason(page, 'Approve this class’s results', 'Approve');
  // 36 pupils with seven subjects each make 252 results. Publishing below counts report cards
  // instead, which gives 36.
  await expect(page.getByText('Moved 252 results')).toBeVisible();

  await button(page, 'Publish').click();
  await expect(page.getByText(/It cannot be taken back\./)).toBeVisible();
  await giveReason(page, 'Publish these results to families', 'Publish');
  await expect(page.getByText('Published 36 report cards')).toBeVisible();
  await expect(button(page, 'Publish')).toHaveCount(0);
  await page.getByRole('button', { name: /^1 Zahra Mulugeta SEL-0022 · 80\.07% · GPA 3\.06/ }).click();
  await expect(page).toHaveURL(/\/results\/cards\/[\w-]+\?termId=[\w-]+$/);
  const { cards } = await resultsOf(school, '1A');
  // Comparing sets demands that every card is published, and it fails for a class without cards as
  // well, since an empty set is not equal to this one.
  expect(new Set(cards.map(({ status }: any) => status))).toEqual(new Set(['PUBLISHED']));
});

test('a move that somebody else has made already is refused in words', async ({ open, school }) => {
  const page = await open({ as: 'principal', at: '/results' });
  // The sheet is opened first and the class is sent back behind it, so the principal confirms
  // something that is no longer so.
  await button(page, 'Approve').click();
  // What remains after taking out cards and subjects is sectionId and termId, which the call below
  // sends along with its action.
  const { cards: _, subjects: __, ...classAndTerm } = await resultsOf(school, '1A');
  const returned = await fetch(`${school.url}/api/v1/gradebook/results/transition`, {
    method: 'POST',
    headers: {
      Authorization: `Bearer ${(await school.as('vice.principal')).accessToken}`,
      'X-Reason': 'Art%20is%20missing.',
    },
    body: JSON.stringify({ ...classAndTerm, action: 'RETURN' }),
  });
  expect(returned.status).toBe(200);
  await giveReason(page, 'Approve this class’s results', 'Approve');
  // The first confirmation is met with a warning that the results have changed; the second one is
  // told that they have been moved. The reason must outlast both, so nobody has to type it again.
  await expect(page.getByText(/^These results have changed since you read them\./)).toBeVisible();
  await aSecondLater(page);
  await button(page, 'Approve').last().click();
  await expect(page.getByText('Somebody has moved these results already.')).toBeVisible();
  await expect(page.getByRole('textbox')).toHaveValue('Checked with the mark sheets of the class.');
});

test('after a lost answer the page says where the results now stand', async ({ open }) => {
  const page = await open({ as: 'principal', at: '/results' });
  const transition = '**/gradebook/results/transition';
  // From here to the unroute, each move is made at the school while its answer is lost. The page
  // can find out what happened only by reading the results again.
  await page.route(transition, loseAnswer);
  await button(page, 'Approve Afaan Oromoo').click();
  await giveReason(page, 'Approve Afaan Oromoo', 'Approve');
  await expect(page.getByText('Approved 36 Afaan Oromoo results')).toBeVisible();
  await expect(button(page, 'Approve Afaan Oromoo')).toHaveCount(0);
  await expect(page.getByRole('textbox')).toHaveCount(0);

  await button(page, 'Approve').click();
  await giveReason(page, 'Approve this class’s results', 'Approve');
  await expect(button(page, 'Publish')).toBeVisible();
  // The 36 approved above are no longer among those that move: 252 less 36 is 216. "Nothing moved"
  // would be the wrong conclusion from a lost answer.
  await expect(page.getByText('Moved 216 results')).toBeVisible();
  await expect(page.getByText('Nothing moved')).toHaveCount(0);
  await page.unroute(transition);

  // Not even the results can be read: nobody knows.
  await page.route('**/gradebook/results**', route => route.abort());
  // The pattern in force now covers everything that begins with gradebook/results, so the page
  // cannot read its way out as it did above.
  await button(page, 'Publish').click();
  await giveReason(page, 'Publish these results to families', 'Publish');
  await expect(page.getByText('Can’t reach the school.', { exact: false })).toBeVisible();
});

test('single results go back to their teacher, the rest of the subject moves on', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'principal', at: '/results' });
  // The name has to be followed by Coursework, which keeps the pattern off other buttons that
  // mention the same pupil, such as the report cards, whose names begin with the rank.
  const pupil = (name: string) => page.getByRole('button', { name: new RegExp(`^${name} Coursework`) });
  await pupil('Abeba Chala').click();
  await pupil('Amanuel Biruk').click();
  await pupil('Aster Lema').click();
  // The second press takes the tick off again, which leaves two of the three pupils.
  await pupil('Aster Lema').click();
  await expect(button(page, 'Send 2 back')).toBeVisible();

  // Ticks belong to the class they were made in.
  await button(page, '1B').click();
  await expect(page.getByText('1B · Term 2')).toBeVisible();
  // Any number is matched here, so a single tick left over from the other class would be noticed,
  // too.
  await expect(page.getByRole('button', { name: /^Send \d+ back$/ })).toHaveCount(0);
  await button(page, '1A').click();
  await expect(page.getByText('1A · Term 2')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Send \d+ back$/ })).toHaveCount(0);
  await pupil('Abeba Chala').click();
  await pupil('Amanuel Biruk').click();

  // Without a connection the sheet says so and keeps the reason.
  await button(page, 'Send 2 back').click();
  // The connection goes only after the sheet has been opened, so it is the sending that fails. The
  // second press further down gives no new reason and relies on the one still in the box.
  await page.context().setOffline(true);
  await giveReason(page, 'Send 2 back to Yohannes Berhanu Nahom', 'Send back');
  await expect(page.getByText(/Can’t reach the school/)).toBeVisible();
  await page.context().setOffline(false);
  await button(page, 'Send back').last().click();
  await expect(page.getByText('Sent 2 back to Yohannes Berhanu Nahom')).toBeVisible();
  await expect(pupil('Abeba Chala')).toHaveCount(0);
  const returned = (await resultsOf(school, '1A')).subjects.filter(({ returnNote }) => returnNote);
  // An array is matched with its length, so this also proves that exactly two results went back
  // and that the rest of the class has no note.
  expect(returned).toMatchObject(
    Array(2).fill({
      status: 'DRAFT',
      subject: { name: 'Afaan Oromoo' },
      returnNote: 'Checked with the mark sheets of the class.',
    }),
  );

  await button(page, 'Approve Afaan Oromoo').click();
  // 36 pupils less the two sent back.
  await expect(page.getByText(/^34 results move on to be published\./)).toBeVisible();
  await giveReason(page, 'Approve Afaan Oromoo', 'Approve');
  await expect(page.getByText('Approved 34 Afaan Oromoo results')).toBeVisible();
  await expect(
    page.getByText('Afaan Oromoo: 2 sent back, waiting for Yohannes Berhanu Nahom to fix and resubmit.'),
  ).toBeVisible();
});

test('a long list that moves up into sight is drawn without a scroll', async ({ open, page }) => {
  // Turns true when the approval goes out. From then on the results are read as approved in all
  // subjects, though only one was moved, so the whole section above the list disappears.
  let isChecked = false;
  await page.route('**/gradebook/results/transition', route => {
    isChecked = true;
    return route.continue();
  });
  await page.route('**/gradebook/results?*', async route => {
    const response = await route.fetch();
    const { items } = await response.json();
    // Each card is handed out three times, with the number of the copy added to its id and to
    // those of its subjects, so that the list is long and no two entries share an id.
    const again = (copy: number) =>
      items.map((card: any) => ({
        ...card,
        id: `${card.id} ${copy}`,
        subjects: card.subjects.map((subject: any) => ({
          ...subject,
          id: `${subject.id} ${copy}`,
          ...(isChecked && { status: 'APPROVED' }),
        })),
      }));
    await route.fulfill({ response, json: { items: [1, 2, 3].flatMap(again) } });
  });
  await open({ as: 'principal', at: '/results' });
  // A phone leaves the page where it is when something above goes.
  await page.addStyleTag({ content: '* { overflow-anchor: none !important }' });
  await button(page, 'Approve Afaan Oromoo').click();
  await giveReason(page, 'Approve Afaan Oromoo', 'Approve');
  await expect(page.getByText('Check submitted results')).toHaveCount(0);
  // Asks again and again until at least one card has its upper edge inside the window. Nothing
  // here scrolls, so a list that waited for a scroll before drawing would never pass.
  await expect
    .poll(() =>
      page
        .getByRole('button', { name: / GPA / })
        .evaluateAll(cards =>
          cards.map(card => card.getBoundingClientRect().top).some(top => top > 0 && top < innerHeight),
        ),
    )
    .toBe(true);
});

test('a teacher hands up what is complete, without a reason', async ({ open, school }) => {
  const { sectionId, termId } = await resultsOf(school, '9A');
  const teacher = await school.as('teacher');
  // The results are worked out before the score is entered, so the stored one is older than the
  // mark. Only a new computation at the hand-in can bring it in line with the book.
  await teacher.post('/gradebook/compute', { sectionId, termId });
  const { items: lessons } = await teacher.get('/gradebook/teaching');
  const { subjectId } = lessons.find((lesson: any) => lesson.sectionId === sectionId);
  // A function, because the book is read twice: for its assessments and pupils now, and for the
  // percentage after the hand-in.
  const book = () => teacher.get(`/gradebook?sectionId=${sectionId}&subjectId=${subjectId}&termId=${termId}`);
  const { assessments, rows } = await book();
  const { studentId } = rows[0];
  await teacher.post(`/assessment/${assessments[0].id}/scores`, { scores: [{ studentId, score: 0 }] });
  const page = await open({ as: 'teacher', at: '/results' });
  await expect(page.getByText('Mathematics · yours')).toBeVisible();
  await expect(page.getByText('Check submitted results')).toHaveCount(0);
  await expect(page.getByText('Waiting on Mathematics')).toBeVisible();
  // Who has gone on to another page by then is asked all the same.
  const answer = await holdBack(page, '**/gradebook/teaching');
  await button(page, 'Hand up my subjects').click();
  await button(page, 'Term 3').click();
  await expect(page.getByText('Nothing computed yet')).toBeVisible();
  await answer();
  // The page shows Term 3 by now, yet the question must name the term in which the button was
  // pressed.
  await expect(page.getByRole('alertdialog')).toContainText('results in 9A · Term 2?');
  await expect(page.getByRole('alertdialog').getByText(/^Mathematics: Quiz 2, .*Final exam$/m)).toBeVisible();
  await inQuestion(page, 'Hand in').click();
  await expect(page.getByText(/^Moved \d+ results$/)).toBeVisible();
  const { cards, subjects } = await resultsOf(school, '9A');
  const mathematics = subjects.filter(({ subject }) => subject.name === 'Mathematics');
  // What was marked since the results were last worked out counts.
  const result = cards
    .find((card: any) => card.studentId === studentId)
    .subjects.find((subject: any) => subject.subjectId === subjectId);
  expect(result).toMatchObject({
    status: 'SUBMITTED',
    finalPercent: (await book()).rows[0].result.percent,
  });
  const handedUp = mathematics.filter(({ status }) => status === 'SUBMITTED');
  // Some results go up, but not all. A hand-in that took along every mathematics result would fail
  // at the second check.
  expect(handedUp.length).toBeGreaterThan(0);
  expect(handedUp.length).toBeLessThan(mathematics.length);
  // The class still waits for the others, and the button stays.
  await button(page, 'Term 2').click();
  await aSecondLater(page);
  // All that could go up has gone, so a second press is answered with "Nothing moved" and not with
  // an error.
  await button(page, 'Hand up my subjects').click();
  await expect(page.getByText('Nothing moved')).toBeVisible();

  await button(page, 'Term 3').click();
  await expect(page.getByText('Nothing computed yet')).toBeVisible();
  await expect(button(page, 'Hand up my subjects')).toHaveCount(0);
});

test('subjects that are finished go up, whatever holds back the others', async ({ open, school }) => {
  const { sectionId, subjects } = await resultsOf(school, '9A');
  const { accounts, teaching } = school.records;
  const results = subjects.filter(({ subject }) => subject.name === 'Physics');
  const resultIds = results.map(({ id }) => id);
  const [{ subjectId }] = results;
  // Besides mathematics, which is still being marked, the teacher has physics there.
  teaching.find(lesson => lesson.sectionId === sectionId && lesson.subjectId === subjectId)!.staffId =
    accounts.find(({ email }) => email.startsWith('teacher@'))!.personId!;
  // Needed once for each half of the test: the physics results are handed up in the first and must
  // be back with the teacher for the second.
  const giveBack = async () =>
    (await school.as('principal')).post('/gradebook/results/return', { resultIds, note: 'Is it 38, or 83?' });
  await giveBack();
  const page = await open({ as: 'teacher', at: '/results' });
  // An empty list of assessments and an empty scheme leave nothing in physics that could be
  // missing, so the question is about mathematics alone.
  await answer(page, `/gradebook?*subjectId=${subjectId}*`, {
    assessments: [],
    scheme: { components: [] },
  });
  const handUp = button(page, 'Hand up my subjects');
  await handUp.click();
  await expect(page.getByRole('alertdialog')).toContainText('Mathematics: Quiz 2');
  await expect(page.getByRole('alertdialog')).toContainText('Handed in all the same: Physics.');
  // "Not yet" holds back only what the question was about. The 60 physics results go up
  // regardless.
  await inQuestion(page, 'Not yet').click();
  await expect(page.getByText('Moved 60 results')).toBeVisible();

  await giveBack();
  const submit = '**/gradebook/results/submit';
  // Only physics is refused; a call for another subject goes on to the school.
  await refuse(page, submit, body => body.subjectId === subjectId);
  await page.reload();
  await handUp.click();
  await inQuestion(page, 'Hand in').click();
  // Mathematics is confirmed this time and gets through with 52 results, while the refused subject
  // is named together with the school's words.
  await expect(page.getByText('Moved 52 results')).toBeVisible();
  await expect(page.getByText('1 did not: Physics — Not for you.')).toBeVisible();
  await aSecondLater(page);
  await handUp.click();
  // Mathematics has gone up already, so physics is the only one tried, and the refusal is all
  // there is to tell.
  await expect(page.getByText('Nothing moved')).toBeVisible();
  await expect(page.getByText('Not for you.', { exact: true })).toBeVisible();
});

test('a class whose mathematics has no results yet is not approved without a word', async ({ open }) => {
  const page = await open({ as: 'principal', at: '/results' });
  await button(page, '9A').click();
  const lacking = page.getByText('No results yet: Mathematics (60 pupils)');
  await expect(lacking).toHaveCount(1);
  await expect(page.getByText('Every subject is at the same stage.')).toHaveCount(0);
  await button(page, 'Approve').click();
  // The sentence now stands on the page and in the sheet, so whoever approves reads it before
  // giving a reason.
  await expect(lacking).toHaveCount(2);
  await giveReason(page, 'Approve this class’s results', 'Approve');
  await expect(page.getByText(/^Moved \d+ results$/)).toBeVisible();
});

const COMPUTE = '**/gradebook/compute';

/** Somebody submits the class, and the line drops while its drafts are worked out. */
async function submitInVain(page: Page) {
  // The sheet is still open with its reason when this returns. Callers go on by pressing the last
  // Submit, without calling giveReason again.
  await button(page, 'Submit for approval').click();
  await page.route(COMPUTE, route => route.abort());
  await giveReason(page, 'Submit these results', 'Submit');
  await expect(page.getByText(/Can’t reach the school/)).toBeVisible();
  await page.unroute(COMPUTE);
}

test('one result that goes up again takes along nothing that is still being marked', async ({
  open,
  school,
}) => {
  const { subjects } = await resultsOf(school, '9A');
  const { id } = subjects.find(({ subject }) => subject.name === 'English')!;
  const principal = await school.as('principal');
  // Just one English result becomes a draft again, so the count of one below proves that nothing
  // else was taken along.
  await principal.post('/gradebook/results/return', { resultIds: [id], note: 'Is it 38, or 83?' });
  const page = await open({ as: 'school.admin', at: '/results' });
  await button(page, '9A').click();
  await submitInVain(page);
  await button(page, 'Submit').last().click();
  await expect(page.getByText('Moved 1 results')).toBeVisible();
  // Also once the sheet that said it has sunk.
  await expect(page.getByText('No results yet: Mathematics (60 pupils)')).toHaveCount(1);

  // The school works out nothing more in a locked term.
  await principal.post('/gradebook/results/return', { resultIds: [id], note: 'Is it 38, or 83?' });
  // A refusal, unlike the lost call in submitInVain, does not stop the hand-in: the one result
  // still moves.
  await refuse(page, COMPUTE);
  await page.reload();
  await button(page, '9A').click();
  await button(page, 'Submit for approval').click();
  await giveReason(page, 'Submit these results', 'Submit');
  await expect(page.getByText('Moved 1 results')).toBeVisible();
});

test('a lost call holds up no class, and a press that failed takes no credit for what a teacher hands in', async ({
  open,
  school,
}) => {
  const { sectionId, termId, subjects } = await resultsOf(school, '1A');
  const principal = await school.as('principal');
  const sendBack = { sectionId, termId, action: 'RETURN' };
  // The whole class goes back first, which gives the admin something to submit.
  await principal.post('/gradebook/results/transition', sendBack, 'Art is missing.');
  const page = await open({ as: 'school.admin', at: '/results' });
  await submitInVain(page);

  const [{ subjectId }] = subjects;
  const office = await school.as('school.admin');
  // One subject is handed in while the sheet stands open after its failed try. Its 36 results are
  // no longer the admin's to move, so 252 less 36 leaves the 216 below; claiming all 252 would be
  // wrong.
  await office.post('/gradebook/results/submit', { sectionId, termId, subjectId });
  // Only the next computation is lost. In submitInVain all of them are, and the press gets
  // nowhere; this one has to come through.
  await page.route(COMPUTE, route => route.abort(), { times: 1 });
  await button(page, 'Submit').last().click();
  await expect(page.getByText('Moved 216 results')).toBeVisible();
});

test('a class whose readiness the school won’t tell is approved all the same', async ({ open }) => {
  const page = await open({ as: 'principal', at: '/results' });
  await button(page, '9A').click();
  const lacking = page.getByText('No results yet: Mathematics (60 pupils)');
  await expect(lacking).toBeVisible();
  const readiness = '**/gradebook/results/readiness?*';
  // The readiness was read once before it is refused, so the line about mathematics must survive
  // the refusal.
  await refuse(page, readiness);
  await button(page, 'Approve Amharic').click();
  await giveReason(page, 'Approve Amharic', 'Approve');
  await expect(page.getByText('Approved 60 Amharic results')).toBeVisible();
  // What was known stays.
  await expect(lacking).toBeVisible();

  await button(page, '1B').click();
  await button(page, 'Approve Afaan Oromoo').click();
  await giveReason(page, 'Approve Afaan Oromoo', 'Approve');
  await expect(page.getByText(/^Waiting on Amharic, .*$/)).toBeVisible();
  await button(page, 'Approve').click();
  await page.unroute(readiness);
  // A lost call is treated differently from a refusal: here the approval stops and says so. Once
  // the refusal is back in place, the same sheet goes through.
  await page.route(readiness, route => route.abort());
  await giveReason(page, 'Approve this class’s results', 'Approve');
  await expect(page.getByText(/Can’t reach the school/)).toBeVisible();
  await page.unroute(readiness);
  await refuse(page, readiness);
  await button(page, 'Approve').last().click();
  await expect(page.getByText('Moved 216 results')).toBeVisible();
});

test('who may approve but not publish waits for the principal', async ({ open, school }) => {
  const coordinator = school.records.accounts.find(({ email }) => email.startsWith('academic.coordinator@'))!;
  // The overrides grant viewing and approving and name no right to publish. They are set before
  // the page is opened, so it starts with them.
  coordinator.permissionOverrides = { 'gradebook:view': 'FULL', 'gradebook:approve': 'LIMITED' };
  const page = await open({ as: 'academic.coordinator', at: '/results' });
  await expect(button(page, 'Approve')).toBeVisible();
  await expect(page.getByText('Check submitted results')).toHaveCount(0);
  await button(page, '3A').click();
  // This line is awaited first, because the two checks for missing buttons would also pass while
  // the class is still loading.
  await expect(page.getByText('Waiting on the principal to publish')).toBeVisible();
  await expect(button(page, 'Publish')).toHaveCount(0);
  await expect(button(page, 'Send back')).toHaveCount(0);
});
