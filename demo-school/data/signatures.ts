/*
 * Draws the signatures of the school's offices as small SVG images, stores them among the school's
 * files and returns records that point to them.
 */
import type { School } from '../area';
import { accountNamed } from './accounts';
import { filesOf } from './files';
import { idOf } from './ids';

/**
 * The path data goes into the markup unescaped, so it must hold no quotes or angle brackets. Its
 * coordinates have to fit the 240 by 80 view box.
 */
const stroke = (way: string) =>
  new Blob(
    [
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 80"><path fill="none" stroke="#1d3a8a" stroke-width="3" stroke-linecap="round" d="${way}"/></svg>`,
    ],
    { type: 'image/svg+xml' },
  );

/** Who signs for an office. */
export interface OfficeSignature {
  id: string;
  role: string;
  holderName: string;
  holderTitle?: string | null;
  isActive: boolean;
  /** How it looks, as a stored file. */
  fileId: string | null;
}

/** Who signs the school's papers. The deputy has not brought a signature yet. */
const OFFICES = [
  [
    'PRINCIPAL',
    'principal',
    'M14 58C40 4 58 6 46 60c20-46 34-40 30-8 12-24 24-18 24 2 14-26 30-12 34 0 22-8 50-26 92-30',
  ],
  [
    'REGISTRAR',
    'registrar',
    'M20 20c30-14 50 4 14 26 26 4 30 20 54 18 8-30 24-30 18 0 20-40 34-20 30-4 30 2 50-14 84-20',
  ],
  ['VICE_PRINCIPAL', 'vice.principal', null],
] as const;

/**
 * The holder's name is read from the account when the list is made. An office without a drawing
 * stores no file: null stops the && early and becomes the fileId, though the office still counts
 * as active.
 */
export const makeSignatures = (school: School): OfficeSignature[] => {
  const files = filesOf(school);
  return OFFICES.map(([role, name, way]) => ({
    id: idOf('signature', role),
    role,
    holderName: accountNamed(school.records, name).displayName,
    holderTitle: null,
    fileId: way && files.keep(`${name}.svg`, stroke(way), { purpose: 'SIGNATURE' }).id,
    isActive: true,
  }));
};
