/*
 * Decides which exams are worth watching, and how an alert's age and severity are shown.
 */
import type { Tone } from '@/ui/tone';
import type { ExamAlert, SiteExam } from './examSite';

const HOUR = 3_600_000;
const MINUTE = 60_000;

/** What there is to watch: exams that are open, or will be within the hour. */
export const isRunning = (exam: SiteExam, now: Date) =>
  !exam.metadataOnly &&
  ['PUBLISHED', 'OPEN'].includes(exam.status) &&
  (!exam.windowOpenAt || Date.parse(exam.windowOpenAt) < now.getTime() + HOUR) &&
  (!exam.windowCloseAt || Date.parse(exam.windowCloseAt) > now.getTime());

/** "just now", "5 min ago", "2 h ago" */
export function ageOf({ lastAt }: Pick<ExamAlert, 'lastAt'>, now: Date): string {
  // Clamped at 0, so a site clock ahead of the phone's gives "just now" and no negative age.
  const minutes = Math.max(0, Math.round((now.getTime() - Date.parse(lastAt)) / MINUTE));
  if (!minutes) return 'just now';
  // Hours are rounded, not cut off: 90 minutes are 1.5 hours and read "2 h ago".
  return minutes < 60 ? `${minutes} min ago` : `${Math.round(minutes / 60)} h ago`;
}

/**
 * Shared by tone and hue, so both agree on what is grave.
 */
const isGrave = ({ severity }: Pick<ExamAlert, 'severity'>) => ['CRITICAL', 'HIGH'].includes(severity);

export const toneOf = (alert: Pick<ExamAlert, 'severity'>): Tone =>
  isGrave(alert) ? 'critical' : alert.severity === 'MEDIUM' ? 'caution' : 'neutral';
export const hueOf = (alert: Pick<ExamAlert, 'severity'>) => (isGrave(alert) ? 'rose' : 'orange');
