/*
 * Writes each account's notifications from templates the first time they are asked for, then
 * lists, counts and marks them. Words in braces are filled with facts about the reader and one
 * child, taken from the library, the clubs and the attendance. The result is cached per account,
 * and the routes change those cached objects, so what is read stays read.
 */
import { randomUUID } from 'node:crypto';
import { fields, refuse, type Area } from '../area';
import type { Account } from '../data/accounts';
import { attendanceOf } from '../data/attendance';
import { clubsOf } from '../data/clubs';
import { isOut, libraryOf } from '../data/library';
import { ago } from '../data/moments';
import { NOTIFICATIONS } from '../data/notifications';
import { childrenOf, type Pupil } from '../data/pupils';

/** What the school tells people about inside the app. */
const notifications: Area = school => {
  const { records, now, get, post } = school;
  const start = now();

  /** What the books say of a child, by the word that stands for it in a text. */
  const factsOf = ({ id, firstName }: Pupil) => {
    const library = libraryOf(school);
    // The first loan that is still out. Without one the book stays undefined, and texts that name
    // a book are dropped.
    const loan = library.loans.find(each => each.borrowerId === id && isOut(each));
    const { clubs, memberships } = clubsOf(school);
    const membership = memberships.find(({ pupilId }) => pupilId === id);
    return {
      child: id,
      name: firstName,
      book: loan && library.titleOf(loan.copyId).title,
      club: clubs.find(club => club.id === membership?.clubId)?.name,
    };
  };
  const lateOn = (child: Pupil) =>
    attendanceOf(school)
      .daysOf(child)
      .find(({ mark }) => mark?.status === 'LATE')?.date;

  const write = (account: Account) => {
    // Somebody with several children gets texts about the last one only.
    const child = childrenOf(records, account).at(-1);
    const facts: Record<string, string | undefined> = {
      reader: account.displayName.split(' ')[0],
      ...(child && factsOf(child)),
    };
    // The first of the account's roles that has templates decides; the others add nothing.
    const role = account.roles.find(each => each in NOTIFICATIONS) ?? 'OTHERS';
    return NOTIFICATIONS[role].flatMap(({ when, read, priority = 'NORMAL', ...draft }) => {
      // The draft is turned into one piece of text so that words in braces are found in whichever
      // field they stand, then parsed back once they are filled.
      const words = JSON.stringify(draft);
      const day = when === 'late' && child && lateOn(child);
      // A single word without a fact drops the whole notification. A draft with no words in braces
      // passes.
      const isTrue = [...words.matchAll(/\{(\w+)\}/g)].every(([, word]) => facts[word!]);
      if (!isTrue || (when === 'late' && !day)) return [];
      // A lateness is dated on the day it happened, at a fixed hour; the rest are counted back
      // from the moment of setup.
      const createdAt = when === 'late' ? `${day}T05:45:00.000Z` : ago(start, when);
      return {
        ...(JSON.parse(words.replace(/\{(\w+)\}/g, (_, word) => facts[word]!)) as typeof draft),
        id: randomUUID(),
        priority,
        createdAt,
        readAt: read ? createdAt : null,
      };
    });
  };

  // Needed for more than speed: writing again would give new ids and forget what had been read.
  const written = new Map<string, ReturnType<typeof write>>();
  const notificationsOf = (account: Account) => {
    const own =
      written.get(account.id) ?? write(account).sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1));
    written.set(account.id, own);
    return own;
  };
  // Filtering copies the list but not the notifications, so setting readAt on one of these changes
  // the cached one.
  const unreadOf = (account: Account) => notificationsOf(account).filter(({ readAt }) => !readAt);

  // Query values arrive as text, hence the comparison with 'true'. A take that is absent, zero or
  // not a number becomes 25.
  get('/notifications', { query: fields('unreadOnly', 'take', 'cursor') }, ({ account, query }) => ({
    items: (query.unreadOnly === 'true' ? unreadOf(account) : notificationsOf(account)).slice(
      0,
      Number(query.take) || 25,
    ),
  }));

  get('/notifications/unread-count', ({ account }) => ({ count: unreadOf(account).length }));

  post('/notifications/read', { body: fields('ids') }, ({ account, body }) => {
    if (!Array.isArray(body?.ids)) refuse('VALIDATION_FAILED', 'Name the notifications.');
    // Goes through the account's own unread ones, so ids that belong to others or are read already
    // are passed over and keep their times.
    for (const notification of unreadOf(account)) {
      if (body.ids.includes(notification.id)) notification.readAt = now().toISOString();
    }
    return {};
  });

  post('/notifications/read-all', ({ account }) => {
    for (const notification of unreadOf(account)) notification.readAt = now().toISOString();
    return {};
  });
};

export default notifications;
