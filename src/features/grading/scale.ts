/*
 * Describes grading scales and carries them between two shapes: the stored one with figures, and
 * the form in which everything typed is text. formOf goes from the first to the second, or gives
 * the starting form for a new scale; bodyOf goes back and throws a FormError at the first thing
 * that is missing. Both leave what they are given unchanged.
 */
import type { Form } from '@/client/adapter';
import { FormError } from '@/client/formError';
import type { GpaMethod } from '@/domain/academic';
import { neededFigure, readFigure } from '@/ui/figure';
import { asNumber } from '@/ui/numbers';

/**
 * Figures may arrive as text, so they have to be converted before they are compared or added.
 */
type Decimal = number | string;

export interface GradeBand {
  id: string;
  minScore: Decimal;
  maxScore: Decimal;
  letter: string;
  points: Decimal;
  isPassing: boolean;
  description?: string | null;
}

/** What a mark out of 100 is called, and what it is worth. */
export interface GradingScale {
  id: string;
  name: string;
  isDefault: boolean;
  passMark: Decimal;
  gpaMethod: GpaMethod;
  includeFailedInGpa?: boolean;
  maxPoints: Decimal;
  bands: GradeBand[];
}

/**
 * Sorts a copy, as the list may be shared. The scores are compared as numbers: as text, "9" would
 * come before "50".
 */
export const highestFirst = (bands: readonly GradeBand[]) =>
  [...bands].sort((a, b) => asNumber(b.minScore) - asNumber(a.minScore));

/** A band as it is typed. */
export interface BandRow {
  /**
   * Tells the cards apart on the sheet and is never sent.
   */
  key: number;
  from: string;
  to: string;
  letter: string;
  points: string;
  isPassing: boolean;
  /**
   * Has no field on the sheet; it is carried along so that saving doesn't lose it.
   */
  description?: string;
}

export interface ScaleForm {
  /**
   * Checked by bodyOf but not part of what it returns; the sheet sends it separately.
   */
  reason: string;
  name: string;
  passMark: string;
  maxPoints: string;
  gpaMethod: GpaMethod;
  includeFailedInGpa: boolean;
  isDefault: boolean;
  bands: BandRow[];
}

export const emptyBand = (key: number): BandRow => ({
  key,
  from: '',
  to: '',
  letter: '',
  points: '',
  isPassing: true,
});

/**
 * Bands are sorted first and numbered after, so key 0 is the highest band. A scale that doesn't
 * say whether failed subjects count is taken to count them.
 */
export const formOf = (scale?: GradingScale): ScaleForm =>
  scale
    ? {
        reason: '',
        name: scale.name,
        passMark: String(scale.passMark),
        maxPoints: String(scale.maxPoints),
        gpaMethod: scale.gpaMethod,
        includeFailedInGpa: scale.includeFailedInGpa ?? true,
        isDefault: scale.isDefault,
        bands: highestFirst(scale.bands).map((band, key) => ({
          key,
          from: String(band.minScore),
          to: String(band.maxScore),
          letter: band.letter,
          points: String(band.points),
          isPassing: band.isPassing,
          description: band.description ?? undefined,
        })),
      }
    : {
        reason: '',
        name: '',
        passMark: '50',
        maxPoints: '4',
        gpaMethod: 'WEIGHTED',
        includeFailedInGpa: true,
        isDefault: false,
        bands: [emptyBand(0), emptyBand(1)],
      };

/** A band without a letter doesn't count. */
export const isGraded = ({ letter }: BandRow) => !!letter.trim();

/** What to send; says what is missing. Whether the bands fit together is for the school to judge. */
export function bodyOf(form: ScaleForm, isNew: boolean): Form<'gradingScale'> {
  const name = form.name.trim();
  // Counted after trimming, so "O" with spaces around it is still too short.
  if (name.length < 2) throw new FormError('Give the scale a name.');
  // A blank is refused here, unlike in the band ranges below, where it is read as 0.
  const passMark = neededFigure(form.passMark);
  if (Number.isNaN(passMark)) throw new FormError('Give the pass mark as a number.');
  const maxPoints = neededFigure(form.maxPoints);
  if (Number.isNaN(maxPoints)) throw new FormError('Give the points at the top as a number.');

  // A band typed as blank to "49,99" becomes 0 to 49.99. Blank points turn into NaN and are caught
  // below, because a forgotten figure should not pass for 0 points. A description that is blank
  // adds no field at all.
  const bands = form.bands.filter(isGraded).map(({ from, to, letter, points, isPassing, description }) => ({
    minScore: readFigure(from),
    maxScore: readFigure(to),
    letter: letter.trim(),
    points: neededFigure(points),
    isPassing,
    ...(description?.trim() && { description }),
  }));
  // Counted after the filter, so bands without a letter don't help to reach two.
  if (bands.length < 2) throw new FormError('A scale needs at least two bands.');
  // The sum is NaN as soon as either end is, which tests both at once.
  if (bands.some(({ minScore, maxScore }) => Number.isNaN(minScore + maxScore))) {
    throw new FormError('Every band needs a range of marks.');
  }
  // Only the first such band is named; its letter is there because the filter asked for one.
  const unclear = bands.find(({ points }) => Number.isNaN(points));
  if (unclear) throw new FormError(`Give the points of ${unclear.letter} as a number.`);
  // Last of the checks, so a problem with the scale itself is told before a missing reason.
  if (!isNew && form.reason.trim().length < 10) {
    throw new FormError('Say why the scale is changing, in a sentence. It is kept with the change.');
  }
  const { gpaMethod, includeFailedInGpa, isDefault } = form;
  return { name, isDefault, passMark, maxPoints, gpaMethod, includeFailedInGpa, bands };
}
