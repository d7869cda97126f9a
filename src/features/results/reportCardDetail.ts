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

/** "VERY_GOOD" reads "Very good". */
export const conductLabel = (conduct: string) =>
  conduct.charAt(0) + conduct.slice(1).toLowerCase().replaceAll('_', ' ');
