/*
 * Draws a report card as an SVG page and returns it as a Blob, with the word COPY laid faintly
 * across it.
 */
import { html } from '@/client/html';

export interface PictureCard {
  school: string;
  title: string;
  pupil: string;
  rows: readonly (readonly [subject: string, percent: string, letter: string])[];
  average: string;
}

/** A report card as a picture of one A4 page, as families get it: marked as a copy. */
export function pictureOf({ school, title, pupil, rows, average }: PictureCard): Blob {
  // Rows are 10 units apart: the first sits at 80, the second at 90.
  const line = ([subject, percent, letter]: PictureCard['rows'][number], index: number) =>
    html`<text x="18" y="${80 + index * 10}">${subject}</text
      ><text x="150" y="${80 + index * 10}" text-anchor="end">${percent}</text
      ><text x="180" y="${80 + index * 10}">${letter}</text>`;
  // The viewBox counts in millimetres of A4, and the pixel size is four times that. The average
  // follows the rows: with 8 of them the last is at 150 and the average at 166. Up to 20 rows stay
  // inside the border, which ends at 289.
  const page = html`<svg
    xmlns="http://www.w3.org/2000/svg"
    viewBox="0 0 210 297"
    width="840"
    height="1188"
    font-family="Georgia, serif"
    font-size="5.5"
    fill="#17231d"
  >
    <rect width="210" height="297" fill="#fff" />
    <rect x="8" y="8" width="194" height="281" fill="none" stroke="#1f5a45" />
    <text x="18" y="32" font-size="12" fill="#1f5a45">${school}</text>
    <text x="18" y="44">${title}</text>
    <text x="18" y="60" font-weight="700">${pupil}</text>
    ${rows.map(line)}
    <text x="18" y="${86 + rows.length * 10}" font-weight="700">Average</text>
    <text x="150" y="${86 + rows.length * 10}" text-anchor="end" font-weight="700">${average}</text>
    <text
      x="105"
      y="170"
      font-size="60"
      font-weight="700"
      fill="#9e2a35"
      fill-opacity="0.1"
      text-anchor="middle"
      transform="rotate(-35 105 150)"
    >
      COPY
    </text>
  </svg>`;
  return new Blob([String(page)], { type: 'image/svg+xml' });
}
