/*
 * Follows somebody who heads two departments while she appoints a writer for a subject, sends a
 * notice and takes one down. The test changes the demo school's department list before the page
 * opens and counts the notices in it afterwards, so it relies on departmentsOf handing out the
 * very objects the school works with.
 */
import { departmentsOf } from '../demo-school/data/departments';
import { aSecondLater, button, expect, loseAnswer, test } from './journey';

test('a head of department appoints a writer and tells the teachers', async ({ open, school }) => {
  const head = await school.as('department.head');
  const departments = departmentsOf({ ...school, now: () => new Date(), address: () => school.url });
  // She leads the sciences, too.
  departments[1]!.headId = head.account.id;

  const page = await open({ as: 'department.head', at: '/department' });
  await expect(page.getByText('1 subject with nobody to write it')).toBeVisible();
  await button(page, /Nobody appointed/).click();
  const sheet = page.getByRole('dialog');
  await expect(sheet.getByText('Information Technology, Grade 12')).toBeVisible();
  await aSecondLater(page);
  // The pattern passes over the buttons that begin with "Close" or "View", so the first one left
  // is a person to appoint.
  await sheet
    .getByRole('button', { name: /^(?!Close|View)/ })
    .first()
    .click();
  await expect(page.getByText(/ writes Information Technology$/)).toBeVisible();
  await expect(page.getByText('Every subject has a writer')).toBeVisible();

  await page.getByRole('tab', { name: 'Notices' }).click();
  await page.getByLabel('Title').fill('Books');
  await page.getByLabel('Message').fill('Please bring your mark books on Thursday.');
  // What is written for one department stays with it.
  await button(page, 'Sciences').click();
  await expect(page.getByLabel('Title')).toHaveValue('');
  await button(page, 'Mathematics and computing').click();
  await expect(page.getByLabel('Title')).toHaveValue('Books');
  await page.route('**/notices', loseAnswer);
  await button(page, /^Send to \d+ teachers$/).click();
  await expect(page.getByText('Notice sent')).toBeVisible();
  await expect(page.getByLabel('Message')).toHaveValue('');
  await expect(page.getByText('Books', { exact: true })).toBeVisible();
  // One notice was there before and one was sent. A repeat after the lost answer would make it 3,
  // and the zeros show that no other department received it.
  expect(departments.map(({ notices }) => notices.length)).toEqual([2, 0, 0]);

  await button(page, 'Take down').first().click();
  await expect(page.getByText('Notice taken down')).toBeVisible();
  expect(departments[0]!.notices).toHaveLength(1);
});
