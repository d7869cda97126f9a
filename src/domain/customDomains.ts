/** The states of a school's own domain. */
export const DOMAIN_STATUSES = ['PENDING', 'VERIFIED', 'ACTIVE', 'FAILED'] as const;
export type DomainStatus = (typeof DOMAIN_STATUSES)[number];

/** The states in which a domain answers with the school's website. */
export const SERVABLE_DOMAIN_STATUSES = ['VERIFIED', 'ACTIVE'] as const satisfies readonly DomainStatus[];

export const isServableDomainStatus = (status: string) =>
  (SERVABLE_DOMAIN_STATUSES as readonly string[]).includes(status);

/** Put in front of a domain, the name of the DNS record that proves who controls it. */
export const DOMAIN_CHALLENGE_PREFIX = '_vorl-challenge';
/** How that record's value begins; a code issued for the domain follows. */
export const DOMAIN_CHALLENGE_VALUE_PREFIX = 'vorl-site-verification=';

/** What is left of a typed or pasted web address when only its host name counts. */
export const normaliseHostname = (typed: string) =>
  typed
    .trim()
    .toLowerCase()
    .replace(/^[a-z][a-z0-9+.-]*:\/\//, '')
    .split('/')[0]
    .split('?')[0]
    .replace(/:\d+$/, '')
    .replace(/\.+$/, '');

/** What is wrong with a normalised host name, or null when a school can use it. */
export const hostnameProblem = (hostname: string) => {
  if (!hostname) return 'Enter a domain name.';
  if (hostname.length > 253) return 'That domain name is too long.';
  if (/^\d{1,3}(\.\d{1,3}){3}$/.test(hostname)) return 'Enter a domain name, not an IP address.';
  if (hostname.includes(':')) return 'Enter a domain name without a port.';
  if (hostname.includes('_')) return 'Domain names cannot contain underscores.';

  const parts = hostname.split('.');
  if (parts.length < 2) return 'Enter a full domain name, such as yourschool.edu.et.';
  if (!parts.every(part => /^[a-z0-9-]{1,63}$/.test(part) && !part.startsWith('-') && !part.endsWith('-')))
    return 'Use only letters, numbers and hyphens, and do not start or end a part with a hyphen.';
  return /^[a-z]{2,}$/.test(parts[parts.length - 1]) ? null : 'That does not end in a valid domain ending.';
};

/** Whether a host is the domain itself or lies under it. */
export const isUnderDomain = (host: string, domain: string) => host === domain || host.endsWith(`.${domain}`);
