/**
 * Touch feedback does nothing in the browser; callers need no check.
 */
const nothingToFeel = () => {};

export const tap = nothingToFeel;
export const success = nothingToFeel;
export const failure = nothingToFeel;
