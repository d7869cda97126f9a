/*
 * Importing the schemas must not load zod; the first parse must, as require.cache shows.
 */
import { expect, it } from 'vitest';
import { reasonSchema } from '.';

const libraryIsLoaded = () => Object.keys(require.cache).some(file => /node_modules.zod/.test(file));

it('builds nothing until a schema is used, so that the app starts quickly', () => {
  // Has to precede the parse, because a loaded module stays in the cache.
  expect(libraryIsLoaded()).toBe(false);
  expect(reasonSchema.safeParse('too short').success).toBe(false);
  expect(libraryIsLoaded()).toBe(true);
});
