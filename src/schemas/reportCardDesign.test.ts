/*
 * Tests the two ways a design is read: a stored one falls back to defaults when it does not fit,
 * while a submitted one is refused with messages.
 */
import { expect, it } from 'vitest';
import {
  DEFAULT_REPORT_CARD_DESIGN,
  readReportCardDesign,
  REPORT_CARD_THEME_PRESETS,
  reportCardDesignSchema,
} from './reportCardDesign';
import { reads } from './testing';

// The unknown watermark is dropped without harm, but '#12345' is a digit short, and that one bad
// field costs the valid motto too.
it.each([
  [null, {}],
  [
    { theme: 'HERITAGE', watermark: true, motto: ' Learn ' },
    { theme: 'HERITAGE', motto: 'Learn' },
  ],
  [{ motto: 'Learn', primary: '#12345' }, {}],
])('reads a stored design: %j', (stored, own) => {
  expect(readReportCardDesign(stored)).toEqual({ ...DEFAULT_REPORT_CARD_DESIGN, ...own });
});

// A blank motto becomes '', not null.
reads('a design', reportCardDesignSchema, [
  [{}, DEFAULT_REPORT_CARD_DESIGN],
  [
    { ...REPORT_CARD_THEME_PRESETS.ROYAL, primary: '#ABCDEF', motto: '  ' },
    {
      ...REPORT_CARD_THEME_PRESETS.ROYAL,
      theme: 'CLASSIC',
      primary: '#ABCDEF',
      motto: '',
      footerNote: null,
    },
  ],
  [
    { primary: ' #abcdef', tintedTable: 'true' },
    ['primary: A colour such as #1f5a45', 'tintedTable: Invalid input: expected boolean, received string'],
  ],
]);
