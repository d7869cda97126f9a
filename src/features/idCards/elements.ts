import type { IdCardAudience } from '@/client/endpoints/idCards';
import {
  ID_CARD_FIELD_LABELS,
  ID_CARD_FIELDS_FOR,
  idCardElement,
  idCardSize,
  type IdCardDesign,
  type IdCardElement,
} from '@/schemas';

type Kind = IdCardElement['kind'];
type DataField = NonNullable<IdCardElement['field']>;

const KINDS: Record<Kind, string> = {
  field: 'Detail',
  text: 'Text',
  photo: 'Photo',
  logo: 'School logo',
  qr: 'QR code',
  shape: 'Shape',
  signature: "Principal's signature",
};

export const COLOURS = [
  { value: 'primary', label: 'Main colour' },
  { value: 'accent', label: 'Accent' },
  { value: 'ink', label: 'Text colour' },
  { value: 'muted', label: 'Soft text' },
  { value: 'white', label: 'White' },
] as const;

export const fieldsFor = (audience: IdCardAudience) =>
  ID_CARD_FIELDS_FOR[audience].map(value => ({ value, label: ID_CARD_FIELD_LABELS[value] ?? value }));

/** All that can be put on a card: the details by their names behind "field:", and everything else by its kind. */
export const additionsFor = (audience: IdCardAudience) => [
  ...fieldsFor(audience).map(({ value, label }) => ({ value: `field:${value}`, label })),
  { value: 'text', label: 'Your own text' },
  { value: 'photo', label: KINDS.photo },
  { value: 'logo', label: KINDS.logo },
  { value: 'qr', label: KINDS.qr },
  { value: 'shape', label: 'Shape or band' },
  { value: 'signature', label: KINDS.signature },
];

export function titleOf({ kind, field, text = '' }: IdCardElement): string {
  if (kind === 'text') return `“${text.slice(0, 24)}”`;
  return (kind === 'field' && field && ID_CARD_FIELD_LABELS[field]) || KINDS[kind];
}

/** Tells one shape from another. */
export const detailOf = ({ kind, fill = 'primary', w, h }: IdCardElement) =>
  kind === 'shape'
    ? `${COLOURS.find(({ value }) => value === fill)?.label ?? fill} · ${w} × ${h} mm`
    : undefined;

/** In millimetres. */
const SIZES: Partial<Record<Kind, [w: number, h: number]>> = {
  photo: [20, 25],
  qr: [20, 20],
  logo: [10, 10],
};

/** What was chosen of the additions, as it first stands on the card. */
export function newElement(chosen: string, orientation: IdCardDesign['orientation']): IdCardElement {
  const [kind, field] = chosen.split(':') as [Kind, DataField | undefined];
  const id = `${field ?? kind}-${Math.random().toString(36).slice(2, 7).padEnd(5, '0')}`;
  if (kind === 'shape') {
    const { w } = idCardSize(orientation);
    return idCardElement(id, kind, [0, 0, w, 6], { size: 6, shape: 'rect', fill: 'primary' });
  }
  const [w, h] = SIZES[kind] ?? [30, 4];
  return idCardElement(id, kind, [4, 4, w, h], {
    size: 6,
    ...(field && { field }),
    ...(kind === 'text' && { text: 'Your words here' }),
  });
}

/** What the school takes of each measure, but that nothing is made lower than half a millimetre. */
const BOUNDS = { x: [-20, 120], y: [-20, 120], w: [1, 120], h: [0.5, 120], size: [3, 36] } as const;

/** A small step of one measure, in tenths. A finger that stays on the button goes no further than the bounds. */
export const stepOf =
  (measure: keyof typeof BOUNDS, step: number) =>
  (now: IdCardElement): Partial<IdCardElement> => {
    const [least, most] = BOUNDS[measure];
    return { [measure]: Math.min(most, Math.max(least, Math.round((now[measure] + step) * 10) / 10)) };
  };
