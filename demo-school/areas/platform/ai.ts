import { fields, find, type Area } from '../../area';
import { aiSettingsOf } from '../../data/ai';
import { platformSchoolsOf } from '../../data/platformSchools';

/** The helpers as the service's operators run them for every school. */
const ai: Area = school => {
  const { get, patch } = school;
  const sees = { can: 'platform:view' } as const;
  const manages = { can: ['platform:manage', 'FULL'] } as const;
  let platform = {
    aiEnabled: true,
    cancelInflight: true,
    monthlyBudgetUsd: 120,
    budgetAlertPct: 80,
    budgetActionAtCap: 'QUEUE_UNTIL_NEXT_MONTH',
  };
  /** Ends when the helpers are switched off. */
  let queued = 4;
  const spentUsd = 97.4;
  const features = [
    { id: 'REPORT_SUMMARY', model: 'writer-large', maxOutputTokens: 1600, enabled: true },
    { id: 'MARKS_SCAN', model: 'reader-small', maxOutputTokens: 4000, enabled: true },
  ];
  const describe = () => ({
    budget: {
      spentUsd,
      budgetUsd: platform.monthlyBudgetUsd,
      alert: spentUsd >= (platform.monthlyBudgetUsd * platform.budgetAlertPct) / 100,
      requests: 1240 + aiSettingsOf(school).requests,
    },
    health: { provider: 'mock' },
    platform,
    features: features.map(({ id, ...feature }) => ({ feature: id, ...feature })),
    models: [
      { id: 'writer-large', label: 'Writer, large' },
      { id: 'reader-small', label: 'Reader, small' },
    ],
  });

  get('/platform/ai', sees, describe);
  patch('/platform/ai', { ...manages, body: fields(...Object.keys(platform)) }, ({ body }) => {
    platform = { ...platform, ...body };
    const cancelled = !platform.aiEnabled && platform.cancelInflight ? queued : 0;
    queued -= cancelled;
    return { ...describe(), cancelled };
  });
  patch('/platform/ai/features/:feature', { ...manages, body: fields('enabled') }, ({ params, body }) => {
    find(features, params.feature, 'feature').enabled = body.enabled;
  });

  get('/platform/ai/schools', sees, () =>
    platformSchoolsOf(school)
      .filter(({ onboardedAt }) => onboardedAt)
      .map(({ id, name }, index) => ({
        schoolId: id,
        name,
        month: { tokens: 1_840_200 >> index, requests: 812 >> index, costUsd: index ? 6.15 : 91.25 },
      })),
  );

  get('/platform/ai/usage', sees, () => ({
    failedCallsThisMonth: 7,
    marksScan: { correctionRatePct: 3.2, rows: 2140 },
    byFeature: [
      {
        feature: 'REPORT_SUMMARY',
        model: 'writer-large',
        mode: 'BATCH',
        requests: 980,
        inputTokens: 1_420_000,
        outputTokens: 410_500,
        costUsd: 88.9,
      },
      {
        feature: 'MARKS_SCAN',
        model: 'reader-small',
        mode: 'DIRECT',
        requests: 260,
        inputTokens: 310_200,
        outputTokens: 52_300,
        costUsd: 8.5,
      },
    ],
  }));
};

export default ai;
