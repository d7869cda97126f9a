import { vitalRating, WEB_VITALS, type VitalRating, type WebVital } from '@/domain/siteVisits';
import type { Tone } from '@/ui/tone';

export interface VitalReading {
  name: string;
  /** What three visitors in four saw or better. */
  p75: number | null;
  samples: number;
}

const RATINGS: Record<VitalRating, { label: string; tone: Tone }> = {
  good: { label: 'Good', tone: 'positive' },
  'needs-work': { label: 'Needs work', tone: 'caution' },
  poor: { label: 'Poor', tone: 'critical' },
};

const isKnown = (name: string): name is WebVital => Object.hasOwn(WEB_VITALS, name);

/** A vital in words. It is rated as it was measured: only what is read is rounded. */
export function describeVital({ name, p75 }: VitalReading) {
  const label = isKnown(name) ? WEB_VITALS[name].label : name;
  if (p75 === null) return { label };
  const value =
    name === 'CLS' ? p75.toFixed(2) : p75 >= 1000 ? `${(p75 / 1000).toFixed(1)} s` : `${Math.round(p75)} ms`;
  return { label, value, rating: isKnown(name) ? RATINGS[vitalRating(name, p75)] : undefined };
}
