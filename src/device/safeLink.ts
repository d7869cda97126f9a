// Addresses come from pupils' hand-ins and from other people's records. Only these kinds are opened:
// others could run a script in the browser or start a part of another app.
const among = (schemes: string[]) => (address: string) => {
  const scheme = /^([a-z][a-z0-9+.-]*):/i.exec(address.trim())?.[1]?.toLowerCase();
  if (!scheme || !schemes.includes(scheme)) throw new Error('This address cannot be opened.');
  return address.trim();
};

export const webLink = among(['http', 'https']);
const anyLink = among(['http', 'https', 'mailto', 'tel']);

/**
 * Of a telephone number only its digits are dialled: people type theirs, and a code such as "**21*…#" would hand all
 * further calls of this phone to a stranger.
 */
export const safeLink = (address: string) =>
  anyLink(address).replace(/^tel:(.*)/is, (_, number: string) => `tel:${number.replace(/[^\d+]/g, '')}`);

/** The address that rings a number, however it is written. */
export const telephone = (number: string) => `tel:${number}`;

/**
 * Whether an address that the school has named is a route of this app. Two slashes lead to another site, also
 * where a browser would read them into it.
 */
export const isAppRoute = (address: unknown): address is string =>
  typeof address === 'string' && /^\/(?!\s*[/\\])/.test(address);
