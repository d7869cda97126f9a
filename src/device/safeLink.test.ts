import { expect, test } from 'vitest';
import { safeLink, webLink } from './safeLink';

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
