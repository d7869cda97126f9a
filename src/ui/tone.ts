/*
 * Maps the meaning of a status to colours, by name.
 */
import type { HueName, Palette } from '@/ui/tokens';

/** What a status means to the reader. */
export type Tone = 'neutral' | 'positive' | 'caution' | 'critical' | 'accent';

/**
 * Grounds and foregrounds are keys of a `Palette`, so one table serves light and dark; `satisfies`
 * rejects a missing tone or an unknown colour.
 */
export const TONES = {
  neutral: { ground: 'surfaceMuted', foreground: 'secondaryLabel', hue: 'slate' },
  positive: { ground: 'positiveSoft', foreground: 'positive', hue: 'green' },
  caution: { ground: 'cautionSoft', foreground: 'caution', hue: 'orange' },
  critical: { ground: 'criticalSoft', foreground: 'critical', hue: 'rose' },
  accent: { ground: 'accentSoft', foreground: 'accent', hue: 'blue' },
} as const satisfies Record<Tone, { ground: keyof Palette; foreground: keyof Palette; hue: HueName }>;
