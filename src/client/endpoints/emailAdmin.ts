import { api, path, type Form, type Query } from '../adapter';
import type { Language, LocalizedText } from './siteAdmin';

export interface EmailSummary {
  /** How the server sends mail; only with "smtp" does it leave the server. */
  driver: string;
  /** By status. */
  subscribers: Partial<Record<string, number>>;
  sentLastDay: number;
  dailyLimit: number;
  /** Broadcasts on their way, and those that wait for their time. */
  sending: number;
  scheduled: number;
}

export type BroadcastStatus = 'DRAFT' | 'SCHEDULED' | 'SENDING' | 'SENT' | 'CANCELLED';

/** What an operator writes of a broadcast, and whom it is for. */
export interface BroadcastDraft {
  subject: LocalizedText;
  preheader: LocalizedText;
  body: LocalizedText;
  buttonLabel: LocalizedText;
  buttonUrl?: string;
  audience: Audience[];
  /** None for all. */
  schoolIds: string[];
}

export type Audience = NonNullable<Form<'broadcastAudience'>['audience']>[number];

export interface EmailBroadcast extends Omit<BroadcastDraft, 'buttonUrl'> {
  id: string;
  buttonUrl?: string | null;
  status: BroadcastStatus;
  scheduledAt?: string | null;
  startedAt?: string | null;
  updatedAt: string;
  /** How many people it was counted for, and what has become of it with them. */
  total: number;
  sent: number;
  failed: number;
  skipped: number;
  queued?: number;
}

export interface AudienceCount {
  total: number;
  perAudience: Partial<Record<string, number>>;
  /** Addresses of demo schools, which get nothing. */
  undeliverable: number;
}

/** How and to whom a test was sent. */
export interface TestOutcome {
  driver: string;
  to: string;
}

export type RecipientStatus = 'QUEUED' | 'SENDING' | 'SENT' | 'FAILED' | 'SKIPPED';

export interface BroadcastRecipient {
  id: string;
  email: string;
  name?: string | null;
  locale: string;
  status: RecipientStatus;
  /** Why it did not arrive. */
  error?: string | null;
}

export type SubscriberStatus = 'SUBSCRIBED' | 'PENDING' | 'UNSUBSCRIBED';

export interface Subscriber {
  id: string;
  email: string;
  name?: string | null;
  locale: string;
  status: SubscriberStatus;
  source: string;
  createdAt: string;
  confirmedAt?: string | null;
}

export interface ImportOutcome {
  added: number;
  alreadyThere: number;
  /** Had unsubscribed, and are left alone. */
  optedOut: number;
  confirmationsSent: number;
}

/** One page of a list; `size` is what the server puts on a page. */
export interface Rows<T> {
  rows: T[];
  total: number;
  size: number;
}

/** The e-mail that the service's operators send to many, and who has subscribed to it. */
export const emailAdmin = {
  summary: () => api.get<EmailSummary>('/platform/email/summary'),
  settings: () => api.get<Form<'emailBroadcastSettings'>>('/platform/email/settings'),
  saveSettings: (body: Form<'emailBroadcastSettings'>) => api.put('/platform/email/settings', body),
  schools: () => api.get<{ id: string; name: string; city: string | null }[]>('/platform/email/schools'),
  audience: (body: Form<'broadcastAudience'>) => api.post<AudienceCount>('/platform/email/audience', body),
  preview: (body: BroadcastDraft & { lang: Language }) =>
    api.post<{ subject: string; html: string }>('/platform/email/preview', body),

  broadcasts: () => api.get<EmailBroadcast[]>('/platform/email/broadcasts'),
  broadcast: (id: string) => api.get<EmailBroadcast>(path`/platform/email/broadcasts/${id}`),
  recipients: (id: string, status?: RecipientStatus, page = 1) =>
    api.get<Rows<BroadcastRecipient>>(path`/platform/email/broadcasts/${id}/recipients`, {
      query: { status, page },
    }),
  create: (body: BroadcastDraft) => api.post<{ id: string }>('/platform/email/broadcasts', body),
  update: (id: string, body: BroadcastDraft) =>
    api.patch<{ id: string }>(path`/platform/email/broadcasts/${id}`, body),
  remove: (id: string) => api.delete(path`/platform/email/broadcasts/${id}`),
  test: (id: string, body: Form<'emailBroadcastTest'>) =>
    api.post<TestOutcome>(path`/platform/email/broadcasts/${id}/test`, body),
  /** Now, or at an instant. */
  send: (id: string, scheduledAt?: string) =>
    api.post<EmailBroadcast>(path`/platform/email/broadcasts/${id}/send`, scheduledAt ? { scheduledAt } : {}),
  unschedule: (id: string) => api.post(path`/platform/email/broadcasts/${id}/unschedule`),
  cancel: (id: string) => api.post(path`/platform/email/broadcasts/${id}/cancel`),
  retry: (id: string) => api.post(path`/platform/email/broadcasts/${id}/retry`),

  subscribers: (query: Query) => api.get<Rows<Subscriber>>('/platform/email/subscribers', { query }),
  exportSubscribers: () => api.get<{ filename: string; csv: string }>('/platform/email/subscribers/export'),
  importSubscribers: (body: Form<'newsletterImport'>) =>
    api.post<ImportOutcome>('/platform/email/subscribers', body),
  updateSubscriber: (id: string, body: Form<'newsletterSubscriberUpdate'>) =>
    api.patch(path`/platform/email/subscribers/${id}`, body),
  resendConfirmation: (id: string) => api.post(path`/platform/email/subscribers/${id}/resend`),
  removeSubscriber: (id: string) => api.delete(path`/platform/email/subscribers/${id}`),
};
