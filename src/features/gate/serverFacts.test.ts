/*
 * Checks how serverFacts splits an address into what a reader's menu asks for.
 */
import { expect, it } from 'vitest';
import { serverFacts } from './serverFacts';

// Two addresses name no port, so they cover the defaults: 443 for https and 80 for http.
it.each([
  ['https://selam.example/api/v1', 'selam.example', '443', 'on', false],
  ['http://school.local:4000/api/v1', 'school.local', '4000', 'off', false],
  ['http://192.168.1.20/api/v1', '192.168.1.20', '80', 'off', false],
  ['http://localhost:4000/api/v1', 'localhost', '4000', 'off', true],
])('tells a reader where to call: %s', (address, host, port, https, isLocal) => {
  expect(serverFacts(address)).toEqual({ host, port, https, isLocal });
});
