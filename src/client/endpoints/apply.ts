/*
 * Turns each stage of an application into one request below `/apply` and hands back the answer
 * typed as the caller says. The school travels as a call option, never in the path or the body.
 * Calls on a saved application put its id in the path and the code in the query.
 */
import { api, path, type Form } from '../adapter';

/**
 * A family's application to a school, made without signing in. The school comes first in each call, and the
 * access code opens the saved application.
 */
export const apply = {
  intake: <T>(schoolSlug: string) => api.get<T>('/apply/intake', { schoolSlug }),
  start: <T>(schoolSlug: string, body: Form<'startApplication'>) =>
    api.post<T>('/apply', body, { schoolSlug }),
  resume: <T>(schoolSlug: string, id: string, code: string) =>
    api.get<T>(path`/apply/${id}`, { query: { code }, schoolSlug }),
  // `step` and `data` take their types from the same form, so a change to that form reaches the
  // callers at compile time.
  saveStep: <T>(
    schoolSlug: string,
    id: string,
    code: string,
    step: Form<'saveApplicationStep'>['step'],
    data: Form<'saveApplicationStep'>['data'],
  ) => api.post<T>(path`/apply/${id}/steps`, { step, data }, { query: { code }, schoolSlug }),
  attachDocument: <T>(
    schoolSlug: string,
    id: string,
    code: string,
    body: Form<'attachApplicationDocument'>,
  ) => api.post<T>(path`/apply/${id}/documents`, body, { query: { code }, schoolSlug }),
  removeDocument: <T>(schoolSlug: string, id: string, code: string, documentId: string) =>
    api.delete<T>(path`/apply/${id}/documents/${documentId}`, { query: { code }, schoolSlug }),
  // The body accepts the terms on every call, so get the family's consent before calling this.
  submit: <T>(schoolSlug: string, id: string, code: string) =>
    api.post<T>(path`/apply/${id}/submit`, { acceptTerms: true }, { query: { code }, schoolSlug }),
  withdraw: <T>(schoolSlug: string, id: string, code: string, reason: string) =>
    api.post<T>(path`/apply/${id}/withdraw`, { reason }, { query: { code }, schoolSlug }),
  // Needs no id: here the code itself is part of the path.
  track: <T>(schoolSlug: string, code: string) => api.get<T>(path`/apply/track/${code}`, { schoolSlug }),
};
