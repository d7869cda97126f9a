/** Sooner than this nobody has read a question: it is the second tap on the button that asks it. */
const READING_MS = 600;

/** For a question that is shown now: gives what tells whether it can have been read. */
export function startReading() {
  const shownAt = performance.now();
  return () => performance.now() - shownAt >= READING_MS;
}
