/*
 * Follows report cards from the remark to the printout, as class teacher, owner and principal.
 * cardAt finds a suitable card over the API and returns its address in the app: term 1 gives a
 * published card, which is closed to remarks, and term 2 one that can still be written on. The
 * printout is a document in a frame of its own, so its text is looked up through paper, while the
 * card is read from the page.
 */
import type { Page } from '@playwright/test';
import type { DemoSchool } from '../demo-school/school';
import { expect, test } from './journey';

/** The address of the first card of the teacher's own class in a term. */
async function cardAt(school: DemoSchool, term: number) {
  const { records } = school;
  const { id: termId } = records.years[0].terms[term - 1];
  const section = records.sections.find(({ name }) => name === '9A')!;
  const principal = await school.as('principal');
  const { items } = await principal.get(`/gradebook/results?sectionId=${section.id}&termId=${termId}`);
  // For term 1 both sides must be true, which finds the first published card; for term 2 both must
  // be false, which finds the first that is not. If there is none, reading enrollmentId below
  // throws.
  const card = items.find(({ status }: { status: string }) => (term === 1) === (status === 'PUBLISHED'));
  return `/results/cards/${card.enrollmentId}?termId=${termId}`;
}

/**
 * The title sets the printout on view apart from the frame used for printing, which is found by
 * aria-hidden. If both matched, Playwright would refuse to choose.
 */
const paper = (page: Page) => page.frameLocator('iframe[title]');

test('the class teacher writes a remark, which then stands on the card and on its printout', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'teacher', at: await cardAt(school, 2) });
  await expect(page.getByText('This card has not been published.', { exact: false })).toBeVisible();
  await page.getByRole('button', { name: 'Write comments' }).click();
  // The angle brackets have to come back as text. Put into the printout's HTML unescaped, the word
  // between them would be read as a tag and vanish.
  await page.getByLabel('Class teacher’s remark').fill('Reads <more> every week.');
  await expect(page.getByLabel('Principal’s remark')).toBeHidden();
  // A tap beside the sheet loses nothing.
  await page.mouse.click(200, 40);
  await expect(page.getByLabel('Class teacher’s remark')).toBeHidden();
  // Saved without typing again, so the remark that shows afterwards must have outlived the closing
  // of the sheet.
  await page.getByRole('button', { name: 'Write comments' }).click();
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByText('Comments saved')).toBeVisible();
  await expect(page.getByText('Reads <more> every week.').first()).toBeVisible();

  await page.getByRole('button', { name: 'Printout' }).click();
  await expect(paper(page).getByText('Reads <more> every week.')).toBeVisible();
  await expect(paper(page).getByText('COPY')).toBeVisible();
  await expect(page.getByText('Printed with a COPY mark.', { exact: false })).toBeVisible();

  // What is written now stands on the printout that is open, too.
  await page.getByRole('button', { name: 'Write comments' }).click();
  // The printout is not opened anew after this save; it has to fetch the new remark by itself.
  await page.getByLabel('Class teacher’s remark').fill('Reads to the others.');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(paper(page).getByText('Reads to the others.')).toBeVisible();
});

test('who writes all remarks grades the conduct too, and keeps what was typed while the school is out of reach', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'school.owner', at: await cardAt(school, 2) });
  await page.getByRole('button', { name: 'Write comments' }).click();
  await page.getByLabel('Principal’s remark').fill('Well begun.');
  await page.getByRole('button', { name: 'Conduct' }).click();
  await page.getByText('Very good', { exact: true }).click();
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByText('Not saved')).toBeVisible();
  // The second save follows without new input, so remark and grade must both have been kept.
  await page.context().setOffline(false);
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByText('Comments saved')).toBeVisible();
  // Once the sheet is gone, "Very good" can no longer be found among its choices and has to stand
  // on the card.
  await expect(page.getByLabel('Principal’s remark')).toBeHidden();
  await expect(page.getByText('Well begun.')).toBeVisible();
  await expect(page.getByText('Very good')).toBeVisible();

  // The school would keep the grade.
  await page.getByRole('button', { name: 'Write comments' }).click();
  await page.getByRole('button', { name: 'Conduct' }).click();
  // Shows that the choices are open. Only then does the absence of "Not graded" mean that a grade,
  // once given, cannot be taken back here.
  await expect(page.getByText('Needs improvement')).toBeVisible();
  await expect(page.getByText('Not graded')).toBeHidden();
});

test('a published card is closed to remarks; the principal prints the original', async ({ open, school }) => {
  const address = await cardAt(school, 1);
  const page = await open({ as: 'principal', at: address });
  await expect(page.getByText('published', { exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Write comments' })).toBeHidden();
  await page.getByRole('button', { name: 'Printout' }).click();
  await expect(page.getByText('The original, with no copy mark.', { exact: false })).toBeVisible();
  await expect(paper(page).getByText('COPY')).toBeHidden();
  await expect(paper(page).getByRole('heading', { name: 'Selam Academy' })).toBeVisible();

  await page.getByRole('button', { name: 'Print', exact: true }).click();
  // Turns the page's address into that of the API: /results/cards/7?termId=3 becomes
  // /gradebook/cards/7/print?termId=3.
  const { html } = await (
    await school.as('principal')
  ).get(`/gradebook${address.replace('/results', '').replace('?', '/print?')}`);
  // What goes to the printer has to be the school's own HTML, character for character.
  await expect(page.locator('iframe[aria-hidden]')).toHaveAttribute('srcdoc', html);
  await expect(page.getByRole('button', { name: 'Print', exact: true })).toBeEnabled();
});
