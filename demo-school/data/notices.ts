/*
 * Makes the school's announcements from a fixed list and decides who may read them. `makeNotices`
 * fills in what a draft leaves out, looks up its writer in the records and turns its relative time
 * into instants. `isMeantFor` then checks one notice against one account, first by role and then
 * by grade.
 */
import type { AnnouncementCategory, AnnouncementStatus, NotificationPriority } from '@/domain';
import { accountNamed, type Account } from './accounts';
import { idOf } from './ids';
import { ago } from './moments';
import { childrenOf } from './pupils';
import type { Records } from './records';

export interface Notice {
  id: string;
  status: AnnouncementStatus;
  title: string;
  titleAmharic?: string;
  body: string;
  category: AnnouncementCategory;
  priority: NotificationPriority;
  from?: { name: string; jobTitle: string | null; role: string };
  createdAt: string;
  /**
   * Null as long as the notice is a draft; otherwise the same moment as `createdAt`.
   */
  publishedAt: string | null;
  /**
   * An empty list means everybody.
   */
  audienceRoles: string[];
  /**
   * Names as they stand in the records, not ids, so a renamed grade must be renamed here too.
   */
  audienceNames: { grades?: string[]; sections?: string[] };
  requiresAcknowledgement: boolean;
}

/**
 * Only title, body, category and time must be given; the rest has defaults in `makeNotices`.
 */
type Draft = Pick<Notice, 'title' | 'body' | 'category'> &
  Partial<Notice> & {
    /** The writer, as in the address; the office as a whole when absent. */
    by?: string;
    when: Parameters<typeof ago>[1];
  };

/**
 * A draft's place decides its id, and the parents' notification about the water links to notice 1.
 * Add new drafts at the end, or that link leads to another notice.
 */
const DRAFTS: readonly Draft[] = [
  {
    by: 'principal',
    when: '50m',
    priority: 'CRITICAL',
    category: 'EMERGENCY',
    title: 'No water on the Bole campus: lessons end at 12:30 today',
    titleAmharic: 'በቦሌ ቅርንጫፍ ውሃ የለም፦ ዛሬ ትምህርት በ6:30 ያበቃል',
    body: 'The city has closed the main pipe for a repair.\n\nLessons on the Bole campus end at 12:30 today. The buses leave at 12:45. Children who cannot be fetched stay in the library with Ato Robel until 16:00.\n\nThe Piassa campus is open as always.',
  },
  {
    by: 'nurse',
    when: '1d 10:00',
    priority: 'HIGH',
    category: 'GENERAL',
    title: 'Eye test for grades 1 to 9 on Thursday',
    titleAmharic: 'የዓይን ምርመራ ሐሙስ ከ1ኛ እስከ 9ኛ ክፍል',
    body: 'A team from Menelik II Hospital tests the eyes of all pupils from grade 1 to grade 9 on Thursday morning. The test takes five minutes, does not hurt and costs nothing.\n\nChildren who wear glasses bring them along. If you do not want your child to take part, please tell the clinic by Wednesday.',
    audienceRoles: ['PARENT', 'STUDENT'],
    requiresAcknowledgement: true,
  },
  {
    by: 'vice.principal',
    when: '2d 08:30',
    category: 'EVENT',
    title: 'Parents’ evening on the 10th',
    titleAmharic: 'የወላጆች ምሽት በ10ኛው ቀን',
    body: 'All class teachers are in their rooms from 17:00 to 20:00. Coffee is served in the hall, where the pupils of grade 11 show their science projects.\n\nYou do not need an appointment.',
    audienceRoles: ['PARENT', 'TEACHER'],
  },
  {
    by: 'teacher',
    when: '4d 13:10',
    category: 'ACADEMIC',
    title: 'What the mathematics test covers',
    body: 'Chapters 3 and 4, without section 4.5. Bring a ruler and a pen; calculators stay in the bag.',
    audienceRoles: ['PARENT', 'STUDENT'],
    audienceNames: { grades: ['Grade 9'] },
  },
  {
    when: '6d 09:00',
    category: 'POLICY',
    title: 'Telephones stay switched off in lessons',
    body: 'From this term on, telephones are switched off from the first to the last bell. A telephone that rings is kept in the office until the end of the day.',
    audienceRoles: ['PARENT', 'STUDENT'],
  },
  {
    by: 'librarian',
    when: '9d 11:45',
    category: 'GENERAL',
    title: '120 new books in the library',
    body: 'Stories in Amharic, Afaan Oromoo and English, and the new physics books for grades 9 to 12. Come and look, the library is open in every break.',
  },
  {
    by: 'finance.officer',
    when: '12d 15:20',
    category: 'GENERAL',
    title: 'Fees of the second term',
    body: 'The fees of the second term are due at the end of the month. You can pay at the bank and send a picture of the slip through the app.',
    audienceRoles: ['PARENT'],
  },
  {
    by: 'principal',
    when: '16d 08:00',
    category: 'RESULT',
    title: 'First-term results are in the app',
    body: 'You find the marks of every subject and the report card under your child’s name. Class teachers answer questions until Friday.',
    audienceRoles: ['PARENT', 'STUDENT'],
  },
  {
    by: 'school.admin',
    when: '1d 16:00',
    status: 'DRAFT',
    category: 'EVENT',
    title: 'Sports day',
    body: 'The date is not fixed yet.',
  },
];

/** What the school has announced, the newest first. */
export function makeNotices(records: Records, now: Date): Notice[] {
  // The first role of the account is the one shown. A teacher's job title is left out, and a
  // writer without a staff record has none.
  const author = (name: string): Notice['from'] => {
    const account = accountNamed(records, name);
    const [role] = account.roles;
    const jobTitle = records.staff.find(({ id }) => id === account.personId)?.jobTitle ?? null;
    return { name: account.displayName, jobTitle: role === 'TEACHER' ? null : jobTitle, role };
  };
  // The defaults stand before `...draft`, so whatever a draft sets wins. Ids are given before
  // sorting: the sports day is ninth in the list and keeps number 9, though it comes second once
  // sorted. The times are ISO strings in UTC, so comparing them as text puts them in order of
  // time.
  return DRAFTS.map(({ by, when, ...draft }, index) => ({
    id: idOf('notice', index + 1),
    status: 'PUBLISHED' as const,
    priority: 'NORMAL' as const,
    audienceRoles: [],
    audienceNames: {},
    requiresAcknowledgement: false,
    createdAt: ago(now, when),
    publishedAt: draft.status === 'DRAFT' ? null : ago(now, when),
    ...(by && { from: author(by) }),
    ...draft,
  })).sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1));
}

/** Whether a notice is meant for somebody; the office reads them all. */
export function isMeantFor(notice: Notice, account: Account, records: Records): boolean {
  const { roles } = account;
  // One of these roles is enough to be treated as a reader, even if the account also has an office
  // role.
  const isReader = roles.some(role => ['PARENT', 'STUDENT', 'TEACHER', 'ALUMNI'].includes(role));
  // The status plays no part in this function: a draft gets the same answer as a published notice.
  if (!isReader) return true;
  // One shared role is enough. The notice about fees names only `PARENT`, so an account that is
  // only `TEACHER` stops here.
  if (notice.audienceRoles.length && !notice.audienceRoles.some(role => roles.includes(role))) return false;
  const { grades } = notice.audienceNames;
  // Teachers are not held to grades, but they must have passed the check of roles above.
  if (!grades || roles.includes('TEACHER')) return true;
  // One child in a named grade is enough: for “Grade 9”, a parent of pupils in grades 4 and 9 gets
  // the notice, and one with a child in grade 4 alone does not. With no children found, the answer
  // is no.
  return childrenOf(records, account).some(({ gradeId }) =>
    grades.includes(records.grades.find(({ id }) => id === gradeId)!.name),
  );
}
