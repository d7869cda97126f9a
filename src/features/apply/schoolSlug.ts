/** A school's short name, taken from whatever a family types of its web address. */
export const schoolSlug = (typed: string): string =>
  typed
    .trim()
    .toLowerCase()
    .replace(/^https?:\/\//, '')
    .split('.')[0]!
    .replace(/[^a-z0-9-]/g, '');
