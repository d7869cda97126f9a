/*
 * Checks which addresses `webLink` and `safeLink` let through, and that they refuse the others by
 * throwing.
 */
import { expect, test } from 'vitest';
import { safeLink, telephone, webLink } from './safeLink';

// The scheme is compared in lower case, but the address keeps its own case and loses only the
// outer spaces.
test.each(['https://school.et/a?b=c', 'HTTP://school.et', ' https://school.et '])(
  'opens %s anywhere',
  address => {
    expect(webLink(address)).toBe(address.trim());
    expect(safeLink(address)).toBe(address.trim());
  },
);

test.each(['tel:+251911223344', 'mailto:office@school.et?subject=Re%3A%20Fees'])(
  'hands %s to the phone only',
  address => {
    expect(safeLink(address)).toBe(address);
    expect(() => webLink(address)).toThrow();
  },
);

// The line break in the last one needs the `s` flag: without it the match would end at "1" and
// leave "#2" standing.
test.each([
  ['0911 22-33-44', '0911223344'],
  ['+251 (911) 223344', '+251911223344'],
  ['**21*0911222333#', '210911222333'],
  ['1\n#2', '12'],
])('dials of %j digits alone', (typed, dialled) => {
  expect(safeLink(telephone(typed))).toBe(`tel:${dialled}`);
});

test.each([
  'javascript:alert(1)',
  '\tJaVaScript:alert(1)',
  'java\nscript:alert(1)',
  'intent://x#Intent;end',
  'file:///etc/hosts',
  'data:text/html,hi',
  'school.et',
  '',
])('refuses %j', address => {
  expect(() => safeLink(address)).toThrow();
  expect(() => webLink(address)).toThrow();
});
