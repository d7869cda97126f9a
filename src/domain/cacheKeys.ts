/** Where the server keeps its short-lived copies. All keys of one school begin alike; see `schoolCachePattern`. */
export const CacheKey = {
  // In these five keys `platform` stands where the others have the school, so `vorl:s1:*` does not
  // match `vorl:platform:school:id:s1`. Clearing one school by its pattern leaves them in place.
  schoolBySlug: (slug: string) => `vorl:platform:school:slug:${slug}`,
  schoolByDomain: (host: string) => `vorl:platform:school:domain:${host}`,
  schoolById: (school: string) => `vorl:platform:school:id:${school}`,
  platformSettings: () => 'vorl:platform:settings',
  platformDashboard: () => 'vorl:platform:dashboard',

  schoolSettings: (school: string) => `vorl:${school}:settings`,
  branchSettings: (school: string, branch: string) => `vorl:${school}:settings:branch:${branch}`,
  // `||` and not `??`, so that an empty branch falls back to `school` just as null or a missing
  // one does.
  effectiveSettings: (school: string, branch?: string | null) =>
    `vorl:${school}:settings:effective:${branch || 'school'}`,
  userPermissions: (school: string, user: string) => `vorl:${school}:perms:${user}`,
  academicYear: (school: string) => `vorl:${school}:academic-year:active`,
  gradeLevels: (school: string) => `vorl:${school}:grade-levels`,
  gradingScale: (school: string, scale: string) => `vorl:${school}:grading-scale:${scale}`,
  subjects: (school: string, gradeLevel: string) => `vorl:${school}:subjects:${gradeLevel}`,
  // Both ends are part of the key, so overlapping ranges are separate entries, and one day written
  // in two ways gives two keys.
  calendar: (school: string, from: string, to: string) => `vorl:${school}:calendar:${from}:${to}`,
  holidays: (school: string, year: string) => `vorl:${school}:holidays:${year}`,
  timetable: (school: string, section: string) => `vorl:${school}:timetable:${section}`,
  dashboard: (school: string, role: string, user: string) => `vorl:${school}:dashboard:${role}:${user}`,
  reportResult: (school: string, report: string) => `vorl:${school}:report:${report}`,
  schoolHealthScore: (school: string) => `vorl:${school}:health-score`,
  // The two rate keys and `sequenceLock` begin with the school as well, so `schoolCachePattern`
  // matches them along with the cached copies.
  schoolApiRate: (school: string) => `vorl:${school}:rate:api`,
  aiRateLimit: (school: string) => `vorl:${school}:rate:ai`,
  sequenceLock: (school: string, kind: string, period: string) => `vorl:${school}:seq:${kind}:${period}`,

  // Built from the user without the school, so a school's pattern leaves it alone. The index key
  // `vorl:session:u1` is also the beginning of that user's session keys, such as
  // `vorl:session:u1:k2`.
  userSession: (user: string, session: string) => `vorl:session:${user}:${session}`,
  userSessionIndex: (user: string) => `vorl:session:${user}`,
  refreshTokenFamily: (family: string) => `vorl:refresh:${family}`,
  loginAttempts: (identifier: string) => `vorl:login-attempts:${identifier}`,
  impersonation: (session: string) => `vorl:impersonation:${session}`,
  // The caller comes after the route, so the same caller has a separate key on each route.
  rateLimit: (route: string, caller: string) => `vorl:rate:${route}:${caller}`,
  webhookIdempotency: (provider: string, event: string) => `vorl:webhook:${provider}:${event}`,
  requestIdempotency: (request: string) => `vorl:idempotency:${request}`,
} as const;

/** Matches every key of one school and none of another. */
export const schoolCachePattern = (school: string) => `vorl:${school}:*`;

/** How long copies live, in seconds. */
export const CacheTtl = {
  TENANT_RESOLUTION: 5 * 60,
  SETTINGS: 10 * 60,
  PERMISSIONS: 2 * 60,
  REFERENCE_DATA: 60 * 60,
  TIMETABLE: 60 * 60,
  DASHBOARD: 5 * 60,
  REPORT: 15 * 60,
  WEBHOOK_IDEMPOTENCY: 24 * 60 * 60,
} as const;
