/*
 * Exercises the path from a request definition to accepted or refused answers, and the moves a
 * request may make between statuses. The form cases use the real definitions, so a change to a
 * label, limit or field order there shows up here as a changed message. The last test checks which
 * kinds each raiser is offered.
 */
import { describe, expect, it } from 'vitest';
import { kindsRaisableBy, type RequestKind, requestDefinition } from './requestKinds';
import { canMoveTo, validateRequestPayload } from './requests';

/**
 * Joins field and message into one line, so a row can list its expected problems as plain strings.
 */
const check = (kind: RequestKind, payload: Record<string, unknown>) => {
  // The `!` relies on every kind used here having a definition.
  const { problems, clean } = validateRequestPayload(requestDefinition(kind)!, payload);
  return { messages: problems.map(({ field, message }) => `${field}: ${message}`), clean };
};
/**
 * A complete leave form; rows spread it and spoil one answer, so that only that answer can be at
 * fault.
 */
const away = { startsOn: '2024-05-10', endsOn: '2024-05-12', reason: 'A wedding' };

describe('a filled-in form', () => {
  it('keeps the answers that its kind asks for, trimmed', () => {
    // The reason is 4001 characters before trimming and exactly 4000 after, so it passes only if
    // trimming comes before the length check.
    const payload = {
      transferType: 'STREAM',
      preferred: ' Natural science ',
      reason: `${'a'.repeat(4000)} `,
      effectiveFrom: '',
      priority: 'high',
    };
    // The blank optional `effectiveFrom` leaves no key, and `priority` is dropped because the form
    // has no such field.
    expect(check('STUDENT_TRANSFER', payload)).toEqual({
      messages: [],
      clean: { transferType: 'STREAM', preferred: 'Natural science', reason: 'a'.repeat(4000) },
    });
  });

  // Spaces alone and an object both count as no answer. One and the same day for start and end is
  // allowed, while an end one day earlier is reported against `endsOn`. A malformed date is
  // reported by itself, as the order is compared only when both dates were accepted.
  it.each<[RequestKind, Record<string, unknown>, string[]]>([
    [
      'STUDENT_LEAVE_OF_ABSENCE',
      {},
      [
        'startsOn: First day away is needed.',
        'endsOn: Last day away is needed.',
        'reason: Reason is needed.',
      ],
    ],
    ['STUDENT_LEAVE_OF_ABSENCE', { ...away, reason: '  ' }, ['reason: Reason is needed.']],
    ['STUDENT_LEAVE_OF_ABSENCE', { ...away, reason: { text: 'x' } }, ['reason: Reason is needed.']],
    ['STUDENT_LEAVE_OF_ABSENCE', { ...away, endsOn: '2024-05-10' }, []],
    [
      'STUDENT_LEAVE_OF_ABSENCE',
      { ...away, endsOn: '2024-05-09' },
      ['endsOn: The last day is before the first day.'],
    ],
    [
      'STUDENT_LEAVE_OF_ABSENCE',
      { ...away, startsOn: '20/05/2024' },
      ['startsOn: First day away must be a date.'],
    ],
    [
      'STUDENT_TRANSFER',
      { transferType: 'class', reason: 'a'.repeat(4001) },
      [
        'transferType: What kind of move is not one of the choices.',
        'reason: Reason is longer than 4000 characters.',
      ],
    ],
  ])('%s %#', (kind, payload, messages) => {
    expect(check(kind, payload).messages).toEqual(messages);
  });

  it('can ask for a number', () => {
    // None of the listed kinds asks for a number, so a copy of a real definition gets a numeric
    // field in place of its own.
    const definition = {
      ...requestDefinition('STAFF_PERMISSION')!,
      fields: [{ name: 'hours', label: 'Hours', type: 'number' as const, required: true }],
    };
    // The text is trimmed and stored as the number 2.5, not as a string.
    expect(validateRequestPayload(definition, { hours: ' 2.5 ' }).clean).toEqual({ hours: 2.5 });
    expect(validateRequestPayload(definition, { hours: 'two' }).problems).toEqual([
      { field: 'hours', message: 'Hours must be a number.' },
    ]);
  });
});

// A draft must be submitted before it can be approved, a status cannot move to itself, and a
// rejected request stays rejected. 'constructor' is a name that plain objects inherit, so it
// checks that such a name does not pass for a status.
it.each([
  ['DRAFT', 'APPROVED', false],
  ['SUBMITTED', 'APPROVED', true],
  ['SUBMITTED', 'SUBMITTED', false],
  ['APPROVED', 'RESOLVED', true],
  ['APPROVED', 'REJECTED', false],
  ['REJECTED', 'SUBMITTED', false],
  ['constructor', 'DRAFT', false],
])('from %s to %s: %s', (from, to, allowed) => {
  expect(canMoveTo(from, to)).toBe(allowed);
});

it('offers staff and families their own kinds', () => {
  // Fixes the order as well as the members, since the kinds come in the order of the definitions.
  expect(kindsRaisableBy('STAFF').map(({ kind }) => kind)).toEqual([
    'STAFF_RESIGNATION',
    'STAFF_COMPLAINT',
    'STAFF_PERMISSION',
    'STAFF_DOCUMENT',
  ]);
  expect(kindsRaisableBy('STUDENT_OR_FAMILY')).toHaveLength(4);
  // An unknown raiser is offered nothing, and no error is thrown.
  expect(kindsRaisableBy('ALUMNI')).toEqual([]);
});
