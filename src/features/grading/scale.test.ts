/*
 * Checks how bodyOf turns a typed form into what is sent, and which message each kind of bad input
 * gets.
 */
import { expect, it } from 'vitest';
import { bodyOf, formOf, type ScaleForm } from './scale';

/**
 * The keys may all be 0, since bodyOf never reads them.
 */
const band = (letter: string, from: string, to: string, points = '0') => ({
  key: 0,
  letter,
  from,
  to,
  points,
  isPassing: true,
});
/**
 * The band without a letter stands in the middle, and the last one has a blank start, which is to
 * be read as 0.
 */
const form: ScaleForm = {
  ...formOf(),
  name: ' Ours ',
  bands: [band('P', '50', '100', '2,5'), band(' ', '7', '8'), band('F', '', '49,99')],
};

it('leaves out bands without a letter and reads decimal commas', () => {
  expect(bodyOf(form, true)).toMatchObject({
    name: 'Ours',
    passMark: 50,
    bands: [
      { letter: 'P', minScore: 50, maxScore: 100, points: 2.5 },
      { letter: 'F', minScore: 0, maxScore: 49.99, points: 0 },
    ],
  });
});

// Each case spoils one thing. Cutting the bands to two leaves only P, as the other has no letter,
// and "Too short" has nine characters where ten are needed.
it.each<[Partial<ScaleForm>, string]>([
  [{ name: 'O' }, 'Give the scale a name.'],
  [{ passMark: ' ' }, 'Give the pass mark as a number.'],
  [{ passMark: '5o' }, 'Give the pass mark as a number.'],
  [{ bands: form.bands.slice(0, 2) }, 'A scale needs at least two bands.'],
  [{ bands: [...form.bands, band('G', '1-2', '3')] }, 'Every band needs a range of marks.'],
  [{ bands: [...form.bands, band('A', '90', '100', '')] }, 'Give the points of A as a number.'],
  [{ reason: 'Too short' }, 'Say why the scale is changing, in a sentence. It is kept with the change.'],
])('refuses %j', (change, message) => {
  // Passing false turns on the check of the reason. It comes last in bodyOf, so the other cases
  // reach their own message although their reason is empty.
  expect(() => bodyOf({ ...form, ...change }, false)).toThrow(message);
});
