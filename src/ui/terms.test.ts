/*
 * Checks which term `currentTerm` and `latestTerm` choose within, between, before and after terms.
 * They part between two terms: on 2026-01-25 the first looks ahead to February, the second back to
 * the autumn.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { currentTerm, latestTerm } from '@/ui/terms';

afterEach(() => {
  vi.useRealTimers();
});

describe('the term an office screen opens on', () => {
  const first = { startsOn: '2025-09-11', endsOn: '2026-01-20' };
  // Times of day stand in one term only, since both functions must compare just the first ten
  // characters.
  const second = { startsOn: '2026-02-02T00:00:00Z', endsOn: '2026-06-30T00:00:00Z' };
  it.each([
    ['2025-08-01', first],
    ['2026-01-20', first],
    ['2026-01-25', second],
    ['2026-07-15', second],
  ])('on %s', (day, term) => {
    expect(currentTerm([second, first], new Date(`${day}T12:00`))).toBe(term);
  });
  it('is the earlier in the list of two that both run, and none without terms', () => {
    // The copy is equal but another object, so `toBe` tells which was taken.
    expect(currentTerm([first, { ...first }], new Date(2025, 10, 1))).toBe(first);
    expect(currentTerm(undefined)).toBeUndefined();
  });
});

it('opens the homes on the term that runs, else on the last to have started', () => {
  const second = { startsOn: '2026-02-02', endsOn: '2026-06-30' };
  const first = { startsOn: '2025-09-11T00:00:00Z', endsOn: '2026-01-20T00:00:00Z' };
  const on = (day: string) => {
    // `latestTerm` takes no day, so the clock itself is set.
    vi.useFakeTimers({ now: new Date(`${day}T12:00`) });
    return latestTerm([second, first]);
  };
  expect(on('2025-12-01')).toBe(first);
  expect(on('2026-01-20')).toBe(first);
  expect(on('2026-01-25')).toBe(first);
  expect(on('2026-06-30')).toBe(second);
  expect(on('2025-08-01')).toBe(first);
  expect(latestTerm([])).toBeUndefined();
});
