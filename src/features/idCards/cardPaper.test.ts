/*
 * Checks the HTML that `cardsHtml` lays out for a sheet or a card printer, and how `sized` sets a
 * drawing's size. `pagesOf` turns the HTML into short strings of face and position, so that the
 * expectations read like a plan of each page.
 */
import { expect, it } from 'vitest';
import { cardsHtml, sized } from './cardPaper';

/**
 * F and B with a number tell fronts from backs. Numbering restarts with each call, and `pagesOf`
 * looks for exactly this viewBox.
 */
const cards = (count: number, orientation: 'PORTRAIT' | 'LANDSCAPE') =>
  Array.from({ length: count }, (_, index) => ({
    name: `Pupil ${index + 1}`,
    orientation,
    front: `<svg viewBox="0 0 9 5">F${index + 1}</svg>`,
    back: `<svg viewBox="0 0 9 5">B${index + 1}</svg>`,
  }));

/** What stands on each page, and where: "F1@17.4,10.5". */
const pagesOf = (html: string) =>
  html
    .split('<section>')
    .slice(1)
    .map(page =>
      [...page.matchAll(/(?:left:([\d.]+)mm;top:([\d.]+)mm">)?<svg viewBox="0 0 9 5">(\w+)</g)].map(
        ([, left, top, face]) => (left ? `${face}@${left},${top}` : face),
      ),
    );

it('puts each back behind its front, also on a sheet that is not full', () => {
  // Eleven cards make a full sheet of ten and a sheet of one, each followed by its backs. Columns
  // are swapped on the back: F1 lies at 17.4 and B1 at 107, at the same height, so they meet when
  // the sheet is turned over. The lone B11 must move across as well.
  const pages = pagesOf(cardsHtml(cards(11, 'LANDSCAPE'), 'sheet'));
  expect(pages.map(page => page.length)).toEqual([10, 10, 1, 1]);
  expect(pages[0].slice(0, 3)).toEqual(['F1@17.4,10.5', 'F2@107,10.5', 'F3@17.4,66']);
  expect(pages[1].slice(0, 3)).toEqual(['B1@107,10.5', 'B2@17.4,10.5', 'B3@107,66']);
  expect(pages.slice(2)).toEqual([['F11@17.4,10.5'], ['B11@107,10.5']]);
});

it('lays all cards as the first one lies', () => {
  const mixed = [...cards(2, 'PORTRAIT'), ...cards(1, 'LANDSCAPE')];
  // The landscape card, also numbered 1, takes the third portrait place at 136. With three columns
  // the middle one keeps its place at 78 and the outer two swap.
  const [fronts, backs] = pagesOf(cardsHtml(mixed, 'sheet'));
  expect(fronts).toEqual(['F1@20,16.1', 'F2@78,16.1', 'F1@136,16.1']);
  expect(backs).toEqual(['B1@136,16.1', 'B2@78,16.1', 'B1@20,16.1']);
});

it('gives a card printer one side after the other', () => {
  const html = cardsHtml(cards(2, 'LANDSCAPE'), 'card');
  // Faces carry no position in this mode, so `pagesOf` returns their names alone.
  expect(pagesOf(html)).toEqual([['F1'], ['B1'], ['F2'], ['B2']]);
  expect(html).toContain('size: 85.6mm 54mm');
  expect(cardsHtml([], 'card')).toBe('');
});

it('shows each child its own photograph, however the drawings name their parts', () => {
  // Refers to the two ids in several notations: plain, quoted and escaped. The colour #abc looks
  // like a reference but must stay as it is.
  const drawing = (photo: string) =>
    `<svg fill="#abc"><style>#photo, .a { fill: url("#ink") } b { fill: #abc }</style><image id="photo" href="${photo}"/><g id='ink'/><use xlink:href="#photo"/><path style="fill:url(&quot;#ink&quot;)" mask="url(#photo)"/></svg>`;
  const html = cardsHtml(
    ['Abel', 'Sara'].map(name => ({
      ...{ name, orientation: 'LANDSCAPE' as const },
      ...{ front: drawing(`${name}.jpg`), back: drawing(`${name}-back.jpg`) },
    })),
    'sheet',
  );
  const faces = html.split('<svg ').slice(1);
  const names = faces.map(face => [...face.matchAll(/ id=["'](.+?)["']/g)].map(([, name]) => name));
  // Four faces with two ids each have to give eight different names.
  expect(new Set(names.flat()).size).toBe(8);
  faces.forEach((face, place) => {
    const [photo, ink] = names[place];
    const spokenOf = [...face.matchAll(/#([\w-]+)/g)].map(([, name]) => name);
    // References must follow their own face's new ids, in the order they are written.
    expect(spokenOf).toEqual(['abc', photo, ink, 'abc', photo, ink, photo]);
  });
});

it.each([
  [
    '<svg stroke-width="1" width="856" height="540"><rect width="9" height="5"/></svg>',
    '<svg stroke-width="1" width="85.6mm" height="54mm"><rect width="9" height="5"/></svg>',
  ],
  ['<svg viewBox="0 0 9 5"><rect width="9" height="5"/></svg>'],
  ['<?xml version="1.0"?><svg width="9" height="5"/>'],
  ['<svg height="5" width="9"/>'],
])('changes the size of the drawing alone: %s', (svg, expected = svg) => {
  // A row without a second entry expects the drawing back unchanged.
  expect(sized(svg, { w: 85.6, h: 54 })).toBe(expected);
});
