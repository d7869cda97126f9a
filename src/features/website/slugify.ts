/** The web address that a title gives; letters other than a to z only part its words. */
export const slugify = (text: string, longest = 80) =>
  text
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
    .slice(0, longest);
