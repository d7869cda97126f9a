import type { RequestFormField, RequestStatus } from '@/domain';
import { api, path, type Query } from '../adapter';

/** What somebody has asked the school for, as lists show it. */
export interface RequestSummary {
  id: string;
  /** What people call it by. */
  reference: string;
  title: string;
  kindLabel: string;
  status: RequestStatus;
  /** None while it is a draft. */
  submittedAt?: string | null;
  createdAt: string;
  /** How often it was passed up. */
  escalationCount: number;
}

/** A request that the signed-in person may decide. */
export interface WaitingRequest extends RequestSummary {
  /** It is their turn; otherwise it is with a colleague. */
  isMine: boolean;
}

export interface RequestComment {
  id: string;
  authorName: string;
  createdAt: string;
  /** Only those who decide see it. */
  isInternal: boolean;
  /** "COMMENT" for a written remark, another word for a step that was taken. */
  kind: string;
  body: string;
}

/** A whole request with its form and its thread. */
export interface SchoolRequest extends RequestSummary {
  fields: readonly RequestFormField[];
  payload: Record<string, unknown>;
  decisionNote?: string | null;
  resolutionNote?: string | null;
  /** Approval starts work that somebody marks done. */
  needsResolution: boolean;
  canReview: boolean;
  isRaiser: boolean;
  /** The kind of document that answers it once it is approved. */
  producesDocument?: string | null;
  studentId?: string | null;
  staffId?: string | null;
  comments: RequestComment[];
}

/** A kind of request that the signed-in person may raise. */
export interface RequestKindForm {
  kind: string;
  label: string;
  lede: string;
  /** "STUDENT" where it is about a pupil. */
  subject: string;
  fields: readonly RequestFormField[];
  producesDocument?: string | null;
}

export interface NewRequest {
  kind: string;
  studentId?: string;
  payload: Record<string, string>;
  asDraft: boolean;
}

export interface RequestDecision {
  decision: 'APPROVED' | 'REJECTED';
  note: string;
}

/** What pupils, families and staff ask the school for in writing. */
export const requests = {
  forms: () => api.get<{ items: RequestKindForm[] }>('/requests/forms'),
  mine: (query: Query = {}) => api.get<{ items: RequestSummary[] }>('/requests/mine', { query }),
  inbox: () => api.get<{ items: WaitingRequest[]; mine: number; others: number }>('/requests/inbox'),
  /** Every request of the kinds that the signed-in person may decide. */
  list: (query: Query = {}) => api.get<{ items: RequestSummary[] }>('/requests', { query }),
  forStudent: (studentId: string) =>
    api.get<{ items: RequestSummary[] }>(path`/requests/students/${studentId}`),
  detail: (id: string) => api.get<SchoolRequest>(path`/requests/${id}`),
  raise: (body: NewRequest) => api.post<RequestSummary>('/requests', body),
  submit: (id: string) => api.post(path`/requests/${id}/submit`),
  cancel: (id: string, note: string) => api.post(path`/requests/${id}/cancel`, { note }),
  decide: (id: string, body: RequestDecision) => api.post(path`/requests/${id}/decide`, body),
  resolve: (id: string, note: string) => api.post(path`/requests/${id}/resolve`, { note }),
  escalate: (id: string, note: string) => api.post(path`/requests/${id}/escalate`, { note }),
  reassign: (id: string, toUserId: string, note: string) =>
    api.post(path`/requests/${id}/reassign`, { toUserId, note }),
  comment: (id: string, text: string, internal = false) =>
    api.post(path`/requests/${id}/comments`, { body: text, internal }),
};
