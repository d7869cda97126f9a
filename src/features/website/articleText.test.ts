/*
 * Pins down what withText does to the first block of text: new words replace it, no words remove
 * it, and without such a block new words go on top.
 */
import { expect, it } from 'vitest';
import type { PageBlock } from '@/client/endpoints/cms';
import { withText } from './articleText';

const news: PageBlock = { type: 'news', limit: 3 };
/**
 * Without a heading the key is left out altogether, as spreading undefined adds nothing.
 */
const text = (body: string, heading?: string): PageBlock => ({
  type: 'text',
  body,
  ...(heading && { heading }),
});

it.each([
  [
    'keeps place and heading',
    [news, text('old', 'H'), text('second')],
    'new',
    [news, text('new', 'H'), text('second')],
  ],
  ['leaves the first text out', [news, text('old'), text('second')], '', [news, text('second')]],
  ['puts the first text on top', [news], 'new', [text('new'), news]],
  ['has nothing to write', [news], '', [news]],
])('%s', (_, stored, typed, expected) => expect(withText(stored, typed)).toEqual(expected));
