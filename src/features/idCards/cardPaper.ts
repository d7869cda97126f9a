import type { DrawnIdCard } from '@/client/endpoints/idCards';
import { Html, html } from '@/client/html';
import { idCardSize } from '@/schemas';
import { runsOf } from '@/ui/lists';

/** On cards of their own, front after back, or many on sheets of A4 to be cut. */
export type CardPaper = 'card' | 'sheet';

/** All sizes are in millimetres. */
export const A4 = { w: 210, h: 297 };
const GAP = 4;

const mm = (length: number) => `${Number(length.toFixed(2))}mm`;

/** How cards of an orientation stand on a sheet of A4. */
function gridOf(orientation: string) {
  const { w, h } = idCardSize(orientation);
  const [columns, rows, rowGap] = orientation === 'PORTRAIT' ? [3, 3, GAP] : [2, 5, 1.5];
  return {
    columns,
    perPage: columns * rows,
    leftOf: (column: number) => (A4.w - (columns * (w + GAP) - GAP)) / 2 + column * (w + GAP),
    topOf: (row: number) => (A4.h - (rows * (h + rowGap) - rowGap)) / 2 + row * (h + rowGap),
  };
}

/** The drawing at its size on paper. What is inside it may have a width and a height, too: those stay. */
export const sized = (svg: string, { w, h }: { w: number; h: number }) =>
  svg.replace(
    /^(<svg\b[^>]*?\s)width="[^"]+" height="[^"]+"/,
    (_, before: string) => `${before}width="${w}mm" height="${h}mm"`,
  );

/** Where a drawing names one of its parts, and where it speaks of one. */
const NAMES = /\sid=["']|\bhref=["']#|url\((?:["']|&quot;|&#39;)?#|#(?=[\w-]+[^{}<>]*\{)/g;

/**
 * The drawing with names of its own for its parts. On a page with other drawings "#photo" would be the first one's: every
 * card would show the same photograph.
 */
export const named = (svg: string, face: string) => svg.replace(NAMES, found => `${found}${face}-`);

/** The cards as pages to be printed on both sides. The first card says how all of them lie. */
export function cardsHtml(cards: readonly DrawnIdCard[], paper: CardPaper): string {
  const [first] = cards;
  if (!first) return '';
  const size = idCardSize(first.orientation);
  const page = paper === 'card' ? size : A4;
  const draw = (svg: string, face: string) => new Html(named(sized(svg, size), face));
  const drawn = cards.map(({ front, back }, place) => ({
    front: draw(front, `front${place}`),
    back: draw(back, `back${place}`),
  }));

  const sheets = () => {
    const grid = gridOf(first.orientation);
    const cell = (face: Html, column: number, row: number) =>
      html`<div style="left:${mm(grid.leftOf(column))};top:${mm(grid.topOf(row))}">${face}</div>`;
    return runsOf(drawn, grid.perPage).flatMap(run => {
      const placed = run.map((card, place) => {
        const column = place % grid.columns;
        return { card, column, row: Math.floor(place / grid.columns) };
      });
      return [
        placed.map(({ card, column, row }) => cell(card.front, column, row)),
        // Turned over, the left column lies on the right.
        placed.map(({ card, column, row }) => cell(card.back, grid.columns - 1 - column, row)),
      ];
    });
  };
  const pages = paper === 'sheet' ? sheets() : drawn.flatMap(({ front, back }) => [front, back]);

  return html`<!DOCTYPE html>
    <html>
      <head>
        <meta charset="utf-8" />
        <title>ID cards</title>
        <style>
          @page {
            size: ${mm(page.w)} ${mm(page.h)};
            margin: 0;
          }
          body {
            margin: 0;
            -webkit-print-color-adjust: exact;
            print-color-adjust: exact;
          }
          section {
            position: relative;
            width: ${mm(page.w)};
            height: ${mm(page.h)};
            overflow: hidden;
            break-after: page;
          }
          section:last-child {
            break-after: auto;
          }
          div {
            position: absolute;
            width: ${mm(size.w)};
            height: ${mm(size.h)};
            outline: 0.1mm dashed #bbb;
            outline-offset: 0.6mm;
          }
          svg {
            display: block;
          }
        </style>
      </head>
      <body>
        ${pages.map(content => html`<section>${content}</section>`)}
      </body>
    </html>`.toString();
}
