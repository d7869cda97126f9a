/*
 * Holds sample conversations as plain data: a subject, the messages in order and, where needed,
 * who has yet to read them. Nobody is linked by id; senders, readers and listeners are names used
 * in addresses, so whoever turns this into records has to find the people first. Times are
 * relative, which keeps the conversations recent whenever the school is started. Within a
 * conversation the messages run from oldest to newest, but the conversations themselves are not
 * sorted: the one about a receipt, last written to 20 days ago, stands before one that ended 70
 * minutes ago.
 */
import type { ago } from './moments';

/**
 * The type of the second parameter of ago. Forms such as '6d 15:40' and '25m' are thereby checked
 * against what ago accepts, and a change there shows up here when compiling. The import is of the
 * type only, so nothing is loaded at run time.
 */
type Moment = Parameters<typeof ago>[1];

/**
 * The names are plain strings, so the compiler won't notice a misspelt one. Somebody who writes no
 * message has to be put in listeners to appear at all, as the vice principal does for the museum
 * visit. An unread count reaches back from the end: parent: 2 in that conversation means the two
 * last messages, both from guardian1, while teacher: 1 means just the very last.
 */
interface Conversation {
  subject: string;
  /** The pupil it is about, by the name in the address. */
  about?: string;
  /** Who has not read the last messages, and how many. */
  unread?: Record<string, number>;
  /**
   * Left out where the conversation is still open, so undefined has to be read as not closed.
   */
  closed?: boolean;
  /**
   * Keep the oldest message first when adding one. The unread counts refer to the end of this
   * list, so a message appended here also shifts which ones they cover.
   */
  messages: readonly [from: string, when: Moment, text: string][];
  /** Those who only listen. */
  listeners?: readonly string[];
}

/** What people of the school have written to each other. They are named as in their addresses. */
export const CONVERSATIONS: readonly Conversation[] = [
  {
    subject: 'Solomon and the mathematics test',
    about: 'student',
    unread: { parent: 1 },
    messages: [
      [
        'teacher',
        '6d 15:40',
        'Good afternoon. Solomon got 11 out of 20 in the last test. He understands equations, but he rushes and skips steps.',
      ],
      [
        'parent',
        '6d 19:05',
        'Thank you for telling me. He said it went well! Is there something we can do at home?',
      ],
      [
        'teacher',
        '5d 07:50',
        'Let him write every step, even the easy ones. Exercises 3 to 8 on page 46 are the right ones.',
      ],
      ['teacher', '5d 07:51', 'Ten minutes a day is enough.'],
      ['parent', '2d 20:12', 'We did them together. He found two of his own mistakes and was quite proud.'],
      ['parent', '2d 20:13', 'Can he write the test again?'],
      [
        'teacher',
        '25m',
        'Yes, on Friday after the last lesson, in room 12. Please let him bring the exercises along.',
      ],
    ],
  },
  {
    subject: 'Grade 9 at the National Museum',
    unread: { parent: 2, teacher: 1 },
    listeners: ['vice.principal'],
    messages: [
      [
        'teacher',
        '8d 10:15',
        'Dear parents, 9A visits the National Museum next week. We leave at 8:30 and are back by 13:00. We still need two adults who come along.',
      ],
      ['guardian1', '8d 12:30', 'I can come. Is there room on the bus?'],
      ['teacher', '8d 12:44', 'There is. Thank you, Ato Alemu.'],
      ['parent', '7d 18:20', 'What should they bring?'],
      ['teacher', '7d 18:31', 'A notebook, a pencil, water and something small to eat. No phones, please.'],
      ['guardian1', '1d 17:02', 'I called the museum. Groups pay at the side entrance.'],
      ['guardian1', '1d 17:03', 'And there is a new hall about Adwa.'],
    ],
  },
  {
    subject: 'Bus 3 is late',
    messages: [
      ['parent', '3d 07:35', 'Good morning. We have been waiting at Edna Mall since 7:10. Is bus 3 coming?'],
      [
        'transport.manager',
        '3d 07:38',
        'Good morning. It stands in the traffic at Bole Medhanialem and will be with you in ten minutes. The children will not be marked late.',
      ],
      ['parent', '3d 07:49', 'It is here. Thank you.'],
    ],
  },
  {
    subject: 'የሰናይት ንባብ',
    messages: [
      ['teacher11', '4d 16:10', 'ጤና ይስጥልኝ ወ/ሮ ብርቱካን። ሰናይት በዚህ ሳምንት በንባብ ጥሩ መሻሻል አሳይታለች።'],
      ['parent', '4d 18:45', 'በጣም ደስ ይላል፣ አመሰግናለሁ። ቤት ውስጥ የትኛውን መጽሐፍ እናንብብ?'],
      ['teacher11', '3d 08:05', 'ከመማሪያ መጽሐፉ ምዕራፍ ሦስትን፣ በቀን አሥር ደቂቃ ብቻ።'],
    ],
  },
  {
    subject: 'Receipt for the second term',
    closed: true,
    messages: [
      ['parent', '21d 09:30', 'I paid last week, but the app still says that the fee is open.'],
      [
        'finance.officer',
        '20d 11:00',
        'The bank sent us the payment this morning. Your receipt is under Fees. I close this conversation; write to me any time.',
      ],
    ],
  },
  {
    subject: 'Second test: one scale for all',
    unread: { teacher: 1 },
    messages: [
      [
        'department.head',
        '1d 14:20',
        'Please mark question 5 with 4 points, not 5. Two classes had a misprint in it.',
      ],
      ['teacher6', '1d 15:02', 'Done for grades 7 and 8.'],
      ['teacher', '1d 15:30', '9A is done, 10A follows tomorrow.'],
      ['department.head', '70m', 'Thank you both. I would like to see the averages on Thursday.'],
    ],
  },
  {
    subject: 'Homework 4, question 2',
    unread: { teacher: 1 },
    messages: [
      ['student', '1d 19:20', 'Hello teacher, is x allowed to be negative in question 2?'],
      ['teacher', '1d 20:05', 'It is. What does that tell you about the square root?'],
      ['student', '40m', 'That I have to check both answers. Thank you!'],
    ],
  },
  {
    subject: 'Physics notes',
    unread: { student: 1 },
    messages: [
      ['student', '2d 16:40', 'Were you in physics today? I missed the part about friction.'],
      ['sel-0472', '2d 17:15', 'Yes. I bring my notebook tomorrow, there are three pages.'],
    ],
  },
  {
    subject: 'A new pupil in 9A',
    messages: [
      [
        'registrar',
        '9d 09:00',
        'A boy from Hawassa joins 9A on Monday. His papers are complete, only the photo is missing.',
      ],
      ['teacher', '9d 12:35', 'He is welcome. I will seat him beside Solomon.'],
    ],
  },
  {
    subject: 'Parents’ evening',
    messages: [
      ['school.admin', '5d 10:10', 'The hall is free on the 10th and on the 12th. Which one do you prefer?'],
      ['principal', '5d 10:25', 'The 10th. Please ask Ato Wondimu to tell the teachers.'],
      ['school.admin', '5d 10:27', 'I will.'],
    ],
  },
];
