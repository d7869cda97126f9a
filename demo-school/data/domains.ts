/*
 * Builds the operations on one school's web addresses. They all work on the `domains` array of the
 * entry passed in and change it in place, so a change shows at the next `list`. A domain is added
 * as pending, goes through `check`, and can then be made primary or removed. What goes back to the
 * caller mostly carries the DNS records to enter.
 */
import { randomUUID } from 'node:crypto';
import { DOMAIN_CHALLENGE_PREFIX, DOMAIN_CHALLENGE_VALUE_PREFIX } from '@/domain';
import { find, refuse, type School } from '../area';
import { platformSchoolsOf, type Entry, type SchoolDomain } from './platformSchools';

const SERVICE = 'vorl-rured.example';

/** What a school has to enter where it bought the domain. */
const withRecords = (domain: SchoolDomain) => ({
  ...domain,
  records: [
    {
      ...{ type: 'CNAME', host: domain.hostname, value: `sites.${SERVICE}`, ttl: 3600, required: true },
      purpose: 'Leads visitors to your website.',
    },
    {
      ...{ type: 'TXT', host: `${DOMAIN_CHALLENGE_PREFIX}.${domain.hostname}`, ttl: 3600, required: true },
      value: DOMAIN_CHALLENGE_VALUE_PREFIX + domain.id.slice(0, 8),
      purpose: 'Shows that the domain is yours.',
    },
    {
      ...{ type: 'A', host: domain.hostname, value: '203.0.113.20', ttl: 3600, required: false },
      purpose: 'In place of the CNAME, where that cannot be entered.',
    },
  ],
});

/** The addresses of one school, as it and the service's operators manage them. */
export function domainsOf(school: School, { slug, domains }: Entry) {
  // The methods below count on getting the very object from the list: `check` writes to it,
  // `makePrimary` compares by identity, and `remove` looks up its position.
  const domainWith = (id: string) => find(domains, id, 'domain');
  const subdomain = `${slug}.${SERVICE}`;
  return {
    domainWith,
    withRecords,
    list: () => ({
      subdomain,
      canonicalHost: domains.find(({ isPrimary }) => isPrimary)?.hostname ?? subdomain,
      domains: domains.map(withRecords),
    }),
    add: (hostname: string, addedByPlatform: boolean) => {
      // Searches the entries of all schools, this one included, so a hostname can't be added twice
      // anywhere.
      const isTaken = platformSchoolsOf(school).some(entry =>
        entry.domains.some(domain => domain.hostname === hostname),
      );
      if (isTaken) refuse('CONFLICT', `${hostname} belongs to a school already.`);
      // The TXT value comes from the id, so a hostname that is removed and added again needs a new
      // TXT record.
      const domain: SchoolDomain = {
        ...{ id: randomUUID(), hostname, addedByPlatform, status: 'PENDING', isPrimary: false },
        ...{ lastError: null, lastCheckedAt: null },
      };
      domains.push(domain);
      return withRecords(domain);
    },
    /** The second check finds the records. */
    check: (id: string) => {
      const domain = domainWith(id);
      // Read before the status is overwritten. The first check turns PENDING into FAILED with an
      // error; the next finds FAILED, turns it into ACTIVE and clears the error. An active domain
      // stays active.
      const isReady = domain.status !== 'PENDING';
      domain.status = isReady ? 'ACTIVE' : 'FAILED';
      domain.lastError = isReady ? null : 'The confirmation record was not found.';
      domain.lastCheckedAt = school.now().toISOString();
      return {
        domain: withRecords(domain),
        message: isReady
          ? `${domain.hostname} is live.`
          : 'The records are not there yet. It can take an hour until they are seen everywhere.',
      };
    },
    makePrimary: (id: string) => {
      const main = domainWith(id);
      // Goes through the whole list so that the former primary loses its mark and just one is
      // left.
      for (const domain of domains) domain.isPrimary = domain === main;
    },
    remove: (id: string) => {
      const domain = domainWith(id);
      // No other domain takes over from a removed primary: `list` then gives the subdomain as the
      // canonical host.
      domains.splice(domains.indexOf(domain), 1);
      return { removed: domain.hostname };
    },
  };
}
