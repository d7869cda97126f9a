import { secureStorage } from '@/device/store';
import { decodeJson, exchange } from './exchange';

const STORED_SERVER = 'vorl.server';

/** Long enough for a slow line, short enough for somebody who waits to hear that an address is wrong. */
const CHECK_LIMIT_MS = 20_000;

export interface ServerAddress {
  /** The web origin followed by "/api/v1". */
  api: string;
  /** Scheme, host and, where it is not the scheme's own, the port. */
  web: string;
}

const addressOf = (web: string): ServerAddress => ({ api: `${web}/api/v1`, web });

const BUILT_IN = addressOf(
  (process.env.EXPO_PUBLIC_SERVER || 'https://school.vorl-rured.example').replace(/\/+$/, ''),
);

export const BUILT_IN_API_URL = BUILT_IN.api;

/** The domain under which every school has its address. */
export const SERVICE_DOMAIN = process.env.EXPO_PUBLIC_SERVICE_DOMAIN || 'vorl-rured.example';

/** The current server. Read these where they are used and keep no copy: they change with the server. */
export let API_URL = BUILT_IN.api;
export let WEB_URL = BUILT_IN.web;

function switchTo(address: ServerAddress) {
  API_URL = address.api;
  WEB_URL = address.web;
}

/** Turns what somebody typed into a server's address, or into nothing when it cannot be one. */
export function parseServer(text: string): ServerAddress | undefined {
  const typed = text.trim();
  if (!typed) return undefined;
  try {
    const { protocol, hostname, host } = new URL(/^https?:\/\//i.test(typed) ? typed : `https://${typed}`);
    return hostname.includes('.') || hostname === 'localhost' ? addressOf(`${protocol}//${host}`) : undefined;
  } catch {
    return undefined;
  }
}

/** The host of the current server, for display. */
export function serverHost(): string {
  try {
    return new URL(API_URL).host;
  } catch {
    return API_URL;
  }
}

/** Goes back to the server chosen in an earlier run; without one the built-in server stays. */
export async function loadServer(): Promise<void> {
  try {
    const address = parseServer((await secureStorage.get(STORED_SERVER)) ?? '');
    if (address) switchTo(address);
  } catch {
    // The built-in server stays.
  }
}

/**
 * The school server that answers there, if one does: it refuses an unknown caller with an error code of its own. Where
 * that is at another address, such as "https" for "http", all calls must go there at once: only questions are sent on.
 */
export async function checkServer(apiUrl: string): Promise<ServerAddress | undefined> {
  try {
    const answer = await exchange(
      `${apiUrl}/auth/me`,
      { headers: { accept: 'application/json' } },
      CHECK_LIMIT_MS,
    );
    if (answer.status !== 401) return undefined;
    const body = decodeJson(await answer.text()) as { errorCode?: unknown } | null;
    return typeof body?.errorCode === 'string' ? parseServer(answer.url) : undefined;
  } catch {
    return undefined;
  }
}

/** Switches to a server and remembers it; without an address, back to the built-in one. */
export async function saveServer(address?: ServerAddress | null): Promise<void> {
  switchTo(address ?? BUILT_IN);
  if (address) await secureStorage.set(STORED_SERVER, address.web);
  else await secureStorage.remove(STORED_SERVER);
}
