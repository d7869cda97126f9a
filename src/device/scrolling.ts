import type { RefObject } from 'react';
import type { ScrollView, ScrollViewProps } from 'react-native';

/** Says how far a sideways scroll view is scrolled each time it has come to rest. Spread the answer over it. */
export const useScrollRest = (
  _scroll: RefObject<ScrollView | null>,
  onRest: (x: number) => void,
): Pick<ScrollViewProps, 'onMomentumScrollEnd'> => ({
  onMomentumScrollEnd: ({ nativeEvent }) => onRest(nativeEvent.contentOffset.x),
});
