/*
 * Lists and edits the titles of the library, their copies and the shelves they stand on. A title
 * holds no counts: listed and inFull work them out from the copies and loans at each request, the
 * first for the overview and the second for a single title. Writing routes change the shared
 * library state first and describe it afterwards, so their answers show the result.
 */
import { randomUUID } from 'node:crypto';
import {
  addCopiesSchema,
  createLibraryItemSchema,
  libraryCategoriesSchema,
  updateCopySchema,
  updateLibraryItemSchema,
} from '@/schemas';
import { change, fields, find, matches, refuse, type Area } from '../../area';
import { isHeld, libraryOf, type Copy, type Title } from '../../data/library';
import { childrenOf } from '../../data/pupils';

/** The books and where they stand. */
const catalogue: Area = school => {
  const { records, now, get, post, put, patch } = school;

  // A title without a shelf, or with one that is gone, gives null.
  const shelfOf = ({ categoryId }: Title) =>
    libraryOf(school).shelves.find(({ id }) => id === categoryId)?.name ?? null;

  const countsOf = (copies: readonly Copy[]) => ({
    copyCount: copies.filter(isHeld).length,
    availableCount: copies.filter(({ status }) => status === 'AVAILABLE').length,
  });

  const listed = (title: Title) => {
    const books = libraryOf(school);
    const copies = books.copiesOf(title.id);
    const { availableCount, copyCount } = countsOf(copies);
    // Copies without a loan add nothing to this list. Sorted, its first entry is the earliest day
    // on which a book is due back.
    const back = copies.flatMap(({ id }) => books.loanOf(id)?.dueOn ?? []).sort();
    const { id, subtitle, author, publisher, isbn, kind, categoryId, gradeLevelIds, createdAt } = title;
    // The day of return is given just when no copy is available. With two copies out, due on the
    // 5th and the 9th, it is the 5th; with one of them on the shelf it is null.
    return {
      id,
      title: title.title,
      subtitle,
      author,
      publisher,
      isbn,
      kind,
      categoryId,
      category: shelfOf(title),
      gradeLevelIds,
      createdAt,
      availableCount,
      copyCount,
      returnsOn: availableCount ? null : (back[0] ?? null),
      copyPlaces: copies.filter(isHeld).map(({ accessionNumber, section, shelf, row, status }) => ({
        accessionNumber,
        section,
        shelf,
        row,
        onShelf: status === 'AVAILABLE',
      })),
    };
  };

  const inFull = (title: Title) => {
    const books = libraryOf(school);
    const copies = books.copiesOf(title.id);
    return {
      ...title,
      category: shelfOf(title),
      ...countsOf(copies),
      copies: copies.map(({ titleId: _, ...copy }) => {
        const loan = books.loanOf(copy.id);
        // Staff can borrow too, and then no pupil is found: the loan is still shown, with its day
        // and a null student.
        const pupil = records.pupils.find(({ id }) => id === loan?.borrowerId);
        return {
          ...copy,
          loan: loan
            ? {
                student: pupil ? { firstName: pupil.firstName, lastName: pupil.lastName } : null,
                dueOn: loan.dueOn,
              }
            : null,
        };
      }),
    };
  };

  get('/library/catalogue', { query: fields('search'), can: 'library:view' }, ({ query }) => ({
    items: libraryOf(school)
      .titles.filter(({ title, author, isbn }) => matches(query.search, title, author, isbn))
      .map(listed),
  }));
  get('/library/catalogue/:id', { can: 'library:view' }, ({ account, params }) => {
    // An account with children gets every loan as null, but the status of a copy stays, so a
    // family can still see that a book is out.
    const title = inFull(find(libraryOf(school).titles, params.id, 'title'));
    // Who has a book is no family's business.
    return childrenOf(records, account).length
      ? { ...title, copies: title.copies.map(copy => ({ ...copy, loan: null })) }
      : title;
  });

  post('/library/catalogue', { can: 'library:create', body: createLibraryItemSchema }, ({ body }) => {
    const books = libraryOf(school);
    const title: Title = {
      id: randomUUID(),
      title: body.title,
      subtitle: body.subtitle ?? null,
      author: body.author ?? null,
      publisher: body.publisher ?? null,
      publishedYear: body.publishedYear ?? null,
      isbn: body.isbn ?? null,
      kind: body.kind,
      categoryId: body.categoryId ?? null,
      classification: body.classification ?? null,
      summary: body.summary ?? null,
      subjects: body.subjects,
      gradeLevelIds: body.gradeLevelIds,
      digitalUrl: body.digitalUrl ?? null,
      createdAt: now().toISOString(),
    };
    books.titles.unshift(title);
    // The number of copies is no field of the title; it goes to addCopies, and the answer counts
    // what was made.
    books.addCopies(title.id, { count: body.copies });
    return inFull(title);
  });

  patch(
    '/library/catalogue/:id',
    { can: ['library:update', 'FULL'], body: updateLibraryItemSchema },
    ({ params, body }) =>
      inFull(change(find(libraryOf(school).titles, params.id, 'title'), body as Partial<Title>)),
  );
  post(
    '/library/catalogue/:id/copies',
    { can: ['library:update', 'FULL'], body: addCopiesSchema },
    ({ params, body }) => {
      const title = find(libraryOf(school).titles, params.id, 'title');
      libraryOf(school).addCopies(title.id, body as Partial<Copy> & { count: number });
      // Runs once the new copies exist, so that they can go to waiting requests, and before the
      // answer is made, so that it shows what changed.
      libraryOf(school).serveNext(title.id);
      return inFull(title);
    },
  );
  patch(
    '/library/copies/:id',
    { can: ['library:update', 'FULL'], body: updateCopySchema },
    ({ params, body: { barcode: _, notes: __, ...body } }) => {
      // Barcode and notes were taken out of the body above, so they are accepted but not stored.
      const books = libraryOf(school);
      const copy = find(books.copies, params.id, 'copy');
      // Refuses a change of status into or out of ON_LOAN, since that would leave the copy and its
      // loan telling different things. AVAILABLE to ON_LOAN fails, ON_LOAN to ON_LOAN passes, and
      // so does a body without a status.
      if (body.status && (copy.status === 'ON_LOAN') !== (body.status === 'ON_LOAN')) {
        refuse('CONFLICT', 'A copy goes out and comes back with its loan.');
      }
      return change(copy, body);
    },
  );

  const shelves = () => {
    // Serves as the handler for reading and as the answer after saving, so both give the same
    // shape with fresh counts.
    const { shelves: all, titles } = libraryOf(school);
    return {
      items: all.map(shelf => ({
        ...shelf,
        titleCount: titles.filter(({ categoryId }) => categoryId === shelf.id).length,
      })),
    };
  };
  get('/library/categories', { can: 'library:view' }, shelves);
  put(
    '/library/categories',
    { can: ['library:update', 'FULL'], body: libraryCategoriesSchema },
    ({ body }) => {
      const books = libraryOf(school);
      // The list sent replaces the old one whole, and an entry without an id becomes a new shelf.
      // This must come before the loop, which compares titles with the new list: if shelves A and
      // B exist and just B is sent, the titles of A end up with no shelf.
      books.shelves = body.categories.map(({ id = randomUUID(), name }) => ({ id, name }));
      for (const title of books.titles) {
        if (!books.shelves.some(({ id }) => id === title.categoryId)) title.categoryId = null;
      }
      return shelves();
    },
  );
};

export default catalogue;
