import { path } from '@/client/adapter';
import type { ApplicationDocumentType, ApplicationStatus } from '@/client/endpoints/admissions';
import { formWith, type PickedFile } from '@/client/files';
import { request } from '@/client/http';
import type { SavedApplication } from '@/client/savedApplication';

/** A period in which a school takes applications. */
export interface Intake {
  id: string;
  name: string;
  description?: string | null;
  /** In Birr. */
  applicationFee: string;
  closesOn: string;
  seats: { gradeLevel: { id: string; name: string }; capacity: number; remaining: number }[];
  requirements: { documentType: ApplicationDocumentType; label: string; isRequired: boolean }[];
}

export interface ApplicationPaper {
  id: string;
  documentType: ApplicationDocumentType;
  /** Anything but "VERIFIED" and "REJECTED": the school has not looked at it yet. */
  status: string;
  rejectionReason?: string | null;
}

/** An application as its family reads it: how it stands, and every field that has been filled in. */
export interface PublicApplication {
  id: string;
  trackingCode: string;
  status: ApplicationStatus;
  completedStep: number;
  studentName: string;
  applicationNumber: string | null;
  submittedAt: string | null;
  documents: ApplicationPaper[];
  [field: string]: unknown;
}

export const applicationKey = ({ school, id }: SavedApplication) => ['apply', school, id];

/** The school has it, and the family can only follow it. */
export const SENT_STATUSES: readonly ApplicationStatus[] = [
  'SUBMITTED',
  'UNDER_REVIEW',
  'ACCEPTED',
  'WAITLISTED',
  'REJECTED',
  'ENROLLED',
];

export const STEP_TITLES = [
  'The child',
  'The family',
  'Where they are up to',
  'Health',
  'Getting here',
  'Documents',
] as const;

// Files go out without an account, like every call of these pages.

export const uploadPaper = (
  { school, id, code }: SavedApplication,
  type: ApplicationDocumentType,
  file: PickedFile,
) =>
  request(path`/apply/${id}/documents/upload`, {
    method: 'POST',
    form: formWith(file),
    query: { code, type },
    school,
    skipRefresh: true,
  });

/** What could be read off a photographed paper form. */
export const readPaperForm = (school: string, photo: PickedFile) =>
  request<{ fields?: Record<string, string | null | undefined> }>('/insight/read/application-form', {
    method: 'POST',
    form: formWith(photo),
    school,
    skipRefresh: true,
  });
