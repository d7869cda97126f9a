/*
 * Opens the app without an account and expects the school's answer.
 */
import { expect, test } from './journey';

test('the app reaches its school', async ({ open }) => {
  const page = await open();
  await expect(page.getByText('The school says: Please sign in.')).toBeVisible();
});
