/*
 * Takes one department through its whole life in the browser: it is created with a head, given a
 * subject that belonged to another, and closed again. The head is prepared by changing the demo
 * records directly, and that person's own workspace is read over the API midway to see that the
 * changes arrived. The order matters, because the workspace is only worth reading once the subject
 * has moved.
 */
import { accountNamed } from '../demo-school/data/accounts';
import { aSecondLater, button, expect, loseAnswer, test } from './journey';

test('a new department gets a head who is free, and takes its subjects out of the others', async ({
  open,
  school,
}) => {
  const head = accountNamed(school.records, 'teacher2');
  // Given before the page is opened, so that this teacher is among those offered as head.
  head.roles.push('DEPARTMENT_HEAD');

  const page = await open({ as: 'vice.principal', at: '/academic/departments' });
  await button(page, 'New department').tap();
  await page.getByLabel('Name', { exact: true }).fill('Physical sciences ');
  await button(page, 'Head of department').tap();
  const free = button(page, new RegExp(head.displayName));
  await expect(free).toBeVisible();
  // Whoever leads a department already is not offered.
  await expect(page.getByText('department.head@selam.example')).toHaveCount(0);
  await free.tap();
  await page.route('**/departments', loseAnswer);
  await aSecondLater(page);
  await button(page, 'Save').tap();
  await expect(page.getByText('Department created')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Physical sciences' })).toBeVisible();

  await button(page, 'Subjects').last().tap();
  await button(page, /^Physics.*now in Sciences/).tap();
  await button(page, 'Save 1 subject').tap();
  await expect(page.getByText('Subjects saved')).toBeVisible();
  // A count of one shows that the subject was moved and not listed under both departments.
  await expect(page.getByText('Physics · Grade 9 – Grade 12')).toHaveCount(1);

  const { departments } = await (await school.as('teacher2')).get('/departments/mine/workspace');
  expect(departments).toMatchObject([{ name: 'Physical sciences' }]);
  expect(departments[0].syllabuses.every(({ subject }: any) => subject.name === 'Physics')).toBe(true);

  await button(page, 'Edit').last().tap();
  await button(page, 'Close department').tap();
  await expect(page.getByText('Department closed')).toBeVisible();
  await expect(page.getByText('Not in any department')).toBeVisible();
  await expect(page.getByText('Physics · Grade 9 – Grade 12')).toBeVisible();
});
