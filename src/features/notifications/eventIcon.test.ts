import { expect, test } from 'vitest';
import { eventIcon } from './eventIcon';

// Names that more than one rule fits: the order decides.
test.each([
  ['LIBRARY_LOSS_CHARGED', 'money'],
  ['LIBRARY_OVERDUE', 'book'],
  ['HOSTEL_LEAVE_DECIDED', 'bed'],
  ['leave_decided', 'calendar'],
  ['REPORT_CARD_READY', 'medal'],
  ['SCHOOL_ANNOUNCEMENT', 'megaphone'],
  ['ACCOUNT_HANDED_OVER', 'key'],
  ['DEPARTMENT_NOTICE', 'bell'],
])('%s shows %s', (event, icon) => {
  expect(eventIcon(event)).toBe(icon);
});
