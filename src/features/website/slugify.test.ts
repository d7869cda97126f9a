/*
 * Checks the addresses made from titles, while typing and when finished.
 */
import { expect, it } from 'vitest';
import { createSiteEventSchema } from '@/schemas';
import { addressFrom, addressSoFar, fixedSlug, slugify } from './slugify';

it.each([
  ['  Grade 10 — Results!  ', undefined, 'grade-10-results'],
  ['Café & Co', undefined, 'caf-co'],
  ['ሰላም', undefined, ''],
  ['ab cd', 3, 'ab-'],
])('%s', (title, longest, slug) => expect(slugify(title, longest)).toBe(slug));

it('lets somebody type an address of several words', () => {
  // Feeds the field letter by letter: "open-" has to keep its hyphen, or the next word would run
  // into it.
  const typed = [...'Open - day!'].reduce((field, letter) => addressSoFar(field + letter), '');
  expect(addressFrom(typed)).toBe('open-day');
});

// The last title is cut at 80 right after its hyphen, which must go too.
it.each([
  ['Open day', 'open-day'],
  ['የወላጆች ቀን', 'event-lqu5m2o0'],
  [`${'a'.repeat(79)} b`, 'a'.repeat(79)],
])('gives the event "%s" an address that the school takes', (title, expected) => {
  // A set moment keeps the ending the same on each run.
  const slug = fixedSlug(title, 'event', Date.UTC(2024, 0, 1));
  expect(slug).toBe(expected);
  expect(createSiteEventSchema.parse({ title, slug, startsAt: '2026-12-01T08:00:00Z' }).slug).toBe(expected);
});
