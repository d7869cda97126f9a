/*
 * Draws a bare component closed, open, open, closed and open again, and checks between the draws
 * how often `start` ran and what number the ref holds.
 */
import { act, createElement, type RefObject } from 'react';
import { create, type ReactTestRenderer } from 'react-test-renderer';
import { expect, it, vi } from 'vitest';
import { useOpening } from '@/ui/useOpening';

it('starts each opening afresh and tells it from the ones before', () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.spyOn(console, 'error').mockImplementationOnce(() => {}); // the renderer says that it will retire
  const start = vi.fn();
  let opening!: RefObject<number>;
  function Sheet({ open }: { open: boolean }) {
    opening = useOpening(open, start);
    return null;
  }
  let sheet!: ReactTestRenderer;
  // The number is set in an effect, which `act` runs before it returns, so it can be read right
  // after a draw.
  const draw = (open: boolean) => act(() => sheet.update(createElement(Sheet, { open })));

  act(() => {
    sheet = create(createElement(Sheet, { open: false }));
  });
  expect(start).not.toHaveBeenCalled();
  draw(true);
  // This is 1; closing gives 0 and the next opening 2.
  const first = opening.current;
  draw(true);
  expect([start.mock.calls.length, opening.current]).toEqual([1, first]);
  draw(false);
  expect(opening.current).not.toBe(first);
  draw(true);
  expect(start).toHaveBeenCalledTimes(2);
  expect(opening.current).not.toBe(first);
});
