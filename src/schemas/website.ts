/*
 * Defines the request shapes for a school's public website: settings, domain, pages, posts,
 * events, albums, menus, and the messages and registrations visitors send. Small shared schemas
 * for slugs, files, positions and blocks are combined into create schemas, and the update schemas
 * for pages, posts, events and albums are derived from those fields through `changes`. Settings
 * have no create form, so they are wrapped in `changes` directly and an empty body is valid. Many
 * values are rewritten while parsing, so what should be stored is the parsed result, not the
 * input.
 */
import type { ZodType } from 'zod';
import { hostnameProblem, normaliseHostname } from '@/domain/customDomains';
import {
  changes,
  day,
  email,
  instantText,
  lazy,
  linkTarget,
  list,
  matching,
  pageSlug,
  text,
  upTo,
  webAddress,
  whole,
  withRules,
  yesNo,
  z,
} from './fields';
import { uuidSchema } from './shared';

/**
 * `as const` keeps the literal strings, so the enum schemas built from these lists have exact
 * union types instead of plain string.
 */
export const SITE_CONTENT_STATUSES = ['DRAFT', 'IN_REVIEW', 'PUBLISHED', 'ARCHIVED'] as const;
export const SITE_PAGE_TEMPLATES = [
  'STANDARD',
  'LANDING',
  'CONTACT',
  'GALLERY',
  'NEWS_INDEX',
  'EVENTS_INDEX',
] as const;
export const SITE_POST_CATEGORIES = ['NEWS', 'ANNOUNCEMENT', 'ACHIEVEMENT', 'BLOG'] as const;
export const SITE_EVENT_CATEGORIES = [
  'ACADEMIC',
  'SPORTS',
  'CULTURAL',
  'HOLIDAY',
  'MEETING',
  'ADMISSION',
  'OTHER',
] as const;
export const SITE_MENU_LOCATIONS = ['HEADER', 'FOOTER', 'QUICK_LINKS'] as const;
export const CONTACT_TOPICS = ['ADMISSION', 'ACADEMIC', 'FINANCE', 'COMPLAINT', 'GENERAL'] as const;

/**
 * Built from the exported list, as are the schemas below, so a value added to a list is accepted
 * wherever its schema is used.
 */
export const siteContentStatusSchema = lazy(() => z.enum(SITE_CONTENT_STATUSES));
export const sitePageTemplateSchema = lazy(() => z.enum(SITE_PAGE_TEMPLATES));
export const sitePostCategorySchema = lazy(() => z.enum(SITE_POST_CATEGORIES));
export const siteEventCategorySchema = lazy(() => z.enum(SITE_EVENT_CATEGORIES));
export const siteMenuLocationSchema = lazy(() => z.enum(SITE_MENU_LOCATIONS));
export const contactTopicSchema = lazy(() => z.enum(CONTACT_TOPICS));

/**
 * The minimum is 0 so that an empty slug fails on its pattern and draws this helpful message
 * rather than one about length. The longest length is left to the caller: 160 for pages, 180 for
 * posts, events and albums.
 */
const slug = (longest: number) =>
  pageSlug(0, longest, 'Use lower-case words separated by hyphens, such as about-us');

const address = lazy(() => webAddress(500));
/**
 * Left out and null both pass and stay distinct: a missing id stays missing, and null comes out as
 * null.
 */
const file = lazy(() => uuidSchema.nullish());
/**
 * Has no default of its own: create schemas add 0, while reordering a menu requires a position for
 * each entry.
 */
const position = lazy(() => whole(0, 999));

/** Forms send an emptied field as blank text: that means that there is none. */
const blankAsNull = <T extends ZodType>(rule: T) =>
  z.preprocess(
    (sent: string | null) => (typeof sent === 'string' && !sent.trim() ? null : sent),
    rule.nullable(),
  );

// What pages and posts are made of.

const link = lazy(() => z.object({ label: text(1, 60), href: linkTarget(1, 500) }));
/**
 * Hero and call-to-action blocks do not use this; they declare a required heading of their own.
 */
const heading = lazy(() => upTo(160).optional());

/**
 * `type` picks the one shape that the block is checked against, so issues concern that shape only
 * and not the other ten. Keys the shape does not know are dropped. A new kind of block needs a
 * `type` of its own, as Zod does not allow two members to share one. A text block may have an
 * empty body, but stats, cards, faq and people need at least one item.
 */
export const blockSchema = lazy(() =>
  z.discriminatedUnion('type', [
    z.object({
      type: z.literal('hero'),
      heading: text(1, 160),
      subheading: upTo(320).optional(),
      imageFileId: file,
      actions: list(link, 0, 2).default([]),
    }),
    z.object({ type: z.literal('text'), heading, body: upTo(20_000) }),
    z.object({
      type: z.literal('stats'),
      heading,
      items: list(z.object({ value: text(1, 24), label: text(1, 60) }), 1, 6),
    }),
    z.object({
      type: z.literal('cards'),
      heading,
      items: list(
        z.object({
          title: text(1, 120),
          body: upTo(600).optional(),
          imageFileId: file,
          link: link.optional(),
        }),
        1,
        12,
      ),
    }),
    z.object({ type: z.literal('gallery'), heading, albumId: uuidSchema }),
    z.object({ type: z.literal('cta'), heading: text(1, 160), body: upTo(400).optional(), action: link }),
    z.object({
      type: z.literal('faq'),
      heading,
      items: list(z.object({ question: text(1, 240), answer: text(1, 2000) }), 1, 30),
    }),
    z.object({
      type: z.literal('people'),
      heading,
      items: list(
        z.object({
          name: text(1, 120),
          role: upTo(120).optional(),
          bio: upTo(800).optional(),
          photoFileId: file,
        }),
        1,
        24,
      ),
    }),
    z.object({ type: z.literal('news'), heading, limit: whole(1, 9).default(3) }),
    z.object({ type: z.literal('events'), heading, limit: whole(1, 9).default(3) }),
    z.object({
      type: z.literal('contact'),
      heading,
      body: upTo(600).optional(),
      showForm: yesNo.default(true),
    }),
  ]),
);
/**
 * Shared by pages and posts, so both take the same blocks, up to 30. An empty list is valid; the
 * default is added where the schema is used.
 */
export const blocksSchema = lazy(() => list(blockSchema, 0, 30));

// The site as a whole.

export const siteSettingsSchema = lazy(() =>
  changes(
    z.object({
      siteTitle: text(1, 160),
      tagline: blankAsNull(upTo(240)),
      intro: blankAsNull(upTo(2000)),
      logoFileId: file,
      sealFileId: file,
      headerSealFileId: file,
      faviconFileId: file,
      heroFileId: file,
      primaryColor: matching(/^#[0-9a-f]{6}$/i, 'Use a colour such as #0B5FFF'),
      colorScheme: z.enum(['LIGHT', 'DARK']),
      contactEmail: blankAsNull(email()),
      contactPhone: blankAsNull(upTo(30)),
      contactAddress: blankAsNull(upTo(500)),
      mapEmbedUrl: blankAsNull(address),
      facebookUrl: blankAsNull(address),
      telegramUrl: blankAsNull(address),
      youtubeUrl: blankAsNull(address),
      instagramUrl: blankAsNull(address),
      linkedinUrl: blankAsNull(address),
      metaTitle: blankAsNull(upTo(200)),
      metaDescription: blankAsNull(upTo(320)),
      analyticsId: blankAsNull(upTo(40)),
      showAdmissions: yesNo,
      loginPhotoFileId: file,
      loginHeading: blankAsNull(upTo(120)),
      loginMessage: blankAsNull(upTo(500)),
      loginNotice: blankAsNull(upTo(240)),
      loginShowContact: yesNo,
    }),
  ),
);

/** Takes a domain as people paste it and hands on the bare host name. */
export const addDomainSchema = lazy(() =>
  z.object({
    hostname: z
      .string()
      .trim()
      .max(300, { error: 'That domain name is too long.', abort: true })
      .overwrite(normaliseHostname)
      .superRefine((hostname, context) => {
        const problem = hostnameProblem(hostname);
        // A falsy result means that the name is acceptable.
        if (problem) context.addIssue(problem);
      }),
  }),
);

/**
 * The reason may be left out in either direction, but one that is given needs at least three
 * characters.
 */
export const publishSiteSchema = lazy(() =>
  z.object({ isPublished: yesNo, reason: text(3, 500).optional() }),
);

// Pages, posts and events.

export const createSitePageSchema = lazy(() =>
  z.object({
    slug: slug(160),
    title: text(1, 200),
    parentId: uuidSchema.nullish(),
    template: sitePageTemplateSchema.default('STANDARD'),
    blocks: blocksSchema.default([]),
    summary: upTo(320).optional(),
    heroFileId: file,
    metaTitle: upTo(200).optional(),
    metaDescription: upTo(320).optional(),
    noIndex: yesNo.default(false),
    isHome: yesNo.default(false),
    sortOrder: position.default(0),
  }),
);
/**
 * Defaults must not be filled in here: a change of title alone parses to the title alone.
 * Otherwise renaming a page would also hand on an empty block list and reset its sort order.
 */
export const updateSitePageSchema = lazy(() => changes(createSitePageSchema));

/** Changes the state of a page, post, event or album. */
export const publishContentSchema = lazy(() =>
  z.object({
    status: siteContentStatusSchema,
    note: upTo(500).optional(),
    publishAt: instantText.nullish(),
  }),
);

/**
 * Tags are limited to ten of up to 30 characters each; leaving them out gives an empty list, as it
 * does for blocks.
 */
export const createSitePostSchema = lazy(() =>
  z.object({
    slug: slug(180),
    title: text(1, 220),
    excerpt: upTo(400).optional(),
    blocks: blocksSchema.default([]),
    category: sitePostCategorySchema.default('NEWS'),
    tags: list(text(1, 30), 0, 10).default([]),
    coverFileId: file,
    branchId: uuidSchema.nullish(),
    metaTitle: upTo(200).optional(),
    metaDescription: upTo(320).optional(),
    isFeatured: yesNo.default(false),
  }),
);
/**
 * As with pages, fields that are not sent stay out of the result, so the category does not fall
 * back to NEWS.
 */
export const updateSitePostSchema = lazy(() => changes(createSitePostSchema));

/**
 * Kept as a plain object without the date rule, because both the create and the update schema are
 * built from it. Start and end stay text after parsing, offset included, and are not turned into
 * Date objects.
 */
const event = lazy(() =>
  z.object({
    /** None when the title holds no Latin letter to make it from, as most Amharic ones. */
    slug: blankAsNull(slug(180)),
    title: text(1, 220),
    description: upTo(4000).optional(),
    startsAt: instantText,
    endsAt: instantText.nullish(),
    isAllDay: yesNo.default(false),
    location: upTo(200).optional(),
    coverFileId: file,
    category: siteEventCategorySchema.default('OTHER'),
    branchId: uuidSchema.nullish(),
    allowsRegistration: yesNo.default(false),
    capacity: whole(1, 100_000).nullish(),
  }),
);
/**
 * The date rule is added here, where startsAt is required and there is always a start to compare
 * with.
 */
export const createSiteEventSchema = lazy(() =>
  withRules(event, ({ startsAt, endsAt }, report) => {
    // Compared as instants because the offsets may differ: 05:00Z is the same moment as
    // 08:00+03:00, although its text sorts first. An end equal to the start passes, and an event
    // with no end skips the check.
    if (endsAt && Date.parse(endsAt) < Date.parse(startsAt))
      report('An event cannot end before it starts', 'endsAt');
  }),
);
/**
 * Built from the plain event and not from the create schema, since a change may send an end
 * without its start.
 */
export const updateSiteEventSchema = lazy(() => changes(event));

// Albums.

export const createGalleryAlbumSchema = lazy(() =>
  z.object({
    slug: slug(180),
    title: text(1, 200),
    description: upTo(2000).optional(),
    coverFileId: file,
    takenOn: day().optional(),
    sortOrder: position.default(0),
  }),
);
/**
 * An album changed without a sortOrder keeps that field out of the result, so its place is not
 * reset to 0.
 */
export const updateGalleryAlbumSchema = lazy(() => changes(createGalleryAlbumSchema));

/**
 * Items are added in batches of 1 to 60; an empty batch is refused.
 */
export const addGalleryItemsSchema = lazy(() =>
  z.object({
    items: list(
      z.object({ fileId: file, videoUrl: address.nullish(), caption: upTo(320).optional() }),
      1,
      60,
    ),
  }),
);
/**
 * Written out instead of derived from the schema for adding, which describes a batch and has no
 * sort order.
 */
export const updateGalleryItemSchema = lazy(() =>
  z.object({ caption: upTo(300).nullish(), sortOrder: position.optional() }),
);

// Menus.

export const menuItemSchema = lazy(() =>
  withRules(
    z.object({
      location: siteMenuLocationSchema.default('HEADER'),
      label: text(1, 80),
      pageId: uuidSchema.nullish(),
      externalUrl: linkTarget(1, 500).nullish(),
      parentId: uuidSchema.nullish(),
      sortOrder: position.default(0),
      opensInNewTab: yesNo.default(false),
      isVisible: yesNo.default(true),
    }),
    ({ pageId, externalUrl }, report) => {
      // `!` reduces each target to present or not, so the sides are equal when both are given or
      // neither is. With only '/news' it compares true with false, and the entry passes.
      if (!pageId === !externalUrl)
        report('A menu entry points at a page or at an address — one of the two', 'pageId');
    },
  ),
);

/**
 * Each entry carries its own new position, so the order of the list itself has no meaning. An
 * empty list is accepted.
 */
export const reorderMenuSchema = lazy(() =>
  z.object({ items: list(z.object({ id: uuidSchema, sortOrder: position }), 0, 60) }),
);

// What visitors send, and what the school does with it.

export const contactMessageSchema = lazy(() =>
  z.object({
    name: text(2, 160),
    email: email().optional(),
    phone: upTo(30).optional(),
    subject: text(3, 200),
    message: text(10, 4000),
    topic: contactTopicSchema.default('GENERAL'),
  }),
);

/**
 * Status is required, so a note cannot be saved here without also stating where the message
 * stands.
 */
export const handleContactMessageSchema = lazy(() =>
  z.object({
    status: z.enum(['READ', 'REPLIED', 'SPAM', 'CLOSED']),
    internalNote: upTo(2000).optional(),
  }),
);

/**
 * The phone is required and the email optional, whereas a contact message may leave out both. A
 * party of one is assumed when no size is sent.
 */
export const eventRegistrationSchema = lazy(() =>
  z.object({
    name: text(2, 160),
    email: email().optional(),
    phone: text(9, 30),
    partySize: whole(1, 20).default(1),
    note: upTo(500).optional(),
  }),
);
