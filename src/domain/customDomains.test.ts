/*
 * Checks the two steps for a typed domain: `normaliseHostname` cuts it down to a host name without
 * judging it, and `hostnameProblem` then returns the first fault it finds or null. The last test
 * covers matching a host to a domain.
 */
import { describe, expect, it } from 'vitest';
import { hostnameProblem, isUnderDomain, normaliseHostname } from './customDomains';

describe('a typed domain name', () => {
  // The path goes before the port, since a port is only cut at the very end. A leading "//" leaves
  // nothing, and "#top" stays for the next step to turn down.
  it.each([
    ['  HTTPS://Web.School.Example/about?ref=x  ', 'web.school.example'],
    ['school.example:443/path', 'school.example'],
    ['school.example?x=1', 'school.example'],
    ['school.example...', 'school.example'],
    ['ftp://school.example', 'school.example'],
    ['//school.example', ''],
    ['school.example#top', 'school.example#top'],
  ])('%j is read as %j', (typed, hostname) => {
    expect(normaliseHostname(typed)).toBe(hostname);
  });

  const hyphens = 'Use only letters, numbers and hyphens, and do not start or end a part with a hyphen.';
  const ending = 'That does not end in a valid domain ending.';
  // 25 * 10 + 3 = 253 characters, the longest allowed; the "d" added below makes 254.
  const long = `${'abcdefghi.'.repeat(25)}abc`;
  it.each([
    ['', 'Enter a domain name.'],
    [`${long}d`, 'That domain name is too long.'],
    [long, null],
    ['192.168.1.10', 'Enter a domain name, not an IP address.'],
    ['school.example:80', 'Enter a domain name without a port.'],
    ['my_school.example', 'Domain names cannot contain underscores.'],
    ['localhost', 'Enter a full domain name, such as yourschool.edu.et.'],
    ['-school.example', hyphens],
    ['school-.example', hyphens],
    ['school..example', hyphens],
    [`${'a'.repeat(64)}.example`, hyphens],
    ['school.example#top', hyphens],
    ['school.x', ending],
    ['school.123', ending],
    ['school.xn--p1ai', ending],
    ['web.school.example', null],
  ])('%j: %j', (hostname, problem) => {
    expect(hostnameProblem(hostname)).toBe(problem);
  });
});

// The match needs a dot in front of the domain; a bare ending would let badschool.example through.
it('does not take a neighbour for a part of the domain', () => {
  expect(isUnderDomain('a.school.example', 'school.example')).toBe(true);
  expect(isUnderDomain('school.example', 'school.example')).toBe(true);
  expect(isUnderDomain('badschool.example', 'school.example')).toBe(false);
});
