/*
 * Shows and changes how the school uses its AI helpers. The routes share one settings object:
 * changes are written to it, and describe builds the answer from it afresh.
 */
import { fields, may, type Area } from '../../area';
import { AGE_BANDS, aiSettingsOf } from '../../data/ai';

const settings: Area = school => {
  const { now, get, patch, post } = school;
  const own = aiSettingsOf(school);
  const describe = () => ({
    usage: { todayRequests: own.requests },
    preferences: own.preferences,
    options: { ageBands: AGE_BANDS.map(([code]) => code) },
    parentNotice: own.notice,
  });
  const changes = { can: ['settings:view', 'FULL'] } as const;

  // Has no required right, so any signed-in account can ask. Summaries and scans need both the
  // person's right and the school's switch.
  get('/ai/settings/status', ({ account }) => ({
    summaries: may(account, 'gradebook:update') && own.preferences.reportSummaryOn,
    marksScan: may(account, 'gradebook:update') && own.preferences.marksScanOn,
    settings: may(account, 'settings:view', 'FULL'),
  }));

  get('/ai/settings', { can: 'settings:view' }, describe);
  // Accepts only the preferences known when the route is registered. Merging keeps those that the
  // body leaves out.
  patch('/ai/settings', { ...changes, body: fields(...Object.keys(own.preferences)) }, ({ body }) => {
    own.preferences = { ...own.preferences, ...body };
    return describe();
  });
  post('/ai/settings/parent-notice', changes, ({ account }) => {
    own.notice = { confirmedAt: now().toISOString(), confirmedBy: account.displayName };
    return describe();
  });
};

export default settings;
