import { createHash } from 'node:crypto';

/**
 * A valid identifier that stays the same at every start, so that a link or a test can name a record: of its kind
 * and of what the record is known by there, such as its code, its address or its number.
 */
export function idOf(kind: string, key: number | string): string {
  const digits = createHash('sha1').update(`${kind} ${key}`).digest('hex');
  return digits.replace(/^(.{8})(.{4}).(.{3}).(.{3})(.{12}).*$/, '$1-$2-4$3-8$4-$5');
}
