/*
 * Checks the card schemas and the presets against each other. The tables give reads an input with
 * the parsed value or the list of "path: message" problems that should come back. The preset tests
 * build each design in code and pass it through the same schema that reads a submitted one, so a
 * preset that the schema would refuse or alter fails here. The last tables cover applications,
 * approvals, status changes and the card list.
 */
import { describe, expect, it } from 'vitest';
import { ID_CARD_PRESETS, idCardPreset, widenIdCardDesign } from './idCardPresets';
import {
  idCardApplySchema,
  idCardApproveSchema,
  type IdCardDesign,
  idCardDesignSchema,
  idCardElementSchema,
  idCardQuerySchema,
  idCardStatusSchema,
  idCardTemplateSchema,
} from './idCards';
import { read, reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

/**
 * Its position lies off the card and is still accepted: the schema does not demand that an element
 * fits. Only the preset test below checks that.
 */
const logo = { id: 'logo', kind: 'logo', x: -20, y: 120, w: 1, h: 0.3 };
/**
 * What the schema fills in for an element. idCardElement in the presets uses the same values, so
 * the two should be changed together.
 */
const PLAIN = {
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
};
// A colour is trimmed but its case matters: ' primary ' passes and 'Primary' does not. Hex needs
// six digits and keeps its case. An unknown key is refused here, whereas the finance schemas drop
// it.
reads('an element', idCardElementSchema, [
  [logo, { ...logo, ...PLAIN }],
  [
    { ...logo, color: ' primary ', fill: '#ABCDEF' },
    { ...logo, ...PLAIN, color: 'primary', fill: '#ABCDEF' },
  ],
  [
    { ...logo, color: 'Primary', fill: '#abc' },
    [
      'color: Use a colour from the design or a #RRGGBB value',
      'fill: Use a colour from the design or a #RRGGBB value',
    ],
  ],
  [
    { ...logo, kind: 'field', lines: 6 },
    ['lines: Too big: expected number to be <=5', 'field: Choose what this line prints'],
  ],
  [{ ...logo, rotation: 90 }, [': Unrecognized key: "rotation"']],
]);

const colors = { primary: '#112233', accent: '#445566', ink: '#000000', paper: '#FFFFFF' };
const design = {
  orientation: 'LANDSCAPE',
  colors,
  texts: {},
  front: { elements: [logo] },
  back: { elements: [logo] },
};
const side = { backgroundFileId: null, elements: [{ ...logo, ...PLAIN }] };
// Ids are compared after trimming, so ' logo' repeats 'logo'. The report goes to each later
// repeat, at 1 and 3, and not to the first use. The design's own colours must be hex values, so a
// name such as 'muted' is refused there although elements use it.
reads('a design', idCardDesignSchema, [
  [
    design,
    {
      version: 1,
      preset: 'custom',
      orientation: 'LANDSCAPE',
      font: 'sans',
      colors,
      texts: { title: '', motto: '', foundNote: '' },
      watermark: { show: true, opacity: 0.08 },
      validity: { mode: 'ACADEMIC_YEAR', years: 1, show: 'YEAR' },
      front: side,
      back: side,
    },
  ],
  [
    {
      ...design,
      validity: { mode: 'DATE' },
      colors: { ...colors, ink: 'muted' },
      front: { elements: [logo, { ...logo, id: ' logo' }, { ...logo, id: 'photo' }, logo] },
    },
    [
      'colors.ink: Use a #RRGGBB colour',
      'front.elements.1.id: Two elements share an id',
      'front.elements.3.id: Two elements share an id',
      'validity.date: Choose the date cards are valid until',
    ],
  ],
]);
reads('a new design', idCardTemplateSchema, [
  [{ name: ' ', audience: 'STUDENT', design }, ['name: Give the design a name']],
]);

describe('a preset', () => {
  // Each of the four presets is run for both audiences, which makes eight tests.
  it.each(ID_CARD_PRESETS.flatMap(({ id }) => [[id, 'STUDENT'] as const, [id, 'STAFF'] as const]))(
    '%s for %s is a sound design that fits the card',
    (id, audience) => {
      const preset = idCardPreset(id, audience);
      // Reading must give back an equal design, which shows that the preset leaves no default to
      // fill in and holds nothing that the schema would rewrite.
      expect(read(idCardDesignSchema, preset)).toEqual(preset);
      for (const { x, y, w, h } of [...preset.front.elements, ...preset.back.elements]) {
        // The small margin is for floating point: a sum such as 81.6 + 4 can come out a hair above
        // 85.6.
        expect(x + w).toBeLessThanOrEqual(85.6001);
        expect(y + h).toBeLessThanOrEqual(54.0001);
      }
    },
  );

  // The accent has a leading space, so it is not taken and the preset's own colour stays. The
  // motto is merely trimmed.
  it('takes the colours and the motto of the school, where they are sound', () => {
    expect(
      idCardPreset('no such', 'STAFF', { primary: '#ABCDEF', accent: ' #ABCDEF', motto: ' Learn ' }),
    ).toMatchObject({
      preset: 'classic',
      colors: { primary: '#abcdef', accent: '#e3a63b' },
      texts: { title: 'Staff Identification Card', motto: 'Learn' },
    });
  });

  it('for own artwork prints the details only', () => {
    const { preset, watermark, front, back } = idCardPreset('artwork-portrait', 'STUDENT');
    expect({ preset, watermark }).toEqual({
      preset: 'artwork-landscape',
      watermark: { show: false, opacity: 0.07 },
    });
    // The banner has 16 elements in front and 12 behind, with three shapes on each side: 16 - 3 =
    // 13 and 12 - 3 = 9.
    expect([front.elements.length, back.elements.length]).toEqual([13, 9]);
    // These are the logo, the school name, turned from white to ink, and the title, which gets the
    // accent instead.
    expect(front.elements.slice(0, 3).map(element => element.color)).toEqual(['ink', 'ink', 'accent']);
  });
});

describe('an upright design', () => {
  // The one field decides the audience, and it is hidden to show that hidden elements count. The
  // background picture is there to show that it does not survive the change.
  const upright = (preset: string, field: 'department' | 'gradeClass') =>
    ({
      ...idCardPreset('minimal', 'STUDENT'),
      orientation: 'PORTRAIT',
      preset,
      colors,
      watermark: { show: true, opacity: 0.2 },
      front: { backgroundFileId: ID, elements: [{ ...logo, ...PLAIN, kind: 'field', field, hidden: true }] },
    }) as IdCardDesign;

  it.each([
    ['custom', 'department', 'classic', 'STAFF'],
    ['artwork-portrait', 'gradeClass', 'artwork-landscape', 'STUDENT'],
  ] as const)('%s with %s becomes %s for %s', (preset, field, layout, audience) => {
    // The texts come from a student's design even in the staff case: the layout changes to suit
    // staff, but the title stays as it was.
    const wanted = {
      ...idCardPreset(layout, audience),
      colors,
      texts: idCardPreset('minimal', 'STUDENT').texts,
      watermark: { show: true, opacity: 0.2 },
    };
    expect(widenIdCardDesign(upright(preset, field))).toEqual(wanted);
    // Reading an upright design through the schema widens it as well, so what comes out of the
    // schema is already lying down.
    expect(read(idCardDesignSchema, upright(preset, field))).toEqual(wanted);
  });
});

/**
 * A day relative to now, as the YYYY-MM-DD part of the UTC time. Fixed dates would stop testing
 * the limit as time passes. One day ahead is still accepted and three days ahead is not.
 */
const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString().slice(0, 10);
reads('an application', idCardApplySchema, [
  [
    { reason: 'LOST', happenedOn: inHours(24) },
    { reason: 'LOST', happenedOn: inHours(24) },
  ],
  [{ reason: 'LOST', happenedOn: inHours(72) }, ['happenedOn: That day has not happened yet']],
  [{ reason: 'LOST', happenedOn: '2026-8-5' }, ['happenedOn: Pick a day']],
  [{ reason: 'LOST', happenedOn: '2026-02-30' }, ['happenedOn: Pick a day']],
]);
/**
 * Zero and negative amounts share this message, while an approval with no fee at all is accepted.
 */
const FEE = ['fee: Enter an amount above zero, or leave it empty for no fee'];
reads('an approval', idCardApproveSchema, [
  [{}, {}],
  [{ fee: '0.01' }, { fee: '0.01' }],
  [{ fee: '0.00' }, FEE],
  [{ fee: '-10' }, FEE],
]);
// LOST is a valid status for a card but is not among the four that can be given to many at once.
reads('a change of many cards', idCardStatusSchema, [
  [{ ids: [], status: 'READY' }, ['ids: Choose at least one card']],
  [
    { ids: [ID], status: 'LOST' },
    ['status: Invalid option: expected one of "PENDING"|"PRINTED"|"READY"|"DELIVERED"'],
  ],
]);
// NO_PHOTO works as a filter although it is not in ID_CARD_STATUSES. The page arrives as text and
// comes out as a number.
reads('the card list', idCardQuerySchema, [
  [
    { status: 'NO_PHOTO', page: '3' },
    { audience: 'STUDENT', status: 'NO_PHOTO', page: 3, pageSize: 50 },
  ],
  [{ sort: 'name' }, [': Unrecognized key: "sort"']],
]);
