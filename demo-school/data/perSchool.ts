import type { School } from '../area';
import type { Records } from './records';

/** Something that several areas of one school share, made when the first of them asks. */
export function perSchool<T>(make: (school: School) => T): (school: School) => T {
  const kept = new WeakMap<Records, T>();
  return school => {
    const own = kept.get(school.records) ?? make(school);
    kept.set(school.records, own);
    return own;
  };
}
