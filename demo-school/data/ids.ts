import { createHash } from 'node:crypto';

/** Every journey starts a school of its own, with the same records. */
const ids = new Map<string, string>();

/**
 * A valid identifier that stays the same at every start, so that a link or a test can name a record: of its kind
 * and of what the record is known by there, such as its code, its address or its number.
 */
export function idOf(kind: string, key: number | string): string {
  const name = `${kind} ${key}`;
  const known = ids.get(name);
  if (known) return known;
  const digits = createHash('sha1').update(name).digest('hex');
  const id = digits.replace(/^(.{8})(.{4}).(.{3}).(.{3})(.{12}).*$/, '$1-$2-4$3-8$4-$5');
  ids.set(name, id);
  return id;
}
