import { useState } from 'react';
import { sumOf } from '@/ui/money';
import { dropSecondTap } from '@/ui/tapped';
import { NO_TICKS, owedOf, selectedOf, toggled, type FeePeriod } from './period';

interface PeriodSelection {
  /** Fees and extra payments that can be paid now. */
  owed: FeePeriod[];
  /** What is ticked, the fees first. */
  selected: FeePeriod[];
  /** What it comes to, in Birr. */
  total: number;
  isTicked: (period: FeePeriod) => boolean;
  toggle: (period: FeePeriod) => void;
}

/** What somebody ticks to pay, of the periods as the school lists them; none while they are loading. */
export function usePeriodSelection(periods: readonly FeePeriod[] = []): PeriodSelection {
  const [ticks, setTicks] = useState(NO_TICKS);
  const selected = selectedOf(periods, ticks);
  return {
    owed: owedOf(periods),
    selected,
    total: sumOf(selected.map(({ remaining }) => remaining)),
    isTicked: ({ id }) => selected.some(period => period.id === id),
    toggle: period => {
      // The second of two taps on "Pay" lands on a period, which nobody means to pay.
      if (!selected.length && dropSecondTap()) return;
      setTicks(now => toggled(periods, now, period));
    },
  };
}
