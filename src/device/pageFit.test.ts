/*
 * Checks that `fittedTo` rewrites only the first viewport tag it recognises, and gives back
 * unchanged a page that has none.
 */
import { expect, test } from 'vitest';
import { fittedTo } from './pageFit';

/**
 * 380 / 820 is 0.46341…, which `toFixed(3)` makes 0.463.
 */
const FITTED = '<meta name="viewport" content="width=820, initial-scale=0.463">';

test.each([
  [
    'the first tag only',
    '<meta name="viewport" content="a"><meta name="viewport">',
    `${FITTED}<meta name="viewport">`,
  ],
  ['no tag', '<p>Card</p>', '<p>Card</p>'],
  ['another attribute first', '<meta content="a" name="viewport">', '<meta content="a" name="viewport">'],
  ['single quotes', "<meta name='viewport'>", "<meta name='viewport'>"],
])('a page is made to fit by its viewport tag: %s', (_, html, shown) => {
  expect(fittedTo(380, html)).toBe(shown);
});
