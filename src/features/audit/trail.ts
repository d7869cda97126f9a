import { daysAfter } from '@/device/clock';
import type { Tone } from '@/ui/tone';

/** What the trail is narrowed to. An empty text, or a date that was taken away, narrows nothing. */
export interface TrailFilters {
  actorId: string;
  module: string;
  action: string;
  outcome: string;
  from: string;
  to: string;
  /** Only events that changed a field. */
  changedOnly: boolean;
}

const DAYS = 30;

export const usualFilters = (today: string): TrailFilters => ({
  ...{ actorId: '', module: '', action: '', outcome: '', changedOnly: false },
  from: daysAfter(today, -DAYS),
  to: today,
});

/** What the school is asked with: only what is set. */
export const asked = ({ changedOnly, ...texts }: TrailFilters & { search: string }): Record<string, string> =>
  Object.fromEntries(
    Object.entries({ ...texts, changedOnly: changedOnly ? 'true' : '' }).filter(([, value]) => value),
  );

/** How many filters are set, besides the dates. */
export const countOf = ({ actorId, module, action, outcome, changedOnly }: TrailFilters) =>
  [actorId, module, action, outcome, changedOnly].filter(Boolean).length;

export const OUTCOMES = [
  { value: '', label: 'Any outcome' },
  { value: 'SUCCESS', label: 'Succeeded' },
  { value: 'DENIED', label: 'Refused' },
  { value: 'FAILURE', label: 'Failed' },
];

export const OUTCOME_TONES: Partial<Record<string, Tone>> = { DENIED: 'caution', FAILURE: 'critical' };
