/*
 * Runs printDocument over real HTTP against a school started for each test, with only the printer
 * and the phone's store replaced. Every test begins signed in with the access token "old" and the
 * refresh token "again", and sets the routes it needs before it prints.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { clearSession, storeSession } from './http';
import { printDocument } from './printDocument';
import { saveServer } from './server';
import { startSchool } from './testSchool';

/**
 * Hoisted, as vi.mock is moved above the imports and its factory needs this function by then.
 */
const printPage = vi.hoisted(() => vi.fn());
vi.mock('@/device/paper', () => ({ printPage }));
vi.mock('@/device/store', async () => (await import('./testSchool')).memoryStore());

let school: Awaited<ReturnType<typeof startSchool>>;
/**
 * A function, because the address is known only once beforeEach has started the school.
 */
const letter = () => `${school.address.api}/documents/1/render`;

beforeEach(async () => {
  printPage.mockClear();
  school = await startSchool();
  await saveServer(school.address);
  await storeSession({ accessToken: 'old', refreshToken: 'again' });
});
afterEach(async () => {
  await clearSession();
  await school.close();
});

// The first request carries "old" and gets 401; only a second one with the renewed token, still
// asking for HTML, gets the letter.
it('prints a page that only the renewed session may read', async () => {
  school.routes = {
    'POST /auth/refresh': [200, { accessToken: 'new' }],
    'GET /documents/1/render': ({ headers }) =>
      headers.authorization === 'Bearer new' && headers.accept === 'text/html' ? [200, '<p>Letter</p>'] : 401,
  };
  await printDocument(letter());
  expect(printPage).toHaveBeenCalledExactlyOnceWith('<p>Letter</p>');
});

// A 503 leaves open whether the session still holds, so the renewal counts as failed and ends in
// the error with status 0, not in a message about the document.
it('tells a lost line where the session could not be asked for', async () => {
  school.routes = { 'POST /auth/refresh': 503, 'GET /documents/1/render': 401 };
  await expect(printDocument(letter())).rejects.toMatchObject({ statusCode: 0 });
});

// In the last row the renewal is refused, not failed, so the first 401 stands and its number
// appears in the message.
it.each([
  ['the school’s words', [404, { message: 'It was withdrawn.' }], 'It was withdrawn.'],
  ['no words', [502, '<html>'], 'The document could not be opened (502).'],
  ['a session that cannot be renewed', 401, 'The document could not be opened (401).'],
] as const)('says why nothing opened: %s', async (_, reply, message) => {
  school.routes = { 'GET /documents/1/render': reply as 401 };
  await expect(printDocument(letter())).rejects.toThrow(message);
  expect(printPage).not.toHaveBeenCalled();
});
