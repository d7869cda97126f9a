/*
 * Serves the school's announcements and remembers who has read and confirmed them. The notices are
 * made once, at setup, and each route first narrows them to those meant for the account. Opening
 * or confirming a notice creates a reading, kept per account and notice, which the list then uses
 * for its read flag.
 */
import { schoolAnnouncementQuerySchema } from '@/schemas';
import { after, refuse, type Area } from '../area';
import type { Account } from '../data/accounts';
import { isMeantFor, makeNotices } from '../data/notices';

const WEEK = 7 * 24 * 60 * 60_000;

/** Notices, and who has read and confirmed them. Whoever is given a single one has read it. */
const notices: Area = ({ records, now, get, post }) => {
  const published = makeNotices(records, now());
  // Fixed at setup, so a notice does not turn into a read one merely because the clock moves on.
  const start = now().getTime();
  const readings = new Map<string, { readAt: string; acknowledgedAt: string | null }>();

  const keyOf = (account: Account, noticeId: string) => `${account.id} ${noticeId}`;
  const noticesFor = (account: Account) => published.filter(notice => isMeantFor(notice, account, records));
  const noticeFor = (account: Account, id: string) =>
    noticesFor(account).find(notice => notice.id === id) ?? refuse('NOT_FOUND', 'There is no such notice.');
  // Creates the reading on first use and hands back the stored object afterwards, so the first
  // readAt is kept. Callers get the object itself, and a change they make to it lasts.
  const read = (account: Account, id: string) => {
    const key = keyOf(account, id);
    const reading = readings.get(key) ?? { readAt: now().toISOString(), acknowledgedAt: null };
    readings.set(key, reading);
    return reading;
  };

  // A filter that is not given falls back to the notice's own value, which equals itself, and so
  // lets everything through. With no reading stored, a notice eight days old at setup is shown as
  // read and one of six days is not.
  get('/communication/announcements', { query: schoolAnnouncementQuerySchema }, ({ account, query }) => ({
    items: after(
      noticesFor(account).filter(
        ({ status, category }) =>
          (query.status ?? status) === status && (query.category ?? category) === category,
      ),
      query.cursor,
    )
      .slice(0, query.take)
      .map(notice => ({
        ...notice,
        // Everybody has seen what is older than a week.
        readByMe: readings.has(keyOf(account, notice.id)) || Date.parse(notice.createdAt) < start - WEEK,
      })),
  }));

  get('/communication/announcements/:id', ({ account, params }) => {
    const announcement = noticeFor(account, params.id);
    return { announcement, read: read(account, announcement.id) };
  });

  post('/communication/announcements/:id/acknowledge', ({ account, params }) => {
    // Confirming also counts as reading, even if the notice was never opened.
    const reading = read(account, noticeFor(account, params.id).id);
    // Confirming again keeps the time of the first confirmation.
    reading.acknowledgedAt ??= now().toISOString();
    return {};
  });
};

export default notices;
