import type { Borrower } from './labels';
import type { Place } from './place';

/** One copy of a title: what is lent, lost and repaired. */
export interface LibraryCopy extends Place {
  id: string;
  /** It stands inside the front cover. */
  accessionNumber: string;
  status: CopyStatus;
  condition: 'NEW' | 'GOOD' | 'FAIR' | 'POOR' | 'DAMAGED';
  acquiredOn: string | null;
  /** While the copy is out. */
  loan: { student: Borrower | null; dueOn: string } | null;
}

export type CopyStatus = 'AVAILABLE' | 'ON_LOAN' | 'RESERVED' | 'LOST' | 'WITHDRAWN' | 'REPAIR';

/** What the catalogue knows of a title, with all its copies. */
export interface TitleRecord {
  id: string;
  title: string;
  subtitle: string | null;
  author: string | null;
  publisher: string | null;
  publishedYear: number | null;
  isbn: string | null;
  kind: string;
  category: string | null;
  classification: string | null;
  summary: string | null;
  subjects: string[];
  digitalUrl: string | null;
  copyCount: number;
  availableCount: number;
  copies: LibraryCopy[];
}
