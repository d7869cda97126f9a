/*
 * Holds the words and tones in which audiences and statuses of e-mail are shown, along with two
 * questions that screens ask about a broadcast. The status tables are records over the endpoint's
 * own types, so a status added there does not compile until it is given a label here.
 */
import type {
  Audience,
  BroadcastStatus,
  EmailBroadcast,
  RecipientStatus,
  SubscriberStatus,
} from '@/client/endpoints/emailAdmin';
import type { Tone } from '@/ui/tone';

/**
 * Spread straight into a `Pill` by the subscriber list, so these names have to match that
 * component's props.
 */
interface Status {
  label: string;
  tone: Tone;
}

/** Whom a broadcast can go to, in the order in which they are offered. */
export const AUDIENCES: readonly { value: Audience; label: string }[] = [
  { value: 'NEWSLETTER', label: 'Newsletter' },
  { value: 'SCHOOL_LEADERS', label: 'School leaders' },
  { value: 'STAFF', label: 'All staff' },
  { value: 'PARENTS', label: 'Parents' },
  { value: 'STUDENTS', label: 'Pupils' },
  { value: 'TUTORS', label: 'Tutors' },
];

/**
 * Keeps the order in which the groups were chosen, not the one in which they are offered: PARENTS
 * before STAFF gives "Parents, All staff". A code without an entry is shown as it is.
 */
export const audienceLabels = ({ audience }: Pick<EmailBroadcast, 'audience'>) =>
  audience.map(code => AUDIENCES.find(({ value }) => value === code)?.label ?? code).join(', ');

/** The newsletter's readers belong to no school. */
export const isOfSchools = ({ audience }: Pick<EmailBroadcast, 'audience'>) =>
  audience.some(code => code !== 'NEWSLETTER');

/** Nothing of it has gone out yet. */
export const isBeingWritten = ({ status }: EmailBroadcast) => status === 'DRAFT' || status === 'SCHEDULED';

/**
 * CANCELLED reads "Stopped", in line with the send sheet, which says that sending can be stopped.
 */
export const BROADCAST_STATUS: Record<BroadcastStatus, Status> = {
  DRAFT: { label: 'Draft', tone: 'neutral' },
  SCHEDULED: { label: 'Scheduled', tone: 'caution' },
  SENDING: { label: 'Sending', tone: 'caution' },
  SENT: { label: 'Sent', tone: 'positive' },
  CANCELLED: { label: 'Stopped', tone: 'neutral' },
};

/**
 * These speak of one recipient rather than of the whole broadcast, hence FAILED and SKIPPED, which
 * the table above does not have.
 */
export const RECIPIENT_STATUS: Record<RecipientStatus, Status> = {
  QUEUED: { label: 'Waiting', tone: 'neutral' },
  SENDING: { label: 'Sending', tone: 'caution' },
  SENT: { label: 'Sent', tone: 'positive' },
  FAILED: { label: 'Failed', tone: 'critical' },
  SKIPPED: { label: 'Skipped', tone: 'neutral' },
};

/**
 * The labels also name the filter chips of the subscriber list, so a new wording shows there as
 * well.
 */
export const SUBSCRIBER_STATUS: Record<SubscriberStatus, Status> = {
  SUBSCRIBED: { label: 'Subscribed', tone: 'positive' },
  PENDING: { label: 'Not confirmed', tone: 'caution' },
  UNSUBSCRIBED: { label: 'Unsubscribed', tone: 'neutral' },
};
