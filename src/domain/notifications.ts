import { type ValueOf, words } from './words';

export const NotificationChannel = words('IN_APP', 'EMAIL', 'SMS', 'PUSH');
export type NotificationChannel = ValueOf<typeof NotificationChannel>;

export const NotificationPriority = words('LOW', 'NORMAL', 'HIGH', 'CRITICAL');
export type NotificationPriority = ValueOf<typeof NotificationPriority>;

/** SUPPRESSED: not sent on purpose. */
export const DeliveryStatus = words(
  'QUEUED',
  'SENDING',
  'SENT',
  'DELIVERED',
  'FAILED',
  'BOUNCED',
  'SUPPRESSED',
);
export type DeliveryStatus = ValueOf<typeof DeliveryStatus>;

/** What people are told about. Settings list the events in this order. */
export const NotificationEvent = words(
  // Attendance
  'ATTENDANCE_ABSENCE',
  'ATTENDANCE_LATE',
  'ATTENDANCE_EARLY_DEPARTURE',
  'ATTENDANCE_WEEKLY_SUMMARY',
  'ATTENDANCE_CHRONIC_ALERT',
  'ATTENDANCE_CORRECTION_DECIDED',
  'BIOMETRIC_CHECK_IN',

  // Marks and work
  'GRADE_PUBLISHED',
  'REPORT_CARD_READY',
  'ASSIGNMENT_DUE',
  'ASSIGNMENT_PUBLISHED',
  'GRADE_CORRECTION_DECIDED',

  // Requests, streams, appeals and results
  'REQUEST_RAISED',
  'REQUEST_DECIDED',
  'REQUEST_COMMENTED',
  'STREAM_SELECTION_OPEN',
  'STREAM_ASSIGNED',
  'GRADE_APPEAL_RAISED',
  'GRADE_APPEAL_DECIDED',
  'RESULTS_RETURNED',
  'DEPARTMENT_NOTICE',
  'ACCOUNT_HANDED_OVER',

  // School messages and decisions
  'SCHOOL_ANNOUNCEMENT',
  'MESSAGE_RECEIVED',
  'LEAVE_DECIDED',
  'HOSTEL_LEAVE_DECIDED',
  'DISCIPLINE_DECIDED',
  'HEALTH_VISIT',
  'TRANSPORT_BOARDING',
  'GROUP_ASSIGNED',
  'LIBRARY_LOSS_CHARGED',

  // ID cards
  'ID_CARD_READY',
  'ID_CARD_LOST',
  'ID_CARD_REQUESTED',
  'ID_CARD_REQUEST_DECIDED',

  // Fees and payments
  'FEE_INVOICE_ISSUED',
  'FEE_REMINDER',
  'FEE_OVERDUE',
  'FEE_PERIODS_DUE',
  'FEE_CHARGE_ISSUED',
  'FEE_CHARGE_REMINDER',
  'PAYMENT_RECEIVED',
  'RECEIPT_VERIFIED',
  'RECEIPT_REJECTED',

  // Payment automation by forwarded bank text messages
  'SMS_DEVICE_PAIRED',
  'SMS_DEVICE_OFFLINE',
  'SMS_DEVICE_BATTERY_LOW',
  'PAYMENT_AUTOMATION_CHANGED',
  'PAYMENT_REFERENCE_REUSED',
  'PAYMENT_UNCLAIMED_DIGEST',
  'PAYMENT_TRANSACTION_REVERSED',

  // Discounts and refunds
  'FEE_DISCOUNT_DECIDED',
  'REFUND_DECIDED',

  // School life
  'MAKEUP_CLASS_POSTED',
  'EVENT_REMINDER',
  'CLUB_ACTIVITY_POSTED',
  'ELECTION_OPEN',
  'ELECTION_RESULT',
  'BEHAVIOR_INCIDENT',
  'BEHAVIOR_RECOGNITION',
  'HEALTH_INCIDENT',
  'LIBRARY_DUE_SOON',
  'LIBRARY_OVERDUE',
  'LIBRARY_RETURNED',
  'LIBRARY_REQUEST_READY',
  'LIBRARY_REQUEST_DECLINED',
  'LIBRARY_BOOK_REPORTED_LOST',
  'TRANSPORT_DELAY',
  'ADMISSION_STATUS_CHANGE',

  // Accounts and security
  'ACCOUNT_CREATED',
  'PASSWORD_RESET',
  'SECURITY_ALERT',
  'IMPERSONATION_STARTED',
  'IMPERSONATION_ENDED',

  // The service
  'SYSTEM_ANNOUNCEMENT',

  // AI and tutoring
  'AI_SUMMARIES_READY',
  'TUTORING_UPDATE',
);
export type NotificationEvent = ValueOf<typeof NotificationEvent>;

/** Nobody can switch these off. */
export const UNMUTABLE_EVENTS: ReadonlySet<string> = new Set<NotificationEvent>([
  'SECURITY_ALERT',
  'PASSWORD_RESET',
  'HEALTH_INCIDENT',
  'ACCOUNT_CREATED',
]);
