/*
 * Exercises the matching of bank messages to payments from three sides. A school owner saves
 * rules, pairs a phone and turns an account off; a platform operator teaches and retires
 * templates; a finance officer settles a receipt with money that a newly readable message
 * reported. Much depends on timing: saves are held back to see what the page allows meanwhile, and
 * repeated touches check that an impatient finger changes nothing. Where the screen cannot prove a
 * result, it is read back over the API.
 */
import type { Page } from '@playwright/test';
import { DEMO_PASSWORD } from '../demo-school/data/people';
import { aSecondLater, button, expect, fingerOn, holdBack, inQuestion, test } from './journey';

/**
 * Answers the request for proof that meets the first protected save. Later saves in the same test
 * go through without it. The code is typed with a space in the middle, which has to be accepted as
 * the plain six digits.
 */
async function confirmOwner(page: Page) {
  await page.getByLabel('Password').fill(DEMO_PASSWORD);
  await page.getByLabel('Authenticator code').fill('123 456');
  await button(page, 'Confirm').tap();
}

test('the owner proves who they are once, and the refused change is made as it was', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'school.owner', at: '/finance/payment-automation' });
  await expect(page.getByText('Setup · 3 of 4')).toBeVisible();
  await button(page, 'Add').tap();
  await expect(page.getByText('Turn on two-factor sign-in first')).toBeVisible();
  await expect(page).toHaveURL(/settings\/security/);
  // Two-factor sign-in is confirmed over the API, behind the page's back, so the page has to be
  // reloaded below to learn of it.
  await (await school.as('school.owner')).post('/auth/mfa/confirm', { code: '123456' });
  await page.goBack();
  await page.reload();
  await expect(page.getByText('Set up and running')).toBeVisible();

  const tolerance = page.getByLabel('Amount tolerance (birr)');
  await tolerance.fill('12,50');
  await button(page, 'Save rules').tap();
  await confirmOwner(page);
  // Nobody presses Save rules a second time: once the owner is confirmed, the page itself repeats
  // the refused change with the same values.
  await expect(page.getByText('Rules saved')).toBeVisible();
  await expect(button(page, 'Save rules')).toBeHidden();

  const days = page.getByLabel('Oldest transaction accepted (days)');
  // Days are whole numbers, so a fraction turns saving off, whereas the tolerance above takes one.
  await days.fill('12.5');
  await expect(button(page, 'Save rules')).toBeDisabled();
  await days.fill('12');
  await button(page, 'Save rules').tap();
  await expect(button(page, 'Save rules')).toBeHidden();
  await aSecondLater(page);

  // What is put back while it is being saved is saved next.
  const photo = page.getByLabel('Families must still attach a photo');
  await photo.tap();
  const letGo = await holdBack(page, '**/payment-automation/**');
  await button(page, 'Save rules').tap();
  // The box starts clear. The first tap ticks it and that tick is on its way; this tap clears it
  // again. Once the answer is in, the school holds a tick and the page does not, so there is
  // something to save once more.
  await photo.tap();
  await letGo();
  await expect(page.getByText('Rules saved').last()).toBeVisible();
  await expect(photo).not.toBeChecked();
  await aSecondLater(page);
  const letSave = await holdBack(page, '**/payment-automation/**');
  await button(page, 'Save rules').tap();
  // Another setting would not be sent yet, and takes no touch. What is being written stays, whatever is saved.
  const verify = page.getByLabel('Verify receipts from bank SMS');
  // A tap waits until its target can be used. The short timeout turns a switch that takes no touch
  // into a rejection after half a second.
  await expect(verify.tap({ timeout: 500 })).rejects.toThrow();
  // Written while the save is under way, so the answer that comes back with 12.50 must not
  // overwrite it.
  await tolerance.fill('75');
  await letSave();
  await verify.tap();
  await expect(page.getByText('Bank SMS verification is off')).toBeVisible();
  // So it does while the owner looks at the other view.
  await page.getByRole('tab', { name: 'Money received' }).tap();
  await expect(tolerance).toBeHidden();
  await page.getByRole('tab', { name: 'Setup' }).tap();
  await expect(tolerance).toHaveValue('75');
  const { settings } = await (await school.as('school.owner')).get('/finance/payment-automation');
  // The tolerance is still 12.50 because 75 was only typed. The switch for verification, in
  // contrast, took effect without Save rules being pressed.
  expect(settings).toMatchObject({
    ...{ enabled: false, requireReceiptPhoto: false },
    ...{ amountTolerance: '12.50', maxTxAgeDays: 12 },
  });

  await button(page, 'Pair').tap();
  const tapAt = await fingerOn(button(page, /^It’s installed/));
  await tapAt(1000);
  await expect(button(page, 'Show the code')).toBeVisible();
  // Nobody has read yet what the second of two taps would begin.
  await tapAt(1700);
  await aSecondLater(page);
  await expect(button(page, 'Show the code')).toBeVisible();
  // The touch at 3000 counts and leads on to the code, while the one at 1700, close behind the
  // first at 1000, had to be ignored.
  await tapAt(3000);
  await button(page, 'Can’t scan?').tap();
  await expect(page.getByText(`Server: ${school.url}`)).toBeVisible();
  const code = (await page.getByText(/^Code: /).innerText()).slice('Code: '.length);
  // Plays the part of the phone by sending the code itself. Nothing is tapped afterwards, so the
  // page has to notice the pairing on its own.
  await fetch(`${school.url}/api/v1/forwarder/pair`, { method: 'POST', body: JSON.stringify({ code }) });
  await expect(page.getByText('Phone paired')).toBeVisible();
  await button(page, 'Done').tap();
  await expect(button(page, /^Finance office phone/)).toHaveCount(2);
  // The pairing code must not stay readable once its dialog is closed.
  await expect(page.getByText(code)).toHaveCount(0);

  const account = button(page, /^Commercial Bank of Ethiopia/);
  await account.scrollIntoViewIfNeeded();
  const touch = await fingerOn(account);
  // However slow this computer is, an impatient finger comes down as soon as the page shows what the first touch did.
  await page.clock.pauseAt('2026-11-24T09:30:00+03:00');
  await touch(1000);
  await expect(page.getByText('Account turned off')).toBeVisible();
  await touch(9000);
  await page.clock.resume();
  await aSecondLater(page);
  // Had the second touch counted, it would have turned the account on again. The wait before this
  // gives such a change time to show.
  await expect(account).toContainText('Off');
});

test('a rule that is put back as it was holds nobody on the page', async ({ open }) => {
  const page = await open({ as: 'school.owner' });
  // The page is reached through the menu, so that there is somewhere to go back to at the end.
  await page.getByRole('tab', { name: 'Menu' }).tap();
  await button(page, /^Bank SMS verification/).tap();
  const rule = page.getByLabel('Payer’s name must match');
  await rule.tap();
  await expect(button(page, 'Save rules')).toBeVisible();
  await rule.tap();
  // What counts is whether the values differ from the saved ones, not whether something was
  // touched. With no difference left, going back raises no question.
  await expect(button(page, 'Save rules')).toBeHidden();
  await page.goBack();
  await expect(rule).toBeHidden();
});

test('an operator teaches a bank’s message, and the school finds the money that it reported', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'platform.super.admin', at: '/platform/payment-automation' });
  await page.getByRole('tab', { name: 'Not read' }).tap();
  await button(page, /Hiwot Mekonnen/).tap();
  const word = (text: string) => page.getByText(text, { exact: true });
  // This word is tapped before any kind is chosen, so it takes the one selected at the start. For
  // the words that follow, the kind is picked first, and one kind can cover two words, as with the
  // payer.
  await word('2,800.00').tap();
  await page.getByRole('radio', { name: /^Transaction id/ }).tap();
  await word('AWB7K41X').tap();
  await page.getByRole('radio', { name: /^Payer/ }).tap();
  await word('Hiwot').tap();
  await word('Mekonnen').tap();
  await button(page, 'Write the rules and check them').tap();
  await expect(page.getByText('Checked — reads exactly what you marked')).toBeVisible();
  await expect(page.getByText('Every sample reads correctly. It can go live.')).toBeVisible();

  // What is changed after the test has not been tested.
  await button(page, 'Show the patterns').tap();
  const pattern = page.getByLabel('Recognise by');
  // Kept so that exactly the tested pattern can be put back. Only then may the template go live
  // again without another test.
  const tested = await pattern.inputValue();
  await pattern.fill('(?i)withdrawn');
  await expect(page.getByText('does not match this message', { exact: false })).toBeVisible();
  await expect(button(page, 'Make live')).toBeDisabled();
  await pattern.fill(tested);
  // The message's "2,800.00" is read as 2800.00, without the comma.
  await expect(page.getByText('AWB7K41X · 2800.00').first()).toBeVisible();
  await button(page, 'Make live').tap();
  await expect(page.getByText('Template active')).toBeVisible();
  // Messages that could not be read earlier are gone through again with the template that has just
  // gone live.
  await button(page, 'Read them again').tap();
  await expect(page.getByText('2 now understood.')).toBeVisible();

  const officer = await school.as('finance.officer');
  // Counted before the receipt is settled, so that the end of the test can ask for exactly one
  // fewer.
  const { pending } = await officer.get('/finance/payments/queue/verification');
  await open({ as: 'finance.officer', at: '/finance/payment-automation' });
  await button(page, /^ETB 2,800.00/).tap();
  await button(page, 'Receipt waiting for verification').tap();
  await button(page, /same amount/)
    .first()
    .tap();
  await button(page, 'Settle receipt').tap();
  await expect(page.getByText('Receipt settled')).toBeVisible();
  // Waiting for the money to leave the list comes before the API is asked, which could otherwise
  // still answer with the receipt pending.
  await expect(button(page, /^ETB 2,800.00/)).toBeHidden();
  expect((await officer.get('/finance/payments/queue/verification')).pending).toHaveLength(
    pending.length - 1,
  );
});

test('retiring names the template that was opened, not the one that was saved from it', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'platform.super.admin', at: '/platform/payment-automation' });
  await button(page, /^v2 · credit/).tap();
  // Patterns that are hidden are not lost by a slip either.
  const pattern = page.getByLabel('Recognise by');
  const stored = await pattern.inputValue();
  await pattern.fill('(?i)withdrawn');
  await button(page, 'Hide the patterns').tap();
  await button(page, 'Close').last().tap();
  // Closing raises a question because the hidden pattern was changed. Cancel keeps the template
  // open, with the changed text still in it.
  await inQuestion(page, 'Cancel').click();
  await button(page, 'Show the patterns').tap();
  await expect(pattern).toHaveValue('(?i)withdrawn');
  await pattern.fill(stored);
  await button(page, 'Save as new').tap();
  await expect(page.getByText('Saved as a new version')).toBeVisible();
  // The new version exists by now, but version 2 is the one that was opened, and it is the one
  // this has to retire.
  await button(page, 'Retire').tap();
  await expect(page.getByText('Template retired')).toBeVisible();
  const [{ templates }] = await (
    await school.as('platform.super.admin')
  ).get('/platform/payment-automation/institutions');
  // Had Retire followed the saved copy, version 3 would be RETIRED here. The comparison also
  // depends on the newest version coming first.
  expect(
    templates.map(({ version, status }: { version: number; status: string }) => [version, status]),
  ).toEqual([
    [3, 'TESTING'],
    [2, 'RETIRED'],
    [1, 'RETIRED'],
  ]);
});
