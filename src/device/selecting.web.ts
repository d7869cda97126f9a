import type { FocusEvent } from 'react-native';

/**
 * `selectTextOnFocus` selects a moment late in the browser: a digit typed before that was replaced by the next.
 * Here a late selection, which a click needs, leaves alone what has been typed.
 */
export const selecting = (onFocus: () => void) => ({
  onFocus: ({ target }: FocusEvent) => {
    const field = target as unknown as HTMLInputElement;
    const { value } = field;
    field.select();
    setTimeout(() => {
      if (field.value === value && document.activeElement === field) field.select();
    });
    onFocus();
  },
});
