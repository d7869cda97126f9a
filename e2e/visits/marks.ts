/*
 * Finds addresses for marks and report cards. Two helpers look up the book and the class, because
 * several pages start from the same one.
 */
import type { Person } from '../../demo-school/school';
import type { Visits } from '../visits';

/**
 * Returns a query without the question mark, so that it fits behind a page's address as well as a
 * request's. It needs a year with at least two terms, as the second is taken.
 */
async function bookOf({ get }: Person) {
  const { items } = await get('/gradebook/teaching');
  const { terms } = await get('/academic/years/active');
  return `sectionId=${items[0].sectionId}&subjectId=${items[0].subjectId}&termId=${terms[1].id}`;
}
const classOf = async ({ get }: Person) => (await get('/academic/classes')).items[0].id;

export default {
  '/gradebook/book': { as: 'teacher', at: async teacher => `/gradebook/book?${await bookOf(teacher)}` },
  '/gradebook/entry': {
    as: 'teacher',
    // The assessment is read from the very book that the address names, so the two belong
    // together.
    at: async teacher => {
      const book = await bookOf(teacher);
      const { assessments } = await teacher.get(`/gradebook?${book}`);
      return `/gradebook/entry?${book}&assessmentId=${assessments[0].id}`;
    },
  },
  '/gradebook/subjects': {
    as: 'registrar',
    at: async registrar => `/gradebook/subjects?sectionId=${await classOf(registrar)}`,
  },
  '/results/cards/[enrollmentId]': {
    as: 'registrar',
    at: async registrar => {
      const { students } = await registrar.get(`/academic/classes/${await classOf(registrar)}/roster`);
      return `/results/cards/${students[0].enrollmentId}`;
    },
  },
} satisfies Visits;
