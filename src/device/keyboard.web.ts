import type { RefObject } from 'react';
import type { View } from 'react-native';

// The browser scrolls a focused field into view by itself. That scroll would count as a drag, and the
// field would lose the focus it has just got.
export const keyboardDismissMode = 'none';

export const useKeyboardOverlap = (_view: RefObject<View | null>) => 0;
