/*
 * Tables of cases for the newsletter schemas, run by reads. They show chiefly how empty form
 * fields are treated and which defaults a bare record receives.
 */
import {
  emailBroadcastSchema,
  emailBroadcastSendSchema,
  emailBroadcastSettingsSchema,
  newsletterSubscriberUpdateSchema,
} from './newsletter';
import { reads } from './testing';

/**
 * What an empty broadcast becomes; buttonUrl has no default and stays absent.
 */
const empty = { subject: {}, preheader: {}, body: {}, buttonLabel: {}, audience: [], schoolIds: [] };
// An empty buttonUrl is dropped, but one of spaces is refused. Duplicates in audience are kept,
// and they count towards the limit of six.
reads('a broadcast', emailBroadcastSchema, [
  [{}, empty],
  [
    { buttonUrl: '', audience: ['STAFF', 'STAFF'] },
    { ...empty, audience: ['STAFF', 'STAFF'] },
  ],
  [
    { buttonUrl: '   ', audience: Array(7).fill('STAFF') },
    ['buttonUrl: Invalid URL', 'audience: Too big: expected array to have <=6 items'],
  ],
]);

// The offset is applied: 09:00 at +03:00 becomes a Date at 06:00 UTC.
reads('the time of sending', emailBroadcastSendSchema, [
  [{}, {}],
  [{ scheduledAt: '2026-10-21T09:00+03:00' }, { scheduledAt: new Date('2026-10-21T06:00Z') }],
  [{ scheduledAt: 'soon' }, ['scheduledAt: Invalid input: expected date, received string']],
]);

const settings = { dailyLimit: 250, perMinute: 20, fromName: 'Vorl Rured' };
// An empty replyTo vanishes from the result instead of failing as an address.
reads('the sending settings', emailBroadcastSettingsSchema, [
  [{ ...settings, replyTo: '' }, settings],
  [{ ...settings, replyTo: 'nobody' }, ['replyTo: Enter a valid email address']],
]);

// PENDING cannot be set through this schema.
reads('a changed subscriber', newsletterSubscriberUpdateSchema, [
  [{ status: 'UNSUBSCRIBED' }, { status: 'UNSUBSCRIBED' }],
  [{ status: 'PENDING' }, ['status: Invalid option: expected one of "SUBSCRIBED"|"UNSUBSCRIBED"']],
]);
