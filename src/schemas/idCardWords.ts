/** Who a card or a design is for. */
export const ID_CARD_AUDIENCES = ['STUDENT', 'STAFF'] as const;

export const ID_CARD_STATUSES = ['PENDING', 'PRINTED', 'READY', 'DELIVERED', 'LOST', 'RENEWED'] as const;

/** The statuses that many cards can be given at once. */
export const ID_CARD_QUEUE_STATUSES = ['PENDING', 'PRINTED', 'READY', 'DELIVERED'] as const;

/** How a pupil attends the school. */
export const ADMISSION_TYPES = ['REGULAR', 'NIGHT', 'WEEKEND', 'DISTANCE'] as const;

export const ID_CARD_LONG_MM = 85.6;
export const ID_CARD_SHORT_MM = 54;

/** What an element of a card side is. */
export const ID_CARD_ELEMENT_KINDS = ['field', 'text', 'photo', 'logo', 'qr', 'shape', 'signature'] as const;

/** What an element of the kind "field" can print. */
export const ID_CARD_FIELDS = [
  'fullName',
  'nameAmharic',
  'idNumber',
  'gender',
  'dateOfBirth',
  'gradeClass',
  'admissionType',
  'jobTitle',
  'department',
  'bloodGroup',
  'email',
  'phone',
  'emergencyPhone',
  'schoolName',
  'schoolAddress',
  'schoolPhone',
  'schoolEmail',
  'title',
  'motto',
  'foundNote',
  'validUntil',
  'issuedOn',
  'expiresOn',
  'academicYear',
  'cardNumber',
] as const;

/** Why a holder applies for a new card. */
export const ID_CARD_REQUEST_REASONS = ['LOST', 'STOLEN', 'DAMAGED'] as const;

export const ID_CARD_REQUEST_STATUSES = ['PENDING', 'APPROVED', 'DECLINED', 'WITHDRAWN'] as const;
