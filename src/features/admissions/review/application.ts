import {
  admissions,
  type ApplicationDocumentType,
  type ApplicationStatus,
} from '@/client/endpoints/admissions';

type Text = string | null;

export interface ApplicationDocument {
  id: string;
  documentType: ApplicationDocumentType;
  /** Anything but "VERIFIED" and "REJECTED": the office has not looked at it yet. */
  status: string;
  fileId: string;
  /** The family reads it. */
  rejectionReason?: Text;
  verifiedAt?: Text;
}

interface ApplicationEvent {
  type: string;
  note?: Text;
  at: string;
}

/** The texts of the family's form; they have left out what they did not need. */
type FamilyTexts = Partial<
  Record<
    | 'fullNameAmharic'
    | 'dateOfBirth'
    | 'dateOfBirthEc'
    | 'gender'
    | 'placeOfBirth'
    | 'motherTongue'
    | 'religion'
    | 'guardianName'
    | 'fatherName'
    | 'motherName'
    | 'guardianRelationship'
    | 'guardianOccupation'
    | 'alternatePhone'
    | 'contactEmail'
    | 'address'
    | 'kebele'
    | 'woreda'
    | 'subCity'
    | 'city'
    | 'region'
    | 'stream'
    | 'previousSchool'
    | 'previousGrade'
    | 'previousResult'
    | 'bloodGroup'
    | 'allergies'
    | 'medicalConditions'
    | 'medications'
    | 'specialNeedNotes'
    | 'emergencyContactName'
    | 'emergencyContactPhone'
    | 'pickupLocation'
    | 'languagesSpoken'
    | 'interests'
    | 'comments',
    Text
  >
>;

/** An application as the office reads it. */
export interface AdmissionApplication extends FamilyTexts {
  id: string;
  studentName: string;
  status: ApplicationStatus;
  /** None until the family has sent the form in. */
  applicationNumber: Text;
  completedStep: number;
  cycle?: { name: string } | null;
  gradeLevel?: { name: string } | null;
  contactPhone: string;
  hasSpecialNeeds?: boolean;
  needsTransport?: boolean;
  needsHostel?: boolean;

  decision?: 'ACCEPT' | 'WAITLIST' | 'REJECT' | null;
  decidedAt?: Text;
  decisionReason?: Text;
  offerExpiresOn?: Text;
  /** The pupil that the child became. */
  studentId?: Text;

  interviewAt?: Text;
  interviewScore?: number | string | null;
  interviewNotes?: Text;
  documents: ApplicationDocument[];
  timeline?: ApplicationEvent[];
}

export const readApplication = (id: string) => admissions.application<AdmissionApplication>(id);

/** The adults whom the family has named. */
export const familyOf = ({ guardianName, fatherName, motherName }: AdmissionApplication) => [
  guardianName,
  fatherName,
  motherName,
];

/** For the `lookUp` of a step that writes to the family: the application, once that has been done since `before`. */
export async function onceWritten(before: AdmissionApplication, status: ApplicationStatus) {
  const now = await readApplication(before.id);
  const isNew = before.status !== status || (now.timeline?.length ?? 0) > (before.timeline?.length ?? 0);
  return now.status === status && isNew && now;
}
