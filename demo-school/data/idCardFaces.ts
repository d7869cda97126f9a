/*
 * Turns a card design and the words about one holder into two SVG pictures, front and back. Places
 * and sizes are in millimetres, while font sizes arrive in points. drawFaces settles the colours
 * and words once for its inner functions: side paints the layers, draw picks a way for each
 * visible element, and the others write the markup. Text widths are estimated from the number of
 * characters, since nothing here measures real letters, so wrapping and shrinking are approximate.
 */
import { createHash } from 'node:crypto';
import { idCardSize, type IdCardDesign, type IdCardElement } from '@/schemas';
import { crest, escaped } from './printedCard';

/** What a card says about its holder and the school, by the names of the data fields. */
export type CardWords = Partial<Record<NonNullable<IdCardElement['field']>, string | null>>;

export interface CardHolder {
  words: CardWords;
  /** The hue that tells one sample photograph from another; none without a photograph. */
  photoHue: number | null;
  /** What the square code says. */
  code: string;
}

const FONTS: Record<IdCardDesign['font'], string> = {
  sans: 'Arial, Noto Sans, Noto Sans Ethiopic, sans-serif',
  serif: 'Georgia, Noto Serif, Noto Serif Ethiopic, serif',
  rounded: 'Nunito, Verdana, Noto Sans Ethiopic, sans-serif',
};

/**
 * The card's SVG counts in millimetres, so 10 pt becomes about 3.53.
 */
const MM_PER_POINT = 25.4 / 72;

/** Roughly how many times its size a text is wide. The letters of Ge'ez need more room than others. */
const widthOf = (text: string, isBold: boolean) =>
  text.length * (isBold ? 0.58 : 0.52) + text.replace(/\P{Script=Ethiopic}/gu, '').length * 0.2;

/** The words in at most so many lines that are as even as they can be. */
function broken(text: string, lines: number): string[] {
  const words = text.split(/\s+/);
  // An even share plus 4 characters of slack, so that words need not fit exactly: 30 characters in
  // 2 lines allow 19.
  const longest = Math.ceil(text.length / lines) + 4;
  const broken = [''];
  for (const word of words) {
    const line = `${broken.at(-1)} ${word}`.trim();
    // The last line takes all that is left, however long; drawFaces then shrinks the letters.
    if (line.length <= longest || broken.length === lines) broken[broken.length - 1] = line;
    else broken.push(word);
  }
  return broken;
}

/** A pattern that looks like a square code and differs from card to card; no reader can read it. */
function squareCode(code: string): string {
  // A hash gives the same code the same pattern at every drawing; its 64 bytes hold 512 bits,
  // enough for 21 × 21 = 441 cells.
  const bits = [...createHash('sha512').update(code).digest()].flatMap(byte =>
    Array.from({ length: 8 }, (_, bit) => (byte >> bit) & 1),
  );
  const corner = (x: number, y: number) =>
    `<path fill="none" stroke="#111" d="M${x + 0.5} ${y + 0.5}h6v6h-6z"/><path d="M${x + 2} ${y + 2}h3v3h-3z"/>`;
  const dots = bits.slice(0, 441).flatMap((bit, place) => {
    const [x, y] = [place % 21, Math.floor(place / 21)];
    // Leaves out 8 by 8 cells in three corners: 7 for the mark and one as a gap, so column 13
    // stays empty beside the mark at 14.
    const isCorner = (x < 8 || x > 12) && (y < 8 || (y > 12 && x < 8));
    return bit && !isCorner ? `M${x} ${y}h1v1h-1z` : [];
  });
  return `<svg viewBox="-1 -1 23 23"><path fill="#fff" d="M-1-1h23v23H-1z"/><g fill="#111"><path d="${dots.join('')}"/>${corner(0, 0)}${corner(14, 0)}${corner(0, 14)}</g></svg>`;
}

const portrait = (hue: number) =>
  `<svg viewBox="0 0 40 50" preserveAspectRatio="xMidYMid slice"><path fill="hsl(${hue} 45% 82%)" d="M0 0h40v50H0z"/><path fill="hsl(${hue} 40% 38%)" d="M4 50c0-11 7-16 16-16s16 5 16 16z"/><path fill="#8a5a3b" d="M16 28h8v8c-2 3-6 3-8 0z"/><ellipse cx="20" cy="21" rx="8.5" ry="10.5" fill="#9c6846"/><path fill="#231815" d="M11 21c-1-9 3-13 9-13s10 4 9 13c-1-5-3-7-9-7s-8 2-9 7z"/></svg>`;

const NO_PHOTO =
  '<svg viewBox="0 0 40 50"><path fill="#e4e7ec" d="M0 0h40v50H0z"/><path fill="#b3bac5" d="M6 50c0-9 6-14 14-14s14 5 14 14z"/><circle cx="20" cy="23" r="8" fill="#b3bac5"/></svg>';

/** Both sides of a card as SVG. The text of an unknown field stays empty, and so does the line. */
export function drawFaces(
  design: IdCardDesign,
  { words, photoHue, code }: CardHolder,
  addressOf: (pictureId: string) => string,
) {
  const { w, h } = idCardSize(design.orientation);
  const { colors, texts, watermark } = design;
  const colour = (name: string) =>
    ({ ...colors, muted: '#667085', white: '#ffffff' })[name as keyof typeof colors] ?? name;
  // Texts of the design come last and win over the holder's words for the same field.
  const says: CardWords = { ...words, ...texts };

  const placed = ({ x, y, w: width, h: height }: IdCardElement, picture: string) =>
    picture.replace(/^<svg/, `<svg x="${x}" y="${y}" width="${width}" height="${height}"`);

  const line = (element: IdCardElement) => {
    const { x, y, w: width, h: height, align, label, uppercase, lines, weight } = element;
    const value = element.field ? says[element.field] : element.text;
    if (!value) return '';
    const shown = uppercase ? value.toUpperCase() : value;
    const before = label ? `${label}: ` : '';
    const isBold = weight === 'bold';
    // How many rows the text would need at full size: 30 regular Latin letters at 10 pt take about
    // 55 mm, so a box of 40 mm needs 2.
    const needed = Math.ceil((widthOf(before + shown, isBold) * element.size * MM_PER_POINT) / width);
    const rows = broken(before + shown, Math.min(lines, needed));
    const widest = Math.max(...rows.map(row => widthOf(row, isBold)));
    // Shrinks all rows alike when the widest is still too wide, and never enlarges: 30 letters
    // kept on one row of 40 mm drop from 3.53 to about 2.56.
    const size = Math.min(element.size * MM_PER_POINT, width / widest);
    const [anchor, left] = {
      left: ['start', x] as const,
      center: ['middle', x + width / 2] as const,
      right: ['end', x + width] as const,
    }[align];
    // The y of SVG text is its baseline, so 0.35 of the size moves the rows down to the visual
    // middle. Two rows of size 3 in a box from 10 to 20 stand at 14.25 and 17.85.
    const top = y + height / 2 - ((rows.length - 1) * size * 1.2) / 2 + size * 0.35;
    const spans = rows.map((row, place) => {
      // The label gets its own colour only when the first row holds it whole; if it was broken,
      // the row is plain.
      const named =
        !place && before && row.startsWith(before)
          ? `<tspan fill="${colour(element.labelColor ?? 'muted')}" font-weight="400">${escaped(before)}</tspan>${escaped(row.slice(before.length))}`
          : escaped(row);
      return `<tspan x="${left}" y="${(top + place * size * 1.2).toFixed(2)}">${named}</tspan>`;
    });
    return `<text font-size="${size.toFixed(2)}" font-weight="${weight === 'bold' ? 700 : 400}" text-anchor="${anchor}" fill="${colour(element.color)}">${spans.join('')}</text>`;
  };

  const shape = ({ x, y, w: width, h: height, fill, stroke, ...look }: IdCardElement) => {
    const paint = `fill="${fill ? colour(fill) : 'none'}"${stroke ? ` stroke="${colour(stroke)}" stroke-width="${look.strokeWidth}"` : ''}`;
    return look.shape === 'ellipse'
      ? `<ellipse cx="${x + width / 2}" cy="${y + height / 2}" rx="${width / 2}" ry="${height / 2}" ${paint}/>`
      : `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${look.radius}" ${paint}/>`;
  };
  const logo = `<svg viewBox="0 0 84 84">${crest(colors.primary, colors.accent)}</svg>`;

  const draw = (element: IdCardElement): string => {
    switch (element.kind) {
      case 'photo':
        // The frame comes after the picture and loses its fill, which would otherwise cover the
        // face.
        return (
          placed(element, photoHue === null ? NO_PHOTO : portrait(photoHue)) +
          shape({ ...element, fill: undefined })
        );
      case 'logo':
        return `<circle cx="${element.x + element.w / 2}" cy="${element.y + element.h / 2}" r="${element.w / 2}" fill="#fff"/>${placed({ ...element, x: element.x + element.w * 0.14, y: element.y + element.h * 0.14, w: element.w * 0.72, h: element.h * 0.72 }, logo)}`;
      case 'qr':
        return placed(element, squareCode(code));
      case 'signature':
        // Three arcs of a quarter width each; t mirrors the bend before it, so the line swings up,
        // down and up within the box.
        return `<path d="M${element.x} ${element.y + element.h / 2}q${element.w / 6} ${-element.h} ${element.w / 4} 0t${element.w / 4} 0 ${element.w / 4} 0" fill="none" stroke="#2b4c9b" stroke-width=".4"/>`;
      case 'shape':
        return shape(element);
      default:
        return line(element);
    }
  };
  const artwork = (pictureId: string | null) =>
    pictureId
      ? `<image href="${escaped(addressOf(pictureId))}" width="${w}" height="${h}" preserveAspectRatio="xMidYMid slice"/>`
      : '';
  // Later parts cover earlier ones: paper, artwork, watermark, then the elements in their listed
  // order.
  const side = ({ elements, backgroundFileId }: IdCardDesign['front']) =>
    `<svg xmlns="http://www.w3.org/2000/svg" width="${w}mm" height="${h}mm" viewBox="0 0 ${w} ${h}" font-family="${FONTS[design.font]}"><path fill="${colors.paper}" d="M0 0h${w}v${h}H0z"/>${artwork(backgroundFileId)}${watermark.show ? `<g opacity="${watermark.opacity}">${logo.replace('<svg', `<svg x="${w * 0.42}" y="${h * 0.18}" width="${h * 0.7}" height="${h * 0.7}"`)}</g>` : ''}${elements
      .filter(({ hidden }) => !hidden)
      .map(element =>
        element.opacity < 1 ? `<g opacity="${element.opacity}">${draw(element)}</g>` : draw(element),
      )
      .join('')}</svg>`;
  return { front: side(design.front), back: side(design.back) };
}
