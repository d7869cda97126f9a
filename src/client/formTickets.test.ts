/*
 * Checks that a form ticket is held back while too young, replaced when too old and used up by one
 * taking. The test school numbers the tickets it gives out, t1, t2 and so on, so a ticket tells
 * which fetch it came from.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startSchool } from './testSchool';

vi.mock('@/device/store', async () => (await import('./testSchool')).memoryStore());

const AGE_MARGIN_MS = 300;

let tickets: typeof import('./formTickets');
let school: Awaited<ReturnType<typeof startSchool>>;
let given: number;

beforeEach(async () => {
  // The primed ticket lives in a variable of the module, so a fresh copy keeps one test's ticket
  // out of the next.
  vi.resetModules();
  tickets = await import('./formTickets');
  given = 0;
  school = await startSchool({ 'GET /form-ticket': () => [200, { ticket: `t${++given}`, minAgeMs: 100 }] });
  await (await import('./server')).saveServer(school.address);
});
afterEach(async () => {
  vi.useRealTimers();
  await school.close();
});

const timed = async (take: Promise<string>) => {
  const begun = Date.now();
  return { ticket: await take, ms: Date.now() - begun };
};

it('holds a new ticket back until the server takes it', async () => {
  const { ticket, ms } = await timed(tickets.takeFormTicket());
  expect(ticket).toBe('t1');
  expect(ms).toBeGreaterThanOrEqual(100 + AGE_MARGIN_MS - 5);
  expect(school.calls[0].headers).not.toHaveProperty('x-vorl-client');
});

it('hands out at once what was fetched while the form was filled in, each ticket for one post', async () => {
  tickets.primeFormTicket();
  tickets.primeFormTicket();
  await vi.waitFor(() => expect(given).toBe(1));
  // 800 ms, twice the 400 ms that takeFormTicket would otherwise wait out.
  await new Promise(resolve => setTimeout(resolve, 2 * (100 + AGE_MARGIN_MS)));
  const { ticket, ms } = await timed(tickets.takeFormTicket());
  expect(ticket).toBe('t1');
  expect(ms).toBeLessThan(100 + AGE_MARGIN_MS);
  expect(await tickets.takeFormTicket()).toBe('t2');
});

it('paces a ticket that comes without its age by the usual one', async () => {
  school.routes = { 'GET /form-ticket': [200, { ticket: 'plain' }] };
  const { ms } = await timed(tickets.takeFormTicket());
  expect(ms).toBeGreaterThanOrEqual(1500 + AGE_MARGIN_MS - 5);
});

it('fetches anew in place of a ticket that is nearly three hours old', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  tickets.primeFormTicket();
  await vi.waitFor(() => expect(given).toBe(1));
  // The school counts the request before the client has stamped the ticket. Without this pause the
  // clock could jump first, and the ticket would count as new.
  await new Promise(resolve => setTimeout(resolve, 50));
  // Three hours less one minute are 10,740,000 ms; this is one more.
  vi.setSystemTime(Date.now() + 10_740_001);
  const taking = tickets.takeFormTicket();
  await vi.waitFor(() => expect(given).toBe(2));
  expect(await taking).toBe('t2');
});

it('tries twice, also after a failed fetch in advance, and then says why', async () => {
  // Fetch 1 gets 503 and fetch 2 brings t2. The next taking uses up fetches 3 and 4, both 503, and
  // fails with the last.
  school.routes = { 'GET /form-ticket': () => (++given === 2 ? [200, { ticket: 't2', minAgeMs: 0 }] : 503) };
  expect(await tickets.takeFormTicket()).toBe('t2');
  await expect(tickets.takeFormTicket()).rejects.toThrow('form ticket: 503');
  school.routes = { 'GET /form-ticket': [200, { minAgeMs: 0 }] };
  tickets.primeFormTicket();
  await expect(tickets.takeFormTicket()).rejects.toThrow();
});
