/*
 * Names the fixed sets of words for approvals, discipline, recognition, announcements and message
 * threads. Each set is declared once as a value, and the type of the same name is derived from it,
 * so the list is the one place to change.
 */
import { type ValueOf, words } from './words';

/** INFO_REQUESTED: the approver asked for more. */
export const ApprovalStatus = words('PENDING', 'APPROVED', 'REJECTED', 'CANCELLED', 'INFO_REQUESTED');
export type ApprovalStatus = ValueOf<typeof ApprovalStatus>;

export const IncidentSeverity = words('MINOR', 'MODERATE', 'MAJOR', 'SEVERE');
export type IncidentSeverity = ValueOf<typeof IncidentSeverity>;

export const DisciplinaryActionType = words(
  'VERBAL_WARNING',
  'WRITTEN_WARNING',
  'PARENT_NOTIFICATION',
  'DETENTION',
  'COMMUNITY_SERVICE',
  'SUSPENSION',
  'EXPULSION',
  'COUNSELING_REFERRAL',
  'BEHAVIOR_PLAN',
);
export type DisciplinaryActionType = ValueOf<typeof DisciplinaryActionType>;

/**
 * COMMUNITY_SERVICE is also a `DisciplinaryActionType`, so the bare word does not tell praise from
 * a sanction; whoever stores or shows it must keep track of which set it came from.
 */
export const RecognitionType = words(
  'ACADEMIC_EXCELLENCE',
  'IMPROVEMENT',
  'LEADERSHIP',
  'CITIZENSHIP',
  'ATTENDANCE',
  'SPORTS',
  'ARTS',
  'COMMUNITY_SERVICE',
);
export type RecognitionType = ValueOf<typeof RecognitionType>;

export const AnnouncementCategory = words(
  'GENERAL',
  'ACADEMIC',
  'EVENT',
  'HOLIDAY',
  'EMERGENCY',
  'POLICY',
  'RESULT',
);
export type AnnouncementCategory = ValueOf<typeof AnnouncementCategory>;

export const AnnouncementStatus = words('DRAFT', 'SCHEDULED', 'PUBLISHED', 'ARCHIVED');
export type AnnouncementStatus = ValueOf<typeof AnnouncementStatus>;

export const MessageThreadKind = words('DIRECT', 'GROUP');
export type MessageThreadKind = ValueOf<typeof MessageThreadKind>;
