/*
 * Finds the icon for the name of an event by trying patterns from the top, so a narrow pattern has
 * to stand above a wider one that fits the same name.
 */
import type { IconName } from '@/ui/Icon';

/** The first pattern that an event's name fits decides. */
const ICONS: readonly [RegExp, IconName][] = [
  [/^TRANSPORT/, 'bus'],
  [/^ATTENDANCE/, 'attendance'],
  [/^(FEE|PAYMENT|RECEIPT|REFUND)/, 'money'],
  [/^LIBRARY_LOSS_CHARGED$/, 'money'],
  [/^(GRADE|RESULT|REPORT)/, 'medal'],
  [/^(ASSIGNMENT|SUBMISSION)/, 'pencil'],
  [/^GROUP_ASSIGNED$/, 'pencil'],
  [/^(LIBRARY|BOOK)/, 'book'],
  [/^MESSAGE/, 'chat'],
  [/^(BEHAVIOR|DISCIPLINE)/, 'shield'],
  [/^HEALTH/, 'medical'],
  [/^HOSTEL/, 'bed'],
  [/^LEAVE/, 'calendar'],
  [/^REQUEST/, 'doc'],
  [/ANNOUNCEMENT/, 'megaphone'],
  [/LOGIN|PASSWORD|SECURITY|ACCOUNT/, 'key'],
];

/**
 * The patterns are in capitals, so the name is raised first: 'leave_decided' is tried as
 * 'LEAVE_DECIDED' and gets the calendar. A name that fits none gets the bell.
 */
export const eventIcon = (event: string): IconName =>
  ICONS.find(([pattern]) => pattern.test(event.toUpperCase()))?.[1] ?? 'bell';
