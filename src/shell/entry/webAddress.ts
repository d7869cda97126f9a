const LONGEST = 40;

/** A school's short name in its web address: small letters, digits and single hyphens between them. */
export const webAddressFrom = (text: string) =>
  text
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-/, '')
    .slice(0, LONGEST)
    .replace(/-$/, '');
