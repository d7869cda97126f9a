import { expect, test } from 'vitest';
import { hueFor } from './hueFor';

test.each([
  ['', 'blue'],
  ['abc', 'orange'],
  ['Chess Club', 'orange'],
  // Its hash is the one number whose absolute value does not fit a signed 32-bit integer.
  ['polygenelubricants', 'rose'],
])('the hue of "%s" is %s', (name, hue) => {
  expect(hueFor(name)).toBe(hue);
});
