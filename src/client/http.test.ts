/*
 * Runs the client's calls against a test school over HTTP, with a store in memory in place of the
 * phone's. A test typically stores a session, sets the school's replies by method and path, makes
 * a call, and compares what the school recorded, what the caller was told and what the store
 * holds. The groups lead from what is sent and how answers are read to renewing an access token, a
 * change of account during a call, the stored session and public forms. Signals and waitFor fix
 * the order of events where a test depends on one answer coming late.
 */
import type { ServerResponse } from 'node:http';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { memoryStore, signal, startSchool } from './testSchool';

/**
 * vi.mock is moved above the imports, so its factory can use only what vi.hoisted made before
 * them. The getter looks the store up at each access, which lets beforeEach put a new one in
 * place.
 */
const phone = vi.hoisted(() => ({ store: undefined as unknown as ReturnType<typeof memoryStore> }));
vi.mock('@/device/store', () => ({
  get secureStorage() {
    return phone.store.secureStorage;
  },
}));

type Http = typeof import('./http');
let http: Http;
let server: typeof import('./server');
let school: Awaited<ReturnType<typeof startSchool>>;

const abebe = { accessToken: 'abebe-1', refreshToken: 'abebe-refresh', schoolSlug: 'addis' };
const sara = { accessToken: 'sara-1', refreshToken: 'sara-refresh', schoolSlug: 'adama' };

beforeEach(async () => {
  phone.store = memoryStore();
  // The session and the handler for a lost one live in the http module. Loading it anew keeps them
  // from leaking into the next test, which is why tests go through the `http` and `server`
  // variables and not through a static import.
  vi.resetModules();
  [http, server, school] = await Promise.all([import('./http'), import('./server'), startSchool()]);
  await server.saveServer(school.address);
});
afterEach(async () => {
  vi.useRealTimers();
  await school.close();
});

/**
 * Turns either outcome into a plain object, so that one toEqual covers both. Of an error it keeps
 * three fields; `details` has to be checked on the error itself.
 */
const failure = (call: Promise<unknown>) =>
  call.then(
    value => ({ value }),
    error => ({ statusCode: error.statusCode, errorCode: error.errorCode, message: error.message }),
  );
/**
 * Status 0 is what errorText recognises as being offline, whatever the message says.
 */
const offline = { statusCode: 0, errorCode: 'NETWORK', message: 'offline' };
const accountChanged = { statusCode: 499, errorCode: 'STALE_IDENTITY', message: 'The account changed.' };

describe('what goes out', () => {
  const json = 'application/json';
  // The rows are compared with toMatchObject, so a row checks just the fields it names, and one
  // given as undefined must be absent. In the emoji row, slice cuts a surrogate pair in two.
  // encodeURIComponent throws on such a half, so the reason has to be mended first; it arrives as
  // %EF%BF%BD, the replacement character.
  it.each<[string, (api: Http['api']) => Promise<unknown>, object]>([
    [
      'a query keeps 0 and false and drops what is empty',
      api => api.get('/a', { query: { none: null, empty: '', page: 0, all: false, 'naïve q': '(é) & co' } }),
      { method: 'GET', path: '/a?page=0&all=false&na%C3%AFve%20q=(%C3%A9)%20%26%20co', body: '' },
    ],
    ['a post without a body', api => api.post('/a'), { method: 'POST', body: '{}', type: json }],
    ['a patch without a body', api => api.patch('/a'), { method: 'PATCH', body: '', type: undefined }],
    ['a put', api => api.put('/a', { x: 1 }), { method: 'PUT', body: '{"x":1}', type: json }],
    [
      'a delete with its reason',
      api => api.delete('/a', { body: { reason: 'Left, sadly' }, reason: 'Left, sadly' }),
      { method: 'DELETE', body: '{"reason":"Left, sadly"}', reason: 'Left%2C%20sadly' },
    ],
    [
      'a reason cut in the middle of an emoji',
      api => api.post('/a', {}, { reason: 'Well done 🎉'.slice(0, -1) }),
      { reason: 'Well%20done%20%EF%BF%BD' },
    ],
    [
      'a signed-in call',
      api => api.get('/a'),
      { token: 'Bearer abebe-1', school: 'addis', client: 'mobile', cache: 'no-store' },
    ],
    [
      'a public call of another school',
      api => api.get('/a', { school: 'bole' }),
      { token: undefined, school: 'bole' },
    ],
    [
      'an empty school means the account',
      api => api.get('/a', { school: '' }),
      { token: 'Bearer abebe-1', school: 'addis' },
    ],
  ])('%s', async (_, call, expected) => {
    // 204 suits all rows, since they look at the request and not at the answer.
    school.routes = { 'GET /a': 204, 'POST /a': 204, 'PATCH /a': 204, 'PUT /a': 204, 'DELETE /a': 204 };
    await http.storeSession(abebe);
    await call(http.api);
    const { headers, ...sent } = school.calls[0];
    expect({
      ...sent,
      type: headers['content-type'],
      token: headers.authorization,
      school: headers['x-school-slug'],
      reason: headers['x-reason'],
      client: headers['x-vorl-client'],
      cache: headers['cache-control'],
    }).toMatchObject(expected);
  });

  // The boundary is made up when the form is written out, so a Content-Type set by hand would lack
  // it and the school could not take the body apart.
  it('a form, with the boundary that the form brings', async () => {
    school.routes = { 'POST /files': [200, { id: 'f1' }] };
    const form = new FormData();
    form.append('purpose', 'photo');
    expect(await http.api.upload('/files', form)).toEqual({ id: 'f1' });
    expect(school.calls[0].headers['content-type']).toMatch(/^multipart\/form-data; boundary=/);
    expect(school.calls[0].body).toContain('name="purpose"');
  });
});

// Storing a session without a school means removing the old slug. That this removal fails must not
// fail the sign-in.
it('a phone without room, which removes nothing, signs people in', async () => {
  phone.store.secureStorage.remove = () => Promise.reject(new Error('No space left on device'));
  await http.storeSession({ ...abebe, schoolSlug: null });
  expect(await http.hasStoredSession()).toBe(true);
});

describe('what comes back', () => {
  const unknown = { errorCode: 'UNKNOWN_ERROR', message: 'Something went wrong. Please try again.' };
  // Nothing at all (204) gives undefined, while a 200 whose body is empty or no JSON gives null,
  // as decodeJson does. The 204 that calls itself text/html still counts as an answer, because
  // exchange leaves that status out when it looks for web pages.
  it.each([
    ['a value', [200, [1, 2]], { value: [1, 2] }],
    ['nothing', 204, { value: undefined }],
    [
      'nothing, told as a web page',
      (_: unknown, response: ServerResponse) =>
        void response.writeHead(204, { 'Content-Type': 'text/html' }).end(),
      { value: undefined },
    ],
    ['an empty body', 200, { value: null }],
    ['a text that is not JSON', [200, '<html>'], { value: null }],
    ['an error page', [502, '<html>'], { statusCode: 502, ...unknown }],
    ['an error without words', [500, { errorCode: null }], { statusCode: 500, ...unknown }],
    [
      'the school’s own error',
      [409, { errorCode: 'CONFLICT', message: 'Taken' }],
      { statusCode: 409, errorCode: 'CONFLICT', message: 'Taken' },
    ],
  ] as const)('%s', async (_, reply, expected) => {
    school.routes = { 'GET /a': reply as never };
    expect(await failure(http.api.get('/a'))).toEqual(expected);
  });

  it('the fields that the school refused', async () => {
    const details = [{ field: 'phone', message: 'Too short' }];
    school.routes = { 'POST /a': [422, { errorCode: 'VALIDATION_FAILED', message: 'No', details }] };
    await expect(http.api.post('/a')).rejects.toMatchObject({ details });
  });

  // Status 200 is not enough: a page of HTML did not come from the school's API, so the post must
  // not pass for saved. The odd capitals check that the kind is compared without regard to case.
  it('a web page that says that all is well, as a network may that wants a sign-in first', async () => {
    school.routes = {
      'POST /a': (_, response) =>
        void response.writeHead(200, { 'Content-Type': 'Text/HTML; charset=utf-8' }).end('<html>'),
    };
    expect(await failure(http.api.post('/a'))).toEqual(offline);
  });

  // Three ways to get no whole answer: the connection drops before the headers, it drops after a
  // 201 and half a body, or nobody listens any more. All read as offline, even the one whose
  // status had said success.
  it('no answer at all, or one that breaks off', async () => {
    school.routes = {
      'GET /a': (_, response) => void response.destroy(),
      'POST /a': (_, response) => void response.writeHead(201).write('{"id":', () => response.destroy()),
    };
    expect(await failure(http.api.get('/a'))).toEqual(offline);
    expect(await failure(http.api.post('/a'))).toEqual(offline);
    await school.close();
    expect(await failure(http.api.get('/a'))).toEqual(offline);
  });

  it.each(['never begins', 'never ends'])('an answer that %s is given up after a while', async how => {
    // Only the timers are faked, so the minute's limit in exchange can be skipped through while
    // the request itself runs over a real connection.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const reached = signal();
    school.routes = {
      'GET /a': (_, response) => {
        if (how === 'never ends') response.writeHead(200).write('[1,');
        reached.give();
      },
    };
    const call = failure(http.api.get('/a'));
    await reached.given;
    let settled = false;
    void call.then(() => (settled = true));
    // One jump would not do for a body that never ends: its time limit starts anew once the
    // headers are there. Steps of ten seconds go on until whichever limit applies has run out.
    while (!settled) await vi.advanceTimersByTimeAsync(10_000);
    expect(await call).toEqual(offline);
  });
});

describe('an access token that ran out', () => {
  /** Knows only the newest token, as a school does; each renewal gives the next one. */
  const strictSchool = (renewal = signal()) => {
    // One ahead of the stored 'abebe-1', so the first call is refused. Renewing with
    // 'abebe-refresh' makes it 'after abebe-refresh'; a second renewal with 'abebe-refresh-2'
    // would change it again and void the token just handed out.
    let newest = 'abebe-2';
    school.routes = {
      'GET /a': call => (call.headers.authorization === `Bearer ${newest}` ? [200, 'true'] : 401),
      'POST /auth/refresh': async call => {
        await renewal.given;
        newest = `after ${JSON.parse(call.body).refreshToken}`;
        return [200, { accessToken: newest, refreshToken: 'abebe-refresh-2' }];
      },
    };
    return renewal;
  };

  it('is renewed once for ten calls, and each is sent once more', async () => {
    await http.storeSession(abebe);
    const renewal = strictSchool();
    const calls = Array.from({ length: 10 }, () => http.api.get('/a'));
    // The renewal is held open until the school has seen it, so that calls refused meanwhile have
    // to join it.
    await vi.waitFor(() => expect(school.callsTo('POST /auth/refresh')).toHaveLength(1));
    renewal.give();
    expect(await Promise.all(calls)).toEqual(Array(10).fill(true));
    // Ten refused with the old token and the same ten sent again with the new one.
    expect(school.callsTo('GET /a')).toHaveLength(20);
    expect(school.callsTo('POST /auth/refresh')).toHaveLength(1);
    expect(phone.store.items.get('vorl.refreshToken')).toBe('abebe-refresh-2');
  });

  it('is not renewed again for a refusal that comes late', async () => {
    await http.storeSession(abebe);
    strictSchool().give();
    const late = signal();
    // Holds back its 401 to the old token until another call has renewed it. By then the refusal
    // says nothing about the current token, so the call is just sent again.
    school.routes['GET /late'] = async call => {
      if (call.headers.authorization !== 'Bearer abebe-1') return [200, 'true'];
      await late.given;
      return 401;
    };
    const slow = http.api.get('/late');
    await http.api.get('/a');
    late.give();
    expect(await slow).toBe(true);
    expect(school.callsTo('POST /auth/refresh')).toHaveLength(1);
  });

  const refusal = { statusCode: 401, errorCode: 'TOKEN_EXPIRED', message: 'Sign in' };
  // The caller is told the first call's own 401, not the renewal's, the refresh token is gone from
  // the store, and the handler ran once.
  const endOfSession = { told: refusal, stored: undefined, lost: 1 };
  // The renewal got no clear verdict, so the person stays signed in: the refresh token is kept for
  // a later try, and the caller is told of a lost connection, not of the 401.
  const lostLine = { told: offline, stored: 'abebe-refresh', lost: 0 };
  // Of these replies, the school's 401 alone ends the session. A 403 sent as a web page comes from
  // the network in between and must not sign anybody out.
  it.each([
    ['refused', 401, endOfSession],
    ['refused for now', 429, lostLine],
    ['met by a broken server', 503, lostLine],
    [
      'lost on the way',
      (_call: unknown, response: ServerResponse): void => void response.destroy(),
      lostLine,
    ],
    ['answered by a page of the network', [200, '<html>'], lostLine],
    [
      'forbidden by a page of the network',
      (_call: unknown, response: ServerResponse): void =>
        void response.writeHead(403, { 'Content-Type': 'text/html' }).end('<html>'),
      lostLine,
    ],
  ] as const)('stays so when the renewal is %s', async (_, reply, expected) => {
    await http.storeSession(abebe);
    const onLost = vi.fn();
    http.setAuthLostHandler(onLost);
    school.routes = { 'GET /a': [401, refusal], 'POST /auth/refresh': reply as never };
    expect({
      told: await failure(http.api.get('/a')),
      stored: phone.store.items.get('vorl.refreshToken'),
      lost: onLost.mock.calls.length,
    }).toEqual(expected);
  });

  // No session was stored, so there is no refresh token and no renewal goes out. The handler
  // clears the session, and the caller is told of a changed account, for which errorText shows
  // nothing.
  it('is the end of the session when nothing is left to renew it with', async () => {
    http.setAuthLostHandler(() => void http.clearSession());
    school.routes = { 'GET /a': 401 };
    expect(await failure(http.api.get('/a'))).toEqual(accountChanged);
    expect(school.callsTo('POST /auth/refresh')).toHaveLength(0);
  });

  // With skipRefresh the 401 comes back after one request. Without it the call is sent, renewed
  // and sent again, and a second 401 is reported without another renewal, which rules out an
  // endless loop. As the renewal itself was granted, the session does not count as lost. Its
  // answer brings no new refresh token, so the old one stays stored.
  it('is reported at once where the caller asks for that, and after one more try in any case', async () => {
    await http.storeSession(abebe);
    const onLost = vi.fn();
    http.setAuthLostHandler(onLost);
    school.routes = { 'POST /a': 401, 'POST /auth/refresh': [200, { accessToken: 'abebe-2' }] };
    expect(await failure(http.api.post('/a', {}, { skipRefresh: true }))).toMatchObject({ statusCode: 401 });
    expect(school.calls).toHaveLength(1);
    expect(await failure(http.api.post('/a'))).toMatchObject({ statusCode: 401 });
    expect(school.calls.map(call => call.path)).toEqual(['/a', '/a', '/auth/refresh', '/a']);
    expect(onLost).not.toHaveBeenCalled();
    expect(phone.store.items.get('vorl.refreshToken')).toBe('abebe-refresh');
  });
});

describe('an account that changes while a call is under way', () => {
  // Both ways in which the account can change under a running call; the change is made inside the
  // school's reply, after the request has left.
  const switches: [string, () => Promise<void>][] = [
    ['someone else signs in', () => http.storeSession(sara)],
    ['the person signs out', () => http.clearSession()],
  ];

  it.each(switches)('drops the answer when %s', async (_, change) => {
    await http.storeSession(abebe);
    school.routes = {
      'GET /marks': async () => {
        await change();
        return [200, ['of Abebe’s class']];
      },
      'POST /marks': async (_, response) => {
        // The connection breaks after the change. The caller must hear of the changed account and
        // not of being offline, or the next person would be shown an error about a call that was
        // not theirs.
        await change();
        response.destroy();
      },
    };
    expect(await failure(http.api.get('/marks'))).toEqual(accountChanged);
    // The first half ended with the account changed, so the second needs its own starting session.
    await http.storeSession(abebe);
    expect(await failure(http.api.post('/marks'))).toEqual(accountChanged);
  });

  // A guard taken while nobody is signed in survives the sign-in that follows, since signing in is
  // itself such a task. One taken during a session throws as soon as that session ends.
  it('ends what one teacher began, also without a call, but no sign-in', async () => {
    const signIn = http.accountGuard();
    await http.storeSession(abebe);
    expect(signIn).not.toThrow();
    const lookUp = http.accountGuard();
    expect(lookUp).not.toThrow();
    await http.clearSession();
    expect(lookUp).toThrow('The account changed.');
  });

  it('never sends one teacher’s marks under another’s name', async () => {
    await http.storeSession(abebe);
    school.routes = {
      'POST /marks': async () => {
        // Sara is signed in by the time the 401 arrives. A renewal would succeed here, and sending
        // the call again would then save Abebe's marks with her token, so one request is all the
        // school may see.
        await http.storeSession(sara);
        return 401;
      },
      'POST /auth/refresh': [200, { accessToken: 'sara-2' }],
    };
    expect(await failure(http.api.post('/marks', { score: 12 }))).toEqual(accountChanged);
    expect(school.calls).toHaveLength(1);
  });

  it.each([
    ['granted', [200, { accessToken: 'abebe-2', refreshToken: 'abebe-refresh-2' }]],
    ['refused', 401],
  ] as const)('leaves no trace of a renewal that is %s late', async (_, reply) => {
    await http.storeSession(abebe);
    const lateAnswer = signal();
    const onLost = vi.fn();
    http.setAuthLostHandler(onLost);
    school.routes = {
      'POST /marks': 401,
      'POST /auth/refresh': async () => {
        await lateAnswer.given;
        return reply as never;
      },
    };
    const saving = failure(http.api.post('/marks', { score: 12 }));
    // The switch has to come while the renewal is under way; earlier, the call would be dropped
    // before it asked for one.
    await vi.waitFor(() => expect(school.callsTo('POST /auth/refresh')).toHaveLength(1));
    // From here on the late answer belongs to nobody. Granted, it must not overwrite Sara's
    // tokens; refused, it must not sign her out. Either way the marks are not sent again.
    await http.storeSession(sara);
    lateAnswer.give();
    expect(await saving).toEqual(accountChanged);
    expect(school.callsTo('POST /marks')).toHaveLength(1);
    expect(onLost).not.toHaveBeenCalled();
    expect(phone.store.items.get('vorl.refreshToken')).toBe('sara-refresh');
    expect(http.authHeaders()).toMatchObject({ Authorization: 'Bearer sara-1', 'X-School-Slug': 'adama' });
  });

  it('keeps the session of whom somebody sets aside while it is being renewed', async () => {
    await http.storeSession(abebe);
    school.routes = {
      'POST /auth/refresh': () => {
        // Set aside in the middle of the renewal, the session is no longer used for calls, hence
        // false and no Authorization header. Its new refresh token must still reach the store, as
        // the old one has already been traded in.
        http.setSessionAside();
        return [200, { accessToken: 'abebe-2', refreshToken: 'abebe-refresh-2' }];
      },
    };
    expect(await http.refreshSession()).toBe(false);
    expect(http.authHeaders()).not.toHaveProperty('Authorization');
    expect(phone.store.items.get('vorl.refreshToken')).toBe('abebe-refresh-2');
  });

  // Abebe's renewal is left without an answer. If renewals were shared across accounts, Sara's
  // would hang on it too.
  it('does not make the next account wait for the old one’s renewal', async () => {
    await http.storeSession(abebe);
    school.routes = {
      'POST /auth/refresh': call =>
        JSON.parse(call.body).refreshToken === 'sara-refresh' ? [200, { accessToken: 'sara-2' }] : undefined,
    };
    void http.refreshSession();
    await vi.waitFor(() => expect(school.calls).toHaveLength(1));
    await http.storeSession(sara);
    expect(await http.refreshSession()).toBe(true);
    expect(http.authHeaders().Authorization).toBe('Bearer sara-2');
  });

  it('keeps the newest session when a slow phone is still forgetting the last one', async () => {
    await http.storeSession(abebe);
    let step = 0;
    // Each step in the store takes 4 ms less than the one before: 20, 16, 12 and so on. Unless
    // they run in order, Sara's writes overtake the removals begun for Abebe and are then wiped by
    // them.
    phone.store.pause = () => new Promise(done => setTimeout(done, 20 - 4 * step++));
    void http.clearSession();
    // The token is out of use at once, although the store has not finished forgetting it.
    expect(http.authHeaders()).not.toHaveProperty('Authorization');
    await http.storeSession(sara);
    expect(Object.fromEntries(phone.store.items)).toMatchObject({
      'vorl.refreshToken': 'sara-refresh',
      'vorl.schoolSlug': 'adama',
    });
  });
});

describe('the stored session', () => {
  // The two keys are put into the store directly, as if left from an earlier run. Looking for a
  // session also loads the school, so the header is there even when the answer is false.
  it('brings the school back, whether or not there is a token to renew', async () => {
    phone.store.items.set('vorl.schoolSlug', 'addis');
    expect(await http.hasStoredSession()).toBe(false);
    expect(http.authHeaders()['X-School-Slug']).toBe('addis');
    phone.store.items.set('vorl.refreshToken', 'abebe-refresh');
    expect(await http.hasStoredSession()).toBe(true);
  });

  it('forgets the school of the last account when the next has none', async () => {
    await http.storeSession(abebe);
    // A school of null has to remove the stored slug; left in place, it would send Sara's calls to
    // the school of Abebe.
    await http.storeSession({ ...sara, schoolSlug: null });
    expect([...phone.store.items.keys()]).not.toContain('vorl.schoolSlug');
    await http.clearSession();
    // Clearing twice must work, since the second time there is nothing left to remove.
    await http.clearSession();
    expect(phone.store.items.has('vorl.refreshToken')).toBe(false);
  });
});

describe('a public form', () => {
  let tickets = 0;
  beforeEach(() => {
    tickets = 0;
    // This hook runs after the outer one, which has just started a new school. A minimum age of 0
    // still leaves the margin of 300 ms to wait.
    school.routes = { 'GET /form-ticket': () => [200, { ticket: `t${++tickets}`, minAgeMs: 0 }] };
  });
  const refused = [400, { errorCode: 'FORM_TICKET_INVALID', message: 'Again' }] as const;

  it('goes out once more with a new ticket when the first is refused', async () => {
    // Refuses t1 and takes t2, so success proves that the second try fetched a new ticket and did
    // not reuse the first.
    school.routes['POST /apply'] = call =>
      call.headers['x-form-ticket'] === 't1' ? [...refused] : [200, { id: 'a1' }];
    expect(await http.api.post('/apply', {}, { school: 'addis' })).toEqual({ id: 'a1' });
    expect(school.callsTo('POST /apply').map(call => call.headers['x-form-ticket'])).toEqual(['t1', 't2']);
  });

  // One new ticket is tried, not more: '/apply' goes out twice. For '/a' no ticket was sent, so
  // the same error code leads to no second try.
  it('reports a second refusal, and any where no ticket is needed', async () => {
    school.routes['POST /apply'] = school.routes['POST /a'] = [...refused];
    expect(await failure(http.api.post('/apply'))).toMatchObject({ errorCode: 'FORM_TICKET_INVALID' });
    expect(await failure(http.api.post('/a'))).toMatchObject({ errorCode: 'FORM_TICKET_INVALID' });
    expect([school.callsTo('POST /apply').length, school.callsTo('POST /a').length]).toEqual([2, 1]);
  });

  it('is not sent without a ticket, nor after the account changed while the ticket aged', async () => {
    const posting = failure(http.api.post('/apply'));
    // The ticket has been asked for but is still too young to use. Sara signs in during that wait,
    // so the form must be dropped before it is posted.
    await vi.waitFor(() => expect(tickets).toBe(1));
    await http.storeSession(sara);
    expect(await posting).toEqual(accountChanged);
    // Without a ticket the form stays on the phone and the caller is told offline, although the
    // school did answer, with 503.
    school.routes = { 'GET /form-ticket': 503 };
    expect(await failure(http.api.post('/apply'))).toEqual(offline);
    expect(school.callsTo('POST /apply')).toHaveLength(0);
  });
});
