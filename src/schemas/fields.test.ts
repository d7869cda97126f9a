/*
 * Checks the building blocks of the schemas in two ways. Sample records show how defaults, updates
 * and cross-field rules work together, and a table of single values covers dates, numbers, lengths
 * and links. In both, `read` gives back either the parsed value or the list of messages.
 */
import { describe, expect, it } from 'vitest';
import {
  changes,
  id,
  instant,
  lazy,
  linkTarget,
  numberFromText,
  text,
  upTo,
  webAddress,
  whole,
  withRules,
  yesNo,
  yesNoFromText,
  z,
} from './fields';
import { ethiopianPhoneSchema } from './shared';
import { read } from './testing';

const stop = lazy(() =>
  z.object({ label: text(1, 5), at: whole(0, 10), phone: ethiopianPhoneSchema.optional() }),
);
/**
 * Brings together the kinds of field that `changes` must treat differently: required, optional,
 * with a default, nullable with a default, and a record filled in by `prefault`.
 */
const route = lazy(() =>
  z.object({
    name: text(2, 8, 'Name it'),
    busId: id.optional(),
    isActive: yesNo.default(true),
    note: upTo(9).nullable().default(null),
    colours: z.object({ main: z.string().default('red') }).prefault({}),
    stops: z.array(stop).default([]),
  }),
);
const checkedRoute = lazy(() =>
  withRules(route, (body, report) => {
    // Reports on a nested path, so the message has to appear at `stops.1.at`.
    if (body.stops.length > 1) report('One stop is enough', 'stops', 1, 'at');
  }),
);

describe('records', () => {
  it('fill in defaults when new, and none in an update', () => {
    expect(read(route, { name: ' Bole ', unknown: 1 })).toEqual({
      name: 'Bole',
      isActive: true,
      note: null,
      colours: { main: 'red' },
      stops: [],
    });
    expect(read(changes(route), {})).toEqual({});
    // Taking the default off `note` leaves it nullable, so null is accepted; only the short name
    // is reported.
    expect(read(changes(route), { name: 'x', note: null })).toEqual(['name: Name it']);
    // Once `name` is omitted it is an unknown key, so even a number there is dropped without a
    // message.
    expect(read(changes(route).omit({ name: true }), { name: 1, isActive: false })).toEqual({
      isActive: false,
    });
  });

  it('are looked at as a whole although a field has a wrong form, but not when one is missing', () => {
    // Each value has the right type but several break a limit or a form, so the rule still runs
    // and adds its message last.
    const stops = [
      { label: 'too long', at: 1, phone: '12' },
      { label: 'b', at: 11 },
    ];
    expect(read(checkedRoute, { name: 'x', busId: 'y', stops })).toEqual([
      'name: Name it',
      'busId: Invalid UUID',
      'stops.0.label: Too big: expected string to have <=5 characters',
      'stops.0.phone: Enter a valid Ethiopian mobile number, for example 0912 345 678',
      'stops.1.at: Too big: expected number to be <=10',
      'stops.1.at: One stop is enough',
    ]);
    // The missing `at` keeps the rule from running, so its message is not expected although there
    // are two stops.
    expect(read(checkedRoute, { name: 'Bole', stops: [{ label: 'a' }, { label: 'b', at: 1 }] })).toEqual([
      'stops.0.at: Invalid input: expected number, received undefined',
    ]);
  });
});

/**
 * The message starts with a colon because a value outside a record has an empty path. It says
 * "string" because text that cannot be read as a date is passed on unchanged.
 */
const NO_DATE = [': Invalid input: expected date, received string'];

// The first family emoji is three signs of two units plus two joiners, 8 in all; the second has
// four signs and three joiners, 11. Blank text becomes 0, while "0x10" fails because x is not
// among the permitted characters.
it.each([
  ['date', instant, '2026-08-25', new Date('2026-08-25T00:00Z')],
  ['time without offset', instant, '2026-08-25T10:00', new Date('2026-08-25T10:00Z')],
  ['time with offset', instant, '2026-08-25T10:00:00.5+03:00', new Date('2026-08-25T07:00:00.500Z')],
  ['milliseconds', instant, 86_400_000, new Date('1970-01-02T00:00Z')],
  ['30 February', instant, '2026-02-30', NO_DATE],
  ['month 13', instant, '2026-13-01T10:00Z', NO_DATE],
  ['loose date', instant, 'Aug 25, 2026', NO_DATE],
  ['no date', instant, null, [': Invalid input: expected date, received null']],
  ['number', numberFromText(whole(1, 50)), ' 12 ', 12],
  ['blank number', numberFromText(whole(0, 50)), ' ', 0],
  ['word', numberFromText(whole(1, 50)), 'ten', [': Invalid input: expected number, received NaN']],
  ['hexadecimal', numberFromText(whole(1, 50)), '0x10', [': Invalid input: expected number, received NaN']],
  ['list', numberFromText(whole(0, 50)), [], [': Invalid input: expected number, received array']],
  ['null', numberFromText(whole(0, 50)), null, [': Invalid input: expected number, received null']],
  ['"false"', yesNoFromText, 'false', true],
  ['empty text', yesNoFromText, '', false],
  ['null', yesNoFromText, null, [': Invalid input: expected boolean, received null']],
  ['emoji of eight units', upTo(8), '👨‍👩‍👧', '👨‍👩‍👧'],
  ['emoji of eleven', upTo(8), '👨‍👩‍👧‍👦', [': Too big: expected string to have <=8 characters']],
  ['address', webAddress(30, 'Enter an address'), ' https://a.example/b?c#d ', 'https://a.example/b?c#d'],
  ['program', webAddress(30, 'Enter an address'), 'javascript:alert(1)', [': Enter an address']],
  ['no address', webAddress(), '/about', [': Invalid URL']],
  ['page', linkTarget(1, 50), '/about', '/about'],
  ['mail', linkTarget(1, 50), 'mailto:a@school.example', 'mailto:a@school.example'],
  ['hidden program', linkTarget(1, 50), '\u0001 Java\nScript\t:alert(1)', [': That link cannot be opened']],
])('reads %s', (_, schema, sent, expected) => {
  expect(read(schema, sent)).toEqual(expected);
});
