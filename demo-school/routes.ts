import type { Call, Rules } from './area';

export interface Route {
  /** Where it is answered. */
  file: string;
  method: string;
  path: string;
  rules: Rules<any, any>;
  handler: (call: Call<any, any>) => unknown;
}

/**
 * The routes in the order in which a path looks for its answer: "/library/rules" comes before "/library/:id",
 * whichever file it stands in. Two answers to the same path are a mistake that nobody should have to search for.
 */
export function inOrder<T extends Pick<Route, 'file' | 'method' | 'path'>>(routes: readonly T[]): T[] {
  const known = new Map<string, T>();
  for (const route of routes) {
    const { file, method, path } = route;
    // Whatever its parameters are called. The sign sorts them behind every word.
    const key = `${method} ${path.replace(/:\w+/g, '~')}`;
    const other = known.get(key);
    if (other) throw new Error(`${method} ${path} is answered in ${other.file} and in ${file}.`);
    known.set(key, route);
  }
  return [...known.keys()].sort().map(key => known.get(key)!);
}
