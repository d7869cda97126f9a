/*
 * Takes an operator through approving and suspending one school, and through adding, checking,
 * serving and removing a domain for another. The outcome is read from the page and from the demo
 * school's record of changes. Answers are lost during the later steps with the domain, so the page
 * has to learn from its list what has become of them.
 */
import { idOf } from '../demo-school/data/ids';
import { button, expect, loseAnswer, test } from './journey';

const pageOf = (slug: string) => `/platform/schools/${idOf('school', slug)}`;

test('an operator decides on an application and suspends a school', async ({ open, school }) => {
  const page = await open({ as: 'platform.super.admin', at: pageOf('abay') });
  await expect(button(page, 'Approve and provision')).toBeVisible();
  // A school that still waits for approval cannot be suspended; the button comes once provisioning
  // has started.
  await expect(button(page, 'Suspend')).toBeHidden();
  await button(page, 'Approve and provision').click();
  await expect(page.getByText('Provisioning has started.')).toBeVisible();
  await expect(page.getByText('Provisioning', { exact: true })).toBeVisible();

  await button(page, 'Suspend').click();
  await page.getByLabel('Reason').fill('Has not paid for the service since June.');
  // The page and the question both have a Suspend button, and the later one confirms.
  await button(page, 'Suspend').last().click();
  await expect(page.getByText('School suspended')).toBeVisible();
  await expect(button(page, 'Reactivate')).toBeVisible();
  // The whole record is compared, so a step sent twice would show. Approving carries an empty
  // reason, suspending the one that was typed.
  expect(school.records.changes.map(({ path, reason }) => [path.split('/').pop(), reason])).toEqual([
    ['approve', ''],
    ['suspend', 'Has not paid for the service since June.'],
  ]);
});

test('an operator sets up a domain for a school', async ({ open, school }) => {
  const page = await open({ as: 'platform.super.admin', at: pageOf('walia') });
  const domain = page.getByLabel('Add a domain for this school');
  await domain.fill('walia_school.edu.et');
  await expect(page.getByText('Domain names cannot contain underscores.')).toBeVisible();
  await expect(button(page, 'Add')).toBeDisabled();
  await domain.fill('https://WWW.walia.edu.et/home');
  await button(page, 'Add').click();
  await expect(page.getByText('www.walia.edu.et added. Send the school its records.')).toBeVisible();
  await button(page, 'Records to send the school').click();
  await expect(page.getByText('TXT _vorl-challenge.www.walia.edu.et')).toBeVisible();
  await button(page, 'Check').click();
  await expect(page.getByText(/The records are not there yet/)).toBeVisible();

  // What is done from here on is found in the list of domains, for the line breaks before each answer.
  await page.route('**/domains/**', loseAnswer);
  await button(page, 'Serve without verifying').click();
  await page.getByLabel('Reason').fill('The owner showed me the account on the call.');
  await button(page, 'Serve it anyway').click();
  await expect(page.getByText(/is being served without a DNS challenge/)).toBeVisible();
  await expect(page.getByText('Live', { exact: true })).toBeVisible();
  await expect(button(page, 'Serve without verifying')).toBeHidden();

  await button(page, 'Remove').click();
  await page.getByLabel('Reason').fill('The school asked for another name.');
  await button(page, 'Stop answering').click();
  await expect(page.getByText('www.walia.edu.et no longer answers.')).toBeVisible();
  await expect(page.getByText('This school has no domain of its own.')).toBeVisible();
  const support = await school.as('platform.support.agent');
  // Goes straight to the API, past any button the page may hide: the server itself refuses a
  // suspension by a support agent with 403.
  await expect(support.post(`${pageOf('walia')}/suspend`, {}, 'I would rather not say')).rejects.toThrow(
    '403',
  );
});
