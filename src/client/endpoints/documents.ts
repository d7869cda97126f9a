import { api, apiUrl, path, type Body, type Query } from '../adapter';

/** A letter or certificate that the school has issued. */
export interface IssuedDocument {
  id: string;
  title: string;
  reference: string;
  issuedAt: string;
  /** Whoever holds the paper checks it with this. */
  verificationCode?: string | null;
  /** Set once the school has withdrawn it. */
  revokedAt?: string | null;
}

/** Official documents with their signatures and letterhead. */
export const documents = {
  types: <T>() => api.get<T>('/documents/types'),
  list: <T = { items: IssuedDocument[] }>(query?: Query) => api.get<T>('/documents', { query }),
  issue: <T = IssuedDocument>(body: Body) => api.post<T>('/documents', body),
  revoke: <T>(id: string, reason: string) =>
    api.post<T>(path`/documents/${id}/revoke`, { reason }, { reason }),
  /** Where the printing step loads the finished document from. */
  renderUrl: (id: string) => apiUrl() + path`/documents/${id}/render`,

  signatures: <T>() => api.get<T>('/documents/signatures'),
  saveSignature: <T>(body: Body, reason: string) => api.put<T>('/documents/signatures', body, { reason }),
  removeSignature: <T>(id: string, reason: string) =>
    api.delete<T>(path`/documents/signatures/${id}`, { reason }),
  letterhead: <T>() => api.get<T>('/documents/letterhead/settings'),
  saveLetterhead: <T>(body: Body, reason: string) =>
    api.put<T>('/documents/letterhead/settings', body, { reason }),
};
