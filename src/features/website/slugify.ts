/** The web address that a title gives; letters other than a to z only part its words. */
export const slugify = (text: string, longest = 80) =>
  text
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
    .slice(0, longest);

/**
 * The same where nobody can type another address, so that it is always one that the school takes: a title without
 * Latin letters, as most Amharic ones, gives "event-" and the moment.
 */
export const fixedSlug = (title: string, kind: 'album' | 'event', moment: number, longest?: number) =>
  slugify(title, longest).replace(/-$/, '') || `${kind}-${moment.toString(36)}`;
