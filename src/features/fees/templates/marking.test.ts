/*
 * Checks how a message is cut into pieces and how marks on those pieces grow, displace each other
 * and turn into text. The later tests share one message and its pieces, and find places by word
 * instead of by number.
 */
import { expect, test } from 'vitest';
import { fieldAt, markedAt, markedText, piecesOf, spansOf, type SmsMarks } from './marking';

// The rows cover the joins: a dot or comma between digits stays inside an amount, while the full
// stop after it, a slash and each emoji code point stand alone.
test.each([
  ['paid ETB1,250.00.', ['paid', ' ', 'ETB1,250.00', '.']],
  ['03/11/2026 14:24:34', ['03', '/', '11', '/', '2026', ' ', '14:24:34']],
  ['A/c ****4170\n', ['A', '/', 'c', ' ', '****', '4170', '\n']],
  ['a..b', ['a', '.', '.', 'b']],
  ['ብር 1,250 ተቀብለዋል።', ['ብር', ' ', '1,250', ' ', 'ተቀብለዋል', '።']],
  ['👍🏽 ok', ['👍', '🏽', ' ', 'ok']],
  ['', []],
])('%j is cut into words that can be tapped', (message, texts) => {
  const pieces = piecesOf(message);
  expect(pieces.map(({ text }) => text)).toEqual(texts);
  // Slicing by `start` and `end` must give the same texts, which catches places counted in
  // characters: an emoji takes two units.
  expect(pieces.map(({ start, end }) => message.slice(start, end))).toEqual(texts);
});

const MESSAGE = 'Dear Selam, ETB 500 from Abel Kebede ref FT1';
const pieces = piecesOf(MESSAGE);
const placeOf = (word: string) => pieces.findIndex(({ text }) => text === word);
/**
 * Plays the two taps of a mark: the first sets it, the second extends it. "Abel" and "Kebede" are
 * pieces 11 and 13.
 */
const payer = (from: string, to: string, marks: SmsMarks = {}) =>
  markedAt(markedAt(marks, 'payerName', placeOf(from), false), 'payerName', placeOf(to), true);

test('a mark stretches from its first word to the other, in either direction, spaces included', () => {
  expect(markedText(MESSAGE, pieces, payer('Abel', 'Kebede'), 'payerName')).toBe('Abel Kebede');
  expect(markedText(MESSAGE, pieces, payer('Kebede', 'Abel'), 'payerName')).toBe('Abel Kebede');
  // Starts at place 0, which a truth test on `from` would mistake for no mark.
  const fromTheStart = markedAt({ payerName: { from: 0, to: 0 } }, 'payerName', 2, true);
  expect(markedText(MESSAGE, pieces, fromTheStart, 'payerName')).toBe('Dear Selam');
});

test('the newer mark wins, and what it overlaps is unmarked as a whole', () => {
  const before = payer('Abel', 'Kebede', markedAt({}, 'amount', placeOf('500'), false));
  // Overlaps the payer's range 11 to 13 at its last piece alone, yet "Abel" loses its mark too.
  const after = markedAt(before, 'reference', placeOf('Kebede'), false);
  expect(Object.keys(after)).toEqual(['amount', 'reference']);
  expect(fieldAt(after, placeOf('Abel'))).toBeUndefined();
  // The marks passed in must stay as they were.
  expect(Object.keys(before)).toEqual(['amount', 'payerName']);
});

test('a mark past the end of the message has no place in it', () => {
  expect(spansOf(pieces, { amount: { from: 3, to: 99 }, reference: { from: 0, to: 0 } })).toEqual({
    reference: { start: 0, end: 4 },
  });
});
