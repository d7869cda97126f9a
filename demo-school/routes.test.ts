/*
 * Checks the order that `inOrder` gives to routes and the clash that it refuses, with routes cut
 * down to file, method and path.
 */
import { expect, test } from 'vitest';
import { inOrder } from './routes';

const route = (path: string, file = 'areas/library.ts', method = 'GET') => ({ file, method, path });

test('a particular path answers before one with a parameter, whatever the order of the files', () => {
  const routes = [
    '/:area/rules',
    '/library/:id',
    '/library/:id/loans',
    '/library/rules',
    '/library/rules/:id',
  ];
  // Parameters are sorted as "~", which stands behind every letter, so "rules" comes before ":id"
  // at the same place.
  expect(inOrder(routes.map(path => route(path))).map(({ path }) => path)).toEqual([
    '/library/rules',
    '/library/rules/:id',
    '/library/:id',
    '/library/:id/loans',
    '/:area/rules',
  ]);
});

test('two answers to one path stop the start and name both files', () => {
  const mine = route('/library/loans/:id');
  // Another method makes another route, so GET and POST may share a path. The names `:id` and
  // `:loanId` make no difference, so the second pair clashes.
  expect(() => inOrder([mine, route('/library/loans/:id', 'areas/desk.ts', 'POST')])).not.toThrow();
  expect(() => inOrder([mine, route('/library/loans/:loanId', 'areas/desk.ts')])).toThrow(
    /areas\/library\.ts and in areas\/desk\.ts/,
  );
});
