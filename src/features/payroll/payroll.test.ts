/*
 * Pins down how typed text becomes a tax schedule and the inputs of a run, including what is
 * refused or defaulted.
 */
import { expect, it } from 'vitest';
import { NEW_BAND, scheduleFrom } from './bands';
import { runInputs } from './payroll';

const WHY = 'The law has changed.';
const band = { ...NEW_BAND, fromAmount: ' 0 ', ratePercent: '0' };

// The untouched NEW_BAND in the middle is dropped before numbering, so the sequence runs 0, 1.
// "12,5" is read as 12.5, and a blank deduction becomes '0'.
it('sends the bands that somebody has filled in, in their order', () => {
  const top = { fromAmount: '601', upTo: ' ', ratePercent: '12,5', deduction: '' };
  expect(scheduleFrom([band, NEW_BAND, top], ` ${WHY} `)).toEqual({
    reason: WHY,
    bands: [
      { fromAmount: '0', upTo: null, ratePercent: 0, deduction: '0', sequence: 0 },
      { fromAmount: '601', upTo: null, ratePercent: 12.5, deduction: '0', sequence: 1 },
    ],
  });
});

// ' too short ' has 11 characters but 9 once trimmed, so it fails the minimum of ten, and does so
// before the empty list is noticed.
it.each([
  [[], ' too short ', 'in at least ten characters'],
  [[NEW_BAND], WHY, 'at least one band'],
  [[band, { ...band, ratePercent: ' ' }], WHY, 'Every band needs a rate'],
  [[band, { ...band, fromAmount: ' ' }], WHY, 'an amount that it begins at'],
])('refuses what would be no schedule', (bands, why, reason) => {
  expect(() => scheduleFrom(bands, why)).toThrow(reason);
});

it.each([
  ['', 22],
  ['0', 22],
  ['many', 22],
  ['24', 24],
])('counts a month with "%s" working days as %i', (workingDays, sent) => {
  const form = { month: '3', year: '', workingDays, employeePension: '7', employerPension: 'eleven' };
  // The JSON round trip shows what would be sent: NaN from "eleven" turns into null, while a blank
  // year counts as 0.
  expect(JSON.parse(JSON.stringify(runInputs(form)))).toEqual({
    periodMonth: 3,
    periodYear: 0,
    workingDays: sent,
    employeePensionPercent: 7,
    employerPensionPercent: null,
  });
});
