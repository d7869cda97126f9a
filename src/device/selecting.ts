/** Lets an input select its whole text when it gets the focus, so that typing replaces it. */
export const selecting = (onFocus: () => void) => ({ selectTextOnFocus: true, onFocus });
