/*
 * Keeps the school's conversations in memory and answers the routes that list, open, continue and
 * start them. The seeded conversations are turned into threads once, at setup, and the routes then
 * read and change that one array. Each request is narrowed to threads the account takes part in
 * before anything else happens. Unread flags, counts and receipts are not stored: they are worked
 * out from the number of messages each participant has seen, which rises on opening a thread or
 * writing in it.
 */
import { randomUUID } from 'node:crypto';
import { postMessageSchema, startThreadSchema, threadQuerySchema } from '@/schemas';
import { after, fields, matches, refuse, type Area } from '../area';
import { accountNamed, type Account } from '../data/accounts';
import { CONVERSATIONS } from '../data/conversations';
import { correspondentsOf } from '../data/correspondents';
import { idOf } from '../data/ids';
import { ago } from '../data/moments';

interface Message {
  id: string;
  senderId: string;
  body: string;
  createdAt: string;
}

interface Thread {
  id: string;
  subject: string;
  /**
   * Holds the id of a pupil's record, whereas senderId and participantIds hold account ids.
   */
  aboutStudentId: string | null;
  isClosed: boolean;
  participantIds: string[];
  messages: Message[];
  /** How many of the messages each participant has seen. */
  seen: Map<string, number>;
}

/** Conversations. Whoever is given one has read it. */
const messages: Area = ({ records, now, get, post }) => {
  const threads: Thread[] = CONVERSATIONS.map((conversation, index) => {
    // A set, because somebody who writes twice or is also named as a listener must appear among
    // the participants once.
    const people = new Set([
      ...conversation.messages.map(([from]) => accountNamed(records, from).id),
      ...(conversation.listeners ?? []).map(name => accountNamed(records, name).id),
    ]);
    const written = conversation.messages.map(([from, when, body]) => ({
      id: randomUUID(),
      senderId: accountNamed(records, from).id,
      body,
      createdAt: ago(now(), when),
    }));
    // Everybody starts out having seen the whole thread. The loop below then takes the unread ones
    // off the end: with five messages and two unread, the count becomes 3.
    const seen = new Map([...people].map(id => [id, written.length]));
    for (const [name, count] of Object.entries(conversation.unread ?? {})) {
      seen.set(accountNamed(records, name).id, written.length - count);
    }
    return {
      id: idOf('conversation', index + 1),
      subject: conversation.subject,
      aboutStudentId: conversation.about ? accountNamed(records, conversation.about).personId : null,
      isClosed: conversation.closed ?? false,
      participantIds: [...people],
      messages: written,
      seen,
    };
  });

  const threadsOf = ({ id }: Account) => threads.filter(({ participantIds }) => participantIds.includes(id));
  // Somebody else's conversation gets the same answer as one that does not exist, so an outsider
  // cannot tell the two apart.
  const threadOf = (account: Account, id: string) =>
    threadsOf(account).find(thread => thread.id === id) ??
    refuse('NOT_FOUND', 'There is no such conversation.');

  // Skips as many messages as the account has seen and looks for one by somebody else in the rest.
  // With 3 seen out of 5, only the fourth and fifth are looked at. A person's own messages do not
  // make a thread unread.
  const isUnread = ({ messages: written, seen }: Thread, { id }: Account) =>
    written.slice(seen.get(id)).some(({ senderId }) => senderId !== id);

  // True once all the participants but the sender have seen the message; one who lags behind keeps
  // it unread. The place counts from 0 and seen is a count, hence the strict comparison: the
  // message at place 2 needs a count of at least 3.
  const isRead = ({ participantIds, seen }: Thread, place: number, senderId: string) =>
    participantIds.every(id => id === senderId || seen.get(id)! > place);

  const write = (thread: Thread, { id }: Account, body: string) => {
    const message = { id: randomUUID(), senderId: id, body, createdAt: now().toISOString() };
    thread.messages.push(message);
    // Writing counts as having read everything before it, so the writer's count jumps to the full
    // length. It has to follow the push, or the new message would be left out.
    thread.seen.set(id, thread.messages.length);
    return message;
  };

  const nameOf = (accountId: string) => {
    // The first word becomes the first name and all the others the last name; a name of one word
    // leaves the last name empty. The account has to exist in the records.
    const [firstName, ...rest] = records.accounts.find(({ id }) => id === accountId)!.displayName.split(' ');
    return { firstName, lastName: rest.join(' ') };
  };
  const describePeople = ({ participantIds }: Thread) =>
    participantIds.map(userId => ({ userId, user: nameOf(userId) }));
  const aboutStudent = ({ aboutStudentId }: Thread) => {
    // A thread about nobody has a null id, which matches no pupil, and so ends in null. The
    // lastName given out is filled from the pupil's middleName.
    const pupil = records.pupils.find(({ id }) => id === aboutStudentId);
    return pupil ? { id: pupil.id, firstName: pupil.firstName, lastName: pupil.middleName } : null;
  };

  // Sorts by the last message, newest first, comparing the ISO times as text. Filtering has made a
  // new array by then, so sorting leaves the shared one in its order. The cursor is applied before
  // the page is cut to size. Listing does not mark anything as seen.
  get('/communication/threads', { query: threadQuerySchema }, ({ account, query }) => ({
    items: after(
      threadsOf(account)
        .filter(thread => !query.unreadOnly || isUnread(thread, account))
        .sort((a, b) => (a.messages.at(-1)!.createdAt < b.messages.at(-1)!.createdAt ? 1 : -1)),
      query.cursor,
    )
      .slice(0, query.take)
      .map(thread => {
        // Relies on a thread having at least one message.
        const last = thread.messages.at(-1)!;
        return {
          id: thread.id,
          subject: thread.subject,
          participants: describePeople(thread),
          isUnread: isUnread(thread, account),
          lastMessageAt: last.createdAt,
          lastMessagePreview: last.body.slice(0, 140),
          lastMessageMine: last.senderId === account.id,
          lastMessageRead: isRead(thread, thread.messages.length - 1, last.senderId),
          aboutStudent: aboutStudent(thread),
        };
      }),
  }));

  get('/communication/threads/unread-count', ({ account }) => ({
    count: threadsOf(account).filter(thread => isUnread(thread, account)).length,
  }));

  get('/communication/threads/:id', ({ account, params }) => {
    const thread = threadOf(account, params.id);
    // A reading request that changes state: it lowers this account's unread count and can turn the
    // receipts of the other participants to READ.
    thread.seen.set(account.id, thread.messages.length);
    // Only the reader's own messages carry a receipt. For the others the spread gets false and
    // adds no field.
    return {
      thread: { subject: thread.subject, aboutStudent: aboutStudent(thread), isClosed: thread.isClosed },
      participants: describePeople(thread),
      messages: thread.messages.map((message, place) => ({
        ...message,
        sender: nameOf(message.senderId),
        ...(message.senderId === account.id && {
          receipt: isRead(thread, place, message.senderId) ? 'READ' : 'SENT',
        }),
      })),
    };
  });

  post('/communication/threads/:id/messages', { body: postMessageSchema }, ({ account, params, body }) => {
    const thread = threadOf(account, params.id);
    // Closing stops new messages only; the thread can still be listed and opened.
    if (thread.isClosed) refuse('CONFLICT', 'This conversation has been closed.');
    return write(thread, account, body.body);
  });

  get('/communication/correspondents', { query: fields('search') }, ({ account, query }) => ({
    items: correspondentsOf(records, account).filter(({ name }) => matches(query.search, name)),
  }));

  post('/communication/threads', { body: startThreadSchema }, ({ account, body }) => {
    // Looked up anew for each request, by the same function that fills the list of correspondents,
    // so people can write to those they are offered.
    const known = new Set(correspondentsOf(records, account).map(({ userId }) => userId));
    // One unknown person refuses the whole request, before a thread is made.
    if (!body.participantIds.every(id => known.has(id))) {
      refuse('FORBIDDEN', 'You cannot write to one of these people.');
    }
    const participantIds = [account.id, ...body.participantIds];
    const thread: Thread = {
      id: randomUUID(),
      subject: body.subject,
      aboutStudentId: body.aboutStudentId ?? null,
      isClosed: false,
      participantIds,
      messages: [],
      seen: new Map(participantIds.map(id => [id, 0])),
    };
    // Raises the starter's count from 0 to 1, while the others stay at 0 and so find the thread
    // unread. The message goes in before the thread joins the list, because the listing takes the
    // last message without checking for one.
    write(thread, account, body.body);
    threads.push(thread);
    return { id: thread.id };
  });
};

export default messages;
