/*
 * Holds the fixed vocabulary of school life, from stages and streams to marks and grades. Each
 * list of words exists as a constant, for use at run time, and as a type of the same name derived
 * from it, so a word is added or removed in one place. A few tables build on the lists: which
 * student states count as active, which bucket an assessment falls into, and the national grade
 * bands. Nothing here decides when one state may follow another.
 */
import { type ValueOf, words } from './words';

export const EducationStage = words('PRE_PRIMARY', 'PRIMARY', 'MIDDLE', 'SECONDARY', 'PREPARATORY');
/**
 * TypeScript keeps types and values apart, so the type can share the constant's name and one
 * import brings both. The same pairing is used for the lists that follow.
 */
export type EducationStage = ValueOf<typeof EducationStage>;

export const CurriculumFramework = words(
  'ETHIOPIAN_MOE_2025',
  'ETHIOPIAN_LEGACY',
  'CAMBRIDGE',
  'IB',
  'AMERICAN',
  'CUSTOM',
);
export type CurriculumFramework = ValueOf<typeof CurriculumFramework>;

export const AcademicStream = words('NATURAL_SCIENCE', 'SOCIAL_SCIENCE', 'GENERAL');
export type AcademicStream = ValueOf<typeof AcademicStream>;

/** Who sets an examination. */
export const ExamAuthority = words('SCHOOL', 'REGIONAL', 'NATIONAL');
export type ExamAuthority = ValueOf<typeof ExamAuthority>;

export const AcademicYearStatus = words('UPCOMING', 'ACTIVE', 'COMPLETED', 'ARCHIVED');
export type AcademicYearStatus = ValueOf<typeof AcademicYearStatus>;

export const TermStructure = words('SEMESTER', 'TRIMESTER', 'QUARTER');
export type TermStructure = ValueOf<typeof TermStructure>;

export const SubjectCategory = words(
  'CORE',
  'SCIENCE',
  'LANGUAGE',
  'HUMANITIES',
  'PRACTICAL',
  'ARTS',
  'PHYSICAL_EDUCATION',
  'ELECTIVE',
);
export type SubjectCategory = ValueOf<typeof SubjectCategory>;

/**
 * SUSPENDED is still counted as active by ACTIVE_STUDENT_STATUSES below, the other four after it
 * are not. A new state stays outside that list until it is added there by hand; the type checker
 * doesn't ask for it.
 */
export const StudentStatus = words(
  'ACTIVE',
  'SUSPENDED',
  'TRANSFERRED',
  'GRADUATED',
  'WITHDRAWN',
  'ARCHIVED',
);
export type StudentStatus = ValueOf<typeof StudentStatus>;

/** The states in which a student counts as active. */
export const ACTIVE_STUDENT_STATUSES: readonly StudentStatus[] = ['ACTIVE', 'SUSPENDED'];

/** How a student’s year ended. */
export const PromotionOutcome = words('PROMOTED', 'RETAINED', 'GRADUATED');
export type PromotionOutcome = ValueOf<typeof PromotionOutcome>;

/** How a student came to be enrolled for a year. */
export const EnrollmentType = words('NEW', 'RETURNING', 'TRANSFER_IN');
export type EnrollmentType = ValueOf<typeof EnrollmentType>;

/** Within the school, or to or from another one. */
export const TransferType = words('INTERNAL', 'EXTERNAL');
export type TransferType = ValueOf<typeof TransferType>;

/**
 * Some words, such as WITHDRAWN, also occur in StudentStatus. The bare text doesn't tell whether
 * an application or a student is meant, so the field that holds it has to.
 */
export const ApplicationStatus = words(
  'DRAFT',
  'SUBMITTED',
  'UNDER_REVIEW',
  'DOCUMENTS_PENDING',
  'EXAM_SCHEDULED',
  'INTERVIEW_SCHEDULED',
  'ACCEPTED',
  'WAITLISTED',
  'REJECTED',
  'ENROLLED',
  'WITHDRAWN',
  'EXPIRED',
);
export type ApplicationStatus = ValueOf<typeof ApplicationStatus>;

/**
 * PRIMARY and SECONDARY rank guardians here, whereas the same words in EducationStage name levels
 * of schooling.
 */
export const GuardianType = words('PRIMARY', 'SECONDARY', 'EMERGENCY');
export type GuardianType = ValueOf<typeof GuardianType>;

export const GuardianRelationship = words(
  'FATHER',
  'MOTHER',
  'GRANDPARENT',
  'UNCLE',
  'AUNT',
  'SIBLING',
  'LEGAL_GUARDIAN',
  'OTHER',
);
export type GuardianRelationship = ValueOf<typeof GuardianRelationship>;

/**
 * A type added here also needs its bucket in ASSESSMENT_BUCKET_OF.
 */
export const AssessmentType = words(
  'HOMEWORK',
  'CLASSWORK',
  'PROJECT',
  'PRESENTATION',
  'PRACTICAL',
  'QUIZ',
  'TEST',
  'MIDTERM_EXAM',
  'FINAL_EXAM',
  'NATIONAL_EXAM',
);
export type AssessmentType = ValueOf<typeof AssessmentType>;

/**
 * The two halves into which every assessment type is sorted by the table below.
 */
export const AssessmentBucket = words('CONTINUOUS', 'EXAMINATION');
export type AssessmentBucket = ValueOf<typeof AssessmentBucket>;

/**
 * The mapped type demands an entry for each assessment type, so a new type without a bucket
 * doesn't compile. A TEST counts as CONTINUOUS; only the midterm, final and national exams are
 * EXAMINATION.
 */
export const ASSESSMENT_BUCKET_OF: { readonly [T in AssessmentType]: AssessmentBucket } = {
  HOMEWORK: 'CONTINUOUS',
  CLASSWORK: 'CONTINUOUS',
  PROJECT: 'CONTINUOUS',
  PRESENTATION: 'CONTINUOUS',
  PRACTICAL: 'CONTINUOUS',
  QUIZ: 'CONTINUOUS',
  TEST: 'CONTINUOUS',
  MIDTERM_EXAM: 'EXAMINATION',
  FINAL_EXAM: 'EXAMINATION',
  NATIONAL_EXAM: 'EXAMINATION',
};

/** Marks and results on their way to the families. CORRECTION_PENDING: a change to them awaits a decision. */
export const GradeStatus = words('DRAFT', 'SUBMITTED', 'APPROVED', 'PUBLISHED', 'CORRECTION_PENDING');
export type GradeStatus = ValueOf<typeof GradeStatus>;

/**
 * The state of one assessment, kept apart from GradeStatus above; both lists contain DRAFT.
 */
export const AssessmentStatus = words('DRAFT', 'GRADED', 'LOCKED');
export type AssessmentStatus = ValueOf<typeof AssessmentStatus>;

export const ConductRating = words('EXCELLENT', 'VERY_GOOD', 'GOOD', 'SATISFACTORY', 'NEEDS_IMPROVEMENT');
export type ConductRating = ValueOf<typeof ConductRating>;

/** Weighted by credit hours, or every subject counted once. */
export const GpaMethod = words('WEIGHTED', 'UNWEIGHTED');
export type GpaMethod = ValueOf<typeof GpaMethod>;

/** A letter grade and the percentages that earn it, both bounds included. */
export interface GradeBand {
  letter: string;
  /**
   * In the national table neighbouring bands meet in steps of 0.01: B ends at 79.99 and B+ begins
   * at 80. A percentage compared with both bounds should therefore have at most two decimals.
   */
  minScore: number;
  maxScore: number;
  /**
   * Grade points, from 4 for an A down to 0 for an F in the national table.
   */
  points: number;
  /**
   * Stated for each band and not derived from the points: in the national table a D with 1 point
   * still passes, and only F fails.
   */
  isPassing: boolean;
  description?: string;
}

/** The national letter grades, highest first. */
export const ETHIOPIAN_GRADE_BANDS: readonly Readonly<GradeBand>[] = [
  { letter: 'A', minScore: 90, maxScore: 100, points: 4, isPassing: true, description: 'Excellent' },
  { letter: 'A-', minScore: 85, maxScore: 89.99, points: 3.7, isPassing: true, description: 'Excellent' },
  { letter: 'B+', minScore: 80, maxScore: 84.99, points: 3.3, isPassing: true, description: 'Very good' },
  { letter: 'B', minScore: 75, maxScore: 79.99, points: 3, isPassing: true, description: 'Good' },
  { letter: 'B-', minScore: 70, maxScore: 74.99, points: 2.7, isPassing: true, description: 'Satisfactory' },
  { letter: 'C+', minScore: 65, maxScore: 69.99, points: 2.3, isPassing: true, description: 'Pass' },
  { letter: 'C', minScore: 60, maxScore: 64.99, points: 2, isPassing: true, description: 'Minimum pass' },
  { letter: 'C-', minScore: 55, maxScore: 59.99, points: 1.7, isPassing: true, description: 'Below average' },
  { letter: 'D', minScore: 50, maxScore: 54.99, points: 1, isPassing: true, description: 'Poor' },
  { letter: 'F', minScore: 0, maxScore: 49.99, points: 0, isPassing: false, description: 'Fail' },
];
