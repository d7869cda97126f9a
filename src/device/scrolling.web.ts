/*
 * Bridges the phone's scroll props to the events of a browser. The resting place comes from a DOM
 * listener that an effect puts on the scroll view's own element, while the finger is reported
 * through an ordinary prop.
 */
import { useEffect, type RefObject } from 'react';
import type { ScrollView, ScrollViewProps } from 'react-native';

export function useScrollRest(
  scroll: RefObject<ScrollView | null>,
  onRest: (x: number) => void,
): Pick<ScrollViewProps, 'onMomentumScrollEnd'> {
  // The effect runs after the commit, when the ref has its element. An `onRest` that is new on
  // each render takes the listener off and puts it on again, so callers do well to keep it stable.
  useEffect(() => {
    const element = scroll.current?.getScrollableNode() as HTMLElement | undefined;
    const rested = () => onRest(element!.scrollLeft);
    element?.addEventListener('scrollend', rested);
    return () => element?.removeEventListener('scrollend', rested);
  }, [scroll, onRest]);
  // Nothing to spread: the listener does the work.
  return {};
}

// The browser tells of a finger that moves only once it scrolls.
export const onFingerScroll = (action: () => void): Pick<ScrollViewProps, 'onTouchMove'> => ({
  onTouchMove: action,
});
