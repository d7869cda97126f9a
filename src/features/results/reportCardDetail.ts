import type { ConductRating } from '@/domain';
import type { SubjectResult, TermReportCard } from './classResults';

export type CardSubject = SubjectResult & { isPassing: boolean; subjectRank: number | null };

/** A card with everything that is printed on it. */
export interface ReportCardDetail {
  card: Omit<TermReportCard, 'student'> & {
    student: {
      firstName: string;
      middleName?: string | null;
      lastName: string;
      fullNameAmharic?: string | null;
      studentNumber: string;
      dateOfBirth: string;
    };
    section: { name: string; classTeacherId: string | null };
    classSize: number;
    conduct: ConductRating | null;
    classTeacherComment: string | null;
    principalComment: string | null;
    publishedAt: string | null;
  };
  subjects: CardSubject[];
  term?: { name: string; startsOn: string; endsOn: string; academicYear?: { label: string } } | null;
  school?: { name: string } | null;
}

/** The card on paper. */
export interface ReportCardPrintout {
  /** One whole page, as the server draws it. */
  html: string;
  /** Whether it lacks the copy mark. */
  original: boolean;
}
