import { api, path, type Form } from '../adapter';

/** Somebody of the staff whose work could go to a successor. */
export interface HandoverAccount {
  id: string;
  name: string;
  email: string;
  roleLabels: string[];
  /** PENDING: has never signed in. DISABLED: switched off. */
  status: string;
  /** Not one's own account, and none that is senior to it. */
  canHandOver: boolean;
}

/** A handover that was made. */
export interface HandoverRecord {
  id: string;
  from: { name: string };
  to: { name: string };
  effectiveOn: string;
  performedBy: string;
  reason: string;
  /** How much of each kind of work was moved. */
  summary: Record<string, number>;
}

/** The work of a colleague who leaves, handed on whole. */
export const handover = {
  accounts: (search?: string) =>
    api.get<{ items: HandoverAccount[] }>('/handovers/accounts', { query: { search } }),
  preview: (id: string) =>
    api.get<{ items: { label: string; count: number }[] }>(path`/handovers/${id}/preview`),
  history: () => api.get<{ items: HandoverRecord[] }>('/handovers'),
  /** `created`: the successor got a new account, and an invitation. */
  handOver: (id: string, body: Form<'handover'>) =>
    api.post<{ created: boolean }>(path`/handovers/${id}`, body),
};
