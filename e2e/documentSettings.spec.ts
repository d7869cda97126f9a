/*
 * Checks the document settings in the order an office would fill them in: letterhead, seal, then a
 * signature taken away and recorded anew. After the first two the settings are read back over the
 * API, while the signature is followed by whether one kind of document can be issued.
 */
import { aSecondLater, button, chooseFiles, expect, holdBack, test } from './journey';

test('the office keeps the letterhead, the seal and who signs, and sees what can be issued', async ({
  open,
  school,
}) => {
  const page = await open({ as: 'registrar', at: '/setup/documents' });
  const registrar = await school.as('registrar');
  // A function, so that each call reads the settings as they stand at that moment.
  const letterhead = () => registrar.get('/documents/letterhead/settings');

  // Until the letterhead has been read, the first "Change" is another part's.
  await expect(page.getByText('Line above the rule')).toBeVisible();
  await button(page, 'Change').first().click();
  // A lone blank is stored as null, and the blanks around the website are cut off.
  await page.getByLabel('Line above the rule').fill(' ');
  await page.getByLabel('Website').fill(' www.selam.example ');
  await button(page, 'Save').last().click();
  await expect(page.getByText('Documents issued from now on will carry it.')).toBeVisible();
  await expect(page.getByText('www.selam.example')).toBeVisible();
  expect(await letterhead()).toMatchObject({ headerLine: null, website: 'www.selam.example' });

  const save = button(page, 'Save');
  await expect(save).toBeDisabled();
  await button(page, 'Choose').first().click();
  await page.getByRole('button', { name: /choir/ }).click();
  await expect(page.getByText('No seal yet.', { exact: false })).toBeHidden();
  await aSecondLater(page);
  await save.click();
  await expect(page.getByText(/printed from now on carry it/)).toBeVisible();
  await expect(save).toBeDisabled();
  // The website is looked at again because saving the seal must not wipe what was saved before it.
  expect(await letterhead()).toMatchObject({ website: 'www.selam.example', sealFileId: expect.any(String) });

  // Steps up to the parent element, so that "Ready" is read beside this document and not beside
  // another.
  const enrolment = page.getByText('Confirmation of Enrolment').locator('..');
  await expect(enrolment).toContainText('Ready');
  await page.getByRole('button', { name: /Registrar$/ }).click();
  await button(page, 'Remove').last().click();
  await expect(enrolment).toContainText('Needs Registrar');

  await button(page, 'Add').click();
  await button(page, /^Office/).click();
  await button(page, 'Registrar').click();
  await page.getByLabel('Who holds it').fill('Mahlet Haile');
  const content = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 3"><path d="M0 1h9v1H0z"/></svg>';
  const letThrough = await holdBack(page, '**/files');
  await chooseFiles(button(page, 'Choose the signature image'), { 'mahlet.svg': content });
  await expect(page.getByText('The picture is still on its way.')).toBeVisible();
  await letThrough();
  // The button changes its name once the upload is through, and only then is there a picture to
  // save with the signature.
  await expect(button(page, 'Choose a different image')).toBeVisible();
  await button(page, 'Save this signature').click();
  await expect(enrolment).toContainText('Ready');
  expect(school.records.changes.at(-1)).toMatchObject({ reason: 'Recording the signature for Registrar' });
});
