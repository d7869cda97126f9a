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

/** The Ethiopian calendar is seven or eight years behind: a day that is typed by it would lie that long ago. */
const YEARS_BACK = 5;

/** What is wrong with the day that is typed, if anything. */
export function wrongDay(text: string, today: string) {
  const isDay = /^\d{4}-\d\d-\d\d$/.test(text) && localDate(dayIn(text)) === text;
  if (!isDay || text > today) return 'pay.badDate';
  if (text < `${Number(today.slice(0, 4)) - YEARS_BACK}${today.slice(4)}`) return 'payment.longAgo';
}

/** What is still missing, the first thing first. */
export function lacking({ periods, paidOn, reference, slip, needsSlip }: Claim, today: string) {
  if (!periods.length) return 'pay.choosePeriod';
  const wrong = wrongDay(paidOn, today);
  if (wrong) return wrong;
  if (reference.trim().length < 2) return 'pay.badReference';
  if (needsSlip && !slip) return 'pay.noReceipt';
}
