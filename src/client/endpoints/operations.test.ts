/*
 * Checks the endpoint objects of this directory against the table in `operations.txt`. `read`
 * turns a line of the table into arguments and the expected request, `make` calls the operation
 * against a stubbed `fetch` and describes what was sent, and the two must be equal. The stub
 * shares `sent`, `refreshes` and `answer` with the tests, and `beforeEach` sets them afresh. The
 * tests at the end cover path encoding, error texts and other behaviour that the table can't
 * express.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { api, path } from '../adapter';
import { storeSession } from '../http';
import { API_URL, saveServer } from '../server';
import { cms } from './cms';
import { documents } from './documents';
import { files } from './files';

// Vitest lifts this call above the imports, so the factory has to import its helper itself.
vi.mock('@/device/store', async () => (await import('../testSchool')).memoryStore());

type Operations = Record<string, (...args: unknown[]) => Promise<unknown>>;
type Values = Record<string, unknown>;

/** Every endpoint object by its name; those of the app's own set begin with "app.". */
async function allObjects() {
  const objects: Record<string, Operations> = {};
  for (const file of readdirSync(import.meta.dirname)) {
    // `\w+` admits no dot, so `library.ts` gives "library" while this test file is passed over and
    // doesn't import itself.
    const area = /^(\w+)\.ts$/.exec(file)?.[1];
    if (!area) continue;
    const module = await import(/* @vite-ignore */ `${import.meta.dirname}/${file}`);
    // The exported object must bear the name of its file; otherwise this is undefined and the test
    // for it fails.
    if (area !== 'app') objects[area] = module[area];
    else for (const name in module.appEndpoints) objects[`app.${name}`] = module.appEndpoints[name];
  }
  return objects;
}

const RECORD = { reason: 'It rained, all day', note: 'ዝናብ', count: 0 };
/**
 * Holds characters that need encoding, and two values that must be left out. The expected query is
 * `search=a%26b%3Dc&page=2`.
 */
const QUERY = { search: 'a&b=c', page: 2, status: '', branchId: null };

const PICTURE = new Blob(['picture'], { type: 'image/jpeg' });

/**
 * Picks an argument by the name of the parameter. The fallback text begins with that name, so
 * swapped ids show up in the URL, and its slash, dots and signs reveal any id that isn't encoded.
 */
function sample(name: string): unknown {
  if (/^(body|data|policy|extra)$/.test(name)) return RECORD;
  if (name === 'query') return QUERY;
  if (/^(is|include|active|open|notify|covered|make)/.test(name) && name !== 'items') return true;
  if (/(Ids|ids|answers|bands|items|questions|categories|scores)$/.test(name)) return [{ first: 1 }, {}];
  if (name === 'file') return PICTURE;
  if (name === 'picked') return { uri: 'blob:1', name: 'photo.jpg', mimeType: PICTURE.type, file: PICTURE };
  return `${name}/../1?a=b&c#d %`;
}

/**
 * Text that parses as JSON is a literal. Anything else is a dotted path into the arguments:
 * `picked.name` gives "photo.jpg".
 */
const valueOf = (text: string, args: Values) => {
  try {
    return JSON.parse(text);
  } catch {
    return text.split('.').reduce<unknown>((value, key) => (value as Values)[key], args);
  }
};

/** Reads `{name, other: "text", ...record}`. */
const recordOf = (text: string, args: Values): Values =>
  Object.assign(
    {},
    ...Array.from(text.matchAll(/(\.{3})?(\w+)(?:: ("[^"]*"|[\w.]+))?/g), ([, spread, name, value]) =>
      spread ? args[name] : { [name]: valueOf(value ?? name, args) },
    ),
  );

/**
 * A field is `query`, which unfolds the whole record, `name=value` with a literal, or a bare name
 * that takes its value from the arguments.
 */
const queryOf = (text: string, args: Values) =>
  text
    .split('&')
    .flatMap((field): [string, unknown][] => {
      if (field === 'query') return Object.entries(args.query as object);
      const [name, value] = field.split('=');
      return [[name, value ?? args[name]]];
    })
    .filter(([, value]) => value !== null && value !== '')
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&');

/** What a line of the table says: the arguments of the call, and the request that they make. */
function read(line: string) {
  // The pattern isn't anchored, so `name` is the word right before the bracket and the object's
  // prefix is skipped. The local `path` hides the imported tag within this function.
  const [, name, given, method, path, rest] = /(\w+)\((.*?)\) ([A-Z]+) (\S+) ?(.*)$/.exec(line)!;
  const args: Values = {};
  // Arguments are passed on in the order written, so a line must list them as the signature does.
  for (const [, name, value] of given.matchAll(/(\w+)(?:=("[^"]*"|\{[^}]*\}|\w+))?/g)) {
    args[name] = value ? JSON.parse(value) : sample(name);
  }
  // `refreshes` starts out true because the stub answers 401, upon which an ordinary call tries to
  // renew its session.
  const request: Values = {
    method,
    url: API_URL + path.replace(/:(\w+)/g, (_, name) => encodeURIComponent(args[name] as string)),
    refreshes: true,
  };
  // A braced record may hold spaces and is taken as one piece. `reason=body.reason` loses its
  // first seven characters and is looked up as `body.reason`; a bare `reason` falls back to the
  // argument of that name.
  for (const [part, record] of rest.matchAll(/(?:form)?\{(.*?)\}|\S+/g)) {
    if (part.startsWith('?')) request.url += `?${queryOf(part.slice(1), args)}`;
    else if (part.startsWith('form')) request.form = { ...recordOf(record, args), file: expect.any(Blob) };
    else if (part.startsWith('{')) request.body = recordOf(record, args);
    else if (part.startsWith('reason')) request.reason = valueOf(part.slice(7) || 'reason', args);
    else if (part === 'school') request.school = args.schoolSlug;
    else if (part === 'no-refresh') request.refreshes = false;
    else request.body = args[part];
  }
  if (request.body) request.body = JSON.parse(JSON.stringify(request.body));
  return { name, args: Object.values(args), request };
}

const lines = readFileSync(`${import.meta.dirname}/operations.txt`, 'utf8')
  .split('\n')
  .filter(line => line && !line.startsWith('#'));

const sent = vi.fn<(url: string, init: RequestInit) => void>();
const refreshes = vi.fn();
let answer: () => Response;

beforeEach(async () => {
  vi.clearAllMocks();
  answer = () => Response.json({ message: 'Sign in first' }, { status: 401 });
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    // Answered without being recorded, since `make` expects exactly one sent request.
    if (url.endsWith('/form-ticket')) return Response.json({ ticket: 'ticket', minAgeMs: 0 });
    if (url.endsWith('/auth/refresh')) {
      refreshes();
      // The renewal is counted but fails, so no new token arrives with which to repeat the call.
      return new Response('', { status: 503 });
    }
    sent(url, init);
    return answer();
  });
  await storeSession({ accessToken: 'token', refreshToken: 'again', schoolSlug: 'own-school' });
});

/** Makes the call and tells what was sent. */
async function make(operation: Operations[string], args: unknown[]) {
  // One test runs many lines of the table, and `beforeEach` runs only once for them, so the counts
  // are cleared before each call.
  vi.clearAllMocks();
  await expect(operation(...args)).rejects.toThrow(/^(Sign in first|offline)$/);

  expect(sent).toHaveBeenCalledOnce();
  const [url, { method, headers, body }] = sent.mock.lastCall!;
  const header = (key: string) => new Headers(headers).get(key);
  const made: Values = { method, url, refreshes: refreshes.mock.calls.length > 0 };
  if (body instanceof FormData) made.form = Object.fromEntries(body);
  else if (body) made.body = JSON.parse(body as string);
  if (header('X-Reason')) made.reason = decodeURIComponent(header('X-Reason')!);
  // Without a token the call speaks for a school named by the caller, so only then is the school
  // compared.
  if (!header('Authorization')) made.school = decodeURIComponent(header('X-School-Slug')!);
  return made;
}

/** These make no request to the school's API. */
const OTHERS = ['cms.refreshPublicSite', 'documents.renderUrl', 'practice.picture'];

// The callback is async because the modules must be loaded before `it.each` can register a test
// for each object.
describe('every operation makes its request', async () => {
  it.each(Object.entries(await allObjects()))('%s', async (object, operations) => {
    const tested = new Set<string>();
    // The dot keeps `me` from also taking the lines of an object whose name merely starts with
    // "me".
    for (const line of lines.filter(line => line.startsWith(`${object}.`))) {
      const { name, args, request } = read(line);
      // The line stands on both sides so that a failure shows which one it was.
      expect({ line, ...(await make(operations[name], args)) }).toEqual({ line, ...request });
      tested.add(name);
    }
    // An operation without a line in the table fails here unless `OTHERS` lists it.
    const untested = Object.keys(operations).filter(name => !tested.has(name));
    expect(untested.filter(name => !OTHERS.includes(`${object}.${name}`))).toEqual([]);
  });
});

// URL parsers treat `%2e%2e` like `..`, so encoding the dots once wouldn't do; the percent sign is
// encoded too. In `..%2F..` the slash is already escaped, so it counts as one ordinary segment.
it('keeps an id that would climb up the path inside its segment', () => {
  const called = (id: string) => new URL(path`/students/${id}/photo`, 'https://school.example').pathname;
  expect(['..', '.', '%2e%2e', '../..'].map(called)).toEqual([
    '/students/%252E%252E/photo',
    '/students/%252E/photo',
    '/students/%252e%252e/photo',
    '/students/..%2F../photo',
  ]);
});

it('makes an ordinary signed-in call for an empty school', async () => {
  answer = () => Response.json({});
  await api.get('/apply/intake', { schoolSlug: '' });
  expect(sent.mock.calls[0][1].headers).toMatchObject({
    Authorization: 'Bearer token',
    'X-School-Slug': 'own-school',
  });
});

it('says what went wrong with a file when the server does not', async () => {
  answer = () => Response.json({}, { status: 413 });
  await expect(files.upload(PICTURE)).rejects.toThrow('The file could not be uploaded.');
});

it('names the printed document on the server of the moment', async () => {
  await saveServer({ api: 'https://own.example/api/v1', web: 'https://own.example' });
  expect(documents.renderUrl('d1')).toBe('https://own.example/api/v1/documents/d1/render');
  // `beforeEach` renews the session but not the server, so the saved address is taken back here.
  await saveServer();
});

it('tells whether the public website took the request to build its pages anew', async () => {
  const outcomes = [
    () => new Response(null, { status: 204 }),
    () => new Response('', { status: 404 }),
    () => {
      throw new TypeError('offline');
    },
  ].map(outcome => {
    // The three calls overlap, and this works only because each reaches `fetch` before the next
    // turn replaces `answer`.
    answer = outcome;
    return cms.refreshPublicSite('own-school');
  });
  expect(await Promise.all(outcomes)).toEqual([true, false, false]);
});
