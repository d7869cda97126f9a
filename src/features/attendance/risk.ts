import type { AbsenteeismRisk } from '@/domain/attendance';
import type { HueName } from '@/ui/tokens';
import type { Tone } from '@/ui/tone';

/** How the danger of losing a pupil looks, as the school judges it. */
export const RISKS: Record<AbsenteeismRisk, { tone: Tone; hue: HueName }> = {
  LOW: { tone: 'positive', hue: 'green' },
  MEDIUM: { tone: 'caution', hue: 'amber' },
  HIGH: { tone: 'critical', hue: 'rose' },
};
