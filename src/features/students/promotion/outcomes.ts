/*
 * Turns outcomes into words, tones and groups for the promotion sheets. Verdicts sorts pupils with
 * GROUPS and labels them with verdictPill, while DecideSheet offers OUTCOME_OPTIONS.
 */
import type { PromotionOutcome } from '@/domain/academic';
import type { PromotionVerdict } from '@/domain/promotion';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

/**
 * Partial makes a lookup possibly undefined, which forces verdictPill to provide for an outcome
 * that is not listed.
 */
const OUTCOMES: Partial<Record<string, { label: string; tone: Tone }>> = {
  PROMOTED: { label: 'Goes up', tone: 'positive' },
  GRADUATED: { label: 'Graduates', tone: 'accent' },
  RETAINED: { label: 'Stays', tone: 'caution' },
};

export const OUTCOME_OPTIONS: readonly { value: PromotionOutcome; label: string }[] = [
  { value: 'PROMOTED', label: 'Goes up' },
  { value: 'RETAINED', label: 'Stays' },
  { value: 'GRADUATED', label: 'Graduates' },
];

/** The words and the tone of a verdict, for a `Pill`. */
export function verdictPill({ outcome, overriddenTo }: PromotionVerdict): { label: string; tone: Tone } {
  const { label, tone } = OUTCOMES[outcome] ?? { label: humanise(outcome), tone: 'neutral' };
  // An overruled verdict takes the accent tone whatever its outcome, but its words still come from
  // outcome: RETAINED gives "Overruled: Stays".
  return overriddenTo ? { label: `Overruled: ${label}`, tone: 'accent' } : { label, tone };
}

/** Whoever needs a second look comes first. */
export const GROUPS: readonly {
  title: string;
  footer?: string;
  /**
   * The three tests must stay exclusive and complete, so that each pupil appears exactly once.
   * Undecidable is settled first in effect: such a pupil belongs to the second group even if the
   * outcome says RETAINED.
   */
  holds: (verdict: PromotionVerdict) => boolean;
}[] = [
  {
    title: 'Staying in this year',
    holds: ({ outcome, undecidable }) => outcome === 'RETAINED' && !undecidable,
  },
  {
    title: 'Cannot be decided yet',
    footer: 'Not failing — not marked, or results not published. Nothing is written against them.',
    holds: ({ undecidable }) => undecidable,
  },
  {
    title: 'Going up',
    // Takes any decided outcome but RETAINED, so graduates are listed here too.
    holds: ({ outcome, undecidable }) => outcome !== 'RETAINED' && !undecidable,
  },
];
