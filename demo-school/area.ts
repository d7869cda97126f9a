import { grantSatisfies, httpStatusFor, resolveGrant, type PermissionKey } from '@/domain';
import type { Account } from './data/accounts';
import type { Records } from './data/records';

/** Anything that checks a value the way the request schemas do. */
interface Check<T> {
  safeParse(
    value: unknown,
  ):
    | { success: true; data: T }
    | { success: false; error: { issues: readonly { path: readonly PropertyKey[]; message: string }[] } };
}

/** For a body or a query that no schema describes: takes the fields with these names as they are sent. */
export const fields = <Name extends string>(...names: readonly Name[]): Check<Record<Name, any>> => ({
  safeParse: sent => {
    const known = Object.entries(sent ?? {}).filter(([name]) => (names as readonly string[]).includes(name));
    return { success: true, data: Object.fromEntries(known) as Record<Name, any> };
  },
});

/** What `pageOf` reads of a query. */
export const PAGE = ['page', 'pageSize', 'limit'] as const;

/** Who may call a route and what it takes. Without `open` or `can`, anybody who is signed in may. */
export interface Rules<Body, Query> {
  /** Answers people who are not signed in, too. */
  open?: boolean;
  /** The permission it asks for; with "FULL" where a limited grant is not enough. */
  can?: PermissionKey | readonly [key: PermissionKey, least: 'FULL'];
  /** It is a step that counts: whoever takes it says why. */
  reason?: true;
  body?: Check<Body>;
  query?: Check<Query>;
}

export interface Call<Body = any, Query = Record<string, string>> {
  /** The signed-in account. On an open route there may be none: ask `caller` there. */
  account: Account;
  caller: Account | null;
  params: Record<string, string>;
  query: Query;
  body: Body;
  /** The multipart form of an upload. */
  form: FormData;
  /** Why a consequential action is taken; empty when none was given. */
  reason: string;
  request: Request;
  /** Another area's answer to the same person; null where it refuses them or there is no such route. */
  ask: <T = any>(path: string, body?: unknown) => Promise<T | null>;
}

type Handler<Body, Query> = (call: Call<Body, Query>) => unknown;

interface Verb {
  (path: string, handler: Handler<any, Record<string, string>>): void;
  <Body = any, Query = Record<string, string>>(
    path: string,
    rules: Rules<Body, Query>,
    handler: Handler<Body, Query>,
  ): void;
}

/** The school as its areas and their books in data/ know it. */
export interface School {
  records: Records;
  now: () => Date;
  /** The address of this server, for links to what it serves. */
  address: () => string;
}

/** What an area is given: the school, and the verbs to add its routes with. */
export interface AreaTools extends School {
  get: Verb;
  post: Verb;
  patch: Verb;
  put: Verb;
  remove: Verb;
}

/**
 * Routes of one area of the API. Each file in areas/ and its folders hands one out as the default export and is
 * picked up by itself. What only this file keeps lives in plain variables inside the function, so that every school
 * starts afresh; what others read, too, in data/ behind `perSchool`. A handler gives the answer's JSON, nothing for
 * an empty answer, or a `Response`. Of two routes that fit a path, the more particular one answers.
 */
export type Area = (tools: AreaTools) => void;

/** A refusal with the system's own error code, from which its status follows. */
export class Refusal extends Error {
  constructor(
    readonly errorCode: string,
    message: string,
    readonly details?: unknown,
    /** Where it is not the one that follows from the code. */
    readonly status = httpStatusFor(errorCode),
  ) {
    super(message);
  }
}

export function refuse(errorCode: string, message: string, details?: unknown, status?: number): never {
  throw new Refusal(errorCode, message, details, status);
}

/** The record with this id, or the refusal that a real server gives. */
export function find<T extends { id: string }>(records: readonly T[], id: string, what = 'record'): T {
  return records.find(record => record.id === id) ?? refuse('NOT_FOUND', `There is no such ${what}.`);
}

/** Does it for the record of each id; what is refused for one stops no other. */
export function forEachOf<T>(
  ids: readonly string[],
  recordWith: (id: string) => T,
  nameOf: (record: T) => string,
  step: (record: T) => void,
) {
  const failed = ids.flatMap(id => {
    const record = recordWith(id);
    try {
      step(record);
      return [];
    } catch (refusal) {
      if (!(refusal instanceof Refusal)) throw refusal;
      return { name: nameOf(record), reason: refusal.message };
    }
  });
  return { succeeded: ids.length - failed.length, failed };
}

/** One page of a list, as `page` and `pageSize` (or `limit`) of the query ask for it. */
export function pageOf<T>(items: readonly T[], query: Record<string, unknown>) {
  const page = Math.max(1, Number(query.page) || 1);
  const pageSize = Math.min(200, Math.max(1, Number(query.pageSize ?? query.limit) || 20));
  return { items: items.slice((page - 1) * pageSize, page * pageSize), page, pageSize, total: items.length };
}

/** What follows a record in a list, for a query that names one as its `cursor`. */
export const after = <T extends { id: string }>(items: readonly T[], cursor?: string) =>
  items.slice(items.findIndex(({ id }) => id === cursor) + 1);

/** Whether every word of a search stands in one of these texts. An empty search finds everything. */
export function matches(search: string | undefined, ...texts: (string | null | undefined)[]): boolean {
  const all = texts.join('\n').toLowerCase();
  return (search ?? '')
    .toLowerCase()
    .split(/\s+/)
    .every(word => all.includes(word));
}

/** Changes what was sent and leaves the rest of a record as it is. */
export function change<T extends object>(record: T, sent: Partial<T>): T {
  return Object.assign(
    record,
    Object.fromEntries(Object.entries(sent).filter(([, value]) => value !== undefined)),
  );
}

/** The number after the highest so far: "INV-2026-0008" for "INV-2026". */
export function nextNumber(series: string, soFar: readonly string[]): string {
  const taken = soFar
    .filter(number => number.startsWith(`${series}-`))
    .map(number => Number(number.slice(series.length + 1)));
  return `${series}-${String(Math.max(0, ...taken) + 1).padStart(4, '0')}`;
}

/** Whether an account holds a permission, with "FULL" in full. For routes as a whole there is `can`. */
export const may = ({ roles, permissionOverrides }: Account, key: PermissionKey, least?: 'FULL') =>
  grantSatisfies(resolveGrant(roles, permissionOverrides, key), least);
