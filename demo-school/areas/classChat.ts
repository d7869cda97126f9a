/*
 * Gives an account the chat rooms that follow from its children's classes, and lets it read, write
 * and react there. Rooms are made on first request, filled from the sample talk where they are
 * class rooms, and kept in one map, so later callers share the same messages. Each route finds its
 * room among those of the calling account, which is also the access check. Writing and reacting
 * further need the room to belong to the active year.
 */
import { randomUUID } from 'node:crypto';
import { classChatMessageSchema, classChatReactionSchema } from '@/schemas';
import { find, refuse, type Area, type Call } from '../area';
import type { Account } from '../data/accounts';
import { yearsOf } from '../data/classes';
import { idOf } from '../data/ids';
import { ago } from '../data/moments';
import { childrenOf, pupilsOf, type Pupil } from '../data/pupils';
import { activeYear } from '../data/years';

interface Message {
  id: string;
  createdAt: string;
  authorId: string;
  body: string;
  replyToId: string | null;
  /** Who reacted how. */
  reactions: [emoji: string, accountId: string][];
}

interface Room {
  id: string;
  kind: 'CLASS' | 'GRADE';
  name: string;
  sectionId: string;
  yearId: string;
  messages: Message[];
}

/** Who writes, by their place in the class, and what they answer. */
const TALK: readonly {
  /**
   * A place in the list of pupils, counted from 0, not an id.
   */
  by: number;
  when: Parameters<typeof ago>[1];
  text: string;
  /**
   * The index in TALK of the message being answered, so moving or inserting entries means
   * adjusting it.
   */
  to?: number;
  /**
   * An emoji followed by the places of those who used it. ['🎉', 1, 2, 4] becomes three pairs in
   * the message, one per pupil.
   */
  reactions?: readonly [emoji: string, ...places: number[]][];
}[] = [
  {
    by: 3,
    when: '1d 16:20',
    text: 'Does anybody have the mathematics exercises? I was at the clinic today.',
  },
  { by: 5, when: '1d 16:24', text: 'Page 46, numbers 3 to 8.', to: 0, reactions: [['👍', 3, 0]] },
  { by: 5, when: '1d 16:24', text: 'Number 7 is hard 😅' },
  { by: 0, when: '1d 16:40', text: 'Draw it first, then it is easy.' },
  { by: 3, when: '1d 16:41', text: 'Thank you both!', reactions: [['❤️', 5]] },
  { by: 8, when: '25m', text: 'The library is open until five today.', reactions: [['🎉', 1, 2, 4]] },
  { by: 2, when: '14m', text: 'Who comes along after the last lesson?' },
];

/** The rooms in which the pupils of a class, or of a whole grade, talk to each other. */
const classChat: Area = school => {
  const { records, now, get, post } = school;
  const rooms = new Map<string, Room>();

  const talkOf = (pupils: readonly Pupil[]): Message[] => {
    // The talk uses places up to 8, so the list must hold at least nine pupils, and those it names
    // need an account; otherwise reading the id throws.
    const accountOf = (place: number) =>
      records.accounts.find(({ personId }) => personId === pupils[place]!.id)!.id;
    // The ids are drawn before the messages are built so that an answer can point to another
    // entry: the one with to: 0 gets ids[0] as its replyToId.
    const ids = TALK.map(() => randomUUID());
    return TALK.map(({ by, when, text, to, reactions = [] }, index) => ({
      id: ids[index]!,
      createdAt: ago(now(), when),
      authorId: accountOf(by),
      body: text,
      replyToId: to === undefined ? null : ids[to]!,
      reactions: reactions.flatMap(([emoji, ...places]) =>
        places.map((place): Message['reactions'][number] => [emoji, accountOf(place)]),
      ),
    }));
  };

  /** The same room whoever asks for it. */
  const roomFor = (room: Omit<Room, 'id' | 'messages'>, talk: () => Message[]): Room => {
    // The id is derived from year, kind and name and must come out the same each time, or the map
    // would not find the room again.
    const id = idOf('class chat', `${room.yearId} ${room.kind} ${room.name}`);
    // talk runs only for a room not yet in the map. Running it each time would draw new message
    // ids and lose what people have written.
    const known = rooms.get(id) ?? { ...room, id, messages: talk() };
    rooms.set(id, known);
    return known;
  };

  /** The class, the grade where it has several classes, and last year's class. */
  const roomsOfChild = (child: Pupil): Room[] => {
    // A child whose section is not in the records has no rooms.
    const section = records.sections.find(({ id }) => id === child.sectionId);
    if (!section) return [];
    const [present, past] = yearsOf(records, child);
    const grade = find(records.grades, child.gradeId);
    // Last year's class is taken to be the first section found in the grade one step below. For
    // the lowest grade there is none, and the past room drops out.
    const lower = records.grades.find(({ sequence }) => sequence === grade.sequence - 1);
    const before = records.sections.find(({ gradeId }) => gradeId === lower?.id);
    // A child admitted on the first day of the present year or later was not here last year, so
    // gets no past room. On the first day itself the child counts as new.
    const isNew = child.admittedOn >= present.startsOn;
    // The grade room appears when another section of the same grade exists in the present year;
    // with one section it would hold the same pupils as the class room.
    const hasSeveral = records.sections.some(
      other => other !== section && other.gradeId === grade.id && other.yearId === present.id,
    );
    const here = { sectionId: section.id, yearId: present.id };
    // The class room comes first, then the grade room, which starts empty, then the past room.
    // That one takes the first five entries of the talk, written by pupils of the present section
    // and dated to the end of last year. The one answer among them points to entry 0, so its
    // target survives the cut.
    return [
      roomFor({ ...here, kind: 'CLASS', name: section.name }, () => talkOf(pupilsOf(records, section.id))),
      ...(hasSeveral ? [roomFor({ ...here, kind: 'GRADE', name: grade.name }, () => [])] : []),
      ...(past && before && !isNew
        ? [
            roomFor({ kind: 'CLASS', name: before.name, sectionId: before.id, yearId: past.id }, () =>
              talkOf(pupilsOf(records, section.id))
                .slice(0, 5)
                .map(message => ({ ...message, createdAt: `${past.endsOn}T09:00:00Z` })),
            ),
          ]
        : []),
    ];
  };
  const roomsOf = (account: Account) => childrenOf(records, account).flatMap(roomsOfChild);

  // Without an active year the comparison is with undefined, so every room counts as closed.
  const isOpen = ({ yearId }: Room) => yearId === activeYear(records)?.id;
  const describe = (room: Room) => ({
    roomId: room.id,
    sectionId: room.sectionId,
    kind: room.kind,
    sectionName: room.name,
    academicYearId: room.yearId,
    academicYearLabel: find(records.years, room.yearId).label,
    isOpen: isOpen(room),
  });

  const nameOf = (accountId: string) => find(records.accounts, accountId).displayName;
  const describeMessage = (message: Message, { messages }: Room, account: Account) => {
    // A message that answers nothing has a null replyToId, which matches no id, so replyTo becomes
    // null.
    const answered = messages.find(({ id }) => id === message.replyToId);
    // One entry per emoji, in the order in which they were first used. If two people sent 👍 and
    // the caller is one of them, the entry has count 2 and mine true.
    const emojis = [...new Set(message.reactions.map(([emoji]) => emoji))];
    return {
      id: message.id,
      createdAt: message.createdAt,
      authorUserId: message.authorId,
      authorName: nameOf(message.authorId),
      isMine: message.authorId === account.id,
      body: message.body,
      replyTo: answered ? { authorName: nameOf(answered.authorId), body: answered.body } : null,
      reactions: emojis.map(emoji => {
        const people = message.reactions.filter(([each]) => each === emoji).map(([, person]) => person);
        return { emoji, count: people.length, mine: people.includes(account.id) };
      }),
    };
  };

  // Looking through the account's own rooms also creates those still missing, so a room can be
  // opened by id without listing the rooms first.
  const roomAt = ({ account, params }: Pick<Call, 'account' | 'params'>) =>
    find(roomsOf(account), params.room!, 'room');
  const openRoomAt = (call: Pick<Call, 'account' | 'params'>) => {
    // Reading uses roomAt directly, so past rooms stay readable while writing and reacting are
    // refused.
    const room = roomAt(call);
    return isOpen(room) ? room : refuse('CONFLICT', 'This year is over, so the room is closed.');
  };

  get('/communication/class-chat', { can: 'student:view' }, ({ account }) => ({
    items: roomsOf(account).map(describe),
  }));

  get('/communication/class-chat/:room', { can: 'student:view' }, call => {
    const room = roomAt(call);
    return {
      room: describe(room),
      items: room.messages.map(message => describeMessage(message, room, call.account)),
    };
  });

  post(
    '/communication/class-chat/:room',
    { can: 'student:view', body: classChatMessageSchema },
    ({ body, ...call }) => {
      const { messages } = openRoomAt(call);
      // Called for its check alone: the answered message must be in this same room.
      if (body.replyToId) find(messages, body.replyToId, 'message');
      messages.push({
        id: randomUUID(),
        createdAt: now().toISOString(),
        authorId: call.account.id,
        body: body.body,
        replyToId: body.replyToId ?? null,
        reactions: [],
      });
    },
  );

  post(
    '/communication/class-chat/:room/messages/:message/react',
    { can: 'student:view', body: classChatReactionSchema },
    ({ body, ...call }) => {
      const message = find(openRoomAt(call).messages, call.params.message!, 'message');
      // Emoji and person must both match, so a person may hold several different reactions on a
      // message. Someone with 👍 who sends ❤️ has both; sending 👍 again removes just that one.
      const isHis = ([emoji, person]: Message['reactions'][number]) =>
        emoji === body.emoji && person === call.account.id;
      // The same again takes it back.
      message.reactions = message.reactions.some(isHis)
        ? message.reactions.filter(reaction => !isHis(reaction))
        : [...message.reactions, [body.emoji, call.account.id]];
    },
  );
};

export default classChat;
