import type { PickedFile } from '@/client/files';
import type { FeePeriod } from '@/features/fees/periods/period';
import { localDate } from '@/device/clock';
import { dayIn } from '@/ui/calendar';

/** What a family has filled in to say that it has paid. */
export interface Claim {
  periods: readonly FeePeriod[];
  /** Typed, to be "YYYY-MM-DD". */
  paidOn: string;
  reference: string;
  slip: PickedFile | null;
  /** The bank does not confirm it by itself, or the school wants to see the slip all the same. */
  needsSlip: boolean;
}

export const SLIP_TYPES = ['image/jpeg', 'image/png', 'application/pdf'];

export const isPastDay = (text: string, today: string) =>
  /^\d{4}-\d\d-\d\d$/.test(text) && localDate(dayIn(text)) === text && text <= today;

/** What is still missing, the first thing first. */
export function lacking({ periods, paidOn, reference, slip, needsSlip }: Claim, today: string) {
  if (!periods.length) return 'pay.choosePeriod';
  if (!isPastDay(paidOn, today)) return 'pay.badDate';
  if (reference.trim().length < 2) return 'pay.badReference';
  if (needsSlip && !slip) return 'pay.noReceipt';
}
