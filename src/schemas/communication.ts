/*
 * Builds the request schemas for announcements, message threads and class chat. Announcements
 * start from one plain record: creation adds the timing rules, and updates make each field
 * optional without defaults. The list queries share their paging fields, and both ways of posting
 * to a thread share the limits on body and attachments.
 */
import { NotificationChannel, NotificationPriority } from '@/domain/notifications';
import { AnnouncementCategory, AnnouncementStatus } from '@/domain/schoolLife';
import {
  changes,
  id,
  instantText,
  lazy,
  list,
  numberFromText,
  text,
  upTo,
  whole,
  withRules,
  yesNo,
  yesNoFromText,
  z,
} from './fields';

export const SCHOOL_ANNOUNCEMENT_CATEGORIES = Object.values(AnnouncementCategory);
export const CHANNELS = Object.values(NotificationChannel);

/**
 * An absent list becomes an empty one in messages and new announcements, so the parsed value is a
 * list there.
 */
const attachmentFileIds = lazy(() => list(id, 0, 10).default([]));

const announcement = lazy(() =>
  z.object({
    title: text(3, 200),
    titleAmharic: upTo(200).optional(),
    body: text(3, 20_000),
    bodyAmharic: upTo(20_000).optional(),
    category: z.enum(AnnouncementCategory).default('GENERAL'),
    priority: z.enum(NotificationPriority).default('NORMAL'),
    branchId: id.optional(),
    audience: z
      .object({
        roles: list(text(2, 40), 0, 20).default([]),
        gradeLevelIds: list(id, 0, 40).default([]),
        sectionIds: list(id, 0, 100).default([]),
      })
      .prefault({}),
    channels: list(z.enum(NotificationChannel), 1, 4).default(['IN_APP']),
    requiresAcknowledgement: yesNo.default(false),
    publishAt: instantText.optional(),
    expiresAt: instantText.optional(),
    attachmentFileIds,
  }),
);
export const createSchoolAnnouncementSchema = lazy(() =>
  withRules(announcement, ({ category, publishAt, expiresAt }, report) => {
    // Offsets may differ, so the texts cannot be compared: 08:00+03:00 is 05:00Z, which makes
    // 05:30Z later although its text sorts earlier. An equal instant is refused too.
    if (publishAt && expiresAt && Date.parse(expiresAt) <= Date.parse(publishAt))
      report('It cannot expire before it is published.', 'expiresAt');
    if (category === 'EMERGENCY' && publishAt)
      report('An emergency alert goes out immediately. Remove the scheduled time.', 'publishAt');
  }),
);
/**
 * `changes` unwraps only the outer defaults. An `audience` that is sent with `roles` alone still
 * gets empty `gradeLevelIds` and `sectionIds`.
 */
export const updateSchoolAnnouncementSchema = lazy(() => changes(announcement));

/**
 * A function, so that the schemas inside are made when a `lazy` query is first used; a plain
 * object would build them on import.
 */
const cursorPage = () => ({ take: numberFromText(whole(1, 100)).default(25), cursor: id.optional() });

export const schoolAnnouncementQuerySchema = lazy(() =>
  z.object({
    status: z.enum(AnnouncementStatus).optional(),
    category: z.enum(AnnouncementCategory).optional(),
    ...cursorPage(),
  }),
);

export const publishSchoolAnnouncementSchema = lazy(() =>
  z.object({ confirmEmergency: yesNo.default(false) }),
);

/** Lets a person write announcements. */
export const grantAnnouncementWriterSchema = lazy(() => z.object({ userId: id, reason: text(10, 500) }));

export const postMessageSchema = lazy(() => z.object({ body: text(1, 10_000), attachmentFileIds }));

export const startThreadSchema = lazy(() =>
  z.object({
    subject: text(2, 200),
    body: postMessageSchema.shape.body,
    participantIds: list(id, 1, 50),
    aboutStudentId: id.optional(),
    attachmentFileIds,
  }),
);

/**
 * Any text but the empty one counts as true for `unreadOnly`, so "false" asks for unread threads
 * as well.
 */
export const threadQuerySchema = lazy(() =>
  z.object({
    unreadOnly: yesNoFromText.default(false),
    aboutStudentId: id.optional(),
    ...cursorPage(),
  }),
);

export const classChatMessageSchema = lazy(() => z.object({ body: text(1, 2000), replyToId: id.nullish() }));

export const classChatReactionSchema = lazy(() => z.object({ emoji: text(1, 8) }));
