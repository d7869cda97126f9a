import { useEffect, useState, type RefObject } from 'react';
import { Keyboard, type KeyboardMetrics, type View } from 'react-native';

export const keyboardDismissMode = 'on-drag';

/**
 * How many points of a view the open keyboard covers. The view itself must not move with the answer:
 * it keeps its frame and pads its content.
 */
export function useKeyboardOverlap(view: RefObject<View | null>) {
  const [overlap, setOverlap] = useState(0);
  useEffect(() => {
    const cover = (keyboard: KeyboardMetrics) =>
      view.current?.measureInWindow((_x, y, _width, height) =>
        setOverlap(Math.max(0, y + height - keyboard.screenY)),
      );
    // One that is open already is not told of.
    const open = Keyboard.metrics();
    if (open) cover(open);
    const shown = Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => cover(endCoordinates));
    const hidden = Keyboard.addListener('keyboardDidHide', () => setOverlap(0));
    return () => {
      shown.remove();
      hidden.remove();
    };
  }, [view]);
  return overlap;
}
