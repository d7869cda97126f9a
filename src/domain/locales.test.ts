/*
 * Checks how a language is picked from an Accept-Language header or a stored value, and which
 * languages are offered.
 */
import { describe, expect, it, test } from 'vitest';
import { LOCALE_INFO, SELECTABLE_LOCALES, asLocale, negotiateLocale } from './locales';

// Ties keep the header's order, so "ti;q=0.8, am;q=0.8" gives ti. With spaces around its equals
// sign, "q = 0.1" is not read as a quality and counts as 1; "0x1" parses as 0 and drops the entry.
describe('the language that a browser asks for', () => {
  it.each([
    ['am-ET,en;q=0.8', 'am'],
    ['en;q=0.5, am', 'am'],
    ['fr, de;q=0.9', null],
    ['*', null],
    ['so, om;q=0.5', 'om'],
    ['ti;q=0.8, am;q=0.8', 'ti'],
    ['en;q=0', null],
    ['EN-gb', 'en'],
    [',,am', 'am'],
    ['am;q=abc', null],
    ['am;q=Infinity, en', 'en'],
    ['am;q=2, en', 'am'],
    ['am; q = 0.1, en;q=0.5', 'am'],
    ['am;q=0x1, en;q=0.5', 'en'],
    ['  ', null],
    [undefined, null],
  ])('"%s" gives %s', (header, locale) => {
    expect(negotiateLocale(header)).toBe(locale);
  });
});

// No case folding happens here: "EN" gives en merely because en is the default.
it.each([
  ['ti', 'ti'],
  ['EN', 'en'],
  ['so', 'en'],
  [['am'], 'en'],
])('%j is taken as %s', (value, locale) => {
  expect(asLocale(value)).toBe(locale);
});

test('languages are offered in their own names', () => {
  expect(SELECTABLE_LOCALES.map(locale => locale.nativeName)).toEqual([
    'English',
    'አማርኛ',
    'Afaan Oromoo',
    'ትግርኛ',
  ]);
  expect(LOCALE_INFO.sid).toEqual({
    code: 'sid',
    nativeName: 'Sidaamu Afoo',
    englishName: 'Sidaama',
    isEthiopic: false,
    tag: 'sid-ET',
    isActive: false,
  });
});
