/*
 * Checks that goneFrom takes an id or a record, and rejects text with a space in it.
 */
import { expect, it } from 'vitest';
import { goneFrom } from '@/ui/schoolLists';

it('takes no reason for the name of a record that is gone', async () => {
  const isGone = goneFrom(async () => [{ id: 'a' }]);
  expect([await isGone('a'), await isGone({ id: 'b' })]).toEqual([false, true]);
  await expect(isGone('Its owner has left')).rejects.toThrow('no id');
});
