/*
 * Checks what is sent about identity cards: designs, actions on chosen cards, requests for a card
 * with their answers, and the search. Elements sit in a side, two sides sit in a design, and the
 * template and preview schemas take that design after widenIdCardDesign has transformed it. Rules
 * that compare several fields run through withRules, which hands the record and a report callback
 * to a function. Schemas are wrapped in lazy, so zod is not built up before one of them is used.
 */
import type { output } from 'zod';
import {
  CALENDAR_DAY,
  id,
  lazy,
  list,
  matching,
  number,
  numberFromText,
  page,
  readInstant,
  text,
  untrimmed,
  upTo,
  whole,
  withRules,
  yesNo,
  z,
} from './fields';
import { widenIdCardDesign } from './idCardPresets';
import {
  ID_CARD_AUDIENCES,
  ID_CARD_ELEMENT_KINDS,
  ID_CARD_FIELDS,
  ID_CARD_QUEUE_STATUSES,
  ID_CARD_REQUEST_REASONS,
  ID_CARD_REQUEST_STATUSES,
  ID_CARD_STATUSES,
} from './idCardWords';
import { moneyStringSchema } from './shared';

// Every record of this area refuses a field that it does not know.

/** The colour of an element: one of the design's by name, or its own. */
const elementColour = lazy(() =>
  matching(
    /^(#[0-9A-Fa-f]{6}|primary|accent|ink|paper|muted|white)$/,
    'Use a colour from the design or a #RRGGBB value',
  ),
);
/**
 * The palette itself must be plain hex in either case. A name such as accent is refused here,
 * because these values are what the names in elementColour stand for.
 */
const designColour = lazy(() => matching(/^#[0-9a-f]{6}$/i, 'Use a #RRGGBB colour'));

/**
 * Only id, kind, x, y, w and h must be sent; the rest is optional or has a default. x and y may be
 * negative, down to -20, so an element can begin before the origin, while w and h must stay above
 * zero.
 */
export const idCardElementSchema = lazy(() =>
  withRules(
    z.strictObject({
      id: text(1, 40),
      kind: z.enum(ID_CARD_ELEMENT_KINDS),
      field: z.enum(ID_CARD_FIELDS).optional(),
      text: untrimmed(0, 300).optional(),
      label: untrimmed(0, 40).optional(),
      x: number(-20, 120),
      y: number(-20, 120),
      w: number(1, 120),
      h: number(0.3, 120),
      size: number(3, 36).default(7),
      weight: z.enum(['regular', 'bold']).default('regular'),
      align: z.enum(['left', 'center', 'right']).default('left'),
      color: elementColour.default('ink'),
      labelColor: elementColour.optional(),
      uppercase: yesNo.default(false),
      lines: whole(1, 5).default(1),
      fill: elementColour.optional(),
      shape: z.enum(['rect', 'ellipse']).optional(),
      radius: number(0, 60).default(0),
      opacity: number(0, 1).default(1),
      stroke: elementColour.optional(),
      strokeWidth: number(0, 3).default(0),
      hidden: yesNo.default(false),
    }),
    (element, report) => {
      // The object has to leave field optional because other kinds do without it, so the demand is
      // made here and the message lands on field.
      if (element.kind === 'field' && !element.field) report('Choose what this line prints', 'field');
    },
  ),
);
export type IdCardElement = output<typeof idCardElementSchema>;

/**
 * Ids are unique within one side only; front and back are checked apart and may share an id.
 */
const side = lazy(() =>
  withRules(
    z.strictObject({
      backgroundFileId: id.nullable().default(null),
      elements: list(idCardElementSchema, 0, 60),
    }),
    ({ elements }, report) => {
      const ids = elements.map(element => element.id);
      // indexOf finds the first holder of an id, so only later ones are reported. With ids a, b,
      // a, position 2 finds index 0 and the message goes to elements.2.id; the first a stays
      // unmarked.
      ids.forEach((elementId, position) => {
        if (ids.indexOf(elementId) < position) report('Two elements share an id', 'elements', position, 'id');
      });
    },
  ),
);
export type IdCardSide = output<typeof side>;

/**
 * The blocks with prefault may be left out: an empty object is then parsed in their place and the
 * inner defaults apply, so a missing watermark becomes show true with opacity 0.08.
 */
const design = lazy(() =>
  withRules(
    z.strictObject({
      version: z.literal(1).default(1),
      preset: upTo(40).default('custom'),
      orientation: z.enum(['PORTRAIT', 'LANDSCAPE']),
      font: z.enum(['sans', 'serif', 'rounded']).default('sans'),
      colors: z.strictObject({
        primary: designColour,
        accent: designColour,
        ink: designColour,
        paper: designColour,
      }),
      texts: z.strictObject({
        title: upTo(80).default(''),
        motto: upTo(200).default(''),
        foundNote: upTo(300).default(''),
      }),
      watermark: z
        .strictObject({ show: yesNo.default(true), opacity: number(0.02, 0.4).default(0.08) })
        .prefault({}),
      validity: z
        .strictObject({
          mode: z.enum(['ACADEMIC_YEAR', 'YEARS', 'DATE']).default('ACADEMIC_YEAR'),
          years: whole(1, 10).default(1),
          date: z.string().regex(CALENDAR_DAY).optional(),
          show: z.enum(['YEAR', 'DATE']).default('YEAR'),
        })
        .prefault({}),
      front: side,
      back: side,
    }),
    ({ validity }, report) => {
      // The other two modes need no date, so it can only be demanded once the mode is known.
      if (validity.mode === 'DATE' && !validity.date)
        report('Choose the date cards are valid until', 'validity', 'date');
    },
  ),
);
/**
 * The type after defaults are filled in but before widenIdCardDesign has run.
 */
export type IdCardDesign = output<typeof design>;

/**
 * The transform runs only on a design that passed all checks above, so widenIdCardDesign can count
 * on unique ids and filled defaults.
 */
export const idCardDesignSchema = lazy(() => design.transform(widenIdCardDesign));

export const idCardTemplateSchema = lazy(() =>
  z.strictObject({
    name: text(1, 120, 'Give the design a name'),
    audience: z.enum(ID_CARD_AUDIENCES),
    design: idCardDesignSchema,
  }),
);
/**
 * The audience cannot be changed: the strict object refuses that key. A design is replaced whole,
 * as its colours, texts and sides are required again.
 */
export const idCardTemplateUpdateSchema = lazy(() =>
  z.strictObject({ name: text(1, 120).optional(), design: idCardDesignSchema.optional() }),
);

export const idCardPreviewSchema = lazy(() =>
  z.strictObject({
    audience: z.enum(ID_CARD_AUDIENCES),
    design: idCardDesignSchema,
    holderId: id.optional(),
  }),
);

const cards = lazy(() => list(id, 1, 500, 'Choose at least one card'));

export const idCardStatusSchema = lazy(() =>
  z.strictObject({ ids: cards, status: z.enum(ID_CARD_QUEUE_STATUSES) }),
);
export const idCardIdsSchema = lazy(() => z.strictObject({ ids: cards }));
/**
 * Rendering has its own, lower limit of 60 cards, against 500 for the other actions.
 */
export const idCardRenderSchema = lazy(() => z.strictObject({ ids: list(id, 1, 60) }));

export const idCardLostSchema = lazy(() => z.strictObject({ note: upTo(500).optional() }));

/** Where it is already tomorrow, today's date is not yet the server's. */
const A_DAY_AND_A_HALF_MS = 36 * 3_600_000;

/**
 * The future check is written as a negation on purpose: an unreadable day parses to NaN, the
 * comparison is false, and only 'Pick a day' is reported. At 11:00 UTC on the 15th the limit is
 * 23:00 UTC on the 16th, so the 16th passes and the 17th does not.
 */
export const idCardApplySchema = lazy(() =>
  z.strictObject({
    reason: z.enum(ID_CARD_REQUEST_REASONS),
    place: upTo(200).optional(),
    happenedOn: z
      .string()
      .refine(day => CALENDAR_DAY.test(day) && readInstant(day), 'Pick a day')
      .refine(
        day => !(Date.parse(`${day}T00:00Z`) > Date.now() + A_DAY_AND_A_HALF_MS),
        'That day has not happened yet',
      )
      .optional(),
    details: upTo(1000).optional(),
  }),
);

export const idCardRequestQuerySchema = lazy(() =>
  z.strictObject({ status: z.enum(ID_CARD_REQUEST_STATUSES).optional() }),
);

/**
 * The fee stays a string; Number serves the comparison alone. '0.00' is refused, since no fee is
 * expressed by leaving the field out.
 */
export const idCardApproveSchema = lazy(() =>
  z.strictObject({
    fee: moneyStringSchema
      .refine(fee => Number(fee) > 0, 'Enter an amount above zero, or leave it empty for no fee')
      .optional(),
    note: upTo(500).optional(),
  }),
);
export const idCardDeclineSchema = lazy(() =>
  z.strictObject({ note: text(3, 500, 'Say why, in a few words') }),
);

export const idCardSettingsSchema = lazy(() =>
  z.strictObject({ pickupPlace: text(2, 160, 'Say where cards are collected') }),
);

/**
 * The status filter also accepts REPLACEMENT and NO_PHOTO, which are not in ID_CARD_STATUSES. An
 * empty query asks for students, 50 to a page.
 */
export const idCardQuerySchema = lazy(() =>
  z.strictObject({
    audience: z.enum(ID_CARD_AUDIENCES).default('STUDENT'),
    status: z.enum([...ID_CARD_STATUSES, 'REPLACEMENT', 'NO_PHOTO']).optional(),
    gradeLevelId: id.optional(),
    sectionId: id.optional(),
    q: upTo(100).optional(),
    page,
    pageSize: numberFromText(whole(1, 200)).default(50),
  }),
);
