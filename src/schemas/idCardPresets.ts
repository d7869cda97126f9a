/*
 * Builds complete ID card designs from layouts written in code. idCardPreset finds the preset,
 * takes the two details that suit the audience, lets the layout function place the elements in
 * millimetres, and adds colours, words and settings. Elements name their colours, such as
 * 'primary', so a layout does not depend on the school's own values. Layouts are functions that
 * build new elements on each call, so one design can be changed without touching another.
 * widenIdCardDesign goes through the same path to turn an upright design into a lying one.
 */
import { ID_CARD_FIELDS, ID_CARD_LONG_MM, ID_CARD_SHORT_MM } from './idCardWords';
import type { IdCardDesign, IdCardElement, IdCardSide } from './idCards';

type Audience = 'STUDENT' | 'STAFF';
type DataField = (typeof ID_CARD_FIELDS)[number];

/** The layouts that a new design starts from; the first stands in for one that is not known. */
export const ID_CARD_PRESETS = [
  {
    id: 'classic',
    name: 'Classic',
    description: 'A coloured panel down the left with the crest and photo, the details beside it.',
    orientation: 'LANDSCAPE',
  },
  {
    id: 'banner',
    name: 'Banner',
    description: 'A coloured banner across the top, details beside the photo.',
    orientation: 'LANDSCAPE',
  },
  {
    id: 'minimal',
    name: 'Quiet',
    description: 'White, one line of colour down the side.',
    orientation: 'LANDSCAPE',
  },
  {
    id: 'artwork-landscape',
    name: 'Your artwork',
    description: 'Upload a card your designer made (85.6 × 54 mm); the details print on top of it.',
    orientation: 'LANDSCAPE',
  },
] as const;

export const ID_CARD_DEFAULT_TITLE = {
  STUDENT: 'Student Identification Card',
  STAFF: 'Staff Identification Card',
} as const;

export const ID_CARD_DEFAULT_FOUND_NOTE = 'If found, or to verify this card, please contact us at:';

/**
 * The mapped type asks for a label for each entry of ID_CARD_FIELDS, so a field added there does
 * not compile until it is named here.
 */
export const ID_CARD_FIELD_LABELS: { readonly [Field in DataField]: string } = {
  fullName: 'Full name',
  nameAmharic: 'Name in Amharic',
  idNumber: 'ID number',
  gender: 'Sex',
  dateOfBirth: 'Date of birth',
  gradeClass: 'Grade and class',
  admissionType: 'Admission type',
  jobTitle: 'Job title',
  department: 'Department',
  bloodGroup: 'Blood group',
  email: 'Email',
  phone: 'Phone',
  emergencyPhone: 'Emergency number',
  schoolName: 'School name',
  schoolAddress: 'School address',
  schoolPhone: 'School phone',
  schoolEmail: 'School email',
  title: 'Card title',
  motto: 'Motto',
  foundNote: '"If found" note',
  validUntil: 'Valid until',
  issuedOn: 'Date issued',
  expiresOn: 'Expires on',
  academicYear: 'Academic year',
  cardNumber: 'Card number and code',
};

/**
 * Works by exclusion and keeps the order of ID_CARD_FIELDS. A new field is therefore offered to
 * both audiences unless it is listed as an exception below.
 */
const allFieldsBut = (...others: DataField[]) => ID_CARD_FIELDS.filter(field => !others.includes(field));

/** The data that a card of each audience can show. */
export const ID_CARD_FIELDS_FOR: { readonly [For in Audience]: readonly DataField[] } = {
  STUDENT: allFieldsBut('jobTitle', 'department'),
  STAFF: allFieldsBut('gradeClass', 'admissionType', 'nameAmharic'),
};

export const ADMISSION_TYPE_LABELS = {
  REGULAR: 'Regular',
  NIGHT: 'Night',
  WEEKEND: 'Weekend',
  DISTANCE: 'Distance',
} as const;

export const ID_CARD_STATUS_LABELS = {
  PENDING: 'Not printed',
  PRINTED: 'Printed',
  READY: 'Ready to collect',
  DELIVERED: 'Delivered',
  LOST: 'Lost',
  RENEWED: 'Renewed',
} as const;

/** The card in millimetres. */
export const idCardSize = (orientation: string) =>
  orientation === 'PORTRAIT'
    ? { w: ID_CARD_SHORT_MM, h: ID_CARD_LONG_MM }
    : { w: ID_CARD_LONG_MM, h: ID_CARD_SHORT_MM };

/**
 * A set of overrides for an element. idCardElement lays them over its defaults from left to right,
 * so a later look wins over an earlier one. They are merged into a new object, which is why
 * constants such as bold can be shared by many elements.
 */
type Look = Partial<IdCardElement>;

/** Something on a card: where it stands and how big it is in millimetres, then what sets its look apart. */
export const idCardElement = (
  id: string,
  kind: IdCardElement['kind'],
  [x, y, w, h]: number[],
  ...looks: Look[]
): IdCardElement => ({
  id,
  kind,
  x,
  y,
  w,
  h,
  size: 7,
  weight: 'regular',
  align: 'left',
  color: 'ink',
  uppercase: false,
  lines: 1,
  radius: 0,
  opacity: 1,
  strokeWidth: 0,
  hidden: false,
  ...Object.assign({}, ...looks),
});

// The notation of the layouts below.

const bar = (id: string, x: number, y: number, w: number, h: number, fill: string) =>
  idCardElement(id, 'shape', [x, y, w, h], { shape: 'rect', fill });

/**
 * The kind doubles as the id. Ids must be unique within a side, so a side can hold one logo, one
 * photo and one qr made this way.
 */
const picture = (kind: 'logo' | 'photo' | 'qr', x: number, y: number, w: number, h: number, frame?: Look) =>
  idCardElement(kind, kind, [x, y, w, h], { ...frame });

/**
 * The id is separate from the field, so 'role-a' keeps its id whether it prints a class or a job
 * title. Looks come after field, size and colour and can override them.
 */
const line = (
  id: string,
  field: DataField,
  x: number,
  y: number,
  w: number,
  h: number,
  size: number,
  color: string,
  ...looks: Look[]
) => idCardElement(id, 'field', [x, y, w, h], { field, size, color }, ...looks);

const bold: Look = { weight: 'bold' };
const centred: Look = { align: 'center' };
const capitals: Look = { uppercase: true };
const lines = (count: number): Look => ({ lines: count });
/**
 * Without a colour, labelColor is left off the element altogether rather than set to undefined.
 */
const label = (text: string, color?: string): Look =>
  color ? { label: text, labelColor: color } : { label: text };

/** The two details of a card that depend on who it is for. */
const DETAILS = {
  STUDENT: [
    { field: 'gradeClass', label: 'Class' },
    { field: 'admissionType', label: 'Type' },
  ],
  STAFF: [
    { field: 'jobTitle', label: 'Role' },
    { field: 'department', label: 'Dept.' },
  ],
} as const;

type Detail = (typeof DETAILS)[Audience][number];
type Sides = { front: IdCardElement[]; back: IdCardElement[] };
/**
 * A layout gets the two details as arguments and need not know the audience.
 */
type Layout = (first: Detail, second: Detail) => Sides;

/**
 * The front has its panel on the left, 28 mm plus a 1 mm line, and the back has a narrow one on
 * the right, ending at 81.6 + 4 = 85.6. Text on the front runs from 31.5 to 82.6, which leaves 3
 * mm to the edge. Paired details share that width: 31.5 + 25 = 56.5, then 57.6 + 25 = 82.6. Keep
 * these sums within 85.6 by 54 when moving anything.
 */
const classic: Layout = (first, second) => ({
  front: [
    bar('panel', 0, 0, 28, 54, 'primary'),
    bar('panel-line', 28, 0, 1, 54, 'accent'),
    picture('logo', 8.5, 3, 11, 11),
    picture('photo', 4, 16, 20, 25, { radius: 1.5, stroke: 'accent', strokeWidth: 0.6 }),
    line('id-number', 'idNumber', 3, 43.6, 22, 4, 5.8, 'white', bold, centred, label('ID', 'accent')),
    line('school', 'schoolName', 31.5, 3, 51.1, 8, 8, 'primary', bold, lines(2)),
    line('title', 'title', 31.5, 11.2, 51.1, 3.6, 4.6, 'accent', bold, capitals),
    bar('rule', 31.5, 15.6, 51.1, 0.35, 'accent'),
    line('name', 'fullName', 31.5, 17.4, 51.1, 5.6, 9.5, 'ink', bold),
    line('name-am', 'nameAmharic', 31.5, 23, 51.1, 3.8, 6.2, 'muted'),
    line('role-a', first.field, 31.5, 27.8, 25, 3.6, 5.6, 'ink', label(first.label, 'muted')),
    line('role-b', second.field, 57.6, 27.8, 25, 3.6, 5.6, 'ink', label(second.label, 'muted')),
    line('gender', 'gender', 31.5, 31.8, 25, 3.6, 5.6, 'ink', label('Sex', 'muted')),
    line('dob', 'dateOfBirth', 57.6, 31.8, 25, 3.6, 5.6, 'ink', label('DOB', 'muted')),
    line('valid', 'validUntil', 31.5, 36.4, 51.1, 3.8, 6, 'primary', bold, capitals, label('Valid until')),
    bar('foot', 29, 47.6, 56.6, 6.4, 'primary'),
    line('motto', 'motto', 31.5, 48.1, 51.1, 5.4, 4.6, 'white', bold, centred, capitals, lines(2)),
  ],
  back: [
    bar('panel', 81.6, 0, 4, 54, 'primary'),
    bar('panel-line', 80.6, 0, 1, 54, 'accent'),
    picture('qr', 4, 5, 24, 24),
    line('number', 'cardNumber', 2, 30, 28, 3, 4.4, 'muted', centred),
    line('issued', 'issuedOn', 2, 33.6, 28, 3, 4.4, 'muted', centred, label('Issued')),
    line('school', 'schoolName', 32, 5, 46, 4.6, 7, 'primary', bold),
    line('emergency', 'emergencyPhone', 32, 11, 46, 3.5, 5.5, 'ink', label('Emergency', 'muted')),
    line('email', 'email', 32, 14.8, 46, 3.5, 5.5, 'ink', label('Email', 'muted')),
    line('found', 'foundNote', 32, 19.8, 46, 8, 5, 'muted', lines(3)),
    line('address', 'schoolAddress', 32, 28.4, 46, 5.6, 5.2, 'ink', lines(2)),
    line('phone', 'schoolPhone', 32, 34.4, 46, 3.8, 6, 'primary', bold),
    line('motto', 'motto', 4, 44, 74, 5, 4.6, 'muted', bold, centred, capitals, lines(2)),
  ],
});

/**
 * The artwork layout is made from this one, so a change here also moves the details printed on a
 * school's own picture. It finds the title by its id, 'title', and drops whatever is a shape. The
 * white lines stand on the coloured bars: the school and title on the top 13 mm, the motto on the
 * foot, which ends at 47.4 + 6.6 = 54.
 */
const banner: Layout = (first, second) => ({
  front: [
    bar('banner', 0, 0, 85.6, 13, 'primary'),
    bar('banner-line', 0, 13, 85.6, 0.9, 'accent'),
    picture('logo', 3, 1.5, 10, 10),
    line('school', 'schoolName', 15, 1.6, 67.6, 5.6, 8.5, 'white', bold),
    line('title', 'title', 15, 7.4, 67.6, 4, 5, 'white', bold, capitals),
    picture('photo', 4, 17, 21, 26, { radius: 1.5, stroke: 'accent', strokeWidth: 0.5 }),
    line('name', 'fullName', 29, 16.2, 53.6, 5.4, 9, 'primary', bold),
    line('name-am', 'nameAmharic', 29, 21.4, 53.6, 3.6, 6, 'muted'),
    line('id-number', 'idNumber', 29, 25.4, 53.6, 3.8, 6.6, 'ink', bold, label('ID No.', 'accent')),
    line('role-a', first.field, 29, 29.6, 27, 3.6, 5.8, 'ink', label(first.label, 'muted')),
    line('role-b', second.field, 57, 29.6, 25.6, 3.6, 5.8, 'ink', label(second.label, 'muted')),
    line('gender', 'gender', 29, 33.6, 27, 3.6, 5.8, 'ink', label('Sex', 'muted')),
    line('dob', 'dateOfBirth', 57, 33.6, 25.6, 3.6, 5.8, 'ink', label('DOB', 'muted')),
    line('valid', 'validUntil', 29, 38, 53.6, 3.8, 6, 'primary', bold, capitals, label('Valid until')),
    bar('foot', 0, 47.4, 85.6, 6.6, 'primary'),
    line('motto', 'motto', 3, 47.9, 79.6, 5.6, 4.8, 'white', bold, centred, capitals, lines(2)),
  ],
  back: [
    bar('top', 0, 0, 85.6, 2.6, 'primary'),
    picture('qr', 4, 7, 24, 24),
    line('number', 'cardNumber', 2, 32, 28, 3, 4.4, 'muted', centred),
    line('school', 'schoolName', 32, 5.6, 50.6, 4.6, 7, 'primary', bold),
    line('emergency', 'emergencyPhone', 32, 11.6, 50.6, 3.5, 5.5, 'ink', label('Emergency', 'muted')),
    line('email', 'email', 32, 15.4, 50.6, 3.5, 5.5, 'ink', label('Email', 'muted')),
    line('found', 'foundNote', 32, 20.4, 50.6, 8, 5, 'muted', lines(3)),
    line('address', 'schoolAddress', 32, 29, 50.6, 5.6, 5.2, 'ink', lines(2)),
    line('phone', 'schoolPhone', 32, 35, 50.6, 3.8, 6, 'primary', bold),
    line('issued', 'issuedOn', 2, 36, 28, 3, 4.4, 'muted', centred, label('Issued')),
    bar('bottom-line', 0, 48.6, 85.6, 0.8, 'accent'),
    bar('bottom', 0, 49.4, 85.6, 4.6, 'primary'),
  ],
});

/**
 * The only shape on each side is a 2.4 mm strip, on the left in front and on the right behind
 * (83.2 + 2.4 = 85.6). No text lies on a coloured bar, so none of it is white. The validity line
 * is on the back here, not on the front as in classic and banner.
 */
const minimal: Layout = (first, second) => ({
  front: [
    bar('edge', 0, 0, 2.4, 54, 'primary'),
    picture('logo', 6, 4, 9, 9),
    line('school', 'schoolName', 17, 4, 65.6, 4.8, 7.6, 'ink', bold),
    line('title', 'title', 17, 8.8, 65.6, 3.6, 4.6, 'accent', bold, capitals),
    picture('photo', 6, 17, 20, 25, { radius: 2.5 }),
    line('name', 'fullName', 30, 17, 52.6, 5.2, 9, 'ink', bold),
    line('name-am', 'nameAmharic', 30, 22.2, 52.6, 3.6, 6, 'muted'),
    line('id-number', 'idNumber', 30, 26.4, 52.6, 3.6, 6.4, 'primary', bold, label('ID', 'muted')),
    line('role-a', first.field, 30, 30.4, 26, 3.4, 5.6, 'ink', label(first.label, 'muted')),
    line('role-b', second.field, 57, 30.4, 25.6, 3.4, 5.6, 'ink', label(second.label, 'muted')),
    line('gender', 'gender', 30, 34.2, 26, 3.4, 5.6, 'ink', label('Sex', 'muted')),
    line('dob', 'dateOfBirth', 57, 34.2, 25.6, 3.4, 5.6, 'ink', label('DOB', 'muted')),
    line('motto', 'motto', 6, 46, 76.6, 4.4, 4.6, 'muted', capitals, lines(2)),
  ],
  back: [
    bar('edge', 83.2, 0, 2.4, 54, 'primary'),
    picture('qr', 5, 6, 23, 23),
    line('number', 'cardNumber', 3, 30, 27, 3, 4.4, 'muted', centred),
    line(
      'valid',
      'validUntil',
      3,
      34,
      27,
      3.6,
      5.4,
      'primary',
      bold,
      centred,
      capitals,
      label('Valid until'),
    ),
    line('school', 'schoolName', 33, 6, 47, 4.4, 6.8, 'ink', bold),
    line('emergency', 'emergencyPhone', 33, 11.6, 47, 3.4, 5.4, 'ink', label('Emergency', 'muted')),
    line('email', 'email', 33, 15.2, 47, 3.4, 5.4, 'ink', label('Email', 'muted')),
    line('found', 'foundNote', 33, 20, 47, 8, 5, 'muted', lines(3)),
    line('address', 'schoolAddress', 33, 28.6, 47, 5.6, 5.2, 'ink', lines(2)),
    line('phone', 'schoolPhone', 33, 34.6, 47, 3.8, 6, 'primary', bold),
  ],
});

/** The banner's details without its shapes, in colours that show on the school's own picture. */
const artwork: Layout = (first, second) => {
  // Takes out the shapes and recolours what stood on them. The filter leaves 13 of the banner's 16
  // front elements and 9 of its 12 back ones.
  const onPicture = (elements: IdCardElement[]) =>
    elements
      .filter(({ kind }) => kind !== 'shape')
      .map(it => {
        // Must come before the check for white: the banner's title is white too and would
        // otherwise turn to ink like the school name.
        if (it.id === 'title') return { ...it, color: 'accent' };
        return it.color === 'white' ? { ...it, color: 'ink' } : it;
      });
  const { front, back } = banner(first, second);
  return { front: onPicture(front), back: onPicture(back) };
};

/**
 * Keyed by preset id. An id added to ID_CARD_PRESETS needs a layout here, or the lookup in
 * idCardPreset does not compile.
 */
const LAYOUTS = { classic, banner, minimal, 'artwork-landscape': artwork };

/**
 * Accepts exactly # and six hex digits and returns them in lower case: '#ABCDEF' gives '#abcdef'.
 * Nothing is trimmed or expanded, so ' #ABCDEF', '#abc' and null all give the fallback.
 */
const colourOr = (fallback: string, colour?: string | null) =>
  colour && /^#[0-9a-f]{6}$/i.test(colour) ? colour.toLowerCase() : fallback;

/**
 * A side starts without a background picture, for the artwork preset as well; the picture is set
 * on the design afterwards.
 */
const side = (elements: IdCardElement[]): IdCardSide => ({ backgroundFileId: null, elements });

/** A complete design to start from, in the school's colours. */
export function idCardPreset(
  id: string,
  audience: Audience,
  options: { primary?: string | null; accent?: string | null; motto?: string | null } = {},
): IdCardDesign {
  // 'artwork-portrait' is not in the list of presets. Without this step it would fall through to
  // the classic layout and lose its character as own artwork.
  const wanted = id === 'artwork-portrait' ? 'artwork-landscape' : id;
  // An unknown id gives the first entry, so the order of ID_CARD_PRESETS matters. The design
  // records the preset that was used, not the id that was asked for: 'no such' comes back as
  // 'classic'.
  const preset = ID_CARD_PRESETS.find(known => known.id === wanted) ?? ID_CARD_PRESETS[0];
  const [first, second] = DETAILS[audience];
  const { front, back } = LAYOUTS[preset.id](first, second);
  // Primary and accent come from the school where they are well formed; ink and paper are fixed.
  // The title follows the audience and the motto is trimmed. The watermark is off for own artwork,
  // yet keeps an opacity, so switching it on needs no other value.
  return {
    version: 1,
    preset: preset.id,
    orientation: preset.orientation,
    font: 'sans',
    colors: {
      primary: colourOr('#16306b', options.primary),
      accent: colourOr('#e3a63b', options.accent),
      ink: '#1b2433',
      paper: '#ffffff',
    },
    texts: {
      title: ID_CARD_DEFAULT_TITLE[audience],
      motto: options.motto?.trim() ?? '',
      foundNote: ID_CARD_DEFAULT_FOUND_NOTE,
    },
    watermark: { show: preset.id !== 'artwork-landscape', opacity: 0.07 },
    validity: { mode: 'ACADEMIC_YEAR', years: 1, show: 'YEAR' },
    front: side(front),
    back: side(back),
  };
}

/** Cards are printed lying down: an upright design gets the nearest layout and keeps its own look and words. */
export function widenIdCardDesign(design: IdCardDesign): IdCardDesign {
  // Returns the very same object, not a copy, so a caller that changes the result changes its own
  // design.
  if (design.orientation === 'LANDSCAPE') return design;
  // A design does not say whom it is for, so this is read from its elements: a job title or
  // department on either side means staff, even if that element is hidden. With neither, it is
  // taken as a student's.
  const isForStaff = [...design.front.elements, ...design.back.elements].some(
    ({ field }) => field === 'jobTitle' || field === 'department',
  );
  const { font, colors, texts, watermark, validity } = design;
  // The kept parts are spread last so that they win over the preset's. The elements and background
  // pictures of both sides are replaced, since they were placed for the upright shape.
  // 'artwork-portrait' becomes 'artwork-landscape'; other presets, such as 'custom' or 'minimal',
  // become 'classic'.
  return {
    ...idCardPreset(
      design.preset.startsWith('artwork') ? 'artwork-landscape' : 'classic',
      isForStaff ? 'STAFF' : 'STUDENT',
    ),
    font,
    colors,
    texts,
    watermark,
    validity,
  };
}
