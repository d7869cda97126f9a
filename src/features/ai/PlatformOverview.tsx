/*
 * Shows the month's AI spending and lets operators change the switches, the budget and the single
 * features. Everything is drawn from one cached state. `save` sends platform settings and puts the
 * answer into that cache, whereas `saveFeature` only marks the key as touched. Both go through the
 * same `inTurn`, so their requests are kept in order with one another.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { ai } from '@/client/endpoints/ai';
import { Banner } from '@/ui/Banner';
import { Reading } from '@/ui/Reading';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Stat, StatRow } from '@/ui/Stat';
import { SwitchRow } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { useTurns } from '@/ui/useTurns';
import { dollars } from './dollars';
import { featureLabel } from './featureLabel';
import { StoredFigure } from './StoredFigure';

/**
 * The part that operators can change; `save` sends a `Partial` of it, with just the field that was
 * altered.
 */
interface PlatformSettings {
  aiEnabled: boolean;
  /** Switching off also ends what waits in the queue. */
  cancelInflight: boolean;
  monthlyBudgetUsd: number;
  /** The share of the budget from which on there is an alert. */
  budgetAlertPct: number;
  budgetActionAtCap: 'STOP_NEW_JOBS' | 'QUEUE_UNTIL_NEXT_MONTH';
}

/**
 * Comes from the first reading as well as from each `save`. `budget` holds what was measured,
 * while the limits that operators set are in `platform`.
 */
interface PlatformAiState {
  budget: { spentUsd: number; budgetUsd: number; alert: boolean; requests: number };
  /** "mock" without a provider's key: the practice writer answers. */
  health: { provider: string };
  platform: PlatformSettings;
  /**
   * `model` holds an id, to be looked up in `models` for its label.
   */
  features: { feature: string; model: string; maxOutputTokens: number; enabled: boolean }[];
  models: { id: string; label: string }[];
  /** Only in the answer to a change: how much queued work it ended. */
  cancelled?: number;
}

/**
 * The values must stay equal to the union in `budgetActionAtCap`, since the chosen one is sent on
 * unchanged.
 */
const AT_CAP = [
  { value: 'STOP_NEW_JOBS', label: 'Stop new jobs' },
  { value: 'QUEUE_UNTIL_NEXT_MONTH', label: 'Hold until next month' },
] as const;

/** What the month has cost, and what may run. */
export function PlatformOverview() {
  const cache = useQueryClient();
  // Also the beginning of the keys that the schools and usage views read under, so a match by
  // prefix takes in those as well. Writing to the cache with `setQueryData` reaches this exact key
  // only.
  const queryKey = ['platform', 'ai'];
  const state = useQuery({ queryKey, queryFn: () => ai.platform<PlatformAiState>() });
  // An answer is the whole state: a late one would bring back what was changed after it.
  const inTurn = useTurns();
  const save = useChange(
    (change: Partial<PlatformSettings>) => inTurn(() => ai.savePlatform<PlatformAiState>(change)),
    {
      touches: [queryKey],
      // `{ aiEnabled: false }` gives 'aiEnabled', so just that switch is disabled while its change
      // is under way.
      about: change => Object.keys(change).join(),
      // Missing and 0 both lead to a bare "Saved"; with 3 the message adds "3 queued job(s)
      // cancelled."
      done: ({ cancelled }) => (cancelled ? ['Saved', `${cancelled} queued job(s) cancelled.`] : 'Saved'),
      failed: 'Not saved',
      onDone: stored => cache.setQueryData(queryKey, stored),
    },
  );
  // Named after the feature, so one switch waits while those of the other features can still be
  // pressed. There is no `onDone` here: the answer is not stored, and the list relies on the
  // touched key.
  const saveFeature = useChange(
    ({ feature, enabled }: { feature: string; enabled: boolean }) =>
      inTurn(() => ai.saveFeature(feature, { enabled })),
    { touches: [queryKey], about: ({ feature }) => feature, failed: 'Not saved', waits: true },
  );

  // The state is taken apart inside `Reading`, so the figures below are computed from data that
  // has arrived. A model without an entry in `models` is shown by its id, which keeps the
  // feature's row and its switch usable.
  return (
    <Reading of={state}>
      {({ budget, health, platform, features, models }) => (
        <>
          <StatRow>
            <Stat
              icon="money"
              label="Spent"
              value={dollars(budget.spentUsd)}
              detail={`of ${dollars(budget.budgetUsd)}`}
              tone={budget.alert ? 'caution' : 'neutral'}
            />
            <Stat icon="chart" label="Requests" value={budget.requests} />
          </StatRow>
          {health.provider === 'mock' && (
            <Banner
              title="Practice mode"
              detail="No provider key is set, so the built-in practice writer is used at no cost."
            />
          )}
          <Section title="Platform">
            <SwitchRow
              title="AI on for the platform"
              detail="Off stops every AI job for every school."
              value={platform.aiEnabled}
              disabled={save.isBusyWith('aiEnabled')}
              onChange={aiEnabled => save.run({ aiEnabled })}
            />
            <SwitchRow
              title="Cancel queued work when off"
              value={platform.cancelInflight}
              disabled={save.isBusyWith('cancelInflight')}
              onChange={cancelInflight => save.run({ cancelInflight })}
            />
          </Section>
          <Section title="Budget" plain>
            <StoredFigure
              label="Monthly budget (USD)"
              keyboardType="numbers-and-punctuation"
              minimum={0}
              maximum={100_000}
              value={platform.monthlyBudgetUsd}
              onSave={monthlyBudgetUsd => save.run({ monthlyBudgetUsd })}
            />
            <StoredFigure
              label="Alert at (% of budget)"
              keyboardType="numbers-and-punctuation"
              minimum={1}
              maximum={100}
              value={platform.budgetAlertPct}
              onSave={budgetAlertPct => save.run({ budgetAlertPct })}
            />
            <SelectField
              label="When the budget is reached"
              options={AT_CAP}
              value={platform.budgetActionAtCap}
              onChange={budgetActionAtCap => save.run({ budgetActionAtCap })}
            />
          </Section>
          <Section title="Features">
            {features.map(({ feature, model, maxOutputTokens, enabled }) => (
              <SwitchRow
                key={feature}
                title={featureLabel(feature)}
                detail={`${models.find(({ id }) => id === model)?.label ?? model} · ${maxOutputTokens} output tokens`}
                value={enabled}
                disabled={saveFeature.isBusyWith(feature)}
                onChange={isOn => saveFeature.run({ feature, enabled: isOn })}
              />
            ))}
          </Section>
        </>
      )}
    </Reading>
  );
}
