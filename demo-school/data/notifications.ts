/*
 * Holds the notifications that people of the demo school find waiting, as templates listed by
 * role. Times are relative and names are placeholders, so one text fits any family. The role lists
 * end with the same account messages, which also stand alone for everybody else. Links to a notice
 * or a conversation are built with `idOf` from its number, so they depend on the numbering used
 * there.
 */
import type { NotificationEvent, NotificationPriority } from '@/domain';
import { idOf } from './ids';
import type { ago } from './moments';

/**
 * Words in braces stand for what the school's books say of a family's youngest or of a pupil: "{child}" for the id,
 * "{name}" and "{reader}" for first names. Where the books have no such thing, nothing was sent.
 */
interface Draft {
  /** "late" is the last day on which the child came late. */
  when: Parameters<typeof ago>[1] | 'late';
  event: NotificationEvent;
  /**
   * May hold placeholders, as the body and the link may. Besides those named above, the lists use
   * “{book}” and “{club}”.
   */
  title: string;
  /**
   * Plain text; a blank line, written as two line breaks, parts the paragraphs.
   */
  body: string;
  /**
   * Set only where it matters: the early end of lessons is critical, as in the notice it links to,
   * and a late arrival is high. Keep the first in step with that notice, which also has the same
   * time, “50m”.
   */
  priority?: NotificationPriority;
  /** Where it leads. */
  actionUrl?: string;
  /**
   * The words for the link. In these lists it comes only together with `actionUrl`, while a link
   * may stand without it.
   */
  actionLabel?: string;
  /**
   * Left out for what is still unread; the type does not allow `false`.
   */
  read?: true;
}

/**
 * Spread into the lists of parents, pupils and teachers and used as it is for the others, so a
 * change here reaches all four. At 13 and 20 days these are older than the dated messages of each
 * role, which is why they come last. They hold no placeholders and so need no child or pupil
 * behind the account.
 */
const ACCOUNT: readonly Draft[] = [
  {
    when: '13d 18:22',
    event: 'SECURITY_ALERT',
    title: 'New sign-in',
    body: 'Your account was opened on another phone in Addis Ababa. If that was not you, change your password.',
    actionUrl: '/settings/security',
    actionLabel: 'Password and sign-in',
    read: true,
  },
  {
    when: '20d 08:00',
    event: 'SYSTEM_ANNOUNCEMENT',
    title: 'Vorl Rured speaks Tigrinya',
    body: 'You can choose the language of the app on the last tab.',
    read: true,
  },
];

/** What the school has told people, by their role. Everybody else gets what concerns the account. */
export const NOTIFICATIONS: Readonly<Record<string, readonly Draft[]>> = {
  PARENT: [
    {
      when: '50m',
      event: 'SCHOOL_ANNOUNCEMENT',
      priority: 'CRITICAL',
      title: 'Lessons end at 12:30 today',
      body: 'There is no water on the Bole campus. The buses leave at 12:45.',
      actionUrl: `/announcements/${idOf('notice', 1)}`,
    },
    {
      when: '1d 16:05',
      event: 'GRADE_PUBLISHED',
      title: 'New results',
      body: 'The results of {name} for the first term are in.',
      actionUrl: '/portal/{child}/results',
    },
    {
      when: '2d 12:40',
      event: 'LIBRARY_DUE_SOON',
      title: 'A book is due soon',
      body: 'Please remind {name} to bring “{book}” back to the library.',
    },
    {
      when: 'late',
      event: 'ATTENDANCE_LATE',
      priority: 'HIGH',
      title: '{name} came late',
      body: 'Dear {reader}, {name} came to school at 08:22, 22 minutes after the bell.\n\nSelam Academy',
      actionUrl: '/portal/{child}/attendance',
      actionLabel: 'See attendance',
    },
    {
      when: '12d 15:20',
      event: 'PAYMENT_RECEIVED',
      title: 'Payment received',
      body: 'We have checked your receipt, and the money counts. Thank you.',
      actionUrl: '/fees',
      actionLabel: 'See fees',
      read: true,
    },
    ...ACCOUNT,
  ],
  STUDENT: [
    {
      when: '65m',
      event: 'ASSIGNMENT_PUBLISHED',
      title: 'New homework in English',
      body: 'Write a letter to the editor.',
      actionUrl: '/portal/{child}/work',
    },
    {
      when: '1d 16:05',
      event: 'GRADE_PUBLISHED',
      title: 'New results',
      body: 'Your results for the first term are in.',
      actionUrl: '/portal/{child}/results',
    },
    {
      when: '3d 14:15',
      event: 'CLUB_ACTIVITY_POSTED',
      title: '{club} has something new',
      body: 'Open the club to see when and where.',
      actionUrl: '/portal/{child}/clubs',
      read: true,
    },
    ...ACCOUNT,
  ],
  TEACHER: [
    {
      when: '40m',
      event: 'MESSAGE_RECEIVED',
      title: 'Solomon Alemu wrote to you',
      body: 'That I have to check both answers. Thank you!',
      actionUrl: `/messages/${idOf('conversation', 7)}`,
    },
    {
      when: '1d 11:30',
      event: 'ATTENDANCE_CORRECTION_DECIDED',
      title: 'Your correction was approved',
      body: 'Liya was present in 9A last Friday; the register now says so.',
    },
    {
      when: '8d 09:15',
      event: 'LEAVE_DECIDED',
      title: 'Your leave was approved',
      body: 'One day, next Monday. Ato Nahom takes your lessons.',
      actionUrl: '/staff/my-leave',
      read: true,
    },
    ...ACCOUNT,
  ],
  OTHERS: ACCOUNT,
};
