/*
 * Checks that schoolSlug accepts names and web addresses, and gives an empty string when no
 * permitted character is left.
 */
import { expect, it } from 'vitest';
import { schoolSlug } from './schoolSlug';

it.each([
  [' Selam ', 'selam'],
  ['Selam Academy', 'selamacademy'],
  ['https://selam.vorl-rured.example/admissions', 'selam'],
  ['HTTP://st-mary.et', 'st-mary'],
  ['ሰላም', ''],
])('finds the short name in "%s"', (typed, slug) => {
  expect(schoolSlug(typed)).toBe(slug);
});
