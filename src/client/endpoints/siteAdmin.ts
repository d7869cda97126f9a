import { api, path, type Body, type Form } from '../adapter';

/** The languages in which the service writes to the public, in the order in which they are offered. */
export type Language = 'en' | 'am' | 'om' | 'ti';

/** One text in up to four languages. Whoever shows it has words for those that are missing. */
export type LocalizedText = { [L in Language]?: string };

export interface MarketingSummary {
  /** Messages of the contact form that nobody has opened yet. */
  newMessages: number;
  pendingApplications: number;
  published: number;
  drafts: number;
}

export type ContentBlock = 'brand' | 'home' | 'about' | 'contact';

/** The wording of the website, as far as it has any of its own. */
export type MarketingContent = { [Block in ContentBlock]?: Record<string, unknown> | null };

/** An article. */
export interface MarketingPost {
  id: string;
  /** Its address below "/news/". */
  slug: string;
  category: NonNullable<Form<'marketingPost'>['category']>;
  title: LocalizedText;
  summary: LocalizedText;
  body: LocalizedText;
  status: 'DRAFT' | 'PUBLISHED';
  updatedAt: string;
}

/** A school that the website shows, with its own words. */
export interface MarketingShowcase {
  id: string;
  schoolName: string;
  city?: string | null;
  quote: LocalizedText;
  quoteBy?: string | null;
  pupils?: number | null;
  isVisible: boolean;
  sortOrder: number;
}

export interface MarketingFaq {
  id: string;
  /** The page that it stands on. */
  category: NonNullable<Form<'marketingFaq'>['category']>;
  question: LocalizedText;
  answer: LocalizedText;
  isVisible: boolean;
  sortOrder: number;
}

export type MessageStatus = NonNullable<Form<'marketingMessageUpdate'>['status']>;

/** What somebody wrote in the website's contact form. */
export interface MarketingMessage {
  id: string;
  name: string;
  schoolName?: string | null;
  email?: string | null;
  phone?: string | null;
  topic: string;
  message: string;
  /** The language in which they wrote. */
  locale: string;
  status: MessageStatus;
  /** The operators' own. */
  note?: string | null;
  createdAt: string;
}

/** The service's own website, as its operators write it. */
export const siteAdmin = {
  summary: () => api.get<MarketingSummary>('/platform/site/summary'),
  content: () => api.get<MarketingContent>('/platform/site/content'),
  saveContent: (block: ContentBlock, body: Body) => api.put(path`/platform/site/content/${block}`, body),

  posts: () => api.get<MarketingPost[]>('/platform/site/posts'),
  createPost: (body: Form<'marketingPost'>) => api.post('/platform/site/posts', body),
  updatePost: (id: string, body: Form<'marketingPost'>) => api.patch(path`/platform/site/posts/${id}`, body),
  deletePost: (id: string) => api.delete(path`/platform/site/posts/${id}`),

  showcase: () => api.get<MarketingShowcase[]>('/platform/site/showcase'),
  createShowcase: (body: Form<'marketingShowcase'>) => api.post('/platform/site/showcase', body),
  updateShowcase: (id: string, body: Form<'marketingShowcase'>) =>
    api.patch(path`/platform/site/showcase/${id}`, body),
  deleteShowcase: (id: string) => api.delete(path`/platform/site/showcase/${id}`),

  team: <T>() => api.get<T>('/platform/site/team'),
  createTeamMember: <T>(body: Form<'marketingTeamMember'>) => api.post<T>('/platform/site/team', body),
  updateTeamMember: <T>(id: string, body: Partial<Form<'marketingTeamMember'>>) =>
    api.patch<T>(path`/platform/site/team/${id}`, body),
  deleteTeamMember: (id: string) => api.delete(path`/platform/site/team/${id}`),

  faqs: () => api.get<MarketingFaq[]>('/platform/site/faqs'),
  createFaq: (body: Form<'marketingFaq'>) => api.post('/platform/site/faqs', body),
  updateFaq: (id: string, body: Form<'marketingFaq'>) => api.patch(path`/platform/site/faqs/${id}`, body),
  deleteFaq: (id: string) => api.delete(path`/platform/site/faqs/${id}`),

  /** All but the archived ones, unless a status is asked for. */
  messages: (status?: MessageStatus) =>
    api.get<MarketingMessage[]>('/platform/site/messages', { query: { status } }),
  updateMessage: (id: string, body: Form<'marketingMessageUpdate'>) =>
    api.patch(path`/platform/site/messages/${id}`, body),
};
