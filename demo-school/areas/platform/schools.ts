import { randomUUID } from 'node:crypto';
import {
  DOMAIN_CHALLENGE_PREFIX,
  DOMAIN_CHALLENGE_VALUE_PREFIX,
  hostnameProblem,
  normaliseHostname,
} from '@/domain';
import { find, refuse, type Area } from '../../area';
import { platformSchoolsOf, type SchoolDomain } from '../../data/platformSchools';

const SERVICE = 'vorl-rured.example';

/** The schools of the service, and the addresses at which they answer. */
const schools: Area = tools => {
  const { now, get, post, remove } = tools;
  const manages = ['platform:manage', 'FULL'] as const;
  const schoolOf = ({ id }: Record<string, string>) => find(platformSchoolsOf(tools), id, 'school');
  const domainOf = (params: Record<string, string>) =>
    find(schoolOf(params).domains, params.domainId, 'domain');

  const withRecords = (domain: SchoolDomain) => ({
    ...domain,
    records: [
      { type: 'CNAME', host: domain.hostname, value: `sites.${SERVICE}`, required: true },
      {
        type: 'TXT',
        host: `${DOMAIN_CHALLENGE_PREFIX}.${domain.hostname}`,
        value: DOMAIN_CHALLENGE_VALUE_PREFIX + domain.id.slice(0, 8),
        required: true,
      },
      { type: 'A', host: domain.hostname, value: '203.0.113.20', required: false },
    ],
  });

  get('/platform/schools/:id', { can: 'platform:view' }, ({ params }) => {
    const { domains: _, ...school } = schoolOf(params);
    return school;
  });

  post('/platform/schools/:id/approve', { can: manages }, ({ params }) => {
    const school = schoolOf(params);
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

  get('/platform/schools/:id/domains', { can: 'platform:view' }, ({ params }) => {
    const { slug, domains } = schoolOf(params);
    return { subdomain: `${slug}.${SERVICE}`, domains: domains.map(withRecords) };
  });
  post('/platform/schools/:id/domains', { can: manages }, ({ params, body }) => {
    const hostname = normaliseHostname(String(body.hostname));
    const problem = hostnameProblem(hostname);
    if (problem) refuse('VALIDATION_FAILED', problem);
    const taken = platformSchoolsOf(tools).some(({ domains }) =>
      domains.some(domain => domain.hostname === hostname),
    );
    if (taken) refuse('CONFLICT', `${hostname} belongs to a school already.`);
    const domain: SchoolDomain = {
      id: randomUUID(),
      hostname,
      status: 'PENDING',
      isPrimary: false,
      addedByPlatform: true,
      lastError: null,
    };
    schoolOf(params).domains.push(domain);
    return withRecords(domain);
  });
  // The second check finds the records.
  post('/platform/schools/:id/domains/:domainId/check', { can: manages }, ({ params }) => {
    const domain = domainOf(params);
    const isReady = domain.status !== 'PENDING';
    domain.status = isReady ? 'ACTIVE' : 'FAILED';
    domain.lastError = isReady ? null : 'The confirmation record was not found.';
    return {
      domain: withRecords(domain),
      message: isReady
        ? `${domain.hostname} is live.`
        : 'The records are not there yet. It can take an hour until they are seen everywhere.',
    };
  });
  post(
    '/platform/schools/:id/domains/:domainId/force-activate',
    { can: manages, reason: true },
    ({ params }) => withRecords(Object.assign(domainOf(params), { status: 'ACTIVE', lastError: null })),
  );
  remove('/platform/schools/:id/domains/:domainId', { can: manages, reason: true }, ({ params }) => {
    const domain = domainOf(params);
    const { domains } = schoolOf(params);
    domains.splice(domains.indexOf(domain), 1);
    return { removed: domain.hostname };
  });
};

export default schools;
