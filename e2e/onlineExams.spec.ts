/*
 * Goes through online exams as the people concerned: a proctor, an administrator with two-step
 * sign-in, a pupil, a mother and the office. The browser does what these people do, while siteOf
 * lets a test look into the demo exam site behind it, at its tokens, alerts and consents, and even
 * remove a token. That works as long as the site it gives back shares its state with the one the
 * browser talks to.
 */
import { examSiteOf } from '../demo-school/data/examSite';
import type { DemoSchool } from '../demo-school/school';
import { button, expect, test } from './journey';

/**
 * The clock and the address are supplied here, on top of what the school brings along. The tests
 * depend on getting the site in use and not a fresh one, since they look in it for what the
 * browser has done.
 */
const siteOf = (school: DemoSchool) =>
  examSiteOf({ ...school, now: () => new Date(), address: () => school.url });

test('a proctor signs in to the exam site and settles an alert, also when the token has expired', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: '/online-exams' });
  await button(page, 'Connect').click();
  await button(page, /^Physics, first term/).click();
  await expect(page.getByText('2 min ago · 3× · new')).toBeVisible();
  await button(page, /^Another face/).click();
  await button(page, 'Acknowledge — I am looking').click();
  await expect(page.getByText('2 min ago · 3× · acknowledged')).toBeVisible();

  const site = siteOf(school);
  // Takes the first token on the site, which must be the proctor's access token. With it gone the
  // site no longer knows the proctor, as after an expiry, and the app has to get a new one without
  // asking for another "Connect".
  const [access] = site.tokens.keys();
  site.tokens.delete(access!);
  await button(page, /^Another face/).click();
  await expect(button(page, 'Dismiss — nothing wrong')).toBeVisible();
  // The alert was acknowledged before the token went, so on reopening it the one step must be gone
  // and the other still offered.
  await expect(button(page, 'Acknowledge — I am looking')).toBeHidden();
  await button(page, 'Dismiss — nothing wrong').click();
  await page.getByLabel('Reason').fill('Her sister brought a glass of water.');
  await button(page, 'Dismiss').click();
  await expect(button(page, /^Another face/)).toHaveCount(0);
  expect(site.alerts[0]).toMatchObject({
    status: 'DISMISSED',
    reason: 'Her sister brought a glass of water.',
  });
});

test('who has two-step sign-in there gives a code', async ({ open }) => {
  const page = await open({ as: 'school.admin', at: '/online-exams' });
  await button(page, 'Connect').click();
  const code = page.getByLabel('6-digit code from your authenticator app');
  // Six characters but five digits: counting the blank would wrongly enable the button.
  await code.fill('12345 ');
  await expect(button(page, 'Continue')).toBeDisabled();
  await code.fill('654321');
  await button(page, 'Continue').click();
  // The form accepts any six digits, so a wrong code is found out by the site. The field stays
  // open for another try.
  await expect(page.getByText('This code is not the present one.')).toBeVisible();
  await code.fill('123456');
  await button(page, 'Continue').click();
  await expect(page.getByText('Running now')).toBeVisible();
});

test('a pupil goes straight to the exam, a mother agrees to the camera, the office switches it off', async ({
  open,
  school,
}) => {
  const pupil = await open({ as: 'student', at: '/online-exams' });
  // The wait has to begin before the click, or the new page could open unnoticed. It is not
  // awaited here, as nothing opens until the button is pressed.
  const opening = pupil.context().waitForEvent('page');
  await button(pupil, 'Go to exam').first().click();
  const exam = await opening;
  await expect(exam.getByRole('heading', { name: 'The exam site' })).toBeVisible();
  await exam.close();

  const mother = await open({ as: 'parent', at: '/online-exams' });
  await button(mother, 'I agree').click();
  await expect(mother.getByText('Thank you. Your agreement was recorded.')).toBeVisible();
  expect(siteOf(school).consents.size).toBe(1);

  const office = await open({ as: 'school.admin', at: '/online-exams' });
  await button(office, 'Switch off').click();
  // Cancelling must change nothing, which shows in "Switch off" being there to press again.
  await button(office, 'Cancel').click();
  await button(office, 'Switch off').click();
  // The open question has a button of the same name as the page behind it, and the last one is the
  // one that confirms.
  await button(office, 'Switch off').last().click();
  await expect(button(office, 'Switch on online exams')).toBeVisible();
  // Asked as a pupil, because the switch has to reach those who would otherwise still find the
  // exams in their menu.
  expect(await (await school.as('student')).get('/online-exams/status')).toMatchObject({ menu: false });
});
