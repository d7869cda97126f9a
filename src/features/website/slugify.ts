/** The web address that a title gives; letters other than a to z only part its words. */
export const slugify = (text: string, longest = 80) =>
  text
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
    .slice(0, longest);

/** The same as the school takes it: not with a hyphen at the end, where a long title was cut. */
export const addressFrom = (text: string, longest?: number) => slugify(text, longest).replace(/-$/, '');

/** What stands in a field while an address is typed: its last hyphen parts the word that is still to come. */
export const addressSoFar = (typed: string, longest?: number) =>
  slugify(typed, longest) + (/[a-z0-9][^a-z0-9]+$/i.test(typed) ? '-' : '');

/**
 * An address where nobody can type another one: a title without Latin letters, as most Amharic ones, gives "event-" and
 * the moment.
 */
export const fixedSlug = (title: string, kind: 'album' | 'event', moment: number, longest?: number) =>
  addressFrom(title, longest) || `${kind}-${moment.toString(36)}`;
