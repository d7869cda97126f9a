// Begins when this file has run to its end. The libraries below throw and catch errors as they start, and
// for each the browser would read the whole file again to say on which of its lines that was.
// eslint-disable-next-line @typescript-eslint/no-require-imports -- `import()` would put it in a file of its own
queueMicrotask(() => require('expo-router/entry'));

/** Never called: what is named here comes in the first file, all other pages when they are opened. */
export const firstPages = () => require.context('./app', true, /(_layout|sign-in)\.tsx$/);
