/*
 * Checks that `writtenIn` passes over values that are no texts and names each language once.
 */
import { expect, it } from 'vitest';
import { writtenIn } from './languages';

it('names the languages of a block, whatever else is stored there', () => {
  // The codes come in the order of finding: `om` is in the first block, while `en` is blank there
  // and counts only from the second.
  expect(writtenIn('Vorl', null, true, { om: 'Salaam', en: ' ' }, { en: 'Hello', om: 'Akkam' })).toBe(
    'OM EN',
  );
  expect(writtenIn({}, null)).toBe('');
});
