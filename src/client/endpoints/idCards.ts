import type {
  ID_CARD_AUDIENCES,
  ID_CARD_QUEUE_STATUSES,
  ID_CARD_REQUEST_REASONS,
  ID_CARD_REQUEST_STATUSES,
  ID_CARD_STATUSES,
  IdCardDesign,
} from '@/schemas';
import { api, path, type Form, type Query } from '../adapter';

export type IdCardStatus = (typeof ID_CARD_STATUSES)[number];
export type IdCardAudience = (typeof ID_CARD_AUDIENCES)[number];
/** What the desk can make of many cards at once. */
export type IdCardStep = (typeof ID_CARD_QUEUE_STATUSES)[number];

/** The two sides of a card as the school draws them, each one SVG document. */
export interface IdCardFaces {
  front: string;
  back: string;
}

/** A card that is ready to be shown or printed. */
export interface DrawnIdCard extends IdCardFaces {
  /** Whose card it is. */
  name: string;
  orientation: IdCardDesign['orientation'];
}

/** The holder's own card. */
export interface IdCard extends DrawnIdCard {
  status: IdCardStatus;
  /** Which of the holder's cards it is: the first, the second. */
  serial: number;
  /** "LOST" where it takes the place of a card that was lost. */
  replacement?: string | null;
}

/** Somebody has applied for a new card. */
export interface IdCardApplication {
  id: string;
  status: (typeof ID_CARD_REQUEST_STATUSES)[number];
  reason: (typeof ID_CARD_REQUEST_REASONS)[number];
  place?: string | null;
  /** A day. */
  happenedOn?: string | null;
  details?: string | null;
  createdAt: string;
  /** What the office tells the holder. */
  decisionNote?: string | null;
  /** In Birr, billed with the approval. */
  fee?: string | null;
  holder: { name: string; number: string; detail?: string | null };
  requestedBy: { as: 'SELF' | 'GUARDIAN' | 'OFFICE'; name?: string | null };
  /** The holder can be billed for the new card. */
  feeAllowed: boolean;
}

export interface IdCardHolderView {
  card: IdCard | null;
  request: IdCardApplication | null;
  pickupPlace?: string | null;
}

/** A card in the desk's list. */
export interface IdCardRow {
  id: string;
  name: string;
  number: string;
  /** The class or the job. */
  detail?: string | null;
  hasPhoto: boolean;
  replacement?: string | null;
  status: IdCardStatus;
}

export interface IdCardCounts {
  PENDING: number;
  READY: number;
  DELIVERED: number;
  /** Those that take the place of lost cards and wait to be printed. */
  REPLACEMENT: number;
}

export type IdCardSummary = Partial<Record<IdCardAudience, IdCardCounts>> & { pickupPlace?: string | null };

export interface IdCardDesignList {
  school: { primaryColor?: string | null; secondaryColor?: string | null; tagline?: string | null };
  /** The default is what the audience's cards are printed with. */
  templates: { id: string; name: string; audience: IdCardAudience; isDefault: boolean }[];
}

export interface IdCardTemplate {
  name: string;
  audience: IdCardAudience;
  design: IdCardDesign;
  isDefault: boolean;
}

/** ID cards: the holder's own, the desk that issues them, and how they look. */
export const idCards = {
  mine: () => api.get<IdCardHolderView>('/id-cards/me'),
  apply: (body: Form<'idCardApply'>) => api.post('/id-cards/me/requests', body),
  child: (studentId: string) => api.get<IdCardHolderView>(path`/id-cards/children/${studentId}`),
  applyForChild: (studentId: string, body: Form<'idCardApply'>) =>
    api.post(path`/id-cards/children/${studentId}/requests`, body),
  withdraw: (applicationId: string) => api.post(path`/id-cards/requests/${applicationId}/withdraw`),

  applications: (status?: IdCardApplication['status']) =>
    api.get<{ items: IdCardApplication[] }>('/id-cards/requests', { query: { status } }),
  approve: (applicationId: string, body: Form<'idCardApprove'>) =>
    api.post<{ feeBilled?: boolean } | undefined>(path`/id-cards/requests/${applicationId}/approve`, body),
  decline: (applicationId: string, note: string) =>
    api.post(path`/id-cards/requests/${applicationId}/decline`, { note }),

  summary: () => api.get<IdCardSummary>('/id-cards/summary'),
  list: (filters: Query) => api.get<{ items: IdCardRow[] }>('/id-cards', { query: filters }),
  /** Draws each of these cards, in this order. */
  render: (ids: readonly string[]) => api.post<{ items: DrawnIdCard[] }>('/id-cards/render', { ids }),
  /** `notified` counts the holders who were told where to collect their card. */
  setStatus: (ids: readonly string[], status: IdCardStep) =>
    api.post<{ updated: number; notified: number }>('/id-cards/status', { ids, status }),
  renew: (ids: readonly string[]) => api.post('/id-cards/renew', { ids }),
  markLost: (cardId: string, note?: string) => api.post(path`/id-cards/${cardId}/lost`, { note }),
  savePickupPlace: (pickupPlace: string) => api.put('/id-cards/settings', { pickupPlace }),

  designer: () => api.get<IdCardDesignList>('/id-cards/designs'),
  template: (designId: string) => api.get<IdCardTemplate>(path`/id-cards/designs/${designId}`),
  preview: (audience: IdCardAudience, design: IdCardDesign, holderId?: string) =>
    api.post<IdCardFaces>('/id-cards/designs/preview', { audience, design, holderId }),
  createTemplate: (body: Form<'idCardTemplate'>) => api.post<{ id: string }>('/id-cards/designs', body),
  updateTemplate: (designId: string, body: Form<'idCardTemplateUpdate'>) =>
    api.patch(path`/id-cards/designs/${designId}`, body),
  makeDefault: (designId: string) => api.post(path`/id-cards/designs/${designId}/default`),
  removeTemplate: (designId: string) => api.delete(path`/id-cards/designs/${designId}`),
};
