/** The server's job queues. */
export const QUEUE = {
  NOTIFICATION: 'notification-queue',
  PDF_GENERATION: 'pdf-generation-queue',
  BIOMETRIC_SYNC: 'biometric-sync-queue',
  AI_PROCESSING: 'ai-processing-queue',
  DATA_TRANSFER: 'data-transfer-queue',
  REPORTING: 'reporting-queue',
  MEDIA: 'media-queue',
  TIMETABLE: 'timetable-queue',
  LIFECYCLE: 'lifecycle-queue',
  AUDIT: 'audit-queue',
} as const;

/**
 * The names of the single jobs. The table doesn't tie a job to one of the queues above, so whoever
 * adds a job has to choose its queue where it is sent. `as const` gives each entry its own literal
 * type, so a misspelt name can be caught when compiling.
 */
export const JOB = {
  SEND_SMS: 'send-sms',
  SEND_EMAIL: 'send-email',
  SEND_PUSH: 'send-push',
  SEND_BULK: 'send-bulk',
  DISPATCH_EVENT: 'dispatch-event',
  RENDER_REPORT_CARD: 'render-report-card',
  RENDER_TRANSCRIPT: 'render-transcript',
  RENDER_RECEIPT: 'render-receipt',
  RENDER_INVOICE: 'render-invoice',
  RENDER_CERTIFICATE: 'render-certificate',
  RENDER_DOCUMENT: 'render-document',
  INGEST_BIOMETRIC_EVENT: 'ingest-biometric-event',
  PUSH_ENROLLMENT_TO_DEVICE: 'push-enrollment-to-device',
  POLL_DEVICE: 'poll-device',
  EMBED_RECORDS: 'embed-records',
  GENERATE_AI_REPORT: 'generate-ai-report',
  ANSWER_CHAT_QUERY: 'answer-chat-query',
  REFRESH_KNOWLEDGE_BASE: 'refresh-knowledge-base',
  VALIDATE_IMPORT: 'validate-import',
  COMMIT_IMPORT: 'commit-import',
  BUILD_EXPORT: 'build-export',
  BUILD_REPORT: 'build-report',
  REFRESH_DASHBOARD_CACHE: 'refresh-dashboard-cache',
  COMPUTE_SCHOOL_HEALTH_SCORE: 'compute-school-health-score',
  RESIZE_IMAGE: 'resize-image',
  GENERATE_THUMBNAIL: 'generate-thumbnail',
  SCAN_FILE: 'scan-file',
  GENERATE_TIMETABLE: 'generate-timetable',
  DETECT_CONFLICTS: 'detect-conflicts',
  PROVISION_SCHOOL: 'provision-school',
  ADVANCE_TENANT_STATE: 'advance-tenant-state',
  ENFORCE_RETENTION: 'enforce-retention',
  DELETE_SCHOOL_DATA: 'delete-school-data',
  WRITE_AUDIT_ENTRY: 'write-audit-entry',
  ARCHIVE_AUDIT_PARTITION: 'archive-audit-partition',
  EVALUATE_SECURITY_RULES: 'evaluate-security-rules',
} as const;

/**
 * How often a job is tried and how long its record is kept. Mind the units: the wait before
 * another run is in milliseconds, but the age of a record is in seconds.
 */
export interface JobOptions {
  /** The first run included. */
  readonly attempts: number;
  /** The wait before another run, in milliseconds; the exponential kind starts with it. */
  readonly backoff: { readonly type: 'exponential' | 'fixed'; readonly delay: number };
  /** How long a finished job stays on record, in seconds, and among how many of the latest. */
  readonly removeOnComplete: { readonly age: number; readonly count: number };
  /**
   * False in both sets of options below, so a job that has failed stays on record and can be
   * looked into. The limits of age and count above apply to finished jobs only.
   */
  readonly removeOnFail: boolean;
}

/**
 * Five attempts are the first run and up to four more. The first wait is 60,000 ms, a minute; if
 * each wait doubles, as is usual for the exponential kind, the others are 2, 4 and 8 minutes, 15
 * in all. That is too long for somebody who is waiting, hence the second set below with one retry
 * after 2 seconds. Finished jobs are kept for a day (86,400 seconds), among the latest 1000.
 */
export const DEFAULT_JOB_OPTIONS: JobOptions = {
  attempts: 5,
  backoff: { type: 'exponential', delay: 60_000 },
  removeOnComplete: { age: 24 * 60 * 60, count: 1000 },
  removeOnFail: false,
};

/** For jobs that somebody waits for. */
export const INTERACTIVE_JOB_OPTIONS: JobOptions = {
  attempts: 2,
  backoff: { type: 'fixed', delay: 2000 },
  removeOnComplete: { age: 60 * 60, count: 200 },
  removeOnFail: false,
};

/** When the server's regular work runs: minute, hour, day of the month, month, weekday (1 is Monday). */
export const CRON = {
  DATABASE_BACKUP: '0 2 * * *',
  CALCULATE_LATE_FEES: '0 0 * * *',
  SEND_ABSENCE_ALERTS: '0 8 * * *',
  SYNC_BIOMETRIC_DEVICES: '*/5 * * * *',
  REFRESH_EMBEDDINGS: '*/15 * * * *',
  TENANT_LIFECYCLE: '0 3 * * *',
  WEEKLY_ATTENDANCE_SUMMARY: '0 7 * * 1',
  SCHOOL_HEALTH_SCORE: '0 5 * * *',
  AUDIT_ARCHIVAL: '0 1 1 * *',
  EXPIRE_APPLICATIONS: '30 0 * * *',
  LIBRARY_OVERDUE: '0 9 * * *',
} as const;
