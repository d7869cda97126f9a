/*
 * Checks the page paths under which visits are counted together, and the limits between the
 * ratings of page speed.
 */
import { expect, it } from 'vitest';
import { normalizeSitePath, vitalRating } from './siteVisits';

const uuid = '0b9d1f0e-6a53-4a6f-9a51-0C8E5D1B7F22';

// Codes of 23 and 25 letters lie on either side of the 24 at which a segment becomes ':id'. The
// dotted path is cut to 400 characters but stays readable, since a dot breaks the code pattern.
it.each([
  ['/am/news/2024/opening-day?ref=x', '/news/:id/opening-day', 'am'],
  ['/ti', '/', 'ti'],
  ['/om/', '/', 'om'],
  ['/tips', '/tips', null],
  ['/en/about', '/en/about', null],
  ['/AM/x', '/AM/x', null],
  [`/site/events/${uuid}/register`, '/site/events/:id/register', null],
  ['/a/12/345/678', '/a/12/:id/:id', null],
  [`/${'a'.repeat(25)}`, '/:id', null],
  [`/${'a'.repeat(23)}`, `/${'a'.repeat(23)}`, null],
  [`/${'a.'.repeat(300)}`, `/${'a.'.repeat(300)}`.slice(0, 400), null],
  ['', '/', null],
  ['?x=1', '/', null],
  ['/', '/', null],
  ['/about/#team', '/about', null],
])('%s is counted as %s', (visited, path, locale) => {
  expect(normalizeSitePath(visited)).toEqual({ path, locale });
});

// Both limits belong to the better rating.
it.each([
  ['INP', 200, 'good'],
  ['INP', 201, 'needs-work'],
  ['INP', 500, 'needs-work'],
  ['INP', 501, 'poor'],
  ['CLS', 0.1, 'good'],
  ['CLS', 0.26, 'poor'],
] as const)('%s of %d is %s', (vital, value, rating) => {
  expect(vitalRating(vital, value)).toBe(rating);
});
