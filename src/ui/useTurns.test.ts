/*
 * Queues two steps under one account, changes the session while the first is still waiting for its
 * answer, and then lets it answer. The first step keeps its result, while the second is rejected
 * before its function is called.
 */
import { act, createElement } from 'react';
import { create } from 'react-test-renderer';
import { expect, it, vi } from 'vitest';
import { storeSession } from '@/client/http';
import { useTurns } from '@/ui/useTurns';

vi.mock('@/device/store', async () => (await import('@/client/testSchool')).memoryStore());

it('begins no step under the next account that has waited under the last one', async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.spyOn(console, 'error').mockImplementationOnce(() => {}); // the renderer says that it will retire
  await storeSession({ accessToken: 'abebe-1', refreshToken: 'abebe-refresh' });
  let inTurn!: ReturnType<typeof useTurns>;
  function Page() {
    inTurn = useTurns();
    return null;
  }
  act(() => void create(createElement(Page)));
  let answer!: (word: string) => void;
  const answered = new Promise<string>(resolve => (answer = resolve));
  const store = vi.fn(() => answered);
  const withdraw = vi.fn();
  // Both turns take their account guard here, under the first session, though the second step
  // cannot begin until the first has ended.
  const steps = [inTurn(store), inTurn(withdraw)];
  // The first step has to be under way before the session changes, or its own guard could stop it
  // as well.
  await vi.waitFor(() => expect(store).toHaveBeenCalled());
  await storeSession({ accessToken: 'sara-1', refreshToken: 'sara-refresh' });
  answer('stored');
  const [stored, withdrawn] = await Promise.allSettled(steps);
  expect(stored).toMatchObject({ value: 'stored' });
  expect(withdrawn).toMatchObject({ reason: { statusCode: 499 } });
  expect(withdraw).not.toHaveBeenCalled();
});
