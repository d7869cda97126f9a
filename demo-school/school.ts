import { readdirSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { serve, type ServerType } from '@hono/node-server';
import { Hono, type Context } from 'hono';
import { cors } from 'hono/cors';
import { FORM_TICKET_HEADER, needsFormTicket } from '@/domain';
import { may, Refusal, refuse, type Area, type AreaTools, type Call, type Rules, type School } from './area';
import { accountNamed, type Account } from './data/accounts';
import { DEMO_PASSWORD } from './data/people';
import { openBooks } from './data/perSchool';
import { makeRecords, type Records } from './data/records';
import { examSite } from './examSite';
import { inOrder, type Route } from './routes';
import { makeSessions, type Sessions } from './sessions';

export interface DemoSchool {
  /** Where it listens, as an origin: the API is below "/api/v1". */
  url: string;
  records: Records;
  sessions: Sessions;
  /** Sets the school's clock; without a moment it runs with the computer's again. */
  setNow(moment?: Date): void;
  /** Signs somebody in by the name before the "@" of their address and gives them the API. */
  as(name: string): Promise<Person>;
  stop(): Promise<void>;
}

/** The API as one signed-in person calls it, for tests that ask what the school now holds. */
export interface Person {
  account: Account;
  accessToken: string;
  refreshToken: string;
  get<T = any>(path: string): Promise<T>;
  post: Send;
  patch: Send;
  put: Send;
  remove: Send;
}

/** Sends a change; `reason` says why, where the school asks. */
type Send = <T = any>(path: string, body?: unknown, reason?: string) => Promise<T>;

/** Every file in areas/ and its folders; they are read once, and each school gets its own state from them. */
function loadAreas() {
  const folder = join(__dirname, 'areas');
  // The unit tests' runner reads TypeScript through `import` only, all others through `require`.
  // eslint-disable-next-line @typescript-eslint/no-require-imports
  const load = async (file: string) => (process.env.VITEST ? import(/* @vite-ignore */ file) : require(file));
  return Promise.all(
    readdirSync(folder, { recursive: true, encoding: 'utf8' })
      .filter(file => file.endsWith('.ts'))
      .map(async (file): Promise<[file: string, area: Area]> => [
        file,
        (await load(join(folder, file))).default,
      ]),
  );
}

// At once: what the journeys' runner has translated before its workers start, they need not translate again, each
// for itself.
const areas = loadAreas();

/** Starts a school with a fresh copy of its data. It listens on this computer only. */
export async function startDemoSchool({
  port = 0,
  now: start,
}: { port?: number; now?: Date } = {}): Promise<DemoSchool> {
  let fixed = start;
  const now = () => fixed ?? new Date();
  const records = makeRecords(now());
  const web = new Hono();
  const app = web.basePath('/api/v1');
  let url = '';
  /** Where the app was last opened in a browser. */
  let appUrl = '';
  const school: School = { records, now, address: () => url };
  const sessions = makeSessions(school);

  web.use(
    cors({
      origin: origin => origin,
      allowHeaders: [
        'Content-Type',
        'Authorization',
        'X-Vorl-Client',
        'X-School-Slug',
        'X-Reason',
        'X-Form-Ticket',
        'X-Exam-Client',
      ],
      allowMethods: ['GET', 'POST', 'PATCH', 'PUT', 'DELETE'],
      // The app goes by the date of an answer. It is the computer's, which a school with a clock of its own hides.
      exposeHeaders: start ? [] : ['Date'],
      maxAge: 600,
    }),
  );

  // As a proxy on the way may say it. An app that kept an answer would show it to the next person.
  web.use(async (context, next) => {
    await next();
    context.header('Cache-Control', 'max-age=600');
  });

  const answer = async (context: Context, { rules, handler }: Route) => {
    const { req } = context;
    appUrl = req.header('Origin') ?? appUrl;
    const caller = sessions.callerOf(req.header('Authorization'));
    if (!rules.open && !caller) refuse('UNAUTHENTICATED', 'Please sign in.');
    const slug = req.header('X-School-Slug');
    if (caller && slug && slug !== records.school.slug) {
      refuse('CROSS_TENANT_ACCESS_DENIED', 'This account belongs to another school.');
    }
    if (rules.can) checkPermission(caller!, rules.can);
    const reason = decodeURIComponent(req.header('X-Reason') ?? '');
    if (rules.reason && !reason) refuse('REASON_REQUIRED', 'Say why.');
    const path = req.path.slice('/api/v1'.length);
    if (needsFormTicket(req.method, path)) sessions.useTicket(req.header(FORM_TICKET_HEADER));

    const isForm = req.header('Content-Type')?.startsWith('multipart/form-data') ?? false;
    const form = isForm ? await req.formData() : new FormData();
    const text = isForm ? '' : await req.text();
    const sent = text ? JSON.parse(text) : isForm ? textsIn(form) : undefined;
    const call: Call = {
      account: caller!,
      caller,
      params: req.param(),
      query: check(rules.query, req.query()),
      body: check(rules.body, sent, { ...req.param(), reason }),
      form,
      reason,
      request: req.raw,
      ask: async (path, body) => {
        const answered = await app.request(`/api/v1${path}`, {
          method: body === undefined ? 'GET' : 'POST',
          headers: { Authorization: req.header('Authorization') ?? '' },
          body: body === undefined ? undefined : JSON.stringify(body),
        });
        return answered.ok ? answered.json() : null;
      },
    };
    const result = await handler(call);
    if (caller && req.method !== 'GET') {
      records.changes.push({
        at: now().toISOString(),
        accountId: caller.id,
        method: req.method,
        path,
        reason,
      });
    }
    if (result instanceof Response) return result;
    return result === undefined ? context.body(null, 204) : context.json(result);
  };

  const routes: Route[] = [];
  const toolsFor = (file: string): AreaTools => {
    const verb =
      (method: string): AreaTools['get'] =>
      (path: string, ...rest: unknown[]) => {
        const handler = rest.pop() as Route['handler'];
        const rules = (rest[0] ?? {}) as Route['rules'];
        routes.push({ file, method, path, rules, handler });
      };
    return {
      ...school,
      get: verb('GET'),
      post: verb('POST'),
      patch: verb('PATCH'),
      put: verb('PUT'),
      remove: verb('DELETE'),
    };
  };
  sessions.addRoutes(toolsFor('sessions.ts'));
  for (const [file, area] of await areas) area(toolsFor(`areas/${file}`));
  for (const route of inOrder(routes)) {
    app.on(route.method, route.path, context => answer(context, route));
  }

  // The public website stands beside the API and is asked to build its pages anew.
  web.post('/api/revalidate', context => context.json({ revalidated: true }));
  // Whoever follows an invitation chooses their password in the app.
  web.get('/accept-invitation', context => {
    const { pathname, search } = new URL(context.req.url);
    return appUrl ? context.redirect(appUrl + pathname + search) : context.notFound();
  });

  web.route('/', examSite(school));

  app.notFound(context =>
    context.json({ errorCode: 'NOT_FOUND', message: 'The school has no such page.' }, 404),
  );
  app.onError((error, context) => {
    const refusal =
      error instanceof Refusal
        ? error
        : error instanceof SyntaxError
          ? new Refusal('BAD_REQUEST', 'The request could not be read.')
          : new Refusal('INTERNAL_ERROR', 'The school could not answer.');
    if (refusal.errorCode === 'INTERNAL_ERROR') console.error(error);
    const { errorCode, message, details, status } = refusal;
    return context.json({ errorCode, message, details }, status as 400);
  });

  const server = await new Promise<ServerType>(resolve => {
    const listening: ServerType = serve({ fetch: app.fetch, port, hostname: '127.0.0.1' }, () =>
      resolve(listening),
    );
  });
  url = `http://localhost:${(server.address() as AddressInfo).port}`;
  openBooks(school);

  return {
    url,
    records,
    sessions,
    setNow: moment => {
      fixed = moment;
    },
    as: name => signIn(url, records, name),
    stop: () =>
      new Promise(resolve => {
        server.close(() => resolve());
        if ('closeAllConnections' in server) server.closeAllConnections();
      }),
  };
}

function checkPermission(account: Account, can: NonNullable<Rules<any, any>['can']>) {
  const [key, least] = typeof can === 'string' ? [can] : can;
  if (!may(account, key, least)) {
    refuse('INSUFFICIENT_PERMISSION', 'You do not have permission to do this.', { permission: key });
  }
}

/**
 * The checked value, or the refusal that names each field at fault. A field that nobody knows is one: a real server
 * leaves it out in silence, and the app would believe it saved. What the path or a header says may be said again.
 */
function check(schema: Rules<any, any>['body'], sent: any, saidElsewhere: Record<string, string> = {}) {
  const result = schema ? schema.safeParse(sent) : { success: true as const, data: {} };
  if (!result.success) {
    const details = result.error.issues.map(({ path, message }) => ({ field: path.join('.'), message }));
    refuse('VALIDATION_FAILED', details[0]?.message ?? 'Please check what you entered.', details);
  }
  const unknown = unreadIn(sent, result.data).filter(
    field => !(field in saidElsewhere && saidElsewhere[field] === sent[field]),
  );
  if (unknown.length) refuse('VALIDATION_FAILED', `The school knows no ${unknown.join(', ')}.`);
  return result.data;
}

/** What an upload says besides its file. */
const textsIn = (form: FormData) =>
  Object.fromEntries([...form].filter(([, value]) => typeof value === 'string'));

const isRecord = (value: unknown): value is Record<string, unknown> => !!value && typeof value === 'object';

/** The fields of what was sent that are not in what was read of it. */
const unreadIn = (sent: unknown, read: unknown): string[] =>
  !isRecord(sent) || !isRecord(read)
    ? []
    : Object.entries(sent).flatMap(([name, value]) =>
        name in read ? unreadIn(value, read[name]).map(field => `${name}.${field}`) : [name],
      );

async function signIn(url: string, records: Records, name: string): Promise<Person> {
  const account = accountNamed(records, name);
  const send = async (method: string, path: string, body?: unknown, headers: Record<string, string> = {}) => {
    const response = await fetch(`${url}/api/v1${path}`, {
      method,
      headers: { 'Content-Type': 'application/json', ...headers },
      body: method === 'GET' ? undefined : JSON.stringify(body ?? {}),
    });
    const text = await response.text();
    if (!response.ok) throw new Error(`${method} ${path} answered ${response.status}: ${text}`);
    return text ? JSON.parse(text) : undefined;
  };
  const session = await send('POST', '/auth/login', {
    identifier: account.email,
    password: DEMO_PASSWORD,
    ...(account.twoStepCode && { mfaCode: account.twoStepCode }),
  });
  const headers = { Authorization: `Bearer ${session.accessToken}` };
  const sender =
    (method: string): Send =>
    (path, body, reason = '') =>
      send(method, path, body, { ...headers, ...(reason && { 'X-Reason': encodeURIComponent(reason) }) });
  return {
    account,
    accessToken: session.accessToken,
    refreshToken: session.refreshToken,
    get: path => send('GET', path, undefined, headers),
    post: sender('POST'),
    patch: sender('PATCH'),
    put: sender('PUT'),
    remove: sender('DELETE'),
  };
}
