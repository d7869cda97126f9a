import type { School } from '../area';
import type { Records } from './records';

const books: ((school: School) => unknown)[] = [];

/** Something that several areas of one school share. */
export function perSchool<T>(make: (school: School) => T): (school: School) => T {
  const kept = new WeakMap<Records, T>();
  const bookOf = (school: School) => {
    const own = kept.get(school.records) ?? make(school);
    kept.set(school.records, own);
    return own;
  };
  books.push(bookOf);
  return bookOf;
}

/** Writes all that is there from the start, before anybody changes what it is made from. */
export const openBooks = (school: School) => books.forEach(bookOf => bookOf(school));
