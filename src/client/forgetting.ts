const holders = new Set<() => unknown>();

/**
 * For whatever holds something of a person outside the query cache, such as a token or files on the phone: the
 * function that forgets it. Sign up where it is held, as the file runs.
 */
export function forgetAfterSession(forget: () => unknown): void {
  holders.add(forget);
}

/** The session has ended: all forget what they hold. Nobody needs to wait, and one that fails stops no other. */
export function forgetSession(): void {
  for (const forget of holders) new Promise(done => done(forget())).catch(() => {});
}
