/** A figure as the school sends it: a number, or one written as text. */
export type Figure = number | string | null | undefined;

/** One piece of work behind a mark. */
export interface MarkItem {
  assessmentId: string;
  title: string;
  date: string | null;
  isAbsent: boolean;
  score: number | null;
  maxScore: number;
}

/** All work of one kind, such as the quizzes. */
export interface MarkComponent {
  type: string;
  label: string;
  count: number;
  scored: number | string;
  outOf: number | string;
  percent: number | null;
  items?: MarkItem[];
}

/** What came of a question about a mark. */
export interface Appeal {
  /** "UPHELD" when the teacher agreed. */
  status: string;
  response: string | null;
  changes: {
    title: string;
    fromScore: number | null;
    toScore: number;
    maxScore: number;
    /** "APPROVED", "REJECTED", or anything else while it waits. */
    status: string;
  }[];
}

export interface SubjectResult {
  id: string;
  /** Nobody in the family has opened the mark yet. */
  isNew: boolean;
  subject: { id: string; name: string };
  finalPercent: Figure;
  letter: string;
  isPassing: boolean;
  teacherComment: string | null;
  subjectRank: number | null;
  /** A question about the mark that the teacher has not answered yet. */
  openAppealId: string | null;
  appeal: Appeal | null;
}

export interface TermResult {
  id: string;
  academicYearId: string;
  term: { id: string; name: string; year: string; sequence: number } | null;
  publishedAt: string | null;
  /** Every subject is out. */
  isComplete: boolean;
  subjectsPublished: number;
  subjectsExpected: number;
  averagePercent: Figure;
  gpa: Figure;
  subjectsFailed: number;
  classRank: number | null;
  classSize: number | null;
  subjects: SubjectResult[];
  /** By subject. */
  breakdown: Record<string, MarkComponent[] | undefined>;
}

interface YearStanding {
  academicYearId: string;
  label: string;
  isComplete: boolean;
  averagePercent: Figure;
  gpa: Figure;
}

export interface ChildResults {
  items: TermResult[];
  years: YearStanding[];
}

interface ResultYear {
  id: string;
  label: string;
  /** In the order of the year. */
  terms: TermResult[];
  /** The whole year has its average, and so its annual card. */
  isReady: boolean;
}

const publishedAt = (term: TermResult) => term.publishedAt ?? '';

/** The term that came out last; of two that came out together, the earlier one. */
export const newestTerm = (terms: readonly TermResult[]): TermResult | undefined =>
  terms.reduce<TermResult | undefined>(
    (newest, term) => (newest && publishedAt(newest) >= publishedAt(term) ? newest : term),
    undefined,
  );

/** The school years with results, the one with the latest results first. */
export function yearsOf({ items, years }: ChildResults): ResultYear[] {
  const newestOf = ({ terms }: ResultYear) => publishedAt(newestTerm(terms)!);
  return [...new Set(items.map(({ academicYearId }) => academicYearId))]
    .map((id): ResultYear => {
      const terms = items.filter(({ academicYearId }) => academicYearId === id);
      const standing = years.find(({ academicYearId }) => academicYearId === id);
      return {
        id,
        label: terms[0].term?.year ?? standing?.label ?? '',
        terms: terms.sort((a, b) => (a.term?.sequence ?? 0) - (b.term?.sequence ?? 0)),
        isReady: !!(standing?.isComplete && standing.averagePercent && standing.gpa),
      };
    })
    .sort((a, b) => descending(newestOf(a), newestOf(b)) || descending(a.label, b.label));
}

const descending = (a: string, b: string) => (a > b ? -1 : a < b ? 1 : 0);

const isMissing = (figure: Figure): figure is null | undefined | '' =>
  figure === null || figure === undefined || figure === '';

/** "78%", or "78.5%" with one decimal. */
export const percentOf = (figure: Figure, decimals = 0) =>
  isMissing(figure) ? '—' : `${decimals ? Number(figure).toFixed(decimals) : Math.round(Number(figure))}%`;

export const gpaOf = (figure: Figure) => (isMissing(figure) ? '—' : Number(figure).toFixed(2));
