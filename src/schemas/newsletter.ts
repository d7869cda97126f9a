/*
 * Checks what is sent in for newsletter sign-ups, imports, changes to a subscriber, and the
 * broadcasts that go out by email. Schemas share one list of locales and one of audiences, so that
 * adding a value to a list widens the schemas built on it. A broadcast takes in the fields of its
 * audience, so its text and its recipients travel in one flat object.
 */
import {
  emptyAsAbsent,
  id,
  instant,
  lazy,
  list,
  text,
  untrimmed,
  upTo,
  webAddress,
  whole,
  yesNo,
  z,
} from './fields';
import { localizedSchema } from './serviceWebsite';
import { emailSchema } from './shared';

export const NEWSLETTER_LOCALES = ['en', 'am', 'om', 'ti'] as const;
export const BROADCAST_AUDIENCES = [
  'NEWSLETTER',
  'SCHOOL_LEADERS',
  'STAFF',
  'PARENTS',
  'STUDENTS',
  'TUTORS',
] as const;

/**
 * Carries no default, because the uses differ: a sign-up, an import and a test fall back to 'en',
 * while an update without a locale must leave the stored one alone.
 */
const locale = lazy(() => z.enum(NEWSLETTER_LOCALES));

// Subscribers.

export const newsletterSubscribeSchema = lazy(() =>
  z.object({
    email: emailSchema,
    name: upTo(120).optional(),
    locale: locale.default('en'),
    website: untrimmed(0, 500).optional(),
  }),
);

/** Confirms a subscription or ends it. */
export const newsletterTokenSchema = lazy(() => z.object({ email: emailSchema, token: text(16, 80) }));

/**
 * The text arrives as one string and is merely bounded here; unless confirmed is sent, it comes
 * out false.
 */
export const newsletterImportSchema = lazy(() =>
  z.object({ text: text(3, 200_000), locale: locale.default('en'), confirmed: yesNo.default(false) }),
);

export const newsletterSubscriberUpdateSchema = lazy(() =>
  z.object({
    status: z.enum(['SUBSCRIBED', 'UNSUBSCRIBED']).optional(),
    name: upTo(120).optional(),
    locale: locale.optional(),
  }),
);

// Broadcasts.

/** Whom a broadcast reaches; without schools, the people of all of them. */
export const broadcastAudienceSchema = lazy(() =>
  z.object({
    audience: list(z.enum(BROADCAST_AUDIENCES), 0, BROADCAST_AUDIENCES.length).default([]),
    schoolIds: list(id, 0, 500).default([]),
  }),
);

/**
 * Spreading the shape copies the audience fields with their defaults, so a broadcast sent without
 * them comes out with audience [] and schoolIds [].
 */
export const emailBroadcastSchema = lazy(() =>
  z.object({
    subject: localizedSchema(200),
    preheader: localizedSchema(200),
    body: localizedSchema(20_000),
    buttonLabel: localizedSchema(60),
    buttonUrl: emptyAsAbsent(webAddress(300)),
    ...broadcastAudienceSchema.shape,
  }),
);

export const emailBroadcastSendSchema = lazy(() => z.object({ scheduledAt: instant.optional() }));

export const emailBroadcastTestSchema = lazy(() =>
  z.object({ to: emailSchema.optional(), locale: locale.default('en') }),
);

export const emailBroadcastSettingsSchema = lazy(() =>
  z.object({
    dailyLimit: whole(1, 1_000_000),
    perMinute: whole(1, 10_000),
    fromName: text(1, 80),
    replyTo: emptyAsAbsent(emailSchema),
  }),
);
