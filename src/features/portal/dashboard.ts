import { useQuery, useQueryClient } from '@tanstack/react-query';
import { portal } from '@/client/endpoints/app';
import type { ChildLesson } from '@/features/lessons/lesson';
import { useReadAgain } from '@/shell/useReadAgain';
import type { Enrolment } from './child';

export interface Dashboard {
  children: { id: string; fullName: string; photoUrl: string | null }[];
  balance: { overdueCount: number } | null;
  /** The child that the page is about; null for an account without children. */
  focus: Focus | null;
}

export interface Focus {
  student: { id: string; fullName: string };
  enrollment: Enrolment | null;
  attendance?: { sessions: number; attendancePercent: number } | null;
  fees: { outstanding?: string };
  work: {
    dueSoon: number;
    missing: number;
    items: { id: string; title: string; subject: { name: string }; dueAt: string }[];
  };
  today: { timezone: string | null; isoDay: number; lessons: ChildLesson[] };
  latestResult: { isNew: boolean; subject: { name: string }; finalPercent: number | string } | null;
  exams: { id: string; on?: string | null; title: string; subject: { name: string } }[];
  notices?: {
    id: string;
    title: string;
    titleAmharic?: string | null;
    body: string;
    priority: string;
    publishedAt: string | null;
  }[];
  library?: { overdue?: number };
}

const keyOf = (child: string) => ['portal', 'dashboard', child];

/** A child's day, for pages that read it of several children. */
export const dashboardQuery = (studentId: string) => ({
  queryKey: keyOf(studentId),
  queryFn: () => portal.dashboard<Dashboard>(studentId),
});

/** A child's day; without a child the school decides whose. */
export function useDashboard(studentId?: string | null) {
  const cache = useQueryClient();
  const chosenBySchool = () => cache.getQueryState<Dashboard>(keyOf('default'));
  const queryKey = keyOf(studentId ?? 'default');
  useReadAgain(queryKey);
  return useQuery({
    queryKey,
    queryFn: () => portal.dashboard<Dashboard>(studentId),
    // The child that the school chose itself is known already when it is asked for by name.
    initialData: () => {
      const data = chosenBySchool()?.data;
      return data?.focus?.student.id === studentId ? data : undefined;
    },
    initialDataUpdatedAt: () => chosenBySchool()?.dataUpdatedAt,
  });
}
