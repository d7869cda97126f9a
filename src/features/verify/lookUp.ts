import { path } from '@/client/adapter';
import { ApiError, request } from '@/client/http';

/** What a school has recorded about a report card. */
export interface ReportCardCheck {
  school: { name: string; where?: string | null };
  student: { name: string; nameAmharic?: string | null; studentNumber: string };
  class?: string | null;
  averagePercent: number | string;
  gpa: number | string;
  classRank: number | null;
  classSize?: number | null;
  subjectsPassed: number;
  subjectsTotal: number;
  publishedAt?: string | null;
}

/** The same about a letter or a certificate. */
export interface LetterCheck {
  /** False once the school has withdrawn it. */
  valid: boolean;
  schoolName: string;
  title: string;
  subjectName: string;
  reference: string;
  issuedOn?: string | null;
  withdrawnOn?: string | null;
  withdrawnBecause?: string | null;
}

export type Found = { card: ReportCardCheck } | { letter: LetterCheck } | null;

/** Only a school that knows no such code says that nothing was found. Any other failure leaves it open. */
async function ifKnown<Answer>(address: string): Promise<Answer | null> {
  try {
    return await request<Answer>(address);
  } catch (failure) {
    if (failure instanceof ApiError && failure.statusCode === 404) return null;
    throw failure;
  }
}

export async function lookUp(code: string): Promise<Found> {
  const card = await ifKnown<ReportCardCheck>(path`/verify/report-card/${code}`);
  if (card) return { card };
  const letter = await ifKnown<LetterCheck>(path`/documents/verify/${code}`);
  return letter && { letter };
}
