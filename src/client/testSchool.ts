import { createServer, type IncomingHttpHeaders, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';

/** A phone's store for tests. `pause` holds up every step on it, as a slow phone does. */
export function memoryStore() {
  const items = new Map<string, string>();
  const store = {
    items,
    pause: async () => {},
    secureStorage: {
      get: async (key: string) => {
        await store.pause();
        return items.get(key) ?? null;
      },
      set: async (key: string, value: string) => {
        await store.pause();
        items.set(key, value);
      },
      remove: async (key: string) => {
        await store.pause();
        items.delete(key);
      },
    },
  };
  return store;
}

export interface Call {
  method: string;
  /** Without the "/api/v1" before it, with the query. */
  path: string;
  headers: IncomingHttpHeaders;
  body: string;
}

/** A status, or a status with a body: a text as it is, anything else as JSON. */
type Reply = number | [status: number, body: unknown];
type Route = Reply | ((call: Call, response: ServerResponse) => Reply | void | Promise<Reply | void>);

/** A server on this computer that answers as each test wants: late, wrongly, half or not at all. */
export async function startSchool(routes: Record<string, Route> = {}) {
  const calls: Call[] = [];
  const server = createServer(async (request, response) => {
    const chunks: Buffer[] = [];
    for await (const chunk of request) chunks.push(chunk);
    const call: Call = {
      method: request.method ?? '',
      path: (request.url ?? '').replace(/^\/api\/v1/, ''),
      headers: request.headers,
      body: Buffer.concat(chunks).toString(),
    };
    calls.push(call);
    const route = school.routes[`${call.method} ${call.path.split('?')[0]}`] ?? 404;
    const reply = typeof route === 'function' ? await route(call, response) : route;
    if (reply === undefined) return;
    const [status, body] = typeof reply === 'number' ? [reply, ''] : reply;
    response.writeHead(status).end(typeof body === 'string' ? body : JSON.stringify(body));
  });
  await new Promise<void>(done => server.listen(0, '127.0.0.1', done));
  const web = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  const school = {
    routes,
    calls,
    address: { web, api: `${web}/api/v1` },
    /** The calls to one route, such as "POST /auth/refresh". */
    callsTo: (route: string) => calls.filter(call => `${call.method} ${call.path.split('?')[0]}` === route),
    close: () => {
      server.closeAllConnections();
      return new Promise(done => server.close(done));
    },
  };
  return school;
}

/** Something that a test lets happen when the time has come. */
export function signal() {
  let give!: () => void;
  const given = new Promise<void>(resolve => (give = resolve));
  return { give, given };
}
