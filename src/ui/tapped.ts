import type { GestureResponderEvent } from 'react-native';
import { tap } from '@/device/haptics';

/** People tap twice, up to 0.7 s apart. By then the next step may stand where the last one stood. */
const TWICE_MS = 1000;
/** How far from the first tap of a finger the second one comes down. */
const SPOT = 24;

let last: { x?: number; y?: number; at: number } | undefined;
let isTwice = false;

/** What a control does when it is tapped: the finger feels it, and a change that begins with it knows which tap it was. */
export const tapped =
  (action: () => void, haptic = true) =>
  (event: GestureResponderEvent) => {
    if (haptic) tap();
    // A key that presses a control in the browser comes without a place.
    const { pageX: x = NaN, pageY: y = NaN, timestamp: at = event.timeStamp } = event.nativeEvent ?? {};
    isTwice = !!last && at - last.at < TWICE_MS && Math.hypot(x - last.x!, y - last.y!) < SPOT;
    last = { x, y, at };
    try {
      action();
    } finally {
      isTwice = false;
    }
  };

/**
 * Whether this is the second of two taps on one spot. It opens, chooses and switches like any other, but begins no
 * change: nobody can have read yet what stands there now.
 */
export const isSecondTap = () => isTwice;

/** Somebody has typed, or read why a change failed: the next tap is meant. */
export const nextTapIsMeant = () => {
  last = undefined;
};
