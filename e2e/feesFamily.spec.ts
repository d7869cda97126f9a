/*
 * Takes a parent through paying school fees with a slip, from choosing the month to the claim that
 * waits at the school. `claimTahsas` fills in a claim up to the last press, and `send` does the
 * press and answers the question after it; most tests then differ in where the line breaks between
 * the two ends. They check that a claim and its file arrive once, that corrections after a lost
 * answer are not passed off as accepted, and that the file is kept or removed as the school
 * decides. Order matters throughout: routes and waits must stand before the press they are meant
 * to catch.
 */
import type { Page } from '@playwright/test';
import {
  breakLine,
  button,
  chooseFiles,
  expect,
  holdBack,
  inQuestion,
  type Journey,
  loseAnswer,
  loseCall,
  test,
} from './journey';

/**
 * The text becomes the content of the file. A text with an amount, a number and a date fills in
 * the form, as the first test shows; one such as "blurred" leaves the family to type them.
 */
async function attach(page: Page, text: string) {
  await chooseFiles(button(page, 'Choose a file'), { 'slip.jpg': text });
}

/** A family that is about to tell the school of one month, with a slip that no machine can read. */
async function claimTahsas({ open, school }: Pick<Journey, 'open' | 'school'>, transaction: string) {
  const { children } = await (await school.as('parent')).get('/portal/children');
  const page = await open({ as: 'parent', at: `/fees/pay?student=${children[1].id}` });
  await button(page, /^Another bank/).tap();
  await button(page, /^Tahsas/).tap();
  await page.getByLabel('Transaction number').fill(transaction);
  await attach(page, 'blurred');
  return page;
}

async function send(page: Page) {
  // The button and the answer in the question bear the same words, so the second press is looked
  // for inside the question.
  await button(page, 'Send for approval').tap();
  await inQuestion(page, 'Send for approval').click();
}

test('a mother pays a month with her slip; the bank’s message confirms it at once', async ({
  open,
  school,
}) => {
  const parent = await school.as('parent');
  const { children } = await parent.get('/portal/children');
  const page = await open({ as: 'parent', at: `/fees/pay?student=${children[1].id}` });
  await button(page, 'Confirm payment').tap();
  await expect(page.getByText('Choose the period you are paying for.')).toBeVisible();
  await button(page, /^Tahsas/).tap();
  const day = page.getByLabel('Date you paid');
  // 23 November, as the calendar on her wall has it.
  await day.fill('2019-03-14');
  // The 14th day of the third month of 2019 in the Ethiopian calendar is 23 November 2026. Taken
  // as a Gregorian date it lies years back, and the page has to object before it is sent.
  await expect(page.getByText(/^That is more than five years ago/)).toBeVisible();
  // The slip of another child's month goes, and its number and day with it.
  await day.fill('2026-11-22');
  await attach(page, 'ETB 1,900.00 Transaction FT26329OTHER Date 2026-11-20');
  await expect(page.getByLabel('Transaction number')).toHaveValue('FT26329OTHER');
  await button(page, 'Remove slip.jpg').tap();
  await expect(page.getByLabel('Transaction number')).toHaveValue('');
  // The slip said the 20th. With the slip gone the day returns to the 22nd, which was typed before
  // it.
  await expect(day).toHaveValue('2026-11-22');
  await attach(page, 'ETB 2,450.00 Transaction FT26329SELAM Date 2026-11-23');
  await expect(page.getByLabel('Transaction number')).toHaveValue('FT26329SELAM');
  await expect(day).toHaveValue('2026-11-23');
  await expect(page.getByText(/^Read from the slip: ETB 2,450.00/)).toBeVisible();
  await button(page, 'Confirm payment').tap();
  await expect(page.getByText('Tahsas · ETB 2,450.00')).toBeVisible();
  await inQuestion(page, 'Confirm payment').click();
  await expect(page.getByText('Payment confirmed')).toBeVisible();
  const { totals } = await parent.get(`/finance/students/${children[1].id}/periods`);
  // One month of 2,450.00 was settled and another of the same amount is still open. Nothing is
  // pending, because the bank's message confirmed the payment without anybody at the school
  // checking it.
  expect(totals).toEqual({ unpaid: '2450.00', pending: '0.00' });
});

test('a slip stays with a claim whose answer was lost, and goes when the school refuses', async ({
  open,
  school,
}) => {
  const parent = await school.as('parent');
  const { children } = await parent.get('/portal/children');
  const page = await open({ as: 'parent', at: `/fees/pay?student=${children[1].id}` });
  const removed: string[] = [];
  // Listens from before the first attachment, so that no removal of a file is missed.
  page.on('request', request => void (request.method() === 'DELETE' && removed.push(request.url())));

  await button(page, /^Another bank/).tap();
  await button(page, /^Tahsas/).tap();
  // The school knows this number already, which makes the first claim fail after its slip has been
  // attached.
  await page.getByLabel('Transaction number').fill('FT26328K7Q2');
  await button(page, 'Send for approval').tap();
  await expect(page.getByText('Attach a photo or scan of the receipt.')).toBeVisible();
  await attach(page, 'blurred');
  await send(page);
  await expect(page.getByText('This transaction number has been sent to the school already.')).toBeVisible();
  // The refused claim leaves its file without a use, so it is removed, and only once.
  await expect.poll(() => removed.length).toBe(1);

  await page.getByLabel('Transaction number').fill('FT26329NEW01');
  await page.route('**/payments/receipts', loseAnswer);
  await send(page);
  await expect(page.getByText('Receipt sent')).toBeVisible();
  // Still the one removal from before. Had the page taken the lost answer for a refusal, it would
  // have deleted a slip that the school now needs.
  expect(removed).toHaveLength(1);
  const { pending } = await (await school.as('finance.officer')).get('/finance/payments/queue/verification');
  // The newest claim stands last in the queue.
  const { receiptFileId, reference } = pending.at(-1);
  expect(reference).toBe('FT26329NEW01');
  expect(await parent.get(`/files/${receiptFileId}`)).toMatchObject({ name: 'slip.jpg' });
});

test('a slip travels once, though the line breaks before the payment has arrived', async ({
  open,
  school,
}) => {
  const page = await claimTahsas({ open, school }, 'FT26329WEAK1');
  const sent: string[] = [];
  page.on('request', request => {
    const { pathname } = new URL(request.url());
    // Leaves out OPTIONS, which a browser may send ahead of a call to another origin and which
    // carries no file.
    if (/\/files/.test(pathname) && request.method() !== 'OPTIONS') sent.push(request.method());
  });
  await page.route('**/payments/receipts', loseCall);
  await send(page);
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();
  await page.unroute('**/payments/receipts');
  await send(page);
  await expect(page.getByText('Receipt sent')).toBeVisible();
  // One POST for two attempts: the second claim uses the file that is already there. The list
  // would also show a DELETE in between.
  expect(sent).toEqual(['POST']);
});

test.describe('who changes the months after a dead line', () => {
  const tapTirAndSend = async (page: Page, mendLine: () => Promise<unknown>) => {
    await expect(page.getByText('Can’t reach the school.')).toBeVisible();
    // A tap turns the month over: where it was not ticked it joins the claim, and where it was
    // ticked it leaves it. Both tests below use this.
    await button(page, /^Tir/).tap();
    // The press comes before the page has read by itself what became of the first attempt.
    const read = await holdBack(page, '**/periods');
    await mendLine();
    // Listening starts before the press. The periods are let through only after this answer, so
    // the page learns the outcome from the school's reply to the claim and not from a reading.
    const answer = page.waitForResponse('**/payments/receipts');
    await send(page);
    await answer;
    await read();
  };

  test('and asks for one more is not told that it was sent', async ({ open, school }) => {
    const page = await claimTahsas({ open, school }, 'FT26329FIRST');
    const mendLine = await breakLine(page, '**/finance/**');
    await send(page);
    await tapTirAndSend(page, mendLine);
    await expect(
      page.getByText('This transaction number has been sent to the school already.'),
    ).toBeVisible();
    // Tahsas is gone because the first claim arrived and holds it, while Tir was not part of it
    // and can still be paid. Saying that the receipt was sent would leave the family believing
    // that both months are dealt with.
    await expect(button(page, /^Tahsas/)).toBeHidden();
    await expect(button(page, /^Tir/)).toBeVisible();
    await expect(page.getByText('Receipt sent')).toBeHidden();
  });

  test('and leaves one out hears that both have arrived', async ({ open, school }) => {
    const page = await claimTahsas({ open, school }, 'FT26329FIRST');
    // Both months go out with the first claim; the tap in the helper then takes Tir off again, so
    // the second one asks for Tahsas alone.
    await button(page, /^Tir/).tap();
    const mendLine = await breakLine(page, '**/finance/**');
    await send(page);
    await tapTirAndSend(page, mendLine);
    await expect(page.getByText(/^What you sent before has arrived after all\./)).toBeVisible();
  });
});

test('a family hears that the school holds the number which it has put right since', async ({
  open,
  school,
}) => {
  const page = await claimTahsas({ open, school }, 'FT26329WRONG');
  const mendLine = await breakLine(page, '**/finance/**');
  await send(page);
  await expect(page.getByText('Can’t reach the school.')).toBeVisible();
  await page.getByLabel('Transaction number').fill('FT26329RIGHT');
  await button(page, 'Send for approval').tap();
  // The line is mended between the press and the answer to the question, so the corrected number
  // is the first thing to reach the school after the outage.
  await mendLine();
  await inQuestion(page, 'Send for approval').click();
  await expect(page.getByText('The school has this already, as it was first sent')).toBeVisible();
  const { pending } = await (await school.as('finance.officer')).get('/finance/payments/queue/verification');
  // The school keeps the number that came first, and the page may not pretend that the correction
  // was taken.
  expect(pending.at(-1)).toMatchObject({ reference: 'FT26329WRONG' });
});

test('a photograph of a slip is made smaller, and travels alone once the payment is sent', async ({
  open,
  school,
}) => {
  const { children } = await (await school.as('parent')).get('/portal/children');
  const page = await open({ as: 'parent', at: `/fees/pay?student=${children[1].id}` });
  // The picture is drawn in the browser, so no large file has to be kept with the tests. It is
  // handed over as a plain array of numbers, since the result of `evaluate` has to be serialised,
  // and is made into bytes again further down.
  const photo = await page.evaluate(async () => {
    const picture = new OffscreenCanvas(4000, 3000);
    picture.getContext('2d')!.fillRect(0, 0, 4000, 3000);
    const photograph = await picture.convertToBlob({ type: 'image/jpeg' });
    return Array.from(new Uint8Array(await photograph.arrayBuffer()));
  });
  // A handler that never answers keeps the reading of the slip open for as long as the page wants
  // it.
  await page.route('**/insight/read/receipt', () => {});
  // Waits for the reading to be broken off. As the route neither answers nor aborts, it can only
  // fail when the page itself gives it up, which leaves the line to the upload.
  const reading = page.waitForEvent('requestfailed', request => request.url().endsWith('/read/receipt'));
  await button(page, /^Another bank/).tap();
  await button(page, /^Tahsas/).tap();
  await page.getByLabel('Transaction number').fill('FT26329PHOTO');
  await chooseFiles(button(page, 'Choose photos'), { 'slip.jpg': Buffer.from(photo) });
  await expect(page.getByText('Reading the slip…')).toBeVisible();

  const upload = page.waitForRequest(request => request.url().endsWith('/files'));
  await send(page);
  await reading;
  const body = (await upload).postDataBuffer()!;
  // Height and width stand behind the mark of a photograph's frame.
  const frame = body.indexOf(Buffer.from([0xff, 0xc0]));
  // After the two bytes of the mark come two for the length and one for the precision, so the
  // height begins at byte 5 and the width at byte 7. A picture of 4000 by 3000 must arrive as 2000
  // by 1500, halved without being distorted.
  expect([body.readUInt16BE(frame + 7), body.readUInt16BE(frame + 5)]).toEqual([2000, 1500]);
  await expect(page.getByText('Receipt sent')).toBeVisible();
});

test('the bank that a family has named stays when the school’s own banks are read late', async ({
  open,
  page,
  school,
}) => {
  const { children } = await (await school.as('parent')).get('/portal/children');
  // Held from before the page opens, so the family can choose a bank while the school's own banks
  // are still unknown.
  const answer = await holdBack(page, '**/for-families');
  await open({ as: 'parent', at: `/fees/pay?student=${children[1].id}` });
  await button(page, 'Telebirr').tap();
  await button(page, 'Dashen Bank').tap();
  await answer();
  // The late answer may add to the choice but must not replace it: the bank that was named stays,
  // and no account to pay into is put in its place.
  await expect(button(page, /^Another bank/)).toBeVisible();
  await expect(button(page, 'Dashen Bank')).toBeVisible();
  await expect(page.getByText('Pay into')).toBeHidden();
});
