import type { GestureResponderEvent } from 'react-native';
import { tap } from '@/device/haptics';
import { lastAnswer } from '@/device/unread';

/** People tap twice, up to 0.7 s apart. By then the next step may stand where the last one stood. */
const TWICE_MS = 1000;
/** So soon after the answer to a question nobody has read what lies below. */
const MOMENT_MS = 700;
/** Whoever presses again sooner than this after a tap that was dropped has not looked. */
const HAMMERING_MS = 500;
/** How far from the first tap of a finger the second one comes down. */
const SPOT = 24;

type Tap = { x: number; y: number; at: number; answeredAt?: number };

const isOnSpot = (tap: Pick<Tap, 'x' | 'y'>, other: Pick<Tap, 'x' | 'y'>) =>
  Math.hypot(tap.x - other.x, tap.y - other.y) < SPOT;

/** The second of two taps on the answer to a question falls on what lies below. */
function isBelowAnswer(tap: Pick<Tap, 'x' | 'y'>) {
  const { ago, place } = lastAnswer() ?? { ago: Infinity };
  return ago < MOMENT_MS && (!place || isOnSpot(tap, { x: place.pageX, y: place.pageY }));
}

let last: Tap | undefined;
/** While the second of two taps does its work: what `last` is once that is dropped. */
let lastWithoutThis: Tap | undefined;

/** What a control does when it is tapped: the finger feels it, and a change that begins with it knows which tap it was. */
export const tapped =
  (action: () => void, haptic = true) =>
  (event: GestureResponderEvent) => {
    if (haptic) tap();
    const { pageX, pageY, timestamp: at = event.timeStamp } = event.nativeEvent ?? {};
    // A key that presses a control in the browser has no place, and says 0.
    const [x, y] = [pageX || NaN, pageY || NaN];
    const first = last;
    const isSecond =
      first &&
      isOnSpot({ x, y }, first) &&
      (at - first.at < TWICE_MS || performance.now() - (first.answeredAt ?? -Infinity) < TWICE_MS);
    // Who presses once more may mean it, or the button would seem dead; who hammers does not.
    lastWithoutThis = isSecond
      ? { ...first, at: Math.max(first.at, at - HAMMERING_MS) }
      : isBelowAnswer({ x, y })
        ? { x, y, at: at - HAMMERING_MS }
        : undefined;
    last = { x, y, at };
    try {
      action();
    } finally {
      lastWithoutThis = undefined;
    }
  };

/**
 * Drops the second of two taps on one spot, and says whether this is one. It opens, chooses and switches like any other,
 * but begins no change: nobody can have read yet what stands there now.
 */
export function dropSecondTap() {
  if (!lastWithoutThis) return false;
  last = lastWithoutThis;
  return true;
}

/** Somebody has read what they tap on, though it stands where they have just tapped. */
export const thisTapIsMeant = () => {
  lastWithoutThis = undefined;
};

/** For what is no change, but must not be done unread either: the second of two taps leaves it. */
export const firstTapOnly = (action: () => unknown) => () => {
  if (!dropSecondTap()) action();
};

/**
 * For a change that begins now: gives what to call whenever the school has answered. The next step stands there only then,
 * under a finger that may have lost its patience. A finger that has gone on to another spot means what it does there.
 */
export const nextStepWillStand = () => {
  const begun = last;
  return () => {
    if (begun && last && isOnSpot(last, begun)) last.answeredAt = performance.now();
  };
};

/** Somebody has typed, switched or scrolled, or read why a change failed: the next tap is meant. */
export const nextTapIsMeant = () => {
  last = undefined;
};
