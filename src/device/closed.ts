import { useEffect } from 'react';
import { Keyboard, type ViewProps } from 'react-native';

/**
 * For the view around fields that are closed, which lets no touch through: takes the keyboard away from them, and hides
 * them from whoever hears the screen and would press them without a touch.
 */
export function useClosed(isClosed: boolean): ViewProps {
  useEffect(() => {
    if (isClosed) Keyboard.dismiss();
  }, [isClosed]);
  return { 'aria-hidden': isClosed };
}
