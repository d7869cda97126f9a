import { useQuery } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/app';
import type { AssessmentStatus, AssessmentType } from '@/domain';

/** A figure of the school's, as a number or a decimal text. It is shown as it came. */
export type Decimal = number | string;

export interface Assessment {
  id: string;
  title: string;
  type: AssessmentType;
  status: AssessmentStatus;
  maxScore: Decimal;
  conductedOn: string | null;
  dueOn: string | null;
  /** Whether the signed-in person enters its marks. */
  canEdit: boolean;
  /** Who set it. */
  teacherName: string | null;
}

export interface Score {
  score: Decimal | null;
  isAbsent: boolean;
  isExempt: boolean;
}

export interface MarkRow {
  studentId: string;
  name: string;
  studentNumber: string;
  /** By assessment; none before the first mark. */
  scores: Partial<Record<string, Score>>;
  /** Out of 100, as it stands; none while nothing is marked. */
  result: {
    percent: Decimal;
    /** Some kinds of work have no marks yet. */
    redistributed: boolean;
    components: { type: AssessmentType; percent: Decimal | null }[];
  } | null;
}

/** The marks of one class in one subject and term. */
export interface MarkGrid {
  /** Some may go on writing in a locked term. */
  term: { locked: boolean; writable: boolean };
  /** Who teaches the subject here; only they change its marks. */
  ownership: { isMine: boolean; teacherName: string | null };
  /** How the owner counts the kinds of work in this year group. */
  scheme: { components: { type: AssessmentType; weight: Decimal }[] } | null;
  assessments: Assessment[];
  rows: MarkRow[];
}

/** The class, subject and term whose marks are meant. */
export interface BookKey {
  sectionId: string;
  subjectId: string;
  termId: string;
}

export const gridKey = ({ sectionId, subjectId, termId }: BookKey) => [
  'gradebook',
  sectionId,
  subjectId,
  termId,
];

/** The book and the entry of marks read the same grid. */
export const useMarkGrid = ({
  sectionId,
  subjectId,
  termId = '',
}: Omit<BookKey, 'termId'> & { termId?: string }) => {
  const book = { sectionId, subjectId, termId };
  return useQuery({
    queryKey: gridKey(book),
    queryFn: () => gradebook.grid<MarkGrid>(book),
    enabled: !!termId,
  });
};
