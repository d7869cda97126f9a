/*
 * Checks what is read from links and bare text; the cut-off percent escape makes
 * decodeURIComponent throw, which must give an empty string.
 */
import { expect, test } from 'vitest';
import { pastedToken } from './pastedToken';

test.each([
  ['a link', 'https://selam.example/reset?token=ab%2Bcd&lang=am#top', 'ab+cd'],
  ['a link whose token comes later', ' https://selam.example/?x=1&token=abcdefghij ', 'abcdefghij'],
  ['the token alone', '  abcdefghij\n', 'abcdefghij'],
  ['text that cannot be decoded', '%E0%A4%A', ''],
])('reads %s', (_, text, token) => {
  expect(pastedToken(text)).toBe(token);
});
