/*
 * Describes, as plain data, the forms that students, families and staff can send to the school.
 * Each definition joins the wording and fields of a form with the roles it goes to, the permission
 * a reviewer needs and what follows on approval. Small builders make the common kinds of field,
 * and a definition spreads their result when it needs a variation. The two lookups at the end find
 * a definition by kind or by who may raise it, and payload checks walk the chosen definition's
 * fields.
 */
import type { DocumentKind } from './officialDocuments';
import type { PermissionGrant, PermissionKey } from './permissions';
import type { Role } from './roles';
import { type ValueOf, words } from './words';

/** What a student, a family or a member of staff can ask of the school in writing. */
export const RequestKind = words(
  'STUDENT_ACADEMIC_COMPLAINT',
  'STUDENT_TRANSFER',
  'STUDENT_LEAVE_OF_ABSENCE',
  'STUDENT_EARLY_RELEASE',
  'STAFF_RESIGNATION',
  'STAFF_COMPLAINT',
  'STAFF_PERMISSION',
  'STAFF_DOCUMENT',
);
/**
 * Shares its name with the constant above, so one import serves both as the list of values and as
 * the type.
 */
export type RequestKind = ValueOf<typeof RequestKind>;

/**
 * One question on a form. Checks on the answer are driven by these properties, so a changed
 * property changes what is accepted.
 */
export interface RequestFormField {
  /**
   * The key under which the answer is read from the payload and stored once it is accepted.
   * Renaming it means answers sent under the old name are ignored.
   */
  readonly name: string;
  /**
   * Also opens the problem messages, as in "First day away is needed.", so it has to read well as
   * the start of a sentence.
   */
  readonly label: string;
  /**
   * Dates must come as YYYY-MM-DD text, and a number is converted from text. 'text' and 'longtext'
   * are checked alike.
   */
  readonly type: 'text' | 'longtext' | 'select' | 'date' | 'number';
  /**
   * When false, a blank answer is skipped and leaves no key among the accepted answers; an answer
   * that is given is still checked.
   */
  readonly required: boolean;
  /**
   * Counted after surrounding spaces are trimmed, so 4000 characters and a trailing space fit a
   * limit of 4000.
   */
  readonly maxLength?: number;
  /**
   * An answer must equal one `value` exactly, capitals included: 'class' does not match CLASS. A
   * select without options accepts nothing.
   */
  readonly options?: readonly { readonly value: string; readonly label: string }[];
  readonly help?: string;
}

/**
 * A family and a student count as one raiser, so they are offered the same kinds.
 */
export type RequestRaiser = 'STUDENT_OR_FAMILY' | 'STAFF';

/**
 * The whole description of one kind of request, from the form to what happens after approval.
 */
export interface RequestDefinition {
  readonly kind: RequestKind;
  readonly label: string;
  /** Said at the head of the form. */
  readonly lede: string;
  /** Whom it concerns. */
  readonly subject: 'STUDENT' | 'STAFF';
  /**
   * Decides who is offered the form; `kindsRaisableBy` compares it exactly.
   */
  readonly raisedBy: RequestRaiser;
  /** What a reviewer must be allowed to do, and how fully. */
  readonly reviewPermission: PermissionKey;
  /**
   * The extent of the permission that goes with the review. The early release form is the one that
   * names LIMITED; the others name FULL.
   */
  readonly reviewGrant: PermissionGrant;
  /** Who decides, in order. */
  readonly routeTo: readonly Role[];
  /**
   * May repeat a role from `routeTo`, as PRINCIPAL does for a transfer, so the two lists cannot be
   * treated as separate sets of people.
   */
  readonly escalateTo: readonly Role[];
  /** What the school issues on approval. */
  readonly document?: DocumentKind;
  /** Approval starts work that is marked done later. */
  readonly needsResolution: boolean;
  /**
   * Kept in the order of the form, which is also the order in which problems with the answers are
   * listed.
   */
  readonly fields: readonly RequestFormField[];
}

/**
 * One object shared by all the definitions, so a change to its limit or wording reaches every form
 * at once. Vary it by spreading a copy, not by altering it.
 */
const REASON: RequestFormField = {
  name: 'reason',
  label: 'Reason',
  type: 'longtext',
  required: true,
  maxLength: 4000,
  help: 'In your own words. The person deciding reads this and nothing else.',
};

/**
 * `help` is added only when given; spreading undefined adds no key. Callers who want a larger box
 * spread the result and set `type: 'longtext'` after it, since the later property wins.
 */
const optionalText = (name: string, label: string, maxLength: number, help?: string): RequestFormField => ({
  name,
  label,
  type: 'text',
  required: false,
  maxLength,
  ...(help && { help }),
});

/**
 * Required unless the caller overrides it after the spread, as the transfer form does for
 * `effectiveFrom`.
 */
const day = (name: string, label: string): RequestFormField => ({
  name,
  label,
  type: 'date',
  required: true,
});

/**
 * The keys of `options` become the submitted values and the texts become their labels, in the
 * order written: `{ YES: ..., NO: ... }` offers YES first. Keys that look like whole numbers would
 * be moved to the front by JavaScript.
 */
const choice = (name: string, label: string, options: { [value: string]: string }): RequestFormField => ({
  name,
  label,
  type: 'select',
  required: true,
  options: Object.entries(options).map(([value, text]) => ({ value, label: text })),
});

/**
 * The lookups below search this list from the start, so each kind should stand here once; a second
 * entry would never be found by kind. The names `startsOn` and `endsOn` carry a rule of their own:
 * the payload check compares them and refuses an end before the start. A new form with those names
 * gets the check, and a form with other names does not.
 */
export const REQUEST_DEFINITIONS: readonly RequestDefinition[] = [
  {
    kind: 'STUDENT_ACADEMIC_COMPLAINT',
    label: 'Academic complaint',
    lede: 'Something about the teaching that you think is wrong. To question a mark, press "This looks wrong" next to it on the results page — it goes straight to the teacher.',
    subject: 'STUDENT',
    raisedBy: 'STUDENT_OR_FAMILY',
    reviewPermission: 'academic:approve',
    reviewGrant: 'FULL',
    routeTo: ['PRINCIPAL', 'VICE_PRINCIPAL', 'ACADEMIC_COORDINATOR'],
    escalateTo: ['SCHOOL_OWNER'],
    needsResolution: true,
    fields: [
      optionalText('subjectName', 'Subject', 120, 'Leave blank if it is not about one subject.'),
      REASON,
      { ...optionalText('soughtOutcome', 'What would put it right', 1000), type: 'longtext' },
    ],
  },
  {
    kind: 'STUDENT_TRANSFER',
    label: 'Transfer request',
    lede: 'Move to a different class, a different stream, or away from the school.',
    subject: 'STUDENT',
    raisedBy: 'STUDENT_OR_FAMILY',
    reviewPermission: 'student:update',
    reviewGrant: 'FULL',
    routeTo: ['REGISTRAR', 'SCHOOL_ADMIN', 'PRINCIPAL'],
    escalateTo: ['PRINCIPAL', 'SCHOOL_OWNER'],
    needsResolution: true,
    fields: [
      choice('transferType', 'What kind of move', {
        CLASS: 'Another class in the same year',
        STREAM: 'Another stream',
        BRANCH: 'Another campus',
        SCHOOL: 'Leaving for another school',
      }),
      optionalText('preferred', 'Preferred class, stream or campus', 160),
      REASON,
      { ...day('effectiveFrom', 'From when'), required: false },
    ],
  },
  {
    kind: 'STUDENT_LEAVE_OF_ABSENCE',
    label: 'Absence request',
    lede: 'Away from school for a stretch of days, told in advance.',
    subject: 'STUDENT',
    raisedBy: 'STUDENT_OR_FAMILY',
    reviewPermission: 'attendance:approve',
    reviewGrant: 'FULL',
    routeTo: ['PRINCIPAL', 'VICE_PRINCIPAL', 'SCHOOL_ADMIN'],
    escalateTo: ['PRINCIPAL'],
    needsResolution: false,
    fields: [day('startsOn', 'First day away'), day('endsOn', 'Last day away'), REASON],
  },
  {
    kind: 'STUDENT_EARLY_RELEASE',
    label: 'Permission to leave',
    lede: 'Out of a lesson today — an appointment, a family matter.',
    subject: 'STUDENT',
    raisedBy: 'STUDENT_OR_FAMILY',
    reviewPermission: 'attendance:update',
    reviewGrant: 'LIMITED',
    routeTo: ['TEACHER', 'SCHOOL_ADMIN', 'PRINCIPAL'],
    escalateTo: ['PRINCIPAL'],
    needsResolution: false,
    fields: [
      day('onDate', 'Which day'),
      optionalText('fromTime', 'Leaving at', 20),
      choice('returning', 'Back the same day?', {
        YES: 'Yes, returning the same day',
        NO: 'No, out for the rest of the day',
      }),
      REASON,
      optionalText(
        'collectedBy',
        'Collected by',
        160,
        'The name of the adult picking them up, if somebody is.',
      ),
    ],
  },
  {
    kind: 'STAFF_RESIGNATION',
    label: 'Resignation',
    lede: 'Giving notice. The school replies in writing.',
    subject: 'STAFF',
    raisedBy: 'STAFF',
    reviewPermission: 'staff:approve',
    reviewGrant: 'FULL',
    routeTo: ['HR_MANAGER', 'PRINCIPAL', 'SCHOOL_OWNER'],
    escalateTo: ['SCHOOL_OWNER'],
    document: 'RESIGNATION_ACCEPTANCE',
    needsResolution: true,
    fields: [
      { ...day('lastWorkingDay', 'Last working day'), help: 'The date your notice period ends.' },
      REASON,
      {
        ...optionalText(
          'handover',
          'Handover notes',
          4000,
          'Who is taking your classes, and where your marks and records are.',
        ),
        type: 'longtext',
      },
    ],
  },
  {
    kind: 'STAFF_COMPLAINT',
    label: 'Staff complaint',
    lede: 'Something about the workplace that needs looking at.',
    subject: 'STAFF',
    raisedBy: 'STAFF',
    reviewPermission: 'staff:approve',
    reviewGrant: 'FULL',
    routeTo: ['HR_MANAGER', 'SCHOOL_OWNER'],
    escalateTo: ['SCHOOL_OWNER'],
    needsResolution: true,
    fields: [
      choice('about', 'What it concerns', {
        COLLEAGUE: 'A colleague',
        MANAGEMENT: 'Management',
        CONDITIONS: 'Working conditions',
        PAY: 'Pay',
        OTHER: 'Something else',
      }),
      REASON,
      { ...optionalText('soughtOutcome', 'What would resolve it', 1000), type: 'longtext' },
    ],
  },
  {
    kind: 'STAFF_PERMISSION',
    label: 'Permission request',
    lede: 'A few hours away. Booking annual leave is a different form.',
    subject: 'STAFF',
    raisedBy: 'STAFF',
    reviewPermission: 'staff:approve',
    reviewGrant: 'FULL',
    routeTo: ['HR_MANAGER', 'PRINCIPAL', 'SCHOOL_ADMIN'],
    escalateTo: ['PRINCIPAL'],
    needsResolution: false,
    fields: [
      day('onDate', 'Which day'),
      optionalText('fromTime', 'From', 20),
      optionalText('toTime', 'Until', 20),
      REASON,
      optionalText('coverBy', 'Who is covering', 160, 'Leave blank if you have no lessons to cover.'),
    ],
  },
  {
    kind: 'STAFF_DOCUMENT',
    label: 'Official letter',
    lede: 'An employment confirmation, a reference, or another school letter.',
    subject: 'STAFF',
    raisedBy: 'STAFF',
    reviewPermission: 'staff:approve',
    reviewGrant: 'FULL',
    routeTo: ['HR_MANAGER', 'SCHOOL_ADMIN', 'PRINCIPAL'],
    escalateTo: ['PRINCIPAL'],
    document: 'STAFF_LETTER',
    needsResolution: false,
    fields: [
      choice('letterType', 'Which letter', {
        EMPLOYMENT_CONFIRMATION: 'Confirmation of employment',
        SALARY_CONFIRMATION: 'Confirmation of salary',
        REFERENCE: 'Reference',
        EXPERIENCE: 'Statement of experience',
      }),
      optionalText(
        'addressedTo',
        'Addressed to',
        200,
        'A bank, an embassy, a future employer. Leave blank for "To whom it may concern".',
      ),
      REASON,
    ],
  },
];

/**
 * Takes any string, so a kind from outside can be passed without a cast. An unknown one gives
 * null, which the caller must handle.
 */
export const requestDefinition = (kind: string) =>
  REQUEST_DEFINITIONS.find(definition => definition.kind === kind) ?? null;

/**
 * Keeps the order of the list above. An unknown raiser gets an empty list rather than an error.
 */
export const kindsRaisableBy = (raiser: string) =>
  REQUEST_DEFINITIONS.filter(definition => definition.raisedBy === raiser);
