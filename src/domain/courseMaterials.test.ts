/*
 * Checks how course materials are shown: their format, the player address for a video link, the
 * size text and the chapter title. Format and player are tied together, since a LINK counts as a
 * video only when `videoEmbedUrl` finds a player for it.
 */
import { expect, it } from 'vitest';
import {
  chapterTitle,
  formatFileSize,
  MATERIAL_FILE_TYPES,
  materialFormat,
  videoEmbedUrl,
} from './courseMaterials';

const file = (mimeType?: string, name?: string) => ({ kind: 'FILE', file: { mimeType, name } });

// The media type is tried before the file name, so a PNG called board.pdf is an image. The text
// pattern is anchored, so "text/plain; charset=utf-8" misses it and the .csv ending decides.
it.each([
  [{ kind: 'TEXT' }, 'note'],
  [{ kind: 'VIDEO', url: 'https://school.example/film' }, 'video'],
  [{ kind: 'LINK', url: 'https://www.youtube.com/watch?v=abcdefghijk' }, 'video'],
  [{ kind: 'LINK', url: 'https://www.youtube.com/@channel' }, 'link'],
  [{ kind: 'LINK' }, 'link'],
  [{ kind: 'FILE' }, 'file'],
  [file(MATERIAL_FILE_TYPES[2]), 'slides'],
  [file(MATERIAL_FILE_TYPES[4]), 'document'],
  [file(MATERIAL_FILE_TYPES[5]), 'sheet'],
  [file('image/png', 'board.pdf'), 'image'],
  [file(undefined, 'Notes.ODT'), 'document'],
  [file('text/plain; charset=utf-8', 'marks.csv'), 'sheet'],
  [file('application/zip', 'all.zip'), 'file'],
])('%j is shown as %s', (material, format) => {
  expect(materialFormat(material)).toBe(format);
});

const player = (rest: string) => `https://www.youtube-nocookie.com/embed/${rest}`;
it.each([
  [' https://youtu.be/abcdef?t=1m30s ', player('abcdef?start=90')],
  ['https://youtu.be/abcdef?t=1h', player('abcdef?start=3600')],
  ['https://youtu.be/abcdef?t=0&start=30', player('abcdef')],
  ['https://youtu.be/abcdef?t=&start=30', player('abcdef')],
  ['https://youtu.be/abcdef?t=90&start=30', player('abcdef?start=90')],
  ['https://youtu.be/abcdef?start=30&t=abc', player('abcdef')],
  ['https://youtu.be/abcde', null],
  [`https://youtu.be/${'a'.repeat(21)}`, null],
  ['HTTP://M.YouTube.com/watch?v=first11&v=second22#t=5', player('second22')],
  ['https://music.youtube.com/watch?v=abc%2Ddef&x=%', player('abc-def')],
  ['https://www.youtube.com/shorts/abcdef', player('abcdef')],
  ['https://www.youtube.com/watch?v=abc"onload', null],
  ['https://www.m.youtube.com/watch?v=abcdef', null],
  ['https://youtube.com:8080/watch?v=abcdef', null],
  ['https://youtube.com.evil.example/watch?v=abcdef', null],
  ['https://vimeo.com/channels/staffpicks/12345678?t=9', 'https://player.vimeo.com/video/12345678'],
  ['https://vimeo.com/1234', null],
  ['ftp://youtu.be/abcdef', null],
  ['youtu.be/abcdef', null],
])('%s plays at %s', (link, embedded) => {
  expect(videoEmbedUrl(link)).toBe(embedded);
});

// The unit is chosen before rounding, so one byte short of a megabyte reads 1024 KB. The decimal
// goes at exactly 10 MB: a byte less still gives 10.0.
it.each([
  [0, ''],
  [-5, ''],
  [NaN, ''],
  [Infinity, ''],
  [1, '1 KB'],
  [1536, '2 KB'],
  [1048575, '1024 KB'],
  [1048576, '1.0 MB'],
  [1048576 * 1.25, '1.3 MB'],
  [10485759, '10.0 MB'],
  [10485760, '10 MB'],
  [1048576 * 15.5, '16 MB'],
])('%d bytes are %j', (bytes, text) => {
  expect(formatFileSize(bytes)).toBe(text);
});

// A number goes only with a mark behind it, at most three digits and no digit after the mark. If
// nothing would be left, the title comes back as typed, trailing space included.
it.each([
  ['Chapter 3. Fractions', 'Fractions'],
  ['unit 12 - Cells', 'Cells'],
  ['3) Motion', 'Motion'],
  ['3.Motion', 'Motion'],
  ['ምዕራፍ 2: ክፍልፋዮች', 'ክፍልፋዮች'],
  ['3.5 Ratios', '3.5 Ratios'],
  ['Chapter 3 Fractions', 'Chapter 3 Fractions'],
  ['Chapter 1234. Review', 'Chapter 1234. Review'],
  ['Chapter 3. ', 'Chapter 3. '],
  ['  Intro ', 'Intro'],
])('chapter %j is titled %j', (typed, title) => {
  expect(chapterTitle(typed)).toBe(title);
});
