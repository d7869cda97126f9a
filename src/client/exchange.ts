import { setClockBy } from '@/device/clock';
import { keepNothing } from '@/device/keepNothing';

/** A phone may wait for ever for an answer, and one call that hangs can hold up all others. */
const TIME_LIMIT_MS = 60_000;

export interface Answer {
  /** Where it came from in the end: a server may send a question on to another address. */
  url: string;
  status: number;
  /** A web page, which the school's API never sends: a network that wants a sign-in answers for it, or a proxy. */
  isWebPage: boolean;
  /** The body; it can be asked for more than once. */
  text: () => Promise<string>;
}

/** One request and its answer. The time limit holds for the answer's beginning and again for its body. */
export async function exchange(
  url: string,
  init: RequestInit = {},
  timeLimitMs = TIME_LIMIT_MS,
  giveUp = new AbortController(),
): Promise<Answer> {
  const inTime = <T>(work: Promise<T>) =>
    new Promise<T>((resolve, reject) => {
      const timer = setTimeout(() => {
        reject(new Error(`No answer within ${timeLimitMs} ms`));
        giveUp.abort();
      }, timeLimitMs);
      work.then(resolve, reject).finally(() => clearTimeout(timer));
    });
  const askedAt = Date.now();
  const response = await inTime(fetch(url, keepNothing({ ...init, signal: giveUp.signal })));
  // Some servers give that kind to an answer without a body, too.
  const isWebPage =
    response.status !== 204 && /^\s*text\/html\b/i.test(response.headers.get('Content-Type') ?? '');
  if (!isWebPage) setClockBy(response.headers.get('Date'), askedAt);
  let text: Promise<string> | undefined;
  return {
    url: response.url,
    status: response.status,
    isWebPage,
    text: () => (text ??= inTime(response.text())),
  };
}

export const isSuccess = ({ status }: Answer) => status >= 200 && status < 300;

/** The JSON value of a text, or null when it is none. */
export function decodeJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}
