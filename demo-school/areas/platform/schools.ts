/*
 * Lets the service's operators look through the schools, decide on their applications and look
 * after their domains. Each request fetches the schools anew through `platformSchoolsOf`, and the
 * handlers write straight onto the record they find, so they rely on getting the same objects back
 * every time. The domain routes find the school first and then work through the tools that
 * `domainsOf` gives for it.
 */
import { addDomainSchema } from '@/schemas';
import { fields, find, matches, PAGE, pageOf, refuse, type Area } from '../../area';
import { domainsOf } from '../../data/domains';
import { platformSchoolsOf } from '../../data/platformSchools';

/** The schools of the service, and the addresses at which they answer. */
const schools: Area = tools => {
  const { now, get, post, remove } = tools;
  const manages = ['platform:manage', 'FULL'] as const;
  const schoolOf = ({ id }: Record<string, string>) => find(platformSchoolsOf(tools), id, 'school');
  // An unknown school is dealt with in `schoolOf`, before any domain is looked for.
  const addresses = (params: Record<string, string>) => domainsOf(tools, schoolOf(params));

  get('/platform/overview', () => {
    const all = platformSchoolsOf(tools);
    // Adds up one number from each school; with no schools the sum is 0.
    const count = (of: (school: (typeof all)[number]) => number) =>
      all.reduce((sum, school) => sum + of(school), 0);
    const byStatus: Record<string, number> = {};
    // Only a status that some school has gets a key. Two ACTIVE and one PENDING give { ACTIVE: 2,
    // PENDING: 1 }, which is why `pendingApprovals` below falls back to 0.
    for (const { status } of all) byStatus[status] = (byStatus[status] ?? 0) + 1;
    return {
      schools: all.length,
      users: count(({ _count }) => _count.users),
      branches: count(({ _count }) => _count.branches),
      pendingApprovals: byStatus.PENDING ?? 0,
      byStatus,
    };
  });
  get(
    '/platform/schools',
    { can: 'platform:view', query: fields('status', 'search', ...PAGE) },
    ({ query }) => {
      // Status and search must both fit; an empty status lets every school through.
      const found = platformSchoolsOf(tools).filter(
        ({ name, slug, contactEmail, status }) =>
          (!query.status || status === query.status) && matches(query.search, name, slug, contactEmail),
      );
      // The domains are taken off the rows because they have a route of their own.
      return pageOf(
        found.map(({ domains: _, ...school }) => school),
        query,
      );
    },
  );
  get('/platform/schools/:id', { can: 'platform:view' }, ({ params }) => {
    const { domains: _, ...school } = schoolOf(params);
    return school;
  });

  post('/platform/schools/:id/approve', { can: manages }, ({ params }) => {
    const school = schoolOf(params);
    // Approval leads to PROVISIONING and not directly to ACTIVE, so a second approval finds
    // another status and is refused.
    if (school.status !== 'PENDING') refuse('CONFLICT', 'This application was decided already.');
    school.status = 'PROVISIONING';
  });
  post('/platform/schools/:id/reject', { can: manages, reason: true }, ({ params }) => {
    schoolOf(params).status = 'REJECTED';
  });
  post('/platform/schools/:id/suspend', { can: manages, reason: true }, ({ params }) => {
    schoolOf(params).status = 'SUSPENDED';
  });
  post('/platform/schools/:id/reactivate', { can: manages }, ({ params }) => {
    Object.assign(schoolOf(params), { status: 'ACTIVE', lastActivityAt: now().toISOString() });
  });

  get('/platform/schools/:id/domains', { can: 'platform:view' }, ({ params }) => addresses(params).list());
  post('/platform/schools/:id/domains', { can: manages, body: addDomainSchema }, ({ params, body }) =>
    addresses(params).add(body.hostname, true),
  );
  post('/platform/schools/:id/domains/:domainId/check', { can: manages }, ({ params }) =>
    addresses(params).check(params.domainId),
  );
  post(
    '/platform/schools/:id/domains/:domainId/force-activate',
    { can: manages, reason: true },
    ({ params }) => {
      // Sets the domain to ACTIVE without running `check`, and clears the last error so that it
      // does not linger on a working domain. Object.assign returns the stored domain itself, which
      // `withRecords` then turns into the answer.
      const { domainWith, withRecords } = addresses(params);
      return withRecords(Object.assign(domainWith(params.domainId), { status: 'ACTIVE', lastError: null }));
    },
  );
  remove('/platform/schools/:id/domains/:domainId', { can: manages, reason: true }, ({ params }) =>
    addresses(params).remove(params.domainId),
  );
};

export default schools;
