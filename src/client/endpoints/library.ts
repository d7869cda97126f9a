/*
 * Turns each library action into one HTTP request through the shared `api` adapter and hands back
 * its promise, holding no state of its own. Ids that belong in a URL pass through the `path` tag,
 * which encodes them so that each stays inside its own segment. Filters travel as a query, forms
 * as the body. Methods with a bare `T` leave the shape of the answer to the caller, unchecked at
 * run time, while the others fix it with the interfaces declared here.
 */
import { api, path, type Form, type Query } from '../adapter';

/** A title as the catalogue lists it. */
export interface LibraryItem {
  id: string;
  title: string;
  subtitle: string | null;
  author: string | null;
  publisher: string | null;
  isbn: string | null;
  /** "BOOK", "TEXTBOOK", "EBOOK"… */
  kind: string;
  /** The shelf by which borrowers browse; none while the title is on no shelf. */
  categoryId: string | null;
  category: string | null;
  gradeLevelIds: string[];
  /** Lost and withdrawn copies don't count. */
  copyCount: number;
  availableCount: number;
  /** When a copy is expected back, while none is on the shelf. */
  returnsOn: string | null;
  copyPlaces: CopyPlace[];
  createdAt: string;
}

/**
 * One physical copy and where it stands. Section, shelf and row may each be null on their own, so
 * a label has to be put together from whichever parts are there.
 */
export interface CopyPlace {
  accessionNumber: string;
  section: string | null;
  shelf: string | null;
  row: string | null;
  onShelf: boolean;
}

/** One shelf of the catalogue. */
export interface LibraryCategory {
  id: string;
  name: string;
  titleCount: number;
}

/**
 * A loan is tied to one copy, so the title is reached through `copy.item`.
 */
export interface LibraryLoan {
  id: string;
  /** "ON_LOAN", "OVERDUE", "RETURNED", "DAMAGED" or "LOST". */
  status: string;
  dueOn: string;
  overdueDays: number;
  renewalCount: number;
  copy: { accessionNumber: string; item: { title: string; author: string | null } };
}

/** A borrower asks for a title to be kept. */
export interface LibraryHoldRequest {
  id: string;
  /** "PENDING", "APPROVED", "DECLINED", "CANCELLED", "COLLECTED" or "EXPIRED". */
  status: string;
  item: { title: string; author: string | null; isOnLoan: boolean };
  /**
   * May be null, so check it before reading the name.
   */
  student: { name: string; studentNumber?: string | null; gradeLevel?: string | null } | null;
  requestedFrom: string | null;
  requestedUntil: string | null;
  note: string | null;
  /** Why the librarian refused it. */
  decisionNote: string | null;
  /** Since when a copy waits at the desk. */
  readyAt: string | null;
}

/** Catalogue, copies, loans and requests. */
export const library = {
  dashboard: <T>() => api.get<T>('/library'),
  search: (query?: Query) => api.get<{ items: LibraryItem[] }>('/library/catalogue', { query }),
  categories: () => api.get<{ items: LibraryCategory[] }>('/library/categories'),
  // Takes the bare array and wraps it here. PUT sends the list as a whole, not a single changed
  // shelf.
  saveCategories: <T>(categories: Form<'libraryCategories'>['categories']) =>
    api.put<T>('/library/categories', { categories }),

  // The title comes first and the pupil second. Both are strings, so the compiler won't notice if
  // they are swapped; the other pupil calls here start with `studentId`.
  requestBook: <T>(itemId: string, studentId: string, body: Form<'libraryRequest'>) =>
    api.post<T>(path`/library/catalogue/${itemId}/request/${studentId}`, body),
  myRequests: (studentId: string) =>
    api.get<{ items: LibraryHoldRequest[] }>(path`/library/my/${studentId}/requests`),
  // Typed to answer with the same list as `myRequests`, so a screen can replace what it shows
  // without fetching again.
  cancelRequest: (studentId: string, id: string) =>
    api.post<{ items: LibraryHoldRequest[] }>(path`/library/my/${studentId}/requests/${id}/cancel`),
  myLosses: <T>(studentId: string) => api.get<T>(path`/library/my/${studentId}/losses`),
  // `id` is that of an entry under `/library/requests/lost`, not the loan id which `reportLost`
  // takes.
  chargeForLoss: <T>(id: string, body: Form<'libraryCharge'>) =>
    api.post<T>(path`/library/requests/lost/${id}/charge`, body),
  writeOffLoss: <T>(id: string, note: string) =>
    api.post<T>(path`/library/requests/lost/${id}/write-off`, { note }),
  reportLost: <T>(studentId: string, loanId: string, note: string) =>
    api.post<T>(path`/library/my/${studentId}/loans/${loanId}/lost`, { note }),
  requestQueue: () => api.get<{ items: LibraryHoldRequest[] }>('/library/requests'),
  lostReports: <T>(query?: Query) => api.get<T>('/library/requests/lost', { query }),
  // An empty note becomes undefined, and JSON leaves undefined keys out: a decision with the note
  // '' sends only `decision`.
  decideRequest: <T>(id: string, decision: Form<'libraryDecision'>['decision'], note?: string) =>
    api.post<T>(path`/library/requests/${id}/decide`, { decision, note: note || undefined }),
  remindDueSoon: <T>() => api.post<T>('/library/loans/remind-due-soon'),
  newArrivals: <T>() => api.get<T>('/library/new'),

  item: <T>(id: string) => api.get<T>(path`/library/catalogue/${id}`),
  createItem: <T>(body: Form<'createLibraryItem'>) => api.post<T>('/library/catalogue', body),
  updateItem: <T>(id: string, body: Form<'updateLibraryItem'>) =>
    api.patch<T>(path`/library/catalogue/${id}`, body),
  addCopies: <T>(id: string, body: Form<'addCopies'>) =>
    api.post<T>(path`/library/catalogue/${id}/copies`, body),
  // Takes the id of a copy, whereas `addCopies` takes the id of the title.
  updateCopy: <T>(id: string, body: Form<'updateCopy'>) => api.patch<T>(path`/library/copies/${id}`, body),

  loans: <T>(query?: Query) => api.get<T>('/library/loans', { query }),
  issue: <T>(body: Form<'issueLoan'>) => api.post<T>('/library/loans', body),
  // One condition applies to all the loans given. Without it, or with an empty one, the body holds
  // `loanIds` alone.
  returnMany: <T>(loanIds: string[], condition?: Form<'returnLoans'>['condition']) =>
    api.post<T>('/library/loans/return', { loanIds, condition: condition || undefined }),
  returnLoan: <T>(id: string, body: Form<'returnLoan'>) =>
    api.post<T>(path`/library/loans/${id}/return`, body),
  renew: <T>(id: string) => api.post<T>(path`/library/loans/${id}/renew`),
  refreshOverdue: <T>() => api.post<T>('/library/loans/refresh-overdue'),
  myLoans: <T>(studentId: string) => api.get<T>(path`/library/my/${studentId}/loans`),

  policy: <T>() => api.get<T>('/library/policy'),
  updatePolicy: <T>(body: Form<'libraryPolicy'>) => api.patch<T>('/library/policy', body),
};
