/*
 * Follows a text that goes on being typed while it is sent: `sent` marks the part, `edited` moves
 * or drops the mark, and `delivered` cuts out what is still marked.
 */
import { expect, test } from 'vitest';
import { delivered, edited, sent } from './draft';

test.each([
  ['nothing else was typed', [], ''],
  ['typed on', ['See you. Is', 'See you. Is it far?'], 'Is it far?'],
  ['typed in front', ['Hi! See you.'], 'Hi!'],
  ['typed in front and behind', ['Hi! See you.', 'Hi! See you. Bye'], 'Hi!  Bye'],
  ['began anew with the same letters', ['', 'S', 'See you tomorrow'], 'See you tomorrow'],
  ['corrected what was under way', ['See you!'], 'See you!'],
  ['took the end away and wrote it again', ['See you', 'See you. Bye'], 'See you. Bye'],
])('once a text is delivered, only what was sent goes: %s', (_, typed, left) => {
  // Each entry is the whole text after a change.
  const draft = typed.reduce(edited, sent({ text: 'See you.', sending: null }));
  expect(delivered(draft).text.trimEnd()).toBe(left);
});
