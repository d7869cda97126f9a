/*
 * Takes the school's owner through the setup steps in a real browser, from branding to going live,
 * and then reads over the API what the school has kept. The steps build on one another, so the
 * first test has to run in its order: what is typed in the campus and invitation steps is looked
 * up again at its end. The second test holds back the answer to a save while the owner moves
 * between steps. Both lean on helpers that delay or lose single answers.
 */
import { aSecondLater, button, expect, holdBack, loseAnswer, test } from './journey';

test('an owner sets the school up, step by step, and goes live', async ({ open, school }) => {
  const page = await open({ as: 'school.owner', at: '/setup' });
  // The window is this low so that the button lies below the fold; the check after the first save
  // then proves that the page went back up for the new step.
  await page.setViewportSize({ width: 360, height: 560 });
  await expect(page.getByText('Setting up Selam Academy')).toBeVisible();
  const next = button(page, 'Save and continue');

  await button(page, '✓ Branding').click();
  const colour = page.getByLabel('Primary colour');
  // Five digits after the sign make no colour, so the step cannot be saved; the six of #7A1F2B do,
  // and the settings must show them at the end.
  await colour.fill('#1d4ed');
  await expect(next).toBeDisabled();
  await colour.fill('#7A1F2B');
  await next.click();

  // The button stood a page further down.
  await expect(page.getByText('Academic year and grading')).toBeInViewport();
  await expect(page.getByText('11 Sept 2026')).toBeVisible();
  await aSecondLater(page);
  await next.click();

  await expect(page.getByText('Your campuses')).toBeVisible();
  // Typed small, yet refused because of BOLE: codes are compared without regard to case. The
  // refusal leaves the step open, so the code alone is typed anew.
  await page.getByLabel('Code').fill('bole');
  await page.getByLabel('Name').fill('Summit');
  await next.click();
  await expect(page.getByText('Another campus has the code BOLE already.')).toBeVisible();
  await page.getByLabel('Code').fill('summit-1');
  // The added campus stays blank and the owner looks into another step before saving. What was
  // typed must outlast that visit, and the blank one must not become a campus: the list at the end
  // has one new code.
  await button(page, 'Add another campus').click();
  await button(page, '✓ Branding').click();
  await button(page, '3 Campuses').click();
  await expect(page.getByLabel('Name').first()).toHaveValue('Summit');
  await next.click();

  await expect(button(page, 'Skip for now')).toBeVisible();
  await page.getByLabel('First name').fill('Saron');
  await page.getByLabel('Last name').fill('Mulu');
  await page.getByLabel('Email').fill('saron at selam');
  await button(page, 'Send the invitations').click();
  // Matches what has no alert above it. Joined to the text, it demands that the message stands by
  // the field and not just in a general alert.
  const underField = page.locator(':not([role=alert] *)');
  await expect(page.getByText('Enter a valid email address').and(underField)).toBeVisible();
  await page.getByLabel('Email').fill('saron@selam.example');
  // Meant for the first sending alone. One press must still bring the next step, and the list of
  // invited people must not hold Saron twice.
  await page.route('**/onboarding/step', loseAnswer, { times: 1 });
  await button(page, 'Send the invitations').click();

  await expect(page.getByText('Bulk import is not built yet')).toBeVisible();
  await aSecondLater(page);
  await button(page, 'Skip for now').click();
  const goLive = button(page, 'Go live');
  await expect(goLive).toBeVisible();
  await aSecondLater(page);
  // On a slow line it is not offered again before the page knows that the school is live.
  const letRead = await holdBack(page, '**/api/v1/onboarding');
  await goLive.click();
  await aSecondLater(page);
  // The school may have gone live by now, but the page's reading is still held back, so the button
  // has to stay busy until letRead lets it through.
  await expect(goLive).toHaveAttribute('aria-busy', 'true');
  await letRead();
  await expect(page.getByText('Everything here can be changed later.', { exact: false })).toBeVisible();

  const owner = await school.as('school.owner');
  expect(await owner.get('/cms/settings')).toMatchObject({ primaryColor: '#7A1F2B' });
  const { items: campuses } = await owner.get('/branches');
  expect(campuses.map(({ code }: { code: string }) => code)).toEqual(['BOLE', 'PIASSA', 'SUMMIT-1']);
  const { items: invited } = await owner.get('/people?search=saron@');
  // An array is matched with its length, so a second person from a repeated sending would fail
  // here.
  expect(invited).toMatchObject([{ roles: ['SCHOOL_ADMIN'], awaitingInvitation: true }]);
});

test('a step that is saved late leaves whoever has gone on to another where they are', async ({ open }) => {
  const page = await open({ as: 'school.owner', at: '/setup' });
  const answer = await holdBack(page, '**/onboarding/step');
  await button(page, 'Save and continue').click();
  await button(page, '5 Your data').click();
  // Back on the step whose save is under way, the button must still be busy, or the same step
  // could be sent again.
  await button(page, '2 Year and grading').click();
  await expect(button(page, 'Save and continue')).toHaveAttribute('aria-busy', 'true');
  await button(page, '5 Your data').click();
  await answer();
  // The late answer ticks its own step and leaves the owner on the fifth, instead of leading on to
  // the one after the saved step.
  await expect(button(page, '✓ Year and grading')).toBeVisible();
  await expect(page.getByText('Bring your data across')).toBeVisible();
});
