/*
 * Answers the operators' page on the health of the public websites. The visitor figures are
 * computed for each request from the number of days and the scope, so that they grow together and
 * stay in proportion. The errors are the only state: one list made at the start, which the two
 * resolve routes change and the next read shows.
 */
import { SIGNUP_FUNNEL, SITE_GOALS } from '@/domain';
import { fields, refuse, type Area } from '../../area';
import { ago } from '../../data/moments';

interface SiteError {
  /**
   * The key by which the resolve routes find an error, so it has to differ between the entries.
   */
  fingerprint: string;
  message: string;
  count: number;
  lastSeen: string;
  path: string;
  resolved: boolean;
  cameBack: boolean;
  source: 'API' | 'WEB';
}

/** How the public websites are doing. */
const siteHealth: Area = ({ now, get, post, remove }) => {
  // `rest` is spread last, so it can override the defaults: unresolved, not come back, and from
  // WEB.
  const error = (
    message: string,
    count: number,
    lastSeen: string,
    path: string,
    rest: Partial<SiteError> = {},
  ) => ({
    fingerprint: `${path}#${message.length}`,
    message,
    count,
    lastSeen,
    path,
    resolved: false,
    cameBack: false,
    source: 'WEB' as const,
    ...rest,
  });
  const errors: SiteError[] = [
    error('The prices could not be read: the connection was closed', 41, ago(now(), '25m'), '/pricing'),
    error('No room for another registration number', 6, ago(now(), '1d 16:20'), 'POST /registration', {
      source: 'API',
    }),
    error('Cannot read the name of nothing', 3, ago(now(), '3d 09:00'), '/join', { cameBack: true }),
    error('The map did not load', 12, ago(now(), '9d 11:30'), '', { resolved: true }),
  ];
  const errorOf = ({ fingerprint }: Record<string, string>) =>
    errors.find(known => known.fingerprint === fingerprint) ?? refuse('NOT_FOUND', 'There is no such error.');

  get('/platform/site-health', { query: fields('scope', 'days'), can: 'platform:view' }, ({ query }) => {
    const scope = query.scope ?? 'platform';
    // The one number that the figures scale with. Seven days over `all` give 7 * 5 = 35, hence 35
    // * 61 = 2135 visitors and 35 * 197 = 6895 page views.
    const size = Number(query.days) * (scope === 'all' ? 5 : scope === 'schools' ? 4 : 1);
    // Turns shares into visitors: at size 35, a share of 17 becomes 595. A null key is passed on
    // as it is and makes a row without a name.
    const ranking = (...rows: [key: string | null, share: number][]) =>
      rows.map(([key, share]) => ({ key, visitors: Math.round(size * share) }));
    // Each step of the funnel keeps a quarter of the one before: 2135, then 534, then 133. The
    // goals divide the size by 2, 3 and 4, which at 35 gives 18, 12 and 9. The errors are the same
    // for every scope and period.
    return {
      scope,
      totals: { visitors: size * 61, pageviews: size * 197 },
      funnel: SIGNUP_FUNNEL.map(({ label }, step) => ({
        label,
        visitors: Math.round((size * 61) / 4 ** step),
      })),
      vitals: [
        { name: 'LCP', p75: 2501, samples: size * 40 },
        { name: 'INP', p75: 180.4, samples: size * 22 },
        { name: 'CLS', p75: 0.26, samples: size * 40 },
        { name: 'FCP', p75: 1420, samples: size * 40 },
        { name: 'TTFB', p75: null, samples: 0 },
      ],
      errors,
      pages: ranking([null, 40], ['/pricing', 17], ['/join', 6], ['/news/:id', 3]),
      referrers: ranking([null, 31], ['search.example', 22], ['t.me', 8]),
      sites: scope === 'platform' ? [] : ranking(['selam.vorl-rured.example', 24], ['www.walia.edu.et', 9]),
      countries: ranking(['Ethiopia', 55], ['United States', 4], [null, 2]),
      devices: ranking(['MOBILE', 49], ['DESKTOP', 10], ['TABLET', 2]),
      goals: Object.entries(SITE_GOALS)
        .slice(0, 3)
        .map(([name, label], index) => ({ name, label, count: Math.round(size / (index + 2)) })),
    };
  });
  post('/platform/site-health/errors/:fingerprint/resolve', { can: 'platform:manage' }, ({ params }) => {
    // Resolving also clears `cameBack`, as that mark belongs to an error that returned after it
    // was resolved.
    Object.assign(errorOf(params), { resolved: true, cameBack: false });
  });
  remove('/platform/site-health/errors/:fingerprint/resolve', { can: 'platform:manage' }, ({ params }) => {
    // Opens the error again but leaves `cameBack` false, since it was reopened by hand.
    errorOf(params).resolved = false;
  });
};

export default siteHealth;
