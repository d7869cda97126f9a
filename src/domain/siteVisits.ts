/** What visitors of the public websites can achieve there. */
export const SITE_GOALS = {
  school_registered: 'Registered a school',
  contact_sent: 'Asked for a demo',
  newsletter_signup: 'Joined the newsletter',
  tutor_signup: 'Signed up as a tutor',
  application_started: 'Started an application',
  school_contact_sent: 'Wrote to a school',
  event_registered: 'Registered for an event',
} as const;
export type SiteGoal = keyof typeof SITE_GOALS;

/** The public forms, and the goal that a completed one reaches. */
export const GOAL_ROUTES: readonly { readonly path: RegExp; readonly goal: SiteGoal }[] = [
  { path: /^\/registration$/, goal: 'school_registered' },
  { path: /^\/marketing\/contact$/, goal: 'contact_sent' },
  { path: /^\/newsletter\/subscribe$/, goal: 'newsletter_signup' },
  { path: /^\/tutoring\/signup$/, goal: 'tutor_signup' },
  { path: /^\/apply$/, goal: 'application_started' },
  { path: /^\/site\/contact$/, goal: 'school_contact_sent' },
  { path: /^\/site\/events\/[^/]+\/register$/, goal: 'event_registered' },
];

export interface FunnelStep {
  readonly label: string;
  /** The page whose visit is the step. */
  readonly path?: string;
  readonly goal?: SiteGoal;
}

/** On the way to a registered school. Any visit is the first step. */
export const SIGNUP_FUNNEL: readonly FunnelStep[] = [
  { label: 'Visited the website' },
  { label: 'Looked at the prices', path: '/pricing' },
  { label: 'Opened the sign-up form', path: '/join' },
  { label: 'Registered a school', goal: 'school_registered' },
];

/** How fast pages appear. `good` and `poor` are the highest values still rated good and needing work. */
export const WEB_VITALS = {
  LCP: { label: 'Largest paint', good: 2500, poor: 4000, unit: 'ms' },
  INP: { label: 'Response to a tap', good: 200, poor: 500, unit: 'ms' },
  CLS: { label: 'Layout shift', good: 0.1, poor: 0.25, unit: '' },
  FCP: { label: 'First paint', good: 1800, poor: 3000, unit: 'ms' },
  TTFB: { label: 'Server answer', good: 800, poor: 1800, unit: 'ms' },
} as const;
export type WebVital = keyof typeof WEB_VITALS;
export type VitalRating = 'good' | 'needs-work' | 'poor';

export function vitalRating(vital: WebVital, value: number): VitalRating {
  const { good, poor } = WEB_VITALS[vital];
  if (value <= good) return 'good';
  return value <= poor ? 'needs-work' : 'poor';
}

const LOCALE_PREFIX = /^\/(am|om|ti)(?=\/|$)/;
// Numbers, UUIDs and other long codes name one thing out of many.
const IDENTIFIER = /\/(?:\d{3,}|[\w-]{24,})(?=\/|$)/g;

export interface SitePath {
  path: string;
  /** Null on English pages. */
  locale: 'am' | 'om' | 'ti' | null;
}

/** The path under which visits to pages of one kind are counted together. */
export function normalizeSitePath(visited: string): SitePath {
  const page = visited.split(/[?#]/)[0].slice(0, 400);
  const locale = (LOCALE_PREFIX.exec(page)?.[1] ?? null) as SitePath['locale'];
  const path = page.replace(LOCALE_PREFIX, '').replace(IDENTIFIER, '/:id');
  return { path: (path.length > 1 && path.endsWith('/') ? path.slice(0, -1) : path) || '/', locale };
}
