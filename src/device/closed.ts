import { useEffect, type RefObject } from 'react';
import { Keyboard, type View } from 'react-native';

/** Takes the keyboard away from fields that are closed; the view around them lets no touch through. */
export function useClosed(_view: RefObject<View | null>, isClosed: boolean) {
  useEffect(() => {
    if (isClosed) Keyboard.dismiss();
  }, [isClosed]);
}
