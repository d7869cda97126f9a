import { path } from '@/client/adapter';
import { onlineExams } from '@/client/endpoints/onlineExams';
import { ToldError } from '@/client/errorText';
import { decodeJson, exchange, isSuccess, type Answer } from '@/client/exchange';
import { forgetAfterSession } from '@/client/forgetting';
import { ApiError } from '@/client/http';

export interface SiteExam {
  id: string;
  title: string;
  status: string;
  /** Held elsewhere: the site has nothing to watch. */
  metadataOnly: boolean;
  windowOpenAt?: string | null;
  windowCloseAt?: string | null;
  /** How many sit it. */
  candidates: number;
}

export interface ExamAlert {
  id: string;
  label: string;
  severity: string;
  status: string;
  lastAt: string;
  /** How often it has happened. */
  count: number;
}

export type AlertAction = 'ACK' | 'CONFIRM' | 'ESCALATE' | 'DISMISS';

interface Connection {
  /** Where the site's API begins. */
  base: string;
  accessToken: string;
  refreshToken: string;
  renewal?: Promise<boolean>;
}

/** Who is signed in to the exam site. It has its own accounts and tokens, and they are kept nowhere else. */
let connection: Connection | null = null;
/** Counts the farewells: a sign-in that was under way at one of them is not wanted any more. */
let farewells = 0;
export const disconnect = () => {
  connection = null;
  farewells++;
};
forgetAfterSession(disconnect);

type Tokens = { accessToken?: string; refreshToken?: string };
type Refusal = { error?: { code?: string; message?: string } };

async function send(
  base: string,
  method: string,
  to: string,
  { body, token }: { body?: object; token?: string },
) {
  const headers: Record<string, string> = { 'x-exam-client': 'app' };
  if (token) headers.authorization = `Bearer ${token}`;
  if (body) headers['content-type'] = 'application/json';
  const sending = exchange(base + to, { method, headers, body: body && JSON.stringify(body) });
  return sending.catch(() => {
    throw new ApiError(503, 'NETWORK', 'The exam site is not answering right now. Try again later.');
  });
}

const read = async <T>(answer: Answer) => decodeJson(await answer.text()) as T | null;

/** Several calls may find the token expired at once: one renewal serves them all. */
const renewed = (own: Connection) =>
  (own.renewal ??= renew(own).finally(() => {
    own.renewal = undefined;
  }));

async function renew(own: Connection): Promise<boolean> {
  const answer = await send(own.base, 'POST', '/auth/refresh', { body: { refreshToken: own.refreshToken } });
  const tokens = await read<Tokens>(answer);
  if (!tokens?.accessToken) return false;
  own.accessToken = tokens.accessToken;
  own.refreshToken = tokens.refreshToken || own.refreshToken;
  return true;
}

async function call<T>(method: string, to: string, body?: object): Promise<T> {
  const own = connection;
  if (!own) throw new ToldError('You are no longer signed in to the exam site.');
  const sendNow = () => send(own.base, method, to, { body, token: own.accessToken });
  let answer = await sendNow();
  if (answer.status === 401 && own.refreshToken && (await renewed(own))) answer = await sendNow();
  if (isSuccess(answer)) return (await read<T>(answer)) as T;
  const { error } = (await read<Refusal>(answer)) ?? {};
  throw new ApiError(answer.status, error?.code ?? 'ERROR', error?.message ?? 'The exam site refused that.');
}

/** What stands between somebody and the exams: the sign-in, a code, two-step sign-in never set up, or nothing. */
export type ConnectionState = 'idle' | 'code' | 'setup' | 'ready';

/** Signs in to the exam site with a ticket from the school. */
export async function connect(): Promise<ConnectionState> {
  const begunAfter = farewells;
  const { url } = await onlineExams.sso();
  const [page = '', ticket] = url.split('#t=');
  const origin = /^https?:\/\/[^/?#]+/i.exec(page)?.[0];
  if (!origin) throw new ToldError('The exam site did not accept the sign-in.');
  const base = `${origin}/api`;
  const answer = await send(base, 'POST', '/auth/ems/sso', { body: { ticket } });
  const signedIn = await read<Tokens & Refusal & { mfaSetupNeeded?: boolean }>(answer);
  if (!isSuccess(answer) || !signedIn?.accessToken) {
    const { code = 'ERROR', message = 'The exam site did not accept the sign-in.' } = signedIn?.error ?? {};
    throw new ApiError(answer.status, code, message);
  }
  if (farewells !== begunAfter) return 'idle';
  connection = { base, accessToken: signedIn.accessToken, refreshToken: signedIn.refreshToken ?? '' };
  if (!signedIn.mfaSetupNeeded) return 'ready';
  const { user } = await call<{ user: { mfaEnabled: boolean } }>('GET', '/auth/me');
  return user.mfaEnabled ? 'code' : 'setup';
}

export async function sendCode(code: string): Promise<void> {
  const own = connection;
  const { accessToken } = await call<{ accessToken: string }>('POST', '/auth/mfa/step-up', { code });
  if (own) own.accessToken = accessToken;
}

export const examSite = {
  exams: () => call<SiteExam[]>('GET', '/exams'),
  alerts: (examId: string) =>
    call<ExamAlert[]>('GET', path`/proctor/exams/${examId}/alerts` + '?status=NEW,ACKNOWLEDGED,ESCALATED'),
  act: (alertId: string, action: AlertAction, reason?: string) =>
    call('POST', path`/proctor/alerts/${alertId}`, { action, reason }),
};
