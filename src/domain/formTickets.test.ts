/*
 * Runs a table of HTTP methods and paths through the ticket check, covering the query string,
 * letter case, a trailing slash and the single path segment allowed for an event.
 */
import { expect, it } from 'vitest';
import { needsFormTicket } from './formTickets';

// A doubled slash leaves the event segment empty, and "a/b" makes it two, so neither matches.
it.each([
  ['POST', '/apply', true],
  ['post', '/apply?source=site', true],
  ['POST', '/site/events/8f2c/register', true],
  ['GET', '/apply', false],
  ['PATCH', '/registration', false],
  ['POST', '/form-ticket', false],
  ['POST', '/apply/', false],
  ['POST', '/Apply', false],
  ['POST', '/apply/8f2c/submit', false],
  ['POST', '/site/events//register', false],
  ['POST', '/site/events/a/b/register', false],
])('%s %s needs a ticket: %s', (method, path, expected) => {
  expect(needsFormTicket(method, path)).toBe(expected);
});
