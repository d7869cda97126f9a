import * as phoneUrl from 'whatwg-url-minimum';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { memoryStore, startSchool } from './testSchool';

const phone = vi.hoisted(() => ({ store: undefined as unknown as ReturnType<typeof memoryStore> }));
vi.mock('@/device/store', () => ({
  get secureStorage() {
    return phone.store.secureStorage;
  },
}));

const start = () => {
  vi.resetModules();
  return import('./server');
};
let server: Awaited<ReturnType<typeof start>>;
beforeEach(async () => {
  phone.store = memoryStore();
  server = await start();
});
afterEach(() => vi.unstubAllGlobals());

describe.each([
  ['the browser’s', globalThis.URL],
  ['the phone’s', phoneUrl.URL],
])('a typed address, read by %s rules', (_, URL) => {
  it.each([
    [' School.Example ', 'https://school.example'],
    ['HTTP://School.Example:8080/login?next=1#top', 'http://school.example:8080'],
    ['https://school.example:443', 'https://school.example'],
    ['https://head:secret@school.example/', 'https://school.example'],
    ['localhost:4600', 'https://localhost:4600'],
    ['192.168.1.20:8080', 'https://192.168.1.20:8080'],
    ['school', undefined],
    ['http://[::1]:4600', undefined],
    ['   ', undefined],
    ['not a school.example', undefined],
    ['https://', undefined],
  ])('%s', (typed, web) => {
    vi.stubGlobal('URL', URL);
    expect(server.parseServer(typed)).toEqual(web && { web, api: `${web}/api/v1` });
  });
});

it('keeps the chosen server for the next run, and goes back to the built-in one', async () => {
  const builtIn = server.API_URL;
  expect(builtIn).toBe(server.BUILT_IN_API_URL);
  await server.saveServer(server.parseServer('http://school.example:8080'));
  expect([server.API_URL, server.WEB_URL, server.serverHost()]).toEqual([
    'http://school.example:8080/api/v1',
    'http://school.example:8080',
    'school.example:8080',
  ]);

  server = await start();
  expect(server.API_URL).toBe(builtIn);
  await server.loadServer();
  expect(server.API_URL).toBe('http://school.example:8080/api/v1');

  await server.saveServer();
  expect(server.API_URL).toBe(builtIn);
  expect(phone.store.items.size).toBe(0);
});

it('starts with the built-in server when the stored one cannot be read', async () => {
  phone.store.pause = () => Promise.reject(new Error('locked'));
  await server.loadServer();
  expect(server.API_URL).toBe(server.BUILT_IN_API_URL);
});

it.each([
  ['a school server', [401, { errorCode: 'UNAUTHENTICATED' }], true],
  ['an open door', [200, { errorCode: 'UNAUTHENTICATED' }], false],
  ['another site', [401, '<html>'], false],
  ['a server with other codes', [401, { errorCode: 17 }], false],
  ['nothing but a word', [401, 'null'], false],
] as const)('knows a school server by its answer: %s', async (_, reply, expected) => {
  const school = await startSchool({ 'GET /auth/me': reply as never });
  expect(await server.checkServer(school.address.api)).toEqual(expected ? school.address : undefined);
  expect(school.calls[0].headers).toMatchObject({ accept: 'application/json' });
  expect(school.calls[0].headers).not.toHaveProperty('x-vorl-client');
  await school.close();
  expect(await server.checkServer(school.address.api)).toBeUndefined();
});

it('goes by the address that a school server sends its callers on to', async () => {
  const school = await startSchool({ 'GET /auth/me': [401, { errorCode: 'UNAUTHENTICATED' }] });
  const old = await startSchool({
    'GET /auth/me': (_, response) => {
      response.writeHead(301, { location: `${school.address.api}/auth/me` }).end();
    },
  });
  expect(await server.checkServer(old.address.api)).toEqual(school.address);
  await Promise.all([school.close(), old.close()]);
});
