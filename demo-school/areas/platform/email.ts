/*
 * Runs the operators' e-mail pages on lists held in memory: the subscribers, the broadcasts with
 * their recipients, and one settings object shared by the routes below. A broadcast starts as
 * DRAFT, may wait as SCHEDULED, and on sending becomes SENDING with its recipients worked out at
 * that moment. From then on, reading that one broadcast moves its queue forward until it is SENT.
 * Delivery is a change of status on the recipients, so the counts are taken from them afresh and
 * are not stored.
 */
import { randomUUID } from 'node:crypto';
import type { Audience, RecipientStatus, Subscriber } from '@/client/endpoints/emailAdmin';
import {
  broadcastAudienceSchema,
  emailBroadcastSchema,
  emailBroadcastSendSchema,
  emailBroadcastSettingsSchema,
  emailBroadcastTestSchema,
  newsletterImportSchema,
  newsletterSubscriberUpdateSchema,
  NEWSLETTER_LOCALES,
} from '@/schemas';
import { lazy, z } from '@/schemas/fields';
import { change, fields, find, matches, refuse, type Area } from '../../area';
import {
  makeBroadcasts,
  makeSubscribers,
  readersOf,
  recipientsFrom,
  type StoredBroadcast,
} from '../../data/broadcasts';
import { mailPage } from '../../data/mailPage';
import { platformSchoolsOf } from '../../data/platformSchools';

const sees = { can: 'platform:view' } as const;
const manages = { can: ['platform:manage', 'FULL'] } as const;
const PAGE = 20;

/**
 * The preview takes the whole text plus a language, so a broadcast can be shown before it has been
 * saved.
 */
const previewSchema = lazy(() =>
  z.object({ ...emailBroadcastSchema.shape, lang: z.enum(NEWSLETTER_LOCALES) }),
);

/** E-mail to many, and who has subscribed to it. */
const email: Area = school => {
  const { now, get, post, patch, put, remove } = school;
  const subscribers = makeSubscribers(now());
  const broadcasts = makeBroadcasts(school, subscribers);
  // Held in a `let` because the PUT below puts a new object in its place instead of merging. The
  // type insists on `dailyLimit` since the summary reads it.
  let settings: Record<string, unknown> & { dailyLimit: number } = {
    dailyLimit: 250,
    perMinute: 20,
    fromName: 'Vorl Rured',
    replyTo: 'hello@vorl-rured.example',
  };

  const countOf = ({ recipients }: StoredBroadcast, ...statuses: RecipientStatus[]) =>
    recipients.filter(({ status }) => statuses.includes(status)).length;
  // Sends counts in place of the recipients themselves, who have a paged route of their own. With
  // 30 recipients of whom 12 are SENT and 18 QUEUED, this gives total 30, sent 12 and queued 18;
  // one that is SENDING still counts as queued.
  const described = (broadcast: StoredBroadcast) => {
    const { recipients, ...record } = broadcast;
    return {
      ...record,
      total: recipients.length,
      sent: countOf(broadcast, 'SENT'),
      failed: countOf(broadcast, 'FAILED'),
      skipped: countOf(broadcast, 'SKIPPED'),
      queued: countOf(broadcast, 'QUEUED', 'SENDING'),
    };
  };
  // Both the count shown beforehand and the real sending come through here, so they follow the
  // same rules for who is reached.
  const reached = (audience: readonly Audience[], schoolIds: readonly string[]) =>
    recipientsFrom(audience.flatMap(group => readersOf(school, subscribers, group, schoolIds)));
  const broadcastOf = ({ id }: Record<string, string>) => find(broadcasts, id, 'broadcast');
  /** One that can still be written, or put off. */
  const writableOf = (params: Record<string, string>) => {
    const broadcast = broadcastOf(params);
    // Editing, deleting, sending and unscheduling all pass this check before they touch anything.
    // SENDING, SENT and CANCELLED are refused, so the text cannot change under people who have it
    // already.
    if (!['DRAFT', 'SCHEDULED'].includes(broadcast.status)) {
      refuse('CONFLICT', 'This broadcast has gone out already.');
    }
    return broadcast;
  };
  // Pages count from 1, and a page that is missing, zero or not a number is read as 1. Page 3 of
  // 45 items takes slice(40, 60), which gives the last 5 rows, while `total` stays 45.
  const pageOf = <T>(items: T[], page: unknown) => ({
    rows: items.slice(((Number(page) || 1) - 1) * PAGE, (Number(page) || 1) * PAGE),
    total: items.length,
    size: PAGE,
  });
  /** A few more have it each time that somebody looks. */
  const deliver = (broadcast: StoredBroadcast) => {
    // Looking at a draft, a cancelled or a finished broadcast must change nothing.
    if (broadcast.status !== 'SENDING') return;
    const waiting = broadcast.recipients.filter(({ status }) => status === 'QUEUED');
    // The filter copies the list but not the recipients, so setting a status here changes the
    // broadcast itself.
    for (const recipient of waiting.slice(0, 12)) recipient.status = 'SENT';
    // `waiting` was taken before this step. With 30 queued, three looks send 12, 12 and 6, and the
    // third finds 6 waiting and closes the broadcast. One with nobody waiting is closed at the
    // first look.
    if (waiting.length <= 12) broadcast.status = 'SENT';
  };

  get('/platform/email/summary', sees, () => {
    // The window is the last 24 hours, not the calendar day. A broadcast falls into it by its
    // start, and then all its SENT recipients are counted.
    const today = now().getTime() - 24 * 60 * 60_000;
    return {
      driver: 'log',
      subscribers: Object.fromEntries(
        ['SUBSCRIBED', 'PENDING', 'UNSUBSCRIBED'].map(status => [
          status,
          subscribers.filter(subscriber => subscriber.status === status).length,
        ]),
      ),
      sentLastDay: broadcasts
        .filter(({ startedAt }) => startedAt && Date.parse(startedAt) > today)
        .reduce((sum, broadcast) => sum + countOf(broadcast, 'SENT'), 0),
      dailyLimit: settings.dailyLimit,
      sending: broadcasts.filter(({ status }) => status === 'SENDING').length,
      scheduled: broadcasts.filter(({ status }) => status === 'SCHEDULED').length,
    };
  });
  get('/platform/email/settings', sees, () => settings);
  put('/platform/email/settings', { ...manages, body: emailBroadcastSettingsSchema }, ({ body }) => {
    settings = body;
  });
  // Schools without an `onboardedAt` are left out of the choice.
  get('/platform/email/schools', sees, () =>
    platformSchoolsOf(school)
      .filter(({ onboardedAt }) => onboardedAt)
      .map(({ id, name, city }) => ({ id, name, city })),
  );
  // The total is worked out over the chosen groups together, and each figure in `perAudience` by a
  // pass of its own.
  post(
    '/platform/email/audience',
    { ...sees, body: broadcastAudienceSchema },
    ({ body: { audience, schoolIds } }) => ({
      total: reached(audience, schoolIds).length,
      perAudience: Object.fromEntries(audience.map(group => [group, reached([group], schoolIds).length])),
      undeliverable: audience.includes('SCHOOL_LEADERS') ? 2 : 0,
    }),
  );
  post('/platform/email/preview', { ...sees, body: previewSchema }, ({ body, account }) =>
    mailPage(body, body.lang, account.displayName.split(' ')[0]),
  );

  get('/platform/email/broadcasts', sees, () => broadcasts.map(described));
  post('/platform/email/broadcasts', { ...manages, body: emailBroadcastSchema }, ({ body }) => {
    // Status, time and recipients stand after the spread, so that nothing in the body can set
    // them. The recipients stay empty until the broadcast is sent.
    const added: StoredBroadcast = {
      id: randomUUID(),
      ...body,
      status: 'DRAFT',
      updatedAt: now().toISOString(),
      recipients: [],
    };
    // New ones go to the front, and the list is served in this order.
    broadcasts.unshift(added);
    return { id: added.id };
  });
  get('/platform/email/broadcasts/:id', sees, ({ params }) => {
    const broadcast = broadcastOf(params);
    // This read changes state: the queue moves first, so the counts in the answer include the step
    // just made. The list route does not do this, and a broadcast stands still there until it is
    // opened.
    deliver(broadcast);
    return described(broadcast);
  });
  patch('/platform/email/broadcasts/:id', { ...manages, body: emailBroadcastSchema }, ({ params, body }) => {
    const broadcast = writableOf(params);
    // Object.assign keeps a key that the body lacks, so `buttonUrl` is emptied first; otherwise a
    // button taken out of the text would stay. The status is not set here.
    Object.assign(broadcast, { buttonUrl: undefined, ...body, updatedAt: now().toISOString() });
    return { id: broadcast.id };
  });
  remove('/platform/email/broadcasts/:id', manages, ({ params }) => {
    broadcasts.splice(broadcasts.indexOf(writableOf(params)), 1);
  });
  // The status filter runs before the paging, so `total` counts the matches and not all
  // recipients.
  get(
    '/platform/email/broadcasts/:id/recipients',
    { ...sees, query: fields('status', 'page') },
    ({ params, query }) =>
      pageOf(
        broadcastOf(params).recipients.filter(({ status }) => !query.status || status === query.status),
        query.page,
      ),
  );
  post(
    '/platform/email/broadcasts/:id/test',
    { ...manages, body: emailBroadcastTestSchema },
    ({ params, body, account }) => {
      // Called for the lookup alone; the result is not needed, but an unknown id must not get an
      // answer.
      broadcastOf(params);
      return { driver: 'log', to: body.to ?? account.email };
    },
  );
  post(
    '/platform/email/broadcasts/:id/send',
    { ...manages, body: emailBroadcastSendSchema },
    ({ params, body: { scheduledAt } }) => {
      const broadcast = writableOf(params);
      // With a time given, only the status and the time are noted. Who receives it is left open
      // until the sending itself.
      if (scheduledAt) {
        return described(
          Object.assign(broadcast, { status: 'SCHEDULED', scheduledAt: scheduledAt.toISOString() }),
        );
      }
      // The recipients are fixed here from the audience as it stands now; somebody who subscribes
      // later is not added to this broadcast.
      return described(
        Object.assign(broadcast, {
          status: 'SENDING',
          startedAt: now().toISOString(),
          recipients: reached(broadcast.audience, broadcast.schoolIds),
        }),
      );
    },
  );
  post('/platform/email/broadcasts/:id/unschedule', manages, ({ params }) => {
    // A plain draft passes the check too and simply stays a draft.
    Object.assign(writableOf(params), { status: 'DRAFT', scheduledAt: null });
  });
  post('/platform/email/broadcasts/:id/cancel', manages, ({ params }) => {
    const broadcast = broadcastOf(params);
    broadcast.status = 'CANCELLED';
    // Whoever has it already keeps SENT. Cancelled after one look at 30 recipients, it shows 12
    // sent and 18 skipped.
    for (const recipient of broadcast.recipients) {
      if (recipient.status === 'QUEUED') recipient.status = 'SKIPPED';
    }
  });
  post('/platform/email/broadcasts/:id/retry', manages, ({ params }) => {
    const broadcast = broadcastOf(params);
    broadcast.status = 'SENDING';
    // Only the failed ones go back into the queue, without their old error, so nobody gets it
    // twice. As the broadcast is SENDING again, the next looks at it deliver them.
    for (const recipient of broadcast.recipients) {
      if (recipient.status === 'FAILED') Object.assign(recipient, { status: 'QUEUED', error: undefined });
    }
  });

  get('/platform/email/subscribers', { ...sees, query: fields('status', 'q', 'page') }, ({ query }) =>
    pageOf(
      subscribers.filter(
        ({ status, email: address, name }) =>
          (!query.status || status === query.status) && matches(query.q, address, name),
      ),
      query.page,
    ),
  );
  get('/platform/email/subscribers/export', sees, () => ({
    filename: 'subscribers.csv',
    csv: [
      'email,name,status',
      ...subscribers.map(({ email: address, name, status }) => `${address},${name ?? ''},${status}`),
    ].join('\n'),
  }));
  post('/platform/email/subscribers', { ...manages, body: newsletterImportSchema }, ({ body }) => {
    const outcome = { added: 0, alreadyThere: 0, optedOut: 0, confirmationsSent: 0 };
    for (const entry of body.text.split(/[,;\n]/)) {
      // The pattern stops at spaces and angle brackets, so a name written before the address falls
      // away. Lower case comes before the comparison, so that the same address in capitals is
      // recognised.
      const address = /[^\s<>]+@[^\s<>]+/.exec(entry)?.[0].toLowerCase();
      // Pieces without an address, such as blank lines, are passed over and appear in no count.
      if (!address) continue;
      // Searches the same list that the loop adds to, so an address that stands twice in the text
      // is added once and then counted as `alreadyThere`.
      const known = subscribers.find(({ email: other }) => other === address);
      if (known) {
        // An import never brings back somebody who unsubscribed; they are counted and left as they
        // are.
        outcome[known.status === 'UNSUBSCRIBED' ? 'optedOut' : 'alreadyThere']++;
        continue;
      }
      // Unless the operator says that these people have agreed, they start as PENDING with no
      // `confirmedAt`.
      const added: Subscriber = {
        id: randomUUID(),
        email: address,
        name: entry.includes('<') ? entry.split('<')[0].trim() : null,
        locale: body.locale,
        status: body.confirmed ? 'SUBSCRIBED' : 'PENDING',
        source: 'IMPORT',
        createdAt: now().toISOString(),
        confirmedAt: body.confirmed ? now().toISOString() : null,
      };
      subscribers.unshift(added);
      outcome.added++;
      if (!body.confirmed) outcome.confirmationsSent++;
    }
    return outcome;
  });
  patch(
    '/platform/email/subscribers/:id',
    { ...manages, body: newsletterSubscriberUpdateSchema },
    ({ params, body }) => change(find(subscribers, params.id, 'subscriber'), body),
  );
  post('/platform/email/subscribers/:id/resend', manages, ({ params }) => {
    find(subscribers, params.id, 'subscriber');
  });
  remove('/platform/email/subscribers/:id', manages, ({ params }) => {
    subscribers.splice(subscribers.indexOf(find(subscribers, params.id, 'subscriber')), 1);
  });
};

export default email;
