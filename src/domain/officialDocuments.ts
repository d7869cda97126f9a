/** A signature that a document bears. */
export interface SignatureSlot {
  /** The office that signs. */
  readonly role: string;
  /** The words printed under it. */
  readonly caption: string;
  /** The document is not issued without it. */
  readonly required: boolean;
}

/**
 * What is fixed for one kind of document. The order of `signatures` is also the order in which
 * missing captions are reported.
 */
export interface DocumentType {
  readonly kind: string;
  readonly title: string;
  /** How the document's number begins. */
  readonly prefix: string;
  /** Whether the school's seal is printed on it. */
  readonly sealed: boolean;
  /** The opening sentence. */
  readonly lede?: string;
  readonly signatures: readonly SignatureSlot[];
}

/**
 * These slots are shared between documents. The role is what an uploaded signature is matched on,
 * while the caption is only what is printed and reported.
 */
const PRINCIPAL: SignatureSlot = { role: 'PRINCIPAL', caption: 'Principal', required: true };
/**
 * Has the same role as `PRINCIPAL`, so one uploaded image serves both; only the caption differs.
 */
const AUTHORISED: SignatureSlot = { role: 'PRINCIPAL', caption: 'Authorised by', required: true };
const REGISTRAR: SignatureSlot = { role: 'REGISTRAR', caption: 'Registrar', required: true };
const CLASS_TEACHER: SignatureSlot = { role: 'CLASS_TEACHER', caption: 'Class Teacher', required: true };
const HUMAN_RESOURCES: SignatureSlot = { role: 'HR_MANAGER', caption: 'Human Resources', required: true };
/**
 * Returns a copy, because changing the shared slot would make the signature optional in every
 * document that uses it.
 */
const optional = (slot: SignatureSlot): SignatureSlot => ({ ...slot, required: false });

/** The official documents of a school. */
export const DOCUMENT_TYPES = [
  {
    kind: 'REPORT_CARD',
    title: 'Report Card',
    prefix: 'RC',
    sealed: true,
    signatures: [optional(CLASS_TEACHER), PRINCIPAL],
  },
  {
    kind: 'TRANSFER_LETTER',
    title: 'Letter of Transfer',
    prefix: 'TRF',
    sealed: true,
    lede: 'Certifying that the pupil named below has been released from this school.',
    signatures: [optional(REGISTRAR), PRINCIPAL],
  },
  {
    kind: 'ACADEMIC_RECORD',
    title: 'Academic Record',
    prefix: 'ACR',
    sealed: true,
    lede: 'The published results of the pupil named below, as held by this school.',
    signatures: [optional(REGISTRAR), PRINCIPAL],
  },
  {
    kind: 'ENROLMENT_CONFIRMATION',
    title: 'Confirmation of Enrolment',
    prefix: 'ENR',
    sealed: true,
    lede: 'Certifying that the pupil named below is enrolled at this school.',
    signatures: [REGISTRAR],
  },
  {
    kind: 'PERMISSION_SLIP',
    title: 'Permission to Leave',
    prefix: 'PRM',
    sealed: false,
    signatures: [AUTHORISED],
  },
  {
    kind: 'ABSENCE_APPROVAL',
    title: 'Authorised Absence',
    prefix: 'ABS',
    sealed: false,
    signatures: [AUTHORISED],
  },
  {
    kind: 'RESIGNATION_ACCEPTANCE',
    title: 'Acceptance of Resignation',
    prefix: 'RES',
    sealed: true,
    lede: 'Confirming the end of employment on the terms recorded below.',
    signatures: [optional(HUMAN_RESOURCES), PRINCIPAL],
  },
  {
    kind: 'STAFF_LETTER',
    title: 'Letter of Employment',
    prefix: 'EMP',
    sealed: true,
    lede: 'Issued at the request of the employee named below.',
    signatures: [optional(HUMAN_RESOURCES), PRINCIPAL],
  },
  {
    kind: 'STREAM_ASSIGNMENT',
    title: 'Stream Assignment',
    prefix: 'STR',
    sealed: false,
    signatures: [REGISTRAR],
  },
  {
    kind: 'CONDUCT_CERTIFICATE',
    title: 'Certificate of Good Conduct',
    prefix: 'CON',
    sealed: true,
    lede: 'Certifying the conduct of the pupil named below during their time at this school.',
    signatures: [PRINCIPAL],
  },
] as const satisfies readonly DocumentType[];

/**
 * The union of the literal kinds in the table, so a new entry extends it by itself. This depends
 * on `as const satisfies`: annotating the table as `DocumentType[]` would widen each kind to
 * string.
 */
export type DocumentKind = (typeof DOCUMENT_TYPES)[number]['kind'];

/**
 * Takes any string, so a kind from outside can be looked up without a cast; the match is exact and
 * an unknown kind gives null.
 */
export const documentType = (kind: string): DocumentType | null =>
  DOCUMENT_TYPES.find(type => type.kind === kind) ?? null;

/** A signature that a school has uploaded for one of its offices. */
export interface SchoolSignature {
  /**
   * Compared exactly, letter case included, with the role of a slot. When several entries share a
   * role, `missingSignatures` looks at the first one only.
   */
  role: string;
  /**
   * Undefined, null and an empty string all mean that the office has not signed yet.
   */
  imageUrl?: string | null;
}

/** The captions of the signatures without which a document cannot be issued yet. */
export const missingSignatures = (
  { signatures }: Pick<DocumentType, 'signatures'>,
  uploaded: readonly SchoolSignature[],
) =>
  signatures
    .filter(slot => slot.required && !uploaded.find(({ role }) => role === slot.role)?.imageUrl)
    .map(slot => slot.caption);

/**
 * Lets a record with empty columns be passed as it is; blank values are dropped when the line is
 * joined.
 */
type Detail = string | null | undefined;

/**
 * Each field may be left out. With none filled in, both lines come out as empty strings.
 */
export interface LetterheadDetails {
  address?: Detail;
  city?: Detail;
  region?: Detail;
  phone?: Detail;
  email?: Detail;
  website?: Detail;
}

/**
 * Trimming only decides whether a detail is kept; the text itself is joined untrimmed. "Bole
 * Road", "  " and "Addis Ababa" with ", " give "Bole Road, Addis Ababa", since the filter runs
 * before the join and no separator is left for the blank.
 */
const joined = (details: Detail[], separator: string) =>
  details.filter(detail => detail?.trim()).join(separator);

/** The two lines under a school's name at the head of a document. */
export const addressLine = ({ address, city, region }: LetterheadDetails) =>
  joined([address, city, region], ', ');
/**
 * A phone number and a website give "0911  ·  school.example"; a single detail stands without a
 * separator.
 */
export const contactLine = ({ phone, email, website }: LetterheadDetails) =>
  joined([phone, email, website], '  ·  ');
