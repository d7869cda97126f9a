/*
 * Checks the corrected clock with a faked `Date`, through answers that arrive one after another
 * and share the offset kept in the clock module.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { presentMoment, setClockBy } from './clock';

const HOUR = 3_600_000;
const AT_SCHOOL = Date.parse('2026-11-24T06:20:00Z');

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

test('a phone goes by the time at the school, whatever its own clock says', () => {
  const answerReadAt = (phone: number, tookMs: number, date: string | null) => {
    vi.setSystemTime(phone);
    setClockBy(date, phone - tookMs);
    return presentMoment().getTime() - AT_SCHOOL;
  };
  const date = new Date(AT_SCHOOL).toUTCString();
  // The order matters: the third answer sets the offset to six hours, the fourth has no date and
  // keeps it, and the fifth brings it back to 0.
  expect([
    answerReadAt(AT_SCHOOL + 4000, 5000, date),
    // It slept while the answer came.
    answerReadAt(AT_SCHOOL + 3 * HOUR, 3 * HOUR, date),
    answerReadAt(AT_SCHOOL - 6 * HOUR, 300, date),
    answerReadAt(AT_SCHOOL - 6 * HOUR, 300, null),
    // Somebody has put it right.
    answerReadAt(AT_SCHOOL, 300, date),
  ]).toEqual([4000, 3 * HOUR, 0, 0, 0]);
});
