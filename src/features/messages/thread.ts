import { localDate } from '@/device/clock';
import { nameOf } from '@/ui/names';
import { listed } from '@/ui/words';

export interface Name {
  firstName: string;
  lastName: string;
}

interface ThreadParticipant {
  userId: string;
  user: Name;
}

export interface ThreadSummary {
  id: string;
  subject: string;
  participants?: ThreadParticipant[] | null;
  isUnread?: boolean;
  lastMessageAt: string;
  lastMessagePreview?: string | null;
  lastMessageMine?: boolean;
  lastMessageRead?: boolean;
  aboutStudent?: Name | null;
}

export type Receipt = 'SENT' | 'READ';

export interface ThreadMessage {
  id: string;
  senderId: string;
  sender?: Name | null;
  body: string;
  createdAt: string;
  receipt?: Receipt | null;
}

export interface ThreadDetail {
  thread: { subject: string; aboutStudent?: Name | null; isClosed: boolean };
  /** The oldest first. */
  messages: ThreadMessage[];
  participants?: ThreadParticipant[] | null;
}

const othersOf = (participants: ThreadParticipant[] | null | undefined, ownId: string) =>
  (participants ?? []).filter(({ userId }) => userId !== ownId).map(({ user }) => nameOf(user));

/** A conversation goes by the names of the others in it, or by its subject when there are none. */
export const titleOf = (
  { subject, participants }: Pick<ThreadSummary, 'subject' | 'participants'>,
  ownId: string,
) => listed(othersOf(participants, ownId)) || subject;

/** Whether somebody who looks for these words means this conversation. */
export function isSought(thread: ThreadSummary, search: string, ownId: string): boolean {
  const needle = search.trim().toLowerCase();
  const texts = [thread.subject, thread.lastMessagePreview, ...othersOf(thread.participants, ownId)];
  return texts.some(text => (text ?? '').toLowerCase().includes(needle));
}

type Written = Pick<ThreadMessage, 'senderId' | 'createdAt'>;

/**
 * How a message stands among its neighbours: messages that one person writes in a row on one day form a
 * run, with the sender's name above the first and the time below the last.
 */
export function placeOf(message: Written, previous?: Written, next?: Written) {
  const sameDay = (other: Written) =>
    localDate(new Date(other.createdAt)) === localDate(new Date(message.createdAt));
  const sameRun = (other?: Written) => !!other && other.senderId === message.senderId && sameDay(other);
  return {
    opensDay: !previous || !sameDay(previous),
    startsRun: !sameRun(previous),
    endsRun: !sameRun(next),
  };
}

/**
 * What was said, with a message that the school has just taken. It has left the box, and until the conversation can be read
 * again, which takes a while on a bad line, people would look for it in vain and write it once more.
 */
export const withSaid = <Message extends { id: string }>(messages: readonly Message[], said: Message) => [
  ...messages.filter(({ id }) => id !== said.id),
  said,
];
