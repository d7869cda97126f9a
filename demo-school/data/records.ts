import type { AcademicYearStatus, PermissionOverrides } from '@/domain';

/** The school's own records, as plain as the screens need them. */
export interface Campus {
  id: string;
  name: string;
  code: string;
  city: string;
}

export interface Term {
  id: string;
  name: string;
  sequence: number;
  startsOn: string;
  endsOn: string;
  /** Its marks are locked. */
  isLocked: boolean;
}

export interface AcademicYear {
  id: string;
  label: string;
  status: AcademicYearStatus;
  startsOn: string;
  endsOn: string;
  terms: Term[];
}

export interface GradeLevel {
  id: string;
  name: string;
  sequence: number;
}

export interface Subject {
  id: string;
  name: string;
  code: string;
  fromGrade: number;
  toGrade: number;
}

export interface Section {
  id: string;
  name: string;
  gradeId: string;
  campusId: string;
  capacity: number;
  classTeacherId: string;
}

export interface Person {
  id: string;
  firstName: string;
  middleName: string;
  lastName: string;
  amharicName: string;
  gender: 'MALE' | 'FEMALE';
}

export interface Pupil extends Person {
  enrolmentId: string;
  studentNumber: string;
  dateOfBirth: string;
  sectionId: string;
  guardianIds: string[];
  photoUrl: string | null;
}

export interface Guardian extends Person {
  phone: string;
  relation: 'FATHER' | 'MOTHER';
}

export interface StaffMember extends Person {
  employeeNumber: string;
  jobTitle: string;
  campusId: string;
  phone: string;
}

/** Who teaches what to whom. */
export interface Teaching {
  staffId: string;
  sectionId: string;
  subjectId: string;
}

export interface Account {
  id: string;
  email: string;
  phone: string;
  password: string;
  roles: string[];
  permissionOverrides: PermissionOverrides;
  displayName: string;
  locale: string | null;
  campusId: string | null;
  avatarUrl: string | null;
  profileSetupRequired: boolean;
  /** The code that the two-step sign-in takes; none where it is off. */
  twoStepCode: string | null;
  /** Each stands in for the two-step code once. */
  recoveryCodes: string[];
  isPlatformUser: boolean;
  /** The pupil, guardian or staff member whose account this is. */
  personId: string | null;
}

export interface Records {
  school: { id: string; name: string; slug: string; timezone: string };
  campuses: Campus[];
  years: AcademicYear[];
  grades: GradeLevel[];
  subjects: Subject[];
  sections: Section[];
  pupils: Pupil[];
  guardians: Guardian[];
  staff: StaffMember[];
  teaching: Teaching[];
  accounts: Account[];
}
