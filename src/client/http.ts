import { secureStorage } from '@/device/store';
import { ErrorCode } from '@/domain/errorCodes';
import { FORM_TICKET_HEADER, needsFormTicket } from '@/domain/formTickets';
import { encodePart } from './encode';
import { decodeJson, exchange, isSuccess, type Answer } from './exchange';
import { takeFormTicket } from './formTickets';
import { inPlainWords } from './plainWords';
import { API_URL } from './server';

const STORED_REFRESH_TOKEN = 'vorl.refreshToken';
const STORED_SCHOOL = 'vorl.schoolSlug';
/** Stands from the wish to sign out until the session is forgotten, for the app may end in between. */
const STORED_LEAVING = 'vorl.leaving';

/** Photos and documents travel slowly over a weak line. */
export const UPLOAD_LIMIT_MS = 10 * 60_000;

/** The one error of every call to the school's server. */
export class ApiError extends Error {
  constructor(
    /** The answer's HTTP status; 0 when no answer came, 499 when the account changed meanwhile. */
    readonly statusCode: number,
    readonly errorCode: string,
    message: string,
    /** What the server adds, such as the fields that it refuses. */
    readonly details?: unknown,
  ) {
    super(message);
    this.name = 'ApiError';
  }
}

const offline = () => new ApiError(0, 'NETWORK', 'offline');
const accountChanged = () => new ApiError(499, 'STALE_IDENTITY', 'The account changed.');

/** What another person began is over, and nobody's business any more. */
export const isAccountChanged = (error: unknown) => error instanceof ApiError && error.statusCode === 499;

/**
 * For what goes on after a call of its own has failed: ends it once whoever is signed in now has gone. Where nobody
 * is, somebody may sign in meanwhile.
 */
export function accountGuard() {
  const begunIn = accessToken ? generation : undefined;
  return () => {
    if (begunIn !== undefined && generation !== begunIn) throw accountChanged();
  };
}

export type Query = Record<string, string | number | boolean | null | undefined>;

export interface RequestOptions {
  method?: string;
  /** Sent as JSON whenever it is present, null included, unless there is a form. */
  body?: unknown;
  /** It may wait for its file, which is not on the phone yet. */
  form?: FormData | Promise<FormData>;
  /** Values that are absent, null or empty are left out. */
  query?: Query;
  /** The slug of a school whose public calls these are; they go without the account's token. */
  school?: string | null;
  /** Why a consequential action is taken. */
  reason?: string | null;
  /** Ends the call for whoever has no use for its answer any more. */
  giveUp?: AbortController;
  /** Report a 401 as it is, without renewing the session. */
  skipRefresh?: boolean;
}

type CallOptions = Omit<RequestOptions, 'method' | 'form'>;

export interface SessionTokens {
  accessToken: string;
  refreshToken: string;
  schoolSlug?: string | null;
}

let accessToken: string | undefined;
let schoolSlug: string | undefined;
/** Counts the sessions. What began under an earlier one may neither send nor hand over anything more. */
let generation = 0;
let renewal: Promise<Renewal> | undefined;
let authLostHandler: (() => void) | undefined;

/** Steps on the stored session run one after the other, so that the newest session is the one that stays. */
let lastStep: Promise<unknown> = Promise.resolve();
function inTurn<T>(step: () => Promise<T>): Promise<T> {
  const result = lastStep.then(step);
  lastStep = result.catch(() => undefined);
  return result;
}

function startSession(tokens?: SessionTokens) {
  generation += 1;
  renewal = undefined;
  accessToken = tokens?.accessToken;
  schoolSlug = tokens?.schoolSlug || undefined;
}

/** The account that signed in; in force at once, stored when the promise is kept. */
export function storeSession(tokens: SessionTokens): Promise<void> {
  startSession(tokens);
  return inTurn(async () => {
    // A phone without room keeps what is set until the app ends, and fails only where something is removed.
    const remove = (key: string) => secureStorage.remove(key).catch(() => {});
    await secureStorage.set(STORED_REFRESH_TOKEN, tokens.refreshToken);
    if (tokens.schoolSlug) await secureStorage.set(STORED_SCHOOL, tokens.schoolSlug);
    else await remove(STORED_SCHOOL);
    await remove(STORED_LEAVING);
  });
}

/** Whoever begins to sign in is nobody yet, and of no school. What is stored stays until somebody has signed in. */
export const setSessionAside = () => startSession();

/** Whoever signs out has left, however long the school takes to hear of it: `hasLeft` tells the next start. */
export const markLeaving = () => inTurn(() => secureStorage.set(STORED_LEAVING, 'yes'));

export const hasLeft = () => inTurn(async () => (await secureStorage.get(STORED_LEAVING)) !== null);

/** Forgets the account; in force at once, removed from the store when the promise is kept. */
export function clearSession(): Promise<void> {
  startSession();
  return inTurn(async () => {
    await secureStorage.remove(STORED_REFRESH_TOKEN);
    await secureStorage.remove(STORED_SCHOOL);
    await secureStorage.remove(STORED_LEAVING);
  });
}

/** Whether an earlier run left a session to renew. Also brings back its school. */
export function hasStoredSession(): Promise<boolean> {
  const begunIn = generation;
  return inTurn(async () => {
    const stored = await secureStorage.get(STORED_SCHOOL);
    if (generation === begunIn) schoolSlug = stored || undefined;
    return (await secureStorage.get(STORED_REFRESH_TOKEN)) !== null;
  });
}

/** Called when the server no longer knows the account and a new sign-in is needed. */
export function setAuthLostHandler(handler?: (() => void) | null): void {
  authLostHandler = handler ?? undefined;
}

function baseHeaders({ json = false, school }: { json?: boolean; school?: string | null } = {}) {
  const headers: Record<string, string> = { Accept: 'application/json', 'X-Vorl-Client': 'mobile' };
  if (json) headers['Content-Type'] = 'application/json';
  if (accessToken && !school) headers.Authorization = `Bearer ${accessToken}`;
  const slug = school || schoolSlug;
  if (slug) headers['X-School-Slug'] = encodePart(slug);
  return headers;
}

/** For callers that send by themselves. */
export const authHeaders = (): Record<string, string> => baseHeaders();

/** How asking for a new access token ended: "lost" only when the server refused or there is nothing to ask with. */
type Renewal = 'renewed' | 'lost' | 'failed';

/** A refresh token works once. Who was set aside meanwhile needs the next one, too; who has left or signed in does not. */
const replaceSpent = (spent: string, next?: string) =>
  inTurn(async () => {
    if ((await secureStorage.get(STORED_REFRESH_TOKEN)) !== spent) return;
    if (next) await secureStorage.set(STORED_REFRESH_TOKEN, next);
    else await secureStorage.remove(STORED_REFRESH_TOKEN);
  });

async function renew(): Promise<Renewal> {
  const begunIn = generation;
  const isOver = () => generation !== begunIn;
  try {
    const refreshToken = await inTurn(() => secureStorage.get(STORED_REFRESH_TOKEN));
    if (isOver()) return 'failed';
    if (!refreshToken) return 'lost';
    const answer = await exchange(`${API_URL}/auth/refresh`, {
      method: 'POST',
      headers: baseHeaders({ json: true }),
      body: JSON.stringify({ refreshToken }),
    });
    const isRefused = answer.status >= 400 && answer.status < 500 && answer.status !== 429;
    // A network may refuse the call with a page of its own, of which the school knows nothing.
    if (isRefused && !answer.isWebPage) {
      await replaceSpent(refreshToken).catch(() => undefined);
      return 'lost';
    }
    const tokens = isSuccess(answer)
      ? (decodeJson(await answer.text()) as Partial<SessionTokens> | null)
      : null;
    if (!tokens?.accessToken) return 'failed';
    if (!isOver()) accessToken = tokens.accessToken;
    if (tokens.refreshToken) await replaceSpent(refreshToken, tokens.refreshToken);
    return isOver() ? 'failed' : 'renewed';
  } catch {
    return 'failed';
  }
}

/** One renewal serves everybody who needs it while it is under way. */
function renewOnce(): Promise<Renewal> {
  if (!renewal) {
    const mine = renew().finally(() => {
      if (renewal === mine) renewal = undefined;
    });
    renewal = mine;
  }
  return renewal;
}

/** Gets a new access token with the stored refresh token. Never fails. */
export async function refreshSession(): Promise<boolean> {
  return (await renewOnce()) === 'renewed';
}

/**
 * Whether a call that was refused may be sent again, with a new access token. Fails where no answer came: the school has
 * refused a token that ran out, and has not looked at the call yet.
 */
export async function renewForCall(): Promise<boolean> {
  const outcome = await renewOnce();
  if (outcome === 'failed') throw offline();
  return outcome === 'renewed';
}

function addressOf(path: string, query: Query = {}) {
  const pairs = Object.entries(query).flatMap(([name, value]) =>
    value === undefined || value === null || value === '' ? [] : [`${encodePart(name)}=${encodePart(value)}`],
  );
  return `${API_URL}${path}${pairs.length ? `?${pairs.join('&')}` : ''}`;
}

/** Sends with the account, the school and the server of this very moment. */
function send(path: string, options: RequestOptions, form?: FormData, ticket?: string): Promise<Answer> {
  const { method = 'GET', body, query, school, reason, giveUp } = options;
  const json = !form && body !== undefined;
  const headers = baseHeaders({ json, school });
  if (reason) headers['X-Reason'] = encodePart(reason);
  if (ticket) headers[FORM_TICKET_HEADER] = ticket;
  return exchange(
    addressOf(path, query),
    { method, headers, body: form ?? (json ? JSON.stringify(body) : undefined) },
    form ? UPLOAD_LIMIT_MS : undefined,
    giveUp,
  );
}

/** One call to the school's server. `path` begins with "/" and is taken as it is. */
export async function request<T = unknown>(path: string, options: RequestOptions = {}): Promise<T> {
  const begunIn = generation;
  /** What one person began must never go out, or come back, under another's name. */
  const stopIfAccountChanged = () => {
    if (generation !== begunIn) throw accountChanged();
  };

  const form = await options.form;
  const ticketed = needsFormTicket(options.method ?? 'GET', path);
  let sentWith: string | undefined;
  const sendNow = async () => {
    const ticket = ticketed ? await takeFormTicket() : undefined;
    stopIfAccountChanged();
    sentWith = accessToken;
    return send(path, options, form, ticket);
  };

  let answer: Answer;
  let text: string;
  try {
    answer = await sendNow();
    if (answer.status === 400 && ticketed && (await answer.text()).includes(ErrorCode.FORM_TICKET_INVALID))
      answer = await sendNow();
    if (answer.status === 401 && !options.skipRefresh) {
      stopIfAccountChanged();
      // A slow 401 may come when others have long renewed the session.
      const isRenewed = accessToken !== sentWith || (await renewForCall());
      stopIfAccountChanged();
      if (isRenewed) answer = await sendNow();
      else authLostHandler?.();
    }
    // Nobody knows whether the school got the call, so it must not pass for done.
    if (isSuccess(answer) && answer.isWebPage) throw offline();
    text = await answer.text();
  } catch (error) {
    stopIfAccountChanged();
    throw error instanceof ApiError ? error : offline();
  }

  stopIfAccountChanged();
  if (answer.status === 204) return undefined as T;
  const value = decodeJson(text);
  if (isSuccess(answer)) return value as T;

  throw problemIn(value as Problem | null, answer.status);
}

interface Problem {
  errorCode?: string | null;
  message?: string | null;
  details?: unknown;
}

function problemIn(problem: Problem | null, status: number) {
  const message = problem?.message ?? 'Something went wrong. Please try again.';
  const errorCode = problem?.errorCode ?? 'UNKNOWN_ERROR';
  const { details } = problem ?? {};
  // The message of the whole is that of its first field.
  const words = Array.isArray(details) ? inPlainWords(message, details[0]?.field) : message;
  return new ApiError(status, errorCode, words, details);
}

export const api = {
  get: <T = unknown>(path: string, options?: CallOptions) => request<T>(path, { ...options, method: 'GET' }),
  post: <T = unknown>(path: string, body?: unknown, options?: CallOptions) =>
    request<T>(path, { ...options, method: 'POST', body: body ?? {} }),
  patch: <T = unknown>(path: string, body?: unknown, options?: CallOptions) =>
    request<T>(path, { ...options, method: 'PATCH', body }),
  put: <T = unknown>(path: string, body?: unknown, options?: CallOptions) =>
    request<T>(path, { ...options, method: 'PUT', body }),
  delete: <T = unknown>(path: string, options?: CallOptions) =>
    request<T>(path, { ...options, method: 'DELETE' }),
  upload: <T = unknown>(path: string, form: RequestOptions['form'], giveUp?: AbortController) =>
    request<T>(path, { method: 'POST', form, giveUp }),
};
