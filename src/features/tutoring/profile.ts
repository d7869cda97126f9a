/** A file that a tutor has uploaded. */
export interface StoredFile {
  id: string;
  name: string;
  url?: string | null;
  thumbnailUrl?: string | null;
}

/** What a tutor can change, under the names that the school takes. */
export interface ProfileFields {
  photoFileId: string;
  headline: string;
  bio: string;
  qualification: string;
  institution: string;
  fieldOfStudy: string;
  year: number | null;
  experienceYears: number;
  subjects: string[];
  gradeBands: string[];
  languages: string[];
  teachesHome: boolean;
  teachesOnline: boolean;
  city: string;
  area: string;
  availability: string[];
  hourlyRate: number | null;
  nationalIdFileId: string;
  studentIdFileId: string;
  certificateFileId: string;
  payoutMethod: string;
  payoutBank: string;
  payoutAccountName: string;
  payoutAccount: string;
}

export type ProfileChanges = Partial<ProfileFields>;

type Files = 'photo' | 'nationalId' | 'studentId' | 'certificate';

/** The profile as it is stored. What was never set is missing or null. */
export type TutorProfile = { status: string } & {
  [Field in Exclude<keyof ProfileFields, `${Files}FileId`>]?: ProfileFields[Field] | null;
} & { [File in Files]?: StoredFile | null };

const ACCOUNT: readonly (keyof ProfileFields)[] = ['payoutBank', 'payoutAccountName', 'payoutAccount'];

/**
 * The first detail of an account takes the way along by which the money is sent: the form shows telebirr as chosen from
 * the start, and without it nobody would know where to pay.
 */
export const withMethod = (change: ProfileChanges, method: string | null | undefined): ProfileChanges =>
  !method && ACCOUNT.some(field => field in change) ? { payoutMethod: 'TELEBIRR', ...change } : change;
