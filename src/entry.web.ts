/* eslint-disable @typescript-eslint/no-require-imports -- an `import` would run at once, `import()` make files */

/** The bundler's way to a file that is needed later. */
const bundler = globalThis as unknown as { __loadBundleAsync: (file: string) => Promise<void> };

/** The file that later pages share comes after this one, and the document is ready when it has run, too. */
const sharedFile = new Promise<unknown>(resolve => document.addEventListener('DOMContentLoaded', resolve));

const needsNothing = (file: string) => /\/(am|om|ti)-\w+\.js$/.test(file);

// Begins when this file has run to its end. The libraries below throw and catch errors as they start, and
// for each the browser would read the whole file again to say on which of its lines that was.
queueMicrotask(() => {
  require('expo-router/entry');
  // What every page waits for, such as the font, is on its way while the router prepares itself.
  require('@/shell/RootLayout');

  const load = bundler.__loadBundleAsync;
  bundler.__loadBundleAsync = async file => {
    await Promise.all([load(file), needsNothing(file) || sharedFile]);
  };
});

/** Never called: what is named here comes in the first file, all other pages when they are opened. */
export const firstPages = () => require.context('./app', true, /(_layout|sign-in|\(tabs\)\/index)\.tsx$/);
