/** Nobody should have to wait longer for a dead line. */
export const PATIENCE_MS = 15_000;

/** Waits for the end of some work, good or bad, but not for ever. */
export function patiently(work?: Promise<unknown>) {
  return new Promise<void>(resolve => {
    const timer = setTimeout(resolve, PATIENCE_MS);
    const done = () => {
      clearTimeout(timer);
      resolve();
    };
    Promise.resolve(work).then(done, done);
  });
}
