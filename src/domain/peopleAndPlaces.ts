/*
 * Fixed vocabularies for people, schools, branches, files and reference numbers. Each is declared
 * twice under one name: a constant for use at run time and a type that is the union of its values,
 * so adding a word to the constant widens the type as well. Types are compared by their words, so
 * a value such as PENDING fits more than one of them.
 */
import { type ValueOf, words } from './words';

export const Gender = words('MALE', 'FEMALE', 'OTHER');
export type Gender = ValueOf<typeof Gender>;

/**
 * UNKNOWN is a value like the others, so code that goes through the groups meets it too and it
 * needs a label.
 */
export const BloodGroup = words(
  'A_POSITIVE',
  'A_NEGATIVE',
  'B_POSITIVE',
  'B_NEGATIVE',
  'AB_POSITIVE',
  'AB_NEGATIVE',
  'O_POSITIVE',
  'O_NEGATIVE',
  'UNKNOWN',
);
export type BloodGroup = ValueOf<typeof BloodGroup>;

/**
 * The mapped type makes a group without a label a compile error. The negative groups use the true
 * minus sign, not the hyphen of the keyboard, so comparing a label with a typed "A-" fails;
 * compare the keys instead.
 */
export const BLOOD_GROUP_LABEL: { readonly [G in BloodGroup]: string } = {
  A_POSITIVE: 'A+',
  A_NEGATIVE: 'A−',
  B_POSITIVE: 'B+',
  B_NEGATIVE: 'B−',
  AB_POSITIVE: 'AB+',
  AB_NEGATIVE: 'AB−',
  O_POSITIVE: 'O+',
  O_NEGATIVE: 'O−',
  UNKNOWN: 'Unknown',
};

export const SpecialNeedCategory = words(
  'VISUAL_IMPAIRMENT',
  'HEARING_IMPAIRMENT',
  'PHYSICAL_DISABILITY',
  'INTELLECTUAL_DISABILITY',
  'LEARNING_DIFFICULTY',
  'SPEECH_LANGUAGE',
  'AUTISM_SPECTRUM',
  'EMOTIONAL_BEHAVIORAL',
  'MULTIPLE_DISABILITIES',
  'OTHER',
);
export type SpecialNeedCategory = ValueOf<typeof SpecialNeedCategory>;

export const SpecialNeedSeverity = words('MILD', 'MODERATE', 'SEVERE');
export type SpecialNeedSeverity = ValueOf<typeof SpecialNeedSeverity>;

/** The regions and the two chartered cities. */
export const EthiopianRegion = words(
  'ADDIS_ABABA',
  'AFAR',
  'AMHARA',
  'BENISHANGUL_GUMUZ',
  'CENTRAL_ETHIOPIA',
  'DIRE_DAWA',
  'GAMBELA',
  'HARARI',
  'OROMIA',
  'SIDAMA',
  'SOMALI',
  'SOUTH_ETHIOPIA',
  'SOUTH_WEST_ETHIOPIA',
  'TIGRAY',
);
export type EthiopianRegion = ValueOf<typeof EthiopianRegion>;

/** Who runs a school. */
export const SchoolType = words('PRIVATE', 'PUBLIC', 'INTERNATIONAL', 'RELIGIOUS', 'NGO');
export type SchoolType = ValueOf<typeof SchoolType>;

export const BranchType = words('HEADQUARTERS', 'MAIN_CAMPUS', 'SATELLITE_CAMPUS', 'ANNEX');
export type BranchType = ValueOf<typeof BranchType>;

/** How far a branch runs its own affairs. */
export const BranchOperatingModel = words('AUTONOMOUS', 'SEMI_AUTONOMOUS', 'CENTRALIZED');
export type BranchOperatingModel = ValueOf<typeof BranchOperatingModel>;

/** The calendar in which a school shows dates; DUAL shows both. */
export const CalendarSystem = words('ETHIOPIAN', 'GREGORIAN', 'DUAL');
export type CalendarSystem = ValueOf<typeof CalendarSystem>;

export const Currency = words('ETB', 'USD');
export type Currency = ValueOf<typeof Currency>;

export const DocumentStatus = words('PENDING', 'UPLOADED', 'VERIFIED', 'REJECTED', 'EXPIRED');
export type DocumentStatus = ValueOf<typeof DocumentStatus>;

/**
 * Shares PENDING with `DocumentStatus`, and the compiler cannot tell the two apart there.
 */
export const FileScanStatus = words('PENDING', 'CLEAN', 'INFECTED', 'SCAN_FAILED');
export type FileScanStatus = ValueOf<typeof FileScanStatus>;

/**
 * Written out because key and value differ: `SortOrder.ASC` is "asc", in small letters.
 */
export const SortOrder = { ASC: 'asc', DESC: 'desc' } as const;
export type SortOrder = ValueOf<typeof SortOrder>;

/** The kinds of running reference numbers, with the short code that each number carries. */
export const SequenceKind = {
  STUDENT: 'ST',
  ADMISSION: 'ADM',
  EMPLOYEE: 'EMP',
  INVOICE: 'INV',
  RECEIPT: 'REC',
  PAYMENT: 'PAY',
  ASSET: 'AST',
  PURCHASE_REQUEST: 'PR',
  PURCHASE_ORDER: 'PO',
  CERTIFICATE: 'CERT',
  TRANSCRIPT: 'TRN',
  INCIDENT: 'INC',
  TICKET: 'TKT',
  APPLICATION: 'APP',
  BOOK: 'BK',
  MAINTENANCE: 'MR',
  REQUEST: 'REQ',
} as const;
/**
 * The union of the short codes, not of the key names: "ST" is a `SequenceKind`, "STUDENT" is not.
 * No two kinds share a code, so a code tells its kind; keep it so when adding one.
 */
export type SequenceKind = ValueOf<typeof SequenceKind>;
