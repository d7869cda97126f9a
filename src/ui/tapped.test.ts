/*
 * Plays rows of timed taps through `tapped` on a fake clock and checks which of them begin a
 * change. `begunBy` stands for a button: it asks `dropSecondTap` first, and keeps what
 * `nextStepWillStand` gives, so that a row can let the school answer late. The last tap lives in
 * the module under test, so each test has to leave it cleared.
 */
import type { GestureResponderEvent } from 'react-native';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { noteAnswer } from '@/device/unread';
import { dropSecondTap, nextStepWillStand, nextTapIsMeant, tapped } from './tapped';

vi.mock('@/device/haptics', () => ({ tap: () => {} }));

/**
 * A distance to NaN is never below `SPOT`, so `isOnSpot` finds no tap here.
 */
const NOWHERE = { pageX: NaN, pageY: NaN };

beforeEach(() => {
  vi.useFakeTimers({ now: 0, toFake: ['performance', 'setTimeout'] });
  noteAnswer(NOWHERE);
});
afterEach(() => {
  vi.useRealTimers();
  // The clock starts at 0 again: a tap left over from 1600 would make the next row's first one a
  // second, as 0 - 1600 is below 1000.
  nextTapIsMeant();
});

/** What the changes that were begun call once the school has answered. */
let answers: (() => void)[];

/** Taps at these moments, and gives those that begin a change. Before some of them something else happens. */
function begunBy(
  moments: number[],
  { x = 200, y = [] as number[], meanwhile = {} as Record<number, () => void> } = {},
) {
  const begun: number[] = [];
  answers = [];
  for (const [at, happens] of Object.entries(meanwhile)) setTimeout(happens, Number(at));
  moments.forEach((moment, index) => {
    // Runs whatever `meanwhile` has due up to this moment, before the tap itself.
    vi.advanceTimersByTime(moment - performance.now());
    tapped(() => {
      if (dropSecondTap()) return;
      begun.push(moment);
      answers.push(nextStepWillStand());
    })({
      nativeEvent: { pageX: x, pageY: y[index] ?? 600, timestamp: moment },
    } as GestureResponderEvent);
  });
  return begun;
}

// A dropped tap moves the first one up to 500 ms before itself. After taps at 0 and 700 that is
// 200, so 1400 comes 1200 ms later and begins. Hammering at 400, 800, 1200 and 1600 moves it to 0,
// 300, 700 and 1100, and the gap stays below 1000.
it.each<[string, number[], number[], Parameters<typeof begunBy>[1]?]>([
  ['the second of two taps begins nothing', [0, 700], [0]],
  ['nor do the others of a finger that hammers', [0, 400, 800, 1200, 1600], [0]],
  ['a button that did nothing is not dead for whoever presses it again', [0, 700, 1400], [0, 1400]],
  ['another spot is another matter', [0, 300], [0, 300], { y: [600, 640] }],
  [
    'a late answer brings the next step under the finger',
    [0, 1600],
    [0],
    { meanwhile: { 1500: () => answers[0]!() } },
  ],
  ['which can be read by then', [0, 2600], [0, 2600], { meanwhile: { 1500: () => answers[0]!() } }],
  [
    'it holds nothing up where the finger has gone on to',
    [0, 1500, 3000],
    [0, 1500, 3000],
    { y: [600, 640, 640], meanwhile: { 2900: () => answers[0]!() } },
  ],
  [
    'the second tap on an answer begins nothing below it',
    [900, 1900],
    [1900],
    { meanwhile: { 600: () => noteAnswer({ pageX: 200, pageY: 600 }) } },
  ],
  [
    'which holds nothing up elsewhere',
    [900],
    [900],
    { meanwhile: { 600: () => noteAnswer({ pageX: 200, pageY: 300 }) } },
  ],
  [
    'but on a phone, which doesn’t tell where its questions stand',
    [900, 1400],
    [1400],
    { y: [100, 300], meanwhile: { 600: () => noteAnswer() } },
  ],
  ['a key means each press', [0, 200, 400], [0, 200, 400], { x: 0, y: [0, 0, 0] }],
  ['after a scroll another row stands there', [0, 600], [0, 600], { meanwhile: { 300: nextTapIsMeant } }],
])('%s', (_, moments, begun, options) => expect(begunBy(moments, options)).toEqual(begun));
