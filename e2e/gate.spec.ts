/*
 * Takes an attendance system through two browser journeys: registering readers on the gate page,
 * and enrolling and withdrawing one person at the desk. Each test opens a page under a role and
 * then works only through labels, buttons and messages. The first also reads the device list from
 * the school itself, to compare the screen with what is kept. The desk test moves the page's clock
 * forward by hand, so its steps depend on their order.
 */
import { aSecondLater, button, expect, inQuestion, test } from './journey';

test('a reader is registered, calls in and is approved; its key is shown once', async ({ open, school }) => {
  const page = await open({ as: 'school.owner', at: '/attendance/gate' });
  await expect(page.getByText('Back gate has called in and is waiting for you to approve it.')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'What it saw (1)' })).toBeVisible();

  await button(page, 'Register a reader').tap();
  await page.getByLabel('What to call it').fill('Bus gate');
  // A name alone is not enough for this kind of reader; the serial number filled next enables the
  // button.
  await expect(button(page, 'Register it')).toBeDisabled();
  await page.getByLabel('Serial number').fill('CKPG201469999');
  await button(page, 'Register it').tap();
  await expect(page.getByText('Now tell the reader where to call')).toBeVisible();
  await expect(page.getByText('Server address: this computer’s network address')).toBeVisible();
  await aSecondLater(page);
  await button(page, 'I have written it down').tap();

  await button(page, 'Register a reader').tap();
  await page.getByLabel('What to call it').fill('Card post');
  await button(page, 'What kind of reader').tap();
  await button(page, /^Another make/).tap();
  await aSecondLater(page);
  // No serial number is filled in for the other make. It gets a key of 24 characters instead,
  // which the test reads off the sheet to look for it later.
  await button(page, 'Register it').tap();
  await expect(page.getByText('Write this into the reader')).toBeVisible();
  const key = await page
    .getByRole('dialog')
    .last()
    .getByText(/^[\w-]{24}$/)
    .innerText();
  // A touch beside the sheet asks first.
  await page.touchscreen.tap(20, 20);
  await inQuestion(page, 'Cancel').click();
  await expect(page.getByText(key)).toBeVisible();
  await aSecondLater(page);
  await button(page, 'I have written it down').tap();
  await expect(page.getByText(key)).toHaveCount(0);

  await page.getByRole('tab', { name: /^Readers/ }).tap();
  // Only the last four characters of the key are still shown. Either wording will do, as the test
  // does not fix which kind was preselected.
  await expect(
    page
      .getByText(`Fingerprint · key ends ${key.slice(-4)}`)
      .or(page.getByText(`Face · key ends ${key.slice(-4)}`)),
  ).toBeVisible();
  await expect(
    page.getByText('2 readers have called in and are waiting for you to approve them.'),
  ).toBeVisible();
  // The last button has to belong to Bus gate, which the check of approvedAt below confirms.
  await button(page, 'It is ours — approve').last().tap();
  await expect(page.getByText('Everybody already enrolled is on their way to it.')).toBeVisible();
  const { items } = await (await school.as('school.owner')).get('/attendance/biometric/devices');
  expect(items.find(({ name }: any) => name === 'Bus gate').approvedAt).toBeTruthy();
  expect(JSON.stringify(items)).not.toContain(key);
});

test('somebody is enrolled at the desk, followed to the gates, and withdrawn again', async ({ open }) => {
  const page = await open({ as: 'registrar', at: '/attendance/desk' });
  await page.getByPlaceholder('A name, student or employee number').fill('SEL-0461');
  await button(page, /SEL-0461/).tap();
  await page.getByLabel('Face', { exact: true }).click();
  await button(page, 'Start the capture on Desk reader').tap();
  await expect(page.getByText('Ask them to press a finger on it three times.')).toBeVisible();
  // Timers of the page fire only as its clock is run: the first 3.1 seconds bring the captured
  // fingerprint, the next the reader that knows it.
  await page.clock.runFor(3100);
  await expect(page.getByText('Captured: 1 fingerprint.')).toBeVisible();
  await page.clock.runFor(3100);
  await expect(page.getByText('Knows them', { exact: true })).toBeVisible();
  await expect(page.getByText('Known', { exact: true })).toBeVisible();

  // The next in the queue has nothing to withdraw yet.
  const search = page.getByPlaceholder('A name, student or employee number');
  await search.fill('SEL-0462');
  await button(page, /SEL-0462/).tap();
  await expect(page.getByRole('heading', { name: /SEL-0462/ })).toBeVisible();
  // A count of zero also holds on a screen not yet drawn, hence the wait for the heading first.
  await expect(button(page, 'Withdraw this person')).toHaveCount(0);

  await search.fill('SEL-0461');
  await button(page, /SEL-0461/).tap();
  await button(page, 'Withdraw this person').tap();
  await expect(page.getByRole('alertdialog')).toContainText('1001');
  await inQuestion(page, 'Withdraw and delete').click();
  await expect(page.getByText(/every reader has been told to forget reader number 1001/)).toBeVisible();
  await expect(button(page, 'Start the capture on Desk reader')).toBeVisible();
});
