/*
 * Fills a school's library with demo data: shelves, titles with their copies, loans, requests and
 * one reported loss. It all goes into the `books` passed in, and the order matters: a title and
 * its copies must be there before a copy is lent, and a loan before its loss is reported. Ids are
 * worked out from names with `idOf`, so later steps find a title by its name alone. Dates count
 * from the school's `now`, and variety comes from remainders of positions, not from chance.
 */
import type { School } from '../area';
import { idOf } from './ids';
import type { Copy, LibraryBooks, Loan } from './library';
import { ago, daysAfter } from './moments';

/** The shelves in the order in which borrowers see them, and where in the room each stands. */
const SHELVES = [
  ['Stories', 'Reading corner'],
  ['Poetry and plays', 'Reading corner'],
  ['History and society', 'Window side'],
  ['Nature and science', 'Science'],
  ['Reference', 'At the desk'],
  ['Textbooks', 'Back room'],
] as const;

/**
 * Taken from the table above, so a misspelt shelf in `BOOKS` does not compile.
 */
type ShelfName = (typeof SHELVES)[number][0];

/** Title, author, shelf (none for what nobody has sorted yet), copies, the grades it suits, and what it cost. */
const BOOKS: readonly [
  string,
  string | null,
  ShelfName | null,
  number,
  readonly [from: number, to: number],
  string?,
][] = [
  ['Fikir Iske Mekabir', 'Haddis Alemayehu', 'Stories', 4, [9, 12], '480'],
  ['The Jungle Book', 'Rudyard Kipling', 'Stories', 3, [4, 7], '260'],
  ['Treasure Island', 'Robert Louis Stevenson', 'Stories', 1, [6, 9], '310'],
  ['Around the World in Eighty Days', 'Jules Verne', 'Stories', 3, [6, 9], '290'],
  ['The Secret Garden', 'Frances Hodgson Burnett', 'Stories', 2, [4, 8], '275.50'],
  ['Black Beauty', 'Anna Sewell', 'Stories', 2, [4, 7]],
  ['Great Expectations', 'Charles Dickens', 'Stories', 2, [10, 12], '420'],
  ['Aesop’s Fables', 'Aesop', 'Stories', 5, [1, 5], '180'],
  ['The Happy Prince', 'Oscar Wilde', 'Stories', 2, [5, 8]],
  ['The Inspector General', 'Nikolai Gogol', 'Poetry and plays', 2, [10, 12]],
  ['The Tempest', 'William Shakespeare', 'Poetry and plays', 3, [10, 12], '230'],
  ['A Child’s Garden of Verses', 'Robert Louis Stevenson', 'Poetry and plays', 2, [1, 4]],
  ['The Histories', 'Herodotus', 'History and society', 1, [11, 12], '650'],
  ['Voices of the Highlands', 'Almaz Tessema', 'History and society', 3, [7, 12], '340'],
  ['Aksum and the Sea', 'Girma Fikre', 'History and society', 2, [7, 10], '390'],
  ['On the Origin of Species', 'Charles Darwin', 'Nature and science', 1, [10, 12], '520'],
  ['Birds of the Rift Valley', 'Selam Worku', 'Nature and science', 2, [5, 12], '710'],
  ['The Chemical History of a Candle', 'Michael Faraday', 'Nature and science', 2, [8, 11], '240'],
  ['Atlas of the Horn of Africa', null, 'Reference', 2, [5, 12], '1250'],
  ['Amharic–English Dictionary', 'Selam Academy', 'Reference', 6, [4, 12], '560'],
  ['The Wonderful Wizard of Oz', 'L. Frank Baum', null, 2, [3, 6]],
];

/** Pupils by their place in the school: the three children of the first family, and others. */
const [, SENAIT, SOLOMON] = [0, 230, 460];

/** The library as it stands in the middle of a term. */
export function fillShelves(books: LibraryBooks, { records, now }: School) {
  const { grades, subjects, pupils, staff } = records;
  books.shelves = SHELVES.map(([name]) => ({ id: idOf('library shelf', name), name }));

  // Adds one title and its copies. The id comes from the title alone, so two books of the same
  // name would share one.
  const put = (
    title: string,
    author: string | null,
    shelf: ShelfName | null,
    count: number,
    gradeLevelIds: string[],
    more: { kind?: string; cost?: string; row: number },
  ) => {
    const id = idOf('book', title);
    // This is -1 for an unsorted book, but then it is not used: section, shelf and row are spread
    // in only when there is a shelf.
    const place = SHELVES.findIndex(([name]) => name === shelf);
    // Read before the push, so in an empty library the first title has number 0. It spreads the
    // dates over 3 to 92 days back: number 1 gives 3 + 17 = 20 days, number 6 gives 3 + 102 % 90 =
    // 15.
    const number = books.titles.length;
    books.titles.push({
      id,
      title,
      subtitle: null,
      author,
      publisher: author ? 'Entoto Press' : null,
      publishedYear: author ? 1998 + (number % 25) : null,
      isbn: `97899944${String(10007 + number * 37)}`,
      kind: more.kind ?? 'BOOK',
      categoryId: shelf && idOf('library shelf', shelf),
      classification: null,
      summary: null,
      subjects: [],
      gradeLevelIds,
      digitalUrl: null,
      createdAt: ago(now(), `${3 + ((number * 17) % 90)}d 10:00`),
    });
    // The copies arrive on the day the title was entered, by the same formula. “Treasure Island”,
    // at index 2, stands in the reading corner on shelf 1, row C (65 + 2).
    books.addCopies(id, {
      count,
      cost: more.cost ?? null,
      acquiredOn: daysAfter(now(), -3 - ((number * 17) % 90)),
      ...(shelf && {
        section: SHELVES[place][1],
        shelf: String(place + 1),
        row: String.fromCharCode(65 + more.row),
      }),
    });
  };
  // Both ends of the grade range count: [4, 7] suits grades 4, 5, 6 and 7. An undefined kind
  // becomes `BOOK` in `put`.
  BOOKS.forEach(([title, author, shelf, count, [from, to], cost], index) =>
    put(
      title,
      author,
      shelf,
      count,
      grades.filter(({ sequence }) => sequence >= from && sequence <= to).map(({ id }) => id),
      { cost, row: index % 4, kind: shelf === 'Reference' ? 'REFERENCE' : undefined },
    ),
  );
  for (const { id, name, sequence } of grades) {
    for (const subject of subjects.filter(({ gradeId }) => gradeId === id)) {
      // The grade's name keeps the books of one subject apart, since the id is made from the
      // title.
      put(`${subject.name}, ${name}`, null, 'Textbooks', 5, [id], {
        kind: 'TEXTBOOK',
        cost: '185',
        row: (sequence - 1) % 6,
      });
    }
  }
  // `put` leaves these fields empty, so one title gets them afterwards. It must already be on the
  // list.
  Object.assign(
    books.titles.find(({ id }) => id === idOf('book', 'Fikir Iske Mekabir'))!,
    {
      subtitle: 'A novel',
      classification: '892.87',
      summary: 'Bezabih and Seble love each other across the ranks of old Gojjam.',
      subjects: ['Love', 'Gojjam'],
      digitalUrl: 'https://library.selam.example/fikir-iske-mekabir',
    },
  );

  // Marks the copy as lent and records the loan together. The loan's id comes from the copy's
  // accession number, so a copy can have one loan here. The status does not follow from the date:
  // a late loan must be given `OVERDUE` by the caller.
  const lend = (copy: Copy, borrowerId: string, inDays: number, more: Partial<Loan> = {}) => {
    copy.status = 'ON_LOAN';
    const loan: Loan = {
      id: idOf('loan', copy.accessionNumber),
      copyId: copy.id,
      borrowerId,
      status: 'ON_LOAN',
      dueOn: daysAfter(now(), inDays),
      renewalCount: 0,
      ...more,
    };
    books.loans.push(loan);
    return loan;
  };
  const copyOf = (title: string, number = 0) => books.copiesOf(idOf('book', title))[number];
  // Kept in a variable because the loss at the end refers to this loan.
  const reported = lend(copyOf('Aksum and the Sea'), pupils[77].id, 4);
  lend(copyOf('Fikir Iske Mekabir'), pupils[SOLOMON].id, 2, { renewalCount: 1 });
  lend(copyOf('The Jungle Book'), pupils[SENAIT].id, -5, { status: 'OVERDUE' });
  lend(copyOf('Treasure Island'), pupils[301].id, 6);
  // Staff borrow too, so a borrower's id may belong to a pupil or to a staff member.
  lend(copyOf('The Tempest'), staff.find(({ jobTitle }) => jobTitle === 'Teacher')!.id, 19);
  lend(copyOf('Black Beauty'), pupils[118].id, -12, { status: 'OVERDUE', renewalCount: 2 });
  // Nobody has looked at what is late since yesterday.
  lend(copyOf('The Secret Garden'), pupils[164].id, -1);
  const textbooks = books.titles.filter(({ kind }) => kind === 'TEXTBOOK');
  for (let index = 0; index < 40; index++) {
    const { id, gradeLevelIds } = textbooks[(index * 7) % textbooks.length];
    // A textbook belongs to exactly one grade, hence the first id. `place % 230` is 0 for places
    // 0, 230 and 460, which keeps the first family's children out of these loans.
    const readers = pupils.filter(
      ({ gradeId, status }, place) => gradeLevelIds[0] === gradeId && status === 'ACTIVE' && place % 230,
    );
    // Due in 1 to 13 days, so none of these is late: index 4 gives 1 + 12 = 13. Each textbook's
    // grade needs an active reader, or the lookup fails.
    lend(books.copiesOf(id)[0], readers[(index * 5) % readers.length].id, 1 + ((index * 3) % 13));
  }
  // The last of the dictionary's six copies; a smaller count in `BOOKS` would break this line.
  books.copiesOf(idOf('book', 'Amharic–English Dictionary'))[5].status = 'REPAIR';

  // Asks for a title, not for a certain copy, for 14 days from the given day. Title and pupil make
  // the id, so a pupil can ask for a title once.
  const ask = (title: string, pupil: number, from: number, more: Partial<LibraryBooks['holds'][number]>) =>
    books.holds.push({
      id: idOf('book request', `${title} ${pupil}`),
      titleId: idOf('book', title),
      pupilId: pupils[pupil].id,
      status: 'PENDING',
      requestedFrom: daysAfter(now(), from),
      requestedUntil: daysAfter(now(), from + 14),
      note: null,
      decisionNote: null,
      copyId: null,
      readyAt: null,
      ...more,
    });
  // The only copy is lent for another 6 days, so the request starts on the day it is due.
  ask('Treasure Island', 214, 6, { note: 'For my talk about pirates.' });
  ask('Birds of the Rift Valley', 342, 1, {});
  ask('The Tempest', SOLOMON, 0, {});
  ask('The Histories', SOLOMON, -20, {
    status: 'DECLINED',
    decisionNote: 'Grade 12 needs it until the exam. Ask again after the 20th.',
  });

  books.losses.push({
    id: idOf('book loss', 1),
    loanId: reported.id,
    reportedAt: ago(now(), '1d 12:40'),
    reportedNote: 'I had it on the bus on Friday, and the driver has not seen it.',
    decisionNote: null,
    isWrittenOff: false,
    invoiceId: null,
  });
}
