/*
 * Describes the editable content of the public website and the messages its visitors send. Text
 * for readers goes through localizedSchema, which gives an object even when nothing was sent, and
 * the small schemas for links, phones, visibility and order are shared by several records. Form
 * fields that arrive empty are mostly treated as not filled in rather than as errors. Page blocks
 * and their nested objects refuse unknown keys, while the records for articles, people and
 * questions drop them.
 */
import {
  emptyAsAbsent,
  id,
  lazy,
  list,
  pageSlug,
  text,
  untrimmed,
  upTo,
  webAddress,
  whole,
  withRules,
  yesNo,
  z,
} from './fields';
import { emailSchema } from './shared';

/**
 * The constant assertion keeps the exact names, which z.enum needs to type the team as one of
 * these and not as plain text.
 */
export const MARKETING_TEAMS = [
  'FOUNDERS',
  'PRODUCT',
  'ENGINEERING',
  'DESIGN',
  'SCHOOLS',
  'SUPPORT',
] as const;

/** A text in up to four languages. The website has wording of its own for those that are missing. */
export const localizedSchema = (longest = 400) => {
  // One optional schema serves all four languages, so the limit applies to each language and not
  // to their sum.
  const words = upTo(longest).optional();
  // Being strict, it refuses a mistyped language such as 'amh' instead of losing its text in
  // silence. The default means readers get an object, but any single language in it may still be
  // undefined.
  return z.strictObject({ en: words, am: words, om: words, ti: words }).default({});
};

/**
 * A form sends '' for a link left blank. That is taken as absent, so it does not fail as an
 * invalid address.
 */
const link = lazy(() => emptyAsAbsent(webAddress(300)));
/**
 * The test for empty text comes before trimming, so '' is absent while '   ' is trimmed and then
 * refused as an address. Capitals are kept here, unlike in emailSchema.
 */
const contactEmail = lazy(() => emptyAsAbsent(z.string().trim().email().max(200)));
/**
 * Only the length is limited, so short numbers, foreign ones or several in one field pass.
 * Ethiopian mobile numbers have a stricter schema of their own.
 */
const phone = lazy(() => upTo(40).optional());
const isVisible = lazy(() => yesNo.default(true));
const sortOrder = lazy(() => whole(0, 999).default(0));

/**
 * Turns 'Open-Day' into 'open-day', and refuses 'open--day' and 'open-'.
 */
const slug = (min: number, max: number) => pageSlug(min, max, 'Use lowercase letters, numbers and dashes');

/** The wording of the pages: one record for each block, replaced as a whole. */
export const marketingContentSchemas = {
  brand: lazy(() => z.strictObject({ name: text(2, 60).optional(), tagline: localizedSchema(160) })),
  home: lazy(() =>
    z.strictObject({
      heroTitle: localizedSchema(120),
      heroBody: localizedSchema(400),
      showStats: yesNo.default(true),
    }),
  ),
  about: lazy(() =>
    z.strictObject({
      story: localizedSchema(4000),
      mission: localizedSchema(600),
      vision: localizedSchema(600),
    }),
  ),
  contact: lazy(() =>
    z.strictObject({
      email: contactEmail,
      phone,
      whatsapp: phone,
      address: localizedSchema(300),
      hours: localizedSchema(200),
      mapUrl: link,
      telegram: link,
      facebook: link,
      linkedin: link,
      x: link,
      youtube: link,
      tiktok: link,
    }),
  ),
  team: lazy(() =>
    z.strictObject({
      intro: localizedSchema(400),
      story: localizedSchema(4000),
      photoNames: localizedSchema(600),
      milestones: list(
        z.strictObject({ year: text(1, 20), title: localizedSchema(120), body: localizedSchema(400) }),
        0,
        16,
      ).default([]),
    }),
  ),
};
/**
 * Object.keys is typed as plain strings, so the cast brings back the exact block names. It holds
 * because the record is written out in full above, and a block added there joins this list by
 * itself.
 */
export const MARKETING_CONTENT_KEYS = Object.keys(
  marketingContentSchemas,
) as (keyof typeof marketingContentSchemas)[];

/**
 * Only the slug is required. {slug: 'open-day'} passes with empty texts, and a body without a
 * status comes out as DRAFT, so an article has to be sent as PUBLISHED to count as such.
 */
export const marketingPostSchema = lazy(() =>
  z.object({
    slug: slug(3, 120),
    category: z.enum(['PRODUCT', 'SCHOOLS', 'EVENTS', 'COMPANY']).default('PRODUCT'),
    title: localizedSchema(160),
    summary: localizedSchema(400),
    body: localizedSchema(20_000),
    status: z.enum(['DRAFT', 'PUBLISHED']).default('DRAFT'),
  }),
);

/** A school that uses the service, with its own words. */
export const marketingShowcaseSchema = lazy(() =>
  z.object({
    schoolName: text(2, 160),
    city: upTo(80).optional(),
    quote: localizedSchema(600),
    quoteBy: upTo(120).optional(),
    pupils: whole(1, 100_000).nullish(),
    isVisible,
    sortOrder,
  }),
);

/**
 * In photoUrl the empty text becomes null before the pattern is tried, since '' would fail it. The
 * inner nullish lets that null through, and the outer optional lets the key be left out. The
 * pattern takes an https address without spaces or a name such as 'site:hana-2', and refuses plain
 * http.
 */
export const marketingTeamMemberSchema = lazy(() =>
  z.object({
    slug: slug(2, 80),
    name: text(2, 120),
    team: z.enum(MARKETING_TEAMS).default('PRODUCT'),
    role: localizedSchema(120),
    headline: localizedSchema(200),
    bio: localizedSchema(6000),
    quote: localizedSchema(300),
    photoFileId: id.nullish(),
    photoUrl: z
      .preprocess(
        (sent?: string | null) => (sent === '' ? null : sent),
        upTo(300)
          .regex(/^(https:\/\/\S+|site:[a-z0-9-]+)$/, 'Use an https:// link')
          .nullish(),
      )
      .optional(),
    city: upTo(80).optional(),
    sinceYear: whole(1990, 2100).nullish(),
    skills: list(text(1, 60), 0, 24).default([]),
    highlights: list(
      z.strictObject({
        title: text(1, 120),
        detail: upTo(400).optional(),
        year: upTo(20).optional(),
        url: link,
      }),
      0,
      12,
    ).default([]),
    links: z
      .strictObject({
        email: contactEmail,
        phone,
        linkedin: link,
        github: link,
        x: link,
        telegram: link,
        website: link,
      })
      .default({}),
    isVisible,
    sortOrder,
  }),
);

/**
 * Question and answer may each be missing in any language, or in all four, since an absent text
 * becomes {}.
 */
export const marketingFaqSchema = lazy(() =>
  z.object({
    category: z.enum(['PRICING', 'GENERAL', 'SECURITY']).default('GENERAL'),
    question: localizedSchema(300),
    answer: localizedSchema(2000),
    isVisible,
    sortOrder,
  }),
);

/** What a visitor of the service's website writes. */
export const marketingContactSchema = lazy(() =>
  withRules(
    z.object({
      name: text(2, 120, 'Enter your name'),
      email: emptyAsAbsent(emailSchema),
      phone: upTo(30).optional(),
      schoolName: upTo(200).optional(),
      topic: z.enum(['DEMO', 'PRICING', 'SUPPORT', 'PARTNERSHIP', 'OTHER']).default('OTHER'),
      message: text(10, 4000, 'Write a little more so we can help'),
      locale: z.enum(['en', 'am', 'om', 'ti']).default('en'),
      website: untrimmed(0, 500).optional(),
    }),
    (body, report) => {
      // Both fields have been cleaned by now: an empty email is absent and a phone of spaces is
      // ''. Either counts as missing, and one filled field is enough. The complaint is placed on
      // email so that a form has a field to show it at.
      if (!body.email && !body.phone) report('Give an email or a phone number so we can answer', 'email');
    },
  ),
);
/**
 * The status has no default, so a note can be saved without moving the message to another status.
 */
export const marketingMessageUpdateSchema = lazy(() =>
  z.object({
    status: z.enum(['NEW', 'READ', 'ANSWERED', 'ARCHIVED']).optional(),
    note: upTo(2000).optional(),
  }),
);
