/** Sooner than this nobody has read a question: it is the second tap on the button that asks it. */
const READING_MS = 600;

/** For a question that is shown now: whether it can have been read since. */
export function readingOf() {
  const shownAt = performance.now();
  return () => performance.now() - shownAt >= READING_MS;
}
