import type { Figure } from './results';

/** What the report card of one term says besides the marks. */
export interface ChildReportCard {
  /** The terms whose cards have been given out. */
  available?: { termId: string }[];
  card?: {
    remark: string | null;
    card: {
      classTeacherComment: string | null;
      principalComment: string | null;
      attendancePercent: Figure;
      conduct: string | null;
      subjectsPassed: number;
      subjectsFailed: number;
    };
    total: { scored: number | string; available: number | string } | null;
    verification: { code: string } | null;
  } | null;
}

export type TermCard = NonNullable<ChildReportCard['card']>;

/** The card of a whole year. */
export interface AnnualCard {
  year: {
    averagePercent: number | null;
    gpa: number | null;
    rank: number | null;
    classSize: number | null;
    attendancePercent: number | null;
  };
  /** "PROMOTED", "RETAINED" or "GRADUATED". */
  promotion: { outcome: string; nextGrade: string | null } | null;
  terms: {
    name: string;
    averagePercent: number | null;
    gpa: number;
    classRank: number | null;
    classSize: number | null;
    attendancePercent: number | null;
    conduct: string | null;
    classTeacherComment: string | null;
    principalComment: string | null;
  }[];
  subjects: {
    id: string;
    name: string;
    /** One for each term. */
    perTerm: (number | null)[];
    yearPercent: number | null;
    letter: string | null;
    isPassing: boolean | null;
  }[];
  remark: string | null;
}

/** The pictures of a card's pages cost the school some work: they are kept for a while. */
export const KEPT = { staleTime: 900_000, gcTime: 900_000 };
