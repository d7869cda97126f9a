import { FormError } from '@/client/formError';
import { amountIn, neededFigure } from '@/ui/figure';
import type { TaxBand } from './payroll';

/** A band as somebody types it. */
export interface TypedBand {
  fromAmount: string;
  /** Empty on the top band. */
  upTo: string;
  ratePercent: string;
  deduction: string;
}

export const NEW_BAND: TypedBand = { fromAmount: '', upTo: '', ratePercent: '', deduction: '0' };

export const asTyped = ({ fromAmount, upTo, ratePercent, deduction }: TaxBand): TypedBand => ({
  fromAmount: String(fromAmount),
  upTo: String(upTo ?? ''),
  ratePercent: String(ratePercent),
  deduction: String(deduction),
});

/** The schedule that was typed; it says what is wrong before anything is replaced. */
export function scheduleFrom(typed: readonly TypedBand[], why: string) {
  const reason = why.trim();
  if (reason.length < 10) {
    throw new FormError('Say why the schedule is changing, in at least ten characters.');
  }
  const written = typed.filter(({ fromAmount, upTo, ratePercent }) =>
    (fromAmount + upTo + ratePercent).trim(),
  );
  // Without its band a salary would quietly be taxed by the one below.
  if (written.some(({ fromAmount }) => !fromAmount.trim())) {
    throw new FormError('Every band needs an amount that it begins at.');
  }
  const bands = written.map(({ fromAmount, upTo, ratePercent, deduction }, sequence) => ({
    fromAmount: amountIn(fromAmount),
    upTo: upTo.trim() ? amountIn(upTo) : null,
    // Blank is no rate, which is something else than a rate of nothing.
    ratePercent: neededFigure(ratePercent),
    deduction: amountIn(deduction),
    sequence,
  }));
  if (!bands.length) throw new FormError('A schedule needs at least one band.');
  if (bands.some(({ ratePercent }) => Number.isNaN(ratePercent))) {
    throw new FormError('Every band needs a rate.');
  }
  return { bands, reason };
}
