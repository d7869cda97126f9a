/*
 * Starts a demo school before each test, talks to it over HTTP and stops it afterwards.
 * `school.as` signs somebody in and returns a client whose calls reject with the school's message,
 * while `send` and `post` hand back the bare status and body, for tests that look at a refusal
 * itself.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { ROLE_DEFINITIONS } from '@/domain';
import { startDemoSchool, type DemoSchool } from './school';

let school: DemoSchool;
// The first start reads every area, which takes its time while others build.
beforeEach(async () => {
  school = await startDemoSchool();
}, 60_000);
afterEach(() => school.stop());

/**
 * The headers are taken out of `init` and copied by spreading, so they must be a plain object; a
 * `Headers` instance would spread to nothing. The answer must be JSON, or reading it rejects.
 */
async function send(path: string, { headers = {}, ...init }: RequestInit = {}) {
  const response = await fetch(`${school.url}/api/v1${path}`, { headers: { ...headers }, ...init });
  return { status: response.status, headers: response.headers, body: await response.json() };
}

const post = (path: string, body: unknown, headers = {}) =>
  send(path, { method: 'POST', body: JSON.stringify(body), headers });

test('lets one person in for every role, with a snapshot that says who they are', async () => {
  // The name to sign in with follows from the role: SCHOOL_ADMIN becomes "school.admin". A role
  // added to the definitions therefore needs an account of that name, or this test fails.
  for (const role of Object.keys(ROLE_DEFINITIONS)) {
    const name = role.toLowerCase().replaceAll('_', '.');
    const person = await school.as(name);
    const me = await person.get('/auth/me');
    expect(me.user).toMatchObject({ email: `${name}@selam.example`, roles: [role] });
    // Someone of the platform belongs to no school, so there the slug has to be undefined.
    expect(me.school?.slug).toBe(me.isPlatformUser ? undefined : 'selam');
  }
});

test('access tokens expire, refresh tokens work once', async () => {
  const { accessToken, refreshToken } = await school.as('teacher');
  const authorization = { Authorization: `Bearer ${accessToken}` };
  // Moves the school's clock 16 minutes on instead of waiting. The renewed token below is tried
  // under this later time too.
  school.setNow(new Date(Date.now() + 16 * 60_000));
  expect(await send('/auth/me', { headers: authorization })).toMatchObject({
    status: 401,
    body: { errorCode: 'UNAUTHENTICATED' },
  });
  const renewed = await post('/auth/refresh', { refreshToken });
  expect(
    await send('/auth/me', { headers: { Authorization: `Bearer ${renewed.body.accessToken}` } }),
  ).toMatchObject({
    status: 200,
  });
  // The same refresh token again, after it has been used above.
  expect((await post('/auth/refresh', { refreshToken })).status).toBe(401);
});

test.each([
  ['a page it does not know', '/nowhere', undefined, 404, 'NOT_FOUND'],
  ['a body that is not JSON', '/auth/login', '{', 400, 'BAD_REQUEST'],
  [
    'a body with a field at fault',
    '/auth/login',
    '{"identifier":"x","password":"y"}',
    400,
    'VALIDATION_FAILED',
  ],
  [
    'a wrong password',
    '/auth/login',
    '{"identifier":"teacher@selam.example","password":"y"}',
    401,
    'INVALID_CREDENTIALS',
  ],
  [
    'a two-step account without its code',
    '/auth/login',
    '{"identifier":"it.admin@selam.example","password":"Selam-2026"}',
    401,
    'MFA_REQUIRED',
  ],
])('refuses %s', async (_, path, body, status, errorCode) => {
  // The first case has no body at all, as its path is refused whatever is sent. The wrong password
  // goes with an existing account, so that the answer concerns the password and not the form of
  // the fields.
  expect(await send(path, { method: 'POST', body })).toMatchObject({ status, body: { errorCode } });
});

test('refuses a field that nobody knows, in a query, in a body, inside of it and beside a file', async () => {
  const officer = await school.as('finance.officer');
  const admin = await school.as('school.admin');
  await expect(officer.get('/finance/refunds?state=PENDING')).rejects.toThrow('The school knows no state.');
  const [{ id }] = (await admin.get('/branches')).items;
  // The id in the body only repeats the one in the path and is not complained about; the message
  // names `seats` alone.
  await expect(admin.patch(`/branches/${id}`, { id, seats: 950 })).rejects.toThrow('knows no seats.');
  const term = { sequence: 1, name: 'Term', startsOn: '2027-09-11', endsOn: '2028-01-20', isOpen: true };
  // The message gives the whole way to the field, with the index of the term in its list:
  // "terms.0.isOpen".
  await expect(admin.post('/academic/years', { ethiopianYear: 2020, terms: [term] })).rejects.toThrow(
    'knows no terms.0.isOpen.',
  );
  // A reason that the header says, too, is not lost.
  const closed = { id, reason: 'Moved' };
  // The same body is sent twice. It is refused without the third argument and accepted with it.
  await expect(admin.patch(`/branches/${id}`, closed)).rejects.toThrow('knows no reason.');
  await admin.patch(`/branches/${id}`, closed, 'Moved');

  const form = new FormData();
  form.append('file', new File(['…'], 'seal.png'));
  form.append('purpos', 'SIGNATURE');
  // No content type is set here: `fetch` writes it for a `FormData`, together with the boundary
  // that parts the fields.
  const headers = { Authorization: `Bearer ${admin.accessToken}` };
  expect(await send('/files', { method: 'POST', body: form, headers })).toMatchObject({
    status: 400,
    body: { message: 'The school knows no purpos.' },
  });
});

test('answers a page from another origin that asks with the headers of the app', async () => {
  // This is the question that a browser sends ahead of the real request, so it carries no token.
  // Only the headers of the answer matter, and the body is left unread.
  const response = await fetch(`${school.url}/api/v1/auth/me`, {
    method: 'OPTIONS',
    headers: { Origin: 'http://localhost:8081', 'Access-Control-Request-Method': 'GET' },
  });
  expect(response.headers.get('Access-Control-Allow-Origin')).toBe('http://localhost:8081');
  // The pattern wants the three names in this order, with anything between them.
  expect(response.headers.get('Access-Control-Allow-Headers')).toMatch(
    /Authorization.*X-School-Slug.*X-Reason/,
  );
});

test.each([
  ['student10', 'Grade 10'],
  ['student11', 'Grade 11'],
  ['student12', 'Grade 12'],
])('%s is in the grade of the name, and a child of the parent with the same number', async (name, grade) => {
  // "student10" is turned into "parent10", and both ask the same address. A parent may have
  // several children, so the grade only has to be among those returned.
  for (const who of [name, name.replace('student', 'parent')]) {
    const { children } = await (await school.as(who)).get('/portal/children');
    expect(children.map((child: any) => child.enrollment.gradeLevel.name)).toContain(grade);
  }
});
