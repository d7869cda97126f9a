/**
 * How the endpoint objects call the school.
 *
 * Each file in `endpoints/` holds the operations of one area, a line an operation. `endpoints/app.ts` holds
 * the app's own set, whose objects partly bear the same names; a screen imports the object whose operation it
 * needs from the file where it lives.
 *
 * What goes in: a body with a schema takes that schema's fields (`Form`), so a wrong field does not compile.
 *
 * What comes back: where an answer is the same for everybody, its operation says what it holds. Any other
 * takes the record that the screen reads as its type, and yields `unknown` without one:
 *
 *     const year = await academic.activeYear();
 *     const course = await learning.course<CourseSpace>(id);
 */
import type { input } from 'zod';
import { encodePart } from './encode';
import { exchange, isSuccess } from './exchange';
import { formWith, type FormFields } from './files';
import { api as client, authHeaders, UPLOAD_LIMIT_MS, type Query, type RequestOptions } from './http';
import { API_URL } from './server';

/** The fields of a record, sent as they are. */
export type Body = Record<string, any>;

type Schemas = typeof import('@/schemas');
type FormName = keyof { [Name in keyof Schemas as Name extends `${infer Form}Schema` ? Form : never]: 1 };

/** What the server takes: `Form<'createClub'>` is whatever `createClubSchema` accepts. */
export type Form<Name extends FormName> = input<Schemas[`${Name}Schema`]>;

export type { FormFields, Query };

export interface ResourceOptions extends Omit<RequestOptions, 'method' | 'form' | 'school'> {
  /** Makes the call a public call of this school, sent without the account's token. */
  schoolSlug?: string;
  /** Accepted and ignored: a call always runs to its end. */
  signal?: AbortSignal;
}

const forClient = ({ schoolSlug, signal, ...options }: ResourceOptions): RequestOptions =>
  schoolSlug ? { ...options, school: schoolSlug } : options;

export const api = {
  get: <T>(path: string, options: ResourceOptions = {}) => client.get<T>(path, forClient(options)),
  post: <T>(path: string, body?: Body, options: ResourceOptions = {}) =>
    client.post<T>(path, body, forClient(options)),
  patch: <T>(path: string, body?: Body, options: ResourceOptions = {}) =>
    client.patch<T>(path, body, forClient(options)),
  put: <T>(path: string, body?: Body, options: ResourceOptions = {}) =>
    client.put<T>(path, body, forClient(options)),
  delete: <T>(path: string, options: ResourceOptions = {}) => client.delete<T>(path, forClient(options)),
};

/** The current API base, for a caller that loads something by itself. */
export const apiUrl = () => API_URL;

/** The signed-in headers for such a caller. */
export const uploadHeaders = () => authHeaders();

/** The school that sign-in calls are addressed to: none, since the phone signs in to the whole service. */
export const signInTenant = (): string | undefined => undefined;

/** All of it under one name. No screen asks for that, but others call the adapter by it. */
export const apiAdapter = { api, apiUrl, uploadHeaders, signInTenant };

/**
 * Builds a path. Whatever is inserted stays inside its segment or query value: ids also come from links and
 * notifications, and none of them may change which operation is called. Within components it is called with the parts,
 * as in `path('/students', id, 'photo')`: React's compiler passes over one that holds a template with a tag.
 */
export const path = (texts: TemplateStringsArray | string, ...values: (string | number)[]) =>
  typeof texts === 'string'
    ? [texts, ...values.map(pathPart)].join('/')
    : String.raw({ raw: texts }, ...values.map(pathPart));

/** "." and ".." would climb up the path even when encoded once, so they are encoded twice. */
const pathPart = (value: string | number) =>
  /^\.{1,2}$/.test(String(value)) ? '%252E'.repeat(String(value).length) : encodePart(value);

/** A file as the platform's form takes it: a file object in the browser, this record on the phone. */
export type FormFile = Blob | { uri: string; name: string; type: string };

/**
 * Sends a file without the client: once, and with a plain error that holds the server's message.
 * Screens upload through `uploadTo`, which also renews the session.
 */
export async function sendFile<T>(
  to: string,
  file: FormFile,
  failure: string,
  fields: FormFields = {},
  name = 'name' in file ? file.name : 'blob',
): Promise<T> {
  const place = file instanceof Blob ? { uri: '', file: file as File } : file;
  const form = await formWith({ ...place, name, mimeType: file.type });
  for (const [field, value] of Object.entries(fields)) if (value) form.append(field, String(value));

  const init = { method: 'POST', headers: uploadHeaders(), body: form };
  const answer = await exchange(apiUrl() + to, init, UPLOAD_LIMIT_MS);
  const value = JSON.parse(await answer.text());
  if (!isSuccess(answer)) throw new Error(value?.message || failure);
  return value;
}
