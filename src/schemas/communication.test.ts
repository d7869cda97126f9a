/*
 * Checks that a new announcement gets its defaults and keeps to the timing rules, that an update
 * gets neither, and that thread queries convert their text values.
 */
import {
  createSchoolAnnouncementSchema,
  threadQuerySchema,
  updateSchoolAnnouncementSchema,
} from './communication';
import { reads } from './testing';

const notice = { title: 'Parents’ day', body: 'Come at nine.' };
/**
 * What `notice` becomes once parsed. The other rows spread it and override only what they send.
 */
const filled = {
  ...notice,
  category: 'GENERAL',
  priority: 'NORMAL',
  audience: { roles: [], gradeLevelIds: [], sectionIds: [] },
  channels: ['IN_APP'],
  requiresAcknowledgement: false,
  attachmentFileIds: [],
};
/**
 * The same instant as `FIVE_UTC`, written with another offset. Only a comparison of instants, not
 * of texts, finds that the two are equal and accepts half past five as later.
 */
const EIGHT_IN_ADDIS = '2026-09-15T08:00:00+03:00';
const FIVE_UTC = '2026-09-15T05:00:00Z';
const HALF_PAST_FIVE_UTC = '2026-09-15T05:30:00Z';
const TOO_EARLY = 'expiresAt: It cannot expire before it is published.';

reads('an announcement', createSchoolAnnouncementSchema, [
  [notice, filled],
  [
    { ...notice, audience: { roles: ['TEACHER'] }, publishAt: EIGHT_IN_ADDIS, expiresAt: HALF_PAST_FIVE_UTC },
    {
      ...filled,
      audience: { ...filled.audience, roles: ['TEACHER'] },
      publishAt: EIGHT_IN_ADDIS,
      expiresAt: HALF_PAST_FIVE_UTC,
    },
  ],
  [
    { ...notice, category: 'EMERGENCY', publishAt: EIGHT_IN_ADDIS, expiresAt: FIVE_UTC },
    [TOO_EARLY, 'publishAt: An emergency alert goes out immediately. Remove the scheduled time.'],
  ],
]);

/**
 * These values break both rules for a new announcement, yet pass unchanged as an update.
 */
const change = { category: 'EMERGENCY', publishAt: EIGHT_IN_ADDIS, expiresAt: FIVE_UTC };
reads('a changed announcement', updateSchoolAnnouncementSchema, [[change, change]]);

reads('a search for threads', threadQuerySchema, [
  [{}, { unreadOnly: false, take: 25 }],
  [
    { unreadOnly: 'true', take: '100' },
    { unreadOnly: true, take: 100 },
  ],
]);
