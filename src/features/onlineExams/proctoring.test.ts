/*
 * Pins down when an exam counts as running and how the age of an alert is worded, against a fixed
 * clock so that results do not depend on the day.
 */
import { expect, test } from 'vitest';
import type { SiteExam } from './examSite';
import { ageOf, isRunning } from './proctoring';

const NOW = new Date('2026-11-24T06:20:00Z');
const at = (minutes: number) => new Date(NOW.getTime() + minutes * 60_000).toISOString();

// Each row overrides only what it tests in a valid exam. 59 and 61 minutes lie on either side of
// the one-hour limit.
test.each([
  ['opens in 59 minutes', { windowOpenAt: at(59) }, true],
  ['opens in 61 minutes', { windowOpenAt: at(61) }, false],
  ['has no window', {}, true],
  ['has closed', { windowOpenAt: at(-90), windowCloseAt: at(-1) }, false],
  ['is held elsewhere', { metadataOnly: true }, false],
  ['is a draft', { status: 'DRAFT' }, false],
])('an exam that %s', (_, exam, isShown) => {
  const any = { id: '1', title: 'Physics', status: 'PUBLISHED', metadataOnly: false, candidates: 40 };
  expect(isRunning({ ...any, ...exam } satisfies SiteExam, NOW)).toBe(isShown);
});

// 20 seconds round to 0 minutes and 40 to 1; an alert from the future counts as new.
test.each([
  [20 / 60, 'just now'],
  [40 / 60, '1 min ago'],
  [59, '59 min ago'],
  [90, '2 h ago'],
  [-3, 'just now'],
])('an alert from %d minutes ago was %s', (minutes, words) => {
  expect(ageOf({ lastAt: at(-minutes) }, NOW)).toBe(words);
});
