import type { RefObject } from 'react';
import type { ScrollView, ScrollViewProps } from 'react-native';

/** Says how far a sideways scroll view is scrolled each time it has come to rest. Spread the answer over it. */
export const useScrollRest = (
  _scroll: RefObject<ScrollView | null>,
  onRest: (x: number) => void,
): Pick<ScrollViewProps, 'onMomentumScrollEnd'> => ({
  onMomentumScrollEnd: ({ nativeEvent }) => onRest(nativeEvent.contentOffset.x),
});

/** Calls it as soon as a finger scrolls. Spread the answer over a scroll view. */
export const onFingerScroll = (action: () => void): Pick<ScrollViewProps, 'onScrollBeginDrag'> => ({
  onScrollBeginDrag: action,
});
