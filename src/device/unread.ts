/** Sooner than this nobody has read a question: it is the second tap on the button that asks it. */
const READING_MS = 600;

/** For a question that is shown now: gives what tells whether it can have been read. */
export function startReading() {
  const shownAt = performance.now();
  return () => performance.now() - shownAt >= READING_MS;
}

/** A place on the screen; the phone doesn't tell where its questions stand. */
type Place = { pageX: number; pageY: number };

let answered: { at: number; place?: Place } | undefined;

/** For a question, whose buttons the app doesn't draw: one of them was pressed. */
export const noteAnswer = (place?: Place) => {
  answered = { at: performance.now(), place };
};

/** How long ago a question was answered, and where. */
export const lastAnswer = () => answered && { ...answered, ago: performance.now() - answered.at };
