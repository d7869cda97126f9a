/*
 * Takes a school admin through changing the look of the report card, its colours and its texts
 * while a sample in an iframe follows, then asks the API as the principal what was saved. At the
 * end one pupil's card is printed and its HTML searched for the new main colour, so that the page,
 * the saved design and the paper are held to the same value.
 */
import { button, expect, test } from './journey';

test('the school changes how its report cards look, and the next one is printed that way', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'school.admin', at: '/setup/documents' });
  const sample = page.frameLocator('iframe[title="Sample report card"]');
  // The school's other papers can be changed on this page, too; the report card stands last.
  await expect(page.getByText('Report card design')).toBeVisible();
  await button(page, 'Change').last().click();
  await expect(sample.getByText('Knowledge is light', { exact: false })).toBeVisible();

  await button(page, 'Modern').click();
  await page.getByLabel('Main colour').fill('#abc');
  await expect(page.getByText('Like #1f5a45')).toBeVisible();
  await page.getByLabel('Main colour').fill('#0A3D62');
  await page.getByLabel('Second colour').fill('red');
  // An emptied motto is saved as null, not as an empty string.
  await page.getByLabel('Motto').fill('');
  // The angle brackets must be shown as typed; taken for markup, the word between them would be
  // missing from the sample.
  await page.getByLabel('Foot of the card').fill('Keep <this> card safe.');
  await expect(sample.getByText('Keep <this> card safe.')).toBeVisible();
  await button(page, 'Save design').click();
  await expect(page.getByText('Every report card the school prints from now on')).toBeVisible();
  await expect(page.getByText('None frame · White paper · Banner heading')).toBeVisible();
  await expect(page.getByText('Not set').last()).toBeVisible();

  const principal = await school.as('principal');
  const { design } = await principal.get('/report-cards/design');
  // A colour that was not typed to its end is the last one that was.
  expect(design).toMatchObject({ theme: 'MODERN', primary: '#0a3d62', accent: '#0ea5e9', motto: null });
  const { sections, years } = school.records;
  const place = `sectionId=${sections[0].id}&termId=${years[0].terms[0].id}`;
  const { items } = await principal.get(`/gradebook/results?${place}`);
  const card = `/gradebook/cards/${items[0].enrollmentId}/print?termId=${years[0].terms[0].id}`;
  expect((await principal.get(card)).html).toContain('--main: #0a3d62');
});
