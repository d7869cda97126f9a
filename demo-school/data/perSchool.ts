import type { Records } from './records';

/** Something that several areas of one school share, made when the first of them asks. */
export function perSchool<T>(make: (records: Records) => T): (records: Records) => T {
  const kept = new WeakMap<Records, T>();
  return records => {
    const own = kept.get(records) ?? make(records);
    kept.set(records, own);
    return own;
  };
}
