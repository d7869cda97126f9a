/*
 * Shows how many AI calls failed this month, how often scanned marks were corrected, and what each
 * kind of work consumed. One reading supplies all three.
 */
import { useQuery } from '@tanstack/react-query';
import { ai } from '@/client/endpoints/ai';
import { formatNumber } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { dollars } from './dollars';
import { featureLabel } from './featureLabel';

/**
 * `correctionRatePct` is null when there is no rate to give, which differs from 0: null is shown
 * as a dash, 0 as "0%".
 */
interface AiUsage {
  failedCallsThisMonth: number;
  /** How many of the scanned marks teachers have corrected. */
  marksScan: { correctionRatePct: number | null; rows: number };
  /**
   * One entry per combination of feature, model and mode, so a feature can appear several times.
   * The row key joins all three for that reason; the feature alone could repeat.
   */
  byFeature: {
    feature: string;
    model: string;
    mode: string;
    requests: number;
    inputTokens: number;
    outputTokens: number;
    costUsd: number;
  }[];
}

/** What the month's work was, and how well it went. */
export function PlatformUsage() {
  const usage = useQuery({
    queryKey: ['platform', 'ai', 'usage'],
    queryFn: () => ai.platformUsage<AiUsage>(),
  });
  // An empty `byFeature` gets a row of its own instead of the `empty` of `Reading`, so that the
  // two figures above it stay visible in a month without work.
  return (
    <Reading of={usage}>
      {({ failedCallsThisMonth: failed, marksScan: { correctionRatePct, rows }, byFeature }) => (
        <>
          <StatRow>
            <Stat
              icon="warning"
              label="Failed calls"
              value={failed}
              tone={failed > 0 ? 'caution' : 'neutral'}
            />
            <Stat
              icon="edit"
              label="Scan corrections"
              value={correctionRatePct === null ? '—' : `${correctionRatePct}%`}
              detail={`${rows} rows`}
            />
          </StatRow>
          <Section title="By feature, this month">
            {byFeature.length === 0 && <Row title="Nothing yet this month" />}
            {byFeature.map(({ feature, model, mode, ...use }) => (
              <Row
                key={`${feature} ${model} ${mode}`}
                title={`${featureLabel(feature)} · ${mode.toLowerCase()}`}
                detail={`${use.requests} requests · ${formatNumber(use.inputTokens)} in / ${formatNumber(use.outputTokens)} out`}
                value={dollars(use.costUsd)}
              />
            ))}
          </Section>
        </>
      )}
    </Reading>
  );
}
